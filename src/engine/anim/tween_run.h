#pragma once
#include "engine/anim/curve.h"
#include "engine/anim/ease.h"
#include "engine/core/signal.h"
#include "engine/loop/timer.h"

namespace engine {

/// Names what a tween writes to, so that of two on one property the later one wins. Tweens without a property
/// never stand in each other's way. `parts` are the axes or channels concerned.
struct TweenProperty {
  const void* id[2] = {};
  unsigned parts = ~0u;

  template <class Pointer>
  static TweenProperty of(Pointer memberOrSetter) {
    static_assert(sizeof memberOrSetter <= sizeof id);
    TweenProperty property;
    std::memcpy(property.id, &memberOrSetter, sizeof memberOrSetter);
    return property;
  }
  bool named() const { return id[0] || id[1]; }
  bool sameAs(const TweenProperty& other) const { return id[0] == other.id[0] && id[1] == other.id[1]; }
};

/// What runs behind a `Tween`. A kind of tween says how to read its start and how to show a part of its way.
class TweenRun : public Object {
 public:
  Ease ease = Ease::OutQuad;
  Ref<Curve> curve;  // instead of the ease
  float delay = 0;
  int loops = 1;  // negative is endless
  bool backAndForth = false;
  TimeKind clock = TimeKind::Scaled;
  Action<> onStart, onStep, onDone;
  bool paused = false;
  bool inSequence = false;  // which then moves it

  /// A tween without a target runs until it ends or is killed.
  TweenRun(Object* target, float seconds, TweenProperty property = {});
  ~TweenRun() override;

  bool ended() const { return state_ == State::Done || state_ == State::Killed; }
  bool killed() const { return state_ == State::Killed; }
  double length() const;  // with delay and loops

  void kill();
  void complete();

  /// One pass of a frame.
  void advance();

  // For sequences, which place their tweens in time themselves.
  void seek(double time);
  void finish();
  void rewind();

  struct Found {
    Ref<TweenRun> tween;
    Ref<TweenRun> whole;  // the sequence that moves it, or the tween itself
  };
  virtual void collect(const Object* target, const Ref<TweenRun>& whole, std::vector<Found>& found);
  virtual bool targetGone() const { return target_.wasSet() && !target_; }

 protected:
  /// Reads the start value. Runs once, after the delay.
  virtual void begin() = 0;
  /// 0 is the start, 1 the end; eases may lead beyond both.
  virtual void show(float progress) = 0;
  /// `part` of the way of one round, before the ease.
  virtual void play(int64_t round, float part);
  virtual void showStart() { play(0, 0); }

  float duration() const { return duration_; }
  void setDuration(double seconds) { duration_ = float(seconds); }
  /// The axes or channels that no later tween has taken over.
  unsigned ownParts() const { return parts_; }

 private:
  enum class State : uint8_t { Waiting, Running, Done, Killed };

  void tell(Action<>& action, const char* label);
  void claim();
  void release();

  Weak<Object> target_;
  TweenProperty property_;
  float duration_;
  double time_ = 0;
  int64_t round_ = 0;
  State state_ = State::Waiting;
  bool begun_ = false;
  bool broken_ = false;  // threw while showing: keeps its time and its callbacks, shows nothing more
  unsigned parts_ = ~0u;
  int claimIndex_ = -1;
};

/// Hands a new tween to the frame.
void startTween(const Ref<TweenRun>& run);

}  // namespace engine
