#pragma once
#include <unistd.h>
#include <filesystem>

#include "demo/server/protocol.h"
#include "engine/app/device.h"
#include "engine/app/test_app.h"
#include "engine/data.h"
#include "engine/loop/workers.h"
#include "engine/net.h"
#include "engine/ui.h"
#include "framework/mvc/MVCViewManager.h"
#include "framework/scenes/MVCSceneMgr.h"
#include "startup/launch/Content.h"
#include "startup/login/AnnouncementController.h"
#include "startup/login/LoginController.h"
#include "startup/scenes/Scenes.h"

#include <gtest/gtest.h>

/// The whole client as it is delivered, without a window, and a server in the same thread that can be made to
/// fail.
class ClientTest : public testing::Test {
 protected:
  using Scenes = LumoSDK::Mvc::Mgr::MVCSceneMgr;

  ClientTest() {
    engine::setLogEcho(getenv("LOG") != nullptr);
    auto here = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    static int count = 0;
    saved_ = std::filesystem::temp_directory_path() /
             ("client-" + std::to_string(getpid()) + "-" + std::to_string(count++));
    world_ = here / "demo/world";
    engine::answerRequests([this](const engine::WebRequest& request) { return answer(request); });
    GameLaunch::LaunchOptions::Current() = {.server = "http://demo/config"};
    forget();
  }
  ~ClientTest() override {
    quit();
    engine::answerRequests({});
    engine::catalogue().initialise({});
    std::filesystem::remove_all(saved_);
  }

  /// As by a tap on the icon. What the last run has saved is there.
  void launch() {
    quit();
    app.emplace();
    prepareScreen();
    engine::setFolders(saved_.string(), (world_ / "content").string());
    engine::setLayerNames({{"UI", 5}, {"Avatar", 8}, {"Field", 9}});
    engine::catalogue().initialise(GameLaunch::ContentOf(""));
    engine::loadScene("Scene/Launch");
  }
  /// As on a new device.
  void forget() {
    quit();
    engine::preferences().removeAll();
    std::filesystem::remove_all(saved_);
  }
  void quit() {
    if (!app) return;
    engine::quitComponents();
    engine::preferences().save();
    app.reset();
    engine::resetLoop();
    LumoSDK::Utils::ForgetSingletons();
  }

  bool until(const std::function<bool()>& condition, double seconds = 20) {
    return app->until(condition, seconds);
  }
  template <class Scene>
  bool reaches() {
    return until([] {
      auto scenes = Scenes::Instance();
      return scenes && scenes->IsLoadingComplete && scenes->CurrentScene.template is<Scene>() &&
             scenes->CurrentScene->IsReady;
    });
  }

  /// The button that logs in, while the player can press it.
  engine::Ref<engine::Button> loginButton() {
    auto login = view<Kiv::UI::LoginPanel>();
    if (!login || view<Kiv::UI::AnnouncementPanel>()) return {};
    if (login->BtnContinue->running()) return login->BtnContinue;
    return login->BtnGuestLogin->running() ? engine::Ref<engine::Button>(login->BtnGuestLogin) : nullptr;
  }
  /// Taps through what stands between the start and the home scene.
  bool playToHome() {
    return until([this] {
      if (auto news = view<Kiv::UI::AnnouncementPanel>()) news->BtnClose->clicked({});
      if (auto login = loginButton()) login->clicked({});
      auto scenes = Scenes::Instance();
      return scenes && scenes->IsLoadingComplete && scenes->CurrentScene.is<Kiv::Scenes::HomeScene>();
    });
  }

  template <class View>
  engine::Ref<View> view() {
    auto mvc = LumoSDK::Core::Framework::Instance()->mvc;
    auto manager = mvc ? mvc->Find<Kiv::Utils::MVCViewManager>() : nullptr;
    return manager ? manager->FindView<View>() : nullptr;
  }
  template <class View>
  engine::Ref<View> waitFor() {
    until([this] { return bool(view<View>()); });
    app->frame(20);  // until it can be used
    return view<View>();
  }
  engine::Ref<LumoSDK::Mvc::MVCContext> mvc() { return LumoSDK::Core::Framework::Instance()->mvc; }

  /// Answers in place of the server wherever the address, or the protocol of a request, has this text in it.
  void breakAt(const std::string& place, engine::WebAnswer answer) { broken_ = {{place, std::move(answer)}}; }
  void mend() { broken_.clear(); }

  demo::World world;
  std::optional<engine::TestApp> app;
  std::filesystem::path saved_, world_;
  engine::List<std::string> asked;  // addresses and protocols, as they came

 private:
  engine::WebAnswer answer(const engine::WebRequest& request) {
    std::string path = request.url.substr(std::string("http://demo/").size());
    std::string name = request.method == "GET" ? path : "p=" + header(request, "p");
    asked.add(name);
    for (auto& [place, fault] : broken_)
      if (name.find(place) != name.npos) return fault;
    if (request.method == "POST") {
      auto reply = protocol_.answer(
          {path, request.contentType, request.body,
           [&](std::string_view wanted) { return header(request, wanted); }});
      return {.status = reply.status, .headers = {{"kiv_token", reply.token}}, .body = reply.body};
    }
    path = path.substr(0, path.find('?'));
    if (path == "encrypt") return {.status = 200, .body = "0"};
    if (path.starts_with("content/")) return file(path.substr(8));
    auto page = demo::registry().pages.find(path);
    if (page == demo::registry().pages.end()) return {.status = 404};
    return {.status = 200, .body = local(page->second(world, 80))};
  }

  static std::string header(const engine::WebRequest& request, std::string_view name) {
    for (const auto& [key, value] : request.headers)
      if (key == name) return value;
    return {};
  }
  engine::WebAnswer file(const std::string& name) const {
    auto bytes = engine::Folder((world_ / "news").string()).read(name);
    return bytes ? engine::WebAnswer{.status = 200, .body = *bytes} : engine::WebAnswer{.status = 404};
  }
  /// The game server stands at the same address; so does newer content, for tests that want it.
  std::string local(std::string config) const {
    auto replace = [&](const std::string& from, const std::string& to) {
      for (size_t at = config.find(from); at != config.npos; at = config.find(from, at + to.size()))
        config.replace(at, from.size(), to);
    };
    replace("\"host\":\"127.0.0.1\",\"port\":80", "\"host\":\"demo\",\"port\":0");
    replace("\"resServerUrl\":\"\"",
            offersContent ? "\"resServerUrl\":\"http://demo/content\"" : "\"resServerUrl\":\"\"");
    if (!resources.empty()) replace("\"verRes\":\"1.0.0\"", "\"verRes\":\"" + resources + "\"");
    if (!version.empty()) replace("\"verApp\":\"1.0.0\"", "\"verApp\":\"" + version + "\"");
    return config;
  }

 protected:
  virtual void prepareScreen() {}

  bool offersContent = false;
  std::string resources;  // version of the content that the server wants; empty: ours
  std::string version;    // of the application that the server wants; empty: ours

 private:
  demo::Protocol protocol_{world, std::nullopt};
  std::vector<std::pair<std::string, engine::WebAnswer>> broken_;
};
