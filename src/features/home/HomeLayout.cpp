/*
 * Matches a building to a node of the scene's layout by category and model name, and tells which
 * model to show there. The lookups for places and lights share find(), whose pointer leads into
 * the layout's own list, so they hand out copies.
 */
#include "features/home/HomeLayout.h"

#include "features/home/BuildingRules.h"

namespace Kiv::Game {

constexpr const char* ruins = "Ruins_03_p";

/// Of several places for one shape, the one with the building's number.
const SceneNode* HomeLayout::find(int category, std::string_view model, int position) const {
  const SceneNode* found = nullptr;
  for (const SceneNode& node : layout_->Nodes) {
    if (!node.isBuilding() || !sameText(node.InstanceName, model, Case::Ignore)) continue;
    if (category != 0 && node.Category != category) continue;
    // The first match stands in until one has the wanted number: among 1, 2 and 3, position 2
    // takes the second and position 9 the first.
    if (!found || node.Index == position) found = &node;
  }
  return found;
}

BuildingPlace HomeLayout::FindPlace(const Ref<ConfigBuild>& kind, const DAOBuild& build) const {
  auto first = BuildingRules::LevelRow(kind, 1), now = BuildingRules::LevelRow(kind, build.level);
  if (!first || !now) return {};
  auto* node = find(int(kind->id), first->shape, build.pos);
  if (!node) node = find(int(kind->id), now->shape, build.pos);
  bool isRuin =
      build.level == 0 && (kind->type == BUILD_TYPE::RESOURCE || build.status == BUILD_STATUS::CAN_BUILD);
  return {node ? *node : SceneNode(), isRuin ? ruins : now->shape};
}

SceneNode HomeLayout::FindLight(int category, const std::string& model) const {
  bool isRuin = sameText(model.substr(0, 6), "ruins_", Case::Ignore);
  // Ruins are looked up with category 0, which switches the category test in find() off.
  auto* node = find(isRuin ? 0 : category, model, 0);
  return node ? *node : SceneNode();
}

std::string HomeLayout::CameraName() const {
  std::string name;
  for (const SceneNode& node : layout_->Nodes)
    if (node.NodeType == NodeType::CAMERA) name = node.InstanceName;
  return name;
}

}  // namespace Kiv::Game
