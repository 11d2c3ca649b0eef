// The island of the home base: meadow, roads, beach and sea, and the groves that stand on it. Seen from the
// home camera, x runs to the right and z away; a unit is eight of the scene.
#include <random>

#include "building.h"

namespace art {
namespace {

constexpr float fullTurn = 6.2831853f;
// Flat things lie in thin layers above the meadow: flowers at 0.008, roadsides at 0.016, roads at
// 0.026, shadows of trees at 0.036. Equal heights would flicker.
constexpr float meadowHeight = -0.05f, seaHeight = -0.24f;

const vec3 meadow = hex(0x7fb257), lushMeadow = hex(0x6aa34e), dryMeadow = hex(0x97bd5e);
const vec3 bank = hex(0x96703f), sand = hex(0xdcc88f), wetSand = hex(0xc4ae78), foam = hex(0xdde6e2);
const vec3 shallows = hex(0x7ccbc8), lagoon = hex(0x58b4c8), sea = hex(0x3f97c0);
const vec3 road = hex(0xd2b985), roadside = hex(0xa9a061);
const vec3 trunk = hex(0x8f5f3c), leaves = hex(0x5da04c), needles = hex(0x3f8652), blossoms = hex(0xeaa5b4);

using Line = std::vector<vec2>;

/// They lead to the buildings of SceneLayout/home.
const Line roads[] = {
    {{0, 0.4f}, {0.1f, -3.4f}, {-0.2f, -7.4f}, {0.4f, -9.8f}, {2.2f, -11}},
    {{0, -3}, {-2.8f, -3.3f}, {-6.6f, -2.4f}, {-10.8f, -1.9f}, {-13.4f, -0.4f}},
    {{0, -3}, {2.8f, -3.4f}, {6.8f, -3.2f}, {10.2f, -3.7f}, {12.8f, -3}},
    {{-0.1f, -8.6f}, {-1.4f, -10.2f}, {-3.2f, -11.4f}, {-5.2f, -11.6f}},
    {{-1.4f, 2.4f}, {-3.2f, 4.4f}, {-4.8f, 5.2f}, {-6, 6.6f}},
    {{-2.6f, 3.8f}, {-3, 6.4f}, {-2.6f, 9.6f}},
    {{1.4f, 2.4f}, {3.6f, 4}, {6.8f, 4}, {8.8f, 4.4f}, {10, 6}},
    {{4.6f, 4.1f}, {5, 5.4f}, {5.2f, 6.8f}},
    {{-6.6f, -2.4f}, {-8.8f, -3.6f}, {-9.6f, -6.4f}, {-8, -8.6f}, {-4, -9}, {-0.1f, -8.6f}},
    {{-0.1f, -8.6f}, {3.4f, -9}, {7.4f, -9}, {11, -8.4f}},
};

/// Between -1 and 1, changing slowly.
float swell(vec2 at) {
  // Two sines, each within -1 and 1, halved. addMeadow() mixes by the result and needs it in that
  // range.
  return (std::sin(at.x * 0.55f + 1.3f * std::sin(at.y * 0.4f)) +
          std::sin(at.y * 0.7f + 2 + std::sin(at.x * 0.9f))) /
         2;
}

/// A point at this share of the way from the middle to the water.
vec2 towardsShore(float angle, float share) {
  constexpr float bayAngle = 5.2f;  // of the harbour
  // A dent in the coast, 0.28 deep at the bay and 0.10 at 0.2 to either side. It does not repeat
  // with the turn, so the angle must lie between 0 and fullTurn.
  float bay = 0.28f * std::exp(-std::pow((angle - bayAngle) / 0.2f, 2.f));
  // Whole multiples of the angle, so the outline meets itself after a full turn.
  float reach =
      1 + 0.03f * std::sin(3 * angle + 1) + 0.02f * std::sin(7 * angle) + 0.008f * std::sin(17 * angle) - bay;
  // A share above 1 lies out in the sea, which coast and glitter use.
  return vec2(std::cos(angle), std::sin(angle)) * vec2(17.6f, 16.2f) * reach * share;
}

/// Goes smoothly through the points of a line.
Line smoothed(const Line& line) {
  constexpr int steps = 8;
  // Beyond the ends the first or last point is repeated, so the outer spans have their four points
  // as well. The line must not be empty.
  auto point = [&](int i) { return line[size_t(std::clamp(i, 0, int(line.size()) - 1))]; };
  Line smooth;
  for (int i = 0; i + 1 < int(line.size()); ++i)
    for (int step = 0; step < steps; ++step) {
      float t = float(step) / steps;
      vec2 a = point(i - 1), b = point(i), c = point(i + 1), d = point(i + 2);
      // A Catmull-Rom curve: at t = 0 it gives b, at t = 1 it would give c. Each span leaves out
      // its end, which the next span starts with, and the last point is added after the loop. A
      // line of five points becomes 4 * 8 + 1 = 33.
      smooth.push_back(
          b + 0.5f * t * (c - a + t * (2.f * a - 5.f * b + 4.f * c - d + t * (3.f * (b - c) + d - a))));
    }
  smooth.push_back(line.back());
  return smooth;
}

/// Flat things that lie on top of each other, lit from above.
class Ground {
 public:
  /// A net whose points `place(column, row)` makes by `at`.
  template <class Place>
  void net(int columns, int rows, Place&& place) {
    // Remembers where this net starts, so that many nets can share one surface. A row has one
    // point more than it has columns.
    auto first = uint32_t(surface.points.size()), width = uint32_t(columns + 1);
    for (int row = 0; row <= rows; ++row)
      for (int column = 0; column <= columns; ++column) surface.points.push_back(place(column, row));
    for (uint32_t row = 0; row < uint32_t(rows); ++row)
      for (uint32_t column = 0; column < uint32_t(columns); ++column) {
        // Two triangles for each cell. With 145 points in a row, the first cell gets 0, 145, 146
        // and 0, 146, 1.
        uint32_t corner = first + row * width + column;
        triangle(corner, corner + width, corner + width + 1);
        triangle(corner, corner + width + 1, corner + 1);
      }
  }

