#pragma once
#include "config/Heroes.h"
#include "core/DeployType.h"
#include "features/heroes/shared/SkillCells.h"
#include "features/teams/DeployBindings.h"

namespace Kiv::UI {

/// An attribute with its value, in one of two styles.
class ArmoryHeroAttrItem : public UI::View::UIArmoryHeroAttrItem {
 public:
  std::string AttrName, AttrValue;
  bool IsPrimary = false;

  void icon(int number);  ///< from 1; 0 for none
  void RefreshView() override;

  // For scripts
  void SetBottomActive(bool active) { bottomBg->setActive(active); }
};

/// Attributes and skills of a hero, the data, beside the finger that asked for them.
class DeployHeroPanel : public UI::View::UIDeployHeroPanel {
 public:
  static constexpr float DISTANCE = 60;  // from the finger
  static constexpr int MOST_SKILLS = 5;

  DeployType type{};  ///< whose skills are shown

  void OnInitialize() override;
  void RefreshView() override;
  void OnUpdate() override;
  void ShowPawnInfo(const Value& data);
  void Close() { SetActive(false); }
  void Show() { SetActive(true); }
  void SetPosition(Vec2 pos);  ///< beside a point of the screen
  /// Right of a finger in the left half, else left of it; where there is no room, at the edge.
  Vec2 RecaculatePosition(Vec2 fingerPos) const;
  const List<Ref<DAOSkill>>& GetHeroSkillData(const DAOHero& hero) const;

 private:
  void InitPawnAttribute();
  void showAttributes(const Ref<DAOHero>& hero);
  void showSkills(const DAOHero& hero);
  void OnSkillHoldPressUpdate(const Value& skill);
  void OnSkillHoldPressEnd(CommSkillItem& item);

  List<Ref<ConfigAttrName>> attrs;
  Cells<ArmoryHeroAttrItem> AttrItems;
  Cells<CommSkillItem> skillItems;
};

}  // namespace Kiv::UI
