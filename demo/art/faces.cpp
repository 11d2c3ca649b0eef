// Faces of heroes in layers that lie on each other: skin with shoulders, eyes, hair.
#include <cmath>

#include "hero.h"
#include "picture.h"
#include "world.h"

namespace art {
namespace {

const quat view = seen(14, 3);

/// Corners that show nothing but give every layer the same size and place.
void frame(Surface& surface) {
  constexpr float half = 0.45f;
  const vec3 middle(0, 1.155f, 0);
  for (float side : {-half, half}) {
    uint32_t corner = uint32_t(surface.points.size());
    SurfacePoint point;
    point.position = middle + glm::inverse(view) * vec3(side, side, 0);
    surface.points.push_back(point);
    surface.triangles.insert(surface.triangles.end(), 3, corner);
  }
}

std::string layer(Part part, Tone tone, uint32_t color, const Surface& cover = {}) {
  Palette colors = heroColors();
  colors[tone] = hex(color);
  Surface surface = recolored(std::move(part), colors).surface;
  frame(surface);
  Picture picture(128, 128);
  picture.clay(surface, view, vec2(0), vec2(128), 1.6f, cover);
  return picture.png();
}

Part faceWithBust(int style) {
  Part part = heroFace(style);
  part.surface.add(heroBust().surface);
  return part;
}

std::string name(const char* kind, int style, size_t color) {
  return std::string(kind) + "_" + std::to_string(style + 1) + "_" + std::to_string(color + 1);
}

/// Behind a hero's face: the colour of his weapon line.
std::string ground(uint32_t color) {
  Picture picture(128, 128);
  picture.disc(vec2(64), 62, solid(color), solid(color, 0.75f), 5, solid(0xf4e6cf));
  return picture.png();
}

/// Around the face of the chosen hero.
std::string ring(uint32_t color) {
  Picture picture(128, 128);
  picture.disc(vec2(64), 63, vec4(0), vec4(0), 7, vec4(glm::mix(hex(color), vec3(1), 0.25f), 1));
  picture.disc(vec2(64), 57, vec4(0), vec4(0), 6, solid(0xffffff));
  return picture.png();
}

/// How well a weapon is known: one to five stars on a medal, none for beginners.
std::string rank(int level) {
  const uint32_t metals[] = {0x7b7c79, 0xc08552, 0xb9bcc6, 0xf4c95d, 0x6fc3a8, 0xe0604f};
  Picture picture(48, 48);
  picture.disc(vec2(24), 22, solid(metals[level]), solid(metals[level], 0.8f), 3, solid(0xf4e6cf));
  for (int i = 0; i < level; ++i) {
    float turn = 6.2831853f * float(i) / float(level);
    vec2 at = vec2(24) + (level > 1 ? 9.f : 0.f) * vec2(std::sin(turn), std::cos(turn));
    picture.disc(at, 3.6f, solid(0xffffff), solid(0xfff3d6));
  }
  return picture.png();
}

}  // namespace

void addFaces(Content& content) {
  const uint32_t lines[] = {0xc9553a, 0x8a62b0, 0xe08a3c, 0x4c7fb8, 0x7b7c79, 0x5f9c54, 0x7b7c79, 0xd9b04a};
  for (int line = 1; line <= 8; ++line) {
    uint32_t color = lines[line - 1];
    content.add("UI/Picture/line_" + std::to_string(line), "sprite", ".png", [=] { return ground(color); });
    content.add("UI/Picture/ring_" + std::to_string(line), "sprite", ".png", [=] { return ring(color); });
  }
  for (int level = 0; level <= 5; ++level)
    content.add("UI/Picture/rank_" + std::to_string(level), "sprite", ".png", [=] { return rank(level); });
  for (int job = 1; job <= 24; ++job)  // a job looks like the first skill that it teaches
    content.alias(
        "Icon/jobCategoryIcon_" + std::to_string(job), "Icon/skill_" + std::to_string(2001 + job * 10));
  auto both = [&](const std::string& name, Content::Make make) {  // men and women alike
    content.add("Face/m_" + name, "sprite", ".png", std::move(make));
    content.alias("Face/f_" + name, "Face/m_" + name);
  };
  for (int style = 0; style < faces; ++style) {
    for (size_t i = 0; i < skins.size(); ++i)
      both(name("face", style, i), [=] { return layer(faceWithBust(style), Skin, skins[i]); });
    for (size_t i = 0; i < eyeColors.size(); ++i)
      both(name("eye", style, i), [=] {
        return layer(heroEyes(style), Iris, eyeColors[i], heroFace(style).surface);
      });
  }
  for (bool woman : {false, true})
    for (int style = 0; style < hairs; ++style)
      for (size_t i = 0; i < hairColors.size(); ++i)
        content.add(
            std::string(woman ? "Face/f_" : "Face/m_") + name("hair", style, i), "sprite", ".png",
            [=] { return layer(heroHair(style, woman), Hair, hairColors[i], faceWithBust(0).surface); });
  // The faces of companions, from 101 on, are whole portraits: their other layers are blank.
  for (const char* blank : {"eye_100_0", "hair_100_0"}) both(blank, [] { return Picture(8, 8).png(); });
  const int weapons[] = {4, 3, 5, 8};  // the weapon lines that companions' own ones resemble
  for (int npc = 1; npc <= 4; ++npc) {
    content.alias("Face/f_face_" + std::to_string(npc) + "_0", "Icon/npc_" + std::to_string(npc));
    for (std::string gender : {"Face/m_", "Face/f_"})
      content.alias(gender + "face_" + std::to_string(100 + npc) + "_0", "Icon/npc_" + std::to_string(npc));
    content.alias(
        "Common/Sprite/heroWeaponImg_" + std::to_string(19 + npc),
        "Icon/tree_" + std::to_string(weapons[npc - 1]));
  }
  content.add("UI/Picture/pencil", "sprite", ".png", [] {
    Picture picture(64, 64);
    picture.line({20, 20}, {46, 46}, 15, solid(0x4a3226));
    picture.line({21, 21}, {40, 40}, 9, solid(0xf4c95d));
    picture.line({42, 42}, {46, 46}, 9, solid(0xe0604f));
    picture.polygon({{9, 9}, {14, 25}, {25, 14}}, solid(0xf4e6cf));
    return picture.png();
  });
}

}  // namespace art
