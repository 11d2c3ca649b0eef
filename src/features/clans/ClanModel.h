#pragma once
#include <array>

#include "battle/logic/Neighbours.h"
#include "core/AccountModel.h"
#include "features/clans/ClanRules.h"

namespace Kiv::Models {

/// The player's clan, and every request about clans and their hunts. It changes only by the replies to these.
/// Callbacks run after a success and may be left out. Who may do what is for the server to say.
class ClanModel : public NetworkModel, public IClanModel, public ISyncModel, public ILoginReset {
 public:
  using OnHall = Action<const Ref<DAOClanHall>&>;
  using OnOwnClan = Action<const Ref<DAOClanHall>&, const Ref<DAOClanMember>&>;
  using OnData = Action<const JsonValue&>;
  using Hunt = Ref<ConfigClanHunting>;

  Ref<DAOClanMember> mMyMemberData;
  std::array<std::string, size_t(ClanPosition::Max)> JobName{"TEXT_MEMBER", "TEXT_SECONDBOSS", "TEXT_BOSS"};
  int RecommondHuntingBoss = 0;  ///< the row that is marked as recommended; only scripts set it
  int ChosenPrivateHunt = 0;     ///< the row that the player looked at last

  Ref<DAOClanHall> mMyDAOClanHall() const { return hall_; }
  /// Finds the player among the members, and posts UPDATE_CLANDATA.
  void mMyDAOClanHall(Ref<DAOClanHall> hall);

  // Without a clan, these answer none, false or 0.
  Ref<DAOClanHall> GetMyClanData() override { return hall_; }
  Ref<DAOClanMember> GetMyClanMemberData() const { return mMyMemberData; }
  bool AmIPresident() const;
  bool AmIVicePrisident() const;
  Ref<DAOClanMember> GetPatriarchData() const;
  Ref<DAOClanMember> GetClanMember(const std::string& uuid) const;
  void GetClanMaxStore(int& maxWealth, int& maxWood, int& maxStone, int& maxIron) const;

  std::string GetPosition(ClanPosition position) const;
  /// The badge of a hall level, or of a member's title plus 1.
  std::string GetHonorIconPathByLv(int clanLv) const;

  // Hunts
  int HuntingGroundLevel() const;
  Ref<DAOClanBossData> ActiveBOSS() override;
  Ref<DAOClanBossData> GetClanBossData(const Hunt& config) const;
  HuntOffer OfferFor(const Hunt& config);
  void UpdateLastClanBossData(const Ref<DAOClanBossData>& bossData) override;
  int PrivateBossChallenageCount() const;  ///< today
  int PrivateBossChallenageCountMax();
  /// By hunt, then by level.
  const List<Ref<ConfigClanPrivateHunting>>& PrivateHuntingConfigs();
  const List<Hunt>& PublicHuntingConfigs();

  // Finding a clan
  /// For a player without a clan only `ifNone` runs.
  void CallMyClanData(OnOwnClan callback = {}, Action<> ifNone = {});
  void CallCreateClan(const std::string& name, int icon, int border, OnHall callback = {});
  void CallClanHallList(int page, int count, const std::string& name, OnData callback = {});
  /// After a refusal `onRecheck` runs for who is in a clan by now, `ifNone` for who is not.
  void CallApplyJoinClan(
      const std::string& familyId, OnData callback = {}, OnOwnClan onRecheck = {}, Action<> ifNone = {});
  /// By the id of the application.
  void CallCancelApplyJoinClan(const std::string& familyId, OnData callback = {});
  void CallMyApplyList(OnData callback = {});

  // Running it
  void CallClanApplyList(OnData callback = {});
  /// After a refusal `onRecheck` gets the clan as it is by now.
  void CallManagerApply(
      const std::string& applyId, FamilyApplyStatus status, OnHall callback = {}, OnOwnClan onRecheck = {});
  void CallKickClan(const std::string& accountId, OnHall callback = {});
  void CallAppointPosition(const std::string& accountId, ClanPosition position, OnHall callback = {});
  void CallModifyRescruitSetUp(
      ClanRecruitSetUp recruitSetUp, ClanRecruitConditionType conditionType, int condition,
      OnHall callback = {});
  void CallModifyNotice(const std::string& notice, OnHall callback = {});
  void CallModifyDeclare(const std::string& declare, OnHall callback = {});
  void CallClanDonate(int woodNum, int stoneNum, int ironNum, OnHall callback = {});
  void CallClanUpgrade(ClanMainBuildId buildingId, Action<> callback = {});
  void CallTitleRank(OnData callback = {});
  void CallQuitClan(OnData callback = {});
  void CallDismissClan(OnData callback = {});

  // The public hunt. Without a clan nothing is sent.
  void RequestClanHuntingRankingData(Action<const List<Ref<DAOClanHuntingRank>>&> callback = {});
  void RequestOpenClanHuntingMonster(const Hunt& config, Action<> onSuccess = {});
  void RequestGetClanHuntingBossHP(const Hunt& config, Action<> onSuccess = {});
  void RequestGetClanHuntingBossFeedingAmount(const Hunt& config, Action<> onSuccess = {});
  void RequestFeedingClanBoss(const Hunt& config, Action<> onSuccess = {});

  bool Syncable(ChunkType) override { return false; }
  void Sync(const ChunkNode&) override {}
  void LoginReset(const Ref<DAOGameAccount>&) override {}

  // For scripts
  void CallAppointCommander(const std::string& accountId, int commander, OnHall callback = {});

 protected:
  void OnRegistered() override;

 private:
  void askAsMember(int protocol, KivForm form, OnData onData, OnOwnClan onRecheck = {}, Action<> ifNone = {});
  void askForHall(int protocol, KivForm form, OnHall callback, OnOwnClan onRecheck = {});
  void askToLeave(int protocol, OnData callback);
  void askAboutHunt(int protocol, const KivForm& fields, OnData onData);

  bool takeOwnClan(const JsonValue& reply);
  void takeHealth(int huntingId, int64_t hp);
  void takeFeed(int huntingId, int amount);
  Ref<DAOClanBossData> bossEntry(int huntingId) const;

  Ref<AccountModel> accountModel;
  Ref<DAOClanHall> hall_;
  int privateHuntsADay_ = -1;
  Opt<List<Ref<ConfigClanPrivateHunting>>> privateHunts_;
};

}  // namespace Kiv::Models
