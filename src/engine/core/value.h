#pragma once
#include <memory>
#include <variant>
#include "engine/core/containers.h"

namespace engine {

class Value;
using Values = std::vector<Value>;

/// A box, whatever it carries.
struct AnyBox : Object {
  AnyBox(void* content, const std::type_info& type) : content(content), type(type) {}
  AnyBox(const AnyBox&) = delete;
  void* const content;
  const std::type_info& type;
};

/// Carries any other C++ value, such as a JSON reply, as an object.
template <class T>
struct Box : AnyBox {
  T value;
  explicit Box(T given) : AnyBox(&value, typeid(T)), value(std::move(given)) {}
  explicit Box(std::in_place_t) : AnyBox(&value, typeid(T)), value() {}
};

template <class T>
concept Boxable =
    std::is_class_v<T> && !std::same_as<T, Value> && !std::same_as<T, Values> &&
    !std::derived_from<T, Object> && !std::derived_from<T, RefBase> && !std::derived_from<T, WeakBase> &&
    !isList<T> && !isOpt<T> && !std::is_convertible_v<const T&, std::string_view> &&
    !requires(const T& t) { t.operator->(); } && std::copy_constructible<T>;

/// The one dynamic value: message payloads, view data, script arguments. It is none, a bool, a 64-bit
/// integer, a double, a text, a shared object or a list.
class Value {
 public:
  Value() = default;
  Value(std::nullptr_t) {}
  Value(const Value& other);  // made once, since every file that passes values needs them
  Value(Value&& other) noexcept;
  Value& operator=(const Value& other);
  Value& operator=(Value&& other) noexcept;
  ~Value();
  template <class T>
    requires std::same_as<T, bool>
  Value(T value) : value_(value) {}
  template <class T>
    requires(std::integral<T> && !std::same_as<T, bool> && !std::same_as<T, char>)
  Value(T value) : value_(int64_t(value)) {}
  template <class T>
    requires std::is_enum_v<T>
  Value(T value) : value_(int64_t(value)) {}
  Value(double value) : value_(value) {}
  Value(float value) : value_(double(value)), fromFloat_(true) {}
  Value(const char* text) : value_(std::string(text)) {}
  Value(std::string text) : value_(std::move(text)) {}
  Value(std::string_view text) : value_(std::string(text)) {}
  template <class T>
  Value(const Ref<T>& ref) : Value(Ref<Object>(ref.object())) {}
  Value(Ref<Object> ref) {
    if (ref.object()) value_ = std::move(ref);
  }
  template <class T>
  Value(const Weak<T>& weak) : Value(weak.lock()) {}
  template <std::derived_from<Object> T>
  Value(T* object) : Value(Ref<Object>(object)) {}
  Value(Values list) : value_(std::make_shared<const Values>(std::move(list))) {}
  template <class T>
  Value(const List<T>& list) : Value(valuesOf(list)) {}
  template <class T>
  Value(const Opt<T>& opt) : Value(opt ? Value(*opt) : Value()) {}
  template <Boxable T>
  Value(const T& value) : Value(Ref<Object>(make<Box<T>>(value))) {}

  /// The arguments of a call as one value: nothing, the argument itself, or a list of several.
  template <class... Args>
  static Value of(Args&&... args) {
    if constexpr (sizeof...(Args) == 1)
      return Value(std::forward<Args>(args)...);
    else if constexpr (sizeof...(Args) > 1)
      return Values{Value(std::forward<Args>(args))...};
    else
      return {};
  }

  bool none() const { return value_.index() == 0; }
  bool isList() const { return list(); }
  bool isText() const { return std::holds_alternative<std::string>(value_); }
  bool isObject() const { return std::holds_alternative<Ref<Object>>(value_); }
  template <class T>
  bool is() const {
    return bool(convert<T>());
  }
  /// The value as a T, or a Failure that says what it is.
  template <class T>
  T as(std::source_location at = std::source_location::current()) const {
    auto value = convert<T>();
    if (!value) misfit(typeName<T>(), at);
    return std::move(*value);
  }
  /// The value as a T, if it is one: a `Ref` itself, anything else as an Opt.
  template <class T>
  auto to() const {
    auto value = convert<T>();
    if constexpr (isRef<T>)
      return value ? std::move(*value) : T();
    else
      return value ? Opt<T>(std::move(*value)) : Opt<T>();
  }

  /// Readable text for every kind; none is empty.
  std::string text() const;
  /// "none", "bool", "integer", "double", "text", "object" or "list".
  std::string_view kind() const;
  /// The members of a list; empty for everything else.
  const Values& items() const;
  Object* object() const;
  /// The object, gone or not.
  Object* referred() const;
  friend bool operator==(const Value& a, const Value& b);

 private:
  template <class T>
  static Values valuesOf(const List<T>& list) {
    Values values;
    values.reserve(size_t(list.size()));
    for (const T& item : list) values.emplace_back(item);
    return values;
  }
  template <class T>
  std::optional<T> convert() const;
  [[noreturn]] void misfit(std::string_view wanted, const std::source_location& at) const;
  std::optional<int64_t> integer() const;
  std::optional<double> number() const;
  const Values* list() const;

  std::variant<std::monostate, bool, int64_t, double, std::string, Ref<Object>, std::shared_ptr<const Values>>
      value_;
  bool fromFloat_ = false;
};

template <class T>
std::optional<T> Value::convert() const {
  if constexpr (std::same_as<T, Value>) {
    return *this;
  } else if constexpr (std::same_as<T, bool>) {
    if (auto* flag = std::get_if<bool>(&value_)) return *flag;
  } else if constexpr (std::is_enum_v<T>) {
    if (auto number = integer(); number && std::in_range<std::underlying_type_t<T>>(*number))
      return T(*number);
  } else if constexpr (std::integral<T>) {
    if (auto number = integer(); number && std::in_range<T>(*number)) return T(*number);
  } else if constexpr (std::floating_point<T>) {
    if (auto value = number()) return T(*value);
  } else if constexpr (std::same_as<T, std::string>) {
    if (auto* text = std::get_if<std::string>(&value_)) return *text;
  } else if constexpr (isRef<T>) {
    if (none()) return T();
    if (!isObject()) return {};
    Object* found = object();
    if (!found) return T();  // gone meanwhile: none, as any reference to it
    if (auto* target = dynamic_cast<typename T::Element*>(found)) return T(target);
  } else if constexpr (engine::isOpt<T>) {
    if (none()) return T();
    if (auto inner = convert<typename T::Element>()) return T(std::move(*inner));
  } else if constexpr (std::same_as<T, Values>) {
    if (auto* members = list()) return *members;
  } else if constexpr (engine::isList<T>) {
    auto* members = list();
    if (!members) return {};
    T converted;
    for (const Value& member : *members) {
      auto item = member.convert<typename T::Element>();
      if (!item) return {};
      converted.add(std::move(*item));
    }
    return converted;
  } else {
    if (auto* box = dynamic_cast<Box<T>*>(object())) return box->value;
  }
  return {};
}

}  // namespace engine
