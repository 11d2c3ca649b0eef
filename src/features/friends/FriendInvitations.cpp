// Inviting others to the game, and being invited.
#include "core/AppConfig.h"
#include "engine/app/device.h"
#include "features/friends/FriendController.h"
#include "features/guide/NewbieGuideModel.h"
#include "features/home/shared/IHomePanel.h"
#include "features/services/shared/FirebaseSDK.h"
#include "features/services/shared/NativeShare.h"
#include "features/tracking/shared/TrackEvents.h"
#include "framework/messages/GameNotifyIds.h"
#include "ui/dialogs/InTurn.h"

namespace Kiv::Controllers {

using namespace GameNotifyIds;
using NSThirdSDK::FirebaseSDK;

namespace {

constexpr const char* bindSuccess = "! There is no language key:bind success!!!!!!!!";
constexpr const char* refusedCode = "refusedInvitedCode";  // preference: whose sender was not found once

// Can be null, which is why meetInviter and OnShareLink test it.
Ref<FirebaseSDK> linkService() { return NSThirdSDK::ThirdSDK::Instance()->GetSDK<FirebaseSDK>(); }

}  // namespace

// Inviting

void FriendController::wireInvitations(InviteFriendPanel& view) {
  inviteFriendPanel = &view;
  view.OnGetReward = {this, &FriendController::RequestGetBindReward};
  view.OnGetGem = {this, &FriendController::RequestGetBindGem};
  view.OnPoke = {this, &FriendController::RequestBindPoke};
  view.OnCopyCode = {this, &FriendController::OnCopyCode};
  view.OnShareLink = {this, &FriendController::OnShareLink};
  // Decided once, when the panel is wired; OnShareLink therefore tests again at the tap.
  view.BtnShare->node().setActive(linkService() && linkService()->isReady());
}

void FriendController::enterInvitations() {
  RequestAccountBindInfo();
  // The code may not have arrived yet. ResponseInviteCode fills it in when it does.
  inviteFriendPanel->UpdateInviteCode(friendModel->InviteCode);
}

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
  // For the code AB12 the target ends in "?invitedCode=AB12". The dynamic link is built around
  // this address.
  std::string target = AppConfig::Instance()->deepLinkPrePath + "?invitedCode=" + friendModel->InviteCode;
  NSThirdSDK::NativeShare::Instance()->ShareLink(links->BuildDynamicLink(target), ToLang("TEXT_SHARE"));
}

void FriendController::RequestAccountBindInfo() {
  friendModel->CallAccountBindInfo(ownId(), {this, &FriendController::ResponseAccountBindInfo});
}

void FriendController::ResponseAccountBindInfo(const JsonValue& data) {
  if (!inviteFriendPanel) return;
  JsonValue bind = member(data, "accountBind");
  bind.as_object()["friendBindList"] = JsonValue(FriendModel::ListIn(bind, "friendBindList"));
  inviteFriendPanel->UpdateBindReward(read<Ref<DAOAccountBind>>(bind));
}

void FriendController::RequestGetBindReward(const std::string& targetId, int rewardId) {
  friendModel->CallGetBindReward(
      ownId(), targetId, rewardId, {this, &FriendController::ResponseGetBindReward});
}

void FriendController::ResponseGetBindReward(const JsonValue& data) {
  CommRewardShowcase::Show(List{read<Ref<RewardItem>>(member(data, "reward"))});
  notifier->SendNotify(S2C_SYNC_BASIC);
  // Fetches the state again, so that the panel shows what the server now counts as collected.
  RequestAccountBindInfo();
}

void FriendController::RequestGetBindGem() {
  friendModel->CallGetBindGem(ownId(), {this, &FriendController::ResponseGetBindGem});
}

void FriendController::ResponseGetBindGem(const JsonValue& data) {
  auto reward = read<Ref<RewardItem>>(member(data, "reward"));
  // With nothing to collect, neither the showcase nor another request is needed.
  if (reward->rewardAmount == 0) return logInfo("?item.rewardAmount==0");
  CommRewardShowcase::Show(List{reward});
  RequestAccountBindInfo();
}

void FriendController::RequestBindPoke(const std::string& targetId, const Ref<InviteFriendItem>& item) {
  // The callback holds the row by reference count, so it outlives the wait for the server.
  friendModel->CallPoke(ownId(), targetId, {this, [this, targetId, item] { onPoked(targetId, item); }});
}

void FriendController::onPoked(const std::string& targetId, const Ref<InviteFriendItem>& item) {
  // The friend's id is in the key, so each friend has a record of his own: for 42 the key is
  // POKE_RECORD followed by 42. It is written before the row updates, so the row can already find
  // it.
  preferences().set(InviteFriendItem::POKE_RECORD + targetId, InviteFriendItem::POKE_RECORD);
  if (item) item->UpdateItem();
  logInfo(bindSuccess);
}

