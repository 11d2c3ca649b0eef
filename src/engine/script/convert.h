#pragma once
#include <array>
#include "engine/core/action.h"
#include "engine/core/classes.h"
#include "engine/core/log.h"
#include "engine/core/numbers.h"
#include "engine/core/signal.h"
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

  Closure* closure = nullptr;  ///< of the actions that call it, so that they compare equal
};

/// What a method answers to scripts as several results.
struct Results : Object {
  explicit Results(Values values) : values(std::move(values)) {}
  const Values values;
};
/// A record that names its members in a tuple `results`: scripts get them one after another.
template <class T>
concept SeveralResults = requires { T::results; };

class Arguments;

/// How a C++ type looks to scripts.
struct TypeCard {
  enum Form : uint8_t {
    Other,   // a record, or something that scripts can only pass on
    Shared,  // an object itself, not a reference to it
    TextView,
    CText,
    Pointer,
    Optional,
    List,
    Set,
    Map,
    Signal,
    Query,  // a std::function that answers a value
    Action,
    Weak,
    Vector,
    Bool,  // from here on the plain ones: their size says all that containers must know
    Integer,
    Enum,
    Floating,
    Text,
    Dynamic,  // a Value
    Reference,
  };
  using Run = void (*)();

  Form form = Other;
  bool isSigned = false;
  bool toConstant = false;                  // of a pointer
  bool writable = false;                    // `unpackItem` can put a value into it
  bool trivial = false;                     // its bytes can be copied
  uint32_t size = 0;                        // 0 when the type is only declared
  uint32_t entrySize = 0, valueOffset = 0;  // of a map or set
  std::string_view name = {};               // "Kiv::Models::Item"
  std::string_view refersTo = {};
  const TypeCard* element = nullptr;
  const TypeCard* key = nullptr;
  const std::type_info* type = nullptr;
  Value (*pack)(const void* item) = nullptr;
  void (*unpack)(void* item, const Value& value) = nullptr;
  const void* (*content)(const void* optional) = nullptr;
  void (*call)(const ActionBase& action, Arguments& arguments) = nullptr;
  Run (*toFunction)() = nullptr;  // what an action runs that stands for a Function

  constexpr bool plain() const { return form >= Bool; }
};

/// An argument on its way to a script, made into a value only when there is one that takes it.
struct Argument {
  enum Kind : uint8_t { Copy, Constant, Changeable };
  const void* item;
  const TypeCard* card;
  Kind kind;
};

/// What is lent to scripts while a scope is in use (variable.h) ends with the scope.
class LentScope {
 public:
  LentScope() = default;
  ~LentScope();
  LentScope(const LentScope&) = delete;

  /// True for as long as the scope that is in use now lasts; null when there is none.
  static std::shared_ptr<const bool> current();

  class Use {
   public:
    explicit Use(LentScope& scope);
    ~Use();

   private:
    LentScope* outer_;
  };

 private:
  std::shared_ptr<bool> open_;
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

[[noreturn]] void failConversion(const Value& value, std::string_view wanted);
/// The object, or the thing lent, that a value stands for as this class; null when it is none.
void* itemAs(const Value& value, const TypeCard& card);
/// The same, else one that is made from the value and lives as long as `made`.
void* itemFrom(const Value& value, const TypeCard& card, Value& made);

Value packItem(const TypeCard& card, const void* item);
void unpackItem(const TypeCard& card, void* item, const Value& value);
Value packArgument(const Argument& argument);
Value callFunction(const Ref<Function>& function, std::initializer_list<Argument> arguments);
void callFunction(const ActionBase& action, std::initializer_list<Argument> arguments);
Ref<Function> functionFrom(const Value& value);
/// A function of the game in the hands of a script.
Value makeFunction(std::function<Value(Arguments&)> call);

template <class T>
consteval TypeCard makeCard();
template <class T>
T fromValue(const Value& value);

}  // namespace detail

