/*
 * Turns a piece of equipment into what cards and rows show of it. For the attributes,
 * AttributeLines pairs each named attribute with its enhanced value, AttrRowAt supplies a row to
 * write it into, and CompareWith yields the state that the row's mark shows. The head is put
 * together from small functions that each fill the widgets they are given. Nothing is kept here
 * between calls: the list of rows and the glow handle belong to the caller, who passes the same
 * ones again so that they are reused.
 */
#include "features/equipment/shared/PieceViews.h"

#include "config/GameConfigMgr.h"
#include "config/Values.h"
#include "core/GameConstants.h"
#include "features/heroes/HeroModel.h"
#include "features/heroes/shared/HeroLook.h"
#include "framework/Framework.h"
#include "framework/Languages.h"

namespace Kiv::UI {

// Attributes

void ArmoryAttrItem::RefreshView() {
  (IsBaseAttr ? BaseAttrName : AffiAttrName)->setText(IsBaseAttr ? BaseName : AffiName);
  (IsBaseAttr ? BaseAttrValue : AffiAttrValue)->setText(IsBaseAttr ? BaseValue : AffiValue);
  for (Node* part : {&BaseAttrName->node(), &BaseAttrValue->node()}) part->setActive(IsBaseAttr);
  for (Node* part : {&AffiAttrName->node(), &AffiAttrValue->node()}) part->setActive(!IsBaseAttr);
  // The comparison outlives a refresh: a row that is written anew shows its former mark until
  // State is called with another value.
  State(state_);
}

void ArmoryAttrItem::State(CompareImgState state) {
  state_ = state;
  Compare->node().setActive(state != CompareImgState::Hide);
  // Hide has no clip, so the clips start with Up: Up (1) takes clip 0 and Down (2) clip 1.
  if (state != CompareImgState::Hide) Compare->ChangeClipByIndex(int(state) - 1);
}

void HeroAttrItem::Write(const std::string& name, const std::string& value, bool isBaseAttr) {
  IsBaseAttr = isBaseAttr;
  (isBaseAttr ? BaseName : AffiName) = name;
  (isBaseAttr ? BaseValue : AffiValue) = value;
  Refresh();
}

Ref<HeroAttrItem> AttrRowAt(int index, MVCViewBase& card, const Ref<Node>& parent, AttrRows& rows) {
  // A missing row goes to the end of the list, whatever the index, so callers must count up from 0
  // without gaps. Rows beyond the last one asked for stay as they are; hiding them is up to the
  // caller.
  auto row =
      rows.hasIndex(index)
          ? rows[index]
          : rows.add(card.InstantiateViewComponent<HeroAttrItem>(
                card.GetDependency(ArmoryAttrItem::LayoutPath), parent));
  row->SetActive(true);
  return row;
}

List<AttributeLine> AttributeLines(DAOEquipment& piece, int enhanceLevel) {
  List<AttributeLine> lines;
  for (auto& attribute : piece.FixedAttrs()) {
    auto name = GameConfigMgr::Instance()->FindAttrName(int(attribute->id));
    // A skipped attribute shifts the later lines, so a line's index need not match FixedAttrs;
    // each line carries its attribute for that reason.
    if (!name) continue;
    // The level comes from the caller and not from the piece, so values for another level can be
    // listed too.
    int value = attribute->value + piece.GetAttrEnhanceAdd(enhanceLevel, attribute->id);
    lines.add({attribute, name->nickName, ConfigExtentions::ToNumString(name, value), name->icon});
  }
  return lines;
}

CompareImgState CompareWith(
    const EquipmentAttr& attribute, const EquipAttrs& others, int added, int addedToOther) {
  auto other = others.find([&](const Ref<EquipmentAttr>& each) { return each->id == attribute.id; });
  // An attribute that the other piece lacks counts as better, whatever its value.
  if (!other) return CompareImgState::Up;
  // Enhancing can level a difference: 50 + 10 against 55 + 5 is 60 on both sides, and the mark is
  // hidden.
  int mine = attribute.value + added, theirs = other->value + addedToOther;
  if (mine == theirs) return CompareImgState::Hide;
  return mine > theirs ? CompareImgState::Up : CompareImgState::Down;
}

// The head

std::string PieceKind(const ConfigEquipment& row) {
  return row.type == GlobalCategory::WEAPON
             ? format("HERO_JOB_NAME_{0}", int(row.equipType))
             : format("HERO_ARMOR_{0}", int(row.type));
}

std::string WeaponText(const ConfigEquipment& row) {
  return format(ToLang(row.skillName), row.num1, row.num2);
}

void ShowPieceName(const Ref<Text>& label, DAOEquipment& piece) {
  auto row = piece.Config();
  std::string level =
      piece.enhanceLevel != 0 ? format("   <color=#4df775>(+{0})</color>", piece.enhanceLevel) : "";
  label->setText(ToLang(row->name) + level);
  int colors = GameConstants::QUALITY_COLOR.size();
  // Qualities count from 1 and the colours from 0. The clamp gives quality 0 the first colour and
  // one beyond the table the last.
  label->setColor(GameConstants::QUALITY_COLOR[std::clamp(row->bgColor - 1, 0, colors - 1)]);
}

void ShowPieceIcon(const ConfigEquipment& row, const Ref<Image>& icon, const Ref<UIImageClip>& background,
                   const Ref<UIImageClip>& frame) {
  ShowPicture(icon, IconAddress(row.icon));
  background->ChangeClipByIndex(row.bgColor - 1);
  frame->ChangeClipByIndex(row.frameColor - 1);
}

void ShowPieceStars(const List<Ref<Image>>& stars, int count) {
  for (int i = 0; i < stars.size(); ++i) stars[i]->node().setActive(i < count);
}

void ShowPieceOwner(const DAOEquipment& piece, const Ref<Text>& caption, const Ref<Text>& name) {
  auto owner = Framework::Instance()->mvc->Find<HeroModel>()->FindHeroOrNpc(piece.ownerHero);
  caption->node().setActive(bool(owner));
  if (owner) ShowHeroName(name, *owner);
}

void ShowSetGlow(EffectPlayHandle& glow, const Ref<Node>& place, bool show) {
  // An effect is played only when it is first to show; hiding one that was never made does
  // nothing. Later calls just switch its node.
  if (glow)
    glow.node()->setActive(show);
  else if (show)
    glow = CommonEffectMgr::Instance()->Play("Effect/ui_equip_set_01", place);
}

}  // namespace Kiv::UI
