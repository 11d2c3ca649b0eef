#pragma once
#include "engine/ui.h"
#include "ui/dialogs/DialogBindings.h"

namespace UI::View {

struct UISettingRename : GameView {
  Child<InputField> InputName{this, "*/InputName"};
  Child<Node> PayGroup{this, "*/PayGroup"};
  Child<Text> Pay{this, "*/PayGroup/Pay"};
  Child<Button> BtnOk{this, "*/BtnOk"};
  Child<Button> BtnCancel{this, "*/BtnCancel"};
};

}  // namespace UI::View

namespace Kiv::UI {

/// Takes a new name for a hero or for the player. Its data is the old one; its opener closes it.
class SettingRenamePopUp : public UI::View::UISettingRename {
 public:
  Action<const std::string&> OnEnterName;
  bool IsAccountChange = false;  ///< the player's own name, which costs gems after the first time

  void OnInitialize() override;
  void RefreshView() override;
  void OnShown() override;

 private:
  void OnEditEnd();
};

}  // namespace Kiv::UI
