#pragma once
#include "battle/actors/AvatarInfo.h"
#include "battle/hud/BattleBindings.h"
#include "ui/widgets/UICircleImage.h"

namespace Kiv::Battle3 {

/// The button of a skill: a tap chooses it, a long press explains it.
class BattleSkillItem : public UI::View::UIBattleSkillItem {
 public:
  Action<const Ref<AvatarSkill>&> OnSkillLongPress;
  Action<const Ref<AvatarSkill>&> OnPressOver;   ///< after every press
  Action<const Ref<AvatarSkill>&> OnSkillClick;  ///< only of skills that are cast

  const Ref<AvatarSkill>& skill() const { return skill_; }
  Ref<UICircleImage> ImgMask() const { return ImgCD->component<UICircleImage>(); }

  void OnInitialize() override;
  void SetSkill(const Ref<AvatarSkill>& skill);
  void DrawEmptySkill();

  // For scripts
  /// A skill that the hero does not have yet.
  void DrawLockedSkill(int skillId);

 private:
  void LongPressHandler();
  void PressOverHandler();
  void ClickHandler();
  void setTouchable(bool touchable);
  void setAlpha(float alpha);
  void showTag(int skillId);

  Ref<AvatarSkill> skill_;
};

}  // namespace Kiv::Battle3
