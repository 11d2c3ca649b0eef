#pragma once
#include <boost/json.hpp>
#include <string_view>

namespace demo {
namespace json = boost::json;

/// A table of the game, the same that clients read. It lies beside the server's program.
const json::value& table(std::string_view name);

/// A row of a keyed table, or the row with this "id" of a list; null when there is none.
const json::object* findRow(std::string_view table, int64_t id);

// For what accounts remember, since the tables may have changed since then.

/// Throws when there is no such row any more.
const json::object& rowOf(std::string_view table, int64_t id);
/// What stands for a level; the last entry for whoever has come further than the list goes.
const json::object& entryOfLevel(const json::value& levels, int64_t level);

/// The record with that number in a member, or null.
json::object* findBy(json::array& records, std::string_view member, int64_t value);

/// A number of a row; absent ones are 0.
double number(const json::object& row, std::string_view member);
inline int64_t whole(const json::object& row, std::string_view member) {
  return int64_t(number(row, member));
}

}  // namespace demo
