#pragma once
#include "engine/core/value.h"

namespace engine {

/// Calls a method by name, as the game would: overrides and replacements count. Of several with that name the
/// one that fits the arguments best runs. Throws when there is none.
Value callMethod(const Value& self, std::string_view method, const Values& arguments = {});
Value callStatic(std::string_view cls, std::string_view method, const Values& arguments = {});
bool hasMethod(const Value& self, std::string_view method);
bool hasStatic(std::string_view cls, std::string_view method);

/// Listed members and properties by name, as files may use them (scripts reach more: members.h). None and
/// false when there is none; writing throws when the value does not fit.
Opt<Value> readMember(const Value& self, std::string_view name);
bool writeMember(const Value& self, std::string_view name, const Value& value);
/// The type of a member that is an enum.
const std::type_info* memberEnum(const Value& self, std::string_view name);

/// As `callMethod` and `callStatic`; behind the result stand the values of the parameters that the method may
/// change.
Values resultsOfMethod(const Value& self, std::string_view method, const Values& arguments);
Values resultsOfStatic(std::string_view cls, std::string_view method, const Values& arguments);
/// Runs the body that this class has or inherits. Its patch point is the caller's business.
Value callAsWritten(
    std::string_view cls, std::string_view method, const Value& self, const Values& arguments);

}  // namespace engine
