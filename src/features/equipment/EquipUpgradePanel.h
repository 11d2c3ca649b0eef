#pragma once
#include "features/equipment/EquipUpgradeView.h"
#include "ui/cells/CommonSimpleBox.h"

namespace Kiv::UI {

enum class EquipTreeType { Weapon = 1, Defense = 3 };

/// The paths on which a piece, its data, can be upgraded. The player chooses one and sees what it costs and
/// brings.
class EquipUpgradePanel : public Shows<Ref<DAOEquipment>, UI::View::UIEquipUpgradePanel> {
 public:
  Action<const Ref<ConfigEquipUpgradeSecondItem>&, const std::string&> OnUpgrade;  ///< the path and the piece
  Action<EquipTreeType, EquipWeaponType> OnShowEquipTree;
  Action<ShowTipsData&> OnShowTips;
  Action<const Ref<CombineNeedItemData>&> OnGetWay;
  Action<const std::string&> OnShowPopupMsg = tellPlayer;
  /// The piece, and what it would become; none: itself.
  Action<const Ref<DAOEquipment>&, const Ref<ConfigEquipment>&> OnUpgradeView;
  Ref<Node> harmerShowObj;  ///< for scripts

  void OnInitialize() override;
  void RefreshView() override;
  void UpdatePanel(const Ref<DAOEquipment>& equipment);
  /// Also when the player's materials have changed.
  void UpdateMaterial();
  void CancelSelectUpgradeItem();
  /// Lets the path to this row glow as a piece of a set, and no other.
  void SetSetEffect(int equipId, bool show);
  void PlayUpgradeEffect();

  // For scripts
  void StopUpgradeEffect() {}
  void OnlyUpdateMaterial() {}
  /// Tells who wears a piece; nothing when no hero does.
  Opt<std::string> CheckEquipPutOn(const std::string& id) const;

 private:
  // The tree
  void UpdateEquipTree();
  void UpdateFirstColumn(const Ref<DAOEquipment>& equipment, const Ref<Node>& parent);
  void UpdateSecondColumn(const Ref<ConfigEquipUpgrade>& row);
  void RefreshSecondCell(const Ref<EquipUpCell>& cell, int index, int id, const Ref<Node>& parent);

  // The price
  bool hasPaths() const { return configUpgrade_ && !configUpgrade_->parents.empty(); }
  void UpdateUpgradeCond();
  Ref<CommonJudgeNumItem> makeMaterial(const Ref<Node>& place);
  void showMaterial(CommonJudgeNumItem& cell, int itemId, int count);
  void UpdateBtn();

  // The choice
  void OnSelectSelfItem(int equipId, EquipUpCellType type);
  void OnSelectUpgradeItem(int equipId, EquipUpCellType type);
  void OnShowUpgradeView(const Ref<DAOEquipment>& equipment, const Ref<ConfigEquipment>& next);
  void PlayEffect(int index);
  void StopEffect();

  // Wishes of the player
  void OnUpgradeClick();
  void OnShowTree();
  void ShowTips(ShowTipsData& data) { OnShowTips(data); }
  void OpenGetWay(const Ref<CombineNeedItemData>& data) { OnGetWay(data); }

  Ref<EquipUpCell> firstCell_;
  List<Ref<EquipUpCell>> secondCells_;  // upper, middle, lower
  Ref<CommonJudgeNumItem> material1_, material2_;
  Ref<EquipUpgradeView> upgradeInfoView_;
  Ref<DAOEquipment> selectedEquipment_;
  Ref<ConfigEquipUpgrade> configUpgrade_;                // none at the top of a line
  Ref<ConfigEquipUpgradeSecondItem> selectUpgradeItem_;  // the chosen path
  int cellIndex_ = -1;                                   // its cell
  Map<int, EffectPlayHandle> selectEffects_;             // by their numbers
  EffectPlayHandle sparks_;                              // on the chosen path
};

}  // namespace Kiv::UI
