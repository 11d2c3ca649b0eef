/*
 * Gathers flat meshes into batches of one texture and material, so that many meshes need few
 * draws. A mesh is placed, dropped or cut at its clip area, and put into the earliest fitting
 * batch that the painting order lets it reach within a short look back. All batches share one
 * vertex array; their indices are joined on upload, which draw does when something has changed.
 * The Slot that add answers lets replace change a mesh in place, until clear empties the list.
 */
#include "engine/render/draw_list.h"

namespace engine {
namespace {

constexpr size_t lookBack = 16;     // batches that a mesh may pass on its way to one of its look
constexpr size_t mostCovered = 64;  // areas that a batch remembers

bool inside(const ClipArea& inner, const ClipArea& outer) {
  return inner.min.x >= outer.min.x && inner.min.y >= outer.min.y && inner.max.x <= outer.max.x &&
         inner.max.y <= outer.max.y;
}

// Areas that merely touch share no pixel and count as apart.
bool apart(const ClipArea& a, const ClipArea& b) {
  return a.max.x <= b.min.x || b.max.x <= a.min.x || a.max.y <= b.min.y || b.max.y <= a.min.y;
}

ClipArea united(const ClipArea& a, const ClipArea& b) {
  return {glm::min(a.min, b.min), glm::max(a.max, b.max)};
}

ClipArea common(const ClipArea& a, const ClipArea& b) {
  return {glm::max(a.min, b.min), glm::min(a.max, b.max)};
}

uint32_t mixColors(uint32_t a, uint32_t b, float t) {
  uint32_t mixed = 0;
  // Each byte is mixed by itself, so nothing carries over into the next channel: 0 and 255 at 0.5
  // give 128.
  for (int shift = 0; shift < 32; shift += 8) {
    float from = float(a >> shift & 255), to = float(b >> shift & 255);
    mixed |= uint32_t(std::lround(from + (to - from) * t)) << shift;
  }
  return mixed;
}

gpu::FlatVertex between(const gpu::FlatVertex& a, const gpu::FlatVertex& b, float t) {
  return {glm::mix(a.position, b.position, t), glm::mix(a.uv, b.uv, t),
          a.color == b.color ? a.color : mixColors(a.color, b.color, t)};
}

/// A triangle on its way through the four edges of a clip area.
struct Polygon {
  // A triangle gains at most one corner from each of the four cuts, so it ends with seven at most.
  gpu::FlatVertex corners[8];
  size_t size = 0;

