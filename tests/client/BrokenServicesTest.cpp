// One service is down for good while all others work: the player goes on and is told once, and nothing that
// he has won is lost or counts twice.
#include "battle/BattleScene.h"
#include "battle/hud/BattleUIController.h"
#include "core/AccountModel.h"
#include "features/stages/PveVictoryView.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyCenter.h"
#include "net/ProtocolErrorController.h"
#include "net/ProtocolIds.h"
#include "tests/support/client/ClientTest.h"
#include "ui/dialogs/CommonConfirmDialog.h"
#include "ui/dialogs/Popups.h"

namespace Kiv::UI {
namespace {

using namespace Game::ProtocolIds;

// An outage takes many shapes: an error status, no answer at all, a redirect to a web page, or a
// code inside a body with status 200. A look at the status alone would miss the last.
const WebAnswer notThere{.status = 404}, overloaded{.status = 503}, deadGateway{.status = 502},
    closedLine{.error = "no answer"}, signInPage{.status = 302, .body = "<html>"}, loggedOut{.status = 401},
    maintenance{.status = 200, .body = R"({"code": 80000, "data": null})"};

constexpr const char* perhapsNotCounted = "Your last battle may not have been counted.";

struct BrokenServicesTest : ClientTest {
  BrokenServicesTest() {
    for (const char* part : {"no answer", "cannot be read", "活动数据拉取失败"}) expectComplaint(part);
  }
  bool isAsked() { return view<CommonConfirmDialog>() || view<NetErrorPopupView>(); }
  /// The server hears the request, and its answer is lost.
  WebAnswer answer(const WebRequest& request) override {
    // The real answer is made first, so whatever the request changes on the server has happened
    // even when the client gets closedLine instead. breakAt() serves for the other case, in which
    // the battle stays uncounted.
    WebAnswer given = ClientTest::answer(request);
    return !lostAnswer.empty() && header(request, "p") == lostAnswer ? closedLine : given;
  }
  std::string lostAnswer;
  void playToTheEnd(const std::function<bool()>& isOver) {
    auto hud = mvc()->Find<Battle3::BattleUIController>();
    auto playOn = [&] {
      // Runs at every check of the wait and ends the player's turn whenever one is open, so the
      // battle moves on without any choice being made.
      if (hud->battlePanel && !hud->IsInputComplete) hud->InputComplete();
      return isOver();
    };
    ASSERT_TRUE(until(playOn, 400));
  }
  // Afterwards the server has counted the victory, but the client does not know it. `lostAnswer`
  // stays set, so "Try again" fails as well and only then is "Not now" tapped.
  void winAndLoseTheAnswer() {
    NotifyHelper::Send(GameNotifyIds::REQUEST_BATTLE_START, Value::of(BattleType::PVE, 10102));
    ASSERT_TRUE(reaches<BattleScene>());
    lostAnswer = "10146";
    playToTheEnd([this] { return isAsked(); });
    tapText("Try again");
    tapText("Not now");
    ASSERT_TRUE(reaches<HomeScene>());
  }
  void passSeconds(int seconds) {
    for (int i = 0; i < seconds; ++i) {
      waitForWorkers();
      // Four frames of a quarter second make one second of game time. The workers are waited for
      // in each round, so that answers can arrive while the time passes and not only at its end.
      app->time.frames(4, 0.25f);
    }
  }
};

struct Service {
  const char* name;
  std::string place;
};
std::string nameOfService(const testing::TestParamInfo<Service>& info) { return info.param.name; }

struct BrokenPollTest : BrokenServicesTest, testing::WithParamInterface<Service> {};
INSTANTIATE_TEST_SUITE_P(
    Services, BrokenPollTest,
    testing::Values(
        Service{"Heartbeat", "p=00001"}, Service{"Chat", "p=-10157"}, Service{"Announcements", "p=-01000"},
        Service{"Activities", "p=10123"}, Service{"Mail", "p=10039"}, Service{"Arena", "p=10134"},
        Service{"Clans", "p=10191"}, Service{"Market", "p=10137"}, Service{"Friends", "p=-10167"}),
    nameOfService);

TEST_P(BrokenPollTest, ThePlayerGoesOnAndIsToldOnce) {
  int told = 0;
  auto count = [&](NotifyArg& arg) { told += arg.Params.text().starts_with("Part of the server"); };
  auto listener = make<Object>();
  // The service is broken before the launch, so its first failure may come during login. The
  // listener is added before the way home for the same reason.
  breakAt(GetParam().place, deadGateway);
  world.makesVeterans = true;
  launch();
  NotifyCenter::Instance()->Receive(GameNotifyIds::SHOW_POPUP_MSG, {listener, count});
  ASSERT_TRUE(playToHome());

  List faults{notThere, overloaded, closedLine, signInPage};
  // For the heartbeat these two answers would rightly end the session, so it is tried with four
  // faults. The other services get all six, and none of them may log the player out.
  if (GetParam().place != "p=00001")
    faults.addAll(List{loggedOut, maintenance});  // it speaks for the session
  for (const WebAnswer& fault : faults) {
    breakAt(GetParam().place, fault);
    passSeconds(35);
    EXPECT_FALSE(isAsked()) << fault.status;
  }
  // One message for the whole outage: the service is never mended between the faults, so a change
  // from one kind to the next is not news.
  EXPECT_EQ(told, 1);
  EXPECT_TRUE(isIn<HomeScene>());
}

struct Outage {
  const char* name;
  WebAnswer fault;
};
std::string nameOfOutage(const testing::TestParamInfo<Outage>& info) { return info.param.name; }

struct BrokenResultTest : BrokenServicesTest, testing::WithParamInterface<Outage> {
  void winWithoutAnAnswer() {
    NotifyHelper::Send(GameNotifyIds::REQUEST_BATTLE_START, Value::of(BattleType::PVE, 10102));
    ASSERT_TRUE(reaches<BattleScene>());
    breakAt("p=10146", GetParam().fault);
    playToTheEnd([this] { return isAsked(); });
  }
  /// As often as he is asked to try again.
  void goOn() {
    if (waitFor<CommonConfirmDialog>()) {
      // The first question offers only another try; "Not now" appears once that has failed too.
      // Faults that bring no such question show a notice with "OK" instead.
      EXPECT_FALSE(sees("Not now", 1)) << "it may be over in a moment";
      tapText("Try again");
      tapText("Not now");
    } else {
      tapText("OK");
    }
    EXPECT_TRUE(sees("Your battle counts when the server answers"));
    ASSERT_TRUE(reaches<HomeScene>());
  }
  // The server keeps the battle under this key while it is open, so a missing key means that the
  // result has arrived.
  bool isCounted() { return !onServer().hidden.contains("battle"); }
};
INSTANTIATE_TEST_SUITE_P(
    Outages, BrokenResultTest,
    testing::Values(Outage{"DeadGateway", deadGateway}, Outage{"Overloaded", overloaded},
                    Outage{"SignInPage", signInPage}),
    nameOfOutage);

TEST_P(BrokenResultTest, AVictoryCountsAsSoonAsTheServerHearsOfIt) {
  playAsVeteran();
  winWithoutAnAnswer();
  goOn();
  passSeconds(65);
  EXPECT_FALSE(isAsked());
  EXPECT_FALSE(isCounted());
  mend();
  EXPECT_TRUE(sees("Your last battle has been counted.", 40));
  EXPECT_TRUE(isCounted());
  // Once counted, the result must not be sent again: the number of requests has to stand still for
  // another 65 seconds.
  int times = timesAsked(BATTLE_PVE_RESULT_SUBMIT);
  passSeconds(65);
  EXPECT_EQ(timesAsked(BATTLE_PVE_RESULT_SUBMIT), times);
}

TEST_P(BrokenResultTest, ANewBattleIsNotCountedForTheOneBefore) {
  playAsVeteran();
  winWithoutAnAnswer();
  goOn();
  NotifyHelper::Send(GameNotifyIds::REQUEST_BATTLE_START, Value::of(BattleType::PVE, 10102));
  EXPECT_TRUE(sees(perhapsNotCounted, 20));
  ASSERT_TRUE(reaches<BattleScene>());
  mend();
  // Time enough for a stored result to be repeated. If the old one were sent now, the server would
  // take it for the new battle and close that.
  passSeconds(35);
  EXPECT_FALSE(isCounted()) << "this one goes on";
}

TEST_P(BrokenResultTest, WhoLeavesTheGameBeforeItsResultArrivesGetsTheBattleBack) {
  playAsVeteran();
  winWithoutAnAnswer();
  goOn();
  // The server never heard of the result, so for it the battle is still open and the next launch
  // leads back into it.
  mend();
  launch();
  ASSERT_TRUE(reaches<BattleScene>());
  EXPECT_FALSE(sees(perhapsNotCounted));
}

TEST_F(BrokenServicesTest, WhoseResultHadNoAnswerIsToldOnceWhenHeComesBack) {
  for (bool logsOut : {false, true}) {
    SCOPED_TRACE(logsOut);
    playAsVeteran();
    winAndLoseTheAnswer();
    if (logsOut) {
      mvc()->Find<AccountModel>()->ClearPlayerStorage();
      // The guest's id is put back after the storage is cleared, so the same account logs in again
      // on a client that remembers nothing else of it.
      preferences().set("wex.guest.account.id", mvc()->Find<AccountModel>()->uuid);
    }
    lostAnswer.clear();
    launch();
    EXPECT_TRUE(sees(perhapsNotCounted, 60));
    EXPECT_TRUE(reaches<HomeScene>());
    launch();
    EXPECT_FALSE(sees(perhapsNotCounted, 20));
  }
}

TEST_F(BrokenServicesTest, ABattleThatIsCountedLateTurnsNothingBack) {
  playAsVeteran();
  winAndLoseTheAnswer();
  auto account = mvc()->Find<AccountModel>();
  auto hero = account->GetPveHeroes().first();
  // Both names change after the battle but before its result is confirmed. The late answer must
  // not bring back the older state, while the coins must still match the server's.
  NotifyHelper::Send(GameNotifyIds::C2S_CHANGE_HERO_NAME, Value::of(hero->id, "Late"));
  NotifyHelper::Send(GameNotifyIds::C2S_ACCOUNT_RENAME, "Later");
  wait(2);
  lostAnswer.clear();
  breakAt("p=10146", deadGateway);
  passSeconds(35);
  mend();
  EXPECT_TRUE(sees("Your last battle has been counted.", 40));
  EXPECT_EQ(hero->name, "Late");
  EXPECT_EQ(account->GameAccount->name, "Later");
  EXPECT_EQ(account->GameAccount->coin, onServer().number("coin"));
}

TEST_F(BrokenServicesTest, WhatOnlyTheClientCountsIsToldAgainAndTakesNobodyOutOfHisVictory) {
  playAsVeteran();
  breakAt("p=10122", notThere);
  NotifyHelper::Send(GameNotifyIds::REQUEST_BATTLE_START, Value::of(BattleType::PVE, 10102));
  ASSERT_TRUE(reaches<BattleScene>());
  playToTheEnd([this] { return bool(view<PveVictoryView>()); });
  ASSERT_TRUE(until([this] { return timesAsked(ACHIEVE_COUNT) > 0; }));
  // Ten seconds of failing reports must neither raise a question nor close the victory.
  passSeconds(10);
  EXPECT_TRUE(view<PveVictoryView>() && !isAsked());
  mend();
  passSeconds(35);
  for (auto& counted : mvc()->Find<AccountModel>()->GameAccount->achievements)
    for (auto& known : onServer().list("achievements"))
      if (known.at("id") == counted->id) EXPECT_EQ(known.at("count"), counted->count) << counted->id;
}

TEST_F(BrokenServicesTest, WhoGivesUpHisInterruptedBattleComesHome) {
  playAsVeteran();
  NotifyHelper::Send(GameNotifyIds::REQUEST_BATTLE_START, Value::of(BattleType::PVE, 10102));
  ASSERT_TRUE(reaches<BattleScene>());
  leaveUnanswered(BATTLE_INIT_INFORMATION);
  launch();
  // The result is not asserted here, because the unanswered request about the battle first leads
  // to a question that the next taps answer.
  playToHome();
  tapText("Try again");
  tapText("Not now");
  EXPECT_TRUE(reaches<HomeScene>());
}

}  // namespace
}  // namespace Kiv::UI