  void oval(vec2 middle, vec2 radii, float height, vec3 paint, int sides = 14) {
    // The inner row is the middle, repeated for each side. This makes half of the triangles empty,
    // and triangle() drops them.
    net(sides, 1, [&](int side, int outside) {
      float angle = fullTurn * float(side) / float(sides);
      return at(middle + vec2(std::cos(angle), std::sin(angle)) * radii * float(outside), height, paint);
    });
  }

  void ribbon(const Line& line, float halfWidth, float height, vec3 paint) {
    net(int(line.size()) - 1, 1, [&](int step, int side) {
      auto i = size_t(step);
      // The direction from the point before to the point after, or to the point itself at an end.
      // Neighbours must differ, since a zero vector has no direction.
      vec2 way = glm::normalize(line[std::min(i + 1, line.size() - 1)] - line[i ? i - 1 : 0]);
      // The edges waver by up to a tenth, and each in its own way, because the side goes into the
      // swell.
      float out = (side ? halfWidth : -halfWidth) * (1 + 0.1f * swell(line[i] * 3.f + float(side)));
      return at(line[i] + vec2(-way.y, way.x) * out, height, paint);
    });
  }

  static SurfacePoint at(vec2 place, float height, vec3 paint) {
    return {.position = {place.x, height, place.y}, .normal = {0, 1, 0}, .paint = paint};
  }

  Surface surface;

