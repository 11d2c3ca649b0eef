/*
 * Declares the controller that links the workshop's panels with the models. Its fields remember
 * which panels exist, which tab is chosen and whether a salvage is running; the On... methods are
 * mostly callbacks that the panels or the view manager call later. Because of that delay, a panel
 * field may be null in any of them.
 */
#pragma once
#include "features/equipment/CombinePanels.h"
#include "features/equipment/ResolvePanels.h"
#include "features/equipment/Underway.h"
#include "framework/mvc/MVCComponents.h"

namespace Kiv::UI {
// A declaration is enough here, since the header only takes this panel by reference.
class SelectOptionPanel;
}

namespace Kiv::Controllers {

/// Runs the workshop: it combines materials (SHOW_COMBINE) and takes equipment apart (SHOW_RESOLVE).
class CombineController : public MVCController {
 protected:
  void OnRegister() override;

 private:
  // Combining
  void ShowCombinePanel(NotifyArg& arg);
  void OnShowCombinePanelDone(CombinePanel& panel);
  void ShowTogglePanel(int index);
  void OpenEqtpartPanel();
  void OpenStonePanel();
  void OnEqtpartPanelStart(CombineEqtpartPanel& panel);
  void OnStonePanelStart(CombineStonePanel& panel);
  void wire(RecipePanel& panel);
  void showChosenPanel();
  void RefreshPanel(NotifyArg& arg);
  void refresh();
  void OnAddCurrency(Currency currency);
  // Serves both as the callback from the shop and as the answer to SHOW_COMBINE when the workshop
  // already exists.
  void comeBack() { showWorkshop(true); }
  void showWorkshop(bool shows);
  void OnShowTip(const std::string& text) { ShowPopupMsg(text); }
  void OnCombine(int id, int order, int num);
  void OnCombined(int id, int order, int num);
  void CloseCombinePanel();

  // Taking apart
  void ShowResolvePanel(NotifyArg& arg);
  void OnResolvePanelStart(ResolvePanel& panel);
  void ShowResolveSubPanel(int index);
  void OpenResolveEquipPanel();
  void OnResolveEquipPanelStart(ResolveEquipPanel& panel);
  void OnEquipResolve(const List<std::string>& ids, bool show);
  Task<> DoResolveEquip(List<std::string> ids);
  void OnResolved(const JsonValue& reply, const List<Ref<ConfigEquipment>>& rows);
  void CloseResolvePanel();
  void ShowOptPanel();
  void OnOptPanelStart(SelectOptionPanel& panel);
  void OnOptConfirm(const List<int>& qualities);

  // Set when the panel starts, not when it is requested, and emptied on closing.
  Ref<CombinePanel> combinePanel_;
  Ref<CombineEqtpartPanel> eqtpartPanel_;
  Ref<CombineStonePanel> stonePanel_;
  // The choice of the player, which may run ahead of crtPanel_ while the panel of that tab is
  // still loading.
  ToggleType crtType_ = ToggleType::NONE;
  Ref<RecipePanel> crtPanel_;  // the one that was shown last
  Ref<ResolveEquipPanel> resolveEquipPanel_;
  // Held from the start of DoResolveEquip; OnEquipResolve turns further requests away meanwhile.
  Underway salvage_;
};

}  // namespace Kiv::Controllers
