#pragma once

namespace engine::test {

/// These sanitizers bring their own `new`, which does not count.
constexpr bool countsAllocations = !__has_feature(address_sanitizer) && !__has_feature(thread_sanitizer);

/// How often this thread has taken memory so far.
long allocations();

}  // namespace engine::test
