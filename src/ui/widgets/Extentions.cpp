#include "ui/widgets/Extentions.h"

#include "engine/anim.h"
#include "framework/assets/ResourceManager.h"
#include "ui/widgets/GrayButton.h"
#include "ui/widgets/UIImageClip.h"
#include "ui/widgets/UIToggle.h"

void UIComponentExtensions::DOGray(const engine::Ref<engine::Graphic>& graphic, bool value) {
  auto material =
      gray ? gray : Kiv::Game::ResourceManager::TryGetAsset<engine::Material>("Common/UISpriteGray");
  if (value)
    graphic->setMaterial(material);
  else if (graphic->material() == material)
    graphic->setMaterial(nullptr);
}

namespace LumoSDK::UI::Extentions {

namespace {

Touch asTouch(const Action<>& click) {
  return {click.owner(), [click] { click(); }};
}

/// The clicks of something that shall be touched from now on.
Clicks& touchable(const Ref<Graphic>& graphic) {
  graphic->takesHits = true;
  Clicks& found = clicks(graphic);
  found.setEnabled(true);
  return found;
}

}  // namespace

void SceneObjectUIExtentions::AddClick(const Ref<Node>& node, Action<> click) {
  Clicks& found = clicks(node);
  found.setEnabled(true);
  found.clicked.set(asTouch(click));
}

void SceneObjectUIExtentions::RemoveClick(const Ref<Node>& node) {
  auto found = node->component<Clicks>();
  if (!found) return;
  for (auto* signal : {&found->clicked, &found->down, &found->up, &found->enter}) signal->clear();
  found->setEnabled(false);
}

void ButtonExtentions::AddClick(const Ref<Button>& button, Action<> click) {
  button->clicked.set(click ? asTouch(click) : Touch());
}

void ButtonExtentions::SetButtonLabel(const Ref<Button>& button, const std::string& text) {
  if (auto label = button->label()) label->setText(text);
}

void ButtonExtentions::SetGray(const Ref<Button>& button, bool gray) {
  if (auto pictures = button->node().component<GrayButton>()) pictures->SetGray(gray);
}

void ButtonExtentions::ShowRed(const Ref<Button>& button, bool show) {
  if (auto dot = button->node().child("red")) dot->setActive(show);
}

void ImageExtentions::AddClick(const Ref<Graphic>& image, Action<> click) {
  if (click) touchable(image).clicked.add(asTouch(click));
}

void ImageExtentions::AddClick(const Ref<Graphic>& image, Action<const Value&> click, Value value) {
  if (click) touchable(image).clicked.add({click.owner(), [click, value] { click(value); }});
}

void ImageExtentions::SetClick(const Ref<Graphic>& image, Action<> click) {
  touchable(image).clicked.set(click ? asTouch(click) : Touch());
}

void ImageExtentions::SetTexture(const Ref<Image>& image, const Ref<Texture>& texture) {
  if (texture) image->setSprite(make<Sprite>(texture));
}

void ImageExtentions::Alpha(const Ref<Graphic>& image, float value, float seconds) {
  if (seconds > 0)
    tween(image, &Graphic::alpha, &Graphic::setAlpha, value, seconds);
  else
    image->setAlpha(value);
}

void TextExtentions::SetTextPercent(const Ref<Text>& label, double share) {
  label->setText(format("{0:P1}", share));
}

void TextExtentions::SetCurrencyLocalization(const Ref<Text>& label, int amount) {
  label->setText(format("{0:N0}", amount));
}

std::string TextExtentions::NumberText(int value, bool setAmountX) {
  std::string text = std::to_string(value);
  if (value >= NUM_M) {
    constexpr int tenth = NUM_M / 10;
    int rest = value % NUM_M, digit = rest / tenth, beyond = rest % tenth;
    bool up = beyond > tenth / 2 || (beyond == tenth / 2 && digit % 2 == 1);
    text = format("{0}.{1}M", value / NUM_M, std::min(digit + up, 9));
  }
  return setAmountX ? "x" + text : text;
}

void TextExtentions::SetNumber(const Ref<Text>& label, int value, bool setAmountX) {
  label->setText(NumberText(value, setAmountX));
}

void RectTransformExtentions::Scale(const Ref<Rect>& rect, float value, float seconds) {
  Ref<Node> node = &rect->node();
  if (seconds > 0)
    scaleTo(node, value, seconds);
  else
    node->setLocalScale({value, value, 1});
}

void ToggleExtentions::SetActive(const Ref<UIToggle>& toggle, bool value) { toggle->node().setActive(value); }
void UIClipExtentions::SetActive(const Ref<UIImageClip>& clip, bool value) { clip->node().setActive(value); }
void UIToggleExtentions::IsGroupChildren(const Ref<UIToggle>& toggle, bool value) {
  toggle->IsClickToggle = !value;
}

}  // namespace LumoSDK::UI::Extentions
