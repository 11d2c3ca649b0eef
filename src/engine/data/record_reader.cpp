// One reader for both sources, JSON text and JSON trees. Values of the expected form take the short way;
// everything else (null, numbers in texts, names of enums, misfits) goes through `Scalar`.
#include <boost/json.hpp>

#include "engine/core/text.h"
#include "engine/data/json_text.h"
#include "engine/data/record_plan.h"
#include "engine/data/records.h"

namespace engine {

JsonValue parseJsonValue(JsonText& in);

namespace {

/// A value that does not fit, with its path as far as it is known.
struct Misfit {
  std::string what;
  std::string path;
  void under(std::string_view step) {
    bool joined = path.empty() || path.front() == '[';
    path.insert(0, std::string(step) + (joined ? "" : "."));
  }
};

struct Scalar {
  enum Kind { Null, Flag, Whole, Fraction, Text, Array, Object } kind;
  bool flag = false;
  int64_t whole = 0;
  double fraction = 0;
  std::string_view text = {};

  std::string shown() const {
    switch (kind) {
      case Flag:
        return flag ? "true" : "false";
      case Whole:
        return std::to_string(whole);
      case Fraction:
        return numberText(fraction);
      case Text:
        return std::string(text.substr(0, 40));
      default:
        return "{}";
    }
  }
  const char* type() const {
    switch (kind) {
      case Flag:
        return "bool";
      case Whole:
        return int32_t(whole) == whole ? "int" : "long";
      case Fraction:
        return "double";
      case Text:
        return "text";
      default:
        return "object";
    }
  }
};

/// `wanted` is the type of the member.
[[noreturn, gnu::cold]] void misfit(const Scalar& value, const std::string& wanted) {
  if (value.kind == Scalar::Null) throw Misfit{"Can't assign null to an instance of type " + wanted, {}};
  if (value.kind == Scalar::Array) throw Misfit{"Type " + wanted + " can't act as an array", {}};
  throw Misfit{
      "Can't assign value '" + value.shown() + "' (type " + value.type() + ") to type " + wanted, {}};
}

std::string nameOf(const TypeInfo& type) {
  switch (type.kind) {
    case TypeKind::Bool:
      return "bool";
    case TypeKind::Integer:
      return type.size == 8 ? "long" : "int";
    case TypeKind::Floating:
      return type.size == 8 ? "double" : "float";
    case TypeKind::Text:
      return "text";
    case TypeKind::Enum:
      return "enumeration";
    case TypeKind::Reference:
    case TypeKind::Record:
      return type.cls().name;
    case TypeKind::List:
      return "list";
    case TypeKind::Map:
      return "map";
    case TypeKind::Vector:
      return "vector";
    case TypeKind::Date:
      return "date";
    default:
      return "value";
  }
}

/// JSON text as the source of a reader.
class TextSource {
 public:
  explicit TextSource(JsonText& in) : in_(in) {}

  bool atObject() { return in_.peek() == '{'; }
  bool atArray() { return in_.peek() == '['; }
  bool atText() { return in_.atQuote(); }
  bool takeNull() { return in_.peek() == 'n' && in_.takeWord("null"); }
  bool takeInteger(int64_t& out) { return in_.takeInteger(out); }
  bool takeFloat(float& out) { return in_.atNumber() && (out = in_.floating(), true); }
  bool takeDouble(double& out) {
    if (!in_.atNumber()) return false;
    JsonNumber number = in_.number();
    out = number.whole ? double(number.integer) : number.value;
    return true;
  }
  std::string_view text() { return in_.text(); }
  JsonValue tree() { return parseJsonValue(in_); }
  void skip() { in_.skip(); }

  Scalar scalar() {
    if (in_.atQuote()) return {.kind = Scalar::Text, .text = in_.text()};
    if (in_.atNumber()) {
      JsonNumber number = in_.number();
      return {number.whole ? Scalar::Whole : Scalar::Fraction, false, number.integer, number.value};
    }
    if (in_.takeWord("null")) return {Scalar::Null};
    if (in_.takeWord("true")) return {Scalar::Flag, true};
    if (in_.takeWord("false")) return {Scalar::Flag, false};
    if (atArray()) return {Scalar::Array};
    if (!atObject()) in_.damaged("not a value");
    return {Scalar::Object};
  }

