/*
 * Turns C++ types into constant descriptions that code without templates can follow: kind, size,
 * element and key types, and functions that handle a container through void pointers. `describe`
 * builds them recursively, `member` pairs one with an offset and a name, and `makeClass` joins the
 * members with the bases and with ways to create and cast an object. The macros at the end expand
 * lists of names into these calls; ENGINE_CLASS also defines `classOf` for its class and enlists
 * it during static initialisation.
 */
#pragma once
#include <boost/json/value.hpp>
#include "engine/core/classes.h"
#include "engine/core/dates.h"
#include "engine/core/numbers.h"

// The heavy half of class tables: only for .cpp files with ENGINE_CLASS lines, which stand outside all
// namespaces and above the first use of the class's table in that file:
//
//   ENGINE_CLASS(Game::Item, (Game::Ware), (name, parts, (class_, "class"), (owner, Access::ReadOnly)))
//
// lists the public members that files, animations and copies know. `(member, "name")` gives a
// member another name there, a second text an alias that is accepted when read.
namespace engine {
namespace detail {

// Exact matches only: another type made of floats is described as a Record.
template <class T>
inline constexpr bool isVector =
    std::is_same_v<T, Vec2> || std::is_same_v<T, Vec3> || std::is_same_v<T, Vec4> || std::is_same_v<T, Quat>;

template <class T>
struct ListOps {
  // Readers pass a const address and writers a plain one; casting the const away lets one accessor
  // serve both.
  static List<T>& list(const void* at) { return *static_cast<List<T>*>(const_cast<void*>(at)); }
  static constexpr ContainerOps ops{
      .size = [](const void* at) { return list(at).size(); },
      .clear = [](void* at) { list(at).clear(); },
      .add = [](void* at) -> void* { return &list(at).add(T()); },
      .at = [](void* at, int index) -> void* { return &list(at)[index]; },
      .reserve = [](void* at, int count) { list(at).reserve(count); },
  };
};

template <class K, class V>
struct MapOps {
  static Map<K, V>& map(const void* at) { return *static_cast<Map<K, V>*>(const_cast<void*>(at)); }
  // Answers the place of the value for this key, made when absent. Null means that the map has
  // another sort of key, so whoever reads a map asks by the kind of its key.
  static void* addInteger(void* at, int64_t key) {
    if constexpr (std::is_integral_v<K> || std::is_enum_v<K>)
      return &map(at).ensure(K(key));
    else
      return nullptr;
  }
  static void* addText(void* at, std::string_view key) {
    if constexpr (std::is_same_v<K, std::string>)
      return &map(at).ensure(key);
    else
      return nullptr;
  }
  // There is no plain `add`, since a new element needs its key; `at` goes by position, not by key.
  static constexpr ContainerOps ops{
      .size = [](const void* at) { return map(at).size(); },
      .clear = [](void* at) { map(at).clear(); },
      .at = [](void* at, int index) -> void* { return &map(at).at(index).value; },
      .addInteger = &addInteger,
      .addText = &addText,
      .keyAt = [](const void* at, int index) { return Value(map(at).at(index).key); },
      .reserve = [](void* at, int count) { map(at).reserve(count); },
  };
};

// Treats an Opt as a list of at most one element: `add` replaces what is there, and `at` ignores
// the index and needs a size of 1.
template <class T>
struct OptOps {
  static Opt<T>& opt(const void* at) { return *static_cast<Opt<T>*>(const_cast<void*>(at)); }
  static constexpr ContainerOps ops{
      .size = [](const void* at) { return opt(at) ? 1 : 0; },
      .clear = [](void* at) { opt(at).reset(); },
      .add = [](void* at) -> void* { return &opt(at).emplace(); },
      .at = [](void* at, int) -> void* { return &*opt(at); },
  };
};

/// A record by value can only be emptied.
template <class T>
struct RecordOps {
  static constexpr ContainerOps ops{.clear = [](void* at) {
    // A type that cannot be both copied and made from nothing keeps its content: `clear` exists
    // for it but does nothing.
    if constexpr (std::semiregular<T>) *static_cast<T*>(at) = T();
  }};
};

/// All references look alike, so that one set of functions serves all lists and maps of them.
template <class T>
using Stored = std::conditional_t<isRef<T>, Ref<Object>, T>;

// Declared ahead because typeInfo and describe need each other: List<List<int>> asks for the
// typeInfo of List<int>, and that one for the typeInfo of int.
template <class T>
constexpr TypeInfo describe();

}  // namespace detail

// One constant for each type, so that its address can be stored in members and in the descriptions
// of containers.
template <class T>
inline constexpr TypeInfo typeInfo = detail::describe<T>();

namespace detail {

// The order counts where traits overlap: bool is integral too and must be asked first, and Record
// takes whatever is left. For List<Ref<X>> the element keeps the exact class while the functions
// are those for Ref<Object>. Classes are stored as the function `classOf`, not as its result, so
// the description stays a constant and a class may refer to itself. A record above 65535 bytes
// gets the size 0.
template <class T>
constexpr TypeInfo describe() {
  if constexpr (std::is_same_v<T, bool>)
    return {.kind = TypeKind::Bool, .size = sizeof(T)};
  else if constexpr (std::is_enum_v<T>)
    return {
        .kind = TypeKind::Enum,
        .isSigned = std::is_signed_v<std::underlying_type_t<T>>,
        .size = sizeof(T),
        .enumType = &typeid(T)};
  else if constexpr (std::is_integral_v<T>)
    return {.kind = TypeKind::Integer, .isSigned = std::is_signed_v<T>, .size = sizeof(T)};
  else if constexpr (std::is_floating_point_v<T>)
    return {.kind = TypeKind::Floating, .size = sizeof(T)};
  else if constexpr (std::is_same_v<T, std::string>)
    return {.kind = TypeKind::Text};
  else if constexpr (isVector<T>)
    return {.kind = TypeKind::Vector, .size = sizeof(T)};
  else if constexpr (std::is_same_v<T, Value>)
    return {.kind = TypeKind::Dynamic};
  else if constexpr (std::is_same_v<T, boost::json::value>)
    return {.kind = TypeKind::Json};
  else if constexpr (std::is_same_v<T, DateTime>)
    return {.kind = TypeKind::Date};
  else if constexpr (isRef<T>)
    return {.kind = TypeKind::Reference, .cls = &classOf<typename T::Element>};
  else if constexpr (isList<T>)
    return {.kind = TypeKind::List,
            .element = &typeInfo<typename T::Element>,
            .container = &ListOps<Stored<typename T::Element>>::ops};
  else if constexpr (isMap<T>)
    return {
        .kind = TypeKind::Map,
        .element = &typeInfo<typename T::Element>,
        .key = &typeInfo<typename T::Key>,
        .container = &MapOps<typename T::Key, Stored<typename T::Element>>::ops};
  else if constexpr (isOpt<T>)
    return {.kind = TypeKind::Opt,
            .element = &typeInfo<typename T::Element>,
            .container = &OptOps<typename T::Element>::ops};
  else
    return {
        .kind = TypeKind::Record,
        .size = sizeof(T) <= UINT16_MAX ? uint16_t(sizeof(T)) : uint16_t(0),
        .cls = &classOf<T>,
        .container = &RecordOps<T>::ops};
}

template <class T>
constexpr Member member(ptrdiff_t offset, const char* name, Access access = Access::Write) {
  return {name, nullptr, access, int32_t(offset), &typeInfo<T>};
}
// Chosen when a text follows the member: (class_, "class") arrives as "class_", "class", and the
// C++ name is dropped. With an Access or nothing after it, the overload above keeps the C++ name.
template <class T>
constexpr Member member(ptrdiff_t offset, const char*, const char* name, const char* alias = nullptr) {
  return {name, alias, Access::Write, int32_t(offset), &typeInfo<T>};
}

struct BaseInfo {
  ClassFn cls;
  int32_t offset;
};
// The cast to the base shifts the address by the base's place within Self: a base that lies behind
// 16 bytes of another gives 16. A virtual base does not work here, as finding it takes a living
// object.
template <class Self, class Base>
[[clang::no_sanitize("undefined")]] BaseInfo baseInfo() {
  alignas(Self) static char place[1];  // never a Self: only the distance between the two addresses counts
  auto* self = reinterpret_cast<Self*>(place);
  return {&classOf<Base>, int32_t(reinterpret_cast<char*>(static_cast<Base*>(self)) - place)};
}

ClassInfo makeClass(const char* cppName, const std::type_info& type, std::initializer_list<BaseInfo> bases,
                    std::span<const Member> members, Object* (*create)(), void* (*fromObject)(Object*));

template <class T>
ClassInfo makeClass(
    const char* cppName, std::initializer_list<BaseInfo> bases, std::span<const Member> members) {
  // Both stay null for plain records. `create` is also null for objects without a default
  // constructor, abstract ones among them; what it makes belongs to the caller. `fromObject`
  // answers null for an object of another class.
  Object* (*create)() = nullptr;
  void* (*fromObject)(Object*) = nullptr;
  if constexpr (std::derived_from<T, Object>) {
    if constexpr (std::is_default_constructible_v<T>) create = []() -> Object* { return new T; };
    fromObject = [](Object* object) -> void* { return dynamic_cast<T*>(object); };
  }
  return makeClass(cppName, typeid(T), bases, members, create, fromObject);
}

struct EnlistClass {
  explicit EnlistClass(ClassFn cls);
};

// Only const getters match; others do not compile. A getter that returns const std::string& gives
// std::string, so that the setter below has a value of its own to fill.
template <class M>
struct GetterResult;
template <class R, class C>
struct GetterResult<R (C::*)() const> {
  using Type = std::remove_cvref_t<R>;
};

struct EnlistProperty {
  EnlistProperty(ClassFn cls, Property property);
};
template <class C, auto Get, auto Set>
constexpr Property property(const char* name) {
  using T = typename GetterResult<decltype(Get)>::Type;
  return {
      name, [](const Object& object) { return Value((dynamic_cast<const C&>(object).*Get)()); },
      [](Object& object, const Value& value) {
        // Converted apart from the object, so a value that does not fit answers false and leaves
        // the object as it was. An object of another class makes the dynamic_cast throw.
        T converted{};
        if (!typeInfo<T>.setFromContent(&converted, value)) return false;
        C& self = dynamic_cast<C&>(object);
        // Set is either a field, which is assigned, or a method, which is called.
        if constexpr (std::is_member_object_pointer_v<decltype(Set)>)
          self.*Set = std::move(converted);
        else
          (self.*Set)(std::move(converted));
        return true;
      },
      &typeInfo<T>};
}

template <class C, auto Get>
constexpr Property property(const char* name) {
  using T = typename GetterResult<decltype(Get)>::Type;
  return {name, [](const Object& object) { return Value((dynamic_cast<const C&>(object).*Get)()); }, nullptr,
          &typeInfo<T>};
}

struct EnlistEnum {
  EnlistEnum(const std::type_info& type, std::initializer_list<std::pair<const char*, int64_t>> names);
};

}  // namespace detail
}  // namespace engine

