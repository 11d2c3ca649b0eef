// Fewer triangles where a surface is flat and of one colour.
#include <algorithm>
#include <set>

#include "clay.h"

namespace art {
namespace {

/// Takes out one point after another: a point moves onto a neighbour, and the triangles between them vanish.
class Simplifier {
 public:
  explicit Simplifier(Surface& surface) : points_(surface.points), triangles_(surface.triangles) {
    of_.resize(points_.size());
    for (uint32_t corner = 0; corner < triangles_.size(); ++corner)
      of_[triangles_[corner]].push_back(corner / 3);
  }

  void run() {
    for (size_t before = ~size_t(0); before != taken_;) {
      before = taken_;
      for (uint32_t point = 0; point < points_.size(); ++point) takeOut(point);
    }
    std::erase(triangles_, gone);
  }

 private:
  static constexpr uint32_t gone = ~0u;
  static constexpr float longest = 2.4f;  // fog and light change along an edge

  bool looksLike(const SurfacePoint& a, const SurfacePoint& b) const {
    constexpr float colors = 0.004f;
    vec3 painted = glm::abs(a.paint * a.shade - b.paint * b.shade);
    return glm::dot(a.normal, b.normal) > 0.9995f && std::max({painted.x, painted.y, painted.z}) < colors &&
           std::abs(glm::dot(a.normal, b.position - a.position)) < 0.01f;
  }

  void takeOut(uint32_t point) {
    std::vector<uint32_t>& around = of_[point];
    if (around.empty()) return;
    std::set<uint32_t> ring;
    for (uint32_t triangle : around)
      for (uint32_t corner = triangle * 3; corner < triangle * 3 + 3; ++corner)
        if (triangles_[corner] != point) ring.insert(triangles_[corner]);
    if (ring.size() != around.size()) return;  // at an edge of the surface
    for (uint32_t other : ring)
      if (!looksLike(points_[point], points_[other])) return;

    uint32_t best = gone;
    float bestShape = 0.12f;
    for (uint32_t other : ring)
      if (float shape = shapeAfter(point, other); shape > bestShape) best = other, bestShape = shape;
    if (best != gone) move(point, best);
  }

  /// Of the worst triangle that would come of it: 1 for equal sides, 0 for none.
  float shapeAfter(uint32_t point, uint32_t onto) const {
    float worst = 1;
    for (uint32_t triangle : of_[point]) {
      const uint32_t* corners = &triangles_[triangle * 3];
      if (std::find(corners, corners + 3, onto) != corners + 3) continue;
      vec3 at[3];
      for (int i = 0; i < 3; ++i) at[i] = points_[corners[i] == point ? onto : corners[i]].position;
      vec3 sides[] = {at[1] - at[0], at[2] - at[1], at[0] - at[2]};
      float most = 0;
      for (vec3 side : sides) most = std::max(most, glm::length(side));
      vec3 face = glm::cross(sides[0], -sides[2]);  // clockwise, so it looks inwards
      if (most > longest || glm::dot(face, points_[point].normal) * facing(triangle) <= 0) return 0;
      worst = std::min(worst, glm::length(face) / (most * most * 0.866f));
    }
    return worst;
  }
  float facing(uint32_t triangle) const {
    const uint32_t* corners = &triangles_[triangle * 3];
    vec3 a = points_[corners[0]].position;
    vec3 face = glm::cross(points_[corners[1]].position - a, points_[corners[2]].position - a);
    return glm::dot(face, points_[corners[0]].normal);
  }

  void move(uint32_t point, uint32_t onto) {
    for (uint32_t triangle : std::exchange(of_[point], {})) {
      uint32_t* corners = &triangles_[triangle * 3];
      if (std::find(corners, corners + 3, onto) == corners + 3) {
        std::replace(corners, corners + 3, point, onto);
        of_[onto].push_back(triangle);
        continue;
      }
      for (int i = 0; i < 3; ++i) {
        if (corners[i] != point) std::erase(of_[corners[i]], triangle);
        corners[i] = gone;
      }
    }
    ++taken_;
  }

  std::vector<SurfacePoint>& points_;
  std::vector<uint32_t>& triangles_;
  std::vector<std::vector<uint32_t>> of_;  // the triangles of each point
  size_t taken_ = 0;
};

}  // namespace

void Surface::simplify() {
  Simplifier(*this).run();
  keep([](const uint32_t*) { return true; });
}

}  // namespace art
