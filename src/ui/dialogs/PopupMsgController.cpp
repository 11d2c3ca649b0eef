#include "ui/dialogs/PopupMsgController.h"

#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyArgs.h"
#include "ui/dialogs/Popups.h"

namespace Kiv::Controllers {

void PopupMsgController::OnRegister() {
  notifier->AddNotify(GameNotifyIds::SHOW_POPUP_MSG, {this, &PopupMsgController::OnPopupMsg});
  notifier->AddNotify(GameNotifyIds::SCENE_SHOWPOPMSG, {this, &PopupMsgController::OnPopupMsg});
  notifier->AddNotify(
      GameNotifyIds::SHOW_POPUP_OKCANCEL_MSG, {this, &PopupMsgController::OnPopupOkCancelMsg});
}

void PopupMsgController::OnPopupMsg(NotifyArg& arg) {
  if (arg.Params.isText()) viewManager->ShowView<CommonPopMsg>(arg.As<std::string>());
}

void PopupMsgController::OnPopupOkCancelMsg(NotifyArg& arg) {
  auto wish = arg.to<PopupOkCancelNotifyArg>();
  if (!wish) fail("the question is missing", className(*this));
  auto question = make<PopupOkCancelNotifyArg>(*wish);  // the message's own goes back to its pool
  viewManager->ShowView<CommonBasicOkCancelPopMsg>()->onStart = {
      this, [question](CommonBasicOkCancelPopMsg& view) {
        view.SetData(question->sTips, "", "", question->cancelCall, question->okCall);
      }};
}

void PopupMsgController::ShowTips(NotifyArg& arg) {
  auto request = viewManager->ShowView<CommBasicPopMsg>();
  if (arg.Params.isText()) request->data = replaced(arg.Params.text(), "\\n", "\n");
  request->onStart = {
      this, [this](CommBasicPopMsg& view) {
        view.OnCloseClickHandler = {this, &MVCController::OnPopUpClose};
      }};
}

}  // namespace Kiv::Controllers
