// The game's own work from the tap until a chat of 5,000 messages, or a mailbox of 1,000, stands on the
// screen: reading the file or the reply included. Each under 50 ms.
#include "demo/server/features/mail.h"
#include "features/friends/FriendController.h"
#include "features/mail/MailPopUp.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "tests/support/client/ClientTest.h"

#include <benchmark/benchmark.h>

namespace Kiv {
namespace {

struct Player : ClientTest {
  Player() {
    Object::trackObjects(false);
    playAsVeteran();
  }
  void TestBody() override {}

  template <class View>
  void runUntilItShows() {
    app->until([this] { return bool(view<View>()); }, 20);
    app->frame();
  }
  template <class View>
  void close() {
    mvc()->Find<IMVCViewManager>()->CloseView<View>();
    app->frame(2);
  }

  using ClientTest::mvc, ClientTest::onServer, ClientTest::world;
};

void openingALongChat(benchmark::State& state) {
  Player player;
  ChatHistory history;
  for (int i = 0; i < 5000; ++i) {
    auto message = history.add(make<DAOChatMsg>());
    message->Sender = i % 2 ? "friend" : player.mvc()->Find<AccountModel>()->GameAccount->accountId;
    message->Msg = format("Message {0}, which is long enough to need a second line in its bubble.", i);
    message->SendTime = player.world.now() + i * 60'000;
  }
  for (int turn = 0; auto _ : state) {
    state.PauseTiming();
    player.close<FriendChatPanel>();
    auto partner = make<DAOFriend>();  // another one, whose history is not loaded yet
    partner->accountId = format("friend{0}", ++turn);
    partner->isGameFrind = true;
    partner->icon = partner->border = 1;
    player.mvc()->Find<FriendModel>()->SaveChatData(partner->accountId, history);
    state.ResumeTiming();
    player.mvc()->Find<FriendController>()->OpenFriendChatPanel(partner);
    player.runUntilItShows<FriendChatPanel>();
  }
}
BENCHMARK(openingALongChat)->Unit(benchmark::kMillisecond)->Iterations(20);

/// The server's work for its reply counts too: it runs in the same thread.
void openingAFullMailbox(benchmark::State& state) {
  Player player;
  for (int i = 0; i < 1000; ++i)
    demo::sendMail(
        player.world, player.onServer(),
        {format("Letter {0}", i), "MAIL_TEXT_ACTIVITY", {{RewardCategory::CURRENCY, 2, 100}}});
  auto mails = player.mvc()->Find<MailModel>();
  for (auto _ : state) {
    state.PauseTiming();
    player.close<MailPopUp>();
    mails->LoginReset(nullptr);
    state.ResumeTiming();
    NotifyHelper::Send(GameNotifyIds::SHOW_MAIL);
    while (mails->mails.empty()) player.runUntilItShows<MailPopUp>();
    player.runUntilItShows<MailPopUp>();
  }
}
BENCHMARK(openingAFullMailbox)->Unit(benchmark::kMillisecond)->Iterations(20);

}  // namespace
}  // namespace Kiv
