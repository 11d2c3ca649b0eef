#pragma once
#include "features/wishing/WishingBindings.h"
#include "features/wishing/WishingLotteryModel.h"
#include "features/wishing/WishingRules.h"

namespace Kiv::UI {

/// A tab of the altar; its dot shows a free draw.
class WishingLotteryButton : public UI::View::UIWishingLotteryButton {
 public:
  WishingLotteryButtonType LotteryButtonType{};
  Action<WishingLotteryButtonType> OnTab;

  void OnInitialize() override;
  void Refresh() override;
  void SetChosen(bool isChosen);

 private:
  Ref<WishingLotteryModel> wishingLotteryModel;
};

/// The frame of the altar: its tabs and what the player can pay with. The first number that it shows is the
/// tab that every refresh chooses.
class WishingLotteryPanel : public Shows<List<int>, UI::View::UIWishingLotteryPanel> {
 public:
  static constexpr WishingLotteryButtonType ButtonSort[] = {
      WishingLotteryButtonType::GEM, WishingLotteryButtonType::COIN, WishingLotteryButtonType::CARDTICKET};

  Action<WishingLotteryButtonType> OnTab, GotoShop, OnDetail;
  Action<> OnCloseView;
  WishingLotteryButtonType currentButtonType = WishingLotteryButtonType::GEM;
  List<Ref<WishingLotteryButton>> fixedButtons, voucherButtons;

  void OnInitialize() override;
  void CreateButtons();
  void Refresh() override;
  void CreateVoucherButtons();
  void OnShown() override;
  void OnClose() override;

  void OnPanelTab(WishingLotteryButtonType type);
  /// Which of the player's means are shown.
  void RefreshWishingResource(WishingLotteryButtonType type);
  /// How much he has of them.
  void RefreshUserResource();
  void DetailOnclick() { OnDetail(currentButtonType); }
  void GotoShopOnclick() { GotoShop(currentButtonType); }

 private:
  Ref<WishingLotteryButton> createButton(WishingLotteryButtonType type);
  void playMusic();

  Ref<AccountModel> accountModel;
};

}  // namespace Kiv::UI
