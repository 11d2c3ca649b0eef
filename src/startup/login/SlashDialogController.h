#pragma once
#include "framework/mvc/MVCComponents.h"
#include "startup/login/LoginBindings.h"

namespace Kiv::Controllers {

/// A question of the login scene; texts are language keys.
struct SlashDialogMsg : Object {
  std::string desc;
  std::string ok, cancel;  // labels; without one there is no such button
  Action<> onOK, onCancel;
};

/// Shows such questions.
class SlashDialogController : public MVCController {
 protected:
  void OnRegister() override;

 private:
  void OnShowDialog(NotifyArg& arg);
};

}  // namespace Kiv::Controllers

namespace Kiv::UI {

class SlashDialog : public UI::View::UISlashDialog {
 public:
  Action<> onOK, onCancel;

  void OnInitialize() override;
  void SetupWithMsg(const SlashDialogMsg& msg);

 private:
  void answer(const Action<>& action);
};

}  // namespace Kiv::UI
