/*
 * Keeps the addresses sorted by compareNames, so that reading and changing a level both find the
 * place by binary search. Level None is not written, as a missing entry means the same.
 */
#include "framework/assets/CacheLevelRecords.h"

#include "engine/core/class_tables.h"

ENGINE_ENUM(Kiv::Game::CacheLevel, (None, SceneLevel, GameLevel))
ENGINE_CLASS(Kiv::Game::Resource::TagEntry, (), (address, tag))
ENGINE_CLASS(Kiv::Game::Resource::CacheLevelRecords, (engine::Object), (tagEnties))

namespace Kiv::Game::Resource {

Map<std::string, CacheLevel> CacheLevelRecords::ToDictionary() const {
  Map<std::string, CacheLevel> levels;
  for (const TagEntry& entry : tagEnties) levels.set(entry.address, entry.tag);
  return levels;
}

CacheLevel CacheLevelRecords::Level(const std::string& address) const {
  int index = 0;
  return GetAddresIndex(address, index) ? tagEnties[index].tag : CacheLevel::None;
}

void CacheLevelRecords::Level(const std::string& address, CacheLevel level) {
  int index = 0;
  // Removing the old entry leaves index at the right place for the new one.
  if (GetAddresIndex(address, index)) tagEnties.removeAt(index);
  if (level != CacheLevel::None) tagEnties.insert(index, {address, level});
}

bool CacheLevelRecords::GetAddresIndex(const std::string& address, int& index) const {
  index = 0;
  // Narrows to the first entry not below the address. For d among a, c, e the range goes from 0..3
  // to 2..3 to 2..2: index 2, where d would stand.
  for (int end = tagEnties.size(); index < end;) {
    int middle = (index + end) / 2;
    if (compareNames(tagEnties[middle].address, address) < 0)
      index = middle + 1;
    else
      end = middle;
  }
  // Past the last entry, index equals the size, so it is checked before the entry is read.
  return tagEnties.hasIndex(index) && tagEnties[index].address == address;
}

}  // namespace Kiv::Game::Resource
