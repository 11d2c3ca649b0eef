#pragma once
#include "engine/anim/clip.h"
#include "engine/render/enlisted.h"

namespace engine {

/// A named clip of an animator.
struct AnimatorState {
  std::string name;
  std::string address;  // where the clip came from, in files
  Ref<AnimationClip> clip;
  float speed = 1;
  bool loop = false;
  std::string next;    // follows at the end of a clip that does not loop
  float fade = 0.15f;  // seconds into the next state
};

struct AnimatorLayer {
  std::string name;
  float weight = 1;
  std::string start;  // the default state; the first one when empty
  List<AnimatorState> states;

  /// The place of the state, or -1.
  int find(std::string_view state) const;
};

/// The states that an animator can be in. Later layers lie over earlier ones.
class AnimatorController : public Asset {
 public:
  List<AnimatorLayer> layers;
};

/// Plays the clips of its controller on the nodes below. It begins in its default states; disabling or hiding
/// keeps the present ones. A state that it does not have changes nothing.
class Animator : public Component, public Enlisted<Animator> {
 public:
  static constexpr int anyLayer = -1;  // the first one that has the state
  enum class FadeTime {
    Seconds,
    OfRunning,  // as a fraction of the running state's clip
  };

  float speed = 1;

  const Ref<AnimatorController>& controller() const { return controller_; }
  void setController(Ref<AnimatorController> controller);

  /// `time` is a fraction of the clip.
  void play(std::string_view state, int layer = anyLayer, float time = 0);
  void crossFade(
      std::string_view state, float duration, FadeTime unit = FadeTime::Seconds, int layer = anyLayer);
  bool has(std::string_view state, int layer = anyLayer) const { return find(state, layer).state >= 0; }

  /// The name of the present state; empty when there is none.
  std::string state(int layer = 0) const;
  /// How often the clip of the present state has run: 0.5 in its middle, 1 and more once it has ended.
  float normalizedTime(int layer = 0) const;
  float weight(int layer) const;
  void setWeight(int layer, float weight);
  /// All clips of all states, for their names and lengths.
  List<Ref<AnimationClip>> clips() const;

  /// One pass of a frame.
  void step(float seconds);
  /// A timeline shows its own clip in this frame.
  void yieldFrame();

 private:
  struct Place {
    int layer = -1;
    int state = -1;
  };
  struct Run {
    int state = -1;
    double time = -1;  // of the clip; below 0 nothing has been shown yet
    ClipBinding binding;
  };
  struct LayerRun {
    float weight = 1;
    Run now, before;
    float fade = 0, faded = 0;  // seconds
  };

  Place find(std::string_view state, int layer) const;
  const AnimatorState& stateOf(int layer, const Run& run) const;
  void enter(Place place, float fade, double time);
  void move(int layer, Run& run, double seconds, bool tells);
  void show(int layer, Run& run, float weight);

  Ref<AnimatorController> controller_;
  List<LayerRun> layers_;
  std::vector<ClipEvent> due_;
  int64_t yielded_ = -1;
};

}  // namespace engine
