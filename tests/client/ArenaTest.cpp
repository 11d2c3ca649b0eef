// The arena as a player goes through it, with a room in the same thread.
#include "features/arena/ArenaMatchPopup.h"
#include "features/arena/ArenaTierRewardPanel.h"
#include "features/arena/DefenseLogPanel.h"
#include "features/arena/GlobalRankingPanel.h"
#include "features/arena/shared/ArenaHelpPanel.h"
#include "features/arena/shared/CheckRankInfoPanel.h"
#include "tests/client/ArenaPlay.h"

namespace Kiv {
namespace {

using Battle3::ArenaTierChangePopup;

struct ArenaScreensTest : ArenaPlay<BothScreensTest> {};
ON_BOTH_SCREENS(ArenaScreensTest);

TEST_P(ArenaScreensTest, AMatchIsWonAndBringsTheNextTier) {
  auto arena = enterArena();
  picture("arena");
  weakenTownsfolk(world);
  int before = record()->arenaPanelScore;

  refuse(ProtocolIds::ARENA_BATTLE_MACHING);
  tap(arena->BtnMatch);
  EXPECT_TRUE(sees("That is not possible."));
  leaveUnanswered(ProtocolIds::ARENA_BATTLE_MACHING);
  tap(arena->BtnMatch);
  EXPECT_TRUE(sees("Try again", 60));
  mend();
  tapText("Try again");
  ASSERT_TRUE(waitFor<ArenaMatchPopup>());
  picture("arena, match", 0);

  ASSERT_TRUE(playersTurn());
  picture("arena, battle");
  playAutomatically();
  auto result = outcome();
  ASSERT_TRUE(waitFor<ArenaTierChangePopup>());
  picture("arena, promoted", 0.2);
  EXPECT_TRUE(sees("Promoted!"));
  EXPECT_TRUE(closes<ArenaTierChangePopup>());
  picture("arena, won", 0);
  EXPECT_EQ(result->TxtMedalCount->text(), "5");
  EXPECT_EQ(result->TxtPoints->text(), "Points: 15");

  tap(result->BtnContinue);
  arena = backInArena();
  EXPECT_EQ(arena->TxtScore->text(), format("Points: {0}", before + 15));
  EXPECT_EQ(arena->TxtWinCount->text(), "Won: 1");
  EXPECT_EQ(arena->LabelCoin->text(), "205");
  EXPECT_EQ(arena->LabelEnergy->text(), "4");
  EXPECT_EQ(arena->TierImg->ClipIndex(), 1);
}

TEST_P(ArenaScreensTest, TheMenuIsRead) {
  auto arena = enterArena();
  tap(arena->FormationToggle);
  picture("arena, guards");

  tap(arena->MenuRule);
  auto rules = waitFor<ArenaHelpPanel>();
  picture("arena, rules");
  tap(rules->BtnBack);

  tap(arena->MenuTierReward);
  auto tiers = waitFor<ArenaTierRewardPanel>();
  picture("arena, tiers");
  EXPECT_EQ(tiers->items.map([](auto& row) { return row->TxtRange->text(); }),
            (List<std::string>{"1500+", "1000-1499", "0-999"}));
  EXPECT_EQ(tiers->items.map([](auto& row) { return row->BgState->ClipIndex(); }), (List<int>{0, 0, 1}));
  tap(tiers->BtnBack);

  tap(arena->MenuDefenseLog);
  auto log = waitFor<DefenseLogPanel>();
  picture("arena, log");
  EXPECT_EQ(log->defenseLogDatas.size(), 3);
  tap(log->BtnClose);

  tap(arena->MenuRank);
  auto ranking = waitFor<GlobalRankingPanel>();
  picture("arena, ranking");
  EXPECT_EQ(ranking->globalRankingItemDatas.size(), 31);
  tapText("Look");
  auto card = waitFor<CheckRankInfoPanel>();
  picture("arena, card");
  EXPECT_TRUE(sees("Queen Maud(p"));

  tap(card->HeroContent->child(2)->child("BgCircle"));
  EXPECT_EQ(card->LabelHeroName->text(), card->currentDAOHeroes[2]->name);
  Vec2 skill = reach(*card->SKills->child(1));
  app->press(skill);
  picture("arena, card with a skill", 1);
  EXPECT_TRUE(card->ZoneTips->activeInTree());
  app->release(skill);
  wait();
  EXPECT_FALSE(card->ZoneTips->activeInTree());

  tap(card->SparBtn);
  giveUp();
  auto result = outcome();
  picture("arena, lost");
  tap(result->BtnContinue);
  backInArena();
  EXPECT_EQ(record()->arenaChallengeCount, 0);
}

}  // namespace
}  // namespace Kiv
