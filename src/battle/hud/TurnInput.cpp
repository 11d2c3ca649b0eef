// How the player chooses his move: a skill, then its target. One tap on a target, or a second one on the
// skill, is enough.
#include "battle/hud/BattleUIController.h"
#include "framework/messages/GameNotifyIds.h"

namespace Kiv::Battle3 {

namespace {

constexpr int CAST_AT_PLACE = 260;  // a `cast_target`; otherwise it is made of bits:
constexpr int HITS_ENEMIES = 2, HITS_LIVING = 16, HITS_DEAD = 32;

Ref<ActorPosition> findPlace(const AvatarSkill& skill, const ActorPosition& place) {
  if (!skill.targetRange) return {};
  return skill.targetRange->find([&](const Ref<ActorPosition>& each) { return each->Equals(place); });
}

}  // namespace

void BattleUIController::OnRoundInput() {
  IsInputComplete = false;
  battleModel->inputOption = BattleInputType::Cast;
  if (!SelectDefaultSkill() || !SelectDefaultTarget()) {
    InputComplete();
    battleModel->InputSkip();
    return;
  }
  battlePanel->RefreshSkills(*battleModel->caster);
  battlePanel->RefreshSelectCaster(*battleModel->caster);
  UpdateSelectSkill(castSkill);
  battlePanel->fingerEnabled(true);
}

bool BattleUIController::SelectDefaultSkill() {
  castSkill = battleModel->caster->skills.find([](const Ref<AvatarSkill>& skill) {
    return skill->CanBeCast();
  });
  battleModel->castSkill = castSkill;
  return bool(castSkill);
}

/// The one whom he hit last, else the first place.
bool BattleUIController::SelectDefaultTarget() {
  auto last = battleModel->lastCastTarget.orElse(battleModel->caster->id, nullptr);
  targetSlot = last ? findPlace(*castSkill, *last) : nullptr;
  if (!targetSlot) {
    auto range = *castSkill->targetRange;
    range.sortBy([](const Ref<ActorPosition>& place) { return place->slot; });
    targetSlot = range.first();
  }
  battleModel->targetSlot = targetSlot;
  return targetSlot->IsValid();
}

// Skills

void BattleUIController::OnSelectSkill(const Ref<AvatarSkill>& skill) {
  if (!skill->Avaiable() || IsInputComplete) return;
  battleModel->castSkill = skill;
  battleModel->targetSlot = skill->targetRange->first();
  SelectSkill(skill);
}

void BattleUIController::SelectSkill(const Ref<AvatarSkill>& skill) {
  if (skill == castSkill) return InputComplete();
  castSkill = skill;
  UpdateSelectSkill(skill);
}

/// The target stays, where the skill can reach it.
void BattleUIController::UpdateSelectSkill(const Ref<AvatarSkill>& skill) {
  UpdateSkillSelectMode(skill->config()->cast_target == CAST_AT_PLACE);
  battlePanel->RefreshSelectSkill(skill);
  if (!skill->Avaiable()) return;
  auto kept = targetSlot ? findPlace(*skill, *targetSlot) : nullptr;
  aimAt(kept ? kept : SelectTargetByPriority(*skill));
  markTargets(*skill);
}

/// Of those who can be hit the friends are marked; of the enemies those who can not.
void BattleUIController::markTargets(const AvatarSkill& skill) {
  battlePanel->ClearHudTargetMark();
  int targets = skill.config()->cast_target;
  if (!(targets & (HITS_LIVING | HITS_DEAD))) return;
  bool hitsEnemies = targets & HITS_ENEMIES;
  for (const Ref<AvatarInfo>& actor :
       hitsEnemies ? battleModel->rivalAvatars() : battleModel->hostAvatars()) {
    bool inRange = bool(findPlace(skill, *actor->slot));
    if (hitsEnemies ? !inRange && actor->isAlive() : inRange)
      battlePanel->TargetMarkStatus(actor->id, !hitsEnemies);
  }
}

// Targets

Ref<ActorPosition> BattleUIController::SelectTargetByPriority(const AvatarSkill& skill) const {
  if (!skill.Avaiable()) return {};
  for (int index : selectSlotPriority)
    for (const Ref<ActorPosition>& place : *skill.targetRange)
      if (place->slot == index + 1) return place;
  return skill.targetRange->first();
}

void BattleUIController::aimAt(const Ref<ActorPosition>& target) {
  targetSlot = target;
  battlePanel->RefreshSelectTarget(*target);
}

void BattleUIController::PosClickCallback(const ActorPosition& selectSlot) {
  if (!canChoose()) return;
  auto target = findPlace(*castSkill, selectSlot);
  if (!target) return notifier->SendNotify(GameNotifyIds::SHOW_POPUP_MSG, "TEXT_INPUT_INVALID_TARGET");
  SelectTarget(target);
}

void BattleUIController::SelectTarget(const Ref<ActorPosition>& slot) {
  aimAt(slot);
  InputComplete();
}

void BattleUIController::OnTargetSwap(Direction direction) {
  if (!canChoose()) return;
  auto& range = *castSkill->targetRange;
  int known = range.indexWhere([&](const Ref<ActorPosition>& place) {
    return targetSlot && place->Equals(*targetSlot);
  });
  int step = direction == Direction::Right ? 1 : -1;
  aimAt(range[known < 0 ? 0 : (range.size() + known + step) % range.size()]);
}

// The end

void BattleUIController::InputComplete() {
  endChoice();
  battleModel->inputOption = BattleInputType::Cast;
  battleModel->castSkill = castSkill;
  battleModel->targetSlot = std::exchange(targetSlot, nullptr);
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
  auto field = battleModel->avatarMgr->scene.lock();
  if (!field) return;
  auto listen = [&](const List<Ref<Node>>& places, int camp) {
    for (int i = 0; i < places.size(); ++i) {
      if (!places[i]->component<BoxCollider>()) places[i]->add<BoxCollider>()->size = SLOT_COLLIDER_SIZE;
      places[i]->componentOrAdd<ModelPointer>()->OnClick = {
          this, [this, camp, slot = i + 1] { PosClickCallback(ActorPosition(camp, slot)); }};
    }
  };
  listen(field->playerPositions, battleModel->dataProvider->hostCampId);
  listen(field->enemyPositions, battleModel->dataProvider->rivalCampId);
}

/// Whom he means is settled by the first touch. By the click a guide has put down whom it had lifted.
void BattleUIController::listenTo(const Ref<AvatarInfo>& actor) {
  auto view = actor->avatarView.lock();
  if (!view || !view->modelPointer) return;
  auto meant = [this, actor] { return touched_ ? std::exchange(touched_, nullptr) : actor; };
  view->modelPointer->OnPressDown = {this, [this, actor] { touched_ = meantBy(actor); }};
  view->modelPointer->OnClick = {
      this, [this, meant] {
        if (battlePanel) battlePanel->OnPlace(*meant()->slot);
      }};
  view->modelPointer->OnLongPress = {this, [this, meant] { Release(meant()); }};
}

/// Large bodies cover small ones: of all below the finger, the one whose middle is nearest.
Ref<AvatarInfo> BattleUIController::meantBy(const Ref<AvatarInfo>& touched) const {
  auto camera = mainCamera();
  auto view = touched->avatarView.lock();
  if (!camera || !view) return touched;
  auto& fingers = input().touches();
  Vec2 finger = fingers.empty() ? input().position() : fingers.last().position;  // others may rest on heroes
  int layer =
      view->node().componentBelow<BoxCollider>()->node().layer;  // a guide lifts him out of the others
  auto boxes = castRay(camera->ray(finger), camera->far, layerMask(layer));
  auto below = battleModel->allAvatars().where([&](const Ref<AvatarInfo>& actor) {
    auto body = actor->avatarView.lock();
    return body && body->modelPointer && body->modelPointer->Active() && boxes.any([&](const RayHit& hit) {
      return hit.collider->node().isBelow(body->node());
    });
  });
  below.sortBy([&](const Ref<AvatarInfo>& actor) {
    return glm::distance(Vec2(camera->toScreen(actor->avatarView.lock()->middle())), finger);
  });
  return below.empty() ? touched : below.first();
}

/// Either the actors can be tapped or the places, since they stand in front of each other.
void BattleUIController::UpdateSkillSelectMode(bool hitSlot) {
  for (const Ref<AvatarInfo>& actor : battleModel->allAvatars()) {
    auto view = actor->avatarView.lock();
    bool isThere = actor->isAlive() || battleModel->IsActorInHostTeam(*actor);
    if (view && view->modelPointer) view->modelPointer->Active(isThere && !hitSlot);
  }
  auto field = battleModel->avatarMgr->scene.lock();
  if (!field) return;
  for (auto* places : {&field->playerPositions, &field->enemyPositions})
    for (const Ref<Node>& place : *places) place->component<ModelPointer>()->Active(hitSlot);
}

}  // namespace Kiv::Battle3
