#pragma once
#include "framework/mvc/MVCComponents.h"

namespace Kiv::UI {
class CommonConfirmDialog;
class ExitGamePopup;
}  // namespace Kiv::UI

namespace Kiv::Controllers {

/// Opens the dialogs that anybody asks for by a message. A dialog closes before its answer runs.
class CommonConfirmDialogController : public MVCController {
 public:
  /// Whether the player has come so far that the back key offers to leave. Told by the feature that knows the
  /// stages; until then it does nothing.
  static inline std::function<bool()> OffersExit = [] { return false; };

  void ShowConfirmDialog(NotifyArg& arg);      ///< a ConfirmMessage
  void ShowNetErrorQuit(NotifyArg& arg);       ///< a ConfirmMessage, or anything to show as a text
  void ShowGoldConfirmDialog(NotifyArg& arg);  ///< a GoldConfirmMessage
  void ShowExitGameDialog();

 protected:
  void OnRegister() override;

 private:
  Action<const Value&> closeThen(MVCViewBase& view, Action<> choice);

  Ref<ViewRequest<ExitGamePopup>> exit_;
};

}  // namespace Kiv::Controllers
