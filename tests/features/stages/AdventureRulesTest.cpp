// The rules of stages, dungeons and the tower that need no screen.
#include "config/GameConfigMgr.h"
#include "core/GameContext.h"
#include "features/dungeons/DungeonPanel.h"
#include "features/dungeons/DungeonRules.h"
#include "features/stages/StageRules.h"
#include "features/tower/TowerRules.h"
#include "tests/support/framework/FrameworkTest.h"

namespace Kiv {
namespace {

using enum Weekday;

// The seven entries of openTime run from Monday to Sunday: dungeon 1 opens on Sunday, 2 daily, 3
// on Monday and Tuesday, 4 on Wednesday.
constexpr auto tables = R"({
  "QuestStage": {"11": {"id": 11, "island": 1, "stage": 2, "level": 1, "entryCostAmount": 5, "challengeTimes": 3}},
  "Dungeons": {
    "1": {"id": 1, "sort": 1, "hard": 1, "openTime": [0, 0, 0, 0, 0, 0, 1], "stageReq": 11, "energyPay": 10, "dailyFrequency": 1},
    "2": {"id": 2, "sort": 2, "hard": 1, "openTime": [1, 1, 1, 1, 1, 1, 1], "dailyFrequency": 1},
    "3": {"id": 3, "sort": 3, "hard": 1, "openTime": [1, 1, 0, 0, 0, 0, 0]},
    "4": {"id": 4, "sort": 4, "hard": 1, "openTime": [0, 0, 1, 0, 0, 0, 0]}}
})";

struct AdventureRulesTest : FrameworkTest {
  AdventureRulesTest() {
    rows()->Load(tables);
    mvc().Register<AccountModel>();
    clock.frame();
  }
  static Ref<GameConfigMgr> rows() { return GameConfigMgr::Instance(); }
  // A rule answers with a null key when nothing stands in the way; it becomes an empty string here
  // so that the tables of cases can name it.
  static std::string text(const char* key) { return key ? key : ""; }
  // Takes the members without their braces, so that callers can piece them together. Each call
  // puts a new account in place, and nothing of the case before is left.
  AccountModel& account(const std::string& members) {
    auto model = mvc().Find<AccountModel>();
    model->GameAccount = read<Ref<DAOGameAccount>>("{" + members + "}");
    return *model;
  }
};

// The first case breaks all three rules at once and the next two of them, which proves the order.
// The limits are met exactly: 3 of 3 battles refuse and 2 do not, 4 energy is short of the cost of
// 5 and 5 is enough.
TEST_F(AdventureRulesTest, AStageNamesItsLockThenItsLimitThenEnergy) {
  struct {
    bool isUnlocked;
    int today, energy;
    const char* refusal;
  } const cases[] = {
      {false, 3, 0, "TEXT_QUEST_UNLOCK_STAGE"},
      {true, 3, 0, "TEXT_QUEST_ENTER_LIMIT"},
      {true, 2, 4, "TEXT_ENERGY_NOT_ENOUGH"},
      {true, 2, 5, ""}};
  for (auto [isUnlocked, today, energy, refusal] : cases) {
    auto player =
        account(R"("dayFlags": {"pveDayCountList": [{"chapter": 1, "level": 1, "stage": 2}]})").GameAccount;
    player->curEnergy = energy;
    player->dayFlags->pveDayCountList[0]->count = today;
    EXPECT_EQ(text(StageRefusal(*player, *rows()->FindConfigStage(11), isUnlocked)), refusal);
  }
}

TEST_F(AdventureRulesTest, AHiddenStageNamesFragmentsThenItsKeyThenEnergy) {
  struct {
    int island;
    // On island 3 the player holds fragment 1 but lacks 2. Island 7 gets past the fragments
    // without holding any, so the key is named next.
    const char *items, *refusal;
  } const cases[] = {
      {3, R"({"configId": 1, "amount": 1})", "TEXT_HIDDEN_LEVEL_MAP_FRAGMENT_NOT_ENOUGH"},
      {7, "", "TEXT_HIDDEN_LEVEL_KEY_NOT_ENOUGH"},
      {7, R"({"configId": 9, "amount": 1})", "TEXT_ENERGY_NOT_ENOUGH"}};
  auto stage = read<Ref<ConfigQuestHidden>>(
      std::string(R"({"fragmentPay": [1, 2], "keyPay": 9, "keyAmount": 3, "energyPay": 1})"));
  for (auto [island, items, refusal] : cases) {
    stage->islandId = island;
    EXPECT_EQ(text(HiddenStageRefusal(account(format(R"("items": [{0}])", items)), *stage)), refusal);
  }
}

