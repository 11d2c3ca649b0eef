// no patch points
#include "startup/login/ServerListController.h"
#ifdef SELECT_SERVER

#include "core/AccountModel.h"
#include "engine/app/device.h"
#include "engine/data.h"
#include "framework/GameSetting.h"
#include "framework/messages/GameNotifyIds.h"
#include "startup/launch/WebConfig.h"
#include "ui/widgets/UIImageClip.h"

namespace {

constexpr const char* storedAccount = "wex.guest.account.id";
constexpr const char* storedDevice = "wex.deviceId";

std::string tidy(const std::string& id) { return engine::lowerCase(engine::trimmed(id)); }

}  // namespace

namespace Kiv::UI {

void ServerListPanel::OnInitialize() {
  BtnCopyDeviceID->clicked.set({this, [this] { onCopyDeviceID(fakeDeviceId); }});
  BtnApplyDeviceID->clicked.set({this, [this] { onApplyDeviceID(InputDeviceID->text()); }});
  BtnCopyUUID->clicked.set({this, [this] { onCopyUUID(uuid); }});
  BtnApplyUUID->clicked.set({this, [this] { onApplyUUID(InputUUID->text()); }});
}

void ServerListPanel::Refresh() {
  fakeDeviceId = preferences().text(storedDevice, device().installId());
  uuid = preferences().text(storedAccount);
  InputDeviceID->hint()->setText(fakeDeviceId);
  InputUUID->hint()->setText(uuid);
  auto newAccount = ServerContainerPanel->child(0), server = ServerContainerPanel->child(1);
  newAccount->componentBelow<Text>()->setText("New Account");
  if (auto clip = newAccount->componentBelow<UIImageClip>()) clip->ChangeClipByIndex(2);
  clicks(newAccount).clicked.set({this, [this] { onNewAccount(); }});
  clicks(server).clicked.set({this, [this] { onEnvSelected(); }});
  rebuildNow(Rect::of(*ServerContainerPanel));
}

}  // namespace Kiv::UI

namespace Kiv::Controllers {

void ServerListController::OnRegister() {
  notifier->AddNotify(GameNotifyIds::APP_CONFIG_LOAD_SUCCESS, {this, &ServerListController::OnConfigLoaded});
}

void ServerListController::OnConfigLoaded() {
  if (!GameSettingInstance::SelectServerManually) return;
  if (App::WebConfig::Instance()->ServerListData.empty()) return logError("[Server List] Server list empty!");
  viewManager->ShowView<ServerListPanel>()->onStart = {
      this, [this](ServerListPanel& panel) {
        panel.onNewAccount = {this, &ServerListController::NewAccount};
        panel.onEnvSelected = {
            this, [this] {
              notifier->SendNotify(GameNotifyIds::APP_SERVER_SELECTED);
              viewManager->CloseView<ServerListPanel>();
            }};
        panel.onCopyDeviceID = panel.onCopyUUID = [](const std::string& id) {
          device().setClipboard(tidy(id));
        };
        panel.onApplyDeviceID = [](const std::string& id) {
          if (tidy(id).empty()) return;
          preferences().set(storedAccount, "");
          preferences().set(storedDevice, tidy(id));
          preferences().save();
        };
        panel.onApplyUUID = [](const std::string& id) {
          if (tidy(id).empty()) return;
          preferences().set(storedAccount, tidy(id));
          preferences().save();
        };
      }};
}

void ServerListController::NewAccount() {
  auto account = mvc->Find<AccountModel>();
  account->ClearAccount();
  preferences().save();
  std::string id;  // 8-4-4-4-12
  for (int length : {8, 4, 4, 4, 12}) {
    if (!id.empty()) id += '-';
    for (int i = 0; i < length; ++i) id += "0123456789abcdef"[randomInt(0, 16)];
  }
  account->ResetDeviceId(id);
  if (auto panel = viewManager->FindView<ServerListPanel>()) panel->Refresh();
}

}  // namespace Kiv::Controllers
#endif
