// The hunts of a clan in the whole client, against the demo server. Pictures go to build/pictures.
#include "battle/BattleScene.h"
#include "battle/hud/BattlePopups.h"
#include "battle/hud/BattleUIController.h"
#include "battle/results/DefeatViews.h"
#include "features/clans/ClanUpgradePanel.h"
#include "features/clans/hunting/ClanHuntingPanel.h"
#include "features/clans/hunting/ClanHuntingRankingPanel.h"
#include "features/clans/hunting/ClanHuntingVictoryViews.h"
#include "features/home/HomeMainButtonsPanel.h"
#include "features/mail/MailModel.h"
#include "features/teams/FormationPanel.h"
#include "framework/messages/GameNotifyIds.h"
#include "tests/support/client/ClanPlay.h"

namespace Kiv {
namespace {

template <class Fixture>
struct OnTheHunt : ClanPlay<Fixture> {
  Ref<ClanHuntingPanel> goHunting() { return this->template enter<ClanHuntingPanel>("Hunting ground"); }
  demo::json::object& boss() { return this->clanOnServer().record.at("latestClanBossData").as_object(); }
  int64_t health() { return boss().at("hp").as_int64(); }
  void strike(const char* hunter, int64_t damage) {
    auto clan = this->clanOnServer();
    demo::strikeBoss(clan, this->player(hunter), damage);
  }

