#pragma once
#include "core/AccountModel.h"
#include "features/home/HomeBindings.h"
#include "features/home/shared/IHomePanel.h"

namespace Kiv::UI {

/// The header of the home screen: who plays, what he has, and when the next energy comes.
class HomePanel : public UI::View::UIHomePanel, public IHomePanel {
 public:
  static constexpr float RES_PANEL_CLOSE_PANEL = 90, RES_PANEL_EXPAND_PANEL = 140;

  Action<> OnGotoGemShop, OnGotoCoinShop, OnGotoEnergyShop, OnGotoSetting, OnGotoRename, OnFaceBook;
  Action<> OnCompleteTimer;  ///< energy should have come by now

  // An invitation that can be answered until then
  bool showInvitedTime = false;
  DateTime invitedFinishTime;

  void SetGameAccount(const Ref<DAOGameAccount>& account) override;
  void SetOpenTimer(bool on);
  void UpdatePlayerHud(const Ref<DAOGameAccount>& account);
  static std::string unitFormat(int number) { return format("{0:D2}", number); }

  void OnInitialize() override;
  void OnDeactivate() override { DisableUpdateHook(); }
  void RefreshView() override;
  void OnUpdate() override { UpdateTimeText(); }

 private:
  void OnFriendClick();
  void OnFindInviteCodeClick();
  void InitIsOpenTimer();
  void ResetResPanel();
  void OnExpandBtnClick();
  void onFolded(bool isOpen);
  void showResources(bool show);
  void UpdateTimeText();
  void countInvitation();
  void countEnergy();

  Ref<DAOGameAccount> gameAccount;
  Ref<AccountModel> accountModel;
  int relyTime = 0;  // seconds for one energy
  int shownSeconds_ = -1;
  int64_t shownInvitation_ = -1;  // seconds
  double askAgainAt_ = 0;
  bool isResPanelExpand = false, isOpenTimer = false;
};

}  // namespace Kiv::UI
