/*
 * Turns clay, a list of simple lumps, into a triangle surface with normals, colours, bone weights
 * and baked shade. Everything rests on signed distances, negative inside: Clay::distance blends
 * the lumps in order, and slope reads normals from it. surfaceOf sends a single lump to Wrapper,
 * which bends a ready net around it, and anything else to Mesher, which samples a grid. Both pass
 * each point through finish, which needs its position and normal already set. Shade looks at the
 * surrounding clays, so these must be complete before any surface is made. Surfaces can then be
 * joined, or thinned by removeBuried and removeBelow.
 */
#include "clay.h"

#include <algorithm>
#include <cmath>
#include <unordered_map>

namespace art {
namespace {

// Seen from the side, a limb is two circles and the line that touches both.
float limbDistance(const Lump& limb, vec3 at) {
  vec3 axis = limb.to - limb.from, way = at - limb.from;
  float length = glm::length(axis);
  float taper = limb.size.x - limb.size.y;
  // This also catches a length of 0, and keeps slant below 1, so that the root and divisions below
  // have valid input.
  if (length <= std::abs(taper)) {  // one end swallows the other
    return std::min(glm::length(way) - limb.size.x, glm::length(at - limb.to) - limb.size.y);
  }
  float along = glm::dot(way, axis) / length;
  // Rounding can push the difference slightly below 0 for points on the axis.
  float aside = std::sqrt(std::max(0.f, glm::dot(way, way) - along * along));
  // Slant and upright are the sine and cosine of the wall's lean. With length 10 and sizes 4 and
  // 1, slant is 0.3 and upright about 0.954. Touch then measures along the wall: below 0 the first
  // circle is nearest, above 9.54 the second, and between them the line.
  float slant = taper / length, upright = std::sqrt(1 - slant * slant);
  float touch = along * upright - aside * slant;
  if (touch < 0) return std::hypot(aside, along) - limb.size.x;
  if (touch > length * upright) return std::hypot(aside, along - length) - limb.size.y;
  return aside * upright + along * slant - limb.size.x;
}

float ballDistance(vec3 radii, vec3 at) {
  float outer = glm::length(at / radii), inner = glm::length(at / (radii * radii));
  return inner > 0 ? outer * (outer - 1) / inner : -std::min({radii.x, radii.y, radii.z});
}

// Radius of a ball that holds the lump however it is turned; for a limb, one around each end.
// Mesher sizes its grid by this, so too small a value would cut the surface off.
float reachOf(const Lump& lump) {
  switch (lump.kind) {
    case Lump::Kind::Block:
      return glm::length(lump.size);
    case Lump::Kind::Limb:
    case Lump::Kind::Ball:
      return std::max({lump.size.x, lump.size.y, lump.size.z});
    default:
      return lump.size.x + lump.size.y;
  }
}

// Takes how far the point lies past the faces on each axis. Outside, the first term gives the
// distance to the box; inside, that term is 0 and the nearest face gives a negative one.
float boxDistance(vec3 beyond) {
  return glm::length(glm::max(beyond, vec3(0))) + std::min(0.f, std::max({beyond.x, beyond.y, beyond.z}));
}

// A smooth minimum. Where the distances differ by at least by, it is the plain minimum; where they
// are equal it dips deepest, by a quarter of by: 1 and 1 with by 0.4 give 0.9.
float meltTogether(float a, float b, float by) {
  if (by <= 0) return std::min(a, b);
  float near = std::max(by - std::abs(a - b), 0.f) / by;
  return std::min(a, b) - near * near * by * 0.25f;
}

// Four samples at the corners of a tetrahedron are enough for the direction in which distance
// grows, which is outward. Where they cancel out, up is returned rather than dividing by 0.
vec3 slope(const Clay& clay, vec3 at) {
  float step = clay.cell * 0.25f;
  vec3 sum(0);
  for (vec3 way : {vec3(1, -1, -1), vec3(-1, -1, 1), vec3(-1, 1, -1), vec3(1, 1, 1)})
    sum += way * clay.distance(at + way * step);
  float length = glm::length(sum);
  return length > 0 ? sum / length : vec3(0, 1, 0);
}

// Which lumps a point belongs to: they give it its colour and its bones.
void settle(const Clay& clay, SurfacePoint& point) {
  // Weights are taken relative to the nearest solid lump, which therefore gets exactly 1. That
  // keeps both sums below at 1 or more, as long as the clay has a solid lump.
  float nearest = 1e9f;
  for (const Lump& lump : clay.lumps)
    if (lump.solid()) nearest = std::min(nearest, lump.distance(point.position));

  vec3 color(0);
  float painted = 0;
  std::unordered_map<int, float> pulls;
  for (const Lump& lump : clay.lumps) {
    if (!lump.solid()) continue;
    float away = lump.distance(point.position) - nearest;
    // Colours change sharply: a lump one cell farther than the nearest counts only exp(-4), about
    // 0.02.
    float paint = std::exp(-away / (clay.cell * 0.25f));
    color += lump.paint * paint;
    painted += paint;
    float& pull = pulls[lump.bone];
    // The strongest lump speaks for its bone, so many lumps on one bone do not outweigh another. A
    // bone farther by bendWidth pulls with exp(-3), about 0.05.
    pull = std::max(pull, std::exp(-away / clay.bendWidth * 3));
  }
  point.paint = color / painted;
  // A stain has no body in Clay::distance. It tints the shade from nothing at its edge to its full
  // paint at a depth of melt, so melt is a fade here.
  for (const Lump& lump : clay.lumps)
    if (lump.stains)
      point.shade *=
          glm::mix(vec3(1), lump.paint, std::clamp(-lump.distance(point.position) / lump.melt, 0.f, 1.f));

  // Negated pulls sort the strongest first, and equal ones by bone number, so the result does not
  // hang on the order of the map.
  std::vector<std::pair<float, int>> order;
  for (auto [bone, pull] : pulls) order.emplace_back(-pull, bone);
  std::sort(order.begin(), order.end());
  float sum = 0;
  for (size_t i = 0; i < 4; ++i) {
    point.bones[i] = i < order.size() ? order[i].second : 0;
    // Pulls of 0.02 or less are dropped, and the rest are scaled to sum to 1: pulls of 1 and 0.05
    // become about 0.95 and 0.05.
    point.weights[i] = i < order.size() && order[i].first < -0.02f ? -order[i].first : 0;
    sum += point.weights[i];
  }
  for (float& weight : point.weights) weight /= sum;
}

// Light reaches folds and corners less: this makes shapes read without any shadow at run time.
float openness(const std::vector<Clay>& around, vec3 at, vec3 up, float reach) {
  // Four probes go out along the normal, nearer ones counting more, and each adds the part of its
  // way that clay takes up. The piece's own folds count only if it is in around. With no room at
  // all hidden is about 1.37, which would leave 0.25, so the floor of 0.35 holds. Reach must be
  // above 0.
  float hidden = 0, share = 0.5f;
  for (float step : {0.14f, 0.32f, 0.6f, 1.f}) {
    float away = step * reach;
    float room = away;
    for (const Clay& clay : around) room = std::min(room, clay.distance(at + up * away));
    hidden += share * std::max(0.f, away - room) / away;
    share *= 0.75f;
  }
  return std::clamp(1 - hidden * 0.55f, 0.35f, 1.f);
}

void finish(const Clay& clay, const std::vector<Clay>& around, SurfacePoint& point) {
  settle(clay, point);
  point.shade *= openness(around, point.position, point.normal, clay.shadeReach);
}

/// Wraps a net around a single lump: cleaner and smaller than what a grid finds.
class Wrapper {
 public:
  // Keeps references to both arguments, which must outlive it, and shapes only the first lump.
  Wrapper(const Clay& clay, const std::vector<Clay>& around)
      : clay_(clay), lump_(clay.lumps[0]), size_(lump_.size), around_(around) {}

