/*
 * Runs the settings panel and the popups that open from it. Each view is requested from the view
 * manager, and its onStart handler connects the view's events to methods here once it is shown.
 * Changes of name and icon and gift codes are first checked locally, then sent as notifications.
 * Answers to name changes and codes arrive through the handlers added in OnRegister, while
 * language, social binding and logout go through their own helpers. Views may be closed by the
 * time an answer comes, so the panel is looked up anew each time.
 */
#include "features/settings/GameSettingContronller.h"

#include "core/ConfigConstants.h"
#include "core/StartupLanguageInit.h"
#include "engine/app/device.h"
#include "features/services/shared/SocialBinding.h"
#include "features/services/shared/ThirdSDK.h"
#include "features/settings/SettingPanel.h"
#include "features/settings/shared/PlayerIconPanel.h"
#include "features/shop/shared/OpenShop.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/scenes/SceneAttribute.h"
#include "framework/StoredIds.h"
#include "ui/dialogs/SettingRenamePopUp.h"
#include "ui/dialogs/SmallPopups.h"

namespace Kiv::Controllers {

using namespace GameNotifyIds;
using Self = GameSettingContronller;

namespace {

constexpr const char* giftCodeActivity = "5";
constexpr int enteredByLogout = 2;  // SlashScene::EnterStatus

}  // namespace

void GameSettingContronller::OnRegister() {
  // The models are fetched before the handlers are added, since handlers such as OnAuthTypeChanged
  // use them without a check.
  accountModel = mvc->Find<AccountModel>();
  checkInModel = mvc->Find<CheckInModel>();
  notifier->AddNotify(SHOW_SETTING, {this, &Self::ShowSetting})
      .AddNotify(ACCOUNT_AUTH_TYPE_CHANGED, {this, &Self::OnAuthTypeChanged})
      .AddNotify(RELY_CLAIM_REDEMPTION_CODE, {this, &Self::OnCodeRedeemed})
      .AddNotify(S2C_ACCOUNT_RENAME, {this, &Self::OnRenamed})
      .AddNotify(S2C_ACCOUNT_CHANGEICON, {this, &Self::RefreshSetting});
}

void GameSettingContronller::ShowSetting() {
  viewManager->ShowOnce<SettingPanel>()->onStart = {this, &Self::OnSettingShown};
}

void GameSettingContronller::OnSettingShown(SettingPanel& panel) {
  panel.OnCloseClickHandler = {this, &Self::OnPopUpClose};
  panel.OnRename = {this, &Self::OnRename};
  panel.OnChangeLanguage = {this, &Self::OnChangeLanguage};
  panel.OnEditPlayerIcon = {this, &Self::OnEditPlayerIcon};
  panel.OnFacebookConnect = {this, &Self::OnFacebookConnect};
  panel.OnLogout = {this, &Self::OnLogout};
  panel.OnRedemptionCode = {this, &Self::OnRedemptionCode};
  panel.ShowComminuty = {this, &Self::ShowComminuty};
  panel.OnCopyAccountId = {this, &Self::OnCopyAccountId};
  panel.GotoVip = {this, &Self::GotoVip};
  // The panel starts with the current state; later changes reach it through OnAuthTypeChanged.
  panel.SetFacebookStatus(accountModel->authType == AuthType::Facebook);
}

void GameSettingContronller::OnAuthTypeChanged() {
  if (auto panel = viewManager->FindView<SettingPanel>())
    panel->SetFacebookStatus(accountModel->authType == AuthType::Facebook);
}

void GameSettingContronller::RefreshSetting() {
  if (auto panel = viewManager->FindView<SettingPanel>()) panel->Refresh();
}

// The player's card

void GameSettingContronller::OnRename() {
  auto request = viewManager->ShowOnce<SettingRenamePopUp>();
  // The popup gets the present name as its data.
  request->data = accountModel->GameAccount->name;
  request->onStart = {this, &Self::OnRenameShown};
}

void GameSettingContronller::OnRenameShown(SettingRenamePopUp& popUp) {
  // Remembered so that OnRenamed can close this very popup when the server has answered. It is
  // locked before use, as the player may have closed it meanwhile.
  renamePopUp = &popUp;
  popUp.OnEnterName = {this, &Self::OnEnterName};
  popUp.OnCloseClickHandler = {this, &Self::OnPopUpClose};
  popUp.IsAccountChange = true;
}

void GameSettingContronller::OnEnterName(const std::string& name) {
  // A refused name leaves the popup open for another try.
  if (std::string refusal = refusalOfName(name); !refusal.empty()) return Ask::Tell(refusal);
  notifier->SendNotify(C2S_ACCOUNT_RENAME, name);
}

// Gives the text key of the first reason against the name, or an empty string when it may be sent.
// The order matters: a blank or unchanged name is reported before the daily limit, and the price
// comes last.
std::string GameSettingContronller::refusalOfName(const std::string& name) const {
  const DAOGameAccount& account = *accountModel->GameAccount;
  if (trimmed(name).empty()) return "UI_RENAME_NAMEISEMPTY";
  if (name == account.name) return "UI_RENAME_NAMENOCHANGE";
  // One rename a day: a count of 1 already refuses. Missing day flags count as no rename today.
  if (account.dayFlags && account.dayFlags->dayRenameCount > 0) return "UI_RENAME_COUNT_LIMIT";
  // The first rename is free. With a price of 100, a player who has renamed before is refused at
  // 99 gems and accepted at 100, while one with a count of 0 passes with no gems at all.
  bool costs = account.flags && account.flags->renameCount > 0;
  int price = GameConfigMgr::Instance()->GlobalParam(ConfigConstants::ACCOUNT_RENAME_PAY);
  return costs && account.gem < price ? "UI_RENAME_LACK_GEM" : "";
}

void GameSettingContronller::OnRenamed() {
  // The member is emptied in the same step, so a later answer cannot close a popup that is already
  // gone.
  viewManager->CloseView(std::exchange(renamePopUp, {}).lock());
  RefreshSetting();
  Ask::Tell("UI_RENAME_SUCCESS");
}

void GameSettingContronller::OnEditPlayerIcon() {
  const DAOGameAccount& account = *accountModel->GameAccount;
  // The picker opens with the icon and border that the account has now.
  auto request = viewManager->ShowOnce<PlayerIconPanel>(
      PlayerIconPanelData::Of(IconType::PlayIcon, account.icon, account.border));
  request->onStart = {this, &Self::OnPickerShown};
}

void GameSettingContronller::OnPickerShown(PlayerIconPanel& picker) {
  picker.OnCloseClickHandler = {this, &Self::OnPopUpClose};
  picker.OnOk = {this, &Self::OnIconPicked};
}

void GameSettingContronller::OnIconPicked(int avatar, int frame) {
  auto picked = PlayerIconPanelData::Of(IconType::PlayIcon, avatar, frame);
  // The choice is checked against the player's VIP state before anything is sent. On a refusal the
  // picker stays open with its message.
  std::string refusal = picked->Refusal(avatar, frame, accountModel->IsVip());
  if (!refusal.empty()) return Ask::Tell(refusal);
  notifier->SendNotify(C2S_ACCOUNT_CHANGEICON, picked->selectIcon);
  viewManager->CloseView<PlayerIconPanel>();
}

void GameSettingContronller::OnCopyAccountId() {
  // The id goes to the clipboard in lower case, whatever its case in the account.
  device().setClipboard(lowerCase(accountModel->GameAccount->idCode));
  Ask::Tell("TEXT_SETTINGS_COPY");
}

void GameSettingContronller::GotoVip() { OpenShop(ShopTypeNew::SHOP_VIP); }

// The account's page

void GameSettingContronller::OnRedemptionCode() {
  viewManager->ShowOnce<RedemptionCodePopup>()->onStart = {this, &Self::OnRedemptionShown};
}

void GameSettingContronller::OnRedemptionShown(RedemptionCodePopup& popUp) {
  popUp.OnConfirm = {this, &Self::OnEnterCode};
}

void GameSettingContronller::OnEnterCode(const std::string& code) {
  // A code is claimed against an activity, whose id goes along with the request. Without that
  // activity nothing is sent.
  auto activity = checkInModel->FindActivityOfTag(giftCodeActivity);
  if (!activity) return Ask::Tell("error_407");
  // Spaces around the code, as pasting often brings them, are cut off.
  notifier->SendNotify(REQUEST_CLAIM_REDEMPTION_CODE, std::string(trimmed(code)), activity->id);
}

void GameSettingContronller::OnCodeRedeemed(NotifyArg& arg) {
  viewManager->CloseView<RedemptionCodePopup>();
  // The payload is turned into JSON and read back as a typed record. From here on each lookup may
  // come up empty, and then just the reward display is skipped.
  auto record = read<Ref<DAOActivity>>(toJson(arg.Params));
  auto activity = record ? checkInModel->FindActivity(record->activityId) : nullptr;
  // Only the first reward is shown, and only if the config knows its bundle.
  if (activity && !activity->rewards.empty())
    if (auto bundle = GameConfigMgr::Instance()->FindConfigBundle(activity->rewards[0]->rewardId))
      CommRewardShowcase::Show(bundle);
  // Sent whether or not a reward could be shown, so listeners learn of every redeemed code.
  notifier->SendNotify(UPDATE_REDEMPTION_CODE);
}

void GameSettingContronller::OnFacebookConnect() {
  // The refresh runs only after a completed binding; breaking off the sign-in leaves the panel as
  // it is.
  SocialBinding::Bind(accountModel, {this, &Self::RefreshSetting});
}

void GameSettingContronller::ShowComminuty() { viewManager->ShowOnce<SettingComminutyPopup>(); }

// The page of options

void GameSettingContronller::OnChangeLanguage(int index) {
  auto languages = LanguageMgr::Instance();
  // The index must be a position in supportedLanguage, so the panel has to offer the languages in
  // that same order.
  SystemLanguage chosen = languages->supportedLanguage[index];
  if (chosen == languages->currenLang()) return;
  // Nothing changes until the player confirms. Choose then gets two ways on: home is entered anew
  // when it works, and onNoTexts runs when the texts cannot be had.
  Action<> change{
      this, [this, chosen] {
        Startup::LanguageLoader::Instance()->Choose(
            chosen, {this, &Self::EnterHomeAnew}, {this, &Self::onNoTexts});
      }};
  // RefreshSetting is handed over as the second action, so that the panel can show the language
  // still in force.
  Ask::Confirm("SWITCH_LANGUAGE_WARRING", change, {this, &Self::RefreshSetting}, "OK", "CANCEL");
}

void GameSettingContronller::onNoTexts() {
  // The panel is redrawn first, since the language the player picked did not take effect.
  RefreshSetting();
  Ask::Tell("net_error_200");
}

/// What shows already keeps its texts.
void GameSettingContronller::EnterHomeAnew() { ChangeScene(SceneOf(SceneRole::Home)); }

void GameSettingContronller::OnLogout() { Ask::Confirm("TEXT_LOGOUT_CONFIRM", {this, &Self::Logout}); }

void GameSettingContronller::Logout() {
  auto social = NSThirdSDK::ThirdSDK::Instance()->GetReadySDK<NSThirdSDK::IAuth>();
  // Done while authType still tells how the player signed in. FacebookSDK then drops his token and
  // friends, so the next player on this device does not inherit them.
  if (accountModel->authType == AuthType::Facebook && social && social->hasLogin()) social->Logout();

  accountModel->ClearPlayerStorage();
  if (accountModel->isGuest()) {  // the id is all that leads him back to his account
    // Written after ClearPlayerStorage, so that the clearing cannot take it away again, and saved
    // at once, before the scene changes.
    preferences().set(StoredIds::account, accountModel->uuid);
    preferences().save();
  }
  // The status tells the login scene that it was entered by a logout.
  ChangeScene(SceneOf(SceneRole::Login), enteredByLogout);
  // The request comes last, so the way to the login scene does not wait for the server.
  accountModel->RequestLogout();
}

}  // namespace Kiv::Controllers