  Ref<Battle3::BattleUIController> hud() { return this->mvc()->template Find<Battle3::BattleUIController>(); }
  bool isAsked() { return hud() && hud()->battlePanel && !hud()->IsInputComplete; }
  void setOut(const Ref<Button>& challenge) {
    this->tap(challenge);
    this->tap(this->template waitFor<FormationPanel>()->BtnGo);
    if (!this->template reaches<BattleScene>()) throw Failure("the hunt did not begin");
  }
  template <class Screen>
  Ref<Screen> fightUntil() {
    this->until(
        [this] {
          if (isAsked()) hud()->InputComplete();
          return bool(this->template view<Screen>());
        },
        400);
    return this->template view<Screen>();
  }
};

struct HuntScreensTest : OnTheHunt<BothScreensTest> {};
ON_BOTH_SCREENS(HuntScreensTest);
struct ClanHuntsTest : OnTheHunt<ClientTest> {};

TEST_P(HuntScreensTest, TheBossIsSlainRankedFedAndOpenedAgain) {
  playAsVeteran();
  auto hunts = goHunting();
  auto together = hunts->publicHuntingPanel;
  picture("hunt, boss");
  EXPECT_FALSE(together->ButtonFeeding->running());
  EXPECT_FALSE(hunts->PrevMonsterButton->running());
  hold(*hunts->Skill2, [&] { EXPECT_TRUE(sees("Hits all enemies for 100% attack.")); });
  tap(hunts->NextMonsterButton);
  tap(hunts->MonsterLevelButton);
  EXPECT_TRUE(sees("This hunt needs a hunting ground of level 2."));
  picture("hunt, locked");
  tapText("Lv. 2");
  EXPECT_EQ(together->CurrentConfigID(), 5);
  tap(hunts->PrevMonsterButton);

  strike("Garrick", health() - 60);
  ASSERT_TRUE(until([&] { return clans()->ActiveBOSS()->hp == 60; }, 6)) << "the screen asks by itself";
  int64_t gems = onServer().number("gem");
  setOut(together->ButtonChallenge);
  auto victory = fightUntil<ClanHuntingVictoryView>();
  ASSERT_TRUE(victory);
  picture("hunt, boss slain", 2);
  EXPECT_EQ(onServer().number("gem"), gems + 30);
  EXPECT_EQ(boss().at("hurtData").at(onServer().id()), 60);
  EXPECT_TRUE(mvc()->Find<MailModel>()->mails.any([](auto& mail) {
    return mail->subject == "Spoils of the hunt";
  }));
  EXPECT_FALSE(victory->BtnAagin->running());
  tap(victory->BtnContinue);

  hunts = waitFor<ClanHuntingPanel>();
  together = hunts->publicHuntingPanel;
  clanOnServer().dismiss(player("Flint"));
  clans()->CallMyClanData();
  tap(hunts->ButtonContribution);
  auto ranking = waitFor<ClanHuntingRankingPanel>();
  picture("hunt, ranking");
  EXPECT_EQ(ranking->TextFsName->text(), "Veteran");
  auto line = [&](const char* name) {
    return cell<ClanHuntingRankingItem>(ranking->RankingScroller, &ClanHuntingRankingItem::TextName, name);
  };
  EXPECT_EQ(line("Veteran")->GetIndex(), 0);
  EXPECT_EQ(line("Garrick")->TextRankingIndex->text(), "1st");
  EXPECT_FALSE(line("Flint")->ImageHeadIcon->enabled()) << "he has left";
  tap(ranking->ButtonClose);

  tap(together->ButtonFeeding);
  EXPECT_TRUE(sees("Bonus reward: 5%"));
  picture("hunt, to be opened");
  tap(together->ButtonOpen);
  EXPECT_TRUE(until([&] { return together->ButtonChallenge->running(); }));
  EXPECT_EQ(health(), 4000);
}

TEST_F(ClanHuntsTest, EachLevelOfTheGroundBringsSomething) {
  playAsVeteran();
  goHunting();
  for (auto kind : {ClanHuntingType::Public, ClanHuntingType::Private})
    for (int level : {0, 1, 2}) {
      clanOnServer().setLevel(demo::Clan::HuntingGround, level);
      clans()->CallMyClanData();
      wait();
      auto ground = make<ConfigJumpPoint>();
      ground->level1 = int(ClanMainBuildId::HOLLOWHUNT);
      ground->level2 = int(kind);
      NotifyHelper::Send(GameNotifyIds::SHOW_CLANUPGRADE, ground);
      auto upgrade = waitFor<ClanUpgradePanel>();
      EXPECT_GT(upgrade->Content->childCount(), 0) << nameOf(kind) << " from level " << level;
      tap(upgrade->ButtonClose);
      ASSERT_TRUE(closes<ClanUpgradePanel>());
    }
}

TEST_P(HuntScreensTest, PrivateHuntsAreCountedByTheDay) {
  playAsVeteran();
  auto hunts = goHunting();
  tapText("Solo hunts");
  EXPECT_FALSE(hunts->ButtonContribution->running());
  picture("hunt, private");
  tap(hunts->MonsterLevelButton);
  tapText("Lv. 2");
  EXPECT_FALSE(hunts->privateHuntingPanel->ButtonChallenge->running());
  tap(hunts->ButtonUpgrade);
  auto upgrade = waitFor<ClanUpgradePanel>();
  picture("clan upgrade, hunting ground");
  tap(upgrade->ButtonUpgrade);
  tap(upgrade->ButtonClose);
  EXPECT_TRUE(hunts->privateHuntingPanel->ButtonChallenge->running());
  tap(hunts->NextMonsterButton);
  int chosen = hunts->privateHuntingPanel->CurrentConfigID();

  setOut(hunts->privateHuntingPanel->ButtonChallenge);
  auto victory = fightUntil<ClanPrivateHuntingVictoryView>();
  ASSERT_TRUE(victory);
  picture("hunt, private won", 2);
  tap(victory->BtnContinue);
  hunts = waitFor<ClanHuntingPanel>();
  EXPECT_EQ(hunts->currentPanelType, ClanHuntingType::Private);
  EXPECT_EQ(hunts->privateHuntingPanel->CurrentConfigID(), chosen);
  EXPECT_EQ(hunts->privateHuntingPanel->TextChallengeTimes->text(), "1/3");

  for (int more = 0; more < 2; ++more) {
    askAs(world, onServer(), ProtocolIds::CLAN_PRIVATE_HUNTING_REQUEST, {{"configId", 1}});
    askAs(world, onServer(), ProtocolIds::CLAN_PRIVATE_HUNTING_RESULT, {{"result", 1}});
  }
  tap(hunts->privateHuntingPanel->ButtonChallenge);
  auto team = waitFor<FormationPanel>();
  tap(team->BtnGo);
  EXPECT_TRUE(sees("You have used up today's hunts."));

  tap(team->BtnReturn);
  hunts = waitFor<ClanHuntingPanel>();
  sleepFor(14 * 3600);
  EXPECT_TRUE(until([&] { return hunts->privateHuntingPanel->TextChallengeTimes->text() == "0/3"; }, 35));
}

TEST_P(HuntScreensTest, LostHuntsLeadBackToTheHunters) {
  playAsVeteran();
  auto giveUp = [this] {
    until([this] { return isAsked(); }, 60);
    tap(hud()->battlePanel->BtnPause);
    tap(waitFor<::UI::Battle::BattleOptionPopup>()->ButtonQuit);
    return waitFor<::UI::Battle::DefeatView>();
  };
  setOut(goHunting()->publicHuntingPanel->ButtonChallenge);
  auto defeat = giveUp();
  picture("hunt, boss lives");
  tap(defeat->ButtonContinue);

  auto hunts = waitFor<ClanHuntingPanel>();
  tapText("Solo hunts");
  setOut(hunts->privateHuntingPanel->ButtonChallenge);
  defeat = giveUp();
  picture("hunt, private lost");
  tap(defeat->ButtonContinue);
  EXPECT_EQ(waitFor<ClanHuntingPanel>()->currentPanelType, ClanHuntingType::Private);
}

TEST_F(ClanHuntsTest, DamageAddsUpAndEarlierWoundsAreNotCountedAgain) {
  playAsVeteran();
  auto hunts = goHunting();
  int64_t before = health();
  setOut(hunts->publicHuntingPanel->ButtonChallenge);
  strike("Wren", 100);  // meanwhile
  for (int turn = 0; turn < 3; ++turn) {
    ASSERT_TRUE(until([this] { return isAsked(); }, 60));
    if (turn < 2) hud()->InputComplete();
  }
  tap(hud()->battlePanel->BtnPause);
  tap(waitFor<::UI::Battle::BattleOptionPopup>()->ButtonQuit);
  auto defeat = waitFor<::UI::Battle::ClanHuntingDefeatView>();
  ASSERT_TRUE(defeat);

  int64_t dealt = boss().at("hurtData").at(onServer().id()).as_int64();
  EXPECT_GT(dealt, 0);
  EXPECT_EQ(dealt, defeat->Data().as<int64_t>());
  EXPECT_EQ(health(), before - 100 - dealt);
  EXPECT_EQ(clans()->ActiveBOSS()->hp, health());
  tap(defeat->ButtonAgain);
  EXPECT_TRUE(until([&] { return timesAsked(ProtocolIds::CLAN_FAMILY_HUNTING_REQUEST) == 2; }));
}

TEST_F(ClanHuntsTest, WhoComesTooLateHurtsNoOtherBoss) {
  playAsVeteran();
  const demo::json::object hunt{{"huntingId", 1}, {"level", 1}};
  goHunting();
  askAs(world, onServer(), ProtocolIds::CLAN_FAMILY_HUNTING_REQUEST, hunt);
  sleepFor(12 * 3600 + 180);  // the boss gets away and has rested
  tap(view<ClanHuntingPanel>()->ButtonClose);
  auto together = goHunting()->publicHuntingPanel;
  EXPECT_TRUE(together->ButtonFeeding->running());
  EXPECT_FALSE(together->ButtonChallenge->running());
  tap(together->ButtonOpen);
  ASSERT_TRUE(until([&] { return together->ButtonChallenge->running(); }));
  int64_t before = health();
  askAs(world, onServer(), ProtocolIds::CLAN_FAMILY_HUNTING_RESULT, {{"damageData", 9999}});
  EXPECT_EQ(health(), before);
}

TEST_F(ClanHuntsTest, WhoStillFightsWhenAnotherSlaysTheBossHasHisShare) {
  playAsVeteran();
  setOut(goHunting()->publicHuntingPanel->ButtonChallenge);
  for (int turn = 0; turn < 3; ++turn) {
    ASSERT_TRUE(until([this] { return isAsked(); }, 60));
    if (turn < 2) hud()->InputComplete();
  }
  strike("Wren", health());
  tap(hud()->battlePanel->BtnPause);
  tap(waitFor<::UI::Battle::BattleOptionPopup>()->ButtonQuit);
  auto defeat = waitFor<::UI::Battle::ClanHuntingDefeatView>();
  ASSERT_TRUE(defeat);
  EXPECT_EQ(boss().at("hurtData").at(onServer().id()), defeat->Data().as<int64_t>());
  EXPECT_EQ(mvc()->Find<MailModel>()->mails.last()->subject, "Spoils of the hunt");
}

TEST_F(ClanHuntsTest, WhoIsHeardWhenTheNextHuntIsOnHasHisShareOfTheLast) {
  playAsVeteran();
  const demo::json::object hunt{{"huntingId", 1}, {"level", 1}};
  goHunting();
  askAs(world, onServer(), ProtocolIds::CLAN_FAMILY_HUNTING_REQUEST, hunt);
  strike("Wren", health());
  sleepFor(180);
  askAs(world, onServer(), ProtocolIds::CLAN_OPEN_FAMILY_HUNTING, hunt);
  int64_t before = health();
  askAs(world, onServer(), ProtocolIds::CLAN_FAMILY_HUNTING_RESULT, {{"damageData", 4000}});
  EXPECT_EQ(onServer().hidden.at("mails").as_array().back().at("subject"), "Spoils of the hunt");
  EXPECT_EQ(health(), before);
}

TEST_F(ClanHuntsTest, BothWhoSeeTheBossFallHaveWon) {
  playAsVeteran();
  goHunting();
  askAs(world, onServer(), ProtocolIds::CLAN_FAMILY_HUNTING_REQUEST, {{"huntingId", 1}, {"level", 1}});
  strike("Wren", health());
  int64_t gems = onServer().number("gem");
  auto reply = askAs(world, onServer(), ProtocolIds::CLAN_FAMILY_HUNTING_RESULT, {{"damageData", 4000}});
  EXPECT_EQ(reply.at("result"), 1);
  EXPECT_EQ(onServer().number("gem"), gems + 30);
}

TEST_F(ClanHuntsTest, ABossWhomNobodyHasFedYetShowsHisFirstMouthful) {
  playAsVeteran();
  clanOnServer().setLevel(demo::Clan::HuntingGround, 2);
  boss()["challengeEndTime"] = world.now();
  auto hunts = goHunting();
  tap(hunts->NextMonsterButton);
  auto together = hunts->publicHuntingPanel;
  tap(together->ButtonFeeding);
  EXPECT_TRUE(until([&] { return together->CurrentBOSS()->feedAmount == 10; }));
}

TEST_F(ClanHuntsTest, ARefusedResultLeadsHome) {
  playAsVeteran();
  strike("Wren", health() - 1);
  setOut(goHunting()->publicHuntingPanel->ButtonChallenge);
  int polls = timesAsked(ProtocolIds::CLAN_FAMILY_BOSS_HP);
  clanOnServer().dissolve();
  EXPECT_TRUE(fightUntil<HomeMainButtonsPanel>());
  wait(12);
  EXPECT_EQ(timesAsked(ProtocolIds::CLAN_FAMILY_BOSS_HP), polls) << "the poll has ended with its scene";
}

TEST_F(ClanHuntsTest, WhoLosesHisClanDuringAHuntSeesHisVictoryAndComesHome) {
  playAsVeteran();
  auto hunts = goHunting();
  tapText("Solo hunts");
  setOut(hunts->privateHuntingPanel->ButtonChallenge);
  clanOnServer().dismiss(onServer());
  auto victory = fightUntil<ClanPrivateHuntingVictoryView>();
  ASSERT_TRUE(victory);
  tap(victory->BtnContinue);
  EXPECT_TRUE(waitFor<HomeMainButtonsPanel>());
  EXPECT_TRUE(closes<ClanHuntingPanel>());
}

TEST_F(ClanHuntsTest, WhoLosesHisClanWhileHeChoosesHisTeamIsTold) {
  playAsVeteran();
  tap(goHunting()->publicHuntingPanel->ButtonChallenge);
  auto team = waitFor<FormationPanel>();
  clanOnServer().dismiss(onServer());
  ASSERT_TRUE(closes<ClanHuntingPanel>());
  wait(5);
  tap(team->BtnGo);
  EXPECT_TRUE(sees("You are not in this clan any more."));
}

TEST_F(ClanHuntsTest, TheBossIsThereAgainWithTheNextPollThatGetsThrough) {
  playAsVeteran();
  goHunting();
  leaveUnanswered(ProtocolIds::CLAN_FAMILY_BOSS_HP);
  ASSERT_TRUE(sees("Part of the server does not answer", 60));
  wait(16);
  mend();
  strike("Wren", 100);
  EXPECT_TRUE(until([&] { return clans()->ActiveBOSS()->hp == health(); }, 11));
}

TEST_F(ClanHuntsTest, ThePollRunsOnlyWhileItsTabShowsAndEndsWithTheClan) {
  playAsVeteran();
  auto hunts = goHunting();
  auto polls = [&] { return timesAsked(ProtocolIds::CLAN_FAMILY_BOSS_HP); };
  int locks = 0;
  auto listener = make<MVCNotifier>();
  listener->AddNotify(GameNotifyIds::SCENE_LOCK, {listener, [&] { ++locks; }});
  boss()["hp"] = 5'000'000'000;
  wait(11);
  EXPECT_EQ(polls(), 2);
  EXPECT_EQ(locks, 0);
  EXPECT_EQ(clans()->ActiveBOSS()->hp, 5'000'000'000);
  listener->RemoveAll();

  tapText("Solo hunts");
  wait(11);
  EXPECT_EQ(polls(), 2);
  tapText("Clan boss");
  clanOnServer().dismiss(onServer());
  EXPECT_TRUE(closes<ClanHuntingPanel>());
  wait(11);
  EXPECT_EQ(polls(), 3);
}

}  // namespace
}  // namespace Kiv
