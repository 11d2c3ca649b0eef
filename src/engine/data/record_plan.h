// Member tables prepared for quick reading. Only the readers of this folder use it. Each thread has
// its own, so a worker may read what holds no objects.
#pragma once
#include <memory>
#include <vector>

#include "engine/core/classes.h"

namespace engine {

class RecordPlan;

/// A TypeInfo with the common cases told apart.
struct ReadShape {
  enum Form : uint8_t {
    Bool,
    Int32,
    Integer,
    Float,
    Double,
    Text,
    Enum,
    Vector,
    Dynamic,
    Json,
    Date,
    Reference,
    Record,
    Int32List,
    FloatList,
    TextList,
    List,
    Map,
    Opt
  };
  Form form;
  const TypeInfo* type;
  const ReadShape* element = nullptr;
  RecordPlan* plan = nullptr;  // of a record or reference

  static const ReadShape& of(const TypeInfo& type);
};

/// A member with its name as it stands in compact JSON, in words that are compared whole.
struct ReadField {
  static constexpr size_t MaxWords = 4;

  std::string_view name;
  const ReadShape* shape;
  int32_t offset;
  uint16_t next;      // the member that followed this one the last time: rows mostly look alike
  uint8_t words = 0;  // 0: the name is too long for them
  bool readOnly;
  uint64_t key[MaxWords] = {};
  uint64_t lastMask = 0;
};

class RecordPlan {
 public:
  explicit RecordPlan(const ClassInfo& cls) : cls(cls) {}
  static RecordPlan& of(const ClassInfo& cls);

  const ClassInfo& cls;
  std::vector<ReadField> fields;  // at least one
  uint16_t first = 0;             // with which the last record began
  bool keepsPlaces = false;       // null has a place in a list of them
  bool mayNameClass = false;      // other classes derive from it, so "is" may choose one of them

  /// None when the class has no such member.
  ReadField* find(std::string_view name);
  /// The record within an object of exactly this class.
  void* within(Object* object);

 private:
  void prepare();

  ptrdiff_t offset_ = 0;
  bool offsetKnown_ = false;
};

}  // namespace engine
