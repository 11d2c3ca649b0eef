/*
 * Declares the controller between the friends' views and FriendModel. Views report what the player
 * does through callbacks; a Request method passes that to the model, and the matching Response
 * method hands the answer to the view. Answers come later than the calls, and by then a view may
 * be gone, so the panel members have to be tested. pullState decides whether the server is polled,
 * and partner_ whether a chat gets messages.
 */
#pragma once
#include "features/arena/shared/CheckRankInfoPanel.h"
#include "features/friends/FindFriendPanel.h"
#include "features/friends/FriendChatPanel.h"
#include "features/friends/FriendListPanel.h"
#include "features/friends/FriendModel.h"
#include "features/friends/FriendPanel.h"
#include "features/friends/InviteFriendPanel.h"
#include "framework/LumoTimer.h"
#include "ui/widgets/TabPanels.h"

namespace Kiv::Controllers {

// The values are the indices of the toggles, so a new tab needs the same place here and in the
// layout. NONE is -1 to match no toggle.
enum class FriendPanelType : int { NONE = -1, FRIEND_LIST = 0, FIND_FRIEND = 1, INVITE_FRIEND = 2 };

/// Runs the friends' screen with its tabs and the chat. While it is open, the server is asked every five
/// seconds for new messages and requests.
class FriendController : public MVCController {
 public:
  using Card = Ref<CheckRankingData>;

  // The screen
  void ShowFriend();
  void ShowTogglePanel(int index);
  void OnCloseClick();
  void TickChatMsgs();

  // The list
  void RequestFriendList() { friendModel->CallFriendList(); }
  // Runs on the server's notice and after the player has ended a friendship himself.
  void OnFriendListChanged();
  void RequestLookPlayer(const std::string& idCode);
  void ResponseLookPlayer(bool found, const Card& card);
  void RequestDeleteFriend(const std::string& targetId);
  void ReponseDeleteFriend();
  void OnSpar(const Card& card);

  // New friends
  void RequestFindPlayer(const std::string& idCode);
  void ResponseFindPlayer(bool found, const Card& card);
  void RequestAddFriend(const std::string& accountId);
  void OnAddFacebookFriend(const Ref<DAOFriend>& player) { askForFriendship(player->accountId); }
  void RequestFriendApply();
  void ResponseFriendApply(const JsonValue& data);
  void SetFriendRedDot(NotifyArg& arg);
  void OnAcceptFriend(const std::string& targetId) { RequestAcceptFriend(targetId, true); }
  void OnRefuseFriend(const std::string& targetId) { RequestAcceptFriend(targetId, false); }
  void RequestAcceptFriend(const std::string& targetId, bool accept);

  // Chat
  void OpenFriendChatPanel(const Ref<DAOFriend>& partner);
  void RequestSendMsg(const std::string& sender, const std::string& receiver, const std::string& text);
  void ReSendMsg(const Ref<DAOChatMsg>& msg);
  // Redraws in full, since a message sent again changes its status but not the number of messages.
  void ResponseSendMsg() { showChat(true); }
  void RequestReceiveMsg();
  // A poll that brought nothing leaves the bubbles and the scroll position alone.
  void ResponseReceiveMsg() { showChat(false); }

  // Inviting
  void RequestInviteCode();
  void ResponseInviteCode();
  void OnCopyCode(const std::string& code);
  void OnShareLink();
  void RequestAccountBindInfo();
  void ResponseAccountBindInfo(const JsonValue& data);
  void RequestGetBindReward(const std::string& targetId, int rewardId);
  void ResponseGetBindReward(const JsonValue& data);
  void RequestGetBindGem();
  void ResponseGetBindGem(const JsonValue& data);
  void RequestBindPoke(const std::string& targetId, const Ref<InviteFriendItem>& item);

  // Being invited
  void ShowFindInviteCodePlayer();
  void RequestFindInviteCodePlayer(const std::string& code);
  void ResponseFindInviteCodePlayer(bool found, const Card& card);
  void RequestBindInviteCode(const Card& card);
  void ResponseBindInviteCode(bool ok);
  void RequestRecommendInfo();
  void ResponseRecommendInfo();

  // For scripts
  /// For scripts that fetch the list themselves.
  void ResponseFriendList(const JsonValue& data);

 protected:
  void OnRegister() override;
  void OnRemove() override;

 private:
  // Usable only once OnRegister has found accountModel. Read afresh on every call, so a changed
  // account is followed.
  const std::string& ownId() const { return accountModel->GameAccount->accountId; }
  bool isOwnIdCode(std::string_view code) const;
  void OnFriendPanelShown(FriendPanel& panel);
  void wireList(FriendListPanel& view);
  void wireSearch(FindFriendPanel& view);
  void enterSearch();
  void wireInvitations(InviteFriendPanel& view);
  void enterInvitations();
  void leaveWhoHasLeft();
  void showCard(const Card& card, UIPlayerInfoType type);
  void wireCard(CheckRankInfoPanel& view, UIPlayerInfoType type);
  void askForFriendship(const std::string& accountId);
  void wireChat(FriendChatPanel& view);
  void enterChat();
  void hideChat();
  void showChat(bool refresh);
  void tick();
  void meetInviter();
  void lookUpInviter();
  void showInviter(bool found, const Card& card);
  void onInviterLookedUp(RequestEnd end);
  void leaveInviter();
  void endInvitation();
  void onPoked(const std::string& targetId, const Ref<InviteFriendItem>& item);

  Ref<FriendModel> friendModel;
  Ref<AccountModel> accountModel;
  Ref<LumoTimer> timer;
  // True from ShowFriend until OnCloseClick, thus also while the panel is loading.
  bool pullState = false;
  // Back to NONE on closing, so that the next opening counts as a change of tab.
  FriendPanelType crtType = FriendPanelType::NONE;
  // Comes from a link or from the input field, and is the code that RequestBindInviteCode sends.
  std::string invitedCode;    // that was looked up last
  // Keeps meetInviter from asking on every tick. Not stored, so a link that is still open is asked
  // about again after a restart.
  std::string linkCode_;      // of the link about which the player has been asked
  bool hasAccepted_ = false;  // the invitation on the card
  Ref<DAOFriend> partner_;    // whose chat is wanted; none while it is hidden

  // Set once the panel has loaded; empty again after OnCloseClick.
  Ref<FriendPanel> friendPanel;
  Ref<TabPanels> tabs_;
  // Weak, so the controller doesn't keep a tab's panel alive. Each stays empty until its tab has
  // first been opened.
  Weak<FriendListPanel> friendListPanel;
  Weak<FindFriendPanel> findFriendPanel;
  Weak<InviteFriendPanel> inviteFriendPanel;
  // Kept while hidden and used again for the next friend; given up only when the screen closes.
  Ref<FriendChatPanel> friendChatPanel;
};

}  // namespace Kiv::Controllers
