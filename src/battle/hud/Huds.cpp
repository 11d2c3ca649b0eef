#include "battle/hud/Huds.h"

#include "core/GameConstants.h"
#include "engine/core/class_tables.h"
#include "ui/cells/ItemFace.h"

ENGINE_CLASS(UI::Battle::BattleHud, (engine::View), ())
ENGINE_CLASS(UI::Battle::BattleBossHud, (engine::View), ())

namespace UI::Battle {

constexpr float UI_FILLAMOUNT_DUR = Kiv::Game::GameConstants::UI_FILLAMOUNT_DUR;

namespace {

float shareOf(int value, int max) { return max < 1 ? 0 : std::min(float(value) / float(max), 1.0f); }

}  // namespace

// Over an actor

void BattleHud::OnInitialize() { RefreshHpProgress(1, 1, false); }

void BattleHud::RefreshHpProgress(int value, int max, bool tween) {
  Ref<Image> bar = HpBar;
  tweensOf(bar).kill();
  float share = shareOf(value, max);
  if (tween)
    engine::tween(bar, &Image::fillAmount, &Image::setFillAmount, share, UI_FILLAMOUNT_DUR);
  else
    bar->setFillAmount(share);
}

void BattleHud::RefreshShieldProgress(int value, int max, bool tween) {
  Ref<Image> bar = ShieldBar;
  tweensOf(bar).kill();
  float share = shareOf(value, max);
  ShieldBox->setActive(share > 0);
  if (tween)
    engine::tween(bar, &Image::fillAmount, &Image::setFillAmount, share, UI_FILLAMOUNT_DUR);
  else
    bar->setFillAmount(share);
}

void BattleHud::SetHpCount(int count) {
  auto ruler = HpRulerObject->component<BarRuler>();
  ruler->SetValue(count);  // its first tick is only copied
  for (int i = 1; i < count; ++i) {
    Rect& tick = Rect::of(*HpRulerObject->child(i));
    float place = float(i) / float(count);
    tick.setAnchors({place, 0, place, 1});
    tick.setAnchoredPosition(Vec2(0));
  }
}

void BattleHud::SetHpType(int index) { HpBar->node().component<UIImageClip>()->ChangeClipByIndex(index); }

void BattleHud::SetElement(int index) {
  if (index >= 0) Element->ChangeClipByIndex(index);
  EleBg->setActive(index >= 0);
}

void BattleHud::ShowEffectIcon(const std::string& id) {
  IconEffect->node().setActive(true);
  Kiv::UI::ShowPicture(IconEffect, "Icon/" + id);
}

// Of a boss

void BattleBossHud::OnInitialize() {
  ImgShine->node().setActive(false);
  ShieldBox->setActive(false);
}

void BattleBossHud::SetHpCount(int count) {
  hpCount_ = count;
  UpdateTierText(count);
}

void BattleBossHud::UpdateTierText(int bars) { HpTier->setText(bars >= 2 ? format("x{0}", bars) : ""); }

void BattleBossHud::RefreshHpProgress(int value, int max, bool tween) {
  if (max < 1 || hpCount_ < 1) return;
  double bars = double(std::clamp(value, 0, max)) * hpCount_ / max;
  int number = std::max(int(std::ceil(bars)), 1);
  Bar bar{number, float(bars - (number - 1))};
  if (!tween) {
    updates_.clear();
    tweensOf(Ref<Image>(ImgHp1)).kill();
    tweensOf(Ref<Image>(ImgHp2)).kill();
    stack(bar)->setFillAmount(bar.ratio);
    return;
  }
  updates_.push_back(bar);
  if (updates_.size() == 1) showNext();
}

void BattleBossHud::showNext() {
  if (updates_.empty()) return;
  Bar bar = updates_.front();
  engine::tween(stack(bar), &Image::fillAmount, &Image::setFillAmount, bar.ratio, BAR_TIME)
      .onDone({this, [this] {
                 updates_.pop_front();
                 showNext();
               }});
}

/// Neighbouring bars take turns with the two pictures. Answers the one in front.
Ref<Image> BattleBossHud::stack(const Bar& bar) {
  UpdateTierText(bar.number);
  Ref<Image> front = ImgHp1, back = ImgHp2;
  if ((hpCount_ - bar.number) % 2 != 0) std::swap(front, back);
  bool hasMore = bar.number >= 2;
  back->setFillAmount(hasMore ? 1 : 0);
  back->node().setActive(hasMore);
  back->node().moveToBack();
  front->node().setActive(true);
  return front;
}

void BattleBossHud::RefreshShieldProgress(int value, int max, bool tween) {
  float share = shareOf(value, max);
  ShieldBox->setActive(share > 0);
  Rect& box = Rect::of(*ShieldBox);
  tweensOf(this).kill();
  if (tween)
    engine::tween(
        this, ratio(ShieldBar->rect().width(), box.width()), share, UI_FILLAMOUNT_DUR,
        [this](float now) { showShield(now); });
  else
    showShield(share);
}

void BattleBossHud::showShield(float ratio) {
  ShieldBar->rect().setWidth(Rect::of(*ShieldBox).width() * ratio);
}

}  // namespace UI::Battle
