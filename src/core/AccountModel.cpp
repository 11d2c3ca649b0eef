/*
 * Logs the player in and out and keeps the account record that the lookups below read. A login
 * reply is checked for usable ids, then for being the expected player, and only then replaces
 * GameAccount, the stored id and the login state. LoginRest is a separate, later step that hands
 * the record to the other components. From then on sync chunks change the same record in place and
 * notifications tell what changed. Most lookups use GameAccount without a test, so they need a
 * login first.
 */
#include "core/AccountModel.h"

#include "config/GameConfigMgr.h"
#include "core/AccountPrefs.h"
#include "core/ConfigConstants.h"
#include "core/DeviceStorage.h"
#include "core/GameConstants.h"
#include "core/GameContext.h"
#include "core/IPushTokenSource.h"
#include "engine/app/device.h"
#include "framework/Framework.h"
#include "framework/GameSetting.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/mvc/IMVCViewManager.h"
#include "framework/StoredIds.h"
#include "net/ProtocolIds.h"
#include "net/ReplyCodes.h"

namespace Kiv::Models {
namespace {

/// Developers may play as another device.
std::string deviceId() {
  // A stored device counts only in the developer environment, and the installation's own id is the
  // fallback there.
  std::string own = device().installId();
  return GameSettingInstance::DevEnvironment ? preferences().text(StoredIds::device, own) : own;
}

/// Without an id that can be sent nobody could come back as the same player. 0 is none either.
void checkPlayer(const JsonValue& login) {
  // Runs before the login reply changes anything, so a throw here leaves the previous account and
  // the stored id as they were.
  for (const char* id : {"uuid", "accountId"}) {
    std::string sent = textOf(member(login, id));
    if (!StoredIds::IsPlayer(sent) || sent == "0") throw Failure(std::string("the login has no ") + id);
  }
}

}  // namespace

void AccountModel::OnRegistered() {
  notifier->AddNotify(GameNotifyIds::C2S_SYNC_ACCOUNT_BASIC, {this, &AccountModel::RequestSyncAccountBasic})
      .AddNotify(GameNotifyIds::C2S_ACCOUNT_RENAME, {this, &AccountModel::RequestAccountRename})
      .AddNotify(GameNotifyIds::C2S_ACCOUNT_CHANGEICON, {this, &AccountModel::RequestAccountReIcon})
      .AddNotify(GameNotifyIds::LOGOUT_SUCCESS, {this, &AccountModel::OnLogoutSuccess});
  // Refusals arrive through this handler, while success is handled by the callback given to Post
  // in RequestLogin.
  RegisterErrorHandler(ProtocolIds::ACCOUNT_LOGIN, {this, &AccountModel::OnServerLoginFailedResponce});
  // Lets hasAccount answer before any login has taken place.
  uuid = StoredIds::Player();
}

void AccountModel::OnRemoved() {
  // Must name the same protocol and method as the registration in OnRegistered.
  RemoveErrorHandler(ProtocolIds::ACCOUNT_LOGIN, {this, &AccountModel::OnServerLoginFailedResponce});
}

void AccountModel::RequestLogin(
    LoginCallback callback, AuthType type, const std::string& id, const std::string& token) {
  loginCallback_ = std::move(callback);
  authType = type;
  std::string account = StoredIds::Player(), ownDevice = deviceId();
  // The id argument matters only for types other than Guest and DeviceID; those two identify
  // themselves by the stored player and by the device.
  authId = type == AuthType::Guest ? account : type == AuthType::DeviceID ? ownDevice : id;
  // isSure tests authId with empty(), so an id of mere blanks must become empty to count as no id.
  if (trimmed(authId).empty()) authId.clear();
  if (type == AuthType::DeviceID) account.clear();  // to begin anew, whoever played here before
  auto push = mvc->Find<IPushTokenSource>();
  // The stored player goes along with every type but DeviceID, so a login by another service also
  // tells who played here.
  Post(
      ProtocolIds::ACCOUNT_LOGIN,
      {"uuid", account, "deviceId", ownDevice, "authType", int(type), "authId", authId, "authToken",
       trimmed(token).empty() ? std::string() : token, "pushToken", push ? push->PushToken() : std::string()},
      {this, &AccountModel::OnServerLoginSuccessResponce}, {this, &AccountModel::OnLoginFinished});
}

void AccountModel::OnServerLoginSuccessResponce(const JsonValue& data) {
  checkPlayer(data);
  // The login callback is left alone here: isSure has either asked again with it or already told
  // it of a refusal.
  if (!isSure(textOf(member(data, "uuid")))) return;
  GameAccount = read<Ref<DAOGameAccount>>(data);
  GameContext::Instance()->SyncTime(GameAccount->lastLoginTime);
  GameContext::Instance()->SetPlayer(GameAccount->accountId);
  uuid = GameAccount->uuid;
  authId = GameAccount->facebookId;
  // The type follows the record, not the request: a login by DeviceID to an account without a
  // facebookId goes on as Guest.
  authType = trimmed(authId).empty() ? AuthType::Guest : AuthType::Facebook;
  hasLogin = true;
  // Comes after isSure on purpose. Stored any earlier, a doubtful answer would replace the id that
  // the repeated login has to ask for.
  preferences().set(StoredIds::account, uuid);
  DeviceStorage::Instance()->Save();
  // The member is emptied before the call, so a callback that starts another login can set a new
  // one without losing it.
  std::exchange(loginCallback_, {})(true, {});
  notifier->SendNotifyImmediately(GameNotifyIds::S2C_ACCOUNT_LOGIN);
}

void AccountModel::OnServerLoginFailedResponce(ProtocolValue& reply) {
  std::exchange(loginCallback_, {})(false, &reply);
  notifier->SendNotify(GameNotifyIds::LOGIN_ERROR, Ref<ProtocolValue>(&reply));
}

/// Whoever comes back is himself. An answer for another player may be somebody else's, and would hand this
/// device over to him for good: it counts only when the server repeats it. One that names somebody else each
/// time does not know the player.
bool AccountModel::isSure(const std::string& player) {
  // Taking the doubt out makes it count for one answer only. Say a guest asks for A and gets B: B
  // is remembered and A is asked for again. If the second answer is A or B it is accepted; if it
  // is C the login is refused.
  std::string doubted = std::exchange(doubted_, {});
  // Only a guest with a stored id expects a certain player. A first login, or one by device or
  // another service, may bring anybody.
  bool hasAskedForOne = authType == AuthType::Guest && !authId.empty();
  if (!hasAskedForOne || player == authId || player == doubted) return true;
  Http()->ForgetToken();  // it came with that answer
  if (!doubted.empty()) {
    // A refusal made here takes the same path as one from the server, so callback and listeners
    // can't tell them apart.
    auto refusal = make<ProtocolValue>();
    refusal->code = Networking::unknownPlayer;
    OnServerLoginFailedResponce(*refusal);
    return false;
  }
  doubted_ = player;
  // The stored id is still the old one, so this asks for the same player. The callback is passed
  // by value and therefore survives being put back into the member.
  RequestLogin(loginCallback_, AuthType::Guest);
  return false;
}

/// Success and refusal have already been told. What remains ended without a word of the server about logins,
/// or with one that nobody understands.
void AccountModel::OnLoginFinished(RequestEnd end) {
  // The callback is called without being emptied, unlike after success or refusal, so that a
  // request sent again still has somebody to report to.
  if (!hasLogin && end != RequestEnd::Success) loginCallback_(false, {});
}

void AccountModel::LoginRest() {
  Http()->SendUnasked([this] { tellAllOfLogin(); });
}

void AccountModel::tellAllOfLogin() {
  // Two passes, so that every LoginReset has been called before the first LoginResetComplete,
  // which may then build on what other components took from the account. The server is told after
  // both.
  auto all = mvc->FindAll([](IMVCComponent& each) { return dynamic_cast<ILoginReset*>(&each) != nullptr; });
  for (auto& each : all)
    guard(each.object(), "LoginReset", [&] { each.as<ILoginReset>()->LoginReset(GameAccount); });
  for (auto& each : all)
    guard(each.object(), "LoginResetComplete", [&] { each.as<ILoginReset>()->LoginResetComplete(); });
  Post(ProtocolIds::LOGIN_GAME_UPDATE);
}

// Does nothing by itself: the work is in OnLogoutSuccess, which listens to this notification like
// anybody else.
void AccountModel::RequestLogout() { notifier->SendNotify(GameNotifyIds::LOGOUT_SUCCESS); }

/// What is still on its way to the server would speak for the next player.
void AccountModel::OnLogoutSuccess() {
  // GameAccount keeps its last record after a logout, so hasLogin, not the pointer, tells whether
  // somebody is logged in.
  hasLogin = false;
  Http()->Disconnect();
  mvc->UnRegisterAll([](IMVCComponent& each) {
    return !dynamic_cast<IMVCViewManager*>(&each) && !dynamic_cast<IStaysAtLogout*>(&each);
  });
  // Only the member is cleared. The stored id is not touched here, so the player can come back
  // with it.
  uuid.clear();
}

void AccountModel::RequestSyncAccountBasic(NotifyArg& arg) {
  Post(ProtocolIds::SYNC_ACCOUNT_BASIC, {}, arg.Callback);
}

void AccountModel::RequestAccountRename(NotifyArg& arg) {
  // The new name is not written to GameAccount here; a successful reply only sends the
  // notification.
  Post(ProtocolIds::RENAME, {"newname", arg.As<std::string>()},
       {this, [this] { notifier->SendNotify(GameNotifyIds::S2C_ACCOUNT_RENAME); }});
}

void AccountModel::RequestAccountReIcon(NotifyArg& arg) {
  // The argument must hold at least two numbers, the icon first and the border second.
  auto look = arg.As<List<int>>();
  Post(ProtocolIds::CHANGE_PLAYERICON, {"icon", look[0], "border", look[1]},
       {this, [this] { notifier->SendNotify(GameNotifyIds::S2C_ACCOUNT_CHANGEICON); }});
}

void AccountModel::RequestBindFB(const std::string& token, Action<const JsonValue&> callback) {
  // There is room for one callback: a second call before the reply replaces the first one's.
  BindFBInterfaceCallback = std::move(callback);
  Post(ProtocolIds::ACCOUNT_FB_BIND, {"uuid", uuid, "accessToken", token},
       {this, &AccountModel::RequestBindFBCallback});
}

void AccountModel::RequestBindFBCallback(const JsonValue& data) {
  // Written before the notification and the callback, so both find the account already bound.
  GameAccount->facebookId = textOf(member(data, "facebookId"));
  notifier->SendNotify(GameNotifyIds::SOCIAL_ACCOUNT_CHANGED, AuthType::Facebook);
  std::exchange(BindFBInterfaceCallback, {})(data);
}

void AccountModel::IsOPenAutoRely(bool open) {
  isOpenAutoRely = open;
  TimerCallBack();
}

void AccountModel::TimerCallBack() {
  // hasLogin comes first because GameAccount may be none before a login. With full energy there is
  // nothing to recover and no request is made.
  if (!hasLogin || GameAccount->curEnergy >= GameAccount->maxEnergy) return;
  Post(ProtocolIds::ENERGY_SELF_RECOVERY, {}, {this, &AccountModel::EnergyAutoRely});
}

void AccountModel::EnergyAutoRely(const JsonValue& data) {
  // Both values are read before the record changes, so a reply that can't be read leaves it as it
  // was. The recovery time is stored even when the energy is the same and no notification is sent.
  auto next = read<int64_t>(member(data, "energySelfRecoveryTime"));
  int energy = read<int>(member(data, "curEnergy"));
  if (energy != GameAccount->curEnergy) notifier->SendNotify(GameNotifyIds::ENERGY_AUTO_RELY_PANEL_OPENL);
  GameAccount->curEnergy = energy;
  GameAccount->energySelfRecoveryTime = next;
}

void AccountModel::ClearAccount() {
  // This also drops a device that a developer has chosen, which ClearPlayerStorage keeps.
  // GameAccount and hasLogin stay as they are.
  preferences().removeAll();
  authType = AuthType::Guest;
  authId.clear();
  uuid.clear();
  notifier->SendNotify(GameNotifyIds::ACCOUNT_CLEARED);
}

void AccountModel::ResetDeviceId(const std::string& id) {
  // A blank id is ignored, so a chosen device can't be emptied this way.
  if (trimmed(id).empty()) return;
  preferences().set(StoredIds::device, lowerCase(id));
  preferences().save();
}

/// Language and volumes go with the player; a device that a developer has chosen stays. So does what the
/// server still owes somebody, which has scopes of its own.
void AccountModel::ClearPlayerStorage() {
  auto stored = preferences();
  // Has to be read before removeAll, which deletes it too.
  std::string chosenDevice = GameSettingInstance::DevEnvironment ? stored.text(StoredIds::device) : "";
  stored.removeAll();
  if (!chosenDevice.empty()) stored.set(StoredIds::device, chosenDevice);
  stored.save();
}

void AccountModel::ResetNewEquip() {
  if (!GameAccount) return;
  // Changes only the local record; the server hears nothing of it.
  for (auto& equipment : GameAccount->equipments) equipment->IsNew = false;
}

List<Ref<DAOHero>> AccountModel::GetPveHeroes() const {
  // Every position gives one entry, so an index into the result is still an index into pvePos.
  return GameAccount->pvePos.map([this](const Ref<DAOBattlePos>& place) { return FindHero(place->heroId); });
}

Ref<DAOSchedule> AccountModel::FindSchedule(ScheduleTypes type) const {
  return GameAccount->schedules.find([&](const Ref<DAOSchedule>& schedule) {
    return schedule->type == type;
  });
}

Ref<DAOHero> AccountModel::FindHero(const std::string& id) const {
  return GameAccount->heros.find([&](const Ref<DAOHero>& hero) { return hero->id == id; });
}

Ref<DAOItem> AccountModel::FindItem(const std::string& id) const {
  if (id.empty()) return {};
  return GameAccount->items.find([&](const Ref<DAOItem>& item) { return item->id == id; });
}

Ref<DAOItem> AccountModel::FindItemByConfigId(int configId) const {
  // Gives the first stack only. For how much the player owns over several stacks, use
  // FindItemAmountByConfig.
  return GameAccount->items.find([&](const Ref<DAOItem>& item) { return item->configId == configId; });
}

int AccountModel::FindItemAmountByConfig(int configId) const {
  int sum = 0;
  for (auto& item : GameAccount->items)
    if (item->configId == configId) sum += item->amount;
  return sum;
}

List<Ref<DAOItem>> AccountModel::FindItemByType(GlobalCategory category) const {
  Map<int, Ref<DAOItem>> kinds;
  for (auto& item : GameAccount->items) {
    // Items without a config row are left out, whatever category is asked for.
    if (!item->Config() || item->Category() != category) continue;
    // The first stack of a kind is copied and later ones are added to the copy, so the account's
    // own stacks keep their amounts. Stacks of 30 and 20 give one entry of 50, which carries the
    // id of the first.
    auto& kind = kinds.ensure(item->configId);
    if (kind)
      kind->amount += item->amount;
    else
      kind = make<DAOItem>(*item);
  }
  return kinds.values();
}

Ref<PurchaseHistory> AccountModel::FindPurchaseHistoryItem(int id, int shopType) const {
  return GameAccount->purchaseHistoryList.find([&](const Ref<PurchaseHistory>& bought) {
    // Both must match: a purchase of the same id under another shop type doesn't count.
    return bought->configId == id && bought->shopType == shopType;
  });
}

int AccountModel::FindCurrencyAmount(Currency currency) const {
  switch (currency) {
    case Currency::GEM:
      return GameAccount->gem;
    case Currency::COIN:
      return GameAccount->coin;
    case Currency::ENERGY:
      return GameAccount->curEnergy;
    case Currency::WOOD:
      return GameAccount->wood;
    case Currency::STONE:
      return GameAccount->stone;
    case Currency::IRON:
      return GameAccount->iron;
    case Currency::PVP_ENERGY:
      return GameAccount->arenaEnergy;
    default:
      return 0;
  }
}

bool AccountModel::IsFirstIap(int id) const {
  // Without flags every purchase counts as the first.
  return !GameAccount->flags || !GameAccount->flags->firstIap.contains(id);
}

bool AccountModel::IsVip() const {
  // vipTime is the moment at which it ends, in the unit of ServerTimeMills; at that very moment it
  // is already over.
  return GameAccount->flags && GameAccount->flags->vipTime > ServerTimeMills();
}

bool AccountModel::IsMonthCard() const {
  return GameAccount->flags && GameAccount->flags->monthCardTime > ServerTimeMills();
}

Ref<ConfigBuildLevel> AccountModel::CastleRow() const {
  constexpr int castleId = int(BUILD_CATEGORY::CASTLE);
  auto isCastle = [](const Ref<DAOBuild>& build) { return build->configId == castleId; };
  auto castle = GameAccount ? GameAccount->builds.find(isCastle) : nullptr;
  auto kind = GameConfigMgr::Instance()->FindBuild(castleId);
  // The test for empty levels also protects the clamp below, whose upper bound must not be less
  // than 1.
  if (!castle || !kind || kind->levels.empty()) return {};
  // Levels count from 1 and rows from 0. With 10 rows, level 3 takes row 2, level 0 takes row 0
  // and level 12 takes row 9.
  return kind->levels[std::clamp(castle->level, 1, kind->levels.size()) - 1];
}

int AccountModel::GetCurrHeroMaxLevel() const {
  auto allowed = CastleRow();
  return allowed ? allowed->heroLvLimit : 0;
}

bool AccountModel::WouldHeroesGrowInLargerCastle() const {
  auto kind = GameConfigMgr::Instance()->FindBuild(int(BUILD_CATEGORY::CASTLE));
  // Only the last row is compared, so the table must end with the largest castle. Without a castle
  // the current limit is 0, and any positive limit there gives true.
  return kind && !kind->levels.empty() && kind->levels.last()->heroLvLimit > GetCurrHeroMaxLevel();
}

int AccountModel::GetDungeonTimes(int sort) const {
  auto dungeon = GameConfigMgr::Instance()->FindDungeon(sort, 1);
  int left = dungeon ? dungeon->dailyFrequency : 0;
  if (IsVip()) left += GameConfigMgr::Instance()->GlobalParam(ConfigConstants::VIP_ADD_DUNGEON_COUNT);
  // No day flags means that no entry has been used today.
  if (!GameAccount->dayFlags) return left;
  for (auto& today : GameAccount->dayFlags->dungeonCountList)
    if (today->configId == sort) left -= today->freeCount;
  // With 3 entries a day, 2 more for a VIP and 4 used, 1 is left. If the VIP time then runs out, 3
  // - 4 would be -1, which becomes 0.
  return std::max(left, 0);
}

bool AccountModel::IsDungeonOpen(int dungeonId) const {
  auto dungeon = GameConfigMgr::Instance()->FindDungeon(dungeonId);
  // Turns a week that starts with Sunday as 0 into one that starts with Monday, as openTime does:
  // Monday 1 becomes 0, Sunday 0 becomes 6.
  int fromMonday = (int(GameContext::Instance()->ServerTime().weekday()) + 6) % 7;
  // A day that the list lacks counts as closed, and so does an unknown dungeon. The id is that of
  // a row, not the sort that GetDungeonTimes takes.
  return dungeon && dungeon->openTime.hasIndex(fromMonday) && dungeon->openTime[fromMonday] == 1;
}

bool AccountModel::isDungeonEnoughEnergy(int dungeonId) const {
  auto dungeon = GameConfigMgr::Instance()->FindDungeon(dungeonId);
  return dungeon && GameAccount->curEnergy >= dungeon->energyPay;
}

bool AccountModel::IsKeyEnough() const { return FindItemAmountByConfig(GameConstants::ITEM_DUNGEON_KEY) > 0; }

bool AccountModel::Syncable(ChunkType type) {
  // Sync takes whatever is neither of the first two for day flags, so a type added here needs a
  // branch of its own there.
  return type == ChunkType::CHUNK_TYPE_BASIC || type == ChunkType::CHUNK_TYPE_ACCOUNT_FLAGS ||
         type == ChunkType::CHUNK_TYPE_DAY_FLAGS;
}

/// What a chunk leaves out has its default again.
void AccountModel::Sync(const ChunkNode& chunk) {
  if (chunk.chunk == ChunkType::CHUNK_TYPE_BASIC) {
    // Data that is not an object is passed over, yet the notification below is still sent.
    if (GameAccount && chunk.data.is_object()) SyncGameAccount(read<DAOGameAccountBase>(chunk.data));
    notifier->SendNotify(GameNotifyIds::S2C_ACCOUNT_DAYFLAG);
    return;
  }
  if (!GameAccount) return;
  if (chunk.chunk == ChunkType::CHUNK_TYPE_ACCOUNT_FLAGS) {
    readInto(GameAccount->flags, chunk.data);
    notifier->SendNotify(GameNotifyIds::GAME_ACCOUNT_FLAGS_CHANGED);
  } else {
    readInto(GameAccount->dayFlags, chunk.data);
    notifier->SendNotify(GameNotifyIds::GAME_ACCOUNT_DAYFLAGS_CHANGED);
  }
}

void AccountModel::Renew(const ChunkNode& outdated) {
  // Outdated flags ask for nothing here; only the basic part is requested again.
  if (outdated.chunk == ChunkType::CHUNK_TYPE_BASIC) Post(ProtocolIds::SYNC_ACCOUNT_BASIC);
}

void AccountModel::SyncGameAccount(const DAOGameAccountBase& value) {
  auto balance = [](const DAOGameAccountBase& of) {
    // arenaEnergy is not among these, so a change of it alone doesn't send S2C_COIN_MODIFY.
    return std::array{of.gem, of.coin, of.wood, of.iron, of.stone, of.curEnergy};
  };
  // All three comparisons must come before Update, which overwrites the old values. Despite its
  // name, spent is also true for a gain: coins going from 100 to 150 set it.
  bool spent = balance(*GameAccount) != balance(value);
  bool levelled = GameAccount->level != value.level;
  bool wasFull = GameAccount->curEnergy >= GameAccount->maxEnergy;
  GameAccount->Update(value);
  // TimerCallBack looks at the updated record. With a maximum of 50, going from 50 to 44 sends the
  // request, while staying at 50 sends none.
  if (wasFull) TimerCallBack();  // energy comes back from now on, and only that reply tells when
  notifier->SendNotify(GameNotifyIds::S2C_SYNC_BASIC);
  if (spent) notifier->SendNotify(GameNotifyIds::S2C_COIN_MODIFY);
  if (levelled) notifier->SendNotify(GameNotifyIds::S2C_LEVEL_MODIFY);
}

}  // namespace Kiv::Models
