/*
 * Fills the story hint from what the caller passes in and hands a tap on the background to
 * onClick.
 */
#include "features/missions/MissionSidePanel.h"

#include "core/ClassExtentions.h"
#include "features/missions/MissionItems.h"

namespace Kiv::UI {

void MissionSidePanel::OnInitialize() {
  OnTap(ImgBg, {this, [this] { onClick(); }});
}

void MissionSidePanel::SetupWithMainMission(const Ref<DAOMissionInfo>& mission) {
  currentMission = mission;
  auto row = mission ? mission->MainConfig() : nullptr;
  // A claimed mission keeps its name, but reads "Done" and loses the done mark.
  bool isOver = row && mission->claimed;  // the last one of the story stays
  SetMissionState(row && mission->complete && !isOver);
  TxtTittle->setText(row ? row->name : "");
  TxtDesc->setText(isOver ? ToLang("Done") : row ? MissionFace::Text(*row, row->title) : "");
}

void MissionSidePanel::SetReddot(int count) {
  ImgReddot->node().setActive(count > 0);
  TxtReddot->node().setActive(count > 0);
  // One waiting mission shows "!", three show "3"; at zero the label is already hidden.
  TxtReddot->setText(count == 1 ? "!" : std::to_string(count));
}

}  // namespace Kiv::UI
