#pragma once
#include "features/equipment/shared/EquipInfoCards.h"
#include "features/heroes/HeroEquipPanel.h"
#include "features/heroes/HeroModelPanel.h"
#include "features/heroes/shared/AttributeViews.h"
#include "features/heroes/shared/HeroCards.h"
#include "features/heroes/shared/IEquipPanel.h"

namespace Kiv::UI {

/// The central screen of a hero: his model, his attributes, his skills and what he wears. Its data may be a
/// jump point: level2 is the hero's place, level3 below 0 the attribute tab, 0 equipment, 1 dresses, and name
/// a piece to select.
class HeroPanel : public UI::View::UIHeroPanel {
 public:
  enum class TabType { None = -1, Attribute, Equipment, Fashion };
  enum class PopupType { None, HeroAttr = 2, EquipInfo };

  // Wishes of the player, for the controller
  Action<const Ref<DAOEquipment>&> OnEquipSetup, OnEquipUnsetup;
  Action<const Ref<DAOEquipment>&, bool> OnEquipLock;
  HeroSkillChange OnChangeHeroSkill;
  Action<const std::string&> OnChangeHeroName;
  Action<> OnShowAddExpPanel, OnRefreshRedDot;

  /// A copy of whom the panel shows, as he was at the last change.
  Ref<DAOHero> ShowHero() const { return showHero_; }
  TabType TabIndex() const { return tab_; }

  void OnInitialize() override;
  void RefreshView() override;
  void OnClose() override;
  void OnCloseView();

  // The server's answers
  void EquipSetupRespHandle(bool showChangeEffect);
  void EquipLockRespHandle(bool isLock);
  /// Reads the hero anew, after any other change.
  void ReadHero();
  void PlayAttrChangeEffect(const Ref<DAOHero>& newHero, const Ref<DAOHero>& oldHero);

  void OpenSkillPanel(int skillId = 0);
  void OnDetailShow();

  // For the equipment screens
  void ShowEquipInfo(const Ref<DAOEquipment>& piece);
  void CloseEquipInfo();
  void RestoreEquip() { model_->RestoreEquip(); }
  void ChangeHeroModelEquip(const Ref<DAOEquipment>& piece, const Ref<ConfigEquipment>& next = {});
  void RereshHeroModelEquipRise(FuncPanelType screen) { model_->RereshEquipRise(screen); }
  void PlayUpgradeEffect() { model_->PlayUpgradeEffect(); }

 private:
  void HeroChange(const Ref<DAOHero>& hero);
  Ref<DAOHero> liveHero() const;
  void OnTabChange(int index);
  void chooseTab(int index);
  void fashionChanged();
  void openAttrPanel();
  void openEquipPanel();
  void showTab();
  void equipListReady(HeroEquipPanel& view);
  void slotTapped(HeroEquipSlot& slot);
  void cancelSlotSelect();
  Ref<DAOEquipment> wornInPlaceOf(const Ref<DAOEquipment>& piece);
  void fillEquipInfo(HeroEquipInfoPanel& card, const Ref<DAOEquipment>& piece);
  void toCrafting(const Ref<DAOEquipment>& piece, EquipPanelTabType tab);
  void openPopup(PopupType type);
  void ClosePopup();

  Ref<HeroModelPanel> model_;
  Ref<HeroSimpleInfoView> summary_;
  Ref<HeroAttrChangeEffect> changeEffect_;
  Ref<ToggleMgr> tabs_;
  Ref<ViewRequest<HeroAttributePanel>> attrRequest_;
  Ref<ViewRequest<HeroEquipPanel>> equipRequest_;
  Ref<HeroAttributePanel> attrPanel_;
  Ref<HeroEquipPanel> equipPanel_;
  Ref<HeroEquipSlot> tappedSlot_;
  Ref<DAOHero> showHero_;
  TabType tab_ = TabType::None;
  PopupType popup_ = PopupType::None;
  std::string wantedPiece_;  // to be selected when the list opens
};

}  // namespace Kiv::UI
