#pragma once
#include "features/equipment/EquipEnhancePanel.h"
#include "features/equipment/EquipUpgradePanel.h"
#include "features/heroes/shared/IEquipPanel.h"
#include "framework/messages/NotifyArgs.h"
#include "ui/widgets/Tabs.h"

namespace Kiv::UI {

class CreateHeroShow;
class HeroEquipPanel;

/// The smithy: one piece on the tabs that improve it. Alone it lists the player's equipment beside them; over
/// the hero panel it shows on the hero's model what becomes of the piece.
class EquipPanel : public UI::View::UIEquipPanel, public IEquipPanel {
 public:
  Ref<CreateHeroShow> showPanel;  ///< opened by scripts; it closes with this screen
  // Wishes of the player, for the controller
  Action<const Ref<ConfigEquipUpgradeSecondItem>&, const std::string&> OnUpgrade;  ///< the way and the piece
  Action<const Ref<DAOEquipment>&> OnEnhance;
  Action<EquipTreeType, EquipWeaponType> OnShowEquipTree;

  // Before it is shown
  Ref<DAOEquipment> currShowEquip;
  bool showEquipList = true;
  EquipPanelTabType initTabIndex = EquipPanelTabType::Enhance;

  void OnInitialize() override;
  void OnShown() override;
  void RefreshView() override { tabs_->Refresh(); }
  void Show(const Ref<DAOEquipment>& piece);
  void RefreshMaterials();

  // For the hero panel
  void HeroChange(const Ref<DAOEquipment>& piece) override { Show(piece); }
  void OnEquipSlotSelected(HeroEquipSlot& slot) override;
  void OnCloseView() override;

  // How it went
  void UpgradeSuccess();       ///< the player can pay: sparks fly
  void UpdargeSuccessDelay();  ///< the server has upgraded the piece
  void EnhanceResp(bool success);

 private:
  void TabChange(int index);
  void openList();
  void MarkFuncOpen(FunctionID function);
  void OnShowUpgradeView(const Ref<DAOEquipment>& piece, const Ref<ConfigEquipment>& next);

  Ref<Tabs> tabs_;
  Ref<EquipEnhancePanel> enhancePanel_;
  Ref<EquipUpgradePanel> upgradePanel_;
  Ref<ViewRequest<HeroEquipPanel>> list_;
};

}  // namespace Kiv::UI
