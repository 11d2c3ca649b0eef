#include "ui/widgets/OnTap.h"

#include "ui/widgets/Extentions.h"
#include "ui/widgets/UIImageClip.h"

namespace Kiv::UI {

namespace {

/// A node that is a button has two places for handlers.
void forgetTap(Node& node) {
  if (auto button = node.component<Button>()) button->clicked.clear();
  if (auto selectable = node.component<UISelectable>()) selectable->OnClick = {};
}

}  // namespace

// The work is done by the helpers that scripts know and may replace.

void OnTap(const Ref<Button>& button, Action<> tap) {
  forgetTap(button->node());
  ButtonExtentions::AddClick(button, std::move(tap));
}

void OnTap(const Ref<Image>& picture, Action<> tap) {
  forgetTap(picture->node());
  ImageExtentions::AddClick(picture, std::move(tap));
}

void OnTap(const Ref<UIImageClip>& picture, Action<> tap) {
  OnTap(picture->node().component<Image>(), std::move(tap));
}

void OnTap(const Ref<Text>& text, Action<> tap) {
  forgetTap(text->node());
  TextExtentions::AddClick(text, {tap.owner(), [tap] { tap(); }});
}

void OnTap(const Ref<Node>& node, Action<> tap) {
  forgetTap(*node);
  SceneObjectUIExtentions::AddClick(node, std::move(tap));
}

}  // namespace Kiv::UI
