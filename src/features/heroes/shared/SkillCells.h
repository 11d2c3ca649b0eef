#pragma once
#include "core/DeployType.h"
#include "features/heroes/HeroModel.h"
#include "features/heroes/SkillBindings.h"

namespace Kiv::UI {

/// Puts a skill on a place of a team (type 1) or takes it off (type 2): the hero's id, the skill, the place,
/// the type, the skill's job and the team.
using HeroSkillChange = Action<const std::string&, int, int, int, HeroJob, DeployType>;

/// Lets a skill's picture be dragged: a copy follows the finger, and the owner hears where it is let go.
class ArmorySkillDrag
    : public Component,
      public Handles<Pointer::BeginDrag, Pointer::Drag, Pointer::EndDrag> {
 public:
  bool AllowDrag = false;
  Action<Vec2> OnDragEnd;  ///< a screen position

  bool wantsPointer(const PointerEvent& event) const override;
  void onPointer(const PointerEvent& event) override;

 protected:
  void onDisable() override { drop(); }

 private:
  void drop();
  Ref<Node> copy_;
};

/// A skill in the tree of a hero's jobs.
class HeroSkillItem : public UI::View::UIHeroSkillItem {
 public:
  Action<HeroSkillItem&, bool> OnSkillClick;  ///< and whether the hero has practised enough for it
  Action<HeroSkillItem&, Vec2> OnDragEnd;

  void OnInitialize() override;
  void Show(const Ref<ConfigAbilityItem>& item, const DAOHero& hero, HeroJob job, bool isEquiped);
  void SetSelected(bool selected) { Selected->node().setActive(selected); }

  int SkillId() const { return item_->abilityVal1; }
  HeroJob Job() const { return job_; }
  bool IsLocked() const { return isLocked_; }

 private:
  Ref<ConfigAbilityItem> item_;
  HeroJob job_{};
  bool isLocked_ = false;
  Ref<ArmorySkillDrag> drags_[2];
};

/// The name of an attribute that a job teaches, on a ground as wide as it needs. Its data is the ability.
class HeroSkillAttrItem : public UI::View::UIHeroSkillAttrItem {
 public:
  static constexpr float MIN_WIDTH = 94, WIDTH_OFFSET = 20;
  void RefreshView() override;
  void SetState(bool isActive);
};

/// A skill that a hero carries, the data, or an empty place.
class CommSkillItem : public UI::View::UICommSkillItem {
 public:
  static constexpr const char* LayoutPath = "UI/Common/CommSkillItem";

  Action<CommSkillItem&> OnTouchClick;
  bool IsOpenLongPress = false;  ///< a long press is told, too
  Action<CommSkillItem&> OnTouchPressBegin, OnTouchPressEnd;
  Action<CommSkillItem&, float> OnTouchPressUpdate;
  Action<const Value&> OnTouchLongPressSuccess;  ///< gets `param`
  Value param;

  void OnInitialize() override;
  void RefreshView() override;
  void SetSelect(bool selected) { Selected->node().setActive(selected); }
  void SetLock(bool locked);
};

/// A place of a team's skill set.
class ArmoryEquipSkillItem : public UI::View::UIArmoryEquipSkillItem {
 public:
  Action<ArmoryEquipSkillItem&> OnSkillClick;
  Action<ArmoryEquipSkillItem&, Vec2> OnDragEnd;
  int Index = 0;

  void OnInitialize() override;
  void RefreshView() override;
  Ref<DAOSkill> SkillData() const { return skill_; }
  void SkillData(const Ref<DAOSkill>& skill);
  void AllowDrag(bool allow);
  void SetSelected(bool selected);

 private:
  Ref<DAOSkill> skill_;
  Ref<ConfigNewSkillData> row_;
  Ref<ArmorySkillDrag> drags_[2];
};

/// A node in the talent tree of a skill.
class HeroSkillUpgradeItem : public UI::View::UIHeroSkillUpgradeItem {
 public:
  Action<const Ref<ConfigSkillUpgrade>&> clickCallBack;

  void OnInitialize() override;
  void Show(const Ref<ConfigSkillUpgrade>& row);
  void SetItemGrey(bool grey);
  void ShowClickFrame(bool show);

 private:
  Ref<ConfigSkillUpgrade> conf_;
  Ref<ConfigNewSkillData> skill_;  // of a node that is a skill
};

}  // namespace Kiv::UI
