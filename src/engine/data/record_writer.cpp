#include <boost/json.hpp>

#include "engine/data/json_writer.h"
#include "engine/data/records.h"

namespace engine {

void writeJsonValue(JsonWriter& out, const JsonValue& json);

namespace {

void writeField(JsonWriter& out, const TypeInfo& type, const void* field);

void writeMembers(JsonWriter& out, const ClassInfo& cls, const void* record) {
  out.out += '{';
  auto comma = out.separator();
  for (const Member& member : cls.allMembers()) {
    comma();
    out.name(member.name);
    writeField(out, *member.type, static_cast<const char*>(record) + member.offset);
  }
  out.out += '}';
}

/// By the object's own class; by the declared one when that has no table.
void writeObject(JsonWriter& out, const Object* object, const ClassInfo* declared) {
  const ClassInfo* cls = object ? classOf(*object) : nullptr;
  if (!cls) cls = declared;
  if (!object || !cls) return out.null();
  writeMembers(out, *cls, cls->fromObject(const_cast<Object*>(object)));
}

void writeMap(JsonWriter& out, const TypeInfo& type, const void* map) {
  out.out += '{';
  auto comma = out.separator();
  for (int i = 0, count = type.container->size(map); i < count; ++i) {
    comma();
    out.name(type.container->keyAt(map, i).text());
    writeField(out, *type.element, type.container->at(const_cast<void*>(map), i));
  }
  out.out += '}';
}

void writeList(JsonWriter& out, const TypeInfo& type, const void* list) {
  out.out += '[';
  auto comma = out.separator();
  for (int i = 0, count = type.container->size(list); i < count; ++i) {
    comma();
    writeField(out, *type.element, type.container->at(const_cast<void*>(list), i));
  }
  out.out += ']';
}

void writeVector(JsonWriter& out, const TypeInfo& type, const float* parts) {
  out.out += '[';
  auto comma = out.separator();
  for (size_t i = 0; i < type.size / sizeof(float); ++i) comma(), out.floating(parts[i]);
  out.out += ']';
}

void writeField(JsonWriter& out, const TypeInfo& type, const void* field) {
  switch (type.kind) {
    case TypeKind::Bool:
      return out.flag(*static_cast<const bool*>(field));
    case TypeKind::Integer:
    case TypeKind::Enum:
      if (type.size == 8 && !type.isSigned) return out.unsignedInteger(*static_cast<const uint64_t*>(field));
      return out.integer(type.get(field).as<int64_t>());
    case TypeKind::Floating:
      if (type.size == sizeof(float)) return out.floating(*static_cast<const float*>(field));
      return out.floating(*static_cast<const double*>(field));
    case TypeKind::Text:
      return out.text(*static_cast<const std::string*>(field));
    case TypeKind::Reference:
      return writeObject(out, type.get(field).object(), &type.cls());
    case TypeKind::Record:
      return writeMembers(out, type.cls(), field);
    case TypeKind::List:
      return writeList(out, type, field);
    case TypeKind::Map:
      return writeMap(out, type, field);
    case TypeKind::Opt:
      if (!type.container->size(field)) return out.null();
      return writeField(out, *type.element, type.container->at(const_cast<void*>(field), 0));
    case TypeKind::Vector:
      return writeVector(out, type, static_cast<const float*>(field));
    case TypeKind::Date:
      return out.text(static_cast<const DateTime*>(field)->text());
    case TypeKind::Dynamic:
      return writeJsonValue(out, toJson(*static_cast<const Value*>(field)));
    case TypeKind::Json:
      return writeJsonValue(out, *static_cast<const JsonValue*>(field));
  }
}

std::vector<const ClassInfo*>& sharedClasses() {
  static std::vector<const ClassInfo*> classes;
  return classes;
}

/// The table by which an object is copied; none when copies share the object.
const ClassInfo* copiedBy(const Object& object) {
  const ClassInfo* cls = classOf(object);
  if (!cls || !cls->create) return nullptr;
  bool shared = std::ranges::any_of(sharedClasses(), [&](const ClassInfo* base) { return cls->is(*base); });
  return shared ? nullptr : cls;
}

void copyField(const TypeInfo& type, void* to, const void* from) {
  auto assign = [&]<class T>(const T& value) { *static_cast<T*>(to) = value; };
  auto* source = const_cast<void*>(from);
  switch (type.kind) {
    case TypeKind::Bool:
    case TypeKind::Integer:
    case TypeKind::Enum:
    case TypeKind::Floating:
    case TypeKind::Vector:
      std::memcpy(to, from, type.size);
      return;
    case TypeKind::Text:
      return assign(*static_cast<const std::string*>(from));
    case TypeKind::Date:
      return assign(*static_cast<const DateTime*>(from));
    case TypeKind::Dynamic:
      return assign(*static_cast<const Value*>(from));
    case TypeKind::Json:
      return assign(*static_cast<const JsonValue*>(from));
    case TypeKind::Record:
      return copyMembers(type.cls(), to, from);
    case TypeKind::Reference: {
      Value held = type.get(from);
      const Object* object = held.object();
      type.set(to, object && copiedBy(*object) ? Value(copyOf(*object)) : held);
      return;
    }
    case TypeKind::List:
    case TypeKind::Opt:
      type.container->clear(to);
      for (int i = 0, count = type.container->size(from); i < count; ++i)
        copyField(*type.element, type.container->add(to), type.container->at(source, i));
      return;
    case TypeKind::Map:
      type.container->clear(to);
      for (int i = 0, count = type.container->size(from); i < count; ++i) {
        Value key = type.container->keyAt(from, i);
        void* place =
            key.isText() ? type.container->addText(to, key.as<std::string>())
                         : type.container->addInteger(to, key.as<int64_t>());
        copyField(*type.element, place, type.container->at(source, i));
      }
      return;
  }
}

}  // namespace

namespace detail {

std::string writeJson(const TypeInfo& type, const void* source) {
  JsonWriter out;
  writeField(out, type, source);
  return std::move(out.out);
}

}  // namespace detail

std::string write(const Object& record) {
  JsonWriter out;
  writeObject(out, &record, nullptr);
  return std::move(out.out);
}

void shareInCopies(const ClassInfo& cls) { sharedClasses().push_back(&cls); }

Ref<Object> copyOf(const Object& record) {
  const ClassInfo* cls = classOf(record);
  if (!cls || !cls->create) throw Failure("cannot copy a " + className(record));
  Object* made = cls->create();
  Ref<Object> copy(made);
  ObjectAccess::release(*made);
  copyMembers(*cls, cls->fromObject(made), cls->fromObject(const_cast<Object*>(&record)));
  return copy;
}

namespace {

void copyMember(const Member& member, void* to, const void* from) {
  copyField(
      *member.type, static_cast<char*>(to) + member.offset, static_cast<const char*>(from) + member.offset);
}

const Member& memberNamed(const ClassInfo& cls, std::string_view name) {
  const Member* member = cls.findMember(name);
  if (!member) throw Failure(cls.name + " has no member " + std::string(name));
  return *member;
}

}  // namespace

void copyMembers(
    const ClassInfo& cls, void* to, const void* from, std::initializer_list<std::string_view> names) {
  if (to == from) return;
  for (std::string_view name : names) copyMember(memberNamed(cls, name), to, from);
  if (names.size() == 0)
    for (const Member& member : cls.allMembers()) copyMember(member, to, from);
}

void copyMembersBut(
    const ClassInfo& cls, std::initializer_list<std::string_view> staying, void* to, const void* from) {
  if (to == from) return;
  std::vector<const Member*> kept;
  for (std::string_view name : staying) kept.push_back(&memberNamed(cls, name));
  for (const Member& member : cls.allMembers())
    if (std::ranges::find(kept, &member) == kept.end()) copyMember(member, to, from);
}

}  // namespace engine
