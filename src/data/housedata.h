// The types of house: their art by season and state, what a new one starts with, and the number by which other players
// know them.
#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>
#include "framework/fields.h"

/// What changes with the seasons: `always`, or one for each season.
template <class T>
struct bySeason {
  std::optional<T> always, winter, spring, summer, fall;

  /// By the month's key, "m01" to "m12"; nothing when there is none for it.
  const T* at(const std::string& month) const {
    const int m = month.size() == 3 ? std::atoi(month.c_str() + 1) : 0;
    const std::optional<T>& s = m < 1 || m > 12     ? always
                                : m <= 2 || m == 12 ? winter
                                : m <= 5            ? spring
                                : m <= 8            ? summer
                                                    : fall;
    return s ? &*s : always ? &*always : nullptr;
  }
  template <class F>
  void fields(F& f) {
    f.maybe("always", always);
    f.maybe("winter", winter);
    f.maybe("spring", spring);
    f.maybe("summer", summer);
    f.maybe("fall", fall);
  }
};

struct artPoint {
  double x = 0, y = 0;
  template <class F>
  void fields(F& f) {
    f("x", x);
    f("y", y);
  }
};
struct artEntry {
  std::string img;
  double scale = 1;
  template <class F>
  void fields(F& f) {
    f("img", img);
    f.maybe("scale", scale);
  }
};
struct signEntry : artEntry {  // no `img`: the house has no signpost
  double contentX = 0, contentY = 0;
  template <class F>
  void fields(F& f) {
    artEntry::fields(f);
    f("contentX", contentX);
    f("contentY", contentY);
  }
};
struct houseEntry : artEntry {
  std::optional<artPoint> chimney;  // smokes
  template <class F>
  void fields(F& f) {
    artEntry::fields(f);
    f.maybe("chimney", chimney);
  }
};
struct skyEntry {
  std::string img;
  bool clouds = false;
  template <class F>
  void fields(F& f) {
    f("img", img);
    f("clouds", clouds);
  }
};

/// The art of a house in one state.
struct HouseState {
  bySeason<signEntry> signs;
  bySeason<houseEntry> houses;
  bySeason<artEntry> gates, heads, words, moon;
  bySeason<skyEntry> skies;
  std::string nurseryBG;
  int price = 0;
  template <class F>
  void fields(F& f) {
    f.maybe("signs", signs);
    f.maybe("houses", houses);
    f.maybe("gates", gates);
    f.maybe("heads", heads);
    f.maybe("words", words);
    f.maybe("moon", moon);
    f.maybe("skies", skies);
    f.maybe("nurseryBG", nurseryBG);
    f.maybe("price", price);
  }
};

/// Items of one table that a new house brings: so many of each, but for some, and single ones.
struct houseGift {
  int count = 0;
  std::vector<std::string> excluded, items;
  template <class F>
  void fields(F& f) {
    f.maybe("count", count);
    f.maybe("excluded", excluded);
    f.maybe("items", items);
  }
};

struct HouseType {
  std::string name;
  int index = 0;  // between players, 0 = never shared
  double hds = 0;
  std::string bankicon = "art/menus/bgcoind.png";
  struct {
    std::string title;
    std::int64_t coins = 0;
    double coinMultiplier = 1;
    std::map<std::string, houseGift> giftInventory;
    template <class F>
    void fields(F& f) {
      f("title", title);
      f("coins", coins);
      f("coinMultiplier", coinMultiplier);
      f.maybe("giftInventory", giftInventory);
    }
  } create;
  bySeason<artEntry> bgs;
  std::optional<HouseState> normal, new_, offphase;
  struct {
    std::string basketOwned, basketForSale, goldenBasket, nurseryBG;
    template <class F>
    void fields(F& f) {
      f("basketOwned", basketOwned);
      f("basketForSale", basketForSale);
      f("goldenBasket", goldenBasket);
      f("nurseryBG", nurseryBG);
    }
  } nursery;
  struct {
    bySeason<std::string> skies, bgs, scrims, critterBackground;
    std::vector<artPoint> slots;  // where the creatures' feet stand
    template <class F>
    void fields(F& f) {
      f("skies", skies);
      f("bgs", bgs);
      f("scrims", scrims);
      f("critterBackground", critterBackground);
      f("slots", slots);
    }
  } backyard;
  std::map<std::string, std::string> backgrounds, foregrounds;  // of the care rooms

  template <class F>
  void fields(F& f) {
    f.maybe("index", index);
    f.maybe("hds", hds);
    f.maybe("bankicon", bankicon);
    f.maybe("create", create);
    f.maybe("bgs", bgs);
    f.maybe("normal", normal);
    f.maybe("new", new_);
    f.maybe("offphase", offphase);
    f.maybe("nursery", nursery);
    f.maybe("backyard", backyard);
    f.maybe("backgrounds", backgrounds);
    f.maybe("foregrounds", foregrounds);
  }
};

/// A type that every player has beside the standard house. With dates, who starts the game between them gets it.
struct premadeHouse {
  std::string name, from, to;  // as makeTimeStamp reads them

  bool isGivenAt(std::int64_t now) const;
  template <class F>
  void fields(F& f) {
    f("name", name);
    f.maybe("from", from);
    f.maybe("to", to);
  }
};

struct HouseTables {
  std::map<std::string, HouseType> HTYPES;
  std::vector<premadeHouse> HPREMADE;
  std::vector<std::string> HouseTypeLookup;  // the type of each number between players, counted from 1
  template <class F>
  void fields(F& f) {
    f("HTYPES", HTYPES);
    f("HPREMADE", HPREMADE);
    f("HouseTypeLookup", HouseTypeLookup);
  }
};
const HouseTables& HouseData();
/// The row of a type; the standard one for an unknown type.
const HouseType& houseType(const std::string& name);

using houseState = std::optional<HouseState> HouseType::*;
/// The art of a house in its state: its type's own, else that of its normal state, else the standard house's.
///   houseArt(type, &HouseType::normal, &HouseState::gates, APP->session.houseMonth)
template <class T>
const T* houseArt(const HouseType& type, houseState state, bySeason<T> HouseState::*what, const std::string& month) {
  for (const HouseType* t : {&type, &houseType("standard")})
    for (houseState s : {state, &HouseType::normal})
      if (t->*s)
        if (const T* art = ((*(t->*s)).*what).at(month)) return art;
  return nullptr;
}
