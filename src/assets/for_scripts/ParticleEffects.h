#pragma once
#include "assets/CommonEffectMgr.h"
#include "engine/render.h"

// Components that time an effect by the particles on its own node. They start by themselves.

namespace Kiv::Game {

/// Plays its particles again and again on demand and tells when their time is over.
class ParticleEffect : public Component {
 public:
  static constexpr Vec3 UI_LOCAL_POS{0, 0, -0.5f};

  std::string EffectID;
  CommonEffectType type = CommonEffectType::Model;
  bool cached = false;  // for the owner
  Action<> Callback;    // before the next one
  Action<const Ref<ParticleEffect>&> OnPlayDone;

  /// For the next play. With `useTime` it takes this long, else as long as the particles; 0 never ends.
  void Params(bool cached, bool useTime, float time, Action<> callback);
  void SetParent(const Ref<Node>& parent);
  virtual void Play();
  virtual void Stop();

 protected:
  void onStart() override;
  void onFrame() override;

 private:
  Ref<Particles> particles_;
  bool useTime_ = false, isPlay_ = false;
  float playTime_ = 0, passTime_ = 0;
};

}  // namespace Kiv::Game

namespace LumoSDK::Kits {

using engine::Particles;

/// Plays its particles without end, or for a number of loops. The more of them are left, the longer one
/// lasts: three loops take six times as long as one.
class EffectBasic : public Component {
 public:
  std::string EffectID;
  Ref<Node> target;
  int Loop = -1;       // what is left; -1 is endless
  int LoopOffset = 0;  // for the owner; each play resets it
  float PlayTime = 0;  // of one loop, known from the start on
  /// After the last loop, or at once without particles.
  Action<const Ref<EffectBasic>&> OnPlayDone;

  virtual void Play(int loop);

  // For scripts
  virtual void SetTarget(const Ref<Node>& target);
  void StopPlay(bool hibernate = false);

 protected:
  void onStart() override;

 private:
  Task<> countLoops();

  Ref<Particles> particles_;
  bool inited_ = false;
  TaskHandle counting_;
};

/// Goes when the time of its particles is over.
class EffectAutoDestroy : public Component {
 protected:
  void onStart() override;
};

}  // namespace LumoSDK::Kits

namespace LumoFramework::Extentions {

/// How scripts describe an effect; the client reads none.
struct EffectAttribute : engine::Object {
  std::string Id, Bundle, Template;
  float Time = 0;
};

}  // namespace LumoFramework::Extentions
