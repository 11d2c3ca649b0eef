#pragma once
#include "engine/anim.h"
#include "engine/scene.h"
#include "framework/LumoTimer.h"
#include "framework/Prelude.h"

namespace Kiv::UI {

/// Shows the effect of an address below its node. One whose layout names an address loads it by itself.
class EffectLoader : public Component {
 public:
  enum class LoadingStatus : int { None = 0, Loading = 1, Loaded = 2, Playing = 3, Finished = 4 };

  /// The effect stands, but does not play yet.
  Signal<> onLoad;
  /// Once for each play that ends, also of an effect that could not be had. A looping one never ends.
  Signal<> onPlayComplete;
  bool playOnLoad = true;
  /// Called this many seconds after the load began, whatever has become of the effect.
  float PlayingTime = 0;
  Action<> PlayingAction;
  /// The loader moves along these points while the effect plays. With curves every waypoint is followed by
  /// its two control points.
  List<Vec3> path;
  bool isBezier = false;
  bool isLocalPath = true;  // else in the world

  /// The newest address wins, whichever effect comes first.
  void Load(const std::string& address);
  void Unload();
  /// Throws before the effect is loaded.
  void Play();
  Task<> SetTimeout(float seconds, Action<> action);
  /// Takes its node away. While the playing action is still to come, the node waits for it, hidden.
  void DestroyHolder();

  const std::string& address() const { return address_; }
  /// For layouts: the effect is loaded when the component starts.
  void setAddress(std::string address) { firstAddress_ = std::move(address); }
  LoadingStatus status() const { return status_; }

  // For scripts
  const Ref<Node>& effectObject() const { return effectObject_; }

 protected:
  void onStart() override;
  void onDestroy() override { Unload(); }

 private:
  void show(const Ref<Template>& effect);
  Task<> callPlayingAction();
  Task<> destroyAfterAction();
  void complete();
  void move(float seconds);
  void faceAlong(const Vec3& direction);

  std::string address_, firstAddress_;
  int turn_ = 0;  // counts what was asked for, so that late effects are known
  LoadingStatus status_ = LoadingStatus::None;
  Ref<Node> effectObject_;
  TaskHandle waiting_;
  Ref<LumoTimer> ending_;
  Tween motion_;
};

}  // namespace Kiv::UI
