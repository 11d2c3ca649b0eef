/*
 * Counts the holds on assets and lists the addresses to forget when the last hold goes. A single
 * asset lists itself; a batch lists all its locations once none of its records is held.
 */
#include "framework/assets/AssetRecords.h"

namespace Kiv::Game::Resource {

void AssetRecordBase::Regtain() {
  // A cached record stays at 1 however often it is taken. Only a forced release brings it to 0,
  // from where it can be taken again.
  if (isCached() && refCount_ > 0) return;
  if (refCount_ == 0) OnReget();
  ++refCount_;
}

void AssetRecordBase::Release(List<std::string>& removeingRecord, bool forceClear) {
  if (refCount_ == 0 || (isCached() && !forceClear)) return;
  refCount_ = forceClear ? 0 : refCount_ - 1;
  if (refCount_ == 0) OnClear(removeingRecord);
}

void AssetRecordBase::OnLoadDone() {
  isLoaded_ = true;
  onComplete(asset());
  onComplete.clear();
}

SingleAssetRecord::SingleAssetRecord(std::string address, CacheLevel level, Operation<Ref<Object>> handle)
    : AssetRecordBase(std::move(address), LoadingMethod::LoadSingleAsset, level), handle_(std::move(handle)) {
  // Until then it keeps itself: who waits is told even when everybody has let go.
  handle_.whenDone({this, [self = Ref(this)] { self->OnLoadingComplete(); }});
}

void SingleAssetRecord::OnReget() {
  // The last release has listed this address for removal, so a count that rises from 0 means the
  // record was still in use.
  throw Failure("[ResourceManager] Internal This Record supposed to be deleted!");
}

Ref<Object> BatchAssetRecord::asset() {
  bool isInRecord = false;
  return data_->GetAsset(address(), isInRecord);
}

void BatchAssetRecord::OnClear(List<std::string>& removeingRecord) {
  // While the batch loads, activeCount is left alone. Later, with three records held, two releases
  // leave 2 and 1, and the third lists everything.
  bool isLast = !data_->IsLoading() && --data_->activeCount == 0;
  if (isLast) removeingRecord.addAll(data_->locations);
}

void BatchAssetRecord::OnReget() {
  if (!data_->IsLoading()) ++data_->activeCount;
}

SceneAssetRecord::SceneAssetRecord(std::string address, LoadingMethod loadMethod, Operation<> handle)
    : AssetRecordBase(std::move(address), loadMethod, CacheLevel::None), handle_(std::move(handle)) {
  handle_.whenDone({this, [self = Ref(this)] { self->OnLoadDone(); }});
}

}  // namespace Kiv::Game::Resource
