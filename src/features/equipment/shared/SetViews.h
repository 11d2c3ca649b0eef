#pragma once
#include "core/GameConstants.h"
#include "features/equipment/EquipmentBindings.h"
#include "net/records/Items.h"

// Sets of armour: their pieces, and what they do when they are worn together.

namespace Kiv::UI {

/// A piece of a set.
class HeroEquipmentSetItem : public Shows<Ref<ConfigEquipment>, UI::View::UIHeroEquipmentSetItem> {
 public:
  static constexpr const char* LayoutPath = "UI/Hero/HeroEquipmentSetItem";
  Color HighColor = GameConstants::rgb(175, 255, 99);

  void RefreshView() override;
  void SetHighLight(bool worn);
};

/// What a set does for some worn pieces: "[2] Attack +5%", a line for each effect.
std::string SetBonusText(const ConfigEquipGroupProtpertie& bonus);

/// The part of a view that shows a set: its pieces, those that are worn in bright, and their bonuses.
class SetBoard {
 public:
  using Worn = List<Ref<DAOEquipment>>;

  /// Whether pieces of this kind count for their set.
  static bool Counts(const ConfigEquipment& row);
  /// The set of `shown`; without it, all sets of which something is worn, in the order of the slots.
  static List<int> SetsOf(const Worn& worn, const Ref<ConfigEquipment>& shown);

  void Begin(MVCViewBase& view, const Ref<Object>& pieceLayout, const Ref<Node>& place,
             List<Ref<Text>> labels);
  /// Answers the set, or none when the tables lack it. The colours are those of the bonuses.
  Ref<ConfigEquipGroup> Show(int setId, const Worn& worn, Color reached, Color unreached);

 private:
  /// Answers how many are worn.
  int showPieces(const ConfigEquipGroup& set, const Worn& worn);

  List<Ref<HeroEquipmentSetItem>> equipItems_;
  List<Ref<Text>> labels_;
};

/// The sets of a hero, a page for each. It opens on the one with the noblest piece.
class HeroEquipmentSetView : public UI::View::UIHeroEquipmentSetView {
 public:
  Weak<MVCViewBase> MainPanel;  ///< has loaded the layout of the pieces; set before the view is initialised
  List<Ref<DAOEquipment>> HeroEquips;
  Ref<ConfigEquipment> ShowEquip;  ///< when set, only its set shows
  Color HighColor = GameConstants::SetEffectHighColor, NormalColor = GameConstants::SetEffectNormalColor;

  void OnInitialize() override;
  void RefreshView() override;
  void ShowSet(int index);
  void ShowPrevSet();
  void ShowNextSet();

  // For scripts
  /// The slot in which a piece of this row is worn; else 0.
  int GetShowSpecifySet(int configId) const;

 private:
  int bestQuality(int setId) const;

  SetBoard board_;
  List<int> groupIds_;
  int currentIndex_ = -1;
};

}  // namespace Kiv::UI
