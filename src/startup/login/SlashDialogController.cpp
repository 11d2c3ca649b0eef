/*
 * Turns a SHOW_SLASH_DIALOG notification into a dialog with one question and up to two buttons.
 * The controller passes the message on when the view starts, and the view keeps its actions until
 * a tap runs one of them.
 */
#include "startup/login/SlashDialogController.h"

#include "framework/Languages.h"
#include "framework/messages/GameNotifyIds.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::Controllers {

void SlashDialogController::OnRegister() {
  notifier->AddNotify(GameNotifyIds::SHOW_SLASH_DIALOG, {this, &SlashDialogController::OnShowDialog});
}

void SlashDialogController::OnShowDialog(NotifyArg& arg) {
  auto msg = arg.Params.to<Ref<SlashDialogMsg>>();
  if (!msg) return;
  // The view may start later than this call returns, so the lambda holds the message until then.
  viewManager->ShowView<SlashDialog>()->onStart = {
      this, [msg](SlashDialog& dialog) { dialog.SetupWithMsg(*msg); }};
}

}  // namespace Kiv::Controllers

namespace Kiv::UI {

void SlashDialog::OnInitialize() {
  OnTap(BtnYes, {this, [this] { answer(onOK); }});
  OnTap(BtnNo, {this, [this] { answer(onCancel); }});
}

void SlashDialog::answer(const Action<>& action) {
  // Copied first, since action refers to a member of the dialog that is about to close. Closing
  // before the call leaves room for an action that asks the next question.
  Action<> chosen = action;
  viewManager()->CloseView(*this);
  chosen();
}

void SlashDialog::SetupWithMsg(const SlashDialogMsg& msg) {
  textCancel(msg.cancel);
  textOk(msg.ok);
  textDesc(msg.desc);
  onOK = msg.onOK;
  onCancel = msg.onCancel;
}

void SlashDialog::textDesc(const std::string& key) { TextDesc->setText(ToLang(key)); }

void SlashDialog::offer(Button& button, const std::string& key) {
  button.node().setActive(!key.empty());
  button.label()->setText(ToLang(key));
}

}  // namespace Kiv::UI
