/*
 * Works out the state of a whole cache from weak references; a record that is gone counts as
 * loaded.
 */
#include "framework/assets/AsyncHandles.h"

namespace Kiv::Game::Resource {

namespace {

bool isLoading(const Weak<AssetRecordBase>& record) { return record && !record->isLoaded(); }

float progressOf(const Weak<AssetRecordBase>& record) {
  return isLoading(record) ? record->loadingProgress() : 1;
}

}  // namespace

bool AsyncCacheHandle::IsLoadingDone() const {
  return !isLoading(batchRecord_) && !loadingRecords_.any(isLoading);
}

float AsyncCacheHandle::PercentComplete() const {
  // One record speaks for the whole batch and weighs as much: 3 assets at 0.5 and one finished
  // record give (1.5 + 1) / 4 = 0.625.
  float sum = progressOf(batchRecord_) * float(batchCount_);
  for (const auto& record : loadingRecords_) sum += progressOf(record);
  return sum / float(batchCount_ + loadingRecords_.size());
}

}  // namespace Kiv::Game::Resource
