#pragma once
#include <deque>

#include "framework/Prelude.h"

namespace Kiv::Game {

/// How a pool's owner makes, readies and ends its things.
template <class Key, class Asset>
class IAssetFactory {
 public:
  virtual ~IAssetFactory() = default;
  virtual Asset OnCreate(const Key& key) = 0;  ///< none when it cannot be made
  virtual void OnDestroy(const Key& key, const Asset& asset) = 0;
  virtual void OnBorrow(const Key& key, const Asset& asset) = 0;  ///< not called for a new one
  virtual void OnReturn(const Key& key, const Asset& asset) = 0;
};

/// How a pool finds the number of things to keep ready from a given count and what it has.
enum class CacheMethod { KeepCount = 1, AddCount, MinCount, MaxCount, KeepOne, AddOne, MinOne, MaxOne };

/// Lends things by key and keeps the returned ones for the next time. `Asset` is a reference.
template <class Key, class Asset>
class AssetPool {
 public:
  /// The things of one key.
  class AssetPoolEntry {
   public:
    int capacity() const { return capacity_; }
    /// The most things that `setCacheCount` keeps ready.
    void setCapacity(int capacity) {
      capacity_ = std::max(capacity, 0);
      if (cacheCount() > capacity_) setCacheCount(capacity_);
    }
    int cacheCount() const { return int(idle_.size()); }
    void setCacheCount(int count) {
      count = std::clamp(count, 0, capacity_);
      while (cacheCount() > count) pool_->factory_->OnDestroy(key_, takeIdle());
      while (cacheCount() < count) {
        Asset made = pool_->factory_->OnCreate(key_);
        if (!made) return;
        pool_->factory_->OnReturn(key_, made);
        idle_.push_back(made);
      }
    }

    Asset Borrow() {
      bool isNew = idle_.empty();
      Asset asset = isNew ? pool_->factory_->OnCreate(key_) : takeIdle();
      if (!asset) return {};
      lent_.add(asset);
      if (!isNew) pool_->factory_->OnBorrow(key_, asset);
      return asset;
    }
    /// False for a thing that was not lent here.
    bool Return(const Asset& asset, bool destroy) {
      if (!asset || !lent_.remove(asset)) return false;
      if (destroy) {
        pool_->factory_->OnDestroy(key_, asset);
      } else {
        pool_->factory_->OnReturn(key_, asset);
        idle_.push_back(asset);
      }
      return true;
    }
    void Clear(bool destroyBorrow) {
      while (!idle_.empty()) pool_->factory_->OnDestroy(key_, takeIdle());
      if (!destroyBorrow) return;
      for (const Asset& asset : std::exchange(lent_, {})) pool_->factory_->OnDestroy(key_, asset);
    }

    // For scripts
    int borrowCount() const { return lent_.size(); }

   private:
    friend class AssetPool;
    Asset takeIdle() {
      Asset oldest = idle_.front();
      idle_.pop_front();
      return oldest;
    }

    AssetPool* pool_ = nullptr;
    Key key_{};
    std::deque<Asset> idle_;
    List<Asset> lent_;
    int capacity_ = INT32_MAX;
  };

  explicit AssetPool(IAssetFactory<Key, Asset>& factory) : factory_(&factory) {}
  AssetPool(const AssetPool&) = delete;

  /// None until something of this key was borrowed or made ready.
  AssetPoolEntry* operator[](const Key& key) {
    auto found = entries_.find(key);
    return found == entries_.end() ? nullptr : &found->second;
  }
  Asset Borrow(const Key& key) { return entry(key).Borrow(); }
  void Return(const Key& key, const Asset& asset, bool destroy = false) {
    if (AssetPoolEntry* known = (*this)[key]) known->Return(asset, destroy);
  }
  /// For things whose key is forgotten.
  void Return(const Asset& asset, bool destroy = false) {
    for (auto& [key, known] : entries_)
      if (known.Return(asset, destroy)) return;
  }

  void Clear(const Key& key, bool destroyBorrow) {
    if (AssetPoolEntry* known = (*this)[key]) known->Clear(destroyBorrow);
  }
  void ClearAll(bool destroyBorrow) {
    for (auto& [key, known] : entries_) known.Clear(destroyBorrow);
  }
  void Remove(const Key& key, bool destroyBorrow) {
    Clear(key, destroyBorrow);
    entries_.erase(key);
  }
  void RemoveAll(bool destroyBorrow) {
    ClearAll(destroyBorrow);
    entries_.clear();
  }

  void AddCache(const Key& key, int count, CacheMethod method) {
    AssetPoolEntry& known = entry(key);
    known.setCacheCount(target(method, std::max(count, 0), known.cacheCount()));
  }
  /// Each key counts as often as it is listed.
  void AddCache(const List<Key>& keys, CacheMethod method) {
    Map<Key, int> counts;
    for (const Key& key : keys) ++counts.ensure(key);
    for (const auto& [key, count] : counts) AddCache(key, count, method);
  }

 private:
  static int target(CacheMethod method, int count, int now) {
    switch (method) {
      case CacheMethod::AddCount:
        return now + count;
      case CacheMethod::MinCount:
        return std::max(now, count);
      case CacheMethod::MaxCount:
        return std::max(std::min(now, count), 1);
      case CacheMethod::KeepOne:
        return 1;
      case CacheMethod::AddOne:
        return now + 1;
      case CacheMethod::MinOne:
        return std::max(now, 1);
      case CacheMethod::MaxOne:
        return std::min(now, 1);
      default:
        return count;
    }
  }
  AssetPoolEntry& entry(const Key& key) {
    AssetPoolEntry& known = entries_[key];
    known.pool_ = this;
    known.key_ = key;
    return known;
  }

  IAssetFactory<Key, Asset>* factory_;
  std::map<Key, AssetPoolEntry> entries_;
};

}  // namespace Kiv::Game
