/*
 * Moves tweens once a frame and settles which of them may write to a property. New runs wait in a
 * list until the next pass, where those not moved by a sequence add the frame's time and seek to
 * it. Seeking turns the time into a round and a part of it, which the tween's own kind then shows.
 * The shared player also holds the claims: a run with a named property enters one as it starts
 * running and gives it up when it finishes, is killed or is destroyed.
 */
#include "engine/anim/tween_run.h"

#include "engine/anim/tween.h"
#include "engine/core/log.h"
#include "engine/loop/frame.h"

namespace engine {

namespace {

constexpr double tolerance = 1e-5;  // frames that add up to the duration, but for rounding, reach the end

/// Who writes to what at the moment.
struct Claim {
  const Object* target;
  // Not owned. The run's destructor calls `release`, so no claim is left pointing at a dead run.
  TweenRun* run;
};

struct Player {
  std::vector<Ref<TweenRun>> running;
  std::vector<Ref<TweenRun>> fresh;  // they join with the next pass
  std::vector<Claim> claims;
  bool stepping = false;

  Player() {
    stage(Stage::Tweens).add([] { step(); });
  }
  static void step();
};

Player& player() {
  static auto* player = new Player;  // outlives every tween
  return *player;
}

void Player::step() {
  auto& [running, fresh, claims, stepping] = player();
  stepping = true;
  // Joining happens before the loop, never during it: a callback that starts a tween adds to
  // `fresh`, so the iteration over `running` stays valid and the new tween first moves in the next
  // pass.
  running.insert(running.end(), fresh.begin(), fresh.end());
  fresh.clear();
  for (const Ref<TweenRun>& run : running)
    if (!run.raw()->inSequence) run.raw()->advance();
  stepping = false;
  std::erase_if(running, [](const Ref<TweenRun>& run) {
    return run.raw()->ended() || run.raw()->inSequence;
  });
}

}  // namespace

void startTween(const Ref<TweenRun>& run) { player().fresh.push_back(run); }

void endTweens() {
  auto& [running, fresh, claims, stepping] = player();
  for (const Ref<TweenRun>& run : running) run->kill();
  for (const Ref<TweenRun>& run : fresh) run->kill();
  fresh.clear();
  if (!stepping) running.clear();  // else the pass under way drops them
}

TweensOf tweensOf(const Object* target) {
  std::vector<TweenRun::Found> found;
  for (auto* list : {&player().running, &player().fresh})
    for (const Ref<TweenRun>& run : *list)
      if (!run->ended() && !run->inSequence) run->collect(target, run, found);
  return TweensOf(std::move(found));
}

TweenRun::TweenRun(Object* target, float seconds, TweenProperty property)
    : target_(target), property_(property), duration_(std::max(seconds, 0.0f)) {}

TweenRun::~TweenRun() { release(); }

double TweenRun::length() const {
  // Without a duration only the delay counts, even for an endless tween, which therefore ends too.
  if (duration_ <= 0) return delay;
  return loops < 0 ? HUGE_VAL : delay + double(duration_) * loops;
}

void TweenRun::kill() {
  if (ended()) return;
  state_ = State::Killed;
  release();
}

void TweenRun::complete() {
  if (ended()) return;
  if (targetGone()) return kill();
  if (loops < 0) loops = int(round_) + 1;  // an endless one ends with its present round
  seek(length());
  finish();
}

void TweenRun::advance() {
  if (ended()) return;
  if (targetGone()) return kill();
  if (paused) return;
  double time = time_ + double(clock == TimeKind::Real ? engine::clock().realDelta : engine::clock().delta);
  double end = length();
  bool reached = time > end - tolerance;
  // Seeking to the exact end rather than past it makes the last value shown the final one.
  seek(reached ? end : time);
  if (reached) finish();
}

void TweenRun::seek(double time) {
  if (killed() || targetGone()) return;
  time_ = time;
  // Once begun, a time before the delay counts as 0 instead and shows the start.
  if (time < delay && !begun_) return;
  double since = std::max(time - delay, 0.0);
  Ref<Object> target = target_.lock();
  if (state_ != State::Running) {
    state_ = State::Running;
    claim();
  }
  if (!begun_) {
    // Stays set through `rewind`, so a replay keeps the first start value and does not call
    // `onStart` again.
    begun_ = true;
    broken_ = !guard(target.raw(), "tween", [&] { begin(); });
    tell(onStart, "onStart");
  }
  if (state_ != State::Running) return;  // the callback ended it

  // With a duration of 0.5, 0.6 seconds after the delay give 1.2 rounds: round 1, part 0.2, or 0.8
  // when going back and forth. At the end of 2 loops, round 2 is put back to round 1 with part 1,
  // so going back and forth ends at the start.
  double rounds = duration_ > 0 ? since / duration_ : 1;
  round_ = int64_t(rounds);
  auto part = float(rounds - double(round_));
  if (duration_ <= 0 || (loops >= 0 && round_ >= loops)) {
    round_ = std::max<int64_t>(loops, 1) - 1;
    part = 1;
  }
  if (backAndForth && round_ % 2) part = 1 - part;
  if (!broken_) broken_ = !guard(target.raw(), "tween", [&] { play(round_, part); });
  if (state_ == State::Running) tell(onStep, "onStep");
}

void TweenRun::play(int64_t, float part) {
  if (parts_) show(curve ? curve->at(part * curve->duration()) : eased(ease, part));
}

void TweenRun::finish() {
  if (ended()) return;
  // Set before `onDone` runs, so that a `kill` or `complete` from inside the callback returns at
  // once.
  state_ = State::Done;
  release();
  tell(onDone, "onDone");
}

void TweenRun::rewind() {
  if (killed()) return;
  if (begun_ && !targetGone()) {
    claim();
    if (!broken_) broken_ = !guard(target_.object(), "tween", [&] { showStart(); });
    release();
  }
  time_ = 0;
  round_ = 0;
  state_ = State::Waiting;
}

void TweenRun::collect(const Object* target, const Ref<TweenRun>& whole, std::vector<Found>& found) {
  if (target && target_.object() == target && !ended()) found.push_back({this, whole});
}

// A callback that throws is logged once and not called again.
void TweenRun::tell(Action<>& action, const char* label) {
  if (action && !guard(target_.object(), label, action)) action = nullptr;
}

void TweenRun::claim() {
  parts_ = property_.parts;
  if (claimIndex_ >= 0 || !property_.named()) return;
  const Object* target = target_.object();
  auto& claims = player().claims;
  // The later run takes only the parts both write: parts 0b111 against a new 0b011 leave the
  // earlier one 0b100. With none left it shows nothing, but its time and callbacks go on.
  // `release` does not hand parts back.
  for (Claim& other : claims)
    if (other.target == target && other.run->property_.sameAs(property_))
      other.run->parts_ &= ~property_.parts;
  claimIndex_ = int(claims.size());
  claims.push_back({target, this});
}

void TweenRun::release() {
  if (claimIndex_ < 0) return;
  auto& claims = player().claims;
  // The last claim fills the gap and its run learns the new index. If this run is itself the last,
  // it gets its own index again, so the reset to -1 must come after.
  claims[size_t(claimIndex_)] = claims.back();
  claims[size_t(claimIndex_)].run->claimIndex_ = claimIndex_;
  claims.pop_back();
  claimIndex_ = -1;
}

}  // namespace engine
