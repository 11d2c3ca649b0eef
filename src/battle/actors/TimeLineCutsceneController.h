#pragma once
#include "battle/playback/Timelines.h"
#include "engine/anim.h"
#include "framework/mvc/MVCComponents.h"

namespace Kiv::Battle3 {

/// Plays the cut-scene of a stage with the actors, cameras and sounds of the running scene: each track says
/// in its name whom it moves. Meanwhile the game runs at its usual pace.
class TimeLineCutsceneController : public MVCController, public IStageCutscenes {
 public:
  void PlayStageCutscene(const std::string& name, Action<> onLoaded, Action<> onOver) override;

 protected:
  void OnRemove() override;

 private:
  Task<> LoadAndPlay(std::string name, Action<> onLoaded);
  Task<Ref<Node>> Instantiate(std::string address);
  void LoadTrackRelation();
  /// Binds a track for one of its names.
  void Bind(int track, const std::string& name);
  void OnOver();

  Ref<TimelinePlayer> timeLineDirector;
  Ref<Node> signalReciver;
  List<std::string> timeLineResourceNameList;  // to be released
  Action<> onTimeLineOver;
  Opt<float> oldTimeScale;  // while one is played
};

/// Hears the signal of a cut-scene.
class TimeLineCutsceneSignal : public Component {
 public:
  void OnSignalReceive();

 protected:
  void onAnimationEvent(const std::string& /*name*/, const Value& /*value*/) override { OnSignalReceive(); }
};

}  // namespace Kiv::Battle3
