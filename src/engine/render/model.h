#pragma once
#include "engine/render/gltf.h"
#include "engine/render/renderers.h"
#include "engine/scene/template.h"

namespace engine {

/// A model file with its pictures unpacked: all that can be done beside the main thread.
struct ModelFile {
  ModelData data;
  std::vector<Bitmap> pictures;  // a chequered one for each that is damaged
};
ModelFile readModelFile(
    std::string_view file, const std::function<std::string(const std::string& name)>& open);

/// Meshes, materials and textures of a model file, and the tree of nodes that shows them.
class Model {
 public:
  /// The file must outlive the model.
  Model(const ModelFile& file, std::string name);

  /// The nodes of the file below a root that is named after the model.
  Ref<Template> makeTemplate() const;

  std::vector<Ref<Texture>> textures;
  std::vector<Ref<Material>> materials;
  List<Ref<Mesh>> meshes;  // as nodes use them: one for each pair of mesh and skin

 private:
  void addMesh(const ModelData::Mesh& mesh, const ModelData::Skin* skin);
  NodePlan planOf(int node) const;

  const ModelData& data_;
  std::string name_;
  std::vector<int> meshOf_;  // of each node, or -1
  std::vector<std::vector<int>> children_;
  std::vector<std::vector<int>> partMaterials_;  // of each mesh
};

/// A chequered box, for whoever shows a model that cannot be had.
Ref<Template> missingModel();

/// What the anim module adds to the templates of models: the means to play their clips.
inline void (*addToModels)(Template& made, const ModelData& data) = nullptr;

}  // namespace engine
