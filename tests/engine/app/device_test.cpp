/*
 * Checks which addresses a device agrees to open, how the install id is made, kept and replaced,
 * and what sharing does without a share sheet. NullDevice notes opened addresses instead of
 * opening them; new instances over the same saved folder act as later starts of the program.
 */
#include "engine/app/device.h"
#include <gmock/gmock.h>
#include <filesystem>
#include <fstream>
#include "engine/app/sdl_device.h"
#include "engine/app/settings.h"
#include "engine/data/files.h"

namespace engine {
namespace {

TEST(Device, OpensOnlyPages) {
  NullDevice device;
  for (const char* address :
       {"http://example.org", "https://", "file:///etc/passwd", "-e", "https://a.org/x y",
        "https://a.org/\n--new-window", "javascript:alert(1)", "market://"})
    EXPECT_FALSE(device.openAddress(address)) << address;
  EXPECT_TRUE(device.opened.empty());

  EXPECT_TRUE(device.openAddress("https://example.org/a?b=c&d=$(e)"));
  EXPECT_EQ(device.opened, (List<std::string>{"https://example.org/a?b=c&d=$(e)"}));
}

TEST(Device, TellsWhenNothingCanOpenPages) {
  // Copied into a string, because setenv may invalidate what getenv returned. With the path
  // pointing nowhere, no program to open pages can be found.
  std::string path = std::getenv("PATH");
  setenv("PATH", "/nowhere", 1);
  EXPECT_FALSE(SdlDevice(Settings()).openAddress("https://example.org"));
  setenv("PATH", path.c_str(), 1);
}

TEST(Device, InstallIdIsMadeOnceAndKept) {
  auto folder = std::filesystem::path(testing::TempDir()) / ("device" + std::to_string(getpid()));
  setFolders(folder, folder);
  std::string id = NullDevice().installId();
  EXPECT_EQ(id.size(), 32u);
  EXPECT_EQ(NullDevice().installId(), id);

  // Far too long, the right length with wrong characters, and one character short: each is
  // replaced by a new id that then stays.
  for (const std::string& damaged : {std::string(1 << 20, 'a'), std::string(32, '\n'), id.substr(1)}) {
    saved().write("install_id", damaged);
    id = NullDevice().installId();
    EXPECT_EQ(id.size(), 32u);
    EXPECT_NE(id, damaged);
    EXPECT_EQ(NullDevice().installId(), id);
  }

  std::filesystem::remove_all(folder);
  // A plain file where the folder should be makes saving fail. The device keeps its id in memory
  // and can store the same one once the way is free.
  std::ofstream(folder) << "in the folder's place";
  NullDevice full;
  EXPECT_FALSE(full.storeInstallId());
  std::filesystem::remove(folder);
  EXPECT_TRUE(full.storeInstallId());
  EXPECT_EQ(NullDevice().installId(), full.installId());
  EXPECT_NE(full.installId(), id);
  std::filesystem::remove_all(folder);
}

TEST(Device, SharingOnADesktopCopiesAndSaysSo) {
  NullDevice device;
  EXPECT_EQ(device.share("join me"), ShareResult::Copied);
  EXPECT_EQ(device.clipboard(), "join me");
}

}  // namespace
}  // namespace engine
