#pragma once
#include "core/ClassExtentions.h"
#include "framework/messages/ConfirmMessage.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

/// What a dialog with a message and one or two buttons is opened with. As a view's data it is a list.
struct Question {
  ShowDialogType type{};
  std::string msg, yes, cancel;
  Opt<std::string> tips;

  static Values ToData(const ConfirmMessage& message);
  static Question FromData(const Value& data);

  /// Fills such a dialog. A button without a caption keeps the one that it has.
  template <class Dialog>
  void ShowIn(Dialog& dialog) const {
    OnTap(dialog.ButtonOk, {&dialog, [&dialog] { dialog.OnYes({}); }});
    OnTap(dialog.ButtonCancel, {&dialog, [&dialog] { dialog.OnCancel({}); }});
    dialog.UpdateText(msg);
    if (!yes.empty()) dialog.LabelYes->setText(yes);
    if (!cancel.empty()) dialog.LabelCancel->setText(cancel);
    dialog.LabelTips->node().setActive(bool(tips));
    if (tips) dialog.LabelTips->setText(ToLang(*tips));
    if (type == ShowDialogType::NONE) return;
    dialog.ButtonOk->node().setActive(true);
    dialog.ButtonCancel->node().setActive(type == ShowDialogType::YES_NO);
  }
};

}  // namespace Kiv::UI
