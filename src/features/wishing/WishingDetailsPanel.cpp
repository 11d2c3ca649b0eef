#include "features/wishing/WishingDetailsPanel.h"

#include "config/GameConfigMgr.h"

namespace Kiv::UI {

namespace {

void showProbabilities(WishingLotteryType kind, const List<Ref<Text>>& texts) {
  auto row = GameConfigMgr::Instance()->FindConfigWishingLotteryDetails(int(kind));
  for (int i = 0; i < texts.size(); ++i) texts[i]->setText(row->items[i]->probability + "%");
}

}  // namespace

void WishingDetailsPanel::OnInitialize() {
  OnTap(ButtonClose, {this, &WishingDetailsPanel::OnCloseViewClick});
  InitProbability();
}

void WishingDetailsPanel::InitProbability() {
  using enum WishingLotteryType;
  showProbabilities(COIN, {TextCoinWhiteProbability, TextCoinGreenProbability, TextCoinBlueProbability});
  showProbabilities(
      GEM_TICKET,
      {TextGemWhiteProbability, TextGemGreenProbability, TextGemBlueProbability, TextGemPurpleProbability,
       TextGemOrangeProbability});
  showProbabilities(
      BLUE_CAR_TICKET,
      {TextBlueCardWeaponProbability, TextBlueCardHeadProbability, TextBlueCardBodyProbability,
       TextBlueCardArmorProbability, TextBlueCardLegProbability});
  showProbabilities(
      PURPLE_CAR_TICKER,
      {TextPurpleCardWeaponProbability, TextPurpleCardHeadProbability, TextPurpleCardBodyProbability,
       TextPurpleCardArmorProbability, TextPurpleCardLegProbability});
}

void WishingDetailsPanel::SetType(WishingLotteryButtonType type) {
  using enum WishingLotteryButtonType;
  constexpr Vec3 cornerOfCards{299, 232, 0}, cornerOfOthers{230, 188, 0};
  Coin->setActive(type == COIN);
  Gem->setActive(type == GEM);
  CardTicket->setActive(type == CARDTICKET);
  ButtonClose->node().setLocalPosition(type == CARDTICKET ? cornerOfCards : cornerOfOthers);
}

}  // namespace Kiv::UI
