/*
 * Checks the guide's decision rules on hand-built rows: what starts a guide step, what satisfies a
 * condition, what ends a hint, what a fighter says next, and how names and words are typed. The
 * tests fill a row or model, call one rule and compare the answer; the larger ones run a table of
 * cases through one shared object and print the index of a failing case. Completing a hint group
 * is the exception that needs loaded tables and a registered model, since table rows tie hints to
 * their group.
 */
#include "config/GameConfigMgr.h"
#include "features/creation/CreationRules.h"
#include "features/guide/battle/BattleBubbleTalkController.h"
#include "features/guide/drama/DramaStage.h"
#include "features/guide/NewbieGuideBaseModel.h"
#include "features/guide/NewbieGuideWeakModel.h"
#include "tests/support/framework/FrameworkTest.h"

namespace Kiv {
namespace {

// The expectations below rest on this account: level 5, two heroes, the highest at level 7. The
// using-declaration makes readIds public for the tests.
struct Rules : NewbieGuideBaseModel {
  Rules() {
    accountModel = make<AccountModel>();
    accountModel->GameAccount = make<DAOGameAccount>();
    accountModel->GameAccount->level = 5;
    for (int level : {3, 7}) {
      accountModel->GameAccount->heros.add(make<DAOHero>());
      accountModel->GameAccount->heros.last()->level = level;
    }
  }
  using NewbieGuideBaseModel::readIds;
};

using GuideRulesTest = FrameworkTest;

TEST_F(GuideRulesTest, RowsNameMoments) {
  using enum NewbieGuideTriggerTimeType;
  struct Case {
    NewbieGuideTriggerTimeType type;
    // Values left out of the braces become 0, and several rules read 0 as "not asked for".
    std::array<int, 6> row;
    List<int> announced;
    bool matches;
  };
  // A zero usually matches whatever is announced: {1, 0, 1, 2} accepts {1, 1, 1, 2}.
  // PRE_NEWBIE_GUIDE_COMPLETE is stricter, as 0 does not match 101. HERO_COUNT asks for at least
  // the row's number, so 2 accepts 3. For BUILDING_COMPLETE a zero first value accepts the event
  // although the second differs, while {8, 2} refuses {8, 1}. A list that is too short fails, as
  // {1} does for a battle row.
  const Case cases[] = {
      {NONE, {}, {}, false},
      {ENTER_CITY, {9}, {}, true},
      {ENTER_BATTLE, {1, 0, 1, 2}, {1, 1, 1, 2}, true},
      {ENTER_BATTLE, {1, 0, 1, 2}, {1, 1, 1, 3}, false},
      {BATTLE_VICTORY, {1, 0, 1, 2}, {1}, false},
      {PRE_NEWBIE_GUIDE_COMPLETE, {101}, {101}, true},
      {PRE_NEWBIE_GUIDE_COMPLETE, {0}, {101}, false},
      {ACCOUNT_LEVEL_UP, {0}, {4}, true},
      {ACCOUNT_LEVEL_UP, {3}, {4}, false},
      {IN_PANEL, {5}, {5}, true},
      {IN_PANEL, {19}, {19}, false},  // a building's menu tells whose it is
      {IN_PANEL, {19, 1}, {19, 1}, true},
      {IN_PANEL, {2}, {2, 1, 1}, true},
      {IN_PANEL, {2, 1, 2}, {2, 1, 1}, false},
      {HERO_CAN_ATTACK, {0, 0, 0, 0, 2}, {0, 0, 0, 0, 1, 0}, false},
      {HERO_CAN_ATTACK, {0, 0, 0, 0, 0, 2}, {0, 0, 0, 0, 1, 0xff}, true},
      {HERO_CAN_ATTACK, {0, 0, 0, 0, 0, 2}, {0, 0, 0, 0, 1, 0}, false},
      {HERO_COUNT, {2}, {3}, true},
      {HERO_COUNT, {2}, {1}, false},
      {BUILDING_COMPLETE, {0, 2}, {8, 1}, true},
      {BUILDING_COMPLETE, {8, 2}, {8, 1}, false},
  };
  auto rules = make<Rules>();
  for (const Case& each : cases) {
    auto row = make<Rules::Time>();
    row->triggerTimeType = each.type;
    std::tie(row->triggerTimeParam1, row->triggerTimeParam2, row->triggerTimeParam3, row->triggerTimeParam4,
             row->triggerTimeParam5, row->triggerTimeParam6) = std::tuple_cat(each.row);
    // The loop variable must stay a reference, because the index is its distance from the start of
    // the array.
    EXPECT_EQ(rules->CheckTriggerTime(*row, each.announced), each.matches) << "case " << &each - cases;
  }
}

TEST_F(GuideRulesTest, ConditionsCompareLevelsAndCounts) {
  using enum NewbieGuideTriggerCondType;
  using How = NewbieGuidTriggerCompareType;
  auto holds = [rules = make<Rules>()](NewbieGuideTriggerCondType type, int wanted, auto how) {
    auto row = make<Rules::Condition>();
    row->triggerCondType = type;
    row->triggerCondParam1 = wanted;
    row->triggerCondParam2 = int(how);
    return rules->CheckTriggerCondition(*row);
  };
  // Hero counts and hero levels use this coding, not the values of How. With heroes at 3 and 7,
  // level 7 is reached and both are below 8.
  constexpr int atLeast = 1, below = 2;
  for (How how : {How::Equal, How::LE, How::GE}) EXPECT_TRUE(holds(ACCOUNT_LEVEL, 5, how));
  for (How how : {How::LESS, How::GREATER}) EXPECT_FALSE(holds(ACCOUNT_LEVEL, 5, how));
  EXPECT_TRUE(holds(HERO_COUNT, 2, atLeast));
  EXPECT_FALSE(holds(HERO_COUNT, 2, below));
  EXPECT_TRUE(holds(HERO_LEVEL, 7, atLeast));
  EXPECT_TRUE(holds(HERO_LEVEL, 8, below));
  EXPECT_TRUE(holds(NONE, 0, 0));
}

TEST_F(GuideRulesTest, HintsEndWithTheEventThatTheirRowNames) {
  struct Case {
    int first, second;
    List<int> told;
    bool ends;
  };
  // A zero first value ends the hint on every event tried, even an empty one. A zero second value
  // is no such wildcard: {16, 0} accepts {16} but refuses {16, 2}.
  const Case cases[] = {
      {0, 0, {}, true},        {0, 0, {16, 2}, true},  {16, 0, {16}, true},     {16, 0, {15}, false},
      {16, 0, {16, 2}, false}, {16, 2, {16, 2}, true}, {16, 2, {16, 3}, false}, {16, 2, {16}, false},
  };
  auto model = make<NewbieGuideWeakModel>();
  auto group = make<ConfigNewbieGuideWeakMainLine>();
  group->compCondType = NewbieGuideWeakCompCondType::BUILDING_FINISH;
  model->newbieGuideWeakMainLine.set(1, group);
  model->triggerMainIds = {1};
  for (const Case& each : cases) {
    group->compCondParam1 = each.first;
    group->compCondParam2 = each.second;
    EXPECT_EQ(model->CheckCompCondition(1, int(group->compCondType), each.told), each.ends)
        << "case " << &each - cases;
  }
}

TEST_F(GuideRulesTest, ACompletedGroupTakesItsFirstHintAway) {
  GameConfigMgr::Instance()->Load(R"({"NewbieGuideWeakPoint": [
      {"id": 11, "mainLineId": 1}, {"id": 12, "mainLineId": 1}, {"id": 21, "mainLineId": 2}]})");
  mvc().Register<NewbieGuideWeakModel>();
  clock.frame();
  auto model = mvc().Find<NewbieGuideWeakModel>();
  model->triggerIds = {21, 11, 12};
  model->CompWeakNewbieGuide(1);
  EXPECT_EQ(model->triggerIds, (List<int>{21, 12}));
}

