#pragma once
#include "engine/anim/tween_run.h"
#include "engine/core/numbers.h"
#include "engine/loop/task.h"

namespace engine {

enum class Looping { Restart, BackAndForth };

/// A change over time under way. Options are set as it is made:
///
///   moveTo(node, {0, 2, 0}, 0.3f).ease(Ease::OutBack).onDone({this, &Panel::ready});
///
/// It begins with the next tween pass, reads its start value when its delay is over, and ends silently with
/// its target. Of two that write the same property of one object, the one started last wins. Dropping a Tween
/// changes nothing. A task can await it and goes on however it ended.
class Tween {
 public:
  Tween() = default;
  explicit Tween(Ref<TweenRun> run) : run_(std::move(run)) {}

  const Tween& ease(Ease ease) const {
    return set([&](TweenRun& run) { run.ease = ease; });
  }
  const Tween& ease(Ref<Curve> curve) const {
    return set([&](TweenRun& run) { run.curve = curve; });
  }
  const Tween& delay(float seconds) const {
    return set([&](TweenRun& run) { run.delay = std::max(seconds, 0.0f); });
  }
  /// A negative count is endless.
  const Tween& loops(int count, Looping looping = Looping::Restart) const {
    return set([&](TweenRun& run) {
      run.loops = count == 0 ? 1 : count;
      run.backAndForth = looping == Looping::BackAndForth;
    });
  }
  /// Does not follow the time scale.
  const Tween& realTime(bool on = true) const {
    return set([&](TweenRun& run) { run.clock = on ? TimeKind::Real : TimeKind::Scaled; });
  }
  const Tween& onStart(Action<> action) const {
    return set([&](TweenRun& run) { run.onStart = action; });
  }
  const Tween& onStep(Action<> action) const {
    return set([&](TweenRun& run) { run.onStep = action; });
  }
  /// Runs once, when the end is reached.
  const Tween& onDone(Action<> action) const {
    return set([&](TweenRun& run) { run.onDone = action; });
  }

  bool running() const { return run_ && !run_->ended(); }
  void pause() const {
    set([](TweenRun& run) { run.paused = true; });
  }
  void resume() const {
    set([](TweenRun& run) { run.paused = false; });
  }
  /// Leaves things as they are.
  void kill() const {
    set([](TweenRun& run) { run.kill(); });
  }
  /// Jumps to the end and runs `onDone`.
  void complete() const {
    set([](TweenRun& run) { run.complete(); });
  }

  class Wait : public TaskWait {
   public:
    explicit Wait(Ref<TweenRun> run) : run_(std::move(run)) {}
    bool await_ready() { return over(); }
    bool over() override { return !run_ || run_->ended(); }
    void await_resume() const {}

   private:
    Ref<TweenRun> run_;
  };
  Wait operator co_await() const { return Wait(run_); }

 protected:
  friend class Sequence;
  template <class Change>
  const Tween& set(Change&& change) const {
    if (run_) change(*run_);
    return *this;
  }
  Ref<TweenRun> run_;
};

/// Tweens one after another or at once, as one tween. Set a tween's options before you add it.
///
///   Sequence show;
///   show.append(scaleTo(card, 1, 0.2f)).join(moveTo(card, place, 0.2f));
///   show.interval(0.1f).call({this, &Panel::flip});
class Sequence : public Tween {
 public:
  Sequence();
  Sequence& append(const Tween& tween);
  /// Starts together with the tween appended last.
  Sequence& join(const Tween& tween);
  Sequence& interval(float seconds);
  Sequence& call(Action<> action);
};

/// The tweens that change one object, those in sequences included. A node and its components are different
/// objects.
class TweensOf {
 public:
  explicit TweensOf(std::vector<TweenRun::Found> found) : found_(std::move(found)) {}
  int count() const { return int(found_.size()); }
  void kill() const;
  void complete() const;
  void pause() const;  // a sequence pauses as a whole
  void resume() const;

 private:
  std::vector<TweenRun::Found> found_;
};
TweensOf tweensOf(const Object* target);
template <class T>
TweensOf tweensOf(const Ref<T>& target) {
  return tweensOf(target.get());
}

/// Kills all tweens. For tests and for quitting.
void endTweens();

namespace detail {

template <class T>
T between(const T& a, const T& b, float progress) {
  if (progress == 1) return b;
  if constexpr (std::is_integral_v<T>)
    return roundAway<T>(double(a) + (double(b) - double(a)) * double(progress));
  else
    return T(a + (b - a) * progress);
}

template <class T, class Get, class Set>
class ValueTween : public TweenRun {
 public:
  ValueTween(Object* target, float seconds, TweenProperty property, Get get, Set set, T to)
      : TweenRun(target, seconds, property), get_(std::move(get)), set_(std::move(set)), to_(to) {}

 private:
  void begin() override { from_ = get_(); }
  void show(float progress) override { set_(between<T>(from_, to_, progress)); }

  Get get_;
  Set set_;
  T from_{}, to_;
};

template <class T, class Get, class Set>
Tween startValueTween(Object* target, float seconds, TweenProperty property, Get get, Set set, T to) {
  Ref<TweenRun> run =
      make<ValueTween<T, Get, Set>>(target, seconds, property, std::move(get), std::move(set), std::move(to));
  startTween(run);
  return Tween(run);
}

// The object behind a pointer or reference; using none fails.
template <class T>
T* targetOf(T* target) {
  return Ref<T>(target).operator->();
}
template <class T>
T* targetOf(const Ref<T>& target) {
  return target.operator->();
}

}  // namespace detail

/// Changes any number, vector or colour that an object has a getter and a setter for:
/// tween(image, &Image::color, &Image::setColor, red, 0.3f).
template <class Target, class C, class Got, class Taken>
Tween tween(const Target& target, Got (C::*get)() const, void (C::*set)(Taken),
            std::type_identity_t<std::remove_cvref_t<Taken>> to, float seconds) {
  C* object = detail::targetOf(target);
  return detail::startValueTween<std::remove_cvref_t<Taken>>(
      object, seconds, TweenProperty::of(set), [object, get] { return (object->*get)(); },
      [object, set](std::remove_cvref_t<Taken> value) { (object->*set)(value); }, to);
}

/// The same for a public member: tween(camera, &Camera::fieldOfView, 30, 0.3f).
template <class Target, class C, class T>
  requires(!std::is_function_v<T>)
Tween tween(const Target& target, T C::*member, std::type_identity_t<T> to, float seconds) {
  C* object = detail::targetOf(target);
  return detail::startValueTween<T>(
      object, seconds, TweenProperty::of(member), [object, member] { return object->*member; },
      [object, member](T value) { object->*member = value; }, to);
}

/// Hands every value between `from` and `to` to a closure: tween(this, 0, score, 1, [this](int n) { ... }).
template <class Target, class T, class Set>
  requires std::is_invocable_v<Set&, T>
Tween tween(const Target& owner, T from, std::type_identity_t<T> to, float seconds, Set set) {
  Object* object = detail::targetOf(owner);
  return detail::startValueTween<T>(
      object, seconds, {}, [from] { return from; }, std::move(set), to);
}

/// Hands over the text with one more character each time, colour tags always whole.
Tween typeText(const Ref<Object>& owner, std::string text, float seconds, Action<const std::string&> show);

}  // namespace engine
