// One row of the item tables: everything that the game knows of an item. Rows are made once, shared and never changed;
// a screen that needs other values works on its own copy.
#pragma once
#include <array>
#include <map>
#include <optional>
#include <string>
#include <variant>
#include <vector>
#include "framework/fields.h"

/// Points, or a share of the creature's size: "w25" is 25 percent of its width, "h-10" minus 10 percent of its height.
using spot = std::variant<double, std::string>;
/// A frame of the item's sheet, or without one the path of a picture below "art/".
using itemImage = std::variant<int, std::string>;

struct hitCircle {
  double dx = 0, dy = 0, r = 0;
  template <class F>
  void fields(F& f) {
    f("dx", dx);
    f("dy", dy);
    f("r", r);
  }
};

/// Particles that come from an item while it works.
struct itemParticles {
  std::vector<std::string> classes;
  int countmin = 0, countmax = 1;  // a whole number between them is drawn; 0 or less emits nothing
  double rate = 0;
  std::array<double, 3> forMin{}, forMax{}, gMin{}, gMax{};
  template <class F>
  void fields(F& f) {
    f("classes", classes);
    f("countmin", countmin);
    f("countmax", countmax);
    f.maybe("rate", rate);
    f("forMin", forMin);
    f("forMax", forMax);
    f("gMin", gMin);
    f("gMax", gMax);
  }
};

struct ItemDef {
  std::string id;
  unsigned type = 0;        // bits of DBTypes
  std::string src;          // the table that holds the row
  std::string title, desc;  // text keys; "itm_" and "itmd_" with the id when empty
  int cost = 0;
  bool priceless = false;  // never sold
  bool new_ = false;       // wears the tag of a new item
  int uses = 1;            // of one piece

  // What it does to an egg.
  std::optional<double> hatchTime;  // seconds; below 0 brings the hatching nearer
  double hp = 0, clean = 0, mood = 0, food = 0, energy = 0;
  std::map<std::string, double> person;  // trait to points

  // Pictures.
  std::string sheet;
  std::optional<itemImage> img, imgf, imgb;  // the item, and worn: in front of the body, behind it
  std::string icon, pic;
  std::optional<double> picscale;
  double scale = 1;
  std::optional<double> scalef, scaleb;
  double rot = 0;
  std::string source = "local";

  // Worn items.
  std::vector<int> slots;  // the first one chooses the place
  bool free = false;       // placed by the player
  spot dx = 0., dy = 0.;
  std::optional<spot> dxf, dyf, dxb, dyb;
  int index = 0;  // the item's number between players; never given to another one
  std::optional<double> eyescale, spread, eyedy, eyedx, mouthscale, blinkmin, blinkmax;

  // Care.
  std::vector<hitCircle> hit;
  std::optional<itemParticles> partdat;
  std::vector<std::string> partimgs;
  double particleDuration = 0;
  int pages = 0;
  bool onmouth = false;  // a medicine that must be swallowed
  bool isJunkFood = false, containsMeat = false;
  std::int64_t startDateOS = 0, endDateOS = 0;  // when the item is to be had; 0 = always
};
