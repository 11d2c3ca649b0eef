#include "features/wishing/WishingLotteryController.h"

#include "config/GameConfigMgr.h"
#include "core/GameConstants.h"
#include "core/TabOf.h"
#include "features/shop/shared/OpenShop.h"
#include "features/shop/shared/ShopSounds.h"
#include "features/wishing/DrawTabs.h"
#include "features/wishing/ResultPanels.h"
#include "features/wishing/SceneWishing.h"
#include "features/wishing/shared/WishingLotteryPanel.h"
#include "features/wishing/VoucherPanels.h"
#include "features/wishing/WishingDetailsPanel.h"
#include "framework/messages/NotifyHelper.h"

namespace Kiv::Controllers {

using namespace GameNotifyIds;
using Self = WishingLotteryController;
using Tab = WishingLotteryButtonType;

namespace {

const JsonValue& replyOf(const NotifyArg& arg) { return arg.As<Ref<Box<JsonValue>>>()->value; }

bool isTab(Tab type) { return type >= Tab::COIN && type <= Tab::VOUCHER; }

/// What the player may choose from with a voucher; none for one that gives what it gives.
Ref<ConfigBundle> choiceOf(int voucherId) {
  auto voucher = GameConfigMgr::Instance()->FindItem(voucherId);
  auto bundle = voucher ? GameConfigMgr::Instance()->FindConfigBundle(voucher->attrValue) : nullptr;
  return bundle && bundle->rewardType == BundleType::CUSTOM_N ? bundle : nullptr;
}

/// Not within the tap on one of its own buttons.
Task<> unloadWhenIdle() {
  co_await frameEnd();
  unloadScene(SceneWishing::address);
}

}  // namespace

void WishingLotteryController::OnRegister() {
  accountModel = mvc->Find<AccountModel>();
  tabs_ = make<TabPanels>(viewManager);
  notifier->AddNotify(SHOW_WISHING_LOTTERY_PANEL, {this, &Self::ShowWishingLotteryPanel})
      .AddNotify(REFRESH_PANEL, {this, &Self::RefreshPanel})
      .AddNotify(RELY_WISHING_LOTTERY, {this, &Self::RelyWishingLottery})
      .AddNotify(RELY_WISHING_USE_ITEM, {this, &Self::RelyWishingUseItem})
      .AddNotify(WISHING_REQUEST_FAILED, {this, &Self::leaveScene})
      .AddNotify(SHOW_WISHING_SKIP_PANEL, {this, &Self::EventOnSkip})
      .AddNotify(SHOW_WISHING_RESULT_PANEL, {this, &Self::ShowWishingLotteryGetItem})
      .AddNotify(SHOW_WISHING_EXCHANGE_RESULT_PANEL, {this, &Self::PlayOpenBox})
      .AddNotify(S2C_SYNC_ITEM, {this, &Self::refreshAfterReply})  // tickets can be bought above the altar
      .AddNotify(S2C_SYNC_BASIC, {this, &Self::refreshAfterReply});
}

// The panel

void WishingLotteryController::ShowWishingLotteryPanel(NotifyArg& arg) {
  auto request =
      wishingLotteryPanel
          ? viewManager->ShowView(wishingLotteryPanel)
          : viewManager->ShowOnce<WishingLotteryPanel>();
  auto isThere = [](int type, int) { return isTab(Tab(type)); };
  request->data = TabOf(arg.Params, isThere, List<int>{int(Tab::GEM), 0});
  request->onStart = {this, [this](WishingLotteryPanel& panel) { wire(panel); }};
}

void WishingLotteryController::wire(WishingLotteryPanel& panel) {
  wishingLotteryPanel = &panel;
  firstTab_ = Tab(panel.shown().first());
  panel.OnTab = {this, &Self::OnPanelTab};
  panel.OnCloseView = {this, &Self::CloseView};
  panel.GotoShop = {this, &Self::GotoShop};
  panel.OnDetail = {this, &Self::OnDetail};
}

/// The player stays at his tab. That of the vouchers goes with the last of them.
void WishingLotteryController::RefreshPanel() {
  if (!wishingLotteryPanel) return;
  bool isGone = chosenTab_ == Tab::VOUCHER && accountModel->FindItemByType(GlobalCategory::VOUCHER).empty();
  wishingLotteryPanel->SetData(List<int>{int(isGone ? firstTab_ : chosenTab_), 0});
  wishingLotteryPanel->Refresh();
}

void WishingLotteryController::CloseView() {
  tabs_->Close();
  viewManager->CloseView(std::exchange(wishingLotteryPanel, nullptr));
  crtView = nullptr;
}

void WishingLotteryController::GotoShop(Tab type) {
  if (type == Tab::COIN || type == Tab::GEM) OpenShop(ShopTypeNew::SHOP_BLACK_MARKET);
  if (type == Tab::CARDTICKET) OpenShop(ShopTypeNew::SHOP_EXCHANGE);
}

void WishingLotteryController::OnDetail(Tab type) {
  viewManager->ShowOnce<WishingDetailsPanel>()->onStart = {
      this, [this, type](WishingDetailsPanel& panel) {
        panel.OnClose = {this, [this] { viewManager->CloseView<WishingDetailsPanel>(); }};
        panel.SetType(type);
      }};
}

// Its tabs

void WishingLotteryController::OnPanelTab(Tab type) {
  if (!isTab(type)) return;
  chosenTab_ = type;
  if (type == Tab::COIN) ShowCoinLotteryPanel();
  if (type == Tab::GEM) ShowGemTicketLotteryPanel();
  if (type == Tab::CARDTICKET) ShowCardTicketLotteryPanel();
  if (type == Tab::VOUCHER) ShowExchangeTicketLotteryPanel();
}

template <class View>
void WishingLotteryController::openTab(Tab type, Action<View&> wire) {
  auto request = tabs_->Choose<View>(int(type), std::move(wire), {this, &Self::enterTab});
  if (request) request->parent = wishingLotteryPanel->SubPanel;
}

void WishingLotteryController::enterTab() {
  if (crtView != tabs_->Chosen()) HideCrtView();
  crtView = tabs_->Chosen();
  crtView->Refresh();
}

template <class View>
void WishingLotteryController::openDraws(Tab type) {
  openTab<View>(type, {this, [this](View& tab) { tab.OnLottery = {this, &Self::RequestWishingLottery}; }});
}

void WishingLotteryController::ShowCoinLotteryPanel() { openDraws<CoinLotteryPanel>(Tab::COIN); }
void WishingLotteryController::ShowGemTicketLotteryPanel() { openDraws<GemTicketLotteryPanel>(Tab::GEM); }
void WishingLotteryController::ShowCardTicketLotteryPanel() {
  openDraws<CardTicketLotteryPanel>(Tab::CARDTICKET);
}

void WishingLotteryController::ShowExchangeTicketLotteryPanel() {
  openTab<ExchangeTicketLotteryPanel>(
      Tab::VOUCHER,
      {this, [this](ExchangeTicketLotteryPanel& tab) {
         tab.OnItemOpen = {this, &Self::OnUseExchangeLotterItem};
       }});
}

void WishingLotteryController::HideCrtView() {
  if (crtView) crtView->SetActive(false);
}

void WishingLotteryController::refreshAfterReply() {
  if (crtView) crtView->Refresh();
  if (wishingLotteryPanel) wishingLotteryPanel->RefreshUserResource();
}

// A draw

void WishingLotteryController::RequestWishingLottery(WishingLotteryType kind, int times) {
  if (!ResourceIsEnough(kind, times) || !isCanLottery) return;
  isCanLottery = false;
  notifier->SendNotify(REQUEST_WISHING_LOTTERY, int(kind), times);
}

bool WishingLotteryController::ResourceIsEnough(WishingLotteryType kind, int times) {
  auto model = mvc->Find<WishingLotteryModel>();
  int price = WishingRules::Price(kind, times);
  bool mayBeFree = times < WishingRules::manyDraws;
  switch (kind) {
    case WishingLotteryType::COIN:
      CurrentPlayAnimationType = WishingShow::Star;
      return (mayBeFree && model->CoinLotteryIsFree()) || !lacks(Currency::COIN, 0, price);
    case WishingLotteryType::GEM_TICKET:
      CurrentPlayAnimationType = WishingShow::Star;
      return (mayBeFree && model->GemLotteryIsFree()) ||
             !lacks(Currency::NONE, GameConstants::ITEM_GEM_TICKET, price);
    case WishingLotteryType::BLUE_CAR_TICKET:
      CurrentPlayAnimationType = WishingShow::BlueCard;
      return !lacksCards(GameConstants::ITEM_BLUE_CARD, price, "TEXT_WISHING_LOTTERY_TIPS_BULE");
    case WishingLotteryType::PURPLE_CAR_TICKER:
      CurrentPlayAnimationType = WishingShow::PurpleCard;
      return !lacksCards(GameConstants::ITEM_PURPLE_CARD, price, "TEXT_WISHING_LOTTERY_TIPS_PURPLE");
    default:
      return true;
  }
}

bool WishingLotteryController::lacks(Currency currency, int item, int price) {
  int owned = item ? accountModel->FindItemAmountByConfig(item) : accountModel->FindCurrencyAmount(currency);
  if (owned >= price) return false;
  auto needed = make<CombineNeedItemData>();
  needed->resource = currency;
  needed->itemId = item;
  needed->num = price;
  needed->ownedNum = owned;
  notifier->SendNotify(SHOW_LACK_ITEM, List{needed});
  return true;
}

bool WishingLotteryController::lacksCards(int card, int price, const std::string& question) {
  if (accountModel->FindItemAmountByConfig(card) >= price) return false;
  Ask::Confirm(
      question, [] { OpenShop(ShopTypeNew::SHOP_EXCHANGE); }, {}, "TEXT_GET_WAY_GO");
  return true;
}

void WishingLotteryController::RelyWishingLottery(NotifyArg& arg) {
  if (!isInScene_) isCanLottery = true;  // in case the reply cannot be read; the scene closes the guard again
  refreshAfterReply();
  auto awards =
      read<List<Ref<AwardItem>>>(member(replyOf(arg), "awardItemList")).map([](const Ref<AwardItem>& award) {
        return make<AwardInfo>(RewardCategory(award->type), award->rewardId, award->rewardAmount);
      });
  if (isInScene_) return CommRewardShowcase::Show(awards);  // he tried again while another draw was shown
  awardInfos = awards;
  start(stageDraw(), EndWith{this});
}

Task<> WishingLotteryController::stageDraw() {
  if (!co_await loadScene()) showRewardsPlainly(awardInfos);
}

void WishingLotteryController::ShowWishingLotteryGetItem(NotifyArg& arg) {
  CloseSkipPanel();
  wishingCanvas = arg.As<Ref<Node>>();
  if (isInScene_) start(showResult(), EndWith{this});
}

Task<> WishingLotteryController::showResult() {
  if (wishingCanvas) {
    auto request = viewManager->ShowView<WishingLotteryResultPanel>(awardInfos);
    request->parent = wishingCanvas;
    co_await request->Done();
    if (auto panel = request->view) {
      panel->OnCloseViewClick = {this, &Self::UnLoadScene};
      co_return panel->RefreshWidow();
    }
  }
  showRewardsPlainly(awardInfos);
}

/// The player has paid, so he sees what he got even when the show is broken.
void WishingLotteryController::showRewardsPlainly(const List<Ref<AwardInfo>>& rewards) {
  CommRewardShowcase::Show(rewards, {this, &Self::leaveScene});
}

// A voucher. It is used only after its show.

void WishingLotteryController::OnUseExchangeLotterItem(int id, int amount) {
  if (!isCanLottery) return;
  CurrentPlayAnimationType = WishingShow::Voucher;
  currentExchangeId = id;
  currentExchangeAmount = amount;
  start(stageVoucher(), EndWith{this});
}

Task<> WishingLotteryController::stageVoucher() {
  if (!co_await loadScene()) notifier->SendNotify(SHOW_WISHING_EXCHANGE_RESULT_PANEL, Value());
}

void WishingLotteryController::PlayOpenBox(NotifyArg& arg) {
  CloseSkipPanel();
  if (isCanLottery) return;
  wishingCanvas = arg.As<Ref<Node>>();
  if (auto bundle = choiceOf(currentExchangeId))
    start(letChoose(bundle), EndWith{this});
  else
    RequestWishingUseItem(std::to_string(currentExchangeId), currentExchangeAmount, {});
}

Task<> WishingLotteryController::letChoose(Ref<ConfigBundle> bundle) {
  auto request = viewManager->ShowView<ExchangTicketSelectItemPopup>();
  request->onStart = {this, [this, bundle](ExchangTicketSelectItemPopup& popup) { wire(popup, bundle); }};
  co_await request->Done();
  if (!request->view) leaveScene();
}

void WishingLotteryController::wire(ExchangTicketSelectItemPopup& popup, const Ref<ConfigBundle>& bundle) {
  popup.OncloseView = {this, &Self::leaveScene};
  popup.OnOpenItem = {this, &Self::RequestWishingUseItem};
  popup.OnErrorMsg = {this, &Self::ShowOpenItemMsg};
  popup.VoucherId = currentExchangeId;
  popup.Config = bundle;
  if (wishingCanvas) popup.node().parent()->setParent(wishingCanvas.get(), Place::Local);  // with its mask
  popup.RefreshWindow();
}

void WishingLotteryController::ShowOpenItemMsg(const std::string& text) { Ask::Tell(text); }

void WishingLotteryController::RequestWishingUseItem(
    const std::string& id, int amount, const List<int>& indices) {
  auto configId = parseNumber<int>(id);
  CurrentOpenItemId = configId ? *configId : 0;
  auto voucher = accountModel->FindItemByConfigId(CurrentOpenItemId);
  if (!voucher) return leaveScene();
  notifier->SendNotify(REQUEST_WISHING_USE_ITEM, voucher->id, amount, write(indices));
}

void WishingLotteryController::RelyWishingUseItem(NotifyArg& arg) {
  CurrentPlayAnimationType = WishingShow::Voucher;
  refreshAfterReply();
  if (accountModel->FindItemByType(GlobalCategory::VOUCHER).empty()) RefreshPanel();
  if (choiceOf(CurrentOpenItemId)) return;  // he knows what he chose
  bool isRead = guard(this, "the rewards of a voucher", [&] {
    showRewardsPlainly(AwardInfo::Read(textOf(member(replyOf(arg), "rewards"))));
  });
  if (!isRead) leaveScene();
}

// The scene

Task<bool> WishingLotteryController::loadScene() {
  isCanLottery = false;
  isInScene_ = true;
  co_await engine::loadScene(SceneWishing::address, SceneMode::Add);
  isInScene_ = !all<SceneWishing>().empty();
  co_return isInScene_;
}

void WishingLotteryController::EventOnSkip(NotifyArg& arg) {
  timeline_ = arg.As<Ref<TimelinePlayer>>();
  wishingCanvas = SceneWishing::Stage();
  auto request = viewManager->ShowView<WishingLotterySkipPanel>();
  request->parent = wishingCanvas;
  request->onComplete = {this, &Self::offerSkip};
}

void WishingLotteryController::offerSkip(WishingLotterySkipPanel& panel) {
  wishingLotterySkipPanel = &panel;
  panel.OnSkip = {this, &Self::skip};
  if (!timeline_) CloseSkipPanel();  // the show was over first
}

void WishingLotteryController::skip() {
  if (timeline_) timeline_->setTime(timeline_->duration());
}

void WishingLotteryController::CloseSkipPanel() {
  timeline_ = nullptr;
  viewManager->CloseView(std::exchange(wishingLotterySkipPanel, nullptr));
}

void WishingLotteryController::leaveScene() {
  if (isInScene_ && wishingLotteryPanel) ShopSounds::PlayOwnMusic();
  UnLoadScene();
}

void WishingLotteryController::UnLoadScene() {
  CloseSkipPanel();
  viewManager->CloseView<WishingLotteryResultPanel>();
  viewManager->CloseView<ExchangTicketSelectItemPopup>();
  if (std::exchange(isInScene_, false)) start(unloadWhenIdle(), EndWith{this});
  if (!wishingLotteryPanel && !isCanLottery) ShopSounds::PlayHomeMusic();
  isCanLottery = true;
}

}  // namespace Kiv::Controllers
