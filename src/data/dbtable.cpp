#include "data/dbtable.h"
#include "data/dbtypes.h"
#include "framework/log.h"
#include "framework/timestamp.h"

namespace {

template <class T>
void convert(const json& from, T& into, const std::string& at) {
  fieldReader::read(from, into, at);
}
void convert(const json& from, spot& into, const std::string& at) {
  if (from.is_number())
    into = from.get<double>();
  else
    fieldReader::read(from, into.emplace<std::string>(), at);
}
void convert(const json& from, itemImage& into, const std::string& at) {
  if (from.is_number())
    fieldReader::read(from, into.emplace<int>(), at);
  else
    fieldReader::read(from, into.emplace<std::string>(), at);
}
template <class T>
void convert(const json& from, std::optional<T>& into, const std::string& at) {
  convert(from, into.emplace(), at);
}

/// A row as it stands in the file.
struct rowFields {
  ItemDef row;
  std::string where;

  template <class F>
  void fields(F& f) {
    const auto other = [&](const char* key, auto& into) {
      json value;
      f.maybe(key, value);
      if (!value.is_null()) convert(value, into, where + "." + key);
    };
    std::vector<std::string> types;
    f("type", types);
    for (auto& name : types) {
      const unsigned bit = DBTypes::named(name);
      if (!bit) throw dataError(where + ".type", "\"" + name + "\" is no type of item");
      row.type |= bit;
    }
    f.maybe("title", row.title);
    f.maybe("desc", row.desc);
    f("cost", row.cost);
    f.maybe("priceless", row.priceless);
    f.maybe("new", row.new_);
    f.maybe("uses", row.uses);

    f.maybe("hatchTime", row.hatchTime);
    f.maybe("hp", row.hp);
    f.maybe("clean", row.clean);
    f.maybe("mood", row.mood);
    f.maybe("food", row.food);
    f.maybe("energy", row.energy);
    f.maybe("person", row.person);

    f.maybe("sheet", row.sheet);
    other("img", row.img);
    other("imgf", row.imgf);
    other("imgb", row.imgb);
    f.maybe("icon", row.icon);
    f.maybe("pic", row.pic);
    f.maybe("picscale", row.picscale);
    f.maybe("scale", row.scale);
    f.maybe("scalef", row.scalef);
    f.maybe("scaleb", row.scaleb);
    f.maybe("rot", row.rot);
    f.maybe("source", row.source);

    f.maybe("slots", row.slots);
    f.maybe("free", row.free);
    other("dx", row.dx);
    other("dy", row.dy);
    other("dxf", row.dxf);
    other("dyf", row.dyf);
    other("dxb", row.dxb);
    other("dyb", row.dyb);
    f.maybe("index", row.index);
    f.maybe("eyescale", row.eyescale);
    f.maybe("spread", row.spread);
    f.maybe("eyedy", row.eyedy);
    f.maybe("eyedx", row.eyedx);
    f.maybe("mouthscale", row.mouthscale);
    f.maybe("blinkmin", row.blinkmin);
    f.maybe("blinkmax", row.blinkmax);

    f.maybe("hit", row.hit);
    f.maybe("partdat", row.partdat);
    f.maybe("partimgs", row.partimgs);
    f.maybe("particleDuration", row.particleDuration);
    f.maybe("pages", row.pages);
    f.maybe("onmouth", row.onmouth);
    f.maybe("isJunkFood", row.isJunkFood);
    f.maybe("containsMeat", row.containsMeat);
    time(f, "startDate", row.startDateOS);
    time(f, "endDate", row.endDateOS);
  }

 private:
  template <class F>
  void time(F& f, const char* key, std::int64_t& into) {
    std::string text;
    f.maybe(key, text);
    if (!text.empty() && !(into = makeTimeStamp(text))) throw dataError(where + "." + key, "is no date");
  }
};

struct tableFile {
  json each = json::object();
  std::map<std::string, json> rows;
  template <class F>
  void fields(F& f) {
    f.maybe("each", each);
    f("rows", rows);
  }
};

}  // namespace

std::shared_ptr<const ItemDef> dbtable::getById(std::string_view id) const {
  const auto it = std::lower_bound(rows.begin(), rows.end(), id,
                                   [](auto& row, std::string_view wanted) { return row->id < wanted; });
  return it != rows.end() && (*it)->id == id ? *it : nullptr;
}

itemRowList dbtable::getByType(unsigned mask) const {
  itemRowList found;
  if (types & mask) std::ranges::copy_if(rows, std::back_inserter(found), [&](auto& row) { return row->type & mask; });
  return found;
}

static dbtable readItemTable(const std::string& name) {
  const std::string file = "data/items/" + name + ".json";
  dbtable table{.name = name};
  const auto from = readData<tableFile>(file);
  for (auto& [id, own] : from.rows) {
    rowFields fields{.where = file + ".rows." + id};
    json whole = from.each;
    whole.update(own);
    fieldReader::read(whole, fields, fields.where);
    fields.row.id = id;
    fields.row.src = name;
    table.types |= fields.row.type;
    table.rows.push_back(std::make_shared<const ItemDef>(std::move(fields.row)));
  }
  return table;
}

const std::vector<dbtable>& ItemData() {
  static const std::vector<dbtable> all = [] {
    std::vector<dbtable> tables;
    for (std::size_t i = 0; i < itemTables; ++i) {
      dbtable next = readItemTable(std::string(DBTypes::names[i]));
      for (auto& row : next.rows)
        for (auto& other : tables)
          if (other.getById(row->id))
            throw dataError("data/items/" + next.name + ".json.rows." + row->id,
                            "stands in the table " + other.name + ", too");
      tables.push_back(std::move(next));
    }
    return tables;
  }();
  return all;
}

std::string loadItemDatabaseForItem(std::string_view id) {
  static const std::map<std::string_view, const char*> tables{{"fd", "food"},    {"cl", "hygene"},  {"bk", "books"},
                                                              {"ac", "clothes"}, {"ey", "clothes"}, {"hr", "clothes"},
                                                              {"ht", "clothes"}, {"on", "clothes"}, {"st", "clothes"}};
  const auto it = tables.find(id.substr(0, 2));
  return it == tables.end() ? "medicine" : it->second;
}

std::shared_ptr<const ItemDef> loadDatabaseForId(const std::string& id) {
  if (auto row = itemTable(loadItemDatabaseForItem(id)).getById(id)) return row;
  for (auto& t : ItemData())
    if (auto row = t.getById(id)) return row;
  Log::error("Unable to load item {}", id);
  return nullptr;
}

const dbtable& itemTable(std::string_view name) {
  static const dbtable none;
  for (auto& t : ItemData())
    if (t.name == name) return t;
  return none;
}
