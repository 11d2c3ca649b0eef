/*
 * Shows a row of goods from one of four shops in the same kind of cell and orders one piece on a
 * tap. Fill hands each cell its row and buy action, then RefreshItemView finds the row's type and
 * turns it into ShopGoods for show. There the shop, id and cost are also stored, and the tap reads
 * them later.
 */
#include "features/shop/shared/ShopCommonItem.h"

#include "core/ClassExtentions.h"

namespace Kiv::UI {

using enum ShopTypeNew;

void ShopCommonItem::Fill(
    MVCViewBase& page, List<Ref<ShopCommonItem>>& cells, const Ref<Node>& parent, const List<Value>& rows,
    const GoodsBuyAction& onBuy) {
  // Cells are only ever added: with 8 cells and 5 rows none is made, and the last three are hidden
  // below.
  while (cells.size() < rows.size())
    cells.add(
        page.InstantiateViewComponent<ShopCommonItem>(page.GetDependency("UI/Shop/ShopCommonItem"), parent));
  for (int i = 0; i < cells.size(); ++i) {
    // An empty row hides its own cell, and the rows after it keep their places.
    bool hasRow = rows.hasIndex(i) && !rows[i].none();
    cells[i]->SetActive(hasRow);
    if (!hasRow) continue;
    cells[i]->OnBuy = onBuy;
    cells[i]->SetData(rows[i]);
    cells[i]->RefreshItemView();
  }
}

void ShopCommonItem::OnInitialize() {
  accountModel = mvc->Find<AccountModel>();
  // The fields are read at the tap, so a cell that was given another row orders the new goods.
  OnTap(ButtonBuy, {this, [this] { OnBuy(shopTypeNew, id, 1, costId, cost); }});
}

void ShopCommonItem::RefreshItemView() {
  if (auto row = Data().to<Ref<ConfigShopExchange>>()) return RefreshExchangItem(row);
  if (auto row = Data().to<Ref<ConfigShopBlackMarket>>()) return RefreshBlackMarketItem(row);
  if (auto row = Data().to<Ref<ConfigShopArena>>()) return RefreshArenaItem(row);
  if (auto row = Data().to<Ref<ConfigShopPagoda>>()) return RefreshPagodaItem(row);
}

void ShopCommonItem::RefreshExchangItem(const Ref<ConfigShopExchange>& row) {
  show(ShopGoods::Of(SHOP_EXCHANGE, row), row->bouns);
}

void ShopCommonItem::RefreshBlackMarketItem(const Ref<ConfigShopBlackMarket>& row) {
  show(ShopGoods::Of(SHOP_BLACK_MARKET, row), row->bouns);
}

void ShopCommonItem::RefreshArenaItem(const Ref<ConfigShopArena>& row) {
  show(ShopGoods::Of(SHOP_ARENA, row), row->bouns);
}

void ShopCommonItem::RefreshPagodaItem(const Ref<ConfigShopPagoda>& row) {
  show(ShopGoods::Of(SHOP_PAGODA, row), row->bouns);
}

void ShopCommonItem::show(const ShopGoods& goods, const std::string& bonus) {
  constexpr int tokenPicture = 5;
  shopTypeNew = goods.shop;
  id = goods.id;
  costId = goods.costId;
  cost = goods.cost;

  TextName->setText(goods.name);
  TextBouns->setText(bonus);
  ImageBouns->setActive(!bonus.empty());
  ShowPicture(ImageIcon, ItemFace::Of(goods.items.first()).icon);
  TextNum->setText(ToMNumber(goods.items.first()->rewardAmount));
  ShownPrice{TextPice, ImageBuyType, tokenPicture}.show(*mvc.lock(), goods);

  PurchaseLimit limit = goods.limit(*accountModel);
  ImageLimit->setActive(limit.isLimited());
  TextLimit->setText(limit.text());
  // Goods without a limit pass 1, which keeps the buy button; a limit with 0 left shows the
  // sold-out mark instead.
  SetButtonGray(limit.isLimited() ? limit.left() : 1);
}

void ShopCommonItem::SetButtonGray(int num) {
  SellOut->setActive(num < 1);
  ButtonBuy->node().setActive(num > 0);
}

}  // namespace Kiv::UI
