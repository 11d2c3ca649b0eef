#pragma once
#include "engine/scene.h"
#include "framework/Prelude.h"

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