  Surface run() {
    switch (lump_.kind) {
      case Lump::Kind::Ball:
        addBall();
        break;
      case Lump::Kind::Limb:
        addLimb();
        break;
      case Lump::Kind::Ring:
        addRing();
        break;
      case Lump::Kind::Disc:
        addDisc();
        break;
      case Lump::Kind::Block:
        addBlock();
        break;
    }
    // A member is not moved on return by itself. The wrapper is spent afterwards, so run is for
    // one call.
    return std::move(surface_);
  }

 private:
  static constexpr float turn = 6.2831853f;

  // Cells that fit around a circle of this width, within limits: width 2 with cells of 0.25 gives
  // 25, which a ball's limit cuts to 22.
  int steps(float width, int least, int most) const {
    return std::clamp(int(width * 3.14f / clay_.cell), least, most);
  }

  // Here u runs around the upright axis and v from the bottom pole to the top one; the unit ball
  // is then stretched by the radii.
  void addBall() {
    float width = 2 * std::max({size_.x, size_.y, size_.z});
    addNet(steps(width, 8, 22), steps(width / 2, 5, 12), [&](float u, float v) {
      float around = u * turn, up = (v - 0.5f) * turn / 2;
      return vec3(std::cos(around) * std::cos(up), std::sin(up), std::sin(around) * std::cos(up)) * size_;
    });
  }

