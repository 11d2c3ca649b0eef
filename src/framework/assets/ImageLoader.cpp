#include "framework/assets/ImageLoader.h"

#include "engine/core/class_tables.h"
#include "framework/assets/ResourceManager.h"

ENGINE_CLASS(Kiv::UI::ImageLoader, (engine::Component),
             (TargetImage, LoadingStateImage, loadingSprite, errorSprite, SetNativeSizeAfterLoad))
ENGINE_PROPERTIES(Kiv::UI::ImageLoader, ((address, setAddress)))

namespace Kiv::UI {

void ImageLoader::Load(const std::string& address) {
  if (address == address_) return;
  Unload();
  address_ = address;
  if (address_.empty()) return;
  isDone_ = false;
  if (LoadingStateImage && loadingSprite) LoadingStateImage->setSprite(loadingSprite);
  ResourceManager::LoadAsset<Sprite>(
      address_,
      {this, [this, turn = turn_](const Ref<Sprite>& picture) {
         if (turn == turn_) show(picture);
       }});
}

void ImageLoader::show(const Ref<Sprite>& picture) {
  auto target = TargetImage ? TargetImage : node().component<Image>();
  if (picture && target) {
    target->setSprite(picture);
    if (SetNativeSizeAfterLoad) target->useNativeSize();
  } else if (!picture && LoadingStateImage && errorSprite) {
    LoadingStateImage->setSprite(errorSprite);
  }
  isDone_ = true;
  onLoad();
}

void ImageLoader::Unload() {
  ++turn_;
  isDone_ = true;
  if (TargetImage && loadingSprite) TargetImage->setSprite(loadingSprite);
  if (!address_.empty()) ResourceManager::ReleaseAsset(std::exchange(address_, {}));
}

}  // namespace Kiv::UI
