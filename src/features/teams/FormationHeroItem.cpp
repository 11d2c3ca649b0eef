#include "features/teams/FormationHeroItem.h"

#include "battle/logic/Neighbours.h"
#include "config/GameConfigMgr.h"
#include "core/Actors.h"
#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::UI::FormationItemDrag, (engine::Component), (AllowDrag))

namespace Kiv::UI {

// The finger

bool FormationItemDrag::wantsPointer(const PointerEvent& event) const {
  // AllowDrag counts only before a drag. Once one runs, its own finger is heard to the end, even
  // if a refresh turns AllowDrag off, and other fingers are not.
  bool isMine = finger_ < 0 ? AllowDrag : finger_ == event.finger;
  return isMine && Handles::wantsPointer(event);
}

void FormationItemDrag::onPointer(const PointerEvent& event) {
  switch (event.kind) {
    case Pointer::BeginDrag:
      finger_ = event.finger;
      return OnBeginDragHandle(event);
    case Pointer::Drag:
      return OnDragHandle(event);
    default:
      finger_ = -1;
      return OnEndDragHandle(event);
  }
}

// Looks

void FormationHeroItem::OnInitialize() {
  portrait_ = BindViewComponent<Portrait>(HeroListItemTemplate);
  hpRuler = HpRulerObject->component<BarRuler>();
  drag_ = ImageDrag->componentOrAdd<FormationItemDrag>();
  drag_->OnBeginDragHandle = {this, &FormationHeroItem::BeginDrag};
  drag_->OnDragHandle = {this, &FormationHeroItem::OnDrag};
  drag_->OnEndDragHandle = {this, &FormationHeroItem::EndDrag};
}

void FormationHeroItem::SetData(Value unit) {
  if (unit.none() || unit.to<Ref<DAOHero>>()) UIFormationHeroItem::SetData(std::move(unit));
}

bool FormationHeroItem::IsGotoBattle() const {
  auto unit = GetItemData();
  auto team = goBattleItem.lock();
  return unit && team && team->Has(unit->id);
}

bool FormationTeam::Has(const std::string& id) const {
  return cards.any([&](const Ref<FormationHeroItem>& card) {
    auto unit = card ? card->GetItemData() : nullptr;
    return unit && unit->id == id;
  });
}

void FormationHeroItem::RefreshView() {
  // The order matters: SetSelectActive decides isRightGoBattle and SetHp fills the bar, and both
  // are read below. An empty card has a full bar, so its missing unit is what forbids the drag.
  InitHeroItem();
  SetSelectActive();
  SetHp();
  SetGray();
  drag_->AllowDrag = GetItemData() && !isRightGoBattle && HpBar->fillAmount() > 0;
}

void FormationHeroItem::InitHeroItem() { portrait_->SetData(GetItemData()); }

void FormationHeroItem::SetSelectActive() {
  isRightGoBattle = !isLeftGoBattle && IsGotoBattle();
  ImageSelect->setActive(isRightGoBattle);
  Hp->setActive(bool(GetItemData()));
}

void FormationHeroItem::SetHp() {
  constexpr int heroTiers = 1;
  auto unit = GetItemData();
  HpBar->setFillAmount(unit ? healthLeft(*unit) : 1);
  hpRuler->SetValue(unit ? GameConfigMgr::Instance()->FindHpTier(heroTiers, make<HeroInfo>(unit)->Hp()) : 1);
}

/// Only the tower's wounds stay. Whom it doesn't know yet is unhurt.
float FormationHeroItem::healthLeft(const DAOHero& unit) const {
  // The tower's hp goes into the bar unscaled, as a share where 1 is full. A record of 0 turns the
  // card gray and stops it from being dragged.
  if (deployType != DeployType::PVE_CLIMB_TOWER) return 1;
  auto tower = mvc->Find<IClimbingTowerModel>()->ClimbingTowerData();
  auto record = tower->heroList.find([&](const Ref<DAOPagodaHero>& each) { return each->id == unit.id; });
  return record ? float(record->hp) : 1;
}

void FormationHeroItem::SetGray() {
  bool isDead = HpBar->fillAmount() <= 0;
  showGray(*iconParent, isDead);
  showGray(npcBg->node(), isDead);
}

// Dragging

void FormationHeroItem::BeginDrag(const PointerEvent&) {
  auto team = goBattleItem.lock();
  // A second finger on another card is refused here, and isDragged then drops the rest of its
  // events.
  if (!team || team->dragged) return;
  team->dragged = this;
  if (isLeftGoBattle) {
    MoveItem = root();
  } else {
    // Filled before it is shown, so the unit of the last drag doesn't appear.
    SetDragItemData();
    MoveItem->setActive(true);
    MoveItem->moveToFront();
  }
  OnBeginDragHandle(*this);
}

void FormationHeroItem::SetDragItemData() {
  auto standIn = goBattleItem->moveItem;
  standIn->SetDeployType(deployType);
  standIn->SetData(Data());
}

bool FormationHeroItem::isDragged() const {
  return goBattleItem && goBattleItem->dragged.lock().get() == this;
}

void FormationHeroItem::OnDrag(const PointerEvent& event) {
  if (!isDragged()) return;
  auto place = Canvas::toWorld(event.position, Rect::of(*MoveItem));
  if (!place) return;
  MoveItem->setPosition(isLeftGoBattle ? *place : *place + offset * narrowness());
  OnDragHandle(event.position, *this);
}

/// An upright screen shows the same unit larger.
float FormationHeroItem::narrowness() const {
  // A screen of 1080 by 1920 gives 0.5625, so the move item keeps 0.5625 of its offset from the
  // finger; 1920 by 1080 is capped at 1.
  Vec2 screen = Rect::of(node()).canvas()->root().size();
  return std::min(ratio(screen.x, screen.y), 1.f);
}

void FormationHeroItem::EndDrag(const PointerEvent& event) {
  if (!isDragged()) return;
  // Let go before the panel is told. The panel's handler comes last because it may destroy this
  // card, when the card leaves the team.
  goBattleItem->dragged = {};
  if (!isLeftGoBattle) MoveItem->setActive(false);
  OnEndDragHandle(event.position, *this);
}

}  // namespace Kiv::UI
