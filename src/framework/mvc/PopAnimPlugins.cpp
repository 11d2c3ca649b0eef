#include "framework/mvc/PopAnimPlugins.h"

#include "framework/mvc/MVCViewBase.h"

namespace LumoSDK::Mvc {

ViewAnimPlugin::ViewAnimPlugin(MVCViewBase& view) : view(&view) {}

PopUpAnimPlugin::PopUpAnimPlugin(MVCViewBase& view, float fullScale)
    : ViewAnimPlugin(view), fullScale_(fullScale) {
  view.node().setLocalScale(Vec3(0));
}

void PopUpAnimPlugin::PlayAnim() {
  playing = scaleTo(view->root(), fullScale_, POPUP_DURATION).ease(POPUP_EASE_SHOW);
}

PopDownAnimPlugin::PopDownAnimPlugin(MVCViewBase& view) : ViewAnimPlugin(view) {
  view.node().setLocalScale(Vec3(1));
}

void PopDownAnimPlugin::PlayAnim() {
  playing = scaleTo(view->root(), 0, POPUP_DURATION).ease(POPUP_EASE_HIDE);
}

}  // namespace LumoSDK::Mvc
