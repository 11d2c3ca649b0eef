#pragma once
#include "features/equipment/CombinePanels.h"
#include "features/equipment/ResolvePanels.h"
#include "framework/mvc/IMVCViewManager.h"
#include "framework/mvc/MVCComponents.h"

namespace Kiv::Models {
class CombineModel;
class EquipmentModel;
}  // namespace Kiv::Models

namespace Kiv::Controllers {

/// Runs the workshop: it combines materials (SHOW_COMBINE) and takes equipment apart (SHOW_RESOLVE).
class CombineController : public MVCController {
 protected:
  void OnRegister() override;

 private:
  // Combining
  void ShowCombinePanel();
  void ShowTogglePanel(ToggleType type);
  template <class Panel>
  void openPart(Action<Panel&> onReady = {});
  void RefreshPanel();
  void OnCombine(int id, int order, int num);
  void closeCombine();

  // Taking apart
  void ShowResolvePanel();
  void ShowResolveSubPanel(int index);
  void OnEquipResolve(const List<std::string>& ids, bool ask);
  Task<> DoResolveEquip(List<std::string> ids);
  void showAwards(const JsonValue& reply);
  void ShowOptPanel();

  ToggleType crtType_ = ToggleType::NONE;
  bool isResolving_ = false;
};

}  // namespace Kiv::Controllers
