#pragma once
#include "config/Buildings.h"
#include "framework/IAccount.h"
#include "net/NetworkModel.h"
#include "net/records/Account.h"

namespace Kiv::Models {

/// A component that takes its part of the account after every login.
class ILoginReset {
 public:
  virtual ~ILoginReset() = default;
  virtual void LoginReset(const Ref<DAOGameAccount>& loginPack) = 0;
  /// After all others had their `LoginReset`.
  virtual void LoginResetComplete() {}
};

/// A component that a logout leaves alone, as it does view managers.
class IStaysAtLogout {
 public:
  virtual ~IStaysAtLogout() = default;
};

/// The player's account: logging in and out, the record that every feature reads, and questions about it.
/// It lives from the login scene to the logout.
class AccountModel : public NetworkModel, public ISyncModel, public IAccount {
 public:
  /// Whether it went well, and what the server said if it refused; none when it did not answer.
  using LoginCallback = Action<bool, const Ref<ProtocolValue>&>;

  Ref<DAOGameAccount> GameAccount;  ///< none before the first login
  AuthType authType = AuthType::None;
  std::string authId;
  std::string uuid;  ///< the stored id, by which a guest comes back
  bool hasLogin = false;

  bool isGuest() const { return authType == AuthType::Guest; }
  bool hasAccount() const { return !trimmed(uuid).empty(); }
  bool HasHeroes() const override { return hasLogin && !GameAccount->heros.empty(); }

  /// The callback hears of every outcome. A later login takes its place; after a failure it stays, since the
  /// player may have the same request sent again.
  void RequestLogin(
      LoginCallback callback, AuthType type, const std::string& id = {}, const std::string& token = {});
  /// Hands the account to all that is registered for it. Once after a login, when the features are live.
  void LoginRest();
  void RequestLogout();

  void RequestSyncAccountBasic(NotifyArg& arg);
  void RequestAccountRename(NotifyArg& arg);  ///< the name
  void RequestAccountReIcon(NotifyArg& arg);  ///< the icon and its border
  void RequestBindFB(const std::string& token, Action<const JsonValue&> callback);
  /// Set when the countdown of energy has run out. Every call asks whether some has recovered.
  void IsOPenAutoRely(bool open);

  /// Forgets who played here, for another account.
  void ClearAccount();
  void ResetDeviceId(const std::string& deviceId);
  /// Deletes all that this device remembers of its players.
  void ClearPlayerStorage();
  void ResetNewEquip() override;

  // Questions about the account
  /// In the order of the positions, none where the hero is missing.
  List<Ref<DAOHero>> GetPveHeroes() const;
  Ref<DAOSchedule> FindSchedule(ScheduleTypes type) const;
  Ref<DAOHero> FindHero(const std::string& id) const;
  Ref<DAOItem> FindItem(const std::string& id) const;
  Ref<DAOItem> FindItemByConfigId(int configId) const;
  int FindItemAmountByConfig(int configId) const;
  /// One entry for each kind of item, with the sum of its stacks.
  List<Ref<DAOItem>> FindItemByType(GlobalCategory category) const;
  Ref<PurchaseHistory> FindPurchaseHistoryItem(int id, int shopType) const;
  /// How much the player has of a currency that the account itself counts; 0 for all others.
  int FindCurrencyAmount(Currency currency) const;
  bool IsVip() const;
  bool IsMonthCard() const;
  /// What the castle allows; none without one. A level that the table lacks counts as the nearest one.
  Ref<ConfigBuildLevel> CastleRow() const;
  int GetCurrHeroMaxLevel() const;
  bool WouldHeroesGrowInLargerCastle() const;
  int GetDungeonTimes(int sort) const;  ///< entries left today
  bool IsEnoughDungeons(int sort) const { return GetDungeonTimes(sort) > 0; }
  bool IsDungeonOpen(int dungeonId) const;
  bool isDungeonEnoughEnergy(int dungeonId) const;
  bool IsKeyEnough() const;

  bool Syncable(ChunkType type) override;
  void Sync(const ChunkNode& chunk) override;
  void Renew(const ChunkNode& outdated) override;

  // For scripts
  void LogoutConfirm() {}
  bool IsFirstIap(int id) const;

 protected:
  void OnRegistered() override;
  void OnRemoved() override;

 private:
  void OnServerLoginSuccessResponce(const JsonValue& data);
  void OnServerLoginFailedResponce(ProtocolValue& reply);
  void OnLoginFinished(RequestEnd end);
  bool isSure(const std::string& player);
  void tellAllOfLogin();
  void OnLogoutSuccess();
  void SyncGameAccount(const DAOGameAccountBase& value);
  void RequestBindFBCallback(const JsonValue& data);
  void TimerCallBack();
  void EnergyAutoRely(const JsonValue& data);

  LoginCallback loginCallback_;
  std::string doubted_;  // the player of an answer to a login that asked for another one
  Action<const JsonValue&> BindFBInterfaceCallback;
  bool isOpenAutoRely = false;
};

}  // namespace Kiv::Models