  template <class Item>
  void eachItem(Item&& item) {
    in_.eachItem(item);
  }
  /// `member(name, field)`: the name is only given when the class has no such field.
  template <class Member>
  void eachMember(RecordPlan& plan, Member&& member) {
    uint16_t* next = &plan.first;
    in_.eachMember([&] {
      in_.peek();
      ReadField* field = &plan.fields[*next];
      if (!field->words || !in_.takeKey(field->key, field->words, field->lastMask, field->name.size() + 1))
          [[unlikely]] {
        std::string_view name = in_.name();
        field = plan.find(name);
        if (!field) return member(name, field);
        *next = uint16_t(field - plan.fields.data());
      }
      next = &field->next;
      member({}, field);
    });
  }
  template <class Entry>
  void eachEntry(Entry&& entry) {
    in_.eachMember([&] {
      std::string_view name = in_.name();
      entry(name);
    });
  }
  /// What the object says in "is"; it stays unread.
  std::string className() {
    std::string found;
    const char* start = in_.place();
    in_.eachMember([&] {
      bool is = in_.name() == "is";
      if (is && atText())
        found = in_.text();
      else
        in_.skip();
    });
    in_.returnTo(start);
    return found;
  }

 private:
  JsonText& in_;
};

/// A JSON tree as the source of a reader.
class TreeSource {
 public:
  explicit TreeSource(const JsonValue& json) : at_(&json) {}

  bool atObject() { return at_->is_object(); }
  bool atArray() { return at_->is_array(); }
  bool atText() { return at_->is_string(); }
  bool takeNull() { return at_->is_null(); }
  bool takeInteger(int64_t& out) {
    const int64_t* number = at_->if_int64();
    if (number) out = *number;
    return number;
  }
  bool takeDouble(double& out) {
    if (!at_->is_number()) return false;
    out = at_->to_number<double>();
    return true;
  }
  bool takeFloat(float& out) {
    double number;
    if (!takeDouble(number)) return false;
    out = float(number);
    return true;
  }
  std::string_view text() { return at_->get_string(); }
  JsonValue tree() { return *at_; }
  void skip() {}

  Scalar scalar() {
    switch (at_->kind()) {
      case boost::json::kind::null:
        return {Scalar::Null};
      case boost::json::kind::bool_:
        return {Scalar::Flag, at_->get_bool()};
      case boost::json::kind::int64:
        return {Scalar::Whole, false, at_->get_int64()};
      case boost::json::kind::uint64:
        return {Scalar::Fraction, false, 0, double(at_->get_uint64())};
      case boost::json::kind::double_:
        return {Scalar::Fraction, false, 0, at_->get_double()};
      case boost::json::kind::string:
        return {.kind = Scalar::Text, .text = at_->get_string()};
      case boost::json::kind::array:
        return {Scalar::Array};
      default:
        return {Scalar::Object};
    }
  }

  template <class Item>
  void eachItem(Item&& item) {
    const JsonValue* array = at_;
    for (const JsonValue& value : array->get_array()) {
      at_ = &value;
      item();
    }
    at_ = array;
  }
  template <class Member>
  void eachMember(RecordPlan& plan, Member&& member) {
    uint16_t* next = &plan.first;
    eachEntry([&](std::string_view name) {
      ReadField* field = &plan.fields[*next];
      if (field->name != name || !field->shape) {
        field = plan.find(name);
        if (!field) return member(name, field);
        *next = uint16_t(field - plan.fields.data());
      }
      next = &field->next;
      member({}, field);
    });
  }
  template <class Entry>
  void eachEntry(Entry&& entry) {
    const JsonValue* object = at_;
    for (const auto& [name, value] : object->get_object()) {
      at_ = &value;
      entry(std::string_view(name));
    }
    at_ = object;
  }
  std::string className() {
    auto is = find(*at_, "is");
    return is && is->is_string() ? textOf(*is) : "";
  }

 private:
  const JsonValue* at_;
};

struct AnyRef : RefBase {
  AnyRef() = default;
  AnyRef(Object* object, void* target) : RefBase(object, target) {}
};

template <class Source>
class RecordReader {
 public:
  RecordReader(Source& in, ReadMode mode) : in_(in), strict_(mode == ReadMode::Strict) {}

