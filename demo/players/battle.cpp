/*
 * Fights a battle to its end inside the process and sums it up as an Outcome. Two halves meet in
 * fight: a data provider that works out the battle state by state as lists of messages, and a
 * BattleModel that takes these messages in as a client's screen would. When the provider has no
 * further state, the model either has a result or needs a move, which a behaviour tree chooses.
 * Configuration, scripts and the agent belong to one Client, which must exist before the tables
 * are searched.
 */
#include "demo/players/battle.h"

#include "battle/autoplay/ActorAgent.h"
#include "battle/logic/BattleDataModel.h"
#include "battle/logic/ModeProviders.h"
#include "battle/playback/BattleModel.h"
#include "config/GameConfigMgr.h"
#include "core/AccountModel.h"
#include "engine/data.h"
#include "engine/loop/test_clock.h"
#include "framework/LuaScriptManager.h"

#include <filesystem>
#include <fstream>
#include <sstream>

namespace demo {
namespace {

using namespace Kiv;
using namespace Kiv::Battle3;

// Reads from the demo folder beside the running program, wherever it was started from. A file that
// cannot be opened gives an empty text and no error, which Trees::open turns into "no such tree".
std::string textOf(const std::string& file) {
  static const auto demo = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "demo";
  std::ostringstream text;
  text << std::ifstream(demo / file).rdbuf();
  return text.str();
}

struct Trees : TreeFiles {
  bool exists(const std::string& name) override { return bool(open(name)); }
  Opt<std::string> open(const std::string& name) override {
    // The exported trees lie in one flat folder, so slashes become underscores: "Boss/Fire" is
    // read from "Boss_Fire.bson.json".
    std::string text = textOf("world/content/Export/Ai/" + replaced(name, "/", "_") + ".bson.json");
    return text.empty() ? Opt<std::string>() : Opt<std::string>(text);
  }
};

/// The missions that a boss's buffs wait for.
struct Missions : MVCModel, IMissionModel {
  bool IsMainDone(int id) const override {
    return mvc->Find<AccountModel>()->GameAccount->missions.any([&](auto& mission) {
      return mission->configId == id && mission->claimed;
    });
  }
};

/// As much of a client as a battle needs.
struct Client {
  engine::TestClock clock;
  Ref<Ai::ActorAgent> agent;

