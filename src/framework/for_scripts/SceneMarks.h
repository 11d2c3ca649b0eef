#pragma once
#include "engine/scene.h"
#include "framework/for_scripts/UtilityTools.h"

// What tools that export scenes leave in them. Content may carry it and scripts may read it; the client does
// not.

enum class EXPORT_BUILD_TYPE {
  NONE,
  CASTLE,
  GUILD,
  COMBINE,
  IRON,
  STONE,
  WOOD,
  GOLDMINE,
  ROTISSERIE,
  JEWEL,
  ALTAR,
  BLACKMARKET,
  QUEST,
  ARENA,
  RUINS,
  ACHIEVEMENT,
  FRIEND,
  BAG,
  MAIL,
  BLACKSMITH,
  ASTROLOGY
};

/// Marks a thing of the home scene as a building.
class SceneIndexer : public engine::Component {
 public:
  EXPORT_BUILD_TYPE type{};
  int index = -1;
  bool open = false;
  int level = 0;
};

namespace LumoSDK::Kits {

class SceneLoader : public Object {};

}  // namespace LumoSDK::Kits

// The layouts of older tools.
namespace LumoSDK::Domain {

struct SceneNode {
  Vector position, rotation, scale;
  std::string instanceName;
  std::string templateName;
  std::string bundle;
};

struct SceneInfo {
  std::string sceneName;
  List<SceneNode> nodes;
  bool split = false;
  int width = 0, height = 0, rows = 0, columns = 0;  // of the grid that senses taps
  Vector spawnPoint;
  std::string modelName;
  List<std::string> bundles;
};

}  // namespace LumoSDK::Domain
