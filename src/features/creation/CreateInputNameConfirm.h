#pragma once
#include "config/Heroes.h"
#include "features/creation/shared/CreationBindings.h"

namespace Kiv::UI {

/// Asks for the new hero's name, and offers one. It is told his gender.
class CreateInputNameConfirm : public Shows<int, UI::View::UICreateInputNameConfirm> {
 public:
  Action<const std::string&> OnConfirm;
  Action<> OnClosePop;

  void OnInitialize() override;
  void RefreshView() override { RandomName(); }
  void OnShown() override;

  void RandomName();
  /// One that no hero of the player has; empty when there is none left.
  std::string RandonNum(const List<Ref<ConfigCreateHeroRandomName>>& names) const;
  bool IsNameSame(const std::string& name) const;
  char32_t MyValidate(char32_t typed) const;

 private:
  void showWhetherNamed();
  void confirm() { OnConfirm(InputName->value()); }
};

}  // namespace Kiv::UI
