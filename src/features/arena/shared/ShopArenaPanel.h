#pragma once
#include "features/shop/shared/ShopCommonItem.h"

namespace UI::View {

struct UIShopArenaPanel : GameView {
  Child<Node> Content{this, "Scroll View/Viewport/Content"};
  Child<Text> TextTime{this, "Image/TextTime"};
};

}  // namespace UI::View

namespace Kiv::UI {

/// The page of the shop that takes arena medals. Its limits begin anew with every season.
class ShopArenaPanel : public UI::View::UIShopArenaPanel {
 public:
  GoodsBuyAction OnBuy;
  Action<> OnRefreshArena;
  int PvpRefreshTime = 0;  ///< seconds until the next season
  List<Ref<ShopCommonItem>> shopCommonItems;

  void OnInitialize() override;
  void Refresh() override;
  void OnUpdate() override;

 private:
  void SetPvpRefreshTime();
  void CreateShopGemItem();

  int pvpStartTime = 0, pvpWeekTime = 0;  // seconds
};

}  // namespace Kiv::UI
