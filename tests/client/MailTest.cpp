// The mailbox in the whole client, against the demo server.
#include "demo/server/features/mail.h"
#include "features/home/BuildingController.h"
#include "features/mail/MailItem.h"
#include "features/mail/MailPopUp.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "net/ProtocolIds.h"
#include "tests/support/client/DrawnClientTest.h"

namespace Kiv {
namespace {

using UI::MailPopUp;

struct MailScreensTest : BothScreensTest {};
ON_BOTH_SCREENS(MailScreensTest);

TEST_P(MailScreensTest, GiftsAreClaimed) {
  playAsVeteran();
  auto mails = mvc()->Find<MailModel>();
  auto account = mvc()->Find<AccountModel>()->GameAccount;
  EXPECT_EQ(mails->redDotCount(), 2);
  tapBuilding(BUILD_CATEGORY::MAIL);
  choose(UI::HomePopMenuId::MENUID_MAIL);
  auto box = waitFor<MailPopUp>();
  ASSERT_TRUE(box);
  EXPECT_EQ(box->openMail->subject, "Welcome to the meadow") << "what holds gifts comes first";
  EXPECT_EQ(box->openMail->status, MailStatus::READED);
  picture("mail");

  int coins = account->coin;
  refuse(ProtocolIds::MAIL_PERFORM);
  tap(box->BtnClaim);
  EXPECT_TRUE(sees("That is not possible."));
  leaveUnanswered(ProtocolIds::MAIL_PERFORM);
  tap(box->BtnClaim);
  EXPECT_TRUE(sees("Try again", 60));
  mend();
  tapText("Try again");
  tap(waitFor<UI::CommRewardShowcase>()->BtnClose);
  EXPECT_EQ(account->coin, coins + 500);
  EXPECT_FALSE(box->BtnClaim->running());

  tapText("News from the islands");
  EXPECT_TRUE(sees("The ferries run again"));
  EXPECT_TRUE(until([&] { return mails->redDotCount() == 0; }));
  picture("mail, read");
  tap(box->BtnClose);
  EXPECT_TRUE(closes<MailPopUp>());
}

struct MailTest : ClientTest {
  Ref<MailPopUp> open() {
    NotifyHelper::Send(GameNotifyIds::SHOW_MAIL);
    return waitFor<MailPopUp>();
  }
  List<std::string> subjects() {
    return view<MailPopUp>()->ItemScroller->GetDatas().map([](const Value& row) {
      return row.as<Ref<DAOMail>>()->subject;
    });
  }
};

TEST_F(MailTest, ANewMailLeavesTheOpenOneOpenAndExpiresInItsTime) {
  playAsVeteran();
  auto box = open();
  tapText("News from the islands");
  demo::sendMail(
      world, onServer(), {"<color=red>Hurry</color>", "Soon gone.", {{RewardCategory::CURRENCY, 2, 1}}, 1});
  ASSERT_TRUE(sees("<color=red>Hurry</color>", 35)) << "with the next heartbeat";
  EXPECT_EQ(
      subjects(),
      (List<std::string>{"<color=red>Hurry</color>", "Welcome to the meadow", "News from the islands"}));
  EXPECT_EQ(box->openMail->subject, "News from the islands");
  EXPECT_EQ(timesAsked(ProtocolIds::MAIL_CHANGESTATE), 2) << "the new one is not read yet";
  EXPECT_TRUE(sees("23:59:"));

  sleepFor(86'400);
  EXPECT_TRUE(sees("Expired"));
  EXPECT_EQ(mvc()->Find<MailModel>()->redDotCount(), 1);
  tapText("<color=red>Hurry</color>");
  EXPECT_TRUE(sees("This letter is no longer there."));
  EXPECT_TRUE(until([&] { return subjects().size() == 2; }));
  EXPECT_EQ(box->openMail->subject, "Welcome to the meadow");
}

TEST_F(MailTest, TheListStaysWhereItIsWhenAMailArrives) {
  playAsVeteran();
  for (int i = 0; i < 12; ++i)
    demo::sendMail(world, onServer(), {"Parcel", "For you.", {{RewardCategory::CURRENCY, 2, 1}}});
  open();
  ASSERT_TRUE(until([&] { return subjects().size() == 14; }, 35));
  Ref<UIScroller> list = view<MailPopUp>()->ItemScroller;
  list->SetNormalizedPosition(0, 1);
  tapText("News from the islands");
  float place = list->ItemContent->anchoredPosition().y;
  ASSERT_GT(place, 0);
  demo::sendMail(world, onServer(), {"One more", "For you."});
  ASSERT_TRUE(until([&] { return subjects().size() == 15; }, 35));
  EXPECT_EQ(list->ItemContent->anchoredPosition().y, place);
  EXPECT_EQ(list->GetActiveItemData().as<Ref<DAOMail>>()->subject, "News from the islands");
}

TEST_F(MailTest, OnlyWhatPlayersWroteIsShownAsItIs) {
  playAsVeteran();
  auto box = open();
  demo::sendMail(
      world, onServer(),
      {"Greetings", "<color=red>{who}</color> greets you.", {}, 1, {{"{who}", "<b>Pip</b>"}}});
  ASSERT_TRUE(sees("Greetings", 35));
  tapText("Greetings");
  EXPECT_EQ(box->TextContent->text(), "<color=red>" + escapeTags("<b>Pip</b>") + "</color> greets you.");
  EXPECT_FALSE(box->TextContent->plain());
}

TEST_F(MailTest, TheRedDotGoesWithTheLastLetter) {
  playAsVeteran();
  auto house = mvc()->Find<BuildingController>()->FindBuildScript(int(BUILD_CATEGORY::MAIL));
  auto dot = [&] { return house->buildState->buildingUIName->RedDot->node().active(); };
  ASSERT_TRUE(until(dot));
  onServer().hidden["mails"].as_array().clear();
  tap(open()->BtnClose);
  EXPECT_TRUE(until([&] { return !dot(); }, 2));

  demo::sendMail(world, onServer(), {"Hurry", "Soon gone.", {}, 1});
  ASSERT_TRUE(until(dot, 35));
  sleepFor(86'400);
  open();
  EXPECT_TRUE(until([&] { return !dot(); }, 2)) << "it has expired";
}

TEST_F(MailTest, AFailedFetchIsMadeAgain) {
  refuse(ProtocolIds::MAIL_GETLIST);
  playAsVeteran();
  auto box = open();
  EXPECT_TRUE(sees("Your letters are not here yet."));
  tap(box->BtnClose);
  mend();
  EXPECT_TRUE(open()->ShowPanel->active());
}

TEST_F(MailTest, AnEmptyMailboxReadsAsItsLayoutSays) {
  playAsVeteran();
  mvc()->Find<MailModel>()->mails.clear();
  auto layout = catalogue().load<Template>("UI/Mail/MailPopUp");
  ASSERT_TRUE(until([&] { return layout.done(); }));
  NodePlan* tips = &layout.result()->plan;
  for (const char* name : {"Background", "NoShowPanel", "TextTips"})
    tips = &*std::ranges::find(tips->children, name, &NodePlan::name);
  for (auto& component : tips->components)
    for (auto& [member, value] : component.members)
      if (member == "text") value = Value("Nobody has written yet.");
  open();
  EXPECT_TRUE(sees("Nobody has written yet."));
}

TEST_F(MailTest, OfManyTheNewestShowAndDeletedOnesGo) {
  playAsVeteran();
  auto mails = mvc()->Find<MailModel>();
  auto sync = [&](ChunkOp op, int id) {
    mails->Sync(
        {ChunkType::CHUNK_TYPE_MAIL, op, {{"mailId", format("m{0}", id)}, {"status", 2}, {"sendTime", id}}});
  };
  mails->mails.clear();
  for (int id = 1; id <= 51; ++id) sync(ChunkOp::CHUNK_OPERATION_ADD, id);
  auto shown = mails->GetShowMailList();
  ASSERT_EQ(shown.size(), 50);
  EXPECT_EQ(shown.first()->mailId, "m51");
  EXPECT_EQ(shown.last()->mailId, "m2");

  auto box = open();
  for (int id = 1; id <= 52; ++id) sync(ChunkOp::CHUNK_OPERATION_DELETE, id);
  wait();
  EXPECT_TRUE(box->NoShowPanel->active());
  EXPECT_TRUE(subjects().empty());
}

}  // namespace
}  // namespace Kiv
