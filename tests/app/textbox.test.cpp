#include "app/textbox.h"
#include "../ui/withwidgets.h"
#include "stage/utf8.h"

namespace {

constexpr double size = 20;

double wide(const std::string& text, const char* font = face::Andes) { return fonts::widthOf(text, font, size); }

std::shared_ptr<formattedText> write(const std::string& text, double width = 0, alignment side = alignment::left) {
  return make<formattedText>({.text = text, .fontSize = size, .width = width, .align = side});
}

/// What is drawn, from left to right and line by line: [bold], {outlined}.
std::string drawn(const formattedText& t) {
  std::string out;
  std::optional<double> line;
  int copies = 0;
  for (auto& c : t.children()) {
    const auto* l = dynamic_cast<const label*>(c.get());
    if (!l) continue;
    if (l->ink() == color{0, 0, 0}) {
      ++copies;
      continue;
    }
    if (line && l->y > *line + 1) out += "/";
    line = l->y;
    const std::string text = l->written();
    const bool bold = std::abs(l->width() - wide(text, face::AndesExtraBold)) < 1e-6;
    std::string piece = bold ? "[" + text + "]" : text;
    out += copies == 8 ? "{" + piece + "}" : piece;
    copies = 0;
  }
  return out;
}

}  // namespace

TEST_CASE_FIXTURE(withWidgets, "marks in a text") {
  const struct {
    std::string text, drawn;
  } cases[] = {
      {"*Hello* world", "[Hello ]world"},
      {"Hello *big* world", "Hello [big ]world"},
      {"ab*cd", "ab[cd]"},
      {"{two words}", "{two words}"},
      {"a} b", "a} b"},
      {"{*word", "{word}"},  // before the first word only the first character counts
      {"\n\na\n\nb", "a/b"},
      {"a *{both}* none", "a {[both ]}none"},
      {"", ""},
      {"Größe *ß*", "Größe [ß]"},
      {"Hi " + escapeMarkup("*{B\no}*") + "!", "Hi *{B o}*!"},
  };
  for (auto& c : cases) {
    CAPTURE(c.text);
    CHECK(drawn(*write(c.text)) == c.drawn);
  }
  CHECK(write("Feed *Bo* {now}\nor not")->says == "Feed Bo now\nor not");
  CHECK(write("a\n\nb")->height() == doctest::Approx(3 * fonts::lineHeight(face::Andes, size)));
}

TEST_CASE_FIXTURE(withWidgets, "wrapping and sides") {
  const double one = wide("mmmm ");
  CHECK(drawn(*write("mmmm mmmm mmmm", 2.5 * one)) == "mmmm mmmm/mmmm");
  CHECK(drawn(*write("mmmmmmmmmm\nx", wide("mmmm") + 1)) == "mmmm/mmmmmm/x");  // a long word is cut once
  const double seen = wide("mmmm");                                            // the blank behind it moves nothing
  for (const auto& [side, left] :
       {std::pair{alignment::left, -100.}, {alignment::centre, -seen / 2}, {alignment::right, 100 - seen}}) {
    const auto t = write("mmmm ", 200, side);
    CHECK(t->children().back()->boundsInParent().left == doctest::Approx(left));
    CHECK(t->width() == 200);
  }
}

TEST_CASE_FIXTURE(withWidgets, "a text that changes") {
  const auto t = write("*a* b", 200);
  t->setColor({1, 0, 0});
  t->write("some {more} words of it");
  for (auto& c : t->children())
    if (const auto* l = dynamic_cast<const label*>(c.get()))
      CHECK((l->ink() == color{1, 0, 0} || l->ink() == color{0, 0, 0}));
  t->fitInto(0, 40);
  CHECK(t->height() <= 40);
  CHECK(t->size() < size);
}

TEST_CASE_FIXTURE(withWidgets, "names are cut to fit") {
  const std::string name = "Größenwahnsinniger";
  CHECK(truncated(name, face::Andes, size, wide(name)) == name);
  for (double room : {30., 77., 120.}) {
    const std::string cut = truncated(name, face::Andes, size, room);
    CHECK(wide(cut) <= room);
    CHECK(cut.ends_with("..."));
    const std::string kept = cut.substr(0, cut.size() - 3), more = name.substr(0, stage::utf8::next(name, kept.size()));
    CHECK(name.starts_with(kept));
    CHECK(wide(more + "...") > room);  // no longer beginning would fit
  }
  CHECK(truncated(name, face::Andes, size, 1) == "...");
}

TEST_CASE("e-mail addresses") {
  for (auto* good : {"a@b.c", "@.c", "a@.c", "a.b@c.d.e"}) CHECK(isValidEmail(good));
  for (auto* bad : {"", "a", "a@b", "a@b.", "a@b@c.d", "a.b@c"}) CHECK_FALSE(isValidEmail(bad));
}

TEST_CASE_FIXTURE(withWidgets, "letters that a font lacks come from another, and what none has stands as one dot") {
  CHECK(wide("Jörg 👍🏽🕊️") == wide("Jörg ••"));
  for (auto* letter : {"ö", "ш", "η", "ש", "美", "지"}) CHECK(wide(letter) > wide("•"));
  CHECK(wide("محمد") < wide("م") + wide("ح") + wide("م") + wide("د") - 1);  // they join
  CHECK(wide("Dvor\u030Ca\u0301k") == wide("Dvořák"));                      // marks may come apart from their letters
}

TEST_CASE_FIXTURE(withWidgets,
                  "each letter has its place, from the right in Hebrew and Arabic, but not in their digits") {
  const auto places = [](const std::string& text) {
    std::vector<double> all;
    for (std::size_t at = 0; at <= text.size(); at = at < text.size() ? stage::utf8::next(text, at) : at + 1)
      all.push_back(fonts::placeOf(at, text, face::Andes, size));
    return all;
  };
  CHECK(places("אב") == std::vector{wide("אב"), wide("אב") - wide("א"), 0.});
  CHECK(places("١٢") == std::vector{0., wide("١"), wide("١٢")});
  const auto mixed = places("Bo אב");
  CHECK(mixed[3] == wide("Bo "));
  CHECK(mixed[5] == wide("Bo "));
}
