#pragma once
#include <concepts>
#include <cstdint>
#include <functional>
#include <map>
#include <type_traits>
#include <typeinfo>
#include <utility>
#include <vector>
#include "engine/core/failure.h"

namespace engine {

class Object;

/// Outlives its object for as long as weak references exist.
struct WeakBlock {
  Object* object;
  uint32_t count = 1;  // the object's own share
};

/// Base of everything that is shared by reference. The counts live in the object, so references and
/// callbacks to `this` work from the constructor on. Objects belong to the main thread.
///
/// An object can be *gone* before its memory is: references to it then test false and throw when used.
class Object {
 public:
  Object() {
    ++alive_;
    if (tracking_) [[unlikely]]
      track();
  }
  Object(const Object&) : Object() {}
  Object& operator=(const Object&) { return *this; }
  virtual ~Object();
  static void* operator new(size_t size);
  static void operator delete(void* place);

  bool isGone() const { return (flags_ & (Gone | Asks)) && ((flags_ & Gone) || gone()); }

  /// How many objects exist; with tracking on, how many of each class.
  static int alive() { return alive_; }
  static void trackObjects(bool on);
  static std::map<std::string, int> living();

 protected:
  /// Ends the object's tasks too.
  void markGone();
  /// A class that overrides `gone` says so in its constructor; all others are spared the virtual call.
  void askWhetherGone() { flags_ |= Asks; }
  virtual bool gone() const { return false; }

 private:
  friend class RefBase;
  friend class WeakBase;
  friend struct ObjectAccess;
  enum Flag : uint32_t { Gone = 1, Asks = 2, OwnsTasks = 4, ReadOnly = 8, Given = 16 };

  void lastReference();
  void track();

  uint32_t strong_ = 1;  // the maker's
  uint32_t flags_ = 0;
  WeakBlock* weak_ = nullptr;

  static inline int alive_ = 0;
  static inline bool tracking_ = false;
  /// The memory of objects that are being made, one within the making of another.
  static inline auto& unfinished_ = *new std::vector<void*>;  // still there when the program ends
};

/// For the task loop and the scripts alone. Tasks of an owner end before its destructor runs.
struct ObjectAccess {
  static void ownsTasks(Object& object) { object.flags_ |= Object::OwnsTasks; }
  static void markGone(Object& object) { object.markGone(); }
  /// Gives a new object away: from now on it lives as long as somebody refers to it.
  static void release(Object& object) {
    --object.strong_;
    object.flags_ |= Object::Given;
    Object::unfinished_.pop_back();
  }
  /// False for one on the stack or inside of another: it ends whoever refers to it.
  static bool canBeKept(const Object& object);
  static void markReadOnly(Object& object) { object.flags_ |= Object::ReadOnly; }
  static bool isReadOnly(const Object& object) { return object.flags_ & Object::ReadOnly; }
  static inline void (*endTasks)(Object&) = nullptr;
};

/// What all references share; templates above it stay thin.
class RefBase {
 public:
  explicit operator bool() const { return object_ && !object_->isGone(); }
  /// The object itself, gone or not.
  Object* object() const { return object_; }
  /// Whether nobody else shares the object.
  bool isLast() const { return object_ && object_->strong_ == 1; }

 protected:
  friend struct RefAccess;
  RefBase() = default;
  RefBase(Object* object, void* target) : object_(object), target_(target) { keep(); }
  RefBase(const RefBase& other) : object_(other.object_), target_(other.target_) { keep(); }
  RefBase(RefBase&& other) noexcept
      : object_(std::exchange(other.object_, nullptr)), target_(std::exchange(other.target_, nullptr)) {}
  RefBase& operator=(const RefBase& other) {
    RefBase copy(other);
    swap(copy);
    return *this;
  }
  RefBase& operator=(RefBase&& other) noexcept {
    RefBase taken(std::move(other));
    swap(taken);
    return *this;
  }
  ~RefBase() {
    if (object_ && --object_->strong_ == 0) [[unlikely]]
      object_->lastReference();
  }
  void keep() const {
    if (object_) ++object_->strong_;
  }
  void swap(RefBase& other) noexcept {
    std::swap(object_, other.object_);
    std::swap(target_, other.target_);
  }

  Object* object_ = nullptr;
  void* target_ = nullptr;  // the same object as its own class or interface
};

template <class T>
class Weak;

/// Shares ownership of a T. None and gone objects test false; using them throws.
template <class T>
class Ref : public RefBase {
 public:
  using Element = T;

  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* target) : RefBase(objectOf(target), plain(target)) {}
  template <class U>
    requires(std::is_convertible_v<U*, T*> && !std::is_same_v<U, T>)
  Ref(const Ref<U>& other) : RefBase(other.object(), plain(static_cast<T*>(other.raw()))) {}

