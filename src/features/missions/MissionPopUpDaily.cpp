// The tab of the day: missions that give a score, and chests that wait for it.
#include "assets/Addresses.h"
#include "engine/anim.h"
#include "features/missions/MissionPopUp.h"

namespace Kiv::UI {

namespace {

enum ChestState { Locked = 0, Ready = 1, Claimed = 2 };

void showState(const Ref<Node>& chest, const char* pattern, int shown) {
  for (int state : {Locked, Ready, Claimed})
    if (auto look = chest->child(format(pattern, state))) look->setActive(state == shown);
}

}  // namespace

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
  cell.ShowRewards(GetDependency(Addresses::CommonItemBox));
}

// Chests

void MissionPopUp::InitDailyPanel() {
  if (!dailyScoreRewards.empty()) return;
  dailyScoreRewards = {DailyReward0, DailyReward1, DailyReward2};
  const auto& rows = missionModel->DailyScoreConfig();
  for (int i = 0; i < dailyScoreRewards.size(); ++i) {
    dailyScoreRewards[i]->setActive(rows.hasIndex(i));
    if (rows.hasIndex(i)) SetupDailyScoreReward(dailyScoreRewards[i], rows[i]);
  }
}

void MissionPopUp::SetupDailyScoreReward(const Ref<Node>& chest, const DailyScoreChest& row) {
  auto offer = [&](const char* half, const Ref<ConfigDaiyMissionScore>& reward) {
    auto place = chest->child(half);
    if (place && reward)
      ImageExtentions::AddClick(
          place->component<Image>(), {this, [this, reward] { OnClickDailyScoreChest(reward); }});
  };
  offer("NormalCaseMask", row.ordinary);
  offer("VipCaseMask", row.vip);
  chest->child("Text")->component<Text>()->setText(std::to_string(row.score()));
  float height = Rect::of(*DailyScoreRewards).height();
  Rect::of(*chest).setAnchoredPosition({0, ratio(row.score(), maxDailyScore) * height});
}

float MissionPopUp::dailyShare() const {
  auto flags = accountModel->GameAccount->dayFlags;
  return flags ? ratio(flags->dayMissionScore, maxDailyScore) : 0;
}

/// The server offers the ordinary half of a chest; that for VIP members opens with the score.
void MissionPopUp::SetDailyScoreProgress() {
  auto flags = accountModel->GameAccount->dayFlags;
  auto offered = [&](const Ref<ConfigDaiyMissionScore>& row) -> Ref<MissionScoreReward> {
    if (!flags || !row) return {};
    return flags->dayMissionScoreRewards.find([&](const Ref<MissionScoreReward>& each) {
      return each->id == row->id;
    });
  };
  const auto& rows = missionModel->DailyScoreConfig();
  for (int i = 0; i < std::min(rows.size(), dailyScoreRewards.size()); ++i) {
    auto ordinary = offered(rows[i].ordinary), vip = offered(rows[i].vip);
    int ordinaryState = !ordinary ? Locked : ordinary->isClaim ? Claimed : Ready;
    int vipState = Locked;
    if (accountModel->IsVip() && rows[i].vip && flags)
      vipState =
          vip && vip->isClaim ? Claimed
          : flags->dayMissionScore >= rows[i].vip->score
              ? Ready
              : Locked;
    UpdateDailyScoreReward(dailyScoreRewards[i], ordinaryState, vipState);
  }
  DailyProgressBarValue(dailyShare());
}

void MissionPopUp::UpdateDailyScoreReward(const Ref<Node>& chest, int ordinaryState, int vipState) {
  showState(chest, "NormalCase{0}", ordinaryState);
  showState(chest, "VipCase{0}", vipState);
}

void MissionPopUp::DailyProgressBarValue(float value) {
  ImageProgress->setFillAmount(value);
  Vec2 size = Rect::of(*DailyScoreRewards).size();
  ImageProgressThumb->rect().setAnchoredPosition({0.5f * size.x, DailyProgressBarValue() * size.y});
}

// Claimed missions

void MissionPopUp::OnClaimDailyMissionSuccess(int missionId, Action<> complete) {
  if (GetActivePanel() != MAIN_PANEL && DailyScroller->DataCount() > 0)
    start(celebrateDaily(missionId, complete), Keep{this});
  else
    complete();
}

/// The score flies to the bar, which rises then.
Task<> MissionPopUp::celebrateDaily(int missionId, Action<> complete) {
  int row = DailyScroller->GetDatas().indexWhere([&](const Value& data) {
    return data.as<Ref<DAOMissionInfo>>()->configId == missionId;
  });
  auto cell = DailyScroller->GetItemByIndex(row).to<DailyMissionItem>();
  auto score = cell ? cell->ScoreBox() : nullptr;
  if (score) co_await flyReward(score->position(), ImageProgressThumb->node().position());
  if (!isGone()) {
    float from = DailyProgressBarValue();
    co_await tween(Ref(this), from, dailyShare(), 0.2f, [this](float value) {
      DailyProgressBarValue(value);
    });
  }
  if (!isGone()) SetDailyScoreProgress();
  complete();
}

}  // namespace Kiv::UI
