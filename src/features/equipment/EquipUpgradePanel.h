#pragma once
#include "features/equipment/CraftingCells.h"
#include "ui/cells/CommonSimpleBox.h"

namespace Kiv::UI {

enum class EquipTreeType { Weapon = 1, Defense = 3 };

/// What becomes of a piece: its attributes now and then, and what it will do.
class EquipUpgradeView : public UI::View::UIEquipUpgradeView {
 public:
  static constexpr const char* LayoutPath = "UI/Equipment/EquipUpgradeView";

  Ref<DAOEquipment> selectedEquipment;
  Ref<ConfigEquipment> nextEquip;  ///< none: only what the piece is now
  Ref<Object> RowLayout;           ///< of its attributes

  void RefreshView() override;

 private:
  void showAttributes();

  List<Ref<EquipUpBaseAttrItem>> baseAttrs_;
};

/// The ways to upgrade a piece, its data. The player chooses one and sees what it costs and brings.
class EquipUpgradePanel : public UI::View::UIEquipUpgradePanel {
 public:
  Action<const Ref<ConfigEquipUpgradeSecondItem>&, const std::string&> OnUpgrade;  ///< the way and the piece
  Action<EquipTreeType, EquipWeaponType> OnShowEquipTree;
  /// The piece, and what it would become; none: itself.
  Action<const Ref<DAOEquipment>&, const Ref<ConfigEquipment>&> OnUpgradeView;

  void OnInitialize() override;
  void RefreshView() override;
  void CancelSelectUpgradeItem();
  /// Also when the player's materials have changed.
  void UpdateMaterial();
  void PlayUpgradeEffect();

 private:
  void showTree();
  void showWays();
  void choose(int way);
  void showPreview();
  void upgrade();
  void OnShowTree();
  Ref<ConfigEquipment> nextRow() const;

  Ref<EquipUpCell> firstCell_;
  List<Ref<EquipUpCell>> secondCells_;
  Ref<CommonJudgeNumItem> material1_, material2_;
  Ref<EquipUpgradeView> upgradeInfoView_;
  Ref<DAOEquipment> selectedEquipment_;
  Ref<ConfigEquipUpgrade> configUpgrade_;  // none at the top of a line
  int chosen_ = -1;                        // way
};

}  // namespace Kiv::UI
