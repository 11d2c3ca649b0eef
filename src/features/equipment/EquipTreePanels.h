#pragma once
#include "config/Equipment.h"
#include "features/equipment/EquipmentBindings.h"

namespace Kiv::UI {

/// A line of equipment in the tree: its data is a ConfigEquipTreeItem.
class EquipTreeCell : public UI::View::UIEquipTreeCell {
 public:
  static constexpr const char* LayoutPath = "UI/Equipment/EquipTreeCell";
  void OnInitialize() override;
  void RefreshView() override;

 private:
  Ref<ConfigEquipment> row() const;
};

/// Shows all that heroes with one kind of weapon can wear. A tap tells about a piece.
class EquipTreePanel : public UI::View::UIEquipTreePanel {
 public:
  void OnInitialize() override;
  /// NONE stands for armour.
  void InitTree(EquipWeaponType weapon);
};

class WeaponTreePanel : public EquipTreePanel {};
class NPCWeaponTreePanel : public EquipTreePanel {};
class DefenseTreePanel : public EquipTreePanel {};

}  // namespace Kiv::UI