 private:
  void triangle(uint32_t a, uint32_t b, uint32_t c) {
    const auto& points = surface.points;
    // The sign tells whether the triangle faces up; if not, two corners are swapped, so callers
    // may lay their nets in either direction. Zero means that it is empty or stands upright, and
    // it is left out.
    float up = glm::cross(points[b].position - points[a].position, points[c].position - points[a].position).y;
    if (up < 0) std::swap(b, c);
    if (up != 0) surface.triangles.insert(surface.triangles.end(), {a, b, c});
  }
};

constexpr int sectors = 144;

// The last sector gets angle 0 again, so the seam has exactly the points of the first one.
float angleOf(int sector) { return fullTurn * float(sector % sectors) / sectors; }

/// Where the grass ends, as a share of the way to the water.
float grassEdge(float angle) {
  // Stays between 0.907 and 0.943. With the 0.016 of the beach that makes 0.959 at most, still
  // short of the water rings, which begin at 0.978; a wider sway could fold the sand over.
  return 0.925f + 0.012f * std::sin(5 * angle + 2) + 0.006f * std::sin(23 * angle);
}

void addMeadow(Ground& ground) {
  constexpr int rings = 18;
  ground.net(sectors, rings, [](int sector, int ring) {
    float angle = angleOf(sector), share = float(ring) / rings;
    vec2 place = towardsShore(angle, share * grassEdge(angle));
    float dry = swell(place);
    vec3 paint = glm::mix(meadow, dry > 0 ? dryMeadow : lushMeadow, std::abs(dry));
    // The sixth power keeps this to the rim: halfway out it adds under 2 percent of the lush
    // green, at the edge all of it.
    return Ground::at(place, meadowHeight, glm::mix(paint, lushMeadow, std::pow(share, 6.f)));
  });
}

void addCoast(Ground& ground) {
  struct Ring {
    float share;
    vec3 paint;
  };
  // Shares here count from the edge of the grass, those of the water from the middle of the
  // island. The bank drops within 0.003 rather than upright, as triangle() would leave out an
  // upright wall.
  const Ring beach[] = {{0, bank}, {0.003f, bank * 0.8f}, {0.004f, wetSand}, {0.016f, sand}};
  const Ring water[] = {
      {0.978f, sand},   {0.998f, wetSand},       {1, foam},
      {1.012f, foam},   {1.016f, shallows},      {1.07f, shallows * 0.97f},
      {1.078f, lagoon}, {1.16f, lagoon * 0.97f}, {1.4f, sea},
      {5, sea * 0.9f}};
  constexpr int onLand = std::size(beach);
  // Rows are counted as gaps between rings: 4 + 10 rings make 13.
  ground.net(sectors, onLand + int(std::size(water)) - 1, [&](int sector, int row) {
    float angle = angleOf(sector);
    Ring ring = row < onLand ? beach[row] : water[row - onLand];
    if (row < onLand) ring.share += grassEdge(angle);
    // Lets the water sway more the further out it is, by 0.08 at 1.4, while the shoreline at 1
    // stays put.
    if (ring.share > 1.01f) ring.share += (ring.share - 1) * 0.2f * std::sin(11 * angle);
    return Ground::at(towardsShore(angle, ring.share), row == 0 ? meadowHeight : seaHeight, ring.paint);
  });
}

void addRoads(Ground& ground) {
  float halfWidth = 0.52f;  // of the high road, which comes first
  for (const Line& line : roads) {
    // All roadsides lie below all roads, so where two roads meet no edge runs across.
    ground.ribbon(smoothed(line), halfWidth + 0.08f, meadowHeight + 0.016f, roadside);
    ground.ribbon(smoothed(line), halfWidth, meadowHeight + 0.026f, road);
    halfWidth = 0.34f;
  }
}

/// Flowers in the grass, and glitter on the sea.
void addSpecks(Ground& ground) {
  // A fixed seed, so the island comes out the same each time. Another draw in between changes
  // everything after it.
  std::minstd_rand chance(7);
  auto between = [&](float low, float high) { return glm::mix(low, high, float(chance() % 1000) / 1000); };
  const vec3 petals[] = {hex(0xe6e2d0), hex(0xe6cd55), hex(0xe096a8), lushMeadow * 0.88f, lushMeadow * 0.88f};
  for (int patch = 0; patch < 130; ++patch) {
    float angle = between(0, fullTurn);
    // The root spreads the patches evenly over the area; without it they would crowd in the
    // middle. 0.86 keeps the middles inside the grass, which ends at 0.907 or beyond.
    vec2 middle = towardsShore(angle, 0.86f * std::sqrt(between(0, 1)));
    for (int i = 0; i < 4; ++i) {
      // Braces draw the two numbers from left to right, an order that the arguments of a plain
      // call would not promise.
      vec2 off{between(-0.4f, 0.4f), between(-0.4f, 0.4f)};
      ground.oval(middle + off, {0.06f, 0.08f}, meadowHeight + 0.008f, petals[patch % 5], 5);
    }
  }
  for (int wave = 0; wave < 260; ++wave) {
    float angle = between(0, fullTurn);
    vec2 place = towardsShore(angle, between(1.12f, 2.1f));
    ground.oval(place, {between(0.25f, 0.6f), 0.05f}, seaHeight + 0.02f, shallows, 6);
  }
}

/// Rows of crests on the open sea, which tall screens show.
void addWaves(Ground& ground) {
  for (vec2 at : {vec2(-7, 20.5f), vec2(5.5f, 19.4f), vec2(0, 25), vec2(-4.6f, -19.6f), vec2(4.4f, -23.6f),
                  vec2(-2, -26)})
    for (float row : {0.f, 0.7f}) {
      Line crests;
      // 0.3927 is an eighth of half a turn, so the line touches down every 8 steps and 24 steps
      // make three crests, each 1.12 wide.
      for (int step = 0; step <= 24; ++step)
        crests.push_back(
            at + vec2(0.14f * float(step) + row, 0.3f * std::abs(std::sin(0.3927f * float(step))) - row));
      ground.ribbon(crests, 0.045f, seaHeight + 0.03f, foam);
    }
}

/// A few trees that stand together on their shadows.
class Grove : public Pile {
 public:
  Grove() : Pile(0.16f, 0.7f) {}

