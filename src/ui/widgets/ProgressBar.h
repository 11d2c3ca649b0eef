#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"

namespace Kiv::Cmps {

/// A bar that fills from the left, with an optional label: `progress->Value(0.5f)`.
class ProgressBar : public Component, public Furnished {
 public:
  Ref<Rect> bar;
  Ref<Text> txt;                  ///< shows the percentage
  float value = 0;                ///< set by `Value`, and by layouts
  float correctedValue = 0;       ///< up to this value the bar is hidden
  std::string textFormat = "N2";  ///< of the percentage

  float Value() const { return value; }
  void Value(float share);
  void Txt(Ref<Text> label);
  void UpdateView();
  void furnish(const std::string& label) override;

 protected:
  void onStart() override { UpdateView(); }
};

}  // namespace Kiv::Cmps

/// Shows a small number as a row of ticks. Its first child is the tick that is copied.
class BarRuler : public engine::Component {
 public:
  int value() const { return value_; }
  void SetValue(int value);

 private:
  int value_ = 0;
};

namespace Kiv::UI {

/// Lifts a branch over its neighbours: widgets by a canvas of their own, others by their sorting orders.
class UIDepth : public Component {
 public:
  int order = 0;
  bool isUI = true;

 protected:
  void onStart() override;
  void onDisable() override;

 private:
  List<int> orders_;  // of the drawn components below, as they were
};

}  // namespace Kiv::UI
