#pragma once
#include "features/friends/FriendBindings.h"

namespace Kiv::UI {

/// The frame of the friends' screen, with its three tabs.
class FriendPanel : public UI::View::UIFriendPanel {
 public:
  Action<> OnCloseClick;
  Action<int> OnToggleChange;

  void OnInitialize() override;
  void SelectDefaultToggle(int index) { tabToggleMgr->Active(ToggleGroup[index]); }
  /// On the tab of the requests.
  void SetRedDot(bool flag) { tabToggleMgr->SetRedDot(1, flag); }

 private:
  Ref<ToggleMgr> tabToggleMgr;
};

}  // namespace Kiv::UI
