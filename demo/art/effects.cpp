// Effects of particles, as templates.
#include <boost/json.hpp>

#include "picture.h"
#include "world.h"

namespace art {
namespace {

using boost::json::array;
using boost::json::object;

array color(uint32_t paint, float alpha = 1) {
  vec3 parts = hex(paint);
  return {parts.r, parts.g, parts.b, alpha};
}

/// A burst or stream of one picture; the names are those of the component's members.
struct Spray {
  const char* material;
  object members;
};

object with(object all, object more) {
  for (auto& [name, value] : more) all[name] = value;
  return all;
}

object once(int burst, float life) {
  return {{"looping", false}, {"duration", life * 0.5f},          {"rate", 0},
          {"burst", burst},   {"life", array{life * 0.6f, life}}, {"fadeOut", 0.5f}};
}

float number(const object& members, const char* name, float otherwise) {
  auto found = members.find(name);
  return found == members.end() ? otherwise : found->value().to_number<float>();
}

/// How long the slowest spray takes until its last particle is gone.
float lengthOf(const std::vector<Spray>& sprays) {
  float longest = 0;
  for (const Spray& spray : sprays)
    longest = std::max(
        longest,
        number(spray.members, "duration", 5) + spray.members.at("life").as_array().back().to_number<float>());
  return longest;
}

enum class Hangs { OnNothing = 0, OnBone = 2 };

/// `place` is where it appears on a character. Those of skills are on the layer that a battle's camera sees.
void effect(Content& content, const std::string& name, const char* place, std::vector<Spray> sprays,
            Hangs hangs = Hangs::OnBone) {
  float length = lengthOf(sprays);
  array components{
      object{{"is", "Kiv.Game.Effect"}, {"id", name}, {"Time", length}},
      object{{"is", "Kiv.Battle3.BattleEffect"},
             {"id", name},
             {"time", length},
             {"anchor", int(hangs)},
             {"location", place}}};
  std::vector<std::string> needs;
  for (Spray& spray : sprays) {
    std::string material = std::string("Art/Spray_") + spray.material;
    components.push_back(
        with({{"is", "Particles"}, {"materials", array{boost::json::value(material)}}}, spray.members));
    needs.push_back(material);
  }
  object plan{{"name", name}, {"components", components}};
  content.add("Effect/" + name, "template", ".json", boost::json::serialize(plan), needs);
  plan["layer"] = "Avatar";
  content.add("Effect/Skill/" + name, "template", ".json", boost::json::serialize(plan), needs);

  // On screens a unit is a hundredth of one in a battle.
  object shown{
      {"name", "Sprays"},
      {"layer", "UI"},
      {"scale", array{100, 100, 100}},
      {"components", array(components.begin() + 2, components.end())}};
  object screen{
      {"name", name}, {"layer", "UI"}, {"components", array{components[0]}}, {"children", array{shown}}};
  content.add("Effect/Screen/" + name, "template", ".json", boost::json::serialize(screen), needs);
}

void addMaterial(
    Content& content, const std::string& name, bool additive, std::function<void(Picture&)> draw) {
  content.add("Art/Picture_" + name, "texture", ".png", [draw] {
    Picture picture(64, 64);
    draw(picture);
    return picture.png();
  });
  object look{{"shader", "particle"}, {"texture", "Art/Picture_" + name}, {"additive", additive}};
  content.add(
      "Art/Spray_" + name, "material", ".json", boost::json::serialize(look), {"Art/Picture_" + name});
}

void addMaterials(Content& content) {
  auto soft = [](Picture& picture) {
    for (int i = 0; i < 20; ++i)
      picture.disc({32, 32}, 31 - 1.5f * float(i), solid(0xffffff, 0.02f + 0.008f * float(i)),
                   solid(0xffffff, 0.02f + 0.008f * float(i)));
  };
  addMaterial(content, "glow", true, soft);
  addMaterial(content, "smoke", false, soft);
  addMaterial(content, "star", true, [](Picture& picture) {
    std::vector<vec2> corners;
    for (int i = 0; i < 8; ++i) {
      float around = 0.7854f * float(i), out = i % 2 ? 7.f : 30.f;
      corners.push_back(vec2(32) + vec2(std::sin(around), std::cos(around)) * out);
    }
    picture.polygon(corners, solid(0xffffff));
  });
  addMaterial(content, "ring", true, [](Picture& picture) {
    picture.disc({32, 32}, 30, vec4(0), vec4(0), 3, solid(0xffffff));
  });
  addMaterial(content, "leaf", false, [](Picture& picture) {
    picture.polygon({{32, 4}, {48, 22}, {46, 42}, {32, 60}, {18, 42}, {16, 22}}, solid(0xffffff));
  });
}

}  // namespace

void addEffects(Content& content) {
  addMaterials(content);
  const object spread{{"spread", 180}, {"drag", 3}};
  auto flash = [](uint32_t paint, float size) {
    return Spray{
        "glow",
        with(once(1, 0.3f),
             {{"speed", array{0, 0}},
              {"size", array{size, size}},
              {"startColor", color(paint)},
              {"endColor", color(paint)},
              {"endSize", 1.8f}})};
  };
  auto sparks = [&](const char* material, uint32_t from, uint32_t to, int count, float speed, float size) {
    return Spray{
        material,
        with(with(once(count, 0.7f), spread),
             {{"speed", array{speed * 0.5f, speed}},
              {"size", array{size * 0.6f, size}},
              {"startColor", color(from)},
              {"endColor", color(to)},
              {"endSize", 0.3f},
              {"spin", array{-180, 180}}})};
  };
  auto rising = [](const char* material, uint32_t from, uint32_t to, float rate, float size, bool forever) {
    return Spray{
        material,
        {{"looping", forever},
         {"duration", 1.2f},
         {"rate", rate},
         {"life", array{0.6f, 1.2f}},
         {"speed", array{0.5f, 1.1f}},
         {"spread", 16},
         {"radius", 0.35f},
         {"size", array{size * 0.5f, size}},
         {"startColor", color(from)},
         {"endColor", color(to)},
         {"endSize", 0.4f}}};
  };

  effect(
      content, "hit", "Chest", {flash(0xfff0b0, 0.9f), sparks("star", 0xffe07a, 0xff9a3c, 12, 3.5f, 0.24f)});
  effect(content, "fire", "Chest",
         {flash(0xffb347, 0.9f), sparks("glow", 0xffd060, 0xe0402c, 26, 3, 0.5f),
          rising("smoke", 0x5a4a48, 0x3a3038, 10, 0.6f, false)});
  effect(
      content, "ice", "Chest", {flash(0xd8f6ff, 0.85f), sparks("star", 0xe8fbff, 0x6cc4ec, 20, 2.6f, 0.3f)});
  effect(
      content, "bolt", "Chest", {flash(0xfff8c0, 0.9f), sparks("star", 0xffffff, 0xffe04a, 18, 4.5f, 0.2f)});
  effect(content, "poison", "Origin", {rising("smoke", 0x86c84a, 0x4a7a3c, 22, 0.4f, false)});
  effect(content, "heal", "Origin",
         {rising("star", 0xd0ffb0, 0x5fd48a, 24, 0.24f, false),
          rising("glow", 0xb8ffb0, 0x5fd48a, 14, 0.34f, false)});
  effect(content, "light", "Chest",
         {flash(0xfff6c8, 0.8f), rising("star", 0xfffbe0, 0xffd860, 26, 0.22f, false)});
  effect(content, "dark", "Chest", {sparks("smoke", 0x7a4a9a, 0x2c2038, 20, 1.6f, 0.7f)});
  effect(content, "leaves", "Chest", {sparks("leaf", 0x9ad468, 0x5a9a4a, 22, 2.4f, 0.2f)});
  effect(
      content, "level_up", "Origin",
      {Spray{"ring",
             with(once(2, 0.8f),
                  {{"speed", array{0, 0}},
                   {"size", array{0.6f, 0.9f}},
                   {"endSize", 2.6f},
                   {"startColor", color(0xffe07a)},
                   {"endColor", color(0xffb347)}})},
       rising("star", 0xfff2a8, 0xffc040, 30, 0.26f, false)});
  effect(content, "dust", "Origin", {sparks("smoke", 0xd9c4a0, 0xb89c74, 14, 1.4f, 0.6f)});
  auto paper = [](uint32_t paint) {
    return Spray{
        "leaf",
        with(once(16, 2.2f),
             {{"duration", 0.5f},
              {"speed", array{4, 8}},
              {"spread", 180},
              {"drag", 1.1f},
              {"gravity", array{0, -2, 0}},
              {"radius", 0.4f},
              {"spin", array{-300, 300}},
              {"size", array{0.2f, 0.36f}},
              {"startColor", color(paint)},
              {"endColor", color(paint)}})};
  };
  effect(content, "confetti", "Origin", {paper(0xff7a5c), paper(0xffd23c), paper(0x5fb8f5), paper(0x7ed957)});

  // What flies from a hand to its target, in about a third of a second.
  auto bullet = [&](const char* name, const char* material, uint32_t from, uint32_t to, float size) {
    object core = with(
        once(1, 0.34f),
        {{"life", array{0.34f, 0.34f}},
         {"duration", 0.05f},
         {"speed", array{0, 0}},
         {"radius", 0},
         {"fadeIn", 0},
         {"size", array{size, size}},
         {"startColor", color(from)},
         {"endColor", color(from)}});
    object trail{
        {"looping", false},
        {"duration", 0.3f},
        {"rate", 70},
        {"life", array{0.14f, 0.26f}},
        {"speed", array{0, 0.3f}},
        {"spread", 180},
        {"radius", 0.05f},
        {"size", array{size * 0.35f, size * 0.7f}},
        {"worldSpace", true},
        {"startColor", color(from)},
        {"endColor", color(to)},
        {"endSize", 0.2f}};
    effect(content, name, "Chest", {Spray{"glow", core}, Spray{material, trail}}, Hangs::OnNothing);
  };
  bullet("fire_ball", "glow", 0xffc050, 0xe0402c, 0.9f);
  bullet("ice_ball", "star", 0xd8f6ff, 0x6cc4ec, 0.8f);
  bullet("light_ball", "star", 0xfff6c8, 0xffd860, 0.8f);
  bullet("ink_ball", "smoke", 0x9a6ac0, 0x2c2038, 0.8f);
  bullet("arrow", "leaf", 0xe8ffc0, 0x9ad468, 0.45f);

  // Lies under everybody on a battle field, so that they stand on the ground.
  content.share("Art/Shadow", "sprite", "Art/Picture_glow");
  object ground{
      {"name", "Ground"},
      {"position", array{0, 0.03f, 0}},
      {"rotation", array{90, 0, 0}},
      {"scale", array{1.9f, 1.6f, 1}},
      {"components",
       array{object{{"is", "engine.SpriteRenderer"},
                    {"sprite", "Art/Shadow"},
                    {"color", array{0.16f, 0.12f, 0.1f, 0.62f}}}}}};
  object shadow{
      {"name", "shadow"},
      {"layer", "Avatar"},
      {"components",
       array{object{
           {"is", "Kiv.Battle3.BattleEffect"},
           {"id", "shadow"},
           {"loop", true},
           {"anchor", 1},
           {"location", "Origin"}}}},
      {"children", array{ground}}};
  content.add("Effect/Skill/shadow", "template", ".json", boost::json::serialize(shadow), {"Art/Shadow"});

  // The names under which battles and screens ask for them.
  struct Name {
    const char *name, *effect;
    bool onScreens = false;
  };
  constexpr bool onScreens = true;
  for (auto [name, effect, isShown] :
       {Name{"ui-battle-001", "hit"},
        {"ui-battle-012", "light"},
        {"ui-battle-015", "dust"},
        {"ui-build-001", "dust"},
        {"ui-destroy-001", "dust"},
        {"ui_upgrade_08", "level_up", onScreens},
        {"ui_upgrade_09", "level_up", onScreens},
        {"ui_combine_02", "level_up", onScreens},
        {"ui_congratulation_001", "confetti", onScreens},
        {"ui_battle_win_1", "confetti", onScreens},
        {"ui_equip_set_03", "light", onScreens}}) {
    content.alias(
        std::string("Effect/") + name, std::string(isShown ? "Effect/Screen/" : "Effect/") + effect);
    content.alias(std::string("Effect/Skill/") + name, std::string("Effect/Skill/") + effect);
  }
  content.alias("Effect/Skill/zhuangbei_chuizi", "Effect/hit");  // the smith's hammer
}

}  // namespace art
