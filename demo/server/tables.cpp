/*
 * Reads the game's tables from a JSON file beneath the program's folder and looks up rows in them.
 * They are loaded once and kept until the program ends, so what findRow and rowOf point to may be
 * held on to. The remaining helpers work on values that the caller brings.
 */
#include "demo/server/tables.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <stdexcept>

namespace demo {
namespace {

json::object readTables() {
  auto file = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "demo/tables/gameconfig.json";
  std::ifstream stream(file, std::ios::binary);
  if (!stream) throw std::runtime_error("the tables of the game are missing: " + file.string());
  return json::parse(std::string(std::istreambuf_iterator<char>(stream), {})).as_object();
}

}  // namespace

const json::value& table(std::string_view name) {
  // Loaded at the first call; if that throws, the next call tries again.
  static const json::object all = readTables();
  return all.at(name);
}

const json::object* findRow(std::string_view name, int64_t id) {
  const json::value& rows = table(name);
  // Tables come in two shapes: objects keyed by the id as text, and arrays that are searched row
  // by row.
  if (auto* keyed = rows.if_object()) {
    auto* row = keyed->if_contains(std::to_string(id));
    return row ? &row->as_object() : nullptr;
  }
  for (const json::value& row : rows.as_array())
    if (whole(row.as_object(), "id") == id) return &row.as_object();
  return nullptr;
}

const json::object& rowOf(std::string_view name, int64_t id) {
  if (auto* row = findRow(name, id)) return *row;
  throw std::out_of_range(std::string(name) + " has no row " + std::to_string(id) + " any more");
}

const json::object& entryOfLevel(const json::value& levels, int64_t level) {
  const json::array& all = levels.as_array();
  // Levels count from 1, and those past the end get the last entry: of 5 entries, level 7 takes
  // index 4. Level 0 or an empty list makes at() throw.
  return all.at(std::min(size_t(level), all.size()) - 1).as_object();
}

json::object* findBy(json::array& records, std::string_view member, int64_t value) {
  for (json::value& record : records)
    if (record.at(member) == value) return &record.as_object();
  return nullptr;
}

double number(const json::object& row, std::string_view member) {
  auto* value = row.if_contains(member);
  // A member that is missing or not a number counts as 0.
  return value && value->is_number() ? value->to_number<double>() : 0;
}

}  // namespace demo
