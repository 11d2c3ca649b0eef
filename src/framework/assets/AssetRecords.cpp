#include "framework/assets/AssetRecords.h"

namespace Kiv::Game::Resource {

void AssetRecordBase::Regtain() {
  if (isCached()) return;
  if (refCount_ == 0) OnReget();
  ++refCount_;
}

void AssetRecordBase::Release(List<std::string>& removeingRecord, bool forceClear) {
  if (refCount_ == 0 || (isCached() && !forceClear)) return;
  refCount_ = forceClear ? 0 : refCount_ - 1;
  if (refCount_ == 0) OnClear(removeingRecord);
}

void SingleAssetRecord::OnLoadingComplete(const Ref<Object>& asset) {
  if (asset && !keeps(asset)) assets_.add(asset);
  OnLoadDone();
}

void SingleAssetRecord::OnClear(List<std::string>& removeingRecord) {
  removeingRecord.add(address());
  assets_.clear();
}

void SingleAssetRecord::OnReget() {
  throw Failure("[ResourceManager] Internal This Record supposed to be deleted!");
}

}  // namespace Kiv::Game::Resource
