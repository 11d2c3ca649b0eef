#pragma once
#include "features/heroes/HeroPanel.h"

namespace Kiv::UI {
class CreateHeroPanel;
class HeroJobChoiceSubTypePanel;
}  // namespace Kiv::UI

namespace Kiv::Controllers {

/// Opens the hero screens and carries what players wish there to the models.
class HeroController : public MVCController {
 protected:
  void OnRegister() override;

 private:
  void ShowHeroPanel(NotifyArg& arg);
  void ShowHeroJobChoicePanel(NotifyArg& arg);
  void ShowHeroJobChoiceSubTypePanel(const Ref<DAOHero>& hero);
  void OnJobSubTypePanelShown(HeroJobChoiceSubTypePanel& panel);
  void OnCreateHeroPanelShown(CreateHeroPanel& panel);  ///< for scripts
  void ShowHeroSkillPanel(NotifyArg& arg);
  void ShowAddExpPanel();
  void ShowChangeHeroName(const std::string& name);
  void C2SChangeHeroName(const std::string& name);

  void dress(const Ref<DAOEquipment>& piece, bool putOn);
  void EquipLock(const Ref<DAOEquipment>& piece, bool lock);
  void OnChangeHeroSkill(
      const std::string& heroId, int skillId, int position, int type, HeroJob job, DeployType team);
  void OnSkillTalentEnhance(NotifyArg& arg);
  void C2SUseExpItems(const List<int>& items, const List<int>& counts);
  void OnUseExpItemsSuccess();
  void OnHeroDataChange();
  void OnEquipDataChange();

  Ref<HeroPanel> mainPanel() const { return viewManager->FindView<HeroPanel>(); }

  Ref<HeroModel> heroModel;
};

}  // namespace Kiv::Controllers
