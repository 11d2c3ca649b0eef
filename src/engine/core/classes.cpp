/*
 * Lets code reach classes, their members and enum names by name at run time. Registration queues
 * one function per class; the next query runs that queue through `classes()`, which makes the
 * tables and fills the lookup maps, so class queries must go through it and not through
 * `registry()`. `getMember` and `setMember` go from an object to its table, from there to a
 * property or to a member's offset, and end in `TypeInfo`, where reading and writing switch on the
 * kind of the field. A write answers false when the value does not fit.
 */
#include "engine/core/classes.h"
#include <algorithm>
#include <boost/json.hpp>
#include <typeindex>
#include "engine/core/class_tables.h"
#include "engine/core/text.h"

namespace engine {
namespace {

struct Registry {
  std::vector<ClassFn> pending;  // tables are made at first use: bases may be registered later
  std::vector<const ClassInfo*> classes;
  Map<std::string, const ClassInfo*> byName;  // full names; short ones as `findClass` says, else null
  std::unordered_map<std::type_index, const ClassInfo*> byType;
  std::unordered_map<std::type_index, std::vector<std::pair<const char*, int64_t>>> enums;
};

// The registry is made at the first call, so enlisting objects in different source files may run
// in whatever order the program starts them.
Registry& registry() {
  static Registry registry;
  return registry;
}

bool isEngines(const ClassInfo& info) { return info.name.starts_with("engine."); }

const Registry& classes() {
  Registry& all = registry();
  // The queue is emptied from its end, so the classes of one batch are listed in the reverse order
  // of enlisting. Classes enlisted after this are picked up by the next query.
  while (!all.pending.empty()) {
    const ClassInfo& info = all.pending.back()();
    all.pending.pop_back();
    all.classes.push_back(&info);
    all.byType[*info.type] = &info;
    all.byName.set(info.name, &info);
    // Without a namespace both names are the same and already set. Going on would find the name
    // taken by this very class and make it null.
    if (info.shortName == info.name) continue;
    // `orElse` gives null both for a free name and for one already known to be ambiguous, so `has`
    // must tell them apart.
    bool taken = all.byName.has(info.shortName);
    const ClassInfo* first = all.byName.orElse(info.shortName, nullptr);
    // Say game.a.Button and game.b.Button come first: the second finds the name taken and sets
    // "Button" to null, and a third leaves it null. If engine.Button then comes, it takes the
    // name, and later classes from outside the engine cannot take it back.
    if (!taken || isEngines(info))
      all.byName.set(info.shortName, &info);
    else if (!first || !isEngines(*first))
      all.byName.set(info.shortName, nullptr);
  }
  return all;
}

// The lambda's argument only carries the type to read. The byte 0xFF gives -1 when signed and 255
// when not; an unsigned 64-bit number above INT64_MAX comes out negative.
int64_t readInteger(const void* field, const TypeInfo& type) {
  auto read = [&]<class Signed>(Signed) -> int64_t {
    if (type.isSigned) return *static_cast<const Signed*>(field);
    return int64_t(*static_cast<const std::make_unsigned_t<Signed>*>(field));
  };
  switch (type.size) {
    case 1:
      return read(int8_t());
    case 2:
      return read(int16_t());
    case 4:
      return read(int32_t());
    default:
      return read(int64_t());
  }
}

bool writeInteger(void* field, const TypeInfo& type, int64_t number) {
  auto write = [&]<class Signed>(Signed) {
    using Unsigned = std::make_unsigned_t<Signed>;
    // The range is checked before the field is touched: 300 or -1 for an unsigned byte is refused.
    // Unsigned fields of 8 bytes skip the check, because `readInteger` gives their upper half as
    // negative numbers, and these must be writable again: -1 stores all bits set, as it was read.
    if (type.isSigned ? !std::in_range<Signed>(number)
                      : sizeof(Signed) < 8 && !std::in_range<Unsigned>(number))
      return false;
    if (type.isSigned)
      *static_cast<Signed*>(field) = Signed(number);
    else
      *static_cast<Unsigned*>(field) = Unsigned(number);
    return true;
  };
  switch (type.size) {
    case 1:
      return write(int8_t());
    case 2:
      return write(int16_t());
    case 4:
      return write(int32_t());
    default:
      return write(int64_t());
  }
}

template <class T>
bool writeAs(void* field, const Value& value) {
  // Converting comes first, so that a failure leaves the field as it was.
  auto converted = value.to<T>();
  if (!converted) return false;
  *static_cast<T*>(field) = *converted;
  return true;
}

// Stands in for a Ref<T> whose T is known only from the type info. The casts to it need reference
// fields to be laid out as a RefBase.
struct AnyRef : RefBase {
  AnyRef(Object* object, void* target) : RefBase(object, target) {}
  AnyRef& operator=(const AnyRef&) = default;
};

bool writeReference(void* field, const TypeInfo& type, const Value& value) {
  if (!value.none() && !value.isObject()) return false;
  Object* object = value.object();
  // The target is the object seen as the referenced class, which may lie at another address than
  // the object itself; so both are stored. Null for a real object means that it is of a different
  // class, and the write is refused. Without an object both are null, which empties the reference.
  void* target = object ? type.cls().fromObject(object) : nullptr;
  if (object && !target) return false;
  *static_cast<AnyRef*>(field) = AnyRef(object, target);
  return true;
}

template <class T>
Value vectorValue(const void* field) {
  return *static_cast<const T*>(field);
}

bool writeVector(void* field, const TypeInfo& type, const Value& value, bool content) {
  if (content && value.isList()) {
    const Values& parts = value.items();
    float* floats = static_cast<float*>(field);
    size_t count = type.size / sizeof(float);
    // Size and parts are checked before the first float is written, so a refused list changes
    // nothing. A shorter list is accepted and sets just the leading floats: two numbers for a Vec3
    // leave its third as it was.
    if (parts.size() > count ||
        !std::ranges::all_of(parts, [](const Value& part) { return part.is<float>(); }))
      return false;
    for (size_t i = 0; i < parts.size(); ++i) floats[i] = parts[i].as<float>();
    return true;
  }
  // Size is the sole test here, so each vector type as large as Color also takes a colour written
  // as text.
  if (content && value.isText() && type.size == sizeof(Color)) {
    auto color = parseColor(value.as<std::string>());
    if (color) *static_cast<Color*>(field) = *color;
    return bool(color);
  }
  switch (type.size / sizeof(float)) {
    case 2:
      return writeAs<Vec2>(field, value);
    case 3:
      return writeAs<Vec3>(field, value);
    default:
      // The type info does not tell a Vec4 from a quaternion, so the value decides which of the
      // two it converts to.
      return writeAs<Vec4>(field, value) || writeAs<Quat>(field, value);
  }
}

bool write(const TypeInfo& type, void* field, const Value& value, bool content);

// Stops at the first item that does not fit and leaves the container cleared and partly filled;
// putting the old content back is up to the caller. Each place from `add` is written at once,
// because the next `add` ends it.
bool fillContainer(void* field, const TypeInfo& type, std::span<const Value> items, bool content) {
  type.container->clear(field);
  return std::ranges::all_of(items, [&](const Value& item) {
    return write(*type.element, type.container->add(field), item, content);
  });
}

bool writeContainer(void* field, const TypeInfo& type, const Value& value, bool content) {
  bool isOpt = type.kind == TypeKind::Opt;
  if (!isOpt && !value.isList()) return false;
  // An optional is treated as a container of at most one item: none empties it, and another value
  // is written bare, without a list around it.
  std::span<const Value> items = isOpt ? std::span(&value, value.none() ? 0 : 1) : std::span(value.items());
  bool plain = type.element->kind != TypeKind::Record && type.element->kind != TypeKind::Map;
  // Records and maps cannot be written from a Value, so such items are refused before anything is
  // cleared. An empty list still passes and empties the container.
  if (!plain && !items.empty()) return false;
  // Must be read before `fillContainer` clears the field. Example: a list of unsigned bytes holds
  // 1, 2 and is given 5, 300. It is cleared, 5 goes in, 300 fails the range check, and 1, 2 are
  // written back.
  Value before = type.get(field);
  if (fillContainer(field, type, items, content)) return true;
  // The old content came from `get` and not from a file, so the notations of files are not needed.
  write(type, field, before, false);
  return false;
}

bool write(const TypeInfo& type, void* field, const Value& value, bool content) {
  switch (type.kind) {
    case TypeKind::Bool:
      return writeAs<bool>(field, value);
    case TypeKind::Enum:
      // An unknown name fails here and is not tried as a number. Without `content`, a text goes on
      // to the integer case.
      if (content && value.isText()) {
        auto named = enumValue(*type.enumType, value.as<std::string>());
        return named && writeInteger(field, type, *named);
      }
      // A number for an enum is checked against the size of the field, not against the registered
      // names.
      [[fallthrough]];
    case TypeKind::Integer: {
      auto number = value.to<int64_t>();
      return number && writeInteger(field, type, *number);
    }
    case TypeKind::Floating:
      return type.size == sizeof(float) ? writeAs<float>(field, value) : writeAs<double>(field, value);
    case TypeKind::Text:
      return writeAs<std::string>(field, value);
    case TypeKind::Reference:
      return writeReference(field, type, value);
    case TypeKind::Vector:
      return writeVector(field, type, value, content);
    case TypeKind::Dynamic:
      *static_cast<Value*>(field) = value;
      return true;
    case TypeKind::Json:
      return writeAs<boost::json::value>(field, value);
    case TypeKind::Date:
      if (content && value.isText()) {
        auto date = parseDate(value.as<std::string>());
        if (date) *static_cast<DateTime*>(field) = *date;
        return bool(date);
      }
      return writeAs<DateTime>(field, value);
    case TypeKind::List:
    case TypeKind::Opt:
      return writeContainer(field, type, value, content);
    // There is no way to write these through a Value; `get` likewise gives an empty Value for a
    // record and only the values of a map.
    case TypeKind::Map:
    case TypeKind::Record:
      return false;
  }
  return false;
}

}  // namespace

Value TypeInfo::get(const void* field) const {
  switch (kind) {
    case TypeKind::Bool:
      return *static_cast<const bool*>(field);
    // Enums are read as numbers; `enumName` turns them into names.
    case TypeKind::Enum:
    case TypeKind::Integer:
      return readInteger(field, *this);
    case TypeKind::Floating:
      return size == sizeof(float)
                 ? Value(*static_cast<const float*>(field))
                 : *static_cast<const double*>(field);
    case TypeKind::Text:
      return *static_cast<const std::string*>(field);
    case TypeKind::Reference:
      // Gives the object and not the target, since the Value is to hold it as a plain Object.
      return Ref<Object>(static_cast<const AnyRef*>(field)->object());
    case TypeKind::Vector:
      // Whatever is neither of Vec2's nor of Vec3's size is read as a Vec4, quaternions and
      // colours included.
      return size == sizeof(Vec2) ? vectorValue<Vec2>(field)
             : size == sizeof(Vec3)
                 ? vectorValue<Vec3>(field)
                 : vectorValue<Vec4>(field);
    case TypeKind::Dynamic:
      return *static_cast<const Value*>(field);
    case TypeKind::Json:
      return *static_cast<const boost::json::value*>(field);
    case TypeKind::Date:
      return *static_cast<const DateTime*>(field);
    case TypeKind::Opt:
      return container->size(field) ? element->get(container->at(const_cast<void*>(field), 0)) : Value();
    // Keys are left out: a map gives the list of its values in the order of its positions.
    case TypeKind::Map:
    case TypeKind::List: {
      Values values;
      for (int i = 0, count = container->size(field); i < count; ++i)
        values.push_back(element->get(container->at(const_cast<void*>(field), i)));
      return values;
    }
    case TypeKind::Record:
      return {};
  }
  return {};
}

bool TypeInfo::set(void* field, const Value& value) const { return write(*this, field, value, false); }
bool TypeInfo::setFromContent(void* field, const Value& value) const {
  return write(*this, field, value, true);
}

// Classes are compared by the address of their tables, so a class must have one single table. A
// class counts as itself.
bool ClassInfo::is(const ClassInfo& other) const {
  return this == &other || std::ranges::any_of(bases, [&](const ClassInfo* base) { return base->is(other); });
}

// Gathered once and then kept, so the places `findMember` answers stay valid.
const std::vector<Member>& ClassInfo::allMembers() const {
  if (!all_.empty()) return all_;
  for (size_t i = 0; i < bases.size(); ++i)
    for (Member member : bases[i]->allMembers()) {
      // The member is a copy, so the base's own table keeps its offsets. A member at 8 in a base
      // that lies at 16 gets 24 here; deeper bases have added theirs in their own `allMembers`.
      member.offset += baseOffsets[i];
      all_.push_back(member);
    }
  all_.insert(all_.end(), members.begin(), members.end());
  return all_;
}

const Member* ClassInfo::findMember(std::string_view name) const {
  const auto& all = allMembers();
  // `set` replaces, and the bases' members stand first, so a member hides one of the same name in
  // a base. Aliases share the index with the names.
  if (byName_.empty())
    for (size_t i = 0; i < all.size(); ++i) {
      byName_.set(all[i].name, int(i));
      if (all[i].alias) byName_.set(all[i].alias, int(i));
    }
  auto found = byName_.find(name);
  return found ? &all[size_t(*found)] : nullptr;
}

// Own properties win over those of bases, and bases are searched depth first in their order.
// Nothing is cached, so a property enlisted later is found as well.
const Property* ClassInfo::findProperty(std::string_view name) const {
  for (const Property& property : properties)
    if (property.name == name) return &property;
  for (const ClassInfo* base : bases)
    if (const Property* property = base->findProperty(name)) return property;
  return nullptr;
}

// The match is exact: an object whose own class is not registered gets null even when one of its
// bases is.
const ClassInfo* classOf(const Object& object) {
  const auto& types = classes().byType;
  auto found = types.find(typeid(object));
  return found == types.end() ? nullptr : found->second;
}

// Without a dot `rfind` gives npos, and npos + 1 is 0, so the whole name is kept.
std::string shortClassName(const std::type_info& type) {
  std::string name = className(type);
  return name.substr(name.rfind('.') + 1);
}

// Null stands both for an unknown name and for a short name that several classes share.
const ClassInfo* findClass(std::string_view name) { return classes().byName.orElse(name, nullptr); }

const std::vector<const ClassInfo*>& allClasses() { return classes().classes; }

Ref<Object> create(std::string_view name) {
  const ClassInfo* info = findClass(name);
  return info ? create(*info) : nullptr;
}

Ref<Object> create(const ClassInfo& cls) {
  if (!cls.create) return nullptr;
  Object* object = cls.create();
  // The Ref must take hold before the release, so that the object has an owner when the hold it
  // was made with is given up.
  Ref<Object> ref(object);
  ObjectAccess::release(*object);
  return ref;
}

Opt<Value> getMember(const Object& object, std::string_view name) {
  const ClassInfo* info = classOf(object);
  if (!info) return {};
  // Properties come before members, so a property can stand in front of a field of the same name.
  if (const Property* property = info->findProperty(name)) return property->get(object);
  const Member* member = info->findMember(name);
  if (!member) return {};
  // Offsets count from the start of the registered class, which need not be where its Object part
  // lies; hence the way through `fromObject`. The const_cast is there for its signature, and the
  // field is just read.
  auto* self = static_cast<const char*>(info->fromObject(const_cast<Object*>(&object)));
  return member->type->get(self + member->offset);
}

bool setMember(Object& object, std::string_view name, const Value& value) {
  const ClassInfo* info = classOf(object);
  if (!info) return false;
  // A property that is found settles the matter: without a setter the answer is false, and no
  // member of that name is tried.
  if (const Property* property = info->findProperty(name))
    return property->set && property->set(object, value);
  const Member* member = info->findMember(name);
  if (!member || member->access == Access::ReadOnly) return false;
  // Takes the notation of files too, so an enum can be set by name and a vector by a list of
  // numbers.
  return member->type->setFromContent(static_cast<char*>(info->fromObject(&object)) + member->offset, value);
}

// Of several names with the same number the first one registered is answered.
std::string enumName(const std::type_info& type, int64_t value) {
  for (auto& [name, number] : registry().enums[type])
    if (number == value) return name;
  return std::to_string(value);
}

Opt<int64_t> enumValue(const std::type_info& type, std::string_view name) {
  for (auto& [known, number] : registry().enums[type])
    if (name == known) return number;
  return {};
}

namespace detail {

// Runs when the table is first asked for, and asks for the tables of the bases in turn.
ClassInfo makeClass(const char* cppName, const std::type_info& type, std::initializer_list<BaseInfo> bases,
                    std::span<const Member> members, Object* (*create)(), void* (*fromObject)(Object*)) {
  ClassInfo info{};
  std::string_view name(cppName);
  // A leading "::" is cut, so that a class gets the same name with it or without.
  info.name = dotted(name.starts_with("::") ? name.substr(2) : name);
  info.shortName = info.name.substr(info.name.rfind('.') + 1);
  info.type = &type;
  for (const BaseInfo& base : bases) {
    info.bases.push_back(&base.cls());
    // Must stay parallel to `bases`: `allMembers` pairs the two by index.
    info.baseOffsets.push_back(base.offset);
  }
  // This is a view and not a copy, so the array of members must live as long as the table.
  info.members = members;
  info.create = create;
  info.fromObject = fromObject;
  return info;
}

// Just stores the function. Calling it here could ask for a base before that is ready.
EnlistClass::EnlistClass(ClassFn cls) { registry().pending.push_back(cls); }

// Unlike a class, this makes the table at once, along with those of its bases. `properties` is
// mutable so that it can grow behind the const reference.
EnlistProperty::EnlistProperty(ClassFn cls, Property property) { cls().properties.push_back(property); }

// Replaces what was there: an enum enlisted twice keeps the later names.
EnlistEnum::EnlistEnum(
    const std::type_info& type, std::initializer_list<std::pair<const char*, int64_t>> names) {
  registry().enums[type].assign(names.begin(), names.end());
}

}  // namespace detail
}  // namespace engine

ENGINE_CLASS(engine::Object, (), ())
