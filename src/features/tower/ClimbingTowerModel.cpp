/*
 * Keeps the server's last record of the climb and turns wishes into requests. Messages and direct
 * calls end in Post; answers replace or patch the record first, and then the screens are called or
 * a message is sent, so that listeners find the new state. Saving a team leads straight on to the
 * fight, and an accepted fight to the start of the battle. The tower's screens and the shop's
 * header are looked up at the moment of use and may be absent.
 */
#include "features/tower/ClimbingTowerModel.h"

#include "config/GameConfigMgr.h"
#include "config/Lookup.h"
#include "core/ConfigConstants.h"
#include "core/GameContext.h"
#include "core/Rewards.h"
#include "features/tower/TowerRules.h"
#include "framework/messages/GameNotifyIds.h"
#include "net/ProtocolIds.h"

namespace Kiv::Models {

namespace Ids = GameNotifyIds;

namespace {

// The number that asks for the tower's screen, in messages as well as in UpdateClimbingTowerData;
// another number updates the record quietly.
constexpr int withPanel = 1;

Ref<DAOClimbingTowerData> recordOf(const JsonValue& reply) {
  return read<Ref<DAOClimbingTowerData>>(member(reply, "pagodaData"));
}

/// The hero of an empty cell is null.
std::string teamText(const List<Ref<DAOPagodaHero>>& team) {
  JsonValue cells = toJson(Value(team));
  for (JsonValue& cell : cells.as_array())
    if (JsonValue& id = cell.at("id"); id == "") id = nullptr;
  return writeJson(cells);
}

}  // namespace

void ClimbingTowerModel::OnRegistered() {
  notifier->AddNotify(Ids::REQUEST_CLIMBING_TOWER_DATA, {this, &ClimbingTowerModel::onDataWish})
      .AddNotify(Ids::REQUEST_CLIMBING_TOWER_BATTLE_FIGHT, {this, &ClimbingTowerModel::RequestFight})
      .AddNotify(Ids::REQUEST_CLIMBING_TOWER_RANKING, {this, &ClimbingTowerModel::RequestRanking})
      .AddNotify(Ids::REQUEST_CLIMBING_TOWER_BUFF, {this, &ClimbingTowerModel::onBuffWish})
      .AddNotify(Ids::REQUEST_CLIMBING_TOWER_REWARD, {this, &ClimbingTowerModel::RequestReward})
      .AddNotify(Ids::REQUEST_CLIMBING_TOWER_SHOP_REFRESH, {this, &ClimbingTowerModel::requestShopRefresh})
      .AddNotify(Ids::REQUEST_CLIMBING_TOWER_TEAM_CHANGE, {this, &ClimbingTowerModel::onTeamWish})
      .AddNotify(Ids::REQUEST_CLIMBING_TOWER_HP_HEAL, {this, &ClimbingTowerModel::requestHeal})
      .AddNotify(Ids::REQUEST_CLIMBING_TOWER_CHECK_RANK, {this, &ClimbingTowerModel::onProfileWish});
}

// Where the player stands

Ref<DAOClimbingTowerData> ClimbingTowerModel::ClimbingTowerData() {
  // Callers need no null check. An answer can put a new object in its place, so a Ref kept across
  // a request may point to an outdated record.
  if (!_climbingTowerData) _climbingTowerData = make<DAOClimbingTowerData>();
  return _climbingTowerData;
}

int ClimbingTowerModel::FloorCount() { return tables().Pagoda.size(); }

Ref<ConfigPagoda> ClimbingTowerModel::GetCurrentConfigPagoda() {
  return GameConfigMgr::Instance()->FindConfigPagodaByLevel(
      CurrentFloor(ClimbingTowerData()->currentLevel, FloorCount()));
}

Ref<ConfigPagodaMapItem> ClimbingTowerModel::GetClimbingTowerMapInfoItem() {
  auto rows = GameConfigMgr::Instance();
  auto floor = GetCurrentConfigPagoda();
  // The map follows from the server's clock, turned from milliseconds into seconds, and not from
  // the device's.
  auto map = rows->FindConfigPagodaMap(MapOfTheDay(
      GameContext::Instance()->ServerTimeMills() / 1000, rows->GlobalParam(ConfigConstants::PAGODA_OPEN_TIME),
      rows->GlobalParam(ConfigConstants::PAGODA_REFRESH_TIME), tables().PagodaMap.size()));
  // A buffType of -1 still takes item 0, so a floor without buffs has a background all the same. A
  // missing floor or map gives null.
  return floor && map ? at(map->items, std::max(floor->buffType, 0)) : nullptr;
}

// Three kinds are accepted, but Sync and Renew act on the medals alone.
bool ClimbingTowerModel::Syncable(ChunkType chunkType) {
  return chunkType == ChunkType::CHUNK_TYPE_SHOP_PAGODA || chunkType == ChunkType::CHUNK_TYPE_PAGODA_MEDAL ||
         chunkType == ChunkType::CHUNK_TYPE_PAGODA_REWARD;
}

void ClimbingTowerModel::Sync(const ChunkNode& chunk) {
  if (chunk.chunk != ChunkType::CHUNK_TYPE_PAGODA_MEDAL) return;
  ClimbingTowerData()->pagodaMedal = read<int>(chunk.data);
  notifier->SendNotify(Ids::REFRESH_PANEL);
}

void ClimbingTowerModel::Renew(const ChunkNode& outdated) {
  // False, because outdated medals are no reason to open the tower's screen in front of the
  // player.
  if (outdated.chunk == ChunkType::CHUNK_TYPE_PAGODA_MEDAL) RequestData(false);
}

void ClimbingTowerModel::onDataWish(NotifyArg& arg) {
  // A message without a parameter opens the screen too; 0 merely renews the record.
  RequestData(arg.Params.none() || arg.As<int>() == withPanel);
}

void ClimbingTowerModel::RequestData(bool showsPanel) {
  Action<RequestEnd> onEnd;
  // A quiet request gets no end handler, so its refusal does not send the player home.
  if (showsPanel) onEnd = {this, &ClimbingTowerModel::onDataEnd};
  Post(ProtocolIds::REQUEST_CLIMBING_TOWER_DATA, {},
       {this,
        [=, this](const JsonValue& reply) {
          UpdateClimbingTowerData(recordOf(reply), showsPanel ? withPanel : 0);
        }},
       onEnd);
}

/// Without an answer the network asks the player and sends the request again.
void ClimbingTowerModel::onDataEnd(RequestEnd end) {
  auto screens = mvc->Find<IClimbingTowerScreens>();
  if (screens && (end == RequestEnd::Refused || end == RequestEnd::Dropped)) screens->OnDataRefused();
}

void ClimbingTowerModel::UpdateClimbingTowerData(const Ref<DAOClimbingTowerData>& record, int isShowPanel) {
  // The record is in place before the screen opens. The shop's header is refreshed with or without
  // the panel.
  _climbingTowerData = record;
  auto screens = mvc->Find<IClimbingTowerScreens>();
  if (screens && isShowPanel == withPanel) screens->ShowClimbingTowerPanel();
  if (auto shop = mvc->Find<IShopHeader>()) shop->RefreshShopRes();
}

// Into a battle

void ClimbingTowerModel::onTeamWish(NotifyArg& arg) {
  auto team = arg.Params.to<List<Ref<DAOPagodaHero>>>();
  // Parameters that hold no team go out as the text null.
  saveTeam(team ? teamText(*team) : "null");
}

void ClimbingTowerModel::RequestTeamChange(const List<Ref<DAOPagodaHero>>& team) { saveTeam(teamText(team)); }

void ClimbingTowerModel::saveTeam(const std::string& heroes) {
  Post(ProtocolIds::REQUEST_CLIMBING_TOWER_TEAM_CHANGE, {"heroStr", heroes},
       {this, &ClimbingTowerModel::onTeamChanged});
}

void ClimbingTowerModel::onTeamChanged(const JsonValue& reply) {
  // The server's list counts, not the one sent, and it is stored before the fight is asked for.
  ClimbingTowerData()->heroList = read<List<Ref<DAOPagodaHero>>>(member(reply, "heroList"));
  RequestFight();
}

void ClimbingTowerModel::RequestFight() {
  // The next floor is looked up directly: at level 7 this is floor 8, and above the top there is
  // no row and so no request. The request carries waveId, while the floor's own id is kept for the
  // start of the battle.
  auto floor = GameConfigMgr::Instance()->FindConfigPagodaByLevel(ClimbingTowerData()->currentLevel + 1);
  if (!floor) return logWarning("no fight: the tower has no floor above the player's");
  Post(ProtocolIds::REQUEST_CLIMBING_TOWER_BATTLE_FIGHT, {"id", floor->waveId},
       {this, [this, id = floor->id](const JsonValue& reply) { onFight(id, reply); }});
}

void ClimbingTowerModel::onFight(int floorId, const JsonValue& reply) {
  auto fight = read<Ref<DAOBattltPagodaRely>>(reply);
  // Buffs and heroes are stored before the message goes out, so whoever starts the battle finds
  // the state the server has just told.
  ClimbingTowerData()->buffs = fight->buffs;
  ClimbingTowerData()->heroList = fight->heros;
  notifier->SendNotify(Ids::REQUEST_BATTLE_START, BattleType::PAGODA, floorId);
}

// Between battles

void ClimbingTowerModel::onBuffWish(NotifyArg& arg) { RequestBuff(arg.As<int>(0), arg.As<int>(1)); }

void ClimbingTowerModel::RequestBuff(int floorId, int buffId) {
  Post(ProtocolIds::REQUEST_CLIMBING_TOWER_BUFF, {"id", floorId, "buffId", buffId},
       {this, &ClimbingTowerModel::onBuff}, {this, &ClimbingTowerModel::onBuffEnd});
}

void ClimbingTowerModel::onBuff(const JsonValue& reply) {
  _climbingTowerData = recordOf(reply);
  if (auto screens = mvc->Find<IClimbingTowerScreens>()) screens->CloseChooseBuffPanel();
}

void ClimbingTowerModel::onBuffEnd(RequestEnd end) {
  auto screens = mvc->Find<IClimbingTowerScreens>();
  // Unlike with the tower's data, a dropped request is passed over here.
  if (screens && end == RequestEnd::Refused) screens->OnBuffRefused();
}

void ClimbingTowerModel::requestHeal() {
  Post(ProtocolIds::REQUEST_CLIMBING_TOWER_HEAL, {}, {this, &ClimbingTowerModel::onHealed});
}

void ClimbingTowerModel::onHealed() {
  auto tower = ClimbingTowerData();
  // The answer is not read: the whole list is set to full health here, the fallen included.
  for (const Ref<DAOPagodaHero>& hero : tower->heroList) hero->hp = 1;
  notifier->SendNotify(Ids::S2C_CLIMBING_TOWER_HP_HEAL);
}

void ClimbingTowerModel::RequestReward() {
  Post(ProtocolIds::REQUEST_CLIMBING_TOWER_REWARD, {}, {this, &ClimbingTowerModel::onReward});
}

void ClimbingTowerModel::onReward(const JsonValue& reply) {
  notifier->SendNotify(
      Ids::RELY_CLIMBING_TOWER_REWARD, Value(read<List<Ref<RewardItem>>>(member(reply, "awardItemList"))));
}

void ClimbingTowerModel::requestShopRefresh() { Post(ProtocolIds::REQUEST_CLIMBING_TOWER_SHOP_REFRESH); }

// The others

void ClimbingTowerModel::RequestRanking() {
  Post(ProtocolIds::REQUEST_CLIMBING_TOWER_RANKING, {}, {this, &ClimbingTowerModel::onRanking});
}

void ClimbingTowerModel::onRanking(const JsonValue& reply) {
  auto own = find(reply, "rank");  // absent for who has no place yet
  // Set before the message, so that a listener can show it beside the list; 0 stands for no place.
  SelfRanking = own ? read<int>(*own) : 0;
  notifier->SendNotify(
      Ids::RELY_CLIMBING_TOWER_RANKING,
      Value(read<List<Ref<DAOPagodaRankDetail>>>(member(reply, "rankList"))));
}

void ClimbingTowerModel::onProfileWish(NotifyArg& arg) { RequestProfile(arg.Params.text()); }

void ClimbingTowerModel::RequestProfile(const std::string& uuid) {
  Post(ProtocolIds::REQUEST_CLIMBING_TOWER_CHECK_RANK, {"checkUuid", uuid},
       {this, &ClimbingTowerModel::onProfile});
}

void ClimbingTowerModel::onProfile(const JsonValue& reply) {
  // The answer goes on unread in a box; whoever listens takes it apart.
  notifier->SendNotify(Ids::S2C_TOWER_CHECK_RANK_INFO, make<Box<JsonValue>>(reply));
}

}  // namespace Kiv::Models
