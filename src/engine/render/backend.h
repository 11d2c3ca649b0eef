// What the renderer asks of a graphics library. Everything else in this module is written on these few calls.
#pragma once
#include <array>
#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <tuple>
#include <utility>

#include "engine/core/numbers.h"

namespace engine::gpu {

using TextureId = uint32_t;   // 0 is the screen as a target, and white as a picture
using GeometryId = uint32_t;  // vertices and indices with their layout

/// A vertex of a 3D mesh.
struct SurfaceVertex {
  Vec3 position{0};
  Vec3 normal{0, 1, 0};
  Vec2 uv{0};
  Vec2 lightUv{0};
  std::array<uint8_t, 4> color{255, 255, 255, 255};
  std::array<uint8_t, 4> bones{};    // numbers in the bone list of the drawn part
  std::array<uint8_t, 4> weights{};  // of 255
};

/// A vertex of everything flat: widgets, sprites, particles, lines.
struct FlatVertex {
  Vec3 position{0};
  Vec2 uv{0};
  uint32_t color = 0xffffffff;  // bytes in the order red, green, blue, alpha
};

enum class Layout : uint8_t { Surface, Flat };

struct TextureSpec {
  int width = 1;
  int height = 1;
  bool smooth = true;
  bool repeat = false;
  bool mipmaps = false;
  bool target = false;     // can be drawn into, with a depth buffer of its own
  bool onlyAlpha = false;  // white, with one byte for the alpha of each pixel; it can be written, not read
};

struct Area {
  int x = 0, y = 0, width = 0, height = 0;

  bool operator==(const Area&) const = default;
};

enum class Program : uint8_t { Surface, Flat, Copy, Shrink, Blur, Glow };

enum Feature : uint8_t {  // variants of a program; each used combination is compiled once
  Lit = 1,
  Skinned = 2,
  Lightmapped = 4,
  Fogged = 8,
  Gray = 16,
  Cutout = 32,
  Directed = 64,     // its lightmap says where the light comes from
  Silhouette = 128,  // white wherever anything is
};

enum class Blend : uint8_t { Opaque, Alpha, Add };

struct DrawState {
  Program program = Program::Surface;
  uint8_t features = 0;
  Blend blend = Blend::Opaque;
  bool depthTest = true;
  bool depthWrite = true;
  bool bothSides = false;

  bool operator==(const DrawState&) const = default;
};

/// Rows of an affine matrix: what a bone needs.
using BoneRows = std::array<Vec4, 3>;
constexpr size_t maxBones = 256;

struct Draw {
  DrawState state;
  GeometryId geometry = 0;
  uint32_t first = 0;  // index
  uint32_t count = 0;
  TextureId texture = 0;
  TextureId lightmap = 0;  // Glow: the silhouette that it lies around
  TextureId lightDirections = 0;
  Mat4 model{1};
  Color color{1};
  Vec4 uvArea{1, 1, 0, 0};  // scale, offset
  Vec4 lightArea{1, 1, 0, 0};
  Vec4 extra{0};  // x: alpha below which Cutout drops a pixel; Shrink, Blur: x and y
                  // from one sample to the next, in texture units; Glow: x: strength
  std::span<const BoneRows> bones;

  /// The same but for its bones.
  bool isLike(const Draw& other) const {
    auto rest = [](const Draw& each) {
      return std::tie(
          each.state, each.geometry, each.first, each.count, each.texture, each.lightmap,
          each.lightDirections, each.model, each.color, each.uvArea, each.lightArea, each.extra);
    };
    return rest(*this) == rest(other);
  }
};

constexpr size_t maxLights = 4;

/// The part of a pass that shaders read; laid out as they expect it.
struct View {
  Mat4 viewProjection{1};
  Vec4 eye{0};
  Vec4 fogColor{0};
  Vec4 fogRange{0};               // start, 1 / (end - start), density, kind: 0 linear, 1 and 2 exponential
  std::array<Vec4, 3> ambient{};  // from above, from the sides, from below
  std::array<Vec4, maxLights> lightPlace{};  // w 0: the direction towards the light; 1: its position
  std::array<Vec4, maxLights> lightColor{};  // w: 1 / (range * range)
  Vec4 forward{0, 0, 1, 0};

  bool operator==(const View&) const = default;
};

struct Pass {
  TextureId target = 0;
  Area area;  // empty: the whole target
  bool clearColor = false;
  bool clearDepth = false;
  Color color{0};
  View view;

  bool operator==(const Pass&) const = default;
};

struct Counters {
  int passes = 0;
  int draws = 0;
  int triangles = 0;
};

/// Row 0 of all pixels is the lowest. Colours in textures and targets are multiplied by their alpha.
class Backend {
 public:
  virtual ~Backend() = default;

  virtual std::string name() const = 0;
  virtual glm::ivec2 screenSize() const = 0;
  virtual int maxTextureSize() const = 0;

  virtual TextureId createTexture(const TextureSpec& spec, const uint8_t* pixels) = 0;
  virtual void writeTexture(TextureId texture, Area area, const uint8_t* pixels) = 0;
  virtual void readTexture(TextureId texture, Area area, uint8_t* pixels) = 0;
  virtual void destroyTexture(TextureId texture) = 0;

  virtual GeometryId createGeometry(Layout layout) = 0;
  virtual void fillGeometry(
      GeometryId geometry, std::span<const std::byte> vertices, std::span<const uint32_t> indices,
      bool changesOften) = 0;
  virtual void destroyGeometry(GeometryId geometry) = 0;

  virtual void begin(const Pass& pass) = 0;
  virtual void draw(const Draw& draw) = 0;
  virtual void present() = 0;

  const Counters& counters() const { return counters_; }  // since the last present
  const Counters& lastFrame() const { return lastFrame_; }

 protected:
  void count(const Draw& draw) {
    ++counters_.draws;
    counters_.triangles += int(draw.count / 3);
  }
  void nextFrame() {
    lastFrame_ = counters_;
    counters_ = {};
  }
  Counters counters_;
  Counters lastFrame_;
};

/// Draws nothing but keeps the pixels of textures, so that writing, reading and sizes hold.
std::unique_ptr<Backend> nullBackend(int width = 1280, int height = 720);

/// Passes a frame on only when it differs from the last one, since the screen keeps what it shows. Whoever
/// knows that it was lost meanwhile says so once, and the next frame is drawn.
std::unique_ptr<Backend> sparingBackend(std::unique_ptr<Backend> inner, std::function<bool()> lostPicture);

/// The backend in use: the null one until `use` installs another.
Backend& backend();
int makerNumber();  // another one for each backend
void use(std::unique_ptr<Backend> backend);

/// Owns something of the backend that made it; reads as 0 once another one is in use.
template <void (Backend::*destroy)(uint32_t)>
class Owned {
 public:
  Owned() = default;
  explicit Owned(uint32_t id) : id_(id), maker_(makerNumber()) {}
  Owned(Owned&& other) noexcept : id_(std::exchange(other.id_, 0)), maker_(other.maker_) {}
  Owned& operator=(Owned&& other) noexcept {
    std::swap(id_, other.id_);
    std::swap(maker_, other.maker_);
    return *this;
  }
  ~Owned() {
    if (uint32_t id = get()) (backend().*destroy)(id);
  }
  uint32_t get() const { return maker_ == makerNumber() ? id_ : 0; }

 private:
  uint32_t id_ = 0;
  int maker_ = 0;
};
using OwnedTexture = Owned<&Backend::destroyTexture>;
using OwnedGeometry = Owned<&Backend::destroyGeometry>;

}  // namespace engine::gpu
