#include "stage/curves.h"
#include <map>

stage::easing stage::ease::named(const std::string& curve) {
  static const std::map<std::string, easing> all = {{"linear", linear},
                                                    {"inQuad", inQuad},
                                                    {"outQuad", outQuad},
                                                    {"inOutQuad", inOutQuad},
                                                    {"inCubic", inCubic},
                                                    {"outCubic", outCubic},
                                                    {"inOutCubic", inOutCubic},
                                                    {"inSine", inSine},
                                                    {"inOutSine", inOutSine},
                                                    {"inExpo", inExpo},
                                                    {"inOutBack", inOutBack},
                                                    {"outBounce", outBounce},
                                                    {"hop", hop},
                                                    {"sway", sway},
                                                    {"thereAndBack", thereAndBack}};
  const auto it = all.find(curve);
  return it == all.end() ? easing() : it->second;
}
