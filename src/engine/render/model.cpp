/*
 * Turns the bytes of a model file into textures, materials and meshes, and into a template whose
 * plan repeats the file's tree of nodes. Unpacking comes first and builds none of these assets;
 * the Model constructor then makes them from the result, and makeTemplate only refers to what it
 * made. The parts find each other by index, so the lists here must stay in step with those of the
 * file.
 */
#include "engine/render/model.h"

#include <map>

#include "engine/core/log.h"

namespace engine {
namespace {

// The slack of 0.01 keeps rounding at the edge of a picture from counting as repetition.
bool wrapped(const ModelData::Mesh& mesh) {  // whether a picture repeats on it
  for (const gpu::SurfaceVertex& vertex : mesh.vertices)
    if (vertex.uv.x < -0.01f || vertex.uv.y < -0.01f || vertex.uv.x > 1.01f || vertex.uv.y > 1.01f)
      return true;
  return false;
}

Bitmap chequered() {
  Bitmap made(8, 8);
  for (int y = 0; y < 8; ++y)
    for (int x = 0; x < 8; ++x) std::fill_n(made.at(x, y), 4, uint8_t((x + y) % 2 ? 255 : 160));
  // The fill above wrote alpha as well, which would leave the squares of 160 partly transparent.
  for (size_t i = 3; i < made.pixels.size(); i += 4) made.pixels[i] = 255;
  return made;
}

/// A unit wide and high, standing on the ground.
Ref<Mesh> box() {
  std::vector<Vec3> positions;
  std::vector<Vec2> uv;
  std::vector<uint32_t> triangles;
  for (int face = 0; face < 6; ++face) {
    // Faces 0 and 1 lie on x, 2 and 3 on y, 4 and 5 on z, the odd one on the negative side.
    int axis = face / 2, turn = face % 2;
    Vec3 out(0), right(0), up(0);
    out[axis] = turn ? -0.5f : 0.5f;
    // An odd face swaps the two axes. Face 0 has right on y and up on z, face 1 has right on z and
    // up on y. So right cross up points outwards on each face, and one corner order winds them
    // alike.
    right[(axis + 1 + turn) % 3] = up[(axis + 2 - turn) % 3] = 0.5f;
    auto first = uint32_t(positions.size());
    for (Vec2 corner : {Vec2(0, 0), Vec2(1, 0), Vec2(1, 1), Vec2(0, 1)}) {
      uv.push_back(corner);
      // Corners run from 0 to 1 and are spread to -1 and 1. The added half lifts the box so that y
      // goes from 0 to 1.
      positions.push_back(Vec3(0, 0.5f, 0) + out + right * (corner.x * 2 - 1) + up * (corner.y * 2 - 1));
    }
    for (uint32_t corner : {0, 1, 2, 0, 2, 3}) triangles.push_back(first + corner);
  }
  return make<Mesh>(positions, triangles, uv);
}

Ref<Material> materialOf(const ModelData::Material& from, const std::vector<Ref<Texture>>& textures) {
  auto material = make<Material>();
  material->name = from.name;
  material->shader = from.lit ? "lit" : "unlit";
  material->color = from.color;
  material->cutoff = from.cutoff;
  material->transparent = from.transparent;
  material->bothSides = from.bothSides;
  if (from.image >= 0) material->texture = textures[size_t(from.image)];
  return material;
}

}  // namespace

ModelFile readModelFile(std::string_view bytes, const std::function<std::string(const std::string&)>& open) {
  ModelFile file{.data = readModel(bytes, open), .pictures = {}};
  // A picture that fails still takes its place in the list, because materials refer to pictures by
  // number and later ones would otherwise shift.
  for (const std::string& picture : file.data.images)
    if (!guard("model", "picture", [&] { file.pictures.push_back(readPicture(picture)); }))
      file.pictures.push_back(chequered());
  return file;
}

Model::Model(const ModelFile& file, std::string name) : data_(file.data), name_(std::move(name)) {
  const ModelData& data = file.data;
  // One answer for the whole model: a single mesh that leaves the 0 to 1 range makes its textures
  // all repeat.
  bool repeat = std::any_of(data.meshes.begin(), data.meshes.end(), wrapped);
  for (const Bitmap& picture : file.pictures)
    textures.push_back(make<Texture>(picture, TextureOptions{.repeat = repeat, .mipmaps = true}));
  // Has to follow the textures, which materialOf picks by image number.
  for (const ModelData::Material& material : data.materials)
    materials.push_back(materialOf(material, textures));

  children_.resize(data.nodes.size());
  // From mesh and skin to an index in meshes. Bind poses belong to the skin but are stored in the
  // mesh, so one mesh under two skins is made twice, while nodes with the same pair share one.
  std::map<std::pair<int, int>, int> made;
  for (size_t i = 0; i < data.nodes.size(); ++i) {
    const ModelData::Node& node = data.nodes[i];
    if (node.parent >= 0) children_[size_t(node.parent)].push_back(int(i));
    // Pushed before the continue, so that nodes without a mesh have an entry too.
    meshOf_.push_back(-1);
    if (node.mesh < 0) continue;
    // The size is read before addMesh appends, so it is the index of the mesh about to be made.
    auto [at, fresh] = made.try_emplace({node.mesh, node.skin}, meshes.size());
    if (fresh)
      addMesh(data.meshes[size_t(node.mesh)], node.skin < 0 ? nullptr : &data.skins[size_t(node.skin)]);
    meshOf_.back() = at->second;
  }
}

// Adds one entry to partMaterials_ and one to meshes, which keeps the two lists parallel.
void Model::addMesh(const ModelData::Mesh& from, const ModelData::Skin* skin) {
  auto mesh = make<Mesh>();
  mesh->name = from.name;
  mesh->vertices = from.vertices;
  mesh->indices = from.indices;
  if (skin) mesh->bindPoses = skin->bindPoses;
  std::vector<int>& used = partMaterials_.emplace_back();
  for (const ModelData::Part& part : from.parts) {
    // Each part sees the skin's whole bone list from 0. Without a skin the count is 0, and the
    // part is drawn unskinned.
    mesh->parts.push_back({part.first, part.count, 0, int(mesh->bindPoses.size())});
    used.push_back(part.material);
  }
  meshes.add(mesh);
}

// Calls itself for the children, so the result holds the whole branch below the node.
NodePlan Model::planOf(int index) const {
  const ModelData::Node& node = data_.nodes[size_t(index)];
  NodePlan plan;
  plan.name = node.name;
  plan.placement = {node.position, node.rotation, node.scale};
  if (int mesh = meshOf_[size_t(index)]; mesh >= 0) {
    Values used;
    // A part without a material gets an empty value, as renderers match materials to parts by
    // position.
    for (int material : partMaterials_[size_t(mesh)])
      used.push_back(material < 0 ? Value() : Value(materials[size_t(material)]));
    NodePlan::ComponentPlan renderer{"engine.MeshRenderer", {{"mesh", meshes[mesh]}, {"materials", used}}};
    if (node.skin >= 0) {
      Values bones;
      // Bones are given as paths within the file's tree. Their order must stay that of the skin,
      // since a bone and its bind pose are matched by index.
      for (int bone : data_.skins[size_t(node.skin)].bones) bones.push_back(data_.pathOf(bone));
      renderer.cls = "engine.SkinnedMeshRenderer";
      renderer.members.emplace_back("bones", bones);
    }
    plan.components.push_back(std::move(renderer));
  }
  for (int child : children_[size_t(index)]) plan.children.push_back(planOf(child));
  return plan;
}

Ref<Template> Model::makeTemplate() const {
  auto made = make<Template>();
  made->plan.name = name_;
  // A file may have several nodes without a parent; each becomes a child of the root.
  for (size_t i = 0; i < data_.nodes.size(); ++i)
    if (data_.nodes[i].parent < 0) made->plan.children.push_back(planOf(int(i)));
  for (const Ref<Mesh>& mesh : meshes) made->parts.add(mesh);
  for (const Ref<Material>& material : materials) made->parts.add(material);
  // Runs last, so that the hook finds the plan and the parts complete.
  if (addToModels) addToModels(*made, data_);
  return made;
}

Ref<Template> missingModel() {
  auto material = make<Material>();
  material->texture = make<Texture>(chequered(), TextureOptions{.smooth = false});
  Ref<Mesh> mesh = box();
  auto made = make<Template>();
  made->plan.name = "Missing model";
  made->plan.components.push_back({"engine.MeshRenderer", {{"mesh", mesh}, {"materials", Values{material}}}});
  return made;
}

}  // namespace engine
