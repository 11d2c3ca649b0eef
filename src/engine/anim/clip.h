#pragma once
#include "engine/assets/asset.h"
#include "engine/core/numbers.h"
#include "engine/scene/node.h"

namespace engine {

/// One changing thing in a clip.
struct ClipTrack {
  enum class Way : uint8_t {
    Step,  // holds until the next key
    Linear,
    Smooth,  // rests at each key
    Cubic,   // each key has three values: the slope towards it, itself, the slope away from it
  };

  std::string path;    // of the node, seen from the animated one; "" is the animated one itself
  std::string member;  // "position", "rotation", "euler", "scale", or a component's, as "Image.color"
  Way way = Way::Linear;
  std::vector<float> times;
  std::vector<Vec4> values;

  /// `near` remembers where the last look-up ended.
  Vec4 at(float time, uint32_t& near) const;
};

/// Calls `onAnimationEvent` on the components of the animated node.
struct ClipEvent {
  float time = 0;
  std::string name;
  Value value;
};

/// How nodes and members of components change over a time.
class AnimationClip : public Asset {
 public:
  std::string name;
  float length = 0;
  std::vector<ClipTrack> tracks;
  std::vector<ClipEvent> events;  // by time

  /// The events after `from` up to `to`, both counted on in loops when the clip repeats.
  template <class Each>
  void eachEvent(double from, double to, bool loop, Each each) const;
};

struct ModelData;
/// The clips of a model file.
std::vector<Ref<AnimationClip>> clipsOf(const ModelData& model);

/// The things that a clip changes below one node. They are looked up at the first use; what is missing is
/// passed over.
class ClipBinding {
 public:
  ClipBinding() = default;
  ClipBinding(Ref<AnimationClip> clip, Node& root);

  const Ref<AnimationClip>& clip() const { return clip_; }
  /// Shows the clip at a time; below weight 1 mixed with how things are.
  void show(float time, float weight = 1);

 private:
  enum class Kind : uint8_t { Position, Rotation, Euler, Scale, Member };
  struct Target {
    Kind kind;
    uint32_t track;
    uint32_t near = 0;
    Weak<Object> object;  // a node or a component
    const Member* member = nullptr;
    const Property* property = nullptr;
  };

  void showMember(const Target& target, Vec4 value, float weight) const;

  Ref<AnimationClip> clip_;
  std::vector<Target> targets_;
};

template <class Each>
void AnimationClip::eachEvent(double from, double to, bool loop, Each each) const {
  if (events.empty()) return;
  if (!loop || length <= 0) {
    for (const ClipEvent& event : events)
      if (event.time > from && event.time <= to) each(event);
    return;
  }
  from = std::max(from, to - double(length));  // a long frame tells each event once
  for (double round = std::max(std::floor(from / length), 0.0); round * length <= to; ++round)
    for (const ClipEvent& event : events)
      if (double at = round * length + event.time; at > from && at <= to) each(event);
}

}  // namespace engine
