#include "features/wishing/shared/WishIntegralPanel.h"

#include "config/GameConfigMgr.h"
#include "core/ClassExtentions.h"

namespace Kiv::UI {

// The track

void WishIntegralPanel::OnInitialize() {
  checkInModel = mvc->Find<CheckInModel>();
  IntiItem();
}

void WishIntegralPanel::IntiItem() {
  constexpr const char* wishTag = "3";
  OnTap(DescBtn, {this, [this] { rule->setActive(true); }});
  OnTap(CloseButton, {this, [this] { rule->setActive(false); }});
  wishIntegralItems.clear();
  config = checkInModel->FindActivityOfTag(wishTag);
  for (int i = 0; i < config->rewards.size(); ++i) {
    auto cell = wishIntegralItems.add(
        InstantiateViewComponent<WishIntegralItem>(GetDependency("UI/CheckIn/WishIntegralItem"), Content));
    cell->OnRecevie = {this, [this](const std::string& activity, int step) { OnRecevie(activity, step); }};
    cell->OnGoTo = {this, [this] { OnGoTo(); }};
  }
}

void WishIntegralPanel::Refresh() {
  dAOActivity = shown();
  if (!dAOActivity) return;
  InitRecevieRewards();
  List<int> steps;
  for (int step = 0; step < config->rewards.size(); ++step)
    if (!receviedList.contains(step)) steps.add(step);
  for (int step : receviedList)
    if (config->rewards.hasIndex(step) && !steps.contains(step)) steps.add(step);

  for (int i = 0; i < steps.size(); ++i) {
    auto cell = wishIntegralItems[i];
    cell->SetRecevieStatus(receviedList.contains(steps[i]));
    cell->itemIndex = steps[i];
    cell->dAOActivity = dAOActivity;
    cell->SetData(config->rewards[steps[i]]);
  }
}

void WishIntegralPanel::InitRecevieRewards() {
  receviedList = dAOActivity->rewardList ? *dAOActivity->rewardList : List<int>();
}

// A step

void WishIntegralItem::OnInitialize() { OnTap(BtnReceive, {this, &WishIntegralItem::OnClickReceive}); }

void WishIntegralItem::RefreshView() {
  config = shown();
  wishIntegralNum = mvc->Find<AccountModel>()->GameAccount->score;
  InitUI();
  TextIntegral->setText(format("{0}/{1}", wishIntegralNum, config->rewardCondValue));
  SliderImage->setFillAmount(isReached() ? 1 : ratio(wishIntegralNum, config->rewardCondValue));
  ButtonExtentions::SetGray(BtnReceive, !isReached());
  TextReceive->setText(ToLang(isReached() ? "UI_ACHIV_SCORE_BTN_RECEIVE" : "TEXT_GO"));
}

void WishIntegralItem::InitUI() {
  TextTile->setText(format(ToLang("TEXT_WISHING_1"), config->rewardCondValue));
  auto bundle = GameConfigMgr::Instance()->FindConfigBundle(config->rewardId);
  itemBoxes.Fill(
      *this, CommonRewardItemBoxTemplate, RewardContent,
      bundle ? bundle->items : List<Ref<ConfigBundleItem>>());
  for (const auto& box : itemBoxes.all()) box->TxtItemName->node().setActive(false);
}

void WishIntegralItem::SetRecevieStatus(bool isClaimed) {
  BtnReceive->node().setActive(!isClaimed);
  ReceiveDone->setActive(isClaimed);
}

void WishIntegralItem::OnClickReceive() {
  if (config && isReached())
    OnRecevie(dAOActivity->activityId, itemIndex);
  else
    OnGoTo();
}

}  // namespace Kiv::UI
