#pragma once
#include "engine/core/action.h"
#include "engine/core/classes.h"
#include "engine/core/log.h"
#include "engine/core/value.h"
#include "engine/loop/task.h"

// Arguments and results of C++ methods as values, and back. Types may be declared only: a header that a file
// does not include must not decide whether it compiles with patch points.
namespace engine {

/// Something callable that travels as a value: a function of a script, or an action of the game.
class Function : public Object {
 public:
  virtual Value call(const Values& arguments) = 0;
};

struct LentAccess {
  Value (*read)(const void* item) = nullptr;
  void (*write)(void* item, const Value& value) = nullptr;
};

/// A C++ object that is no value, such as the argument of a message handler, or a variable that a method may
/// change. Scripts can pass it on, read and write it until the call that lent it ends.
class Lent : public Object {
 public:
  static Value lend(const void* item, std::string_view type, LentAccess access = {});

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

  void* as(std::string_view type) const;
  std::string_view type() const { return type_; }
  Value read() const;
  void write(const Value& value);

 private:
  void* item() const;
  void* item_ = nullptr;
  std::string_view type_;
  LentAccess access_;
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
  template <class T>
  static Ref<T> make(Object* object, void* target) {
    Ref<T> ref;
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
concept Movable = Known<T> && !std::derived_from<T, Object> && std::move_constructible<T>;
template <class T>
inline constexpr bool isAction = false;
template <class... Args>
inline constexpr bool isAction<Action<Args...>> = true;
/// What a script sees as a value of its own, not as an object of C++.
template <class T>
concept Plain = Known<T> && std::is_constructible_v<Value, const T&> && (!Boxable<T> || isRef<T>);

[[noreturn]] void failConversion(const Value& value, std::string_view wanted);
/// The object, or the thing lent, that a value stands for as this class; null when it is none.
void* itemAs(const Value& value, std::string_view cppName);
/// The same for an object alone; none and gone objects are null, anything else of another class throws.
void* objectOrNone(const Value& value, std::string_view cppName);
const Values& itemsOf(const Value& value);
int64_t enumNumber(const Value& value, const std::type_info& type);

template <class T>
Value toValue(const T& item);
template <class T>
T fromValue(const Value& value);
/// P is the declared type of a parameter; of one that is only declared itself, nothing is known.
template <class P, bool known>
Value packArgument(const void* item);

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
  return {function, [function](Args... args) {
            function->call({packArgument<Args, Known<std::remove_cvref_t<Args>>>(
                &reinterpret_cast<const char&>(args))...});
          }};
}

template <class T>
void writeLent(void* item, const Value& value) {
  *static_cast<T*>(item) = fromValue<T>(value);
}
template <class T>
Value readLent(const void* item) {
  return toValue(*static_cast<const T*>(item));
}

template <class T>
[[gnu::noinline]] Value toValue(const T& item) {
  if constexpr (SharedObject<T>)
    return Value(Ref<Object>(const_cast<T*>(&item)));
  else if constexpr (isAction<T>)
    return item ? Value(make<ActionFunction<T>>(item)) : Value();
  else if constexpr (std::is_pointer_v<T> && SharedObject<std::remove_cv_t<std::remove_pointer_t<T>>>)
    return item ? toValue(*item) : Value();
  else if constexpr (std::is_constructible_v<Value, const T&>)
    return Value(item);
  else
    return Lent::lend(&item, typeName<T>());
}

template <class T>
[[gnu::noinline]] T fromValue(const Value& value) {
  if constexpr (std::same_as<T, Value>) {
    return value;
  } else if constexpr (std::is_enum_v<T>) {
    return T(enumNumber(value, typeid(T)));
  } else if constexpr (isRef<T>) {
    using Element = std::remove_cv_t<typename T::Element>;
    if (void* target = objectOrNone(value, typeName<Element>()))
      return RefAccess::make<typename T::Element>(value.object(), target);
    return T();
  } else if constexpr (isList<T>) {
    T list;
    for (const Value& item : itemsOf(value)) list.add(fromValue<typename T::Element>(item));
    return list;
  } else if constexpr (isOpt<T>) {
    return value.none() ? T() : T(fromValue<typename T::Element>(value));
  } else if constexpr (isAction<T>) {
    return actionOf(value, static_cast<T*>(nullptr));
  } else if constexpr (std::is_pointer_v<T> && SharedObject<std::remove_cv_t<std::remove_pointer_t<T>>>) {
    return fromValue<Ref<std::remove_pointer_t<T>>>(value).get();
  } else if constexpr (requires(T vector) {
                         vector.length();
                         { vector[0] } -> std::same_as<float&>;
                       }) {
    if (!value.isList()) return value.as<T>();
    T vector{};
    const Values& parts = value.items();
    for (int i = 0; i < int(parts.size()) && i < int(vector.length()); ++i)
      vector[i] = parts[size_t(i)].template as<float>();
    return vector;
  } else if constexpr (std::copy_constructible<T> && !std::is_pointer_v<T>) {
    if constexpr (std::is_class_v<T>)
      if (void* item = itemAs(value, typeName<T>())) return *static_cast<T*>(item);
    return value.as<T>();
  } else {
    if constexpr (std::default_initializable<T>)
      if (value.none()) return T();
    failConversion(value, typeName<T>());
  }
}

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
  const Value& at(size_t index) const;

