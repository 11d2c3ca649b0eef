#pragma once
#include "features/shop/shared/ShopCommonItem.h"

namespace Kiv::UI {

/// The page of the shop that takes tower medals.
class ShopPagodaPanel : public GameView {
 public:
  Child<Node> Content{this, "Scroll View/Viewport/Content"};
  Child<Text> TextTime{this, "Image/TextTime"};
  GoodsBuyAction OnBuy;
  List<Ref<ShopCommonItem>> shopCommonItems;

  void OnInitialize() override { EnableUpdateHook(); }
  void Refresh() override;
  void OnUpdate() override;
};

}  // namespace Kiv::UI
