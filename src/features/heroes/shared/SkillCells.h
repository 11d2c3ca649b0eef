#pragma once
#include "core/DeployType.h"
#include "features/heroes/HeroModel.h"
#include "features/heroes/SkillBindings.h"

// Cells that show one skill.

namespace Kiv::UI {

/// Puts a skill on a slot of a team (type 1) or takes it off (type 2): the hero's id, the skill, the
/// position, the type, the skill's job and the team.
using HeroSkillChange = Action<const std::string&, int, int, int, HeroJob, DeployType>;

/// A skill in the tree of a hero's jobs.
class HeroSkillItem : public UI::View::UIHeroSkillItem {
 public:
  Action<HeroSkillItem&, bool> OnSkillClick;  ///< and whether it is not `IsLocked`
  Action<HeroSkillItem&, Vec3> OnDragEnd;     ///< at a place of the screen
  Ref<ConfigAbilityItem> configAbilityItem;
  HeroJob Job{};
  bool IsEquiped = false;
  bool IsLocked = false;  ///< the hero lacks proficiency for it, whatever its job asks for

  void OnInitialize() override;
  using UIHeroSkillItem::SetData;
  void SetData(const Ref<ConfigAbilityItem>& config, const DAOHero& hero, HeroJob job, bool equiped);
  void SetSelected(bool isSelected) { Selected->node().setActive(isSelected); }
  void SetSkillMaskActive(bool bActive);
  void OnSkillIconClick() { OnSkillClick(*this, !IsLocked); }

 protected:
  void dropped(Vec3 screen) override { OnDragEnd(*this, screen); }
};

/// The name of an attribute that a job teaches, on a ground as wide as it needs.
class HeroSkillAttrItem : public Shows<Ref<ConfigAbilityItem>, UI::View::UIHeroSkillAttrItem> {
 public:
  static constexpr float MIN_WIDTH = 94, WIDTH_OFFSET = 20;
  void RefreshView() override;

  // For scripts
  void SetState(bool active);
};

/// A skill that a hero has equipped, the data, or an empty slot.
class CommSkillItem : public Shows<Ref<DAOSkill>, UI::View::UICommSkillItem> {
 public:
  static constexpr const char* LayoutPath = "UI/Common/CommSkillItem";

  Action<CommSkillItem&> OnTouchClick;
  bool IsOpenLongPress = false;  ///< begin and end of a press are told, too
  Action<CommSkillItem&> OnTouchPressBegin, OnTouchPressEnd;
  Action<CommSkillItem&, float> OnTouchPressUpdate;
  Action<const Value&> OnTouchLongPressSuccess;  ///< gets `param`
  Action<int> OnShowDetail;                      ///< kept for its owner; the cell never calls it
  Value param;

  void OnInitialize() override;
  void RefreshView() override;
  void SetSelect(bool flag) { Selected->node().setActive(flag); }
  void SetLock(bool flag);

  void OnPressClick() { OnTouchClick(*this); }
  void OnPressBegin();
  void OnPressUpdate(float value) { OnTouchPressUpdate(*this, value); }
  void OnPressEnd();
  void OnLongPressSuccess(const Ref<Node>&) { OnTouchLongPressSuccess(param); }
};

/// A slot of a skill set.
class ArmoryEquipSkillItem : public UI::View::UIArmoryEquipSkillItem {
 public:
  Action<ArmoryEquipSkillItem&> OnSkillClick;
  Action<ArmoryEquipSkillItem&, Vec3> OnDragEnd;  ///< at a place of the screen
  int Index = 0;                                  ///< its position, from 1

  void OnInitialize() override;
  void RefreshView() override;
  Ref<DAOSkill> SkillData() const { return skill; }
  void SkillData(const Ref<DAOSkill>& value);
  void SetSelected(bool selected);

  // For scripts
  /// Only a picture, of no skill of the set.
  void SetChangeJobShowSkill(const std::string& icon);

 protected:
  void dropped(Vec3 screen) override { OnDragEnd(*this, screen); }

 private:
  Ref<DAOSkill> skill;
  Ref<ConfigNewSkillData> newSkillData;
};

/// A talent in the tree of a skill. Its data is a ConfigSkillUpgrade.
class HeroSkillUpgradeItem : public UI::View::UIHeroSkillUpgradeItem {
 public:
  Action<const Ref<ConfigSkillUpgrade>&> clickCallBack;

  void OnInitialize() override;
  void SetData(Value row) override;
  void SetItemGrey(bool grey);
  void ShowClickFrame(bool show);
  void OnClick() { clickCallBack(conf); }

 private:
  void showSkillTalent();
  void showAttributeTalent();

  Ref<ConfigSkillUpgrade> conf;
};

}  // namespace Kiv::UI
