/*
 * Writes project files into a temporary folder and checks what readSettings makes of them: folders
 * resolved against the file's own place, defaults for what is left out, and refusals that name the
 * fault. The helper project writes a file and returns its path, and refusal turns the Failure into
 * text to search.
 */
#include "engine/app/settings.h"
#include <gmock/gmock.h>
#include <filesystem>
#include <fstream>

namespace engine {
namespace {

using testing::HasSubstr;

class SettingsTest : public testing::Test {
 protected:
  ~SettingsTest() override { std::filesystem::remove_all(folder_); }

  std::string project(const std::string& text) {
    std::filesystem::create_directories(folder_);
    std::ofstream(folder_ / "project.json") << text;
    return folder_ / "project.json";
  }
  // Gives "none" if the file is accepted, which contains none of the expected words and so fails
  // the test.
  std::string refusal(const std::string& text) {
    try {
      readSettings(project(text));
    } catch (const Failure& failure) {
      return failure.what();
    }
    return "none";
  }

  std::filesystem::path folder_ =
      std::filesystem::path(testing::TempDir()) / ("settings" + std::to_string(getpid()));
};

TEST_F(SettingsTest, FoldersCountFromTheProjectFile) {
  Settings settings = readSettings(project(R"({
    "packageId": "org.sample.client", "window": {"width": 800}, "layers": {"UI": 5},
    "packaged": "demo/content", "saved": "../saved"})"));
  EXPECT_EQ(settings.packaged, folder_ / "demo/content");
  // "../saved" is resolved to the folder beside the project's, without ".." left in the path.
  EXPECT_EQ(settings.saved, folder_.parent_path() / "saved");
  EXPECT_EQ(settings.window.width, 800);
  // The file gives the window a width only, so the height keeps its default.
  EXPECT_EQ(settings.window.height, 750);
  EXPECT_EQ(settings.layers["UI"], 5);
  EXPECT_FALSE(settings.plainConnections);
}

TEST_F(SettingsTest, SaysWhatIsWrongWithTheFile) {
  EXPECT_THAT(refusal("{ nonsense"), HasSubstr("project.json"));
  EXPECT_THAT(refusal(R"({"frameRate": 0})"), HasSubstr("frame rate"));
  EXPECT_THAT(refusal(R"({"layers": {"UI": 32}})"), HasSubstr("layer UI"));
  // The calls above have made the folder, so only the file itself is missing here.
  EXPECT_THROW(readSettings(folder_ / "absent.json"), Failure);
}

}  // namespace
}  // namespace engine
