#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"

namespace Kiv::UI {

/// Shows the picture of an address in an image, and other sprites while it is loading or missing. One whose
/// layout names an address loads it by itself.
class ImageLoader : public Component {
 public:
  /// What an address names: a sprite, or a texture that is shown whole.
  enum class LoadType { Sprite, Texture };

  LoadType loadType = LoadType::Texture;
  Ref<Image> TargetImage;        ///< none: the image beside this component
  Ref<Image> LoadingStateImage;  ///< shows the two sprites below, where they are set
  Ref<Sprite> loadingSprite, errorSprite;
  bool SetNativeSizeAfterLoad = false;
  Signal<> onLoad;  ///< after every result, also a missing picture

  /// The newest address wins, whichever picture comes first.
  void Load(const std::string& address);
  void Unload();
  const std::string& address() const { return address_; }
  /// For layouts: the picture is loaded when the component starts.
  void setAddress(std::string address) { firstAddress_ = std::move(address); }
  bool isDone() const { return isDone_; }

 protected:
  void onStart() override {
    if (address_.empty()) Load(firstAddress_);
  }
  void onDestroy() override { Unload(); }

 private:
  void show(const Ref<Object>& asset);

  std::string address_, firstAddress_;
  int turn_ = 0;  // counts what was asked for, so that late pictures are known
  bool isDone_ = true;
};

}  // namespace Kiv::UI
