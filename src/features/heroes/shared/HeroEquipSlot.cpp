#include "features/heroes/shared/HeroEquipSlot.h"

#include "assets/CommonEffectMgr.h"
#include "core/UtilTools.h"
#include "engine/core/class_tables.h"
#include "ui/cells/ItemFace.h"
#include "ui/widgets/Extentions.h"

ENGINE_CLASS(Kiv::UI::HeroEquipSlot, (engine::View), (Position))

namespace Kiv::UI {

void HeroEquipSlot::OnInitialize() {
  SceneObjectUIExtentions::AddClick(root(), {this, [this] { OnSelect(*this); }});
}

void HeroEquipSlot::Equipment(Ref<DAOEquipment> piece) {
  equipment_ = std::move(piece);
  RefreshUI();
}

void HeroEquipSlot::RefreshUI() {
  auto row = equipment_ ? equipment_->Config() : nullptr;
  Null->setActive(!row);
  Equip->setActive(bool(row));
  SetHasEquiped(false);
  if (!row) return SetSlotTypeIndex(Position);
  EnhanceBg->setActive(equipment_->enhanceLevel > 0);
  LabelEnhanceLevel->setText(format("+{0}", equipment_->enhanceLevel));
  ClipBgQuality->ChangeClipByIndex(row->bgColor - 1);
  LvBg->setActive(false);
  RefreshEquipRise(screen_);
  ShowPicture(ImgIcon, IconAddress(row->icon));
  equipment_->IsNew = false;
  int stars = equipment_->Star();
  for (int i = 0; i < Stars.size(); ++i) Stars[i]->node().setActive(i < stars);
}

void HeroEquipSlot::SetSlotTypeIndex(int index) {
  ImgSlotType->node().setActive(index >= 0);
  if (index >= 0) ImgSlotType->ChangeClipByIndex(index);
}

void HeroEquipSlot::RefreshEquipRise(FuncPanelType screen) {
  screen_ = screen;
  auto check =
      screen == FuncPanelType::EQUIP_ENHANCE_PANEL ? &UtilTools::CheckEnhance
      : screen == FuncPanelType::EQUIP_UPGRADE_PANEL
          ? &UtilTools::CheckUpgrade
          : &UtilTools::CheckEquipRise;
  Up->setActive(equipment_ && check(equipment_));
}

void HeroEquipSlot::SetEffect(bool show) {
  if (auto effect = effect_.lock())
    effect->setActive(show);
  else if (show)
    effect_ = CommonEffectMgr::Instance()->Play("Effect/ui_equip_set_01", root()).node();
}

}  // namespace Kiv::UI
