#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"

namespace LumoSDK::UI {

/// A label that is given a language key and shows its text. A text that is no key is shown as it is.
class UIText : public Text {
 public:
  std::string text() const override;
  void setText(std::string key) override;

 private:
  std::string m_LanguageKey;
};

}  // namespace LumoSDK::UI
