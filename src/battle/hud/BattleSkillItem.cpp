#include "battle/hud/BattleSkillItem.h"

#include "config/GameConfigMgr.h"
#include "framework/kits/Pointers.h"
#include "framework/Languages.h"
#include "ui/cells/ItemFace.h"
#include "ui/widgets/ButtonEx.h"

namespace Kiv::Battle3 {

void BattleSkillItem::OnInitialize() {
  auto touch = Icon->node().componentOrAdd<TouchPointer>();
  touch->OnLongPressSuccess = {this, [this] { LongPressHandler(); }};
  touch->OnLongPressEnd = {this, &BattleSkillItem::PressOverHandler};
  touch->OnClick = {this, &BattleSkillItem::ClickHandler};
}

void BattleSkillItem::LongPressHandler() {
  if (skill_) OnSkillLongPress(skill_);
}

void BattleSkillItem::PressOverHandler() {
  if (skill_) OnPressOver(skill_);
}

void BattleSkillItem::ClickHandler() {
  if (skill_ && skill_->isCastType()) OnSkillClick(skill_);
}

void BattleSkillItem::SetSkill(const Ref<AvatarSkill>& skill) {
  setTouchable(true);
  setAlpha(1);
  skill_ = skill;
  SetData(skill);
  if (!skill) return;

  ImgLock->node().setActive(false);
  UI::ShowPicture(Icon, "Icon/" + skill->config()->skill_icon);
  showTag(skill->id);
  bool cast = skill->isCastType();
  if (auto button = Icon->node().component<ButtonEx>()) button->PressScaleEnable(cast);
  ImgMask()->setFillPercent(cast && !skill->Avaiable() ? 1 : 0);
  constexpr int longest = 999;
  TextCD->node().setActive(cast && skill->cd >= 1 && skill->cd <= longest);
  TextCD->setText(std::to_string(skill->cd));
}

void BattleSkillItem::showTag(int skillId) {
  auto look = GameConfigMgr::Instance()->skillButtonDisplay().find(
      [&](const Ref<ConfigSkillButtonDisplay>& row) { return row->id == skillId; });
  std::string tag = look ? ToLang(look->tagText) : "";
  DisplayTag->setText(tag);
  DisplayTag->node().setActive(!tag.empty());
  SkillBg->ChangeClipByIndex(look ? look->frameType : 0);
}

void BattleSkillItem::DrawEmptySkill() {
  setTouchable(false);
  setAlpha(0);
  TextCD->node().setActive(false);
  ImgLock->node().setActive(false);
  DisplayTag->node().setActive(false);
  ImgMask()->setFillPercent(1);
  UI::ShowPicture(Icon, "");
  SkillBg->ChangeClipByIndex(0);
}

void BattleSkillItem::DrawLockedSkill(int skillId) {
  skill_ = nullptr;
  setAlpha(1);
  ImgLock->node().setActive(true);
  TextCD->node().setActive(false);
  DisplayTag->node().setActive(false);
  auto row = GameConfigMgr::Instance()->FindSkillLevel(skillId);
  if (!row) return;
  UI::ShowPicture(Icon, "Icon/" + row->icon);
  ImgMask()->setFillPercent(1);
}

void BattleSkillItem::setAlpha(float alpha) { node().componentOrAdd<Group>()->setAlpha(alpha); }

void BattleSkillItem::setTouchable(bool touchable) {
  Icon->takesHits = touchable;
  Icon->node().component<TouchPointer>()->setEnabled(touchable);
}

}  // namespace Kiv::Battle3
