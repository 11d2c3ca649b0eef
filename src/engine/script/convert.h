#pragma once
#include "engine/core/action.h"
#include "engine/core/classes.h"
#include "engine/core/log.h"
#include "engine/core/numbers.h"
#include "engine/core/value.h"
#include "engine/loop/task.h"

// Arguments and results of C++ methods as values, and back. Every method of the game passes through here, so
// most types are described by plain data instead of code of their own. Types may be declared only: a header
// that a file does not include must not decide whether it compiles with patch points.
namespace engine {

/// Something callable that travels as a value: a function of a script, or an action of the game.
class Function : public Object {
 public:
  virtual Value call(const Values& arguments) = 0;
};

/// How a C++ type looks to scripts.
struct TypeCard {
  enum Form : uint8_t {
    Other,   // only lent, unless it has functions
    Shared,  // an object itself, not a reference to it
    TextView,
    CText,
    Vector,
    List,
    Bool,  // from here on also in lists
    Integer,
    Enum,
    Floating,
    Text,
    Dynamic,  // a Value
    Reference,
  };
  Form form = Other;
  uint16_t size = 0;
  bool isSigned = false;
  std::string_view name = {};  // "Kiv::Models::Item"
  std::string_view refersTo = {};
  const TypeCard* element = nullptr;
  const std::type_info* enumType = nullptr;
  Value (*pack)(const void* item) = nullptr;
  void (*unpack)(void* item, const Value& value) = nullptr;
};

/// An argument on its way to a replacement, made into a value only when there is one.
struct Argument {
  const void* item;
  const TypeCard* card;
  bool changeable;  // the method may write to it
};

/// A C++ object that is no value, such as the argument of a message handler, or a variable that a method may
/// change. Scripts can pass it on, read and write it until the call that lent it ends.
class Lent : public Object {
 public:
  static Value lend(const void* item, const TypeCard& card);

  /// Ends what was lent while it was in use.
  class Scope {
   public:
    Scope() = default;
    ~Scope();
    Scope(const Scope&) = delete;

    class Use {
     public:
      explicit Use(Scope& scope);
      ~Use();

     private:
      Scope* outer_;
    };

   private:
    friend class Lent;
    std::vector<Ref<Lent>> items_;
  };

  /// The thing itself, when it is of this class.
  void* as(std::string_view cppName) const;
  std::string_view type() const { return card_->name; }
  Value read() const;
  void write(const Value& value);

