/*
 * Plays one scripted battle log and checks how far it moves the missions that count battles. A
 * test ends a battle with end(), which leaves it with the shared TaskService, and then asks
 * added() about a target; the same battle can be asked about again and again. The log and the
 * tables fit each other, since fighters are joined to their rows by id. The last two tests check
 * instead that targets find their action and that actions belong to a module.
 */
#include "config/GameConfigMgr.h"
#include "core/TaskService.h"
#include "tests/support/battle/FoughtBattle.h"
#include "tests/support/framework/FrameworkTest.h"

namespace Kiv {
namespace {

using namespace Battle3;

// Monsters 11 and 12 differ in skin but share a template, so target 20035 can count both (2 kills
// for 11 with p2 of 1) or just one (1 kill with p2 of 2).
constexpr auto smallTables = R"({
  "OccupationTree": [{"id": 1, "jobs": [{"occupation": 1}]}, {"id": 3, "jobs": [{"occupation": 7}]}],
  "ConfigMonsterShape": {
    "11": {"id": 11, "templateId": 1, "model": "wolf", "skin": "grey"},
    "12": {"id": 12, "templateId": 1, "model": "wolf", "skin": "black"},
    "21": {"id": 21, "templateId": 2, "model": "bear"}}
})";

/// A swordsman has lived through it, with a fifth of his health. The witch, a companion, has not.
constexpr auto fighters = R"("totalRound": 6, "actors": [
  {"camp": 1, "type": 1, "configId": "ann", "hpPersent": 0.2, "revialCount": 1, "skills": [{"skillId": 5, "castCount": 2}]},
  {"camp": 1, "type": 4, "configId": "bea", "isDead": true, "skills": [{"skillId": 5, "castCount": 1}, {"skillId": 6, "castCount": 9}]},
  {"camp": 2, "type": 2, "configId": "11", "isDead": true, "dieRound": 2, "skills": [{"skillId": 5, "castCount": 50}]},
  {"camp": 2, "type": 3, "configId": "21", "isDead": true, "dieRound": 2},
  {"camp": 2, "type": 2, "configId": "12", "isDead": true, "dieRound": 6},
  {"camp": 2, "type": 2, "configId": "11"}]})";

struct BattleActionsTest : FrameworkTest {
  BattleActionsTest() { GameConfigMgr::Instance()->Load(smallTables); }

  /// At stage 3 of island 2, at difficulty 1.
  static Ref<FoughtBattle> stageBattle(BattleType type) {
    auto shown = make<BattleStageDisplayInfo>();
    shown->battleType = type;
    shown->cfgStageInfo = read<Ref<ConfigStage>>(R"({"level": 1, "island": 2, "stage": 3})");
    // The ids tie these rows to the actors of the log, which carries no jobs itself.
    shown->heroInfo = read<List<Ref<DAOHero>>>(R"([{"id": "ann", "job": 1, "jobCategory": 1}])");
    shown->npcInfo = read<List<Ref<DAONPC>>>(R"([{"id": "bea", "job": 7, "jobCategory": 3}])");
    return make<FoughtBattle>(shown);
  }
  void end(BattleType type, int winner) {
    stageBattle(type)->endIn(mvc(), "{\"battleResult\": " + std::to_string(winner) + ", " + fighters);
    clock.frame();
  }
  int added(int target, int p1, int p2, int p3) {
    // Counting starts at 10 with a goal of 11, so a single addition has to meet the condition, and
    // an action that overwrote the count would give a wrong difference.
    int count = 10;
    bool isMet = tasks->UpdateCondition(MissionTarget(target), count, {p1, p2, p3, 11});
    EXPECT_EQ(isMet, count >= 11);
    return count - 10;
  }

  Ref<TaskService> tasks = TaskService::Instance();
};