template <class T, bool known = detail::Known<T>>
inline constexpr TypeCard cardOf = detail::makeCard<T>();

/// P is the declared type of the parameter.
template <class P>
Argument arg(const std::remove_reference_t<P>& item) {
  constexpr auto kind =
      std::is_const_v<std::remove_reference_t<P>> ? Argument::Constant
      : std::is_lvalue_reference_v<P>
          ? Argument::Changeable
          : Argument::Copy;
  return {&reinterpret_cast<const char&>(item), &cardOf<std::remove_cvref_t<P>>, kind};
}

/// The arguments of a call whose parameters are known only at its other end. Keeps what the parameters refer
/// to.
class Arguments {
 public:
  /// What the game itself passed may be null or gone; what a script thought up may not.
  enum class From : uint8_t { Script, Game };

  explicit Arguments(const Values& values, From from = From::Script) : values_(values), from_(from) {}
  ~Arguments();
  Arguments(const Arguments&) = delete;

  /// The argument for a parameter of type P; missing ones are none.
  template <class P, bool known = detail::Known<std::remove_cvref_t<P>>>
  [[gnu::noinline]] P get(size_t index);

  /// What stands in the variables that were made for parameters that a method may change.
  Values outValues() const;

 private:
  struct Kept {
    void* item;
    void (*end)(void* item);
    const TypeCard* out;
  };
  template <class T>
  static void end(void* item) {
    delete static_cast<T*>(item);
  }
  /// Takes over a new variable and fills it.
  void* fill(void* item, void (*end)(void*), const TypeCard& card, const Value& value, bool out);
  void* keep(void* item, void (*end)(void*));
  const std::string& keepText(const Value& value);
  /// What was lent, when it is of this type.
  void* lent(const Value& value, const TypeCard& card, bool changes) const;
  void* record(const Value& value, const TypeCard& card);
  bool passesNull(const Value& value) const { return from_ == From::Game && value.none(); }
  const Value& at(size_t index) const;

  const Values& values_;
  From from_;
  std::vector<Kept> kept_;
  Values made_;
};

namespace detail {

// Types that need code of their own

template <class T>
inline constexpr bool isStdVector = false;
template <Known T>
  requires(!std::same_as<T, bool>)
inline constexpr bool isStdVector<std::vector<T>> = true;

template <class T>
Value packObject(const void* item) {
  return Value(Ref<Object>(const_cast<T*>(static_cast<const T*>(item))));
}

template <class T>
const void* contentOf(const void* optional) {
  const T& item = *static_cast<const T*>(optional);
  return item ? __builtin_addressof(*item) : nullptr;
}

template <class T>
T containerFrom(const Value& value) {
  if constexpr (isOpt<T>) {
    return value.none() ? T() : T(fromValue<typename T::Element>(value));
  } else if constexpr (isStdVector<T>) {
    return std::move(containerFrom<List<typename T::value_type>>(value).items());
  } else {
    if (!value.isList()) failConversion(value, "a list");
    T made;
    for (const Value& member : value.items()) made.add(fromValue<typename T::Element>(member));
    return made;
  }
}

template <class T>
void unpackContainer(void* item, const Value& value) {
  *static_cast<T*>(item) = containerFrom<T>(value);
}

template <class T, size_t Size>
Value packArray(const void* array) {
  Values values;
  for (const T& member : *static_cast<const std::array<T, Size>*>(array))
    values.push_back(packItem(cardOf<T>, &member));
  return values;
}
template <class T, size_t Size>
void unpackArray(void* array, const Value& value) {
  if (value.items().size() != Size) failConversion(value, "a list of " + std::to_string(Size));
  for (size_t i = 0; i < Size; ++i)
    unpackItem(cardOf<T>, &(*static_cast<std::array<T, Size>*>(array))[i], value.items()[i]);
}

template <class Indices, class... Args>
struct Callback;
template <size_t... I, class... Args>
struct Callback<std::index_sequence<I...>, Args...> {
  static void call(const ActionBase& action, Arguments& arguments) {
    static_cast<const Action<Args...>&>(action)(arguments.get<Args>(I)...);
  }
  static void run(const Action<Args...>& action, Args... args) { callFunction(action, {arg<Args>(args)...}); }
  static TypeCard::Run toFunction() { return reinterpret_cast<TypeCard::Run>(&run); }
};

template <class Indices, class Result, class... Args>
struct Query;
template <size_t... I, class Result, class... Args>
struct Query<std::index_sequence<I...>, Result, Args...> {
  using Held = std::function<Result(Args...)>;

