#include "ui/widgets/OnTap.h"

#include "assets/SoundManager.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "framework/messages/SoundNotifyArg.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/Extentions.h"
#include "ui/widgets/UIImageClip.h"

namespace Kiv::UI {

namespace {

/// A node that is a button has two places for handlers.
void forgetTap(Node& node) {
  if (auto button = node.component<Button>()) button->clicked.clear();
  if (auto selectable = node.component<UISelectable>()) selectable->OnClick = {};
}

/// What fills the screen is no button: a story that goes on, the surroundings of a dialog.
bool isGround(const Node& node) {
  Rect* rect = Rect::find(node);
  Canvas* canvas = rect ? rect->canvas() : nullptr;
  if (!canvas) return false;
  Vec2 corner = canvas->root().size() * canvas->scale();
  return Canvas::contains(Vec2(1), *rect) && Canvas::contains(corner - 1.0f, *rect);
}

bool hasOwnSound(const Node& node) {
  return node.component<ButtonEx>() || node.component<ToggleScaleEffect>() ||
         node.component<SoundManagement::ImageClickSfx>();
}

/// A script may keep the tap for longer than the widget stands.
Action<> heard(Node& node, Action<> tap) {
  if (!tap) return tap;
  return {tap.owner(), [kept = Weak<Node>(&node), tap] {
            Ref<Node> tapped = kept.lock();
            if (tapped && !hasOwnSound(*tapped) && !isGround(*tapped)) PlayTap();
            tap();
          }};
}

}  // namespace

void PlayTap() { NotifyHelper::Send(GameNotifyIds::SCENE_PLAYSFX, make<SoundNotifyArg>("click")); }

// The work is done by the helpers that scripts know and may replace.

void OnTap(const Ref<Button>& button, Action<> tap) {
  forgetTap(button->node());
  ButtonExtentions::AddClick(button, heard(button->node(), std::move(tap)));
}

void OnTap(const Ref<Image>& picture, Action<> tap) {
  forgetTap(picture->node());
  ImageExtentions::AddClick(picture, heard(picture->node(), std::move(tap)));
}

void OnTap(const Ref<UIImageClip>& picture, Action<> tap) {
  OnTap(picture->node().component<Image>(), std::move(tap));
}

void OnTap(const Ref<Text>& text, Action<> tap) {
  forgetTap(text->node());
  TextExtentions::AddClick(text, {tap.owner(), [tap = heard(text->node(), tap)] { tap(); }});
}

void OnTap(const Ref<Node>& node, Action<> tap) {
  forgetTap(*node);
  SceneObjectUIExtentions::AddClick(node, heard(*node, std::move(tap)));
}

}  // namespace Kiv::UI
