/*
 * Checks the component that calls script functions from the frame loop. Scripts define the
 * functions first, OnInit then picks them up, frames call them, and OnDispose lets them go.
 */
#include "framework/LuaScriptManager.h"
#include "tests/support/framework/FrameworkTest.h"

namespace Kiv::Utils {
namespace {

struct LuaUpdaterTest : FrameworkTest {
  Ref<Lua> scripts = LuaScriptManager::Instance()->GetLuaEnv();
  Ref<LuaUpdater> updater = Node::create("Scripts")->add<LuaUpdater>();

  std::string run(const char* text) { return scripts->run(text, "test").text(); }
};

TEST_F(LuaUpdaterTest, CallsWhatTheScriptsOfferInEveryFrame) {
  run("function Update(time, real) updates = (updates or 0) + 1 total = (total or 0) + time end "
      "function FixedUpdate(step) fixed = step end "
      "function PublicMsgInterface(text) return text .. '!' end");
  updater->OnInit(*scripts);
  clock.frame(0.1);
  clock.frame(0.1);
  // The two frames of 0.1 add up to about 0.2; the bounds leave room for rounding.
  EXPECT_EQ(run("return updates, total > 0.19 and total < 0.21, fixed > 0.019"), "2, True, True");
  EXPECT_EQ(updater->luaGetJsonMsg("[]"), "[]!");

  updater->OnDispose();
  clock.frame(0.1);
  EXPECT_EQ(run("return updates"), "2");
  // After disposal the function taken from the script is empty, so callers can test it before use.
  EXPECT_FALSE(updater->luaGetJsonMsg);
}

TEST_F(LuaUpdaterTest, AFailureIsToldAndTheNextFrameCallsAgain) {
  run("function Update() calls = (calls or 0) + 1 error('broken') end");
  updater->OnInit(*scripts);
  // The count is taken beforehand and compared as a difference, so earlier complaints do not
  // matter.
  int before = complaints("luaUpdate err : ");
  clock.frame(0.1);
  clock.frame(0.1);
  EXPECT_EQ(complaints("luaUpdate err : ") - before, 2);
  EXPECT_EQ(run("return calls"), "2");
}

}  // namespace
}  // namespace Kiv::Utils
