#include "features/stages/StageBar.h"

#include "config/GameConfigMgr.h"
#include "core/ClassExtentions.h"
#include "engine/core/class_tables.h"
#include "ui/widgets/Extentions.h"

ENGINE_CLASS(Kiv::UI::StageBar, (engine::View), ())
ENGINE_CLASS(Kiv::UI::IslandItem, (engine::View), (Info))
ENGINE_CLASS(Kiv::UI::IslandBar, (engine::View), ())
ENGINE_CLASS(Kiv::UI::QuestAreaPanel, (engine::View), ())

namespace Kiv::UI {

namespace {

enum StatePicture { Locked = 0, Open = 1, Hidden = 3 };
enum StarPicture { Lit, Dark };

std::string starsOf(const ChapterInfo& chapter) {
  return format("<color={0}>{1}</color>/{2}", "#00FF00FF", chapter.TotalStar, chapter.Stages.size() * 3);
}

}  // namespace

void StageBar::OnInitialize() {
  SceneObjectUIExtentions::AddClick(root(), {this, [this] { OnSelecteStage(*this); }});
}

void StageBar::RefreshView() {
  auto info = stage();
  if (!info) return;
  bool wasPlayed = !info->IsHide && info->Star >= 0;
  if (info->IsHide)
    ObjState->ChangeClipByIndex(Hidden);
  else
    ObjState->ChangeClipByIndex(wasPlayed || info->Unlock ? Open : Locked);
  Stars[0]->node().parent()->setActive(wasPlayed);
  for (int i = 0; i < Stars.size(); ++i) Stars[i]->ChangeClipByIndex(i < info->Star ? Lit : Dark);
  BossImg->node().setActive(false);
  StageIndex->setText(info->IsHide ? "" : std::to_string(info->configStage->stage));
}

bool StageBar::CheckCurrentStage(const Ref<Node>& mark) {
  auto info = stage();
  if (!info || !info->Unlock || info->Star >= 0) return false;
  mark->setParent(ImgCrtAnchor.get(), Place::Local);
  mark->setLocalPosition(Vec3(0));
  mark->setActive(true);
  return true;
}

void IslandItem::OnInitialize() { ButtonIcon->clicked.add({this, &IslandItem::OnClick}); }

void IslandItem::SetState(const Ref<ChapterInfo>& info) {
  Info = info;
  Lock->setActive(!info->Unlock);
  Normal->setActive(info->Unlock);
  Icon->ChangeClipByIndex(info->Island - 1);
  Name->setText(info->Unlock ? info->Name : "");
  LabelStarCount->node().setActive(info->Unlock);
  LabelStarCount->setText(starsOf(*info));
  tint(info->Unlock ? COLOR_UNSELECT : COLOR_LOCK);
}

void IslandItem::ActiveScale(bool big) {
  scaleTo(&Icon->node(), big ? 1.33f : 1, 0.2f);
  tint(big ? Color(1) : COLOR_UNSELECT);
}

void IslandBar::RefreshView() {
  auto chapter = Data().to<Ref<ChapterInfo>>();
  if (!chapter) return;
  Star->setActive(chapter->Unlock);
  Lock->setActive(!chapter->Unlock);
  LabelStar->setText(chapter->Unlock ? starsOf(*chapter) : "");
  if (chapter->Unlock) return EntryName2->setText(chapter->Name);

  constexpr int byHeroLevel = 1;
  auto first = GameConfigMgr::Instance()->FindConfigStage(chapter->Island, int(chapter->Level), 1);
  EntryName->setText(chapter->Name);
  LevelLimit->node().setActive(first->unlockType == byHeroLevel);
  LevelLimit->setText(format(ToLang("TEXT_QUEST_UNLOCK_ISLAND3"), first->unlockValue));
  StarLimit->node().setActive(first->unlockType != byHeroLevel);
  StarLimit->setText(std::to_string(first->unlockValue));
}

void QuestAreaPanel::OnInitialize() {
  ImageExtentions::AddClick(Ref<Image>(Home), {this, [this] { GotoHome(); }});
  ImageExtentions::AddClick(Ref<Image>(Island), {this, [this] { GotoIsland(); }});
  ButtonExtentions::AddClick(BtnEnergyAdd, {this, [this] { AddEnergy(); }});
}

void QuestAreaPanel::UpdateStageBar(const List<Ref<StageInfo>>& stages) {
  stageBars.Fill(*this, GetDependency(StageBar::LAYOUT), &Area->node(), stages);
  for (int i = 0; i < stages.size(); ++i) {
    Vec3 place = GetStagePostion(stages[i]);
    if (place == Vec3(0) && i < int(std::size(poss))) place = poss[i];
    stageBars[i]->node().setLocalPosition(place);
  }
}

}  // namespace Kiv::UI
