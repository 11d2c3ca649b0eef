#include "core/GameContext.h"
#include "engine/app.h"
#include "engine/script/known.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyArgs.h"
#include "framework/messages/NotifyHelper.h"
#include "framework/messages/NotifyIds.h"
#include "tests/support/ui/UiTest.h"
#include "ui/dialogs/Ask.h"
#include "ui/dialogs/CommonConfirmDialog.h"
#include "ui/dialogs/CommonConfirmDialogController.h"
#include "ui/dialogs/IExitRule.h"
#include "ui/dialogs/PopupMsgController.h"
#include "ui/dialogs/Popups.h"

namespace Kiv::UI {
namespace {

struct FarEnough : MVCModel, IExitRule {
  bool OffersExit() override { return true; }
};

struct DialogsTest : UiTest {
  DialogsTest() {
    add<CommonConfirmDialogController>();
    add<PopupMsgController>();
  }

  Action<> note(const char* what) {
    return {owner, [this, what] { heard += what; }};
  }
  template <class Content>
  Ref<Content> content() {
    settle();
    return open<Content>();
  }
  std::string heard;
};

TEST_F(DialogsTest, AQuestionClosesAndActsOnce) {
  Ask::Confirm("TEXT_SURE", note("yes "), note("no "));
  auto text = content<CommonDialogContentTextBasic>();
  ASSERT_TRUE(text);
  EXPECT_EQ(text->LabelYes->text(), "Yes");
  EXPECT_EQ(text->LabelCancel->text(), "Cancel");

  Vec2 ok = middle(text->ButtonOk->node());
  auto answer = text->OnYes;
  tap(ok);
  tap(ok);
  answer({});  // a script or a late message
  settle();
  EXPECT_EQ(heard, "yes ");
  EXPECT_FALSE(open<CommonConfirmDialog>());
  EXPECT_FALSE(open<CommonDialogContentTextBasic>());

  Ask::Confirm("TEXT_SURE", note("yes "), note("no "));
  tap(content<CommonDialogContentTextBasic>()->ButtonCancel);
  settle();
  EXPECT_EQ(heard, "yes no ");
}

TEST_F(DialogsTest, QuestionsStackAndKeepTheirAnswers) {
  Ask::Confirm("First", note("first "));
  Ask::Confirm("Second", note("second "));
  settle();
  EXPECT_EQ(count<CommonConfirmDialog>(), 2);
  for (int left = 2; left > 0; --left) {
    List<Ref<CommonDialogContentTextBasic>> contents;
    manager->FindView([&](const MVCViewBase& view) {
      if (auto* content = dynamic_cast<const CommonDialogContentTextBasic*>(&view))
        contents.add(const_cast<CommonDialogContentTextBasic*>(content));
      return false;
    });
    ASSERT_EQ(contents.size(), left);
    tap(contents.last()->ButtonOk);
    settle();
    clock.advance(0.8);  // the next answer lies where this one was
  }
  EXPECT_EQ(heard, "second first ");
}

TEST_F(DialogsTest, APriceIsNotAskedForAgain) {
  auto ask = [&](ShowDialogMoudle module) {
    Ask::Pay(module, "TEXT_PRICE", Currency::GEM, 1234, note("paid "));
  };
  ask(ShowDialogMoudle::BuyItemShop);
  auto price = content<CommonDialogContentSellBasic>();
  ASSERT_TRUE(price);
  EXPECT_EQ(price->LabelPrice->text(), "1,234");
  EXPECT_EQ(price->ClipMoney->ClipIndex(), 0);
  EXPECT_TRUE(open<CommonConfirmDialog>()->BtnClose->node().active()) << "the only way not to pay";
  tap(price->CheckBox);
  EXPECT_TRUE(price->CheckBoxActive->active());
  tap(price->ButtonOk);
  settle();
  EXPECT_EQ(heard, "paid ");

  ask(ShowDialogMoudle::BuyItemShop);
  clock.frames(2);
  EXPECT_EQ(heard, "paid paid ");
  settle();
  EXPECT_FALSE(open<CommonConfirmDialog>());

  ask(ShowDialogMoudle::BuildingSpeed);
  settle();
  tap(open<CommonConfirmDialog>()->BtnClose);
  settle();
  EXPECT_FALSE(open<CommonConfirmDialog>());
  EXPECT_EQ(heard, "paid paid ");
  EXPECT_FALSE(GameContext::Instance()->GetDialogMoudleShow(ShowDialogMoudle::BuildingSpeed));
}

TEST_F(DialogsTest, ADialogWithoutContentCanStillBeClosed) {
  auto request = manager->ShowView<CommonConfirmDialog>();
  request->onStart = {
      owner, [this](CommonConfirmDialog& dialog) {
        dialog.ContentView = &classNamed(typeid(CommonPopMsg));  // no content at all
        dialog.Cancel = {owner, [this] { heard += "cancelled"; }};
      }};
  settle();
  tap(request->view->BtnClose);
  EXPECT_EQ(heard, "cancelled");
}

TEST_F(DialogsTest, FailedRequestsAreToldWithTheirOwnAnswers) {
  NotifyHelper::Send(GameNotifyIds::SHOW_NET_ERROR_QUIT, "<color=red>Down</color>");
  settle();
  auto view = open<NetErrorPopupView>();
  ASSERT_TRUE(view);
  EXPECT_NE(view->LabelText->text(), "<color=red>Down</color>") << "a server's text brings no tags";
  EXPECT_EQ(view->LabelYes->text(), "Yes");
  EXPECT_FALSE(view->ButtonCancel->node().active());
  tap(view->BtnClose);
  settle();

  auto message = make<ConfirmMessage>();
  message->type = ShowDialogType::YES_NO;
  message->msg = "Again";
  message->onYes = note("again ");
  NotifyHelper::Send(GameNotifyIds::SHOW_NET_ERROR_QUIT, message);
  settle();
  EXPECT_EQ(open<NetErrorPopupView>(), view) << "kept for the next time";
  EXPECT_EQ(view->LabelText->text(), "Again");
  tap(view->ButtonOk);
  settle();
  EXPECT_EQ(heard, "again ");
}

TEST_F(DialogsTest, TheBackKeyOffersToLeaveOneAtATime) {
  auto back = [&] {
    NotifyHelper::Send(GameNotifyIds::SHOW_EXIT_GAME_DIALOG);
    clock.frame();
  };
  back();
  settle();
  EXPECT_FALSE(open<ExitGamePopup>()) << "not before the player has come so far";

  add<FarEnough>();
  back();
  back();
  settle();
  back();
  settle();
  EXPECT_EQ(count<ExitGamePopup>(), 1);

  messages().Send(NotifyIds::PRE_SWITCH_SCENE, true);
  settle();
  back();
  settle();
  ASSERT_TRUE(open<ExitGamePopup>()) << "a change of the scene does not end the key";
  tap(open<ExitGamePopup>()->BtnNo);
  settle();
  back();
  settle();
  NullDevice phone;
  setDevice(&phone);
  tap(open<ExitGamePopup>()->BtnYes);
  EXPECT_TRUE(phone.quitting());
  setDevice(nullptr);
}

TEST_F(DialogsTest, MessagesGoByThemselvesOrAtATap) {
  for (int i = 0; i < 3; ++i) Ask::Tell("TEXT_YES");
  settle();
  EXPECT_EQ(count<CommonPopMsg>(), 3);
  EXPECT_EQ(open<CommonPopMsg>()->LabelMsg->text(), "Yes");
  tap({5, 5});
  clock.frame();
  EXPECT_EQ(count<CommonPopMsg>(), 2);
  clock.advance(2.1);
  EXPECT_EQ(count<CommonPopMsg>(), 0);

  Ask::Tell("Once more");
  settle();
  EXPECT_EQ(open<CommonPopMsg>()->LabelMsg->text(), "Once more");
  NotifyHelper::Send(GameNotifyIds::SHOW_POPUP_MSG, 7);  // no message
  settle();
  EXPECT_EQ(count<CommonPopMsg>(), 1);
}

TEST_F(DialogsTest, AScriptPlacesAMessageAndNoneBehindIt) {
  gpu::use(gpu::nullBackend(750, 1334));  // where it is enlarged as it comes
  clock.frame();
  auto place = [](const Ref<CommonPopMsg>& message) { return Rect::of(message->node()).anchoredPosition(); };
  constexpr Vec2 finger(100, 100);
  Vec2 placed;
  auto first = manager->ShowView<CommonPopMsg>("TEXT_YES");
  first->onStart = {
      owner, [&](CommonPopMsg& message) {
        message.SetPosition(finger);
        placed = place(&message);
      }};
  settle();
  first->view->SetPosition(finger);
  EXPECT_EQ(place(first->view), placed);

  clock.advance(2.1);
  auto second = manager->ShowView<CommonPopMsg>("TEXT_YES"),
       other = manager->ShowView<CommonPopMsg>("TEXT_YES");
  settle();
  ASSERT_EQ(second->view, first->view) << "it is used again";
  EXPECT_EQ(place(second->view), place(other->view));
}

TEST_F(DialogsTest, BlueIsNoAndGreenIsYes) {
  auto question = NotifyArg::Instance<PopupOkCancelNotifyArg>();  // as scripts do: it goes back to its pool
  question->sTips = "Sell?";
  question->okCall = note("sold ");
  messages().Send(GameNotifyIds::SHOW_POPUP_OKCANCEL_MSG, question);
  settle();
  auto view = open<CommonBasicOkCancelPopMsg>();
  ASSERT_TRUE(view);
  EXPECT_EQ(view->TextBlue->text() + view->TextGreen->text(), "NoYes");
  tap(view->BtnGreen);
  EXPECT_EQ(heard, "sold ");
}

TEST(PlaceBesideTest, KeepsClearOfTheHandAndOnTheScreen) {
  struct Case {
    Vec2 finger;
    PlayerHandFav hand;
    Vec2 place;
  };
  for (const Case& c :
       {Case{{0, 0}, PlayerHandFav::RIGHT, {-160, 0}}, Case{{0, 0}, PlayerHandFav::LEFT, {160, 0}},
        Case{{0, 0}, PlayerHandFav::NONE, {160, 0}}, Case{{450, 0}, PlayerHandFav::LEFT, {290, 0}},
        Case{{-450, 280}, PlayerHandFav::RIGHT, {-290, 250}},
        Case{{0, -290}, PlayerHandFav::RIGHT, {-160, -250}}})
    EXPECT_EQ(PlaceBeside(c.finger, {200, 100}, {1000, 600}, c.hand), c.place);
  EXPECT_EQ(PlaceBeside({0, 0}, {900, 900}, {1000, 600}, PlayerHandFav::LEFT), Vec2(50, 0));
}

}  // namespace
}  // namespace Kiv::UI
