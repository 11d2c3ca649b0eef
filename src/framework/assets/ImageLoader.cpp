/*
 * Shows the picture of an address in an image and holds that address until another is loaded or
 * Unload is called. Each Unload raises turn_, and an answer that carries an older number is
 * ignored, so a late load cannot replace a newer picture.
 */
#include "framework/assets/ImageLoader.h"

#include "engine/core/class_tables.h"
#include "framework/assets/ResourceManager.h"

ENGINE_ENUM(Kiv::UI::ImageLoader::LoadType, (Sprite, Texture))
ENGINE_CLASS(Kiv::UI::ImageLoader, (engine::Component),
             (loadType, TargetImage, LoadingStateImage, loadingSprite, errorSprite, SetNativeSizeAfterLoad))
ENGINE_PROPERTIES(Kiv::UI::ImageLoader, ((address, setAddress)))

namespace Kiv::UI {

void ImageLoader::Load(const std::string& address) {
  if (address == address_) return;
  Unload();
  address_ = address;
  if (address_.empty()) return;
  // Set before the request, so that an answer during the call is not undone.
  isDone_ = false;
  if (LoadingStateImage && loadingSprite) LoadingStateImage->setSprite(loadingSprite);
  const ClassInfo& kind = loadType == LoadType::Texture ? classOf<Texture>() : classOf<Sprite>();
  auto take = [this, turn = turn_](const Ref<Object>& asset) {
    if (turn == turn_) show(asset);
  };
  ResourceManager::LoadAsset(address_, kind, {this, take});
}

void ImageLoader::show(const Ref<Object>& asset) {
  auto texture = asset.to<Texture>();
  // The image takes only sprites, so a texture is wrapped in one.
  auto picture = texture ? make<Sprite>(texture) : asset.to<Sprite>();
  auto target = TargetImage ? TargetImage : node().component<Image>();
  if (picture && target) {
    target->setSprite(picture);
    if (SetNativeSizeAfterLoad) target->useNativeSize();
  } else if (!picture && LoadingStateImage && errorSprite) {
    LoadingStateImage->setSprite(errorSprite);
  }
  // Also after a failed load: onLoad tells of the end, not of success.
  isDone_ = true;
  onLoad();
}

void ImageLoader::Unload() {
  ++turn_;
  isDone_ = true;
  if (TargetImage && loadingSprite) TargetImage->setSprite(loadingSprite);
  // Emptying address_ makes a second Unload release nothing and lets the same address be loaded
  // again.
  if (!address_.empty()) ResourceManager::ReleaseAsset(std::exchange(address_, {}));
}

}  // namespace Kiv::UI
