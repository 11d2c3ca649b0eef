/*
 * Runs the shop window: opens it on the wished tab, creates and wires the page of each tab, and
 * takes a purchase from the buy button to the reward display. OnPanelTab records the chosen shop
 * and pack, which openPage, open and enterPage then read. A purchase passes RequestCreateOrder,
 * goes to MallModel, comes back as RELY_SHOP_CREATE_ORDER, is fulfilled at once and ends in
 * RelyFulfilledOrder. Answers can arrive after the shop has closed, so handlers test shopPanel,
 * which is set from wireShop until CloseView.
 */
#include "features/shop/NewMallController.h"

#include "config/GameConfigMgr.h"
#include "core/TabOf.h"
#include "features/arena/shared/ShopArenaPanel.h"
#include "features/shop/GoodsPanels.h"
#include "features/shop/PackPanels.h"
#include "features/shop/shared/OpenShop.h"
#include "features/shop/shared/ShopPanel.h"
#include "features/shop/shared/ShopSounds.h"
#include "features/shop/ShopBuyItemConfirmMsg.h"
#include "features/shop/ShopGemPanel.h"
#include "features/shop/ShopGiftPanel.h"
#include "features/shop/ShopVipPanel.h"
#include "features/tower/shared/ShopPagodaPanel.h"
#include "features/tracking/shared/TrackEvents.h"
#include "features/wishing/shared/WishingLotteryPanel.h"
#include "ui/dialogs/ArenaHelpPanel.h"

