/*
 * Turns renderer components into entries of a Drawing. Mesh and sprite renderers first test a
 * bounding sphere against the view. Both mesh kinds then meet in drawParts, which joins material,
 * lightmap, fog and bones into one draw per part; sprites and lines instead write world-space
 * vertices into a flat mesh. A skinned mesh must be posed before its parts are drawn, as they
 * point into its bone rows.
 */
#include "engine/render/renderers.h"

#include <glm/gtc/matrix_access.hpp>

#include "engine/core/class_tables.h"
#include "engine/loop/clock.h"
#include "engine/render/surroundings.h"

namespace engine {
namespace {

// The longest axis, so that a sphere scaled by it still encloses a mesh that is stretched
// unevenly.
float largestScale(const Mat4& matrix) {
  return std::max({glm::length(Vec3(matrix[0])), glm::length(Vec3(matrix[1])), glm::length(Vec3(matrix[2]))});
}

// The fourth row is left out: for placements it is 0, 0, 0, 1.
gpu::BoneRows rowsOf(const Mat4& matrix) {
  return {glm::row(matrix, 0), glm::row(matrix, 1), glm::row(matrix, 2)};
}

}  // namespace

// The last material serves the parts beyond the list: with 2 materials and 4 parts, parts 1 to 3
// share the second. Null means the default look.
const Material* Renderer::materialOf(size_t part) const {
  return materials.empty() ? nullptr : materials[std::min(int(part), materials.size() - 1)].get();
}

void Renderer::drawParts(
    Drawing& drawing, gpu::Draw draw, std::span<const Mesh::Part> parts, Vec3 center,
    std::span<const gpu::BoneRows> bones) {
  const Surroundings& around = surroundings();
  auto idOf = [&](const List<Ref<Texture>>& maps) {
    // An index outside the list, or an empty slot, gives 0, which means no lightmap.
    return maps.hasIndex(lightmapIndex) && maps[lightmapIndex] ? maps[lightmapIndex]->id() : 0;
  };
  draw.lightmap = idOf(around.lightmaps);
  if (draw.lightmap) draw.lightDirections = idOf(around.lightDirections);

  for (size_t i = 0; i < parts.size(); ++i) {
    const Mesh::Part& part = parts[i];
    const Material* material = materialOf(i);
    Look look = lookOf(material, gpu::Program::Surface);
    // Replaces the whole state, so features added for one part do not reach the next.
    draw.state = look.state;
    if (draw.lightmap) draw.state.features |= gpu::Lightmapped;
    if (draw.lightDirections) draw.state.features |= gpu::Directed;
    // Additive parts are left out, because any colour that fog gave them would be added to the
    // picture.
    if (around.fog != Surroundings::Fog::None && look.state.blend != gpu::Blend::Add)
      draw.state.features |= gpu::Fogged;
    if (part.boneCount && !bones.empty()) {
      draw.state.features |= gpu::Skinned;
      // The range of the part must lie within the rows, which pose() makes as many as the mesh has
      // bind poses.
      draw.bones = bones.subspan(size_t(part.firstBone), size_t(part.boneCount));
    }
    draw.first = part.first;
    draw.count = part.count;
    draw.color = material ? material->color : Color(1);
    draw.texture = material && material->texture ? material->texture->id() : 0;
    draw.uvArea = material ? Vec4(material->tiling, material->offset) : Vec4(1, 1, 0, 0);
    draw.extra.x = material ? material->cutoff : 0;
    drawing.add(draw, look.transparent, sortingOrder, center);
  }
}

void MeshRenderer::draw(Drawing& drawing) {
  if (!mesh) return;
  const Mat4& model = node().matrix();
  Vec3 center = node().toWorld(mesh->center());
  // Half the diagonal, scaled: a size of 2, 2, 1 has a diagonal of 3, so at scale 2 the radius is
  // 3.
  if (!drawing.view.sees(center, glm::length(mesh->size()) * largestScale(model) / 2)) return;
  // Draws only this renderer's parts of the joined mesh. Neither its matrix nor its lightmap area
  // is passed, so sharesMesh() must be false as soon as one of them differs from what the share
  // recorded.
  if (sharesMesh())
    return drawParts(
        drawing, {.geometry = share_->whole->geometry()}, share_->parts, share_->whole->center());
  drawParts(drawing, {.geometry = mesh->geometry(), .model = model, .lightArea = lightmapOffset}, mesh->parts,
            center);
}

// The comparisons are exact, so the slightest move makes the renderer draw its own mesh again.
// Transparent materials rule sharing out, because parts of a share are handed over with the centre
// of the whole, not their own.
bool MeshRenderer::sharesMesh() const {
  return share_ && share_->mesh == mesh && share_->place == node().matrix() &&
         share_->lightmapOffset == lightmapOffset && isSolid();
}

bool MeshRenderer::isSolid() const {
  for (const Ref<Material>& material : materials)
    if (lookOf(material.get(), gpu::Program::Surface).transparent) return false;
  return true;
}

void SkinnedMeshRenderer::draw(Drawing& drawing) {
  if (!mesh) return;
  // Bones may carry the mesh away from its node, though hardly further than its own size.
  Ref<Node> root = bones.empty() ? nullptr : bones[0];
  const Mat4& model = root ? root->matrix() : node().matrix();
  Vec3 center = root ? root->position() : node().position();
  // The radius is the mesh's full diagonal one and a half times, three times that of an unskinned
  // mesh, to allow for bones that reach out.
  if (!drawing.view.sees(center, glm::length(mesh->size()) * largestScale(model) * 1.5f)) return;
  // Done after the test, so meshes out of view cost no posing.
  pose();
  drawParts(drawing, {.geometry = mesh->geometry(), .model = node().matrix(), .lightArea = lightmapOffset},
            mesh->parts, center, rows_);
}

void SkinnedMeshRenderer::pose() {
  // Several views in a frame share one pose. The size is compared too, so a mesh swapped for one
  // with another number of bind poses is posed again at once.
  if (posedInFrame_ == clock().frame && rows_.size() == mesh->bindPoses.size()) return;
  posedInFrame_ = clock().frame;
  rows_.resize(mesh->bindPoses.size());
  for (size_t i = 0; i < rows_.size(); ++i) {
    const Node* bone = int(i) < bones.size() ? bones[i].get() : nullptr;
    // The bind pose takes a vertex into the space of its bone, and the bone's matrix takes it into
    // the world. Without a bone the node's matrix places it as if unskinned.
    rows_[i] = rowsOf(bone ? bone->matrix() * mesh->bindPoses[i] : node().matrix());
  }
}

void SpriteRenderer::draw(Drawing& drawing) {
  if (!sprite || !sprite->texture) return;
  const Mat4& model = node().matrix();
  Vec2 size = sprite->size() / sprite->pixelsPerUnit;
  // Uses the whole diagonal, not half: with the pivot in a corner, the opposite corner is that far
  // from the node.
  if (!drawing.view.sees(node().position(), glm::length(size) * largestScale(model))) return;

  Vec4 uv = sprite->uv();
  // Swapping the edges mirrors the picture alone: 0, 0, 1, 1 becomes 1, 0, 0, 1. The quad and its
  // pivot stay in place.
  if (flipX) std::swap(uv.x, uv.z);
  if (flipY) std::swap(uv.y, uv.w);
  // A pivot of 0.5, 0.5 and a size of 2 by 1 give a quad from -1, -0.5 to 1, 0.5.
  Vec2 low = -sprite->pivot * size;
  FlatMesh& flat = drawing.addFlat(sprite->texture, material(), sortingOrder, node().position());
  size_t first = flat.vertices.size();
  flat.quad(low, low + size, uv, packColor(color));
  for (size_t i = first; i < flat.vertices.size(); ++i)
    flat.vertices[i].position = Vec3(model * Vec4(flat.vertices[i].position, 1));
}

void LineRenderer::draw(Drawing& drawing) {
  if (points.size() < 2) return;
  placed_.clear();
  for (const Vec3& point : points) placed_.push_back(worldSpace ? point : node().toWorld(point));
  // Repeating the first point closes the loop with one more segment.
  if (loop) placed_.push_back(placed_.front());

  FlatMesh& flat = drawing.addFlat({}, material(), sortingOrder, placed_[placed_.size() / 2]);
  for (size_t i = 0; i < placed_.size(); ++i) {
    // At least two points are left here, so the divisor is not 0.
    float along = float(i) / float(placed_.size() - 1);
    // From the previous point to the next, so a bend is cut between its two directions; the ends
    // have only one neighbour and use that segment.
    Vec3 way = placed_[std::min(i + 1, placed_.size() - 1)] - placed_[i ? i - 1 : 0];
    // At right angles to both the line and the ray from the eye, which turns the ribbon's flat
    // side to the viewer. Half the width goes to each side.
    Vec3 aside =
        normalized(glm::cross(way, placed_[i] - drawing.view.eye)) * lerp(startWidth, endWidth, along) * 0.5f;
    uint32_t color = packColor(lerp(startColor, endColor, along));
    uint32_t at = uint32_t(flat.vertices.size());
    flat.vertices.push_back({placed_[i] - aside, {along, 0}, color});
    flat.vertices.push_back({placed_[i] + aside, {along, 1}, color});
    // The first pair has none before it to join; each later one closes a quad of two triangles
    // with its predecessor.
    if (i == 0) continue;
    flat.triangle(at - 2, at - 1, at + 1);
    flat.triangle(at - 2, at + 1, at);
  }
}

}  // namespace engine

ENGINE_CLASS(engine::Renderer, (engine::Drawn), (materials, lightmapIndex, lightmapOffset))
ENGINE_CLASS(engine::MeshRenderer, (engine::Renderer), (mesh))
ENGINE_CLASS(engine::SkinnedMeshRenderer, (engine::Renderer), (mesh, bones))
ENGINE_CLASS(engine::SpriteRenderer, (engine::Renderer), (sprite, color, flipX, flipY))
ENGINE_CLASS(engine::LineRenderer, (engine::Renderer),
             (points, worldSpace, loop, startWidth, endWidth, startColor, endColor))
