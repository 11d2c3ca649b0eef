/*
 * Stands in for a graphics device: it draws nothing, but keeps the pixels of textures in memory,
 * so what is written can be read back, and it counts passes and draws. The functions at the end
 * hold the backend in use, which is a null one until use() puts another in its place.
 */
#include <cstring>
#include <unordered_map>
#include <vector>

#include "engine/render/backend.h"

namespace engine::gpu {
namespace {

class NullBackend : public Backend {
 public:
  NullBackend(int width, int height) : size_(width, height) {}

  std::string name() const override { return "null"; }
  glm::ivec2 screenSize() const override { return size_; }
  int maxTextureSize() const override { return 8192; }

  TextureId createTexture(const TextureSpec& spec, const uint8_t* pixels) override {
    // Counting up first makes 1 the lowest id and leaves 0 for "no texture". Geometries draw from
    // the same counter.
    Picture& made = pictures_[++last_];
    made.width = spec.width;
    made.pixelSize = spec.onlyAlpha ? 1 : 4;
    size_t bytes = size_t(spec.width) * size_t(spec.height) * made.pixelSize;
    // Zeroed first, so a texture made without pixels reads as zeros.
    made.pixels.assign(bytes, 0);
    if (pixels) std::memcpy(made.pixels.data(), pixels, bytes);
    return last_;
  }
  void writeTexture(TextureId texture, Area area, const uint8_t* pixels) override {
    eachRow(texture, area, [&](uint8_t* row, size_t bytes, size_t offset) {
      std::memcpy(row, pixels + offset, bytes);
    });
  }
  void readTexture(TextureId texture, Area area, uint8_t* pixels) override {
    // Id 0 has no entry to look up. It reads as zeros at four bytes a pixel.
    if (!texture) return void(std::memset(pixels, 0, size_t(area.width) * size_t(area.height) * 4));
    eachRow(texture, area, [&](uint8_t* row, size_t bytes, size_t offset) {
      std::memcpy(pixels + offset, row, bytes);
    });
  }
  void destroyTexture(TextureId texture) override { pictures_.erase(texture); }

  GeometryId createGeometry(Layout) override { return ++last_; }
  void fillGeometry(GeometryId, std::span<const std::byte>, std::span<const uint32_t>, bool) override {}
  void destroyGeometry(GeometryId) override {}

  void begin(const Pass&) override { ++counters_.passes; }
  void draw(const Draw& draw) override { count(draw); }
  void present() override { nextFrame(); }

 private:
  struct Picture {
    int width = 0;
    size_t pixelSize = 4;
    std::vector<uint8_t> pixels;
  };

  // Hands over each row of the area with its place in the caller's tightly packed pixels. For x 2,
  // y 1 and width 3 in a texture 10 wide at 4 bytes, rows start at byte 48 and 88 here, at 0 and
  // 12 there. The area must lie within the texture; an unknown id throws.
  template <class F>
  void eachRow(TextureId texture, Area area, F&& f) {
    Picture& picture = pictures_.at(texture);
    size_t bytes = size_t(area.width) * picture.pixelSize;
    for (int y = 0; y < area.height; ++y)
      f(&picture.pixels[(size_t(area.y + y) * size_t(picture.width) + size_t(area.x)) * picture.pixelSize],
        bytes, size_t(y) * bytes);
  }

  glm::ivec2 size_;
  uint32_t last_ = 0;
  std::unordered_map<TextureId, Picture> pictures_;
};

std::unique_ptr<Backend>& current() {
  static auto& backend = *new std::unique_ptr<Backend>(nullBackend());  // outlives all objects of static life
  return backend;
}

int makers = 1;

}  // namespace

std::unique_ptr<Backend> nullBackend(int width, int height) {
  return std::make_unique<NullBackend>(width, height);
}

Backend& backend() { return *current(); }

int makerNumber() { return makers; }

// The previous backend is destroyed by the assignment, so references from an earlier backend()
// call end here. The raised number lets others notice the change.
void use(std::unique_ptr<Backend> next) {
  current() = std::move(next);
  ++makers;
}

}  // namespace engine::gpu
