#pragma once
#include "assets/GameActor.h"
#include "framework/Prelude.h"

namespace Kiv::Game {

/// Stands on the root of an effect: how long it plays, and what it follows. It starts everything below it.
class Effect : public Component {
 public:
  std::string id;
  float Time = 0;        // seconds of one play
  bool IsLoop = false;   // never ends by itself
  bool IsAnim = false;   // has animators to start and stop
  bool IsCache = false;  // for owners that keep effects
  bool isFollowBonePosition = true;
  Ref<Node> followBoneNode;

  /// A looping effect tells at once.
  Action<const Ref<Effect>&> OnPlayComplete;
  Action<const Ref<Effect>&> OnRecycleOrDestroy;

  void Play();
  /// Nothing is told.
  void Stop();

 protected:
  void onFrame() override;

 private:
  bool isActive_ = false;
  float playTime_ = 0;
};

}  // namespace Kiv::Game

namespace Kiv::Battle3 {

/// What an effect of a battle hangs on: nothing, the root of a model, or the place of its location.
enum class EffectAnchor : int { World = 0, Box = 1, Bone = 2 };

/// Stands on the root of every effect that characters use.
class BattleEffect : public Component {
 public:
  std::string id;
  float time = 0;  // seconds; a looping one plays until it is stopped
  bool loop = false;
  bool dontRotate = false;
  EffectAnchor anchor{};
  EffectLocation location{};

  void Play();
  void Stop();

 protected:
  void onStart() override;

 private:
  void gather();

  Opt<List<Ref<Animator>>> animators_;
};

}  // namespace Kiv::Battle3
