/*
 * Keeps the account's building records in step with the server and answers questions about them.
 * Notifications reach private request methods, which send protocol messages, and several replies
 * go back out as further notifications. The records change in Sync, which hands build chunks to
 * UpdateGameAccount; that writes into the account's list and has UpdateBuildRefInfo rebuild the
 * lookup by kind, the castle, the current construction and the resource lock. Queries read either
 * the list or that derived state, so a change to the list that skips UpdateBuildRefInfo leaves the
 * two apart.
 */
#include "features/home/BuildingModel.h"

#include "config/GameConfigMgr.h"
#include "features/stages/QuestModel.h"
#include "framework/Languages.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/ServerClock.h"
#include "net/ProtocolIds.h"

namespace Kiv::Models {

using enum BUILD_STATUS;

namespace {

constexpr int castle = int(BUILD_CATEGORY::CASTLE);

Ref<ConfigBuild> kindOf(const Ref<DAOBuild>& build) {
  return GameConfigMgr::Instance()->FindBuild(build->configId);
}

}  // namespace

void BuildingModel::OnRegistered() {
  NetworkModel::OnRegistered();
  accountModel = mvc->Find<AccountModel>();

  using namespace GameNotifyIds;
  notifier->AddNotify(C2S_UPGRADE_BUILDING, {this, &BuildingModel::RequestBuildUpgrade});
  notifier->AddNotify(C2S_BUILD_BUILDING, {this, &BuildingModel::RequestBuildCreate});
  notifier->AddNotify(C2S_COLLECT_RESOURCE, {this, &BuildingModel::RequestBuildGet});
  notifier->AddNotify(C2S_REMOVE_BUILDING, {this, &BuildingModel::RequestBuildDestory});
  notifier->AddNotify(C2S_SPEED_COMPLETE, {this, &BuildingModel::RequestBuildSpeed});
  notifier->AddNotify(C2S_BUY_ITEM, {this, &BuildingModel::RequestBuyItem});
  notifier->AddNotify(C2S_UPDATE_BUILDING, {this, &BuildingModel::RequestBuildUpdate});
  notifier->AddNotify(GameNotifyIds::SAVE_WORKER_NUM, {this, &BuildingModel::RequestSaveWorkerNum});
  notifier->AddNotify(GameNotifyIds::EQUIP_EXTRACT, {this, &BuildingModel::RequestEquipExtract});
}

void BuildingModel::RequestBuildUpgrade(NotifyArg& arg) {
  Relay(arg, ProtocolIds::UPGRADE_BUILDING, {"id"}, {this, &BuildingModel::ResponseBuildUpgrade});
}

void BuildingModel::RequestBuildCreate(NotifyArg& arg) {
  Relay(arg, ProtocolIds::BUILD_BUILDING, {whole("id"), "position"});
}

void BuildingModel::RequestBuildGet(NotifyArg& arg) {
  Relay(arg, ProtocolIds::COLLECT_RESOURCE, {"id"}, {this, &BuildingModel::ResponseBuildGet});
}

void BuildingModel::RequestBuildDestory(NotifyArg& arg) {
  Relay(arg, ProtocolIds::REMOVE_BUILDING, {"position"}, {this, &BuildingModel::ResponseBuildDestory});
}

void BuildingModel::RequestBuildSpeed(NotifyArg& arg) {
  Relay(arg, ProtocolIds::SPEED_COMPLETE, {"id", whole("type"), "itemId"});
}

void BuildingModel::RequestBuyItem(NotifyArg& arg) {
  Relay(arg, ProtocolIds::SHOP_BUY_ITEM, {"id", whole("count")});
}

void BuildingModel::RequestBuildUpdate(NotifyArg& arg) {
  // The due time is taken before sending, because a sync may put another building into
  // CurrentBuiding before the callback runs. Once stored in answeredFor_, it keeps IsFinishDue
  // from reporting the same construction again; with nothing under construction it is 0.
  int64_t timeAt = CurrentBuiding ? CurrentBuiding->timeAt : 0;
  Post(ProtocolIds::UPDATE_BUILDING, {"id", arg.As<int>()}, {this, &BuildingModel::ResponseBuildUpdate},
       {this, [this, timeAt] { answeredFor_ = timeAt; }});
}

void BuildingModel::RequestSaveWorkerNum(NotifyArg& arg) {
  Relay(arg, ProtocolIds::SAVE_WORKER_NUM,
        {"id", whole("ironWorkers"), whole("stoneWorkers"), whole("woodWorkers")},
        {this, &BuildingModel::RelySaveWorkerNum});
}

void BuildingModel::RequestEquipExtract(NotifyArg& arg) {
  Relay(arg, ProtocolIds::EQUIP_EXTRACT, {"lotteryType", whole("times")},
        {this, &BuildingModel::RelyEquipExtract});
}

// Replies

void BuildingModel::tellCollected(const JsonValue& data, int atLeast) {
  int id = read<int>(member(data, "id")), count = read<int>(member(data, "count"));
  // Upgrade and removal pass 1, so a reply that brought no resources stays silent; collecting
  // passes the smallest int, so even a count of 0 is announced.
  if (count < atLeast) return;
  logDebug(format("get resource,count:{0}", count));
  notifier->SendNotify(GameNotifyIds::S2C_COLLECT_RESOURCE, id, count);
}

void BuildingModel::ResponseBuildUpgrade(const JsonValue& data) { tellCollected(data, 1); }

void BuildingModel::ResponseBuildDestory(const JsonValue& data) {
  logDebug(format("destroy build success,id{0}", read<int>(member(data, "id"))));
  tellCollected(data, 1);
}

void BuildingModel::ResponseBuildGet(const JsonValue& data) { tellCollected(data, INT32_MIN); }

void BuildingModel::ResponseBuildUpdate(const JsonValue&) {
  notifier->SendNotify(GameNotifyIds::S2C_UPDATE_BUILDING);
}

void BuildingModel::RelySaveWorkerNum(const JsonValue& data) {
  notifier->SendNotify(GameNotifyIds::REFRESH_MINEPANEL, data);
}

void BuildingModel::RelyEquipExtract(const JsonValue& data) {
  // A missing or null list sends nothing; an empty one is still sent.
  if (auto list = find(data, "awardItemList"); list && !list->is_null())
    notifier->SendNotify(GameNotifyIds::SHOW_REWARD_EXRACT_ITEM, Value(read<List<Ref<AwardItem>>>(*list)));
}

// Keeping up with the server

bool BuildingModel::Syncable(ChunkType type) {
  return type == ChunkType::CHUNK_TYPE_BUILD || type == ChunkType::CHUNK_TYPE_BUILD_WORKERS;
}

void BuildingModel::Sync(const ChunkNode& chunk) {
  if (!accountModel->GameAccount) return;
  if (chunk.chunk == ChunkType::CHUNK_TYPE_BUILD) {
    UpdateGameAccount(read<Ref<DAOBuild>>(chunk.data), chunk.op);
    // Sent even when UpdateGameAccount has turned the change down, and after the more specific
    // notifications it sends.
    notifier->SendNotify(GameNotifyIds::S2C_SYNC_BUILD);
  } else if (chunk.chunk == ChunkType::CHUNK_TYPE_BUILD_WORKERS) {
    accountModel->GameAccount->workers = read<List<Ref<FieldWorkers>>>(chunk.data);
  }
}

void BuildingModel::UpdateGameAccount(const Ref<DAOBuild>& value, ChunkOp op) {
  bool adds = op == ChunkOp::CHUNK_OPERATION_ADD, removes = op == ChunkOp::CHUNK_OPERATION_DELETE;
  if (!adds && !removes && op != ChunkOp::CHUNK_OPERATION_MODIFY) return;
  int index = -1;
  auto known = FindBuild(value->id, index);
  auto& all = accountModel->GameAccount->builds;
  // Only an add may bring an unknown id. Past this point a removal or a change has its record, so
  // index is valid for removeAt.
  if (!known && !adds) {
    logWarning(format("a change of building {0}, which there is not", value->id));
    return;
  }
  if (removes) {
    all.removeAt(index);
    UpdateBuildRefInfo();
    notifier->SendNotify(GameNotifyIds::S2C_SYNC_BUILD_DELETE, value);
    return;
  }

  // The account gets a copy, as the chunk's own record goes on to the listeners. An add for an id
  // already present makes no second record: it overwrites the one there and is still announced as
  // an add.
  if (!known) known = all.add(copyOf(value));
  if (!adds)
    logDebug(format(
        "buildId:{0} current:{1},server:{2}", known->configId, int(known->status), int(value->status)));
  // Has to be tested before the status is overwritten below, as the step from BUILDING to NORMAL
  // marks a finished construction. The guides get the server's values: for a building going from
  // level 2 to 3 they are told 3 while known still holds 2.
  if (!adds && known->status == BUILDING && value->status == NORMAL) tellFinished(*value);
  // The object stays the same and just these four fields follow the server, so whoever holds a
  // reference to it sees the new values.
  known->level = value->level;
  known->status = value->status;
  known->timeAt = value->timeAt;
  known->pos = value->pos;
  UpdateBuildRefInfo();
  if (!adds) logDebug(format("build update:{0}", value->configId));
  notifier->SendNotify(
      adds ? GameNotifyIds::S2C_SYNC_BUILD_ADD : GameNotifyIds::S2C_SYNC_BUILD_UPDATE, value);
  if (known->configId == castle && known->status == NORMAL)
    notifier->SendNotify(GameNotifyIds::REDDOT_HEROSLOTS);
  notifier->SendNotify(GameNotifyIds::REFRESH_REDDOT, known->configId);
}

/// The guides wait for finished buildings, each under a number of its own.
void BuildingModel::tellFinished(const DAOBuild& value) {
  for (auto [id, kind] :
       {std::pair(GameNotifyIds::NEWBIE_GUIDE_SPECIAL_COMPLETE, 1),
        {GameNotifyIds::NEWBIE_GUIDE_WEAK_COMPLETE, 3},
        {GameNotifyIds::NEWBIE_GUIDE_CHECK_TRIGGER_TIME, 12}})
    notifier->SendNotify(id, kind, value.configId, value.level);
}

void BuildingModel::LoginReset(const Ref<DAOGameAccount>&) { UpdateBuildRefInfo(); }

void BuildingModel::UpdateBuildRefInfo() {
  configRefBuilds.clear();
  // Cleared first, since the loop only sets them: a castle that was removed or a construction that
  // ended would otherwise stay.
  BuildCastle = CurrentBuiding = nullptr;
  int resourceBuildings = 0;
  for (const Ref<DAOBuild>& build : builds()) {
    configRefBuilds.ensure(build->configId).add(build);
    if (build->status == BUILDING) CurrentBuiding = build;
    if (build->configId == castle) BuildCastle = build;
    auto kind = kindOf(build);
    if (kind && kind->type == BUILD_TYPE::RESOURCE) ++resourceBuildings;
  }
  Buiding = bool(CurrentBuiding);
  auto allowed = CastleRow();
  // Without a castle row there is no limit to compare with and the lock stays off. With a limit of
  // 4, the fourth resource building turns it on.
  ResourceLock = allowed && resourceBuildings >= allowed->resourceBuildLimit;
}

// Questions

const List<Ref<DAOBuild>>& BuildingModel::builds() const {
  // Outlives the call, so that a reference can be returned and callers need no test for a missing
  // account.
  static const List<Ref<DAOBuild>> none;
  auto account = accountModel->GameAccount;
  return account ? account->builds : none;
}

// This overload looks for the record's own id, the one below for configId, and both are ints:
// adding or dropping the index argument changes what is searched. index is -1 when nothing is
// found.
Ref<DAOBuild> BuildingModel::FindBuild(int id, int& index) const {
  index = builds().indexWhere([&](const Ref<DAOBuild>& each) { return each->id == id; });
  return index < 0 ? nullptr : builds()[index];
}

Ref<DAOBuild> BuildingModel::FindBuild(int configId) const {
  return builds().find([&](const Ref<DAOBuild>& each) { return each->configId == configId; });
}

Ref<DAOBuild> BuildingModel::FindBuildByConfigId(int configId) const {
  auto all = configRefBuilds.find(configId);
  return all && !all->empty() ? all->first() : nullptr;
}

List<Ref<DAOBuild>> BuildingModel::FindBuilsByConfigId(int configId) const {
  return configRefBuilds.orElse(configId, {});
}

List<Ref<DAOBuild>> BuildingModel::FindBuildByType(BUILD_TYPE type) const {
  return builds().where([&](const Ref<DAOBuild>& each) {
    auto kind = kindOf(each);
    return kind && kind->type == type;
  });
}

List<Ref<DAOBuild>> BuildingModel::FindBuildByPositionType(BUILD_POSITION_TYPE type) const {
  return builds().where([&](const Ref<DAOBuild>& each) {
    auto kind = kindOf(each);
    return kind && kind->positionType == type;
  });
}

Ref<DAOBuild> BuildingModel::FindBuildingOrUpgradingBuild() const {
  return builds().find([](const Ref<DAOBuild>& each) { return each->status == BUILDING; });
}

Ref<DAOSchedule> BuildingModel::FindSchedule(const std::string& id, int& index) const {
  index = -1;
  auto account = accountModel->GameAccount;
  if (!account) return {};
  index = account->schedules.indexWhere([&](const Ref<DAOSchedule>& each) { return each->id == id; });
  return index < 0 ? nullptr : account->schedules[index];
}

int BuildingModel::GetBuildLevel(int configId) const {
  auto build = FindBuildByConfigId(configId);
  return build ? build->level : 0;
}

bool BuildingModel::CheckBuildUnlock(int configId) const {
  auto build = FindBuild(configId);
  return build && build->status != LOCK && build->status != LOCK_ACTIVE;
}

bool BuildingModel::CheckBuildLockActive(int configId) const {
  auto build = FindBuild(configId);
  return build && build->status == LOCK_ACTIVE;
}

bool BuildingModel::IsBuildingMax() const {
  // Counts these two kinds by configId, while ResourceLock counts whatever the config types as
  // RESOURCE, against the same limit. Three gold mines and one rotisserie reach a limit of 4.
  int count =
      FindBuilsByConfigId(int(BUILD_CATEGORY::GOLDMINE)).size() +
      FindBuilsByConfigId(int(BUILD_CATEGORY::ROTISSERIE)).size();
  auto allowed = CastleRow();
  return allowed && count >= allowed->resourceBuildLimit;
}

bool BuildingModel::WorkNumIsZero() const {
  auto account = accountModel->GameAccount;
  // Exactly three entries must stand at 0, so a list that is still empty gives false.
  return account && account->workers.count([](const Ref<FieldWorkers>& each) {
    return each->workersNum == 0;
  }) == 3;
}

bool BuildingModel::HasRoomForHero() const {
  auto allowed = CastleRow();
  return allowed && accountModel->GameAccount->heros.size() < allowed->heroSlots;
}

bool BuildingModel::IsFinishDue() const {
  // With timeAt 5000 and server time 5200 this is true; once answeredFor_ is 5000 it turns false,
  // and a later construction with another timeAt makes it true again when its own time has come.
  return CurrentBuiding && CurrentBuiding->timeAt <= ServerTimeMills() &&
         CurrentBuiding->timeAt != answeredFor_;
}

int BuildingModel::IdleWorkers() const {
  auto account = accountModel->GameAccount;
  if (!account) return 0;
  int idle = account->workersCount;
  // With 10 workers in all and 3, 2 and 4 at work, 1 is idle.
  for (const Ref<FieldWorkers>& each : account->workers) idle -= each->workersNum;
  return idle;
}

// What a level takes

bool BuildingModel::IsPassedStage(const Ref<ConfigBuildLevel>& row) const {
  return row->stageReq == 0 || mvc->Find<QuestModel>()->CheckStagePass(row->stageReq);
}

BuildingNeeds BuildingModel::FindNeeds(const Ref<ConfigBuild>& kind, const Ref<ConfigBuildLevel>& row) const {
  // A kind whose isOpen is 1 is answered with a text alone, before any requirement is looked at.
  // IsUpgradable goes straight to levelNeeds and does not take this into account.
  if (kind->isOpen == 1) return {ToLang("TEXT_BUILDING_TIPS"), {}};
  return levelNeeds(row);
}

BuildingNeeds BuildingModel::levelNeeds(const Ref<ConfigBuildLevel>& row) const {
  // Needs a loaded account. The three requirements are told one at a time, the first unmet one
  // ending the check, so resources are compared only when all of them are met.
  const DAOGameAccount& account = *accountModel->GameAccount;
  if (GetBuildLevel(castle) < row->castleLvlReq) return {BuildingRules::NeedsCastle(row->castleLvlReq), {}};
  if (account.level < row->charLvlReq) return {BuildingRules::NeedsAccount(row->charLvlReq), {}};
  if (!IsPassedStage(row)) return {BuildingRules::NeedsStage(row->stageReq), {}};

  BuildingNeeds needs;
  auto take = [&](Currency currency, int have, int need) {
    if (have >= need) return;
    auto lack = make<CombineNeedItemData>();
    lack->resource = currency;
    lack->itemId = -1;
    // Each shortage is listed, not just the first: 300 coins against 500 gives an entry of 200,
    // and a currency of which there is enough gives none.
    lack->num = need - have;
    needs.resources.add(lack);
  };
  take(Currency::COIN, account.coin, row->gold);
  take(Currency::STONE, account.stone, row->stone);
  take(Currency::IRON, account.iron, row->iron);
  take(Currency::WOOD, account.wood, row->wood);
  return needs;
}

bool BuildingModel::IsUpgradable(const Ref<DAOBuild>& build) const {
  auto next = BuildingRules::NextRow(kindOf(build), build->level);
  return next && levelNeeds(next).met();
}

}  // namespace Kiv::Models
