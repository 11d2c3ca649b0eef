#include "startup/launch/Launcher.h"

#include "assets/Addresses.h"
#include "assets/SoundManager.h"
#include "battle/autoplay/AiFileManager.h"
#include "core/StartupLanguageInit.h"
#include "engine/app/device.h"
#include "engine/core/class_tables.h"
#include "engine/input.h"
#include "features/services/shared/NativeShare.h"
#include "features/tracking/LoggerConfiguration.h"
#include "features/tracking/TrackEventModel.h"
#include "framework/assets/ResourceManager.h"
#include "framework/GameSetting.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "framework/mvc/MVCViewManager.h"
#include "framework/scenes/MVCSceneMgr.h"
#include "net/KivGameHttp.h"
#include "startup/launch/Content.h"
#include "startup/launch/WebConfig.h"
#include "startup/scenes/Scenes.h"
#include "ui/widgets/Look.h"

ENGINE_CLASS(GameLaunch::Launcher, (), ())

namespace GameLaunch {

using LumoSDK::Core::AppEventComponent;
using LumoSDK::Core::Framework;
using LumoSDK::Mvc::Mgr::MVCSceneMgr;

void Launcher::onStart() { Framework::Instance()->Startup({this, &Launcher::OnGameStartup}); }

void Launcher::OnGameStartup() {
  node().keep();
  node().add<AppEventComponent>();
  startServices();
  device().keepAwake(true);
  TreeFiles::install(make<Ai::AiFileManager>());
  MVCSceneMgr::Instance()->OnSwitchFailed = {this, &Launcher::OnSwitchFailed};
  Framework::Instance()->mvc->Register(findNode("UIFrame")->component<MVCViewManager>());
  if (auto logView = findNode("Reporter")) logView->setActive(GameSettingInstance::DevEnvironment);
  logInfo("LogView OK");
  InitAppData();
}

void Launcher::startServices() {
  NSThirdSDK::NativeShare::Instance();
  NSThirdSDK::ThirdSDK::Instance()->Setup();
  Framework::Instance()->mvc->Register<TrackEventModel>();
  errorReports_ = make<LoggerConfiguration>(LaunchOptions::Current().lowestLogged);
}

void Launcher::InitAppData() { start(stage(appData()), EndWith{this}); }
void Launcher::InitGame() { start(stage(game()), EndWith{this}); }

/// No stage may end without a word.
Task<> Launcher::stage(Task<> work) {
  std::string fault;
  try {
    co_await work;
  } catch (const std::exception& failure) {
    logFailure(className(*this), "the launch", failure);
    fault = failure.what();
  }
  if (!fault.empty()) onInitFail(fault);
}

Task<> Launcher::appData() {
  co_await ResourceManager::Initialize();
  co_await Kiv::UI::Look::LoadTheme();
  co_await ResourceManager::LoadAsset<Material>("Common/UISpriteGray");  // for all that is grayed
  auto config = co_await LoadAppConfig();
  if (!config) throw Failure("AppConfig Init Fail!");

  Networking::Impl::NetworkSettings network;
  network.apiVersion = config->apiVersion;
  network.region = config->region;
  const std::string& keys = LaunchOptions::Current().keys;
  if (!keys.empty() && !network.ReadKeys(keys)) throw Failure("the keys are not all there");
  Networking::Impl::KivGameHttp::Instance()->Setup(network);

  auto language = make<Startup::StartupLanguageInit>(config->Languages, config->defaultLanguage);
  co_await until([language] { return language->isDone; });  // so that a question can be read
  co_await App::WebConfig::Instance()->LoadWebConfig();
}

Task<> Launcher::game() {
  auto setting = co_await ResourceManager::LoadAsset<GameSetting>(Addresses::GameSetting);
  if (!setting) throw Failure("the game settings are missing");
  GameSetting::SetInstance(setting);
  GameSettingInstance::Reset();
  co_await startAudio();
  NotifyHelper::ChangeScene<SlashScene>();
}

namespace {

template <class Player>
void addPlayer(SoundManager& manager, const std::string& group) {
  manager.node().add<Player>()->groupName = group;
  if (!manager.GetMixerGroup(group)) logError("No Audio Mixer : " + group);
}

}  // namespace

/// A game without sound is still a game.
Task<> Launcher::startAudio() {
  auto manager = SoundManager::Instance();
  if (manager->mixer) co_return;
  manager->mixer = co_await ResourceManager::LoadAsset<Mixer>("Audio/AudioMixer");
  addPlayer<BgmPlayer>(*manager, "Music");
  addPlayer<SfxPlayer>(*manager, "SoundEffect");
  addPlayer<BattleSfxPlayer>(*manager, "Battle");
}

/// A scene that cannot be shown leads back to the login. Without a login scene there is nothing to play.
void Launcher::OnSwitchFailed(const ClassInfo& scene) {
  if (scene.is(classOf<SlashScene>())) return onInitFail ? onInitFail("TEXT_DOWNLOAD_FAIL") : device().quit();
  NotifyHelper::Send(GameNotifyIds::LOGOUT_SUCCESS);
  NotifyHelper::ChangeScene<SlashScene>(SlashScene::EnterStatus::NetworkError);
}

void Launcher::onFrame() {
  if (input().backPressed()) NotifyHelper::Send(GameNotifyIds::SHOW_EXIT_GAME_DIALOG);
}

}  // namespace GameLaunch
