/*
 * Flips a toggle on a tap, redraws its pictures, icon and labels from one flag, and lets a manager
 * run several toggles as tabs. A tap reaches OnPointerClick, which calls Checked; that stores the
 * state, shows it and only then tells OnChange. The manager takes over the OnChange of its
 * toggles, so a tap that turns one on switches the former one off and is reported through
 * OnActive. The manager's own switching passes false for notify, which keeps its changes from
 * calling it back.
 */
#include "ui/widgets/UIToggle.h"

#include "engine/core/class_tables.h"
#include "ui/widgets/Look.h"

ENGINE_CLASS(LumoSDK::UI::UIToggle, (engine::Clicks),
             (CheckedImage, NormalImage, Icon, CheckedIcon, NormalIcon, NormalLabel, ActiveLabel, Data,
              IsResetSize, IsClickToggle))
ENGINE_PROPERTIES(LumoSDK::UI::UIToggle, ((IsChecked, setChecked)))

namespace LumoSDK::UI {

void UIToggle::onCreate() {
  Clicks::onCreate();
  clicked.content({this, &UIToggle::OnPointerClick});  // before the owner's handlers and those of a guide
}

void UIToggle::OnPointerClick(const PointerEvent&) {
  // With IsClickToggle false, a tap on a toggle that is on ends here, with no redraw and no
  // OnChange.
  if (!IsClickToggle && isChecked_) return;
  Checked(!isChecked_, true);
}

void UIToggle::Checked(bool value, bool notify) {
  isChecked_ = value;
  ToggleChange();
  if (notify) OnChange(*this, isChecked_);
}

void UIToggle::ToggleChange() {
  auto own = node().component<Image>();
  if (own && (CheckedImage || NormalImage)) put(own, isChecked_ ? CheckedImage : NormalImage);
  if (Icon) {
    auto sprite = isChecked_ ? CheckedIcon : NormalIcon;
    put(Icon, sprite);
    Icon->node().setActive(bool(sprite));
  }
  if (NormalLabel && ActiveLabel) {
    NormalLabel->node().setActive(!isChecked_);
    ActiveLabel->node().setActive(isChecked_);
  }
  if (auto look = node().component<Kiv::UI::Look>()) look->showChosen(isChecked_);
}

void UIToggle::put(const Ref<Image>& image, const Ref<Sprite>& sprite) const {
  image->setSprite(sprite);
  if (IsResetSize) image->useNativeSize();
}

/// A tab: its name in soft letters, and while it is on in bright ones above a bar.
void UIToggle::furnish(const std::string& label) {
  const Theme& theme = engine::theme();
  addBox(node(), theme.part);
  auto write = [&](const char* name, Color color) {
    Text& text = addText(*filling(node(), name, {theme.spacing, 6, theme.spacing, 6}), label);
    text.setColor(color);
    text.setAlign(Align::Center);
    text.setShrinks(true);
    return Ref<Text>(&text);
  };
  NormalLabel = write("Normal", theme.softText);
  ActiveLabel = write("Active", theme.accent);
  Ref<Node> bar = filling(node(), "Bar", {theme.spacing, 4, theme.spacing, 0});
  Rect::of(*bar).setAnchors({0, 0, 1, 0});
  Rect::of(*bar).inset(Edge::Bottom, 4, 4);
  Image& line = addBox(*bar, theme.accent, 2);
  line.takesHits = false;
  Icon = &line;
  // The bar has a sprite for on and gets none for off, so ToggleChange hides its node while the
  // tab is off.
  CheckedIcon = line.sprite();
  auto element = node().componentOrAdd<LayoutElement>();
  // With a spacing of 8, a label 100 wide asks for 132, and one 400 wide is held at 320.
  element->preferred = {std::clamp(NormalLabel->preferredWidth() + 4 * theme.spacing, 120.0f, 320.0f), 52};
  Rect::of(node()).setSize(element->preferred);
  ToggleChange();
}

}  // namespace LumoSDK::UI

namespace UI {

void ToggleMgr::UpdateToggles(List<Ref<UIToggle>> toggles) {
  toggles_ = std::move(toggles);
  actived_ = nullptr;
  for (const Ref<UIToggle>& toggle : toggles_) {
    toggle->IsClickToggle = false;
    toggle->OnChange = {this, &ToggleMgr::OnChange};
    if (toggle->IsChecked()) actived_ = toggle;
  }
}

void ToggleMgr::SetRedDot(int index, bool show) {
  if (!toggles_.hasIndex(index)) return;
  if (auto dot = toggles_[index]->node().child("redDot")) dot->setActive(show);
}

void ToggleMgr::Active(const Ref<UIToggle>& target) {
  int index = target ? toggles_.indexOf(target) : -1;
  // A null toggle and one outside the list both arrive here as -1, and the current tab stays on.
  if (index < 0) return;
  activate(target);
  OnActive(target, index);
}

void ToggleMgr::Active(int index) {
  if (toggles_.hasIndex(index)) activate(toggles_[index]);
}

void ToggleMgr::activate(const Ref<UIToggle>& target) {
  // The old one goes off first, so activating the tab that is already on still ends with it on.
  if (actived_) actived_->Checked(false, false);
  actived_ = target;
  target->Checked(true, false);
}

void ToggleMgr::OnChange(UIToggle& toggle, bool on) {
  bool isActive = actived_ == &toggle;
  // Checked has already stored false by now, so the active tab is put back on; passing false for
  // notify keeps this from calling itself.
  if (!on) return toggle.Checked(isActive, false);  // something else tried to switch it off
  if (isActive) return;
  Ref<UIToggle> target = &toggle;
  activate(target);
  OnActive(target, toggles_.indexOf(target));
}

void ToggleMgr::Dispose() {
  toggles_.clear();
  OnActive = {};
}

}  // namespace UI
