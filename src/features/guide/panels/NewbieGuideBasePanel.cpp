#include "features/guide/panels/NewbieGuideBasePanel.h"

#include "core/GameConstants.h"
#include "framework/Languages.h"

namespace Kiv::UI {
namespace {

constexpr int clearBackdrop = 2;  // of `showBlack`
constexpr float tipPadding = 80, screenMargin = 8, handLength = 110, handLean = 20;

/// The side of the finger on which the tip stands.
Vec2 directionOf(int corner) {
  constexpr Vec2 corners[] = {{1, -1}, {-1, -1}, {1, 1}, {-1, 1}};
  return corner >= 1 && corner <= 4 ? corners[corner - 1] : Vec2(0);
}

/// A menu that was filled in this frame has not spread its buttons yet.
void arrangeScreenOf(const Node& control) {
  Rect* screen = &Rect::of(*control.parent());
  while (Rect* above = screen->parentRect()) screen = above;
  rebuildNow(*screen);
}

float scaleOnCanvas(Node& node) {
  Node& canvas = Rect::of(node).canvas()->root().node();
  return glm::length(node.matrix()[0]) / glm::length(canvas.matrix()[0]);
}

void fitText(Text& label, SizeFitter::Fit width, SizeFitter::Fit height) {
  auto fitter = label.node().component<SizeFitter>();
  fitter->horizontal = width;
  fitter->vertical = height;
  markLayout(label.rect());
}

}  // namespace

void NewbieGuideBasePanel::OnInitialize() {
  FocusUIAnchor->layer = GameConstants::LAYER_DRAMA();
  ClickArea->node().setActive(false);
  HideInfo();
  EnableUpdateHook();
}

/// Nobody could end a step whose screen was closed under it. On a screen that was turned, what is lifted and
/// what points at it would lie beside their places or out of sight: the target goes back, and the step looks
/// for it anew.
void NewbieGuideBasePanel::OnUpdate() {
  if (holdsTarget() && (!target_ || !place_)) return OnException();
  Vec2 size = Rect::of(node()).size();
  if (std::exchange(screen_, size) != size && holdsTarget()) Clear();
}

/// A change of the scene ends every view. A step that still waits for its tap would wait for ever.
void NewbieGuideBasePanel::OnDestroy() {
  if (root() && holdsTarget()) OnException();
  UINewbieGuideNormalPanel::OnDestroy();
}

// The target

const NewbieGuideBasePanel::Step& NewbieGuideBasePanel::takeStep() { return config = Data().as<Step>(); }

GuideTarget NewbieGuideBasePanel::named(int depth) const {
  return {config->button, depth, {config->param2, config->param3, config->param4}};
}

bool NewbieGuideBasePanel::isUsable(const Node& control) {
  if (control.active()) return true;
  logError("button not show," + config->button);
  OnException();
  return false;
}

void NewbieGuideBasePanel::hold(const Ref<Node>& target) {
  target_ = target;
  place_ = target;
}

void NewbieGuideBasePanel::lift(const Ref<Node>& control) {
  arrangeScreenOf(*control);
  target_ = control;
  place_ = control->parent();
  // As large as the control's old place: one that shrinks under a finger goes by that.
  FocusUIAnchor->setLocalScale(Vec3(scaleOnCanvas(*control->parent()) / scaleOnCanvas(node())));
  lift_ = Lift(control, *FocusUIAnchor);
}

void NewbieGuideBasePanel::putBack() {
  lift_.end();
  place_ = {};
}

// Finger and tip

void NewbieGuideBasePanel::ShowInfo(const Step& step) {
  Finger->node().setActive(true);
  content_.stop();
  content_ = StartTask(SetShowContent(step));
  dim(0.5f);
}

void NewbieGuideBasePanel::dim(float alpha) {
  node().component<Image>()->setColor({0, 0, 0, config && config->showBlack == clearBackdrop ? 0 : alpha});
}

void NewbieGuideBasePanel::HideInfo() {
  content_.stop();
  Finger->node().setActive(false);
  fitText(*Info, SizeFitter::Fit::Preferred, SizeFitter::Fit::Free);
  ShowContentContainer(false);
  dim(0);
}

void NewbieGuideBasePanel::ShowContentContainer(bool flag) {
  if (!flag) InfoContainer->setPosition(HideAnchor->position());
}

Task<> NewbieGuideBasePanel::SetShowContent(Step step) {
  Finger->node().setLocalScale({1, directionOf(step->arrowDir).y > 0 ? -1 : 1, 1});
  SetFingerPos();
  ShowContentContainer(false);
  if (step->showTip.empty()) co_return;

  Info->setText(ToLang(step->showTip));
  Info->rect().setHeight(Info->lineHeight());
  if (Info->preferredWidth() > MAX_WIDTH) {
    Info->rect().setWidth(MAX_WIDTH);
    fitText(*Info, SizeFitter::Fit::Free, SizeFitter::Fit::Preferred);
  }
  co_await nextFrame();  // for the text to find its size
  placeTip(step->arrowDir);
}

/// Beside the finger, as far as the screen has room there.
void NewbieGuideBasePanel::placeTip(int corner) {
  Rect& box = Rect::of(*InfoContainer);
  box.setSize(Info->rect().size() + tipPadding);
  Vec2 scale(InfoContainer->localScale());
  Vec2 half = box.size() * scale / 2.f;
  Vec2 room = glm::max(Rect::of(node()).size() / 2.f - half - screenMargin, Vec2(0));
  Vec2 wanted = Finger->rect().anchoredPosition() + directionOf(corner) * (half + tipOffset);
  if (directionOf(corner).x > 0) wanted.x += handLean * scale.x;  // or the hand lies on the first letters
  if (std::abs(wanted.x) > room.x)
    wanted.y += directionOf(corner).y * handLength * scale.y;  // or it covers the target
  box.setAnchoredPosition(glm::clamp(wanted, -room, room));
}

/// `place` counts from the middle of the screen.
void NewbieGuideBasePanel::pointAt(Vec2 place) { Finger->rect().setAnchoredPosition(place); }

void NewbieGuideBasePanel::pointAtControl() {
  float growth =
      scaleOnCanvas(*target_->parent()) / scaleOnCanvas(node());  // controls are larger on tall screens
  pointAt(Vec2(node().toLocal(target_->position())) + Vec2(config->offsetX, config->offsetY) * growth);
}

void NewbieGuideBasePanel::coverWithClickArea(Node& control) {
  Rect& covered = Rect::of(control);
  Vec2 low = node().toLocal(control.toWorld(Vec3(covered.min(), 0)));
  Vec2 high = node().toLocal(control.toWorld(Vec3(covered.max(), 0)));
  Rect& area = ClickArea->rect();
  area.setSize(glm::abs(high - low));
  ClickArea->node().setLocalPosition(Vec3(glm::min(low, high) + area.size() * area.pivot(), 0));
  ClickArea->node().setActive(true);
  ClickArea->node().moveToFront();
}

// The end of a step

void NewbieGuideBasePanel::complete() {
  Hide();
  Clear();
  OnComplete(0);
}

void NewbieGuideBasePanel::Break() {
  Hide();
  Clear();
}

void NewbieGuideBasePanel::AfterError() {
  Hide();
  Clear();
}

void NewbieGuideBasePanel::Clear() {
  putBack();
  ClickArea->node().setActive(false);
  HideInfo();
  target_ = nullptr;
  config = nullptr;
}

}  // namespace Kiv::UI
