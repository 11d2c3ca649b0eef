#pragma once
#include "features/heroes/HeroStrip.h"
#include "features/heroes/skills/HeroSkillInfoPanel.h"
#include "features/heroes/skills/HeroSkillTreePanel.h"

namespace Kiv::UI {

/// Where players equip their heroes with skills. It begins with the hero that it is given. Every change goes
/// to whoever opened it, and he calls `ReSelectCurrHeroCall` when the server has taken it.
class HeroSkillShowPanel : public Shows<Ref<DAOHero>, UI::View::UIHeroSkillShowPanel> {
 public:
  /// The team whose skill set is changed; to be set before it opens.
  static inline DeployType deployType = DeployType::PVE_POS;

  HeroSkillChange OnChangeHeroSkill;
  Action<const std::string&> OnShowPopup = tellPlayer;  ///< for scripts

  void OnInitialize() override;
  void RefreshView() override;
  void OnShown() override;
  void OnClose() override;
  void OnCloseBtnClick() { viewManager()->CloseView(*this); }

  void SelectHeroCall(int index);
  void ReSelectCurrHeroCall() { SelectHeroCall(currSelectHeroIndex); }
  /// After a talent was bought.
  void ResetSkillInfoPanel();
  /// The player has more or less coins than before.
  void RefreshPrice();
  /// Selects the slot of an equipped skill, while the info panel is open.
  void OnSelectEquipSkill(int id);
  bool CheckSkillEquiped(int skill) const;
  static Ref<DAOSkill> GetSkillByPos(const List<Ref<DAOSkill>>& skills, int position);

 private:
  static constexpr int firstFree = 1;  // the first slot is that of the attack

  Ref<DAOHero> selectedHero() const;
  List<Ref<DAOSkill>> heroSkillData() const;
  void UpdateEquipSkillItem();
  void ShowAttr(const Ref<DAOHero>& heroData);

  void OnSkillItemClick(HeroSkillItem& item, bool bLock);
  void OnSkillItemClick(ArmoryEquipSkillItem& item);
  void ShowSkillInfoPanel(int skillId, bool bShowEquip, HeroJob selectJob, bool bEquipEnable);
  void OnSkillInfoPanelClose();
  void OnSkillInfoPanelEquip(const Ref<ConfSkillLevel>& config);
  void SetEquipSkillSelected(int index);

  void OnItemDragEnd(HeroSkillItem& item, Vec3 pos);
  void OnItemDragEnd(ArmoryEquipSkillItem& item, Vec3 pos);
  int ItemDragInEquipJudge(Vec3 pos) const;
  void SkillAssemblingMutex(
      const std::string& heroId, int skillId, int position, int type, HeroJob job, DeployType posType);
  HeroJob jobOf(int skillId) const;

  HeroStrip heroes_;
  int currSelectHeroIndex = 0;
  List<Ref<ArmoryEquipSkillItem>> armoryEquipItems;
  int currOpt = firstFree;  // the slot that the info panel fills
  Ref<HeroSkillTreePanel> skillTreePanel;
  Ref<HeroSkillInfoPanel> skillInfoPanel;
};

}  // namespace Kiv::UI
