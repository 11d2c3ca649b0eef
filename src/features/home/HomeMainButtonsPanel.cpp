/*
 * Places the home buttons, slides the drawer in and out, and plays the arrival of a new button.
 * AddButton finds a function's button in the layout and registers it once; for an animated one,
 * its icon then flies to the button while the neighbours in the drawer make room. The delays of
 * these tweens fit each other and the time that the controller waits, so they have to change
 * together. While the drawer slides or an icon flies, the registered buttons are disabled.
 */
#include "features/home/HomeMainButtonsPanel.h"

#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

namespace {

constexpr float popTime = 0.2f;
constexpr float dartsOpen = 135;

Rect& rectOf(const Ref<Node>& node) { return Rect::of(*node); }

int activeChildren(const Ref<Node>& container) {
  return container->children().count([](const Ref<Node>& child) { return child->active(); });
}

}  // namespace

void HomeMainButtonsPanel::OnInitialize() {
  AnimateImage->node().setActive(false);
  OnTap(MenuHideButton, {this, [this] { ShowDrawerButtons(!isShowing, true); }});
}

void HomeMainButtonsPanel::RefreshView() { logDebug("RefreshView Home buttons"); }

// Buttons

HomeMainButtonsPanel::Place HomeMainButtonsPanel::GetButton(FunctionID function) const {
  std::string name = numberText(int64_t(function));
  // The container found here decides the kind of button: right under the root it stays, in the
  // other two it belongs to the drawer.
  for (const Ref<Node>& container : {root(), Ref<Node>(BottomContainer), Ref<Node>(RightContainer)})
    if (auto button = container ? container->child(name) : nullptr) return {button, container};
  return {};
}

Ref<Node> HomeMainButtonsPanel::registered(FunctionID function) const {
  auto button = drawerButtons.find(function);
  return button ? button : residedButtons.find(function);
}

void HomeMainButtonsPanel::AddButton(FunctionID function, Action<> callback, bool animated) {
  Place place = GetButton(function);
  if (!place.button) return;
  // The first call wires the button up. A later one, as after a refresh, keeps the first callback.
  if (!registered(function)) {
    place.button->setActive(true);
    SetRedDot(function, false);
    OnTap(place.button->component<Button>(), std::move(callback));
    (isDrawer(place) ? drawerButtons : residedButtons).set(function, place.button);
  }
  if (!animated) return;
  // Has to come before the flight, which reads the icon's position when it is built and needs the
  // final one.
  if (isDrawer(place)) LayoutDrawerButtons();
  DisplayFlyAnimation(function);
  if (isDrawer(place))
    DisplayAddDrawerButtonAnimation(function);
  else
    DisplayAddResidedButtonAnimation(function);
}

void HomeMainButtonsPanel::SetRedDot(FunctionID function, bool on) {
  auto button = registered(function);
  // AddButton clears the dot before it registers the button, so the layout is searched too.
  if (!button) button = GetButton(function).button;
  auto dot = button ? button->child("RedDot") : nullptr;
  if (dot) dot->setActive(on);
}

void HomeMainButtonsPanel::EnableButtons(bool on) {
  MenuHideButton->setEnabled(on);
  for (auto* buttons : {&drawerButtons, &residedButtons})
    for (const auto& [function, button] : *buttons)
      if (auto clicks = button->component<Button>()) clicks->setEnabled(on);
}

// The drawer

void HomeMainButtonsPanel::SetVerticalOffset(Rect& rect, float y) {
  Vec4 edges = rect.edges();
  float height = rect.height();
  // The far edge follows from the old height, so the button moves but keeps its size: y 160 and
  // height 100 give 160 and -260.
  rect.setEdges({edges.x, y, edges.z, -(y + height)});
}

void HomeMainButtonsPanel::SetHorizonOffset(Rect& rect, float x) {
  Vec4 edges = rect.edges();
  float width = rect.width();
  rect.setEdges({x - width, edges.y, -x, edges.w});
}

// Only active children take a slot. Three in the column stand at 50, 160 and 270, and the frame
// becomes 90 + 3 * 110 = 420 high; with none it shrinks to 0. Both frames are put back at the
// edge, so the drawer counts as open afterwards.
void HomeMainButtonsPanel::LayoutDrawerButtons() {
  int inColumn = 0, inRow = 0;
  for (const Ref<Node>& button : RightContainer->children())
    if (button->active())
      SetVerticalOffset(rectOf(button), BUTTON_OFFSET_RIGHT + BUTTON_GAP_RIGHT * float(inColumn++));
  for (const Ref<Node>& button : BottomContainer->children())
    if (button->active())
      SetHorizonOffset(rectOf(button), -(BUTTON_OFFSET_BOTTOM + BUTTON_GAP_BOTTOM * float(inRow++)));
  rectOf(MenuRight).inset(Edge::Bottom, 0, inColumn ? DEFAULT_RIGHT + BUTTON_GAP_RIGHT * float(inColumn) : 0);
  rectOf(MenuBottom).inset(Edge::Right, 0, inRow ? DEFAULT_BOTTOM + BUTTON_GAP_BOTTOM * float(inRow) : 0);
  MenuHideButton->node().setActive(inColumn + inRow > 0);
  isShowing = true;
}

