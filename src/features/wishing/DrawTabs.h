#pragma once
#include "config/Equipment.h"
#include "config/Shops.h"
#include "features/wishing/WishingBindings.h"
#include "features/wishing/WishingLotteryModel.h"
#include "features/wishing/WishingRules.h"

// The tabs on which the player draws.

namespace Kiv::UI {

/// A kind of draw of which a single one is free from time to time.
class FreeLotteryPanel : public UI::View::UIFreeLotteryPanel {
 public:
  DrawAction OnLottery;
  Ref<ConfigWishingLottery> config;

  void OnInitialize() override;
  void InitUI();
  /// Some of what can be won.
  void InitEquip();
  void InitStars(const Ref<Node>& stars, const Ref<ConfigEquipment>& equipment);
  void Refresh() override;
  void OnUpdate() override { RefreshTime(); }
  void RefreshTime();

 protected:
  explicit FreeLotteryPanel(WishingLotteryType kind) : kind_(kind) {}

 private:
  std::string priceText(int times) const;
  int64_t untilFree() const;

  WishingLotteryType kind_;
  List<Ref<Node>> starObjs;
  Ref<WishingLotteryModel> wishingLotteryModel;
};

class CoinLotteryPanel : public FreeLotteryPanel {
 public:
  CoinLotteryPanel() : FreeLotteryPanel(WishingLotteryType::COIN) {}
};

class GemTicketLotteryPanel : public FreeLotteryPanel {
 public:
  GemTicketLotteryPanel() : FreeLotteryPanel(WishingLotteryType::GEM_TICKET) {}
};

/// Blue and purple cards, side by side. Their "ten" buttons draw five times.
class CardTicketLotteryPanel : public UI::View::UICardTicketLotteryPanel {
 public:
  DrawAction OnLottery;
  Ref<ConfigWishingLottery> blueConfig, purpleConfig;

  void OnInitialize() override;
  void InitUI();
  void Refresh() override;
};

}  // namespace Kiv::UI