namespace Kiv::Controllers {

using namespace GameNotifyIds;
using enum ShopTypeNew;
using Self = NewMallController;

namespace {

const JsonValue& replyOf(const NotifyArg& arg) { return arg.As<Ref<Box<JsonValue>>>()->value; }

void showRewards(const JsonValue& reply) {
  auto sent = find(reply, "rewardList");
  // A reply without a rewardList is treated like an empty one, and no showcase opens.
  auto rewards = sent ? read<List<Ref<RewardItem>>>(*sent) : List<Ref<RewardItem>>();
  if (!rewards.empty()) CommRewardShowcase::Show(rewards);
}

/// Of the shops that ask how many.
Value rowOf(ShopTypeNew shop, int id) {
  auto tables = GameConfigMgr::Instance();
  switch (shop) {
    case SHOP_BLACK_MARKET:
      return tables->FindConfigShopBlackMarket(id);
    case SHOP_ARENA:
      return tables->FindConfigShopArena(id);
    case SHOP_EXCHANGE:
      return tables->FindConfigShopExchange(id);
    case SHOP_PAGODA:
      return tables->FindConfigShopPagoda(id);
    default:
      // An empty value for shops whose goods are ordered without the count dialog.
      return {};
  }
}

/// Each of their rows has a tab, and all share one page.
bool hasPacks(ShopTypeNew shop) { return shop == SHOP_ACTIVITY || shop == SHOP_WISHING; }

}  // namespace

void NewMallController::OnRegister() {
  accountModel = mvc->Find<AccountModel>();
  // The models have to be found before the two requests at the end, which go through mallModel.
  mallModel = mvc->Find<MallModel>();
  tabs_ = make<TabPanels>(viewManager);
  notifier->AddNotify(RELY_SHOP_CREATE_ORDER, {this, &Self::RelyCreateOrder})
      .AddNotify(RELY_SHOP_FULFILLED_ORDER, {this, &Self::RelyFulfilledOrder})
      .AddNotify(SHOW_SHOP_PANEL, {this, &Self::ShowShopPanel})
      .AddNotify(SHOW_MAllPANEL_CURRENRY, {this, &Self::ShowCurrencyShop})
      .AddNotify(REFRESH_SHOP_SUB_PANEL, {this, &Self::RefreshShopSubPanel})
      .AddNotify(RELY_SHOP_VIP_CLAIM, {this, &Self::ShopVipClaimItem})
      .AddNotify(REFRESH_PANEL, {this, &Self::RefreshShopPanel});
  RequstRefreshBlackMarketShop();
  RequestRefreshArenaShop();
}

// The shop

/// Ways to what is missing lead from the shop into the shop: then it comes to the front again.
void NewMallController::ShowShopPanel(NotifyArg& arg) {
  // An open shop is shown again as the same panel, keeping its pages.
  auto request = shopPanel ? viewManager->ShowView(shopPanel) : viewManager->ShowOnce<ShopPanel>();
  // The wish is copied, because arg belongs to the caller and the panel may start after this
  // method has returned.
  request->onStart = {this, [this, wish = arg.Params](ShopPanel& panel) { OnShopShown(panel, wish); }};
}

void NewMallController::OnShopShown(ShopPanel& panel, const Value& wish) {
  // HasTab is asked of the panel itself, so a wish is matched against the tabs this panel really
  // has. Without a match isInitParms stays false.
  Value tab = TabOf(wish, [&](int shop, int pack) { return panel.HasTab(ShopTypeNew(shop), pack); });
  panel.isInitParms = !tab.none();
  panel.SetData(tab);
  if (panel.isInitParms) panel.currentFirstButton = nullptr;  // a pack would stay chosen
  // A panel that merely came back to the front is wired already. Wiring it again would also send
  // the open orders again.
  if (shopPanel.get() != &panel) wireShop(panel);
}

/// For the "+" beside a currency. The callback runs when the player leaves the shop, also for whoever lacks
/// something else within it.
void NewMallController::ShowCurrencyShop(NotifyArg& arg) {
  // While the shop is open the callbacks add up, and CloseView runs them all. With no shop open,
  // those still waiting from an earlier call are dropped.
  if (!shopPanel) onLeft_.clear();
  if (arg.Callback) onLeft_.add(arg.Callback);
  OpenShop(arg.As<Currency>() == Currency::GEM ? SHOP_RECHARGE : SHOP_BLACK_MARKET);
}

void NewMallController::wireShop(ShopPanel& panel) {
  // From here on the other handlers take the shop as open, and OnShopShown knows this panel as
  // wired.
  shopPanel = &panel;
  panel.OnTab = {this, &Self::OnPanelTab};
  panel.RefreshShopButtonRedDot = {this, &Self::RefreshShopButtonRedDot};
  panel.OnCloseView = {this, &Self::CloseView};
  // Each newly opened shop is a chance to finish orders whose answer was lost earlier.
  mallModel->FulfilOpenOrders();
}

void NewMallController::CloseView() {
  // Pages go before the window that is their parent.
  tabs_->Close();
  // Emptied before the view closes and before REFRESH_PANEL is sent: this controller listens to
  // that message too, and RefreshShopPanel must find no shop to redraw.
  viewManager->CloseView(std::exchange(shopPanel, nullptr));
  crtView = nullptr;
  notifier->SendNotify(REFRESH_PANEL);
  // The lottery view may still be open beneath or beside the shop, and home music must not start
  // over it.
  if (!viewManager->IsOpen<WishingLotteryPanel>()) ShopSounds::PlayHomeMusic();
  // The list is taken out before the calls, so a callback that opens the shop again can add to a
  // fresh list without disturbing this loop.
  for (const NotifyCallback& tell : std::exchange(onLeft_, {})) tell({});
}

/// What the player has, and so which prices are red.
void NewMallController::RefreshShopPanel() {
  if (!shopPanel) return;
  // The balances in the window first, then the page in front. Pages behind it are redrawn by
  // enterPage when their tab is chosen.
  shopPanel->RefreshShopRes();
  if (crtView) crtView->Refresh();
}

void NewMallController::RefreshShopButtonRedDot() {
  notifier->SendNotify(REDDOT_SHOP, FunctionID::FUNCTION_ID_SHOP);
}

void NewMallController::OnShowDesc(const std::string& text) { ArenaHelpPanel::Show(text); }

// Its pages

void NewMallController::OnPanelTab(ShopTypeNew shopType, int id) {
  notifier->SendNotify(
      TRACK_EVENT_UI_CLICK, format("mall.entrance.{0}", int(shopType)),
      NSThirdSDK::TrackEventUiClick::EVERY_CLICK);
  // Both must be stored before openPage, since open and enterPage take the shop and pack from
  // these fields and not from parameters.
  chosenShop_ = shopType;
  chosenPack_ = id;
  openPage();
}

void NewMallController::openPage() {
  // clang-format off
  switch (chosenShop_) {
    case SHOP_BLACK_MARKET: return open(shopBlackMarketPanel);
    case SHOP_ARENA:        return open(shopArenaPanel);
    case SHOP_EXCHANGE:     return open(shopExchangPanel);
    case SHOP_RECHARGE:     return open(shopGemPanel);
    case SHOP_GIFT:         return open(shopGiftPanel);
    case SHOP_ACTIVITY:     return open(shopActivityPanel);
    case SHOP_VIP:          return open(shopVipPanel);
    case SHOP_PAGODA:       return open(shopPagodaPanel);
    case SHOP_WISHING:      return open(shopWishingGiftPanel);
    default:                return tabs_->Choose(int(chosenShop_));
  }
  // clang-format on
}

template <class Page>
void NewMallController::open(Weak<Page>& field) {
  // Holding field by reference is sound after open has returned, because it refers to one of this
  // controller's own members. The page is stored and its actions are connected before the player
  // can use it.
  auto keep = [this, &field](Page& page) {
    field = &page;
    wire(page);
  };
  auto request = tabs_->Choose<Page>(int(chosenShop_), {this, keep}, {this, &Self::enterPage});
  // Without a request there is nothing to place; parent and data are set only where one was made.
  if (!request) return;
  request->parent = shopPanel->SubPanel;
  if (hasPacks(chosenShop_)) request->data = chosenPack_;
}

void NewMallController::enterPage() {
  crtView = tabs_->Chosen();
  // The page is kept per shop, not per pack. Going from pack 3 to pack 7 of the same shop finds
  // the same page, and only this call tells it of the change. It must come before Refresh, which
  // draws the chosen pack.
  if (hasPacks(chosenShop_)) crtView->SetData(chosenPack_);
  crtView->Refresh();  // the player may have more or less by now
}

void NewMallController::wire(ShopActivityPanel& page) { page.OnBuy = {this, &Self::RequestCreateOrder}; }
void NewMallController::wire(ShopWishingGiftPanel& page) { page.OnBuy = {this, &Self::RequestCreateOrder}; }
void NewMallController::wire(ShopGiftPanel& page) { page.OnBuy = {this, &Self::RequestCreateOrder}; }
void NewMallController::wire(ShopExchangePanel& page) {
  page.OnBuy = {this, &Self::RequestCreateOrderOfSelectNum};
}

void NewMallController::wire(ShopArenaPanel& page) {
  page.OnBuy = {this, &Self::RequestCreateOrderOfSelectNum};
  page.OnRefreshArena = {this, &Self::RequestRefreshArenaShop};
  // Asked for when the page is wired, not each time its tab is chosen.
  RequestRefreshArenaShop();
}

void NewMallController::wire(ShopBlackmarketPanel& page) {
  page.OnBuy = {this, &Self::RequestCreateOrderOfSelectNum};
  // Nothing is requested here: the page calls this itself, once, when the time of its goods has
  // run out.
  page.OnRefreshShop = {this, &Self::RequstRefreshBlackMarketShop};
}

void NewMallController::wire(ShopGemPanel& page) {
  page.OnBuy = {this, &Self::RequestCreateOrder};
  page.OnShowDesc = {this, &Self::OnShowDesc};
}

void NewMallController::wire(ShopPagodaPanel& page) {
  page.OnBuy = {this, &Self::RequestCreateOrderOfSelectNum};
  RequestRefreshPagodaShop();
}

void NewMallController::wire(ShopVipPanel& page) {
  page.OnBuy = {this, &Self::RequestCreateOrder};
  page.OnClaim = {this, &Self::RequestVipClaim};
  page.ShowDescMsg = {this, &Self::OnShowDesc};
}

void NewMallController::RefreshShopSubPanel(NotifyArg& arg) {
  auto shopType = arg.As<ShopTypeNew>();
  if (!shopPanel) return;
  // Sync has just set the counter for this shop, so a dot would otherwise light up on the very tab
  // that is open.
  if (shopType == chosenShop_) shopPanel->ClearRedDot(shopType);  // the player is looking at the news
  // A pack that was delivered late takes nobody from another tab.
  if (hasPacks(shopType) && !hasPacks(chosenShop_)) return shopPanel->RefreshShopRedDot();
  // Packs have tabs of their own, so a change there has to redraw the whole window. For another
  // shop its page is enough, even when it lies behind the chosen one, and a tab without a page is
  // skipped.
  if (auto view = hasPacks(shopType) ? Ref<MVCViewBase>(shopPanel) : tabs_->At(int(shopType)))
    view->Refresh();
  shopPanel->RefreshShopRedDot();
}

void NewMallController::RequstRefreshBlackMarketShop() { mallModel->RequestRefreshBlackMarketShop(); }
void NewMallController::RequestRefreshArenaShop() { mallModel->RequestArenaShop(); }
void NewMallController::RequestRefreshPagodaShop() {
  // The tower's shop is asked for by message, unlike the two above, which go through MallModel.
  notifier->SendNotify(REQUEST_CLIMBING_TOWER_SHOP_REFRESH);
}

// A purchase

void NewMallController::RequestCreateOrderOfSelectNum(
    ShopTypeNew shopTypeNew, int productId, int, int, float) {
  auto request = viewManager->ShowOnce<ShopBuyItemConfirmMsg>();
  // Count and price passed by the page are ignored: the dialog works from the table row and
  // reports the chosen count to RequestCreateOrder.
  request->data = rowOf(shopTypeNew, productId);
  request->onStart = {this, &Self::wireDialog};
}

void NewMallController::wireDialog(ShopBuyItemConfirmMsg& dialog) {
  dialog.OnBuy = {this, &Self::RequestCreateOrder};
}

void NewMallController::RequestCreateOrder(
    ShopTypeNew shopTypeNew, int productId, int num, int costType, float cost, const std::string& name) {
  // The gift table is searched only for SHOP_GIFT, as the ids of other shops belong to other
  // tables.
  bool isForVips =
      shopTypeNew == SHOP_GIFT && GameConfigMgr::Instance()->FindConfigShopGift(productId)->vip == 1;
  if (isForVips && !accountModel->IsVip()) return Ask::Tell("SHOP_VIP_PURCHASE_TIPS");
  // cost is for one piece, so the balance check and the tracked price both need this total.
  float total = PriceOfAll(cost, num);
  if (!isResEnough(costType, total)) return;
  bool isForMoney = Currency(costType) == Currency::DOLLAR;
  // Set anew for each order that gets this far, so an order for gems also clears what an earlier
  // money order left behind. It has no order id until the server answers.
  forMoney_ = isForMoney ? MoneyOrder{name, total} : Opt<MoneyOrder>();
  mallModel->CreateOrder(shopTypeNew, productId, num);
}

bool NewMallController::isResEnough(int costType, float cost) {
  auto balance = ShopRules::Balance(*mvc.lock(), costType);
  // A currency for which Balance has no value passes unchecked. Otherwise a balance of 300 covers
  // a price of 300, and 299 does not.
  if (!balance || float(*balance) >= cost) return true;
  tellShortage(costType, cost);
  return false;
}

void NewMallController::tellShortage(int costType, float cost) {
  switch (Currency(costType)) {
    case Currency::GEM:
      return Ask::Confirm("TEXT_GEM_NOT_ENOUGH", {this, &Self::goToGems}, {}, "TEXT_GET_WAY_GO");
    case Currency::COIN: {
      // The window for missing items is used only if somebody listens for it; otherwise the player
      // would get no answer at all.
      if (!NotifyCenter::Instance()->HasReceiver(SHOW_LACK_ITEM)) return Ask::Tell("TEXT_COIN_NOT_ENOUGH");
      auto coins = make<CombineNeedItemData>();
      coins->resource = Currency::COIN;
      // Prices are fractions here but coins are whole, so 99.5 asks for 100.
      coins->num = saturated(std::ceil(cost));
      coins->ownedNum = accountModel->FindCurrencyAmount(Currency::COIN);
      return notifier->SendNotify(SHOW_LACK_ITEM, List{coins});
    }
    case Currency::MEDAL:
      return Ask::Tell("TEXT_MEDAL_NOT_ENOUGH");
    case Currency::PAGODA:
      return Ask::Tell("TEXT_OBTAIN_CURRENCY_NOT_ENOUGH_15");
    default:
      return Ask::Tell("SHOP_EXCHANGE_TIP_1");
  }
}

void NewMallController::goToGems() { OpenShop(SHOP_RECHARGE); }

void NewMallController::RelyCreateOrder(NotifyArg& arg) {
  CurrentOrderId = textOf(member(replyOf(arg), "orderId"));
  // Ties the noted money order to its id, which RelyFulfilledOrder compares before it reports the
  // sale.
  if (forMoney_) forMoney_->orderId = CurrentOrderId;
  // Fulfilment follows directly, with the purchase data left empty.
  mallModel->FulfilOrder(CurrentOrderId);
}

void NewMallController::RelyFulfilledOrder(NotifyArg& arg) {
  auto shop = ShopTypeNew(read<int>(member(replyOf(arg), "shopType")));
  // The exchange empties forMoney_, so one payment is reported at most once. Orders for other
  // currencies leave it empty and report nothing.
  if (auto paid = std::exchange(forMoney_, {}); paid && paid->orderId == CurrentOrderId)
    notifier->SendNotify(TRACK_EVENT, NSThirdSDK::TrackEventShopBuy::New(paid->name, paid->price));
  // Gifts and packs get a short text, as does the VIP purchase; the remaining shops show the
  // rewards listed in the reply.
  if (shop == SHOP_GIFT || hasPacks(shop))
    Ask::Tell("TEXT_REWARDS_TIPS");
  else if (shop == SHOP_VIP)
    Ask::Tell("TEXT_SHOP_VIP_BUY_SUCCESSFUL");
  else
    showRewards(replyOf(arg));
  RefreshShopPanel();
  // The shop may have been closed while the order was under way. The rewards, the red dot outside
  // and the sound come regardless.
  if (shopPanel) shopPanel->RefreshShopRedDot();
  RefreshShopButtonRedDot();
  notifier->SendNotify(SCENE_PLAYSFX, make<SoundNotifyArg>("Kiv_SE006"));
}

// What VIPs get every day

void NewMallController::RequestVipClaim() { mallModel->RequestVipClaim(); }

void NewMallController::ShopVipClaimItem(NotifyArg& arg) {
  showRewards(replyOf(arg));
  RefreshShopButtonRedDot();
  // The VIP page is redrawn even when another tab is in front, so the claimed reward does not stay
  // on offer there. RefreshShopPanel covers only the balances and the page in front.
  if (auto page = tabs_->At(int(SHOP_VIP))) page->Refresh();
  RefreshShopPanel();
  if (shopPanel) shopPanel->RefreshShopRedDot();
}

}  // namespace Kiv::Controllers
