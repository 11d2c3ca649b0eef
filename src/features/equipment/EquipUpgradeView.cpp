#include "features/equipment/EquipUpgradeView.h"

#include "config/GameConfigMgr.h"
#include "config/Values.h"
#include "features/equipment/EquipUpgradePanel.h"
#include "features/heroes/HeroModel.h"
#include "framework/Languages.h"
#include "framework/mvc/IMVCViewManager.h"

namespace Kiv::UI {

namespace {

/// What an upgrade can bring besides the attributes that the piece has.
constexpr AttributeName newAttributes[] = {
    AttributeName::Atk,   AttributeName::Speed,   AttributeName::Crit,     AttributeName::Hp,
    AttributeName::Armor, AttributeName::Evasion, AttributeName::CritMult, AttributeName::Accuracy};

}  // namespace

void EquipUpgradeView::RefreshView() {
  if (!selectedEquipment) return logDebug("selectedEquipment == null");
  auto shown = nextEquip ? nextEquip : selectedEquipment->Config();
  NextLvl->setText(ToLang(shown->name));
  UpdateBaseAttrItem(selectedEquipment, nextEquip);
  SetDesc(NextDesc, shown);
  SetDescPosAndSize();
}

void EquipUpgradeView::UpdateBaseAttrItem(
    const Ref<DAOEquipment>& equipment, const Ref<ConfigEquipment>& next) {
  for (auto& row : baseAttrs_) row->SetActive(false);
  auto after = [&](AttributeName id) { return next ? next->GetEquipAttrVal(id) : 0; };
  Map<AttributeName, AttributeChange> changes;
  for (auto& attribute : equipment->FixedAttrs())
    changes.set(attribute->id, {attribute->value, after(attribute->id)});
  for (AttributeName id : newAttributes)
    if (!changes.has(id) && after(id) > 0) changes.set(id, {0, after(id)});
  Init(changes, !next);
}

void EquipUpgradeView::Init(const Map<AttributeName, AttributeChange>& map, bool unit) {
  using enum EquipUpBaseAttrItem::CompareState;
  int count = 0;
  for (auto& [id, change] : map) {
    auto name = GameConfigMgr::Instance()->FindAttrName(int(id));
    if (!name) continue;
    auto state = change.valOld > change.valNew ? Sub : Add;
    rowAt(count++).SetData(
        name->icon, ToLang(name->nickName), ConfigExtentions::ToNumString(name, change.valOld),
        ConfigExtentions::ToNumString(name, change.valNew), unit ? Unit : state);
  }
}

EquipUpBaseAttrItem& EquipUpgradeView::rowAt(int index) {
  if (index == baseAttrs_.size()) {
    auto layout =
        viewManager()->FindView<EquipUpgradePanel>()->GetDependency(EquipUpBaseAttrItem::PrefabPath);
    baseAttrs_.add(InstantiateViewComponent<EquipUpBaseAttrItem>(layout, AttrGroup));
  }
  baseAttrs_[index]->SetActive(true);
  return *baseAttrs_[index];
}

void EquipUpgradeView::SetDesc(const Ref<Text>& label, const Ref<ConfigEquipment>& row) {
  std::string special = row ? mvc->Find<HeroModel>()->GetEquipSkillDesc(*row) : "";
  label->setText(special);
  LblSpecial->setActive(!special.empty());
}

}  // namespace Kiv::UI
