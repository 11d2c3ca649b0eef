#pragma once
#include "framework/mvc/MVCComponents.h"
#include "ui/dialogs/IExitRule.h"

namespace Kiv::UI {
class CommonConfirmDialog;
class ExitGamePopup;
}  // namespace Kiv::UI

namespace Kiv::Controllers {

/// Opens the dialogs that anybody asks for by a message. A dialog closes before its answer runs.
class CommonConfirmDialogController : public MVCController {
 public:
  void ShowConfirmDialog(NotifyArg& arg);      ///< a ConfirmMessage
  void ShowNetErrorQuit(NotifyArg& arg);       ///< a ConfirmMessage, or anything to show as a text
  void ShowGoldConfirmDialog(NotifyArg& arg);  ///< a GoldConfirmMessage
  void ShowExitGameDialog();

 protected:
  void OnRegister() override;

 private:
  Action<const Value&> closeThen(MVCViewBase& view, Action<> choice);
};

}  // namespace Kiv::Controllers