// Skill 5 was cast twice by ann and once by bea, which gives 3; the 50 casts of the enemy stay
// out. A place such as 10203 reads as difficulty 1, island 2, stage 3, and 10200 leaves the stage
// open. The health of 0.2 is 2000 in ten thousand, so a limit of 2500 counts and 1500 does not.
TEST_F(BattleActionsTest, AVictoryAddsWhatItsLogTells) {
  struct Case {
    int target, p1, p2, p3, more;
  };
  // clang-format off
  const Case cases[] = {
    {20031, 5, 0, 0, 3},      {20031, 5, 256, 10203, 3}, {20031, 5, 512, 0, 0}, {20031, 5, 0, 10204, 0},
    {20032, 0, 0, 0, 1},      {20032, 10000, 0, 0, 0},    // the witch fights from afar
    {20044, 10000, 0, 0, 1},  {20044, 307, 0, 0, 1},     {20044, 400, 0, 0, 0},
    {20033, 1, 0, 0, 1},      {20033, 0, 0, 0, 0},
    {20034, 2500, 0, 0, 1},   {20034, 1500, 0, 0, 0},
    {20035, 0, 0, 0, 3},      {20035, 11, 1, 0, 2},      {20035, 11, 2, 0, 1},  {20035, 21, 4, 0, 1},
    {20035, 99, 1, 0, 0},     {20035, 11, 5, 0, 0},
    {20036, 1, 1, 0, 1},      {20036, 1, 0, 0, 0},       {20036, 0, 1, 0, 0},   {20036, 8, 1, 0, 0},
    {20045, 6, 0, 10200, 1},  {20045, 5, 0, 0, 0},
    {20046, 1, 1, 0, 1},      {20046, 2, 1, 0, 0},        // of two in one round, the earlier in the log
    {20046, 1, 2, 0, 1},      {20046, 1, 3, 0, 0},
    {20047, 5, 0, 0, 0}};
  // clang-format on
  for (const Case& each : cases)
    EXPECT_EQ(added(each.target, each.p1, each.p2, each.p3), 0) << "no battle yet";
  end(BattleType::PVE, 1);
  for (const Case& each : cases)
    EXPECT_EQ(added(each.target, each.p1, each.p2, each.p3), each.more)
        << each.target << " " << each.p1 << " " << each.p2;

  // For this same battle added() finds three kills, yet the mere question leaves a goal of 1
  // unmet.
  int count = 0;
  EXPECT_FALSE(tasks->IsConditonMeet(MissionTarget(20035), count, {0, 0, 0, 1})) << "asking counts nothing";
}

TEST_F(BattleActionsTest, DefeatsAndSecondTriesCountLess) {
  end(BattleType::PVE, 2);
  // Kills count in a lost battle too, casts do not; for the retry below it is the other way round.
  EXPECT_EQ(added(20035, 0, 0, 0), 3);
  EXPECT_EQ(added(20031, 5, 0, 0), 0);

  end(BattleType::PVE_RETRY, 1);
  EXPECT_EQ(added(20031, 5, 0, 10003), 3);
  EXPECT_EQ(added(20035, 0, 0, 0), 0);
  // Nine rounds would be enough for a battle of six, so the zero comes from the retry and not from
  // the limit.
  EXPECT_EQ(added(20045, 9, 0, 0), 0);
}

TEST_F(BattleActionsTest, PlacesOfBattles) {
  EXPECT_FALSE(tasks->IsBattleMatch(*stageBattle(BattleType::PVE), 0, 3)) << "that is of difficulty 0";

  auto dungeon = make<BattleDungeonDisplayInfo>();
  dungeon->battleType = BattleType::DUNGEON;
  dungeon->cfgDungeon = read<Ref<ConfigDungeon>>(R"({"id": 12})");
  EXPECT_TRUE(tasks->IsBattleMatch(*make<FoughtBattle>(dungeon), 512, 12));
  EXPECT_FALSE(tasks->IsBattleMatch(*make<FoughtBattle>(dungeon), 0, 13));

  auto arena = make<BattleDisplayInfo>();
  arena->battleType = BattleType::PVP;
  EXPECT_TRUE(tasks->IsBattleMatch(*make<FoughtBattle>(arena), 1024, 0));
  EXPECT_FALSE(tasks->IsBattleMatch(*make<FoughtBattle>(arena), 0, 12));
}

TEST_F(BattleActionsTest, EveryTargetThatTheClientLooksAfterHasItsAction) {
  List<MissionTarget> targets{MissionTarget(1080), MissionTarget(10020), MissionTarget(20001)};
  // Modules are numbered from 1; one placed behind Other would be left out here.
  for (int module = 1; module <= int(TaskModulesType::Other); ++module)
    targets.addAll(tasks->GetMissionTargetsByModule(TaskModulesType(module)));
  for (MissionTarget target : targets) {
    Ref<ITaskAction> action;
    ASSERT_TRUE(tasks->NeedLocalDacide(target, action)) << int(target);
    int count = 0;
    EXPECT_NO_THROW(action->Meet(count, {1, 1, 0, 5})) << int(target) << " without its model";
  }
}

/// Else what waits for it would open with the next login only.
TEST_F(BattleActionsTest, EveryActionBelongsToAPartOfTheGame) {
  const List<std::string> changeOnlyBetweenLogins{"1080", "10020", "20001"};
  constexpr std::string_view prefix = "Kiv.Game.TaskAction";
  for (const ClassInfo* action : allClasses()) {
    if (!action->name.starts_with(prefix)) continue;
    std::string target = action->name.substr(prefix.size());
    // A class whose name goes on with anything but a number has no target to look up.
    if (!parseNumber(target)) continue;
    bool belongs = changeOnlyBetweenLogins.contains(target);
    for (int module = 1; module <= int(TaskModulesType::Other); ++module)
      belongs |= tasks->CheckModules(MissionTarget(*parseNumber(target)), TaskModulesType(module));
    EXPECT_TRUE(belongs) << action->name;
  }
}

}  // namespace
}  // namespace Kiv
