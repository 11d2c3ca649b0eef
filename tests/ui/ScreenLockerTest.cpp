/*
 * Checks how the screen locker shuts input off and lets it through again. Locks and unlocks travel
 * as notifications with an optional owner, and the test clock is moved by hand, so each check
 * falls at a known moment. The gate closes at once, even before prepare() has brought the layout,
 * while the explaining text follows about a second after the latest lock.
 */
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyIds.h"
#include "tests/support/ui/UiTest.h"
#include "ui/dialogs/ScreenLockerController.h"

namespace Kiv::UI {
namespace {

struct ScreenLockerTest : UiTest {
  ScreenLockerTest() { locker = add<ScreenLockerController>(); }

  void lock(Ref<Object> owner = {}) { post(GameNotifyIds::SCENE_LOCK, owner); }
  void unlock(Ref<Object> owner = {}) { post(GameNotifyIds::SCENE_UNLOCK, owner); }
  void post(NotifyId id, Ref<Object> owner) { messages().Send(id, make<NotifyArg>(Value(owner)), true); }
  void prepare() {
    auto done = start(locker->Startup(), Keep{locker});
    settle();
  }
  Ref<Node> shown(const char* part) {
    auto view = findNode("UIFrame/Block/CommonScreenLocker");
    auto node = view ? view->child(part) : nullptr;
    return node && node->activeInTree() ? node : nullptr;
  }
  Ref<ScreenLockerController> locker;
};

TEST_F(ScreenLockerTest, BlocksAtOnceAndExplainsAfterASecond) {
  lock();  // before its layout is there
  EXPECT_TRUE(gate().closed());
  unlock();
  EXPECT_FALSE(gate().closed());

  prepare();
  lock();
  clock.advance(0.5);
  EXPECT_TRUE(shown("Mask"));
  EXPECT_FALSE(shown("Txt"));
  lock();  // begins the second anew
  clock.advance(0.2);
  unlock();
  // Only 0.2 + 0.6 = 0.8 seconds have passed since the second lock, though 1.3 since the first,
  // and the one unlock has taken back just one of the two.
  clock.advance(0.6);
  EXPECT_FALSE(shown("Txt"));
  clock.advance(0.4);
  EXPECT_TRUE(shown("Txt"));
  EXPECT_TRUE(gate().closed());
  unlock();
  EXPECT_FALSE(shown("Mask"));
  EXPECT_FALSE(gate().closed());
  unlock();  // one too many
  lock();
  EXPECT_TRUE(gate().closed());
}

TEST_F(ScreenLockerTest, LateUnlocksOfAnotherSceneOpenNothing) {
  prepare();
  auto request = make<Object>(), next = make<Object>();
  lock(request);
  lock();
  messages().Send(NotifyIds::PRE_SWITCH_SCENE, true);
  clock.advance(0.3);
  EXPECT_FALSE(gate().closed());
  lock(next);
  // The switch of scenes has already dropped this lock, so its late unlock must not count against
  // the one of next.
  unlock(request);
  clock.advance(0.3);
  EXPECT_TRUE(gate().closed());
  unlock(next);
  EXPECT_FALSE(gate().closed());
}

TEST_F(ScreenLockerTest, AnUnlockWithoutANameTakesWhatIsThere) {
  auto script = make<Object>();
  lock(script);
  clock.advance(0.3);
  unlock();
  EXPECT_FALSE(gate().closed());
}

TEST_F(ScreenLockerTest, AQuickAnswerLeavesNothingUnderTheFingerToADoubleTap) {
  Vec2 at(50, 50);
  auto buy = Node::create("Buy", &canvas->node())->add<Button>();
  buy->node().add<Image>();
  Rect::of(buy->node()).setSize({5000, 5000});
  int bought = 0;
  buy->clicked.set(
      {buy, [&] {
         ++bought;
         auto request = make<Object>();
         lock(request);
         unlock(request);
       }});
  clock.frame();
  tap(at);
  // Lock and unlock both fell within the first tap. The tap 0.15 seconds later must still buy
  // nothing, while one another 0.3 seconds on counts.
  clock.advance(0.15);
  tap(at);
  EXPECT_EQ(bought, 1);
  clock.advance(0.3);
  tap(at);
  EXPECT_EQ(bought, 2);
}

TEST_F(ScreenLockerTest, OpensWhenWhoLockedItIsGone) {
  prepare();
  auto request = make<Object>();
  lock(request);
  clock.advance(1.1);
  EXPECT_TRUE(shown("Txt"));
  // The locker must not keep the owner alive: once the test lets go of it, the lock has to end by
  // itself.
  request = nullptr;
  clock.frames(2);
  EXPECT_FALSE(gate().closed());
  EXPECT_FALSE(shown("Mask"));

  lock();
  mvc().UnRegister<ScreenLockerController>();
  clock.frame();
  EXPECT_FALSE(gate().closed());
}

}  // namespace
}  // namespace Kiv::UI