  void read(const ReadShape& shape, void* field) {
    int64_t whole;
    switch (shape.form) {
      case ReadShape::Int32:
        if (!in_.takeInteger(whole)) return readScalar(shape, field);
        if (int32_t(whole) != whole) misfit({Scalar::Whole, false, whole}, nameOf(*shape.type));
        *static_cast<int32_t*>(field) = int32_t(whole);
        return;
      case ReadShape::Float:
        if (!in_.takeFloat(*static_cast<float*>(field))) readScalar(shape, field);
        return;
      case ReadShape::Double:
        if (!in_.takeDouble(*static_cast<double*>(field))) readScalar(shape, field);
        return;
      case ReadShape::Text:
        if (in_.atText()) [[likely]]
          static_cast<std::string*>(field)->assign(in_.text());
        else
          readScalar(shape, field);
        return;
      case ReadShape::Bool:
      case ReadShape::Integer:
      case ReadShape::Enum:
      case ReadShape::Date:
        readScalar(shape, field);
        return;
      case ReadShape::Reference:
        if (in_.atObject()) [[likely]]
          readReference(shape, field);
        else
          readScalar(shape, field);
        return;
      case ReadShape::Record:
        if (in_.atObject())
          readMembers(*shape.plan, field);
        else
          readScalar(shape, field);
        return;
      case ReadShape::Int32List:
        readPlainList<int32_t>(shape, field, ints_);
        return;
      case ReadShape::FloatList:
        readPlainList<float>(shape, field, floats_);
        return;
      case ReadShape::TextList:
        readPlainList<std::string>(shape, field, texts_);
        return;
      case ReadShape::List:
        if (in_.atArray()) [[likely]]
          readList(shape, field);
        else
          readEmpty(shape, field);
        return;
      case ReadShape::Map:
        if (in_.atObject())
          readMap(shape, field);
        else
          readEmpty(shape, field);
        return;
      case ReadShape::Opt:
        readOptional(shape, field);
        return;
      case ReadShape::Vector:
        if (in_.atArray())
          readVector(shape, field);
        else
          readScalar(shape, field);
        return;
      case ReadShape::Dynamic:
        *static_cast<Value*>(field) = toValue(in_.tree());
        return;
      case ReadShape::Json:
        *static_cast<JsonValue*>(field) = in_.tree();
        return;
    }
  }

 private:
  void readMembers(RecordPlan& plan, void* record) {
    const ReadField* current = nullptr;
    try {
      in_.eachMember(plan, [&](std::string_view name, const ReadField* field) {
        current = field;
        if (field && !field->readOnly) [[likely]] {
          read(*field->shape, static_cast<char*>(record) + field->offset);
        } else if (field || !readProperty(plan, name)) {
          in_.skip();
        }
      });
    } catch (Misfit& misfit) {
      if (current) misfit.under(current->name);
      throw;
    }
  }

  /// Members behind a setter are few and belong to objects alone.
  bool readProperty(const RecordPlan& plan, std::string_view name) {
    const Property* property = plan.cls.findProperty(name);
    if (!property || !property->set || !object_) return false;
    std::string known(name);
    Value value = toValue(in_.tree());
    if (!property->set(*object_, value)) {
      Misfit misfit{"\"" + value.text() + "\" does not fit", {}};
      misfit.under(known);
      throw misfit;
    }
    return true;
  }

  void readReference(const ReadShape& shape, void* field) {
    RecordPlan* plan = shape.plan;
    if (plan->mayNameClass) plan = &namedPlan(*plan);
    if (!plan->cls.create) throw Misfit{"cannot make a " + plan->cls.name, {}};
    Object* object = plan->cls.create();
    void* record = plan->within(object);
    AnyRef made(object, plan == shape.plan ? record : shape.plan->cls.fromObject(object));
    ObjectAccess::release(*object);  // the maker's share; `made` holds it now
    Object* outer = std::exchange(object_, object);
    readMembers(*plan, record);
    object_ = outer;
    *static_cast<AnyRef*>(field) = std::move(made);
  }

  RecordPlan& namedPlan(RecordPlan& declared) {
    std::string name = in_.className();
    if (name.empty()) return declared;
    const ClassInfo* cls = findClass(name);
    if (!cls || !cls->is(declared.cls)) throw Misfit{"\"" + name + "\" is no " + declared.cls.name, {}};
    return RecordPlan::of(*cls);
  }

  /// Elements are gathered first, so that the list itself is allocated once and to measure.
  template <class T>
  void readPlainList(const ReadShape& shape, void* field, std::vector<T>& gathered) {
    if (!in_.atArray()) return readEmpty(shape, field);
    gathered.clear();
    eachElement([&] { read(*shape.element, &gathered.emplace_back()); });
    auto& items = static_cast<List<T>*>(field)->items();
    items.assign(std::make_move_iterator(gathered.begin()), std::make_move_iterator(gathered.end()));
  }

