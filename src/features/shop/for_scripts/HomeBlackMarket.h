#pragma once
#include "core/AccountModel.h"
#include "features/shop/ShopBindings.h"

namespace Kiv::UI {

/// Tells on the home screen how long the black market stays. Only scripts open it.
class HomeBlackMarket : public UI::View::UIHomeBlackMarket {
 public:
  Action<> OnClick, CloseBlackMarket;
  bool isShowing = true;

  void OnInitialize() override;
  void RefreshView() override;
  void OnUpdate() override;

 private:
  /// False when it is over.
  bool showTime();
  void showChildren();

  Ref<DAOSchedule> schedule;
};

}  // namespace Kiv::UI
