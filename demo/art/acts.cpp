// What characters do at their great moments: short scenes of animations, effects and sounds.
#include <boost/json.hpp>

#include "world.h"

namespace art {
namespace {

using boost::json::array;
using boost::json::object;

object event(const char* kind, float time, const char* member, const std::string& name) {
  return {{"is", std::string("Kiv.Battle3.TimelineEvent") + kind}, {"evtTime", time}, {member, name}};
}
object animation(float time, const std::string& name) {
  object made = event("ActorAnimation", time, "animName", name);
  made["fadeTime"] = 0.1f;
  return made;
}
object effect(float time, const std::string& name) {
  object made = event("PlayVFX", time, "vfxName", name);
  made["actor"] = 1;
  return made;
}
object sound(float time, const std::string& name) { return event("PlaySFX", time, "sfxName", name); }

enum Group { ShowUp = 50, Miss, Hurt, FrozenHurt, Die, Revival, Interactive = 70, CreateShowup };
object group(Group type, array events) { return {{"groupType", int(type)}, {"events", std::move(events)}}; }

void add(Content& content, const std::string& name, array groups) {
  content.add(
      "Export/Skills/" + name, "data", ".json",
      boost::json::serialize(object{{"is", "Kiv.Battle3.TimelineConfig"}, {"timeline", std::move(groups)}}));
}

/// How everybody takes a blow, unless they have a way of their own.
array reactions() {
  return {group(ShowUp, {animation(0, "start")}),
          group(Miss, {animation(0, "walk"), animation(0.3f, "idle_ready")}),
          group(Hurt, {animation(0, "hit"), effect(0, "hit"), sound(0, "hit")}),
          group(FrozenHurt, {effect(0, "ice"), sound(0, "ice")}),
          group(Die, {animation(0, "die"), sound(0.3f, "fall"), effect(0.55f, "dust")}),
          group(Revival, {animation(0, "start"), effect(0, "heal"), sound(0, "heal")})};
}

struct Show {
  int job;
  const char *move, *effect, *sound;
};
constexpr Show shows[] = {{1, "attack", "hit", "swing"},   {2, "attack", "dark", "swing"},
                          {3, "cast", "fire", "fire"},     {4, "attack", "light", "hit"},
                          {6, "attack", "leaves", "shot"}, {8, "cast", "heal", "heal"}};

}  // namespace

void addActs(Content& content) {
  add(content, "0/hero", reactions());
  add(content, "0/monster", reactions());
  for (const Show& show : shows)
    for (const char* gender : {"1", "2"}) {
      std::string name = std::to_string(show.job) + "_" + gender;
      add(content, name + "/" + name,
          {group(CreateShowup, {animation(0, show.move), sound(0.25f, show.sound), effect(0.4f, show.effect),
                                animation(1.3f, "cheer"), sound(1.4f, "reward")}),
           group(Interactive, {animation(0, "cheer"), sound(0.1f, "open"), effect(0.5f, "light")})});
    }
}

}  // namespace art
