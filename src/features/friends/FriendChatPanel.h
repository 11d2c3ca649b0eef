#pragma once
#include "features/friends/ChatFile.h"
#include "features/friends/ChatItems.h"

namespace Kiv::UI {

/// The conversation with one friend. It marks what it is given as read. Of a long one only the last messages
/// have bubbles at first; earlier ones get theirs when the player scrolls up to them.
class FriendChatPanel : public UI::View::UIFriendChatPanel {
 public:
  static constexpr int PAGE = 40;  ///< messages

  Action<const std::string&, const std::string&, const std::string&> OnSend;  ///< sender, receiver, text
  Action<const Ref<DAOChatMsg>&> OnResend;
  Action<const std::string&> OnLook;  ///< the friend's id code
  std::string AccountId, iconId;      ///< the player's own
  Ref<DAOFriend> Friend;

  // What shows now, from the top
  List<Ref<LeftChatItem>> leftItems;
  List<Ref<RightChatItem>> rightItems;
  List<Ref<Text>> timeItems;

  void OnInitialize() override;
  void RefreshView() override;

  void SendMsg();
  void ReSendMsg(const Ref<DAOChatMsg>& msg) { OnResend(msg); }
  /// Without `refresh` only when the number of messages has changed.
  void UpdateChat(const ChatHistory& list, bool refresh);
  void UpdateChatReal(const ChatHistory& list);
  std::string GetTimeStr(DateTime time) const;

 private:
  void sendAndGoOn();
  void findPauses();
  void clear();
  void drawEarlier();
  void addTime(DateTime time);
  void addLeft(const Ref<DAOChatMsg>& message);
  void addRight(const Ref<DAOChatMsg>& message);
  void showEarlier();

  ChatHistory messages_;
  std::vector<bool> isAfterPause_;  // by message
  int64_t lastTime_ = 0;            // above the last of them
  int firstShown_ = 0;
  List<Ref<LeftChatItem>> leftItemQueue;
  List<Ref<RightChatItem>> rightItemQueue;
  List<Ref<Text>> timeQueue;
  Ref<Node> errObj;
  Ref<engine::ScrollView> scroll;
  DateTime dateNow;
};

}  // namespace Kiv::UI
