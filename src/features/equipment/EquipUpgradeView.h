#pragma once
#include "features/equipment/EquipUpCell.h"

namespace Kiv::UI {

/// An attribute before and after an upgrade.
struct AttributeChange {
  int valOld = 0, valNew = 0;
};

/// What an upgrade makes of a piece: its attributes now and then, and what it will do.
class EquipUpgradeView : public UI::View::UIEquipUpgradeView {
 public:
  static constexpr const char* PrefabPath = "UI/Equipment/EquipUpgradeView";

  Ref<DAOEquipment> selectedEquipment;
  Ref<ConfigEquipment> nextEquip;  ///< none: only what the piece is now

  void RefreshView() override;

 private:
  void UpdateBaseAttrItem(const Ref<DAOEquipment>& equipment, const Ref<ConfigEquipment>& next);
  /// With `unit` the rows show only the values now.
  void Init(const Map<AttributeName, AttributeChange>& map, bool unit);
  EquipUpBaseAttrItem& rowAt(int index);
  void SetDesc(const Ref<Text>& label, const Ref<ConfigEquipment>& row);
  void SetDescPosAndSize() {}  // a place for scripts

  List<Ref<EquipUpBaseAttrItem>> baseAttrs_;
};

}  // namespace Kiv::UI
