#include <doctest/doctest.h>
#include "screens/vcredits.h"

TEST_CASE("credits: the form of a line ends at its last colon, unless the text ends with it") {
  const auto read = readCredits(
      "H1:The stage\n\nh1:small letters\nP: \nno form\n:no form either\nP:\nH1:Made with: care\nH1:With thanks "
      "to:\nP:ü\n");
  const std::vector<creditsLine> wanted{{true, "The stage"}, {true, "small letters"},   {false, " "},
                                        {false, " care"},    {true, "With thanks to:"}, {false, "ü"}};
  REQUIRE(read.size() == wanted.size());
  for (std::size_t i = 0; i < wanted.size(); ++i) {
    CHECK(read[i].text == wanted[i].text);
    CHECK(read[i].heading == wanted[i].heading);
  }
}
