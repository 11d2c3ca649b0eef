#pragma once
#include "config/Items.h"
#include "features/friends/FriendBindings.h"
#include "net/records/Account.h"
#include "ui/widgets/Pulse.h"

namespace Kiv::UI {

/// A player who came by the own invitation, and the rewards that his levels bring. His record is the data.
class InviteFriendItem : public Shows<Ref<DAOFriendBind>, UI::View::UIInviteFriendItem> {
 public:
  /// With a friend's account id: the preference that says that he was poked.
  static constexpr const char* POKE_RECORD = "FRIENDPOKERECORD";

  Action<const std::string&, int> OnGetReward;  ///< account id, id of the reward
  Action<const std::string&, const Ref<InviteFriendItem>&> OnPoke;
  Ref<DAOFriendBind> friendBind;

  void OnInitialize() override;
  void UpdateItem();
  void Poke() { OnPoke(friendBind->accountId, Ref(this)); }
  void GetReward(const Ref<Node>& press);

  static int GetIcon(const ConfigBindInfoReward& reward);
  /// Each reward has an equal share of the bar.
  static float GetFillVal(int level);

 private:
  List<Ref<Image>> RewardGroup;
  List<Ref<ConfigBindInfoReward>> rewards;
  List<Ref<Component>> anims;
};

/// The gems that the purchases of invited friends have brought.
class InviteFriendGem : public UI::View::UIInviteFriendGem {
 public:
  Action<> OnGetGem, OnGemInfo;

  void OnInitialize() override;
  /// `last` of the `total` can be had today.
  void UpdateSimple(int last, int total);
};

/// The third tab: the own invitation code, and what it has earned.
class InviteFriendPanel : public UI::View::UIInviteFriendPanel {
 public:
  static constexpr float DISTANCE = 20;  ///< between a tip and what it explains

  Action<const std::string&, int> OnGetReward;
  Action<const std::string&, const Ref<InviteFriendItem>&> OnPoke;
  Action<const std::string&> OnCopyCode;
  Action<> OnGetGem, OnShareLink;
  Cells<InviteFriendItem> items;
  Ref<InviteFriendGem> friendGem;

  void OnInitialize() override;
  void OnUpdate() override;
  void UpdateInviteCode(const std::string& code);
  void UpdateBindReward(const Ref<DAOAccountBind>& bind);
  void CopyCode() { OnCopyCode(code); }
  void ShareLink() { OnShareLink(); }

  void OnShowTip1() { ShopTips(BtnInfoTop, "UI_FRIEND_INVITE_INFO6"); }
  void OnShowTip2() { ShopTips(friendGem->BtnGemInfo, "UI_FRIEND_INVITE_INFO7"); }
  void OnShowTip3() { ShopTips(BtnCodeInfo, "UI_FRIEND_INVITE_INFO8"); }
  void ShopTips(const Ref<Image>& anchor, const std::string& key);
  void OnHidePopup();

 private:
  std::string code;
  Ref<Image> explained_;  // by the tip that shows
};

/// Where a new player enters the code of whoever invited him.
class InvitedFriendRewardPanel : public UI::View::UIInvitedFriendRewardPanel {
 public:
  Action<const std::string&> OnFindInviteCode;

  void OnInitialize() override;
  void OnShown() override { CodeInputField->focus(); }
  void FindInviteCode();
  void Close() { viewManager()->CloseView(*this); }

  // For scripts
  void UpdateReward() {}
};

}  // namespace Kiv::UI
