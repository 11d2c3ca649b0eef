#pragma once
#include "engine/anim.h"
#include "framework/mvc/MVCComponents.h"
#include "framework/Prelude.h"

namespace Kiv::Battle3 {

/// Plays the cut-scene of a stage with the actors, cameras and sounds of the running scene: each track says
/// in its name whom it moves. From the load to the end the game runs at its usual pace.
class TimeLineCutsceneController : public MVCController {
 public:
  /// `loadFinish` runs also for one that is missing, which is over as soon as it is played.
  void LoadTimeLine(const std::string& sPrefName, Action<> loadFinish);
  void Play(Action<> onPlayOver);
  /// The battle's pace, as the player wants it. During a cut-scene it waits for the end.
  void SetPace(float timeScale);

 protected:
  void OnRemove() override;

 private:
  Task<> LoadTimeLineCo(std::string sPrefName);
  Task<Ref<Node>> instantiate(std::string address);
  void OnDirectorStopped(TimelinePlayer& director);
  void OnLoadFail();
  void end();

  // Each binds a track for one of its names. Whatever is not in the scene stays as the cut-scene has it.
  void LoadTrackRelation();
  void bindTrack(TimelinePlayer& director, const std::string& name, int track);
  void SetSceneObjectTrack(TimelinePlayer& director, const std::string& name, int track);
  void SetAnimatorTrack(TimelinePlayer& director, const std::string& name, int track);
  void SetAudioTrack(TimelinePlayer& director, const std::string& name, int track);
  void SetCameraTrack(TimelinePlayer& director, const std::string& name, int track);
  void SetControlTrack(TimelinePlayer& director, const std::string& name, int track);
  void SetSignalTrack(TimelinePlayer& director, const std::string& name, int track);

  Ref<TimelinePlayer> timeLineDirector;
  Ref<Node> signalReciver;
  List<std::string> timeLineResourceNameList;  // to be released
  Action<> onTimeLineLoadFinish, onTimeLineOver;
  float oldTimeScale = 1;
  bool isRunning_ = false;
};

/// Hears the signal of a cut-scene.
class TimeLineCutsceneSignal : public Component {
 public:
  void OnSignalReceive();

 protected:
  void onAnimationEvent(const std::string& /*name*/, const Value& /*value*/) override { OnSignalReceive(); }
};

}  // namespace Kiv::Battle3
