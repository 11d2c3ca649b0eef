/*
 * Turns sprites and textures into quads and triangles in the coordinates of the widget's
 * rectangle. The setters store a value and mark the shape if it differs from the old one; the fill
 * methods later read the stored values. `Image::fill` first settles the rectangle, shrunk if
 * proportions are kept, and then hands it to one way of drawing according to the mode. A raw image
 * is one quad.
 */
#include "engine/ui/image.h"
#include "engine/core/class_tables.h"

ENGINE_ENUM(engine::Image::Mode, (Simple, Sliced, Tiled, Filled))
ENGINE_ENUM(engine::Image::Fill, (Right, Left, Up, Down, Clockwise, CounterClockwise))
ENGINE_CLASS(engine::Image, (engine::Graphic), ())
ENGINE_PROPERTIES(engine::Image, ((sprite, setSprite), (mode, setMode), (fillWay, setFillWay),
                                  (fillAmount, setFillAmount), (keepsAspect, setKeepsAspect)))
ENGINE_CLASS(engine::RawImage, (engine::Graphic), ())
ENGINE_PROPERTIES(engine::RawImage, ((picture, setPicture), (uv, setUv)))

namespace engine {
namespace {

// Both arguments must have the same type. An equal value returns early, so setting the same value
// in every frame does not mark the shape.
template <class T>
void change(Graphic& graphic, T& field, T value) {
  if (field == value) return;
  field = std::move(value);
  graphic.markShape();
}

}  // namespace

void Image::setSprite(Ref<Sprite> sprite) { change(*this, sprite_, std::move(sprite)); }
void Image::setMode(Mode mode) { change(*this, mode_, mode); }
void Image::setFillWay(Fill way) { change(*this, fillWay_, way); }
// Clamped before the comparison: going from 1.5 to 2 is no change, as both are 1.
void Image::setFillAmount(float amount) { change(*this, fillAmount_, clamp01(amount)); }
void Image::setKeepsAspect(bool keeps) { change(*this, keepsAspect_, keeps); }

void Image::useNativeSize() {
  // A sprite 64 pixels wide becomes 64 units at 100 pixels per unit and 32 at 200. Without a
  // sprite the size stays.
  if (sprite_) rect().setSize(sprite_->size() * (100 / sprite_->pixelsPerUnit));
}

Ref<Texture> Image::texture() const { return sprite_ ? sprite_->texture : nullptr; }

void Image::fill(FlatMesh& mesh, Color color) {
  Vec2 low = rect().min(), high = rect().max();
  uint32_t packed = packColor(color);
  // Sprites without width or height are left out, as the scale divides by both.
  if (keepsAspect_ && sprite_ && sprite_->size().x > 0 && sprite_->size().y > 0) {
    Vec2 room = high - low, size = sprite_->size();
    // The tighter axis decides. A sprite of 200 by 100 in a room of 100 by 100 is scaled by 0.5 to
    // 100 by 50 and centred, from y 25 to 75.
    size *= std::min(room.x / size.x, room.y / size.y);
    low = (low + high - size) / 2.0f;
    high = low + size;
  }
  bool bordered = sprite_ && sprite_->border != Vec4(0);
  // Sliced without a border and tiled without a sprite end in the plain quad; filled works without
  // a sprite too.
  if (mode_ == Mode::Filled)
    fillPart(mesh, low, high, packed);
  else if (mode_ == Mode::Sliced && bordered)
    fillSliced(mesh, *sprite_, low, high, packed);
  else if (mode_ == Mode::Tiled && sprite_)
    fillTiled(mesh, low, high, packed);
  else
    mesh.quad(low, high, sprite_ ? sprite_->uv() : Vec4(0, 0, 1, 1), packed);
}

void fillSliced(FlatMesh& mesh, const Sprite& sprite, Vec2 low, Vec2 high, uint32_t color) {
  Vec4 uv = sprite.uv(), border = sprite.border;
  Vec2 size = sprite.size(), room = high - low;
  float unit = 100 / sprite.pixelsPerUnit;
  Vec2 edges = Vec2(border.x + border.z, border.y + border.w) * unit;
  // With borders of 10 on both sides and a room of 15, the factor is 0.75 and each border gets
  // 7.5. The lower bound avoids a division by zero on an axis without borders.
  Vec2 shrink = glm::min(Vec2(1), room / glm::max(edges, Vec2(0.001f)));  // corners never overlap
  float xs[] = {low.x, low.x + border.x * unit * shrink.x, high.x - border.z * unit * shrink.x, high.x};
  float ys[] = {low.y, low.y + border.y * unit * shrink.y, high.y - border.w * unit * shrink.y, high.y};
  auto along = [](float from, float to, float share) { return from + (to - from) * share; };
  // Shares of the sprite in its own pixels, without `unit` and `shrink`: a squeezed border still
  // shows its whole part of the picture.
  float us[] = {uv.x, along(uv.x, uv.z, border.x / size.x), along(uv.x, uv.z, 1 - border.z / size.x), uv.z};
  float vs[] = {uv.y, along(uv.y, uv.w, border.y / size.y), along(uv.y, uv.w, 1 - border.w / size.y), uv.w};
  // The mesh may hold vertices already, and indices count from its beginning.
  uint32_t base = uint32_t(mesh.vertices.size());
  for (int row = 0; row < 4; ++row)
    for (int column = 0; column < 4; ++column)
      mesh.vertices.push_back({{xs[column], ys[row], 0}, {us[column], vs[row]}, color});
  for (uint32_t row = 0; row < 3; ++row)
    for (uint32_t column = 0; column < 3; ++column) {
      // Cells without area are left out, such as the middle when the borders use up the room.
      if (xs[column + 1] <= xs[column] || ys[row + 1] <= ys[row]) continue;
      uint32_t corner = base + row * 4 + column;
      mesh.triangle(corner, corner + 4, corner + 5);
      mesh.triangle(corner, corner + 5, corner + 1);
    }
}

void Image::fillTiled(FlatMesh& mesh, Vec2 low, Vec2 high, uint32_t color) const {
  constexpr int mostTiles = 64;  // per axis; a tiny sprite on a large widget is no reason to stop the game
  // A sprite 2 units wide in a room of 1000 is stretched to tiles of about 15.6, which makes 64
  // instead of 500. Each axis is treated alone, so such tiles may lose their proportions.
  Vec2 tile = glm::max(sprite_->size() * (100 / sprite_->pixelsPerUnit), (high - low) / float(mostTiles));
  tile = glm::max(tile, Vec2(0.01f));
  Vec4 uv = sprite_->uv();
  for (float y = low.y; y < high.y; y += tile.y)
    for (float x = low.x; x < high.x; x += tile.x) {
      // The last tile is cut, not squeezed. In a width of 100 with tiles of 40 the third has 20
      // left, and shows the left half of the sprite.
      Vec2 end = glm::min(Vec2(x, y) + tile, high), share = (end - Vec2(x, y)) / tile;
      mesh.quad(
          {x, y}, end, {uv.x, uv.y, uv.x + (uv.z - uv.x) * share.x, uv.y + (uv.w - uv.y) * share.y}, color);
    }
}

void Image::fillPart(FlatMesh& mesh, Vec2 low, Vec2 high, uint32_t color) const {
  Vec4 uv = sprite_ ? sprite_->uv() : Vec4(0, 0, 1, 1);
  if (fillAmount_ <= 0) return;
  auto uvAt = [&](Vec2 share) { return Vec2(uv.x, uv.y) + (Vec2(uv.z, uv.w) - Vec2(uv.x, uv.y)) * share; };
  // Relies on the order of the enum: the straight ways stand before the round ones.
  if (fillWay_ < Fill::Clockwise) {
    Vec2 from(0), to(1);
    if (fillWay_ == Fill::Right) to.x = fillAmount_;
    // Grows from the right edge: at 0.25 it covers 0.75 to 1, with the matching part of the
    // picture.
    if (fillWay_ == Fill::Left) from.x = 1 - fillAmount_;
    if (fillWay_ == Fill::Up) to.y = fillAmount_;
    if (fillWay_ == Fill::Down) from.y = 1 - fillAmount_;
    mesh.quad(low + (high - low) * from, low + (high - low) * to, Vec4(uvAt(from), uvAt(to)), color);
    return;
  }
  // A fan around the middle: its rim runs along the square, so corners are points of it.
  auto rim = [&](float turn) {
    float angle = glm::radians(turn * 360) * (fillWay_ == Fill::Clockwise ? 1 : -1);
    Vec2 way(std::sin(angle), std::cos(angle));
    // Stretches the direction until it meets the square from 0 to 1. A turn of 0 is the middle of
    // the top, and 0.125 is 45 degrees and lands on the corner (1, 1).
    return way * (0.5f / std::max(std::abs(way.x), std::abs(way.y))) + 0.5f;
  };
  auto add = [&](Vec2 share) {
    Vec2 at = low + (high - low) * share;
    mesh.vertices.push_back({.position = Vec3(at, 0), .uv = uvAt(share), .color = color});
    return uint32_t(mesh.vertices.size() - 1);
  };
  uint32_t middle = add(Vec2(0.5f)), last = add(rim(0));
  // The corners lie at odd eighths of a turn; 2 is beyond any amount, so the last step ends at the
  // amount itself. At 0.5 the rim points are 0, 0.125, 0.375 and 0.5, which makes three triangles.
  for (float corner : {0.125f, 0.375f, 0.625f, 0.875f, 2.0f}) {
    uint32_t next = add(rim(std::min(corner, fillAmount_)));
    // The rim runs the other way round when counterclockwise. Swapping two corners keeps the
    // winding that `fillSliced` has too.
    if (fillWay_ == Fill::Clockwise)
      mesh.triangle(middle, last, next);
    else
      mesh.triangle(middle, next, last);
    last = next;
    if (corner >= fillAmount_) break;
  }
}

void RawImage::setPicture(Ref<Texture> picture) { change(*this, picture_, std::move(picture)); }
void RawImage::setUv(Vec4 uv) { change(*this, uv_, uv); }

void RawImage::fill(FlatMesh& mesh, Color color) {
  mesh.quad(rect().min(), rect().max(), uv_, packColor(color));
}

}  // namespace engine
