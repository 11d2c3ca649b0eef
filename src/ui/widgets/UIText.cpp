/*
 * Keeps the language key a label was given and hands the base label the text ToLang makes of it.
 */
#include "ui/widgets/UIText.h"

#include "engine/core/class_tables.h"
#include "framework/Languages.h"

ENGINE_CLASS(LumoSDK::UI::UIText, (engine::Text), ())

namespace LumoSDK::UI {

std::string UIText::text() const { return Text::text(); }

void UIText::setText(std::string key) {
  m_LanguageKey = std::move(key);
  Text::setText(Kiv::Game::ToLang(m_LanguageKey));
}

}  // namespace LumoSDK::UI
