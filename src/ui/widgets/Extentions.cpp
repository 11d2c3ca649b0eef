/*
 * Binds touch handlers to widgets and sets their looks and texts. Clicks without an event are
 * wrapped by asTouch into handlers that take one and drop it. Buttons keep theirs in clicked;
 * nodes, images and labels get a UISelectable, where most setters replace the handler, while
 * clicks on images go through append and pile up. Changes of alpha and scale run over time if
 * seconds is positive and happen at once otherwise.
 */
#include "ui/widgets/Extentions.h"

#include "engine/anim.h"
#include "framework/assets/ResourceManager.h"
#include "ui/widgets/GrayButton.h"
#include "ui/widgets/UIImageClip.h"
#include "ui/widgets/UIToggle.h"

void UIComponentExtensions::DOGray(const engine::Ref<engine::Graphic>& graphic, bool value) {
  // Needed in both directions: to gray, and to recognise the gray material when it is taken back.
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

/// Of an image that shall be touched from now on.
UISelectable& touchable(const Ref<Graphic>& image) {
  image->takesHits = true;
  return UISelectable::Of(image->node());
}

void append(const Ref<Graphic>& image, const Touch& more) {
  UISelectable& selectable = touchable(image);
  // A first handler is stored as it is, with its own owner; only further ones need the wrapper
  // below.
  if (!selectable.OnClick) {
    selectable.OnClick = more;
    return;
  }
  // The earlier handler is copied into the new one, as OnClick itself is overwritten here. After
  // A, B and C were added, the wrapper of A and B runs first, then C, so they are called in the
  // order they came.
  selectable.OnClick = {
      &selectable, [before = selectable.OnClick, more](const PointerEvent& event) {
        before(event);
        more(event);
      }};
}

}  // namespace

void SceneObjectUIExtentions::AddClick(const Ref<Node>& node, Action<> click) {
  UISelectable::Of(*node).OnClick = asTouch(click);
}

void SceneObjectUIExtentions::AddTouchDown(const Ref<Node>& node, Touch handler) {
  UISelectable::Of(*node).OnDown = std::move(handler);
}

void SceneObjectUIExtentions::AddTouchUp(const Ref<Node>& node, Touch handler) {
  UISelectable::Of(*node).OnUp = std::move(handler);
}

void SceneObjectUIExtentions::RemoveClick(const Ref<Node>& node) {
  auto selectable = node->component<UISelectable>();
  if (!selectable) return;
  // Removed at once, so that the check below already sees the node without it.
  destroyNow(selectable);
  Clicks& fingers = clicks(node);
  // Only a plain Clicks that has no listeners left is switched off. One of a derived class, or one
  // that others still listen to, goes on taking touches.
  bool isPlain = typeid(fingers) == typeid(Clicks);
  if (isPlain && fingers.clicked.empty()) fingers.setEnabled(false);
}

void ButtonExtentions::AddClick(const Ref<Button>& button, Action<> click) {
  // An empty action must stay empty: wrapped by asTouch it would become a handler that calls
  // nothing.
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
  if (click) append(image, asTouch(click));
}

void ImageExtentions::AddClick(const Ref<Graphic>& image, Action<const Value&> click, Value value) {
  // The value is stored with the handler, so each click passes what was given at binding.
  if (click) append(image, {click.owner(), [click, value] { click(value); }});
}

void ImageExtentions::AddTouchDown(const Ref<Graphic>& image, Touch handler) {
  UISelectable::Of(image->node()).OnDown = std::move(handler);
}

void ImageExtentions::AddTouchUp(const Ref<Graphic>& image, Touch handler) {
  UISelectable::Of(image->node()).OnUp = std::move(handler);
}

void ImageExtentions::AddTouchEnter(const Ref<Graphic>& image, Touch handler) {
  UISelectable::Of(image->node()).OnEnter = std::move(handler);
}

void ImageExtentions::AddTouchMove(const Ref<Graphic>& image, Touch handler) {
  image->node().componentOrAdd<UIDragSelectable>()->OnTouchMove = std::move(handler);
}

void ImageExtentions::SetTexture(const Ref<Image>& image, const Ref<Texture>& texture) {
  // Without a texture the image keeps the picture it has.
  if (texture) image->setSprite(make<Sprite>(texture));
}

void ImageExtentions::Alpha(const Ref<Graphic>& image, float value, float seconds) {
  if (seconds > 0)
    tween(image, &Graphic::alpha, &Graphic::setAlpha, value, seconds);
  else
    image->setAlpha(value);
}

void TextExtentions::AddClick(const Ref<Text>& label, Touch handler) {
  UISelectable::Of(label->node()).OnClick = std::move(handler);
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
    // Rounds to one digit, an exact half to the even one: 2,350,000 has digit 3 and beyond 50,000
    // and becomes 2.4M, while 2,450,000 becomes 2.4M as well.
    int rest = value % NUM_M, digit = rest / tenth, beyond = rest % tenth;
    bool up = beyond > tenth / 2 || (beyond == tenth / 2 && digit % 2 == 1);
    // The digit stops at 9 instead of carrying over: 1,960,000 would round up to 10 tenths and is
    // written 1.9M.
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
