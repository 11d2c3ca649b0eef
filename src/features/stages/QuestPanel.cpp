// The frame of the chapter map, and the choice of difficulty and island. The map itself: QuestPanelMap.cpp.
#include "features/stages/QuestPanel.h"

#include "assets/CommonEffectMgr.h"
#include "config/GameConfigMgr.h"
#include "core/ClassExtentions.h"
#include "core/IFunctionLocks.h"
#include "features/guide/NewbieGuideModel.h"
#include "features/missions/MissionModel.h"
#include "features/stages/shared/SceneQuest.h"
#include "features/tracking/shared/TrackEvents.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/common.h"
#include "ui/widgets/ScrollPages.h"

namespace Kiv::UI {

using Scene::MapJump;
using Scene::SceneQuest;

// ShowHomeBtn asks the guide for this lesson; until it is complete the button goes through
// PlayHomeBtnAnim.
constexpr int lessonOfTheWayHome = 1080;

void QuestPanel::OnInitialize() {
  accountModel = mvc->Find<AccountModel>();
  questModel = mvc->Find<QuestModel>();
  scroll = Area->componentAbove<ScrollView>();
  scrollMap = Area->component<ScrollMapCenter>();
  // Both lists stand in the order of StageLevel, because OnSelectDiff casts the index of a tapped
  // entry to a level and compares it with the index of each mask.
  diffs = {Easy, Normal, Infernal};
  diffMasks = {ZhezhaoEasy, ZhezhaoNormal, ZhezhaoInfernal};
  wireControls();
  EnableUpdateHook();

  bundleView = InstantiateViewComponent<BundleRewardView>(GetDependency("UI/Quest/BundleRewardView"), Top);
  bundleView->OnRewardClick = {this, &QuestPanel::OnStarRewardClick};
  // An item's index is its island's number less one. OnIslandClick and OnChapterSelect count on
  // that, so the order must stay.
  for (int i = 0; i < ISLANDS; ++i) {
    auto item = InstantiateViewComponent<IslandItem>(GetDependency("UI/Quest/IslandItem"), Content);
    item->OnSelect = {this, &QuestPanel::OnIslandClick};
    islandItems.add(item);
  }
  if (auto avatar = GameConfigMgr::Instance()->FindConfigPlayerAvatar(accountModel->GameAccount->icon))
    ShowPicture(BtnPhoto, "PlayerIcon/" + avatar->icon);
  ShowHomeBtn();
}

// The lambdas read OnBack, AddEnergy and the others at the moment of the tap, so the owner may set
// these actions after OnInitialize.
void QuestPanel::wireControls() {
  OnTap(Home, {this, [this] { OnBack(); }});
  OnTap(BtnMission, {this, [this] { OnShowMissionPanel(); }});
  OnTap(BtnEnergyAdd, {this, [this] { AddEnergy(); }});
  OnTap(DungeonImg, {this, [this] { GoDungeon(chapterInfo()); }});
  // Without refresh, a tap on the difficulty that is already shown does nothing.
  for (int i = 0; i < diffs.size(); ++i) OnTap(diffs[i], {this, [this, i] { OnSelectDiff(i, false); }});
}

// With no jump pending this asks for the easy difficulty, and does nothing more when that one is
// already shown.
void QuestPanel::RefreshView() {
  RefreshRes();
  JumpStage();
}

void QuestPanel::OnDestroy() {
  // Comes before the base class lets go of the view, since the loading task uses the panel's nodes
  // after each wait.
  loading_.stop();
  UIQuestPanel::OnDestroy();
}

Ref<Camera> QuestPanel::camera() const { return Rect::of(node()).canvas()->root().camera; }

// The top bar

void QuestPanel::RefreshRes() { LabelEnergy->setText(ToMNumber(accountModel->GameAccount->curEnergy)); }

/// A new player is guided through two stages before he sees his home.
void QuestPanel::ShowHomeBtn() {
  // The order of the checks decides: without a guide the button shows at once, before stage 2 of
  // easy island 1 is complete it is hidden, and after that only the lesson matters.
  Home->node().setPosition(HomeAnchor->position());
  auto guide = mvc->Find<NewbieGuideModel>();
  if (!guide->NewbieGuideEnable()) return Home->node().setActive(true);
  if (!questModel->CheckStageComplete(StageLevel::EASY, 1, 2)) return Home->node().setActive(false);
  if (!guide->CheckNewbieGuideComplete(lessonOfTheWayHome)) return PlayHomeBtnAnim();
  Home->node().setActive(true);
}

void QuestPanel::PlayHomeBtnAnim() { Home->node().setActive(true); }

void QuestPanel::ShowMissionBtn() {
  bool isLocked = mvc->Find<IFunctionLocks>()->IsFunctionLocked(FunctionID::FUNCTION_ID_MISSION);
  BtnMission->node().setActive(!isLocked);
  BtnMission->node().child("Red")->setActive(mvc->Find<MissionModel>()->redDotCount() > 0);
}

// Star chests

List<Ref<ConfigRewardStarItem>> QuestPanel::chests() const {
  // An island without a row gives an empty list: RefreshBundleState then logs an error, and
  // OnStarRewardClick finds no chest at any index.
  auto row = GameConfigMgr::Instance()->FindQuestStarReward(chapterInfo()->Island, int(chapterInfo()->Level));
  return row ? row->RewardStarItems : List<Ref<ConfigRewardStarItem>>();
}

void QuestPanel::RefreshBundleState() {
  auto chapter = chapterInfo();
  auto all = chests();
  if (all.empty())
    return logError(format(
        "can not FindQuestStarReward chapterInfo.Id:{0},chapterInfo.Level:{1}", chapter->Island,
        chapter->Level));
  // Chests beyond MAX_REWARD are not shown.
  for (int i = 0; i < std::min(all.size(), BundleRewardView::MAX_REWARD); ++i) {
    bool isClaimed = accountModel->GameAccount->rewardBundle.contains(all[i]->itemId);
    BundleState reached = isClaimed ? BundleState::Finish : BundleState::Done;
    // The stars are compared first, and only a chest that is reached can be Done or Finish. With 9
    // stars in the chapter, a chest for 6 is Done, or Finish once its bundle is in the account,
    // and one for 12 is Doing.
    bundleView->SetData(
        i, all[i]->totalStar, chapter->TotalStar < all[i]->totalStar ? BundleState::Doing : reached);
  }
  bundleView->RefreshState(chapter->TotalStar);
}

void QuestPanel::OnStarRewardClick(int index, BundleState state) {
  auto all = chests();
  // The chests are looked up anew on each click, so the index is checked against the present list.
  // A claimed chest does not react.
  if (!all.hasIndex(index) || state == BundleState::Finish) return;
  // A chest that is not reached yet only shows its content; what remains below is Done, which is
  // claimed.
  if (state == BundleState::Doing) return ShowBundle(all[index], index);
  int bundle = all[index]->itemId;
  OnClaimBundle(index, bundle);
  NotifyHelper::Send(
      GameNotifyIds::TRACK_EVENT,
      NSThirdSDK::TrackEventClaimPveChest::New(
          bundle, chapterInfo()->Island, int(chapterInfo()->Level), index));
}

void QuestPanel::PlayEffectMove() {
  // Cleared before the stars are looked at, so the flag goes even when no stage has one and
  // nothing is played.
  questModel->isFromBattleSuccessfulView = 0;
  auto starred = chapterInfo()->Stages.where([](const Ref<StageInfo>& stage) { return stage->Star > 0; });
  if (!starred.empty()) StartTask(starMove(starred.last()));
}

Task<> QuestPanel::starMove(Ref<StageInfo>) {
  co_await CommonEffectMgr::Instance()->Play("Effect/ui_quest_01", root(), Vec3(1));
}

// Which island is shown

void QuestPanel::Follow(const Ref<ConfigJumpPoint>& target) {
  jump = target;
  JumpStage();
}

void QuestPanel::JumpStage() {
  // Nothing names a place, so the easy difficulty is asked for; chapterToOpen then prefers the
  // island that was shown last.
  if (!jump) return OnSelectDiff(int(StageLevel::EASY), false);
  // Replaces the jump by one that names a definite island, which chapterToOpen and followJump can
  // carry out.
  auto leadTo = [this](MapJump kind, const Ref<ChapterInfo>& chapter) {
    jump = SceneQuest::JumpPoint(kind, int(chapter->Level), chapter->Island);
  };
  auto kind = MapJump(jump->level4);
  auto level = StageLevel(jump->level1);
  // Null when the jump names no existing stage, as one to an island may; hence the test for it
  // below.
  auto stage = questModel->GetStageInfo(level, jump->level2, jump->level3);
  if (kind == MapJump::NewestIsland)
    leadTo(MapJump::Island, questModel->FindLastNewUnlockChapter(level));
  else if (kind == MapJump::NewestDungeon)
    leadTo(MapJump::Dungeon, questModel->FindNewDungeon());
  else if (kind == MapJump::Stage && stage && !stage->Unlock)
    leadTo(MapJump::Island, questModel->FindChapter(level, jump->level2));  // where the way there goes on
  // The level is read from the jump again, because leadTo may have changed it: FindNewDungeon
  // looks through all difficulties. Refresh is true since the target may be another island of the
  // difficulty already shown.
  OnSelectDiff(jump->level1, true);
}

/// That of the jump, else the island that was shown last. None when the difficulty has no islands.
Ref<ChapterInfo> QuestPanel::chapterToOpen(const List<Ref<ChapterInfo>>& all) const {
  // Works as an index because islandsOf sorts by island and the numbers run from 1 without gaps:
  // island 3 stands at 2. Both OnSelectDiff and OnDiff ask here, and must get the same chapter.
  if (jump && all.hasIndex(jump->level2 - 1)) return all[jump->level2 - 1];
  if (chapterInfo() && all.hasIndex(chapterInfo()->Island - 1)) return all[chapterInfo()->Island - 1];
  return all.empty() ? nullptr : all.first();
}

List<Ref<ChapterInfo>> QuestPanel::islandsOf(StageLevel level) const {
  auto all = questModel->FindChapters(level);
  all.sort([](const auto& a, const auto& b) { return a->Island < b->Island; });
  return all;
}

/// The last open island of a difficulty, or of the easy one while this has none.
Ref<ChapterInfo> QuestPanel::nearestTo(StageLevel level) const {
  auto last = questModel->FindLastOpenChapter(level);
  // The model may answer with a chapter of another difficulty when this one has nothing open, so
  // the level is compared.
  return last->Level == level ? last : questModel->FindLastOpenChapter(StageLevel::EASY);
}

void QuestPanel::OnSelectDiff(int index, bool refresh) {
  if (StageLevel(index) == crtLevel && !refresh) return;
  auto all = islandsOf(StageLevel(index));
  auto chapter = chapterToOpen(all);
  // A locked or missing island leaves the present map as it is, after a message. Only on the first
  // opening is another island shown in its place.
  if (!chapter || !chapter->Unlock) {
    ShowPopupMsg(
        chapter ? questModel->GetChapterLockString(chapter->Level, chapter->Island) : "TEXT_ISLAND_LOCK");
    // Otherwise chapterToOpen would lead to the locked island again in OnDiff.
    jump = nullptr;
    if (crtLevel != StageLevel::NONE) return;
    // Nothing is shown yet, and the map must not stay blank.
    chapter = nearestTo(StageLevel(index));
    // With the jump gone, chapterToOpen finds this chapter in OnDiff through chapterInfo.
    chapterInfo(chapter);
    // nearestTo may have gone over to easy, so the index and the list must follow the chapter.
    index = int(chapter->Level);
    all = islandsOf(chapter->Level);
  }
  crtLevel = StageLevel(index);
  chapters = all;
  for (int i = 0; i < diffMasks.size(); ++i) diffMasks[i]->setActive(i != index);
  StartTask(OnDiff());
}

Task<> QuestPanel::OnDiff() {
  // The close-up is taken back first, and its movement gets time to end before the islands change.
  if (scrollMap->IsBig()) {
    OnStageCancel();
    co_await seconds(scrollMap->TWEEN_TIME);
  }
  ShowPicture(ImgOcean, format("Background/ocean{0}", int(crtLevel) + 1));
  // With no item selected, RefreshIslands below stops before the stages, whose bars still belong
  // to the old island. OnChapterSelect then sets the new item.
  if (auto before = std::exchange(selectItem, nullptr)) before->ActiveScale(false);
  for (int i = 0; i < islandItems.size(); ++i) {
    islandItems[i]->SetActive(chapters.hasIndex(i));
    if (chapters.hasIndex(i)) islandItems[i]->SetData(chapters[i]);
  }
  RefreshIslands();
  OnChapterSelect(chapterToOpen(chapters));
}

void QuestPanel::RefreshIslands() {
  for (int i = 0; i < islandItems.size(); ++i)
    if (chapters.hasIndex(i)) islandItems[i]->SetState(chapters[i]);
  if (!selectItem) return;
  selectItem->ActiveScale(true);
  RefreshLevelLock();
  // While an island loads, the bars are those of the one before; UpdateStageBar fills them anew at
  // the end of the load.
  if (loading_.done()) refreshStages();
}

/// A victory may be counted while the player already looks at the map.
void QuestPanel::refreshStages() {
  RefreshBundleState();
  // Hidden first, so that the mark does not stay at an old stage when no bar claims it.
  ImgCrt->setActive(false);
  // A hidden stage adds a bar that the chapter does not have: with 8 stages and 9 bars, the ninth
  // is left alone.
  for (int i = 0; i < std::min(stageBars.size(), chapterInfo()->Stages.size()); ++i) {
    stageBars[i]->Refresh();
    stageBars[i]->CheckCurrentStage(ImgCrt);
  }
  StartTask(showNews());
}

void QuestPanel::OnIslandClick(int island) {
  // The island that is already selected is not loaded again.
  if (islandItems[island - 1] != selectItem) OnChapterSelect(chapters[island - 1]);
}

void QuestPanel::OnChapterSelect(const Ref<ChapterInfo>& chapter) {
  if (!chapter) return ShowPopupMsg("TEXT_ISLAND_LOCK");
  if (!chapter->Unlock)
    return ShowPopupMsg(questModel->GetChapterLockString(chapter->Level, chapter->Island));
  if (selectItem) selectItem->ActiveScale(false);
  selectItem = islandItems[chapter->Island - 1];
  selectItem->ActiveScale(true);
  // Must be set before the calls below, which all read the shown chapter from it.
  chapterInfo(chapter);
  RefreshBundleState();
  RefreshLevelLock();
  // Two loads at once would lay their pieces and bars over each other.
  loading_.stop();
  loading_ = StartTask(LoadBg());
}

// The locks tell of the shown island at each difficulty, not of a difficulty as a whole. A chapter
// that does not exist counts as locked.
void QuestPanel::RefreshLevelLock() {
  const List<Ref<Node>> locks{LockEasy, LockNormal, LockInfernal};
  for (int level = 0; level < locks.size(); ++level) {
    auto chapter = questModel->FindChapter(StageLevel(level), chapterInfo()->Island);
    locks[level]->setActive(!chapter || !chapter->Unlock);
  }
}

}  // namespace Kiv::UI
