/*
 * Runs the dialog in which the player picks how many pieces of an article to buy. Refresh takes
 * the row from Data(), turns it into ShopGoods and shows it; then the slider and the two buttons
 * change the number. choose() brings number, slider, total price and buttons into line, and it
 * reads goods_ and MaxNum, so show() has to run before it. Buying hands the choice to OnBuy and
 * closes the dialog.
 */
#include "features/shop/ShopBuyItemConfirmMsg.h"

#include "core/ClassExtentions.h"

namespace Kiv::UI {

using enum ShopTypeNew;

constexpr int tokenPicture = 4;

void ShopBuyItemConfirmMsg::OnInitialize() {
  OnTap(CloseBtn, {this, &ShopBuyItemConfirmMsg::CloseThisView});
  OnTap(BuyBtn, {this, &ShopBuyItemConfirmMsg::OnBuyItemClick});
  OnTap(BtnAdd, {this, &ShopBuyItemConfirmMsg::OnAdd});
  OnTap(BtnReduce, {this, &ShopBuyItemConfirmMsg::OnReduce});
  SliderObj->changed.set({this, &ShopBuyItemConfirmMsg::SliderChangeValue});
  accountModel = mvc->Find<AccountModel>();
  box_ = BindViewComponent<CommonItemBox>(CommonItemBoxTemplate);
}

// Data() holds a row of one shop; the conversions to the other row types give null and are passed
// over.
void ShopBuyItemConfirmMsg::Refresh() {
  if (auto row = Data().to<Ref<ConfigShopBlackMarket>>()) RefreshBlackMarket(row);
  if (auto row = Data().to<Ref<ConfigShopExchange>>()) RefreshExchange(row);
  if (auto row = Data().to<Ref<ConfigShopArena>>()) RefreshArena(row);
  if (auto row = Data().to<Ref<ConfigShopPagoda>>()) RefreshPagoda(row);
  TextLimit->setText(ToLang(MaxNum == withoutLimit ? "SHOP_QUANTITY_1" : "SHOP_QUANTITY_2"));
  // Chooses the current number again, so that it is fitted to the new limit and the total is
  // worked out for the new goods.
  choose(buyNum);
}

void ShopBuyItemConfirmMsg::RefreshBlackMarket(const Ref<ConfigShopBlackMarket>& row) {
  show(ShopGoods::Of(SHOP_BLACK_MARKET, row), row->bouns);
}

void ShopBuyItemConfirmMsg::RefreshExchange(const Ref<ConfigShopExchange>& row) {
  show(ShopGoods::Of(SHOP_EXCHANGE, row), row->bouns);
}

void ShopBuyItemConfirmMsg::RefreshArena(const Ref<ConfigShopArena>& row) {
  show(ShopGoods::Of(SHOP_ARENA, row), row->bouns);
}

void ShopBuyItemConfirmMsg::RefreshPagoda(const Ref<ConfigShopPagoda>& row) {
  show(ShopGoods::Of(SHOP_PAGODA, row), row->bouns);
}

void ShopBuyItemConfirmMsg::show(const ShopGoods& goods, const std::string& bonus) {
  goods_ = goods;
  shopTypeNew = goods.shop;
  id = goods.id;
  costId = goods.costId;
  cost = goods.price();
  shopItemName = goods.name;
  if (PurchaseLimit limit = goods.limit(*accountModel); limit.isLimited()) MaxNum = limit.left();

  titleText->setText(goods.name);
  TextBouns->setText(bonus);
  ImageBouns->setActive(!bonus.empty());
  box_->SetData(goods.items.first());
  box_->Refresh();
  ItemFace face = ItemFace::Of(goods.items.first());
  ContentText->setText(face.kind == ItemFace::Kind::Equipment ? face.name : face.desc);
  ShownPrice{OnePriceText, OnePriceType, tokenPicture}.show(*mvc.lock(), goods);
}

void ShopBuyItemConfirmMsg::SliderChangeValue(float value) {
  constexpr float tolerance = 1e-4f;  // 7/10 times 10 is a little more than 7
  // Rounds up to the next whole piece: 0.63 of 10 gives 6.3 and so 7, after which choose() moves
  // the slider to 0.7. At 0 the result is 0, which choose() raises to 1.
  int count = int(std::ceil(value * float(MaxNum) - tolerance));
  logInfo(format("value:{0}, num:{1}", value, count));
  choose(count);
}

void ShopBuyItemConfirmMsg::choose(int count) {
  // The inner max keeps the upper bound from falling below 1 when nothing is left, since
  // std::clamp is undefined for crossed bounds.
  buyNum = std::clamp(count, 1, std::max(MaxNum, 1));
  // Set silently, so that moving the slider from here doesn't report a change and lead back into
  // choose().
  SliderObj->setSilent(ratio(buyNum, MaxNum));
  TextNum->setText(format(MaxNum == withoutLimit ? "{0}" : "{0}/{1}", buyNum, MaxNum));
  ShownPrice{AllPriceText, AllPriceType, tokenPicture}.show(*mvc.lock(), goods_, buyNum);
  RefreshAddAndReduceBtnStatus();
}

void ShopBuyItemConfirmMsg::RefreshAddAndReduceBtnStatus() {
  // Compares with >= because the number stays at 1 even when MaxNum is 0.
  UIComponentExtensions::DOGray(BtnAdd->node().component<Image>(), buyNum >= MaxNum);
  UIComponentExtensions::DOGray(BtnReduce->node().component<Image>(), buyNum == 1);
}

void ShopBuyItemConfirmMsg::OnBuyItemClick() {
  // cost is the price taken without a number; the number goes along separately in buyNum.
  OnBuy(shopTypeNew, id, buyNum, costId, cost, shopItemName);
  CloseThisView();
}

}  // namespace Kiv::UI
