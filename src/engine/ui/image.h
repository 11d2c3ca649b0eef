#pragma once
#include "engine/ui/canvas.h"
#include "engine/ui/layout.h"

namespace engine {

/// Fills a rectangle with a sprite whose corners and edges keep their size.
void fillSliced(FlatMesh& mesh, const Sprite& sprite, Vec2 low, Vec2 high, uint32_t color);

/// Shows a sprite; without one, a plain rectangle in its colour.
class Image : public Graphic {
 public:
  enum class Mode { Simple, Sliced, Tiled, Filled };
  enum class Fill { Right, Left, Up, Down, Clockwise, CounterClockwise };  // round ones begin at the top

  Ref<Sprite> sprite() const { return sprite_; }
  void setSprite(Ref<Sprite> sprite);
  Mode mode() const { return mode_; }
  void setMode(Mode mode);
  Fill fillWay() const { return fillWay_; }
  void setFillWay(Fill way);
  /// The shown part of a filled image, kept between 0 and 1.
  float fillAmount() const { return fillAmount_; }
  void setFillAmount(float amount);
  /// Keeps the sprite's proportions within the rectangle.
  bool keepsAspect() const { return keepsAspect_; }
  void setKeepsAspect(bool keeps);
  /// Gives the rectangle the sprite's size.
  void useNativeSize();

 protected:
  void fill(FlatMesh& mesh, Color color) override;
  Ref<Texture> texture() const override;

 private:
  void fillTiled(FlatMesh& mesh, Vec2 low, Vec2 high, uint32_t color) const;
  void fillPart(FlatMesh& mesh, Vec2 low, Vec2 high, uint32_t color) const;

  Ref<Sprite> sprite_;
  Mode mode_ = Mode::Sliced;  // as simple where the sprite has no border
  Fill fillWay_ = Fill::Right;
  float fillAmount_ = 1;
  bool keepsAspect_ = false;
};

/// Shows any texture, such as what a camera draws.
class RawImage : public Graphic {
 public:
  Ref<Texture> picture() const { return picture_; }
  void setPicture(Ref<Texture> picture);
  /// The shown part: left, bottom, right, top.
  Vec4 uv() const { return uv_; }
  void setUv(Vec4 uv);

 protected:
  void fill(FlatMesh& mesh, Color color) override;
  Ref<Texture> texture() const override { return picture_; }

 private:
  Ref<Texture> picture_;
  Vec4 uv_{0, 0, 1, 1};
};

}  // namespace engine
