// The player's world for scripts that look into the game and change it.
#include "app/app.h"
#include "app/store.h"
#include "data/eggmanager.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "framework/inspector.h"

namespace {

/// Houses go by their type, eggs by the order of houses and adoptions.
std::vector<std::shared_ptr<modelEgg>> eggList() {
  std::vector<std::shared_ptr<modelEgg>> all;
  for (auto& name : APP->manager->shown().housenames)
    if (const auto house = APP->manager->getHouse(name))
      for (auto& egg : house->getEggs()) all.push_back(egg);
  return all;
}

json treeOf(const std::shared_ptr<modelBase>& model) { return model ? model->tree() : json(); }

void change(const std::shared_ptr<modelBase>& model, const inspector::path& where, const json& value) {
  if (!model) throw std::runtime_error("there is none now");
  json tree = model->tree();
  inspector::put(tree, where, value);
  model->setTree(tree);
}

template <class F>
void sessionFields(F& f) {
  auto& s = APP->session;
  f("houseidx", s.houseidx);
  f("visiting", s.visiting);
  f("intutorial", s.intutorial);
  f("houseMonth", s.houseMonth);
  f("housetut", s.housetut);
  f("timeAway", s.timeAway);
  f("room", s.room);
}

/// `set eggs.new {"name":"Bo","eggtype":"fire","slot":2,"housetype":"standard"}`
void adopt(json wish) {
  eggmanager::newEgg egg;
  std::string type = "standard";
  recordReader f(wish);
  f("name", egg.name);
  f("eggtype", egg.eggtype);
  f("slot", egg.basketid);
  f("perst", egg.perst);
  f("housetype", type);
  egg.house = APP->manager->getHouseByType(type);
  if (!wish.empty() || !egg.house) throw std::runtime_error("an egg can't be adopted like that");
  egg.house->unlockBasket(egg.basketid);
  APP->manager->createEgg(egg);
}

inspector::path tail(const inspector::path& p) { return {p.begin() + 1, p.end()}; }

}  // namespace

void eggmanager::offerValues() {
  inspector::offer(
      "session",
      [] {
        recordWriter w;
        sessionFields(w);
        return w.tree;
      },
      [](auto& p, auto& value) {
        json tree = json::object();
        inspector::put(tree, p, value);
        recordReader r(tree);
        sessionFields(r);
        if (!tree.empty()) throw std::runtime_error("the session has no such value");
      });
  inspector::offer(
      "store", [] { return store().items; }, [](auto& p, auto& value) { inspector::put(store().items, p, value); });

  const auto offerOne = [](const std::string& name, auto find) {
    inspector::offer(
        name, [=] { return treeOf(find()); }, [=](auto& p, auto& value) { change(find(), p, value); });
  };
  offerOne("user", [] { return APP->manager->currentuser; });
  offerOne("house", [] { return APP->session.house; });
  offerOne("egg", [] { return APP->session.egg; });

  inspector::offer(
      "houses",
      [] {
        json all = json::object();
        for (auto& [id, house] : APP->manager->houses()) all[house->housetype] = house->tree();
        return all;
      },
      [](auto& p, auto& value) {
        if (p.empty()) throw std::runtime_error("which house?");
        change(APP->manager->getHouseByType(p[0]), tail(p), value);
      });
  inspector::offer(
      "eggs",
      [] {
        json all = json::array();
        for (auto& egg : eggList()) all.push_back(egg->tree());
        return all;
      },
      [](auto& p, auto& value) {
        if (p.empty()) throw std::runtime_error("which egg?");
        if (p[0] == "new") return adopt(value);
        const auto all = eggList();
        const auto n = static_cast<std::size_t>(std::atoi(p[0].c_str()));
        change(n < 1 || n > all.size() ? nullptr : all[n - 1], tail(p), value);
      });
}
