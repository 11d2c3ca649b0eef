/*
 * Takes the client through two stages and then stays on to handle failed scene changes and the
 * back button. The framework calls OnGameStartup(), which sets up services and starts the first
 * stage, appData(). That one ends with the request for the web config; the answer travels as a
 * message, and its receiver later calls InitGame() for the second stage. Both run inside stage(),
 * which turns an exception into onInitFail.
 */
#include "startup/launch/Launcher.h"

#include "assets/Addresses.h"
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
#include "startup/launch/SimpleAudioStartup.h"
#include "startup/launch/WebConfig.h"
#include "startup/scenes/Scenes.h"
#include "ui/widgets/Look.h"

ENGINE_CLASS(GameLaunch::Launcher, (), ())

void GameLauncher::onStart() {
  LumoSDK::Core::Framework::Instance()->Startup({this, &GameLauncher::OnGameStartup});
}

namespace GameLaunch {

using LumoSDK::Core::AppEventComponent;
using LumoSDK::Core::Framework;
using LumoSDK::Mvc::Mgr::MVCSceneMgr;

void Launcher::OnGameStartup() {
  // The node must outlast the launch scene, because OnSwitchFailed() and onFrame() serve the later
  // scenes too.
  node().keep();
  node().add<AppEventComponent>();
  startServices();
  device().keepAwake(true);
  TreeFiles::install(make<Ai::AiFileManager>());
  logInfo("Ai框架 OK");
  MVCSceneMgr::Instance()->OnSwitchFailed = {this, &Launcher::OnSwitchFailed};
  Framework::Instance()->mvc->Register(findNode("UIFrame")->component<MVCViewManager>());
  logInfo("UI框架 OK");
  if (auto logView = findNode("Reporter")) logView->setActive(GameSettingInstance::DevEnvironment);
  logInfo("LogView OK");
  InitAppData();
}

void Launcher::startServices() {
  NSThirdSDK::NativeShare::Instance();
  NSThirdSDK::ThirdSDK::Instance()->Setup();
  logInfo("ThirdSDK Setup OK");
  Framework::Instance()->mvc->Register<TrackEventModel>();
  errorReports_ = make<LoggerConfiguration>(LaunchOptions::Current().lowestLogged);
  logInfo("埋点统计 OK");
}

// A retry runs the whole of appData() again, so each step in it has to bear being repeated.
void Launcher::InitAppData() { start(stage(appData()), EndWith{this}); }
void Launcher::InitGame() { start(stage(game()), EndWith{this}); }

/// No stage may end without a word.
Task<> Launcher::stage(Task<> work) {
  bool complete = false;
  try {
    co_await work;
    complete = true;
  } catch (const std::exception& failure) {
    logFailure(className(*this), "the launch", failure);
  }
  if (!complete) onInitFail("The game cannot start. Try again?");
}

Task<> Launcher::appData() {
  // Comes before the web config is requested, so that the receivers are in place when the answer
  // is sent.
  onAddNotify();
  logInfo("监听事件 OK");
  co_await ResourceManager::Initialize();
  logInfo("ResourceManager初始化 OK");
  co_await Kiv::UI::Look::LoadTheme();
  auto config = co_await LoadAppConfig();
  // Returns instead of throwing: stage() then sees a finished task and does not report the failure
  // a second time.
  if (!config) co_return onInitFail("AppConfig Init Fail!");
  logInfo("AppConfig加载 OK");

  Networking::Impl::NetworkSettings network;
  network.apiVersion = config->apiVersion;
  network.region = config->region;
  const std::string& keys = LaunchOptions::Current().keys;
  // Having no keys is allowed. Keys that were given but cannot be read end the stage.
  if (!keys.empty() && !network.ReadKeys(keys))
    throw Failure("the keys need publicKey, privateKey and signatureSalt");
  Networking::Impl::KivGameHttp::Instance()->Setup(network);

  auto language = make<Startup::StartupLanguageInit>(config->Languages, config->defaultLanguage);
  co_await until([language] { return language->isDone; });  // so that a question can be read
  logInfo("多语言加载 OK");
  co_await App::WebConfig::Instance()->LoadWebConfig();
  logInfo("WebConfig获取 OK");
}

Task<> Launcher::game() {
  auto setting = co_await ResourceManager::LoadAsset<GameSetting>(Addresses::GameSetting);
  // The exception reaches stage(), which logs it and asks the player.
  if (!setting) throw Failure(std::string("the game settings are missing at ") + Addresses::GameSetting);
  GameSetting::SetInstance(setting);
  GameSettingInstance::Reset();
  co_await ResourceManager::LoadAsset<Material>("Common/UISpriteGray");  // for all that is grayed
  auto audio = make<Startup::SimpleAudioStartup>();
  // The lambda holds its own reference to the audio start for as long as the wait lasts.
  co_await until([audio] { return audio->isDone; });
  NotifyHelper::ChangeScene<SlashScene>();
}

/// A scene that cannot be shown leads back to the login. Without a login scene there is nothing to play.
void Launcher::OnSwitchFailed(const ClassInfo& scene) {
  // This cannot go round in circles. If the home scene fails, SlashScene is opened with
  // NetworkError; if that fails too, the handler is called with SlashScene and takes one of the
  // branches below, which open no scene.
  if (!scene.is(classOf<SlashScene>())) {
    NotifyHelper::Send(GameNotifyIds::LOGOUT_SUCCESS);
    NotifyHelper::ChangeScene<SlashScene>(SlashScene::EnterStatus::NetworkError);
  } else if (onInitFail) {
    onInitFail("TEXT_DOWNLOAD_FAIL");
  } else {
    device().quit();  // the launch's dialog has gone with its scene
  }
}

void Launcher::onFrame() {
  if (input().backPressed() && !InputField::focused())  // there it ends the typing
    NotifyHelper::Send(GameNotifyIds::SHOW_EXIT_GAME_DIALOG);
}

}  // namespace GameLaunch
