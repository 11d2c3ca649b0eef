#include "engine/data/json.h"

#include <boost/json.hpp>

#include "engine/data/json_text.h"
#include "engine/data/json_writer.h"
#include "engine/data/records.h"

namespace engine {
namespace {

/// Puts the next value on the stack, which then builds arrays and objects in one piece.
void parseValue(JsonText& in, boost::json::value_stack& stack) {
  size_t count = 0;
  switch (in.peek()) {
    case '{':
      in.eachMember([&] {
        stack.push_key(in.name());
        parseValue(in, stack);
        ++count;
      });
      return stack.push_object(count);
    case '[':
      in.eachItem([&] {
        parseValue(in, stack);
        ++count;
      });
      return stack.push_array(count);
    case '"':
    case '\'':
      return stack.push_string(in.text());
    case 't':
      if (in.takeWord("true")) return stack.push_bool(true);
      break;
    case 'f':
      if (in.takeWord("false")) return stack.push_bool(false);
      break;
    case 'n':
      if (in.takeWord("null")) return stack.push_null();
      break;
    default:
      if (!in.atNumber()) break;
      JsonNumber number = in.number();
      return number.whole ? stack.push_int64(number.integer) : stack.push_double(number.value);
  }
  in.damaged("not a value");
}

void writeValue(JsonWriter& out, const JsonValue& json) {
  switch (json.kind()) {
    case boost::json::kind::null:
      return out.null();
    case boost::json::kind::bool_:
      return out.flag(json.get_bool());
    case boost::json::kind::int64:
      return out.integer(json.get_int64());
    case boost::json::kind::uint64:
      return out.unsignedInteger(json.get_uint64());
    case boost::json::kind::double_:
      return out.floating(json.get_double());
    case boost::json::kind::string:
      return out.text(json.get_string());
    case boost::json::kind::array: {
      out.out += '[';
      auto comma = out.separator();
      for (const JsonValue& item : json.get_array()) comma(), writeValue(out, item);
      out.out += ']';
      return;
    }
    case boost::json::kind::object: {
      out.out += '{';
      auto comma = out.separator();
      for (const auto& [name, value] : json.get_object()) comma(), out.name(name), writeValue(out, value);
      out.out += '}';
    }
  }
}

}  // namespace

JsonValue parseJsonValue(JsonText& in) {
  boost::json::value_stack stack;
  stack.reset();
  parseValue(in, stack);
  return stack.release();
}

void writeJsonValue(JsonWriter& out, const JsonValue& json) { writeValue(out, json); }

ParsedJson parseJson(const std::string& text) {
  try {
    JsonText in(text);
    JsonValue value = parseJsonValue(in);
    in.finish();
    return {std::move(value), {}};
  } catch (const JsonDamage& damage) {
    return {nullptr, damage.what()};
  }
}

std::string writeJson(const JsonValue& json) {
  JsonWriter out;
  writeValue(out, json);
  return std::move(out.out);
}

const JsonValue& member(const JsonValue& json, std::string_view name, std::source_location at) {
  auto found = find(json, name);
  if (!found) throw Failure("no member \"" + std::string(name) + "\" in the JSON", at);
  return *found;
}

Opt<const JsonValue&> find(const JsonValue& json, std::string_view name) {
  const boost::json::object* object = json.if_object();
  const JsonValue* found = object ? object->if_contains(name) : nullptr;
  if (!found) return {};
  return *found;
}

bool has(const JsonValue& json, std::string_view name) { return bool(find(json, name)); }

std::string textOf(const JsonValue& json) {
  if (json.is_null()) return {};
  if (const boost::json::string* text = json.if_string()) return std::string(*text);
  return writeJson(json);
}

bool holdsNothing(const JsonValue& json) {
  if (const boost::json::string* text = json.if_string()) return text->empty();
  if (const boost::json::array* array = json.if_array()) return array->empty();
  if (const boost::json::object* object = json.if_object()) return object->empty();
  return json.is_null();
}

Value toValue(const JsonValue& json) {
  switch (json.kind()) {
    case boost::json::kind::null:
      return {};
    case boost::json::kind::bool_:
      return json.get_bool();
    case boost::json::kind::int64:
      return json.get_int64();
    case boost::json::kind::uint64:
      return double(json.get_uint64());
    case boost::json::kind::double_:
      return json.get_double();
    case boost::json::kind::string:
      return std::string(json.get_string());
    case boost::json::kind::object:
      return Value(json);
    case boost::json::kind::array:
      break;
  }
  Values items;
  for (const JsonValue& item : json.get_array()) items.push_back(toValue(item));
  return items;
}

JsonValue toJson(const Value& value) {
  if (value.none()) return nullptr;
  if (value.is<bool>()) return value.as<bool>();
  if (value.kind() == "double") return value.as<double>();
  if (value.is<int64_t>()) return value.as<int64_t>();
  if (value.isText()) return boost::json::string(value.as<std::string>());
  if (value.is<JsonValue>()) return value.as<JsonValue>();
  if (value.isObject()) return value.object() ? parseJson(write(*value.object())).value : nullptr;
  boost::json::array array;
  for (const Value& item : value.items()) array.push_back(toJson(item));
  return array;
}

}  // namespace engine
