#include "framework/mvc/MVCComponents.h"

#include "framework/messages/SceneNotifyArg.h"

namespace LumoSDK::Mvc {

using namespace engine;

namespace {

/// A class of a higher room.
const ClassInfo& classNamed(const char* name) {
  const ClassInfo* found = findClass(name);
  if (!found) fail("this class is not registered", name);
  return *found;
}

}  // namespace

void MVCController::SetMvc(MVCContext& context) {
  MVCComponentBase::SetMvc(context);
  viewManager = context.Find<IMVCViewManager>();
}

void MVCController::ChangeScene(
    const ClassInfo& scene, Value data, List<std::string> depends, bool immediate) {
  Notification::ChangeScene(*mvc.lock(), scene, std::move(data), std::move(depends), immediate);
}

void MVCController::BackToPrevScene() {
  GoingHome()();
  ChangeScene(classNamed("Kiv.Scenes.HomeScene"));
}

Signal<>& MVCController::GoingHome() {
  static Signal<> goingHome;
  return goingHome;
}

void MVCController::ShowPopupMsg(const std::string& message) {
  viewManager->ShowView(classNamed("Kiv.UI.CommonPopMsg"))->data = message;
}

void MVCController::ShowCommonConfirmDialog(
    ShowDialogType type, const std::string& message, Value data, Action<> onYes, Action<> onCancel,
    const std::string& yes, const std::string& cancel, const std::string& tips) {
  auto request = viewManager->ShowView(classNamed("Kiv.UI.CommonConfirmDialog"));
  request->data = Values{type, message, yes, cancel, std::move(data), tips};
  // The dialog can be answered even when this controller has gone meanwhile.
  request->onStart = {
      viewManager.object(), [views = viewManager.get(), onYes, onCancel](MVCViewBase& view) {
        auto closeThen = [&](const Action<>& choice) -> Action<const Value&> {
          return {&view, [views, &view, choice] {
                    views->CloseView(view);
                    choice();
                  }};
        };
        auto& dialog = dynamic_cast<IConfirmDialog&>(view);
        dialog.Ok = closeThen(onYes);
        dialog.Cancel = closeThen(onCancel);
        view.OnCloseClickHandler = {&view, [views, &view] { views->CloseView(view); }};
      }};
}

}  // namespace LumoSDK::Mvc
