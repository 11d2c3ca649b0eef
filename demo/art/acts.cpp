// What characters do in battle and at their great moments: short scenes of animations, moves, effects and
// sounds.
#include <boost/json.hpp>

#include "world.h"

namespace art {
namespace {

using boost::json::array;
using boost::json::object;

// Events

enum Whom { Self = 1, Target, OtherTargets, AllTargets };

object event(const char* kind, float time, object members = {}) {
  members["kind"] = kind;
  members["evtTime"] = time;
  return members;
}
object animation(float time, const std::string& name) {
  return event("ActorAnimation", time, {{"animName", name}, {"fadeTime", 0.1f}});
}
/// From now on he moves as this layer of his animator has it, where it has the move.
object layer(float time, const std::string& name) {
  return event("ActorAnimationLayer", time, {{"animLayerName", name}});
}
object effect(float time, const std::string& name, Whom whom = Self) {
  return event("PlayVFX", time, {{"vfxName", name}, {"actor", int(whom)}});
}
object sound(float time, const std::string& name) { return event("PlaySFX", time, {{"sfxName", name}}); }
object blow(float time) { return event("AttackOn", time); }
object until(float time) { return event("Stub", time); }
object shake(float time, float strength) {
  return event("ShakeCamera", time, {{"strengthWithDirection", array{0, strength, 0}}, {"duration", 0.25f}});
}

object key(float time, float value, float in, float out) {
  return {{"time", time}, {"value", value}, {"in", in}, {"out", out}};
}
/// There in `seconds`, with a jump of this height.
object way(float seconds, float height = 0) {
  object made{
      {"curveZ", object{{"keys", array{key(0, 0, 0, 1.3f / seconds), key(seconds, 1, 0.5f / seconds, 0)}}}}};
  float slope = 4 * height / seconds;
  made["curveY"] = object{
      {"keys", array{key(0, 0, 0, slope), key(seconds / 2, height, 0, 0), key(seconds, 0, -slope, 0)}}};
  return made;
}
object moveToTarget(float time, object way) {
  return event("ActorMove", time, {{"movement", std::move(way)}});
}
/// Backwards, the face towards the enemy.
object jumpHome(float time) {
  object back = way(0.38f, 0.5f);
  back["rotation"] = array{0, 180, 0};
  return event("ActorMove", time, {{"jumpBack", true}, {"movement", std::move(back)}});
}
object turnBack(float time) { return event("ActorRotate", time, {{"to", 1}, {"time", 0.1f}}); }
object bullet(float time, const std::string& name, Whom whom) {
  return event("FireBullet", time,
               {{"vfxName", name}, {"toWho", int(whom)}, {"toWhere", 2}, {"movement", way(0.3f, 0.25f)}});
}

enum Group {
  Starting = 1,
  Ending,
  Attack,
  ShowUp = 50,
  Miss,
  Hurt,
  FrozenHurt,
  Die,
  Revival,
  Interactive = 70,
  CreateShowup,
  BuffAdd = 151,
  BuffExecute,
  BuffRemove
};
object group(Group type, array events) { return {{"groupType", int(type)}, {"events", std::move(events)}}; }

/// As the game has it: a list for each kind of events, and the order of all.
object byKind(const object& group) {
  struct Kind {
    int number;
    const char* list;
  };
  static const std::map<std::string, Kind, std::less<>> kinds{
      {"ActorAnimation", {1, "actorAnimation"}},
      {"ActorMove", {2, "actorMove"}},
      {"ActorRotate", {3, "actorRotate"}},
      {"ActorActive", {4, "actorActive"}},
      {"ActorAnimationLayer", {6, "actorAnimationLayers"}},
      {"PlayVFX", {11, "vfx"}},
      {"PlaySFX", {12, "sfx"}},
      {"FireBullet", {13, "bullet"}},
      {"ShakeCamera", {21, "shakeCamera"}},
      {"CameraAnimation", {22, "cameraAnimation"}},
      {"AttackOn", {31, "attackOn"}},
      {"Stub", {32, "stub"}}};
  object made{{"groupType", group.at("groupType")}};
  array order;
  for (const auto& one : group.at("events").as_array()) {
    object event = one.as_object();
    const Kind& kind = kinds.find(std::string_view(event.at("kind").as_string()))->second;
    event.erase("kind");
    array& list = made.emplace(kind.list, array()).first->value().as_array();
    order.push_back({{"evtType", kind.number}, {"evtIndex", list.size()}});
    list.push_back(std::move(event));
  }
  made["evtPos"] = std::move(order);
  return made;
}

void add(Content& content, const std::string& name, array groups, const char* folder = "Export/Skills/") {
  for (auto& group : groups) group = byKind(group.as_object());
  content.add(
      folder + name, "data", ".json",
      boost::json::serialize(object{{"is", "Kiv.Battle3.TimelineConfig"}, {"timeline", std::move(groups)}}));
}

/// How everybody comes, takes a blow and falls, unless they have a way of their own.
array reactions() {
  object appear = event("ActorActive", 0, {{"isActive", true}, {"actor", int(Self)}});
  return {
      group(ShowUp, {appear, effect(0, "shadow"), animation(0, "start"), effect(0, "dust"), until(0.9f)}),
      group(Miss, {animation(0, "walk"), sound(0, "swing"), until(0.35f)}),
      group(Hurt, {animation(0, "hit"), effect(0, "hit"), sound(0, "hit"), until(0.42f)}),
      group(FrozenHurt, {effect(0, "ice"), sound(0, "ice"), until(0.3f)}),
      group(Die, {animation(0, "die"), sound(0.3f, "fall"), effect(0.55f, "dust"), until(1.5f)}),
      group(Revival, {animation(0, "start"), effect(0, "heal"), sound(0, "heal"), until(1.2f)})};
}

// Skills

/// How somebody fights: with a bullet from afar, or without one at close range.
struct Fighter {
  const char *prefix, *bullet, *spell, *sound;
  bool close() const { return !*bullet; }
};
constexpr Fighter fighters[] = {
    {"1_1", "", "light", "swing"},
    {"1_2", "", "light", "swing"},
    {"2_1", "", "dark", "swing"},
    {"2_2", "", "dark", "swing"},
    {"3_1", "fire_ball", "fire", "fire"},
    {"3_2", "fire_ball", "fire", "fire"},
    {"4_1", "", "light", "hit"},
    {"4_2", "", "light", "hit"},
    {"6_1", "arrow", "leaves", "shot"},
    {"6_2", "arrow", "leaves", "shot"},
    {"8_1", "light_ball", "heal", "heal"},
    {"8_2", "light_ball", "heal", "heal"},
    {"lance", "", "light", "swing"},
    {"gifre", "ink_ball", "dark", "shot"},
    {"dooki", "", "light", "hit"},
    {"tikki", "arrow", "leaves", "shot"},
    {"furball", "", "light", "hit"},
    {"furball_moss", "", "leaves", "hit"},
    {"furball_coal", "", "fire", "hit"},
    {"furball_dew", "", "heal", "hit"},
    {"furball_king", "", "light", "hit"},
    {"imp", "", "dark", "swing"},
    {"ember", "fire_ball", "fire", "fire"},
    {"ripple", "ice_ball", "heal", "ice"},
    {"bramble", "", "leaves", "hit"},
};

/// Runs up, strikes and jumps back. A strong blow comes out of a high leap, and the ground feels it.
array strike(const Fighter& fighter, bool strong) {
  array start{animation(0, "walk"), moveToTarget(0, way(0.42f))}, hit;
  if (strong)
    start = {effect(0, fighter.spell), sound(0, "open"), animation(0.25f, "walk"),
             moveToTarget(0.25f, way(0.45f, 1.1f))};
  float there = strong ? 0.7f : 0.42f;
  hit = {animation(there, "attack"), sound(there + 0.2f, fighter.sound)};
  if (strong) hit.push_back(effect(there + 0.36f, fighter.spell, Target));
  if (strong) hit.push_back(shake(there + 0.36f, 0.14f));
  hit.push_back(blow(there + 0.36f));
  return {group(Starting, start), group(Attack, hit),
          group(Ending, {jumpHome(there + 0.84f), turnBack(there + 1.25f), until(there + 1.4f)})};
}

array shoot(const Fighter& fighter) {
  return {group(Attack, {animation(0, "attack"), sound(0.3f, fighter.sound),
                         bullet(0.34f, fighter.bullet, Target), blow(0.64f), until(0.9f)})};
}

/// On friends and enemies alike.
array cast(const Fighter& fighter) {
  array events{animation(0, "cast"), effect(0.1f, "light"), sound(0.4f, fighter.sound)};
  events.push_back(effect(0.72f, fighter.spell, AllTargets));
  events.push_back(blow(0.74f));
  events.push_back(until(1.2f));
  return {group(Attack, events)};
}

/// Three waves of it.
array storm(const Fighter& fighter) {
  array events{animation(0, "cast"), effect(0, "light")};
  for (float wave : {0.6f, 0.9f, 1.2f}) {
    events.push_back(effect(wave, fighter.spell, AllTargets));
    events.push_back(sound(wave, fighter.sound));
    events.push_back(shake(wave, 0.16f));
  }
  events.push_back(blow(1.2f));
  events.push_back(until(1.6f));
  return {group(Attack, events)};
}

constexpr float roarTime = 1.1f;

/// The camera of skills, and its one move: past a face, nearer than the enemies stand. Its root looks
/// backwards.
void addSkillCamera(Content& content) {
  using boost::json::serialize;
  object lens{
      {"is", "engine.Camera"},  {"order", 1}, {"fieldOfView", 46}, {"far", 90}, {"cullingMask", 4294967262},
      {"background", "#BFE3EA"}};
  object rig{
      {"name", "Lens"},
      {"components",
       array{object{{"is", "engine.Animator"}}, lens, object{{"is", "Kiv.UI.KeepsWidth"}, {"aspect", 1.2}}}}};
  content.add("Model/Camera/anim_camera", "template", ".json",
              serialize(object{{"name", "anim_camera"}, {"children", array{rig}}}));

  auto track = [](const char* member, array from, array to) {
    return object{{"member", member}, {"way", "Smooth"}, {"keys", array{std::move(from), std::move(to)}}};
  };
  array tracks{track("position", {0, 2, 1.15, 0.57}, {roarTime, 1.8, 0.9, -0.08}),
               track("euler", {0, 0, 245, 0}, {roarTime, -6, 245, 0})};
  content.add(
      "Model/Camera/roar_clip", "clip", ".json", serialize(object{{"length", roarTime}, {"tracks", tracks}}));
  object state{{"name", "roar"}, {"clip", "Model/Camera/roar_clip"}};
  content.add(
      "Model/Camera/roar", "animator", ".json",
      serialize(object{{"layers", array{object{{"states", array{state}}}}}}), {"Model/Camera/roar_clip"});
}

/// A king is seen from close by when he roars before he stomps.
array roar(array groups) {
  for (auto& group : groups)
    for (auto& event : group.at("events").as_array())
      event.at("evtTime") = event.at("evtTime").to_number<float>() + roarTime;
  array& events = groups[0].at("events").as_array();
  events.insert(events.begin(), animation(0, "cast"));
  events.insert(events.begin(), event("CameraAnimation", 0, {{"cameraName", "roar"}, {"animName", "roar"}}));
  return groups;
}

/// What shows when a buff comes, and each time that it bites.
void addBuffs(Content& content) {
  const std::pair<const char*, const char*> looks[] = {
      {"buff_up", "light"},
      {"buff_down", "dark"},
      {"buff_poison", "poison"},
      {"buff_fire", "fire"},
      {"buff_ice", "ice"}};
  for (auto [name, look] : looks)
    add(content, name,
        {group(BuffAdd, {effect(0, look), until(0.2f)}), group(BuffExecute, {effect(0, look), until(0.4f)})},
        "Export/Buff/");
  // He sways until it is over, whatever else happens to him.
  add(content, "buff_stun",
      {group(BuffAdd, {effect(0, "bolt"), layer(0, "stunned"), until(0.2f)}),
       group(BuffRemove, {layer(0, "")})},
      "Export/Buff/");
}

struct Show {
  int job;
  const char *move, *effect, *sound;
};
constexpr Show shows[] = {
    {1, "attack", "hit", "swing"}, {2, "attack", "dark", "swing"},  {3, "cast", "fire", "fire"},
    {4, "attack", "light", "hit"}, {6, "attack", "leaves", "shot"}, {8, "cast", "heal", "heal"}};

}  // namespace

void addActs(Content& content) {
  add(content, "0/hero", reactions());
  add(content, "0/monster", reactions());
  addSkillCamera(content);
  addBuffs(content);
  for (const Fighter& fighter : fighters) {
    std::string folder = std::string(fighter.prefix) + "/";
    add(content, folder + "attack", fighter.close() ? strike(fighter, false) : shoot(fighter));
    array blow = fighter.close() ? strike(fighter, true) : cast(fighter);
    add(content, folder + "strike", folder == "furball_king/" ? roar(blow) : blow);
    add(content, folder + "cast", cast(fighter));
    add(content, folder + "storm", storm(fighter));
  }
  for (const Show& show : shows)
    for (const char* gender : {"1", "2"}) {
      std::string name = std::to_string(show.job) + "_" + gender;
      add(content, name + "/" + name,
          {group(CreateShowup,  // short: nothing can be chosen meanwhile
                 {animation(0, show.move), sound(0.25f, show.sound), effect(0.4f, show.effect)}),
           group(Interactive, {animation(0, "cheer"), sound(0.1f, "open"), effect(0.5f, "light")})});
    }
}

}  // namespace art
