/*
 * Keeps references to let-go assets within a budget of bytes: what only this list still holds
 * counts against it, and the longest unused goes first when the budget is exceeded.
 */
#include "engine/assets/spares.h"

#include <algorithm>

#include "engine/loop/clock.h"

namespace engine {

constexpr int64_t usualSize = 64 << 10;  // for those whose size the catalogue leaves out

void SpareAssets::setRoom(int64_t bytes) {
  room_ = bytes;
  fit(0);
}

void SpareAssets::add(Ref<Object> asset, int64_t size) {
  if (room_ <= 0) return;
  if (size <= 0) size = usualSize;
  fit(size);
  assets_.push_back({std::move(asset), size, clock().frame});
}

void SpareAssets::fit(int64_t coming) {
  int64_t unused = coming;
  // Assets that somebody still uses cost nothing here; this frame becomes their last use, so they
  // sort behind the idle ones.
  for (Asset& each : assets_)
    if (each.object.isLast())
      unused += each.size;
    else
      each.lastUse = clock().frame;
  if (unused <= room_) return;
  std::ranges::stable_sort(assets_, {}, &Asset::lastUse);
  std::erase_if(assets_, [&](const Asset& each) {
    if (unused <= room_ || !each.object.isLast()) return false;
    unused -= each.size;
    return true;
  });
}

}  // namespace engine
