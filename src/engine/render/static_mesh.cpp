/*
 * Merges parts of static meshes into one mesh whose vertices already stand in the world. `collect`
 * walks the nodes, gives each fitting renderer a `Share` and notes its parts as pieces; `share`
 * then sorts the pieces by look and copies their triangles over. Collecting must be finished
 * before sharing, so that pieces of one look from different nodes end up in adjoining ranges of
 * indices.
 */
#include "engine/render/renderers.h"

namespace engine {

/// Collects the parts of renderers, those that look alike side by side, and moves them into one mesh.
class StaticMesh {
 public:
  void collect(const Node& node, bool isStatic) {
    // Passed down by value: a marked node makes its whole subtree static, but not its siblings.
    isStatic |= node.isStatic;
    if (isStatic)
      for (const Ref<Component>& component : node.components())
        if (auto* renderer = dynamic_cast<MeshRenderer*>(component.get()); renderer && fits(*renderer))
          add(*renderer);
    for (const Ref<Node>& child : node.children()) collect(*child, isStatic);
  }

  void share() {
    std::ranges::stable_sort(pieces_, {}, &Piece::look);
    for (const Piece& piece : pieces_) move(piece);
  }

 private:
  struct Piece {
    MeshRenderer* renderer;
    size_t part;
    std::tuple<int, const Texture*, const Material*> look;
  };

  static bool fits(const MeshRenderer& renderer) {
    // A mesh with bind poses is left out, as is a renderer without a mesh, which `add` would
    // dereference.
    return renderer.mesh && renderer.mesh->bindPoses.empty() && renderer.isSolid();
  }

  void add(MeshRenderer& renderer) {
    const Mesh& mesh = *renderer.mesh;
    // The copied `parts` still point into the renderer's own mesh; `move` turns them to the shared
    // one.
    renderer.share_ = std::make_unique<MeshRenderer::Share>(MeshRenderer::Share{
        .whole = whole_,
        .parts = mesh.parts,
        .mesh = renderer.mesh,
        .place = renderer.node().matrix(),
        .lightmapOffset = renderer.lightmapOffset});
    for (size_t part = 0; part < mesh.parts.size(); ++part) {
      const Material* material = renderer.materialOf(part);
      const Texture* texture = material ? material->texture.raw() : nullptr;
      pieces_.push_back({&renderer, part, {renderer.lightmapIndex, texture, material}});
    }
  }

  void move(const Piece& piece) {
    const Mesh& from = *piece.renderer->mesh;
    MeshRenderer::Share& share = *piece.renderer->share_;
    Mesh::Part& part = share.parts[piece.part];
    // Keeps normals upright on unevenly scaled surfaces: with a scale of (2, 1, 1), the normal (1,
    // 1, 0) becomes (0.5, 1, 0) before it is normalized.
    glm::mat3 turn = glm::transpose(glm::inverse(glm::mat3(share.place)));
    Vec2 lightScale(share.lightmapOffset), lightOffset(share.lightmapOffset.z, share.lightmapOffset.w);

    constexpr uint32_t notYet = ~0u;
    // Maps the corners of the old mesh to the new one, so that shared corners are copied once per
    // piece: 0, 1, 2, 2, 1, 3 adds six indices but four vertices.
    std::vector<uint32_t> moved(from.vertices.size(), notYet);
    uint32_t first = uint32_t(whole_->indices.size());
    for (uint32_t i = 0; i < part.count; ++i) {
      uint32_t corner = from.indices[part.first + i];
      bool isFresh = moved[corner] == notYet;
      if (isFresh) moved[corner] = uint32_t(whole_->vertices.size());
      whole_->indices.push_back(moved[corner]);
      if (!isFresh) continue;
      gpu::SurfaceVertex vertex = from.vertices[corner];
      vertex.position = Vec3(share.place * Vec4(vertex.position, 1));
      vertex.normal = normalized(turn * vertex.normal);
      vertex.lightUv = vertex.lightUv * lightScale + lightOffset;
      whole_->vertices.push_back(vertex);
    }
    // Only after the loop, which still reads the old start.
    part.first = first;
  }

  Ref<Mesh> whole_ = make<Mesh>();
  std::vector<Piece> pieces_;
};

void combineStatic(const Node& root) {
  StaticMesh mesh;
  mesh.collect(root, false);
  mesh.share();
}

}  // namespace engine
