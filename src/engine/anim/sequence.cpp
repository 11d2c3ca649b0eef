/*
 * Plays tweens, callbacks and pauses along one time line. The builder functions put parts into a
 * list sorted by start, and the list's end becomes the duration. In each step play turns progress
 * into a time, and moveTo carries the parts from the last time to the new one, forwards or
 * backwards. A part remembers how far it was reached, so that it is entered, finished or taken
 * back when the time crosses it.
 */
#include "engine/anim/tween.h"

namespace engine {

namespace {

/// Places its tweens in time. It can run backwards too, for loops that go back and forth.
class SequenceRun : public TweenRun {
 public:
  SequenceRun() : TweenRun(nullptr, 0) { ease = Ease::Linear; }

  double end() const { return end_; }
  double lastStart() const { return lastStart_; }

  void addTween(const Ref<TweenRun>& tween, double start) {
    if (tween->loops < 0) tween->loops = 1;  // nothing could follow an endless one
    tween->inSequence = true;
    lastStart_ = start;
    // The length is read once, after the endless loop was cut, so later changes to the tween do
    // not shift its neighbours.
    add({.start = start, .length = tween->length(), .tween = tween, .call = {}});
  }
  // Leaves lastStart_ alone, so a join after a callback still goes with the last tween.
  void addCall(Action<> action) { add({.start = end_, .length = 0, .tween = {}, .call = std::move(action)}); }
  void addInterval(double seconds) {
    end_ += std::max(seconds, 0.0);
    setDuration(end_);
  }

  void collect(const Object* target, const Ref<TweenRun>& whole, std::vector<Found>& found) override {
    for (const Part& part : items_)
      if (part.tween) part.tween->collect(target, whole, found);
  }

  // One living tween or callback keeps the sequence going. An empty one is not gone, as it may
  // still be filled.
  bool targetGone() const override {
    if (items_.empty()) return false;
    return std::ranges::all_of(items_, [](const Part& part) {
      return part.tween ? part.tween->killed() || part.tween->targetGone() : !part.call;
    });
  }

 private:
  enum class Reached { No, Inside, Passed };
  struct Part {
    double start;
    double length;
    Ref<TweenRun> tween;
    Action<> call;
    Reached reached = Reached::No;
  };

  void add(Part part) {
    end_ = std::max(end_, part.start + part.length);
    setDuration(end_);
    // Parts with the same start keep the order in which they were added.
    auto place = std::ranges::upper_bound(items_, part.start, {}, &Part::start);
    items_.insert(place, std::move(part));
  }

  void begin() override {}
  void show(float) override {}

  void play(int64_t round, float part) override {
    // A frame can step over the end of a round, so the old round is played out first. Going back
    // and forth, odd rounds end at 0.
    if (round != playedRound_) {
      bool back = backAndForth && playedRound_ % 2;
      moveTo(back ? 0 : end_);
      if (!backAndForth) showStart();
      playedRound_ = round;
    }
    float progress = curve ? curve->at(part * curve->duration()) : eased(ease, part);
    moveTo(progress == 1 ? end_ : double(progress) * end_);
  }

  void moveTo(double time) {
    // An equal time counts as forward, so that parts at 0 are reached by the first move to 0.
    if (time >= at_)
      moveForward(time);
    else
      moveBack(time);
    at_ = time;
  }

  // Callbacks may end the sequence or add to it, so that parts are looked up again after each.
  void moveForward(double time) {
    for (size_t i = 0; i < items_.size() && items_[i].start <= time && !killed(); ++i) {
      if (items_[i].reached == Reached::Passed) continue;
      bool passed = time >= items_[i].start + items_[i].length;
      // Noted before the callback runs, which may shift the list.
      items_[i].reached = passed ? Reached::Passed : Reached::Inside;
      if (!items_[i].tween) {
        call(items_[i].call);
      } else if (Ref<TweenRun> tween = items_[i].tween; !tween->ended()) {
        tween->seek(std::min(time - items_[i].start, items_[i].length));
        if (passed) tween->finish();
      }
    }
  }

  void moveBack(double time) {
    for (size_t i = items_.size(); i-- > 0 && !killed();) {
      double start = items_[i].start, end = start + items_[i].length;
      // For a part from 1 to 2: going back to 3 leaves it alone, to 1.5 seeks it to 0.5, and to 1
      // or less rewinds it. Callbacks run on the way back too.
      bool untouched =
          items_[i].reached == Reached::No || (items_[i].reached == Reached::Passed && end < time);
      if (untouched) continue;
      items_[i].reached = time <= start ? Reached::No : Reached::Inside;
      if (!items_[i].tween)
        call(items_[i].call);
      else if (time <= start)
        Ref<TweenRun>(items_[i].tween)->rewind();
      else
        Ref<TweenRun>(items_[i].tween)->seek(time - start);
    }
  }

  void showStart() override {
    // Last part first, so that of several tweens on one property the earliest restores its start
    // last. Callbacks do not run here.
    for (size_t i = items_.size(); i-- > 0;) {
      if (items_[i].tween && items_[i].reached != Reached::No) Ref<TweenRun>(items_[i].tween)->rewind();
      items_[i].reached = Reached::No;
    }
    at_ = 0;
  }

  // The action is a copy, as the callback may change the list that holds it.
  void call(Action<> action) { guard(action.owner(), "sequence", action); }

  std::vector<Part> items_;  // by start
  double end_ = 0;
  double lastStart_ = 0;
  double at_ = 0;
  int64_t playedRound_ = 0;
};

}  // namespace

Sequence::Sequence() : Tween(make<SequenceRun>()) { startTween(run_); }

// After a tween of 2 seconds and a joined one of 3, the next starts at 3. An empty handle adds
// nothing.
Sequence& Sequence::append(const Tween& tween) {
  auto& run = static_cast<SequenceRun&>(*run_);
  if (tween.run_) run.addTween(tween.run_, run.end());
  return *this;
}

Sequence& Sequence::join(const Tween& tween) {
  auto& run = static_cast<SequenceRun&>(*run_);
  if (tween.run_) run.addTween(tween.run_, run.lastStart());
  return *this;
}

Sequence& Sequence::interval(float seconds) {
  static_cast<SequenceRun&>(*run_).addInterval(double(seconds));
  return *this;
}

Sequence& Sequence::call(Action<> action) {
  static_cast<SequenceRun&>(*run_).addCall(std::move(action));
  return *this;
}

void TweensOf::kill() const {
  for (auto& [tween, whole] : found_) tween->kill();
}
void TweensOf::complete() const {
  for (auto& [tween, whole] : found_) tween->complete();
}
void TweensOf::pause() const {
  // Acts on the whole, as a part gets its time from its sequence.
  for (auto& [tween, whole] : found_) whole->paused = true;
}
void TweensOf::resume() const {
  for (auto& [tween, whole] : found_) whole->paused = false;
}

}  // namespace engine
