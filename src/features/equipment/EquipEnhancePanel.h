#pragma once
#include "features/equipment/CraftingCells.h"
#include "ui/cells/CommonSimpleBox.h"

namespace Kiv::UI {

/// Enhances a piece, its data, level by level.
class EquipEnhancePanel : public UI::View::UIEquipEnhancePanel {
 public:
  Action<const Ref<DAOEquipment>&> OnEnhance;

  void OnInitialize() override;
  void RefreshView() override;
  /// Also when the player's materials have changed.
  void RereshMaterial();
  void ShowSuccess();
  void ShowFailed();

 private:
  void showHead(const Ref<ConfigEquipment>& row);
  void showAttributes(const ConfigEquipment& row);
  void enhance();
  bool isAtTop() const;
  static Task<> HideTimer(Ref<Node> message);

  List<Ref<EquipUpBaseAttrItem>> attrItems_;
  Ref<CommonJudgeNumItem> material_;
  Ref<DAOEquipment> selectedEquipment_;
};

}  // namespace Kiv::UI
