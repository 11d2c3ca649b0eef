#pragma once
#include "features/arena/shared/ShopArenaPanel.h"

namespace Kiv::UI {

/// The page of the shop that takes tower medals.
class ShopPagodaPanel : public UI::View::UIShopArenaPanel {
 public:
  GoodsBuyAction OnBuy;
  List<Ref<ShopCommonItem>> shopCommonItems;

  void OnInitialize() override { EnableUpdateHook(); }
  void Refresh() override;
  void OnUpdate() override;
};

}  // namespace Kiv::UI
