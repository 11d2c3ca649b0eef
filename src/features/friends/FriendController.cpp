// The friends' screen with its tabs, and the chat. Invitations: FriendInvitations.cpp.
#include "features/friends/FriendController.h"

#include "config/GameConfigMgr.h"
#include "engine/core/class_tables.h"
#include "features/tracking/shared/TrackEvents.h"
#include "framework/messages/GameNotifyIds.h"

ENGINE_ENUM(Kiv::Controllers::FriendPanelType, (NONE, FRIEND_LIST, FIND_FRIEND, INVITE_FRIEND))

namespace Kiv::Controllers {

using namespace GameNotifyIds;
using enum FriendPanelType;
using NSThirdSDK::TrackEventUiClick;

namespace {

constexpr float secondsBetweenPolls = 5;
constexpr int textMessage = 1;

}  // namespace

void FriendController::OnRegister() {
  notifier->AddNotify(SHOW_FRIEND, {this, &FriendController::ShowFriend})
      .AddNotify(SHOW_FIND_INVITE_CODE, {this, &FriendController::ShowFindInviteCodePlayer})
      .AddNotify(RED_FRIEND, {this, &FriendController::SetFriendRedDot})
      .AddNotify(S2C_FRIEND_CHANGED, {this, &FriendController::OnFriendListChanged});
  // The models come before the timer and the first requests, which use them.
  friendModel = mvc->Find<FriendModel>();
  accountModel = mvc->Find<AccountModel>();
  tabs_ = make<TabPanels>(viewManager);
  timer = LumoTimer::SetInterval(secondsBetweenPolls, {this, &FriendController::tick});
  RequestRecommendInfo();
  RequestReceiveMsg();
}

void FriendController::OnRemove() {
  if (timer) timer->Stop();
  // The screen may still be open at this point, in which case OnCloseClick has not saved.
  if (friendModel) friendModel->SaveBatch();
}

bool FriendController::isOwnIdCode(std::string_view code) const {
  // A player who types his own code in the other case still counts as himself.
  return sameText(code, accountModel->GameAccount->idCode, Case::Ignore);
}

// The screen

void FriendController::ShowFriend() {
  // Set before the panel has loaded, so polling starts with the next tick even on a slow device.
  pullState = true;
  viewManager->ShowOnce<FriendPanel>()->onComplete = {this, &FriendController::OnFriendPanelShown};
}

void FriendController::OnFriendPanelShown(FriendPanel& panel) {
  friendPanel = &panel;
  panel.OnToggleChange = {this, &FriendController::ShowTogglePanel};
  panel.OnCloseClick = {this, &FriendController::OnCloseClick};
  // The callbacks are set first, so that choosing the default tab can already reach
  // ShowTogglePanel.
  panel.SelectDefaultToggle(int(FRIEND_LIST));
  RequestReceiveMsg();
  RequestInviteCode();
  RequestFriendApply();
}

void FriendController::OnCloseClick() {
  pullState = false;
  friendModel->SaveBatch();
  // Without this the next opening would find FRIEND_LIST already current, and ShowTogglePanel
  // would return without opening the tab.
  crtType = NONE;
  // A chat panel that is still loading finds no partner in wireChat and closes itself.
  partner_ = nullptr;
  tabs_->Close();
  // The exchange empties the members, so answers that come in after closing find no panel to fill.
  viewManager->CloseView(std::exchange(friendChatPanel, nullptr));
  viewManager->CloseView(std::exchange(friendPanel, nullptr));
}

void FriendController::tick() {
  // Runs whether or not the screen is open; the polling below stops itself while it is closed.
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

void FriendController::ShowTogglePanel(int index) {
  // Stores the new tab and compares with the old one in a single step, so tapping the current tab
  // changes nothing. After 0, a second 0 returns here, while 1 goes on.
  if (std::exchange(crtType, FriendPanelType(index)) == FriendPanelType(index)) return;
  // The chat belongs to one friend of the list. Hiding it on a change of tab also keeps new
  // messages from counting as read unseen.
  hideChat();
  using Self = FriendController;
  if (crtType == FRIEND_LIST)
    tabs_->Choose<FriendListPanel>(index, {this, &Self::wireList}, {this, &Self::RequestFriendList});
  if (crtType == FIND_FRIEND)
    tabs_->Choose<FindFriendPanel>(index, {this, &Self::wireSearch}, {this, &Self::enterSearch});
  if (crtType == INVITE_FRIEND)
    tabs_->Choose<InviteFriendPanel>(index, {this, &Self::wireInvitations}, {this, &Self::enterInvitations});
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

void FriendController::enterSearch() {
  RequestFriendApply();
  // Relies on wireSearch having set findFriendPanel; there is no check here, so wiring must come
  // before entering.
  findFriendPanel->SetOtherInfo(accountModel->GameAccount->idCode, friendModel->Friends.size());
}

// The card of another player

void FriendController::showCard(const Card& card, UIPlayerInfoType type) {
  auto request = viewManager->ShowOnce<CheckRankInfoPanel>(card);
  // The view may load later than this call returns, so the type travels with the callback by
  // value.
  request->onStart = {this, [this, type](CheckRankInfoPanel& view) { wireCard(view, type); }};
}

/// The card's type says which of its buttons show.
void FriendController::wireCard(CheckRankInfoPanel& view, UIPlayerInfoType type) {
  view.UIType = type;
  view.OnSpar = {this, &FriendController::OnSpar};
  view.OnAddFriend = {this, &FriendController::RequestAddFriend};
  view.OnDeleteFriend = {this, &FriendController::RequestDeleteFriend};
  view.OnConfirmInvited = {this, &FriendController::RequestBindInviteCode};
  view.OnCancelInvited = {this, &FriendController::leaveInviter};
}

void FriendController::OnSpar(const Card& card) {
  notifier->SendNotify(C2S_ARENA_BATTLE_SPAR, card);
  notifier->SendNotify(TRACK_EVENT_UI_CLICK, "friend.spar.button", TrackEventUiClick::ONCE_PER_DEVICE);
}

// The list

/// Messages that an earlier run has received but not shown count as unread once their history is loaded.
void FriendController::OnFriendListChanged() {
  // Comes before the test for the list, because a friend's card can also be open over the search
  // tab.
  leaveWhoHasLeft();
  if (!friendListPanel) return;
  for (const Ref<DAOFriend>& each : friendModel->Friends) friendModel->GetChatMsgs(each->accountId);
  friendListPanel->SetFriendList(friendModel->Friends);
  // The list has just been filled anew, so the row of the open chat is marked again.
  if (partner_) friendListPanel->ShowChosen(partner_->accountId);
}

/// The other side can end a friendship, too.
void FriendController::leaveWhoHasLeft() {
  if (partner_ && !friendModel->IsGameFriend(partner_->accountId)) hideChat();
  auto card = viewManager->FindView<CheckRankInfoPanel>();
  // Cards for adding somebody or for an inviter stay open, since those players need not be
  // friends. The card asks IsFriend, while the chat above asks the narrower IsGameFriend.
  if (card && card->UIType == UIPlayerInfoType::LookFriend &&
      !friendModel->IsFriend(card->checkRankingData->accountId))
    viewManager->CloseView(*card);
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
  // Takes the id by value: the player answers the question later, when the caller's string may be
  // gone.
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
  // Pasted codes often bring spaces along. Blank input ends silently, the player's own code with a
  // message.
  std::string code(trimmed(idCode));
  if (code.empty()) return;
  if (isOwnIdCode(code)) return Ask::Tell("UI_FRIEND_FIND_INFO6");
  friendModel->CallFriendFind(code, {this, &FriendController::ResponseFindPlayer});
}

void FriendController::ResponseFindPlayer(bool, const Card& card) {
  // Somebody who is a friend already gets the card for looking, which spares a second request to
  // him.
  showCard(
      card,
      friendModel->IsFriend(card->accountId) ? UIPlayerInfoType::LookFriend : UIPlayerInfoType::AddFriend);
}

void FriendController::RequestAddFriend(const std::string& accountId) {
  // The search compares id codes; here the card supplies an account id, so that is what is
  // compared.
  if (accountId == ownId()) return Ask::Tell("UI_FRIEND_FIND_INFO6");
  askForFriendship(accountId);
  // Closed without waiting for the server, whose answer appears as a popup.
  viewManager->CloseView<CheckRankInfoPanel>();
}

// Kept apart from RequestAddFriend because OnAddFacebookFriend uses it too and has no card to
// close.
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
  auto requests = read<List<Ref<DAOFriendApply>>>(FriendModel::ListIn(data, "applyList"));
  if (findFriendPanel) findFriendPanel->SetAcceptScroll(requests);
  // Sent even when the search tab has never been opened. It comes back to SetFriendRedDot, where 3
  // requests show the dot and 0 hides it.
  notifier->SendNotify(RED_FRIEND, requests.size());
}

void FriendController::SetFriendRedDot(NotifyArg& arg) {
  if (friendPanel) friendPanel->SetRedDot(arg.As<int>() > 0);
}

// The answer goes to the same handler as the plain list of requests, so both the rows and the red
// dot follow from it.
void FriendController::RequestAcceptFriend(const std::string& targetId, bool accept) {
  friendModel->CallFriendApplyHandle(
      ownId(), targetId, accept, {this, &FriendController::ResponseFriendApply});
}

// Chat

void FriendController::OpenFriendChatPanel(const Ref<DAOFriend>& partner) {
  // Only somebody with isGameFrind set can be chatted with. Choosing anybody else also takes away
  // the chat that shows.
  if (!partner->isGameFrind) return hideChat();
  // Set before the panel is asked for. If the player taps A and then B while it loads, wireChat
  // and enterChat both find B.
  partner_ = partner;
  if (friendChatPanel) return enterChat();
  auto request = viewManager->ShowOnce<FriendChatPanel>();
  request->onStart = {this, &FriendController::wireChat};
  request->onComplete = {this, &FriendController::enterChat};
}

void FriendController::wireChat(FriendChatPanel& view) {
  if (!partner_) return viewManager->CloseView(view);  // the player has gone on while it was loading
  // The account holds only a key into the avatar table. A key that the table doesn't know falls
  // back to picture "1".
  auto avatar = GameConfigMgr::Instance()->FindConfigPlayerAvatar(accountModel->GameAccount->icon);
  friendChatPanel = &view;
  view.AccountId = ownId();
  view.iconId = avatar ? avatar->icon : "1";
  view.Friend = partner_;
  view.OnSend = {this, &FriendController::RequestSendMsg};
  view.OnResend = {this, &FriendController::ReSendMsg};
  view.OnLook = {this, &FriendController::RequestLookPlayer};
}

void FriendController::enterChat() {
  if (!friendChatPanel || !partner_) return;  // closed before it was there
  friendChatPanel->SetActive(true);
  // One panel serves all friends. The friend must change before anything is drawn, because the
  // left bubbles take their picture from him.
  friendChatPanel->Friend = partner_;
  friendChatPanel->Refresh();
  // A full redraw is needed: if the old and the new friend both have 10 messages, the comparison
  // by number would leave the old chat standing.
  showChat(true);
}

void FriendController::hideChat() {
  partner_ = nullptr;
  if (friendChatPanel) friendChatPanel->SetActive(false);
}

/// What the panel gets counts as read, so a hidden one gets nothing.
void FriendController::showChat(bool refresh) {
  if (friendChatPanel && partner_) {
    const std::string& id = partner_->accountId;
    const ChatHistory& history = friendModel->GetChatMsgs(id);
    // Asked before UpdateChat, which sets the messages to read; afterwards it would no longer be
    // plain that something has to be saved.
    if (friendModel->GetUnReadMsgCount(id) > 0) friendModel->SetSaveState(id, true);
    friendChatPanel->UpdateChat(history, refresh);
    friendModel->SaveBatch();
  }
  // Outside the condition, since messages from friends whose chat isn't open change the counts in
  // the list as well.
  if (friendListPanel) friendListPanel->UpdateChatCount();
}

void FriendController::RequestSendMsg(
    const std::string& sender, const std::string& receiver, const std::string& text) {
  // Trimming only decides whether there is anything to send; the text goes out with its spaces.
  if (trimmed(text).empty()) return;
  friendModel->CallSendMsg(sender, receiver, text, {this, &FriendController::ResponseSendMsg}, textMessage);
  notifier->SendNotify(TRACK_EVENT_UI_CLICK, "friend.chat.send.button", TrackEventUiClick::ONCE_PER_DEVICE);
}

void FriendController::ReSendMsg(const Ref<DAOChatMsg>& msg) {
  // The receiver is fixed when the question is asked. Read only after the answer, it could be
  // another friend, whose chat has been opened meanwhile.
  auto send = [this, msg, receiver = friendChatPanel->Friend->accountId] {
    friendModel->CallResendMsg(msg, receiver, {this, &FriendController::ResponseSendMsg});
  };
  Ask::Confirm("UI_FRIEND_LIST_RESEND", {this, send});
}

void FriendController::RequestReceiveMsg() {
  friendModel->CallReceiveMsg(ownId(), {this, &FriendController::ResponseReceiveMsg});
}

}  // namespace Kiv::Controllers
