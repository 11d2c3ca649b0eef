#pragma once
#include "engine/assets/asset.h"

namespace engine {

/// What the sound track of a timeline can be bound to.
class SoundTarget {
 public:
  virtual ~SoundTarget() = default;
  /// `from` is where in the sound to begin, in seconds.
  virtual void playTimelineSound(const Ref<Asset>& sound, float from) = 0;
  virtual void stopTimelineSound() = 0;
};

}  // namespace engine
