#pragma once
#include "features/heroes/shared/HeroCards.h"
#include "features/heroes/skills/HeroSkillInfoPanel.h"
#include "features/heroes/skills/HeroSkillTreePanel.h"

namespace Kiv::UI {

/// Where players choose the skills that their heroes carry. Its data is the hero to begin with. Every change
/// goes to whoever opened it, and he calls `ReSelectCurrHeroCall` when the server has taken it.
class HeroSkillShowPanel : public UI::View::UIHeroSkillShowPanel {
 public:
  /// The team whose skills are changed; to be set before it opens.
  static inline DeployType deployType = DeployType::PVE_POS;

  HeroSkillChange OnChangeHeroSkill;

  void OnInitialize() override;
  void RefreshView() override;
  void OnShown() override;
  void OnClose() override;
  void SelectHeroCall(int index);
  void ReSelectCurrHeroCall() { SelectHeroCall(heroIndex_); }
  /// After a talent was bought.
  void ResetSkillInfoPanel();
  /// Marks the place of a skill that the hero carries, while one is being looked at.
  void OnSelectEquipSkill(int skillId);
  bool CheckSkillEquiped(int skillId) const;

 private:
  static constexpr int firstFree = 1;  // the first place is that of the attack

  Ref<DAOHero> hero() const;
  const List<Ref<DAOSkill>>& skills() const;
  void showHeroIcons();
  void showHead(const DAOHero& hero);
  void showSlots();
  void showAttributes(const Ref<DAOHero>& hero);
  void openInfo(HeroSkillItem& item, bool isOpen);
  void selectSlot(int slot);
  int slotAt(Vec2 screen) const;
  void droppedFromTree(HeroSkillItem& item, Vec2 place);
  void droppedFromSlot(ArmoryEquipSkillItem& item, Vec2 place);
  void put(int skillId, int slot);
  void takeOff(const DAOSkill& skill);
  void change(int skillId, int position, int type);

  int heroIndex_ = -1;
  int slot_ = firstFree;  // which the info panel fills
  List<Ref<HeroIconItem>> icons_;
  List<Ref<ArmoryEquipSkillItem>> slots_;
  Ref<HeroSkillTreePanel> tree_;
  Ref<HeroSkillInfoPanel> info_;
};

}  // namespace Kiv::UI
