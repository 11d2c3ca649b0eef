// The chapter map: seven islands with the places of their stages, the sea, and the signs that stand on it.
#include <boost/json.hpp>
#include <cmath>
#include <random>

#include "building.h"
#include "engine/render/bitmap.h"
#include "islands.h"
#include "picture.h"
#include "world.h"

namespace art {

// clang-format off
const std::vector<Island>& islands() {
  static const std::vector<Island> all = {
    {0x9cd066, 0xf3e2ae, 0x9ed3ee, 0x74ad55, 0xd9b884, 46, {1, 1, 1},            {Oak, Oak, Pine, Rock},  Sawmill, {{-370, -70}, {-10, 70}, {370, -30}}},
    {0xc7b26a, 0xe8c995, 0xf2cfa4, 0xb8864f, 0xcf9f68, 46, {1.25f, 1, 0.8f},     {Pine, Rock, Oak},       Mine,    {{-440, 70}, {-170, -90}, {120, 60}, {430, -50}}},
    {0x86b79a, 0xdcd9c4, 0xc3d3dc, 0x6f9d92, 0xc9b99c, 30, {0.8f, 0.95f, 1.5f},  {Pine, Rock, Pine},      Harbour, {{-450, -60}, {-190, 90}, {90, -80}, {350, 90}}, {480, -110}},
    {0xd9b357, 0xf0dba6, 0xf7d9a8, 0xd98a3c, 0xd9b27a, 46, {2.1f, 0.85f, 0.7f},  {Oak, Oak, Oak, Pine},   Sawmill, {{-430, -90}, {-200, 80}, {130, 100}, {410, -70}}},
    {0xecd08e, 0xf8ebc4, 0xfbe3b0, 0xdcb672, 0xdfc08a, 46, {1.3f, 1, 0.9f},      {Bones, Rock, Cactus, Rock, Cactus}, Ruins, {{-440, 90}, {-160, 10}, {130, -100}, {420, 60}}},
    {0xe9f2f7, 0xbfd6e6, 0xa9c4ea, 0x9dbbd8, 0xb4cde0, 46, {1.35f, 1.15f, 2.7f}, {Pine, Pine, Rock},      Altar,   {{-440, -80}, {-140, -60}, {110, 90}, {420, 40}}},
    {0x7d6a6c, 0xc98a5e, 0xd98a70, 0x6a4a50, 0xb0704c, 46, {1.3f, 0.5f, 0.7f},   {Pine, Rock, Pine},      Altar,   {{-450, 60}, {-200, -90}, {70, 70}, {340, -80}}, {480, 110}},
  };
  return all;
}
// clang-format on

vec3 Island::colored(vec3 color) const {
  bool isGreen = color.g > color.r * 1.1f && color.g > color.b * 1.15f;
  return isGreen ? color * foliage : color;
}

namespace {

using boost::json::array;
using boost::json::object;
using engine::Bitmap;

constexpr int pieces = 2, pieceWidth = 1000, mapHeight = 1072;
constexpr float pixelsPerUnit = 1 / 0.7f;

// Things of clay, drawn once and stamped many times

/// The ribs of something large, half in the sand.
Model bones() {
  Pile pile(0.06f);
  const vec3 paint = hex(0xfbf1dc);
  pile.limb({0, 1.02f, 0.75f}, {0, 0.66f, -0.85f}, 0.11f, 0.07f, paint);
  for (int i = 0; i < 4; ++i)
    for (float side : {-1.f, 1.f}) {
      float z = 0.6f - 0.42f * float(i), size = 1 - 0.1f * float(i);
      auto at = [&](float turn) {
        return vec3(side * std::sin(turn) * 0.66f, std::cos(turn), 0) * size + vec3(0, 0, z);
      };
      Clay& rib = pile.piece();
      for (float turn = 0; turn < 1.7f; turn += 0.4f)
        rib.limb(at(turn), at(turn + 0.4f), 0.075f, 0.07f).painted(paint);
    }
  return {.name = "bones", .bones = {}, .parts = {partOf("bones", pile.pieces())}, .clips = {}};
}

/// What grows where no tree does.
Model cactus() {
  Pile pile(0.06f);
  const vec3 paint = hex(0x6fae5c);
  pile.limb({0, 0, 0}, {0, 1.55f, 0}, 0.24f, 0.22f, paint);
  for (float side : {-1.f, 1.f}) {
    vec3 elbow(side * 0.58f, side < 0 ? 0.62f : 0.85f, 0);
    pile.limb({0, elbow.y - 0.08f, 0}, elbow, 0.14f, 0.15f, paint);
    pile.limb(elbow, elbow + vec3(0, 0.5f, 0), 0.15f, 0.14f, paint);
  }
  pile.ball({0.05f, 1.8f, -0.08f}, vec3(0.12f), hex(0xf28aa8));
  return {.name = "cactus", .bones = {}, .parts = {partOf("cactus", pile.pieces())}, .clips = {}};
}

int sizeOf(Prop prop) { return prop == Rock ? 56 : prop <= Bones ? 116 : 200; }

Bitmap stampOf(Prop prop) {
  Surface all;
  for (const Part& part : modelOf(prop).parts) all.add(part.surface);
  int size = sizeOf(prop);
  Picture picture(size, size);
  picture.clay(all, seen(25, 24), vec2(2), vec2(float(size) - 2), 1);
  return engine::readPicture(picture.png());
}

template <Prop prop>
const Bitmap& kept() {
  static const Bitmap stamp = stampOf(prop);
  return stamp;
}

const Bitmap& stamp(Prop prop) {
  constexpr const Bitmap& (*all[])() = {
      kept<Oak>,   kept<Pine>, kept<Rock>,    kept<Cactus>,  kept<Bones>,
      kept<Ruins>, kept<Mine>, kept<Harbour>, kept<Sawmill>, kept<Altar>};
  return all[prop]();
}

/// Paints pixel by pixel: a Picture of a map's size would take too long.
struct Sheet : Bitmap {
  using Bitmap::Bitmap;

