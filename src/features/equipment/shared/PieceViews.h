#pragma once
#include "features/equipment/EquipmentBindings.h"
#include "net/records/Heroes.h"
#include "net/records/Items.h"
#include "ui/cells/ItemFace.h"

// What the screens about a piece of equipment have in common: its head, its attributes, its set.

namespace Kiv::UI {

/// Whether a value is better than that of another piece.
enum class CompareImgState { Hide, Up, Down };

/// An attribute: as the piece has it by its kind, or an extra one.
class ArmoryAttrItem : public UI::View::UIArmoryAttrItem {
 public:
  static constexpr const char* LayoutPath = "UI/Common/ArmoryAttrItem";

  std::string BaseName, BaseValue, AffiName, AffiValue;  // names may be language keys
  bool IsBaseAttr = true;

  void RefreshView() override;
  void icon(int number) { Icon->ChangeClipByIndex(number - 1); }
  CompareImgState State() const { return state_; }
  void State(CompareImgState state);

 private:
  CompareImgState state_ = CompareImgState::Hide;
};

class HeroAttrItem : public ArmoryAttrItem {
 public:
  void ChangeIconState(bool show) { Icon->node().setActive(show); }
};

/// The attributes of a piece with what enhancing adds, a row for each.
class AttributeRows {
 public:
  void Begin(GameView& view, const Ref<Node>& place);
  void Show(const Ref<DAOEquipment>& piece);
  /// Each row tells whether the piece is better than this one; none is worse than all.
  void Compare(const Ref<DAOEquipment>& piece, const Ref<DAOEquipment>& other);
  void ShowNote(const std::string& key);

 private:
  HeroAttrItem& row(int index);
  void hideFrom(int index);

  GameView* view_ = nullptr;  // whose member this is
  Ref<Node> place_;
  List<Ref<HeroAttrItem>> rows_;
};

/// A piece of a set.
class HeroEquipmentSetItem : public UI::View::UIHeroEquipmentSetItem {
 public:
  static constexpr const char* LayoutPath = "UI/Hero/HeroEquipmentSetItem";
  void RefreshView() override;
  void SetHighLight(bool worn);
};

/// What a set of equipment does for some worn pieces: "[2] Attack +5%", a line for each effect.
std::string SetBonusText(const ConfigEquipGroupProtpertie& bonus);

/// A set: its pieces, those that are worn in bright, and what they do together.
class SetBoard {
 public:
  void Begin(GameView& view, const Ref<Object>& pieceLayout, const Ref<Node>& place, List<Ref<Text>> labels);
  /// False when there is no such set.
  bool Show(int setId, const List<Ref<DAOEquipment>>& worn);
  /// Whether pieces of this kind count for their set.
  static bool Counts(const ConfigEquipment& row);

 private:
  List<Ref<HeroEquipmentSetItem>> pieces_;
  List<Ref<Text>> labels_;
};

/// The sets of a hero, one after the other. It opens on the noblest.
class HeroEquipmentSetView : public UI::View::UIHeroEquipmentSetView {
 public:
  Ref<Object> ItemLayout;
  List<Ref<DAOEquipment>> HeroEquips;

  void OnInitialize() override;
  void RefreshView() override;
  void ShowPrevSet() { ShowSet(currentIndex_ - 1); }
  void ShowNextSet() { ShowSet(currentIndex_ + 1); }

 private:
  void ShowSet(int index);

  SetBoard board_;
  List<int> groupIds_;
  int currentIndex_ = -1;
};

/// The key of what a piece is: of a weapon its kind, else the slot.
std::string PieceKind(const ConfigEquipment& row);
/// The name in the colour of the quality, with the enhance level behind.
void ShowPieceName(const Ref<Text>& label, DAOEquipment& piece);

/// Fills the head of a card about a piece.
template <class View>
void ShowPieceHead(const View& view, DAOEquipment& piece) {
  auto row = piece.Config();
  ShowPieceName(view.NameItem, piece);
  view.ClipQuality->ChangeClipByIndex(row->frameColor - 1);
  view.ClipBgQuality->ChangeClipByIndex(row->bgColor - 1);
  ShowPicture(view.ImgIcon, IconAddress(row->icon));
  view.EquipTypeText->setText(PieceKind(*row));
  view.Enchance->node().setActive(piece.enhanceLevel != 0);
  view.EnhanceLevel->node().setActive(piece.enhanceLevel != 0);
  view.EnhanceLevel->setText(format("+{0}", piece.enhanceLevel));
  int stars = piece.isFashion() ? 0 : piece.Star();
  for (int i = 0; i < view.Stars.size(); ++i) view.Stars[i]->node().setActive(i < stars);
  view.ImgLock->node().setActive(!piece.isFashion());
  view.ImgLock->ChangeClipByIndex(piece.forLock ? 1 : 0);
}

}  // namespace Kiv::UI