  // Keeps what lies above the edge for side 1 and below it for side -1; a corner on the edge
  // stays.
  void cut(int axis, float edge, float side) {
    Polygon kept;
    for (size_t i = 0; i < size; ++i) {
      const gpu::FlatVertex &a = corners[i], &b = corners[(i + 1) % size];
      // Distances to the edge, positive inside. From 2 to 10 with the edge at 8 and side -1 they
      // are 6 and -2, so the new corner lies at 6 / 8 = 0.75 of the way, which is 8. The signs
      // differ there, so the divisor is not 0.
      float inA = (a.position[axis] - edge) * side, inB = (b.position[axis] - edge) * side;
      if (inA >= 0) kept.corners[kept.size++] = a;
      if ((inA >= 0) != (inB >= 0) && kept.size < 8)
        kept.corners[kept.size++] = between(a, b, inA / (inA - inB));
    }
    *this = kept;
  }
};

}  // namespace

uint32_t packColor(Color color) {
  // Adding 0.5 rounds to the nearest: 0.5 becomes 128, and 1 stays 255.
  glm::uvec4 parts(glm::clamp(color, 0.f, 1.f) * 255.f + 0.5f);
  return parts.r | parts.g << 8 | parts.b << 16 | parts.a << 24;
}

void FlatMesh::clear() {
  vertices.clear();
  indices.clear();
}

void FlatMesh::quad(Vec2 low, Vec2 high, Vec4 uv, uint32_t color) {
  uint32_t base = uint32_t(vertices.size());
  vertices.push_back({{low.x, low.y, 0}, {uv.x, uv.y}, color});
  vertices.push_back({{low.x, high.y, 0}, {uv.x, uv.w}, color});
  vertices.push_back({{high.x, high.y, 0}, {uv.z, uv.w}, color});
  vertices.push_back({{high.x, low.y, 0}, {uv.z, uv.y}, color});
  triangle(base, base + 1, base + 2);
  triangle(base, base + 2, base + 3);
}

void FlatMesh::triangle(uint32_t a, uint32_t b, uint32_t c) { indices.insert(indices.end(), {a, b, c}); }

void DrawList::clear() {
  // Batches stay allocated with the memory of their indices, but let go of their Refs, so an
  // unused one keeps no texture or material alive. batchFor sets the areas anew.
  for (size_t i = 0; i < used_; ++i) {
    batches_[i].texture = nullptr;
    batches_[i].material = nullptr;
    batches_[i].indices.clear();
  }
  used_ = 0;
  vertices_.clear();
  uploaded_ = false;
}

/// Most widgets are neither turned nor tilted, which makes this cheaper.
ClipArea DrawList::place(std::span<gpu::FlatVertex> vertices, const Mat4& placement) {
  Vec3 x(placement[0]), y(placement[1]), z(placement[2]), origin(placement[3]);
  // Here the x and y axes only scale, so a flat vertex needs no full matrix product.
  bool upright = x.y == 0 && x.z == 0 && y.x == 0 && y.z == 0;
  // Inside out at first, so that the first vertex sets both corners.
  ClipArea bounds{Vec2(INFINITY), Vec2(-INFINITY)};
  for (gpu::FlatVertex& vertex : vertices) {
    Vec3& at = vertex.position;
    if (upright && at.z == 0)
      at = {at.x * x.x + origin.x, at.y * y.y + origin.y, origin.z};
    else
      at = x * at.x + y * at.y + z * at.z + origin;
    bounds.min = glm::min(bounds.min, Vec2(at));
    bounds.max = glm::max(bounds.max, Vec2(at));
  }
  return bounds;
}

DrawList::Slot DrawList::add(
    const FlatMesh& mesh, const Mat4& placement, const Ref<Texture>& texture, const Ref<Material>& material,
    const ClipArea* clip, const Room* room) {
  if (mesh.indices.empty()) return {};
  size_t base = vertices_.size();
  vertices_.insert(vertices_.end(), mesh.vertices.begin(), mesh.vertices.end());
  ClipArea bounds = place(std::span(vertices_).subspan(base), placement);
  // A mesh wholly outside takes its vertices back before uploaded_ is touched, so it causes no new
  // upload.
  if (clip && apart(bounds, *clip)) {
    vertices_.resize(base);
    return {};
  }
  // Claims the area that later replacements may fill, so that the choice of batch already allows
  // for them.
  if (room) bounds = united(bounds, room->area);

  uploaded_ = false;
  // Only an uncut mesh gets a usable Slot, since the number of triangles in a cut one depends on
  // the clip area.
  bool whole = !clip || inside(bounds, *clip);
  Batch& batch = batchFor(whole ? bounds : common(bounds, *clip), texture, material);
  if (!whole) {
    addCut(mesh, base, *clip, batch);
    return {};
  }
  // Each spare quad reserves 4 vertices and 6 indices: a mesh of 2 quads with 3 spare ones holds
  // 20 and 30. The spare indices all name the first vertex, so their triangles have no area.
  size_t start = batch.indices.size(), spare = room ? room->quads : 0;
  vertices_.resize(vertices_.size() + 4 * spare);
  batch.indices.resize(start + mesh.indices.size() + 6 * spare, uint32_t(base));
  for (size_t i = 0; i < mesh.indices.size(); ++i)
    batch.indices[start + i] = uint32_t(base) + mesh.indices[i];
  // The batch is kept as a number because batches_ may move when it grows.
  return {uint32_t(&batch - batches_.data()),     uint32_t(base),
          uint32_t(vertices_.size() - base),      uint32_t(start),
          uint32_t(batch.indices.size() - start), bounds};
}

bool DrawList::replace(const Slot& slot, const FlatMesh& mesh, const Mat4& placement,
                       const Ref<Texture>& texture, const Ref<Material>& material) {
  if (mesh.vertices.size() > slot.vertices || mesh.indices.size() > slot.indices) return false;
  if (!slot.indices) return true;  // nothing for nothing
  Batch& batch = batches_[slot.batch];
  // Another look would belong in another batch, so the mesh has to be added anew.
  if (batch.texture.raw() != texture.raw() || batch.material.raw() != material.raw()) return false;
  std::span target = std::span(vertices_).subspan(slot.vertex, mesh.vertices.size());
  std::ranges::copy(mesh.vertices, target.begin());
  // Batches were chosen for the old bounds; outside them the mesh could overlap something in the
  // wrong order. The vertices are already overwritten at this point, so after this false the list
  // must be filled again.
  if (!target.empty() && !inside(place(target, placement), slot.bounds)) return false;
  uint32_t* index = batch.indices.data() + slot.index;
  std::fill(index, index + slot.indices, slot.vertex);  // what is left over shows nothing
  for (size_t i = 0; i < mesh.indices.size(); ++i) index[i] = slot.vertex + mesh.indices[i];
  uploaded_ = false;
  return true;
}

void DrawList::Batch::cover(const ClipArea& area) {
  bounds = united(bounds, area);
  // When full, neighbours are united in pairs, 64 areas becoming 32. A united area may be larger
  // than its parts, which can cost an extra batch but does not miss an overlap.
  if (covered.size() == mostCovered) {
    for (size_t i = 0; i < mostCovered / 2; ++i) covered[i] = united(covered[2 * i], covered[2 * i + 1]);
    covered.resize(mostCovered / 2);
  }
  covered.push_back(area);
}

bool DrawList::Batch::covers(const ClipArea& area) const {
  // The bounds of the whole batch spare the walk through its areas in the simple case.
  if (apart(bounds, area)) return false;
  return std::any_of(covered.rbegin(), covered.rend(), [&](const ClipArea& one) {
    return !apart(one, area);
  });
}

DrawList::Batch& DrawList::batchFor(
    const ClipArea& bounds, const Ref<Texture>& texture, const Ref<Material>& material) {
  // Joining an earlier batch means being drawn before all batches after it, so the walk back from
  // the newest stops at the first one that the mesh overlaps. With batches P, Q, a mesh of look P
  // joins the first if it is apart from everything in Q; otherwise it opens a third.
  for (size_t i = used_; i-- > 0 && used_ - i <= lookBack;) {
    Batch& batch = batches_[i];
    if (batch.texture.raw() == texture.raw() && batch.material.raw() == material.raw()) {
      batch.cover(bounds);
      return batch;
    }
    if (batch.covers(bounds)) break;
  }
  // Growing may move the batches, so a reference from an earlier call does not outlast this one.
  if (used_ == batches_.size()) batches_.emplace_back();
  Batch& batch = batches_[used_++];
  batch.texture = texture;
  batch.material = material;
  batch.bounds = bounds;
  batch.covered.assign(1, bounds);
  return batch;
}

// The mesh's own vertices stay in the list unused where they are cut off: a few bytes, no second walk.
void DrawList::addCut(const FlatMesh& mesh, size_t base, const ClipArea& clip, Batch& batch) {
  for (size_t i = 0; i + 2 < mesh.indices.size(); i += 3) {
    // The corners are copied because the insertion below may move vertices_.
    Polygon polygon{.corners = {}, .size = 3};
    for (size_t corner = 0; corner < 3; ++corner)
      polygon.corners[corner] = vertices_[base + mesh.indices[i + corner]];
    polygon.cut(0, clip.min.x, 1);
    polygon.cut(0, clip.max.x, -1);
    polygon.cut(1, clip.min.y, 1);
    polygon.cut(1, clip.max.y, -1);
    uint32_t first = uint32_t(vertices_.size());
    vertices_.insert(vertices_.end(), polygon.corners, polygon.corners + polygon.size);
    // A fan around the first corner: five corners give three triangles, and a polygon cut away
    // entirely gives none.
    for (uint32_t corner = 2; corner < polygon.size; ++corner)
      batch.indices.insert(batch.indices.end(), {first, first + corner - 1, first + corner});
  }
}

void DrawList::upload() {
  indices_.clear();
  // The indices are joined in the order of the batches, which draw counts on when it moves its
  // start along.
  for (size_t i = 0; i < used_; ++i)
    indices_.insert(indices_.end(), batches_[i].indices.begin(), batches_[i].indices.end());
  // The handle also reads as 0 once another backend is in use, so the geometry is then made again
  // there.
  if (!geometry_.get()) geometry_ = gpu::OwnedGeometry(gpu::backend().createGeometry(gpu::Layout::Flat));
  gpu::backend().fillGeometry(geometry_.get(), std::as_bytes(std::span(vertices_)), indices_, true);
  uploaded_ = true;
}

void DrawList::draw(const Mat4& toWorld, bool depthTest) {
  if (!used_) return;
  if (!uploaded_ || !geometry_.get()) upload();
  gpu::Draw draw;
  draw.geometry = geometry_.get();
  draw.model = toWorld;
  for (size_t i = 0; i < used_; ++i) {
    const Batch& batch = batches_[i];
    const Material* material = batch.material.get();
    // The look comes from the material, but the depth test is the caller's choice for the whole
    // list.
    draw.state = lookOf(material, gpu::Program::Flat).state;
    draw.state.depthTest = depthTest;
    draw.count = uint32_t(batch.indices.size());
    draw.color = material ? material->color : Vec4(1);
    // The batch's own texture goes before the material's; with neither, 0 stands for white.
    const Texture* texture =
        batch.texture ? batch.texture.get()
        : material    ? material->texture.get()
                      : nullptr;
    draw.texture = texture ? texture->id() : 0;
    if (draw.count) gpu::backend().draw(draw);
    draw.first += draw.count;
  }
}

}  // namespace engine
