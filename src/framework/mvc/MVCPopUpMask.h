#pragma once
#include "framework/mvc/MVCViewBase.h"

namespace LumoSDK::Mvc {

/// Lies behind a pop-up over the whole layer, darkens what is there and takes the taps beside the view.
class MVCPopUpMask : public Component {
 public:
  Action<MVCViewBase&> OnMaskClick;  ///< for views that a tap beside them closes
  bool MaskClose = false;            ///< whether one does; the view may change its mind

  /// Makes a mask as the last child of a layer. The view's node stands below it.
  static Ref<MVCPopUpMask> create(
      const Ref<Node>& layer, const std::string& viewName, const ViewAttribute& declared);
  void SetView(const Ref<MVCViewBase>& view) { view_ = view; }

 private:
  void clicked();

  Weak<MVCViewBase> view_;
};

}  // namespace LumoSDK::Mvc
