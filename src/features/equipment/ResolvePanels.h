#pragma once
#include "features/equipment/CombineBindings.h"
#include "net/records/Items.h"
#include "ui/cells/Cells.h"
#include "ui/cells/CommonSimpleBox.h"

// Where equipment is taken apart.

namespace Kiv::UI {

class LockedToggle;

/// The frame, with its tabs.
class ResolvePanel : public UI::View::UIResolvePanel {
 public:
  Action<> OnBack;
  Action<int> OnToggleChange;

  void OnInitialize() override;
  void OnShown() override;
  void SelectDefaultToggle(int index) { toggleMgr_->Active(toggleMgr_->toggles()[index]); }

 private:
  void OnToggleActive(const Ref<UIToggle>& /*toggle*/, int index) { OnToggleChange(index); }
  void OnCoverShown(LockedToggle& cover);
  void _OnBack() { OnBack(); }

  Ref<ToggleMgr> toggleMgr_;
};

/// All equipment that nobody wears. The player ticks pieces and sees what is left of them.
class ResolveEquipPanel : public UI::View::UIResolveEquipPanel {
 public:
  Action<const List<std::string>&, bool> OnResolve;  ///< the pieces, and whether a noble one is among them
  Action<> OnShowOptPanel;

  void OnInitialize() override;
  void PlayResolveEffect();
  void AfterResolveEquip();
  /// Ticks all pieces of these qualities, and no others.
  void DoAuotSelect(const List<int>& qualities);

 private:
  void load();
  void UpdateEquipScrollview(const List<Ref<DAOEquipment>>& list);
  void OnItemActive(IUIScrollItem& cell, bool active);
  List<Ref<ConfigBundleItem>> GetProduct(const Ref<DAOEquipment>& equipment) const;
  void CalCulateProduct();
  void ShowProduct();
  void DoResolveEquip();

  List<Ref<DAOEquipment>> checkedEquipList_;    // in the order of the choice
  Map<int, Ref<ConfigBundleItem>> productDic_;  // what they leave, by the item
  Cells<CommonSimpleBox> items_;
};

}  // namespace Kiv::UI
