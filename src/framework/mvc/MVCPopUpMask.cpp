#include "framework/mvc/MVCPopUpMask.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(LumoSDK::Mvc::MVCPopUpMask, (), ())

namespace LumoSDK::Mvc {

Ref<MVCPopUpMask> MVCPopUpMask::create(
    const Ref<Node>& layer, const std::string& viewName, const ViewAttribute& declared) {
  auto place = Node::create(viewName + "_popup", layer.get());
  Rect::of(*place).stretch();
  auto popup = place->add<MVCPopUpMask>();
  popup->MaskClose = declared.MaskClose;

  auto shade = Node::create("mask", place.raw());
  Rect::of(*shade).stretch();
  auto [red, green, blue, _] = declared.MaskColor;
  shade->add<Image>()->setColor({red, green, blue, declared.MaskAlpha});
  clicks(shade).clicked.set({popup, &MVCPopUpMask::clicked});
  return popup;
}

void MVCPopUpMask::clicked() {
  auto view = view_.lock();
  if (!view) return;
  view->OnPopupMaskClick();
  if (MaskClose && view) OnMaskClick(*view);
}

}  // namespace LumoSDK::Mvc
