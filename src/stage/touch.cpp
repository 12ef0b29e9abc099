#include "stage/touch.h"
#include <algorithm>
#include <map>
#include <vector>
#include "stage/clock.h"
#include "stage/node.h"

namespace stage {

namespace {

struct finger {
  point start, now;
  double since = 0;  // ms of the stage's clock
  bool down = true, focused = false, takenOver = false;
  bool interrupted = false;
  bool again = false;        // it may be the second half of a double tap
  bool heldBack = false;     // and nobody has heard of it yet
  bool justTaken = false;    // in the phase that is being handed out
  std::weak_ptr<node> over;  // what it went down on, while it is held back
  std::weak_ptr<node> focus, follower;
  std::vector<std::weak_ptr<node>> began;  // who heard the touch begin, inside the follower
};
std::map<int, std::shared_ptr<finger>> known;
bool several = false;

// A double tap counts once: who answers a tap says so (`countOnce`), and what goes down there soon after is held back.
// Nobody hears of a second tap. A finger that holds or drags is let through to what it went down on, if that is still
// in front, but it presses no button (`touch::again`). If it was only a slow tap, it ends as cancelled.
constexpr double sameSpot = 30;     // two taps no further apart are one double tap
constexpr double tapSlack = 10;     // that a finger may wander in a tap
constexpr double longestTap = 150;  // ms
constexpr double slowestTap = 500;  // ms. Who holds longer may have moved a tile: its list scrolls by itself

/// The tap that was answered last, and until when no other one there counts: so many ms after the finger is lifted.
struct {
  point at;
  double ms = 0, until = 0;
  std::weak_ptr<finger> by;
} answered;

using reached = std::vector<std::shared_ptr<node>>;

/// Collects what a touch hits, front to back, a group after all that stands in it. `above` leads from the units of the
/// object's group to the stage.
bool collect(const std::shared_ptr<node>& n, const matrix& above, point p, reached& out) {
  const bool seen = n->visible && n->alpha > 0;
  if (!n->touchable || (!seen && !n->hitTestable)) return false;
  const matrix here = above * n->transform();
  if (here.a * here.d - here.b * here.c == 0) return false;
  const point local = here.inverse() * p;
  if (!n->hit(local)) return false;
  bool hit = true;
  if (auto* g = dynamic_cast<group*>(n.get())) {
    hit = n == root();  // any other group is as large as what is in it
    const reached inside = g->children();
    for (auto it = inside.rbegin(); it != inside.rend(); ++it)
      if ((*it)->storey() == 0) hit = collect(*it, here, p, out) || hit;
  }
  if (hit && n->hearsTouches()) out.push_back(n);
  return hit;
}

/// What stands above everything else, wherever its group stands.
void collectHigh(const std::shared_ptr<node>& n, point p, reached& out) {
  matrix above;
  for (const node* g = n->parent(); g; g = g->parent()) {
    if (!g->visible || g->alpha <= 0 || !g->touchable) return;
    above = g->transform() * above;
  }
  collect(n, above, p, out);
}

reached under(point p) {
  reached out;
  for (auto& n : standingAbove()) collectHigh(n, p, out);
  collect(root(), {}, p, out);
  return out;
}

bool standing(const std::shared_ptr<node>& n) { return n && !n->destroyed() && (n == root() || n->isIn(*root())); }

std::shared_ptr<node> followerOf(node& n) {
  for (node* g = &n; g; g = g->parent())
    if (dynamic_cast<touchFollower*>(g)) return g->self();
  return {};
}

bool follows(const std::shared_ptr<node>& n, const touch& t) {
  return standing(n) && dynamic_cast<touchFollower&>(*n).follow(t);
}

void takeOver(finger& f, touch t) {
  f.takenOver = true;
  reached before;
  if (std::exchange(f.focused, false))
    before.push_back(f.focus.lock());
  else
    for (auto& n : f.began) before.push_back(n.lock());
  t.phase = touch::cancelled;
  for (auto& n : before)
    if (standing(n)) n->deliver(t);
  f.focus = f.follower;
}

/// Hands the touch to who has its focus, else to what lies under the finger.
void deliver(finger& f, touch& t) {
  if (f.focused) {
    if (const auto n = f.focus.lock(); standing(n)) {
      n->deliver(t);
      return;
    }
    f.focused = false;  // it went with its object
  }
  f.justTaken = false;
  for (auto& n : under(f.now)) {
    if (n->destroyed()) continue;
    if (t.phase == touch::began)
      if (const auto group = followerOf(*n)) {
        f.follower = group;
        f.began.push_back(n);
      }
    if (n->deliver(t) || f.justTaken) break;
  }
}

void send(int id, touch::phases phase) {
  const auto f = known.at(id);  // a handler may end this touch
  touch t{phase, id, f->now.x, f->now.y, f->start.x, f->start.y, clock::now(), nullptr, f->again};
  if (phase == touch::began) t.time = f->since;  // earlier, if it was held back
  if (f->takenOver) {
    follows(f->follower.lock(), t);
  } else if (phase == touch::moved && follows(f->follower.lock(), t)) {
    takeOver(*f, t);
  } else {
    deliver(*f, t);
    if (phase != touch::moved) follows(f->follower.lock(), t);
  }
}

std::shared_ptr<node> foremost(point p) {
  const reached all = under(p);
  return all.empty() ? nullptr : all.front();
}

/// Whoever holds or drags means what the finger went down on, and nothing that has come to lie there since.
void letThrough(int id, finger& f) {
  if (!std::exchange(f.heldBack, false)) return;
  if (foremost(f.start) == f.over.lock()) return send(id, touch::began);
  f.down = false;
  known.erase(id);
}

void finish(int id, touch::phases phase) {
  const auto it = known.find(id);
  if (it == known.end() || !it->second->down) return;
  const auto f = it->second;
  f->down = false;
  if (answered.by.lock() == f) answered.until = clock::now() + answered.ms;
  const bool secondTap = f->again && clock::now() < f->since + slowestTap && (f->now - f->start).length() < sameSpot;
  if (!f->heldBack) send(id, f->interrupted || secondTap ? touch::cancelled : phase);
  if (const auto now = known.find(id); now != known.end() && now->second == f) known.erase(now);
}

}  // namespace

void setFocus(const std::shared_ptr<node>& n, int id) {
  const auto it = known.find(id);
  if (it == known.end() || it->second->takenOver) return;
  it->second->focus = n;
  it->second->focused = n != nullptr;
}

std::shared_ptr<node> focusOf(int id) {
  const auto it = known.find(id);
  return it == known.end() ? nullptr : it->second->focus.lock();
}

bool touch::mine() const { return target && focusOf(id).get() == target; }

bool touch::take() const {
  if (!target || !known.contains(id) || standing(focusOf(id))) return mine();
  setFocus(target->self(), id);
  return known[id]->justTaken = mine();
}

void setMultitouch(bool on) { several = on; }

namespace fingers {

void press(int id, point p) {
  if (id != 0 && !several) return;
  if (down(id)) finish(id, touch::cancelled);
  const auto f = known[id] = std::make_shared<finger>(finger{.start = p, .now = p, .since = clock::now()});
  f->again = f->heldBack = clock::now() < answered.until && (p - answered.at).length() < sameSpot;
  if (!f->heldBack) return send(id, touch::began);
  f->over = foremost(p);
  root()->after(longestTap, [id, f] {
    if (f->down) letThrough(id, *f);
  });
}

void moveTo(int id, point p) {
  if (!down(id) || known[id]->now == p) return;
  const auto f = known[id];
  if (f->interrupted) return cancel(id);
  if (f->heldBack && (p - f->start).length() < tapSlack) return;
  letThrough(id, *f);
  if (!f->down) return;
  f->now = p;
  send(id, touch::moved);
}

void lift(int id) { finish(id, touch::ended); }
void cancel(int id) { finish(id, touch::cancelled); }

void cancelAll() {
  std::vector<int> ids;
  for (auto& [id, f] : known) ids.push_back(id);
  for (int id : ids) cancel(id);
}

void interrupt() {
  for (auto& [id, f] : known) {
    if (!f->down || std::exchange(f->interrupted, true)) continue;
    root()->after(0, [id = id, meant = f] {
      if (meant->down) cancel(id);
    });
  }
}

void countOnce(const touch& t, double ms) {
  if (const auto f = known.find(t.id); f != known.end()) answered = {t.at(), ms, clock::now() + ms, f->second};
}

bool down(int id) {
  const auto it = known.find(id);
  return it != known.end() && it->second->down;
}

bool wouldReach(const node& n, point p) {
  for (auto& hit : under(p))
    if (hit.get() == &n) return true;
  return false;
}

void reset() {
  known.clear();
  answered = {};
}

}  // namespace fingers
}  // namespace stage
