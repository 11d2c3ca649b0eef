/*
 * Fills a page with a card for each recharge row and passes purchases on. What a row says is drawn
 * once, when its card is made; what depends on the account, such as the marks for a first purchase
 * and the days left, is drawn again by Refresh(). A tap on a card's buy button runs through the
 * card's OnBuy and the panel's OnBuyItem() to the panel's own OnBuy.
 */
#include "features/shop/ShopGemPanel.h"

#include "config/GameConfigMgr.h"
#include "core/ClassExtentions.h"
#include "core/ConfigConstants.h"
#include "framework/ServerClock.h"

namespace Kiv::UI {

// The page

void ShopGemPanel::CreateShopGemItem() {
  for (const Ref<ConfigShopRecharge>& row : GameConfigMgr::Instance()->config()->ShopRecharge.values()) {
    auto card = shopGemItems.add(
        InstantiateViewComponent<ShopGemItem>(GetDependency("UI/Shop/ShopGemItem"), Content));
    card->OnBuy = {this, &ShopGemPanel::OnBuyItem};
    card->OnShowDesc = {this, [this] { OnShowDesc("SHOP_MONTHLYCARD_TIPS"); }};
    // RefreshItemView() reads the row through shown(), so the data has to be set first.
    card->SetData(row);
    card->RefreshItemView();
  }
}

void ShopGemPanel::Refresh() {
  for (const Ref<ShopGemItem>& card : shopGemItems) card->Refresh();
}

// The cards are bound to this method and not to OnBuy itself, so OnBuy is looked up at the tap and
// may be set after the cards were made.
void ShopGemPanel::OnBuyItem(
    ShopTypeNew shopType, int productId, int number, int costId, float price, const std::string& name) {
  OnBuy(shopType, productId, number, costId, price, name);
}

// A card

void ShopGemItem::OnInitialize() {
  accountModel = mvc->Find<AccountModel>();
  OnTap(ButtonBuy, {this, &ShopGemItem::buy});
  OnTap(ButtonDesc, {this, [this] { OnShowDesc(); }});
}

void ShopGemItem::RefreshItemView() {
  // Until this is set, Refresh() returns at once, and goods() has no row to read.
  configShopRecharge = shown();
  const ConfigShopRecharge& row = *configShopRecharge;
  TextName->setText(row.name);
  Bg->ChangeClipByIndex(row.bg);
  showPrice();
  MonthlyCard->setActive(row.monthCard != 0);
  Gem->setActive(row.monthCard == 0);
  if (row.monthCard != 0)
    showMonthlyCard();
  else
    showPack(row);
}

void ShopGemItem::showMonthlyCard() {
  auto amount = [](int constant) { return ToMNumber(GameConfigMgr::Instance()->GlobalParam(constant)); };
  TextPurchase->setText(amount(ConfigConstants::SHOP_PUCHASE_REWARDS));
  TextDaily->setText(amount(ConfigConstants::SHOP_DAILY_REWARDS));
  TextTotal->setText(amount(ConfigConstants::SHOP_TOTAL_REWARDS));
  ShowPicture(ImagePurchase, "Icon/61002");
  ShowPicture(ImageDaily, "Icon/61007");
  ShowPicture(ImageTotal, "Icon/61005");
}

void ShopGemItem::showPack(const ConfigShopRecharge& row) {
  TextBouns->setText(row.bonus);
  TextBouns->node().setActive(!row.bonus.empty());
  ImageBouns->setActive(!row.bonus.empty());
  TextMultiple->setText(row.firstPurchase);
  ShowPicture(ImageIcon, "Icon/" + row.icon);
  ImageBackBg->ChangeClipByIndex(row.bg);
  // Amount and pictures come from the first item of the row alone.
  TextReceiveGem->setText(std::to_string(row.items.first()->itemNum));
  TextAddGem->setText(format("+{0}", row.firstPurchaseAddNum));
  ImageReceiveGem->ChangeClipByIndex(row.items.first()->itemId);
  ImageAddGem->ChangeClipByIndex(row.items.first()->itemId);
}

void ShopGemItem::Refresh() {
  if (!configShopRecharge) return;
  showPrice();
  // No history under this id in the recharge shop means that the pack was never bought. After the
  // first purchase the next Refresh() hides the marks.
  bool isFirst =
      !accountModel->FindPurchaseHistoryItem(configShopRecharge->id, int(ShopTypeNew::SHOP_RECHARGE));
  for (Node* mark : {&ImageAddGem->node(), &TextAddGem->node(), &TextMultiple->node(), ImageMultiple.get()})
    mark->setActive(isFirst);
  if (configShopRecharge->monthCard != 1) return;
  int64_t left = accountModel->GameAccount->flags->monthCardTime - ServerTimeMills();
  // 25 hours left are shown as 2 days, because DaysLeft() rounds up. From 0 down the card counts
  // as inactive.
  TextDays->setText(
      left > 0 ? format(ToLang("SHOP_MONTHLYCARD_TIME"), ShopRules::DaysLeft(left))
               : ToLang("SHOP_INACTIVE"));
}

}  // namespace Kiv::UI
