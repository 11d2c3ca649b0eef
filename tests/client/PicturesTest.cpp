// Pages for people to look at, in build/pictures: what a player sees between the start and the home scene.
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "startup/login/AnnouncementController.h"
#include "startup/login/LoginController.h"
#include "startup/login/SlashDialogController.h"
#include "startup/login/SlashPanel.h"
#include "startup/scenes/CommLoadingController.h"
#include "tests/support/client/DrawnClientTest.h"

namespace Kiv {
namespace {

// Walks one launch from a failing config request through news, login, update, question and loading
// to the home scene, and pictures the stops. The steps form a chain in which one leaves the screen
// as the next needs it, so none can be moved or dropped alone. The update panel and the question
// are raised by hand on top of the login, and the loading bar is set by hand too.
struct PicturesTest : BothScreensTest {};
ON_BOTH_SCREENS(PicturesTest);

TEST_P(PicturesTest, TheWayHome) {
  // Announced before launch(), because the status 500 set below is meant to bring this complaint.
  expectComplaint("Load Config Failure");
  breakAt("config", {.status = 500});
  launch();
  ASSERT_TRUE(until([] { return bool(findNode("Dialog")); }));
  picture("launch fails");
  // Mended before the tap, because the way on from the dialog needs a config that loads.
  mend();
  tap(findNode("BtnSure")->component<Button>());

  auto news = waitFor<AnnouncementPanel>();
  ASSERT_TRUE(news);
  picture("launch, news");
  tap(news->BtnClose);
  picture("launch, login");
  mvc()->Find<MVCViewManager>()->ShowView<UpdatePanel>();
  auto update = waitFor<UpdatePanel>();
  view<LoginPanel>()->SetWatting(true);
  update->tips(ToLang("TEXT_DOWNLOADING"));
  update->progress(0.4f);
  update->progress(0.2f);
  EXPECT_EQ(update->TextProgress->text(), "40.0%") << "it never goes back";
  picture("launch, update");
  update->viewManager()->CloseView(update);
  view<LoginPanel>()->SetWatting(false);

  auto question = make<SlashDialogMsg>();
  question->desc = "TEXT_DOWNLOAD_FAIL";
  question->ok = "TEXT_TRYAGAIN";
  question->cancel = "TEXT_CANCEL";
  Notify::NotifyHelper::Send(Notify::GameNotifyIds::SHOW_SLASH_DIALOG, question);
  auto dialog = waitFor<SlashDialog>();
  picture("launch, question");
  tap(dialog->BtnNo);

  tap(view<LoginPanel>()->BtnGuestLogin);
  ASSERT_TRUE(until([this] { return bool(view<CommLoading>()); }));
  app->frame();
  view<CommLoading>()->ShowProgress(0.6f);
  // The two screens save under different names, so neither run overwrites the other's picture.
  savePicture(isTall ? "launch, loading tall" : "launch, loading", screenshot());
  ASSERT_TRUE(reaches<HomeScene>());
  picture("launch, arrival");
  EXPECT_FALSE(view<CommLoading>());
}

}  // namespace
}  // namespace Kiv
