#pragma once
#include "framework/mvc/MVCViewBase.h"

namespace UI::View {

struct UIStageBuffPopup : GameView {
  Children<Image> BuffIcons{this, "Content/BuffIcons"};
  Children<Text> BuffTexts{this, "Content/BuffTexts"};
};

}  // namespace UI::View

namespace Kiv::UI {

/// A list of buffs: of a stage's boss for a StageInfo, of the tower for a ConfigPagodaMapItem.
class StageBuffPopup : public UI::View::UIStageBuffPopup {
 public:
  void RefreshView() override;

 private:
  void RefreshStageView();
  void RefreshPagodaView();
};

}  // namespace Kiv::UI
