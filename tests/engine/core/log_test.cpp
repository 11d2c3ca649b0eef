/*
 * Checks that logged text cannot steer the terminal: control characters become question marks,
 * while newlines, tabs and UTF-8 letters pass.
 */
#include "engine/core/log.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Log, NothingInALineCommandsTheTerminal) {
  testing::internal::CaptureStderr();
  // C2 9B is one control character and becomes one mark, yet the byte 9B inside the last letter
  // must stay.
  logWarning(
      "a\x1b[2Jb\rc\x7f\xc2\x9b"
      "2Jd\n\te \xc2\xa9 \xe4\xb8\x9b");
  EXPECT_EQ(testing::internal::GetCapturedStderr(), "warning   a?[2Jb?c??2Jd\n\te \xc2\xa9 \xe4\xb8\x9b\n");
}

}  // namespace
}  // namespace engine