#define ENGINE_JOIN_(a, b) a##b
// The second step is needed because ## joins its operands unexpanded: directly, __COUNTER__ would
// be glued on as a word instead of its number.
#define ENGINE_JOIN(a, b) ENGINE_JOIN_(a, b)

// ENGINE_EACH(M, context, a, b, ...): M(context, a) M(context, b) ..., for up to a thousand items.
#define ENGINE_PARENS ()
// A macro is not expanded again inside its own expansion, so ENGINE_EACH_ cannot call itself.
// These nested calls make the preprocessor scan the text again and again, and a scan can bring out
// the next item.
#define ENGINE_EXPAND(...) ENGINE_EXPAND4(ENGINE_EXPAND4(ENGINE_EXPAND4(ENGINE_EXPAND4(__VA_ARGS__))))
#define ENGINE_EXPAND4(...) ENGINE_EXPAND3(ENGINE_EXPAND3(ENGINE_EXPAND3(ENGINE_EXPAND3(__VA_ARGS__))))
#define ENGINE_EXPAND3(...) ENGINE_EXPAND2(ENGINE_EXPAND2(ENGINE_EXPAND2(ENGINE_EXPAND2(__VA_ARGS__))))
#define ENGINE_EXPAND2(...) ENGINE_EXPAND1(ENGINE_EXPAND1(ENGINE_EXPAND1(ENGINE_EXPAND1(__VA_ARGS__))))
#define ENGINE_EXPAND1(...) __VA_ARGS__
#define ENGINE_EACH(M, C, ...) __VA_OPT__(ENGINE_EXPAND(ENGINE_EACH_(M, C, __VA_ARGS__)))
// ENGINE_AGAIN and its parentheses meet only after this expansion, so the next step waits for
// another scan. For a, b the first scan leaves M(C, a) ENGINE_AGAIN () (M, C, b), and the next
// turns the rest into ENGINE_EACH_(M, C, b). Without further items __VA_OPT__ leaves nothing,
// which ends it.
#define ENGINE_EACH_(M, C, x, ...) M(C, x) __VA_OPT__(ENGINE_AGAIN ENGINE_PARENS(M, C, __VA_ARGS__))
#define ENGINE_AGAIN() ENGINE_EACH_
#define ENGINE_UNPACK(...) __VA_ARGS__

