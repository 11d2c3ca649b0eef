/*
 * Checks that events of the application reach both controllers and message listeners, and that
 * single components live on their own nodes until they destroy themselves. Hooks and listeners
 * write into one string, which heard() returns and empties.
 */
#include "framework/IAppEvent.h"
#include "framework/messages/NotifyIds.h"
#include "framework/mvc/MVCComponents.h"
#include "tests/support/framework/FrameworkTest.h"

namespace Kiv {
namespace {

std::string told;

class CaringController : public MVCController, public Controllers::IAppEvent {
 public:
  void OnAppGoBackGround() override { told += "away "; }
  // Fails on purpose: the quit hook must still be called after it.
  void OnAppGoForeground() override { throw Failure("not now"); }
  void OnAppQuit() override { told += "quit "; }
};

class Clockwork : public PersistentSinglton<Clockwork> {
 protected:
  void Initializer() override { told += "begun "; }
};

class ScriptHost : public PersistentSingleton<ScriptHost> {
 protected:
  void Init() override { told += "init "; }
  void Dispose() override { told += "disposed "; }
};

struct FrameworkStartTest : FrameworkTest {
  FrameworkStartTest() { told.clear(); }
  // Input is shared between tests, so what was fed here is cleared away.
  ~FrameworkStartTest() override { input().reset(); }
  std::string heard() { return std::exchange(told, {}); }
};

TEST_F(FrameworkStartTest, TheApplicationsLifeIsTold) {
  auto owner = make<Object>();
  for (auto id : {NotifyIds::APP_PAUSE, NotifyIds::APP_RESUME, NotifyIds::APP_KEY_DOWN})
    messages().Receive(
        id, {owner, [id](NotifyArg& arg) { told += std::string(id.text()) + arg.Params.text() + " "; }});
  mvc().Register<CaringController>();
  Node::create("Launcher")->add<AppEventComponent>();
  clock.frame();

  input().feed({.kind = InputEvent::Kind::Key, .key = Key::Back});
  clock.frames(3);
  // One key press gives one message over three frames, and the Back key arrives as 27.
  EXPECT_EQ(heard(), "Application_KeyDown27 ");
  pauseComponents();
  resumeComponents();
  quitComponents();
  clock.frame();
  // The controller's hooks run straight away, while the messages wait for the frame and so come
  // after "quit".
  EXPECT_EQ(heard(), "away quit Application_Pause Application_Resume ");
  EXPECT_EQ(complaints("not now"), 1);
}

TEST_F(FrameworkStartTest, SingleComponentsOutliveTheirScene) {
  auto one = Clockwork::Instance();
  clock.frame();
  EXPECT_EQ(Clockwork::Instance(), one);
  EXPECT_EQ(one->node().name, "FrameworkDemon");
  auto host = ScriptHost::Instance();
  EXPECT_EQ(ScriptHost::Instance(), host);
  EXPECT_EQ(host->node().path(), "Boot/ScriptHost");
  host->DestroySelf();
  // After DestroySelf the next Instance builds a new object, which is why "init" appears twice
  // with "disposed" between.
  EXPECT_NE(ScriptHost::Instance(), host);
  EXPECT_EQ(heard(), "begun init disposed init ");
}

}  // namespace
}  // namespace Kiv
