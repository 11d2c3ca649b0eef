#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"

namespace LumoSDK::UI {

/// Is on or off, with a picture, an icon and a label for each.
class UIToggle : public Clicks, public Furnished {
 public:
  Ref<Sprite> CheckedImage, NormalImage;
  Ref<Image> Icon;  ///< hidden in a state that has no icon
  Ref<Sprite> CheckedIcon, NormalIcon;
  Ref<Text> NormalLabel, ActiveLabel;  ///< one alone is always shown
  std::string Data;                    ///< for its owner
  bool IsResetSize = false;            ///< pictures take their own size
  bool IsClickToggle = true;           ///< false: a tap only switches it on
  Action<UIToggle&, bool> OnChange;

  bool IsChecked() const { return isChecked_; }
  void Checked(bool value, bool notify);
  void ToggleChange();  ///< shows the state
  void OnPointerClick(const PointerEvent& eventData);

  void setChecked(bool value) { isChecked_ = value; }  // for layout files
  void furnish(const std::string& label) override;

  // For scripts
  void OnSubmit(const PointerEvent&) {}  ///< keys and pads do not switch it

 protected:
  void onCreate() override;
  void onStart() override { ToggleChange(); }

 private:
  void put(const Ref<Image>& image, const Ref<Sprite>& sprite) const;

  bool isChecked_ = false;
};

}  // namespace LumoSDK::UI

namespace UI {

/// Toggles as tabs: one of them is on.
///
///   tabs = make<ToggleMgr>(List<Ref<UIToggle>>{TogBag, TogShop});
///   tabs->OnActive = {this, &BagPanel::ShowTab};
///   tabs->Active(0);
class ToggleMgr : public engine::Object {
 public:
  ToggleMgr() = default;
  explicit ToggleMgr(List<Ref<UIToggle>> toggles) { UpdateToggles(std::move(toggles)); }

  Action<const Ref<UIToggle>&, int> OnActive;  ///< after a tap on another tab, and after `Active(toggle)`

  void UpdateToggles(List<Ref<UIToggle>> toggles);
  const List<Ref<UIToggle>>& toggles() const { return toggles_; }
  Ref<UIToggle> Actived() const { return actived_; }
  /// Switches and tells. A toggle of another group changes nothing.
  void Active(const Ref<UIToggle>& target);
  /// Switches in silence.
  void Active(int index);
  /// The dot is the toggle's child "redDot".
  void SetRedDot(int index, bool show);
  void Dispose();

 private:
  void OnChange(UIToggle& toggle, bool on);
  void activate(const Ref<UIToggle>& target);

  List<Ref<UIToggle>> toggles_;
  Ref<UIToggle> actived_;
};

}  // namespace UI
