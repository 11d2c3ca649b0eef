#pragma once
#include "config/Shops.h"
#include "features/shop/for_scripts/CardTurnOver.h"
#include "features/shop/ShopBindings.h"

// Cells of the shops that only scripts open.

namespace Kiv::UI {

/// A card of the mystery shop, with a description on its back.
class MysterShopItem : public UI::View::UIMysterShopItem {
 public:
  Action<int, int> OnBuy;  ///< the row's id, and how many
  Ref<ConfigShopMystery> shopMystery;

  void OnInitialize() override;
  /// Shows nothing yet.
  void SetData(Value value) override { shopMystery = value.to<Ref<ConfigShopMystery>>(); }
  void Refresh() override;
  void InitUI(const Ref<ConfigShopMystery>& configShopMystery);
  /// 1 is on sale, all else sold out.
  void SetIsSellOut(int isSell);
  void StartBack() { cardTurnOver->StartBack(); }
  void StartFront() { cardTurnOver->StartFront(); }
  void BuyOnclick();

 private:
  Ref<CardTurnOver> cardTurnOver;
};

/// One thing that a special offer holds.
class SpecialOfferNumItem : public UI::View::UISpecialOfferNumItem {
 public:
  Action<> OnDescClick;

  void SetInitUI(int bgIndex, int iconId, int num);
  void Onclick() { OnDescClick(); }
};

}  // namespace Kiv::UI
