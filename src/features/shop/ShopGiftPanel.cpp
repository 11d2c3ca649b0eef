/*
 * Shows gift packs in a scrolling list whose cells can pass from one pack to another. The panel's
 * first Refresh() sorts the rows and fills the list; later ones redraw the cells. A cell gets its
 * row in SetData() and is drawn by OnShopGiftItemActive(), which runs OnInit() before
 * RefreshShopView() because the drawing needs accountModel. A sold-out pack swaps its buy button
 * for a countdown that OnUpdate() drives through Timer().
 */
#include "features/shop/ShopGiftPanel.h"

#include "config/GameConfigMgr.h"
#include "core/ClassExtentions.h"
#include "core/GameContext.h"

namespace Kiv::UI {

using enum ShopLimitType;

// The page

void ShopGiftPanel::OnInitialize() {
  accountModel = mvc->Find<AccountModel>();
  GiftScrollView->component<ScrollView>()->vertical = false;
  ItemsSrollView->OnItemInit.set({this, &ShopGiftPanel::OnShopGiftItemActive});
  ItemsSrollView->ItemPrototype<ShopGiftItem>();
  ItemsSrollView->ChangeItemTemplate(GetDependency("UI/Shop/ShopGiftItem"));
}

void ShopGiftPanel::Refresh() {
  // As long as no row was on offer, the list stays empty and the next refresh tries to build it
  // again.
  if (ItemsSrollView->DataCount() == 0) return CreateShopGemItem();
  for (const auto& card : ItemsSrollView->GetItems()) OnShopGiftItemActive(*card);
}

void ShopGiftPanel::CreateShopGemItem() {
  List<Ref<ConfigShopGift>> offered, soldOut;
  for (const Ref<ConfigShopGift>& row : GameConfigMgr::Instance()->config()->ShopGift.values()) {
    ShopGoods goods = ShopGoods::Of(ShopTypeNew::SHOP_GIFT, row);
    PurchaseLimit limit = goods.limit(*accountModel);
    // Relies on the order of the enum values from DAILY to Month. A limited row outside that range
    // is left out; an unlimited one is kept whatever its period.
    bool hasPeriod = goods.period >= DAILY && goods.period <= Month;
    if (limit.isLimited() && !hasPeriod) continue;
    // A limit of 3 with 3 bought leaves 0: a DAILY pack then goes behind those on offer, and a
    // LIFELONG one is dropped.
    if (!limit.isSoldOut())
      offered.add(row);
    else if (goods.period != LIFELONG)
      soldOut.add(row);
  }
  offered.addAll(soldOut);
  ItemsSrollView->Fill(offered);
}

void ShopGiftPanel::OnShopGiftItemActive(IUIScrollItem& cell) {
  auto& card = dynamic_cast<ShopGiftItem&>(cell);
  card.OnInit();
  card.RefreshShopView();
  card.OnBuy = OnBuy;
}

// A pack

void ShopGiftItem::SetData(Value row) {
  // Ends the countdown of the row that the cell held before. RefreshShopView() starts it again if
  // the new pack is sold out.
  DisableUpdateHook();
  configShopGift = row.to<Ref<ConfigShopGift>>();
}

void ShopGiftItem::OnInit() {
  accountModel = mvc->Find<AccountModel>();
  OnTap(ButtonBuy, {this, [this] { goods().orderOne(OnBuy); }});
  ItemScrollView->component<ScrollView>()->horizontal = false;  // such drags move the list of packs
}

// The order matters: InitGiftItemUI() shows the limit of a limited pack, and RefreshBuyBtnStatus()
// hides it again if the pack is sold out. The latter also sets isOpenTimer, on which the update
// hook depends.
void ShopGiftItem::RefreshShopView() {
  InitGiftItemUI();
  CreateShopGiftSubItem();
  RefreshBuyBtnStatus();
  if (isOpenTimer) EnableUpdateHook();
}

void ShopGiftItem::InitGiftItemUI() {
  const ConfigShopGift& row = *configShopGift;
  TextName->setText(ToLang(row.name));
  ImageHot->setActive(row.vip == 1 || row.isHot == 1);
  TextHOT->setText(row.vip == 1 ? "VIP" : ToLang("HOT"));
  Bg->ChangeClipByIndex(row.bg);
  ImageBackBg->ChangeClipByIndex(row.bg);
  ShowPicture(ImageTile, "Background/" + row.titleBg);
  TextBouns->setText(row.bouns);
  ImageBouns->setActive(!row.bouns.empty());

  LimitTimesObj->setActive(row.buyCountLimit != PurchaseLimit::none);
  TextLimit->setText(goods().limitText(*accountModel));
  TextTime->setAlign(goods().period == TIME ? Align::Left : Align::Center);

  // Tests the cost before the cut-off. For a free pack the price and its sign are still filled in,
  // then hidden.
  bool isFree = row.cost == 0;
  ShownPrice{TextPice, ImageBuyType}.show(*mvc.lock(), goods());
  ImageBuyType->node().setActive(!isFree);
  TextPice->node().setActive(!isFree);
  TextFree->node().setActive(isFree);
}

void ShopGiftItem::CreateShopGiftSubItem() {
  shopGiftSubItems.Fill(*this, shopGiftSubItemTemplate, Content, configShopGift->items);
}

void ShopGiftItem::RefreshBuyBtnStatus() {
  isOpenTimer = goods().limit(*accountModel).isSoldOut();
  TimeLimitObj->setActive(isOpenTimer);
  ButtonBuy->node().setActive(!isOpenTimer);
  BtnEffect->setActive(!isOpenTimer);
  if (isOpenTimer) LimitTimesObj->setActive(false);
  TextTime->setText("");  // not the time of the pack that the cell showed before
  // Called here so that the time stands there at once, not just from the next update on.
  Timer();
  TextTime->node().setActive(!TextTime->text().empty());  // what was bought for good does not come back
}

// The update hook can still be on when a pack can be bought again, since SetData() is what turns
// it off; the first check then ends the call.
void ShopGiftItem::Timer() {
  if (!isOpenTimer) return;
  auto server = GameContext::Instance();
  switch (ShopLimitType(configShopGift->buyCountLimitType)) {
    case TIME:
      return TimeTypeTimer();
    case DAILY:
      return DailyTypeTimer(server->NextRefreshTime());
    case WEEK:
      return DailyTypeTimer(server->NextMondayTime());
    case Month:
      return DailyTypeTimer(server->NextMonthOneDayTime());
    default:
      return;
  }
}

void ShopGiftItem::TimeTypeTimer() { showTimeLeft(configShopGift->endTime - ServerTimeMills()); }

// Serves weeks and months as well, as it just measures the time from the server's clock to the
// given target.
void ShopGiftItem::DailyTypeTimer(DateTime target) {
  showTimeLeft(target.msSince(GameContext::Instance()->ServerTime()));
}

// Below a second there is no text, and TextTime keeps what it holds: nothing right after a
// refresh, or the last time shown during a countdown.
void ShopGiftItem::showTimeLeft(int64_t milliseconds) {
  if (auto text = ShopRules::TimeLeftText(milliseconds)) TextTime->setText(*text);
}

// What it holds

void ShopGiftSubItem::RefreshShopView() {
  configShopGiftItem = shown();
  InitUI();
}

void ShopGiftSubItem::InitUI() {
  box_->SetData(ShopGoods::RewardOf(*configShopGiftItem));
  box_->Refresh();
  TxtItemName->node().setActive(false);
  // TxtItemName is hidden, but its text is still read for the line with the bullet.
  TextDesc->setText("• " + TxtItemName->text());
}

}  // namespace Kiv::UI
