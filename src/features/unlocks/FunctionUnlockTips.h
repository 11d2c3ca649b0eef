#pragma once
#include "config/Missions.h"
#include "framework/mvc/MVCViewBase.h"
#include "ui/widgets/UIImageClip.h"

namespace UI::View {

/// The first child of "ContentPanel" is the cell of one function, with "Icon", "Text" and "Bg".
struct UIFunctionUnlockTips : GameView {
  Child<Node> BgPanel{this, "BgPanel"};
  Child<Node> BgContent{this, "BgPanel/BgContent"};
  Child<Node> Image2{this, "BgPanel/BgContent/Image2"};
  Child<Node> ContentPanel{this, "ContentPanel"};
  Child<UIImageClip> Icon{this, "ContentPanel/Item/Icon"};
  Child<engine::Text> Text{this, "ContentPanel/Item/Image4/Text"};
  Child<engine::Button> Button{this, "Button"};
};

}  // namespace UI::View

namespace Kiv::UI {

/// Shows the functions that have just opened, and offers to go there.
class FunctionUnlockTips : public UI::View::UIFunctionUnlockTips {
 public:
  List<FunctionID> funcIds;
  Action<const List<FunctionID>&> OnCheck;
  Action<FunctionUnlockTips&> OnClose;  ///< a tap beside the box

  void OnInitialize() override;
  /// With `wait` it stays hidden until `Acitve`.
  void Setup(const List<FunctionID>& ids, bool wait);
  void Acitve(bool act);
  const Map<int, Ref<ConfigConditionFunction>>& configFunctions() const;

 private:
  void fill(Node& cell, FunctionID function);
};

}  // namespace Kiv::UI
