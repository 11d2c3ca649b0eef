// Records to and from JSON by the member lists of their classes, and copies of records.
#pragma once
#include <concepts>
#include <initializer_list>
#include <source_location>
#include <string>
#include <string_view>

#include "engine/core/class_tables.h"
#include "engine/data/json.h"

namespace engine {

/// How strictly values must fit the members that take them. Both modes skip unknown members, keep what is
/// missing and replace lists and maps whole.
///
///            Lenient (servers)                        Strict (content)
///   null     keeps the value                          empties text, records, lists; else fails
///   numbers  also from numeric text, text from both   whole ones to integer, float, enum; fractions to float
///   lists    also {} and "" for an empty one          arrays
///   enums    number or name                           number, unnamed ones too
///   dates    text                                     text
enum class ReadMode { Lenient, Strict };

namespace detail {
void readJson(
    const TypeInfo& type, void* target, const JsonValue& json, ReadMode mode, std::source_location at);
void readText(
    const TypeInfo& type, void* target, const std::string& text, ReadMode mode, std::source_location at);
std::string writeJson(const TypeInfo& type, const void* source);
}  // namespace detail

/// A JSON value, or any text.
template <class T>
concept JsonSource = std::same_as<T, JsonValue> || std::convertible_to<const T&, std::string_view>;

/// Reads a record, a reference to a new one, a list or a map, from a JSON value or straight from the text
/// (large tables: no tree is built). A `Ref<Base>` may name its class in the member "is". What does not fit
/// throws with its path ("Rows[12].price"), a damaged text with its line. Members that are missing in the
/// JSON keep their value.
template <class T, JsonSource Source>
void readInto(T& target, const Source& json, ReadMode mode = ReadMode::Lenient,
              std::source_location at = std::source_location::current()) {
  if constexpr (std::same_as<Source, JsonValue>)
    detail::readJson(typeInfo<T>, &target, json, mode, at);
  else if constexpr (std::convertible_to<const Source&, const std::string&>)
    detail::readText(typeInfo<T>, &target, json, mode, at);
  else
    detail::readText(typeInfo<T>, &target, std::string(std::string_view(json)), mode, at);
}
template <class T, JsonSource Source>
T read(const Source& json, ReadMode mode = ReadMode::Lenient,
       std::source_location at = std::source_location::current()) {
  T made{};
  readInto(made, json, mode, at);
  return made;
}

/// All members in order, inherited ones first; enums as numbers, absent ones as null.
template <class T>
std::string write(const T& record) {
  return detail::writeJson(typeInfo<T>, &record);
}
/// By the object's own class.
std::string write(const Object& record);

/// A new record of the same class with copies of all listed members. Nested records are copied too, objects
/// of classes that copies share are not.
Ref<Object> copyOf(const Object& record);
template <class T>
Ref<T> copyOf(const Ref<T>& record) {
  return record ? copyOf(static_cast<const Object&>(*record.object())).template as<T>() : nullptr;
}
/// Copies all listed members, or only the named ones.
void copyMembers(
    const ClassInfo& cls, void* to, const void* from, std::initializer_list<std::string_view> names = {});
template <class T>
void copyMembers(T& to, const T& from, std::initializer_list<std::string_view> names = {}) {
  copyMembers(classOf<T>(), &to, &from, names);
}
/// Copies all listed members but those that stay as they are.
void copyMembersBut(
    const ClassInfo& cls, std::initializer_list<std::string_view> staying, void* to, const void* from);
template <class T>
void copyMembersBut(std::initializer_list<std::string_view> staying, T& to, const T& from) {
  copyMembersBut(classOf<T>(), staying, &to, &from);
}
/// From now on copies refer to the same object of this class or a derived one: assets, for one. Objects of
/// classes without a member table are always shared.
void shareInCopies(const ClassInfo& cls);

}  // namespace engine
