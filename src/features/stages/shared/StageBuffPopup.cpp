#include "features/stages/shared/StageBuffPopup.h"

#include "core/BattleRecords.h"
#include "features/stages/shared/StageCells.h"

namespace Kiv::UI {

void StageBuffPopup::RefreshView() {
  if (Data().to<Ref<StageInfo>>()) RefreshStageView();
  if (Data().to<Ref<ConfigPagodaMapItem>>()) RefreshPagodaView();
}

void StageBuffPopup::RefreshStageView() {
  BuffSlots{BuffIcons, BuffTexts}.ShowBossBuffs(*Data().as<Ref<StageInfo>>()->configStage);
}

void StageBuffPopup::RefreshPagodaView() {
  auto place = Data().as<Ref<ConfigPagodaMapItem>>();
  BuffSlots{BuffIcons, BuffTexts}.Show(BuffRows(place->buffId), &BuffText::Effect);
  node().setLocalPosition({-135, 18, 0});
}

}  // namespace Kiv::UI
