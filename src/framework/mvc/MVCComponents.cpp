#include "framework/mvc/MVCComponents.h"

#include "framework/IAccount.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/SceneNotifyArg.h"
#include "framework/scenes/SceneAttribute.h"

namespace LumoSDK::Mvc {

namespace GameNotifyIds = Kiv::Notify::GameNotifyIds;

void MVCController::SetMvc(MVCContext& context) {
  MVCComponentBase::SetMvc(context);
  viewManager = context.Find<IMVCViewManager>();
}

void MVCController::ChangeScene(
    const ClassInfo& scene, Value data, List<std::string> depends, bool immediate) {
  Notification::ChangeScene(*mvc.lock(), scene, std::move(data), std::move(depends), immediate);
}

void MVCController::BackToPrevScene() {
  if (auto account = mvc->Find<Kiv::Models::IAccount>()) account->ResetNewEquip();
  ChangeScene(SceneOf(SceneRole::Home));
}

void MVCController::ShowPopupMsg(const std::string& message) {
  notifier->SendNotifyImmediately(GameNotifyIds::SHOW_POPUP_MSG, message);
}

void MVCController::ShowCommonConfirmDialog(
    ShowDialogType type, const std::string& message, Value data, Action<> onYes, Action<> onCancel,
    const std::string& yes, const std::string& cancel, const std::string& tips) {
  auto question = make<Kiv::Controllers::ConfirmMessage>();
  question->type = type;
  question->msg = message;
  question->data = std::move(data);
  question->onYes = std::move(onYes);
  question->onCancel = std::move(onCancel);
  question->yes = yes;
  question->cancel = cancel;
  question->tips = tips;
  notifier->SendNotifyImmediately(GameNotifyIds::SHOW_CONFIRM_DIALOG, question);
}

}  // namespace LumoSDK::Mvc
