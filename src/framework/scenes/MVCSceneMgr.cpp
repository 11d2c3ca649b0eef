#include "framework/scenes/MVCSceneMgr.h"

#include "engine/core/class_tables.h"
#include "engine/loop/priority.h"
#include "engine/render/surroundings.h"
#include "engine/script/lua.h"
#include "framework/assets/ResourceManager.h"
#include "framework/messages/NotifyCenter.h"
#include "framework/messages/NotifyIds.h"

ENGINE_CLASS(LumoSDK::Mvc::Mgr::MVCSceneMgr, (),
             (CurrentScene, LoadingDuration, LoadingProgress, IsLoadingComplete))

namespace LumoSDK::Mvc::Mgr {

using Kiv::Game::CacheLevel;
using Kiv::Game::ResourceManager;

void MVCSceneMgr::Initializer() {
  NotifyCenter::Instance()->Receive(NotifyIds::SCENE_CHANGE, {this, &MVCSceneMgr::onSceneChange});
}

void MVCSceneMgr::onSceneChange(NotifyArg& arg) {
  auto request = arg.to<SceneNotifyArg>();
  if (!request || !request->Scene || !findSceneAttribute(*request->Scene)) return;
  if (IsLoadingComplete)
    begin(request);
  else
    wish_ = request;
}

void MVCSceneMgr::begin(Ref<SceneNotifyArg> request) {
  guard(this, "the end of a scene", [&] { OnLeaving(); });
  FromSceneAttr = CurrentSceneAttr;
  FromSceneType = CurrentScene ? &CurrentScene->SceneType() : nullptr;
  CurrentSceneAttr = findSceneAttribute(*request->Scene);
  CurrentSceneType = request->Scene;
  startLoadTime_ = utcNow();
  IsLoadingComplete = false;
  LoadingProgress = 0;
  start(run(request), EndWith{this});
}

Task<> MVCSceneMgr::run(Ref<SceneNotifyArg> request) {
  const SceneAttribute& declared = *CurrentSceneAttr;
  auto provider = make<MVCSceneDependProvider>(declared, request->Params);
  bool failed = false;
  try {
    if (declared.DependProvider) provider = declared.DependProvider(declared, request->Params);
    announce(NotifyIds::PRE_SWITCH_SCENE, request);
    announce(NotifyIds::SWITCH_SCENE);
    co_await provider->GetDependencies();
    HighPriority untilPrepared;
    if (!wish_ && CurrentScene) co_await leaveScene(provider);
    if (!wish_ && FromSceneAttr)
      co_await replaceWorld(provider->SceneAddress());  // the first scene stands in that of the launch
    if (!wish_) co_await openScene(provider);
  } catch (const std::exception& failure) {
    logFailure(CurrentSceneType->name, "the switch to it", failure);
    failed = true;
  }
  bool isShown = CurrentScene && CurrentScene->dependenceProvider == provider;
  if (!isShown) ResourceManager::ReleaseAssets(provider->assetCache);
  if (!wish_ && !failed) makeReady();

  IsLoadingComplete = true;
  if (wish_) {
    begin(std::exchange(wish_, {}));
  } else if (failed) {
    OnSwitchFailed(*request->Scene);
  } else {
    announce(NotifyIds::POST_SWITCH_SCENE, request);
    NotifyCenter::Instance()->Send(NotifyIds::SCENE_CHANGED, request);
  }
}

/// A listener that fails must not end the switch.
void MVCSceneMgr::announce(NotifyId id, const Ref<SceneNotifyArg>& request) {
  guard(this, id.text(), [&] { NotifyCenter::Instance()->Send(id, request, true); });
}

/// What both scenes need goes from hand to hand, so that it is not loaded again.
Task<> MVCSceneMgr::leaveScene(Ref<MVCSceneDependProvider> next) {
  co_await CurrentScene->BeforeDestroy();
  auto held = CurrentScene->Dependencies();
  for (const std::string& address : next->dependencies.items())
    if (held->ContainsKey(address) && !next->assetCache->ContainsKey(address))
      next->assetCache->PushInto(address, held->PopOut(address));
  ResourceManager::ReleaseAssets(held);
  co_await ResourceManager::ReleaseScene()->Done();
  ResourceManager::CleanUpTag(CacheLevel::SceneLevel);
}

Task<> MVCSceneMgr::replaceWorld(std::string address) {
  co_await ResourceManager::LoadScene(address)->Done();
  if (engine::openScene() != address) throw Failure(address + " could not be opened");
  surroundings() = {};
}

Task<> MVCSceneMgr::openScene(Ref<MVCSceneDependProvider> provider) {
  const ClassInfo& type = *CurrentSceneType;
  CurrentScene = Node::create(type.shortName)->add(type.name).as<MVCScene>();
  CurrentScene->Setup(provider, *Framework::Instance()->mvc);
  co_await fillScene();
  if (wish_) co_return;

  // A start-up job may wait for something that a logout has just ended.
  auto preparing = start(CurrentScene->ScenePrepare(), EndWith{CurrentScene});
  co_await until([this, preparing] { return preparing.done() || wish_; });
  if (!preparing.done())
    preparing.stop();
  else
    co_await preparing;
}

Task<> MVCSceneMgr::fillScene() {
  auto provider = CurrentScene->dependenceProvider;
  float share = ratio(CurrentScene->SceneDependceJobCount(), CurrentScene->TotalJobCount());
  auto loading = ResourceManager::LoadAssets(provider->dependencies.items(), {}, provider->assetCache);
  while (!loading->IsDone()) {
    LoadingProgress = loading->PercentComplete() * share;
    co_await nextFrame();
  }
}

void MVCSceneMgr::makeReady() {
  LoadingDuration = utcNow() - startLoadTime_;
  guard(CurrentScene.object(), "Ready", [&] { CurrentScene->Ready(LoadingDuration); });
  collectGarbage();
  LoadingProgress = 1;
}

}  // namespace LumoSDK::Mvc::Mgr
