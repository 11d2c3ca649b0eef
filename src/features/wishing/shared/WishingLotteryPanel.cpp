#include "features/wishing/shared/WishingLotteryPanel.h"

#include "core/ClassExtentions.h"
#include "core/FuncPanelType.h"
#include "core/GameConstants.h"
#include "features/shop/shared/ShopPanel.h"
#include "features/shop/shared/ShopSounds.h"
#include "features/wishing/SceneWishing.h"
#include "framework/messages/NotifyHelper.h"

namespace Kiv::UI {

using enum WishingLotteryButtonType;

// A tab

void WishingLotteryButton::OnInitialize() {
  wishingLotteryModel = mvc->Find<WishingLotteryModel>();
  OnTap(tabButton, {this, [this] { OnTab(LotteryButtonType); }});
}

void WishingLotteryButton::Refresh() {
  TextName->setText(format("TEXT_WISHING_LOTTERY_NAME_{0}", int(LotteryButtonType)));
  if (LotteryButtonType == COIN) redDot->setActive(wishingLotteryModel->CoinLotteryIsFree());
  if (LotteryButtonType == GEM) redDot->setActive(wishingLotteryModel->GemLotteryIsFree());
}

/// The button's second picture is that of the chosen tab.
void WishingLotteryButton::SetChosen(bool isChosen) {
  constexpr float chosenX = 27, restingX = 10;
  ButtonExtentions::SetGray(tabButton, isChosen);
  tabImage->useNativeSize();
  tabImage->node().setLocalPosition({isChosen ? chosenX : restingX, tabImage->node().localPosition().y, 0});
  TextName->node().setLocalPosition({restingX, TextName->node().localPosition().y, 0});
  if (isChosen) redDot->setActive(false);
}

// The frame

void WishingLotteryPanel::OnInitialize() {
  OnTap(CloseButton, {this, [this] { OnCloseView(); }});
  OnTap(ButtonDetail, {this, &WishingLotteryPanel::DetailOnclick});
  OnTap(ButtonShop, {this, &WishingLotteryPanel::GotoShopOnclick});
  accountModel = mvc->Find<AccountModel>();
  CreateButtons();
}

void WishingLotteryPanel::CreateButtons() {
  for (WishingLotteryButtonType type : ButtonSort) fixedButtons.add(createButton(type));
}

Ref<WishingLotteryButton> WishingLotteryPanel::createButton(WishingLotteryButtonType type) {
  auto button = InstantiateViewComponent<WishingLotteryButton>(
      GetDependency("UI/Wishing/WishingLotteryButton"), TabGroup);
  button->LotteryButtonType = type;
  button->OnTab = {this, &WishingLotteryPanel::OnPanelTab};
  button->Refresh();
  return button;
}

/// The music waits until what closes has asked for that of the home. A draw has its own.
void WishingLotteryPanel::Refresh() {
  UIWishingLotteryPanel::Refresh();
  CreateVoucherButtons();
  OnPanelTab(WishingLotteryButtonType(shown().first()));
  RefreshUserResource();
  timer(this, 0.3f, {this, &WishingLotteryPanel::playMusic});
}

void WishingLotteryPanel::playMusic() {
  if (!SceneWishing::Stage()) ShopSounds::PlayOwnMusic();
}

void WishingLotteryPanel::CreateVoucherButtons() {
  bool hasVouchers = !accountModel->FindItemByType(GlobalCategory::VOUCHER).empty();
  if (hasVouchers && voucherButtons.empty()) voucherButtons.add(createButton(VOUCHER));
  for (const auto& button : voucherButtons) button->SetActive(hasVouchers);
}

void WishingLotteryPanel::OnShown() {
  NotifyHelper::Send(GameNotifyIds::PANEL_LOADING_COMPLETE, FuncPanelType::EQUIP_EXTRACT_PANEL);
}

void WishingLotteryPanel::OnClose() {
  if (!viewManager()->IsOpen<ShopPanel>()) ShopSounds::PlayHomeMusic();
}

void WishingLotteryPanel::OnPanelTab(WishingLotteryButtonType type) {
  currentButtonType = type;
  for (const auto* buttons : {&fixedButtons, &voucherButtons})
    for (const auto& button : *buttons) button->SetChosen(button->LotteryButtonType == type);
  RefreshWishingResource(type);
  for (Node* forDraws : {&ButtonShop->node(), &ButtonDetail->node(), ResObj.get()})
    forDraws->setActive(type != VOUCHER);
  OnTab(type);
}

void WishingLotteryPanel::RefreshWishingResource(WishingLotteryButtonType type) {
  Coin->setActive(type == COIN);
  Gem->setActive(type == COIN || type == GEM);
  GemTicket->setActive(type == GEM);
  BlueCardTicket->setActive(type == CARDTICKET);
  PurpleCardTicket->setActive(type == CARDTICKET);
}

void WishingLotteryPanel::RefreshUserResource() {
  auto owned = [this](int item) { return ToMNumber(accountModel->FindItemAmountByConfig(item)); };
  TextCoin->setText(ToMNumber(accountModel->GameAccount->coin));
  TextGem->setText(ToMNumber(accountModel->GameAccount->gem));
  TextGemTicket->setText(owned(GameConstants::ITEM_GEM_TICKET));
  TextBlueTicket->setText(owned(GameConstants::ITEM_BLUE_CARD));
  TextPurplrTicket->setText(owned(GameConstants::ITEM_PURPLE_CARD));
}

}  // namespace Kiv::UI
