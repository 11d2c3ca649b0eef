#pragma once
#include <typeinfo>
#include "engine/core/value.h"

// The light half of class tables: what everybody may include. A class is registered by one ENGINE_CLASS
// line in its .cpp (engine/core/class_tables.h).
namespace engine {

struct ClassInfo;
using ClassFn = const ClassInfo& (*)();

enum class TypeKind : uint8_t {
  Bool,
  Integer,   // `size` bytes, signed or not
  Floating,  // float or double, by `size`
  Text,
  Enum,
  Reference,  // Ref<T>
  Record,     // a registered class by value
  List,
  Map,  // keys are integers, enums or texts
  Opt,
  Vector,   // `size / sizeof(float)` floats: vectors, colours, quaternions
  Dynamic,  // a Value
  Json,     // a boost::json::value
  Date,     // a DateTime, which files write as text
};

/// What readers and writers must know of List<T>, Map<K, V> or Opt<T>. `add` answers the place of the new
/// element, which ends with the next `add`.
struct ContainerOps {
  int (*size)(const void* container);
  void (*clear)(void* container);
  void* (*add)(void* container);            // lists and optionals
  void* (*at)(void* container, int index);  // lists and optionals; of a map, the value at a position
  void* (*addInteger)(void* map, int64_t key);
  void* (*addText)(void* map, std::string_view key);
  Value (*keyAt)(const void* map, int index);
  void (*reserve)(void* container, int count);
};

/// Describes the type of a member, completely and without templates.
struct TypeInfo {
  TypeKind kind;
  bool isSigned = false;
  uint16_t size = 0;
  const TypeInfo* element = nullptr;  // of a list, map or optional
  const TypeInfo* key = nullptr;
  ClassFn cls = nullptr;  // of a reference or record
  const ContainerOps* container = nullptr;
  const std::type_info* enumType = nullptr;

  Value get(const void* field) const;
  /// False when the value does not convert; the field then keeps what it had.
  bool set(void* field, const Value& value) const;
  /// As `set`, but also taking lists of numbers for vectors and names for enums, as files write them.
  bool setFromContent(void* field, const Value& value) const;
};

enum class Access : uint8_t { Write, ReadOnly };

struct Member {
  const char* name = nullptr;
  const char* alias = nullptr;  // also accepted when read
  Access access = Access::Write;
  int32_t offset = 0;
  const TypeInfo* type = nullptr;
};

/// A value behind a getter and a setter, for members whose change has consequences.
struct Property {
  const char* name;
  Value (*get)(const Object& object);
  bool (*set)(Object& object, const Value& value);  // null when it can only be read
  const TypeInfo* type;
};

struct ClassInfo {
  std::string name;  // "Kiv.Models.BagModel"
  std::string shortName;
  const std::type_info* type;
  std::vector<const ClassInfo*> bases;
  std::vector<int32_t> baseOffsets;     // where each base lies in this class
  std::span<const Member> members;      // its own
  Object* (*create)();                  // null for abstract classes and plain records
  void* (*fromObject)(Object* object);  // the object as this class; null when it is no such object
  mutable std::vector<Property> properties;

  bool is(const ClassInfo& other) const;
  /// All members with those of the bases first, offsets counted from this class.
  const std::vector<Member>& allMembers() const;
  const Member* findMember(std::string_view name) const;
  const Property* findProperty(std::string_view name) const;

 private:
  mutable std::vector<Member> all_;
  mutable Map<std::string, int> byName_;
};

/// The table of a class. Without an ENGINE_CLASS line this is a linker error.
template <class T>
const ClassInfo& classOf();
/// The table of an object's own class; none when it has no line.
const ClassInfo* classOf(const Object& object);
/// By full name, or by short name where that is unique or one of the engine's own.
const ClassInfo* findClass(std::string_view name);
const std::vector<const ClassInfo*>& allClasses();
/// A new object of the class with this name; none when it is unknown or abstract.
Ref<Object> create(std::string_view name);
Ref<Object> create(const ClassInfo& cls);

/// Reads and writes listed members and properties by name; false or none when there is no such name.
Opt<Value> getMember(const Object& object, std::string_view name);
bool setMember(Object& object, std::string_view name, const Value& value);

/// Constants attached to classes by full name. The nearest one on the class or its bases counts.
template <class Note>
class Notes {
 public:
  static void attach(std::string_view className, const Note* note) { all().set(className, note); }
  static const Note* of(const ClassInfo& cls) {
    if (auto found = all().find(cls.name)) return *found;
    for (const ClassInfo* base : cls.bases)
      if (const Note* note = of(*base)) return note;
    return nullptr;
  }

 private:
  static Map<std::string, const Note*>& all() {
    static Map<std::string, const Note*> notes;
    return notes;
  }
};

/// The registered name of an enum's value (ENGINE_ENUM), else its number.
std::string enumName(const std::type_info& type, int64_t value);
Opt<int64_t> enumValue(const std::type_info& type, std::string_view name);
template <class E>
  requires std::is_enum_v<E>
std::string nameOf(E value) {
  return enumName(typeid(E), int64_t(value));
}

}  // namespace engine
