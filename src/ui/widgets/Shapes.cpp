/*
 * Builds meshes for sprites, discs, rings and hexagon charts, and holds two small components that
 * pass on data from buttons and dropdowns. Setters store a value and mark the shape, and fill
 * later makes the mesh from it. UICircleImage also keeps the rims of its last fill, which hits
 * uses to test touches. The sprite shown, the override if there is one, decides texture, preferred
 * size and uv throughout.
 */
#include "ui/widgets/Shapes.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::UI::UIBaseImage, (engine::Graphic), ())
ENGINE_PROPERTIES(Kiv::UI::UIBaseImage, ((sprite, setSprite), (overrideSprite, setOverrideSprite)))
ENGINE_CLASS(Kiv::UI::UICircleImage, (Kiv::UI::UIBaseImage), ())
ENGINE_PROPERTIES(
    Kiv::UI::UICircleImage,
    ((fillPercent, setFillPercent), (filled, setFilled), (thickness, setThickness),
     (segements, setSegements)))
ENGINE_CLASS(LumoSDK::UI::Radar::UIRadarChart6, (engine::Graphic), ())
ENGINE_CLASS(Kiv::UI::UIButtonData, (engine::Component), (Value))
ENGINE_CLASS(Kiv::UI::UIDropdownData, (engine::Component), (datas, selectIndex, type, hasEmpty))

namespace Kiv::UI {

// The sprite

void UIBaseImage::onCreate() {
  Graphic::onCreate();
  rect().layouts.push_back(this);
}

void UIBaseImage::onDestroy() {
  // The list holds LayoutPart pointers, and with two base classes that address can differ from
  // this, hence the cast. The entry has to go before the component does, or the layout would
  // follow a dangling pointer.
  if (auto* rect = static_cast<Rect*>(node().rect)) std::erase(rect->layouts, static_cast<LayoutPart*>(this));
  Graphic::onDestroy();
}

void UIBaseImage::change(Ref<Sprite>& field, Ref<Sprite> sprite) {
  if (field == sprite) return;
  field = std::move(sprite);
  markShape();
  // A sprite may be set before the component has a node or the node a rect, and then there is no
  // layout to mark.
  if (nodeOrNull() && node().rect) markLayout(rect());
}

void UIBaseImage::setSprite(Ref<Sprite> sprite) { change(sprite_, std::move(sprite)); }
void UIBaseImage::setOverrideSprite(Ref<Sprite> sprite) { change(override_, std::move(sprite)); }

float UIBaseImage::pixelsPerUnit() const {
  auto shown = overrideSprite();
  // 100 pixels per unit count as 1. A sprite with 200 gives 2, so 64 pixels ask for an extent of
  // 32.
  return shown ? shown->pixelsPerUnit / 100 : 1;
}

Opt<Extent> UIBaseImage::extent(int axis) {
  auto shown = overrideSprite();
  return Extent{0, shown ? shown->size()[axis] / pixelsPerUnit() : 0, 0};
}

Ref<Texture> UIBaseImage::texture() const {
  auto shown = overrideSprite();
  return shown ? shown->texture : nullptr;
}

void UIBaseImage::fill(FlatMesh& mesh, Color color) {
  auto shown = overrideSprite();
  mesh.quad(rect().min(), rect().max(), shown ? shown->uv() : Vec4(0, 0, 1, 1), packColor(color));
}

// Discs and rings

void UICircleImage::setFillPercent(float share) {
  fillPercent_ = clamp01(share);
  markShape();
}
void UICircleImage::setFilled(bool filled) {
  filled_ = filled;
  markShape();
}
void UICircleImage::setThickness(float thickness) {
  thickness_ = std::max(thickness, 0.0f);
  markShape();
}
void UICircleImage::setSegements(int count) {
  // Fewer than 3 points enclose no area.
  segements_ = std::clamp(count, 3, 1000);
  markShape();
}

void UICircleImage::fill(FlatMesh& mesh, Color color) {
  inner_.clear();
  outer_.clear();
  // Keeps the division by size below from meeting a zero.
  Vec2 size = glm::max(rect().size(), Vec2(0.01f));
  // For a width of 100 with the pivot in the middle the outer radius is 50, and a thickness of 5
  // puts the inner rim at 45.
  float outer = size.x * rect().pivot().x, ring = outer - std::min(thickness_, size.x / 2);
  // Half of 20 segments gives 10 points, 18 degrees apart; a share too small for one segment draws
  // nothing.
  int count = int(fillPercent_ * float(segements_));
  for (int i = 0; i < count; ++i) {
    float angle = 2 * glm::pi<float>() * float(i) / float(segements_);
    Vec2 way(std::cos(angle), std::sin(angle));
    outer_.push_back(way * outer);
    if (!filled_) inner_.push_back(way * ring);
  }

  auto shown = overrideSprite();
  Vec4 uv = shown ? shown->uv() : Vec4(0);
  // Positions count from the pivot, so the middle of the sprite lies there and the uv grows with
  // the distance from it.
  Vec2 middle = (Vec2(uv.x, uv.y) + Vec2(uv.z, uv.w)) / 2.0f, span = Vec2(uv.z - uv.x, uv.w - uv.y) / size;
  auto add = [&](Vec2 at) {
    mesh.vertices.push_back({.position = Vec3(at, 0), .uv = middle + at * span, .color = packColor(color)});
    return uint32_t(mesh.vertices.size() - 1);
  };
  // The middle takes index 0 and moves rim point i to i + 1. In a ring the points alternate
  // instead: inner at 2i, outer at 2i + 1.
  if (filled_) add({0, 0});
  for (size_t i = 0; i < outer_.size(); ++i) {
    if (!filled_) add(inner_[i]);
    add(outer_[i]);
  }
  // A whole turn joins the last point to the first, so 20 points make 20 segments. An open part of
  // 10 points has only 9. The share is clamped, so a full one is exactly 1.
  bool closes = fillPercent_ == 1;
  for (int i = 0; i < count - !closes; ++i) {
    auto a = uint32_t(i), b = uint32_t((i + 1) % count);
    if (filled_) {
      mesh.triangle(a + 1, 0, b + 1);
    } else {
      mesh.triangle(2 * a + 1, 2 * a, 2 * b + 1);
      mesh.triangle(2 * a, 2 * b, 2 * b + 1);
    }
  }
}

bool UICircleImage::hits(Vec2 local) const {
  if (!overrideSprite()) return true;
  // An odd count means inside. In a whole ring a point in the hole crosses both rims, which makes
  // 2 and no hit. The rims come from the last fill, so nothing is hit before the first.
  int crossings = 0;  // of a ray to the right with both rims
  for (const auto* rim : {&inner_, &outer_})
    for (size_t i = 0; i < rim->size(); ++i) {
      Vec2 a = (*rim)[i], b = (*rim)[(i + 1) % rim->size()];
      // Skips edges that the ray doesn't cross, including level ones, which would divide by zero
      // below. Using the same comparison for both ends counts a shared corner once.
      if ((local.y >= a.y) == (local.y >= b.y)) continue;
      crossings += local.x < a.x + (b.x - a.x) * (local.y - a.y) / (b.y - a.y);
    }
  return crossings % 2 == 1;
}

// Data

void UIButtonData::onStart() {
  clicks(node()).clicked.add({this, [this] { onClick(Value); }});
}

void UIDropdownData::onStart() {
  auto dropdown = node().component<Dropdown>();
  if (!dropdown) return;
  List<Dropdown::Option> options;
  if (hasEmpty) options.add({"选择", {}});
  if (type == 0)
    for (const std::string& data : datas) {
      // "Red=1" shows Red and has the value 1. Without an equals sign the whole text is both label
      // and value.
      size_t split = std::min(data.find('='), data.size());
      options.add({data.substr(0, split), split < data.size() ? data.substr(split + 1) : data});
    }
  dropdown->setOptions(std::move(options));
  dropdown->setIndex(selectIndex);
  // Added after setIndex, so the initial selection isn't reported as a choice. The raw pointer
  // avoids a handler that would keep its own dropdown alive.
  dropdown->chosen.add(
      {this, [this, dropdown = dropdown.raw()](int index) { onChange(dropdown->options()[index].value); }});
}

}  // namespace Kiv::UI

