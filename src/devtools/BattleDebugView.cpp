/*
 * Lets a person pick caster, skill and target from three dropdowns and marks the choice on the
 * field with two halos. Choosing a caster refills the skills and then chooses one, which updates
 * the Go button and the halos. SetupActors opens a round and EndRound closes it; isWaiting_
 * carries that state to the button and the halos.
 */
#include "devtools/BattleDebugView.h"

#include "battle/actors/AvatarView.h"
#include "battle/BattleScene.h"
#include "battle/playback/BattleModel.h"
#include "core/GameConstants.h"

namespace Kiv::Battle3 {

void BattleDebugView::OnInitialize() {
  OnTap(BtnGo, {this, [this] { OnGo(); }});
  OnTap(BtnClose, {this, [this] { OnClose(); }});
  ButtonExtentions::Hide(BtnClose);
  DpdCaster->chosen.set({this, &BattleDebugView::chooseCaster});
  DpdSkill->chosen.set({this, &BattleDebugView::chooseSkill});
  DpdTarget->chosen.set({this, &BattleDebugView::chooseTarget});
  listTargets();
}

void BattleDebugView::listTargets() {
  auto battle = mvc->Find<BattleModel>()->dataProvider;
  // Rivals come first, so that targetSlots[0], the target at the start, is not on the host's side.
  for (int camp : {battle->rivalCampId, battle->hostCampId})
    for (int slot = BattleConstants::MIN_ACTOR_SLOT; slot <= BattleConstants::MAX_ACTOR_SLOT; ++slot)
      targetSlots.add(make<ActorPosition>(camp, slot));
  DpdTarget->setOptions(targetSlots.map([this](const auto& place) {
    return Dropdown::Option{labelOf(*place), {}};
  }));
  targetSlot = targetSlots[0];
}

std::string BattleDebugView::labelOf(const ActorPosition& place) const {
  bool isHost = place.camp == mvc->Find<BattleModel>()->dataProvider->hostCampId;
  return format("{0} | {1}", isHost ? "Host" : "Rival", place.slot);
}

void BattleDebugView::SetupActors(const List<Ref<AvatarInfo>>& all) {
  actors = all;
  isWaiting_ = true;
  DpdCaster->setOptions(actors.map([this](const auto& actor) {
    return Dropdown::Option{labelOf(*actor->slot), {}};
  }));
  // indexOf gives -1 when the last caster is no longer among the actors; the first one is then
  // taken.
  chooseCaster(std::max(actors.indexOf(caster), 0));
}

void BattleDebugView::EndRound() {
  isWaiting_ = false;
  BtnGo->setInteractable(false);
  showHalos();
}

void BattleDebugView::chooseCaster(int index) {
  caster = actors.hasIndex(index) ? actors[index] : nullptr;
  DpdCaster->setIndex(index);
  List<Ref<AvatarSkill>> skills = caster ? caster->skills : List<Ref<AvatarSkill>>();
  DpdSkill->setOptions(skills.map([](const Ref<AvatarSkill>& each) {
    auto row = each->config();
    return Dropdown::Option{format("{0} | {1}", each->id, row ? row->time_line : ""), {}};
  }));
  // `skill` is still the one chosen before, perhaps another caster's. Comparing ids keeps the
  // choice if this caster has the same skill; otherwise the first is taken.
  chooseSkill(
      std::max(skills.indexWhere([this](const auto& each) { return skill && each->id == skill->id; }), 0));
}

void BattleDebugView::chooseSkill(int index) {
  skill = caster && caster->skills.hasIndex(index) ? caster->skills[index] : nullptr;
  DpdSkill->setIndex(index);
  BtnGo->setInteractable(isWaiting_ && skill);
  showHalos();
}

void BattleDebugView::chooseTarget(int index) {
  targetSlot = targetSlots[index];
  showHalos();
}

void BattleDebugView::showHalos() {
  // The caster's figure is held weakly and may be gone, in which case his halo is hidden.
  auto figure = caster ? caster->avatarView.lock() : nullptr;
  showHalo(casterHalo_, "Effect/ui-battle-002", figure ? Ref<Node>(&figure->node()) : nullptr);

  auto field = mvc->scene().to<BattleScene>();
  bool isHost = targetSlot->camp == mvc->Find<BattleModel>()->dataProvider->hostCampId;
  const List<Ref<Node>>& places = isHost ? field->playerPositions : field->enemyPositions;
  // Slots count from 1, the lists of places from 0.
  int place = targetSlot->slot - 1;
  showHalo(targetHalo_, "Effect/ui-battle-003", places.hasIndex(place) ? places[place] : nullptr);
}

void BattleDebugView::showHalo(Ref<Node>& halo, const std::string& address, const Ref<Node>& place) {
  // Each halo is made on first use and then only moved, shown or hidden.
  if (!halo) halo = GetDependency<Template>(address)->instantiate();
  halo->setActive(isWaiting_ && place);
  halo->setLayer(GameConstants::LAYER_AVATAR());  // which the field's camera sees
  if (place) halo->setPosition(place->position());
}

}  // namespace Kiv::Battle3