  void addRing() {
    addNet(steps(2 * size_.x, 12, 26), steps(2 * size_.y, 6, 8), [&](float u, float v) {
      float around = u * turn, up = v * turn, out = size_.x + size_.y * std::cos(up);
      return vec3(std::cos(around) * out, std::sin(up) * size_.y, std::sin(around) * out);
    });
  }

  void addLimb() {
    vec3 axis = lump_.to - lump_.from, along = glm::normalize(axis);
    // A helper direction nearly parallel to the limb would make the cross product vanish, so steep
    // limbs use x instead of y. The ends must differ, or there is no axis to normalize.
    vec3 side = glm::normalize(glm::cross(along, std::abs(along.y) < 0.9f ? vec3(0, 1, 0) : vec3(1, 0, 0)));
    std::vector<vec2> profile;  // distance from the axis, and along it
    // Angles are in parts of a turn: from -0.25, at the tip, to 0, at full width. The far cap
    // mirrors this, so the profile starts and ends on the axis and closes the limb.
    for (float up : {-0.25f, -0.17f, -0.085f, 0.f})
      profile.push_back(vec2(std::cos(up * turn), std::sin(up * turn)) * size_.x);
    for (float t : {0.2f, 0.5f, 0.8f})
      profile.emplace_back(glm::mix(size_.x, size_.y, t), glm::length(axis) * t);
    for (float up : {0.f, 0.085f, 0.17f, 0.25f})
      profile.push_back(
          vec2(std::cos(up * turn), std::sin(up * turn)) * size_.y + vec2(0, glm::length(axis)));
    addTurned(profile, side, along, glm::cross(along, side));
  }

  void addDisc() {
    // The middle of a rounded edge lies 1 - cos 45°, about 0.29, of the rounding in from both
    // faces; bevel uses 0.3.
    float radius = size_.x, half = size_.y, round = lump_.round, bevel = round * 0.3f, wall = half - round;
    std::vector<vec2> profile = {
        {0, -half},
        {radius * 0.6f, -half},
        {radius - round, -half},
        {radius - bevel, bevel - half},
        {radius, -wall}};
    // Colour and shade are stored per point, so a tall wall gets rows of its own to carry them.
    if (wall > clay_.cell)
      profile.insert(profile.end(), {{radius, -wall * 0.5f}, {radius, 0}, {radius, wall * 0.5f}});
    profile.insert(
        profile.end(),
        {{radius, wall},
         {radius - bevel, half - bevel},
         {radius - round, half},
         {radius * 0.6f, half},
         {0, half}});
    addTurned(profile, {1, 0, 0}, {0, 1, 0}, {0, 0, 1});
  }

