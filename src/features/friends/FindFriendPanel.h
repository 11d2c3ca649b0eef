#pragma once
#include "features/friends/FriendBindings.h"
#include "net/records/Friends.h"

namespace Kiv::UI {

/// Somebody who asks to be a friend.
class FriendAcceptItem : public UI::View::UIFriendAcceptItem {
 public:
  static constexpr std::array femaleIcons{2, 8, 9, 10, 11, 12};

  Action<const std::string&> OnAccept, OnRefuse;  ///< with his account id
  Ref<DAOFriendApply> apply;

  /// "3 minutes ago", from milliseconds.
  static std::string AgeText(int64_t age);

  void OnInitialize() override;
  void SetData(Value value) override;
  void SetActive(bool) override {}
  void RefreshView() override;
};

/// The second tab: the search by id code, and the requests of others.
class FindFriendPanel : public UI::View::UIFindFriendPanel {
 public:
  Action<const std::string&> OnFindPlayer;        ///< with what was typed
  Action<const std::string&> OnAccept, OnRefuse;  ///< with the account id

  void OnInitialize() override;
  void SetOtherInfo(const std::string& idCode, int count);
  /// Does nothing while the tab is hidden. The same players as before leave the list where it stands.
  void SetAcceptScroll(const List<Ref<DAOFriendApply>>& requests);

 private:
  void wireRow(IUIScrollItem& cell);
};

}  // namespace Kiv::UI
