#include "features/tower/ClimbingTowerChooseBuffPop.h"

#include "config/GameConfigMgr.h"
#include "core/ClassExtentions.h"
#include "features/stages/shared/StageCells.h"
#include "features/tower/ClimbingTowerModel.h"
#include "ui/common.h"

namespace Kiv::UI {

void ChooseBuffItem::OnInitialize() { OnTap(BtnSelect, {this, &ChooseBuffItem::OnSelectOnclick}); }

/// A buff that the tables don't know can still be chosen: there is no other way on.
void ChooseBuffItem::SetData(int id) {
  BuffId = id;
  auto buff = GameConfigMgr::Instance()->FindConfigMonsterHidden(id);
  ImageQuatity->setActive(buff && buff->quality != 0);
  if (!buff) return;
  ShowPicture(BuffIcon, "Icon/" + buff->icon);
  TextDesc->setText(BuffText::Effect(*buff));
  if (buff->quality == 0) return;
  QuatityClip->ChangeClipByIndex(buff->quality - 1);
  TextQuatity->setText(ToLang(format("TEXT_QUEST_TOWER_BUFF_QUALITY_{0}", buff->quality)));
}

void ClimbingTowerChooseBuffPop::OnInitialize() {
  OnTap(BtnChoose, {this, &ClimbingTowerChooseBuffPop::OnChooseBuffOnclick});
}

void ClimbingTowerChooseBuffPop::Refresh() {
  if (!chooseBuffItems.empty()) return;
  auto offer = mvc->Find<ClimbingTowerModel>()->ClimbingTowerData()->notReceivedBuff;
  for (int id : offer->ids) {
    auto cell =
        InstantiateViewComponent<ChooseBuffItem>(GetDependency("UI/ClimbingTower/ChooseBuffItem"), BuffGrid);
    cell->OnSelect = {this, &ClimbingTowerChooseBuffPop::OnSelect};
    cell->SetData(id);
    chooseBuffItems.add(cell);
  }
  OnSelect(*chooseBuffItems.first());
}

void ClimbingTowerChooseBuffPop::OnSelect(ChooseBuffItem& cell) {
  currentChooseBuffItem = &cell;
  for (const Ref<ChooseBuffItem>& each : chooseBuffItems) each->SetSelect(each == currentChooseBuffItem);
}

}  // namespace Kiv::UI
