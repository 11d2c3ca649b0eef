#pragma once
#include "framework/mvc/MVCViewBase.h"

namespace LumoSDK::Mvc {

/// Lies behind a pop-up over the whole layer, darkens what is there and takes the taps beside the view.
class MVCPopUpMask : public Component {
 public:
  Action<MVCViewBase&> OnMaskClick;  ///< for views that a tap beside them closes
  bool maskClose = false;            ///< whether one does; the view may change its mind

  Ref<MVCViewBase> View() const { return view_; }
  /// Builds the mask as the view declares it, and takes the view in.
  void View(const Ref<MVCViewBase>& view);

 private:
  void DoShow();
  void MaskClickHandler();

  Weak<MVCViewBase> view_;
};

}  // namespace LumoSDK::Mvc
