#pragma once
#include "engine/core/value.h"

namespace engine {

struct TypeCard;

/// Calls a method by name, as the game would: overrides and replacements count. Of several with that name the
/// one that fits the arguments best runs. Throws when there is none.
Value callMethod(const Value& self, std::string_view method, const Values& arguments = {});
Value callStatic(std::string_view cls, std::string_view method, const Values& arguments = {});
bool hasMethod(const Value& self, std::string_view method);
bool hasStatic(std::string_view cls, std::string_view method);

/// Listed members and properties by name, those of the nearest registered class. None and false when there is
/// none; writing throws when the value does not fit.
Opt<Value> readMember(const Value& self, std::string_view name);
bool writeMember(const Value& self, std::string_view name, const Value& value);
/// The type of a member that is an enum.
const std::type_info* memberEnum(const Value& self, std::string_view name);

/// A row of the lists that tools/weave writes.
struct Callable {
  const char* name;
  bool isStatic;
  size_t count;                       // of parameters
  const TypeCard* const* parameters;  // only where several methods have the name
  Value (*call)(const Value& self, const Values& arguments);
  Value (*original)(const Value& self, const Values& arguments);  // not what a subclass made of it
};
struct alignas(32) CallableList {
  const char* cls;
  const Callable* rows;
  size_t count;
};

/// The method of exactly this class that fits best; throws when there is none.
const Callable& findOriginal(std::string_view cls, std::string_view method, const Values& arguments);

}  // namespace engine
