#include "features/teams/FormationHeroItem.h"

#include "battle/logic/Neighbours.h"
#include "config/GameConfigMgr.h"
#include "core/Actors.h"
#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::UI::FormationItemDrag, (engine::Component), (AllowDrag))
ENGINE_CLASS(Kiv::UI::FormationHeroItem, (LumoSDK::UI::IUIScrollItem), (isLeftGoBattle))

namespace Kiv::UI {

// The finger

bool FormationItemDrag::wantsPointer(const PointerEvent& event) const {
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
  auto team = team_.lock();
  return unit && team && team->Has(unit->id);
}

bool FormationTeam::Has(const std::string& id) const {
  return cards.any([&](const Ref<FormationHeroItem>& card) {
    auto unit = card ? card->GetItemData() : nullptr;
    return unit && unit->id == id;
  });
}

void FormationHeroItem::RefreshView() {
  auto unit = GetItemData();
  portrait_->SetData(unit);
  auto team = team_.lock();
  bool isMoveItem = team && team->moveItem == Ref(this);
  bool isTaken = !isLeftGoBattle && !isMoveItem && IsGotoBattle();
  ImageSelect->setActive(isTaken);
  Hp->setActive(bool(unit));
  float left = unit ? healthLeft(*unit) : 0;
  drag_->AllowDrag = unit && !isTaken && left > 0;
  if (unit) showHealth(*unit, left);
}

/// Only the tower's wounds stay. Whom it doesn't know yet is unhurt.
float FormationHeroItem::healthLeft(const DAOHero& unit) const {
  auto team = team_.lock();
  if (!team || team->deployType != DeployType::PVE_CLIMB_TOWER) return 1;
  auto tower = mvc->Find<IClimbingTowerModel>();
  auto data = tower ? tower->ClimbingTowerData() : nullptr;
  if (!data) return 1;
  auto record = data->heroList.find([&](const Ref<DAOPagodaHero>& each) { return each->id == unit.id; });
  return record ? float(record->hp) : 1;
}

void FormationHeroItem::showHealth(const DAOHero& unit, float left) {
  constexpr int heroTiers = 1;
  int most = make<HeroInfo>(GetItemData())->Hp();
  HpBar->setFillAmount(left);
  HpRuler->SetValue(GameConfigMgr::Instance()->FindHpTier(heroTiers, most));
  bool isDead = left <= 0;
  showGray(unit.bIsHero ? *portrait_->iconParent : portrait_->npcBg->node(), isDead);
}

// Dragging

Node& FormationHeroItem::moving() const { return isLeftGoBattle ? node() : team_->moveItem->node(); }

void FormationHeroItem::BeginDrag(const PointerEvent&) {
  auto team = team_.lock();
  if (!team || team->dragged) return;
  team->dragged = this;
  if (!isLeftGoBattle) {
    team->moveItem->SetData(Data());
    team->moveItem->node().setActive(true);
    team->moveItem->node().moveToFront();
  }
  OnBeginDragHandle(*this);
}

void FormationHeroItem::OnDrag(const PointerEvent& event) {
  constexpr Vec3 besideTheFinger{-1, 1, 0};
  auto team = team_.lock();
  if (!team || team->dragged != this) return;
  auto place = Canvas::toWorld(event.position, Rect::of(moving()));
  if (!place) return;
  moving().setPosition(isLeftGoBattle ? *place : *place + besideTheFinger);
  OnDragHandle(event.position, *this);
}

void FormationHeroItem::EndDrag(const PointerEvent& event) {
  auto team = team_.lock();
  if (!team || team->dragged != this) return;
  team->dragged = {};
  if (!isLeftGoBattle) moving().setActive(false);
  OnEndDragHandle(event.position, *this);
}

}  // namespace Kiv::UI
