/*
 * Builds meshes from arrays or from parts of other meshes, measures their bounds and uploads them
 * to the backend on demand. Bounds and upload are both kept until changed() is called, so code
 * that edits the vectors after either was asked for must call it.
 */
#include "engine/render/mesh.h"

#include "engine/core/class_tables.h"

namespace engine {
namespace {

// Returns sums, not unit vectors. Each cross product is twice as long as its triangle's area, so
// large triangles weigh more at a shared corner. The constructor normalizes afterwards.
std::vector<Vec3> normalsOf(const std::vector<Vec3>& positions, const std::vector<uint32_t>& triangles) {
  std::vector<Vec3> normals(positions.size());
  for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
    uint32_t a = triangles[i], b = triangles[i + 1], c = triangles[i + 2];
    Vec3 normal = glm::cross(positions[b] - positions[a], positions[c] - positions[a]);
    normals[a] += normal, normals[b] += normal, normals[c] += normal;
  }
  return normals;
}

}  // namespace

Mesh::Mesh(const std::vector<Vec3>& positions, const std::vector<uint32_t>& triangles,
           const std::vector<Vec2>& uv, const std::vector<Vec3>& normals)
    : indices(triangles) {
  // Must run before normalsOf, which uses these numbers as indices unchecked.
  for (uint32_t corner : triangles)
    if (corner >= positions.size()) throw Failure("a triangle names a vertex that is none");
  std::vector<Vec3> made;
  // Normals that do not match the positions in number are dropped as a whole and worked out anew.
  if (normals.size() != positions.size()) made = normalsOf(positions, triangles);
  const std::vector<Vec3>& used = made.empty() ? normals : made;
  for (size_t i = 0; i < positions.size(); ++i)
    vertices.push_back(
        {.position = positions[i], .normal = normalized(used[i]), .uv = i < uv.size() ? uv[i] : Vec2()});
  parts.push_back({.first = 0, .count = uint32_t(indices.size())});
}

void Mesh::measure() const {
  if (measured_) return;
  measured_ = true;
  // Starts at a real vertex, as starting at zero would pull the origin into the bounds. An empty
  // mesh measures as zero.
  low_ = high_ = vertices.empty() ? Vec3() : vertices[0].position;
  for (const gpu::SurfaceVertex& vertex : vertices) {
    low_ = glm::min(low_, vertex.position);
    high_ = glm::max(high_, vertex.position);
  }
}

// After changed() the same geometry is filled again and keeps its id. A new one is made only when
// there is no id yet.
gpu::GeometryId Mesh::geometry() {
  if (uploaded_ && geometry_.get()) return geometry_.get();
  if (!geometry_.get()) geometry_ = gpu::OwnedGeometry(gpu::backend().createGeometry(gpu::Layout::Surface));
  gpu::backend().fillGeometry(geometry_.get(), std::as_bytes(std::span(vertices)), indices, false);
  uploaded_ = true;
  return geometry_.get();
}

Ref<Mesh> combine(const List<MeshPiece>& pieces) {
  auto made = make<Mesh>();
  for (const MeshPiece& piece : pieces) {
    const Mesh& from = *piece.mesh;
    if (piece.part < 0 || size_t(piece.part) >= from.parts.size())
      throw Failure("a mesh has no part " + std::to_string(piece.part));
    const Mesh::Part& part = from.parts[size_t(piece.part)];
    // Runs before the bind poses are added, so their count so far is the offset. If the first
    // piece brought 20, a second part with firstBone 0 gets 20, and its vertices can keep their
    // bone numbers.
    made->parts.push_back(
        {.first = uint32_t(made->indices.size()),
         .count = part.count,
         .firstBone = int(made->bindPoses.size()) + part.firstBone,
         .boneCount = part.boneCount});
    made->bindPoses.insert(made->bindPoses.end(), from.bindPoses.begin(), from.bindPoses.end());

    std::unordered_map<uint32_t, uint32_t> moved;  // only the vertices that the part uses
    for (uint32_t i = 0; i < part.count; ++i) {
      uint32_t corner = from.indices[part.first + i];
      // The size is read before the push, so it is the number the vertex will get. With 10
      // vertices made so far, corners 7, 9, 7 become 10, 11, 10.
      auto [at, fresh] = moved.try_emplace(corner, uint32_t(made->vertices.size()));
      if (fresh) made->vertices.push_back(from.vertices[corner]);
      made->indices.push_back(at->second);
    }
  }
  return made;
}

}  // namespace engine

ENGINE_CLASS(engine::Mesh, (engine::Asset), (name))
