/*
 * Declares the controller between notifications, hero panels and models. Its methods form chains:
 * a Show method opens a panel, an OnShown counterpart binds the panel's actions to request
 * methods, and a Success method refreshes the open panels when a request went through. Panels are
 * held weakly or looked up when needed, so the controller keeps none of them alive.
 */
#pragma once
#include "features/heroes/HeroPanel.h"
#include "framework/mvc/MVCComponents.h"

namespace Kiv::UI {
// Used below only as reference parameters, so declarations suffice; the .cpp includes the full
// headers.
class CreateHeroPanel;
class HeroExpPanel;
class HeroJobChoicePanel;
class HeroJobChoiceSubTypePanel;
class SettingRenamePopUp;
}  // namespace Kiv::UI

namespace Kiv::Controllers {

/// Opens the hero screens and carries what players wish there to the models.
class HeroController : public MVCController {
 protected:
  void OnRegister() override;

 private:
  void ShowHeroListPanel(NotifyArg& arg);
  void OnHeroDataChange(NotifyArg& arg);
  void ShowHeroPanel(NotifyArg& arg);
  void OnMainShown(HeroPanel& panel);
  /// The open one that started last, or none.
  Ref<HeroPanel> mainPanel() const;
  // The model's hero for the one in mainPanel; null when there is none.
  Ref<DAOHero> shownHero() const;

  // Equipment
  void OnEquipUp(const std::string& equipmentId, EquipSlotEnum slot) { OnEquipSetup(equipmentId, slot); }
  void OnEquipSetup(const std::string& equipmentId, EquipSlotEnum slot);
  void OnEquipUnsetup(const std::string& equipmentId, EquipSlotEnum slot);
  DressType FindDressTypeById(const DAOHero& hero, const std::string& id) const;
  // Puts an id into one slot of one outfit and sends that outfit whole; an empty id clears the
  // slot.
  void changeOutfit(const DAOHero& hero, DressType dressType, EquipSlotEnum slot, const std::string& id);
  void OnEquipChangeSuccess();
  void EquipLock(const Ref<DAOEquipment>& equipment, bool lock);
  void OnEquipLockSuccess(bool lock);
  void OnEquipDataChange(NotifyArg& arg);
  void OnPiecesChange();

  // Skills
  void ShowHeroSkillPanel(NotifyArg& arg);
  void OnSkillPanelShown(HeroSkillShowPanel& panel);
  void OnChangeHeroSkill(
      const std::string& heroId, int skillId, int position, int type, HeroJob job, DeployType deployType);
  void OnChangeHeroSkillSuccess();
  void OnCoinChange();
  void OnSkillTalentEnhance(NotifyArg& arg);
  void OnSkillTalentEnhanceSuccess();

  // Experience and name
  void ShowAddExpPanel();
  void OnExpPanelShown(HeroExpPanel& panel);
  // The lists run in parallel: counts[i] belongs to ids[i].
  void C2SUseExpItems(const List<int>& ids, const List<int>& counts);
  void OnUseExpItemsSuccess();
  // Success is left to OnUseExpItemsSuccess; other ends set the preview back.
  void onUseExpItemsEnded(Models::RequestEnd end);
  void ShowChangeHeroName(const std::string& name);
  void OnRenamePopUpShown(SettingRenamePopUp& popup);
  void C2SChangeHeroName(const std::string& name);
  void OnChangeHeroNameSuccess();

  // Jobs
  void ShowHeroJobChoicePanel(NotifyArg& arg);
  void OnJobChoicePanelShown(HeroJobChoicePanel& panel);
  void ShowHeroJobChoiceSubTypePanel(NotifyArg& arg);
  void showJobsOf(const Ref<DAOHero>& hero);
  // Takes the hero by value, as a coroutine can outlive the call that started it.
  Task<> ShowHeroJobChoiceSubTypePanelCo(Ref<DAOHero> hero);
  void OnJobSubTypePanelShown(HeroJobChoiceSubTypePanel& panel);
  void OnChangeJobSuccess();

  // For scripts to call or replace
  void OnCreateHeroPanelShown(CreateHeroPanel& panel);
  // Must exist as long as OnRegister binds REFRESH_PANEL to it.
  void OnRefreshPanel(NotifyArg&) {}
  void UpdateCasteRedDot() {}

  Ref<HeroModel> heroModel;
  List<Weak<HeroPanel>> panels_;  // a jump may open one above another
};

}  // namespace Kiv::Controllers
