/*
 * Collects the addresses of what a battle needs by walking from its fighters through skills, buffs
 * and summoned monsters. The Add methods put assets and trees straight into the caller's set and
 * only queue the timelines. FollowTimelines has to run after them: it loads the queue and adds the
 * effects, sounds and cameras named there. Monsters found on the way queue timelines of their own,
 * so it works in rounds until the queue is empty.
 */
#include "startup/scenes/BattleAssets.h"

#include "assets/Addresses.h"
#include "assets/HeroAssetAddress.h"
#include "assets/NpcConstructer.h"
#include "framework/assets/ResourceManager.h"

namespace Kiv::Scenes {

using namespace Battle3;

constexpr int summons = 260;  // cast_target of skills that bring a monster

// Keeps a reference to the caller's set, which has to outlive this object. What is added here is
// needed whoever fights.
BattleAssets::BattleAssets(Set<std::string>& addresses) : addresses_(addresses) {
  addSkillTimeline("0", "hero");
  addSkillTimeline("0", "monster");
  addTree("default/battle");
  addTree("default/resetskilltarget");
}

// Fighters

std::string BattleAssets::AddHero(const Ref<DAOHero>& hero, const List<int>& skills) {
  HeroAssetAddress::GetPreloadAddress(hero, addresses_, true);
  auto job = GameConfigMgr::Instance()->FindHeroJobInit(hero->job);
  // A job without a row leaves the tree empty, yet the hero's assets and skills are still added.
  std::string tree = job ? job->ai : std::string();
  // jobCategory 2 and gender 1 give the prefix 2_1, the folder of this hero's timelines.
  addFighter(format("{0}_{1}", int(hero->jobCategory), int(hero->gender)), tree, skills);
  return tree;
}

std::string BattleAssets::AddNpc(const Ref<DAONPC>& npc, const List<int>& skills) {
  auto row = npc->npcInfo();
  if (!row) return {};
  NpcAssetAddress::GetPreloadAddress(npc, addresses_, true);
  auto job = GameConfigMgr::Instance()->FindHeroJobInit(npc->job);
  std::string tree = job ? job->ai : std::string();
  addFighter(row->prefabName, tree, skills);
  return tree;
}

std::string BattleAssets::AddMonster(const std::string& configId, const List<int>& skills) {
  auto id = parseNumber<int>(configId);
  // A bad id is logged and answered with an empty tree instead of an exception, so the other
  // fighters can still be added.
  if (!id) {
    logError("[Battle PreLoad] Monster Config Id MUST be an int! (" + configId + ")");
    return {};
  }
  auto shape = GameConfigMgr::Instance()->FindMonsterShapeById(*id);
  if (!shape) {
    logError("[Battle PreLoad] Monster (" + configId + ") Not Exist!");
    return {};
  }
  MonsterAssetAddress::GetPreloadAddress(shape, addresses_, true);
  addFighter(shape->model, shape->ai, skills);
  return shape->ai;
}

void BattleAssets::addFighter(const std::string& prefix, const std::string& tree, const List<int>& skills) {
  // Besides those of its skills, a fighter has a timeline named like its prefix: wolf queues
  // Export/Skills/wolf/wolf.
  addSkillTimeline(prefix, prefix);
  addTree(tree);
  for (int skill : skills) addSkill(prefix, skill);
}

void BattleAssets::addSummoned(int monsterId) {
  auto shape = GameConfigMgr::Instance()->FindMonsterShapeById(monsterId);
  // Marked before its skills are followed, so a monster that summons itself ends here the second
  // time.
  if (!shape || !seen_.add("monster " + std::to_string(monsterId))) return;
  MonsterAssetAddress::GetPreloadAddress(shape, addresses_, true);
  addFighter(shape->model, shape->ai, shape->skillIds);
}

// What they do

void BattleAssets::addSkill(const std::string& prefix, int skillId) {
  auto skill = GameConfigMgr::Instance()->FindNewSkillData(skillId);
  // The prefix belongs to the key, because the same skill has another timeline for another
  // fighter. Marking comes before the recursion: if skill 10 leads to 11 and 11 back to 10, the
  // second 10 stops it.
  if (!skill || !seen_.add("skill " + prefix + " " + std::to_string(skillId))) return;
  if (skill->nextturn_skill != 0) addSkill(prefix, skill->nextturn_skill);
  // The cast cuts off decimals, so the small addition makes up for an id stored slightly too low:
  // 4000.9999 becomes 4001, not 4000.
  if (skill->cast_target == summons) addSummoned(int(skill->compute_para + 0.0005));
  if (!skill->time_line.empty()) addSkillTimeline(prefix, skill->time_line);
  addBuffs(skill->moreover_buff);
}

void BattleAssets::addBuffs(const List<int>& buffIds) {
  for (int id : buffIds) {
    auto buff = GameConfigMgr::Instance()->FindNewBuffData(id);
    // Buff timelines do not depend on the fighter, so the id alone is the key. A known or missing
    // buff is passed over and the rest still count.
    if (!buff || !seen_.add("buff " + std::to_string(id))) continue;
    if (!buff->timeline.empty()) timelines_.add("Export/Buff/" + buff->timeline);
    addBuffs(buff->moreover_buff);
  }
}

void BattleAssets::addTree(const std::string& name) {
  if (std::string address = Addresses::GetAiAddres(name); !address.empty()) addresses_.add(address);
}

void BattleAssets::addSkillTimeline(const std::string& prefix, const std::string& name) {
  if (!prefix.empty()) timelines_.add("Export/Skills/" + prefix + "/" + name);
}

// What that looks like

Task<> BattleAssets::FollowTimelines(Ref<AssetCache> cache) {
  while (!timelines_.empty()) {  // a timeline may bring a monster with skills of its own
    // The queue is emptied first, because examine fills it again for the next round. Names without
    // an asset drop out, and so do addresses already collected, which ends the loop when timelines
    // lead back to each other.
    auto batch = std::exchange(timelines_, {}).items().where([this](const std::string& address) {
      return catalogue().has(address) && addresses_.add(address);
    });
    co_await ResourceManager::LoadAssets(batch, cache);
    for (const std::string& address : batch)
      if (auto timeline = cache->Get<TimelineConfig>(address)) examine(*timeline);
  }
}

void BattleAssets::examine(const TimelineConfig& timeline) {
  for (const auto& group : timeline.timeline)
    for (const auto& event : group->events) examine(*event);
}

void BattleAssets::examine(const TimelineEvent& event) {
  auto add = [this](const std::string& folder, const std::string& name) {
    if (!name.empty()) addresses_.add(folder + name);
  };
  if (auto* change = dynamic_cast<const TimelineEventActorTransform*>(&event)) {
    // Only a change without restore can bring a monster that is not known yet.
    if (!change->restore) addSummoned(change->monsterId);
  } else if (auto* effect = dynamic_cast<const TimelineEventPlayVFX*>(&event)) {
    add("Effect/Skill/", effect->vfxName);
  } else if (auto* bullet = dynamic_cast<const TimelineEventFireBullet*>(&event)) {
    add("Effect/Skill/", bullet->vfxName);
  } else if (auto* sound = dynamic_cast<const TimelineEventPlaySFX*>(&event)) {
    add("Audio/", sound->sfxName);
  } else if (auto* camera = dynamic_cast<const TimelineEventCameraAnimation*>(&event);
             camera && !camera->cameraName.empty()) {
    // Keeps the bare file name: Boss/intro.anim becomes intro.anim and, below, intro. Without a
    // slash rfind gives npos, and npos + 1 is 0, so the whole name stays; without a dot nothing is
    // cut either.
    std::string name = camera->cameraName.substr(camera->cameraName.rfind('/') + 1);
    addresses_.add("Model/Camera/anim_camera");
    addresses_.add("Model/Camera/" + name.substr(0, name.rfind('.')));
  }
}

}  // namespace Kiv::Scenes
