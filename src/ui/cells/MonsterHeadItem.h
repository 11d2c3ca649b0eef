#pragma once
#include "config/Battles.h"
#include "framework/mvc/MVCViewBase.h"
#include "ui/widgets/UIImageClip.h"

namespace UI::View {

struct UIMonsterHeadItem : GameView {
  Child<UIImageClip> Frame1{this, "Frame1"};
  Child<Image> Icon{this, "Icon"};
  Child<UIImageClip> Frame2{this, "Frame2"};
};

}  // namespace UI::View

namespace Kiv::UI {

/// A monster's face in the frame of its rank. Its data is the monster's id as a text.
class MonsterHeadItem : public UI::View::UIMonsterHeadItem {
 public:
  static constexpr const char* LAYOUT = "UI/Quest/MonsterHeadItem";

  Ref<ConfigMonsterShape> monster;
  bool AllowTips = true;  ///< a tap asks for a tip

  void OnInitialize() override;
  void RefreshView() override;
  void ShowTips();
};

}  // namespace Kiv::UI
