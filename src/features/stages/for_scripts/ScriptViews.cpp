#include "features/stages/for_scripts/ScriptViews.h"

#include "config/GameConfigMgr.h"
#include "core/ClassExtentions.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

void IslandBar::RefreshView() {
  auto chapter = shown();
  if (!chapter) return;
  Star->setActive(chapter->Unlock);
  Lock->setActive(!chapter->Unlock);
  LabelStar->setText(chapter->Unlock ? StarsText(*chapter) : "");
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
  OnTap(Home, {this, [this] { GotoHome(); }});
  OnTap(Island, {this, [this] { GotoIsland(); }});
  OnTap(BtnEnergyAdd, {this, [this] { AddEnergy(); }});
  camera = Rect::of(node()).canvas()->root().camera;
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
