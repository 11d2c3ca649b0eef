#include "framework/mvc/IMVCViewManager.h"

namespace LumoSDK::Mvc {

namespace {

Ref<AnyViewRequest> requestOf(Action<MVCViewBase&> onComplete, const Ref<Node>& parent, Value data) {
  auto request = make<AnyViewRequest>();
  request->onComplete = std::move(onComplete);
  request->parent = parent;
  request->data = std::move(data);
  return request;
}

}  // namespace

Ref<AnyViewRequest> IMVCViewManager::ShowView(
    const ClassInfo& type, Action<MVCViewBase&> onShowDone, Action<MVCViewBase&> onShowBefore,
    const Ref<Node>& parent, Value data) {
  auto request = requestOf(std::move(onShowDone), parent, std::move(data));
  request->onStart = std::move(onShowBefore);
  Open(request, ViewClass::of(type), true);
  return request;
}

void IMVCViewManager::ShowView(
    const Ref<MVCViewBase>& view, const Ref<Node>& parent, Action<MVCViewBase&> complete) {
  ShowAgain(requestOf(std::move(complete), parent, {}), view);
}

Ref<AnyViewRequest> IMVCViewManager::CreateView(
    const ClassInfo& type, Action<MVCViewBase&> callback, const Ref<Node>& parent, Value data) {
  auto request = requestOf(std::move(callback), parent, std::move(data));
  Open(request, ViewClass::of(type), false);
  return request;
}

void IMVCViewManager::CloseView(MVCViewBase& view, Action<MVCViewBase&> func) {
  if (!holds(view)) func(view);
  CloseView(view);
}

void IMVCViewManager::CloseAndDestroyView(MVCViewBase& view) {
  if (holds(view)) CloseView(view);
}

}  // namespace LumoSDK::Mvc
