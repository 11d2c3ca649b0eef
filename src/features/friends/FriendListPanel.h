#pragma once
#include "features/friends/FriendBindings.h"
#include "net/records/Friends.h"

namespace Kiv::Game::Platform {

/// For scripts.
struct SocialUserInfo : Object {
  std::string id, name, picture;
};

}  // namespace Kiv::Game::Platform

namespace Kiv::UI {

/// A row of the list. A tap on it opens the chat; one on the face shows the friend's card too.
class FriendItem : public UI::View::UIFriendItem {
 public:
  Action<const Ref<DAOFriend>&> OnChat, OnLook;
  Ref<DAOFriend> friend_;

  void OnInitialize() override;
  void SetData(Value value) override;
  void SetActive(bool flag) override { Bg->ChangeClipByIndex(flag ? 1 : 0); }
  void RefreshView() override;
  void UpdateChatCount();

 private:
  void chat();
  void look();
};

/// The first tab: all friends.
class FriendListPanel : public UI::View::UIFriendListPanel {
 public:
  Action<const Ref<DAOFriend>&> OnChat, onAddFacebookFriend;
  Action<const std::string&> OnLook;  ///< with the id code
  Ref<DAOFriend> currentFriend;

  void OnInitialize() override;
  void SetFriendList(const List<Ref<DAOFriend>>& friends);
  /// Marks the row of whom the player talks to.
  void ShowChosen(const std::string& accountId);
  void UpdateChatCount();

  // For scripts
  void SetFacebookFriendList(const List<Ref<DAOFriend>>& friends) { ItemScroller->Fill(friends); }

 private:
  void wireRow(IUIScrollItem& cell);
  void select(const Ref<DAOFriend>& chosen);
};

}  // namespace Kiv::UI
