// JSON as a tree of values, for replies and small files. Large tables are read straight into records
// (records.h).
#pragma once
#include <boost/json/value.hpp>
#include <source_location>
#include <string>
#include <string_view>

#include "engine/core/value.h"

namespace engine {

using JsonValue = boost::json::value;

/// A document, or what is wrong with its text.
struct ParsedJson {
  JsonValue value;
  std::string error;
  explicit operator bool() const { return error.empty(); }
};

/// Takes comments and both kinds of quotes. A number with point or exponent becomes a double, every other a
/// 64-bit integer. Members keep their order; of equal ones the last counts.
ParsedJson parseJson(const std::string& text);
/// Without blanks; doubles keep a point or exponent, so that they read back as doubles.
std::string writeJson(const JsonValue& json);

/// The member of an object; throws when there is none.
const JsonValue& member(
    const JsonValue& json, std::string_view name, std::source_location at = std::source_location::current());
/// The same, or nothing: also when `json` is no object.
Opt<const JsonValue&> find(const JsonValue& json, std::string_view name);
bool has(const JsonValue& json, std::string_view name);
/// Any scalar as text, null as an empty one; arrays and objects as JSON.
std::string textOf(const JsonValue& json);
/// Null, an empty text, array or object: the forms in which servers write an empty list.
bool holdsNothing(const JsonValue& json);

/// Arrays become lists; objects stay JSON and travel as an object.
Value toValue(const JsonValue& json);
/// The reverse. Registered records are written by their members.
JsonValue toJson(const Value& value);

}  // namespace engine
