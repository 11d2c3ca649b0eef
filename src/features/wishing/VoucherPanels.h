#pragma once
#include "config/Shops.h"
#include "core/AccountModel.h"
#include "features/wishing/ResultPanels.h"

// Vouchers: their tab, and the choice that some of them offer.

namespace Kiv::UI {

/// One kind of voucher.
class ExchangeTicketLotteryItem
    : public Shows<Ref<ConfigWishingLottery>, UI::View::UIExchangeTicketLotteryItem> {
 public:
  Action<int, int> OnOpenBox;  ///< the voucher's item, and how many
  Ref<ConfigWishingLottery> configWishingLottery;

  void OnInitialize() override;
  void Refresh() override;

 private:
  Ref<AccountModel> accountModel;
};

class ExchangeTicketLotteryPanel : public UI::View::UIExchangeTicketLotteryPanel {
 public:
  Action<int, int> OnItemOpen;
  Cells<ExchangeTicketLotteryItem> voucherList;

  void OnInitialize() override;
  void InitUI() { ShowPicture(Bg, "Background/exchange_Bg"); }
  void Refresh() override;

 private:
  Ref<AccountModel> accountModel;
};

/// Lets the player pick exactly as many entries as the voucher's bundle gives.
class ExchangTicketSelectItemPopup : public UI::View::UIExchangTicketSelectItemPopup {
 public:
  Ref<ConfigBundle> Config;
  int VoucherId = 0, SelectNum = 0;
  List<int> selectList;  ///< places in the bundle, as they were picked
  Action<const std::string&, int, const List<int>&> OnOpenItem;
  Action<> OncloseView;
  Action<const std::string&> OnErrorMsg;

  void OnInitialize() override;
  void RefreshWindow();
  void CreateCommonItemBox();
  void SelectIem(WishingLotteryRewardItem& cell);
  void ConfirmOnclick();
};

}  // namespace Kiv::UI
