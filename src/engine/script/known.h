#pragma once
#include <map>
#include "engine/script/calls.h"

// All that the rows of woven sources say, found by name.
namespace engine {

/// A class, enumeration or namespace.
struct KnownClass {
  std::string name;  // "Kiv.Models.BagModel"
  const ClassKind* kind = nullptr;
  std::map<std::string_view, std::vector<const Callable*>> methods;
  std::map<std::string_view, const Field*> fields;
  std::map<std::string_view, int64_t> enumerators;
};
/// Each by its full name.
const std::unordered_map<std::string_view, KnownClass>& allKnown();
/// By its full name; null when no row names it.
const KnownClass* findKnown(std::string_view name);

/// One of the classes that something belongs to.
struct Ancestor {
  std::string name;            // "Kiv.Models.BagModel"
  std::string cppName;         // "Kiv::Models::BagModel"
  ptrdiff_t offset;            // from the start of the whole object
  const std::type_info* type;  // null for a namespace, and a class of which only the name is known
  const KnownClass* known;
  const ClassInfo* listed;  // its own table, when it has one
};
/// The class itself first, then its bases.
const std::vector<Ancestor>& ancestors(const std::type_info& type);
const std::vector<Ancestor>& ancestors(const std::string& name);
/// The object as the class of this name; null when it is none of it.
void* objectAs(const Object* object, std::string_view cppName);

/// The table of a class. One without an ENGINE_CLASS line gets a table without members, which files cannot
/// name. Throws when there is no such class.
const ClassInfo& classNamed(const std::string& name);
inline const ClassInfo& classNamed(const std::type_info& type) { return classNamed(className(type)); }
/// By name, also with the enumeration's own in front: "Knight" or "HeroJob.Knight".
Opt<int64_t> enumeratorNamed(const std::type_info& type, std::string_view name);

}  // namespace engine
