// Pages for people to look at, in build/pictures: what a player sees between the start and the home scene.
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "startup/login/AnnouncementController.h"
#include "startup/login/LoginController.h"
#include "startup/login/SlashDialogController.h"
#include "startup/scenes/CommLoadingController.h"
#include "tests/support/client/ClientTest.h"
#include "tests/support/engine/screen.h"

namespace Kiv {
namespace {

using Device = std::pair<const char*, glm::ivec2>;

struct PicturesTest : ClientTest, testing::WithParamInterface<Device> {
  std::optional<engine::test::Screen> screen;
  std::vector<Bitmap> shots;

  ~PicturesTest() override {
    quit();
    screen.reset();
    setStandardFonts({"/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf"});
  }
  void prepareScreen() override {
    screen.emplace(GetParam().second.x, GetParam().second.y);
    stage(Stage::Draw).clear();  // frames between the pictures need not be drawn
    setStandardFonts(
        {"/usr/share/fonts/truetype/quicksand/Quicksand-Medium.ttf",
         "/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf"});
  }
  void take(int frames = 20) {
    app->frame(frames);
    shots.push_back(screenshot());
  }
  /// All that were taken, side by side.
  void save(const std::string& name) {
    int width = shots[0].width, height = shots[0].height;
    int columns = width > height ? 2 : 4, rows = (int(shots.size()) + columns - 1) / columns;
    Bitmap page(width * columns, height * rows);
    for (size_t i = 0; i < shots.size(); ++i)
      for (int y = 0; y < height; ++y)
        memcpy(page.at(int(i) % columns * width, (rows - 1 - int(i) / columns) * height + y),
               shots[i].at(0, y), size_t(width) * 4);
    std::filesystem::create_directories("build/pictures");
    std::ofstream("build/pictures/" + name + " " + GetParam().first + ".png", std::ios::binary)
        << writePng(page);
  }
};
INSTANTIATE_TEST_SUITE_P(
    Devices, PicturesTest, testing::Values(Device("wide", {1280, 720}), Device("phone", {720, 1280})),
    [](const auto& info) { return std::string(info.param.first); });

TEST_P(PicturesTest, TheWayHome) {
  breakAt("config", {.status = 500});
  launch();
  ASSERT_TRUE(until([] { return bool(findNode("Dialog")); }));
  take();
  mend();
  findNode("BtnSure")->component<Button>()->clicked({});

  auto news = waitFor<AnnouncementPanel>();
  ASSERT_TRUE(news);
  take();
  news->BtnClose->clicked({});
  take();
  auto question = make<SlashDialogMsg>();
  question->desc = "TEXT_DOWNLOAD_FAIL";
  question->ok = "TEXT_TRYAGAIN";
  question->cancel = "TEXT_CANCEL";
  Notify::NotifyHelper::Send(Notify::GameNotifyIds::SHOW_SLASH_DIALOG, question);
  auto dialog = waitFor<SlashDialog>();
  take();
  dialog->BtnNo->clicked({});

  view<LoginPanel>()->BtnGuestLogin->clicked({});
  ASSERT_TRUE(until([this] { return bool(view<CommLoading>()); }));
  view<CommLoading>()->ShowProgress(0.6f);
  shots.push_back(screenshot());
  ASSERT_TRUE(reaches<HomeScene>());
  take();
  EXPECT_FALSE(view<CommLoading>());
  save("the way home");
}

}  // namespace
}  // namespace Kiv
