/*
 * Plays timelines: once a frame each running player moves its time on and shows its tracks at that
 * time. A track drives the object bound to it, or else the child its path names. Clips are entered
 * when the time comes into them, shown in each step while it is there, and left when it goes out
 * or the play ends. The runs hold this state beside the timeline, which itself is not changed by
 * playing.
 */
#include "engine/anim/timeline.h"

#include "engine/anim/animator.h"
#include "engine/anim/camera_brain.h"
#include "engine/core/class_tables.h"
#include "engine/core/log.h"
#include "engine/loop/frame.h"
#include "engine/render/particles.h"

namespace engine {

namespace {

void stepTimelines() {
  auto& all = TimelinePlayer::all();
  // Goes by index and holds the player, as a step may run code that adds or removes players.
  for (size_t i = 0; i < all.size(); ++i) {
    Ref<TimelinePlayer> player = all[i];
    if (player && player->running()) guard(player.raw(), "step", [&] { player->step(clock().delta); });
  }
}

const Link bound = stage(Stage::Timelines).add([] { stepTimelines(); });

Node* nodeOf(const Ref<Object>& target) {
  if (auto component = target.to<Component>()) return component->nodeOrNull();
  return target.to<Node>().get();
}

template <class T>
Ref<T> componentOf(const Ref<Object>& target) {
  // A bound component of the right type comes first, before its node is searched for one.
  if (auto component = target.to<T>()) return component;
  Node* node = nodeOf(target);
  return node ? node->component<T>() : nullptr;
}

}  // namespace

float Timeline::duration() const {
  if (length > 0) return length;
  // Without a length of its own the timeline ends with its latest clip: clips over 0 to 2 and 1 to
  // 4 give 4.
  float end = 0;
  for (const TimelineTrack& track : tracks)
    for (const TimelineClip& clip : track.clips) end = std::max(end, clip.start + clip.length);
  return end;
}

void TimelinePlayer::setTimeline(Ref<Timeline> timeline) {
  // Comes first, because leaving the clips needs the old timeline and its runs.
  if (state_ != State::Stopped) stop();
  timeline_ = std::move(timeline);
  runs_.clear();
  time_ = 0;
  if (!timeline_) return;
  runs_.resize(timeline_->tracks.size());
  // Runs and clips share their indexes, so both lists must have the same sizes as in the timeline.
  for (int i = 0; i < runs_.size(); ++i) runs_[i].clips.resize(timeline_->tracks[i].clips.size());
}

const List<TimelineTrack>& TimelinePlayer::tracks() const {
  static const List<TimelineTrack> nothing;
  return timeline_ ? timeline_->tracks : nothing;
}

void TimelinePlayer::bind(int track, const Ref<Object>& target) {
  TrackRun& run = runs_[track];
  if (target && !nodeOf(target))
    throw Failure("a track drives nodes and components only", className(*target), nullptr);
  // The old target has to be left before the new one is stored. Clips under the current time are
  // entered again for the new target in the next step.
  leaveTrack(track);
  for (ClipRun& clip : run.clips) clip.binding = {};
  run.bound = true;
  run.target = target;
}

Ref<Object> TimelinePlayer::binding(int track) const {
  const TrackRun& run = runs_[track];
  // Once bound, a track does not return to its path, even if the target was null or is gone.
  return run.bound ? run.target.lock() : below(timeline_->tracks[track].target);
}

void TimelinePlayer::point(int track, int clip, const Ref<Object>& target) {
  runs_[track].clips[clip].target = target;
}

void TimelinePlayer::play() {
  if (state_ == State::Stopped) {
    if (time_ >= double(duration())) time_ = 0;
    // Below 0 it tells step to show the current time before moving on, and lets a signal at 0
    // count as new. Resuming from a pause keeps it.
    shown_ = -1;
  }
  state_ = State::Playing;
}

void TimelinePlayer::pause() {
  if (state_ == State::Playing) state_ = State::Paused;
}

void TimelinePlayer::stop() {
  if (state_ == State::Stopped) return;
  // Set before end, so that listeners to stopped find 0. A timeline that runs out keeps its last
  // time instead.
  time_ = 0;
  end();
}

void TimelinePlayer::setTime(float seconds) {
  time_ = std::clamp(double(seconds), 0.0, double(duration()));
  // Signals between the old and the new time are passed over, and the next step moves on from
  // here.
  shown_ = time_;
}

void TimelinePlayer::step(float seconds) {
  if (state_ != State::Playing) return;
  double last = double(duration());
  double from = shown_;
  if (from >= 0) time_ = std::min(time_ + double(seconds), last);  // the first pass shows the beginning
  shown_ = time_;
  Ref<Timeline> timeline = timeline_;  // a signal may exchange it, or stop the play
  for (int i = 0; i < runs_.size() && timeline == timeline_ && state_ == State::Playing; ++i)
    guard(this, "track", [&] { showTrack(i, from); });
  // Checked again, since a signal may have stopped or paused the player.
  if (state_ == State::Playing && time_ >= last) end();
}

void TimelinePlayer::onStart() {
  if (playOnStart) play();
}

void TimelinePlayer::onDestroy() {
  if (state_ != State::Stopped) end();
}

void TimelinePlayer::end() {
  // Set first, so that a stop called from within returns at once.
  state_ = State::Stopped;
  for (int i = 0; i < runs_.size(); ++i) leaveTrack(i);
  stopped(*this);
}

void TimelinePlayer::showTrack(int index, double from) {
  const TimelineTrack& track = timeline_->tracks[index];
  TrackRun& run = runs_[index];
  Ref<Object> target = binding(index);
  // Clips of a control track name their own nodes, so it needs no target.
  if (!target && track.kind != TrackKind::Control) return;
  if (track.kind == TrackKind::Signal) return tellSignals(track, *nodeOf(target), from);

  // Of two clips in a row only one shows, and the first is left before the next begins. The last moment
  // belongs to the clip that ends there.
  auto covers = [&](const TimelineClip& clip) {
    double start = double(clip.start), end = start + double(clip.length);
    return time_ >= start && (time_ < end || (time_ == end && end >= double(duration())));
  };
  for (int i = 0; i < track.clips.size(); ++i)
    if (run.clips[i].inside && !covers(track.clips[i]))
      leave(track.kind, track.clips[i], run.clips[i], target);
  bool any = false;
  for (int i = 0; i < track.clips.size(); ++i) {
    if (!covers(track.clips[i])) continue;
    any = true;
    // Marked before entering, so that later steps only show the clip.
    if (!std::exchange(run.clips[i].inside, true)) enter(track.kind, track.clips[i], run.clips[i], target);
    show(track.kind, track.clips[i], run.clips[i], target);
  }
  // Gaps between clips switch the node off. Leaving the track does not touch it, so it stays as
  // last set.
  if (track.kind == TrackKind::Activation) nodeOf(target)->setActive(any);
}

void TimelinePlayer::tellSignals(const TimelineTrack& track, Node& hearer, double from) const {
  // The start of the span is left out and its end counts, so steps in a row do not tell a signal
  // twice: going from 0.9 to 1.1 tells one at 1, and the next step starts after it.
  for (const TimelineClip& clip : track.clips)
    if (double(clip.start) > from && double(clip.start) <= time_) sendAnimationEvent(hearer, clip.name, {});
}

void TimelinePlayer::enter(
    TrackKind kind, const TimelineClip& clip, ClipRun& run, const Ref<Object>& target) {
  if (kind == TrackKind::Sound) {
    auto sound = componentOf<SoundTarget>(target);
    // A clip can be entered late: at 2.5 a sound that starts at 2 begins 0.5 seconds in.
    if (sound && clip.asset) sound->playTimelineSound(clip.asset, float(time_ - double(clip.start)));
  } else if (kind == TrackKind::Control) {
    Ref<Object> controlled = pointed(clip, run);
    Node* node = nodeOf(controlled);
    if (!node) return;
    node->setActive(true);
    if (auto effect = node->component<Particles>()) effect->play();
    // A player on the controlled node starts too, but not this one itself.
    if (auto inner = node->component<TimelinePlayer>(); inner && inner != this) inner->play();
  }
}

void TimelinePlayer::show(TrackKind kind, const TimelineClip& clip, ClipRun& run, const Ref<Object>& target) {
  if (kind == TrackKind::Animation) {
    auto animation = clip.asset.to<AnimationClip>();
    if (!animation) return;
    // The binding is kept between steps and made anew when the clip's animation changes or bind
    // has emptied it.
    if (run.binding.clip() != animation) run.binding = ClipBinding(animation, *nodeOf(target));
    run.binding.show(float(time_ - double(clip.start)));
    if (auto animator = componentOf<Animator>(target)) animator->yieldFrame();
  } else if (kind == TrackKind::Shot) {
    auto brain = componentOf<CameraBrain>(target);
    auto camera = componentOf<VirtualCamera>(pointed(clip, run));
    if (brain && camera) brain->show(*camera);
  }
}

// Undoes what enter and show began. An animation has nothing to undo here, so the node keeps its
// last pose.
void TimelinePlayer::leave(
    TrackKind kind, const TimelineClip& clip, ClipRun& run, const Ref<Object>& target) {
  run.inside = false;
  if (kind == TrackKind::Sound) {
    if (auto sound = componentOf<SoundTarget>(target)) sound->stopTimelineSound();
  } else if (kind == TrackKind::Shot) {
    if (auto brain = componentOf<CameraBrain>(target)) brain->giveBack();
  } else if (kind == TrackKind::Control) {
    Ref<Object> controlled = pointed(clip, run);
    if (Node* node = nodeOf(controlled)) node->setActive(false);
  }
}

void TimelinePlayer::leaveTrack(int index) {
  const TimelineTrack& track = timeline_->tracks[index];
  auto& clips = runs_[index].clips;
  for (int i = 0; i < clips.size(); ++i)
    if (clips[i].inside) leave(track.kind, track.clips[i], clips[i], binding(index));
}

Ref<Object> TimelinePlayer::pointed(const TimelineClip& clip, const ClipRun& run) const {
  return run.target ? run.target.lock() : below(clip.target);
}

// Paths start at the player's own node. An empty path, or a player without a node, gives null.
Ref<Object> TimelinePlayer::below(const std::string& path) const {
  return path.empty() || !nodeOrNull() ? nullptr : node().child(path);
}

}  // namespace engine

ENGINE_ENUM(engine::TrackKind, (Activation, Animation, Sound, Shot, Control, Signal, Playable))
ENGINE_CLASS(engine::Timeline, (engine::Asset), (length))
ENGINE_CLASS(engine::TimelinePlayer, (engine::Component), (playOnStart))
ENGINE_PROPERTIES(engine::TimelinePlayer, ((timeline, setTimeline)))
