#pragma once
#include "engine/core/value.h"

// All members of a class as scripts reach them: properties, listed members and every field that the weaver
// saw.
namespace engine {

/// None when there is no such member, or when a method has the name. A private `name_` also answers to
/// `name`.
Opt<Value> readField(const Value& self, std::string_view name);
/// Throws when there is no such member, when it can only be read, and when the value does not fit.
void writeField(const Value& self, std::string_view name, const Value& value);

/// The same for static fields, constants of a namespace and the values of an enumeration.
Opt<Value> readStatic(const std::string& cls, std::string_view name);
void writeStatic(const std::string& cls, std::string_view name, const Value& value);

/// A new object, or a new record in a box, with these members set. Throws when the class cannot be made so.
Value makeByName(const std::string& cls, const Value& members = {});

/// From now on scripts can only read this object and all that its listed members refer to.
void protectFromScripts(const Ref<Object>& document);

}  // namespace engine