  const Values& values_;
  std::vector<Kept> kept_;
};

template <class P, bool known>
P Arguments::get(size_t index) {
  using T = std::remove_cvref_t<P>;
  const Value& value = at(index);
  if constexpr (std::same_as<T, std::string_view> || std::same_as<T, const char*>) {
    T text = keep(value.as<std::string>()).c_str();
    return static_cast<P>(keep(text));
  } else if constexpr (!std::is_reference_v<P>) {
    return detail::fromValue<T>(value);
  } else {
    void* item = detail::itemAs(value, typeName<T>());
    if constexpr (known && detail::Movable<T>) {
      if (!item) item = &keep(detail::fromValue<T>(value));
    }
    if (!item) detail::failConversion(value, typeName<T>());
    return static_cast<P>(*static_cast<T*>(item));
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

/// An argument on its way to a replacement, made into a value only when there is one.
struct Argument {
  const void* item;
  Value (*pack)(const void* item);
};

namespace detail {

template <class P, bool known>
Value packArgument(const void* item) {
  using T = std::remove_cvref_t<P>;
  constexpr bool changeable = std::is_lvalue_reference_v<P> && !std::is_const_v<std::remove_reference_t<P>>;
  if constexpr (!known)
    return Lent::lend(item, typeName<T>());
  else if constexpr (SharedObject<T>)
    return toValue(*static_cast<const T*>(item));
  else if constexpr (changeable && std::is_copy_assignable_v<T> && Plain<T>)
    return Lent::lend(item, typeName<T>(), {&readLent<T>, &writeLent<T>});
  else if constexpr (changeable)
    return Lent::lend(item, typeName<T>());
  else
    return toValue(*static_cast<const T*>(item));
}

}  // namespace detail

// The common ones are made once.
namespace detail {
#define ENGINE_COMMON(Kind, T)                      \
  Kind template T fromValue<T>(const Value& value); \
  Kind template Value toValue<T>(const T& item);
#define ENGINE_COMMON_TYPES(Kind)        \
  ENGINE_COMMON(Kind, bool)              \
  ENGINE_COMMON(Kind, int)               \
  ENGINE_COMMON(Kind, int64_t)           \
  ENGINE_COMMON(Kind, float)             \
  ENGINE_COMMON(Kind, double)            \
  ENGINE_COMMON(Kind, std::string)       \
  ENGINE_COMMON(Kind, List<int>)         \
  ENGINE_COMMON(Kind, List<std::string>) \
  ENGINE_COMMON(Kind, Action<>)
ENGINE_COMMON_TYPES(extern)
}  // namespace detail

/// P is the declared type of the parameter.
template <class P, bool known = detail::Known<std::remove_cvref_t<P>>>
Argument arg(const std::remove_reference_t<P>& item) {
  return {&reinterpret_cast<const char&>(item), &detail::packArgument<P, known>};
}

}  // namespace engine
