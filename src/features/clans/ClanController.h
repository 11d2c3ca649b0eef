#pragma once
#include "features/clans/ClanModel.h"
#include "features/friends/FriendModel.h"
#include "framework/IAppEvent.h"

namespace Kiv::UI {
class CheckRankInfoPanel;
class ClanMemberOperatePanel;
}  // namespace Kiv::UI

namespace Kiv::Controllers {

/// Opens the clan's screens, keeps them in step with the clan, and lets its members meet as friends or foes.
class ClanController : public MVCController, public IAppEvent {
 public:
  void OnShowClanInfo(NotifyArg& arg);
  void OnShowClanMainPanel(NotifyArg& arg);
  void OnShowClanMemberManPanel(NotifyArg& arg);
  void OnShowClanSecretWarehousePanel(NotifyArg& arg);
  void OnShowClanUpgradePanel(NotifyArg& arg);
  void OnShowClanRulePanel(NotifyArg& arg);
  /// A text or a language key.
  void OnShowRule(const std::string& text);

  void OnOpenMemberOperatePanel(const Ref<DAOClanMember>& member);
  void ResponseLookPlayer(bool found, const Ref<CheckRankingData>& data);
  void RequestAddFriend(const std::string& accountId);
  void RequestDeleteFriend(const std::string& targetId);
  void ReponseDeleteFriend(const JsonValue& data);
  void OnSpar(const Ref<CheckRankingData>& data);

  // Places for scripts. The temple has a controller of its own.
  void OnShowClanInheritanceTemplePanel(NotifyArg&) {}
  void OnShowClanMissionPanel(NotifyArg&) {}
  void OnAppGoBackGround() override {}
  void OnAppGoForeground() override {}
  void OnAppQuit() override {}

 protected:
  void OnRegister() override;

 private:
  template <class Screen>
  Ref<MVCViewDisplayRequest<Screen>> showToMember();
  void closeIfClanless(MVCViewBase& screen);
  void showClanList();
  void followClan();
  void wireMemberCard(UI::ClanMemberOperatePanel& card);
  void lookAt(const std::string& idCode);
  void wireProfile(UI::CheckRankInfoPanel& profile);
  void tellFriendRequest(const std::string& outcome);
  void deleteFriend(const std::string& targetId);

  Ref<ClanModel> clanModel;
  Ref<AccountModel> accountModel;
  Ref<FriendModel> friendModel;
};

}  // namespace Kiv::Controllers
