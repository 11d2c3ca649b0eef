/*
 * Holds the parts of the containers that need no template: the throwing of their failures, the
 * merge sort behind `List::sort`, and the building and filling of the slots of `HashIndex`.
 */
#include "engine/core/containers.h"
#include <bit>

namespace engine {

void failIndex(const Index& index, size_t size) {
  throw Failure("bad index " + std::to_string(index.value) + " of " + std::to_string(size), index.at);
}

void failLength(std::string_view cls) {
  throw Failure("a container changed its length under a loop over it", cls, __builtin_return_address(0));
}

void failKey(std::string_view key, std::string_view cls) {
  throw Failure("absent key " + std::string(key), cls, __builtin_return_address(0));
}

std::vector<uint32_t> sortedOrder(size_t count, const std::function<bool(uint32_t, uint32_t)>& less) {
  std::vector<uint32_t> order(count), merged(count);
  for (size_t i = 0; i < count; ++i) order[i] = uint32_t(i);
  for (size_t width = 1; width < count; width *= 2) {
    for (size_t from = 0; from < count; from += 2 * width) {
      size_t left = from, middle = std::min(from + width, count), right = middle;
      size_t end = std::min(from + 2 * width, count);
      for (size_t to = from; to < end; ++to) {
        // On a tie the left run goes first, which keeps the sort stable. Even a contradictory
        // `less` yields each position once, since both runs are bounded.
        bool takeRight = left == middle || (right < end && less(order[right], order[left]));
        merged[to] = order[takeRight ? right++ : left++];
      }
    }
    order.swap(merged);
  }
  return order;
}

void HashIndex::rebuild(size_t count, const std::function<size_t(size_t)>& hashAt) {
  // At least twice as many slots as entries, and a power of two for `mask`: 9 entries get 32.
  slots_.assign(std::bit_ceil(count * 2), {});
  for (size_t i = 0; i < count; ++i) put(hashAt(i), i);
}

// Needs a free slot, or the probing would not end.
void HashIndex::put(size_t hash, size_t position) {
  size_t slot = hash & mask();
  while (slots_[slot].position) slot = (slot + 1) & mask();
  slots_[slot] = {uint32_t(hash), uint32_t(position + 1)};
}

}  // namespace engine
