#include "framework/assets/AsyncHandles.h"

namespace Kiv::Game::Resource {

bool AsyncCacheHandle::IsLoadingDone() const {
  for (const auto& [address, load] : loads_)
    if (!load->IsDone()) return false;
  return true;
}

float AsyncCacheHandle::PercentComplete() const {
  if (loads_.empty()) return 1;
  float sum = 0;
  for (const auto& [address, load] : loads_) sum += load->PercentComplete();
  return sum / float(loads_.size());
}

}  // namespace Kiv::Game::Resource
