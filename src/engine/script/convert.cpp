#include "engine/script/convert.h"
#include <cxxabi.h>
#include <typeindex>
#include <unordered_map>

namespace engine {
namespace {

Lent::Scope* scopeInUse = nullptr;

/// Follows the tables that the compiler makes for dynamic_cast, so that no class has to be registered.
void collectAncestors(const std::type_info& type, ptrdiff_t offset, std::vector<Ancestor>& found) {
  found.push_back({className(type), {}, offset});
  if (auto* single = dynamic_cast<const abi::__si_class_type_info*>(&type))
    return collectAncestors(*single->__base_type, offset, found);
  auto* several = dynamic_cast<const abi::__vmi_class_type_info*>(&type);
  for (unsigned i = 0; several && i < several->__base_count; ++i) {
    const auto& base = several->__base_info[i];
    if (!base.__is_virtual_p()) collectAncestors(*base.__base_type, offset + base.__offset(), found);
  }
}

std::string withoutAnonymous(std::string name) {
  constexpr std::string_view anonymous = "(anonymous namespace).";
  for (size_t at; (at = name.find(anonymous)) != std::string::npos;) name.erase(at, anonymous.size());
  return name;
}

std::string cppName(std::string_view dotted) {
  std::string name;
  for (char c : dotted) name += c == '.' ? std::string("::") : std::string(1, c);
  return name;
}

}  // namespace

const std::vector<Ancestor>& ancestors(const Object& object) {
  static std::unordered_map<std::type_index, std::vector<Ancestor>> known;
  auto [place, fresh] = known.try_emplace(typeid(object));
  if (fresh) {
    collectAncestors(typeid(object), 0, place->second);
    for (Ancestor& ancestor : place->second) {
      ancestor.cppName = cppName(ancestor.name);
      ancestor.name = withoutAnonymous(std::move(ancestor.name));
    }
  }
  return place->second;
}

void* objectAs(const Object* object, std::string_view name) {
  if (!object) return nullptr;
  for (const Ancestor& ancestor : ancestors(*object))
    if (ancestor.cppName == name)
      return static_cast<char*>(dynamic_cast<void*>(const_cast<Object*>(object))) + ancestor.offset;
  return nullptr;
}

void detail::failConversion(const Value& value, std::string_view wanted) {
  Object* object = value.object();
  throw Failure(
      "value is " + (object ? className(*object) : std::string(value.kind())) + ", wanted " + dotted(wanted));
}

void* detail::itemAs(const Value& value, std::string_view name) {
  Object* object = value.object();
  if (!object) return nullptr;
  auto* lent = dynamic_cast<Lent*>(object);
  return lent ? lent->as(name) : objectAs(object, name);
}

namespace {

int64_t readNumber(const TypeCard& card, const void* item) {
  switch (card.size) {
    case 1:
      return card.isSigned ? *static_cast<const int8_t*>(item) : *static_cast<const uint8_t*>(item);
    case 2:
      return card.isSigned ? *static_cast<const int16_t*>(item) : *static_cast<const uint16_t*>(item);
    case 4:
      return card.isSigned ? *static_cast<const int32_t*>(item) : *static_cast<const uint32_t*>(item);
    default:
      return *static_cast<const int64_t*>(item);
  }
}

template <class T>
void write(void* item, const Value& value) {
  *static_cast<T*>(item) = value.as<T>();
}

void writeNumber(const TypeCard& card, void* item, const Value& value) {
  switch (card.size) {
    case 1:
      return card.isSigned ? write<int8_t>(item, value) : write<uint8_t>(item, value);
    case 2:
      return card.isSigned ? write<int16_t>(item, value) : write<uint16_t>(item, value);
    case 4:
      return card.isSigned ? write<int32_t>(item, value) : write<uint32_t>(item, value);
    default:
      return card.isSigned ? write<int64_t>(item, value) : write<uint64_t>(item, value);
  }
}

Value enumNumber(const TypeCard& card, const Value& value) {
  if (!value.isText()) return value;
  auto number = enumValue(*card.enumType, value.as<std::string>());
  if (!number) throw Failure(className(*card.enumType) + " has no " + value.as<std::string>());
  return *number;
}

/// All references look alike, whatever they refer to.
Ref<Object> referenceTo(const Value& value, std::string_view cppName) {
  if (value.none()) return {};
  if (!value.isObject()) detail::failConversion(value, cppName);
  Object* object = value.object();
  void* target = objectAs(object, cppName);
  if (object && !target) detail::failConversion(value, cppName);
  return object ? RefAccess::make(object, target) : Ref<Object>();
}

template <class F>
auto withVector(const TypeCard& card, F&& run) {
  if (card.size == sizeof(Vec2)) return run(static_cast<Vec2*>(nullptr));
  if (card.size == sizeof(Vec3)) return run(static_cast<Vec3*>(nullptr));
  if (card.name == cardOf<Quat>.name) return run(static_cast<Quat*>(nullptr));
  return run(static_cast<Vec4*>(nullptr));
}

/// All lists of one size and kind of element look alike.
template <class T>
void writeList(const TypeCard& element, void* list, const Values& values) {
  List<T> made;
  for (const Value& value : values) {
    T item{};
    detail::unpackItem(element, &item, value);
    made.add(std::move(item));
  }
  *static_cast<List<T>*>(list) = std::move(made);
}

void writeList(const TypeCard& element, void* list, const Value& value) {
  if (!value.isList()) detail::failConversion(value, "a list");
  const Values& values = value.items();
  switch (element.form) {
    case TypeCard::Bool:
      return writeList<bool>(element, list, values);
    case TypeCard::Floating:
      return element.size == sizeof(float)
                 ? writeList<float>(element, list, values)
                 : writeList<double>(element, list, values);
    case TypeCard::Text:
      return writeList<std::string>(element, list, values);
    case TypeCard::Dynamic:
      return writeList<Value>(element, list, values);
    case TypeCard::Reference:
      return writeList<Ref<Object>>(element, list, values);
    default:
      break;
  }
  switch (element.size) {
    case 1:
      return writeList<int8_t>(element, list, values);
    case 2:
      return writeList<int16_t>(element, list, values);
    case 4:
      return writeList<int32_t>(element, list, values);
    default:
      return writeList<int64_t>(element, list, values);
  }
}

Value readList(const TypeCard& element, const void* list) {
  const auto& bytes = *static_cast<const std::vector<char>*>(list);
  Values values;
  for (const char* item = bytes.data(); item != bytes.data() + bytes.size(); item += element.size)
    values.push_back(detail::packItem(element, item));
  return values;
}

}  // namespace

template Value detail::packOther<Action<>>(const void* place);
template void detail::unpackOther<Action<>>(void* place, const Value& value);

Value detail::packItem(const TypeCard& card, const void* item) {
  switch (card.form) {
    case TypeCard::Bool:
      return *static_cast<const bool*>(item);
    case TypeCard::Integer:
    case TypeCard::Enum:
      return readNumber(card, item);
    case TypeCard::Floating:
      return card.size == sizeof(float)
                 ? Value(*static_cast<const float*>(item))
                 : Value(*static_cast<const double*>(item));
    case TypeCard::Text:
      return *static_cast<const std::string*>(item);
    case TypeCard::TextView:
      return *static_cast<const std::string_view*>(item);
    case TypeCard::CText: {
      auto* text = *static_cast<const char* const*>(item);
      return text ? Value(text) : Value();
    }
    case TypeCard::Dynamic:
      return *static_cast<const Value*>(item);
    case TypeCard::Reference:
      return Ref<Object>(static_cast<const Ref<Object>*>(item)->object());
    case TypeCard::Vector:
      return withVector(card, [&]<class T>(T*) { return Value(*static_cast<const T*>(item)); });
    case TypeCard::List:
      return readList(*card.element, item);
    case TypeCard::Shared:
    case TypeCard::Other:
      break;
  }
  return card.pack ? card.pack(item) : Lent::lend(item, card);
}

void detail::unpackItem(const TypeCard& card, void* item, const Value& value) {
  switch (card.form) {
    case TypeCard::Bool:
      return write<bool>(item, value);
    case TypeCard::Integer:
      return writeNumber(card, item, value);
    case TypeCard::Enum:
      return writeNumber(card, item, enumNumber(card, value));
    case TypeCard::Floating:
      return card.size == sizeof(float) ? write<float>(item, value) : write<double>(item, value);
    case TypeCard::Text:
      return write<std::string>(item, value);
    case TypeCard::Dynamic:
      return write<Value>(item, value);
    case TypeCard::Reference:
      *static_cast<Ref<Object>*>(item) = referenceTo(value, card.refersTo);
      return;
    case TypeCard::Vector:
      return withVector(card, [&]<class T>(T*) {
        auto& vector = *static_cast<T*>(item);
        if (!value.isList()) vector = value.as<T>();
        for (int i = 0; i < int(value.items().size()) && i < int(T::length()); ++i)
          vector[i] = value.items()[size_t(i)].template as<float>();
      });
    case TypeCard::List:
      return writeList(*card.element, item, value);
    default:
      break;
  }
  if (!card.unpack) failConversion(value, card.name);
  card.unpack(item, value);
}

Value detail::packArgument(const Argument& argument) {
  bool lent = argument.changeable && argument.card->form != TypeCard::Shared;
  return lent ? Lent::lend(argument.item, *argument.card) : packItem(*argument.card, argument.item);
}

Arguments::~Arguments() {
  for (const Kept& kept : kept_) kept.end(kept.item);
}

const std::string& Arguments::keepText(const Value& value) { return keep(value.as<std::string>()); }

const Value& Arguments::at(size_t index) const {
  static const Value none;
  return index < values_.size() ? values_[index] : none;
}

Value Lent::lend(const void* item, const TypeCard& card) {
  auto lent = make<Lent>();
  lent->item_ = const_cast<void*>(item);
  lent->card_ = &card;
  if (scopeInUse) scopeInUse->items_.push_back(lent);
  return lent;
}

void* Lent::item() const {
  if (!item_)
    throw Failure("using an argument after its call has ended", type(), __builtin_return_address(0));
  return item_;
}

void* Lent::as(std::string_view cppName) const { return cppName == type() ? item() : nullptr; }

Value Lent::read() const {
  if (card_->form == TypeCard::Other && !card_->pack)
    throw Failure(dotted(type()) + " is no value for scripts");
  return detail::packItem(*card_, item());
}

void Lent::write(const Value& value) { detail::unpackItem(*card_, item(), value); }

Lent::Scope::~Scope() {
  for (auto& lent : items_) lent->item_ = nullptr;
}
Lent::Scope::Use::Use(Scope& scope) : outer_(std::exchange(scopeInUse, &scope)) {}
Lent::Scope::Use::~Use() { scopeInUse = outer_; }

StartedTask::~StartedTask() {
  if (error) guard("", "task started by a script", [this] { std::rethrow_exception(error); });
}

}  // namespace engine
