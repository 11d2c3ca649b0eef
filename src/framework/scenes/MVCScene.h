#pragma once
#include "engine/scene.h"
#include "engine/ui/canvas.h"
#include "framework/mvc/IMVCStartup.h"
#include "framework/mvc/MVCNotifier.h"
#include "framework/scenes/MVCSceneDependProvider.h"

namespace LumoSDK::Mvc {

/// A screen of the game. The scene manager makes it and leads it through its life: layout, own preparation,
/// components, start-up jobs, ready; at the end `BeforeDestroy`.
class MVCScene : public Component, public IMVCScene, public IMVCStartupScene, public IMVCComponent {
 public:
  Weak<MVCContext> mvc;
  Ref<MVCNotifier> notifier = make<MVCNotifier>();
  Ref<Canvas> SceneCanvas;
  Ref<Node> UICanvas;  ///< which carries it
  Ref<MVCSceneDependProvider> dependenceProvider;
  bool IsReady = false;
  int64_t LoadingDuration = 0;  ///< milliseconds from the request until it was ready

  /// Once. A scene that is made by hand has no provider and calls `SetMvc` instead.
  void Setup(Ref<MVCSceneDependProvider> provider, MVCContext& context);
  void SetMvc(MVCContext& context) override;
  void Register() override { OnRegister(); }
  void Remove() override { OnRemove(); }
  void AddStartup(Ref<IMVCStartup> job) override { startupItems_.add(std::move(job)); }

  /// What the scene was asked to show.
  Value SceneParams() const { return dependenceProvider ? dependenceProvider->SceneData : Value(); }
  /// What was loaded with the scene, by address.
  Ref<AssetCache> Dependencies() const;
  Ref<Object> FindDependency(const std::string& address) const override;
  const ClassInfo& SceneType() const override { return *classOf(*this); }
  /// Milliseconds since it was ready; 0 for one that is left while it loads.
  int64_t Duration() const { return IsReady ? utcNow() - readyTime_ : 0; }

  /// How much of the progress shown belongs to loading, and how much to the preparation.
  virtual int SceneDependceJobCount() const { return 100; }
  virtual int ScenePrepareJobCount() const { return 0; }
  int TotalJobCount() const { return SceneDependceJobCount() + ScenePrepareJobCount(); }

  Task<> ScenePrepare();
  void Ready(int64_t loadingTime);
  Task<> BeforeDestroy();
  /// A place for scripts.
  void Dispose() {}

 protected:
  /// Registers what the scene declares.
  virtual void OnRegister();
  virtual void OnRemove();
  /// Lights the scene and places what its layout names.
  virtual Task<> ConstructSceneLayout();
  virtual Task<> OnScenePrepare() { co_return; }
  virtual void OnSceneReady() {}
  virtual Task<> OnSceneDestroy() { co_return; }
  void onCreate() override;

 private:
  void lightUp(const SceneInfo& layout);
  void place(const SceneNode& planned);
  Task<> runStartups();

  List<Ref<IMVCStartup>> startupItems_;
  int64_t readyTime_ = 0;
};

}  // namespace LumoSDK::Mvc
