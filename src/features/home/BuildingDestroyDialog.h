#pragma once
#include "features/home/BuildingBindings.h"

namespace Kiv::UI {

/// Asks whether a building shall go.
class BuildingDestroyDialog : public UI::View::UIBuildingDestroyDialog {
 public:
  Action<> OnComfirm;

  void SetViewInfo(const std::string& title, int icon, const std::string& name, const std::string& button);
  void OnInitialize() override;

 private:
  void BtnOnclick();
};

}  // namespace Kiv::UI
