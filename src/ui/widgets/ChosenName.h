#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"

namespace Kiv::UI {

/// A name without line breaks and marks for the direction of writing, by which it could hide or turn what
/// stands beside it.
std::string OneLine(std::string_view name);

/// What a player has written: neither a language key nor a text with tags.
inline void ShowWritten(const Ref<Text>& label, const std::string& text) {
  label->setPlain(true);
  label->Text::setText(text);
}

/// A name that a player has chosen, perhaps with his code behind it.
inline void ShowChosenName(const Ref<Text>& label, const std::string& name) {
  ShowWritten(label, OneLine(name));
}

}  // namespace Kiv::UI
