// The base of everything that is saved in a file of its own: the player, the houses, the eggs.
//
// A model's members are its record. Change them and go on: a save compares the record with what lies on the disk and
// writes what is new, so no change has to be announced.
#pragma once
#include <map>
#include <string>
#include "data/record.h"
#include "stage/life.h"

class modelBase : public stage::life {
 public:
  const std::string modelname;  // "egg", "house", "user": the kind, and how its files begin
  const int version;            // of the records that it writes
  std::string _id;
  double created = 0, updated = 0;  // seconds since the epoch; `updated` is the time of the last save
  json more = json::object();       // fields that belong to other floors, by their names: `egg->more["feedCount"]`

  bool loaded = false;  // false: the record is not there (yet)
  bool noSave = false;  // never written: what belongs to another player, or to nobody any more
  bool reset = false;   // the file was damaged; this record was made in its place
  std::string problem;  // why `load` has found none

  /// Has the record written if it has changed, or always with `force`, in one step with all else that has changed;
  /// inside a booking, when that ends. Should that fail, the last save is still there, and the next one tries again.
  void save(bool force = false);
  /// For the bookkeeper: `unsaved` gives the record if it has to be written, `saved` notes that it was.
  std::optional<json> unsaved();
  void saved(json record) { written = std::move(record); }
  enum class found { good, missing, damaged, foreign };  // foreign: a later version's
  /// Reads the record and brings it up to date. Throws as `readSave` does.
  found load();
  /// Takes the record off the disk, for good.
  void remove();
  bool removed() const { return gone; }

  /// Tables that screens keep with the record; null when there is none.
  json getDataTable(const std::string& name) const;
  void setDataTable(const std::string& name, json table);

  virtual json tree() = 0;
  /// What the tree does not hold stays as it is.
  virtual void setTree(json tree) = 0;

 protected:
  modelBase(std::string kind, int version, std::string id, bool noSave);
  /// Brings the record of an earlier version of the game up to date.
  virtual void upgrade(json& record) = 0;
  /// False for a record that this version of the game can't play.
  virtual bool onDataLoaded() { return true; }
  virtual void onSave();
  virtual void onDelete() {}

  template <class F>
  void commonFields(F& f) {
    int v = version;
    f("version", v);
    f("_id", _id);
    f("created", created);
    f("updated", updated);
    f("_tables", tables);
  }

 private:
  void handOver();
  std::map<std::string, json> tables;
  json written;  // as it lies on the disk; null when that is not known
  bool gone = false;
};

/// Turns the fields that M names into its record and back.
template <class M>
class savedModel : public modelBase {
 public:
  json tree() override { return recordWriter::write(static_cast<M&>(*this)); }
  void setTree(json tree) override {
    const std::string id = _id;
    recordReader::read(tree, static_cast<M&>(*this));
    _id = id;
  }

 protected:
  using modelBase::modelBase;
};

/// Seconds since the epoch.
double wallTime();
