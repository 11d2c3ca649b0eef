#pragma once
#include "framework/Framework.h"
#include "framework/messages/SceneNotifyArg.h"
#include "framework/scenes/MVCScene.h"

namespace LumoSDK::Mvc::Mgr {

/// Leads from one scene to the next. Whoever wants another scene posts a SceneNotifyArg (`ChangeScene`). A
/// wish that comes during a switch ends it as soon as possible; of several the newest counts.
class MVCSceneMgr : public PersistentSinglton<MVCSceneMgr> {
 public:
  Ref<MVCScene> CurrentScene;  ///< shown or being built; none before the first switch
  const ClassInfo* FromSceneType = nullptr;
  const ClassInfo* CurrentSceneType = nullptr;
  const SceneAttribute* FromSceneAttr = nullptr;
  const SceneAttribute* CurrentSceneAttr = nullptr;

  int64_t LoadingDuration = 0;  ///< milliseconds that the last switch took
  float LoadingProgress = 0;    ///< of the running switch, from 0 to 1
  bool IsLoadingComplete = true;

  Action<> OnLeaving;  ///< a switch begins, and the old scene still shows
  /// A switch broke off, so there is nothing to see: this must bring the player to another scene.
  Action<const ClassInfo&> OnSwitchFailed;

 protected:
  void Initializer() override;

 private:
  void onSceneChange(NotifyArg& arg);
  void begin(Ref<SceneNotifyArg> request);
  void announce(NotifyId id, const Ref<SceneNotifyArg>& request = {});
  Task<> run(Ref<SceneNotifyArg> request);
  Task<> leaveScene(Ref<MVCSceneDependProvider> next);
  Task<> replaceWorld(std::string address);
  Task<> openScene(Ref<MVCSceneDependProvider> provider);
  Task<> fillScene();
  void makeReady();

  Ref<SceneNotifyArg> wish_;  // that came during the switch
  int64_t startLoadTime_ = 0;
};

}  // namespace LumoSDK::Mvc::Mgr
