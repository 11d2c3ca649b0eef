#include "features/heroes/shared/SkillCells.h"

#include "config/GameConfigMgr.h"
#include "engine/core/class_tables.h"
#include "features/heroes/shared/HeroLook.h"
#include "framework/kits/Pointers.h"
#include "framework/Languages.h"
#include "ui/cells/ItemFace.h"
#include "ui/widgets/Extentions.h"

ENGINE_CLASS(Kiv::UI::ArmorySkillDrag, (engine::Component), (AllowDrag))
ENGINE_CLASS(Kiv::UI::HeroSkillItem, (engine::View), ())
ENGINE_CLASS(Kiv::UI::HeroSkillAttrItem, (engine::View), ())
ENGINE_CLASS(Kiv::UI::CommSkillItem, (engine::View), (IsOpenLongPress, param))
ENGINE_CLASS(Kiv::UI::ArmoryEquipSkillItem, (engine::View), (Index))
ENGINE_CLASS(Kiv::UI::HeroSkillUpgradeItem, (engine::View), ())

namespace Kiv::UI {

namespace {

Ref<ConfigNewSkillData> skillRow(int id) { return GameConfigMgr::Instance()->FindNewSkillData(id); }

/// Both forms of a skill can be tapped and dragged.
template <class View, class Tap, class Drop>
void touch(View& view, Ref<ArmorySkillDrag> (&drags)[2], Tap tap, Drop drop) {
  const Ref<Image> icons[] = {view.Icon, view.passiveIcon};
  for (int i = 0; i < 2; ++i) {
    ImageExtentions::AddClick(icons[i], {&view, tap});
    drags[i] = icons[i]->node().template componentOrAdd<ArmorySkillDrag>();
    drags[i]->OnDragEnd = {&view, drop};
  }
}

}  // namespace

// Dragging

bool ArmorySkillDrag::wantsPointer(const PointerEvent& event) const {
  return (AllowDrag || copy_) && Handles::wantsPointer(event);
}

void ArmorySkillDrag::onPointer(const PointerEvent& event) {
  auto& rect = Rect::of(node());
  if (event.kind == Pointer::BeginDrag) {
    drop();
    copy_ = copyNode(node(), &rect.canvas()->root().node());
    if (auto drag = copy_->component<ArmorySkillDrag>()) destroy(drag);
    for (auto& graphic : copy_->componentsBelow<Graphic>()) graphic->takesHits = false;
  }
  if (copy_)
    if (auto place = Canvas::toWorld(event.position, rect)) copy_->setPosition(*place);
  if (event.kind != Pointer::EndDrag || !copy_) return;
  drop();
  OnDragEnd(event.position);
}

void ArmorySkillDrag::drop() {
  if (auto copy = std::exchange(copy_, nullptr)) destroy(copy);
}

// In the tree

void HeroSkillItem::OnInitialize() {
  touch(
      *this, drags_, [this] { OnSkillClick(*this, !isLocked_); },
      [this](Vec2 place) { OnDragEnd(*this, place); });
  Equiped->node().setActive(false);
  SetSelected(false);
  UnOpen->setActive(false);
}

void HeroSkillItem::Show(
    const Ref<ConfigAbilityItem>& item, const DAOHero& hero, HeroJob job, bool isEquiped) {
  item_ = item;
  job_ = job;
  if (auto row = skillRow(SkillId())) SkillFrame::Of(*this).Show(*row);
  Equiped->node().setActive(isEquiped);
  auto heroes = mvc->Find<HeroModel>();
  isLocked_ = !heroes->CheckJobSkillUnlock(hero, *item);
  bool isOpen = !isLocked_ && heroes->CheckJobUnlock(job, hero);
  Lock->node().setActive(!isOpen);
  SkillMask->setActive(!isOpen);
  passiveSkillMask->setActive(!isOpen);
  for (auto& drag : drags_) drag->AllowDrag = isOpen;
}

void HeroSkillAttrItem::RefreshView() {
  auto item = Data().to<Ref<ConfigAbilityItem>>();
  if (!item) return;
  TxtShow->setText(ToLang(GameConfigMgr::Instance()->FindAttributeNickName(item->abilityVal1)));
  float width = std::max(TxtShow->preferredWidth(), MIN_WIDTH);
  TxtShow->rect().setWidth(width);
  Rect::of(ImgState->node()).setWidth(width + WIDTH_OFFSET);
}

void HeroSkillAttrItem::SetState(bool isActive) {
  ImgState->ChangeClipByIndex(isActive ? 1 : 0);
  TxtShow->setColor(isActive ? Color(1) : Color(0.5f, 0.5f, 0.5f, 1));
}

// Carried by a hero

void CommSkillItem::OnInitialize() {
  for (const Ref<Image>& icon : {Ref<Image>(Icon), Ref<Image>(passiveIcon), Ref<Image>(Empty)}) {
    auto touch = icon->node().componentOrAdd<TouchPointer>();
    touch->OnClick = {this, [this] { OnTouchClick(*this); }};
    touch->OnLongPressBegin = {
        this, [this] {
          if (IsOpenLongPress) OnTouchPressBegin(*this);
        }};
    touch->OnLongPressEnd = {
        this, [this] {
          if (IsOpenLongPress) OnTouchPressEnd(*this);
        }};
    touch->OnLongPressUpdate = {this, [this](float seconds) { OnTouchPressUpdate(*this, seconds); }};
    touch->OnLongPressSuccess = {this, [this] { OnTouchLongPressSuccess(param); }};
  }
  SetSelect(false);
  SetLock(false);
}

void CommSkillItem::RefreshView() {
  auto skill = Data().to<Ref<DAOSkill>>();
  auto row = skill ? skillRow(skill->id) : nullptr;
  Empty->node().setActive(!row);
  if (row) return SkillFrame::Of(*this).Show(*row);
  normalSkill->setActive(false);
  passiveSkill->setActive(false);
}

void CommSkillItem::SetLock(bool locked) {
  Lock->node().setActive(locked);
  Icon->setColor(locked ? Color(80 / 255.f, 80 / 255.f, 80 / 255.f, 1) : Color(1));
}

// The places of a set

void ArmoryEquipSkillItem::OnInitialize() {
  touch(
      *this, drags_, [this] { OnSkillClick(*this); }, [this](Vec2 place) { OnDragEnd(*this, place); });
  ImageExtentions::AddClick(Ref<Image>(Add), {this, [this] { OnSkillClick(*this); }});
  SetSelected(false);
}

void ArmoryEquipSkillItem::AllowDrag(bool allow) {
  for (auto& drag : drags_) drag->AllowDrag = allow;
}

void ArmoryEquipSkillItem::SkillData(const Ref<DAOSkill>& skill) {
  skill_ = skill;
  row_ = skill ? skillRow(skill->id) : nullptr;
  Refresh();
}

void ArmoryEquipSkillItem::RefreshView() {
  Add->node().setActive(!row_);
  if (row_) return SkillFrame::Of(*this).Show(*row_);
  normalSkill->setActive(false);
  passiveSkill->setActive(false);
}

void ArmoryEquipSkillItem::SetSelected(bool selected) {
  bool isSquare = row_ && HeroModel::SkillFacadeSquare(*row_);
  Selected->node().setActive(selected && !isSquare);
  passiveSelected->node().setActive(selected && isSquare);
}

// Talents

void HeroSkillUpgradeItem::OnInitialize() {
  AddClick({this, [this] { clickCallBack(conf_); }});
  SkillMask->setActive(false);
  passiveSkillMask->setActive(false);
}

void HeroSkillUpgradeItem::Show(const Ref<ConfigSkillUpgrade>& row) {
  conf_ = row;
  bool isAttribute = row->type == SkillUpgradeType::Attr;
  skill_ = isAttribute ? nullptr : skillRow(row->val1);
  AttrImg->node().setActive(isAttribute);
  if (skill_) {
    SkillFrame::Of(*this).Show(*skill_);
    desc->setText(ToLang(skill_->key_skill_name) + "+1");
    return;
  }
  Icon->node().setActive(false);
  passiveSkill->setActive(false);
  auto attribute = GameConfigMgr::Instance()->FindAttrName(row->val1);
  if (!attribute) return;
  AttrImg->ChangeClipByIndex(attribute->rank - 1);
  desc->setText(format("{0}+{1}", ToLang(attribute->nickName), row->val2));
}

void HeroSkillUpgradeItem::SetItemGrey(bool grey) {
  for (const Ref<Node>& part : {Ref<Node>(normalSkill), Ref<Node>(passiveSkill), Ref<Node>(&AttrImg->node())})
    showGray(*part, grey);
  desc->setColor(grey ? Color(1, 0, 0, 1) : Color(1));
}

void HeroSkillUpgradeItem::ShowClickFrame(bool show) {
  bool isSquare = skill_ && HeroModel::SkillFacadeSquare(*skill_);
  Selected->node().setActive(show && !isSquare);
  passiveSelected->node().setActive(show && isSquare);
}

}  // namespace Kiv::UI