TEST_F(AdventureRulesTest, ADungeonNamesEnergyThenItsStageThenEntries) {
  // Each string adds to the one before and so removes one more refusal: first energy, then the
  // required stage 11. Today's single entry is used up in all three.
  const std::string
      usedUp = R"("dayFlags": {"dungeonCountList": [{"configId": 1, "freeCount": 1}]}, )",
      rested = usedUp + R"("curEnergy": 10)", far = rested + R"(, "stageList": [{"configId": 11}])";
  auto refusal = [&](const std::string& members, int dungeon = 1) {
    return DungeonRefusal(account(members), *rows()->FindDungeon(dungeon)).orElse("");
  };
  EXPECT_EQ(refusal(usedUp + R"("curEnergy": 9)"), "TEXT_ENERGY_NOT_ENOUGH");
  EXPECT_EQ(refusal(rested), "TEXT_BUILDINGUPGRADE_QUEST_1");
  EXPECT_EQ(refusal(far), "TEXT_DUNGEON_ENTER_LIMIT");
  // One item 121 opens the way although the free entry is gone.
  EXPECT_EQ(refusal(far + R"(, "items": [{"configId": 121, "amount": 1}])"), "");
  EXPECT_EQ(refusal(rested, 2), "") << "it asks for no stage";
}

TEST_F(AdventureRulesTest, TheCalendarGoesRoundTheWeek) {
  struct {
    int dungeon;
    Weekday today;
    bool isOpen;
    int days;
  } const cases[] = {
      {1, Monday, false, 6}, {1, Saturday, false, 1},  {1, Sunday, true, 1}, {2, Friday, true, 7},
      {3, Monday, true, 2},  {3, Wednesday, false, 5}, {3, Sunday, false, 1}};
  for (auto [dungeon, today, isOpen, days] : cases) {
    EXPECT_EQ(IsOpenOn(*rows()->FindDungeon(dungeon), today), isOpen) << dungeon << " on " << int(today);
    // The first argument picks the question: days until it opens if closed, or until it closes if
    // open. Dungeon 3 on Monday closes on Wednesday, 2 days on; on Wednesday its next Monday is 5
    // days off. One that is open daily gives the full 7.
    EXPECT_EQ(DaysUntil(!isOpen, *rows()->FindDungeon(dungeon), today), days)
        << dungeon << " on " << int(today);
  }
  // Open ones come first, the soonest to close leading: 3 has 2 days left and 2 has 7. Then the
  // closed ones by opening: 4 in 2 days, 1 in 6.
  auto ids = DungeonPanel::ByCalendar(rows()->FindDungeons(), Monday).map([](const Ref<ConfigDungeon>& row) {
    return row->id;
  });
  EXPECT_EQ(ids, (List<int>{3, 2, 4, 1}));
}

TEST_F(AdventureRulesTest, TheServersZoneSaysWhichDayItIs) {
  auto game = GameContext::Instance();
  game->SyncTime(1'716'148'800'000);  // Sunday, 20:00 UTC
  // The same moment is 13:00 on Sunday in the first zone and 04:00 on Monday in the second, and
  // dungeon 1 opens on Sundays alone.
  for (auto [zone, isSunday] : {std::pair{"GMT-7", true}, {"GMT+8", false}}) {
    game->SetServerTimeZone(zone);
    EXPECT_EQ(IsOpenOn(*rows()->FindDungeon(1), game->ServerTime().weekday()), isSunday) << zone;
  }
}

TEST(TowerRulesTest, FloorsNearBothEnds) {
  struct {
    int cleared, current, shown, lowest;
    bool mayClimb;
  } const cases[] = {
      {0, 1, 1, 1, true},
      {10, 11, 11, 10, true},
      {48, 49, 49, 47, true},
      {49, 49, 50, 47, false},
      {50, 50, 50, 47, false}};
  // With 50 floors the lowest in sight stops at 47, so that the last four still fill the view.
  // From 49 cleared floors on there is no further climb.
  for (auto [cleared, current, shown, lowest, mayClimb] : cases) {
    SCOPED_TRACE(cleared);
    auto tower = make<DAOClimbingTowerData>();
    tower->currentLevel = cleared;
    EXPECT_EQ(CurrentFloor(cleared, 50), current);
    EXPECT_EQ(ShownFloor(cleared, 50), shown);
    EXPECT_EQ(LowestInSight(cleared, 50), lowest);
    EXPECT_EQ(!ClimbRefusal(*tower, 50, 100), mayClimb);
    // With the last argument no higher than the floors cleared, each case is refused, whatever its
    // place in the tower.
    EXPECT_STREQ(ClimbRefusal(*tower, 50, cleared), "TEXT_QUEST_TOWER_STAGE_TIPS_2");
  }
}

TEST(TowerRulesTest, MapsTakeTurnsFromTheLastOne) {
  constexpr int64_t opening = 5000, day = 86'400;
  // Times are in seconds. With 2 days a map the opening shows map 3, and the turn goes on from
  // there: day 2 brings 1, day 4 brings 2, day 6 is back at 3. Days before the opening show the
  // last map too.
  for (auto [days, map] : {std::pair{-9, 3}, {0, 3}, {1, 3}, {2, 1}, {4, 2}, {6, 3}, {8, 1}})
    EXPECT_EQ(MapOfTheDay(opening + days * day, opening, 2, 3), map) << days;
  EXPECT_EQ(MapOfTheDay(opening + 4 * day, opening, 0, 3), 1) << "a day each";
  // Without maps there is no number to give, and 0 says so.
  EXPECT_EQ(MapOfTheDay(opening, opening, 2, 0), 0);
}

}  // namespace
}  // namespace Kiv
