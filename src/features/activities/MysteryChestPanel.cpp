/*
 * Runs a row of chests that open in order, each after a wait counted from the last opening.
 * Refresh copies the player's record into the panel's counters, and the frame update measures the
 * time since then to move the bar and the countdown. When the countdown ends it switches on
 * chestInfoEffect, and that node doubles as the condition for claiming. The same button unlocks
 * the activity while there is no record. Chest positions count from 0, and the number of opened
 * chests is also the position of the next one.
 */
#include "features/activities/MysteryChestPanel.h"

#include "config/GameConfigMgr.h"
#include "core/UtilTools.h"
#include "features/activities/ActivityRules.h"
#include "features/activities/CheckInModel.h"
#include "features/tracking/shared/TrackEvents.h"
#include "framework/Languages.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "framework/ServerClock.h"

namespace Kiv::UI {

using NSThirdSDK::TrackEventConstants;

namespace {

constexpr int chestCount = ActivityRules::chestCount, lastChest = chestCount - 1;

void report(int action, int progress) {
  NotifyHelper::Send(GameNotifyIds::TRACK_EVENT_ACTIVITY, ActivityType::CHEST, action, progress);
}

/// "6 min", "2 h"
std::string waitText(int seconds) {
  constexpr int hour = 3600;
  return seconds < hour ? format(ToLang("{0} min"), seconds / 60) : format(ToLang("{0} h"), seconds / hour);
}

// Moves one shared marker from chest to chest. Position and scale are set after the new parent,
// since they are relative to it.
void putOn(Node& marker, const Ref<Button>& chest, Vec3 place) {
  marker.setParent(&chest->node(), Place::Local);
  marker.setLocalPosition(place);
  marker.setLocalScale(Vec3(1));
}

}  // namespace

void MysteryChestPanel::OnInitialize() {
  // Has to come first: the final reward is read from the config that it finds.
  InitConfig();
  RefreshFinalRewardInfo();
  EnableUpdateHook();
}

void MysteryChestPanel::InitConfig() {
  config = mvc->Find<CheckInModel>()->FindActivityOfTag(ActivityRules::TagOf(ACTIVITY_TYPE::CHEST));
  chestBtns = {Chest1, Chest2, Chest3, Chest4};
  sliders = {SliderStar1, SliderStar2, SliderStar3};
  List<Ref<Text>> labels{TextChest1, TextChest2, TextChest3, TextChest4};
  for (int i = 0; i < chestCount; ++i) {
    // The condition of a reward is its wait in seconds. The label gets it twice, as hours and as
    // text: 7200 becomes 2 and "2 h".
    int seconds = config->rewards[i]->rewardCondValue;
    labels[i]->setText(format(ToLang("TITLE_MYSTERIOUS_3"), float(seconds) / 3600, waitText(seconds)));
    OnTap(chestBtns[i], {this, [this, i] { RefreshChestInfo(i); }});
  }
  OnTap(CloseButton, {this, [this] { rule->setActive(false); }});
  OnTap(DescBtn, {this, &MysteryChestPanel::showRules});
  OnTap(RewardChestBtn, {this, &MysteryChestPanel::OnReceiveRewordChest});
}

void MysteryChestPanel::showRules() {
  report(TrackEventConstants::ACTION_HELP, 0);
  rule->setActive(true);
}

// What the chests hold

List<Ref<ConfigBundleItem>> MysteryChestPanel::contentOf(int chest) const {
  auto bundle = GameConfigMgr::Instance()->FindConfigBundle(config->rewards[chest]->rewardId);
  // A reward without a bundle gives an empty list, so callers can fill their cells without a
  // check.
  return bundle ? bundle->items : List<Ref<ConfigBundleItem>>();
}

void MysteryChestPanel::showBundle(
    Cells<CommonRewardItemBox>& cells, const Ref<Node>& place, const List<Ref<ConfigBundleItem>>& entries) {
  cells.Fill(*this, GetDependency("UI/Common/CommonRewardItemBox"), place, entries);
  for (const auto& cell : cells.all()) cell->TxtItemName->node().setActive(false);
}

void MysteryChestPanel::RefreshFinalRewardInfo() {
  // Only the first entry of the last chest is advertised. The slice keeps an empty bundle empty,
  // and the picture name is then empty too.
  auto best = contentOf(config->rewards.size() - 1).slice(0, 1);
  showBundle(finalReward_, FinalRewardContent, best);
  ShowPicture(FinalRewardIcon, best.empty() ? "" : ItemFace::Of(best.first()).icon);
}

void MysteryChestPanel::RefreshChestInfo(int index) {
  currentChestIndex = index;
  SetPointPos(index);
  bool isOpen = dAOActivity && index < dAOActivity->process;
  // The clips hold the closed pictures first and the open ones after them. With four chests, the
  // second one is picture 1 while closed and 5 once open.
  RewardChest->ChangeClipByIndex(isOpen ? chestCount + index : index);
  TextReward->setText(ToLang(format("TITLE_MYSTERIOUS_1_{0}", index + 1)));
  showBundle(rewards, RewardContent, contentOf(index));
  // Only the chest whose wait is running has a countdown; opened ones and those further on show
  // none.
  timerObj->setActive(dAOActivity && CurrenChestSpeed == index);
  chestInfoEffect->setActive(false);  // the countdown brings it back for the chest that is ready
}

void MysteryChestPanel::SetPointPos(int index) {
  putOn(*Point, chestBtns[index], {0, index == lastChest ? -77 : -58.5f, 0});
}

// How far the player is

void MysteryChestPanel::Refresh() {
  dAOActivity = shown();
  UnlockEffect->setActive(!dAOActivity);
  if (dAOActivity) {
    CurrenChestSpeed = dAOActivity->process;
    // The record keeps milliseconds, while OnUpdate and the reward conditions count in seconds.
    receiveTime = dAOActivity->lastRewardTime / 1000;
    // With all four open the count is 4, which is no chest, so the last one is shown.
    currentChestIndex = std::clamp(CurrenChestSpeed, 0, lastChest);
  }
  RefreshChestInfo(currentChestIndex);
  RefershChestState();
  RefreshTimeBar();
  UIMysteryChestPanel::Refresh();
}

void MysteryChestPanel::RefershChestState() {
  for (int i = 0; i < chestCount; ++i) ButtonExtentions::SetGray(chestBtns[i], i < CurrenChestSpeed);
}

// Bar i joins chest i and chest i + 1. With two chests open, bars 0 and 1 are visible: 0 is full,
// and 1 fills during the wait for chest 2. With none or all open there is no bar to run.
void MysteryChestPanel::RefreshTimeBar() {
  for (int i = 0; i < sliders.size(); ++i) {
    sliders[i]->node().setActive(i < CurrenChestSpeed);
    sliders[i]->setFillAmount(i + 1 < CurrenChestSpeed ? 1 : 0);
  }
  isSliderRun = sliders.hasIndex(CurrenChestSpeed - 1);
  if (!isSliderRun) return;
  currentCtrSlider = sliders[CurrenChestSpeed - 1];
  sliderTimerHours = config->rewards[CurrenChestSpeed]->rewardCondValue;
}

void MysteryChestPanel::OnUpdate() {
  if (!dAOActivity) return;
  int64_t elapsed = ServerTimeMills() / 1000 - receiveTime;
  // Stands before the check of the bar, because the wait for the first chest has a countdown but
  // no bar.
  if (timerObj->active()) countDown(elapsed);
  if (!isSliderRun) return;
  // On the frame in which the wait ends the flag drops, the bar is set full and the effect is
  // placed. Later frames stop at the check above until a refresh starts another bar.
  isSliderRun = elapsed < sliderTimerHours;
  currentCtrSlider->setFillAmount(isSliderRun ? ratio(float(elapsed), float(sliderTimerHours)) : 1);
  if (!isSliderRun) SetEffect();
}

void MysteryChestPanel::countDown(int64_t elapsed) {
  int64_t left = config->rewards[currentChestIndex]->rewardCondValue - elapsed;
  if (left > 0) return TextTime->setText(UITools::formatUITimeHHMMSS(left));
  // Hiding the timer also ends the calls from OnUpdate. Choosing this chest again shows the timer
  // once more, and the next frame comes back here and restores the effect.
  timerObj->setActive(false);
  SetEffect();
  chestInfoEffect->setActive(true);
}

void MysteryChestPanel::SetEffect() {
  // Once all are open the count is past the end of chestBtns.
  if (CurrenChestSpeed > lastChest) return;
  chestBtnEffect->setActive(true);
  putOn(*chestBtnEffect, chestBtns[CurrenChestSpeed], {2.6f, -9, 0});
}

void MysteryChestPanel::OnReceiveRewordChest() {
  if (!dAOActivity) return OnUnlock(config->id);
  // The effect is active only while the ready chest is the one looked at, so a tap on the picture
  // of another chest claims nothing.
  if (!chestInfoEffect->active() || !OnReceive) return;
  OnReceive(config->id);
  report(TrackEventConstants::ACTION_CLAIM, dAOActivity->process + 1);
}

}  // namespace Kiv::UI
