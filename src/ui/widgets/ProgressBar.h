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
  void Bar(Ref<Rect> fill) { bar = std::move(fill); }
  void Txt(Ref<Text> label);
  void UpdateView();
  void furnish(const std::string& label) override;

 protected:
  void onStart() override { UpdateView(); }
};

}  // namespace Kiv::Cmps