  static Value pack(const void* item) {
    const Held& query = *static_cast<const Held*>(item);
    if (!query) return {};
    return makeFunction([query](Arguments& arguments) {
      Result result = query(arguments.get<Args>(I)...);
      return packItem(cardOf<Result>, &result);
    });
  }
  static void unpack(void* item, const Value& value) {
    *static_cast<Held*>(item) = [function = functionFrom(value)](Args... args) {
      return fromValue<Result>(callFunction(function, {arg<Args>(args)...}));
    };
  }
};

// Each `describeAs` fills in the card of one kind of type.

template <class T>
consteval void describeAs(TypeCard& card, T*) {
  card.type = &typeid(T);
  if constexpr (SharedObject<T>) {
    card.form = TypeCard::Shared;
    card.pack = &packObject<T>;
  } else if constexpr (requires { &T::asValue; }) {
    card.pack = &T::asValue;
  } else {
    card.trivial = std::is_trivially_copyable_v<T> && std::is_class_v<T>;
  }
}

template <class T>
consteval void describeAs(TypeCard& card, Ref<T>*) {
  card.form = TypeCard::Reference;
  card.refersTo = typeName<std::remove_cv_t<T>>();
}

template <class T>
consteval void describeAs(TypeCard& card, Weak<T>*) {
  card.form = TypeCard::Weak;
  card.refersTo = typeName<std::remove_cv_t<T>>();
}

template <class... Args>
consteval void describeCallback(TypeCard& card, TypeCard::Form form) {
  if constexpr (((std::is_reference_v<Args> || Known<Args>)&&...)) {
    card.form = form;
    card.call = &Callback<std::index_sequence_for<Args...>, Args...>::call;
    card.toFunction = &Callback<std::index_sequence_for<Args...>, Args...>::toFunction;
  }
}
template <class... Args>
consteval void describeAs(TypeCard& card, Action<Args...>*) {
  describeCallback<Args...>(card, TypeCard::Action);
}
template <class... Args>
consteval void describeAs(TypeCard& card, Signal<Args...>*) {
  describeCallback<Args...>(card, TypeCard::Signal);
}

template <class Result, class... Args>
  requires(Known<Result> && !std::is_reference_v<Result> && ((std::is_reference_v<Args> || Known<Args>)&&...))
consteval void describeAs(TypeCard& card, std::function<Result(Args...)>*) {
  if constexpr (cardOf<Result>.writable) {
    card.form = TypeCard::Query;
    card.pack = &Query<std::index_sequence_for<Args...>, Result, Args...>::pack;
    card.unpack = &Query<std::index_sequence_for<Args...>, Result, Args...>::unpack;
  }
}

template <class T>
consteval void describeAs(TypeCard& card, Opt<T>*) {
  using Element = std::remove_cvref_t<T>;
  card.form = TypeCard::Optional;
  card.element = &cardOf<Element>;
  card.content = &contentOf<Opt<T>>;
  if constexpr (std::same_as<T, Element> && cardOf<Element>.writable) card.unpack = &unpackContainer<Opt<T>>;
}

template <class T>
consteval void describeAs(TypeCard& card, List<T>*) {
  card.form = TypeCard::List;
  card.element = &cardOf<T>;
  card.writable = cardOf<T>.plain();
  if constexpr (cardOf<T>.writable && !cardOf<T>.plain()) card.unpack = &unpackContainer<List<T>>;
}

template <class T>
  requires(!std::same_as<T, bool>)
consteval void describeAs(TypeCard& card, std::vector<T>*) {
  card.form = TypeCard::List;
  card.element = &cardOf<std::remove_cv_t<T>>;
  card.writable = card.element->plain();
}

template <class K, class V>
  requires(Known<K> && Known<V>)
consteval void describeAs(TypeCard& card, Map<K, V>*) {
  using Entry = typename Map<K, V>::Entry;
  card.form = TypeCard::Map;
  card.key = &cardOf<K>;
  card.element = &cardOf<V>;
  card.entrySize = sizeof(Entry);
  card.valueOffset = __builtin_offsetof(Entry, value);
  bool number = card.key->form == TypeCard::Integer || card.key->form == TypeCard::Enum;
  bool commonKey = card.key->form == TypeCard::Text || (number && card.key->isSigned && sizeof(K) >= 4);
  card.writable =
      commonKey &&
      (cardOf<V>.plain() || cardOf<V>.form == TypeCard::Action ||
       (cardOf<V>.form == TypeCard::List && cardOf<V>.writable));
}

template <Known T>
consteval void describeAs(TypeCard& card, Set<T>*) {
  card.form = TypeCard::Set;
  card.key = &cardOf<T>;
  card.entrySize = sizeof(T) + alignof(T);  // an empty value stands behind each key
  if constexpr (cardOf<T>.writable) card.unpack = &unpackContainer<Set<T>>;
}

template <Known T, size_t Size>
  requires(cardOf<T>.plain())
consteval void describeAs(TypeCard& card, std::array<T, Size>*) {
  card.pack = &packArray<T, Size>;
  card.unpack = &unpackArray<T, Size>;
}

template <class T>
consteval TypeCard makeCard() {
  TypeCard card{.name = typeName<T>()};
  if constexpr (Known<T>) {
    card.size = sizeof(T);
    if constexpr (std::same_as<T, bool>) {
      card.form = TypeCard::Bool;
    } else if constexpr (std::is_enum_v<T>) {
      card.form = TypeCard::Enum;
      card.isSigned = std::is_signed_v<std::underlying_type_t<T>>;
      card.type = &typeid(T);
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
    } else if constexpr (std::same_as<T, Vec2> || std::same_as<T, Vec3> || std::same_as<T, Vec4> ||
                         std::same_as<T, Quat>) {
      card.form = TypeCard::Vector;
    } else if constexpr (std::is_pointer_v<T> && std::is_object_v<std::remove_pointer_t<T>>) {
      card.form = TypeCard::Pointer;
      card.element = &cardOf<std::remove_cv_t<std::remove_pointer_t<T>>>;
      card.toConstant = std::is_const_v<std::remove_pointer_t<T>>;
    } else if constexpr (std::is_class_v<T>) {
      describeAs(card, static_cast<T*>(nullptr));
    }
    card.writable = card.writable || card.unpack || card.form >= TypeCard::Action;
  }
  return card;
}

template <class T>
Value toValue(const T& item) {
  return packItem(cardOf<T>, &reinterpret_cast<const char&>(item));
}

/// Lists and optionals of records are made by copying. Only where a parameter asks for it: a field's type
/// must compile whatever it holds.
template <class T>
concept CopiedContainer = ((isList<T> || isOpt<T>)&&Known<typename T::Element>) || isStdVector<T>;

template <SeveralResults T>
T resultsFrom(const Value& value) {
  auto results = value.to<Ref<Results>>();
  const Values& values = results ? results->values : value.items();
  if (values.size() != std::tuple_size_v<decltype(T::results)>) failConversion(value, cardOf<T>.name);
  T made;
  size_t next = 0;
  auto take = [&]<class M>(M T::*member) { made.*member = fromValue<M>(values[next++]); };
  std::apply([&](auto... members) { (take(members), ...); }, T::results);
  return made;
}

/// What waits for a task that a script has started, or has its answer at once.
template <class T>
Task<T> awaited(Value answer) {
  if (auto started = answer.to<Ref<StartedTask>>()) {
    struct EndTogether {
      TaskHandle handle;
      ~EndTogether() { handle.stop(); }
    } end{started->handle};
    co_await started->handle;
    if (auto error = std::exchange(started->error, nullptr)) std::rethrow_exception(error);
    answer = started->result;
  }
  if constexpr (!std::is_void_v<T>) co_return fromValue<T>(answer);
}

extern template Task<> awaited<void>(Value answer);

template <class T>
T fromValue(const Value& value) {
  if constexpr (isTask<T>) {
    auto* own = static_cast<T*>(itemAs(value, cardOf<T>));  // the game's, on its way through a replacement
    if (own && *own) return std::move(*own);
    if (!value.to<Ref<StartedTask>>()) failConversion(value, "a task");
    return awaited<typename T::Result>(value);
  } else if constexpr (SeveralResults<T>) {
    return resultsFrom<T>(value);
  } else if constexpr (cardOf<T>.writable) {
    T item{};
    unpackItem(cardOf<T>, &item, value);
    return item;
  } else if constexpr (CopiedContainer<T>) {
    return containerFrom<T>(value);
  } else if constexpr (cardOf<T>.form == TypeCard::Pointer) {
    void* item = itemAs(value, *cardOf<T>.element);
    if (!item && !value.none()) failConversion(value, cardOf<T>.name);
    return static_cast<T>(item);
  } else {
    if constexpr (std::default_initializable<T>)
      if (value.none()) return T();
    if constexpr (std::copy_constructible<T>) {
      Value made;
      if (void* item = itemFrom(value, cardOf<T>, made)) return *static_cast<T*>(item);
    } else if constexpr (std::move_constructible<T>) {  // as with a task, the game's own moves on
      if (void* item = itemAs(value, cardOf<T>)) return std::move(*static_cast<T*>(item));
    }
    failConversion(value, cardOf<T>.name);
  }
}

}  // namespace detail

