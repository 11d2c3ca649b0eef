#pragma once
#include "assets/CommonEffectMgr.h"
#include "features/equipment/EquipmentBindings.h"
#include "net/records/Items.h"
#include "ui/cells/ItemFace.h"

// What the screens about a piece of equipment have in common: its head and its attributes.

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
  /// Takes name and value into the texts of its style.
  void Write(const std::string& name, const std::string& value, bool isBaseAttr);
};

using AttrRows = List<Ref<HeroAttrItem>>;
using EquipAttrs = List<Ref<EquipmentAttr>>;

/// A row of a card, shown again or made.
Ref<HeroAttrItem> AttrRowAt(int index, MVCViewBase& card, const Ref<Node>& parent, AttrRows& rows);

/// An attribute that a piece has by its kind, as players read it.
struct AttributeLine {
  Ref<EquipmentAttr> attribute;
  std::string name;   ///< a language key
  std::string value;  ///< with what enhancing adds
  int icon = 0;
};
/// Attributes without a name are left out.
List<AttributeLine> AttributeLines(DAOEquipment& piece, int enhanceLevel);

/// How a value stands against the first one of its kind in the list, each with what enhancing adds to it.
CompareImgState CompareWith(
    const EquipmentAttr& attribute, const EquipAttrs& others, int added = 0, int addedToOther = 0);

/// The key of what a piece is: of a weapon its kind, else the slot.
std::string PieceKind(const ConfigEquipment& row);
/// What a weapon does beside hitting.
std::string WeaponText(const ConfigEquipment& row);

/// The name in the colour of the quality, with the enhance level behind.
void ShowPieceName(const Ref<Text>& label, DAOEquipment& piece);
void ShowPieceIcon(const ConfigEquipment& row, const Ref<Image>& icon, const Ref<UIImageClip>& background,
                   const Ref<UIImageClip>& frame);
void ShowPieceStars(const List<Ref<Image>>& stars, int count);
/// The name of the hero or companion who wears the piece; `caption` shows only when there is one.
void ShowPieceOwner(const DAOEquipment& piece, const Ref<Text>& caption, const Ref<Text>& name);
/// The glow of a set, which is made when it is first wanted.
void ShowSetGlow(EffectPlayHandle& glow, const Ref<Node>& place, bool show);

/// Fills the head of a card about a piece.
template <class View>
void ShowPieceHead(const View& view, DAOEquipment& piece) {
  auto row = piece.Config();
  ShowPieceName(view.NameItem, piece);
  ShowPieceIcon(*row, view.ImgIcon, view.ClipBgQuality, view.ClipQuality);
  view.EquipTypeText->setText(PieceKind(*row));
  view.Enchance->node().setActive(piece.enhanceLevel != 0);
  view.EnhanceLevel->node().setActive(piece.enhanceLevel != 0);
  view.EnhanceLevel->setText(format("+{0}", piece.enhanceLevel));
  ShowPieceStars(view.Stars, piece.isFashion() ? 0 : piece.Star());
  view.ImgLock->node().setActive(!piece.isFashion());
  view.ImgLock->ChangeClipByIndex(piece.forLock ? 1 : 0);
}

}  // namespace Kiv::UI
