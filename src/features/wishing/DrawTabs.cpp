/*
 * Shows the prices, texts and prizes of the draw tabs and passes taps on as a kind and a number of
 * draws; the drawing itself is left to OnLottery. The coin and gem tabs share one class and differ
 * by kind_. They follow the time left on each update and refresh when the free draw is due. The
 * card tab serves two kinds and shows prices only. Prices are compared with the account in
 * Refresh, so it has to run again when the balance changes.
 */
#include "features/wishing/DrawTabs.h"

#include "config/GameConfigMgr.h"
#include "core/ClassExtentions.h"
#include "core/UtilTools.h"
#include "features/shop/ShopRules.h"
#include "features/wishing/ResultPanels.h"
#include "framework/mvc/IMVCViewManager.h"
#include "framework/ServerClock.h"

namespace Kiv::UI {

using enum WishingLotteryType;

namespace {

// Rows are found by voucher and type together, and 0 stands for a draw without a voucher. The
// callers test the result for null before they use it.
Ref<ConfigWishingLottery> rowOf(WishingLotteryType kind) {
  constexpr int noVoucher = 0;
  return GameConfigMgr::Instance()->FindConfigWishingLotteryForVoucherIdAndType(noVoucher, int(kind));
}

template <class Tab>
void drawOn(Tab* tab, const Ref<Button>& button, WishingLotteryType kind, int times) {
  // OnLottery is read at the tap and not here, so the owner may set it after OnInitialize. The
  // kind and the number are copied, as the parameters are gone by then.
  OnTap(button, {tab, [=] { tab->OnLottery(kind, times); }});
}

}  // namespace

// Coins and gem tickets

void FreeLotteryPanel::OnInitialize() {
  if (!rowOf(kind_)) return viewManager()->CloseView(*this);  // nothing is drawn here
  wishingLotteryModel = mvc->Find<WishingLotteryModel>();
  drawOn(this, ButtonOneSummon, kind_, 1);
  drawOn(this, ButtonTenSummon, kind_, WishingRules::manyDraws);
  // Only after the model has been found, because the update reads the free time from it.
  EnableUpdateHook();
  // Must be filled before InitEquip, which also needs the config that InitUI sets.
  starObjs = {Star0, Star1, Star2, Star3};
  InitUI();
  InitEquip();
}

void FreeLotteryPanel::InitUI() {
  ShowPicture(Bg, "Background/wishing_1");
  config = rowOf(kind_);
  TextDesc->setText(config->desc);
}

void FreeLotteryPanel::InitEquip() {
  for (int i = 0; i < config->items.size(); ++i) {
    const ConfigWishingLotteryItem& entry = *config->items[i];
    ItemFace face = ItemFace::Of(RewardCategory(entry.itemType), entry.itemId, 0);
    // Places count from 1, so the first item goes to "Image1". Items without a place or without a
    // face are passed over.
    auto place = EquipGroud->child(format("Image{0}", i + 1));
    if (!place || face.kind == ItemFace::Kind::Nothing) continue;
    ShowPicture(place->component<Image>(), face.icon);
    // There are four rows of stars, so equipment from the fifth item on gets a picture but no
    // stars.
    if (face.kind == ItemFace::Kind::Equipment && starObjs.hasIndex(i))
      InitStars(starObjs[i], GameConfigMgr::Instance()->FindEquipment(face.id));
  }
}

void FreeLotteryPanel::InitStars(const Ref<Node>& stars, const Ref<ConfigEquipment>& equipment) {
  LightStars(*stars, "Image", equipment->star);
}

void FreeLotteryPanel::Refresh() {
  UIFreeLotteryPanel::Refresh();
  bool isFree =
      kind_ == COIN ? wishingLotteryModel->CoinLotteryIsFree() : wishingLotteryModel->GemLotteryIsFree();
  // Either the countdown or the red dot is visible. RefreshTime also takes a visible countdown as
  // the sign that the tab still shows the draw as not free.
  ImageTime->setActive(!isFree);
  redDot->setActive(isFree);
  // Only the single draw can be free; the many draws keep their price.
  TextOneCostNum->setText(isFree ? "Free" : priceText(1));
  TextTenCostNum->setText(priceText(WishingRules::manyDraws));
}

void FreeLotteryPanel::RefreshTime() {
  // No text means that the wait is over. Refresh hides the countdown once the draw is free, and
  // from then on the updates don't refresh again.
  if (auto text = ShopRules::TimeLeftText(untilFree(), "{0}d:{1}h"))
    TextTime->setText(*text);
  else if (ImageTime->active())
    Refresh();  // it is free now
}

std::string FreeLotteryPanel::priceText(int times) const {
  int price = WishingRules::Price(kind_, times);
  bool canPay = WishingRules::CanPay(*mvc->Find<AccountModel>(), kind_, times);
  // Coin prices are shortened by ToMNumber, while gem tickets are written out in full.
  return RedUnless(canPay, "X" + (kind_ == COIN ? ToMNumber(price) : std::to_string(price)));
}

int64_t FreeLotteryPanel::untilFree() const {
  // In milliseconds; zero or less once the moment has passed.
  return wishingLotteryModel->FreeTime(kind_) - ServerTimeMills();
}

// Cards

void CardTicketLotteryPanel::OnInitialize() {
  drawOn(this, ButtonBlueOneTicket, BLUE_CAR_TICKET, 1);
  drawOn(this, ButtonBlueTenTicket, BLUE_CAR_TICKET, WishingRules::manyCardDraws);
  drawOn(this, ButtonPurpleOneTicket, PURPLE_CAR_TICKER, 1);
  drawOn(this, ButtonPurpleTenTicket, PURPLE_CAR_TICKER, WishingRules::manyCardDraws);
  InitUI();
}

void CardTicketLotteryPanel::InitUI() {
  ShowPicture(Bg, "Background/wishing_2");
  blueConfig = rowOf(BLUE_CAR_TICKET);
  purpleConfig = rowOf(PURPLE_CAR_TICKER);
  // The tab closes only if both kinds are missing; with one row it still shows that kind's text.
  if (!blueConfig && !purpleConfig) return viewManager()->CloseView(*this);
  if (blueConfig) TextBlueDesc->setText(blueConfig->desc);
  if (purpleConfig) TextPurpleDesc->setText(purpleConfig->desc);
}

void CardTicketLotteryPanel::Refresh() {
  UICardTicketLotteryPanel::Refresh();
  // The account is looked up once and shared by the four prices below.
  auto price = [account = mvc->Find<AccountModel>()](WishingLotteryType kind, int times) {
    return RedUnless(WishingRules::CanPay(*account, kind, times), WishingRules::Price(kind, times));
  };
  TextBlueOneCostNum->setText(price(BLUE_CAR_TICKET, 1));
  TextBlueTenCostNum->setText(price(BLUE_CAR_TICKET, WishingRules::manyCardDraws));
  TextPurpleOneCostNum->setText(price(PURPLE_CAR_TICKER, 1));
  TextPurpleTenCostNum->setText(price(PURPLE_CAR_TICKER, WishingRules::manyCardDraws));
}

}  // namespace Kiv::UI
