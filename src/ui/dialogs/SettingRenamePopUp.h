#pragma once
#include "engine/ui.h"
#include "framework/mvc/MVCViewBase.h"

namespace UI::View {

struct UISettingRename : GameView {
  Child<InputField> InputName{this, "Box/InputName"};
  Child<Node> PayGroup{this, "Box/PayGroup"};
  Child<Text> Pay{this, "Box/PayGroup/Pay"};
  Child<Button> BtnOk{this, "Box/Buttons/BtnOk"};
  Child<Button> BtnCancel{this, "Box/Buttons/BtnCancel"};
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
