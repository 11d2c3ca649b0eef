/*
 * Turns notices into clan screens and carries out what players ask for on them. For the screens of
 * members, a handler checks through showToMember that there is a clan, opens the screen and
 * requests fresh clan data. UPDATE_CLANDATA then leads to followClan, which refreshes or closes
 * whatever is open. The way to another player goes from the hall to a member card and on to a
 * profile, and each of these gets its callbacks as it opens. The models are shared by all these
 * steps and are looked up once, in OnRegister.
 */
#include "features/clans/ClanController.h"

#include "features/arena/shared/CheckRankInfoPanel.h"
#include "features/clans/ClanLogPanel.h"
#include "features/clans/ClanLook.h"
#include "features/clans/ClanMainPanel.h"
#include "features/clans/ClanManPanel.h"
#include "features/clans/ClanManPopPanel.h"
#include "features/clans/ClanMemberOperatePanel.h"
#include "features/clans/ClanPeeragesRankPanel.h"
#include "features/clans/ClanSecretStorehouses.h"
#include "features/clans/ClanUpgradePanel.h"
#include "features/tracking/shared/TrackEvents.h"
#include "framework/messages/GameNotifyIds.h"
#include "ui/dialogs/ArenaHelpPanel.h"

namespace Kiv::Controllers {

namespace {

// The fold over the comma operator closes the screens from left to right, in the order of the
// template arguments.
template <class... Screens>
void closeAll(IMVCViewManager& views) {
  (views.CloseView<Screens>(), ...);
}

}  // namespace

// The models come first because the handlers use them without a null check.
void ClanController::OnRegister() {
  clanModel = mvc->Find<ClanModel>();
  accountModel = mvc->Find<AccountModel>();
  friendModel = mvc->Find<FriendModel>();

  using namespace GameNotifyIds;
  using Self = ClanController;
  notifier->AddNotify(SHOW_CLANINFO, {this, &Self::OnShowClanInfo})
      .AddNotify(SHOW_CLANMAINPANEL, {this, &Self::OnShowClanMainPanel})
      .AddNotify(SHOW_CLANMEMBERMANPANEL, {this, &Self::OnShowClanMemberManPanel})
      .AddNotify(SHOW_CLANINHERITANCETEMPLE, {this, &Self::OnShowClanInheritanceTemplePanel})
      .AddNotify(SHOW_CLANMISSION, {this, &Self::OnShowClanMissionPanel})
      .AddNotify(SHOW_CLANSECRETWAREHOUSE, {this, &Self::OnShowClanSecretWarehousePanel})
      .AddNotify(SHOW_CLANUPGRADE, {this, &Self::OnShowClanUpgradePanel})
      .AddNotify(SHOW_CLANRULE, {this, &Self::OnShowClanRulePanel})
      .AddNotify(UPDATE_CLANDATA, {this, &Self::followClan});
}

// The two doors. The server never tells of itself who was admitted or removed, or what others have changed,
// so all doors ask.

/// Whoever looks for a clan can found one. So a leader whose clan could not be fetched does not get in.
void ClanController::OnShowClanInfo(NotifyArg&) {
  clanModel->CallMyClanData({this, &ClanController::showClanList}, {this, &ClanController::showClanList});
}

void ClanController::showClanList() { viewManager->ShowOnce<ClanInfoPanel>(); }

void ClanController::OnShowClanMainPanel(NotifyArg&) {
  if (showToMember<ClanMainPanel>()) clanModel->CallMyClanData();
}

// Behind them

void ClanController::OnShowClanMemberManPanel(NotifyArg&) {
  // An empty result means the player has no clan and has been told so, so nothing may be requested
  // or set on it.
  auto request = showToMember<ClanManPanel>();
  if (!request) return;
  clanModel->CallMyClanData();
  friendModel->CallFriendList();
  // Uses onComplete because showToMember has already taken onStart for its second membership
  // check. Assigning onStart here would drop that check.
  request->onComplete = {
      this, [this](ClanManPanel& hall) {
        hall.OnOpenMemberOperatePanel = {this, &ClanController::OnOpenMemberOperatePanel};
      }};
}

void ClanController::OnShowClanSecretWarehousePanel(NotifyArg&) {
  if (showToMember<ClanSecretStorehouses>()) clanModel->CallMyClanData();
}

void ClanController::OnShowClanUpgradePanel(NotifyArg& arg) {
  auto request = showToMember<ClanUpgradePanel>();
  if (!request) return;
  clanModel->CallMyClanData();
  // Passed on as it came, so the panel has to cope with a notice that carried no parameters.
  request->data = arg.Params;
}

void ClanController::OnShowClanRulePanel(NotifyArg& arg) {
  OnShowRule(arg.Params.none() ? "" : arg.As<std::string>());
}

void ClanController::OnShowRule(const std::string& text) { ArenaHelpPanel::Show(text); }

/// None for a player without a clan.
template <class Screen>
Ref<MVCViewDisplayRequest<Screen>> ClanController::showToMember() {
  // Callers that go on to use the request must test it first.
  if (!HasClanOrTell(*clanModel)) return {};
  auto request = viewManager->ShowOnce<Screen>();
  request->onStart = {this, &ClanController::closeIfClanless};
  return request;
}

/// The clan may have gone while the layout was on its way.
void ClanController::closeIfClanless(MVCViewBase& screen) {
  if (!HasClanOrTell(*clanModel)) viewManager->CloseView(screen);
}

void ClanController::followClan() {
  // Without a clan nothing below can be refreshed, so this branch returns. The clan list and the
  // profile of another player are not in the list and stay open.
  if (!clanModel->GetMyClanData())
    return closeAll<ClanUpgradePanel, ClanSecretStorehouses, ClanMemberOperatePanel, ClanManPopPanel,
                    ClanPeeragesRankPanel, ClanLogPanel, ClanManPanel, ClanMainPanel>(*viewManager);
  auto me = clanModel->GetMyClanMemberData();
  // Covers a player who lost the rank while the management pop-up was open, and also one whose own
  // entry is missing from the clan data.
  if (!me || !ManagesClan(me->position)) viewManager->CloseView<ClanManPopPanel>();
  // Only screens that are open are found, so a change of data never opens one.
  if (auto hall = viewManager->FindView<ClanManPanel>()) hall->Refresh();
  if (auto storehouse = viewManager->FindView<ClanSecretStorehouses>()) storehouse->Refresh();
  if (auto upgrade = viewManager->FindView<ClanUpgradePanel>()) upgrade->Refresh();
}

// Another member

void ClanController::OnOpenMemberOperatePanel(const Ref<DAOClanMember>& member) {
  if (!member) return logError("点击家族管理界面成员选项卡，获取成员信息为空");
  auto request = viewManager->ShowOnce<ClanMemberOperatePanel>(member);
  request->onStart = {this, &ClanController::wireMemberCard};
}

void ClanController::wireMemberCard(ClanMemberOperatePanel& card) {
  // The id is copied into the callback, so a later press does not depend on the card still holding
  // the same member. This lookup goes by idCode, while the friend requests below take an account
  // id.
  card.OnLookMemberInfo = {this, [this, idCode = card.clanMember->idCode] { lookAt(idCode); }};
  card.OnAddFriend = {this, &ClanController::RequestAddFriend};
  card.OnDelFriend = {this, &ClanController::RequestDeleteFriend};
}

void ClanController::lookAt(const std::string& idCode) {
  friendModel->CallFriendFind(idCode, {this, &ClanController::ResponseLookPlayer});
}

void ClanController::ResponseLookPlayer(bool found, const Ref<CheckRankingData>& data) {
  if (!found) return ShowPopupMsg("can not find friend");
  auto request = viewManager->ShowOnce<CheckRankInfoPanel>(data);
  request->onStart = {this, &ClanController::wireProfile};
}

void ClanController::wireProfile(CheckRankInfoPanel& profile) {
  // The field starts as Arena, so it has to be set for a profile opened from the clan. The two
  // invitation callbacks are left unset.
  profile.UIType = UIPlayerInfoType::Clan;
  profile.OnAddFriend = {this, &ClanController::RequestAddFriend};
  profile.OnDeleteFriend = {this, &ClanController::RequestDeleteFriend};
  profile.OnSpar = {this, &ClanController::OnSpar};
}

void ClanController::RequestAddFriend(const std::string& accountId) {
  const std::string& own = accountModel->GameAccount->accountId;
  // Tested before the profile is closed, so a player who picks himself sees the message and keeps
  // the profile open.
  if (accountId == own) return ShowPopupMsg("UI_FRIEND_FIND_INFO6");
  // Closes at once without waiting for the reply; the outcome arrives later as a pop-up. Deleting
  // a friend works the other way round and closes the profile only on the reply.
  viewManager->CloseView<CheckRankInfoPanel>();
  friendModel->CallFriendAdd(own, accountId, {this, &ClanController::tellFriendRequest});
}

void ClanController::tellFriendRequest(const std::string& outcome) {
  ShowPopupMsg(outcome);
  logInfo("好友要求发送:" + outcome);
}

void ClanController::RequestDeleteFriend(const std::string& targetId) {
  // The id is captured by value because the reference may be gone by the time the player confirms.
  // Declining sends nothing.
  Ask::Confirm("UI_FRIEND_FIND_INFO1", {this, [this, targetId] { deleteFriend(targetId); }});
}

void ClanController::deleteFriend(const std::string& targetId) {
  friendModel->CallFriendDelete(
      accountModel->GameAccount->accountId, targetId, {this, &ClanController::ReponseDeleteFriend});
}

void ClanController::ReponseDeleteFriend(const JsonValue&) { viewManager->CloseView<CheckRankInfoPanel>(); }

void ClanController::OnSpar(const Ref<CheckRankingData>& data) {
  notifier->SendNotify(GameNotifyIds::C2S_ARENA_BATTLE_SPAR, data);
  // Sent on every press; the last argument marks the event as one to count once per device.
  notifier->SendNotify(
      GameNotifyIds::TRACK_EVENT_UI_CLICK, "friend.spar.button",
      NSThirdSDK::TrackEventUiClick::ONCE_PER_DEVICE);
}

}  // namespace Kiv::Controllers
