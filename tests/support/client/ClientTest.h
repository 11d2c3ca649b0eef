#pragma once
#include <filesystem>
#include <set>

#include "demo/server/protocol.h"
#include "engine/app/device.h"
#include "engine/app/test_app.h"
#include "engine/data.h"
#include "engine/loop/workers.h"
#include "engine/net.h"
#include "engine/ui.h"
#include "features/home/shared/HomePopMenuId.h"
#include "framework/mvc/MVCViewManager.h"
#include "framework/scenes/MVCSceneMgr.h"
#include "startup/launch/Content.h"
#include "startup/login/AnnouncementController.h"
#include "startup/login/LoginController.h"
#include "startup/scenes/Scenes.h"

#include <gtest/gtest.h>

/// The whole client as it is delivered, without a window, and a server in the same thread that can be made to
/// fail. The server's clock is the test's; both begin on Wednesday, 15 May 2024, at 10:00 UTC.
///
/// It is strict. A test fails on every warning, error or exception in the log (so on a missing asset and on a
/// layout that nobody has drawn), on a language key that shows raw, and on an object that outlives the
/// client, unless it has said `expectComplaint`. `LOG=1` prints the log.
class ClientTest : public testing::Test {
 protected:
  using Scenes = LumoSDK::Mvc::Mgr::MVCSceneMgr;

  ClientTest();
  ~ClientTest() override;

  /// A complaint with this text in it is part of what the test is about.
  void expectComplaint(std::string part) { expected_.add(std::move(part)); }

  // Starting and ending

  /// As by a tap on the icon. What the last run has saved is there.
  void launch();
  void quit();
  /// As on a new device.
  void forget();
  /// Taps through what stands between the start and the home scene.
  bool playToHome();
  /// Launches and plays to a home base at rest, as an established player for whom every door is open.
  void playAsVeteran();
  /// The button that logs in, while the player can press it.
  engine::Ref<engine::Button> loginButton();

  // Time

  /// Runs frames until the condition holds; false when it does not within these seconds of the game.
  bool until(const std::function<bool()>& condition, double seconds = 20);
  /// Runs frames, and lets what is loading arrive.
  void wait(double seconds = 0.7);
  /// The device sleeps, or lies switched off, while time passes for the server too.
  void sleepFor(double seconds);

  // Looking

  engine::Ref<LumoSDK::Mvc::MVCContext> mvc();
  template <class Scene>
  bool isIn() {
    auto scenes = Scenes::Instance();
    return scenes && scenes->IsLoadingComplete && scenes->CurrentScene.template is<Scene>() &&
           scenes->CurrentScene->IsReady;
  }
  template <class Scene>
  bool reaches() {
    return until([this] { return isIn<Scene>(); });
  }
  template <class View>
  engine::Ref<View> view() {
    auto manager = mvc() ? mvc()->Find<Kiv::Utils::MVCViewManager>() : nullptr;
    return manager ? manager->FindView<View>() : nullptr;
  }
  /// The view when it can be used, or none when it does not come.
  template <class View>
  engine::Ref<View> waitFor() {
    until([this] { return bool(view<View>()); });
    wait();
    return view<View>();
  }
  template <class View>
  bool closes() {
    return until([this] { return !view<View>(); });
  }
  /// Whether a text with this in it shows, now or soon.
  bool sees(std::string_view part, double seconds = 5);

  // A finger. It waits until it can reach what it is to touch and scrolls there; when it cannot, the test
  // ends.

  void tap(engine::Vec2 pixels);
  void tap(const engine::Node& node) { tap(reach(node)); }
  void tap(const engine::Component& widget) { tap(widget.node()); }
  void tap(const engine::View& cell) { tap(cell.node()); }
  template <class Holder>
    requires requires(const Holder& holder) { *holder; }
  void tap(const Holder& refOrChild) {
    tap(*refOrChild);
  }
  /// Taps a text that reads exactly so.
  void tapText(std::string_view text);
  void tapBuilding(Kiv::BUILD_CATEGORY kind);
  void choose(Kiv::UI::HomePopMenuId entry);  ///< from the menu of the building that was tapped
  void drag(engine::Vec2 from, engine::Vec2 to);
  /// Taps the field and types over what it holds.
  void type(engine::InputField& field, const std::string& text);
  /// Where a finger hits the node.
  engine::Vec2 reach(const engine::Node& node);

  // The server

  /// Answers in place of the server wherever the address, or the "p=" and protocol of a request, has this
  /// text in it. Until `mend`; a later fault takes the place of an earlier one.
  void breakAt(const std::string& place, engine::WebAnswer answer);
  void refuse(int protocol, int code = demo::badRequest);
  void leaveUnanswered(int protocol);
  void mend() { broken_.reset(); }
  int timesAsked(int protocol) const;
  /// The player as the server knows him.
  demo::Account& onServer();

  virtual engine::WebAnswer answer(const engine::WebRequest& request);
  static std::string header(const engine::WebRequest& request, std::string_view name);
  virtual void prepareScreen() {}

  demo::World world;
  std::unique_ptr<engine::TestApp> app;
  std::unique_ptr<engine::NullDevice> phone;
  std::filesystem::path saved_, world_;
  engine::List<std::string> asked;  // addresses and protocols, as they came

  // For the next launch
  std::string deviceLanguage = "en";
  bool offersContent = false;
  std::string resources;  // version of the content that the server wants; empty: ours
  std::string version;    // of the application that the server wants; empty: ours

 private:
  struct Fault {
    std::string place;
    engine::WebAnswer answer;
  };

  void complain(const std::string& text);
  void panTo(const engine::Node& node);
  void lookForRawKeys();
  void lookForLeftovers();
  engine::WebAnswer page(std::string path);
  std::string local(std::string config) const;

  demo::Protocol protocol_{world, std::nullopt};
  std::optional<Fault> broken_;
  int64_t utc_ = 1'715'767'200'000;  // while the client does not run
  std::shared_ptr<void> listening_;
  engine::List<std::string> expected_;
  std::set<std::string> complaints_;
};
