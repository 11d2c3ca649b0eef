/*
 * Draws offer cells and reports taps on them. A mystery offer has two faces: descBtn turns it to
 * the back and nBg to the front again. Its Refresh() draws nothing until shopMystery is set.
 */
#include "features/shop/for_scripts/OfferCells.h"

#include "core/ClassExtentions.h"

namespace Kiv::UI {

void MysterShopItem::OnInitialize() {
  cardTurnOver = node().component<CardTurnOver>();
  OnTap(descBtn, {this, &MysterShopItem::StartBack});
  OnTap(nBg, {this, &MysterShopItem::StartFront});
  OnTap(BuyBtn, {this, &MysterShopItem::BuyOnclick});
  Refresh();
}

void MysterShopItem::Refresh() {
  if (shopMystery) InitUI(shopMystery);
}

void MysterShopItem::InitUI(const Ref<ConfigShopMystery>& configShopMystery) {
  const ConfigShopMystery& row = *configShopMystery;
  bg->ChangeClipByIndex(row.background);
  Name->setText(row.name);
  priceIcon->node().setActive(true);
  priceIcon->ChangeClipByIndex(row.currencyType);
  priceText->setText(numberText(row.price));
  // The limit is text that holds a share: "0.5" gives "50%". If it is not a number, the flag stays
  // empty.
  auto share = parseNumber<float>(row.limit);
  FlagText->setText(share ? numberText(*share * 100) + "%" : "");
  if (!row.items.empty()) GetGemNum->setText(std::to_string(row.items.first()->num));
  DescText->setText(row.details);
}

// Despite the name, 1 means that the offer can still be bought; other values mark it as sold out.
void MysterShopItem::SetIsSellOut(int isSell) {
  priceText->node().setActive(isSell == 1);
  descBtn->node().setActive(isSell == 1);
  sellOut->setActive(isSell != 1);
}

void MysterShopItem::BuyOnclick() {
  // The sellOut mark itself is the state that blocks a purchase, so SetIsSellOut() decides this
  // too.
  if (!sellOut->active()) OnBuy(shopMystery->id, 1);
}

void SpecialOfferNumItem::SetInitUI(int bgIndex, int iconId, int num) {
  IconBg->ChangeClipByIndex(bgIndex);
  ShowPicture(Icon, IconAddress(iconId));
  // The parameter hides the member of the same name, hence this->.
  this->num->setText(ToMNumber(num));
  OnTap(Icon, {this, &SpecialOfferNumItem::Onclick});
}

}  // namespace Kiv::UI