template <class P, bool known>
P Arguments::get(size_t index) {
  using T = std::remove_cvref_t<P>;
  const Value& value = at(index);
  if constexpr (std::same_as<T, std::string_view> && !std::is_reference_v<P>) {
    return keepText(value);
  } else if constexpr (std::same_as<T, const char*> && !std::is_reference_v<P>) {
    return passesNull(value) ? nullptr : keepText(value).c_str();
  } else if constexpr (std::is_pointer_v<P>) {
    if (passesNull(value)) return nullptr;
    if constexpr (cardOf<T>.form == TypeCard::Pointer)
      return __builtin_addressof(get<std::remove_pointer_t<T>&>(index));
    else
      return *static_cast<T*>(record(value, cardOf<T>));
  } else if constexpr (!std::is_reference_v<P>) {
    return detail::fromValue<T>(value);
  } else {
    // A reference that was lent is the caller's own variable; otherwise one is made for this call.
    constexpr bool changes = std::is_lvalue_reference_v<P> && !std::is_const_v<std::remove_reference_t<P>>;
    void* item = lent(value, cardOf<T>, changes);
    if constexpr (std::same_as<T, std::string_view>) {
      if (!item) item = keep(new T(keepText(value)), &end<T>);
    } else if constexpr (cardOf<T>.writable) {
      if (!item) item = fill(new T{}, &end<T>, cardOf<T>, value, changes);
    } else if constexpr (known && detail::CopiedContainer<T>) {
      if (!item) item = keep(new T(detail::containerFrom<T>(value)), &end<T>);
    } else {
      if (!item) item = record(value, cardOf<T>);
    }
    return static_cast<P>(*static_cast<T*>(item));
  }
}

}  // namespace engine
