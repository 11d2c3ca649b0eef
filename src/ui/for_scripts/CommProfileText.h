#pragma once
#include "framework/mvc/MVCViewBase.h"

namespace UI::View {

struct UICommProfilelText : GameView {
  Child<Text> LabelTitle{this, "LabelTitle"};
  Child<Text> LabelValue{this, "LabelValue"};
};

}  // namespace UI::View

namespace Kiv::UI {

/// A title with its value, as on profile cards.
class CommProfileText : public UI::View::UICommProfilelText {
 public:
  std::string Title, Value;
  void RefreshView() override;

  // For scripts
  void TitleColor(Color color) { LabelTitle->setColor(color); }
  void ValueColor(Color color) { LabelValue->setColor(color); }
};

}  // namespace Kiv::UI
