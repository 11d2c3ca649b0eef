/*
 * Draws a sprite as a rectangle, or cut to a disc or ring of straight segments, and tells the
 * layout its natural size. Setters only mark what has to be done anew; fill then builds the mesh
 * and, for discs and rings, keeps the rim points. Touches are tested against those points, so the
 * answer fits the shape as it was last drawn.
 */
#include "ui/widgets/UICircleImage.h"

#include "engine/core/class_tables.h"
#include "ui/Prefs.h"

ENGINE_CLASS(UIBaseImage, (engine::Graphic), ())
ENGINE_PROPERTIES(UIBaseImage, ((sprite, setSprite), (overrideSprite, setOverrideSprite)))
ENGINE_CLASS(UICircleImage, (UIBaseImage), ())
ENGINE_PROPERTIES(
    UICircleImage, ((fillPercent, setFillPercent), (thickness, setThickness), (segements, setSegements)))

using namespace engine;

namespace {

// Its name is taken by what every graphic draws with.
const detail::EnlistProperty fillProperty(
    &classOf<UICircleImage>,
    detail::property<UICircleImage, &UICircleImage::filled, &UICircleImage::setFilled>("fill"));

}  // namespace

// The sprite

void UIBaseImage::onCreate() {
  Graphic::onCreate();
  // The rect keeps a plain pointer, which onDestroy has to take out again.
  rect().layouts.push_back(this);
}

void UIBaseImage::onDestroy() {
  if (auto* rect = Rect::find(node())) std::erase(rect->layouts, static_cast<LayoutPart*>(this));
  Graphic::onDestroy();
}

void UIBaseImage::setSprite(Ref<Sprite> sprite) {
  if (SetPropertyUtilityExt::SetClass(m_Sprite, sprite)) markChanged();
}

void UIBaseImage::setOverrideSprite(Ref<Sprite> sprite) {
  if (SetPropertyUtilityExt::SetClass(m_OverrideSprite, sprite)) markChanged();
}

void UIBaseImage::markChanged() {
  markShape();
  if (nodeOrNull() && node().rect) markLayout(rect());
}

float UIBaseImage::pixelsPerUnit() const {
  auto shown = overrideSprite();
  return shown ? shown->pixelsPerUnit / 100 : 1;
}

Opt<Extent> UIBaseImage::extent(int axis) {
  auto shown = overrideSprite();
  // A sprite 300 pixels wide with 200 pixels per unit asks for 300 / 2 = 150.
  return Extent{0, shown ? shown->size()[axis] / pixelsPerUnit() : 0, 0};
}

Ref<Texture> UIBaseImage::mainTexture() const {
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
  // Fewer than 3 points enclose no area, and fill divides by this count.
  segements_ = std::clamp(count, 3, 1000);
  markShape();
}

void UICircleImage::fill(FlatMesh& mesh, Color color) {
  inner_.clear();
  outer_.clear();
  Vec2 size = glm::max(rect().size(), Vec2(0.01f));
  float outer = size.x * rect().pivot().x, ring = outer - std::min(thickness_, size.x / 2);
  int count = int(fillPercent_ * float(segements_));
  for (int i = 0; i < count; ++i) {
    float angle = 2 * glm::pi<float>() * float(i) / float(segements_);
    Vec2 way(std::cos(angle), std::sin(angle));
    outer_.push_back(way * outer);
    if (!filled_) inner_.push_back(way * ring);
  }

  auto shown = overrideSprite();
  Vec4 uv = shown ? shown->uv() : Vec4(0);
  // The pivot, where at is 0, falls on the middle of the sprite, and a way of half the width
  // reaches its edge.
  Vec2 middle = (Vec2(uv.x, uv.y) + Vec2(uv.z, uv.w)) / 2.0f, span = Vec2(uv.z - uv.x, uv.w - uv.y) / size;
  auto add = [&](Vec2 at) {
    mesh.vertices.push_back({.position = Vec3(at, 0), .uv = middle + at * span, .color = packColor(color)});
    return uint32_t(mesh.vertices.size() - 1);
  };
  // A disc has its middle at index 0 and rim point i at i + 1; a ring has inner point i at 2i and
  // the outer one at 2i + 1.
  if (filled_) add({0, 0});
  for (size_t i = 0; i < outer_.size(); ++i) {
    if (!filled_) add(inner_[i]);
    add(outer_[i]);
  }
  // Half of 20 segments gives 10 rim points with 9 pieces between them; only a whole turn adds the
  // piece from the last point back to the first.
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

bool UICircleImage::hits(Vec2 local) const { return !overrideSprite() || Contains(local, outer_, inner_); }

bool UICircleImage::Contains(Vec2 point, const Rim& outer, const Rim& inner) {
  int crossings = 0;
  // From the hole of a whole ring the ray crosses each rim once, which makes 2 and is outside;
  // from within the band it makes 1 or 3. A disc has an empty inner rim, which adds nothing.
  RayCrossing(point, inner, crossings);
  RayCrossing(point, outer, crossings);
  return crossings % 2 == 1;
}

void UICircleImage::RayCrossing(Vec2 point, const Rim& rim, int& crossings) {
  for (size_t i = 0; i < rim.size(); ++i) {
    Vec2 a = rim[i], b = rim[(i + 1) % rim.size()];
    // Only one of the two comparisons can include a shared corner, so a rim that passes the height
    // of the point there counts once. Level edges drop out too, which keeps the division below
    // from zero.
    if ((point.y >= a.y) == (point.y >= b.y)) continue;
    crossings += point.x < a.x + (b.x - a.x) * (point.y - a.y) / (b.y - a.y);
  }
}