  /// Servers whose language does not tell lists from maps write an empty list as {} and an empty map as [],
  /// others write both as "".
  void readEmpty(const ReadShape& shape, void* field) {
    if (strict_ || !(in_.atObject() || in_.atArray() || in_.atText())) return readScalar(shape, field);
    JsonValue given = in_.tree();
    if (!holdsNothing(given)) misfit(TreeSource(given).scalar(), nameOf(*shape.type));
    shape.type->container->clear(field);
  }

  void readList(const ReadShape& shape, void* field) {
    const ContainerOps& ops = *shape.type->container;
    ops.clear(field);
    bool isRecord = shape.element->form == ReadShape::Reference;  // without one, every use would fail
    bool dropsNull = !strict_ && isRecord && !shape.element->plan->keepsPlaces;
    eachElement([&] {
      if (!dropsNull || !in_.takeNull()) read(*shape.element, ops.add(field));
    });
  }

  template <class Item>
  void eachElement(Item&& item) {
    int index = -1;
    try {
      in_.eachItem([&] {
        ++index;
        item();
      });
    } catch (Misfit& misfit) {
      if (index >= 0) misfit.under("[" + std::to_string(index) + "]");
      throw;
    }
  }

  void readMap(const ReadShape& shape, void* field) {
    const ContainerOps& ops = *shape.type->container;
    const TypeInfo& keyType = *shape.type->key;
    ops.clear(field);
    std::string current;
    int count = 0;
    try {
      in_.eachEntry([&](std::string_view name) {
        current.assign(name);
        bool isText = keyType.kind == TypeKind::Text;
        void* place = isText ? ops.addText(field, name) : ops.addInteger(field, integerKey(name, keyType));
        bool isNew = ops.size(field) == ++count;
        if (!isNew && (strict_ || !isText)) throw Misfit{"a key that was there already", {}};
        read(*shape.element, place);
      });
    } catch (Misfit& misfit) {
      misfit.under("[" + current + "]");
      throw;
    }
  }

  int64_t integerKey(std::string_view name, const TypeInfo& type) {
    auto key = parseNumber<int64_t>(name);
    if (!key && type.kind == TypeKind::Enum && !strict_) key = enumValue(*type.enumType, name);
    if (!key || !fits(type, *key)) throw Misfit{"a key that is no whole number, or too large", {}};
    return *key;
  }

  void readOptional(const ReadShape& shape, void* field) {
    const ContainerOps& ops = *shape.type->container;
    if (in_.atObject() || in_.atArray() || in_.atText()) {
      read(*shape.element, ops.add(field));
      return;
    }
    Scalar value = in_.scalar();
    if (value.kind != Scalar::Null)
      store(*shape.element, ops.add(field), value);
    else if (strict_)
      ops.clear(field);
  }

  void readVector(const ReadShape& shape, void* field) {
    size_t count = shape.type->size / sizeof(float), at = 0;
    float* floats = static_cast<float*>(field);
    eachElement([&] {
      float number = 0;
      if (at == count || !in_.takeFloat(number)) misfit(in_.scalar(), nameOf(*shape.type));
      floats[at++] = number;
    });
  }

  void readScalar(const ReadShape& shape, void* field) { store(shape, field, in_.scalar()); }

  void store(const ReadShape& shape, void* field, const Scalar& value) {
    if (value.kind == Scalar::Null) return storeNull(shape, field);
    switch (shape.form) {
      case ReadShape::Bool:
        if (value.kind != Scalar::Flag) misfit(value, nameOf(*shape.type));
        *static_cast<bool*>(field) = value.flag;
        return;
      case ReadShape::Enum:
        if (value.kind == Scalar::Text && !strict_)
          if (auto named = enumValue(*shape.type->enumType, value.text))
            return storeWhole(*shape.type, field, *named);
        [[fallthrough]];
      case ReadShape::Int32:
      case ReadShape::Integer: {
        int64_t whole = wholeOf(value, *shape.type);
        if (!fits(*shape.type, whole)) misfit(value, nameOf(*shape.type));
        return storeWhole(*shape.type, field, tamed(whole));
      }
      case ReadShape::Float:
        *static_cast<float*>(field) = float(numberOf(value, *shape.type));
        return;
      case ReadShape::Double:
        *static_cast<double*>(field) = numberOf(value, *shape.type);
        return;
      case ReadShape::Text:
        *static_cast<std::string*>(field) = textOf(value, *shape.type);
        return;
      case ReadShape::Date: {
        auto date = parseDate(value.text);
        if (!date) misfit(value, nameOf(*shape.type));
        *static_cast<DateTime*>(field) = *date;
        return;
      }
      case ReadShape::Vector: {
        bool isText = value.kind == Scalar::Text && shape.type->size == sizeof(Color);
        auto color = isText ? parseColor(value.text) : Opt<Color>();
        if (!color) misfit(value, nameOf(*shape.type));
        *static_cast<Color*>(field) = *color;
        return;
      }
      default:
        misfit(value, nameOf(*shape.type));
    }
  }

