/*
 * Fills a popup with one cell per opened function and hands its taps to whoever set OnCheck and
 * OnClose. Setup has to come first, because it stores the ids that a tap on the button passes on.
 */
#include "features/unlocks/FunctionUnlockTips.h"

#include "config/GameConfigMgr.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

void FunctionUnlockTips::OnInitialize() {
  OnTap(Button, {this, [this] { OnCheck(funcIds); }});
  OnTap(BgPanel, {this, [this] { OnClose(*this); }});
  clicks(*BgContent);  // taps on the box end here
}

const Map<int, Ref<ConfigConditionFunction>>& FunctionUnlockTips::configFunctions() const {
  return GameConfigMgr::Instance()->conditionFunctions();
}

void FunctionUnlockTips::Setup(const List<FunctionID>& ids, bool wait) {
  funcIds = ids;
  // The cell from the layout serves the first id and is the pattern for the rest: three ids need
  // two copies.
  List<Ref<Node>> cells{ContentPanel->child(0)};
  while (cells.size() < ids.size()) cells.add(copyNode(*cells[0], ContentPanel.get()));
  for (int i = 0; i < ids.size(); ++i) fill(*cells[i], ids[i]);
  Acitve(!wait);
}

void FunctionUnlockTips::fill(Node& cell, FunctionID function) {
  int id = int(function);
  // Clips count from 0, so function 5 takes clip 4. A number beyond the images keeps the picture
  // the cell came with.
  if (id <= Icon->images.size()) cell.child("Icon")->component<UIImageClip>()->ChangeClipByIndex(id - 1);
  cell.child("Text")->component<engine::Text>()->setText(configFunctions()[id]->name);
  rotateTo(cell.child("Bg"), {0, 0, 360}, 2, Turn::Full, Place::Local).ease(Ease::Linear).loops(-1);
}

void FunctionUnlockTips::Acitve(bool act) {
  for (const Ref<Node>& part : node().children()) part->setActive(act);
}

}  // namespace Kiv::UI
