/*
 * Makes, writes and reads textures, and lends out memory for temporary ones. Bitmaps hold plain
 * colours while textures hold them multiplied by alpha, so pixels are converted on the way in and
 * back on the way out. Temporary render textures draw on a shared list of spares: the destructor
 * puts the memory there, `takeSpare` hands it to the next one of the same size, and
 * `dropOldSpares` frees what has waited too long.
 */
#include "engine/render/texture.h"

#include "engine/core/class_tables.h"
#include "engine/loop/clock.h"

namespace engine {
namespace {

bool opaque(const std::vector<uint8_t>& pixels) {
  for (size_t i = 3; i < pixels.size(); i += 4)
    if (pixels[i] != 255) return false;
  return true;
}

// Colours are kept multiplied by their alpha: edges of cut-out pictures then have no fringes of hidden
// colours.
void multiplyByAlpha(std::vector<uint8_t>& pixels) {
  // Adding 127 rounds to the nearest: 200 at alpha 128 becomes 100.
  for (size_t i = 0; i < pixels.size(); i += 4)
    for (size_t part = 0; part < 3; ++part)
      pixels[i + part] = uint8_t((pixels[i + part] * pixels[i + 3] + 127) / 255);
}

// Undoes the multiplication only roughly, since bytes were rounded: 100 at alpha 128 gives 199,
// not the 200 it came from. An alpha of 0 is skipped, as it cannot be divided by. The limit of 255
// catches colours brighter than their alpha, such as additive drawing can leave.
void divideByAlpha(std::vector<uint8_t>& pixels) {
  for (size_t i = 0; i < pixels.size(); i += 4) {
    int alpha = pixels[i + 3];
    if (alpha == 0 || alpha == 255) continue;
    for (size_t part = 0; part < 3; ++part)
      pixels[i + part] = uint8_t(std::min(255, (pixels[i + part] * 255 + alpha / 2) / alpha));
  }
}

// Copies the pixels only if one of them is not opaque. The pointer given to `use` may point into
// that copy and must not be kept after the call.
template <class F>
auto withMultiplied(const Bitmap& bitmap, F&& use) {
  if (opaque(bitmap.pixels)) return use(bitmap.pixels.data());
  std::vector<uint8_t> pixels = bitmap.pixels;
  multiplyByAlpha(pixels);
  return use(pixels.data());
}

gpu::TextureSpec specOf(int width, int height, TextureOptions options) {
  return {
      .width = width,
      .height = height,
      .smooth = options.smooth,
      .repeat = options.repeat,
      .mipmaps = options.mipmaps};
}

void check(int width, int height) {
  int most = gpu::backend().maxTextureSize();
  if (width < 1 || height < 1 || width > most || height > most)
    throw Failure("a texture cannot be " + std::to_string(width) + " x " + std::to_string(height));
}

gpu::OwnedTexture created(const gpu::TextureSpec& spec) {
  check(spec.width, spec.height);
  return gpu::OwnedTexture(gpu::backend().createTexture(spec, nullptr));
}

struct Spare {
  int width, height;
  gpu::OwnedTexture texture;
  double since;  // real seconds
};
constexpr size_t mostSpares = 8;

// Never destroyed, so a temporary texture that is dropped while the program ends still finds the
// list.
std::vector<Spare>& spares() {
  static auto& all = *new std::vector<Spare>;
  return all;
}

// Comparing the sizes is enough, because the spares come from temporary textures, which are all
// made as targets with otherwise equal options. A reused texture still holds its former pixels, so
// whoever takes it has to clear it or draw over all of it.
gpu::OwnedTexture takeSpare(const gpu::TextureSpec& spec) {
  for (size_t i = 0; i < spares().size(); ++i) {
    Spare& spare = spares()[i];
    if (spare.width != spec.width || spare.height != spec.height || !spare.texture.get()) continue;
    // Moved out before `erase`, which shifts the later spares into the place that `spare` refers
    // to.
    gpu::OwnedTexture taken = std::move(spare.texture);
    spares().erase(spares().begin() + ptrdiff_t(i));
    return taken;
  }
  return created(spec);
}

class TemporaryTexture : public RenderTexture {
 public:
  explicit TemporaryTexture(const gpu::TextureSpec& spec) : RenderTexture(spec, takeSpare(spec)) {}
  ~TemporaryTexture() override {
    // Spares are added at the end, so the first is the one that has waited longest. Moving
    // `texture_` into the list keeps the base class from destroying it.
    if (spares().size() == mostSpares) spares().erase(spares().begin());
    spares().push_back({width(), height(), std::move(texture_), clock().realTime});
  }
};

}  // namespace

Texture::Texture(const gpu::TextureSpec& spec, gpu::OwnedTexture texture)
    : spec_(spec), texture_(std::move(texture)) {}

Texture::Texture(int width, int height, TextureOptions options)
    : Texture(specOf(width, height, options), created(specOf(width, height, options))) {}

Texture::Texture(const Bitmap& bitmap, TextureOptions options)
    : spec_(specOf(bitmap.width, bitmap.height, options)) {
  // Comes before the backend is asked for anything; the other constructors get the same test
  // through `created`.
  check(bitmap.width, bitmap.height);
  texture_ = gpu::OwnedTexture(withMultiplied(bitmap, [&](const uint8_t* pixels) {
    return gpu::backend().createTexture(spec_, pixels);
  }));
}

void Texture::write(const Bitmap& bitmap, int x, int y) {
  // In a texture 64 wide, a bitmap 4 wide fits at x = 60, and one 5 wide throws. This is tested
  // even if there is no texture behind the id.
  if (x < 0 || y < 0 || x + bitmap.width > width() || y + bitmap.height > height())
    throw Failure("pixels beside the texture");
  if (!id() || bitmap.pixels.empty()) return;
  withMultiplied(bitmap, [&](const uint8_t* pixels) {
    gpu::backend().writeTexture(id(), {x, y, bitmap.width, bitmap.height}, pixels);
  });
}

Bitmap Texture::read(gpu::Area area) const {
  if (area.x < 0 || area.y < 0 || area.width < 0 || area.height < 0 || area.x + area.width > width() ||
      area.y + area.height > height())
    throw Failure("pixels beside the texture");
  Bitmap bitmap(area.width, area.height);
  // Without a texture the result has the asked size, but nothing is read into it.
  if (!id() || bitmap.pixels.empty()) return bitmap;
  gpu::backend().readTexture(id(), area, bitmap.pixels.data());
  divideByAlpha(bitmap.pixels);
  return bitmap;
}

AlphaTexture::AlphaTexture(int width, int height)
    : Texture({.width = width, .height = height, .onlyAlpha = true},
              created({.width = width, .height = height, .onlyAlpha = true})) {}

// Hides `Texture::write`, so a bitmap cannot be written through an `AlphaTexture` by that name.
// The bytes go on as they are, one alpha for each pixel.
void AlphaTexture::write(gpu::Area area, const uint8_t* alphas) {
  if (id()) gpu::backend().writeTexture(id(), area, alphas);
}

RenderTexture::RenderTexture(int width, int height)
    : Texture({.width = width, .height = height, .target = true},
              created({.width = width, .height = height, .target = true})) {}

Ref<RenderTexture> temporaryTexture(int width, int height) {
  return make<TemporaryTexture>(gpu::TextureSpec{.width = width, .height = height, .target = true});
}

void dropOldSpares() {
  constexpr double longest = 1;
  // Has to be called again and again to have an effect, as nothing else looks at the age of
  // spares.
  std::erase_if(spares(), [](const Spare& each) { return clock().realTime - each.since > longest; });
}

Bitmap readScreen() {
  glm::ivec2 size = gpu::backend().screenSize();
  Bitmap bitmap(size.x, size.y);
  // Id 0 stands for the screen. The alpha is then set to opaque, and the colours are taken as
  // shown, without the division that `Texture::read` does.
  gpu::backend().readTexture(0, {0, 0, size.x, size.y}, bitmap.pixels.data());
  for (size_t i = 3; i < bitmap.pixels.size(); i += 4) bitmap.pixels[i] = 255;
  return bitmap;
}

Sprite::Sprite(Ref<Texture> from) : texture(std::move(from)) {
  // Without a texture the rectangle stays empty.
  if (texture) rect = {0, 0, texture->width(), texture->height()};
}

Vec4 Sprite::uv() const {
  if (!texture) return {0, 0, 1, 1};
  Vec2 size(texture->width(), texture->height());
  // In a texture of 128 x 64, the rectangle (32, 0, 32, 64) gives (0.25, 0, 0.5, 1): edges, not a
  // size.
  return {rect.x / size.x, rect.y / size.y, (rect.x + rect.z) / size.x, (rect.y + rect.w) / size.y};
}

}  // namespace engine

ENGINE_CLASS(engine::Texture, (engine::Asset), ())
ENGINE_CLASS(engine::RenderTexture, (engine::Texture), ())
ENGINE_CLASS(engine::Sprite, (engine::Asset), (name, texture, rect, border, pivot, pixelsPerUnit))
