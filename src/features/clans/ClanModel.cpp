/*
 * Keeps the player's clan hall and his own member record, and turns requests into protocol posts
 * whose replies refresh them. Requests that change the clan mostly go through askForHall, which
 * replaces the whole hall; leaving clears it, and hunt requests add the clan id first. They all
 * end in askAsMember, which fetches the clan again when the server refuses. New state is stored
 * before the caller's callback runs, and views learn of it through UPDATE_CLANDATA and
 * S2C_CLAN_MONSTER_CHANGED.
 */
#include "features/clans/ClanModel.h"

#include "config/GameConfigMgr.h"
#include "config/Lookup.h"
#include "core/GameConstants.h"
#include "framework/Languages.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/ServerClock.h"
#include "net/ProtocolIds.h"

namespace Kiv::Models {

namespace {

constexpr int publicHunt = int(ClanHuntingType::Public);

Ref<DAOClanHall> hallIn(const JsonValue& reply) { return read<Ref<DAOClanHall>>(member(reply, "clanHall")); }

}  // namespace

void ClanModel::OnRegistered() {
  // The account model has to be found before the clan is requested, because handling the reply
  // reads the player's uuid from it.
  accountModel = mvc->Find<AccountModel>();
  Http()->SendUnasked([this] { CallMyClanData(); });
}

// The clan

void ClanModel::mMyDAOClanHall(Ref<DAOClanHall> hall) {
  // The hall is stored first because GetClanMember searches hall_. Losing the hall also drops the
  // member record. If a new hall does not list the player, the earlier record stays. The
  // notification comes last, so listeners read the new hall.
  hall_ = std::move(hall);
  if (!hall_) mMyMemberData = nullptr;
  if (auto me = GetClanMember(accountModel->uuid)) mMyMemberData = me;
  notifier->SendNotify(GameNotifyIds::UPDATE_CLANDATA);
}

bool ClanModel::AmIPresident() const {
  return mMyMemberData && mMyMemberData->position == ClanPosition::BOSS_POSITION;
}

bool ClanModel::AmIVicePrisident() const {
  return mMyMemberData && mMyMemberData->position == ClanPosition::SECOND_BOSS_POSITION;
}

Ref<DAOClanMember> ClanModel::GetPatriarchData() const {
  return hall_ ? GetClanMember(hall_->bossUuid) : nullptr;
}

Ref<DAOClanMember> ClanModel::GetClanMember(const std::string& uuid) const {
  if (!hall_) return {};
  return hall_->clanMembers.find([&](const Ref<DAOClanMember>& each) { return each->uuid == uuid; });
}

void ClanModel::GetClanMaxStore(int& maxWealth, int& maxWood, int& maxStone, int& maxIron) const {
  // The limits are zeroed up front, so a player without a clan, or a storehouse level without a
  // config row, yields 0 for each.
  maxWealth = maxWood = maxStone = maxIron = 0;
  if (!hall_) return;
  constexpr auto storehouse = ClanMainBuildId::SECRETWAREHOUSE;
  auto row = GameConfigMgr::Instance()->FindConfigClanBuildsSingle(
      int(storehouse), ClanBuildLevel(*hall_, storehouse));
  if (!row) return;
  maxWealth = row->maxWealth;
  maxWood = row->maxWood;
  maxStone = row->maxStone;
  maxIron = row->maxIron;
}

std::string ClanModel::GetPosition(ClanPosition position) const {
  // The position is used as an index into JobName, so the order of the titles there must follow
  // the enum's values. Converting to size_t makes a negative value huge, so this one comparison
  // rejects both ends; such a position is logged and gets the first title.
  if (size_t(position) < JobName.size()) return ToLang(JobName[size_t(position)]);
  logError(format("职位不存在:{0}", int(position)));
  return ToLang(JobName.front());
}

std::string ClanModel::GetHonorIconPathByLv(int clanLv) const {
  return format("Clan/Sprite/Title_{0}", clanLv);
}

// Its hunts

int ClanModel::HuntingGroundLevel() const {
  auto isGround = [](const Ref<DAOClanBuild>& each) { return each->id == int(ClanMainBuildId::HOLLOWHUNT); };
  auto ground = hall_ ? hall_->clanBuilds.find(isGround) : nullptr;
  // No clan and a clan without this building both count as level 0.
  return ground ? ground->level : 0;
}

Ref<DAOClanBossData> ClanModel::ActiveBOSS() { return hall_ ? hall_->latestClanBossData : nullptr; }

Ref<DAOClanBossData> ClanModel::GetClanBossData(const Hunt& config) const {
  return bossEntry(config->huntingId);
}

Ref<DAOClanBossData> ClanModel::bossEntry(int huntingId) const {
  if (!hall_) return {};
  // Entries are matched on their id, which holds the hunting id and not the config row's level.
  return hall_->clanBossDataList.find([&](const Ref<DAOClanBossData>& each) {
    return each->id == huntingId;
  });
}

HuntOffer ClanModel::OfferFor(const Hunt& config) {
  return HuntOffer::For(
      *config,
      {ActiveBOSS(), GetClanBossData(config), HuntingGroundLevel(), AmIPresident(), ServerTimeMills()});
}

void ClanModel::UpdateLastClanBossData(const Ref<DAOClanBossData>& bossData) {
  if (!bossData || !hall_) return;
  // The active boss is replaced as a whole, while the list entry with the same id only takes over
  // feed and health, so that both give the same figures. Without such an entry only the active
  // boss changes.
  hall_->latestClanBossData = bossData;
  if (auto entry = bossEntry(bossData->id)) {
    entry->feedAmount = bossData->feedAmount;
    entry->hp = bossData->hp;
  }
  notifier->SendNotify(GameNotifyIds::S2C_CLAN_MONSTER_CHANGED);
}

int ClanModel::PrivateBossChallenageCount() const {
  auto today = accountModel->GameAccount->dayFlags;
  if (!today) return 0;
  int count = 0;
  // Free and other attempts both count: entries of 1 + 2 and 1 + 0 make 4.
  for (const Ref<DungeonDayCount>& each : today->privateHuntingCountList)
    count += each->freeCount + each->count;
  return count;
}

int ClanModel::PrivateBossChallenageCountMax() {
  // A negative value means the limit has not been looked up yet. The result is kept, including the
  // 0 for a missing row, so the config is searched once.
  if (privateHuntsADay_ < 0) {
    auto row =
        GameConfigMgr::Instance()->FindInitConfig(GameConstants::CLAN_BOSS_PRIVATE_CHALLENAGE_COUNT_KEY);
    privateHuntsADay_ = row ? row->value : 0;
  }
  return privateHuntsADay_;
}

const List<Ref<ConfigClanPrivateHunting>>& ClanModel::PrivateHuntingConfigs() {
  // Sorted on the first call and kept, so later calls return a reference to the same list.
  if (!privateHunts_) {
    privateHunts_ = tables().ClanPrivateHunting.values();
    privateHunts_->sortBy([](const Ref<ConfigClanPrivateHunting>& row) { return HuntPlace::Of(*row); });
  }
  return *privateHunts_;
}

const List<ClanModel::Hunt>& ClanModel::PublicHuntingConfigs() { return tables().ClanHunting; }

// Finding a clan

void ClanModel::CallMyClanData(OnOwnClan callback, Action<> ifNone) {
  auto onReply = [this, callback, ifNone](const JsonValue& reply) {
    // There are three outcomes. A hall with the player's record runs `callback`, and no hall runs
    // `ifNone`. A hall without the record runs neither, since takeOwnClan has answered false but
    // hall_ is set.
    if (takeOwnClan(reply)) return callback(hall_, mMyMemberData);
    if (!hall_) ifNone();
  };
  Post(ProtocolIds::CLAN_GETMYCLANDATA, {}, {this, onReply});
}

/// A reply without a hall is how the server says that the player has no clan, or no longer.
bool ClanModel::takeOwnClan(const JsonValue& reply) {
  auto hall = has(reply, "clanHall") ? hallIn(reply) : nullptr;
  if (!hall) {
    logInfo("获取我的家族数据为空");
    // Only a player who had a clan until now triggers the notification; for one who had none,
    // nothing has changed.
    if (hall_) mMyDAOClanHall(nullptr);
    return false;
  }
  mMyDAOClanHall(hall);
  if (!has(reply, "userData")) {
    logError("获取我的家族成员数据为空");
    return false;
  }
  // This must follow the storing of the hall, which sets the record from the member list; the
  // reply's own record then takes its place.
  mMyMemberData = read<Ref<DAOClanMember>>(member(reply, "userData"));
  notifier->SendNotify(GameNotifyIds::S2C_CLAN_MONSTER_CHANGED);
  return true;
}

void ClanModel::CallCreateClan(const std::string& name, int icon, int border, OnHall callback) {
  askForHall(ProtocolIds::CLAN_CREATE, {"name", name, "icon", icon, "border", border}, callback);
}

void ClanModel::CallClanHallList(int page, int count, const std::string& name, OnData callback) {
  Post(ProtocolIds::CLAN_HALL_LIST, {"page", page, "count", count, "name", name}, callback);
}

void ClanModel::CallApplyJoinClan(
    const std::string& familyId, OnData callback, OnOwnClan onRecheck, Action<> ifNone) {
  // The reply to an application is passed on as it is and leaves the stored hall alone. Only the
  // recheck after a refusal can update it.
  askAsMember(ProtocolIds::CLAN_APPLYJOINCLAN, {"id", familyId}, callback, onRecheck, ifNone);
}

void ClanModel::CallCancelApplyJoinClan(const std::string& familyId, OnData callback) {
  Post(ProtocolIds::CLAN_CancelApply, {"id", familyId}, callback);
}

void ClanModel::CallMyApplyList(OnData callback) { Post(ProtocolIds::CLAN_MYAPPLYLIST, {}, callback); }

// Running it

void ClanModel::CallClanApplyList(OnData callback) {
  askAsMember(ProtocolIds::CLAN_APPLY_LIST, {}, callback);
}

void ClanModel::CallManagerApply(
    const std::string& applyId, FamilyApplyStatus status, OnHall callback, OnOwnClan onRecheck) {
  askForHall(ProtocolIds::CLAN_MANAGERAPPLY, {"id", applyId, "status", int(status)}, callback, onRecheck);
}

/// Servers know it as a decision without a status; CLAN_KICKCLAN has never been sent.
void ClanModel::CallKickClan(const std::string& accountId, OnHall callback) {
  askForHall(ProtocolIds::CLAN_MANAGERAPPLY, {"id", accountId}, callback);
}

void ClanModel::CallAppointPosition(const std::string& accountId, ClanPosition position, OnHall callback) {
  askForHall(
      ProtocolIds::CLAN_APPOINTPOSITION, {"accountId", accountId, "position", int(position)}, callback);
}

void ClanModel::CallAppointCommander(const std::string& accountId, int commander, OnHall callback) {
  askForHall(ProtocolIds::CLAN_SETCOMMANDER, {"accountId", accountId, "commander", commander}, callback);
}

void ClanModel::CallModifyRescruitSetUp(
    ClanRecruitSetUp recruitSetUp, ClanRecruitConditionType conditionType, int condition, OnHall callback) {
  askForHall(
      ProtocolIds::CLAN_MODIFYRESCRUITSETUP,
      {"recruitSetUp", int(recruitSetUp), "type", int(conditionType), "condition", condition}, callback);
}

void ClanModel::CallModifyNotice(const std::string& notice, OnHall callback) {
  askForHall(ProtocolIds::CLAN_MODIFYNOTICE, {"notice", notice}, callback);
}

void ClanModel::CallModifyDeclare(const std::string& declare, OnHall callback) {
  askForHall(ProtocolIds::CLAN_MODIFYDECLARE, {"recruitNotice", declare}, callback);
}

void ClanModel::CallClanDonate(int woodNum, int stoneNum, int ironNum, OnHall callback) {
  askForHall(ProtocolIds::CLAN_DONATE, {"wood", woodNum, "stone", stoneNum, "iron", ironNum}, callback);
}

void ClanModel::CallClanUpgrade(ClanMainBuildId buildingId, Action<> callback) {
  // The lambda drops the hall that askForHall passes on. By then the model already holds the
  // upgraded clan, so the caller can read it from there.
  askForHall(ProtocolIds::CLAN_UPGRADE, {"id", int(buildingId)}, {this, [callback] { callback(); }});
}

void ClanModel::CallTitleRank(OnData callback) { askAsMember(ProtocolIds::CLAN_TITLERANK, {}, callback); }
void ClanModel::CallQuitClan(OnData callback) { askToLeave(ProtocolIds::CLAN_QUITCLAN, callback); }
void ClanModel::CallDismissClan(OnData callback) { askToLeave(ProtocolIds::CLAN_DISMISSCLAN, callback); }

// The public hunt

void ClanModel::RequestClanHuntingRankingData(Action<const List<Ref<DAOClanHuntingRank>>&> callback) {
  auto onReply = [callback](const JsonValue& reply) {
    // The ranking goes to the caller only and is not stored, so every opening of a ranking needs a
    // new request.
    callback(read<List<Ref<DAOClanHuntingRank>>>(member(reply, "clanRankDetailList")));
  };
  askAboutHunt(ProtocolIds::CLAN_FAMILY_RANK_LIST, {}, {this, onReply});
}

void ClanModel::RequestOpenClanHuntingMonster(const Hunt& config, Action<> onSuccess) {
  auto onReply = [this, onSuccess](const JsonValue& reply) {
    // The hall in the reply replaces the stored one before onSuccess, so the callback already sees
    // the hunt's new state.
    mMyDAOClanHall(hallIn(reply));
    notifier->SendNotify(GameNotifyIds::S2C_CLAN_MONSTER_CHANGED);
    onSuccess();
  };
  askAboutHunt(ProtocolIds::CLAN_OPEN_FAMILY_HUNTING,
               {"huntingId", config->huntingId, "level", config->level, "type", publicHunt}, {this, onReply});
}

void ClanModel::RequestGetClanHuntingBossHP(const Hunt& config, Action<> onSuccess) {
  auto onReply = [this, config, onSuccess](const JsonValue& reply) {
    // The reply carries a health value but no hunt, so the captured config tells which list entry
    // it belongs to.
    takeHealth(config->huntingId, read<int64_t>(member(reply, "bossCurrentHp")));
    onSuccess();
    notifier->SendNotify(GameNotifyIds::S2C_CLAN_MONSTER_CHANGED);
  };
  askAboutHunt(ProtocolIds::CLAN_FAMILY_BOSS_HP, {"type", publicHunt}, {this, onReply});
}

void ClanModel::RequestGetClanHuntingBossFeedingAmount(const Hunt& config, Action<> onSuccess) {
  auto onReply = [this, config, onSuccess](const JsonValue& reply) {
    takeFeed(config->huntingId, read<int>(member(reply, "feedAmount")));
    onSuccess();
  };
  askAboutHunt(ProtocolIds::CLAN_FAMILY_BOSS_FEED_AMOUNT, {"huntingId", config->huntingId}, {this, onReply});
}

void ClanModel::RequestFeedingClanBoss(const Hunt& config, Action<> onSuccess) {
  auto onReply = [this, onSuccess](const JsonValue& reply) {
    auto boss = read<Ref<DAOClanBossData>>(member(reply, "clanBossData"));
    // Here the reply names the boss itself, so its id is used and not that of the config that was
    // asked about.
    takeFeed(boss->id, boss->feedAmount);
    onSuccess();
  };
  askAboutHunt(ProtocolIds::CLAN_FAMILY_BOSS_FEED, {"huntingId", config->huntingId}, {this, onReply});
}

void ClanModel::takeHealth(int huntingId, int64_t hp) {
  // Health on the active boss does not go below 0: a reply of -50 is stored as 0.
  if (auto boss = ActiveBOSS()) boss->hp = std::max<int64_t>(hp, 0);
  notifier->SendNotify(GameNotifyIds::S2C_CLAN_MONSTER_CHANGED);
  if (auto entry = bossEntry(huntingId)) entry->hp = hp;
}

void ClanModel::takeFeed(int huntingId, int amount) {
  if (!hall_) return;
  bool changed = false;
  // std::exchange stores the new amount and returns the old one, so the comparison detects a
  // change. `|=` does not short-circuit, so every matching entry is updated even after a first
  // change. Going from 30 to 45 notifies once, and 30 to 30 not at all.
  for (const Ref<DAOClanBossData>& entry : hall_->clanBossDataList)
    if (entry->id == huntingId) changed |= std::exchange(entry->feedAmount, amount) != amount;
  if (changed) notifier->SendNotify(GameNotifyIds::S2C_CLAN_MONSTER_CHANGED);
}

// The ways of asking

/// He may have been admitted or removed, or have lost his position.
void ClanModel::askAsMember(int protocol, KivForm form, OnData onData, OnOwnClan onRecheck, Action<> ifNone) {
  // A refusal suggests that the stored clan is out of date, so it is fetched again and the
  // caller's recheck callbacks run on the fresh state. CallMyClanData posts without a refusal
  // handler of its own, so a refused recheck does not start another.
  auto recheck = [this, onRecheck, ifNone] { CallMyClanData(onRecheck, ifNone); };
  Post(protocol, std::move(form), onData, IfRefused({this, recheck}));
}

void ClanModel::askForHall(int protocol, KivForm form, OnHall callback, OnOwnClan onRecheck) {
  auto onReply = [this, callback](const JsonValue& reply) {
    // Storing the hall also posts UPDATE_CLANDATA, so listeners run before the caller's callback.
    // The reply must therefore hold the whole hall, not just the changed part.
    mMyDAOClanHall(hallIn(reply));
    callback(hall_);
  };
  askAsMember(protocol, std::move(form), {this, onReply}, onRecheck);
}

void ClanModel::askToLeave(int protocol, OnData callback) {
  auto onReply = [this, callback](const JsonValue& reply) {
    // The clan is cleared only once the server has agreed, and before the callback, which thus
    // already finds the player without one.
    mMyDAOClanHall(nullptr);
    callback(reply);
  };
  askAsMember(protocol, {}, {this, onReply});
}

void ClanModel::askAboutHunt(int protocol, const KivForm& fields, OnData onData) {
  // Without a clan there is no id to send, so the call ends here and the caller's callback does
  // not run either.
  if (!hall_) return;
  KivForm form{"clanId", hall_->id};
  form.Append(fields);
  askAsMember(protocol, std::move(form), onData);
}

}  // namespace Kiv::Models
