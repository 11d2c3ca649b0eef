/*
 * Shows the clan's stocks next to the player's own materials, and lets the player choose and send
 * a donation. The three chosen amounts are the shared state: buttons and sliders change them, and
 * each change ends in SetSliderValue, which writes the labels and switches the donate button. A
 * refresh puts the sliders on the amounts and then sets their limits. After a successful donation
 * the amounts return to zero and the stocks are drawn from the record in the reply.
 */
#include "features/clans/ClanSecretStorehouses.h"

#include "config/GameConfigMgr.h"
#include "core/ClassExtentions.h"
#include "core/ConfigConstants.h"
#include "features/clans/ClanLook.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"

namespace Kiv::UI {

/// The line of one material.
struct ClanSecretStorehouses::Donation {
  // A copy of the field, taken when donations() is called. Writing to it would not change the
  // choice, and a list must be fetched anew after a change.
  int amount;
  Ref<Slider> slider;
  Ref<Text> chosen, activity;
  int rate;  // the constant that says how much of it earns a point
};

std::array<ClanSecretStorehouses::Donation, 3> ClanSecretStorehouses::donations() {
  using namespace ConfigConstants;
  return {
      {{iIronValue, ironDonateSlider, ironDonateSliderCurrText, ironDonateSliderMaxText,
        CLAN_ACTIVITY_DONATE_IRON},
       {iWoodValue, woodDonateSlider, woodDonateSliderCurrText, woodDonateSliderMaxText,
        CLAN_ACTIVITY_DONATE_WOOD},
       {iStoneValue, stoneDonateSlider, stoneDonateSliderCurrText, stoneDonateSliderMaxText,
        CLAN_ACTIVITY_DONATE_STONE}}};
}

void ClanSecretStorehouses::OnInitialize() {
  using Self = ClanSecretStorehouses;
  clanModel = mvc->Find<ClanModel>();
  OnTap(BtnClose, {this, &Self::OnCloseView});
  OnTap(BtnRule, {this, &Self::OnRuleBtnClick});
  OnTap(BtnUpgrade, {this, &Self::OnUpgradeBtnClick});
  OnTap(BtnExpand, {this, &Self::OnExpandBtnClick});
  OnTap(BtnInfo, {this, &Self::OnInfoBtnClick});
  OnTap(proportionInfoPanel, {this, &Self::OnInfoCloseClick});

  OnTap(donateButton, {this, &Self::OnDonateBtnClick});
  OnTap(ironDonateBtnSub, {this, &Self::OnIronSubBtnClick});
  OnTap(ironDonateBtnAdd, {this, &Self::OnIronAddBtnClick});
  OnTap(woodDonateBtnSub, {this, &Self::OnWoodSubBtnClick});
  OnTap(woodDonateBtnAdd, {this, &Self::OnWoodAddBtnClick});
  OnTap(stoneDonateBtnSub, {this, &Self::OnStoneSubBtnClick});
  OnTap(stoneDonateBtnAdd, {this, &Self::OnStoneAddBtnClick});
  ironDonateSlider->changed.set({this, &Self::IronSliderValueChange});
  woodDonateSlider->changed.set({this, &Self::WoodSliderValueChange});
  stoneDonateSlider->changed.set({this, &Self::StoneSliderValueChange});
}

void ClanSecretStorehouses::OnCloseView() { viewManager()->CloseView(*this); }

void ClanSecretStorehouses::OnRuleBtnClick() {
  NotifyHelper::Send(GameNotifyIds::SHOW_CLANRULE, "TEXT_CLAN_STOREHOUSE_RULE_CONTENT");
}

void ClanSecretStorehouses::OnUpgradeBtnClick() { ShowClanUpgrade(ClanMainBuildId::SECRETWAREHOUSE); }

// The stocks

void ClanSecretStorehouses::RefreshView() { RefreshAllData(clanModel->GetMyClanData()); }

void ClanSecretStorehouses::RefreshAllData(const Ref<DAOClanHall>& hall) {
  // Without a record the view keeps showing what it had.
  if (!hall) return;
  RefreshTopResource();
  RefreshClanResource(hall);
  ResetSliderValue();
  SetSliderMaxValue(hall);
}

void ClanSecretStorehouses::RefreshTopResource() {
  auto own = mvc->Find<AccountModel>()->GameAccount;
  LabelActivityWeek->setText(std::to_string(clanModel->GetMyClanMemberData()->weekScore));
  LabelGem->setText(ToMNumber(own->gem));
  LabelWood->setText(ToMNumber(own->wood));
  LabelStone->setText(ToMNumber(own->stone));
  LabelIron->setText(ToMNumber(own->iron));
}

void ClanSecretStorehouses::RefreshClanResource(const Ref<DAOClanHall>& hall) {
  if (!hall) return;
  int wealth = 0, wood = 0, stone = 0, iron = 0;
  clanModel->GetClanMaxStore(wealth, wood, stone, iron);
  familyCoinText->setText(ProportionColorLogic(hall->wealth, wealth));
  familyWoodText->setText(ProportionColorLogic(hall->wood, wood));
  familyStoneText->setText(ProportionColorLogic(hall->stone, stone));
  familyIronText->setText(ProportionColorLogic(hall->iron, iron));
}

// Turns green once the store is full: 499/500 stays plain, while 500/500 is coloured, and so is
// 0/0.
std::string ClanSecretStorehouses::ProportionColorLogic(int64_t have, int64_t max) const {
  return format(have < max ? "{0}/{1}" : "<color=#00FF00>{0}/{1}</color>", have, max);
}

// Donating

void ClanSecretStorehouses::SetSliderMaxValue(const Ref<DAOClanHall>& hall) {
  int wealth = 0, wood = 0, stone = 0, iron = 0;
  clanModel->GetClanMaxStore(wealth, wood, stone, iron);
  auto own = mvc->Find<AccountModel>()->GameAccount;
  // The smaller of the free room and the player's stock, but at least 0. Room for 300 and 120
  // owned give 120; an overfull store with a room of -50 gives 0.
  auto most = [](int room, int owned) { return float(std::max(std::min(room, owned), 0)); };
  ironDonateSlider->setMax(most(iron - hall->iron, own->iron));
  woodDonateSlider->setMax(most(wood - hall->wood, own->wood));
  stoneDonateSlider->setMax(most(stone - hall->stone, own->stone));
}

// Keeps the amount within the slider's range: adding 1 at 5 of 5 stays at 5. The clamp needs a
// limit that is not negative, which the lower bound in SetSliderMaxValue provides.
void ClanSecretStorehouses::step(int& amount, const Ref<Slider>& slider, int by) {
  amount = std::clamp(amount + by, 0, int(slider->max()));
  ResetSliderValue();
}

// Rounds up, so a slider at 2.1 chooses 3. Only the labels are rewritten; the slider is not moved
// to the rounded amount.
void ClanSecretStorehouses::slide(int& amount, float value) {
  amount = int(std::ceil(value));
  SetSliderValue();
}

void ClanSecretStorehouses::ResetSliderValue() {
  for (const Donation& donation : donations()) donation.slider->setValue(float(donation.amount));
  // Fetches its own list, so the labels follow the fields even if these changed during the loop.
  SetSliderValue();
}

void ClanSecretStorehouses::SetSliderValue() {
  for (const Donation& donation : donations()) {
    auto rate = GameConfigMgr::Instance()->FindInitConfig(donation.rate);
    donation.chosen->setText(std::to_string(donation.amount));
    // The rate is the amount that earns one point: 300 at a rate of 100 make 3. A rate that is
    // absent, zero or negative shows 0 and is not divided by.
    donation.activity->setText(ToMNumber(rate && rate->value > 0 ? donation.amount / rate->value : 0));
  }
  donateButton->setInteractable(hasChosen());
}

void ClanSecretStorehouses::OnDonateBtnClick() {
  if (!hasChosen()) return;
  // The order is wood, stone, iron, unlike the order of the fields. All three are plain ints, so
  // the compiler would not notice a swap.
  clanModel->CallClanDonate(
      iWoodValue, iStoneValue, iIronValue, {this, &ClanSecretStorehouses::OnDonateSuccess});
}

void ClanSecretStorehouses::OnDonateSuccess(const Ref<DAOClanHall>& hall) {
  if (!hall) return;
  // This must come before the refresh, which moves the sliders to these fields. A null reply
  // returns earlier and leaves the choice as it was.
  iIronValue = iWoodValue = iStoneValue = 0;
  RefreshAllData(hall);
}

// The strip

void ClanSecretStorehouses::OnExpandBtnClick() {
  if (bExpandeShow)
    CloseMorePanel();
  else
    ShowMorePanel();
}

void ClanSecretStorehouses::slideStrip(bool down) {
  constexpr float duration = 0.3f;
  // Blocks a second tap while the strip moves; stripRests allows taps again. Until then
  // bExpandeShow still holds the old state, so a tap in between would start the same move again.
  BtnExpand->setInteractable(false);
  rotateTo(&BtnExpand->node(), {0, 0, down ? 180 : 0}, duration).ease(Ease::InQuint);
  tween(root(), morePanel->localPosition().y, down ? EXPAND_PANEL_POSITIONDOWN : EXPAND_PANEL_POSITIONUP,
        duration, [this](float y) { MorePanelPosSetter(y); })
      .ease(Ease::InBack)
      .onDone({this, [this, down] { stripRests(down); }});
}

void ClanSecretStorehouses::MorePanelPosSetter(float y) {
  Vec3 place = morePanel->localPosition();
  morePanel->setLocalPosition({place.x, y, place.z});
}

// Runs after the move. The week's activity and the gems therefore appear only when the strip has
// arrived below, and stay visible on the way up until it has closed.
void ClanSecretStorehouses::stripRests(bool down) {
  bExpandeShow = down;
  ActivityWeek->setActive(down);
  Gem->setActive(down);
  BtnExpand->setInteractable(true);
}

}  // namespace Kiv::UI
