#include "battle/hud/PopTexts.h"
#include "tests/battle/hud/HudTest.h"

namespace Kiv::Battle3 {
namespace {

using UI::Battle::BattleBossHud;
using UI::Battle::BattleBuffIcon;
using UI::Battle::BattleHud;
using UI::Battle::BattlePopText;
using UI::Battle::BuffIcon;

struct PanelTest : HudTest {
  Ref<BattlePanel> panel() { return hud->battlePanel; }
  void attribute(int id, const char* key, float now, float full) {
    actor(id)->curAttr.set(key, now);
    actor(id)->fixedAttr.set(key, full);
  }
  /// The actors in the order of turns, from the next one; 0 is a gap.
  List<int> order() {
    panel()->RefreshActorIcon(model()->allAvatars());
    List<int> ids;
    for (int id : {1, 2, 3, 4}) {
      auto icon = panel()->FindIcon(id);
      if (!icon->node().active()) continue;
      int place = int(icon->node().localPosition().y) / 60;
      ids.resize(std::max(ids.size(), place + 1));
      ids[place] = id;
    }
    return ids;
  }
  Ref<BattleHud> hudOf(int id) { return panel()->FindHud(id).to<BattleHud>(); }
};

TEST_F(PanelTest, ShowsActiveAndPassiveSkillsByTheirSlots) {
  begin();
  constexpr int blow = 1001, hammer = 2011, passive = 2032;
  teach(1, hammer, {}, 2)->cd = 3;
  teach(1, passive, {1}, 3);
  teach(1, blow, {1}, 1);
  panel()->RefreshSkills(*actor(1));

  auto items = panel()->skillViews();
  EXPECT_EQ(items[0]->skill()->id, blow);
  EXPECT_EQ(items[0]->ImgMask()->fillPercent(), 0);
  EXPECT_FALSE(items[0]->TextCD->node().active());
  EXPECT_EQ(items[1]->skill()->id, hammer);
  EXPECT_EQ(items[1]->ImgMask()->fillPercent(), 1);
  EXPECT_EQ(items[1]->TextCD->text(), "3");
  EXPECT_FALSE(items[2]->Icon->takesHits) << "an empty place";
  EXPECT_TRUE(panel()->PassiveSkill1->active());
  EXPECT_FALSE(panel()->PassiveSkill2->active());
}

TEST_F(PanelTest, ATipDoesNotSwallowTheNextTap) {
  begin();
  auto skill = teach(1, 1001, {1});
  teach(1, 2011, {1}, 1);
  ask(1);
  auto item = panel()->skillViews()[1];
  item->OnSkillLongPress(item->skill());
  EXPECT_TRUE(panel()->ZoneTips->active());
  item->OnSkillClick(item->skill());
  EXPECT_EQ(hud->castSkill, skill) << "the end of a long press chooses nothing";
  item->OnPressOver(item->skill());
  EXPECT_FALSE(panel()->ZoneTips->active());
  item->OnSkillClick(item->skill());
  EXPECT_EQ(hud->castSkill, item->skill());
}

TEST_F(PanelTest, TheOrderOfTurnsLeavesNoGapForTheDead) {
  begin();
  for (auto [id, way] : {std::pair(1, 0.2f), {2, 0.6f}, {3, 0.9f}, {4, 0.4f}})
    attribute(id, ActorAttributeKey::NormalizedActionBar, way, 1);
  EXPECT_EQ(order(), (List<int>{3, 2, 4, 1}));
  attribute(2, ActorAttributeKey::HP, 0, 1000);
  EXPECT_EQ(order(), (List<int>{3, 4, 1}));
}

TEST_F(PanelTest, HudsFollowHealthAndLife) {
  begin();
  attribute(3, ActorAttributeKey::HP, 250, 1000);
  attribute(3, ActorAttributeKey::Shield, 30, 60);
  panel()->RefreshHud(actor(3));
  EXPECT_EQ(hudOf(3)->HpBar->fillAmount(), 0.25f);
  EXPECT_TRUE(hudOf(3)->ShieldBox->active());
  EXPECT_EQ(hudOf(3)->ShieldBar->fillAmount(), 0.5f);

  attribute(3, ActorAttributeKey::HP, 0, 1000);
  panel()->RefreshHud(actor(3));
  EXPECT_FALSE(hudOf(3)->node().active());
  attribute(3, ActorAttributeKey::HP, 400, 1000);
  panel()->RefreshHud(actor(3));
  EXPECT_TRUE(hudOf(3)->node().active()) << "he is back";

  attribute(3, ActorAttributeKey::HP, 6e9f, 8e9f);
  panel()->RefreshHud(actor(3));
  EXPECT_NEAR(hudOf(3)->HpBar->fillAmount(), 0.75f, 1e-3) << "more than 32 bits hold";
}

TEST_F(PanelTest, BuffsComeStayAndGo) {
  begin();
  auto buff = [](int id, int kind, int rounds) {
    auto made = make<AvatarBuff>();
    made->buffId = id;
    made->configId = kind;
    made->lifeTime = rounds;
    return made;
  };
  auto shown = [&] {
    return hudOf(1)->buffIcons().map([](const Ref<BuffIcon>& icon) {
      return icon.as<BattleBuffIcon>()->Text->text();
    });
  };
  hudOf(1)->RefreshBuff({buff(1, 501, 3), buff(2, 502, 200)});
  EXPECT_EQ(shown(), (List<std::string>{"3", ""}));
  hudOf(1)->RefreshBuff({buff(2, 502, 9), buff(7, 503, 1)});
  EXPECT_EQ(shown(), (List<std::string>{"9", "1"}));
  hudOf(1)->AddBuff(*buff(7, 503, 5));
  hudOf(1)->RemoveBuff(*buff(2, 502, 0));
  EXPECT_EQ(shown(), (List<std::string>{"1"}));

  hudOf(1)->AddBuffIcon(0, 1);
  hudOf(1)->AddBuffIcon(7);
  hudOf(1)->AddBuffIcon(7, 1);
  EXPECT_EQ(shown().size(), 2) << "one for a key";
  hudOf(1)->RemoveBuffIcon(0);
  hudOf(1)->RemoveBuffIcon(7);
  EXPECT_EQ(shown(), (List<std::string>{"1"})) << "no key reaches the icon of a buff";
}

TEST_F(PanelTest, ABossHasAPileOfBars) {
  begin();
  actor(4)->config = GameConfigMgr::Instance()->FindMonsterShapeById(5010);
  auto layout = panel()->GetDependency("UI/Battle/BattleBossHud");
  auto boss = panel()->InstantiateViewComponent<BattleBossHud>(layout, panel()->Huds);
  boss->SetHpCount(3);
  struct Case {
    int hp;
    const char* bars;
    bool firstInFront;
    float fill;
    bool hasMore;
  };
  for (const Case& now :
       {Case{50, "x2", false, 0.5f, true},
        {20, "", true, 0.6f, false},
        {0, "", true, 0, false},
        {100, "x3", true, 1, true},
        {34, "x2", false, 0.02f, true}}) {
    boss->RefreshHpProgress(now.hp, 100, false);
    auto& front = now.firstInFront ? *boss->ImgHp1 : *boss->ImgHp2;
    auto& back = now.firstInFront ? *boss->ImgHp2 : *boss->ImgHp1;
    EXPECT_EQ(boss->HpTier->text(), now.bars) << now.hp;
    EXPECT_NEAR(front.fillAmount(), now.fill, 1e-3) << now.hp;
    EXPECT_TRUE(front.node().active()) << now.hp;
    EXPECT_EQ(back.node().active(), now.hasMore) << now.hp;
    EXPECT_GT(front.node().index(), back.node().index()) << now.hp;
  }

  boss->RefreshHpProgress(90, 100, true);
  boss->RefreshHpProgress(20, 100, true);
  EXPECT_EQ(boss->HpTier->text(), "x3") << "the second one waits";
  clock.advance(1);
  EXPECT_EQ(boss->HpTier->text(), "");
  EXPECT_NEAR(boss->ImgHp1->fillAmount(), 0.6f, 1e-3);
}

TEST_F(PanelTest, ButtonsComeWithThePlayersProgress) {
  struct Case {
    BattleType type;
    int wonStages, stars;
    bool speed, automatic;
  };
  begin();
  auto& won = mvc().Find<AccountModel>()->GameAccount->stageList.add(make<DAOStage>());
  won->configId = 10101;
  for (const Case& now :
       {Case{BattleType::PVE, 2, 0, false, false},
        {BattleType::PVE, 2, 1, false, true},
        {BattleType::PVE_RETRY, 3, 0, true, false},
        {BattleType::HIDELEVEL, 0, 3, true, false},
        {BattleType::DUNGEON, 0, 0, true, true},
        {BattleType::PAGODA, 0, 0, true, true}}) {
    battle->displayInfo->battleType = now.type;
    player->wonStages = now.wonStages;
    won->star = now.stars;
    panel()->BtnSpeedActive = panel()->BtnAutoActive = true;
    hud->OnGameStart();
    panel()->PlayWaveAnimation(4);  // has no banner
    EXPECT_EQ(panel()->BtnSpeed->node().active(), now.speed) << int(now.type);
    EXPECT_EQ(panel()->BtnAuto->node().active(), now.automatic) << int(now.type);
  }
}

TEST_F(PanelTest, AGuidedBeginnerCannotGiveUp) {
  player->isGuided = true;
  begin();
  panel()->PlayWaveAnimation(4);
  EXPECT_FALSE(panel()->BtnPause->node().active());
}

TEST_F(PanelTest, NumbersFlyAndEnd) {
  begin();
  auto layout = panel()->GetDependency("UI/Battle/BattlePopText");
  auto pop = panel()->InstantiateViewComponent<BattlePopText>(layout, panel()->root());
  int ends = 0;
  pop->Show("-13", true, {panel(), [&ends] { ++ends; }}, 1, 0, true);
  EXPECT_EQ(pop->CritText->text(), "-13");
  EXPECT_TRUE(pop->IconCrit->node().active());
  clock.advance(0.9);
  EXPECT_EQ(ends, 0);
  clock.advance(0.2);
  EXPECT_EQ(ends, 1);
  pop->Show("7", false);
  EXPECT_EQ(pop->HealText->text(), "7");
}

TEST_F(PanelTest, NumbersStayWhereTheyHitWhileTheCameraMoves) {
  begin();
  auto camera = Node::create("camera");
  camera->tag = "Main";
  camera->add<Camera>();
  camera->setPosition({0, 0, -10});
  auto layout = panel()->GetDependency("UI/Battle/BattlePopText");
  auto pop = panel()->InstantiateViewComponent<BattlePopText>(layout, panel()->root());
  pop->start = Vec3(0);
  pop->Show("-13", true);
  float middle = Rect::of(pop->node()).anchoredPosition().x;
  camera->setPosition({1, 0, -10});
  clock.frames(2);
  EXPECT_LT(Rect::of(pop->node()).anchoredPosition().x, middle - 10);
}

TEST_F(PanelTest, StarsTellWhatTheyAreGivenFor) {
  auto cond = [](int first, int second, const char* text) {
    ConfigQuestStarCond row;
    row.cond1 = first;
    row.cond2 = second;
    row.desc = text;
    return StarText(row);
  };
  EXPECT_EQ(cond(3, 0, "Win in {0} rounds"), "Win in 3 rounds");
  EXPECT_EQ(cond(3, 2, "{0} heroes, {1} rounds"), "3 heroes, 2 rounds");
  EXPECT_EQ(cond(3, 0, "{0} heroes, {1} rounds"), "{0} heroes, {1} rounds") << "rather than a half text";
}

}  // namespace
}  // namespace Kiv::Battle3
