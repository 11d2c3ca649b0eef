// Pages for people to look at, in build/pictures: what a player meets everywhere.
#include "framework/GameNotifyIds.h"
#include "framework/NotifyArgs.h"
#include "framework/NotifyHelper.h"
#include "tests/engine/render/screen.h"
#include "tests/ui/UiTest.h"
#include "ui/common/Ask.h"
#include "ui/common/CommonConfirmDialogController.h"
#include "ui/common/Look.h"
#include "ui/common/PopupMsgController.h"
#include "ui/common/Popups.h"
#include "ui/common/ScreenLockerController.h"

namespace Kiv::UI {
namespace {

using Device = std::pair<const char*, Vec2>;

struct RealRenderer {  // in place before anything is loaded
  engine::test::Screen screen;
};

struct PicturesTest : private RealRenderer, public UiTest, public testing::WithParamInterface<Device> {
  PicturesTest() : UiTest(Renderer::Chosen) {
    setStandardFonts({"/usr/share/fonts/truetype/quicksand/Quicksand-Medium.ttf",
                      "/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf",
                      "/usr/share/fonts/opentype/noto/NotoSansCJK-Regular.ttc"});
    auto camera = Node::create("Camera")->add<Camera>();
    camera->orthographic = true;
    camera->target = make<RenderTexture>(int(GetParam().second.x), int(GetParam().second.y));
    canvas->camera = camera;
    start(Look::LoadTheme(), Keep{owner});
    settle();
    auto place = filling(*manager->sceneLayer, "Background");
    if (auto meadow = load<Sprite>("Background/meadow")) place->add<Image>()->setSprite(meadow);
    settle();
  }
  ~PicturesTest() override {
    setTheme(nullptr);
    setStandardFonts({"/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf"}); }

  template <class T>
  Ref<T> load(const std::string& address) {
    auto loading = catalogue().load<T>(address);
    settle([&] { return loading.done(); });
    return loading.result();
  }
  void take() {
    settle();
    clock.frames(10);
    shots.push_back(canvas->camera->target->read());
  }
  /// All that were taken, side by side.
  void save(const std::string& name) {
    int width = shots[0].width, height = shots[0].height;
    int columns = width > height ? 2 : 4, rows = (int(shots.size()) + columns - 1) / columns;
    columns = std::min(columns, int(shots.size()));
    Bitmap page(width * columns, height * rows);
    for (size_t i = 0; i < shots.size(); ++i)
      for (int y = 0; y < height; ++y)
        memcpy(page.at(int(i) % columns * width, (rows - 1 - int(i) / columns) * height + y), shots[i].at(0, y),
               size_t(width) * 4);
    std::filesystem::create_directories("build/pictures");
    std::ofstream("build/pictures/" + name + " " + GetParam().first + ".png", std::ios::binary)
        << writePng(page);
  }
  void closeAll() {
    while (auto view = manager->FindView([](const MVCViewBase&) { return true; })) {
      manager->CloseView(view);
      settle();
    }
  }

  std::vector<Bitmap> shots;
};
INSTANTIATE_TEST_SUITE_P(Devices, PicturesTest,
                         testing::Values(Device("wide", {1280, 720}), Device("phone", {720, 1280})),
                         [](const auto& info) { return std::string(info.param.first); });

constexpr const char* longText =
    "The storm has taken the bridge to the second island. Your heroes can wait here until the carpenters are "
    "done, or walk around the lake, which takes the whole night and most of their food.";

TEST_P(PicturesTest, Dialogs) {
  add<CommonConfirmDialogController>();
  add<PopupMsgController>();
  auto locker = add<ScreenLockerController>();
  start(locker->Startup(), Keep{locker});
  settle();

  Ask::Confirm("Leave the battle?", {}, {});
  take();
  closeAll();
  auto message = make<ConfirmMessage>();
  message->type = ShowDialogType::CONFIRM;
  message->msg = longText;
  message->tips = "It costs nothing to wait.";
  message->yes = "TEXT_CONFIRM";
  NotifyHelper::Send(GameNotifyIds::SHOW_CONFIRM_DIALOG, message);
  take();
  closeAll();
  Ask::Pay(ShowDialogMoudle::BuildingSpeed, "Finish the tower at once?", Currency::GEM, 1250, {});
  take();
  closeAll();
  NotifyHelper::Send(GameNotifyIds::SHOW_NET_ERROR_QUIT, "The server does not answer.");
  take();
  closeAll();
  Ask::Tell("Your bag is full.");
  take();
  closeAll();
  Ask::Tell(longText);
  take();
  closeAll();
  auto question = make<PopupOkCancelNotifyArg>();
  question->sTips = "Sell three swords for 1,200 gold?";
  messages().Send(GameNotifyIds::SHOW_POPUP_OKCANCEL_MSG, question);
  take();
  closeAll();
  messages().Send(GameNotifyIds::SCENE_LOCK, true);
  clock.advance(1.7);
  take();
  save("dialogs");
}

}  // namespace
}  // namespace Kiv::UI
