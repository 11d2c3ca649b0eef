#include "ui/dialogs/CommonConfirmDialogController.h"

#include "core/GameContext.h"
#include "engine/app.h"
#include "engine/script/known.h"
#include "framework/messages/GameNotifyIds.h"
#include "ui/dialogs/Ask.h"
#include "ui/dialogs/CommonConfirmDialog.h"
#include "ui/dialogs/Popups.h"
#include "ui/dialogs/Question.h"

namespace Kiv::Controllers {

void CommonConfirmDialogController::OnRegister() {
  notifier->AddNotify(
      GameNotifyIds::SHOW_CONFIRM_DIALOG, {this, &CommonConfirmDialogController::ShowConfirmDialog});
  notifier->AddNotify(
      GameNotifyIds::SHOW_NET_ERROR_POPUP_MSG, {this, &CommonConfirmDialogController::ShowConfirmDialog});
  notifier->AddNotify(
      GameNotifyIds::SHOW_NET_ERROR_QUIT, {this, &CommonConfirmDialogController::ShowNetErrorQuit});
  notifier->AddNotify(
      GameNotifyIds::SHOW_GOLD_CONFIRM_DIALOG, {this, &CommonConfirmDialogController::ShowGoldConfirmDialog});
  notifier->AddNotify(
      GameNotifyIds::SHOW_EXIT_GAME_DIALOG, {this, &CommonConfirmDialogController::ShowExitGameDialog});
}

Action<const Value&> CommonConfirmDialogController::closeThen(MVCViewBase& view, Action<> choice) {
  return {this, [this, view = Weak<MVCViewBase>(&view), choice] {
            viewManager->CloseView(view.lock());
            choice();
          }};
}

void CommonConfirmDialogController::ShowConfirmDialog(NotifyArg& arg) {
  auto message = arg.As<Ref<ConfirmMessage>>();
  auto request = viewManager->ShowView<CommonConfirmDialog>();
  request->data = Question::ToData(*message);
  request->onStart = {
      this, [this, message](CommonConfirmDialog& dialog) {
        dialog.ContentView = &classNamed(typeid(CommonDialogContentTextBasic));
        dialog.Ok = closeThen(dialog, message->onYes);
        dialog.Cancel = closeThen(dialog, message->onCancel);
      }};
}

void CommonConfirmDialogController::ShowNetErrorQuit(NotifyArg& arg) {
  if (arg.Params.none()) fail("there is nothing to tell", className(*this));
  auto message = arg.Params.to<Ref<ConfirmMessage>>();
  if (!message) {
    message = make<ConfirmMessage>();
    message->type = ShowDialogType::CONFIRM;
    message->msg = escapeTags(arg.Params.text());
    message->yes = "TEXT_YES";
  }
  auto request = viewManager->ShowView<NetErrorPopupView>();
  request->data = Question::ToData(*message);
  // Before it is shown, so that a view that was used before never answers for its last request.
  request->onStart = {
      this, [this, message](NetErrorPopupView& view) {
        view.OnYes = closeThen(view, message->onYes);
        view.OnCancel = closeThen(view, message->onCancel);
        view.OnCloseClickHandler = {
            this, [](MVCViewBase& closed) { static_cast<NetErrorPopupView&>(closed).OnCancel({}); }};
      }};
}

void CommonConfirmDialogController::ShowGoldConfirmDialog(NotifyArg& arg) {
  auto message = arg.As<Ref<GoldConfirmMessage>>();
  if (GameContext::Instance()->GetDialogMoudleShow(message->moudle)) return message->callback();

  auto request = viewManager->ShowView<CommonConfirmDialog>();
  request->data = Values{message->msg, message->currency, message->money};
  request->onStart = {
      this, [this, message](CommonConfirmDialog& dialog) {
        dialog.ContentView = &classNamed(typeid(CommonDialogContentSellBasic));
        auto pay = closeThen(dialog, message->callback);
        dialog.Ok = {this, [message, pay](const Value& never) {
                       GameContext::Instance()->SetDialogMoudleShow(message->moudle, never.as<bool>());
                       pay(never);
                     }};
        dialog.Cancel = closeThen(dialog, {});
      }};
  // This content has no button to decline, and the mask takes no tap.
  request->onComplete = {this, [](CommonConfirmDialog& dialog) { dialog.BtnClose->node().setActive(true); }};
}

void CommonConfirmDialogController::ShowExitGameDialog() {
  auto rule = mvc->Find<IExitRule>();
  if (!rule || !rule->OffersExit()) return;
  viewManager->ShowOnce<ExitGamePopup>()->onStart = {
      this, [this](ExitGamePopup& view) {
        view.OnCloseClickHandler = {this, &MVCController::OnPopUpClose};
        view.OnYesClick = [] { device().quit(); };
      }};
}

}  // namespace Kiv::Controllers
