/*
 * Keeps the HUDs of actors and bosses in line with the fight. The shared base owns one row of
 * icons, some for buffs and some for bare keys, and looks an icon up before it adds, updates or
 * closes it. The actor's HUD fills a single health bar with tick marks, while the boss's HUD
 * splits health into stacked bars and plays tweened changes one after the other from a queue. A
 * boss needs his bar count before his health can be drawn.
 */
#include "battle/hud/Huds.h"

#include "core/GameConstants.h"
#include "ui/cells/ItemFace.h"

namespace UI::Battle {

constexpr float UI_FILLAMOUNT_DUR = Kiv::Game::GameConstants::UI_FILLAMOUNT_DUR;

namespace {

// A max below 1 gives 0 instead of a division by zero, and a value above max counts as a full bar.
float shareOf(int value, int max) { return max < 1 ? 0 : std::min(float(value) / float(max), 1.0f); }

void fill(const Ref<Image>& bar, float share, bool slowly) {
  // A tween still running from an earlier change would go on writing its own amounts over the new
  // one.
  tweensOf(bar).kill();
  if (slowly)
    tween(bar, &Image::fillAmount, &Image::setFillAmount, share, UI_FILLAMOUNT_DUR);
  else
    bar->setFillAmount(share);
}

}  // namespace

// Buffs

/// A wave begins with all buffs shown, also those whose messages are still on their way.
void HudBase::AddBuff(const AvatarBuff& buff) {
  if (iconOfBuff(buff.buffId)) return;
  auto icon = buffIcons_.add(newIcon());
  icon->icon(buff.config()->icon);
  icon->id = buff.buffId;
  icon->cd(buff.lifeTime);
}

void HudBase::UpdateBuff(const AvatarBuff& buff) {
  if (auto icon = iconOfBuff(buff.buffId)) icon->cd(buff.lifeTime);
}

void HudBase::RemoveBuff(const AvatarBuff& buff) {
  if (auto icon = iconOfBuff(buff.buffId)) close(icon);
}

void HudBase::RefreshBuff(const List<Ref<AvatarBuff>>& buffs) {
  // close() takes icons out of buffIcons_, so the loop walks `shown` and not the list that is
  // changing.
  auto shown = buffIcons_;
  for (const Ref<BuffIcon>& icon : shown)
    if (!buffs.any([&](const Ref<AvatarBuff>& buff) { return buff->buffId == icon->id; })) close(icon);
  for (const Ref<AvatarBuff>& buff : buffs) {
    auto row = buff->config();
    // A buff without a config row or with a blank icon name gets no place in the row.
    if (!row || trimmed(row->icon).empty()) continue;
    if (iconOfBuff(buff->buffId))
      UpdateBuff(*buff);
    else
      AddBuff(*buff);
  }
}

void HudBase::AddBuffIcon(int iconId) {
  if (iconOfKey(iconId)) return;
  auto icon = buffIcons_.add(newIcon());
  icon->IconId = iconId;
  // The data does more than carry the key: iconOfBuff() and iconOfKey() tell the two sorts of icon
  // apart by it.
  icon.as<MVCViewBase>()->SetData(iconId);
}

void HudBase::AddBuffIcon(int iconId, int /*layer*/) { AddBuffIcon(iconId); }

void HudBase::RemoveBuffIcon(int iconId) {
  if (auto icon = iconOfKey(iconId)) close(icon);
}

// An icon stands for a buff or for a key, and only those of keys have data.

Ref<BuffIcon> HudBase::iconOfBuff(int buffId) const {
  return buffIcons_.find([&](const Ref<BuffIcon>& icon) {
    // An icon made for a key keeps id 0, so the number alone could match a buff with id 0; the
    // test for data rules that out.
    return icon->id == buffId && icon.as<MVCViewBase>()->Data().none();
  });
}

Ref<BuffIcon> HudBase::iconOfKey(int iconId) const {
  return buffIcons_.find([&](const Ref<BuffIcon>& icon) {
    return icon->IconId == iconId && !icon.as<MVCViewBase>()->Data().none();
  });
}

void HudBase::close(const Ref<BuffIcon>& icon) {
  // The view is fetched before the icon leaves the list, so that CloseView() still has it
  // afterwards.
  auto view = icon.as<MVCViewBase>();
  buffIcons_.remove(icon);
  view->viewManager()->CloseView(view);
}

// Over an actor

void BattleHud::OnInitialize() {
  // SetHpCount() uses hpRuler without a check, so this has to run first.
  hpRuler = HpRulerObject->component<BarRuler>();
  RefreshHpProgress(1, 1, false);
}

void BattleHud::mark(bool isTarget, bool isNone) {
  TargetMark->setActive(isTarget);
  NotTargetMark->setActive(isNone);
}

Ref<BuffIcon> BattleHud::newIcon() {
  return InstantiateViewComponent<BattleBuffIcon>(GetDependency("UI/Battle/BattleBuffIcon"), Buffs);
}

void BattleHud::AddBuffIcon(int iconId, int layer) {
  if (iconId >= 1) HudBase::AddBuffIcon(iconId, layer);
}

void BattleHud::RemoveBuffIcon(int iconId) {
  if (iconId >= 1) HudBase::RemoveBuffIcon(iconId);
}

void BattleHud::RefreshHpProgress(int value, int max, bool tween) { fill(HpBar, shareOf(value, max), tween); }

void BattleHud::RefreshShieldProgress(int value, int max, bool tween) {
  float share = shareOf(value, max);
  // The box appears or vanishes at once with the new share; only the fill takes its time.
  ShieldBox->setActive(share > 0);
  fill(ShieldBar, share, tween);
}

void BattleHud::SetHpCount(int count) {
  hpRuler->SetValue(count);  // its first tick is only copied
  // With a count of 4, children 1 to 3 stand at 0.25, 0.5 and 0.75 of the width. Equal left and
  // right anchors keep each tick at its fraction when the bar changes its width. The loop relies
  // on the ruler having a child for each index below count.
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

void BattleBossHud::mark(bool isTarget, bool isNone) {
  TargetMark->setActive(isTarget);
  NotTargetMark->setActive(isNone);
}

Ref<BuffIcon> BattleBossHud::newIcon() {
  return InstantiateViewComponent<BattleBossBuff>(GetDependency("UI/Battle/BattleBossBuff"), Buffs);
}

void BattleBossHud::SetHpCount(int count) {
  hpCount = count;
  UpdateTierText(count);
}

void BattleBossHud::UpdateTierText(int bars) { HpTier->setText(bars >= 2 ? format("x{0}", bars) : ""); }

void BattleBossHud::RefreshHpProgress(int value, int max, bool tween) {
  // Until SetHpCount() has given a count of at least 1, health changes are ignored.
  if (max < 1 || hpCount < 1) return;
  // With 3 bars and 500 of 1000 health, bars is 1.5, so bar 2 is in front and half full. At
  // exactly 2.0 bar 2 is still in front with ratio 1. At 0 health the lower limit of 1 keeps the
  // last bar in front, with ratio 0. The product is taken in double, so large health values cannot
  // overflow an int.
  double bars = double(std::clamp(value, 0, max)) * hpCount / max;
  int number = std::max(int(std::ceil(bars)), 1);
  RatioNode bar{float(bars - (number - 1)), number};
  if (!tween) {
    // An immediate state replaces whatever is queued or running, and the emptied queue lets the
    // next tweened change start at once.
    updateRatioNodes.clear();
    tweensOf(Ref<Image>(ImgHp1)).kill();
    tweensOf(Ref<Image>(ImgHp2)).kill();
    stack(bar)->setFillAmount(bar.ratio);
    return;
  }
  // This is read before the new state is added; afterwards the queue is never empty, and the first
  // tween would not be started.
  bool waits = isUpdating();
  updateRatioNodes.add(bar);
  if (!waits) ProgressBarUpdate2();
}

/// One state after the other.
void BattleBossHud::ProgressBarUpdate2() {
  if (!isUpdating()) return;
  // The state stays in the queue while it is shown, which is how isUpdating() knows of the running
  // tween. onBarShown() removes it and starts the next one.
  RatioNode bar = updateRatioNodes.first();
  tween(stack(bar), &Image::fillAmount, &Image::setFillAmount, bar.ratio, BAR_TIME)
      .onDone({this, &BattleBossHud::onBarShown});
}

void BattleBossHud::onBarShown() {
  updateRatioNodes.removeAt(0);
  ProgressBarUpdate2();
}

/// Neighbouring bars take turns with the two pictures. Answers the one in front.
Ref<Image> BattleBossHud::stack(const RatioNode& bar) {
  UpdateTierText(bar.hpCount);
  Ref<Image> front = ImgHp1, back = ImgHp2;
  // With 3 bars, bars 3 and 1 use ImgHp1 and bar 2 uses ImgHp2. When bar 3 gives way to bar 2, the
  // picture that stood full behind comes to the front and drains from 1. The last bar has nothing
  // behind it, so the other picture is hidden.
  if ((hpCount - bar.hpCount) % 2 != 0) std::swap(front, back);
  bool hasMore = bar.hpCount >= 2;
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
  // The shield is tweened on the HUD itself, the health on its two pictures, so stopping the one
  // leaves the other running.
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
