/*
 * Counts per thread how often the global `new` is called.
 */
#include "tests/support/engine/allocations.h"

#include <cstdlib>
#include <new>

static thread_local long taken = 0;

long engine::test::allocations() { return taken; }

#if !__has_feature(address_sanitizer) && !__has_feature(thread_sanitizer)
void* operator new(size_t size) {
  ++taken;
  // malloc(0) may return null, which would pass for a lack of memory.
  if (void* memory = std::malloc(size ? size : 1)) return memory;
  throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }
#endif
