#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"

namespace LumoSDK::UI {

/// Shows one picture of a strip: the frame of a level, the sign of a state.
class UIImageClip : public Component, public Furnished {
 public:
  List<Ref<Sprite>> images;
  bool setNativeSize = true;

  /// -1 until one was chosen: the image's own picture.
  int ClipIndex() const { return clipIndex_; }
  /// Below 0 it is the first; beyond the strip the picture stays.
  void ChangeClipByIndex(int index);
  void AddClick(Action<> click);  ///< appends; screens say `OnTap`
  void AddClick(Action<const Value&> click, Value data);

  void setClipIndex(int index) { clipIndex_ = index; }  // for layout files
  void furnish(const std::string& label) override;

 protected:
  void onStart() override { show(); }

 private:
  void show();

  int clipIndex_ = -1;
};

}  // namespace LumoSDK::UI
