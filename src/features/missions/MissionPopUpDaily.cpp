// The tab of the day: missions that give a score, and chests that wait for it.
#include "engine/anim.h"
#include "features/missions/MissionPopUp.h"

namespace Kiv::UI {

namespace {

// The numbers are part of the child names: showState puts them into the pattern, so
// "NormalCase{0}" with Ready looks for NormalCase1. Renumbering a state means renaming the nodes.
enum ChestState { Locked = 0, Ready = 1, Claimed = 2 };

// Turns on the look of the given state and turns off the other two; a look that the chest doesn't
// have is skipped.
void showState(const Ref<Node>& chest, const char* pattern, int shown) {
  for (int state : {Locked, Ready, Claimed})
    if (auto look = chest->child(format(pattern, state))) look->setActive(state == shown);
}

/// Along the upright bar that is its parent, however long that is.
void placeOnBar(Rect& rect, float left, float right, float share) {
  // Lower and upper anchor are the same share, so 0.25 pins the node a quarter of the way up. The
  // position is zeroed next, or an offset would shift it from there.
  rect.setAnchors({left, share, right, share});
  rect.setAnchoredPosition({0, 0});
}

}  // namespace

// The chests come first, because SetDailyScoreProgress walks dailyScoreRewards, which is empty
// until InitDailyPanel has run.
void MissionPopUp::SetupDailyMissionPanel() {
  InitDailyPanel();
  SetDailyScoreProgress();
  auto missions = missionModel->GetDailyMissions();
  BlankPanel->setActive(missions.empty());
  DailyRightPanel->setActive(!missions.empty());
  DailyScroller->Fill(missions, true);
}

void MissionPopUp::OnDailyScrollItemInit(IUIScrollItem& item) {
  auto& cell = static_cast<DailyMissionItem&>(item);
  cell.onClickGo = onGoto;
  cell.onClickReceive = onClaimMission;
}

// Chests

void MissionPopUp::InitDailyPanel() {
  // The filled list marks the set-up as done, so chests are wired and placed once, however often
  // the tab is shown.
  if (!dailyScoreRewards.empty()) return;
  dailyScoreRewards = {DailyReward0, DailyReward1, DailyReward2};
  const auto& rows = missionModel->DailyScoreConfig();
  for (int i = 0; i < dailyScoreRewards.size(); ++i) {
    // With fewer rows than chests, the spare chests are hidden and get no set-up.
    dailyScoreRewards[i]->setActive(rows.hasIndex(i));
    if (rows.hasIndex(i)) SetupDailyScoreReward(i);
  }
}

void MissionPopUp::SetupDailyScoreReward(int index) {
  const DailyScoreChest& row = missionModel->DailyScoreConfig()[index];
  const Ref<Node>& chest = dailyScoreRewards[index];
  offerChest(chest->child("NormalCaseMask"), row.ordinary);
  offerChest(chest->child("VipCaseMask"), row.vip);
  chest->child("Text")->component<Text>()->setText(std::to_string(row.score()));
  Rect& place = Rect::of(*chest);
  // Left and right anchors stay as they are; only the height follows the score. With a maximum of
  // 100, a chest for 50 sits halfway up. maxDailyScore must be known by now, since this isn't
  // repeated.
  placeOnBar(place, place.anchors().x, place.anchors().z, ratio(row.score(), maxDailyScore));
}

void MissionPopUp::offerChest(const Ref<Node>& half, const Ref<ConfigDaiyMissionScore>& row) {
  if (!half || !row) return;
  // The state isn't checked here: the handler gets the row whatever the chest shows.
  OnTap(half->component<Image>(), {this, [this, row] { OnClickDailyScoreChest(row); }});
}

int MissionPopUp::dailyScore() const {
  auto flags = accountModel->GameAccount->dayFlags;
  return flags ? flags->dayMissionScore : 0;
}

void MissionPopUp::SetDailyScoreProgress() {
  const auto& rows = missionModel->DailyScoreConfig();
  // Before the day was shown there are no chests, so the loop does nothing and just the bar is
  // set.
  for (int i = 0; i < std::min(rows.size(), dailyScoreRewards.size()); ++i)
    UpdateDailyScoreReward(i, ordinaryState(rows[i].ordinary), vipState(rows[i].vip));
  DailyProgressBarValue(ratio(dailyScore(), maxDailyScore));
}

/// It opens when the server offers it.
int MissionPopUp::ordinaryState(const Ref<ConfigDaiyMissionScore>& row) const {
  auto offer = row ? missionModel->FindScoreReward(row->id) : nullptr;
  if (!offer) return Locked;
  return offer->isClaim ? Claimed : Ready;
}

/// It opens with the score.
int MissionPopUp::vipState(const Ref<ConfigDaiyMissionScore>& row) const {
  // Without VIP it stays locked whatever the score. Claimed is tested before the score, or a
  // claimed chest would look ready again.
  if (!row || !IsVIP()) return Locked;
  if (ordinaryState(row) == Claimed) return Claimed;
  return dailyScore() >= row->score ? Ready : Locked;
}

void MissionPopUp::UpdateDailyScoreReward(int index, int ordinaryState, int vipState) {
  showState(dailyScoreRewards[index], "NormalCase{0}", ordinaryState);
  showState(dailyScoreRewards[index], "VipCase{0}", vipState);
}

void MissionPopUp::DailyProgressBarValue(float value) {
  ImageProgress->setFillAmount(value);
  // The thumb takes its height from the fill that the image reports back, so the two agree.
  placeOnBar(ImageProgressThumb->rect(), 0.5f, 0.5f, DailyProgressBarValue());
}

// Claimed missions

/// The score flies to the bar, which rises then.
void MissionPopUp::OnClaimDailyMissionSuccess(int missionId, Action<> complete) {
  // Nothing can be animated without the list in view, yet `complete` must still run.
  if (GetActivePanel() == MAIN_PANEL || DailyScroller->DataCount() == 0) return complete();
  int row = DailyScroller->GetDatas().indexWhere([&](const Value& data) {
    return data.as<Ref<DAOMissionInfo>>()->configId == missionId;
  });
  auto cell = DailyScroller->GetItemByIndex(row).to<DailyMissionItem>();
  auto score = cell ? cell->ScoreBox() : nullptr;
  Vec3 start = score ? score->position() : Vec3();  // the cell may be out of sight
  Action<> arrived{this, [=, this] { AnimateProgressBar(complete); }};
  AnimateParticalEffect(start, ImageProgressThumb->node().position(), unlessClosed(arrived, complete));
}

void MissionPopUp::AnimateProgressBar(Action<> complete) {
  start(raiseBar(complete, gate().close(this)), Keep{this});
}

Task<> MissionPopUp::raiseBar(Action<> complete, GateHold /*closed*/) {
  // The bar starts from what it shows now and ends at the account's score, so the new score must
  // have arrived before this.
  float from = DailyProgressBarValue(), to = ratio(dailyScore(), maxDailyScore);
  co_await tween(Ref(this), from, to, 0.2f, [this](float value) { DailyProgressBarValue(value); });
  // The pop-up may have gone during the tween. Then its nodes are left alone, but `complete` still
  // runs.
  if (!isGone()) TweenChest(float(dailyScore()));
  complete();
  // The hold is a parameter and lives as long as the coroutine, so it outlasts `complete` by a
  // frame.
  co_await nextFrame();
}

}  // namespace Kiv::UI
