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

  // Set by language keys. Without a label there is no such button.
  std::string textOk() const { return BtnYes->label()->text(); }
  void textOk(const std::string& key) { offer(*BtnYes, key); }
  std::string textCancel() const { return BtnNo->label()->text(); }
  void textCancel(const std::string& key) { offer(*BtnNo, key); }
  std::string textDesc() const { return TextDesc->text(); }
  void textDesc(const std::string& key);

 private:
  static void offer(Button& button, const std::string& key);
  void answer(const Action<>& action);
};

}  // namespace Kiv::UI
