/*
 * Shows the missions on two tabs, one for the story and its side missions and one for the day.
 * SwitchTable opens a tab and fills it from the model, and RefreshMission then works single
 * changes into the open tab. The mission whose details are on the right is kept in currentMission,
 * and "go" and "receive" act on it. A successful claim may first let a light fly from the heart
 * reward to the character, and only then does the next mission take its place.
 */
#include "features/missions/MissionPopUp.h"

#include "assets/Addresses.h"
#include "assets/CommonEffectMgr.h"
#include "core/ClassExtentions.h"
#include "core/FuncPanelType.h"
#include "engine/anim.h"
#include "engine/core/class_tables.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/widgets/UIDepth.h"

ENGINE_CLASS(Kiv::UI::MissionPopUp, (), ())
ENGINE_PROPERTIES(Kiv::UI::MissionPopUp, ((IsVIP)))

namespace Kiv::UI {

using enum MissionType;

namespace {

// Compares ids and not objects, since the model may have put a new record in place of the old one.
// Negative when the list doesn't hold the mission.
int rowOf(const UIScroller& list, const DAOMissionInfo& mission) {
  return list.GetDatas().indexWhere([&](const Value& row) {
    return row.as<Ref<DAOMissionInfo>>()->id == mission.id;
  });
}

}  // namespace

void MissionPopUp::OnInitialize() {
  OnTap(BtnClose, {this, &MissionPopUp::OnCloseClick});
  missionModel = mvc->Find<MissionModel>();
  accountModel = mvc->Find<AccountModel>();
  maxDailyScore = missionModel->GetMaxDailyScore();

  OnTap(BtnReceive, {this, &MissionPopUp::OnReceive});
  // Reads currentMission at the tap, so the handler needs no renewal when another mission is
  // chosen.
  OnTap(BtnGo, {this, [this] { onGoto(currentMission); }});
  OnTap(MainItemNormal, {this, [this] { SetMainItemActive(true); }});
  OnTap(TogMain, {this, [this] { SwitchTable(MAIN_PANEL); }});
  OnTap(TogDaily, {this, [this] { SwitchTable(DAILY_PANEL); }});
  SetupScroller();
  start(SendLoadPanelMsg(), Keep{this});
}

void MissionPopUp::SetupScroller() {
  MainScroller->ItemPrototype<MainMissionItem>();
  MainScroller->ChangeItemTemplate(GetDependency("UI/Mission/MainMissionItem"));
  MainScroller->ChangeActiveMode(ActivatorMode::SINGLE_ACTIVE);
  MainScroller->OnItemActive.set({this, &MissionPopUp::OnMianScrollItemActive});
  DailyScroller->ItemPrototype<DailyMissionItem>();
  DailyScroller->ChangeItemTemplate(GetDependency("UI/Mission/DailyMissionItem"));
  DailyScroller->OnItemInit.set({this, &MissionPopUp::OnDailyScrollItemInit});
  allowScrolling(false);
}

void MissionPopUp::allowScrolling(bool isAllowed) {
  MainScroller->Scroller()->vertical = isAllowed;
  DailyScroller->Scroller()->vertical = isAllowed;
}

/// The guide waits for it, also when the pop-up has been closed meanwhile.
Task<> MissionPopUp::SendLoadPanelMsg() {
  co_await seconds(0.3f);
  NotifyHelper::Send(GameNotifyIds::PANEL_LOADING_COMPLETE, FuncPanelType::MISSION_PANEL);
}

// Tabs

void MissionPopUp::SetViewData() {
  auto target = shown();
  // Opens the tab that the caller asked for, or the main one when no target was given.
  SwitchTable(target ? target->level1 : MAIN_PANEL);
  RefreshRedDot();
}

void MissionPopUp::SwitchTable(int panel) {
  bool isMain = panel == MAIN_PANEL, isDaily = panel == DAILY_PANEL;
  // These two pictures are the only note of which tab is open; GetActivePanel reads it back from
  // them. The button of the open tab is hidden and so can't be tapped again.
  TogActiveMain->setEnabled(isMain);
  TogMain->node().setActive(!isMain);
  MainLeftPanel->setActive(isMain);
  MainRightPanel->setActive(isMain);
  TogActiveDaily->setEnabled(isDaily);
  TogDaily->node().setActive(!isDaily);
  DailyLeftPanel->setActive(isDaily);
  DailyRightPanel->setActive(isDaily);
  // Must precede the filling below: SetMissionInfo brings the blank panel back when there is
  // nothing to show.
  BlankPanel->setActive(false);
  if (isMain) SetupMainMissionPanel();
  if (isDaily) SetupDailyMissionPanel();
}

int MissionPopUp::GetActivePanel() const {
  return TogActiveMain->enabled() ? MAIN_PANEL : TogActiveDaily->enabled() ? DAILY_PANEL : 0;
}

void MissionPopUp::RefreshRedDot() {
  IconRedMain->node().setActive(missionModel->hasNewMajorMission());
  IconRedDaily->node().setActive(missionModel->hasNewDailyMission());
}

void MissionPopUp::RefreshMission(ChunkOp op, const Ref<DAOMissionInfo>& mission) {
  // A change that belongs to the hidden tab only touches the red dots, because SwitchTable fills a
  // tab afresh when it opens.
  int panel = GetActivePanel();
  bool isDaily = mission->type == DAILY, isModified = op == ChunkOp::CHUNK_OPERATION_MODIFY;
  if (panel == MAIN_PANEL && mission->type == MAIN) {
    SetupMainMissionItem();
  } else if (panel == MAIN_PANEL && !isDaily && isModified) {
    MainScroller->SetData(mission, rowOf(*MainScroller, *mission));
    if (currentMission && currentMission->id == mission->id) SetMissionInfo(mission);
  } else if (panel == MAIN_PANEL && !isDaily) {
    if (!currentMission || currentMission->type == MAIN) RefreshMainScroller();  // the player reads no other
  } else if (panel == DAILY_PANEL && isDaily) {
    // A changed mission is redrawn in its row. An added, deleted or unlisted one gives -1 and
    // leads to a refill, which also sorts the list anew.
    int row = isModified ? rowOf(*DailyScroller, *mission) : -1;
    if (row >= 0)
      DailyScroller->SetData(mission, row);
    else
      DailyScroller->Fill(missionModel->GetDailyMissions());
    // Another day has begun.
    if (op == ChunkOp::CHUNK_OPERATION_ADD) SetDailyScoreProgress();
  }
  RefreshRedDot();
}

// The story

void MissionPopUp::SetupMainMissionPanel() {
  SetupMainMissionItem();
  auto story = missionModel->GetOngoingMainMission();
  // A claimed answer means that no unclaimed mission of the story is left, so the choice goes to
  // the list. In the other cases the story item is chosen, and without any story the details stay
  // blank.
  if (story && story->claimed) return RefreshMainScroller();  // it is over
  MainScroller->Fill(missionModel->GetMajorMissions());
  SetMainItemActive(true);
}

/// The one mission that goes on stands above the list of the others.
void MissionPopUp::SetupMainMissionItem() {
  auto mission = missionModel->GetOngoingMainMission();
  MainMission->setActive(bool(mission));
  if (!mission) return;
  // Needs no check, since GetOngoingMainMission skips missions without a row.
  auto row = mission->MainConfig();
  MainItemName->setText(row->name);
  MainItemRedDot->node().setActive(mission->complete && !mission->claimed);
  MissionFace::ShowIcon(*row, MainItemIcon);
  MissionFace::ShowHearts(*row, MainItemNpcHearts);
  // Only while the story item is chosen; otherwise this would replace the mission that the player
  // is reading.
  if (MainItemSelect->node().active()) SetMissionInfo(mission);
}

void MissionPopUp::SetMainItemActive(bool active) {
  MainItemNormal->node().setActive(!active);
  MainItemSelect->node().setActive(active);
  // Switching off changes the highlight alone. Going on would cancel the choice just made in the
  // list and put the story back on the right.
  if (!active) return;
  MainScroller->CancelActiveItem();
  SetMissionInfo(missionModel->GetOngoingMainMission());
}

void MissionPopUp::OnMianScrollItemActive(IUIScrollItem& item, bool active) {
  if (!active) return;
  SetMissionInfo(static_cast<MainMissionItem&>(item).mission);
  SetMainItemActive(false);
}

/// Chooses the first one, or what goes on when there is no other.
void MissionPopUp::RefreshMainScroller() {
  auto missions = missionModel->GetMajorMissions();
  MainScroller->Fill(missions, true);
  // With an empty list nothing gets chosen there, and the details would keep showing the former
  // mission.
  if (missions.empty()) SetMainItemActive(true);
}

void MissionPopUp::SetMissionInfo(const Ref<DAOMissionInfo>& mission) {
  // Set even when the row is missing; the panel with the buttons is hidden then.
  currentMission = mission;
  auto row = mission ? mission->MainConfig() : nullptr;
  MainRightPanel->setActive(bool(row));
  BlankPanel->setActive(!row);
  if (!row) return;
  TxtGoal->setText(MissionFace::Text(*row, row->title));
  TxtDesc->setText(MissionFace::Text(*row, row->desc));
  // A count of 3 with tp4 of 5 reads "3/5", and a claimed mission reads "Done" instead. Both
  // complete and claimed ones are green.
  std::string progress =
      mission->claimed ? ToLang("Done") : format("{0}/{1}", mission->targetCount, row->tp4);
  TxtProgress->setText(
      mission->complete || mission->claimed ? "<color=#4df775>" + progress + "</color>" : progress);
  BtnGo->node().setActive(!mission->complete && !mission->claimed);
  BtnReceive->node().setActive(mission->complete && !mission->claimed);
  showRewards(*row);
}

/// The character's heart stands first.
void MissionPopUp::showRewards(const CfgMission& row) {
  List<Value> shown;
  // OnClaimMainMissionSuccess starts the light at the first box, so the heart must stay in front.
  if (row.npcHeartMax > 0) shown.add(NPC_HEART_REWAED);
  for (int reward : row.rewards) shown.add(reward);
  rewards.Fill(*this, GetDependency(Addresses::CommonItemBox), RewardPanel, shown);
}

void MissionPopUp::OnReceive() {
  // Hidden at once, so that a second tap can't send the claim again. OnClaimFailed brings it back
  // by drawing the mission anew.
  BtnReceive->node().setActive(false);
  onClaimMission(currentMission);
}

void MissionPopUp::OnClaimFailed() {
  // On the daily tab this must not run, because SetMissionInfo would switch on panels of the main
  // tab.
  if (GetActivePanel() == MAIN_PANEL) SetMissionInfo(currentMission);
}

// Claimed missions

void MissionPopUp::OnClaimMainMissionSuccess(int missionId, Action<> complete) {
  auto mission = missionModel->allMissions().find([&](const Ref<DAOMissionInfo>& each) {
    return each->configId == missionId && each->type != DAILY;
  });
  auto row = mission && GetActivePanel() != DAILY_PANEL ? mission->MainConfig() : nullptr;
  // The caller's step runs on every path, at once when there is nothing to show here, so that what
  // follows the claim doesn't get stuck.
  if (!row) return complete();
  MissionType type = mission->type;
  if (row->npcHeartMax == 0) {
    complete();
    return showNext(type);
  }
  Action<> arrived{
      this, [=, this] {
        showNext(type);
        complete();
      }};
  auto face = faceOf(type);
  // The light needs a place to start and one to end. If either is missing, the next mission is
  // shown right away.
  if (!face || rewards.size() == 0) return arrived();
  AnimateParticalEffect(
      rewards[0]->node().position(), face->node().position(), unlessClosed(arrived, complete));
}

/// Of the mission that is chosen; none when its cell is out of sight.
Ref<Image> MissionPopUp::faceOf(MissionType type) const {
  if (type == MAIN) return MainItemIcon;
  auto cell = MainScroller->GetActiveItem().to<MainMissionItem>();
  return cell ? Ref<Image>(cell->ImgIcon) : nullptr;
}

/// In place of the claimed one, unless the player reads another tab by now.
void MissionPopUp::showNext(MissionType type) {
  if (GetActivePanel() != MAIN_PANEL) return;
  if (type == MAIN)
    SetupMainMissionItem();
  else
    RefreshMainScroller();
}

Action<> MissionPopUp::unlessClosed(Action<> step, Action<> instead) const {
  // Bound to the model, which outlives the pop-up. If the step's own target is gone by then, the
  // substitute runs, so the caller still gets its answer.
  return {missionModel, [step, instead] { (step ? step : instead)(); }};
}

void MissionPopUp::AnimateParticalEffect(Vec3 start, Vec3 end, Action<> complete) {
  // The hold on the gate is handed over as an argument. A coroutine keeps its parameters until it
  // ends, so taps stay blocked for the whole flight.
  engine::start(fly(start, end, complete, gate().close(this)), Keep{this});
}

/// A light that belongs to no view. Until it arrives nothing takes taps: the next mission's "Go" stands where
/// "Claim" was.
Task<> MissionPopUp::fly(Vec3 start, Vec3 end, Action<> complete, GateHold /*closed*/) {
  auto effect = CommonEffectMgr::Instance()->Play("Effect/ui_reward_daily_01", nullptr, start);
  // Waits for loading to end in either way. If there is no node the flight is skipped, but
  // complete still runs.
  co_await until([effect] { return effect.status() != EffectLoader::LoadingStatus::Loading; });
  if (auto light = effect.node()) {
    light->setLayer(layerNumber("UI"));
    light->lookAt(end);
    auto depth = light->add<UIDepth>();
    depth->order = 1;
    depth->isUI = false;
    co_await moveTo(light, end, 0.6f);
  }
  complete();
  co_await nextFrame();  // what this opens closes the gate by itself then
}

}  // namespace Kiv::UI