 private:
  void* item() const;
  void* item_ = nullptr;
  const TypeCard* card_ = nullptr;
};

/// A task that a script started by calling a method. A replacement may answer it: the caller then waits for
/// it.
class StartedTask : public Object {
 public:
  ~StartedTask() override;
  TaskHandle handle;
  Value result;
  std::exception_ptr error;
};

/// Every class that an object belongs to, itself first, with the places of the bases in it.
struct Ancestor {
  std::string name;     // "Kiv.Models.BagModel"
  std::string cppName;  // "Kiv::Models::BagModel"
  ptrdiff_t offset;     // from the start of the whole object
};
const std::vector<Ancestor>& ancestors(const Object& object);
/// The object as the class of this name; null when it is none of it.
void* objectAs(const Object* object, std::string_view cppName);

struct RefAccess {
  static Ref<Object> make(Object* object, void* target) {
    Ref<Object> ref;
    static_cast<RefBase&>(ref) = RefBase(object, target);
    return ref;
  }
};

namespace detail {

template <class T>
concept Known = requires { sizeof(T); };
template <class T>
concept SharedObject = Known<T> && std::derived_from<T, Object>;
template <class T>
inline constexpr bool isAction = false;
template <class... Args>
inline constexpr bool isAction<Action<Args...>> = true;
template <class T>
concept ObjectPointer = std::is_pointer_v<T> && SharedObject<std::remove_cv_t<std::remove_pointer_t<T>>>;

[[noreturn]] void failConversion(const Value& value, std::string_view wanted);
/// The object, or the thing lent, that a value stands for as this class; null when it is none.
void* itemAs(const Value& value, std::string_view cppName);

Value packItem(const TypeCard& card, const void* item);
void unpackItem(const TypeCard& card, void* item, const Value& value);
Value packArgument(const Argument& argument);

// Types that need code of their own
template <class T>
Value packObject(const void* item) {
  return Value(Ref<Object>(const_cast<T*>(static_cast<const T*>(item))));
}
template <class T>
Value packOther(const void* item);
template <class T>
void unpackOther(void* item, const Value& value);

template <class T>
consteval TypeCard makeCard();

}  // namespace detail

template <class T, bool known = detail::Known<T>>
inline constexpr TypeCard cardOf = detail::makeCard<T>();

/// P is the declared type of the parameter.
template <class P>
Argument arg(const std::remove_reference_t<P>& item) {
  return {&reinterpret_cast<const char&>(item), &cardOf<std::remove_cvref_t<P>>,
          std::is_lvalue_reference_v<P> && !std::is_const_v<std::remove_reference_t<P>>};
}

namespace detail {

template <class T>
consteval TypeCard makeCard() {
  TypeCard card{.name = typeName<T>()};
  if constexpr (!Known<T>) {
    return card;
  } else {
    card.size = sizeof(T) <= UINT16_MAX ? uint16_t(sizeof(T)) : uint16_t(0);
    if constexpr (std::same_as<T, bool>) {
      card.form = TypeCard::Bool;
    } else if constexpr (std::is_enum_v<T>) {
      card.form = TypeCard::Enum;
      card.isSigned = std::is_signed_v<std::underlying_type_t<T>>;
      card.enumType = &typeid(T);
    } else if constexpr (std::is_integral_v<T>) {
      card.form = TypeCard::Integer;
      card.isSigned = std::is_signed_v<T>;
    } else if constexpr (std::is_floating_point_v<T>) {
      card.form = TypeCard::Floating;
    } else if constexpr (std::same_as<T, std::string>) {
      card.form = TypeCard::Text;
    } else if constexpr (std::same_as<T, std::string_view>) {
      card.form = TypeCard::TextView;
    } else if constexpr (std::same_as<T, const char*>) {
      card.form = TypeCard::CText;
    } else if constexpr (std::same_as<T, Value>) {
      card.form = TypeCard::Dynamic;
    } else if constexpr (isRef<T>) {
      card.form = TypeCard::Reference;
      card.refersTo = typeName<std::remove_cv_t<typename T::Element>>();
    } else if constexpr (std::same_as<T, Vec2> || std::same_as<T, Vec3> || std::same_as<T, Vec4> ||
                         std::same_as<T, Quat>) {
      card.form = TypeCard::Vector;
    } else if constexpr (SharedObject<T>) {
      card.form = TypeCard::Shared;
      card.pack = &packObject<T>;
    } else if constexpr (isList<T>) {
      card.element = &cardOf<typename T::Element>;
      if (card.element->form >= TypeCard::Bool) card.form = TypeCard::List;
    }
    if constexpr (isAction<T> || isOpt<T> || isList<T> || ObjectPointer<T> || std::same_as<T, Values>)
      if (card.form == TypeCard::Other) {
        card.pack = &packOther<T>;
        card.unpack = &unpackOther<T>;
      }
    return card;
  }
}

/// Whether data is enough to make a T from a value.
template <class T>
concept Described = Known<T> && (cardOf<T>.form >= TypeCard::Vector);

/// Whether a value is turned into a T; any other class must already be there, in an object or lent.
template <class T>
concept Made =
    Described<T> ||
    (Known<T> && (isAction<T> || isOpt<T> || isList<T> || ObjectPointer<T> || std::same_as<T, Values>));

template <class T>
Value toValue(const T& item) {
  return packItem(cardOf<T>, &reinterpret_cast<const char&>(item));
}

template <class T>
T* classItem(const Value& value) {
  void* item = itemAs(value, cardOf<T>.name);
  if constexpr (Known<T>)
    if constexpr (Boxable<T>)
      if (auto* box = item ? nullptr : dynamic_cast<Box<T>*>(value.object())) return &box->value;
  return static_cast<T*>(item);
}

template <class T>
T fromValue(const Value& value) {
  if constexpr (Made<T>) {
    T item{};
    if constexpr (Described<T>)
      unpackItem(cardOf<T>, &item, value);
    else
      unpackOther<T>(&item, value);
    return item;
  } else {
    if constexpr (std::is_class_v<T> && std::copy_constructible<T>)
      if (T* item = classItem<T>(value)) return *item;
    if constexpr (std::default_initializable<T>)
      if (value.none()) return T();
    failConversion(value, cardOf<T>.name);
  }
}

template <class A>
class ActionFunction;
template <class... Args>
class ActionFunction<Action<Args...>> : public Function {
 public:
  explicit ActionFunction(Action<Args...> action) : action(std::move(action)) {}
  Value call(const Values& values) override;
  Action<Args...> action;
};

template <class... Args>
Action<Args...> actionOf(const Value& value, Action<Args...>*) {
  if (value.none()) return {};
  if (auto own = value.to<Ref<ActionFunction<Action<Args...>>>>()) return own->action;
  auto function = value.to<Ref<Function>>();
  if (!function) failConversion(value, "a function");
  return {function, [function](Args... args) { function->call({packArgument(arg<Args>(args))...}); }};
}

template <class T>
Value packOther(const void* place) {
  const T& item = *static_cast<const T*>(place);
  if constexpr (isAction<T>) {
    return item ? Value(make<ActionFunction<T>>(item)) : Value();
  } else if constexpr (isOpt<T>) {
    return item ? toValue(*item) : Value();
  } else if constexpr (isList<T>) {
    Values values;
    for (const auto& member : item) values.push_back(toValue(member));
    return values;
  } else if constexpr (ObjectPointer<T>) {
    return item ? toValue(*item) : Value();
  } else {
    return Value(item);
  }
}

template <class T>
void unpackOther(void* place, const Value& value) {
  T& item = *static_cast<T*>(place);
  if constexpr (isAction<T>) {
    item = actionOf(value, &item);
  } else if constexpr (isOpt<T>) {
    item = value.none() ? T() : T(fromValue<typename T::Element>(value));
  } else if constexpr (isList<T>) {
    if (!value.isList()) failConversion(value, "a list");
    T made;
    for (const Value& member : value.items()) made.add(fromValue<typename T::Element>(member));
    item = std::move(made);
  } else if constexpr (ObjectPointer<T>) {
    using Element = std::remove_pointer_t<T>;
    item = fromValue<Ref<Element>>(value).get();
  } else {
    item = value.as<T>();
  }
}

extern template Value packOther<Action<>>(const void* place);
extern template void unpackOther<Action<>>(void* place, const Value& value);

}  // namespace detail

/// The arguments of a call whose parameters are known only at its other end. Keeps what the parameters refer
/// to.
class Arguments {
 public:
  explicit Arguments(const Values& values) : values_(values) {}
  ~Arguments();
  Arguments(const Arguments&) = delete;