  Grove& oak(vec2 foot, float size, vec3 paint = leaves) {
    // Adds trunk and shadow and returns the foot on the meadow; the crown is placed from there,
    // scaled by size.
    vec3 at = stand(foot, size);
    ball(at + vec3(0, 1.35f, 0) * size, vec3(0.72f, 0.64f, 0.7f) * size, paint);
    ball(at + vec3(0.42f, 1.05f, -0.2f) * size, vec3(0.42f) * size, paint * 0.93f);
    ball(at + vec3(-0.42f, 1.1f, -0.12f) * size, vec3(0.45f) * size, paint * 1.06f);
    return *this;
  }
  Grove& pine(vec2 foot, float size) {
    vec3 at = stand(foot, size);
    // Each tier starts 0.5 above the last and is 0.75 tall, so they overlap by 0.25. The lower
    // radius shrinks from 0.58 to 0.44 and 0.30.
    for (float tier : {0.f, 1.f, 2.f})
      limb(at + vec3(0, 0.75f + 0.5f * tier, 0) * size, at + vec3(0, 1.5f + 0.5f * tier, 0) * size,
           (0.58f - 0.14f * tier) * size, 0.05f, needles * (0.95f + 0.1f * tier));
    return *this;
  }
  Grove& bush(vec2 foot, float size) {
    // Measured from height 0, not from the meadow. Even a bush of size 0.2 reaches down to 0.1 -
    // 0.16 = -0.06, just below the grass at -0.05.
    ball({foot.x, size * 0.5f, foot.y}, vec3(1, 0.8f, 1) * size, leaves * 1.08f);
    return *this;
  }

  Model model(std::string name) {
    Part body = partOf("body", pieces());
    // The shadows are flat triangles, not clay, so they join the surface after the trees have been
    // turned into one.
    body.surface.add(shadows_.surface);
    return {.name = std::move(name), .bones = {}, .parts = {body}, .clips = {}};
  }

 private:
  vec3 stand(vec2 foot, float size) {
    vec3 at(foot.x, meadowHeight, foot.y);
    shadows_.oval(foot, vec2(0.72f) * size, meadowHeight + 0.036f, lushMeadow * 0.82f);
    limb(at, at + vec3(0, 0.8f, 0) * size, 0.14f * size, 0.1f * size, trunk);
    return at;
  }

  Ground shadows_;
};

}  // namespace

Model island() {
  // All steps add to this one surface. What lies on top is decided by the heights, not by the
  // order of the calls.
  Ground ground;
  addMeadow(ground);
  addCoast(ground);
  addRoads(ground);
  addSpecks(ground);
  addWaves(ground);
  return {
      .name = "island",
      .bones = {},
      .parts = {{.name = "body", .surface = ground.surface, .second = {}}},
      .clips = {}};
}

Model grove(int style) {
  // Styles go from 0 to 3 and names from 1 to 4. With another style nothing is added to the grove.
  Grove grove;
  if (style == 0) grove.pine({-0.6f, 0.3f}, 0.85f).pine({0.5f, 0.7f}, 0.95f).pine({0.15f, -0.5f}, 0.65f);
  if (style == 1)
    grove.oak({-0.35f, 0.3f}, 0.9f).oak({0.65f, -0.3f}, 0.62f, leaves * 1.12f).bush({-0.6f, -0.6f}, 0.28f);
  if (style == 2) grove.oak({0, 0}, 0.72f, blossoms).bush({0.6f, -0.4f}, 0.24f);
  if (style == 3) grove.bush({0, 0}, 0.34f).bush({0.42f, -0.14f}, 0.24f).bush({-0.36f, -0.2f}, 0.2f);
  return grove.model("grove_" + std::to_string(style + 1));
}

/// Three of them, high above the water.
Model flock() {
  Pile gulls(0.05f);
  for (vec3 at : {vec3(0, 2, 0), vec3(1.5f, 2.4f, 0.7f), vec3(1.9f, 1.6f, -0.8f)})
    for (float side : {-1.f, 1.f}) {
      // The wing rises to this joint and sinks again to its tip, from 0.2 to 0.06 above the body.
      vec3 bend = at + vec3(side * 0.34f, 0.2f, 0);
      gulls.limb(at, bend, 0.1f, 0.07f, vec3(0.98f));
      gulls.limb(bend, at + vec3(side * 0.74f, 0.06f, -0.08f), 0.07f, 0.03f, vec3(0.9f));
    }
  return {.name = "flock", .bones = {}, .parts = {partOf("body", gulls.pieces())}, .clips = {}};
}

}  // namespace art
