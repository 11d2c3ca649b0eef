/*
 * Checks the message centre: who hears a message, in which order and when. Subscriptions and posts
 * wait in a queue until NativeNotifyProc or a frame drains it, while immediate sends reach the
 * listeners that are live at that moment. MVCNotifier sits on top and keeps track of the
 * subscriptions of one owner. Listeners append their name and the argument to one string, so the
 * expected texts show order and content at once.
 */
#include "engine/script.h"
#include "framework/for_scripts/ScriptNotifyIds.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyArgs.h"
#include "framework/messages/SceneNotifyArg.h"
#include "framework/mvc/MVCComponents.h"
#include "tests/support/framework/FrameworkTest.h"

namespace Kiv {
namespace {

/// Writes down what reaches it.
class Listener : public Object {
 public:
  explicit Listener(std::string& heard, std::string name) : heard_(heard), name_(std::move(name)) {}
  void hear(NotifyArg& arg) { heard_ += name_ + arg.Params.text(); }
  // Each call builds a new handler, but two from the same listener count as equal. Delete relies
  // on that, and so does the refusal of double subscriptions.
  NotifyHandler handler() { return {this, &Listener::hear}; }

 private:
  std::string& heard_;
  std::string name_;
};

struct MessagesTest : FrameworkTest {
  // Stands before the listeners because they keep a reference to it and must be destroyed first.
  std::string heard;
  Ref<Listener> a = make<Listener>(heard, "a"), b = make<Listener>(heard, "b"),
                c = make<Listener>(heard, "c");
  Ref<MVCNotifier> notifier = make<MVCNotifier>();

