/*
 * Gives boxes and texts the sprites, colours and fonts of one theme. LoadTheme loads the palette
 * with its box sprites, registers the colour names and sets the theme. It has to finish before a
 * Look is created, because onCreate reads the theme once and dress asks only for sprites that are
 * already loaded. Afterwards showChosen and showClosed restyle a tab or a button in place.
 */
#include "ui/widgets/Look.h"

#include "engine/core/class_tables.h"
#include "engine/core/color_names.h"
#include "framework/assets/ResourceManager.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/UIToggle.h"

ENGINE_ENUM(Kiv::UI::Look::As,
            (Screen, Panel, Part, Field, Button, Accent, Alert, Tab, ChosenTab, Shade, Title, Body, Soft,
             OnAccent, Warning))
ENGINE_CLASS(Kiv::UI::Palette, (engine::Theme), (good, bad, badOnAccent, closedText, rare, epic))
ENGINE_CLASS(Kiv::UI::Look, (engine::Component), (as, radius))

namespace Kiv::UI {

namespace {

constexpr const char* closedBox = "UI/Box/Closed";

std::string boxOf(Look::As as) { return "UI/Box/" + nameOf(as); }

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
      // Tab and ChosenTab end here too, so without a loaded sprite both have the colour of a part.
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
      // Plain Theme has no colour for this, only Palette does, so it is looked up by its
      // registered name.
      return Look::Bad();
    default:
      return theme.text;
  }
}

void nameColors(const Palette& palette) {
  const std::pair<const char*, Color> colors[] = {
      {"screen", palette.screen}, {"panel", palette.panel},       {"field", palette.field},
      {"button", palette.button}, {"accent", palette.accent},     {"onAccent", palette.onAccent},
      {"text", palette.text},     {"softText", palette.softText}, {"alert", palette.alert},
      {"good", palette.good},     {"bad", palette.bad},           {"closedText", palette.closedText},
      {"rare", palette.rare},     {"epic", palette.epic}};
  for (const auto& [name, color] : colors) nameColor(name, color);
  // The game, its tables and its scripts write their own greens and reds for "enough" and "too little".
  for (const char* green :
       {"#00FF00", "#08EF55", "#0BED56", "#25BF1F", "#37E675", "#4DF775", "#57E525", "#6AFF62", "#7CE24A"})
    replaceInk(*parseColor(green), palette.good);
  for (const char* red : {"#FF0000", "#FF6464"})
    replaceInk(*parseColor(red), palette.bad, palette.badOnAccent);
  // The names of better things are blue and purple.
  replaceInk(*parseColor("#1DAAF1"), palette.rare);
  replaceInk(*parseColor("#8C16E8"), palette.epic);
  // Its grays say that something is out of reach.
  for (const Color& gray : {Color(0.5f, 0.5f, 0.5f, 1), *parseColor("#5F5F5F")})
    replaceInk(gray, palette.softText);
}

}  // namespace

// The name is known once nameColors has registered it; until then the fixed green stands in, and
// for Bad the alert colour of the theme.
Color Look::Good() { return parseColor("good").orElse(*parseColor("#7CE24A")); }
Color Look::Bad() { return parseColor("bad").orElse(engine::theme().alert); }

Task<> Look::LoadTheme() {
  if (!catalogue().has(THEME)) co_return;  // the content has looks of its own
  auto palette = co_await ResourceManager::LoadAsset<Palette>(THEME);
  if (!palette) co_return;
  List<std::string> boxes{closedBox};
  for (As as : {As::Screen, As::Panel, As::Field, As::Button, As::Accent, As::Alert, As::Tab, As::ChosenTab})
    boxes.add(boxOf(as));
  // dress never waits for a sprite, so each box is loaded here in advance and kept with the
  // palette. Part and Shade aren't in the list and are drawn as flat rounded boxes unless their
  // sprite is loaded elsewhere.
  for (const std::string& box : boxes) palette->needs.add(co_await catalogue().load<Sprite>(box));
  nameColors(*palette);
  setTheme(palette);
}

void Look::onCreate() {
  if (auto image = node().component<Image>()) dress(*image);
  if (auto label = node().component<Text>()) {
    const Theme& theme = engine::theme();
    label->setFont(theme.font);
    label->setFontSize(as == As::Title ? theme.titleSize : theme.textSize);
    label->setColor(textColor(theme, as));
    // Taps pass through the label to whatever lies below it, such as the button it names.
    label->takesHits = false;
  }
  if (node().component<LumoSDK::UI::UIToggle>()) node().componentOrAdd<LumoSDK::UI::ToggleScaleEffect>();
}

void Look::dress(Image& image) const {
  const Theme& theme = engine::theme();
  // A radius of 0 or more asks for a flat box and skips the sprites of the theme. A sprite brings
  // its own colours, hence the white tint below.
  Ref<Sprite> drawn = radius < 0 ? catalogue().loaded<Sprite>(closed_ ? closedBox : boxOf(as)) : nullptr;
  if (drawn) {
    image.setSprite(drawn);
    image.setColor(Color(1));
    return;
  }
  // A screen gets no sprite and so no rounded corners, even if a radius is set.
  image.setSprite(as == As::Screen ? nullptr : roundedBox(radius < 0 ? theme.radius : radius));
  image.setColor(boxColor(theme, as));
}

void Look::showChosen(bool chosen) {
  if (as != As::Tab) return;
  // If the sprite isn't loaded the box stays as it is and just the text colours show the choice.
  if (auto box = catalogue().loaded<Sprite>(boxOf(chosen ? As::ChosenTab : As::Tab)))
    node().component<Image>()->setSprite(box);
  const Theme& theme = engine::theme();
  for (const Ref<Text>& name : node().componentsBelow<Text>())
    name->setColor(chosen ? theme.text : theme.softText);
}

bool Look::showClosed(bool closed) {
  bool isButton = as == As::Button || as == As::Accent || as == As::Alert;
  // False tells the caller that this look has no closed state of its own, as for panels, tabs and
  // flat boxes with a set radius.
  if (!isButton || radius >= 0) return false;
  // Closing twice would otherwise store the closed ink as the open colour of each text, and
  // opening would then bring back the wrong one.
  if (closed == closed_) return true;
  // Has to be set before dress, which picks the sprite by it.
  closed_ = closed;
  if (auto image = node().component<Image>()) dress(*image);
  Color ink = parseColor("closedText").orElse(engine::theme().onAccent);
  if (closed) {
    for (const Ref<Text>& text : node().componentsBelow<Text>()) {
      openTexts_.add({text, text->color()});
      text->setColor(ink);
    }
  } else {
    // A text that was white when the button closed becomes white again only if it still has the
    // closed ink. One that was turned red in between stays red, and one that is gone is skipped.
    for (const auto& [text, color] : openTexts_)
      if (text && text->color() == ink) text->setColor(color);  // else somebody coloured it meanwhile
    openTexts_.clear();
  }
  return true;
}

}  // namespace Kiv::UI
