// What a dropped card does to the team.
#include "battle/logic/Neighbours.h"
#include "features/teams/FormationPanel.h"
#include "features/teams/TeamModel.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"

namespace Kiv::UI {

namespace {

bool isOver(Vec2 point, Node& place) { return Canvas::contains(point, Rect::of(place)); }

bool shows(const Ref<FormationHeroItem>& card, const DAOHero& unit) {
  auto own = card ? card->GetItemData() : nullptr;
  return own && own->id == unit.id;
}

}  // namespace

// The places of the team

Ref<FormationHeroItem> FormationPanel::CreateGoBattleItem(
    const Ref<Object>& itemTemplate, const Ref<DAOHero>& unit, const Ref<Node>& parent, int slot) {
  auto card = InstantiateViewComponent<FormationHeroItem>(itemTemplate, parent);
  // RefreshView reads the team, the deploy type and isLeftGoBattle, so all three are set before
  // the card gets its unit.
  goBattleItem->cards[slot] = card;
  card->goBattleItem = goBattleItem;
  card->SetDeployType(currentDeployType);
  card->isLeftGoBattle = true;
  card->OnBeginDragHandle = {this, &FormationPanel::LeftDragBeginHandle};
  card->OnDragHandle = {this, &FormationPanel::LeftDragHandle};
  card->OnEndDragHandle = {this, &FormationPanel::LeftDragEndHandle};
  card->SetData(unit);
  putOn(slot, *card);
  return card;
}

/// The first two places lie higher in the picture.
void FormationPanel::putOn(int slot, FormationHeroItem& card) {
  // Also brings home a card that LeftDragBeginHandle hung below the panel. With anchors and pivot
  // in the middle, local position 0 is the centre of the place; slots 0 and 1 sit 20 above it.
  constexpr Vec2 middle{0.5f};
  card.node().setParent(Slots[slot].get(), Place::Local);
  Rect& rect = Rect::of(card.node());
  rect.setAnchors({middle, middle});
  rect.setPivot(middle);
  card.node().setLocalPosition(Vec3(0, slot < 2 ? 20 : 0, 0));
}

// The highlight is also state: RightEndDragHandle reads it back through isLit to learn where the
// card lands.
void FormationPanel::light(int slot, bool lit) { Slots[slot]->child("ImageSelect")->setActive(lit); }
bool FormationPanel::isLit(int slot) const { return Slots[slot]->child("ImageSelect")->active(); }

void FormationPanel::HideSelectBox() {
  for (int slot = 0; slot < Slots.size(); ++slot) light(slot, false);
}

bool FormationPanel::isMoreMaxLimit() const {
  return goBattleItem->cards.count([](const Ref<FormationHeroItem>& card) {
    return bool(card);
  }) >= TeamModel::MAX_MEMBERS;
}

bool FormationPanel::isLimitOneHero(const DAOHero& unit) const {
  if (currentDeployType == DeployType::PVE_CLIMB_TOWER) {
    // The tower goes by the living heroes in its own list, not by the places: with one alive a
    // hero gives true, with two false.
    auto tower = mvc->Find<IClimbingTowerModel>()->ClimbingTowerData();
    int alive = tower->heroList.count([](const Ref<DAOPagodaHero>& hero) {
      return hero->roleType == ActorType::Hero && hero->hp > 0;
    });
    return unit.bIsHero && alive < 2;
  }
  int heroes = goBattleItem->cards.count([](const Ref<FormationHeroItem>& card) {
    return card && card->GetItemData()->bIsHero;
  });
  // The unit itself is taken off when it is a hero: one hero placed gives 1 - 1 = 0 and true, two
  // give 1 and false. An NPC takes nothing off, so it gets true only while no hero is placed.
  return heroes - int(unit.bIsHero) < 1;
}

// A card from the lists joins the team

/// They overlap a little, and only one of them counts.
int FormationPanel::slotAt(Vec2 point) const {
  // The first match wins; a negative index means the point is over no place.
  return Slots.indexWhere([&](const Ref<Node>& slot) { return isOver(point, *slot); });
}

void FormationPanel::RightDragHandle(Vec2 point, FormationHeroItem&) {
  int over = slotAt(point);
  for (int slot = 0; slot < Slots.size(); ++slot) light(slot, slot == over);
}

// The drop goes by the place lit in the last move, not by the point where the finger rose.
void FormationPanel::RightEndDragHandle(Vec2, FormationHeroItem& card) {
  auto unit = card.GetItemData();
  for (int slot = 0; slot < Slots.size(); ++slot)
    if (isLit(slot)) join(unit, slot);
  HideSelectBox();
}

void FormationPanel::join(const Ref<DAOHero>& unit, int slot) {
  // A taken place only changes its unit, so this works with a full team, too. A refusal returns
  // before the lists refresh.
  if (auto card = goBattleItem->cards[slot])
    card->SetData(unit);
  else if (isMoreMaxLimit())
    return Ask::Tell("TEXT_FORMATION_MAX");
  else
    CreateGoBattleItem(itemTemplate, unit, Slots[slot], slot);
  // Marks the list card of the new member and stops it from being dragged, which keeps a unit from
  // joining twice.
  RefreshRightItemSelectStatus();
  NotifyHelper::Send(GameNotifyIds::TEAM_CHANGE2NEWBIE);
}

// A card of the team moves, changes places or leaves

void FormationPanel::LeftDragBeginHandle(FormationHeroItem& card) { card.node().setParent(&node()); }

void FormationPanel::LeftDragHandle(Vec2 point, FormationHeroItem& card) {
  int over = slotAt(point);
  for (int slot = 0; slot < Slots.size(); ++slot)
    light(slot, slot == over && goBattleItem->cards[slot] != Ref(&card));
  SelectBg->setActive(isOver(point, *SelectBg));
}

void FormationPanel::LeftDragEndHandle(Vec2 point, FormationHeroItem& card) {
  NotifyHelper::Send(GameNotifyIds::TEAM_CHANGE2NEWBIE);
  // A drop outside both the background and the places, or on the card's own place, puts it back
  // where it came from.
  int from = goBattleItem->cards.indexOf(&card);
  if (isOver(point, *SelectBg))
    leave(card);
  else if (!moveToSlotAt(point, from))
    putOn(from, card);
  SelectBg->setActive(false);
  HideSelectBox();
}

void FormationPanel::leave(FormationHeroItem& card) {
  auto unit = card.GetItemData();
  // The places are freed before the lists refresh, since their cards ask Has() whether the unit is
  // still in the team.
  for (auto& each : goBattleItem->cards)
    if (shows(each, *unit)) each = nullptr;
  Ref<Node> root = card.root();
  card.OnDestroy();
  destroy(root);
  RefreshRightItemSelectStatus();
  toggleMgr->Active(TabGroup[unit->bIsHero ? Heroes : Npcs]);
  HeroItemInPage(initTabIndex, unit->id);
}

/// False when there is no other place below the finger.
bool FormationPanel::moveToSlotAt(Vec2 point, int from) {
  int to = slotAt(point);
  if (to < 0 || to == from) return false;
  // Works for a free place, too: moving from 0 to a free 3 leaves null at 0, and only place 3 gets
  // a card put on it.
  std::swap(goBattleItem->cards[to], goBattleItem->cards[from]);
  for (int slot : {to, from})
    if (auto card = goBattleItem->cards[slot]) putOn(slot, *card);
  return true;
}

}  // namespace Kiv::UI