  [[gnu::always_inline]] T* operator->() const {
    if (!*this) [[unlikely]]
      fail("using none", typeName<T>());
    return raw();
  }
  T& operator*() const { return *operator->(); }
  /// The pointer, or null when the object is none or gone.
  T* get() const { return *this ? raw() : nullptr; }
  /// The pointer, also of a gone object.
  T* raw() const { return static_cast<T*>(target_); }

  template <class U>
  bool is() const {
    return bool(to<U>());
  }
  /// The same object as a U, or none.
  template <class U>
  Ref<U> to() const {
    return dynamic_cast<U*>(get());
  }
  template <class U>
  Ref<U> as() const {
    auto other = to<U>();
    if (!other && *this) fail("is not of this class", typeName<U>());
    return other;
  }

  friend bool operator==(const Ref& a, std::nullptr_t) { return !a; }
  template <class U>
  friend bool operator==(const Ref& a, const Ref<U>& b) {
    return a ? b && a.object() == b.object() : !b;
  }
  template <class U>
    requires std::is_convertible_v<U*, const T*>
  friend bool operator==(const Ref& a, U* b) {
    return a.get() == static_cast<const T*>(b);
  }

 private:
  static void* plain(const T* target) { return const_cast<void*>(static_cast<const void*>(target)); }
  static Object* objectOf(T* target) {
    if constexpr (std::is_convertible_v<T*, const Object*>)
      return const_cast<Object*>(static_cast<const Object*>(target));
    else
      return dynamic_cast<Object*>(target);  // an interface
  }
};

template <class T, class... Args>
Ref<T> make(Args&&... args) {
  T* object = new T(std::forward<Args>(args)...);
  Ref<T> ref(object);
  ObjectAccess::release(*object);
  return ref;
}

/// What all weak references share.
class WeakBase {
 public:
  explicit operator bool() const { return block_ && block_->object && !block_->object->isGone(); }
  Object* object() const { return *this ? block_->object : nullptr; }
  /// True when it once referred to something, gone or not.
  bool wasSet() const { return block_; }
  /// The address of the object, gone or not; null once its memory is freed.
  const Object* identity() const { return block_ ? block_->object : nullptr; }

 protected:
  WeakBase() = default;
  WeakBase(Object* object, void* target);
  WeakBase(const WeakBase& other) : block_(other.block_), target_(other.target_) {
    if (block_) ++block_->count;
  }
  WeakBase(WeakBase&& other) noexcept
      : block_(std::exchange(other.block_, nullptr)), target_(std::exchange(other.target_, nullptr)) {}
  WeakBase& operator=(const WeakBase& other) {
    WeakBase copy(other);
    swap(copy);
    return *this;
  }
  WeakBase& operator=(WeakBase&& other) noexcept {
    WeakBase taken(std::move(other));
    swap(taken);
    return *this;
  }
  ~WeakBase() {
    if (block_ && --block_->count == 0) delete block_;
  }
  void swap(WeakBase& other) noexcept {
    std::swap(block_, other.block_);
    std::swap(target_, other.target_);
  }

  WeakBlock* block_ = nullptr;
  void* target_ = nullptr;
};

/// Refers to a T without keeping it. `->` holds the object during the call.
template <class T>
class Weak : public WeakBase {
 public:
  Weak() = default;
  Weak(std::nullptr_t) {}
  Weak(T* target) : Weak(Ref<T>(target)) {}
  template <class U>
    requires std::is_convertible_v<U*, T*>
  Weak(const Ref<U>& ref)
      : WeakBase(ref.object(), const_cast<void*>(static_cast<const void*>(static_cast<T*>(ref.raw())))) {}

  Ref<T> lock() const { return *this ? Ref<T>(static_cast<T*>(target_)) : Ref<T>(); }
  Ref<T> operator->() const { return lock(); }
  operator Ref<T>() const { return lock(); }

  /// Same object, gone or not; two that never referred to anything are equal too.
  friend bool operator==(const Weak& a, const Weak& b) { return a.block_ == b.block_; }
  friend bool operator==(const Weak& a, std::nullptr_t) { return !a; }
};

template <class T>
inline constexpr bool isRef = false;
template <class T>
inline constexpr bool isRef<Ref<T>> = true;

/// The class of an object as scripts and logs write it: "Kiv.Models.BagModel".
std::string className(const Object& object);
std::string className(const std::type_info& type);
/// Without its namespaces.
std::string shortClassName(const std::type_info& type);
std::string dotted(std::string_view cppName);

}  // namespace engine

template <class T>
struct std::hash<engine::Ref<T>> {
  size_t operator()(const engine::Ref<T>& ref) const noexcept {
    return std::hash<const void*>()(ref ? ref.object() : nullptr);
  }
};
