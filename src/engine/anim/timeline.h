#pragma once
#include "engine/anim/clip.h"
#include "engine/render/enlisted.h"
#include "engine/scene/sound_target.h"

namespace engine {

enum class TrackKind {
  Activation,  // the bound node is active during the clips
  Animation,   // an animator, or the node, shows animation clips
  Sound,       // a `SoundTarget` plays sounds
  Shot,        // a camera brain looks through virtual cameras
  Control,     // each clip has its own node: active during the clip, its effects and timelines start with it
  Signal,      // the components of the bound node hear `onAnimationEvent` with the clip's name
  Playable,    // of the game's own making: the engine plays nothing
};

struct TimelineClip {
  std::string name;  // as shown in the editor; shots are found by it
  float start = 0;
  float length = 0;
  std::string address;  // of the animation clip or sound, in files
  Ref<Asset> asset;
  std::string target;  // shot or control: a node below the player's own, unless the player points elsewhere
};

struct TimelineTrack {
  std::string name;
  TrackKind kind = TrackKind::Activation;
  std::string target;  // what it is bound to by default: a node below the player's own
  List<TimelineClip> clips;
};

/// What happens when on which track.
class Timeline : public Asset {
 public:
  float length = 0;  // 0: until the last clip ends
  List<TimelineTrack> tracks;

  float duration() const;
};

/// Plays a timeline. Tracks drive what they are bound to, a node or one of its components; unbound ones do
/// nothing.
class TimelinePlayer : public Component, public Enlisted<TimelinePlayer> {
 public:
  bool playOnStart = false;
  /// Once for each play that ends: at its end, by `stop`, or because the player is destroyed.
  Signal<TimelinePlayer&> stopped;

  const Ref<Timeline>& timeline() const { return timeline_; }
  void setTimeline(Ref<Timeline> timeline);
  /// In their order, with names, kinds and clips.
  const List<TimelineTrack>& tracks() const;

  /// A node or component; none unbinds.
  void bind(int track, const Ref<Object>& target);
  Ref<Object> binding(int track) const;
  /// Points a shot at a virtual camera, or a control clip at a node.
  void point(int track, int clip, const Ref<Object>& target);

  void play();  // goes on after a pause
  void pause();
  void stop();
  bool playing() const { return state_ == State::Playing; }
  float duration() const { return timeline_ ? timeline_->duration() : 0; }
  float time() const { return float(time_); }
  /// Shows that moment when playing. Signals and sounds in between are passed over.
  void setTime(float seconds);

  /// One pass of a frame.
  void step(float seconds);

 protected:
  void onStart() override;
  void onDestroy() override;

 private:
  enum class State { Stopped, Playing, Paused };
  struct ClipRun {
    bool inside = false;
    Weak<Object> target;  // where `point` pointed it
    ClipBinding binding;
  };
  struct TrackRun {
    bool bound = false;  // by `bind`, perhaps to none; otherwise the track's own target counts
    Weak<Object> target;
    List<ClipRun> clips;
  };

  void showTrack(int index, double from);
  void tellSignals(const TimelineTrack& track, Node& hearer, double from) const;
  void enter(TrackKind kind, const TimelineClip& clip, ClipRun& run, const Ref<Object>& target);
  void show(TrackKind kind, const TimelineClip& clip, ClipRun& run, const Ref<Object>& target);
  void leave(TrackKind kind, const TimelineClip& clip, ClipRun& run, const Ref<Object>& target);
  void leaveTrack(int index);
  void end();
  Ref<Object> pointed(const TimelineClip& clip, const ClipRun& run) const;
  Ref<Object> below(const std::string& path) const;

  Ref<Timeline> timeline_;
  List<TrackRun> runs_;
  State state_ = State::Stopped;
  double time_ = 0;
  double shown_ = -1;  // up to where signals were told
};

}  // namespace engine