  // Spins a profile of (radius, height) pairs around y. Rows are one fewer than the profile's
  // points, so each row lands on one entry, and lround undoes the rounding in v.
  void addTurned(const std::vector<vec2>& profile, vec3 x, vec3 y, vec3 z) {
    float widest = 0;
    for (vec2 at : profile) widest = std::max(widest, at.x);
    int rows = int(profile.size()) - 1;
    addNet(steps(2 * widest, 8, 26), rows, [&](float u, float v) {
      vec2 at = profile[size_t(std::lround(v * float(rows)))];
      return x * (std::cos(u * turn) * at.x) + y * at.y + z * (std::sin(u * turn) * at.x);
    });
  }

  // Each side is a net whose outer rows bend around the edges.
  void addBlock() {
    vec3 inner = size_ - lump_.round;
    for (int axis = 0; axis < 3; ++axis)
      for (float side : {-1.f, 1.f}) {
        int u = (axis + 1) % 3, v = (axis + 2) % 3;
        // One to six inner steps, and one more at each end for the rounded edge. There are thus at
        // least 3 steps, which keeps the division by steps - 2 in spread valid.
        int columns = 2 + std::clamp(int(inner[u] * 0.7f / clay_.cell), 1, 6),
            rows = 2 + std::clamp(int(inner[v] * 0.7f / clay_.cell), 1, 6);
        // Puts the first and last step on the outer side and spreads the others over the flat
        // part: 4 steps with half 3 and whole 4 give -4, -3, 0, 3, 4.
        auto spread = [](float t, int steps, float half, float whole) {
          int step = int(std::lround(t * float(steps)));
          return step == 0       ? -whole
                 : step == steps ? whole
                                 : half * (2 * float(step - 1) / float(steps - 2) - 1);
        };
        addNet(columns, rows, [&](float s, float t) {
          vec3 at;
          at[axis] = side * size_[axis];
          at[u] = spread(s, columns, inner[u], size_[u]);
          at[v] = spread(t, rows, inner[v], size_[v]);
          // Core is the nearest point of the block without its rounding; every point is set at
          // distance round from it. On an edge the offset (1, 1) becomes about (0.71, 0.71), where
          // the neighbouring side's net ends too. Without rounding there would be no offset to
          // normalize.
          vec3 core = glm::clamp(at, -inner, inner);
          return lump_.round > 0 ? core + glm::normalize(at - core) * lump_.round : at;
        });
      }
  }

  template <class Place>
  void addNet(int columns, int rows, Place&& place) {
    // A block adds six nets to one surface, so indices start after the points already there. Each
    // row holds columns + 1 points: closed shapes repeat the first column at the seam.
    uint32_t first = uint32_t(surface_.points.size());
    for (int row = 0; row <= rows; ++row)
      for (int column = 0; column <= columns; ++column)
        addPoint(place(float(column) / float(columns), float(row) / float(rows)));
    for (int row = 0; row < rows; ++row)
      for (int column = 0; column < columns; ++column) {
        uint32_t at = first + uint32_t(row * (columns + 1) + column), above = at + uint32_t(columns) + 1;
        addTriangle(at, above, above + 1);
        addTriangle(at, above + 1, at + 1);
      }
  }

  void addPoint(vec3 local) {
    SurfacePoint point;
    point.position = lump_.from + lump_.turn * local;
    point.normal = slope(clay_, point.position);
    finish(clay_, around_, point);
    surface_.points.push_back(point);
  }

  void addTriangle(uint32_t a, uint32_t b, uint32_t c) {
    const auto& points = surface_.points;
    vec3 out = glm::cross(points[b].position - points[a].position, points[c].position - points[a].position);
    if (glm::dot(out, out) < 1e-14f) return;  // at a pole
    // The nets do not all run the same way round, so the normals decide the order of corners.
    if (glm::dot(out, points[a].normal + points[b].normal + points[c].normal) < 0) std::swap(b, c);
    surface_.triangles.insert(surface_.triangles.end(), {a, b, c});
  }

