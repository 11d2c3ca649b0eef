#include "battle/results/DefeatViews.h"
#include "battle/results/ResultHeroes.h"
#include "framework/messages/GameNotifyIds.h"
#include "tests/battle/hud/HudTest.h"

namespace Kiv::Battle3 {
namespace {

constexpr auto warrior = HeroJobCategory(1);

struct ResultsTest : HudTest {
  /// The views of a mode on the running battle.
  template <class View>
  Ref<View> open(Value data = {}) {
    auto request = mvc().Find<IMVCViewManager>()->ShowView<View>();
    request->data = data;
    settle();
    return request->view;
  }
};

// 100 for level 2, 180 more for level 3 and 280 more for level 4, as the demo world has it
TEST_F(ResultsTest, ExperienceMakesLevelsUpToTheCap) {
  struct Case {
    int exp, cap, level, from, to;
  };
  for (const Case& now :
       {Case{0, 9, 1, 0, 100},
        {99, 9, 1, 0, 100},
        {100, 9, 2, 100, 280},
        {290, 9, 3, 280, 560},
        {290, 2, 2, 100, LevelSpan::NO_LIMIT},
        {150, 2, 2, 100, 280}}) {
    auto span = BattleResultHeroInfoPanel::GetHeroLevelInfo(warrior, now.exp, now.cap);
    EXPECT_EQ(span.level, now.level) << now.exp;
    EXPECT_EQ(span.minExp, now.from) << now.exp;
    EXPECT_EQ(span.maxExp, now.to) << now.exp << " cap " << now.cap;
  }
}

TEST_F(ResultsTest, ABarFillsOnceForEachLevel) {
  BarRun bar(BattleResultHeroInfoPanel::GetHeroLevelInfo(warrior, 50, 9), 50,
             BattleResultHeroInfoPanel::GetHeroLevelInfo(warrior, 420, 9), 420);
  EXPECT_TRUE(bar.isLevelUp());
  EXPECT_EQ(bar.levelAt(0), 1);
  EXPECT_EQ(bar.levelAt(0.5f), 2);
  EXPECT_EQ(bar.levelAt(1), 3);
  EXPECT_NEAR(bar.fillAt(0), 0.5f, 1e-3);
  EXPECT_NEAR(bar.end(), 0.5f, 1e-3);
}

TEST_F(ResultsTest, ACardTellsWhatAHeroHasLearned) {
  begin();
  auto hero = make<DAOHero>();
  hero->jobCategory = warrior;
  hero->job = HeroJob::WARRIOR;
  hero->level = 2;
  hero->exp = 18;
  auto made = catalogue().load<Template>("UI/Battle/HeroResultInfoPanel");
  settle();
  auto card = hud->battlePanel->InstantiateViewComponent<BattleResultHeroInfoPanel>(
      made.result(), hud->battlePanel->root());
  card->HeroData = hero;
  card->ExpAdd = 40;
  card->Refresh();
  clock.advance(3);
  EXPECT_EQ(card->TxtAddExp->text(), "+40");
  EXPECT_EQ(card->TxtLevel->text(), "Lv. 2");
  EXPECT_TRUE(card->HeroLevelUpMark->node().active());
  EXPECT_NEAR(card->HeroExpProgress->node().localScale().x, 0.1f, 1e-3);
  EXPECT_EQ(card->TxtAddOcc->text(), "+0");
  EXPECT_FALSE(card->UnlockSkillPanel->active());

  auto practice = make<DAOWeaponProficiency>();  // the second rank begins at 100 and lasts 200
  practice->id = int(warrior);
  practice->occLevel = 2;
  practice->occExps = 50;
  hero->weaponProficiencies = List<Ref<DAOWeaponProficiency>>{practice};
  card->OccAdd = 70;
  card->PrevOccLevel = 1;
  card->Refresh();
  clock.advance(3);
  EXPECT_TRUE(card->HeroOccLevelUpMark->node().active());
  EXPECT_NEAR(card->HeroOccProgress->node().localScale().x, 0.25f, 1e-3);
  card->UnlockSkillPanel->component<Button>()->clicked({});
  settle();
  auto skills =
      card->viewManager()->FindView<BattleUnlockNewSkillPopup>()->Data().as<List<Ref<UnlockNewSkillData>>>();
  ASSERT_EQ(skills.size(), 1) << "not the one that he had";
  EXPECT_EQ(skills[0]->ConfSkill->id, 2012);
}

TEST_F(ResultsTest, ADefeatLeadsOn) {
  begin();
  mvc().Find<AccountModel>()->GameAccount->curEnergy = 5;
  auto stage = battle->displayInfo.as<BattleStageDisplayInfo>();
  auto view = open<::UI::Battle::PveDefeatView>();
  ASSERT_TRUE(view);
  EXPECT_TRUE(view->ButtonAgain->node().active());
  EXPECT_EQ(view->EntryPay->text(), std::to_string(stage->cfgStageInfo->entryCostAmount));
  EXPECT_FALSE(view->BtnHome->node().active()) << "a new player does not know it";
  int shown = 0;
  for (auto* way : {&view->ImprvAddHero, &view->ImprvAltar, &view->ImprvEquipment, &view->ImprvHero})
    shown += (*way)->node().active();
  EXPECT_EQ(shown, 2) << "never more";
  EXPECT_FALSE(view->ImprvEquipment->node().active()) << "the smithy is still closed";
  int jump = 0;
  view->JumpTo = {view, [&jump](const Ref<ConfigJumpPoint>& target) { jump = target->id; }};
  view->ImprvAltar->clicked({});
  EXPECT_EQ(jump, 1026);
}

TEST_F(ResultsTest, EachModeOffersItsOwnWaysAfterADefeat) {
  using namespace ::UI::Battle;
  begin();
  mvc().Find<AccountModel>()->GameAccount->curEnergy = 9;
  std::string told;
  auto guide = make<Object>();
  messages().Receive(
      GameNotifyIds::NEWBIE_GUIDE_CHECK_TRIGGER_TIME,
      {guide, [&told](NotifyArg& arg) { told = format("mode {0}", arg.As<List<int>>()[1]); }});
  auto offers = [&](const Ref<DefeatView>& view) {
    std::string ways = std::exchange(told, "");
    if (view->ButtonAgain->node().active()) ways += ", again";
    if (view->EntryPayBox->activeInTree()) ways += " for " + view->EntryPay->text();
    if (view->BtnHome->node().active()) ways += ", home";
    return ways;
  };
  EXPECT_EQ(offers(open<PagodaDefeatView>()), "mode 5");
  EXPECT_EQ(offers(open<ClanPrivateHuntingDefeatView>()), "mode 2, again, home");

  auto rows = GameConfigMgr::Instance();
  auto hidden = make<BattleHiddenLevelDisplayInfo>();
  hidden->cfgWaveInfo = rows->FindConfigShowWaveInfo(rows->FindDungeon(1)->waveId);
  battle->displayInfo = hidden;
  EXPECT_EQ(offers(open<DungeonDefeatView>()), "mode 2, again for <color=red>10</color>, home");

  hidden->battleType = BattleType::HIDELEVEL;
  hidden->cfgHiddenLevel = make<ConfigQuestHidden>();
  player->wonStages = 2;
  EXPECT_EQ(offers(open<PveDefeatView>()), "mode 1, home");
}

}  // namespace
}  // namespace Kiv::Battle3
