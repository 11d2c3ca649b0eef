/*
 * Reads teams, makes a first one where none is saved, and sends changes to the server. SetTeam
 * turns a team into ids and places, and RequestSetPos posts them; the account itself changes
 * through SetCache or when Sync takes the server's chunk. FormationModel and DeployModel differ in
 * the chunks they accept and in how they report an edit, and DeployModel also puts newly joined
 * heroes into the stage team. DeployModelBak keeps its teams as text in the preferences instead.
 */
#include "features/teams/TeamModel.h"

#include "battle/BattleTypes.h"
#include "battle/logic/Neighbours.h"
#include "config/GameConfigMgr.h"
#include "engine/data.h"
#include "features/heroes/HeroModel.h"
#include "features/tracking/shared/TrackEvents.h"
#include "framework/messages/GameNotifyIds.h"
#include "net/ProtocolIds.h"

namespace Kiv::Models {

namespace {

// The size of a team includes its free places, so members have to be counted by their ids.
int membersOf(const Team& team) {
  return team.count([](const std::string& id) { return !id.empty(); });
}

/// Puts a hero on the first free place; false when the team is full.
bool join(Team& team, const std::string& heroId) {
  int free = team.indexOf("");
  // A team can have free cells and still be full, because MAX_MEMBERS limits it as well.
  if (free < 0 || membersOf(team) >= TeamModel::MAX_MEMBERS) return false;
  team[free] = heroId;
  return true;
}

Team firstOf(const List<Ref<DAOHero>>& heroes, int cells, int members) {
  Team team;
  for (auto& hero : heroes.slice(0, std::min(members, cells))) team.add(hero->id);
  // Fills up with empty ids: 6 cells and 5 members give five heroes and one free place.
  team.resize(cells);
  return team;
}

int cellsOf(int formationId) {
  auto& formations = GameConfigMgr::Instance()->formation();
  auto formation = formations.find(formationId);
  if (!formation) fail(format("there is no formation {0}", formationId), "DeployModel");
  return formation->cells.size();
}

}  // namespace

// What all teams have in common

void TeamModel::OnRegistered() { accountModel = mvc->Find<AccountModel>(); }

Team TeamModel::placed(DeployType type, int cells) {
  // Asking for a team can therefore send a request: without a saved member, firstHeroes makes one
  // and saves it.
  return teams().members(type) > 0 ? teams().inCells(type, cells) : firstHeroes(type, cells);
}

Team TeamModel::firstHeroes(DeployType type, int cells) {
  Team team = firstOf(accountModel->GameAccount->heros, cells, MAX_MEMBERS);
  if (membersOf(team) == 0) return team;  // a player without heroes has nothing to save
  SetTeam(type, team);
  SetCache(type, team);  // else it is saved again
  return team;
}

bool TeamModel::CheckTeamNotFull(DeployType type) const {
  int members = teams().members(type);
  // There must be room and also more heroes than members: 3 members with 3 heroes give false, even
  // if the limit is higher.
  return members < MAX_MEMBERS && members < accountModel->GameAccount->heros.size();
}

void TeamModel::SetTeam(
    DeployType type, const Team& team, Action<const JsonValue&> callback, Action<RequestEnd> onFinish) {
  // The two lists run in parallel and skip free places: a, empty, b becomes the ids a, b and the
  // places 1, 3. Places count from 1, as slotIndex does in the account.
  List<std::string> ids;
  List<int> poses;
  for (int i = 0; i < team.size(); ++i) {
    if (team[i].empty()) continue;
    ids.add(team[i]);
    poses.add(i + 1);
  }
  RequestSetPos(type, ids, poses, std::move(callback), std::move(onFinish));
}

void TeamModel::RequestSetPos(
    DeployType type, const List<std::string>& ids, const List<int>& poses, Action<const JsonValue&> callback,
    Action<RequestEnd> onFinish) {
  std::string heroes = engine::join(ids, ",");
  std::string places = engine::join(poses.map([](int pos) { return std::to_string(pos); }), ",");
  Post(ProtocolIds::BATTLE_DEPLOY, {"posType", positionType(type), "heroIds", heroes, "heroPoses", places},
       std::move(callback), std::move(onFinish));
  logDebug("heroTeam:" + heroes);
  // Reported as soon as the request is posted, without waiting for the answer.
  reportEdit(positionType(type));
}

void TeamModel::SetCache(DeployType type, const Team& team) { teams().put(type, team); }

/// A second new hero may come before the server's answer to the first.
void TeamModel::ChangePVETeam(const std::string& heroId) {
  // Asked before pveTeam(), which can make the first team and would change the answer.
  bool hadTeam = teams().members(DeployType::PVE_POS) > 0;
  // The account doesn't hold a sent team until the server confirms it. If B joins while the
  // request with A is open, B is added to the team with A; starting from the account would drop A
  // again.
  Team team = withNewHeroes_.empty() ? pveTeam() : withNewHeroes_;
  if (!hadTeam && team.contains(heroId)) return;  // the first team was just made, with him in it
  if (team.contains(heroId)) return logWarning("第一次上阵或者出错 team already exist hero????,id:" + heroId);
  if (!join(team, heroId)) return;
  withNewHeroes_ = team;
  SetTeam(DeployType::PVE_POS, team, {}, {this, [this] { withNewHeroes_.clear(); }});
}

void TeamModel::Sync(const ChunkNode& chunk) {
  // The filter matters because take() stores an unknown chunk as the stage team.
  if (Syncable(chunk.chunk) && accountModel->GameAccount) teams().take(chunk);
}

// The formation screen

/// The tower keeps its own team. Whoever comes there without any gets his first one for the stages, too.
Team FormationModel::GetTeam(DeployType type) {
  Team team = placed(type, CELLS);
  return type == DeployType::PVE_CLIMB_TOWER ? GetClimbingTowerTeam() : team;
}

Team FormationModel::GetClimbingTowerTeam() const {
  Team team = Team::filled(CELLS);
  auto data = mvc->Find<IClimbingTowerModel>()->ClimbingTowerData();
  // slotIndex counts from 1, so a hero with 0 gives index -1 and is left out of the team.
  for (auto& hero : data->heroList)
    if (team.hasIndex(hero->slotIndex - 1)) team[hero->slotIndex - 1] = hero->id;
  return team;
}

int FormationModel::positionType(DeployType type) const {
  // A dungeon team is saved under the stage team's number, and the other types under their own.
  return int(type == DeployType::DUNGEON ? DeployType::PVE_POS : type);
}

void FormationModel::reportEdit(int positionType) {
  notifier->SendNotify(GameNotifyIds::TRACK_EVENT_EDIT_FORMATION, positionType);
}

bool FormationModel::Syncable(ChunkType type) {
  return type == ChunkType::CHUNK_TYPE_PVP_HERO_ATTACK_POS ||
         type == ChunkType::CHUNK_TYPE_PVP_HERO_GUARD_POS || type == ChunkType::CHUNK_TYPE_PVE_HERO_POS ||
         type == ChunkType::CHUNK_TYPE_PVE_CLAN_POS;
}

// The deploy screen

void DeployModel::OnRegistered() {
  // The base comes first: it finds accountModel, which ChangePVETeam needs as soon as a hero
  // joins.
  TeamModel::OnRegistered();
  mvc->Find<HeroModel>()->HeroJoined.add(
      {this, [this](const Ref<DAOHero>& hero) { ChangePVETeam(hero->id); }});
}

FormedTeam DeployModel::GetTeam(BattleType type) {
  // Battles of types other than PVP use the stage team.
  return GetTeam(type == BattleType::PVP ? DeployType::PVP_POS_TYPE_ATTACK : DeployType::PVE_POS);
}

FormedTeam DeployModel::GetTeam(DeployType type) { return {FORMATION, placed(type, cellsOf(FORMATION))}; }

void DeployModel::reportEdit(int positionType) {
  notifier->SendNotify(GameNotifyIds::TRACK_EVENT, NSThirdSDK::TrackEventFormationEdit::New(positionType));
}

bool DeployModel::Syncable(ChunkType type) {
  return type == ChunkType::CHUNK_TYPE_PVP_HERO_ATTACK_POS ||
         type == ChunkType::CHUNK_TYPE_PVP_HERO_GUARD_POS || type == ChunkType::CHUNK_TYPE_PVE_HERO_POS;
}

void DeployModel::Sync(const ChunkNode& chunk) {
  // The team is taken before the notice goes out, so a panel that refreshes on it reads the new
  // one.
  TeamModel::Sync(chunk);
  if (chunk.chunk != ChunkType::CHUNK_TYPE_PVE_HERO_POS) notifier->SendNotify(GameNotifyIds::REFRESH_PANEL);
}

// Teams of this device

std::string DeployModelBak::GetStoreKey(BattleType type) {
  return format("kiv.{0}.deploy.team", BattleTypeExtension::IsPVP(type) ? "pvp" : "pve");
}

bool DeployModelBak::IsVaildTeam(BattleType type) const {
  // Nothing saved is fine, since GetTeam then makes a team. Otherwise the text needs a formation
  // and at least one member after it.
  if (!HasTeam(type)) return true;
  auto items = split(preferences().text(GetStoreKey(type)), ",");
  return !items.empty() && !items.first().empty() && membersOf(items.slice(1)) > 0;
}

Team DeployModelBak::GetTeam(BattleType type, int& formationId) {
  if (HasTeam(type)) {
    auto items = split(preferences().text(GetStoreKey(type)), ",");
    // The first item is the formation, the rest are the places. Text that is no number becomes 0,
    // which then has to pass cellsOf like any other id.
    formationId = items.empty() ? 0 : parseNumber<int>(items.first()).orElse(0);
    cellsOf(formationId);  // throws for an unknown one
    return items.slice(1);
  }
  constexpr int members = 5;
  formationId = DeployModel::FORMATION;
  Team team = firstOf(accountModel->GameAccount->heros, cellsOf(formationId), members);
  SetTeam(type, formationId, team);
  return team;
}

void DeployModelBak::SetTeam(BattleType type, int formationId, const Team& team) {
  // Formation 2 with a, empty, b is kept as "2,a,,b". The empty item holds the free place, and an
  // id must not contain a comma.
  preferences().set(GetStoreKey(type), format("{0},{1}", formationId, engine::join(team, ",")));
}

void DeployModelBak::ChangePVETeam(const std::string& heroId) {
  int formationId = 0;
  Team team = GetTeam(BattleType::PVE, formationId);
  if (team.contains(heroId)) return logError("team already exist hero????,id:" + heroId);
  // SetTeam stores at once, so the next hero starts from this team and no pending copy is needed
  // as in TeamModel.
  if (join(team, heroId)) SetTeam(BattleType::PVE, formationId, team);
}

void DeployModelBak::RequestSetPos(
    DeployType type, const List<std::string>& ids, const List<std::string>& poses) {
  Post(ProtocolIds::BATTLE_DEPLOY,
       {"posType", int(type), "heroIds", engine::join(ids, ","), "heroPoses", engine::join(poses, ",")});
}

Team DeployModelBak::GetHeroArenaTeam() const {
  throw Failure("not implemented: the arena team of this device");
}

}  // namespace Kiv::Models
