#include "engine/data/record_plan.h"

#include <algorithm>
#include <unordered_map>

#include "engine/data/record_places.h"

namespace engine {
namespace {

ReadShape::Form formOf(const TypeInfo& type) {
  switch (type.kind) {
    case TypeKind::Bool:
      return ReadShape::Bool;
    case TypeKind::Integer:
      return type.size == 4 && type.isSigned ? ReadShape::Int32 : ReadShape::Integer;
    case TypeKind::Floating:
      return type.size == sizeof(float) ? ReadShape::Float : ReadShape::Double;
    case TypeKind::Text:
      return ReadShape::Text;
    case TypeKind::Enum:
      return ReadShape::Enum;
    case TypeKind::Reference:
      return ReadShape::Reference;
    case TypeKind::Record:
      return ReadShape::Record;
    case TypeKind::Map:
      return ReadShape::Map;
    case TypeKind::Opt:
      return ReadShape::Opt;
    case TypeKind::Vector:
      return ReadShape::Vector;
    case TypeKind::Date:
      return ReadShape::Date;
    case TypeKind::Dynamic:
      return ReadShape::Dynamic;
    case TypeKind::Json:
      return ReadShape::Json;
    case TypeKind::List:
      break;
  }
  switch (formOf(*type.element)) {
    case ReadShape::Int32:
      return ReadShape::Int32List;
    case ReadShape::Float:
      return ReadShape::FloatList;
    case ReadShape::Text:
      return ReadShape::TextList;
    default:
      return ReadShape::List;
  }
}

void setKey(ReadField& field) {
  std::string key = std::string(field.name) + '"';
  if (key.size() > sizeof field.key) return;
  field.words = uint8_t((key.size() + 7) / 8);
  std::memcpy(field.key, key.data(), key.size());
  std::memset(&field.lastMask, 0xFF, (key.size() - 1) % 8 + 1);
}

std::vector<const ClassInfo*>& placedClasses() {
  static std::vector<const ClassInfo*> classes;
  return classes;
}

}  // namespace

bool keepPlaces(const ClassInfo& cls) {
  placedClasses().push_back(&cls);
  return true;
}

const ReadShape& ReadShape::of(const TypeInfo& type) {
  thread_local std::unordered_map<const TypeInfo*, std::unique_ptr<ReadShape>> shapes;
  auto& shape = shapes[&type];
  if (shape) return *shape;
  shape = std::make_unique<ReadShape>(ReadShape{formOf(type), &type});
  ReadShape& made = *shape;  // `shape` itself moves when the map grows
  if (type.element) made.element = &of(*type.element);
  if (type.cls) made.plan = &RecordPlan::of(type.cls());
  return made;
}

RecordPlan& RecordPlan::of(const ClassInfo& cls) {
  thread_local std::unordered_map<const ClassInfo*, std::unique_ptr<RecordPlan>> plans;
  auto& plan = plans[&cls];
  if (plan) return *plan;
  plan = std::make_unique<RecordPlan>(cls);
  RecordPlan& made = *plan;
  made.prepare();
  return made;
}

void RecordPlan::prepare() {
  const auto& members = cls.allMembers();
  fields.reserve(members.size() + 1);
  for (size_t i = 0; i < members.size(); ++i) {
    const Member& member = members[i];
    fields.push_back(
        {.name = member.name,
         .shape = &ReadShape::of(*member.type),
         .offset = member.offset,
         .next = uint16_t(i + 1 < members.size() ? i + 1 : 0),
         .readOnly = member.access == Access::ReadOnly});
    setKey(fields.back());
  }
  // A class without members still has a place for the reader to look at; no name matches it.
  if (fields.empty()) fields.push_back({.shape = nullptr, .offset = 0, .next = 0, .readOnly = true});
  keepsPlaces = std::ranges::count(placedClasses(), &cls) > 0;
  mayNameClass = !cls.findMember("is") && std::ranges::any_of(allClasses(), [&](const ClassInfo* other) {
    return other != &cls && other->create && other->is(cls);
  });
}

ReadField* RecordPlan::find(std::string_view name) {
  const Member* member = cls.findMember(name);
  return member ? &fields[size_t(member - cls.allMembers().data())] : nullptr;
}

void* RecordPlan::within(Object* object) {
  if (!offsetKnown_) {
    offset_ = static_cast<char*>(cls.fromObject(object)) - reinterpret_cast<char*>(object);
    offsetKnown_ = true;
  }
  return reinterpret_cast<char*>(object) + offset_;
}

}  // namespace engine
