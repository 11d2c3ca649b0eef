#include "framework/mvc/MVCPopUpMask.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(LumoSDK::Mvc::MVCPopUpMask, (), ())

namespace LumoSDK::Mvc {

void MVCPopUpMask::View(const Ref<MVCViewBase>& view) {
  view_ = view;
  DoShow();
}

void MVCPopUpMask::DoShow() {
  if (!view_) return destroy(Ref<Object>(&node()));
  const ViewAttribute& declared = *view_->UIAttr();
  maskClose = declared.MaskClose;

  auto shade = Node::create("mask", &node());
  Rect::of(*shade).stretch();
  auto [red, green, blue, _] = declared.MaskColor;
  shade->add<Image>()->setColor({red, green, blue, declared.MaskAlpha});
  clicks(shade).clicked.set({this, &MVCPopUpMask::MaskClickHandler});

  if (view_->node().parentOrNull() != &node()) view_->node().setParent(&node(), Place::Local);
  view_->node().moveToFront();
}

void MVCPopUpMask::MaskClickHandler() {
  auto view = view_.lock();
  if (!view) return;
  view->OnPopupMaskClick();
  if (maskClose && view) OnMaskClick(*view);
}

}  // namespace LumoSDK::Mvc
