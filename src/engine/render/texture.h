// Pictures on the graphics side, and the parts of them that are shown.
#pragma once
#include "engine/assets/asset.h"
#include "engine/render/backend.h"
#include "engine/render/bitmap.h"

namespace engine {

struct TextureOptions {
  bool smooth = true;
  bool repeat = false;
  bool mipmaps = false;
};

/// A picture that can be drawn. Its pixels read and write with plain colours.
class Texture : public Asset {
 public:
  Texture(int width, int height, TextureOptions options = {});
  explicit Texture(const Bitmap& bitmap, TextureOptions options = {});

  int width() const { return spec_.width; }
  int height() const { return spec_.height; }
  void write(const Bitmap& bitmap, int x = 0, int y = 0);
  Bitmap read() const { return read({0, 0, width(), height()}); }
  Bitmap read(gpu::Area area) const;

  gpu::TextureId id() const { return texture_.get(); }

 protected:
  Texture(const gpu::TextureSpec& spec, gpu::OwnedTexture texture);

  gpu::TextureSpec spec_;
  gpu::OwnedTexture texture_;
};

/// White with nothing but an alpha: what letters need, in a quarter of the memory. It cannot be read.
class AlphaTexture : public Texture {
 public:
  AlphaTexture(int width, int height);
  /// Row 0 of the bytes is the lowest.
  void write(gpu::Area area, const uint8_t* alphas);
};

/// A texture that cameras draw into, with colour and depth.
class RenderTexture : public Texture {
 public:
  RenderTexture(int width, int height);

 protected:
  using Texture::Texture;
};

/// A render texture whose memory is used again as soon as the last reference to it is dropped.
Ref<RenderTexture> temporaryTexture(int width, int height);
/// Gives back the memory that nobody has used again for a second.
void dropOldSpares();

/// What the window shows, as it is now.
Bitmap readScreen();

/// A rectangle of a texture with what widgets need to know about it.
class Sprite : public Asset {
 public:
  Sprite() = default;
  explicit Sprite(Ref<Texture> texture);

  std::string name;
  Ref<Texture> texture;
  Vec4 rect{0};    // x, y, width, height in pixels, from the lower left
  Vec4 border{0};  // left, bottom, right, top: what stays unstretched when sliced
  Vec2 pivot{0.5f};
  float pixelsPerUnit = 100;

  Vec2 size() const { return {rect.z, rect.w}; }
  Vec4 uv() const;  // left, bottom, right, top
};

}  // namespace engine
