#pragma once
#include "framework/Prelude.h"

namespace Kiv::Game {

/// How long an asset stays loaded whoever holds it: not at all, until the scene changes, or for good.
enum class CacheLevel : int { None = 0, SceneLevel = 1, GameLevel = 2 };

}  // namespace Kiv::Game

namespace Kiv::Game::Resource {

struct TagEntry {
  std::string address;
  CacheLevel tag{};
};

/// The table that puts addresses on a cache level; all others have none.
class CacheLevelRecords : public Object {
 public:
  static constexpr const char* ADDRESS = "Export/ResourceManager/CacheLevelRecords";

  List<TagEntry> tagEnties;

  Map<std::string, CacheLevel> ToDictionary() const;
};

}  // namespace Kiv::Game::Resource
