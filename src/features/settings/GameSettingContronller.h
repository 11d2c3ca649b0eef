#pragma once
#include "core/AccountModel.h"
#include "features/activities/CheckInModel.h"
#include "framework/mvc/MVCComponents.h"

namespace Kiv::UI {
class PlayerIconPanel;
class RedemptionCodePopup;
class SettingPanel;
class SettingRenamePopUp;
}  // namespace Kiv::UI

namespace Kiv::Controllers {

/// Opens the settings, checks what the player enters there and passes it on to the account.
class GameSettingContronller : public MVCController {
 protected:
  void OnRegister() override;

 private:
  void ShowSetting();
  void OnSettingShown(SettingPanel& panel);
  void OnAuthTypeChanged();
  void RefreshSetting();
  void onNoTexts();

  void OnRename();
  void OnRenameShown(SettingRenamePopUp& popUp);
  void OnEnterName(const std::string& name);
  void OnRenamed();
  void OnEditPlayerIcon();
  void OnPickerShown(PlayerIconPanel& picker);
  void OnIconPicked(int avatar, int frame);
  void OnCopyAccountId();
  void GotoVip();

  void OnRedemptionCode();
  void OnRedemptionShown(RedemptionCodePopup& popUp);
  void OnEnterCode(const std::string& code);
  void OnCodeRedeemed(NotifyArg& arg);
  void OnFacebookConnect();
  void ShowComminuty();

  void OnChangeLanguage(int index);
  void OnLogout();
  void EnterHomeAnew();
  void Logout();

  /// The text that says why the player may not take this name; empty when he may.
  std::string refusalOfName(const std::string& name) const;

  Ref<AccountModel> accountModel;
  Ref<CheckInModel> checkInModel;
  Weak<SettingRenamePopUp> renamePopUp;  // heroes are renamed with others of its class
};

}  // namespace Kiv::Controllers
