#pragma once
#include "features/wishing/WishingBindings.h"
#include "features/wishing/WishingRules.h"

namespace Kiv::UI {

/// The probabilities of a tab's draws.
class WishingDetailsPanel : public UI::View::UIWishingDetailsPanel {
 public:
  Action<> OnClose;  ///< for the close button; it hides the view's hook of this name

  void OnInitialize() override;
  void InitProbability();
  void SetType(WishingLotteryButtonType type);
  void OnCloseViewClick() { OnClose(); }
};

}  // namespace Kiv::UI
