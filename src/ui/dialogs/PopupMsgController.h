#pragma once
#include "framework/mvc/MVCComponents.h"

namespace Kiv::Controllers {

/// Shows short messages, each in a view of its own, and the questions of SHOW_POPUP_OKCANCEL_MSG.
class PopupMsgController : public MVCController {
 public:
  void OnPopupMsg(NotifyArg& arg);          ///< a text or a language key; anything else is no message
  void OnPopupOkCancelMsg(NotifyArg& arg);  ///< a PopupOkCancelNotifyArg

  // For scripts
  /// A box that stays until it is closed. "\n" written out breaks the line.
  void ShowTips(NotifyArg& arg);

 protected:
  void OnRegister() override;
};

}  // namespace Kiv::Controllers
