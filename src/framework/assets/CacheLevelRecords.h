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

  List<TagEntry> tagEnties;  ///< in the order of their addresses

  Map<std::string, CacheLevel> ToDictionary() const;
  CacheLevel Level(const std::string& address) const;
  /// For whoever writes the table: `None` takes the address out.
  void Level(const std::string& address, CacheLevel level);

 private:
  /// `index` becomes the place where the address stands, or would stand.
  bool GetAddresIndex(const std::string& address, int& index) const;
};

}  // namespace Kiv::Game::Resource