  Client() {
    engine::setLogEcho(false);
    Framework::Instance()->Startup();
    clock.frame();
    GameConfigMgr::Instance()->Load(textOf("tables/gameconfig.json"));
    TreeFiles::install(make<Trees>());
    auto scripts = LuaScriptManager::Instance()->GetLuaEnv();
    // The text of a module becomes the body of a function, and what it returns is stored in
    // package.loaded, where a later require finds it instead of looking for a file. "or true"
    // serves a module that returns nothing, as nil would leave it unloaded.
    for (std::string module : {"Json", "Battle"})
      scripts->run(
          "package.loaded." + module + " = (function() " +
              textOf("world/content/Scripts/" + module + ".lua") + "\nend)() or true",
          module);
    scripts->run("package.loaded.Main = true", "Main");
    mvc().Register<AccountModel>().Register<LocalDataController>().Register<BattleDataModel>();
    mvc().Register<Missions>();
    clock.frame();
    agent = Node::create("Player")->add<Ai::ActorAgent>();
  }
  MVCContext& mvc() { return *Framework::Instance()->mvc; }
};

Client& client() {
  static Client one;
  return one;
}

/// The record that a client would have of him, with the pieces in his heroes' hands.
Ref<DAOGameAccount> recordOf(const Account& player) {
  auto account = read<Ref<DAOGameAccount>>(JsonValue(player.data));
  auto dress = [&](auto& hero) {
    hero->equipments = hero->equipmentIds.map([&](const std::string& id) {
      return account->equipments.find([&](auto& piece) { return piece->id == id; });
    });
  };
  for (auto& hero : account->heros) dress(hero);
  for (auto& npc : account->npcs) dress(npc);
  return account;
}

void show(BattleModel& battle, const Ref<L2cBaseMsg>& msg) {
  if (auto created = msg.to<SyncMsgCreate>()) battle.CreateAvatar(*created->actorInfo);
  if (auto input = msg.to<SyncMsgInput>()) battle.SyncRequireInput(*input);
  if (auto rating = msg.to<SyncMsgGameRating>()) battle.SyncGameRateing(*rating);
  if (auto end = msg.to<SyncMsgFinish>()) battle.SyncBattleResult(*end);
  auto about = msg.to<L2cTargetMsg>();
  auto actor = about ? battle.FindAvatarInfo(about->actor) : nullptr;
  if (!actor) return;
  if (auto values = msg.to<SyncMsgAttribute>()) actor->Sync(*values);
  if (auto skill = msg.to<SyncMsgSkill>()) actor->Sync(*skill);
  if (auto buff = msg.to<SyncMsgBuff>()) actor->Sync(*buff);
  // Removal comes last, since the updates above still need the actor. Remove is one bit of act, so
  // a hit can carry it along with others.
  if (auto hit = msg.to<SyncMsgHit>(); hit && hit->act & HitAction::Remove)
    battle.avatarMgr->DeleteAvatar(actor->id);
}

/// Whoever's turn it is, his tree chooses for him.
void choose(BattleModel& battle) {
  auto& agent = *client().agent;
  agent.NewSetup(&battle, battle.caster);
  agent.NewBeforeExecute();
  bool hasChosen = agent.setTree(battle.caster->btName) && agent.run() == TreeResult::Success;
  // He passes his turn when his tree cannot be set, does not succeed or leaves no target.
  // Otherwise the run has left skill and target in the agent.
  if (!hasChosen || !agent.outputTarget) return battle.InputSkip();
  battle.inputOption = BattleInputType::Cast;
  battle.castSkill = battle.caster->GetSkill(agent.outputSkill);
  battle.targetSlot = agent.outputTarget;
}

double healthLeft(const BattleDataProvider& battle) {
  double left = 0, full = 0;
  for (auto& actor : battle.battleLog->actors) {
    if (actor->camp != battle.hostCampId) continue;
    // Sums before dividing, so that big heroes weigh more: 50 of 100 and 300 of 300 give 350 / 400
    // = 0.875, not the 0.75 that an average of shares would give.
    left += actor->currentHp;
    full += actor->maxHp;
  }
  return left / full;
}

template <class Provider>
Outcome fight(const Account& player, const Ref<BattlePveDisplayInfo>& display, int wave) {
  // Missions reads the account from this model, so a boss's buffs see the missions of this player
  // and not of the one who fought before.
  auto account = client().mvc().Find<AccountModel>()->GameAccount = recordOf(player);
  display->cfgWaveInfo = GameConfigMgr::Instance()->FindConfigShowWaveInfo(wave);
  display->heroInfo = account->heros;
  display->npcInfo = account->npcs;
  auto logic = make<Provider>(client().mvc().Find<LocalDataController>());
  logic->displayInfo = display;
  logic->Prepare({});

  auto battle = make<BattleModel>();
  battle->dataProvider = logic;
  battle->avatarMgr->battleModel = battle;
  // The logic runs before anything is chosen, because its messages create the avatars and ask for
  // the input.
  for (;;) {
    while (logic->NextState())
      for (auto& msg : logic->currentStateCalcSyncMsgs) show(*battle, msg);
    if (battle->battleResult != BattleResultType::NONE) break;
    choose(*battle);
    logic->SendPerformanceComplete(battle->Move());
  }
  logic->CleanUp();
  return {
      .won = battle->battleResult == BattleResultType::WIN,
      .stars = battle->currentStars(),
      .rounds = logic->battleLog->totalRound,
      .health = healthLeft(*logic)};
}

}  // namespace

Outcome fightForStage(const Account& player, int stage) {
  // Loads the tables at the first call; FindConfigStage below searches them.
  client();
  auto display = make<BattleStageDisplayInfo>();
  display->battleType = BattleType::PVE;
  display->cfgStageInfo = GameConfigMgr::Instance()->FindConfigStage(stage);
  return fight<DataProvider::PveBattleDataProvider>(player, display, display->cfgStageInfo->waveId);
}

Outcome fightInDungeon(const Account& player, int dungeon) {
  client();
  auto display = make<BattleDungeonDisplayInfo>();
  display->battleType = BattleType::DUNGEON;
  display->cfgDungeon = GameConfigMgr::Instance()->FindDungeon(dungeon);
  return fight<DataProvider::DungeonBattleDataProvider>(player, display, display->cfgDungeon->waveId);
}

}  // namespace demo
