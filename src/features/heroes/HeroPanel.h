#pragma once
#include "features/equipment/shared/EquipInfoCards.h"
#include "features/heroes/HeroAttributePanel.h"
#include "features/heroes/HeroModelPanel.h"
#include "features/heroes/shared/AttributeViews.h"
#include "features/heroes/shared/HeroCards.h"
#include "features/heroes/shared/HeroEquipPanel.h"

namespace Kiv::UI {

class HeroSkillShowPanel;

/// The central screen of a hero: his model, his attributes, his skills and what he wears. Its data may be a
/// jump point: level2 is the hero's position, level3 below 0 the attribute tab, 0 equipment, 1 fashion, and
/// name a piece to select.
class HeroPanel : public Shows<Ref<ConfigJumpPoint>, UI::View::UIHeroPanel> {
 public:
  enum class TabType { None = -1, Attribute, Equipment, Fashion, Skill };
  enum class PopupType { None, Talent, HeroAttr, EquipInfo };

  // Wishes of the player, for the controller
  Action<const std::string&, EquipSlotEnum> OnEquipSetup, OnEquipUnsetup;  ///< with the piece's id
  Action<const Ref<DAOEquipment>&, bool> OnEquipLock;
  HeroSkillChange OnChangeHeroSkill;
  Action<const std::string&> OnChangeHeroName;
  Action<const std::string&> OnShowPopup = tellPlayer;
  Action<> OnShowAddExpPanel, OnRefreshRedDot;

  /// A copy of whom the panel shows, as he was at the last change.
  Ref<DAOHero> ShowHero() const { return showHero; }
  TabType TabIndex() const { return tabIndex_; }

  void OnInitialize() override;
  void RefreshView() override;
  void OnClose() override;
  void OnCloseView();

  // The server's answers
  void EquipSetupRespHandle(bool showChangeEffect);
  void EquipLockRespHandle(bool isLock);
  void SkillSetupRespHandle();
  void RenewPieces();
  void ChangeHeroNameRespHandle();  ///< also after experience items
  void PlayAttrChangeEffect(const Ref<DAOHero>& newHero, const Ref<DAOHero>& oldHero);

  void ShowAttributePanel();
  void OnSkillSelect(int skillId);
  void OpenSkillPanel();
  void OnDetailShow();

  // For the equipment screens
  void ShowEquipPanel(HeroEquipSlot& slot);
  void ShowEquipInfo(const Ref<DAOEquipment>& equipment, EquipSlotEnum slot = EquipSlotEnum::NONE);
  void CloseEquipInfo();
  /// The id of the piece in the slot that is being tapped; else empty.
  std::string CheckSlotClick() const;
  void OnClickShowEquipPanel(const Ref<DAOEquipment>& equipment, EquipPanelTabType tab);
  void RestoreEquip() { modelPanel->RestoreEquip(); }
  void ChangeHeroModelEquip(const Ref<DAOEquipment>& equipment, const Ref<ConfigEquipment>& nextEquip = {});
  void RereshHeroModelEquipRise(FuncPanelType panelType) { modelPanel->RereshEquipRise(panelType); }
  void PlayUpgradeEffect() { modelPanel->PlayUpgradeEffect(); }

 private:
  void makeParts();
  Task<> Init(int index);
  Task<> SendLoadPanelMsg();
  void HeroChange(const Ref<DAOHero>& hero);
  Ref<DAOHero> liveHero() const;

  void OnTabChange(const Ref<UIToggle>& toggle, int index);
  void OnFashionChange();
  void openTab();
  void OpenAttrPanel();
  void OnAttrPanelStart(HeroAttributePanel& panel);
  void OpenEquipPanel(DressType dressType);
  void OnEquipPanelStart(HeroEquipPanel& list);
  void OnEquipPanelShown();
  void showTab();
  void refreshTab();
  void _ShowView(const Ref<MVCViewBase>& view);
  void HideView(const Ref<MVCViewBase>& view);

  int modelSelectSlotPos() const { return modelSelectSlot ? modelSelectSlot->Position : -1; }
  void CancelSlotSelect();
  Ref<DAOEquipment> SelectSlotByEquip(const Ref<DAOEquipment>& equipment);
  void OnEquipInfoStart(HeroEquipInfoPanel& card);
  void OnEquipInfoShown(HeroEquipInfoPanel& card);
  void putOn(const Ref<DAOEquipment>& equipment);
  void takeOff(const Ref<DAOEquipment>& equipment);

  void OpenPupup(PopupType type);
  void ClosePopup();
  void OnSkillPanelShown(HeroSkillShowPanel& panel);

  Ref<HeroModelPanel> modelPanel;
  Ref<HeroSimpleInfoView> simpleView;
  Ref<HeroAttrChangeEffect> attrChangeEffect;
  Ref<ToggleMgr> toggleMgr;
  Ref<DAOHero> showHero;

  Ref<TabPanels> tabs_;
  Ref<HeroAttributePanel> attrPanel;
  Ref<HeroEquipPanel> equipPanel;
  Ref<MVCViewBase> crtPanel;  // the tab's, once it stands

  // Each of these is asked for once, however often the player taps while it is loading.
  Ref<MVCViewDisplayRequest<HeroEquipInfoPanel>> infoRequest_;
  Ref<MVCViewDisplayRequest<HeroDetailInfoView>> detailRequest_;
  Ref<HeroEquipInfoPanel> equipInfo_;

  TabType tabIndex_ = TabType::None;
  PopupType popupIndex = PopupType::None;
  Ref<HeroEquipSlot> modelSelectSlot;  // while its tap is handled
  int listTab_ = 0;                    // of the list, for that slot or for all
  Ref<DAOEquipment> infoEquip_;        // what the card shows
  bool isInfoWanted_ = false;
  std::string selectEquipID;  // to be selected when the list opens
  int jumpSkillId = 0;        // to be selected when the skill screen opens
};

}  // namespace Kiv::UI
