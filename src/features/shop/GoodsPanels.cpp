#include "features/shop/GoodsPanels.h"

#include "config/GameConfigMgr.h"
#include "framework/ServerClock.h"

namespace Kiv::UI {

void ShopBlackmarketPanel::OnInitialize() {
  accountModel = mvc->Find<AccountModel>();
  EnableUpdateHook();
}

int64_t ShopBlackmarketPanel::refreshTime() const {
  const auto& goods = accountModel->GameAccount->blackMarketShopGoods;
  return goods.empty() ? 0 : goods.first()->refreshTime;
}

void ShopBlackmarketPanel::CreateShopGemItem() {
  auto rows = accountModel->GameAccount->blackMarketShopGoods.map([](const Ref<BlackMarketShopGood>& goods) {
    return Value(GameConfigMgr::Instance()->FindConfigShopBlackMarket(goods->id));
  });
  ShopCommonItem::Fill(*this, shopCommonItems, Content, rows, OnBuy);
  if (shownUntil_ != refreshTime()) isSendRefresh = true;
  shownUntil_ = refreshTime();
}

/// New goods come without a message. They are asked for only when the old ones are over on the server too.
void ShopBlackmarketPanel::OnUpdate() {
  if (refreshTime() != shownUntil_) CreateShopGemItem();
  int64_t left = shownUntil_ - ServerTimeMills();
  if (auto text = ShopRules::TimeLeftText(left)) TextTime->setText(*text);
  if (left <= 0 && std::exchange(isSendRefresh, false)) OnRefreshShop();
}

/// What sells out before the player's eyes stays until he comes again: else the next row would slide under
/// his finger.
void ShopExchangePanel::CreateShopExchangeItem() {
  auto isListed = [this](int id) {
    return shopCommonItems.any([id](const Ref<ShopCommonItem>& cell) { return cell->id == id; });
  };
  List<Value> rows;
  for (const Ref<ConfigShopExchange>& row : GameConfigMgr::Instance()->config()->ShopExchange.values()) {
    bool isSoldOut = ShopGoods::Of(ShopTypeNew::SHOP_EXCHANGE, row).limit(*accountModel).isSoldOut();
    if (!isSoldOut || isListed(row->id)) rows.add(row);
  }
  ShopCommonItem::Fill(*this, shopCommonItems, Content, rows, OnBuy);
}

}  // namespace Kiv::UI
