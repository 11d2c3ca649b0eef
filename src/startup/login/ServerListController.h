#pragma once
#ifdef SELECT_SERVER
#include "framework/mvc/MVCComponents.h"
#include "startup/login/LoginBindings.h"

namespace UI::View {

struct UIServerListPanel : GameView {
  Child<Node> ServerContainerPanel{this, "ServerList/ServerContainerPanel"};
  Child<InputField> InputDeviceID{this, "DeviceIDPanel/InputDeviceID"};
  Child<Button> BtnCopyDeviceID{this, "DeviceIDPanel/BtnCopyDeviceID"};
  Child<Button> BtnApplyDeviceID{this, "DeviceIDPanel/BtnApplyDeviceID"};
  Child<InputField> InputUUID{this, "UUIDPanel/InputUUID"};
  Child<Button> BtnCopyUUID{this, "UUIDPanel/BtnCopyUUID"};
  Child<Button> BtnApplyUUID{this, "UUIDPanel/BtnApplyUUID"};
};

}  // namespace UI::View

namespace Kiv::UI {

/// Shows the chosen server and lets a developer play as somebody else.
class ServerListPanel : public UI::View::UIServerListPanel {
 public:
  Action<> onEnvSelected, onNewAccount;
  Action<const std::string&> onCopyDeviceID, onApplyDeviceID, onCopyUUID, onApplyUUID;

  void OnInitialize() override;
  void Refresh() override;

 private:
  std::string fakeDeviceId, uuid;
};

}  // namespace Kiv::UI

namespace Kiv::Controllers {

/// Only in builds that choose their server by hand: what it does would let anybody take over an account.
class ServerListController : public MVCController {
 protected:
  void OnRegister() override;

 private:
  void OnConfigLoaded();
  void OnPanelShown(ServerListPanel& panel);
  void ServerSelected();
  void NewAccount();
  void ApplyNewDeviceID(const std::string& deviceID);
  void ApplyNewUUID(const std::string& uuid);
  void CopyDeviceID(const std::string& deviceID);
  void CopyUUID(const std::string& uuid);
  void playAs(const std::string& uuid);

  Ref<ServerListPanel> serverListPanel;
};

}  // namespace Kiv::Controllers
#endif