  void storeNull(const ReadShape& shape, void* field) {
    if (!strict_) return;
    switch (shape.form) {
      case ReadShape::Text:
        static_cast<std::string*>(field)->clear();
        return;
      case ReadShape::Reference:
        *static_cast<AnyRef*>(field) = AnyRef();
        return;
      default:
        if (!shape.type->container) misfit({Scalar::Null}, nameOf(*shape.type));
        shape.type->container->clear(field);
    }
  }

  int64_t wholeOf(const Scalar& value, const TypeInfo& wanted) {
    if (value.kind == Scalar::Whole) return value.whole;
    if (!strict_ && value.kind == Scalar::Text)
      if (auto parsed = parseNumber<int64_t>(value.text)) return *parsed;
    constexpr double Limit = 9007199254740992.0;  // up to here a double counts whole numbers one by one
    if (!strict_ && value.kind == Scalar::Fraction && std::abs(value.fraction) <= Limit &&
        value.fraction == std::trunc(value.fraction))
      return int64_t(value.fraction);
    misfit(value, nameOf(wanted));
  }

  double numberOf(const Scalar& value, const TypeInfo& wanted) {
    if (value.kind == Scalar::Whole) return double(value.whole);
    if (value.kind == Scalar::Fraction) return value.fraction;
    auto parsed = strict_ || value.kind != Scalar::Text ? Opt<double>() : parseNumber<double>(value.text);
    if (!parsed) misfit(value, nameOf(wanted));
    return *parsed;
  }

  std::string textOf(const Scalar& value, const TypeInfo& wanted) {
    if (value.kind == Scalar::Text) return std::string(value.text);
    if (strict_ || (value.kind != Scalar::Whole && value.kind != Scalar::Fraction))
      misfit(value, nameOf(wanted));
    return value.kind == Scalar::Whole
               ? std::to_string(value.whole)
               : engine::textOf(JsonValue(value.fraction));
  }

  static bool fits(const TypeInfo& type, int64_t number) {
    if (type.size == 8) return type.isSigned || number >= 0;
    int64_t range = int64_t(1) << (8 * type.size - (type.isSigned ? 1 : 0));
    return number < range && number >= (type.isSigned ? -range : 0);
  }
  /// What a server says to be a time may be anything. Kept within half of the range, any two have a
  /// difference.
  int64_t tamed(int64_t number) const {
    constexpr int64_t Most = INT64_MAX / 2;
    return strict_ ? number : std::clamp(number, -Most, Most);
  }
  static void storeWhole(const TypeInfo& type, void* field, int64_t number) {
    switch (type.size) {
      case 1:
        *static_cast<int8_t*>(field) = int8_t(number);
        return;
      case 2:
        *static_cast<int16_t*>(field) = int16_t(number);
        return;
      case 4:
        *static_cast<int32_t*>(field) = int32_t(number);
        return;
      default:
        *static_cast<int64_t*>(field) = number;
    }
  }

  Source& in_;
  const bool strict_;
  Object* object_ = nullptr;  // whose members are being read
  std::vector<int32_t> ints_;
  std::vector<float> floats_;
  std::vector<std::string> texts_;
};

template <class Source>
void readWhole(Source& in, const TypeInfo& type, void* target, ReadMode mode, std::source_location at) {
  try {
    RecordReader<Source>(in, mode).read(ReadShape::of(type), target);
  } catch (const Misfit& misfit) {
    throw Failure((misfit.path.empty() ? "" : misfit.path + ": ") + misfit.what, at);
  }
}

}  // namespace

namespace detail {

void readJson(
    const TypeInfo& type, void* target, const JsonValue& json, ReadMode mode, std::source_location at) {
  TreeSource in(json);
  readWhole(in, type, target, mode, at);
}

void readText(
    const TypeInfo& type, void* target, const std::string& text, ReadMode mode, std::source_location at) {
  try {
    JsonText json(text);
    TextSource in(json);
    readWhole(in, type, target, mode, at);
    json.finish();
  } catch (const JsonDamage& damage) {
    throw Failure(std::string("damaged JSON, ") + damage.what(), at);
  }
}

}  // namespace detail
}  // namespace engine