// Being invited

/// Anybody can send a link, and an inviter is for good: so the player sees who it is, and decides. Until he
/// has, he is asked again whenever he comes home.
void FriendController::meetInviter() {
  auto links = linkService();
  if (!links || links->invitedCode.empty() || links->invitedCode == linkCode_) return;
  // Stands before linkCode_ is set, so a link that comes during the guide isn't used up; the next
  // tick tries again.
  if (mvc->Find<NewbieGuideModel>()->IsNewbieGuiding()) return;
  linkCode_ = links->invitedCode;
  InTurn({this, &FriendController::lookUpInviter}, Turn::Greeting);
}

void FriendController::lookUpInviter() {
  // An inviter is for good, so a link that comes after one is dropped without a question.
  if (friendModel->HasInviter()) return linkService()->ForgetInvitedCode();
  logInfo(format("{0}绑定推荐人,邀请码：{1}", ownId(), linkCode_));
  // Set only when the turn has come. A code typed while this was waiting would otherwise be looked
  // up in place of the link's.
  invitedCode = linkCode_;
  friendModel->CallFindInviteCodePlayer(
      ownId(), invitedCode, {this, &FriendController::showInviter},
      {this, &FriendController::onInviterLookedUp});
}

void FriendController::showInviter(bool found, const Card& card) {
  if (card->accountId != ownId()) return ResponseFindInviteCodePlayer(found, card);
  // The player has opened his own link. Unless it is forgotten, he would be told so again at every
  // start.
  linkService()->ForgetInvitedCode();
  Ask::Tell("ERROR_CAN_NOT_BIND_SELF");
}

/// The service may have been out of order. A code that is refused again, be it at the next start, is wrong.
void FriendController::onInviterLookedUp(RequestEnd end) {
  // Other ends say nothing about the code, so the link stays for another time.
  if (end != RequestEnd::Refused) return;
  // If AB12 is refused for the first time, it is noted below and the link is kept. Refused again
  // in a later run, it equals the note and the link is dropped.
  if (preferences().text(refusedCode) == linkCode_) return endInvitation();
  preferences().set(refusedCode, linkCode_);
  // Written out at once, because the note is meant for the next start.
  preferences().save();
}

/// Whoever has accepted and got no answer may do it again another time.
void FriendController::leaveInviter() {
  if (!hasAccepted_) endInvitation();
  viewManager->CloseView<CheckRankInfoPanel>();
}

/// The player or the server has answered. That says nothing about another link that has come meanwhile, nor
/// does a code that was typed in.
void FriendController::endInvitation() {
  auto links = linkService();
  // With AB12 waiting from a link and XY99 typed in, an answer about XY99 leaves AB12 in place.
  if (links && links->invitedCode == invitedCode) links->ForgetInvitedCode();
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
  // Kept beyond this call: RequestBindInviteCode sends it when the player confirms the card.
  invitedCode = trimmed(code);
  friendModel->CallFindInviteCodePlayer(
      ownId(), invitedCode, {this, &FriendController::ResponseFindInviteCodePlayer});
}

void FriendController::ResponseFindInviteCodePlayer(bool, const Card& card) {
  // Each new card starts undecided. A yes left over from an earlier one would keep leaveInviter
  // from dropping this invitation.
  hasAccepted_ = false;
  showCard(card, UIPlayerInfoType::InvitedFriend);
}

// Binds by invitedCode, the code of the last lookup, and not by anything on the card.
void FriendController::RequestBindInviteCode(const Card&) {
  if (invitedCode == friendModel->InviteCode) return ShowPopupMsg("UI_FRIEND_INVITE_INFO10");
  // Set before the call, so that closing the card while the answer is pending doesn't drop the
  // link.
  hasAccepted_ = true;
  friendModel->CallBindInviteCodePlayer(
      ownId(), invitedCode, {this, &FriendController::ResponseBindInviteCode});
}

void FriendController::ResponseBindInviteCode(bool ok) {
  constexpr int byCode = 1, bound = 3;  // as the tracking counts
  if (!ok) {
    endInvitation();
    return ShowPopupMsg(ToLang("UI_FRIEND_INVITE_INFO5"));
  }
  logInfo(bindSuccess);
  // Unlike after a refusal, any waiting link goes, whatever its code: no second inviter is
  // possible.
  if (auto links = linkService()) links->ForgetInvitedCode();
  Ask::Tell("Your gifts are waiting in the post office.");
  // Looked up before the card is closed, because the inviter's id is read from it. If the player
  // has closed it already, the id stays empty.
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
  // The home screen need not be open when the answer comes.
  if (auto home = viewManager->FindView<IHomePanel>()) home->SetGameAccount(accountModel->GameAccount);
}

}  // namespace Kiv::Controllers
