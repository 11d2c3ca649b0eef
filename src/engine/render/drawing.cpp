/*
 * Gathers one picture's draws and sends them to the backend in sorted order. Each add puts a draw
 * into entries_ and a small sortable key with its number into items_, while loose triangles gather
 * in flat_. run then sorts the keys, lays the flat indices out in that order and merges neighbours
 * that look alike. The view must be set before anything is added, because the depth goes into the
 * key. drawPicture goes through these steps for the enlisted objects that fit the view.
 */
#include "engine/render/drawing.h"

#include <bit>
#include <glm/gtc/matrix_access.hpp>

#include "engine/core/class_tables.h"
#include "engine/core/log.h"
#include "engine/render/surroundings.h"

namespace engine {

// Tests a sphere against the four side planes, taken from the rows of the matrix. Their normals
// are not of length one, so the radius is scaled by that length. At last a sphere wholly behind
// the eye is refused; there is no far limit.
bool Viewpoint::sees(Vec3 center, float radius) const {
  for (int axis = 0; axis < 2; ++axis)
    for (float side : {-1.f, 1.f}) {
      Vec4 plane = glm::row(viewProjection, 3) + side * glm::row(viewProjection, axis);
      if (glm::dot(Vec3(plane), center) + plane.w < -radius * glm::length(Vec3(plane))) return false;
    }
  return depth(center) > -radius;
}

void Drawing::clear() {
  items_.clear();
  entries_.clear();
  flat_.clear();
}

Drawing::Entry& Drawing::add(bool transparent, int order, Vec3 at, uint32_t first) {
  closeFlat();
  uint32_t depth = std::bit_cast<uint32_t>(std::max(0.f, view.depth(at)));  // grows with the distance
  uint64_t rank = uint64_t(std::clamp(order, -32768, 32767) + 32768);
  // Bit 63 puts solid things first, as the bits of a depth from 0 up never set it. For the others
  // the order fills bits 32 to 47 and the depth is inverted: 2.0 (0x40000000) becomes 0xbfffffff,
  // 1.0 (0x3f800000) becomes 0xc07fffff, so the farther one sorts first.
  uint64_t key =
      transparent ? 1ull << 63 | rank << 32 | (~depth & 0xffffffff) : uint64_t(depth) << 32 | first;
  items_.push_back({key, uint32_t(entries_.size())});
  return entries_.emplace_back();
}

void Drawing::add(const gpu::Draw& draw, bool transparent, int order, Vec3 at) {
  gpu::Draw& added = add(transparent, order, at, draw.first).draw;
  added = draw;
  if (!onlyShapes) return;
  // Bones and cut-out holes change the outline, so only these features outlive the replaced state.
  auto shape = uint8_t(draw.state.features & (gpu::Skinned | gpu::Cutout));
  added.state = {
      .features = uint8_t(shape | gpu::Silhouette),
      .depthTest = false,
      .depthWrite = false,
      .bothSides = true};
}

void Drawing::add(DrawList& list, const Mat4& toWorld, int order, Vec3 at) {
  Entry& entry = add(true, order, at);
  entry.list = &list;
  entry.draw.model = toWorld;
}

FlatMesh& Drawing::addFlat(const Ref<Texture>& texture, const Ref<Material>& material, int order, Vec3 at) {
  Entry& entry = add(true, order, at);
  entry.flat = true;
  entry.draw.state = lookOf(material.get(), gpu::Program::Flat).state;
  if (surroundings().fog != Surroundings::Fog::None && entry.draw.state.blend != gpu::Blend::Add)
    entry.draw.state.features |= gpu::Fogged;
  entry.draw.first = uint32_t(flat_.indices.size());
  if (material) entry.draw.color = material->color;
  const Texture* shown = texture ? texture.get() : material ? material->texture.get() : nullptr;
  if (shown) entry.draw.texture = shown->id();
  return flat_;
}

// The length of a flat entry is known once the next one begins.
void Drawing::closeFlat() {
  // With first at 6 and 18 indices by now, the count becomes 12. Calling it again without new
  // indices changes nothing.
  if (!entries_.empty() && entries_.back().flat)
    entries_.back().draw.count = uint32_t(flat_.indices.size()) - entries_.back().draw.first;
}

void Drawing::sendFlat() {
  sorted_.clear();
  for (const Item& item : items_) {
    gpu::Draw& draw = entries_[item.number].draw;
    if (!entries_[item.number].flat) continue;
    auto from = flat_.indices.begin() + draw.first;
    // From here on `first` counts in sorted_. Flat entries that follow each other in drawing order
    // thus lie side by side, which joins asks for; the vertices stay where they are.
    draw.first = uint32_t(sorted_.size());
    sorted_.insert(sorted_.end(), from, from + draw.count);
  }
  if (sorted_.empty()) return;
  if (!flatGeometry_.get())
    flatGeometry_ = gpu::OwnedGeometry(gpu::backend().createGeometry(gpu::Layout::Flat));
  gpu::backend().fillGeometry(flatGeometry_.get(), std::as_bytes(std::span(flat_.vertices)), sorted_, true);
}

bool Drawing::joins(const Entry& entry, const Entry& before) const {
  const gpu::Draw &a = before.draw, &b = entry.draw;
  return !entry.list && entry.flat == before.flat && (entry.flat || a.geometry == b.geometry) &&
         a.first + a.count == b.first && a.state == b.state && a.texture == b.texture &&
         a.lightmap == b.lightmap && a.lightDirections == b.lightDirections && a.color == b.color &&
         a.uvArea == b.uvArea && a.lightArea == b.lightArea && a.extra == b.extra && a.model == b.model &&
         b.bones.empty();
}

void Drawing::run(gpu::Pass pass) {
  pass.view.viewProjection = view.viewProjection;
  pass.view.eye = Vec4(view.eye, 1);
  pass.view.forward = Vec4(view.forward, 0);
  gpu::lightUp(pass.view, view.eye);
  gpu::backend().begin(pass);

  closeFlat();
  std::sort(items_.begin(), items_.end());
  sendFlat();
  for (size_t i = 0; i < items_.size();) {
    Entry& entry = entries_[items_[i++].number];
    if (entry.list) {
      entry.list->draw(entry.draw.model, view.camera != nullptr);
      continue;
    }
    if (entry.flat) entry.draw.geometry = flatGeometry_.get();
    // The grown count moves the end: 0 + 6 takes in an entry that begins at 6, and with its 12 the
    // next must begin at 18.
    while (i < items_.size() && joins(entries_[items_[i].number], entry))
      entry.draw.count += entries_[items_[i++].number].draw.count;
    if (entry.draw.count) gpu::backend().draw(entry.draw);
  }
}

void drawPicture(const Viewpoint& view, const gpu::Pass& pass) {
  static auto& drawing = *new Drawing;  // keeps its memory from picture to picture
  drawing.clear();
  drawing.view = view;
  // An index outlasts a growing list, should a draw create another Drawn.
  for (size_t i = 0; i < Drawn::all().size(); ++i) {
    Drawn* drawn = Drawn::all()[i];
    if (!drawn->running() || drawn->isOverlay() != !view.camera ||
        !(view.layers & layerMask(drawn->node().layer)))
      continue;
    guard(drawn, "draw", [&] { drawn->draw(drawing); });
  }
  drawing.run(pass);
}

}  // namespace engine

ENGINE_CLASS(engine::Drawn, (engine::Component), (sortingOrder))