  void lay(int x, int y, vec3 color, float alpha) {
    if (alpha <= 0 || x < 0 || y < 0 || x >= width || y >= height) return;
    uint8_t* pixel = at(x, y);
    float below = float(pixel[3]) / 255 * (1 - alpha), both = alpha + below;
    for (int i = 0; i < 3; ++i)
      pixel[i] = uint8_t((std::min(color[i], 1.f) * 255 * alpha + float(pixel[i]) * below) / both);
    pixel[3] = uint8_t(both * 255 + 0.5f);
  }

  /// With its shadow.
  void put(const Bitmap& thing, vec2 foot, const Island& island) {
    int half = thing.width / 2, left = int(foot.x) - half, bottom = int(foot.y) - thing.height / 8;
    for (int y = -half; y < half; ++y)
      for (int x = -half; x < half; ++x) {
        float away = glm::length(vec2(x, 2.6f * float(y))) / float(half);
        lay(int(foot.x) + x, int(foot.y) + y, vec3(0.1f), std::min(0.2f, 0.7f * (0.8f - away)));
      }
    for (int y = 0; y < thing.height; ++y)
      for (int x = 0; x < thing.width; ++x) {
        const uint8_t* pixel = thing.at(x, y);
        vec3 color = vec3(pixel[0], pixel[1], pixel[2]) / 255.f;
        lay(left + x, bottom + y, island.colored(color), float(pixel[3]) / 255);
      }
  }
};

float inside(float distance) { return std::clamp(0.5f - distance, 0.f, 1.f); }

/// The shape of an island, in pixels from its map's middle. Distances are negative inside.
class Land {
 public:
  explicit Land(const Island& island) {
    for (size_t i = 1; i < island.stages.size(); ++i)
      for (int step = 0; step <= 14; ++step) {
        float along = float(step) / 14;
        vec2 share(along, glm::smoothstep(0.f, 1.f, along));
        road_.push_back(glm::mix(island.stages[i - 1], island.stages[i], share) * pixelsPerUnit);
      }
    for (size_t i = 0; i < road_.size(); i += 4) hills_.push_back(road_[i] * vec2(1, 0.55f) + vec2(0, 20));
    hills_.push_back(road_.back());
    if (island.hidden != vec2(0)) hills_.push_back(island.hidden * pixelsPerUnit * 0.92f);
  }

  float coast(vec2 at) const {
    float sum = 0;
    for (vec2 hill : hills_) sum += std::exp(-glm::length(at - hill) / 40);
    float bays = 16 * std::sin(at.x / 83 + at.y / 140) + 9 * std::sin(at.x / 41 - at.y / 57);
    return -40 * std::log(sum + 1e-20f) - 205 + bays;
  }

