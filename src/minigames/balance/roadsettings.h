// What a scrolling road is made of. Paths are those of pictures, without their ending.
#pragma once
#include <optional>
#include <string>
#include <vector>

struct roadProp {
  std::string name;                           // of its frame
  std::optional<double> frequency, deadzone;  // else the road's defaults
  std::optional<double> min;                  // the least distance that it keeps from the road
  std::string side;                           // "left" or "right", if it is the first one
  bool flipX = false;
  template <class F>
  void fields(F& f) {
    f("name", name);
    f.maybe("frequency", frequency);
    f.maybe("deadzone", deadzone);
    f.maybe("min", min);
    f.maybe("side", side);
    f.maybe("flipX", flipX);
  }
};

struct roadPropSet {
  std::string sheet;
  std::vector<roadProp> props;
  template <class F>
  void fields(F& f) {
    f("sheet", sheet);
    f("props", props);
  }
};

struct roadSettings {
  std::vector<std::string> images;  // of the ground
  struct defaults {
    double deadzone = 0, frequency = 0;
    template <class F>
    void fields(F& f) {
      f("deadzone", deadzone);
      f("frequency", frequency);
    }
  } propDefaults;
  std::vector<roadPropSet> propSets;
  template <class F>
  void fields(F& f) {
    f("images", images);
    f("propDefaults", propDefaults);
    f("propSets", propSets);
  }
};
