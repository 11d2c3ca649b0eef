#pragma once

namespace engine::test {

/// The address sanitizer brings its own `new`, which does not count.
constexpr bool countsAllocations = !__has_feature(address_sanitizer);

/// How often this thread has taken memory so far.
long allocations();

}  // namespace engine::test
