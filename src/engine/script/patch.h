#pragma once
#include "engine/script/calls.h"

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
  std::vector<std::string_view> types = {};     // of the parameters: they tell it from others of its name
  std::function<Value(Arguments&)> again = {};  // of a method of a template, which has no name for scripts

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

/// Runs a method as this class has or inherits it, not what a subclass or a replacement made of it. While its
/// replacement runs, that is the very one of several with this name that was called.
Value callOriginal(std::string_view cls, std::string_view method, const Value& self, const Values& arguments);

class Patch;
struct RunningCall;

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

  /// Of a method of a template.
  template <class Self>
  [[gnu::cold]] Replaced(PatchPoint& point, Self self, std::initializer_list<Argument> arguments,
                         std::function<Value(Arguments&)> again)
      : Replaced(point, self, arguments) {
    setAgain(std::move(again));
  }
  ~Replaced();
  Replaced(const Replaced&) = delete;

  /// False when this is the call of the original, which has to run.
  explicit operator bool() const { return bool(call_); }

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
  void setAgain(std::function<Value(Arguments&)> again);
  Value run();
  /// The caller is ready for a null pointer only where the original, too, answers one.
  Value runForPointer();
  void* runForObject(const TypeCard& card);
  /// What the original referred to, when the replacement has answered just that.
  void* sameReference(const Value& answer) const;
  /// Else what a result refers to lives to the end of the frame: a loop may walk through it.
  static Arguments& keep(Value answer);
  void log(const std::exception& failure) const;

  std::unique_ptr<RunningCall> call_;  // no more than a pointer: it lies in the frame of every method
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
    Value answer = std::is_pointer_v<Result> ? runForPointer() : run();
    if constexpr (std::is_reference_v<Result>)
      if (void* own = sameReference(answer))
        return static_cast<Result>(*static_cast<std::remove_reference_t<Result>*>(own));
    return keep(std::move(answer)).template get<Result, known>(0);
  } else {
    return detail::fromValue<std::remove_cv_t<Result>>(run());
  }
}

template <class Result>
Result Replaced::answerSafely() noexcept {
  try {
    return answer<Result>();
  } catch (const std::exception& failure) {
    log(failure);
  }
  if constexpr (!std::is_void_v<Result>) return Result();
}

}  // namespace engine
