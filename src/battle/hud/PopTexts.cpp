/*
 * Shows the short texts that rise from or hang over an actor: flying numbers and speech bubbles. A
 * number picks its label, zooms, rises and fades by tweens, while each update puts it back over
 * its starting point in the scene; when the rise ends, the listeners are told. A bubble is started
 * with a line, then each update checks the speaker, moves the bubble to his head and counts the
 * time until it switches itself off.
 */
#include "battle/hud/PopTexts.h"

#include <cmath>

#include "battle/actors/AvatarView.h"
#include "framework/Languages.h"
#include "ui/widgets/Anchors.h"

namespace UI::Battle {

// Numbers

void BattlePopText::Show(
    const std::string& text, bool isHurt, Action<> complete, float /*duration*/, float /*delay*/,
    bool isCrit) {
  complete_ = std::move(complete);
  auto label = write(text, isHurt, isCrit);
  // The fade of an earlier flight leaves its label at alpha 0.
  label->setAlpha(1);

  auto place = root();
  place->setLocalScale({0.5f, 0.5f, 1});
  Sequence zoom;
  zoom.append(scaleTo(place, Vec3(1 + randomFloat() * offsetScaleRange), zoomInT).ease(easeZoomIn))
      .append(scaleTo(place, Vec3(1), zoomOutT).ease(easeZoomOut));
  // This place serves as long as there is no `start` or it cannot be projected onto the canvas.
  place_ = Rect::of(node()).anchoredPosition();
  risen_ = 0;
  EnableUpdateHook();
  // Placing it now keeps the number from standing at its old spot until the next update.
  OnUpdate();
  tween(this, &BattlePopText::risen_, offsetY, moveT)
      .ease(easeMove)
      .delay(zoomInT)
      .onDone({this, &BattlePopText::end});
  constexpr float fadeTime = 0.2f;
  // By default the rise runs from 0.15 to 0.95 seconds and the fade from 0.6 to 0.8, so the label
  // is already invisible when end() is called.
  tween(label, &Graphic::alpha, &Graphic::setAlpha, 0, fadeTime).delay(moveT - fadeTime);
}

void BattlePopText::OnUpdate() {
  Rect& rect = Rect::of(node());
  if (auto now = start ? PlaceOnCanvas(*start, &rect.canvas()->root()) : Opt<Vec2>()) place_ = *now;
  // The rise is added to place_ only here and never stored in it, or it would pile up from update
  // to update.
  rect.setAnchoredPosition(place_ + Vec2(0, risen_));
}

Ref<Text> BattlePopText::write(const std::string& text, bool isHurt, bool isCrit) {
  Ref<Text> label = HealText;
  // A miss is tested first, so it gets the normal label whatever isHurt and isCrit say.
  if (text == MISS) {
    label = NormalText;
    label->setText("m");  // for which its font has a word
    return label;
  }
  if (isHurt) {
    IconCrit->node().setActive(isCrit);
    label = isCrit ? CritText : NormalText;
  }
  label->setText(text);
  return label;
}

void BattlePopText::end() {
  auto shown = Ref(this);  // whoever listens closes it
  complete_();
  OnShowEnd(*this);
  // If a listener has destroyed this view, its labels must not be touched any more.
  if (!shown) return;
  for (auto* label : {&LabelText, &HealText, &NormalText, &CritText}) (*label)->setText("");
}

// Words

void BattleBubbleTalkPanel::OnInitialize() {
  SetActive(false);
  EnableUpdateHook();
}

void BattleBubbleTalkPanel::On(int actorId, const std::string& msg) {
  offing_ = false;
  time_ = 0;
  avatarId = actorId;
  auto actor = mvc->Find<Kiv::Battle3::BattleModel>()->FindAvatarInfo(actorId);
  auto view = actor ? actor->avatarView.lock() : nullptr;
  // Without an actor, a view or a head bone the anchor is null. The OnUpdate() below then calls
  // Off(), so onShownDone can fire before On() returns.
  anchor_ = view ? view->GetBoneTransform(Kiv::Battle3::EffectLocation::Head) : nullptr;
  Text->setText(Kiv::Game::ToLang(msg));
  constexpr float margin = 50;
  ImgBubble->rect().setWidth(Text->preferredWidth() + margin);
  SetActive(true);
  OnUpdate();
}

void BattleBubbleTalkPanel::OnUpdate() {
  // After Off() this returns early, so onShownDone is not called again for the same line.
  if (offing_) return;
  if (!anchor_) return Off();  // his model is gone
  time_ += clock().delta;
  // A speaker out of sight only makes the bubble transparent; its time runs on.
  node().componentOrAdd<Group>()->setAlpha(isSpeakerSeen() ? 1 : 0);
  follow();
  if (time_ > DURATION) Off();
}

/// In a cut-scene he may stand beside the picture, and the camera of a skill draws over that of the scene.
bool BattleBubbleTalkPanel::isSpeakerSeen() const {
  auto scene = mainCamera();
  if (!scene) return false;
  for (const Camera* other : Camera::all())
    if (other->running() && !other->target && other->clear == Camera::Clear::Color &&
        other->order > scene->order)
      return false;
  Vec3 head = scene->toScreen(anchor_->position());
  Vec2 size = scene->pixelSize();
  // A point behind the camera can still project to a spot inside the picture, hence the test of z.
  return head.z > 0 && head.x > 0 && head.x < size.x && head.y > 0 && head.y < size.y;
}

void BattleBubbleTalkPanel::follow() {
  Rect& rect = Rect::of(node());
  auto place = rect.canvas() ? PlaceOnCanvas(anchor_->position(), &rect.canvas()->root()) : Opt<Vec2>();
  if (!place) return;
  auto actor = mvc->Find<Kiv::Battle3::BattleModel>()->FindAvatarInfo(avatarId);
  bool hasBuffs = actor && actor->buffs.any([](const auto& buff) {
    auto row = buff->config();
    return row && !row->icon.empty();
  });
  Rect& box = ImgBubble->rect();
  Vec2 reach = (box.anchoredPosition() + box.size() / 2.f + rect.size()) * Vec2(node().localScale());
  // On a canvas 720 high with a reach of 60, room.y is 300 and, less the top row, highest.y is
  // 210. The limits never fall below 0, so the clamp further down keeps its lower bound under its
  // upper one.
  Vec2 room = glm::max(rect.canvas()->root().size() / 2.f - reach, Vec2(0));  // all of it stays on the screen
  constexpr float topRow = 90;                                                // wave, stars and buttons
  Vec2 highest(room.x, std::max(room.y - topRow, 0.f));
  Vec2 wanted = *place + (hasBuffs ? OFFSET_HAS_BUFF : OFFSET_NO_BUFF);
  bool isBeside = wanted.y > highest.y;  // where else it would cover his face
  constexpr float halfAHead = 45;
  // The bubble moves sideways towards the middle of the screen: with a reach.x of 150, a wanted.x
  // of 300 becomes 105 and -300 becomes -105.
  if (isBeside) wanted.x -= std::copysign(reach.x + halfAHead, wanted.x);
  Vec2 spot = glm::clamp(wanted, -room, highest);
  rect.setAnchoredPosition(spot);
  // The head is passed relative to the bubble's own spot and with the scale divided out, as
  // pointAt() works in unscaled units.
  pointAt((*place - spot) / Vec2(node().localScale()), isBeside);
}

/// The tail stands on the side of the bubble that looks at his head, clear of the round corners.
void BattleBubbleTalkPanel::pointAt(Vec2 head, bool isBeside) {
  constexpr float sunk = 4, corner = 20;
  Rect& box = ImgBubble->rect();
  // For a box of 200 by 80 the tail may go 96 sideways and 20 up or down when the bubble is beside
  // the head, otherwise 80 and 36. So it can reach the edge that faces the head but stays 20 short
  // of the corners.
  Vec2 reach = box.size() / 2.f - (isBeside ? Vec2(sunk, corner) : Vec2(corner, sunk));
  Vec2 middle = box.anchoredPosition();
  ImgAnchor->rect().setAnchoredPosition(glm::clamp(head, middle - reach, middle + reach));
}

void BattleBubbleTalkPanel::Off() {
  offing_ = true;
  SetActive(false);
  onShownDone(*this);
}

}  // namespace UI::Battle
