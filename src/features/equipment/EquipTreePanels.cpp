#include "features/equipment/EquipTreePanels.h"

#include "config/GameConfigMgr.h"
#include "core/GameConstants.h"
#include "engine/core/class_tables.h"
#include "framework/Languages.h"
#include "ui/cells/ItemFace.h"
#include "ui/dialogs/ShowTipsData.h"
#include "ui/widgets/Extentions.h"

ENGINE_CLASS(Kiv::UI::EquipTreeCell, (engine::View), ())
ENGINE_CLASS(Kiv::UI::EquipTreePanel, (engine::View), ())
ENGINE_CLASS(Kiv::UI::WeaponTreePanel, (Kiv::UI::EquipTreePanel), ())
ENGINE_CLASS(Kiv::UI::NPCWeaponTreePanel, (Kiv::UI::EquipTreePanel), ())
ENGINE_CLASS(Kiv::UI::DefenseTreePanel, (Kiv::UI::EquipTreePanel), ())

namespace Kiv::UI {

void EquipTreeCell::OnInitialize() {
  ImageExtentions::AddClick(
      Ref<Image>(Icon),
      {this, [this] {
         if (auto piece = row()) ShowTipsData::For(ShowTipType::Equipment, piece, Ref<Image>(Icon))->Post();
       }});
}

/// The noblest piece of the line.
Ref<ConfigEquipment> EquipTreeCell::row() const {
  auto line = Data().to<Ref<ConfigEquipTreeItem>>();
  if (!line || line->equipIds.empty()) return {};
  int id = line->equipIds[0]->equipId;
  auto piece = GameConfigMgr::Instance()->FindEquipment(id);
  if (!piece) logError(format("找不到装备! {0}", id));
  return piece;
}

void EquipTreeCell::RefreshView() {
  auto piece = row();
  if (!piece) return;
  auto set =
      piece->type == GlobalCategory::WEAPON
          ? nullptr
          : GameConfigMgr::Instance()->FindEquipGroupByChildId(piece->id);
  Name->setText(set ? set->name() : ToLang(piece->name));
  bg->ChangeClipByIndex(piece->bgColor);
  ShowPicture(Icon, "Icon/" + Data().as<Ref<ConfigEquipTreeItem>>()->icon);
  if (piece->bgColor >= 1 && piece->bgColor < int(std::size(GameConstants::QUALITY_COLOR)))
    Name->setColor(GameConstants::QUALITY_COLOR[piece->bgColor - 1]);
  auto stars = Stars->children();
  for (int i = 0; i < stars.size(); ++i) stars[i]->setActive(i < piece->star);
}

void EquipTreePanel::OnInitialize() {
  SceneObjectUIExtentions::AddClick(BtnClose, {this, [this] { viewManager()->CloseView(*this); }});
}

void EquipTreePanel::InitTree(EquipWeaponType weapon) {
  auto tree = GameConfigMgr::Instance()->FindEquipTreeItem(int(weapon));
  if (!tree) return;
  for (auto& line : tree->items) {
    auto place = Cells->child(std::to_string(line->position));
    if (!place) continue;
    auto cell = InstantiateViewComponent<EquipTreeCell>(GetDependency(EquipTreeCell::LayoutPath), place);
    cell->SetData(line);
    cell->Refresh();
  }
}

}  // namespace Kiv::UI
