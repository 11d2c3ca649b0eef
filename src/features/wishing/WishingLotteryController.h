#pragma once
#include "core/Rewards.h"
#include "features/wishing/WishingLotteryModel.h"
#include "features/wishing/WishingRules.h"
#include "ui/widgets/TabPanels.h"

namespace Kiv::UI {
class ExchangTicketSelectItemPopup;
class WishingLotteryPanel;
class WishingLotterySkipPanel;
}  // namespace Kiv::UI

namespace Kiv::Controllers {

/// The altar: its tabs, and one draw or voucher at a time from its button through its show to its rewards.
class WishingLotteryController : public MVCController {
 public:
  bool isCanLottery = true;  ///< false from a draw's request, or a voucher's show, until its scene is left
  WishingShow CurrentPlayAnimationType{};
  int CurrentOpenItemId = 0;
  List<Ref<AwardInfo>> awardInfos;  ///< of the last draw

  // The panel and its tabs
  void ShowWishingLotteryPanel(NotifyArg& arg);
  void RefreshPanel();
  void OnPanelTab(WishingLotteryButtonType type);
  void ShowCoinLotteryPanel();
  void ShowGemTicketLotteryPanel();
  void ShowCardTicketLotteryPanel();
  void ShowExchangeTicketLotteryPanel();
  void HideCrtView();
  void GotoShop(WishingLotteryButtonType type);
  void OnDetail(WishingLotteryButtonType type);
  void CloseView();

  // A draw
  void RequestWishingLottery(WishingLotteryType kind, int times);
  /// Tells the player when they are not.
  bool ResourceIsEnough(WishingLotteryType kind, int times);
  void RelyWishingLottery(NotifyArg& arg);
  void ShowWishingLotteryGetItem(NotifyArg& arg);

  // A voucher
  void OnUseExchangeLotterItem(int id, int amount);
  void PlayOpenBox(NotifyArg& arg);
  void RequestWishingUseItem(const std::string& id, int amount, const List<int>& indices);
  void RelyWishingUseItem(NotifyArg& arg);
  void ShowOpenItemMsg(const std::string& text);

  // The scene of both
  void EventOnSkip(NotifyArg& arg);
  void CloseSkipPanel();
  void UnLoadScene();

 protected:
  void OnRegister() override;

 private:
  void wire(WishingLotteryPanel& panel);
  template <class View>
  void openTab(WishingLotteryButtonType type, Action<View&> wire);
  template <class View>
  void openDraws(WishingLotteryButtonType type);
  void enterTab();
  void refreshAfterReply();

  bool lacks(Currency currency, int item, int price);
  bool lacksCards(int card, int price, const std::string& question);
  Task<> stageDraw();
  Task<> showResult();
  void showRewardsPlainly(const List<Ref<AwardInfo>>& rewards);

  Task<> stageVoucher();
  Task<> letChoose(Ref<ConfigBundle> bundle);
  void wire(ExchangTicketSelectItemPopup& popup, const Ref<ConfigBundle>& bundle);

  Task<bool> loadScene();
  void offerSkip(WishingLotterySkipPanel& panel);
  void skip();
  void leaveScene();

  Ref<AccountModel> accountModel;
  Ref<WishingLotteryPanel> wishingLotteryPanel;
  Ref<MVCViewBase> crtView;
  Ref<TabPanels> tabs_;
  WishingLotteryButtonType chosenTab_{}, firstTab_{};

  bool isInScene_ = false;  // from the load of a show's scene to the player's last tap there
  Ref<Node> wishingCanvas;
  Ref<TimelinePlayer> timeline_;  // while it can be skipped
  Ref<WishingLotterySkipPanel> wishingLotterySkipPanel;
  int currentExchangeId = 0, currentExchangeAmount = 0;
};

/// A place for scripts.
class WishingLotteryAnimationController : public MVCController {};

}  // namespace Kiv::Controllers
