#include <gtest/gtest.h>

#include <source_location>

// Failures and log lines name their place in the source; that must not depend on where the clone lies.
TEST(Build, PlacesAreRelativeToTheRepository) {
  EXPECT_STREQ(std::source_location::current().file_name(), "tests/engine/build_test.cpp");
}
