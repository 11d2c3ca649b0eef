/*
 * Collects a battle's assets in rounds. The fighters of the set-up are walked first, which puts
 * plain addresses into dependencies and the timelines of skills and buffs into a queue. Each round
 * loads the queued timelines and reads their events for effects, sounds, cameras and monsters,
 * whose own skills may queue more timelines. The rounds end when nothing new was queued; seen_ and
 * the entries in dependencies keep tables that refer back to themselves from going round forever.
 */
#include "startup/scenes/SceneBattleDependProvider.h"

#include "assets/Addresses.h"
#include "assets/HeroAssetAddress.h"
#include "assets/NpcConstructer.h"
#include "config/GameConfigMgr.h"
#include "framework/assets/ResourceManager.h"

namespace Kiv::Scene::Depends {

using namespace Battle3;

namespace {

constexpr int summons = 260;  // cast_target of skills that bring a monster

// A fighter whose skills are null counts as one with an empty list.
List<int> skillsOf(const SyncMsgActorEntry& actor) {
  return actor.skills ? actor.skills->map([](const auto& skill) { return skill->id; }) : List<int>();
}

std::string treeOf(const DAOHero& hero) {
  auto job = GameConfigMgr::Instance()->FindHeroJobInit(hero.job);
  return job ? job->ai : std::string();
}

}  // namespace

SceneBattleDependProvider::SceneBattleDependProvider(const SceneAttribute& scene, Value data)
    : MVCSceneDependProvider(scene, data), dataProvider(data.to<Ref<BattleDataProvider>>()) {
  // The other methods use dataProvider without asking whether it is there, so the constructor has
  // to refuse anything else.
  if (!dataProvider) throw Failure("the battle scene was asked for without a battle");
}

std::string SceneBattleDependProvider::BGM() const {
  return Addresses::GetMusicAddress(dataProvider->displayInfo->bgm);
}

Task<> SceneBattleDependProvider::GetDependencies() {
  co_await MVCSceneDependProvider::GetDependencies();
  GetAllAssets();
  while (!timelines.empty()) {  // a timeline may bring a monster with skills of its own
    // Addresses that the catalogue lacks are not loaded. GetTimelineAssets still takes them off
    // the queue, so they cannot hold up the loop.
    auto existing = timelines.items().where([](const std::string& address) {
      return catalogue().has(address);
    });
    co_await ResourceManager::LoadAssets(existing, assetCache);
    GetTimelineAssets();
  }
}

void SceneBattleDependProvider::GetAllAssets() {
  // Queued whoever fights; this one becomes "Export/Skills/0/hero".
  addSkillTimeline("0", "hero");
  addSkillTimeline("0", "monster");
  addNamed(Addresses::GetAiAddres("default/battle"));
  addNamed(Addresses::GetAiAddres("default/resetskilltarget"));
  if (auto fighters = dataProvider->displayInfo->FindInitMsg<R2LMsgWaveInfo>())
    for (const auto& actor : fighters->actors) addActor(*actor);
}

// Fighters

void SceneBattleDependProvider::addActor(Actor& actor) {
  switch (actor.actorType) {
    case ActorType::Hero:
      return addHero(actor);
    case ActorType::NPC:
      return addNpc(actor);
    case ActorType::Monster:
    case ActorType::Boss:
      return addMonster(actor);
    default:
      // The fighter is skipped and the others are still collected.
      logError(format("[Battle PreLoad] Unknown actorType : {0} !", actor.actorType));
  }
}

void SceneBattleDependProvider::addHero(Actor& actor) {
  auto hero = dataProvider->displayInfo->heroInfo.find([&](const auto& each) {
    return each->id == actor.configId;
  });
  if (!hero) return logError("[Battle PreLoad] Hero Not Found : " + actor.configId + " !");
  HeroAssetAddress::GetPreloadAddress(hero, dependencies, true);
  actor.ai = treeOf(*hero);
  addButtons(actor);
  // The prefix joins two enum values as numbers: category 2 and gender 1 would give "2_1", and the
  // hero's timelines are then looked for under "Export/Skills/2_1/".
  addFighter(format("{0}_{1}", int(hero->jobCategory), int(hero->gender)), treeOf(*hero), skillsOf(actor));
}

void SceneBattleDependProvider::addNpc(Actor& actor) {
  auto npc = dataProvider->displayInfo->npcInfo.find([&](const auto& each) {
    return each->id == actor.configId;
  });
  if (!npc || !npc->npcInfo()) return;
  NpcAssetAddress::GetPreloadAddress(npc, dependencies, true);
  actor.ai = treeOf(*npc);
  addButtons(actor);
  addFighter(npc->npcInfo()->prefabName, treeOf(*npc), skillsOf(actor));
}

void SceneBattleDependProvider::addMonster(Actor& actor) {
  // The set-up carries the id as text, while the monster table is searched by number.
  auto id = parseNumber<int>(actor.configId);
  if (!id) return logError("[Battle PreLoad] Monster Config Id MUST be an int! (" + actor.configId + ")");
  auto shape = GameConfigMgr::Instance()->FindMonsterShapeById(*id);
  if (!shape) return logError("[Battle PreLoad] Monster (" + actor.configId + ") Not Exist!");
  MonsterAssetAddress::GetPreloadAddress(shape, dependencies, true);
  actor.ai = shape->ai;
  addFighter(shape->model, shape->ai, skillsOf(actor));
}

void SceneBattleDependProvider::addFighter(
    const std::string& prefix, const std::string& tree, const List<int>& skills) {
  // Besides those of the skills, a fighter has a timeline named like its prefix, such as
  // "Export/Skills/2_1/2_1".
  addSkillTimeline(prefix, prefix);
  addNamed(Addresses::GetAiAddres(tree));
  for (int skill : skills) addSkill(prefix, skill);
}

/// The pictures on the buttons of his skills, which change with each turn.
void SceneBattleDependProvider::addButtons(const Actor& actor) {
  for (int id : skillsOf(actor))
    if (auto skill = GameConfigMgr::Instance()->FindNewSkillData(id); skill && !skill->skill_icon.empty())
      dependencies.add("Icon/" + skill->skill_icon);
}

void SceneBattleDependProvider::addSummoned(int monsterId) {
  auto shape = GameConfigMgr::Instance()->FindMonsterShapeById(monsterId);
  // Marked before its skills are followed, so a monster that summons its own kind stops here the
  // second time.
  if (!shape || !seen_.add("monster " + std::to_string(monsterId))) return;
  MonsterAssetAddress::GetPreloadAddress(shape, dependencies, true);
  addFighter(shape->model, shape->ai, shape->skillIds);
}

// What they do

void SceneBattleDependProvider::addSkill(const std::string& prefix, int skillId) {
  auto skill = GameConfigMgr::Instance()->FindNewSkillData(skillId);
  // The prefix is part of the key because the same skill has another timeline address for another
  // fighter. Marking comes before the recursion, so a chain of nextturn_skill that returns to its
  // start ends.
  if (!skill || !seen_.add("skill " + prefix + " " + std::to_string(skillId))) return;
  if (skill->nextturn_skill != 0) addSkill(prefix, skill->nextturn_skill);
  // The small addition makes up for a fraction lost in the table's number before int() cuts it
  // off: 1202.9998 becomes 1203.0003 and so 1203, where a plain cast would give 1202.
  if (skill->cast_target == summons) addSummoned(int(skill->compute_para + 0.0005));
  if (!skill->time_line.empty()) addSkillTimeline(prefix, skill->time_line);
  addBuffs(skill->moreover_buff);
}

void SceneBattleDependProvider::addBuffs(const List<int>& buffIds) {
  for (int id : buffIds) {
    auto buff = GameConfigMgr::Instance()->FindNewBuffData(id);
    // An unknown or already visited buff is passed over, and the rest of the list still counts.
    if (!buff || !seen_.add("buff " + std::to_string(id))) continue;
    if (!buff->timeline.empty()) timelines.add(format(buffTimelineFormat, buff->timeline));
    addBuffs(buff->moreover_buff);
  }
}

void SceneBattleDependProvider::addSkillTimeline(const std::string& prefix, const std::string& name) {
  if (!prefix.empty()) timelines.add(format(skillTimelineFormat, prefix, name));
}

/// What has no name has no address.
void SceneBattleDependProvider::addNamed(const std::string& address) {
  if (!address.empty()) dependencies.add(address);
}

// What that looks like

void SceneBattleDependProvider::GetTimelineAssets() {
  // The queue is emptied before the walk because examine may add to it through addSummoned. What
  // is added now waits for the next round, when it has been loaded.
  for (const std::string& address : std::exchange(timelines, {}).items()) {
    auto timeline = assetCache->Get<TimelineConfig>(address);
    // Adding to dependencies also marks the timeline as examined: a second add returns false, and
    // its events are not read again. A timeline that did not load is left out of dependencies.
    if (!timeline || !dependencies.add(address)) continue;
    for (const auto& group : timeline->timeline)
      for (auto each = group->GetEnumerator(); each->MoveNext();) examine(each->Current());
  }
}

void SceneBattleDependProvider::examine(const Ref<TimelineEvent>& event) {
  if (auto change = event.to<TimelineEventActorTransform>()) {
    // Only a transform without restore names a monster to collect; one with it is passed over.
    if (!change->restore) addSummoned(change->monsterId);
  } else if (auto effect = event.to<TimelineEventPlayVFX>()) {
    addNamed(Addresses::GetSkillEffectAddress(effect->vfxName));
  } else if (auto bullet = event.to<TimelineEventFireBullet>()) {
    addNamed(Addresses::GetSkillEffectAddress(bullet->vfxName));
  } else if (auto sound = event.to<TimelineEventPlaySFX>()) {
    addNamed(Addresses::GetMusicAddress(sound->sfxName));
  } else if (auto camera = event.to<TimelineEventCameraAnimation>(); camera && !camera->cameraName.empty()) {
    // The shared camera is needed only when a timeline names a camera move, so it is added
    // together with the first one.
    dependencies.add(Addresses::SkillCamera);
    addNamed(Addresses::GetCameraMoveAddress(camera->cameraName));
  }
}

}  // namespace Kiv::Scene::Depends