  /// The argument for a parameter of type P; missing ones are none.
  template <class P, bool known = detail::Known<std::remove_cvref_t<P>>>
  [[gnu::noinline]] P get(size_t index);

 private:
  struct Kept {
    void* item;
    void (*end)(void* item);
  };
  template <class T>
  T& keep(T item) {
    auto* kept = new T(std::move(item));
    kept_.push_back({kept, [](void* item) { delete static_cast<T*>(item); }});
    return *kept;
  }
  const std::string& keepText(const Value& value);
  const Value& at(size_t index) const;

  const Values& values_;
  std::vector<Kept> kept_;
};

template <class P, bool known>
P Arguments::get(size_t index) {
  using T = std::remove_cvref_t<P>;
  const Value& value = at(index);
  if constexpr (std::same_as<T, std::string_view> || std::same_as<T, const char*>) {
    T text = keepText(value).c_str();
    if constexpr (std::is_reference_v<P>)
      return static_cast<P>(keep(text));
    else
      return text;
  } else if constexpr (!std::is_reference_v<P>) {
    return detail::fromValue<T>(value);
  } else {
    // A reference that was lent is the caller's own variable; otherwise one is made for this call.
    T* item = detail::classItem<T>(value);
    if constexpr (known && detail::Made<T>)
      if (!item) item = &keep(detail::fromValue<T>(value));
    if (!item) detail::failConversion(value, cardOf<T>.name);
    return static_cast<P>(*item);
  }
}

namespace detail {

template <class... Args>
Value ActionFunction<Action<Args...>>::call(const Values& values) {
  Arguments arguments(values);
  [&]<size_t... I>(std::index_sequence<I...>) {
    action(arguments.get<Args>(I)...);
  }(std::index_sequence_for<Args...>{});
  return {};
}

}  // namespace detail
}  // namespace engine
