#pragma once
#include "engine/script/convert.h"

// Replacing methods of the game at run time. tools/weave puts a check in front of every method body of the
// game's classes; what it writes into the woven copies stands in the second half of this header.
namespace engine {

struct PatchedCall;
using Replacement = std::function<Value(const PatchedCall& call)>;

/// A call that reached a replacement.
struct PatchedCall {
  std::string_view cls;
  std::string_view method;
  Value self;  // none for static methods
  Values arguments;

  /// Runs the method as it is written, once: calls that it makes in turn reach the replacement again.
  Value original() const { return original(arguments); }
  Value original(const Values& arguments) const;
};

/// Replaces all methods of this name in the class ("Kiv.Models.BagModel"), until `unpatch` or the next
/// `patch`. Constructors are called by the name of their class; the replacement runs after their own body.
/// A method that the class only inherits is replaced for its own objects and those of its subclasses. Throws
/// when the class has no such method. Other threads than the main one always run the original.
void patch(std::string_view cls, std::string_view method, Replacement replacement);
void unpatch(std::string_view cls, std::string_view method);
void unpatchAll();
bool hasPatchPoint(std::string_view cls, std::string_view method);

/// Runs a method as this class has or inherits it, not what a subclass or a replacement made of it.
Value callOriginal(std::string_view cls, std::string_view method, const Value& self, const Values& arguments);

class Patch;
class Substitute;

/// One method name of one class in one file. The linker gathers them all in a section, so they are known
/// before `main` without any code running.
struct alignas(32) PatchPoint {
  const char* cls;
  const char* method;
  Patch* patch = nullptr;
};

/// A call on its way to the replacement of its method. Made only where there is one.
class Replaced {
 public:
  [[gnu::cold]] Replaced(PatchPoint& point, const Object* self, std::initializer_list<Argument> arguments);
  [[gnu::cold]] Replaced(PatchPoint& point, std::nullptr_t, std::initializer_list<Argument> arguments);
  template <class T>
    requires(!std::is_convertible_v<T*, const Object*>)
  [[gnu::cold]] Replaced(PatchPoint& point, T* self, std::initializer_list<Argument> arguments)
      : Replaced(point, objectOf(self), self, &cardOf<std::remove_cv_t<T>>, arguments) {}

  ~Replaced();
  Replaced(const Replaced&) = delete;

  /// False when this is the call of the original, which has to run.
  explicit operator bool() const { return bool(substitute_); }

  template <class Result, bool known = detail::Known<std::remove_cvref_t<Result>>>
  [[gnu::cold]] Result answer();
  /// For methods that must not throw: a failure is logged and the result is an empty one.
  template <class Result>
  [[gnu::cold]] Result answerSafely() noexcept;
  [[gnu::cold]] void afterBody();

 private:
  Replaced(PatchPoint& point, const Object* object, const void* self, const TypeCard* type,
           std::initializer_list<Argument> arguments);
  template <class T>
  static const Object* objectOf(const T* self) {  // behind an interface
    if constexpr (std::is_polymorphic_v<T>)
      return dynamic_cast<const Object*>(self);
    else
      return nullptr;
  }
  Value run();
  /// The caller is ready for a null pointer only where the original, too, answers one.
  Value runForPointer();
  void* runForObject(const TypeCard& card);

  LentScope scope_;
  Ref<Substitute> substitute_;
  PatchedCall call_;
};

template <class Result, bool known>
Result Replaced::answer() {
  if constexpr (std::is_void_v<Result>) {
    run();
  } else if constexpr (isTask<Result>) {
    return detail::awaited<typename Result::Result>(run());
  } else if constexpr (std::is_reference_v<Result> && detail::SharedObject<std::remove_cvref_t<Result>>) {
    return *static_cast<std::remove_reference_t<Result>*>(runForObject(cardOf<std::remove_cvref_t<Result>>));
  } else if constexpr (std::is_reference_v<Result> || std::same_as<Result, std::string_view> ||
                       std::is_pointer_v<Result>) {
    // What the result refers to lives until the next answer of this kind.
    static Values kept;
    static std::optional<Arguments> converted;
    converted.reset();
    kept = {std::is_pointer_v<Result> ? runForPointer() : run()};
    return converted.emplace(kept, Arguments::From::Game).template get<Result, known>(0);
  } else {
    return detail::fromValue<std::remove_cv_t<Result>>(run());
  }
}

template <class Result>
Result Replaced::answerSafely() noexcept {
  try {
    return answer<Result>();
  } catch (const std::exception& failure) {
    logFailure(call_.cls, call_.method, failure);
  }
  if constexpr (!std::is_void_v<Result>) return Result();
}

}  // namespace engine
