#pragma once
#include "features/settings/SettingBindings.h"

namespace Kiv::UI {

/// The player's card, with a page for his account and one for sound and language.
class SettingPanel : public UI::View::UISettingPanel {
 public:
  Action<> OnRename, OnEditPlayerIcon, OnCopyAccountId, GotoVip;
  Action<> OnFacebookConnect, OnRedemptionCode, ShowComminuty, OnLogout;
  Action<int> OnChangeLanguage;  ///< the place among the supported languages

  void OnInitialize() override;
  void Refresh() override;
  void OnUpdate() override;

  // For layouts and scripts
  void SetFacebookStatus(bool /*isConnected*/) {}
  void OnRenameClick() { OnRename(); }
  void OnFacebookConnectClick() { OnFacebookConnect(); }

  // For scripts
  void OnFacebookDisconnectClick() {}
  void OnNotification(UIToggle& toggle, bool isSelected);

 private:
  void showPage(const Ref<UIToggle>& tab, int index);
  void showCard(const DAOGameAccount& account);
  void showLanguages();
  void showBinding(bool isBound);
  void switchSounds(UIToggle& toggle, bool on);
  void switchMusic(UIToggle& toggle, bool on);

  Ref<AccountModel> accountModel;
  Ref<ToggleMgr> toggleMgr;
};

/// Leads to the game's pages at other places.
class SettingComminutyPopup : public UI::View::UISettingComminutyPopup {
 public:
  void OnInitialize() override;
};

/// A language in a list, for scripts that want one instead of the drop-down.
class SettingLanguageItem : public ::UI::Template::UILanguageItem {
 public:
  void OnInitialize() override;
  void SetData(Value data) override;
  void SetActive(bool) override {}
};

}  // namespace Kiv::UI
