#pragma once
#include "core/AccountModel.h"
#include "features/heroes/HeroCarousel.h"
#include "features/heroes/npc/NPCModel.h"
#include "features/heroes/shared/HeroEquipSlot.h"

namespace Kiv::UI {

/// The heroes of the player, one after the other, as models: heroes first, then NPC heroes. Around each stand
/// his name, his level and what he wears. Pieces can be tried on; they change only the model.
class HeroModelPanel : public UI::View::UIHeroModelPanel {
 public:
  static constexpr const char* LayoutPath = "UI/Hero/HeroModelPanel";
  /// What the next built model plays, once.
  static inline std::string currShowAnimation = "dressroom_standby";

  Action<const Ref<DAOHero>&> OnHeroChange;
  Action<HeroEquipSlot&> OnEquipSlotSelected;
  Action<const std::string&> OnChangeHeroName;
  Action<> OnExpPanelShow, OnRestore;

  void OnInitialize() override;
  void RefreshView() override;
  void MakeEquipSlots(const Ref<Object>& layout);
  /// The slots show dresses instead of armour.
  void ShowFashion(bool isFashion);

  void ChangeHero(int index);
  void ShowNext() { ChangeHero(showIndex_ + 1); }
  void ShowPrev() { ChangeHero(showIndex_ - 1); }
  /// The record of whom the panel shows, as the models know it now.
  Ref<DAOHero> GetCurrShowHeroData() const;
  /// Only the texts and the slots.
  void UpdateInfo();

  // Trying on
  void ChangeOneEquip(const Ref<DAOEquipment>& piece);
  void ChangeOneEquip(int configId);
  void RestoreEquip();
  /// Lights the slots of a set; false when nothing of it is worn.
  bool SetCurrentEquipGroupEffect(int setId);
  void RereshEquipRise(FuncPanelType screen);
  void PlayUpgradeEffect();

  // The chosen slot
  void SelectSlotOnlyUI(HeroEquipSlot& slot);
  void CancelSlotSelect();
  /// Unless there is one already.
  void CheckSlotSelect(int position);
  /// The weapon, when the hero wears anything.
  void CheckSlotSelectConfirm();
  Ref<DAOEquipment> GetEquipByPos(int position) const;

 private:
  int count() const;
  Ref<GameCharacter> makeModel(int index, Node* place) const;
  Ref<DAOHero> recordAt(int index) const;
  Ref<DAOHero> modelRecord(int index) const;
  void showHeroInfo(const DAOHero& hero);
  void showSlots(const DAOHero& hero);
  void dressAnew(int index);
  void build(int index);
  void slotTapped(HeroEquipSlot& slot);
  void ChangeHelmentState(bool isHidden);
  void OnHeroDataChange(NotifyArg& arg);

  Ref<HeroModel> heroModel_;
  Ref<NPCModel> npcModel_;
  Ref<HeroCarousel> carousel_;
  List<Ref<HeroEquipSlot>> slots_;
  Ref<HeroEquipSlot> selectSlot_;
  int showIndex_ = -1;
  bool isFashion_ = false;
  bool wearsWholeSet_ = false;
};

/// The slots of a hero without his model. Its data is a piece, which it shows in its place.
class HeroModelNullPanel : public UI::View::UIHeroModelNullPanel {
 public:
  static constexpr const char* LayoutPath = "UI/Hero/HeroModelNullPanel";

  Action<> OnSelectHeroPanel;
  void OnInitialize() override;
  void RefreshView() override;
  void MakeEquipSlots(const Ref<Object>& layout);
  void PlayUpgradeEffect();

 private:
  Ref<HeroEquipSlot> slotOfPiece() const;
  List<Ref<HeroEquipSlot>> slots_;
};

}  // namespace Kiv::UI
