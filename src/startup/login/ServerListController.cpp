#include "startup/login/ServerListController.h"
#ifdef SELECT_SERVER

#include "core/AccountModel.h"
#include "engine/app/device.h"
#include "engine/data.h"
#include "framework/GameSetting.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/StoredIds.h"
#include "startup/login/SlashModel.h"
#include "ui/widgets/OnTap.h"
#include "ui/widgets/UIImageClip.h"

namespace {

std::string tidy(const std::string& id) { return engine::lowerCase(engine::trimmed(id)); }

}  // namespace

namespace Kiv::UI {

void ServerListPanel::OnInitialize() {
  OnTap(BtnCopyDeviceID, {this, [this] { onCopyDeviceID(fakeDeviceId); }});
  OnTap(BtnApplyDeviceID, {this, [this] { onApplyDeviceID(InputDeviceID->text()); }});
  OnTap(BtnCopyUUID, {this, [this] { onCopyUUID(uuid); }});
  OnTap(BtnApplyUUID, {this, [this] { onApplyUUID(InputUUID->text()); }});
}

void ServerListPanel::Refresh() {
  fakeDeviceId = preferences().text(StoredIds::device, device().installId());
  uuid = preferences().text(StoredIds::account);
  InputDeviceID->hint()->setText(fakeDeviceId);
  InputUUID->hint()->setText(uuid);
  auto newAccount = ServerContainerPanel->child(0), server = ServerContainerPanel->child(1);
  newAccount->componentBelow<Text>()->setText("New Account");
  if (auto clip = newAccount->componentBelow<UIImageClip>()) clip->ChangeClipByIndex(2);
  OnTap(newAccount, {this, [this] { onNewAccount(); }});
  OnTap(server, {this, [this] { onEnvSelected(); }});
  rebuildNow(Rect::of(*ServerContainerPanel));
}

}  // namespace Kiv::UI

namespace Kiv::Controllers {

void ServerListController::OnRegister() {
  notifier->AddNotify(GameNotifyIds::APP_CONFIG_LOAD_SUCCESS, {this, &ServerListController::OnConfigLoaded});
}

void ServerListController::OnConfigLoaded() {
  if (!GameSettingInstance::SelectServerManually) return;
  if (mvc->Find<SlashModel>()->serverList.empty()) return logError("[Server List] Server list empty!");
  viewManager->ShowOnce<ServerListPanel>()->onStart = {this, &ServerListController::OnPanelShown};
}

void ServerListController::OnPanelShown(ServerListPanel& panel) {
  serverListPanel = &panel;
  panel.onNewAccount = {this, &ServerListController::NewAccount};
  panel.onEnvSelected = {this, &ServerListController::ServerSelected};
  panel.onApplyDeviceID = {this, &ServerListController::ApplyNewDeviceID};
  panel.onCopyDeviceID = {this, &ServerListController::CopyDeviceID};
  panel.onApplyUUID = {this, &ServerListController::ApplyNewUUID};
  panel.onCopyUUID = {this, &ServerListController::CopyUUID};
}

void ServerListController::ServerSelected() {
  notifier->SendNotify(GameNotifyIds::APP_SERVER_SELECTED);
  viewManager->CloseView<ServerListPanel>();
}

void ServerListController::ApplyNewDeviceID(const std::string& deviceID) {
  if (tidy(deviceID).empty()) return;
  preferences().set(StoredIds::device, tidy(deviceID));
  playAs("");
}

void ServerListController::ApplyNewUUID(const std::string& uuid) {
  if (!tidy(uuid).empty()) playAs(tidy(uuid));
}

/// The account model has read the stored id already, and decides by it how to log in.
void ServerListController::playAs(const std::string& uuid) {
  mvc->Find<AccountModel>()->uuid = uuid;
  preferences().set(StoredIds::account, uuid);
  preferences().save();
  if (serverListPanel) serverListPanel->Refresh();
}

void ServerListController::CopyDeviceID(const std::string& deviceID) {
  device().setClipboard(tidy(deviceID));
}
void ServerListController::CopyUUID(const std::string& uuid) { device().setClipboard(tidy(uuid)); }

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
  if (serverListPanel) serverListPanel->Refresh();
}

}  // namespace Kiv::Controllers
#endif
