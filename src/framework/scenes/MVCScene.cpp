#include "framework/scenes/MVCScene.h"

#include "engine/core/class_tables.h"
#include "engine/render/renderers.h"
#include "engine/render/surroundings.h"
#include "framework/messages/NotifyCenter.h"
#include "framework/messages/NotifyIds.h"
#include "framework/messages/SoundNotifyArg.h"

ENGINE_CLASS(LumoSDK::Mvc::MVCScene, (engine::Component), ())

namespace LumoSDK::Mvc {

constexpr NotifyId playSound{"SCENE_SFX"};

void MVCScene::onCreate() {
  auto canvas = findNode("Canvas");
  SceneCanvas = canvas ? canvas->component<Canvas>() : nullptr;
  if (!SceneCanvas) SceneCanvas = Node::create("Canvas")->add<Canvas>();
  UICanvas = &SceneCanvas->node();
}

void MVCScene::Setup(Ref<MVCSceneDependProvider> provider, MVCContext& context) {
  if (dependenceProvider || mvc) throw Failure("Has already setup!");
  dependenceProvider = std::move(provider);
  SetMvc(context);
}

void MVCScene::SetMvc(MVCContext& context) {
  mvc = &context;
  context.SetScene(this);
}

Ref<AssetCache> MVCScene::Dependencies() const {
  return dependenceProvider ? dependenceProvider->assetCache : nullptr;
}

Ref<Object> MVCScene::FindDependency(const std::string& address) const {
  auto assets = Dependencies();
  return assets ? (*assets)[address] : nullptr;
}

void MVCScene::OnRegister() {
  if (auto* declared = findSceneAttribute(SceneType()))
    for (const ComponentRow& row : declared->Components)
      if (!row.stays || !mvc->Find(*row.type)) row.registerIn(*mvc.lock());
}

void MVCScene::OnRemove() {
  if (auto* declared = findSceneAttribute(SceneType()))
    for (const ComponentRow& row : declared->Components)
      if (!row.stays) mvc->UnRegister(*row.type);
}

// Becoming ready

namespace {

/// A scene may be one of its own jobs. Those that a preparation leaves undone must not keep it for good.
struct DropsUndoneJobs {
  Ref<Object> scene;  // whose list it is
  List<Ref<IMVCStartup>>& jobs;
  ~DropsUndoneJobs() { jobs.clear(); }
};

}  // namespace

Task<> MVCScene::ScenePrepare() {
  DropsUndoneJobs atTheEnd{this, startupItems_};
  co_await ConstructSceneLayout();
  co_await OnScenePrepare();
  OnRegister();
  co_await frameEnd();  // here the components become live,
  co_await frameEnd();  // and here those that they brought along
  co_await runStartups();
}

Task<> MVCScene::runStartups() {
  auto jobs = std::exchange(startupItems_, {});
  jobs.sort([](const Ref<IMVCStartup>& a, const Ref<IMVCStartup>& b) {
    return a->priority() > b->priority();
  });
  for (int i = 0; i < jobs.size(); ++i) co_await jobs[i]->Startup();
}

void MVCScene::Ready(int64_t loadingTime) {
  LoadingDuration = loadingTime;
  readyTime_ = utcNow();
  std::string music = dependenceProvider ? dependenceProvider->BGM() : std::string();
  if (!music.empty())
    notifier->SendNotifyImmediately(playSound, make<Kiv::SoundNotifyArg>(music, Kiv::SoundType::BGM, true));
  IsReady = true;
  OnSceneReady();
}

// The layout

Task<> MVCScene::ConstructSceneLayout() {
  auto layout = dependenceProvider->SceneLayoutInfo;
  if (!layout) co_return;
  lightUp(*layout);
  for (const SceneNode& planned : layout->Nodes)
    if (!planned.isBuilding()) place(planned);
  combineStatic(node());
}

void MVCScene::lightUp(const SceneInfo& layout) {
  Surroundings& around = surroundings();
  around.sky = layout.ambientSkyColor.orElse(layout.AmbientColor);
  around.equator = layout.ambientEquatorColor.orElse(layout.AmbientColor);
  around.ground = layout.ambientGroundColor.orElse(layout.AmbientColor);
  if (layout.Fog) {
    around.fog = Surroundings::Fog(layout.FogMode);
    around.fogColor = layout.FogColor;
    around.fogStart = layout.FogStart;
    around.fogEnd = layout.FogEnd;
    around.haloStrength = layout.FogStrent;
  }
  auto textureAt = [&](const std::string& address) { return Dependencies()->Get<Texture>(address); };
  around.lightmaps = layout.LightsColors.map(textureAt);
  around.lightDirections.clear();
  if (layout.LightsmapMode != LightmapMode::NonDirectional)
    around.lightDirections = layout.LightsDirs.map(textureAt);
}

void MVCScene::place(const SceneNode& planned) {
  auto model = Dependencies()->Get<Template>(planned.Address);
  if (!model) return;
  auto placed = model->instantiate(model->plan.isStatic ? &node() : nullptr);
  placed->setLocal({planned.Position, euler(planned.Rotation), planned.Scale});
  placed->setPosition(planned.Position);
  placed->name = planned.InstanceName;

  if (planned.LightNodes.empty()) return;
  auto renderers = placed->componentsBelow<Renderer>();
  if (renderers.size() != planned.LightNodes.size()) {
    placed->isStatic = false;
    return;
  }
  for (int i = 0; i < renderers.size(); ++i) {
    renderers[i]->lightmapIndex = planned.LightNodes[i].lightmapIndex;
    renderers[i]->lightmapOffset = planned.LightNodes[i].lightmapOffsetScale;
  }
}

// Leaving

Task<> MVCScene::BeforeDestroy() {
  co_await OnSceneDestroy();
  OnRemove();
  notifier->RemoveAll();
  guard(this, "SCENE_CLOSE", [&] { notifier->SendNotifyImmediately(Notification::NotifyIds::SCENE_CLOSE); });
  co_await nextFrame();
  mvc->UnRegisterAll([](IMVCComponent& each) { return dynamic_cast<IMVCView*>(&each) != nullptr; });
}

}  // namespace LumoSDK::Mvc