  std::string afterDrain() {
    messages().NativeNotifyProc();
    return std::exchange(heard, {});
  }
};

TEST_F(MessagesTest, PostsReachTheLastListenerFirstAndImmediateSendsTheFirst) {
  // The second subscription of a is ignored: it is heard once and keeps its first place.
  for (auto& listener : {a, b, c, a}) messages().Receive("X", listener->handler());
  notifier->SendNotify("X", 1);
  EXPECT_EQ(heard, "");
  EXPECT_EQ(afterDrain(), "c1b1a1");

  notifier->SendNotifyImmediately("X");
  EXPECT_EQ(std::exchange(heard, {}), "abc");
}

TEST_F(MessagesTest, OrderOfSubscriptionsAndPostsHolds) {
  // Posted before the subscription, so this one passes unheard: the queue handles both kinds of
  // entries in the order they came.
  notifier->SendNotify("X", 1);
  messages().Receive("X", a->handler());
  notifier->SendNotify("X", 2);
  EXPECT_EQ(afterDrain(), "a2");
}

TEST_F(MessagesTest, AScenarioOverSeveralFrames) {
  notifier->AddNotify("X", b->handler());
  notifier->AddNotify("X", a->handler());  // replaces b, though neither is live yet
  notifier->AddNotify(
      "GO", {notifier, [this] {
               heard += "go ";
               notifier->SendNotify("X", 7);  // delivered in the same drain
               // Another GO is already waiting in the queue; after this removal it finds no
               // listener, so "go" is written once.
               notifier->Remove("GO");
             }});
  notifier->SendNotify("GO");
  notifier->SendNotify("GO");
  clock.frame();
  EXPECT_EQ(std::exchange(heard, {}), "go a7");

  a = nullptr;  // its handler dies with it
  notifier->SendNotify("X");
  clock.frame();
  EXPECT_EQ(heard, "");

  notifier->AddNotify("X", b->handler());
  // Takes back a subscription that has not become live yet, too.
  notifier->RemoveAll();
  notifier->SendNotify("X");
  clock.frame();
  EXPECT_EQ(heard, "");
}

TEST_F(MessagesTest, ListenersMayLeaveDuringAMessage) {
  messages().Receive("X", a->handler());
  messages().Receive("X", {b, [this] { messages().Delete("X", c->handler()); }});
  messages().Receive("X", c->handler());
  // Immediate sends do not wait for the queue, so the subscriptions must be made live first.
  messages().NativeNotifyProc();
  // An immediate send goes a, b, c. The second listener removes c before its turn, and c must not
  // be called any more.
  messages().Send("X", true);
  EXPECT_EQ(std::exchange(heard, {}), "a");
  messages().Send("X");
  EXPECT_EQ(afterDrain(), "a");
}

TEST_F(MessagesTest, WhoeverLeavesDuringAnotherMessageLeavesNoPlace) {
  // The text about unheard messages does not show at the normal threshold, which is put back at
  // the end.
  setLogThreshold(LogLevel::Debug);
  int unheard = 0;
  auto listening = listenToLog([&](LogLevel, const std::string& text, const std::string&) {
    unheard += text == "nobody hears X";
  });
  messages().Receive("X", a->handler());
  messages().Receive("GO", {b, [this] { messages().Delete("X", a->handler()); }});
  messages().Send("GO");
  messages().Send("X");
  messages().NativeNotifyProc();
  // If the removed listener had left an empty place, X would still count as heard and the text
  // would be missing.
  EXPECT_EQ(unheard, 1);
  setLogThreshold(LogLevel::Info);
}

TEST_F(MessagesTest, AFailingListenerStopsOnlyImmediateSends) {
  messages().Receive("X", a->handler());
  messages().Receive("X", {b, [] { throw Failure("oops"); }});
  messages().Receive("X", c->handler());
  messages().Send("X");
  // Posts go from the last listener to the first: c hears it, b fails and is reported, and a still
  // gets its turn.
  EXPECT_EQ(afterDrain(), "ca");
  EXPECT_EQ(complaints("oops"), 1);
  // An immediate send passes the failure on to the sender, so c, which would come after b, hears
  // nothing.
  EXPECT_THROW(messages().Send("X", true), Failure);
  EXPECT_EQ(std::exchange(heard, {}), "a");
  messages().Send("X");
  EXPECT_EQ(afterDrain(), "ca");
}

TEST_F(MessagesTest, RepeatedRequestsForAnotherLookAreMerged) {
  messages().Receive("X", a->handler());
  messages().Receive("Y", b->handler());
  messages().MergePosts("X");
  notifier->SendNotify("X");
  notifier->SendNotify("X", 1);
  notifier->SendNotify("X");
  notifier->SendNotify("Y");
  notifier->SendNotify("X");
  // Of the posts without an argument the last one stays, behind Y. The post carrying 1 is not
  // merged, which gives a1, b, a.
  EXPECT_EQ(afterDrain(), "a1ba");
  notifier->SendNotify("X");
  EXPECT_EQ(afterDrain(), "a");
}

TEST_F(MessagesTest, MessagesWithoutEndLeaveTheRestToTheNextStep) {
  int count = 0;
  messages().Receive(
      "X", {notifier, [&] {
              ++count;
              messages().Send("X");
            }});
  messages().Send("X");
  messages().NativeNotifyProc();
  // The listener posts X anew each time and would keep the drain busy for good, so the drain gives
  // up after many rounds and complains.
  EXPECT_GT(count, 1000);
  EXPECT_EQ(complaints("without end"), 1);
}

TEST_F(MessagesTest, ArgumentsArriveAsSent) {
  NotifyHandler check;
  // Keeps the argument alive after delivery and also serves as the owner of the handler.
  auto last = make<Box<Ref<NotifyArg>>>(nullptr);
  messages().Receive("X", {last, [&](NotifyArg& arg) { last->value = &arg; }});
  messages().NativeNotifyProc();

  notifier->SendNotifyImmediately("X", "one");
  EXPECT_EQ(last->value->As<std::string>(), "one");
  notifier->SendNotifyImmediately("X", 1, "two");
  EXPECT_EQ(last->value->As<int>(0), 1);
  EXPECT_EQ(last->value->As<std::string>(1), "two");
  // Both an index past the end and a wrong type throw, whereas to<> below answers a wrong type
  // with null.
  EXPECT_THROW(last->value->As<int>(2), Failure);
  EXPECT_THROW(last->value->As<int>(1), Failure);

  auto battle = make<BattleNotifyArg>();
  battle->stage = 7;
  notifier->SendNotifyImmediately("X", battle);
  EXPECT_EQ(last->value->to<BattleNotifyArg>()->stage, 7);
  EXPECT_FALSE(last->value->to<SceneNotifyArg>());
}

TEST_F(MessagesTest, ScriptsSendAndHear) {
  messages().Receive("FROM_SCRIPT", a->handler());
  auto lua = make<Lua>();
  lua->run(R"(
    local messages = class("Kiv.Notify.NotifyHelper")
    messages.ReceiveByName("TO_SCRIPT", function(arg) messages.Send("FROM_SCRIPT", arg.Params + 1) end)
  )",
           "test");
  notifier->SendNotify("TO_SCRIPT", 6);
  // The script's answer, 6 + 1, is delivered within the same drain.
  EXPECT_EQ(afterDrain(), "a7");
  lua->close();
  // Closing the scripts took their listener away, so nobody answers this time.
  notifier->SendNotify("TO_SCRIPT", 6);
  EXPECT_EQ(afterDrain(), "");
  EXPECT_EQ(LumoSDK::Utils::SingltonBase::Find("LumoSDK.Notification.NotifyCenter").object(), &messages());
}

TEST(NotifyIds, TextsOfScriptsNameTheSameMessages) {
  // The text is put together at run time, so equality must rest on the characters and not on one
  // shared literal.
  EXPECT_EQ(NotifyId::of(std::string("SCENE_") + "POPMSG"), GameNotifyIds::SCENE_SHOWPOPMSG);
  EXPECT_EQ(GameNotifyIds::C2S_ARENA_MATCH_STATUS, GameNotifyIds::S2C_ARENA_MATCH_STATUS);
  EXPECT_NE(NotifyId::of("scene_popmsg"), GameNotifyIds::SCENE_SHOWPOPMSG);
}

}  // namespace
}  // namespace Kiv
