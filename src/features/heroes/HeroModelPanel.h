#pragma once
#include "assets/ModelShowcase.h"
#include "features/heroes/npc/NPCModel.h"
#include "features/heroes/shared/HeroEquipSlot.h"

namespace Kiv::UI {

class HeroPanel;

/// The player's heroes, then his NPC heroes, as models side by side on a stage: one stands before the camera,
/// the others slide in. Around him stand his name, his level and what he wears.
class HeroModelPanel : public UI::View::UIHeroModelPanel {
 public:
  static constexpr const char* LayoutPath = "UI/Hero/HeroModelPanel";
  static constexpr float OFFSET = 4;       ///< from one model to the next
  static constexpr float MOVE_DUR = 0.2f;  ///< seconds
  /// What the shown model plays when it has been built. Any other than standby holds for a moment only.
  static inline std::string currShowAnimation = "dressroom_standby";

  Weak<HeroPanel> MainPanel;  ///< set before it is initialised
  Action<const Ref<DAOHero>&> OnHeroChange;
  Action<HeroEquipSlot&> OnEquipSlotSelected;
  Action<const std::string&> OnChangeHeroName;
  Action<> OnExpPanelShow, OnRestore;

  /// Which news it follows: those of heroes and improved pieces, or those of any piece.
  void SetPanelDiff(bool isHero);
  void OnInitialize() override;
  void OnClose() override;
  void RefreshView() override { OnHeroDataModify(true); }
  void OnHeroDataModify(bool updateModel);
  /// Builds the shown model anew from what the hero wears.
  void RefreshModel();

  // Whom it shows. He is told at once; the tasks end when he and his neighbours stand.
  Task<> InitHeroModel(int index);
  void ShowNext() { StartTask(ShowNextTask()); }
  void ShowPrev() { StartTask(ShowPrevTask()); }
  /// His record, as the models know it now.
  Ref<DAOHero> GetCurrShowHeroData() const { return recordAt(currShowIndex); }
  Ref<GameCharacter> currShowConstructor() const { return modelAt(currShowIndex); }
  bool isFashion() const;

  // Previews. They change only the model.
  void ChangeOneEquip(const Ref<DAOEquipment>& equipment);
  void ChangeOneEquip(int configId);
  void RestoreEquip();
  /// Lights the slots of a set; false when nothing of it is worn.
  bool SetCurrentEquipGroupEffect(int groupId);
  void RereshEquipRise(FuncPanelType panelType);
  void PlayUpgradeEffect();

  // The selected slot
  void SelectSlotOnlyUI(HeroEquipSlot& slot);
  void CancelSlotSelect();
  /// Unless there is one already.
  void CheckSlotSelect(int index);
  /// True stands for the weapon, false for none.
  void CheckSlotSelect(bool needSelect);
  Ref<DAOEquipment> GetEquipByPos(int index) const;

  // For scripts
  void ChangeHero(int index) { StartTask(ChangeHeroTask(index)); }
  int showIndex() const { return currShowIndex; }
  /// The weapon, when the hero wears anything.
  void CheckSlotSelectConfirm();
  int SelectSlotPosition() const { return SelectSlot ? SelectSlot->Position : -1; }

 private:
  void InitHeroData(int index);
  Task<> InitTask(int index);
  Task<> ShowNextTask() { return ChangeHeroTask(currShowIndex + 1); }
  Task<> ShowPrevTask() { return ChangeHeroTask(currShowIndex - 1); }
  Task<> ChangeHeroTask(int index);
  void introduce();
  void HeroChange(CharacterType type, const std::string& id);
  void RefreshArrow();
  Ref<DAOHero> recordAt(int index) const;

  void UpdateHeroSimpleInfo();
  void UpdateHeroEquipSlot();
  void SetEquipGroupEffect(bool show);
  void _OnEquipSlotSelected(HeroEquipSlot& slot);

  Ref<GameCharacter> modelAt(int index) const;
  Task<> CreateShowcaseHero(int index);
  Task<> UpdateHeroEquipment(int index);
  void SetMakerData(const Ref<GameCharacter>& maker, const DAOHero& hero);
  Task<> build(int index);
  void OnPlayAnimation();
  void ResetAnmation();
  void PlayChangeEffect();
  void InitChangeHeroHelmetState(const Ref<DAOHero>& hero);
  void ChangeHelmentState(UIToggle& toggle, bool isOpen);
  void OnHeroDataChange(NotifyArg& arg);

  Ref<HeroModel> heroModel;
  Ref<NPCModel> npcModel;
  List<Ref<HeroEquipSlot>> slots;
  Ref<HeroEquipSlot> SelectSlot;
  Ref<Node> showcaseSpace, showcase;         // the stage, and the parent of its models
  List<Ref<GameCharacter>> showModelMakers;  // each is made when he comes near, and stays
  List<std::string> people_;                 // whoever joins while the page is open shifts nobody
  int totalCount = 0;
  int currShowIndex = -1;
  bool isShowSetEffect = false;
};

}  // namespace Kiv::UI
