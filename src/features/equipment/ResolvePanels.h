#pragma once
#include "features/equipment/CombineBindings.h"
#include "net/records/Items.h"
#include "ui/cells/Cells.h"
#include "ui/cells/CommonSimpleBox.h"

// Where equipment is taken apart.

namespace Kiv::Models {
class EquipmentModel;
}

namespace Kiv::UI {

class ResolvePanel : public UI::View::UIResolvePanel {
 public:
  Action<> OnBack;
  Action<int> OnToggleChange;

  void OnInitialize() override;
  void OnShown() override;
  void SelectDefaultToggle(int index) { toggleMgr_->Active(toggleMgr_->toggles()[index]); }

 private:
  Ref<ToggleMgr> toggleMgr_;
};

/// All equipment that nobody wears. The player ticks pieces and sees what is left of them.
class ResolveEquipPanel : public UI::View::UIResolveEquipPanel {
 public:
  Action<const List<std::string>&, bool> OnResolve;  ///< the pieces, and whether a noble one is among them
  Action<> OnShowOptPanel;

  void OnInitialize() override;
  void PlayResolveEffect();
  void AfterResolveEquip() { load(); }
  /// Ticks all pieces of these qualities, and no others.
  void DoAuotSelect(const List<int>& qualities);

 private:
  void load();
  List<Ref<DAOEquipment>> checked() const;
  void ShowProduct();
  static void addProducts(DAOEquipment& piece, List<Ref<ConfigBundleItem>>& products);
  void DoResolveEquip();

  List<Ref<CommonSimpleBox>> items_;
};

}  // namespace Kiv::UI
