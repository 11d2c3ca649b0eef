/*
 * Swaps the sprite of the node's Image for one from a list by index. The stored index is applied
 * when it is changed by ChangeClipByIndex and again at start, so setClipIndex alone draws nothing.
 */
#include "ui/widgets/UIImageClip.h"

#include "engine/core/class_tables.h"
#include "ui/widgets/Extentions.h"

ENGINE_CLASS(LumoSDK::UI::UIImageClip, (engine::Component), (images, setNativeSize))
ENGINE_PROPERTIES(LumoSDK::UI::UIImageClip, ((ClipIndex, setClipIndex)))

namespace LumoSDK::UI {

void UIImageClip::ChangeClipByIndex(int index) {
  clipIndex_ = std::max(index, 0);
  show();
}

void UIImageClip::show() {
  auto image = node().component<Image>();
  // The initial -1 fails hasIndex too, which leaves the image's own sprite in place.
  if (!image || !images.hasIndex(clipIndex_)) return;
  image->setSprite(images[clipIndex_]);
  if (setNativeSize) image->useNativeSize();
}

void UIImageClip::AddClick(Action<> click) {
  Extentions::ImageExtentions::AddClick(node().component<Image>(), std::move(click));
}
void UIImageClip::AddClick(Action<const Value&> click, Value data) {
  Extentions::ImageExtentions::AddClick(node().component<Image>(), std::move(click), std::move(data));
}

void UIImageClip::furnish(const std::string&) {
  addBox(node(), theme().part).takesHits = false;
  Rect::of(node()).setSize({84, 84});
}

}  // namespace LumoSDK::UI
