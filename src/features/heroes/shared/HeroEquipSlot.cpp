#include "features/heroes/shared/HeroEquipSlot.h"

#include "core/UtilTools.h"
#include "features/equipment/shared/PieceViews.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

void HeroEquipSlot::OnInitialize() {
  OnTap(root(), {this, &HeroEquipSlot::OnClick});
  RefreshUI();
}

void HeroEquipSlot::Equipment(Ref<DAOEquipment> piece) {
  equipment_ = std::move(piece);
  RefreshUI();
}

void HeroEquipSlot::RefreshUI() {
  auto row = equipment_ ? equipment_->Config() : nullptr;
  if (hasEmptyLook()) Null->setActive(!row);
  Equip->setActive(bool(row));
  SetHasEquiped(false);
  if (!row) return SetSlotTypeIndex(Position);
  EnhanceBg->setActive(equipment_->enhanceLevel > 0);
  LabelEnhanceLevel->setText(format("+{0}", equipment_->enhanceLevel));
  ClipBgQuality->ChangeClipByIndex(row->bgColor - 1);
  LvBg->setActive(false);
  RefreshEquipRise(panelType);
  ShowPicture(ImgIcon, IconAddress(row->icon));
  equipment_->IsNew = false;
  ShowPieceStars(Stars, equipment_->Star());
}

void HeroEquipSlot::SetSlotTypeIndex(int index) {
  if (!hasEmptyLook()) return;
  ImgSlotType->node().setActive(index >= 0);
  if (index >= 0) ImgSlotType->ChangeClipByIndex(index);
}

void HeroEquipSlot::RefreshEquipRise(FuncPanelType screen) {
  panelType = screen;
  bool enhances = screen != FuncPanelType::EQUIP_UPGRADE_PANEL && UtilTools::CheckEnhance(equipment_);
  bool upgrades = screen != FuncPanelType::EQUIP_ENHANCE_PANEL && UtilTools::CheckUpgrade(equipment_);
  Up->setActive(enhances || upgrades);
}

void HeroEquipSlot::SetEffect(bool show) { ShowSetGlow(effect_, root(), show); }

}  // namespace Kiv::UI