  float road(vec2 at) const {
    float nearest = 1e9f;
    for (size_t i = 1; i < road_.size(); ++i) {
      vec2 way = road_[i] - road_[i - 1], from = at - road_[i - 1];
      float along = std::clamp(glm::dot(from, way) / (glm::dot(way, way) + 1e-6f), 0.f, 1.f);
      nearest = std::min(nearest, glm::length(from - way * along));
    }
    return nearest - 19;
  }

 private:
  std::vector<vec2> road_, hills_;
};

/// A smooth function of a sheet's pixels, computed at every eighth of them.
class Field {
 public:
  template <class Function>
  Field(const Bitmap& sheet, Function&& function) : width_(size_t(sheet.width / step) + 2) {
    for (int y = 0; y < sheet.height / step + 2; ++y)
      for (size_t x = 0; x < width_; ++x) values_.push_back(function(vec2(x, y) * float(step)));
  }
  float operator()(int x, int y) const {
    const float* corner = &values_[size_t(y / step) * width_ + size_t(x / step)];
    float right = float(x % step) / step, up = float(y % step) / step;
    return glm::mix(
        glm::mix(corner[0], corner[1], right), glm::mix(corner[width_], corner[width_ + 1], right), up);
  }

 private:
  static constexpr int step = 8;
  size_t width_;
  std::vector<float> values_;
};

void paintGround(Sheet& sheet, const Island& island, const Land& land, vec2 corner) {
  Field coast(sheet, [&](vec2 at) { return land.coast(corner + at); });
  Field cliff(sheet, [&](vec2 at) { return land.coast(corner + at + vec2(0, 26)); });
  Field road(sheet, [&](vec2 at) { return land.road(corner + at); });
  Field patch(sheet, [&](vec2 at) {
    at += corner;
    return 60 * (std::sin(at.x / 90 + 2 * std::sin(at.y / 70)) * std::sin(at.y / 55 + at.x / 210) + 0.45f);
  });
  vec3 ground = hex(island.ground), shore = hex(island.shore);
  for (int y = 0; y < sheet.height; ++y)
    for (int x = 0; x < sheet.width; ++x) {
      float out = coast(x, y), water = std::min(out, cliff(x, y));
      if (water > 60) continue;
      sheet.lay(
          x, y, vec3(1), 0.12f * inside(water - 56) + 0.16f * inside(water - 28) + 0.5f * inside(water - 7));
      sheet.lay(x, y, shore * vec3(0.72f, 0.64f, 0.58f), inside(water));
      sheet.lay(x, y, shore, inside(out));
      if (out > -24) continue;
      sheet.lay(x, y, ground * 0.84f, inside(out + 26));
      sheet.lay(x, y, ground * (1 - 0.06f * inside(patch(x, y))), inside(out + 32));
      sheet.lay(x, y, shore * 0.8f, inside(road(x, y) - 4));
      sheet.lay(x, y, shore, inside(road(x, y)));
    }
}

struct Planted {
  Prop prop;
  vec2 at;
};

/// Whether it would stand behind a stage's number, or behind the stars below that.
bool meetsStage(const Island& island, Planted thing) {
  float size = float(sizeOf(thing.prop)), half = 0.4f * size;
  return std::ranges::any_of(island.stages, [&](vec2 stage) {
    vec2 from = thing.at - stage * pixelsPerUnit;
    return std::abs(from.x) < 88 + half && from.y < 66 + size / 8 && from.y > -130 - size * 7 / 8;
  });
}

/// On wide screens the mission and the chests cover the upper corners.
bool isBelowLists(vec2 at) { return at.y > 68 && std::abs(at.x) > 240; }

/// From the back to the front, clear of the road and of the stages.
std::vector<Planted> plant(const Island& island, const Land& land) {
  std::minstd_rand chance(island.ground);
  std::vector<Planted> all;
  auto isFree = [&](vec2 at, float room) {
    auto isNear = [&](const Planted& other) {
      return glm::length(other.at - at) < (other.prop == island.landmark ? 120 : room);
    };
    vec2 middle = at + vec2(0, room / 2);
    return land.coast(at) < -room * 0.7f && std::min(land.road(at), land.road(middle)) > room * 0.75f &&
           glm::length(island.hidden * pixelsPerUnit - middle) > 110 && std::ranges::none_of(all, isNear);
  };
  for (int tries = 0; tries < 900 && all.size() < 44; ++tries) {
    vec2 at(float(chance() % 1800) - 900, float(chance() % 760) - 380);
    bool isFirst = all.empty();
    Planted next{isFirst ? island.landmark : island.plants[all.size() % island.plants.size()], at};
    if (!isFree(at, isFirst ? 130 : 68) || meetsStage(island, next) || (isFirst && isBelowLists(at)))
      continue;
    all.push_back(next);
  }
  std::ranges::sort(all, [](const Planted& a, const Planted& b) { return a.at.y > b.at.y; });
  return all;
}

std::string mapPiece(const Island& island, int piece) {
  Sheet sheet(pieceWidth, mapHeight);
  Land land(island);
  vec2 corner(pieceWidth * piece - pieceWidth * pieces / 2, -mapHeight / 2);
  paintGround(sheet, island, land, corner);
  for (const Planted& one : plant(island, land)) sheet.put(stamp(one.prop), one.at - corner, island);
  return engine::writePng(sheet);
}

/// Two hills under the sky, the nearer one as high as this.
void layHills(Sheet& sheet, const Island& island, float height) {
  for (int x = 0; x < sheet.width; ++x)
    for (int y = 0; y < sheet.height; ++y) {
      vec2 at(x, y);
      sheet.lay(x, y, glm::mix(vec3(1), hex(island.sky), at.y / float(sheet.height)), 1);
      sheet.lay(x, y, glm::mix(hex(island.ground), hex(island.sky), 0.5f),
                inside(at.y - 1.55f * height - 18 * std::sin(at.x / 70)));
      sheet.lay(x, y, hex(island.ground), inside(at.y - height - 12 * std::sin(at.x / 95 + 2)));
    }
}

/// The island from close by, over a stage's description.
std::string scenery(const Island& island) {
  Sheet sheet(540, 170);
  layHills(sheet, island, 58);
  size_t next = 0;
  for (vec2 at : {vec2(250, 52), vec2(400, 50), vec2(60, 42), vec2(325, 34), vec2(480, 26), vec2(160, 22)})
    sheet.put(stamp(island.plants[next++ % island.plants.size()]), at, island);
  return engine::writePng(sheet);
}

/// The same for a boss, whose buffs leave it a third of the height.
std::string skyline(const Island& island) {
  constexpr int shrink = 3;
  Sheet sheet(535 * shrink, 50 * shrink), small(535, 50);
  layHills(sheet, island, 44);
  for (int i = 0; i < 15; ++i)
    sheet.put(
        stamp(island.plants[size_t(i * i) % island.plants.size()]), {60 + i * 106, 22 + i * 7 % 17}, island);
  for (int x = 0; x < small.width; ++x)
    for (int y = 0; y < small.height; ++y)
      for (int i = 0; i < 4; ++i) {
        int sum = 0;
        for (int j = 0; j < shrink * shrink; ++j)
          sum += sheet.at(x * shrink + j % shrink, y * shrink + j / shrink)[i];
        small.at(x, y)[i] = uint8_t(sum / (shrink * shrink));
      }
  return engine::writePng(small);
}

/// The island from afar, for the strip.
std::string emblem(const Island& island) {
  Sheet sheet(160, 140);
  for (int y = 0; y < sheet.height; ++y)
    for (int x = 0; x < sheet.width; ++x) {
      auto oval = [&](float height, float radius) {
        return inside(glm::length(vec2(x - 80, 2 * (float(y) - height))) - radius);
      };
      sheet.lay(x, y, hex(island.shore) * 0.68f, oval(40, 76));
      sheet.lay(x, y, hex(island.shore), oval(48, 76));
      sheet.lay(x, y, hex(island.ground), oval(50, 64));
    }
  sheet.put(stamp(island.plants[0]), {66, 38}, island);
  sheet.put(stamp(Rock), {114, 36}, island);
  return engine::writePng(sheet);
}

std::string mapData(const Island& island, int level, int number) {
  array stages, path;
  auto pass = [&](vec2 at) {
    path.push_back(object{{"stageId", stages.size() + 1}, {"vec", array{at.x, at.y, 0}}});
  };
  vec2 last{0};
  for (vec2 at : island.stages) {
    if (!stages.empty())
      for (float share : {1 / 3.f, 2 / 3.f}) pass(glm::mix(last, at, share));  // the handles between them
    pass(at);
    stages.push_back(object{{"stage", stages.size() + 1}, {"postion", array{at.x, at.y, 0}}});
    last = at;
  }
  return boost::json::serialize(object{
      {"is", "Kiv.Game.MapPostionInfo"},
      {"level", level},
      {"chapterId", number},
      {"stages", stages},
      {"curveInfo", path},
      {"imgCount", pieces},
      {"hasHideStge", island.hidden != vec2(0)},
      {"hidePos", array{island.hidden.x, island.hidden.y, 0}}});
}

template <class Draw>
void addPicture(Content& content, const std::string& address, int width, int height, Draw draw) {
  content.add(address, "sprite", ".png", [=] {
    Picture picture(width, height);
    draw(picture);
    return picture.png();
  });
}

void addSigns(Content& content) {
  struct Sign {
    const char* name;
    uint32_t top, bottom;
  };
  for (Sign sign :
       {Sign{"locked", 0x9aa3b5, 0x6f788c}, {"open", 0xffd777, 0xeea03c}, {"hidden", 0xb58cf0, 0x7a4fc0}})
    addPicture(content, std::string("UI/Picture/stage_") + sign.name, 128, 128, [sign](Picture& picture) {
      picture.disc({64, 58}, 57, solid(0x2b2212, 0.45f), solid(0x2b2212, 0.45f));
      picture.disc({64, 68}, 57, solid(sign.top), solid(sign.bottom), 7, solid(0xfff8e6));
      if (sign.name != std::string_view("hidden")) return;
      picture.disc({64, 80}, 16, solid(0x2c2038), solid(0x2c2038));
      picture.polygon({{58, 76}, {70, 76}, {77, 40}, {51, 40}}, solid(0x2c2038));
    });
  addPicture(content, "UI/Picture/pointer", 64, 64, [](Picture& picture) {
    picture.polygon({{32, 2}, {62, 40}, {46, 40}, {46, 62}, {18, 62}, {18, 40}, {2, 40}}, solid(0xfff8e6));
    picture.polygon({{32, 10}, {52, 35}, {41, 35}, {41, 57}, {23, 57}, {23, 35}, {12, 35}}, solid(0xe25c52));
  });
  addPicture(content, "UI/Picture/clear", 4, 4, [](Picture&) {});
  const uint32_t seas[][2] = {{0x62bfe0, 0x3f9ccb}, {0x5a6fb8, 0x3b4788}, {0x8f3f48, 0x4d2238}};
  for (int level = 0; level < 3; ++level)
    addPicture(
        content, "Background/ocean" + std::to_string(level + 1), 8, 128,
        [top = seas[level][0], bottom = seas[level][1]](Picture& picture) {
          picture.box({-8, 0}, {16, 128}, 0, solid(top), solid(bottom));
        });
}

}  // namespace

Model modelOf(Prop prop) {
  if (prop == Oak || prop == Pine) return tree(prop == Pine);
  if (prop == Rock) return rock();
  if (prop == Cactus) return cactus();
  if (prop == Bones) return bones();
  if (prop == Ruins) return ruins();
  const char* kinds[] = {"mine", "harbour", "sawmill", "altar"};
  return building(kinds[prop - Mine], 1);
}

void addIslands(Content& content) {
  int number = 0;
  for (const Island& island : islands()) {
    std::string name = std::to_string(++number);
    for (int piece = 0; piece < pieces; ++piece)
      content.add("Background/island_" + name + "_" + std::to_string(piece + 1), "texture", ".png",
                  [&island, piece] { return mapPiece(island, piece); });
    content.add("Background/stage_island_" + name, "sprite", ".png", [&island] { return scenery(island); });
    content.add("Background/boss_island_" + name, "sprite", ".png", [&island] { return skyline(island); });
    content.add("UI/Picture/island_" + name, "sprite", ".png", [&island] { return emblem(island); });
    for (int level = 0; level < 3; ++level)
      content.add("Export/MapData/" + std::to_string(level) + "_" + name, "data", ".json",
                  mapData(island, level, number));
  }
  addSigns(content);

  for (std::string boss :
       {"furball_king", "furball_coal", "furball_dew", "ripple_water", "bramble_wood", "imp_bone",
        "ember_fire"})
    content.alias("Background/boss_" + boss, "Icon/" + boss);
  for (std::string piece : {"11811", "11812", "11813"})
    content.alias("Background/hide_" + piece, "Icon/" + piece);
  content.alias("Background/ClimbingTowerBg", "Background/heights");
  for (int dungeon = 1; dungeon <= 6; ++dungeon)
    content.alias("Background/dungeon_" + std::to_string(dungeon), "Background/cave");
  content.alias("Background/bg_hide_1", "Background/cave");
  content.alias("Icon/121", "Icon/11801");
  content.alias("Icon/10405", "Icon/15");
  content.alias("Effect/ui_quest_01", "Effect/ui_unlock_011");
}

}  // namespace art
