#include "features/friends/FriendController.h"

#include "config/GameConfigMgr.h"
#include "core/AppConfig.h"
#include "engine/app/device.h"
#include "engine/core/class_tables.h"
#include "features/guide/NewbieGuideModel.h"
#include "features/home/shared/IHomePanel.h"
#include "features/services/shared/FirebaseSDK.h"
#include "features/services/shared/NativeShare.h"
#include "features/tracking/shared/TrackEvents.h"
#include "framework/messages/GameNotifyIds.h"

ENGINE_ENUM(Kiv::Controllers::FriendPanelType, (NONE, FRIEND_LIST, FIND_FRIEND, INVITE_FRIEND))

namespace Kiv::Controllers {

using namespace GameNotifyIds;
using enum FriendPanelType;
using NSThirdSDK::FirebaseSDK;
using NSThirdSDK::TrackEventUiClick;

namespace {

constexpr float secondsBetweenPolls = 5;
constexpr int textMessage = 1;
constexpr const char* bindSuccess = "! There is no language key:bind success!!!!!!!!";

Ref<FirebaseSDK> linkService() { return NSThirdSDK::ThirdSDK::Instance()->GetSDK<FirebaseSDK>(); }

void hide(const Ref<GameView>& view) {
  if (view) view->SetActive(false);
}

}  // namespace

void FriendController::OnRegister() {
  notifier->AddNotify(SHOW_FRIEND, {this, &FriendController::ShowFriend})
      .AddNotify(SHOW_FIND_INVITE_CODE, {this, &FriendController::ShowFindInviteCodePlayer})
      .AddNotify(RED_FRIEND, {this, &FriendController::SetFriendRedDot})
      .AddNotify(S2C_FRIEND_CHANGED, {this, &FriendController::OnFriendListChanged});
  friendModel = mvc->Find<FriendModel>();
  accountModel = mvc->Find<AccountModel>();
  timer = LumoTimer::SetInterval(secondsBetweenPolls, {this, &FriendController::tick});
  RequestRecommendInfo();
  RequestReceiveMsg();
}

void FriendController::OnRemove() {
  if (timer) timer->Stop();
  if (friendModel) friendModel->SaveBatch();
}

bool FriendController::isOwnIdCode(std::string_view code) const {
  return sameText(code, accountModel->GameAccount->idCode, Case::Ignore);
}

// The screen

void FriendController::ShowFriend() {
  pullState = true;
  viewManager->ShowOnce<FriendPanel>()->onComplete = {this, &FriendController::OnFriendPanelShown};
}

void FriendController::OnFriendPanelShown(FriendPanel& panel) {
  friendPanel = &panel;
  panel.OnToggleChange = {this, &FriendController::ShowTogglePanel};
  panel.OnCloseClick = {this, &FriendController::OnCloseClick};
  panel.SelectDefaultToggle(int(FRIEND_LIST));
  RequestReceiveMsg();
  RequestInviteCode();
  RequestFriendApply();
}

void FriendController::OnCloseClick() {
  pullState = false;
  friendModel->SaveBatch();
  crtType = NONE;
  partner_ = nullptr;
  viewManager->CloseView(std::exchange(friendListPanel, nullptr));
  viewManager->CloseView(std::exchange(findFriendPanel, nullptr));
  viewManager->CloseView(std::exchange(friendChatPanel, nullptr));
  viewManager->CloseView(std::exchange(inviteFriendPanel, nullptr));
  viewManager->CloseView(std::exchange(friendPanel, nullptr));
}

void FriendController::tick() {
  meetInviter();
  TickChatMsgs();
}

/// On a slow line polls don't pile up.
void FriendController::TickChatMsgs() {
  if (!pullState || friendModel->IsPulling) return;
  RequestReceiveMsg();
  friendModel->SaveBatch();
  RequestFriendApply();
}

// Its tabs

/// A view is made when its tab is first chosen; after that it is only hidden and shown.
template <class View>
void FriendController::showTab(const Ref<View>& view, Action<View&> wire) {
  if (view) return enterTab(crtType, *view);
  auto request = viewManager->ShowOnce<View>();
  request->onStart = std::move(wire);
  request->onComplete = {this, [this, tab = crtType](View& made) { enterTab(tab, made); }};
}

void FriendController::ShowTogglePanel(int index) {
  if (std::exchange(crtType, FriendPanelType(index)) == FriendPanelType(index)) return;
  hide(friendListPanel);
  hide(findFriendPanel);
  hide(inviteFriendPanel);
  hideChat();
  if (crtType == FRIEND_LIST) showTab(friendListPanel, {this, &FriendController::wireList});
  if (crtType == FIND_FRIEND) showTab(findFriendPanel, {this, &FriendController::wireSearch});
  if (crtType == INVITE_FRIEND) showTab(inviteFriendPanel, {this, &FriendController::wireInvitations});
}

/// The player may have gone on to another tab, or away, while the view was loading.
void FriendController::enterTab(FriendPanelType tab, GameView& view) {
  if (!friendPanel) return viewManager->CloseView(view);
  view.SetActive(tab == crtType);
  if (tab != crtType) return;
  if (tab == FRIEND_LIST) {
    RequestFriendList();
  } else if (tab == FIND_FRIEND) {
    RequestFriendApply();
    findFriendPanel->SetOtherInfo(accountModel->GameAccount->idCode, friendModel->Friends.size());
  } else {
    RequestAccountBindInfo();
    inviteFriendPanel->UpdateInviteCode(friendModel->InviteCode);
  }
}

void FriendController::wireList(FriendListPanel& view) {
  friendListPanel = &view;
  view.OnChat = {this, &FriendController::OpenFriendChatPanel};
  view.OnLook = {this, &FriendController::RequestLookPlayer};
  view.onAddFacebookFriend = {this, &FriendController::OnAddFacebookFriend};
}

void FriendController::wireSearch(FindFriendPanel& view) {
  findFriendPanel = &view;
  view.OnAccept = {this, &FriendController::OnAcceptFriend};
  view.OnRefuse = {this, &FriendController::OnRefuseFriend};
  view.OnFindPlayer = {this, &FriendController::RequestFindPlayer};
}

void FriendController::wireInvitations(InviteFriendPanel& view) {
  inviteFriendPanel = &view;
  view.OnGetReward = {this, &FriendController::RequestGetBindReward};
  view.OnGetGem = {this, &FriendController::RequestGetBindGem};
  view.OnPoke = {this, &FriendController::RequestBindPoke};
  view.OnCopyCode = {this, &FriendController::OnCopyCode};
  view.OnShareLink = {this, &FriendController::OnShareLink};
  view.BtnShare->node().setActive(linkService() && linkService()->isReady());
}

// The card of another player

void FriendController::showCard(const Card& card, UIPlayerInfoType type) {
  auto request = viewManager->ShowOnce<CheckRankInfoPanel>(card);
  request->onStart = {this, [this, type](CheckRankInfoPanel& view) { wireCard(view, type); }};
}

/// The card's type says which of its buttons show.
void FriendController::wireCard(CheckRankInfoPanel& view, UIPlayerInfoType type) {
  view.UIType = type;
  view.OnSpar = {this, &FriendController::OnSpar};
  view.OnAddFriend = {this, &FriendController::RequestAddFriend};
  view.OnDeleteFriend = {this, &FriendController::RequestDeleteFriend};
  view.OnConfirmInvited = {this, &FriendController::RequestBindInviteCode};
  view.OnCancelInvited = {this, [this] { viewManager->CloseView<CheckRankInfoPanel>(); }};
}

void FriendController::OnSpar(const Card& card) {
  notifier->SendNotify(C2S_ARENA_BATTLE_SPAR, card);
  notifier->SendNotify(TRACK_EVENT_UI_CLICK, "friend.spar.button", TrackEventUiClick::ONCE_PER_DEVICE);
}

// The list

/// Messages that an earlier run has received but not shown count as unread once their history is loaded.
void FriendController::OnFriendListChanged() {
  if (!friendListPanel) return;
  for (const Ref<DAOFriend>& each : friendModel->Friends) friendModel->GetChatMsgs(each->accountId);
  friendListPanel->SetFriendList(friendModel->Friends);
}

void FriendController::ResponseFriendList(const JsonValue& data) {
  if (friendListPanel) friendListPanel->SetFriendList(FriendModel::ReadGameFriends(data));
}

void FriendController::RequestLookPlayer(const std::string& idCode) {
  friendModel->CallFriendFind(idCode, {this, &FriendController::ResponseLookPlayer});
}

void FriendController::ResponseLookPlayer(bool, const Card& card) {
  showCard(card, UIPlayerInfoType::LookFriend);
}

void FriendController::RequestDeleteFriend(const std::string& targetId) {
  auto part = [this, targetId] {
    friendModel->CallFriendDelete(ownId(), targetId, {this, &FriendController::ReponseDeleteFriend});
  };
  Ask::Confirm("UI_FRIEND_FIND_INFO1", {this, part});
}

void FriendController::ReponseDeleteFriend() {
  viewManager->CloseView<CheckRankInfoPanel>();
  OnFriendListChanged();
  hideChat();
}

// New friends

void FriendController::RequestFindPlayer(const std::string& idCode) {
  std::string code(trimmed(idCode));
  if (code.empty()) return;
  if (isOwnIdCode(code)) return Ask::Tell("UI_FRIEND_FIND_INFO6");
  friendModel->CallFriendFind(code, {this, &FriendController::ResponseFindPlayer});
}

void FriendController::ResponseFindPlayer(bool, const Card& card) {
  showCard(
      card,
      friendModel->IsFriend(card->accountId) ? UIPlayerInfoType::LookFriend : UIPlayerInfoType::AddFriend);
}

void FriendController::RequestAddFriend(const std::string& accountId) {
  if (accountId == ownId()) return Ask::Tell("UI_FRIEND_FIND_INFO6");
  askForFriendship(accountId);
  viewManager->CloseView<CheckRankInfoPanel>();
}

void FriendController::askForFriendship(const std::string& accountId) {
  auto tell = [this](const std::string& answer) {
    ShowPopupMsg(answer);
    logInfo("好友要求发送:" + answer);
  };
  friendModel->CallFriendAdd(ownId(), accountId, {this, tell});
}

void FriendController::RequestFriendApply() {
  friendModel->CallFriendApplyList(ownId(), {this, &FriendController::ResponseFriendApply});
}

void FriendController::ResponseFriendApply(const JsonValue& data) {
  auto requests = read<List<Ref<DAOFriendApply>>>(member(data, "applyList"));
  if (findFriendPanel) findFriendPanel->SetAcceptScroll(requests);
  notifier->SendNotify(RED_FRIEND, requests.size());
}

void FriendController::SetFriendRedDot(NotifyArg& arg) {
  if (friendPanel) friendPanel->SetRedDot(arg.As<int>() > 0);
}

void FriendController::RequestAcceptFriend(const std::string& targetId, bool accept) {
  friendModel->CallFriendApplyHandle(
      ownId(), targetId, accept, {this, &FriendController::ResponseFriendApply});
}

// Chat

void FriendController::OpenFriendChatPanel(const Ref<DAOFriend>& partner) {
  if (!partner->isGameFrind) return hideChat();
  partner_ = partner;
  if (friendChatPanel) return enterChat();
  auto request = viewManager->ShowOnce<FriendChatPanel>();
  request->onStart = {this, &FriendController::wireChat};
  request->onComplete = {this, &FriendController::enterChat};
}

void FriendController::wireChat(FriendChatPanel& view) {
  if (!partner_) return viewManager->CloseView(view);  // the player has gone on while it was loading
  auto avatar = GameConfigMgr::Instance()->FindConfigPlayerAvatar(accountModel->GameAccount->icon);
  friendChatPanel = &view;
  view.AccountId = ownId();
  view.iconId = avatar ? avatar->icon : "1";
  view.Friend = partner_;
  view.OnSend = {this, &FriendController::RequestSendMsg};
  view.OnResend = {this, &FriendController::ReSendMsg};
}

void FriendController::enterChat() {
  friendChatPanel->SetActive(true);
  friendChatPanel->Friend = partner_;
  friendChatPanel->Refresh();
  showChat(true);
}

void FriendController::hideChat() {
  partner_ = nullptr;
  hide(friendChatPanel);
}

/// What the panel gets counts as read, so a hidden one gets nothing.
void FriendController::showChat(bool refresh) {
  if (friendChatPanel && partner_) {
    const std::string& id = partner_->accountId;
    const ChatHistory& history = friendModel->GetChatMsgs(id);
    if (friendModel->GetUnReadMsgCount(id) > 0) friendModel->SetSaveState(id, true);
    friendChatPanel->UpdateChat(history, refresh);
    friendModel->SaveBatch();
  }
  if (friendListPanel) friendListPanel->UpdateChatCount();
}

void FriendController::RequestSendMsg(
    const std::string& sender, const std::string& receiver, const std::string& text) {
  if (trimmed(text).empty()) return;
  friendModel->CallSendMsg(sender, receiver, text, {this, &FriendController::ResponseSendMsg}, textMessage);
  notifier->SendNotify(TRACK_EVENT_UI_CLICK, "friend.chat.send.button", TrackEventUiClick::ONCE_PER_DEVICE);
}

void FriendController::ReSendMsg(const Ref<DAOChatMsg>& msg) {
  auto send = [this, msg, receiver = friendChatPanel->Friend->accountId] {
    friendModel->CallResendMsg(msg, receiver, {this, &FriendController::ResponseSendMsg});
  };
  Ask::Confirm("UI_FRIEND_LIST_RESEND", {this, send});
}

void FriendController::RequestReceiveMsg() {
  friendModel->CallReceiveMsg(ownId(), {this, &FriendController::ResponseReceiveMsg});
}

// Inviting

void FriendController::RequestInviteCode() {
  friendModel->CallInviteCode(ownId(), {this, &FriendController::ResponseInviteCode});
}

void FriendController::ResponseInviteCode() {
  if (inviteFriendPanel) inviteFriendPanel->UpdateInviteCode(friendModel->InviteCode);
}

void FriendController::OnCopyCode(const std::string& code) {
  device().setClipboard(code);
  ShowPopupMsg("UI_FRIEND_INVITE_INFO9");
}

void FriendController::OnShareLink() {
  auto links = linkService();
  if (!links || !links->isReady()) return logError("firebase动态链接未初始化");
  std::string target = AppConfig::Instance()->deepLinkPrePath + "?invitedCode=" + friendModel->InviteCode;
  NSThirdSDK::NativeShare::Instance()->ShareLink(links->BuildDynamicLink(target), ToLang("TEXT_SHARE"));
}

void FriendController::RequestAccountBindInfo() {
  friendModel->CallAccountBindInfo(ownId(), {this, &FriendController::ResponseAccountBindInfo});
}

void FriendController::ResponseAccountBindInfo(const JsonValue& data) {
  if (inviteFriendPanel)
    inviteFriendPanel->UpdateBindReward(read<Ref<DAOAccountBind>>(member(data, "accountBind")));
}

void FriendController::RequestGetBindReward(const std::string& targetId, int rewardId) {
  friendModel->CallGetBindReward(
      ownId(), targetId, rewardId, {this, &FriendController::ResponseGetBindReward});
}

void FriendController::ResponseGetBindReward(const JsonValue& data) {
  CommRewardShowcase::Show(List{read<Ref<RewardItem>>(member(data, "reward"))});
  notifier->SendNotify(S2C_SYNC_BASIC);
  RequestAccountBindInfo();
}

void FriendController::RequestGetBindGem() {
  friendModel->CallGetBindGem(ownId(), {this, &FriendController::ResponseGetBindGem});
}

void FriendController::ResponseGetBindGem(const JsonValue& data) {
  auto reward = read<Ref<RewardItem>>(member(data, "reward"));
  if (reward->rewardAmount == 0) return logInfo("?item.rewardAmount==0");
  CommRewardShowcase::Show(List{reward});
  RequestAccountBindInfo();
}

void FriendController::RequestBindPoke(const std::string& targetId, const Ref<InviteFriendItem>& item) {
  friendModel->CallPoke(ownId(), targetId, {this, [this, targetId, item] { onPoked(targetId, item); }});
}

void FriendController::onPoked(const std::string& targetId, const Ref<InviteFriendItem>& item) {
  preferences().set(InviteFriendItem::POKE_RECORD + targetId, InviteFriendItem::POKE_RECORD);
  if (item) item->UpdateItem();
  logInfo(bindSuccess);
}

// Being invited

/// Anybody can send a link, and an inviter is for good: so the player sees once who it is, when no lesson
/// runs, and decides.
void FriendController::meetInviter() {
  auto links = linkService();
  if (!links || links->invitedCode.empty() || mvc->Find<NewbieGuideModel>()->IsNewbieGuiding()) return;
  std::string code = std::exchange(links->invitedCode, {});
  logInfo(format("{0}绑定推荐人,邀请码：{1}", ownId(), code));
  RequestFindInviteCodePlayer(code);
}

void FriendController::ShowFindInviteCodePlayer() {
  viewManager->ShowOnce<InvitedFriendRewardPanel>()->onStart = {
      this, [this](InvitedFriendRewardPanel& view) {
        view.OnFindInviteCode = {this, &FriendController::RequestFindInviteCodePlayer};
      }};
}

void FriendController::RequestFindInviteCodePlayer(const std::string& code) {
  if (trimmed(code).empty()) return;
  if (isOwnIdCode(trimmed(code))) return Ask::Tell("ERROR_CAN_NOT_BIND_SELF");
  invitedCode = trimmed(code);
  friendModel->CallFindInviteCodePlayer(
      ownId(), invitedCode, {this, &FriendController::ResponseFindInviteCodePlayer});
}

void FriendController::ResponseFindInviteCodePlayer(bool, const Card& card) {
  showCard(card, UIPlayerInfoType::InvitedFriend);
}

void FriendController::RequestBindInviteCode(const Card&) {
  if (invitedCode == friendModel->InviteCode) return ShowPopupMsg("UI_FRIEND_INVITE_INFO10");
  friendModel->CallBindInviteCodePlayer(
      ownId(), invitedCode, {this, &FriendController::ResponseBindInviteCode});
}

void FriendController::ResponseBindInviteCode(bool ok) {
  constexpr int byCode = 1, bound = 3;  // as the tracking counts
  if (!ok) return ShowPopupMsg(ToLang("UI_FRIEND_INVITE_INFO5"));
  logInfo(bindSuccess);
  auto shown = viewManager->FindView<CheckRankInfoPanel>();
  std::string inviter = shown ? shown->checkRankingData->accountId : "";  // his uuid would log anybody in
  notifier->SendNotify(TRACK_EVENT, NSThirdSDK::TrackEventInvite::New(byCode, inviter, bound));
  viewManager->CloseView(shown);
  viewManager->CloseView<InvitedFriendRewardPanel>();
  RequestRecommendInfo();
}

void FriendController::RequestRecommendInfo() {
  friendModel->CallRecommendInfo(ownId(), {this, &FriendController::ResponseRecommendInfo});
}

void FriendController::ResponseRecommendInfo() {
  if (auto home = viewManager->FindView<IHomePanel>()) home->SetGameAccount(accountModel->GameAccount);
}

}  // namespace Kiv::Controllers
