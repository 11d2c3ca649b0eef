#pragma once
#include "config/Buildings.h"
#include "framework/scenes/SceneInfo.h"
#include "net/records/Buildings.h"

namespace Kiv::Game {

using LumoSDK::Mvc::NodeType;
using LumoSDK::Mvc::SceneInfo;
using LumoSDK::Mvc::SceneNode;

/// Where a building stands, and what it looks like there.
struct BuildingPlace {
  SceneNode node;  ///< without an address: the layout has no place for it
  std::string model;
};

/// The places of the home base, as the scene's layout lists them: a node for each shape that a building can
/// have, named after its model. A building stays where its first shape stands.
class HomeLayout : public Object {
 public:
  explicit HomeLayout(Ref<SceneInfo> layout) : layout_(std::move(layout)) {}

  BuildingPlace FindPlace(const Ref<ConfigBuild>& kind, const DAOBuild& build) const;
  /// Whose lightmaps a model has.
  SceneNode FindLight(int category, const std::string& model) const;
  std::string CameraName() const;

 private:
  const SceneNode* find(int category, std::string_view model, int position) const;

  Ref<SceneInfo> layout_;
};

}  // namespace Kiv::Game