TEST_F(GuideRulesTest, ADamagedRecordKeepsItsNumbers) {
  EXPECT_EQ(Rules::readIds("106,,x,111"), (List<int>{106, 111}));
}

TEST_F(GuideRulesTest, FightersRememberWhatTheyHaveSaid) {
  using enum ConfigBtTalkList::TalkMethod;
  auto talk = make<BattleBubbleTalkController>();
  // Fighter 1 has said both lines, "a" last, and fighter 2 only "b". The random methods are
  // therefore left with one candidate or none, which makes their answers certain.
  talk->history = {{1, "b"}, {1, "a"}, {2, "b"}};
  auto next = [&](int fighter, ConfigBtTalkList::TalkMethod method) {
    auto rule = make<ConfigBtTalkList>();
    rule->method = method;
    rule->talk = {"a", "b"};
    return talk->GetTalkMsg(fighter, rule);
  };
  EXPECT_EQ(next(1, First), "a");
  EXPECT_EQ(next(1, RandomButLastSaid), "b");
  EXPECT_EQ(next(1, RandomButEverSaid), "");
  EXPECT_EQ(next(2, RandomButEverSaid), "a");
}

TEST_F(GuideRulesTest, NamesAreTypedInPlainLetters) {
  for (char32_t typed : std::u32string(U"aZ7 ")) EXPECT_EQ(NameCharacter(typed), typed);
  for (char32_t typed : std::u32string(U"!_é龙")) EXPECT_FALSE(NameCharacter(typed));
}

TEST_F(GuideRulesTest, WordsComeAtTheirPaceHoweverLongAFrameTakes) {
  auto label = Node::create("Words")->add<Text>();
  TaskHandle typing =
      start(UI::TypeWords(label, {"One", "two", "three", "four", "five"}, 0.1f), EndWith{label});
  // At 0.1 seconds a word, one frame of 0.31 seconds must bring three words, and the second passes
  // the 0.5 seconds that five words need.
  clock.frame(0.31f);
  EXPECT_EQ(label->text(), "One two three ");
  clock.frame(0.31f);
  EXPECT_TRUE(typing.done());
  destroyNow(Ref<Node>(&label->node()));
}

}  // namespace
}  // namespace Kiv