namespace LumoSDK::UI::Radar {

void UIRadarChart6::UpdateValues(List<Vec2> values) {
  values_ = std::move(values);
  markShape();
}

std::array<Vec2, 6> UIRadarChart6::corners() const {
  float a = rect().width() / 2, b = rect().height() / 4;
  std::array<Vec2, 6> ends{Vec2(a, -b), {0, -2 * b}, {-a, -b}, {-a, b}, {a, b}, {0, 2 * b}};
  // Pulls each corner towards the middle by value over maximum: in a 100 by 100 rect, 30 of 60
  // moves the first from (50, -25) to (25, -12.5). This reads six values, so UpdateValues must
  // have supplied them.
  for (int i = 0; i < 6; ++i) ends[size_t(i)] *= ratio(values_[i].x, values_[i].y);
  return ends;
}

void UIRadarChart6::fill(FlatMesh& mesh, Color color) {
  // Until there are exactly six values a plain rectangle is drawn, and corners isn't called.
  if (values_.size() != 6) return mesh.quad(rect().min(), rect().max(), {0, 0, 1, 1}, packColor(color));
  for (Vec2 corner : corners())
    mesh.vertices.push_back({.position = Vec3(corner, 0), .color = packColor(color)});
  // The triangles all share corner 5, the top one, so no vertex in the middle is needed.
  mesh.triangle(0, 5, 4);
  mesh.triangle(0, 1, 5);
  mesh.triangle(1, 2, 5);
  mesh.triangle(2, 3, 5);
}

}  // namespace LumoSDK::UI::Radar