void HomeMainButtonsPanel::ShowDrawerButtons(bool show, bool animated) {
  if (show == isShowing) return;
  isShowing = show;
  float turn = show ? dartsOpen : 0;
  Ref<Node> darts(&Darts->node());
  if (!animated) {
    darts->setLocalEuler({0, 0, turn});
    return ShrinkAnimateAct(show);
  }
  // Taps stay off until the slide ends, so the hide button cannot turn it round halfway.
  EnableButtons(false);
  rotateTo(darts, {0, 0, turn}, ANIMATE_TIME, Turn::Short, engine::Place::Local).ease(Ease::InOutQuint);
  tween(this, show ? 0.0f : 1.0f, show ? 1.0f : 0.0f, ANIMATE_TIME,
        [this](float now) { ShrinkAnimateAct(now); })
      .ease(Ease::InOutQuint)
      .onDone({this, [this] { EnableButtons(true); }});
}

/// 1 is all there, 0 all away: the column below the screen, the row beside it.
void HomeMainButtonsPanel::ShrinkAnimateAct(float progress) {
  Rect &column = rectOf(MenuRight), &row = rectOf(MenuBottom);
  // The size stays and the inset moves: a column 420 high at progress 0.25 lies 315 beyond the
  // edge.
  column.inset(Edge::Bottom, (progress - 1) * column.height(), column.height());
  row.inset(Edge::Right, (progress - 1) * row.width(), row.width());
}

// A new button

void HomeMainButtonsPanel::DisplayFlyAnimation(FunctionID function) {
  auto icon = registered(function)->child("Icon");
  auto picture = icon ? icon->component<Image>() : nullptr;
  // Leaves before the buttons are disabled, because it is the landing icon that enables them
  // again.
  if (!picture) return;
  Ref<Node> flying(&AnimateImage->node());
  AnimateImage->setSprite(picture->sprite());
  AnimateImage->useNativeSize();
  flying->setActive(true);
  flying->setLocalPosition(Vec3(0));
  flying->setLocalScale(Vec3(0));
  EnableButtons(false);
  Sequence show;
  // Pop, wait and flight take 0.2 + 1 + 0.5 = 1.7 seconds, the value that GetAddButtonAnimDuration
  // returns.
  show.append(scaleTo(flying, 1, popTime).ease(Ease::OutBack))
      .interval(ANIMATE_TIME_DELAY)
      .append(moveTo(flying, icon->position(), ANIMATE_TIME_FLY).ease(Ease::OutExpo))
      .join(scaleTo(flying, 0, ANIMATE_TIME_FLY).ease(Ease::InExpo))
      .call({this, &HomeMainButtonsPanel::onIconLanded});
}

void HomeMainButtonsPanel::onIconLanded() {
  AnimateImage->node().setActive(false);
  EnableButtons(true);
}

void HomeMainButtonsPanel::DisplayAddDrawerButtonAnimation(FunctionID function) {
  Place place = GetButton(function);
  place.button->setActive(false);
  slideApart(place, 0);
  // The delay of 0.8 and the slide of 0.2 end after 1 second; onRoomMade waits 0.7 more, so the
  // button pops up at 1.7, just as the icon lands.
  tween(this, 0.0f, 1.0f, ANIMATE_TIME_ADD, [this, place](float now) { slideApart(place, now); })
      .delay(0.8f)
      .onDone({this, [this, function] { onRoomMade(function); }});
}

void HomeMainButtonsPanel::onRoomMade(FunctionID function) {
  appear(registered(function), 0.7f, {});
  onNewButtonShown(function);
}

/// Those behind the new button make room for it.
void HomeMainButtonsPanel::slideApart(const Place& place, float progress) {
  bool isRow = place.container == BottomContainer;
  // The new button has to be inactive here, or it would count itself as a slot. With A, the new
  // one and B in the column, the new one stands at slot 1, which is 160, while B moves from 160 to
  // 270 and the frame grows from 310 to 420.
  int slot = 0;
  bool behind = false;
  for (const Ref<Node>& each : place.container->children()) {
    behind |= each == place.button;
    if (each->active()) ++slot;
    if (!behind || (!each->active() && each != place.button)) continue;
    float at = float(each == place.button ? slot : slot - 1) + (each == place.button ? 0 : progress);
    if (isRow)
      SetHorizonOffset(rectOf(each), -(BUTTON_OFFSET_BOTTOM + BUTTON_GAP_BOTTOM * at));
    else
      SetVerticalOffset(rectOf(each), BUTTON_OFFSET_RIGHT + BUTTON_GAP_RIGHT * at);
  }
  float all = float(activeChildren(place.container)) + progress;
  if (isRow)
    rectOf(MenuBottom).inset(Edge::Right, 0, DEFAULT_BOTTOM + BUTTON_GAP_BOTTOM * all);
  else
    rectOf(MenuRight).inset(Edge::Bottom, 0, DEFAULT_RIGHT + BUTTON_GAP_RIGHT * all);
}

void HomeMainButtonsPanel::DisplayAddResidedButtonAnimation(FunctionID function) {
  appear(registered(function), 1.7f, {this, [this, function] { onNewButtonShown(function); }});
}

void HomeMainButtonsPanel::appear(const Ref<Node>& button, float delay, Action<> onDone) {
  button->setLocalScale(Vec3(0));
  // Active at scale 0 from the start, so that the layout already counts the button during the
  // delay.
  button->setActive(true);
  scaleTo(button, 1, 0.15f).ease(Ease::OutBack).delay(delay).onDone(onDone);
}

}  // namespace Kiv::UI
