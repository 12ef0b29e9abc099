// The creature library of the game's first design. No player reaches it.
#pragma once
#include <map>
#include <string>
#include <vector>
#include "framework/fields.h"

struct libraryCreature {
  std::string img, title, egg, desc, note;  // img: the picture, by the name of the creature
  int tth = 0;
  double shell = 0, mood = 0, clean = 0, food = 0, yoff = 0;

  template <class F>
  void fields(F& f) {
    f("title", title);
    f("egg", egg);
    f("desc", desc);
    f("tth", tth);
    f("shell", shell);
    f("mood", mood);
    f("clean", clean);
    f("food", food);
    f.maybe("note", note);
    f.maybe("yoff", yoff);
  }
};

struct libraryPage {
  std::string bg, snapshot;  // the snapshot is still to be taken
  std::vector<std::string> critters;

  template <class F>
  void fields(F& f) {
    f("bg", bg);
    f("critters", critters);
  }
};

struct libdata {
  std::map<std::string, libraryCreature> cdata;
  std::vector<libraryPage> ldata;

  template <class F>
  void fields(F& f) {
    f("cdata", cdata);
    f("ldata", ldata);
  }
  static libdata read() {
    auto all = readData<libdata>("data/old/library.json");
    for (auto& [id, creature] : all.cdata) creature.img = id;
    return all;
  }
};
