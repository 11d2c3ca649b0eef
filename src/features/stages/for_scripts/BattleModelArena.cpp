// The arena as scripts may use it: its battles as two sides in `battleInfo`, and its older requests.
#include "battle/BattleScene.h"
#include "config/GameConfigMgr.h"
#include "engine/data/records.h"
#include "features/stages/BattleModel.h"
#include "features/teams/TeamModel.h"
#include "framework/Languages.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "net/ProtocolIds.h"

namespace Kiv::Models {

using namespace GameNotifyIds;

namespace {

using Side = ArenaPlayerWrapper;

void addHero(Side& side, const Ref<DAOHero>& hero, int pos) {
  // The lists heroes, poses and ais run in parallel: one index means one fighter. A null hero is
  // therefore left out of all three. The AI is chosen by the side's score, so the score must be
  // set before heroes are added.
  if (!hero) return;
  side.heroes.add(hero);
  side.poses.add(pos);
  side.ais.add(GameConfigMgr::Instance()->FindArenaAI(side.score, int(hero->job)));
}

Ref<DAOHero> heroWith(const List<Ref<DAOHero>>& heroes, const std::string& id) {
  // Gives null when no hero has this id, which addHero then skips.
  return heroes.find([&](const Ref<DAOHero>& hero) { return hero->id == id; });
}

// Sets what every kind of opponent shares, the score included, so that addHero can be called on
// the result right away. The id and the fighters are left to the caller.
Ref<Side> newSide(
    ArenaPlayerType type, const std::string& name, int level, int score, int photo, int border) {
  auto side = make<Side>();
  side->type = type;
  side->name = name;
  side->level = level;
  side->score = score;
  side->photo = photo;
  side->photoBorder = border;
  return side;
}

Ref<Side> sideOf(const CheckRankingData& card) {
  auto side =
      newSide(ArenaPlayerType::RealPlayer, card.name, card.level, card.point, card.icon, card.iconBorder);
  side->id = card.uuid;
  // Guard places name heroes by id. A place whose hero isn't on the card is passed over, and the
  // others keep their slot numbers.
  for (const Ref<DAOBattlePos>& place : card.pvpGuardPos)
    addHero(*side, heroWith(card.heros, place->heroId), place->slotIndex);
  return side;
}

Ref<Side> sideOf(const ArenaPlayerData& player) {
  auto side = newSide(
      ArenaPlayerType::RealPlayer, player.defenderName, player.defenderLvl, player.defenderScore, player.icon,
      player.border);
  side->id = player.defender;
  for (const Ref<ArenaTeamData>& place : player.defendTeam)
    addHero(*side, heroWith(player.heroes, place->heroId), place->slotIndex);
  // These heroes carry only the ids of their equipment, so the pieces are looked up among the
  // player's. It runs over the side's heroes, which spares those who aren't in the team.
  for (const Ref<DAOHero>& hero : side->heroes)
    hero->equipments = PiecesOf(hero->equipmentIds, player.Pieces());
  return side;
}

Ref<DAOSkill> newSkill(int id, int equipPos = 0) {
  auto skill = make<DAOSkill>();
  skill->id = id;
  skill->equipPos = equipPos;
  return skill;
}

void arm(DAOHero& hero, const Ref<ArenaRobotWeaponData>& gear) {
  // A robot may come without a weapon or without armour.
  if (!gear) return;
  for (const Ref<ArenaRoboteWeaponConfData>& piece : gear->equips) {
    hero.equipments.add(make<DAOEquipment>())->configId = piece->equipId;
    // Skills of the gear join the hero's own, with equipPos left at 0.
    for (int skill : piece->skills) hero.skills.add(newSkill(skill));
  }
}

Ref<DAOHero> robotHero(const ArenaRobotHeroData& fighter, const ConfigRobotTeamPos& row) {
  // Ticks are units of 100 nanoseconds counted from the year 1, while utcNow counts from 1970,
  // hence the shift before the multiplication. The fighter's position leads the id, which keeps
  // apart robots of one team made within the same millisecond.
  constexpr int64_t ticksInAMillisecond = 10'000, millisecondsBefore1970 = 62'135'596'800'000;
  auto hero = make<DAOHero>();
  hero->id = format("{0}{1}", fighter.pos, (utcNow() + millisecondsBefore1970) * ticksInAMillisecond);
  hero->gender = row.sex;
  hero->face = row.face;
  hero->skin = row.faceColour;
  hero->hair = row.hair;
  hero->hairColor = row.hairColour;
  hero->eye = row.eyes;
  hero->eyeColor = row.eyesColour;
  hero->job = row.job;
  // Jobs 1 to 3 give category 1 and jobs 4 to 6 category 2: (3 + 2) / 3 is 1, (4 + 2) / 3 is 2.
  // Job 0 stays at 0.
  hero->jobCategory = HeroJobCategory((int(row.job) + 2) / 3);  // three jobs to a line
  // The size before each add is the slot: the first skill gets 0, the second 1.
  for (int skill : row.skills) hero->skills.add(newSkill(skill, hero->skills.size()));
  arm(*hero, fighter.weapon);
  arm(*hero, fighter.armor);
  // Taken after both calls of arm, so that the skills from weapon and armour are among them.
  hero->pvpGuardSkills = hero->skills;
  return hero;
}

Ref<Side> robotsOf(const ArenaRobotData& robot) {
  auto side = newSide(
      ArenaPlayerType::Robot, robot.playerName, robot.playerLevel, robot.playerScore, robot.icon,
      robot.border);
  side->id = robot.id;
  for (const Ref<ArenaRobotHeroData>& fighter : robot.heroes) {
    auto row = GameConfigMgr::Instance()->FindRobotTeamPos(robot.team, fighter->pos);
    // Robot positions count from 1 and cells from 0, so position 1 becomes cell 0.
    addHero(*side, robotHero(*fighter, *row), fighter->pos - 1);
    // A robot hero is never null, so addHero always adds one and attrs keeps step with the other
    // lists.
    side->attrs.add(fighter->attrs);
  }
  return side;
}

/// The last of them gives the side its name.
Ref<Side> monstersOf(const ArenaRobotData& robot) {
  auto tables = GameConfigMgr::Instance();
  auto side = newSide(
      ArenaPlayerType::RobotMonster, "", robot.playerLevel, robot.playerScore, robot.icon, robot.border);
  // Monsters have no hero records: heroes stays empty and monsterIds takes its place, in step with
  // attrs, poses and ais. As there is no job either, the AI is looked up with HeroJob::NONE.
  for (const Ref<ArenaRobotHeroData>& fighter : robot.heroes) {
    side->name = ToLang(tables->FindMonsterShapeById(fighter->monsterId)->name);
    side->monsterIds.add(fighter->monsterId);
    side->attrs.add(fighter->attrs);
    side->poses.add(fighter->pos - 1);
    side->ais.add(tables->FindArenaAI(robot.playerScore, int(HeroJob::NONE)));
  }
  return side;
}

}  // namespace

void BattleModel::listenToArena() {
  notifier->AddNotify(C2S_ARENA_TEAM_SAVE, {this, &BattleModel::RequestArenaTeamSave})
      .AddNotify(C2S_ARENA_TEAM_GET, {this, &BattleModel::RequestArenaTeam})
      .AddNotify(C2S_ARENA_RANK, {this, &BattleModel::RequestArenaRank})
      .AddNotify(C2S_ARENA_BATTLE_READY, {this, &BattleModel::RequestPvpStart})
      .AddNotify(C2S_ARENA_BATTLE_COMMIT, {this, &BattleModel::RequestPvpCommit});
}

// Requests

void BattleModel::RequestArenaRank(NotifyArg&) {
  auto onReply = [this](const JsonValue& reply) {
    const JsonValue& ranks = member(reply, "ranks");
    // The ranks may arrive as a list or as a string that itself holds JSON. Both are brought to
    // text first, so one read handles either.
    auto rows = read<List<Ref<DAORankInfo>>>(ranks.is_string() ? textOf(ranks) : writeJson(ranks));
    logError("获取排行数据");
    notifier->SendNotify(S2C_ARENA_RANK, rows);
  };
  Post(ProtocolIds::ARENA_RANK, {}, {this, onReply});
}

void BattleModel::RequestArenaTeamSave(NotifyArg& arg) {
  auto team = arg.As<List<std::string>>();
  // The team and the callback are captured by value, because arg is a reference that may be gone
  // when the reply comes.
  auto onReply = [this, team, callback = arg.Callback](const JsonValue& reply) {
    // The account takes the new team only once the reply is in, and before the callback and the
    // notification, so both find it up to date.
    accountModel->GameAccount->arenaTeam = team;
    logInfo("保存阵容成功,content:");
    callback(reply);
    notifier->SendNotify(S2C_ARENA_TEAM_SAVE);
  };
  Post(ProtocolIds::ARENA_CHANGETEAM, {"team", join(team, ",")}, {this, onReply});
}

void BattleModel::RequestArenaTeam(NotifyArg& arg) {
  // The reply goes straight to the sender's callback; nothing is kept here and no notification
  // follows.
  Post(ProtocolIds::ARENA_GET_TEAM, {"id", arg.Params.to<std::string>().orElse("")}, arg.Callback);
}

// The sides

void BattleModel::beginSides() {
  // Builds the player's side from the attack team and a fresh arenaInfo with an empty enemy. It
  // must run before the map or the enemy is set, since it replaces the whole arenaInfo and would
  // discard them.
  auto account = accountModel->GameAccount;
  auto side = Side::Of(*account, mvc->Find<IArenaModel>()->DetailData()->arenaPanelScore);
  side->type = ArenaPlayerType::RealPlayer;
  Team team = mvc->Find<DeployModel>()->GetTeam(DeployType::PVP_POS_TYPE_ATTACK);
  // Cells without a matching hero are skipped, but the rest keep their number: a hero in the third
  // cell gets position 2 even if the second is vacant.
  for (int cell = 0; cell < team.size(); ++cell) addHero(*side, heroWith(account->heros, team[cell]), cell);
  battleInfo->arenaInfo = make<ArenaBattleInfo>();
  battleInfo->arenaInfo->player = side;
  battleInfo->arenaInfo->enemy = make<Side>();
}

void BattleModel::RebuildArenaResultData(const Ref<ArenaRequestResultData>& data) {
  beginSides();
  // This reference points into the arenaInfo that beginSides has just made; taken any earlier, it
  // would belong to the old one.
  Ref<Side>& enemy = battleInfo->arenaInfo->enemy;
  // The type comes from the earlier match and decides whether data's player or robot is read, so
  // data must belong to that same match.
  switch (matchingResult->type) {
    case ArenaPlayerType::RealPlayer:
      enemy = sideOf(*data->player);
      break;
    case ArenaPlayerType::Robot:
      enemy = robotsOf(*data->robot);
      break;
    case ArenaPlayerType::RobotMonster:
      enemy = monstersOf(*data->robot);
      break;
    default:
      throw Failure("not implemented");
  }
  battleInfo->arenaInfo->map = GetArenaMapByType(matchingResult->type);
}

void BattleModel::RebuildArenaRevengeResultData(const Ref<ArenaRequestResultData>& data) {
  beginSides();
  // Revenge is taken on a real player, so neither the type of the last match nor robots come into
  // it.
  battleInfo->arenaInfo->map = GetArenaMapByType(ArenaPlayerType::RealPlayer);
  battleInfo->arenaInfo->enemy = sideOf(*data->player);
}

Ref<ConfigArenaMap> BattleModel::GetArenaMapByType(ArenaPlayerType type) const {
  auto maps = GameConfigMgr::Instance()->FindArenaMap(int(type));
  // Several maps may suit a type, and one is drawn at random. With none, the first map of the
  // whole table stands in, so the battle still has one.
  if (!maps.empty()) return maps[randomInt(0, maps.size())];
  logError("arena map not found by type.use first instead.");
  return GameConfigMgr::Instance()->ArenaMap().first();
}

// Battles

void BattleModel::EnterPvpBattle() { NotifyHelper::ChangeScene<BattleScene>(battleInfo); }

void BattleModel::CmdArenaBattleStart(NotifyArg&) {
  // The tracking event goes out with battleInfo before the scene changes.
  notifier->SendNotify(TRACK_EVENT_PVP_BATTLE_START, battleInfo);
  EnterPvpBattle();
}

void BattleModel::RequestPvpSpar(NotifyArg& arg) {
  battleInfo->battleType = BattleType::PVP_SPAR;
  // Sparring asks the server for nothing: the rival's card comes with the notification, and the
  // battle starts within this call.
  beginSides();
  battleInfo->arenaInfo->map = GetArenaMapByType(ArenaPlayerType::RealPlayer);
  battleInfo->arenaInfo->enemy = sideOf(*arg.As<Ref<CheckRankingData>>());
  EnterPvpBattle();
  notifier->SendNotify(S2C_ARENA_BATTLE_SPAR);
}

void BattleModel::RequestPvpRevenge(NotifyArg& arg) {
  // The two ids serve different steps: the attacker's fetches the rival now, and the log's is kept
  // until RequestPvpRevengeCommit reports the result.
  revengeAttackerId = arg.As<std::string>(0);
  revengeLogId = arg.As<std::string>(1);
  battleInfo->battleType = BattleType::PVP_REVENGE;
  Post(ProtocolIds::ARENA_REVENGE_REQUEST, {"id", revengeAttackerId}, {this, &BattleModel::onRevengeRival});
}

void BattleModel::onRevengeRival(const JsonValue& reply) {
  // Set again because battleInfo is shared, and another battle may have changed its type while the
  // reply was on its way.
  battleInfo->battleType = BattleType::PVP_REVENGE;
  arenaRequestResultData = read<Ref<ArenaRequestResultData>>(reply);
  RebuildArenaRevengeResultData(arenaRequestResultData);
  EnterPvpBattle();
  notifier->SendNotify(S2C_ARENA_BATTLE_REVENGE);
}

void BattleModel::RequestPvpRevengeCommit(NotifyArg& arg) {
  // The outcome is put together before the post, so the reply handler announces the result and
  // team as they were at the commit.
  auto result = outcomeOf(arg.As<int>());
  result->battleType = BattleType::PVP_REVENGE;
  Post(ProtocolIds::ARENA_REVENGE_COMMIT, {"id", revengeLogId, "result", result->result},
       {this, [this, result] { notifier->SendNotify(S2C_ARENA_BATTLE_REVENGE_COMMIT, result); }});
}

void BattleModel::RequestPvpSparCommit(NotifyArg& arg) {
  // A sparring result is only announced to listeners, not posted.
  notifier->SendNotify(S2C_ARENA_BATTLE_SPAR_COMMIT, outcomeOf(arg.As<int>()));
}

Ref<ArenaBattleResult> BattleModel::outcomeOf(int result) const {
  auto outcome = make<ArenaBattleResult>();
  outcome->heroIds = mvc->Find<DeployModel>()->GetTeam(DeployType::PVP_POS_TYPE_ATTACK);
  // Vacant cells are dropped, so an index in heroIds no longer tells a hero's position: a team of
  // a, vacant, c becomes a, c.
  outcome->heroIds.removeWhere([](const std::string& id) { return id.empty(); });
  outcome->result = result;
  return outcome;
}

}  // namespace Kiv::Models
