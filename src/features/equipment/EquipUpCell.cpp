/*
 * Draws the attribute lines and piece cells used by the smithy's tabs. One cell class serves both
 * the player's own piece and the results of an upgrade: the two refresh methods set its type and
 * data, move it to its place and then share show(). The enhancement level is common to all cells
 * and must be set before they are drawn.
 */
#include "features/equipment/EquipUpCell.h"

#include "features/equipment/shared/PieceViews.h"
#include "framework/kits/Pointers.h"
#include "ui/dialogs/ShowTipsData.h"
#include "ui/widgets/Look.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

// Attributes

void EquipUpBaseAttrItem::SetData(
    int attrIndex, const std::string& name, const std::string& valOld, const std::string& valNew,
    CompareState state) {
  // Attribute indexes count from 1 and clips from 0, so attribute 1 takes clip 0.
  AttrImg->ChangeClipByIndex(attrIndex - 1);
  AttrName->setText(name);
  currAttrValue->setText(valOld);
  bool isWorse = state == CompareState::Sub;
  newAttrValue->setText(valNew);  // what it will be, so without a sign
  newAttrValue->setColor(isWorse ? Look::Bad() : Look::Good());
  arrow->ChangeClipByIndex(isWorse ? 1 : 0);
  // For Unit the new value, filled in above, is hidden again with its arrow.
  ShowNewEquipAttr(isWorse || state == CompareState::Add);
}

void EquipUpBaseAttrItem::ShowNewEquipAttr(bool show) {
  for (Node* part : {&Compare->node(), &newAttrValue->node(), &arrow->node()}) part->setActive(show);
}

// Pieces

void EquipUpCell::OnInitialize() {
  OnTap(Icon, {this, &EquipUpCell::OnClick});
  Icon->node().add<TouchPointer>()->OnLongPressSuccess = {this, &EquipUpCell::OnLongPress};
}

void EquipUpCell::OnLongPress() {
  // Data() is the player's record in a first cell and a config row in a second one.
  auto tip = ShowTipsData::For(ShowTipType::Equipment, Data(), Ref<Image>(Icon));
  tip->dataEx = EnhanceLevel;
  tip->Post();
}

void EquipUpCell::RefreshFirstCell(
    const Ref<ConfigEquipment>& row, const Ref<Node>& parent, const Ref<DAOEquipment>& record) {
  type = EquipUpCellType::First;
  SetData(record);
  standIn(parent);
  node().setLocalScale(Vec3(1));
  show(*row);
}

void EquipUpCell::RefreshSecondCell(const Ref<ConfigEquipment>& row, int pathIndex, const Ref<Node>& parent) {
  standIn(parent);
  Icon->node().setActive(bool(row));
  // Without a row the cell stays in its place but empty, and its earlier type, index and data
  // remain.
  if (!row) return EnhanceBg->setActive(false);
  index = pathIndex;
  type = EquipUpCellType::Second;
  SetData(row);
  show(*row);
}

void EquipUpCell::standIn(const Ref<Node>& parent) {
  // The cells are reused and move between anchors, so the offset from the former parent has to be
  // cleared.
  node().setParent(parent.raw(), Place::Local);
  Rect::of(node()).setAnchoredPosition({0, 0});
}

void EquipUpCell::show(const ConfigEquipment& row) {
  equipId = row.id;
  ShowPieceIcon(row, Icon, ClipBgQuality, ClipQuality);
  EnhanceBg->setActive(EnhanceLevel > 0);
  LabelEnhanceLevel->setText(format("+{0}", EnhanceLevel));
  SetStar(row.star);
}

void EquipUpCell::SetStar(int star) { ShowPieceStars(Stars, star); }

void EquipUpCell::SetEffect(bool show) { ShowSetGlow(effect_, root(), show); }

}  // namespace Kiv::UI
