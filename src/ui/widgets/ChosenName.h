#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"

namespace Kiv::UI {

/// A name that a player has chosen: neither a language key nor a text with tags.
inline void ShowChosenName(const Ref<Text>& label, const std::string& name) {
  label->setPlain(true);
  label->Text::setText(name);
}

}  // namespace Kiv::UI
