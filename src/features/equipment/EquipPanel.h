#pragma once
#include "features/equipment/EquipEnhancePanel.h"
#include "features/equipment/EquipUpgradePanel.h"
#include "features/heroes/shared/IEquipPanel.h"
#include "framework/messages/NotifyArgs.h"
#include "framework/mvc/IMVCViewManager.h"

namespace Kiv::UI {

class CreateHeroShow;
class HeroEquipPanel;

/// The smithy: one piece on the tabs that improve it. Alone it lists the player's equipment beside them; over
/// the hero panel it shows on the hero's model what becomes of the piece.
class EquipPanel : public UI::View::UIEquipPanel, public IEquipPanel {
 public:
  // Wishes of the player, for the controller
  Action<const Ref<ConfigEquipUpgradeSecondItem>&, const std::string&> OnUpgrade;  ///< the path and the piece
  Action<const Ref<DAOEquipment>&> OnEnhance;
  Action<EquipTreeType, EquipWeaponType> OnShowEquipTree;
  Action<ShowTipsData&> OnShowTips;
  Action<const Ref<CombineNeedItemData>&> OnGetWay;
  Action<const std::string&> OnShowPopupMsg = tellPlayer;

  // Only scripts raise these
  Action<const std::string&, const std::string&> OnReplace;  ///< the piece and its recalibrated attributes
  Action<const Value&> OnShowLackItem;
  Action<const std::string&> OnChangeHeroName;
  Action<> OnShowAddExpPanel;
  Ref<CreateHeroShow> showPanel;  ///< opened by scripts; it closes with this screen

  // Before it is shown
  Ref<DAOEquipment> currShowEquip;
  bool showEquipList = true;
  EquipPanelTabType initTabIndex = EquipPanelTabType::None;

  void OnInitialize() override;
  void RefreshView() override;
  void OnShown() override;
  void ShowPiece(const Ref<DAOEquipment>& piece);
  void TurnTo(const Ref<DAOEquipment>& piece);  ///< and choose it in the list
  void RenewList();
  /// A tab that is locked, or that the layout lacks, gives way to the first open one.
  void ShowTab(EquipPanelTabType tab);
  /// Takes back the chosen upgrade.
  void OnRestore();

  // For the hero panel
  void HeroChange(const Ref<DAOEquipment>& equipment) override { ShowPiece(equipment); }
  void OnEquipSlotSelected(HeroEquipSlot& slot) override;
  void OnCloseView() override;

  // How it went
  void UpgradeSuccess();       ///< the player can pay: sparks fly
  void UpdargeSuccessDelay();  ///< the server has upgraded the piece
  void EnhanceResp(bool success);
  void ChangeHeroNameRespHandle() {}       ///< a place for scripts
  void UpdateReadjustConfirmResponse() {}  ///< a place for scripts

 private:
  // Tabs
  void cover(int tab, FunctionID function);
  bool isOpen(EquipPanelTabType tab) const;
  void TabChange(const Ref<UIToggle>& toggle, int index);
  void MarkFuncOpen(FunctionID function);
  void OpenEnhancePanel();
  void OpenUpgradePanel();
  void OnEnhancePanelStart(EquipEnhancePanel& panel);
  void OnUpgradePanelStart(EquipUpgradePanel& panel);
  void showTabPanel();
  void _ShowView(const Ref<MVCViewBase>& view) { view->SetActive(true); }
  void _CloseView(const Ref<MVCViewBase>& view) { view->SetActive(false); }
  void refreshPiece();
  void OnShowUpgradeView(const Ref<DAOEquipment>& equipment, const Ref<ConfigEquipment>& next);

  // The list
  void openList();
  void OnListStart(HeroEquipPanel& list);
  void EquipPanelItemSelect(const Ref<DAOEquipment>& equipment, EquipSlotEnum slot);
  void EquipPanelItemCancelSelect() {}
  std::string CheckSlotClick() const { return {}; }  // this screen has no slots

  void SendRedChange();

  Ref<ToggleMgr> tabToggleMgr_;
  EquipPanelTabType tabIndex_ = EquipPanelTabType::None;
  Ref<TabPanels> tabs_;
  Ref<EquipEnhancePanel> enhancePanel_;
  Ref<EquipUpgradePanel> upgradePanel_;
  Ref<MVCViewBase> crtPanel_;  // the tab's, once it stands
  Ref<MVCViewDisplayRequest<HeroEquipPanel>> list_;
};

}  // namespace Kiv::UI
