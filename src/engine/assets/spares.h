#pragma once
#include <vector>

#include "engine/core/object.h"

namespace engine {

/// Keeps what nobody uses any more in memory for a while, as far as there is room for it; what was in use
/// last stays longest.
class SpareAssets {
 public:
  /// In bytes of their files. There is none at first.
  void setRoom(int64_t bytes);
  void add(Ref<Object> asset, int64_t size);
  /// Gives all of it back: when memory is wanted, at a logout, for other content.
  void drop() { assets_.clear(); }

 private:
  struct Asset {
    Ref<Object> object;
    int64_t size;
    int64_t lastUse;  // a frame
  };

  void fit(int64_t coming);

  std::vector<Asset> assets_;
  int64_t room_ = 0;
};

}  // namespace engine
