#include "ui/widgets/Look.h"

#include "engine/core/class_tables.h"
#include "framework/assets/ResourceManager.h"

ENGINE_ENUM(Kiv::UI::Look::As,
            (Screen, Panel, Part, Field, Button, Accent, Alert, Shade, Title, Body, Soft, OnAccent, Warning))
ENGINE_CLASS(Kiv::UI::Look, (engine::Component), (as, radius))

namespace Kiv::UI {

namespace {

Color boxColor(const Theme& theme, Look::As as) {
  switch (as) {
    case Look::As::Screen:
      return theme.screen;
    case Look::As::Panel:
      return theme.panel;
    case Look::As::Field:
      return theme.field;
    case Look::As::Button:
      return theme.button;
    case Look::As::Accent:
      return theme.accent;
    case Look::As::Alert:
      return theme.alert;
    case Look::As::Shade:
      return {0, 0, 0, 0.55f};
    default:
      return theme.part;
  }
}

Color textColor(const Theme& theme, Look::As as) {
  switch (as) {
    case Look::As::Soft:
      return theme.softText;
    case Look::As::OnAccent:
      return theme.onAccent;
    case Look::As::Warning:
      return theme.alert;
    default:
      return theme.text;
  }
}

}  // namespace

Task<> Look::LoadTheme() {
  if (!catalogue().has(THEME)) co_return;  // the content has looks of its own
  if (auto theme = co_await ResourceManager::LoadAsset<Theme>(THEME)) setTheme(theme);
}

void Look::onCreate() {
  const Theme& theme = engine::theme();
  if (auto image = node().component<Image>()) {
    image->setSprite(as == As::Screen ? nullptr : roundedBox(radius < 0 ? theme.radius : radius));
    image->setColor(boxColor(theme, as));
  }
  if (auto label = node().component<Text>()) {
    label->setFont(theme.font);
    label->setFontSize(as == As::Title ? theme.titleSize : theme.textSize);
    label->setColor(textColor(theme, as));
    label->takesHits = false;
  }
}

}  // namespace Kiv::UI
