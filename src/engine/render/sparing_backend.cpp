/*
 * Wraps a backend and keeps it from drawing a frame that equals the one on the screen. Passes and
 * draws are recorded and compared, one by one, with the calls of the shown frame. The first that
 * differs, or work on a texture or geometry, makes `changed()` send what was held back, and the
 * rest of the frame goes straight through. `present()` decides about frames still held at their
 * end, then keeps the record for the next comparison.
 */
#include <cstring>
#include <vector>

#include "engine/render/backend.h"

namespace engine::gpu {
namespace {

/// Holds a frame back as long as its calls are those of the frame before.
class SparingBackend : public Backend {
 public:
  SparingBackend(std::unique_ptr<Backend> inner, std::function<bool()> lostPicture)
      : inner_(std::move(inner)), lostPicture_(std::move(lostPicture)) {}

  std::string name() const override { return inner_->name(); }
  glm::ivec2 screenSize() const override { return inner_->screenSize(); }
  int maxTextureSize() const override { return inner_->maxTextureSize(); }

  // Work on resources ends the holding back: the same ids in later calls would no longer promise
  // the same picture, and held draws must run before the contents they use change.
  TextureId createTexture(const TextureSpec& spec, const uint8_t* pixels) override {
    return changed().createTexture(spec, pixels);
  }
  void writeTexture(TextureId texture, Area area, const uint8_t* pixels) override {
    changed().writeTexture(texture, area, pixels);
  }
  // Held passes must run first, or the pixels would be those that the former frame left.
  void readTexture(TextureId texture, Area area, uint8_t* pixels) override {
    changed().readTexture(texture, area, pixels);
  }
  void destroyTexture(TextureId texture) override { changed().destroyTexture(texture); }

  GeometryId createGeometry(Layout layout) override { return changed().createGeometry(layout); }
  void fillGeometry(GeometryId geometry, std::span<const std::byte> vertices,
                    std::span<const uint32_t> indices, bool changesOften) override {
    changed().fillGeometry(geometry, vertices, indices, changesOften);
  }
  void destroyGeometry(GeometryId geometry) override { changed().destroyGeometry(geometry); }

  void begin(const Pass& pass) override { add({.pass = pass, .isPass = true}); }
  void draw(const Draw& draw) override {
    // The rows are copied, as the caller's span may not outlive the call. With 40 rows in the
    // list, a draw with 20 gets `firstBone` 40. They must be in place before `add`, which compares
    // and sends them.
    Call call{.draw = draw, .firstBone = calls_.bones.size(), .boneCount = draw.bones.size()};
    call.draw.bones = {};
    calls_.bones.insert(calls_.bones.end(), draw.bones.begin(), draw.bones.end());
    add(call);
  }
  void present() override {
    // Calls that differ have ended the holding back already, so only a frame that stopped early
    // can still show up here, by its shorter list.
    bool isSame = calls_.list.size() == shown_.list.size() && inner_->screenSize() == shownSize_;
    if (!isSame || lostPicture_()) changed();
    if (isDrawn_) inner_->present();
    isDrawn_ = false;
    shownSize_ = inner_->screenSize();
    std::swap(shown_, calls_);
    calls_.list.clear();
    calls_.bones.clear();
    nextFrame();
  }

 private:
  struct Call {
    Draw draw;  // its bones stand in the frame's list
    Pass pass;
    size_t firstBone = 0, boneCount = 0;
    bool isPass = false;
  };
  struct Frame {
    std::vector<Call> list;
    std::vector<BoneRows> bones;

    std::span<const BoneRows> bonesOf(const Call& call) const {
      return std::span(bones).subspan(call.firstBone, call.boneCount);
    }
  };

  void add(const Call& call) {
    // Compares before the call joins the list, whose size is the position to compare. Joining
    // earlier would also make `changed()` send the call, and the last line send it again.
    if (!isDrawn_ && !isAsBefore(call)) changed();
    calls_.list.push_back(call);
    if (isDrawn_) send(call);
  }

  /// From here on this frame is drawn, and first what was held back of it.
  Backend& changed() {
    if (!std::exchange(isDrawn_, true))
      for (const Call& call : calls_.list) send(call);
    return *inner_;
  }

  void send(const Call& call) {
    if (call.isPass) {
      ++counters_.passes;
      return inner_->begin(call.pass);
    }
    Draw draw = call.draw;
    // The span is made only now, since the list of bones may move in memory while the frame grows.
    draw.bones = calls_.bonesOf(call);
    count(draw);
    inner_->draw(draw);
  }

  bool isAsBefore(const Call& call) const {
    if (calls_.list.size() >= shown_.list.size()) return false;
    const Call& before = shown_.list[calls_.list.size()];
    if (call.isPass != before.isPass) return false;
    return call.isPass
               ? call.pass == before.pass
               : call.draw.isLike(before.draw) &&
                     std::ranges::equal(calls_.bonesOf(call), shown_.bonesOf(before));
  }

  std::unique_ptr<Backend> inner_;
  std::function<bool()> lostPicture_;
  Frame calls_, shown_;  // of this frame and of the one on the screen
  glm::ivec2 shownSize_{0};
  // Starts as true: the first frame has none before it and goes straight through.
  bool isDrawn_ = true;
};

}  // namespace

std::unique_ptr<Backend> sparingBackend(std::unique_ptr<Backend> inner, std::function<bool()> lostPicture) {
  return std::make_unique<SparingBackend>(std::move(inner), std::move(lostPicture));
}

}  // namespace engine::gpu
