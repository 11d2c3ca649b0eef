/*
 * Plays a group of timeline events on the hero beside it. A request loads the timeline, then the
 * effects and sounds that the group names, and puts the events in a queue from which onFrame takes
 * them as their time comes. The queue is also the state: a group is playing as long as events are
 * left in it. Handling an event only sets something off, so effects and sounds may outlast the
 * group.
 */
#include "assets/DisplaySequence.h"

#include "assets/Addresses.h"
#include "assets/Effect.h"
#include "core/UtilTools.h"
#include "engine/core/class_tables.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyCenter.h"
#include "framework/messages/SoundNotifyArg.h"

ENGINE_CLASS(Kiv::Game::DisplaySequence, (engine::Component), (currentTime))

namespace Kiv::Game {

using namespace Battle3;

namespace {

// The set drops duplicates, so each address is asked for once; blank names leave an empty one,
// which is removed at the end.
List<std::string> neededBy(const TimelineEventGroup& group) {
  Set<std::string> addresses;
  for (const auto& effect : group.vfx) addresses.add(Addresses::GetSkillEffectAddress(effect->vfxName));
  for (const auto& sound : group.sfx) addresses.add(Addresses::GetMusicAddress(sound->sfxName));
  addresses.remove("");
  return addresses.items();
}

}  // namespace

Task<> DisplaySequence::PlaySequence(TimelineEventGroupType type) {
  // A request that is still loading does not count as playing, so a second one gets past this line
  // and overtakes it.
  if (isPlaying()) co_return;
  Ref<DisplaySequence> self = this;
  int turn = ++turn_;
  std::string address = HeroAssetAddress::GetTimelineAddress(heroMaker()->hero);
  if (!ActorAssetProvider::IsAssetAvaiable(address))
    co_await ResourceManager::LoadAssets({address}, ActorAssetProvider::cache());
  auto config = ActorAssetProvider::GetAsset<TimelineConfig>(address);
  auto group = config ? config->FindGroup(type) : nullptr;
  if (!group || group->eventCount() == 0) co_return;

  co_await ResourceManager::LoadAssets(neededBy(*group), ActorAssetProvider::cache());
  // If a second request came during the load, turn is 1 and turn_ is 2, and the older one ends
  // without playing. The component may also have gone in the meantime.
  if (!self || turn != turn_) co_return;
  Play(group);
  co_await until([self] { return !self || !self->isPlaying(); });
}

void DisplaySequence::Play(const Ref<TimelineEventGroup>& group) {
  currentTime = 0;
  events_.clear();
  if (!group) return;
  // The order matters: onFrame looks only at the front, so an event queued behind a later one
  // would have to wait for it.
  for (auto each = group->GetEnumerator(); each->MoveNext();) events_.push_back(each->Current());
}

void DisplaySequence::onFrame() {
  if (events_.empty()) return;
  currentTime += clock().delta;
  // One frame may bring several events: with a delta of 0.2 from the start, those at 0.1 and 0.15
  // both happen now, in their order.
  while (!events_.empty() && events_.front()->evtTime <= currentTime) {
    Ref<TimelineEvent> event = events_.front();
    // Taken out before it is handled, while the local reference keeps the event alive.
    events_.pop_front();
    handle(event);
  }
}

void DisplaySequence::handle(const Ref<TimelineEvent>& event) {
  if (auto animation = event.to<TimelineEventActorAnimation>()) {
    heroMaker()->Skeleton->PlayAnimation(animation->animName);
  } else if (auto active = event.to<TimelineEventActorActive>()) {
    heroMaker()->Skeleton->node().setActive(active->isActive);
  } else if (auto effect = event.to<TimelineEventPlayVFX>()) {
    playEffect(effect->vfxName);
  } else if (auto sound = event.to<TimelineEventPlaySFX>()) {
    auto arg = make<SoundNotifyArg>(sound->sfxName, SoundType::SFX, sound->loop);
    arg->Cache = sound->cache;
    NotifyCenter::Instance()->Send(GameNotifyIds::SCENE_PLAYSFX, arg);
  }
}

void DisplaySequence::playEffect(const std::string& name) {
  auto shown = ActorAssetProvider::BorrowSceneObject(Addresses::GetSkillEffectAddress(name));
  if (!shown) return;
  auto effect = shown->component<BattleEffect>();
  // Without this component there is neither a place nor a duration for the effect, so the instance
  // goes at once.
  if (!effect) return destroyNow(shown);
  auto place = heroMaker()->Skeleton->FindEffectPosition(effect->location);
  UtilTools::SetParent(place, shown, false);
  UtilTools::SetLayer(shown, node().layer);
  effect->Play();
  // Looping effects, and those of 0.01 seconds or less, are not scheduled for removal here.
  if (!effect->loop && effect->time > 0.01f) destroy(shown, effect->time);
}

}  // namespace Kiv::Game
