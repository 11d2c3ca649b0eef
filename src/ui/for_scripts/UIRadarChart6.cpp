/*
 * Draws six values as a filled hexagon around the local origin, each corner pulled inwards by its
 * value's share of the maximum. With any other number of values the whole rectangle is filled.
 */
#include "ui/for_scripts/UIRadarChart6.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(LumoSDK::UI::Radar::UIRadarChart6, (engine::Graphic), ())

namespace LumoSDK::UI::Radar {

void UIRadarChart6::UpdateValues(List<Vec2> values) {
  values_ = std::move(values);
  markShape();
}

std::array<Vec2, 6> UIRadarChart6::corners() const {
  // In a rectangle of 200 by 400 both are 100: a full lower right value lies at (100, -100), half
  // of it at (50, -50).
  float a = rect().width() / 2, b = rect().height() / 4;
  std::array<Vec2, 6> ends{Vec2(a, -b), {0, -2 * b}, {-a, -b}, {-a, b}, {a, b}, {0, 2 * b}};
  for (int i = 0; i < 6; ++i) ends[size_t(i)] *= ratio(values_[i].x, values_[i].y);
  return ends;
}

void UIRadarChart6::fill(FlatMesh& mesh, Color color) {
  if (values_.size() == 6)
    OnPopulateMesh(mesh, color);
  else
    mesh.quad(rect().min(), rect().max(), {0, 0, 1, 1}, packColor(color));
}

void UIRadarChart6::OnPopulateMesh(FlatMesh& mesh, Color color) const {
  for (Vec2 corner : corners())
    mesh.vertices.push_back({.position = Vec3(corner, 0), .color = packColor(color)});
  // The four triangles share the top corner, 5; their indexes rely on the order in corners().
  mesh.triangle(0, 5, 4);
  mesh.triangle(0, 1, 5);
  mesh.triangle(1, 2, 5);
  mesh.triangle(2, 3, 5);
}

}  // namespace LumoSDK::UI::Radar