  const Clay& clay_;
  const Lump& lump_;
  vec3 size_;
  const std::vector<Clay>& around_;
  Surface surface_;
};

/// Finds the surface in a grid of cells: one point in each cell that it crosses, one quad on each crossed
/// edge.
class Mesher {
 public:
  Mesher(const Clay& clay, const std::vector<Clay>& around) : clay_(clay), around_(around) {}

  Surface run() {
    // The order matters: measure sizes the arrays, the field must be full before points are
    // sought, and addQuad needs the points of all cells around an edge.
    measure();
    for (int z = 0; z < count_.z; ++z)
      for (int y = 0; y < count_.y; ++y)
        for (int x = 0; x < count_.x; ++x) field_[cornerAt({x, y, z})] = clay_.distance(place(vec3(x, y, z)));
    for (int z = 0; z + 1 < count_.z; ++z)
      for (int y = 0; y + 1 < count_.y; ++y)
        for (int x = 0; x + 1 < count_.x; ++x) addPoint({x, y, z});
    // Starts at 1 because addQuad reaches back one cell on two axes.
    for (int z = 1; z + 1 < count_.z; ++z)
      for (int y = 1; y + 1 < count_.y; ++y)
        for (int x = 1; x + 1 < count_.x; ++x)
          for (int axis = 0; axis < 3; ++axis) addQuad({x, y, z}, axis);
    return std::move(surface_);
  }

 private:
  void measure() {
    vec3 low(1e9f), high(-1e9f);
    for (const Lump& lump : clay_.lumps) {
      if (!lump.solid()) continue;
      // Melting can swell the surface beyond the lumps themselves, so its width is added.
      float reach = reachOf(lump) + lump.melt;
      vec3 end = lump.kind == Lump::Kind::Limb ? lump.to : lump.from;
      low = glm::min(low, glm::min(lump.from, end) - reach);
      high = glm::max(high, glm::max(lump.from, end) + reach);
    }
    // Spare cells keep the surface off the grid's border. A span of 1.05 with cells of 0.1 gives
    // 12 + 4 = 16 corners, the last 0.25 past the high end.
    low_ = low - clay_.cell * 2;
    count_ = glm::ivec3((high - low_) / clay_.cell) + 4;
    field_.resize(size_t(count_.x) * size_t(count_.y) * size_t(count_.z));
    // Marks cells that have no point.
    points_.assign(field_.size(), -1);
  }

  vec3 place(vec3 cell) const { return low_ + cell * clay_.cell; }
  size_t cornerAt(glm::ivec3 c) const { return size_t((c.z * count_.y + c.y) * count_.x + c.x); }

  void addPoint(glm::ivec3 cell) {
    vec3 sum(0);
    int crossings = 0;
    for (int a = 0; a < 8; ++a)
      for (int axis = 0; axis < 3; ++axis) {
        // The bits of a name a corner of the cell. Skipping those already at the far end of the
        // axis visits each of the 12 edges once.
        if (a >> axis & 1) continue;
        glm::ivec3 from(a & 1, a >> 1 & 1, a >> 2 & 1), to = from;
        to[axis] = 1;
        float here = field_[cornerAt(cell + from)], there = field_[cornerAt(cell + to)];
        // A distance of 0 counts as outside, here and in addQuad. The two tests must agree, or a
        // quad could ask for a cell without a point.
        if ((here < 0) == (there < 0)) continue;
        // Distances of -1 and 3 put the crossing at -1 / -4, a quarter of the way along.
        sum += glm::mix(vec3(from), vec3(to), here / (here - there));
        ++crossings;
      }
    if (!crossings) return;

    SurfacePoint point;
    point.position = place(vec3(cell) + sum / float(crossings));
    point.normal = slope(clay_, point.position);
    // The mean of the crossings lies only near the surface, so the point is moved onto it, by half
    // a cell at most. Its normal is then read again at the new place.
    point.position -=
        point.normal * std::clamp(clay_.distance(point.position), -clay_.cell / 2, clay_.cell / 2);
    point.normal = slope(clay_, point.position);
    finish(clay_, around_, point);
    points_[cornerAt(cell)] = int(surface_.points.size());
    surface_.points.push_back(point);
  }

