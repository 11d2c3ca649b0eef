// The engine's classes that are values to scripts: classes go by their names, dates as texts, JSON as what it
// says.
#include "engine/core/dates.h"
#include "engine/data/json.h"
#include "engine/script/variable.h"

namespace engine {
namespace {

// Captures a reference and copies nothing, so the item must outlive every value made from it.
// Class descriptions and type infos fit that.
template <class T>
Value lasting(const T& item) {
  return make<Lent>(Variable{[&item] { return const_cast<T*>(&item); }, &cardOf<T>, true});
}

JsonValue jsonFrom(const Value& value, int depth) {
  // The outermost value is at depth 0, so depth 50 still passes and 51 throws. This also ends the
  // recursion for a table that contains itself.
  if (depth > 50) throw Failure("a table is nested too deeply");
  if (value.isList()) {
    boost::json::array items;
    for (const Value& item : value.items()) items.push_back(jsonFrom(item, depth + 1));
    return items;
  }
  auto table = value.to<Ref<Table>>();
  if (!table) return toJson(value);
  boost::json::object members;
  // JSON names are texts, so keys go through text(); when two keys have the same text, the later
  // entry replaces the earlier one.
  for (const auto& [name, member] : table->entries()) members[name.text()] = jsonFrom(member, depth + 1);
  return members;
}
JsonValue jsonFrom(const Value& value) { return jsonFrom(value, 0); }

DateTime dateFrom(const Value& text) {
  auto date = parseDate(text.as<std::string>());
  if (!date) throw Failure(text.text() + " is no date");
  return *date;
}

// The array exists only for its initializers, which register the conversions when the program
// starts. The first function of a pair leads to scripts, the second back from them.
[[maybe_unused]] const bool added[] = {
    addConversion(
        typeName<ClassInfo>(),
        {[](const void* cls) { return Value(static_cast<const ClassInfo*>(cls)->name); },
         [](const Value& name) { return lasting(classNamed(ScriptClass::nameIn(name))); }}),
    addConversion(
        typeName<std::type_info>(),
        {[](const void* type) { return Value(className(*static_cast<const std::type_info*>(type))); },
         [](const Value& name) { return lasting(*classNamed(ScriptClass::nameIn(name)).type); }}),
    addConversion<DateTime, dateFrom>(),
    addConversion<JsonValue, jsonFrom>([](const void* json) {
      return toValue(*static_cast<const JsonValue*>(json));
    }),
};

}  // namespace
}  // namespace engine
