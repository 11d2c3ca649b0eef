// How the player chooses his move: a skill, then its target. One tap on a target, or a second one on the
// skill, is enough.
#include "battle/hud/BattleUIController.h"
#include "framework/messages/GameNotifyIds.h"

namespace Kiv::Battle3 {

namespace {

constexpr int CAST_AT_PLACE = 260;  // a `cast_target`; otherwise it is made of bits:
constexpr int HITS_ENEMIES = 2, HITS_LIVING = 16, HITS_DEAD = 32;
constexpr int slotsByPriority[] = {2, 1, 3, 5, 6, 4};  // whom a skill rather hits

Ref<ActorPosition> findPlace(const AvatarSkill& skill, const ActorPosition& place) {
  if (!skill.targetRange) return {};
  return skill.targetRange->find([&](const Ref<ActorPosition>& each) { return each->Equals(place); });
}

Ref<ActorPosition> preferredTarget(const AvatarSkill& skill) {
  for (int slot : slotsByPriority)
    if (auto place = skill.targetRange->find([&](const Ref<ActorPosition>& each) {
          return each->slot == slot;
        }))
      return place;
  return skill.targetRange->first();
}

}  // namespace

void BattleUIController::OnRoundInput() {
  IsInputComplete = false;
  battleModel_->inputOption = BattleInputType::Cast;
  if (!SelectDefaultSkill() || !SelectDefaultTarget()) {
    InputComplete();
    battleModel_->InputSkip();
    return;
  }
  battlePanel->RefreshSkills(*battleModel_->caster);
  battlePanel->RefreshSelectCaster(*battleModel_->caster);
  UpdateSelectSkill();
  battlePanel->fingerEnabled(true);
}

bool BattleUIController::SelectDefaultSkill() {
  castSkill_ = battleModel_->caster->skills.find([](const Ref<AvatarSkill>& skill) {
    return skill->CanBeCast();
  });
  battleModel_->castSkill = castSkill_;
  return bool(castSkill_);
}

/// The one whom he hit last, else the first place.
bool BattleUIController::SelectDefaultTarget() {
  auto last = battleModel_->lastCastTarget.orElse(battleModel_->caster->id, nullptr);
  targetSlot_ = last ? findPlace(*castSkill_, *last) : nullptr;
  if (!targetSlot_) {
    auto range = *castSkill_->targetRange;
    range.sortBy([](const Ref<ActorPosition>& place) { return place->slot; });
    targetSlot_ = range.first();
  }
  battleModel_->targetSlot = targetSlot_;
  return targetSlot_->IsValid();
}

// Skills

void BattleUIController::OnSelectSkill(const Ref<AvatarSkill>& skill) {
  if (!skill->Avaiable() || IsInputComplete) return;
  if (skill == castSkill_) return InputComplete();
  castSkill_ = skill;
  UpdateSelectSkill();
}

void BattleUIController::UpdateSelectSkill() {
  UpdateSkillSelectMode(castSkill_->config()->cast_target == CAST_AT_PLACE);
  battlePanel->RefreshSelectSkill(castSkill_);
  auto target = targetSlot_ ? findPlace(*castSkill_, *targetSlot_) : nullptr;
  chooseTarget(target ? target : preferredTarget(*castSkill_));
  markTargets();
}

/// Of those who can be hit the friends are marked; of the enemies those who can not.
void BattleUIController::markTargets() {
  battlePanel->ClearHudTargetMark();
  int targets = castSkill_->config()->cast_target;
  if (!(targets & (HITS_LIVING | HITS_DEAD))) return;
  bool hitsEnemies = targets & HITS_ENEMIES;
  for (const Ref<AvatarInfo>& actor :
       hitsEnemies ? battleModel_->rivalAvatars() : battleModel_->hostAvatars()) {
    bool inRange = bool(findPlace(*castSkill_, *actor->slot));
    if (hitsEnemies ? !inRange && actor->isAlive() : inRange)
      battlePanel->TargetMarkStatus(actor->id, !hitsEnemies);
  }
}

// Targets

void BattleUIController::chooseTarget(const Ref<ActorPosition>& target) {
  targetSlot_ = target;
  battlePanel->RefreshSelectTarget(*target);
}

void BattleUIController::PosClickCallback(const ActorPosition& place) {
  if (!canChoose()) return;
  auto target = findPlace(*castSkill_, place);
  if (!target) return notifier->SendNotify(GameNotifyIds::SHOW_POPUP_MSG, "TEXT_INPUT_INVALID_TARGET");
  chooseTarget(target);
  InputComplete();
}

void BattleUIController::OnTargetSwap(Direction direction) {
  if (!canChoose()) return;
  auto& range = *castSkill_->targetRange;
  int known = range.indexWhere([&](const Ref<ActorPosition>& place) { return place == targetSlot_; });
  int step = direction == Direction::Right ? 1 : -1;
  chooseTarget(range[known < 0 ? 0 : (range.size() + known + step) % range.size()]);
}

// The end

void BattleUIController::InputComplete() {
  endChoice();
  battleModel_->inputOption = BattleInputType::Cast;
  battleModel_->castSkill = castSkill_;
  battleModel_->targetSlot = std::exchange(targetSlot_, nullptr);
}

void BattleUIController::endChoice() {
  IsInputComplete = true;
  battlePanel->HideSkills();
  battlePanel->HideHalos();
  battlePanel->ClearHudTargetMark();
  battlePanel->fingerEnabled(false);
}

// Taps on the field

void BattleUIController::listenToPlaces() {
  auto field = battleModel_->avatarMgr->scene.lock();
  if (!field) return;
  auto listen = [&](const List<Ref<Node>>& places, int camp) {
    for (int i = 0; i < places.size(); ++i) {
      places[i]->componentOrAdd<BoxCollider>();
      places[i]->componentOrAdd<ModelPointer>()->OnClick = {
          this, [this, camp, slot = i + 1] { PosClickCallback(ActorPosition(camp, slot)); }};
    }
  };
  listen(field->playerPositions, battleModel_->dataProvider->hostCampId);
  listen(field->enemyPositions, battleModel_->dataProvider->rivalCampId);
}

void BattleUIController::listenTo(const Ref<AvatarInfo>& actor) {
  auto view = actor->avatarView.lock();
  if (!view || !view->modelPointer) return;
  view->modelPointer->OnClick = {this, [this, actor] { PosClickCallback(*actor->slot); }};
  view->modelPointer->OnLongPress = {this, [this, actor] { Release(actor); }};
}

/// Either the actors can be tapped or the places, since they stand in front of each other.
void BattleUIController::UpdateSkillSelectMode(bool hitSlot) {
  for (const Ref<AvatarInfo>& actor : battleModel_->allAvatars()) {
    auto view = actor->avatarView.lock();
    bool isThere = actor->isAlive() || battleModel_->IsActorInHostTeam(*actor);
    if (view && view->modelPointer) view->modelPointer->Active(isThere && !hitSlot);
  }
  auto field = battleModel_->avatarMgr->scene.lock();
  if (!field) return;
  for (auto* places : {&field->playerPositions, &field->enemyPositions})
    for (const Ref<Node>& place : *places) place->component<ModelPointer>()->Active(hitSlot);
}

}  // namespace Kiv::Battle3