  void addQuad(glm::ivec3 corner, int axis) {
    glm::ivec3 next = corner;
    ++next[axis];
    bool inside = field_[cornerAt(corner)] < 0;
    if (inside == (field_[cornerAt(next)] < 0)) return;
    glm::ivec3 u(0), v(0);
    u[(axis + 1) % 3] = 1;
    v[(axis + 2) % 3] = 1;
    uint32_t quad[4];
    // The four cells that share this edge, in order around it. The surface crosses the edge, so
    // each of them has a point.
    glm::ivec3 cells[] = {corner - u - v, corner - v, corner, corner - u};
    for (int i = 0; i < 4; ++i) quad[i] = uint32_t(points_[cornerAt(cells[i])]);
    // The order turns with the side that is inside, so that all quads face outward.
    if (!inside) std::swap(quad[1], quad[3]);
    for (int i : {0, 1, 2, 0, 2, 3}) surface_.triangles.push_back(quad[i]);
  }

  const Clay& clay_;
  const std::vector<Clay>& around_;
  vec3 low_{0};
  glm::ivec3 count_{0};
  std::vector<float> field_;
  std::vector<int> points_;
  Surface surface_;
};

}  // namespace

// Red is the highest byte: 0xf4c95d gives 244, 201 and 93, each divided by 255.
vec3 hex(uint32_t color) { return vec3(color >> 16 & 255, color >> 8 & 255, color & 255) / 255.f; }

quat turned(float x, float y, float z) { return quat(glm::radians(vec3(x, y, z))); }

float Lump::distance(vec3 at) const {
  if (kind == Kind::Limb) return limbDistance(*this, at);
  // Brings the point into the lump's own axes. A limb skips this, as its two ends already give its
  // direction.
  vec3 here = glm::inverse(turn) * (at - from);
  if (kind == Kind::Ball) return ballDistance(size, here);
  // The box shrinks by the rounding and the result grows by it, so the outer size stays as given.
  if (kind == Kind::Block) return boxDistance(glm::abs(here) - size + round) - round;
  float outward = glm::length(vec2(here.x, here.z)) - size.x;
  if (kind == Kind::Ring) return glm::length(vec2(outward, here.y)) - size.y;
  // A disc is a box in two dimensions, outward and up; the third value is so low that it never
  // counts.
  return boxDistance({outward + round, std::abs(here.y) - size.y + round, -1e9f}) - round;
}

Lump& Clay::limb(vec3 from, vec3 to, float fromSize, float toSize) {
  return lumps.emplace_back(
      Lump{.kind = Lump::Kind::Limb, .from = from, .to = to, .size = {fromSize, toSize, 0}});
}
Lump& Clay::ball(vec3 center, vec3 radii) {
  return lumps.emplace_back(Lump{.kind = Lump::Kind::Ball, .from = center, .size = radii});
}
Lump& Clay::block(vec3 center, vec3 halfSides, float round) {
  return lumps.emplace_back(
      Lump{.kind = Lump::Kind::Block, .from = center, .size = halfSides, .round = round});
}
Lump& Clay::disc(vec3 center, float radius, float halfHeight, float round) {
  return lumps.emplace_back(
      Lump{.kind = Lump::Kind::Disc, .from = center, .size = {radius, halfHeight, 0}, .round = round});
}
Lump& Clay::ring(vec3 center, float radius, float thickness) {
  return lumps.emplace_back(Lump{.kind = Lump::Kind::Ring, .from = center, .size = {radius, thickness, 0}});
}

// Lumps work in list order: a cut takes away only from those before it, and a later lump can fill
// the hole. Negating both ways turns the minimum into a maximum: inside at -2 and inside the
// cutter at -1 gives 1, outside.
float Clay::distance(vec3 at) const {
  float all = 1e9f;
  for (const Lump& lump : lumps)
    if (!lump.stains)
      all = lump.cuts ? -meltTogether(-all, lump.distance(at), lump.melt)
                      : meltTogether(all, lump.distance(at), lump.melt);
  return all;
}

// Lumps that are not solid rank last at 1e9. The clay must have at least one lump.
int Clay::boneAt(vec3 at) const {
  auto nearest = std::min_element(lumps.begin(), lumps.end(), [&](const Lump& a, const Lump& b) {
    return (a.solid() ? a.distance(at) : 1e9f) < (b.solid() ? b.distance(at) : 1e9f);
  });
  return nearest->bone;
}

// Own is recognised by its address, so it must be the element of pieces itself, not a copy, or it
// would bury its own points. Only clay on the same bone hides a point, since a piece on another
// bone may move away from it.
void Surface::removeBuried(const std::vector<Clay>& pieces, const Clay& own) {
  auto isBuried = [&](vec3 at, int bone) {
    return std::any_of(pieces.begin(), pieces.end(), [&](const Clay& piece) {
      return &piece != &own && piece.distance(at) < -0.01f && piece.boneAt(at) == bone;
    });
  };
  std::vector<bool> buried;
  for (const SurfacePoint& point : points) buried.push_back(isBuried(point.position, point.bones[0]));
  auto isHidden = [&](const uint32_t* corners) {  // long triangles may come out between their corners
    const SurfacePoint &a = points[corners[0]], &b = points[corners[1]], &c = points[corners[2]];
    if (!buried[corners[0]] || !buried[corners[1]] || !buried[corners[2]]) return false;
    for (vec3 between : {a.position + b.position, b.position + c.position, c.position + a.position})
      if (!isBuried(between / 2.f, a.bones[0])) return false;
    return isBuried((a.position + b.position + c.position) / 3.f, a.bones[0]);
  };

  keep([&](const uint32_t* corners) { return !isHidden(corners); });
}

// A triangle stays whole if even one corner is above the height; nothing is cut at the line.
void Surface::removeBelow(float height) {
  keep([&](const uint32_t* corners) {
    return std::any_of(corners, corners + 3, [&](uint32_t at) { return points[at].position.y > height; });
  });
}

// Rebuilds both lists with only the points still in use, numbered by first use. The old lists stay
// untouched until the end, because isKept reads points by their old numbers.
void Surface::keep(const std::function<bool(const uint32_t* corners)>& isKept) {
  std::vector<uint32_t> kept;
  std::vector<int> place(points.size(), -1);
  std::vector<SurfacePoint> seen;
  for (size_t i = 0; i < triangles.size(); i += 3) {
    if (!isKept(&triangles[i])) continue;
    for (size_t corner = i; corner < i + 3; ++corner) {
      int& at = place[triangles[corner]];
      if (at < 0) {
        at = int(seen.size());
        seen.push_back(points[triangles[corner]]);
      }
      kept.push_back(uint32_t(at));
    }
  }
  points = std::move(seen);
  triangles = std::move(kept);
}

Clay& Pile::piece() {
  Clay& made = pieces_.emplace_back(cell_);
  made.shadeReach = shadeReach_;
  return made;
}

// Corners of the other surface count from its own first point, so they shift by the points already
// here. Other must not be this surface, as the loop grows the list it would be reading.
void Surface::add(const Surface& other) {
  uint32_t base = uint32_t(points.size());
  points.insert(points.end(), other.points.begin(), other.points.end());
  for (uint32_t corner : other.triangles) triangles.push_back(base + corner);
}

Surface surfaceOf(const Clay& clay, const std::vector<Clay>& around) {
  return clay.lumps.size() == 1 ? Wrapper(clay, around).run() : Mesher(clay, around).run();
}

}  // namespace art
