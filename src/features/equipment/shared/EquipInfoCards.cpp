/*
 * Fills two cards that describe a piece of equipment: CommonEquipInfo, placed beside a point on
 * the screen, and HeroEquipInfoPanel, which also offers actions for a hero. Both draw the head,
 * then the attribute rows, then the set and the weapon text, and both reuse their rows and set
 * board between refreshes. OnInitialize has to run first, since it prepares the set board. The
 * first card takes its piece from the data it shows, the second from Equip, Hero and CompareEquip,
 * which have to be in place before a refresh.
 */
#include "features/equipment/shared/EquipInfoCards.h"

#include "core/GameContext.h"
#include "core/UtilTools.h"
#include "features/unlocks/LockedFunctionsModel.h"
#include "ui/dialogs/Ask.h"
#include "ui/dialogs/ShowTipsData.h"
#include "ui/widgets/Extentions.h"
#include "ui/widgets/OnTap.h"
#include "ui/widgets/TallScreens.h"

namespace Kiv::UI {

// Beside the finger

void CommonEquipInfo::OnInitialize() {
  OnTap(BoxColider, {this, &CommonEquipInfo::_OnClose});
  set_.Begin(*this, GetDependency(HeroEquipmentSetItem::LayoutPath), Equips, {Set2Desc, Set4Desc});
  EnableUpdateHook();
}

void CommonEquipInfo::OnUpdate() {
  // While FollowIcon holds, the card is placed anew on each update, so it keeps up with a changing
  // pos.
  if (auto asked = shown(); asked->FollowIcon()) SetPosition(asked->pos);
}

void CommonEquipInfo::RefreshView() {
  auto asked = shown();
  auto unowned = asked->data.to<Ref<ConfigEquipment>>();
  // The data is either a bare configuration row, for which a piece is made up with dataEx as its
  // enhancement, or a real piece.
  equip_ = unowned ? GenerateEquip(unowned, asked->dataEx) : asked->data.to<Ref<DAOEquipment>>();
  auto row = equip_ ? equip_->Config() : nullptr;
  Box->setActive(bool(row));
  if (!row) return;
  ShowPieceHead(*this, *equip_);
  showAttributes();
  bool isWeapon = row->type == GlobalCategory::WEAPON;
  WeaponDesc->node().setActive(isWeapon);
  if (isWeapon) WeaponDesc->setText(WeaponText(*row));
  // The order of the tests matters: ShowSet also fills the board, so it runs only for a piece that
  // is no weapon and counts for a set. The empty list means that no worn pieces are taken into
  // account.
  SetSrollerView->setActive(!isWeapon && CheckHasSet(equip_) && ShowSet({}, row));
  SetPosition(asked->pos);
}

// The made-up piece carries only its configuration id and enhancement level, which is what the
// card needs to look up its row and attributes.
Ref<DAOEquipment> CommonEquipInfo::GenerateEquip(
    const Ref<ConfigEquipment>& configEquipment, int enhance) const {
  auto piece = make<DAOEquipment>();
  piece->configId = configEquipment->id;
  piece->enhanceLevel = enhance;
  return piece;
}

void CommonEquipInfo::showAttributes() {
  // Rows are reused, so all are switched off first. When a piece with two lines follows one with
  // four, the last two rows stay hidden.
  for (auto& row : baseAttrs_) row->SetActive(false);
  auto lines = AttributeLines(*equip_, equip_->enhanceLevel);
  for (int i = 0; i < lines.size(); ++i)
    InitAttrItem(i, lines[i].name, lines[i].value, true, BaseAttrGrid, baseAttrs_)->icon(lines[i].icon);
}

Ref<HeroAttrItem> CommonEquipInfo::InitAttrItem(
    int index, const std::string& name, const std::string& value, bool isBaseAttr, const Ref<Node>& parent,
    AttrRows& list) {
  auto row = AttrRowAt(index, *this, parent, list);
  row->Write(name, value, isBaseAttr);
  return row;
}

CompareImgState CommonEquipInfo::CompareAttr(const Ref<EquipmentAttr>& val, const EquipAttrs& list) const {
  return CompareWith(*val, list);
}

bool CommonEquipInfo::CheckHasSet(const Ref<DAOEquipment>& equip) const {
  return equip && equip->Config() && SetBoard::Counts(*equip->Config());
}

bool CommonEquipInfo::ShowSet(
    const List<Ref<DAOEquipment>>& HeroEquips, const Ref<ConfigEquipment>& ShowEquip) {
  auto sets = SetBoard::SetsOf(HeroEquips, ShowEquip);
  // Only the first set found is shown, and a piece without one gives false, which hides the set
  // area.
  return !sets.empty() &&
         set_.Show(
             sets[0], HeroEquips, GameConstants::SetEffectHighColor, GameConstants::SetEffectNormalColor);
}

void CommonEquipInfo::SetPosition(Vec2 pos) {
  Rect& box = Rect::of(*Box);
  // Without a canvas there is nothing to measure the point against, so the box stays where it is.
  if (!box.canvas()) return;
  rebuildNow(box);  // its size decides where it goes
  Rect& canvas = Rect::of(box.canvas()->root().node());
  if (auto finger = Canvas::toLocal(pos, canvas))
    box.setAnchoredPosition(RecaculatePosition(&canvas, *finger));
}

Vec2 CommonEquipInfo::RecaculatePosition(const Ref<Rect>& canvasRect, Vec2 fingerPos) const {
  // The box is measured with its growth on tall screens, so that PlaceBeside reckons with the size
  // the player sees.
  Vec2 size = Rect::of(*Box).size() * TallScreen::Growth(*Box);
  return PlaceBeside(
      fingerPos, size, canvasRect->size(), GameContext::Instance()->PlayerHandFavorite, DISTANCE);
}

void CommonEquipInfo::_OnClose() {
  // The piece is let go before the listeners hear of the closing.
  equip_ = nullptr;
  OnClose();
}

// Beside the hero

void HeroEquipInfoPanel::OnInitialize() {
  using enum EquipPanelTabType;
  OnTap(EuipButton, {this, [this] { OnEquip(Equip); }});
  OnTap(ReplaceButton, {this, [this] { OnReplace(Equip); }});
  OnTap(RemoveButton, {this, [this] { OnUnload(Equip); }});
  OnTap(UpgradeButton, {this, [this] { OnEquipUpgrade(Equip, Upgrade); }});
  OnTap(StrengthenButton, {this, [this] { OnEquipUpgrade(Equip, Enhance); }});
  OnTap(ImgLock, {this, &HeroEquipInfoPanel::OnLockClick});
  set_.Begin(*this, GetDependency(HeroEquipmentSetItem::LayoutPath), Equips, {Set2Desc, Set4Desc});
}

void HeroEquipInfoPanel::RefreshView() {
  auto row = Equip ? Equip->Config() : nullptr;
  if (!row) return;
  ShowPieceHead(*this, *Equip);
  showAttributes();
  // The hero's worn pieces go in here, unlike in CommonEquipInfo, so the board can take them into
  // account.
  SetAttrGrid->setActive(SetBoard::Counts(*row) && ShowSet(Hero->equipments, row));
  WeaponDesc->setText(WeaponText(*row));
  WeaponDesc->node().setActive(!row->skillName.empty());
  // Showing a piece counts as seeing it: the mark is cleared on the piece itself, not on a copy.
  Equip->IsNew = false;
  showButtons();
  CheckStrengthenButtonOpen();
}

void HeroEquipInfoPanel::showAttributes() {
  for (auto& row : baseAttrs_) row->SetActive(false);
  bool isFashion = Equip->isFashion(), compares = Compare && CompareEquip && !isFashion;
  auto lines = AttributeLines(*Equip, Equip->enhanceLevel);
  // Fashion gets a single line of text in place of attributes. That line has no attribute object,
  // and compares is false for fashion, so CompareAttr is not called with it.
  if (isFashion) lines = {{.name = "TEXT_EQUIPMENT_TIPS_NOATTRIBUTE"}};
  for (int i = 0; i < lines.size(); ++i) {
    auto row = InitAttrItem(i, lines[i].name, lines[i].value, true, BaseAttrGrid, baseAttrs_);
    row->icon(lines[i].icon);
    row->ChangeIconState(!isFashion);
    row->State(compares ? CompareAttr(Equip, lines[i].attribute, CompareEquip, CompareEquip->FixedAttrs())
                        : CompareImgState::Hide);
  }
}

Ref<HeroAttrItem> HeroEquipInfoPanel::InitAttrItem(
    int index, const std::string& name, const std::string& value, bool isBaseAttr, const Ref<Node>& parent,
    AttrRows& rows) {
  auto row = AttrRowAt(index, *this, parent, rows);
  row->Write(name, value, isBaseAttr);
  return row;
}

CompareImgState HeroEquipInfoPanel::CompareAttr(
    const Ref<DAOEquipment>& equip, const Ref<EquipmentAttr>& attribute, const Ref<DAOEquipment>& other,
    const EquipAttrs& otherAttributes) const {
  // Each side's enhancement bonus for this attribute is passed along, so enhanced values are
  // compared and not just the fixed ones.
  return CompareWith(
      *attribute, otherAttributes, equip->GetAttrEnhanceAdd(equip->enhanceLevel, attribute->id),
      other->GetAttrEnhanceAdd(other->enhanceLevel, attribute->id));
}

CompareImgState HeroEquipInfoPanel::CompareAttr(
    const Ref<EquipmentAttr>& attribute, const EquipAttrs& otherAttributes) const {
  return CompareWith(*attribute, otherAttributes);
}

bool HeroEquipInfoPanel::ShowSet(const List<Ref<DAOEquipment>>& heroEquips, const Ref<ConfigEquipment>& row) {
  auto sets = SetBoard::SetsOf(heroEquips, row);
  return !sets.empty() && set_.Show(sets[0], heroEquips, HighColor, NormalColor);
}

void HeroEquipInfoPanel::showButtons() {
  // Exactly one of the three buttons shows. A piece this hero wears can be removed, and one that
  // another hero wears can be replaced. One that nobody wears shows ReplaceButton if IsReplaced is
  // set, and EuipButton if not.
  bool isWorn = Equip->forEquip, isHis = isWorn && Equip->ownerHero == Hero->id;
  EuipButton->node().setActive(!isWorn && !Equip->IsReplaced);
  ReplaceButton->node().setActive(isWorn ? !isHis : Equip->IsReplaced);
  RemoveButton->node().setActive(isHis);
  ButtonExtentions::ShowRed(UpgradeButton, UtilTools::CheckUpgrade(Equip));
  ButtonExtentions::ShowRed(StrengthenButton, UtilTools::CheckEnhance(Equip));
}

// Decides only whether the two buttons are visible; their red marks come from showButtons. Fashion
// hides both, even when the functions are unlocked.
void HeroEquipInfoPanel::CheckStrengthenButtonOpen() {
  auto functions = mvc->Find<LockedFunctionsModel>();
  auto isOpen = [&](FunctionID function) {
    return !Equip->isFashion() && !functions->IsFunctionLocked(function);
  };
  UpgradeButton->node().setActive(isOpen(FunctionID::FUNCTION_ID_CRAFTING_UPGRADE));
  StrengthenButton->node().setActive(isOpen(FunctionID::FUNCTION_ID_CRAFTING_ENHANCE));
}

}  // namespace Kiv::UI
