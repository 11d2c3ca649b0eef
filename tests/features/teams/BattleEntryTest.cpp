/*
 * Tries to enter battles of several kinds and checks whether the player is sent on or told what is
 * missing. Each attempt goes through outcome(), which makes a new BattleEntry, runs a frame and
 * turns the message that was heard into a text. Energy and items live in the account that the
 * fixture shares with the models, so the steps of a test build on each other and their order
 * matters.
 */
#include "features/teams/BattleEntry.h"

#include "config/GameConfigMgr.h"
#include "core/AccountModel.h"
#include "core/GameEnums.h"
#include "features/stages/QuestController.h"
#include "tests/support/net/NetTest.h"

namespace Kiv {
namespace {

namespace Ids = GameNotifyIds;

constexpr int fragment = 31, key = 32;

struct BattleEntryTest : NetTest {
  BattleEntryTest() {
    GameConfigMgr::Instance()->Load(R"({"QuestStage": {
      "1": {"id": 1, "island": 1, "level": 0, "stage": 1}, "2": {"id": 2, "island": 1, "level": 0, "stage": 2, "preconditionId": 1}}})");
    mvc().Register<AccountModel>();
    clock.frame();
    mvc().Register<QuestModel>().Register<QuestController>();
    clock.frame();
    account = mvc().Find<AccountModel>()->GameAccount = make<DAOGameAccount>();
    mvc().Find<QuestModel>()->LoginReset(account);
    for (NotifyId id : {Ids::SHOW_POPUP_MSG, Ids::REQUEST_BATTLE_START, Ids::C2S_ARENA_MATCH}) count(id);
  }

  /// What the player was told, or the battle that was asked for.
  std::string outcome(const std::function<void(const BattleEntry&)>& enter) {
    // Drops what earlier attempts left, so that the answer belongs to this one alone.
    heard->last.clear();
    enter(BattleEntry(Ref(&mvc())));
    clock.frame();
    if (heard->last.has("C2S_ARENA_MATCH")) return "match";
    for (auto& [id, arg] : heard->last) return arg->Params.text();
    return "";
  }
  void own(int configId) {
    auto& item = account->items.add(make<DAOItem>());
    item->configId = configId;
    item->amount = 1;
  }

  Ref<DAOGameAccount> account;
};

TEST_F(BattleEntryTest, WhoCanPayGoesToBattle) {
  account->curEnergy = account->arenaEnergy = 5;
  // A price equal to the energy left can be paid, one more cannot.
  EXPECT_EQ(outcome([](auto& entry) { entry.Arena(5); }), "match");
  EXPECT_EQ(outcome([](auto& entry) { entry.Arena(6); }), "TEXT_ARENA_LESS_ENERGY");
  EXPECT_EQ(outcome([](auto& entry) { entry.Dungeon(7, 5); }), Value::of(BattleType::DUNGEON, 7).text());
  EXPECT_EQ(outcome([](auto& entry) { entry.Dungeon(7, 6); }), "TEXT_ENERGY_NOT_ENOUGH");
  EXPECT_EQ(outcome([](auto& entry) { entry.Stage(1, 5); }), Value::of(BattleType::PVE, 1).text());
  EXPECT_EQ(outcome([](auto& entry) { entry.Stage(1, 6); }), "TEXT_ENERGY_NOT_ENOUGH");
  // There is energy enough, but stage 2 waits for stage 1, which this account has not finished.
  EXPECT_EQ(outcome([](auto& entry) { entry.Stage(2, 5); }), "TEXT_QUEST_UNLOCK_STAGE");
}

// Each step supplies what was just asked for, which shows the order of the checks: map fragment,
// key, energy.
TEST_F(BattleEntryTest, HiddenStagesAskForMapAndKey) {
  auto row = make<ConfigQuestHidden>();
  row->id = 9;
  row->islandId = 3;
  row->energyPay = 5;
  row->fragmentPay = {fragment};
  row->keyPay = key;
  auto enter = [&] { return outcome([&](auto& entry) { entry.HiddenStage(row); }); };
  EXPECT_EQ(enter(), "TEXT_HIDDEN_LEVEL_MAP_FRAGMENT_NOT_ENOUGH");
  row->islandId = 2;
  EXPECT_EQ(enter(), "TEXT_HIDDEN_LEVEL_KEY_NOT_ENOUGH") << "only the third island has a map";
  own(key);
  EXPECT_EQ(enter(), "TEXT_ENERGY_NOT_ENOUGH");
  account->curEnergy = 5;
  EXPECT_EQ(enter(), Value::of(BattleType::HIDELEVEL, 9).text());
  // Back on the third island the fragment is needed again, and now it is owned.
  row->islandId = 3;
  own(fragment);
  EXPECT_EQ(enter(), Value::of(BattleType::HIDELEVEL, 9).text());
}

}  // namespace
}  // namespace Kiv