// A member stands alone or in parentheses with more about it.
#define ENGINE_SECOND(a, b, ...) b
#define ENGINE_IS_PACKED_(...) ENGINE_SECOND(__VA_ARGS__, 0, 0)
#define ENGINE_PROBE(...) ~, 1
// ENGINE_PROBE becomes a call only when x brings parentheses: (class_, "class") gives ~, 1, whose
// second item is 1. A bare name stays one item, and the second is the 0 added behind it.
#define ENGINE_IS_PACKED(x) ENGINE_IS_PACKED_(ENGINE_PROBE x)
#define ENGINE_MEMBER(C, x) ENGINE_JOIN(ENGINE_MEMBER_, ENGINE_IS_PACKED(x))(C, x)
// The comma at the end belongs to the item, so that the results can follow each other in an
// initialiser list.
#define ENGINE_MEMBER_0(C, x) ::engine::detail::member<decltype(C::x)>(__builtin_offsetof(C, x), #x),
#define ENGINE_MEMBER_1(C, x) ENGINE_MEMBER_PACKED(C, ENGINE_UNPACK x)
// The extra step lets ENGINE_UNPACK strip the parentheses first; only then do the parts count as
// separate arguments. ENGINE_PROPERTY does the same.
#define ENGINE_MEMBER_PACKED(...) ENGINE_MEMBER_PACKED_(__VA_ARGS__)
#define ENGINE_MEMBER_PACKED_(C, x, ...) \
  ::engine::detail::member<decltype(C::x)>(__builtin_offsetof(C, x), #x, __VA_ARGS__),
#define ENGINE_BASE(C, B) ::engine::detail::baseInfo<C, B>(),
#define ENGINE_PROPERTY(C, pair) ENGINE_PROPERTY_(C, ENGINE_UNPACK pair)
#define ENGINE_PROPERTY_(...) ENGINE_PROPERTY__(__VA_ARGS__)
// (color, setColor) passes both &C::color and &C::setColor; (color) alone picks the overload
// without a setter. Either way the getter's name is the property's name.
#define ENGINE_PROPERTY__(C, get, ...) \
  {&::engine::classOf<C>, ::engine::detail::property<C, &C::get __VA_OPT__(, &C::__VA_ARGS__)>(#get)},
#define ENGINE_ENUM_NAME(E, x) {#x, int64_t(E::x)},

// The empty Member at the end keeps the array from having no elements when the list is empty, and
// the span leaves it out: three members make an array of four and a span of three. The table is a
// static within `classOf`, so it is built at the first call, whichever file's static
// initialisation asks first.
#define ENGINE_CLASS(C, Bases, Members)                                                                \
  template <>                                                                                          \
  const ::engine::ClassInfo& ::engine::classOf<C>() {                                                  \
    using Self [[maybe_unused]] = C;                                                                   \
    static constexpr ::engine::Member members[] = {                                                    \
        ENGINE_EACH(ENGINE_MEMBER, Self, ENGINE_UNPACK Members){}};                                    \
    static const ::engine::ClassInfo info = ::engine::detail::makeClass<C>(                            \
        #C, {ENGINE_EACH(ENGINE_BASE, Self, ENGINE_UNPACK Bases)}, {members, std::size(members) - 1}); \
    return info;                                                                                       \
  }                                                                                                    \
  static const ::engine::detail::EnlistClass ENGINE_JOIN(enlistedClass, __COUNTER__)(&::engine::classOf<C>);

/// Members behind a getter and a setter: ENGINE_PROPERTIES(Image, ((color, setColor), (sprite, setSprite))).
/// A field may stand in the setter's place. One without either can only be read.
#define ENGINE_PROPERTIES(C, Pairs)                          \
  static const ::engine::detail::EnlistProperty ENGINE_JOIN( \
      enlistedProperties, __COUNTER__)[] = {ENGINE_EACH(ENGINE_PROPERTY, C, ENGINE_UNPACK Pairs)};

/// Names the values of an enum for `nameOf`, files and scripts: ENGINE_ENUM(Game::Job, (Knight, Mage))
#define ENGINE_ENUM(E, Names)                                                       \
  static const ::engine::detail::EnlistEnum ENGINE_JOIN(enlistedEnum, __COUNTER__)( \
      typeid(E), {ENGINE_EACH(ENGINE_ENUM_NAME, E, ENGINE_UNPACK Names)});
