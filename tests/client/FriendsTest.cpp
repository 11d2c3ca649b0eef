// Friends, chat and invitations in the whole client, against the demo server.
#include "core/TaskService.h"
#include "demo/server/features/friends.h"
#include "demo/server/features/townsfolk.h"
#include "features/friends/for_scripts/EmojiTextComponent.h"
#include "features/friends/FriendController.h"
#include "features/guide/NewbieGuideModel.h"
#include "features/home/HomePanel.h"
#include "features/mail/MailModel.h"
#include "features/services/shared/FirebaseSDK.h"
#include "framework/assets/ResourceManager.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "framework/ServerClock.h"
#include "net/ProtocolIds.h"
#include "tests/client/ArenaPlay.h"
#include "tests/support/client/DrawnClientTest.h"
#include "tests/support/client/OtherPlayer.h"
#include "tests/support/client/OutsideServices.h"

namespace Kiv {
namespace {

using UI::CheckRankInfoPanel;
using UI::FindFriendPanel;
using UI::FriendChatPanel;
using UI::FriendItem;

constexpr const char* hardText = "1+1=2 & 100% <color=red>sure</color> שלום 你好 👍🏽🎉❤️";

template <class Client>
struct WithFriends : Client {
  Ref<FriendModel> model() { return this->mvc()->template Find<FriendModel>(); }
  Ref<DAOGameAccount> account() { return this->mvc()->template Find<AccountModel>()->GameAccount; }
  std::string pip() { return demo::accountIdOf(*demo::townsfolk(this->world)[0]); }

  void open() {
    this->tap(this->template waitFor<UI::HomePanel>()->BtnFriend);
    this->template waitFor<UI::FriendListPanel>();
  }
  Ref<FriendItem> rowOf(const std::string& name) {
    auto rows = this->template view<UI::FriendListPanel>()->ItemScroller->GetItems();
    return rows.find([&](const auto& row) { return row.template as<FriendItem>()->friend_->name == name; })
        .template as<FriendItem>();
  }
  Ref<FriendChatPanel> chatWith(const std::string& name) {
    this->tap(rowOf(name)->Bg);
    return this->template waitFor<FriendChatPanel>();
  }
  void say(const std::string& text) {
    auto chat = this->template view<FriendChatPanel>();
    this->type(*chat->InputChat, text);
    this->tap(chat->BtnSend);
    this->wait(0.3);
  }
  Ref<CheckRankInfoPanel> search(const std::string& code) {
    auto find = this->template waitFor<FindFriendPanel>();
    this->type(*find->SearchInputField, code);
    this->tap(find->BtnFind);
    this->wait();
    return this->template view<CheckRankInfoPanel>();
  }
  void comeBack() {
    this->launch();
    ASSERT_TRUE(this->playToHome());
    open();
  }
};

struct FriendScreensTest : WithFriends<BothScreensTest> {};
ON_BOTH_SCREENS(FriendScreensTest);

TEST_P(FriendScreensTest, AMessageThatFailedIsSentAgain) {
  playAsVeteran();
  open();
  EXPECT_TRUE(until([&] { return rowOf("Poppy")->RedBg->active(); }));
  picture("friends, list");
  auto chat = chatWith("Poppy");
  EXPECT_FALSE(rowOf("Poppy")->RedBg->active());
  tap(chat->AvatarIcon);
  tap(waitFor<CheckRankInfoPanel>()->CloseBtn);
  say(hardText);
  EXPECT_EQ(chat->rightItems.last()->ChatContent->text(), hardText);
  EXPECT_TRUE(sees("Good to hear from you!", 11));

  refuse(ProtocolIds::FRIEND_CHAT_SENDER);
  say("Refused");
  leaveUnanswered(ProtocolIds::FRIEND_CHAT_SENDER);
  say("Lost");
  EXPECT_TRUE(sees("Try again", 60));
  ASSERT_EQ(chat->rightItems.size(), 3);
  EXPECT_TRUE(chat->rightItems[2]->BtnError->running());
  mend();
  tapText("Try again");
  picture("friends, chat", 2);
  ASSERT_EQ(chat->rightItems.size(), 3) << "it is the same message";
  EXPECT_FALSE(chat->rightItems[2]->BtnError->running());

  tap(chat->rightItems[1]->BtnError);
  tapText("Yes");
  wait();
  EXPECT_FALSE(chat->rightItems.any([](const auto& bubble) { return bubble->BtnError->running(); }));
  tap(view<UI::FriendPanel>()->BtnClose);
  int polls = timesAsked(ProtocolIds::FRIEND_CHAT_RECEIVE);
  wait(11);
  EXPECT_EQ(timesAsked(ProtocolIds::FRIEND_CHAT_RECEIVE), polls);
}

TEST_P(FriendScreensTest, FriendsAreFoundAcceptedAndDeleted) {
  playAsVeteran();
  open();
  tapText("Find");
  EXPECT_TRUE(sees("12 min ago"));
  picture("friends, find");
  tapText("Accept");
  EXPECT_TRUE(sees("1/20"));
  tapText("Decline");
  EXPECT_TRUE(sees("0/20"));

  EXPECT_FALSE(search(lowerCase(account()->idCode)));
  EXPECT_TRUE(sees("That is you!"));
  EXPECT_FALSE(search("a&b=c"));
  EXPECT_TRUE(sees("no player with this code"));
  auto card = search(lowerCase(textOf(demo::townsfolk(world)[9]->data.at("idCode"))));
  ASSERT_TRUE(card);
  tap(card->AddBtn);
  EXPECT_TRUE(sees("Your request is on its way."));

  tapText("Friends");
  EXPECT_TRUE(sees("3/50"));
  int count = 0;
  EXPECT_TRUE(TaskService::Instance()->UpdateCondition(
      MissionTarget::MISSION_TARGET_FRIEND_COUNT, count, {0, 0, 0, 3}));
  tap(rowOf("Tansy")->PlayerIcon);
  card = waitFor<CheckRankInfoPanel>();
  picture("friends, card");
  tap(card->DeleteBtn);
  tapText("Yes");
  EXPECT_TRUE(sees("2/50"));
  EXPECT_FALSE(view<FriendChatPanel>()->node().active());
}

TEST_P(FriendScreensTest, InvitedFriendsBringRewards) {
  playAsVeteran();
  open();
  tapText("Invite");
  auto panel = waitFor<UI::InviteFriendPanel>();
  ASSERT_EQ(panel->items.size(), 2);
  picture("friends, invitations");
  tap(panel->BtnCopy);
  EXPECT_EQ(phone->copied, model()->InviteCode);

  auto row = panel->items[0];
  int coins = account()->coin, gems = account()->gem;
  tap(row->RewardItem2);
  EXPECT_TRUE(sees("has not reached this level"));
  tap(row->RewardItem1);
  tap(waitFor<UI::CommRewardShowcase>()->BtnClose);
  EXPECT_EQ(account()->coin, coins + 1000);
  EXPECT_FALSE(row->RewardItem1->running());
  tap(row->BtnPoke);
  EXPECT_TRUE(until([&] { return !row->BtnPoke->running(); }));

  tap(panel->friendGem->BtnGetGem);
  tap(waitFor<UI::CommRewardShowcase>()->BtnClose);
  EXPECT_EQ(account()->gem, gems + 25) << "the limit of a day";
  EXPECT_FALSE(panel->friendGem->BtnGetGem->running());
  tap(panel->friendGem->BtnGemInfo);
  picture("friends, invitations, tip");
}

TEST_P(FriendScreensTest, AnInviterIsNamedOnce) {
  playAsVeteran();
  auto enter = [&](const std::string& code) {
    auto panel = waitFor<UI::InvitedFriendRewardPanel>();
    type(*panel->CodeInputField, code);
    picture("friends, invited", 0.1);
    tap(panel->BtnConfirm);
    tap(waitFor<CheckRankInfoPanel>()->ConfirmBtn);
  };
  auto home = view<UI::HomePanel>();
  EXPECT_TRUE(home->TxtInviteCodeTime->text().starts_with("71:59"));
  picture("friends, home");
  tap(home->BtnInputInviteCode);
  tap(waitFor<UI::InvitedFriendRewardPanel>()->BtnConfirm);
  EXPECT_TRUE(sees("This code cannot be used.")) << "there is none yet";
  wait(3);
  enter("INV" + pip());
  EXPECT_TRUE(sees("Your gifts are waiting in the post office."));
  EXPECT_TRUE(closes<UI::InvitedFriendRewardPanel>());
  EXPECT_TRUE(until([&] { return model()->RecommendInfo->commendCode == "INV" + pip(); }));
  EXPECT_EQ(mvc()->Find<MailModel>()->mails.last()->subject, "You were invited");
  EXPECT_TRUE(until([&] { return !home->BtnInputInviteCode->running(); }));

  NotifyHelper::Send(GameNotifyIds::SHOW_FIND_INVITE_CODE);
  enter("INV" + pip());
  EXPECT_TRUE(sees("This code cannot be used."));
}

TEST_P(FriendScreensTest, ALinkInvitesAndASocialNetworkBringsFriends) {
  OutsideServices services;
  auto& known = demo::townsfolk(world).back()->data;
  known["facebookId"] = "bo";
  services.social->friends = R"({"data": [{"id": "bo", "name": "Bo Network"}, {"id": "who does not play"}]})";
  services.messaging->openedBy = "https://meadow.example/invite?invitedCode=INV" + pip() + "&from=chat";
  world.makesVeterans = true;
  launch();
  tap(waitFor<UI::AnnouncementPanel>()->BtnClose);
  tap(waitFor<UI::LoginPanel>()->BtnFBLogin);
  auto inviter = waitFor<CheckRankInfoPanel>();
  EXPECT_EQ(timesAsked(ProtocolIds::FRIEND_BIND_INVITE_CODE), 0) << "a link binds nobody unasked";
  picture("friends, invitation");
  tap(inviter->ConfirmBtn);
  EXPECT_TRUE(until([&] { return model()->RecommendInfo->commendCode == "INV" + pip(); }));
  services.messaging->listener.link(services.messaging->openedBy);
  wait(6);
  EXPECT_FALSE(view<CheckRankInfoPanel>()) << "whoever has an inviter is not asked again";

  open();
  EXPECT_TRUE(sees("Bo Network"));
  picture("friends, from a social network");
  tapText("Invite");
  tap(waitFor<UI::InviteFriendPanel>()->BtnShare);
  EXPECT_TRUE(
      phone->copied.ends_with("=https://meadow.example/invite?invitedCode=" + model()->InviteCode + " "));
  EXPECT_TRUE(sees("Copied."));
}

struct FriendsTest : WithFriends<ClientTest> {
  ~FriendsTest() override { demo::registry().answers = sound; }
  void arrive(const std::string& sender, const std::string& text, int64_t time = 0) {
    onServer().hidden["chat"].as_array().push_back(
        {{"Sender", sender}, {"Msg", text}, {"SendTime", time}, {"Type", 1}});
  }

  std::map<int, demo::Handler> sound = demo::registry().answers;
};

TEST_F(FriendsTest, TheInvitationOfALinkWaitsForAnAnswer) {
  OutsideServices services;
  services.messaging->openedBy = "https://meadow.example/invite?invitedCode=INV" + pip();
  refuse(ProtocolIds::FRIEND_FIND_INVITE_CODE);
  playAsVeteran();
  EXPECT_TRUE(sees("That is not possible.", 10));
  mend();
  services.messaging->openedBy.clear();

  launch();
  ASSERT_TRUE(playToHome());
  auto guide = mvc()->Find<NewbieGuideModel>();
  guide->currentNewbieGuideId = 101;
  wait(6);
  EXPECT_FALSE(view<CheckRankInfoPanel>()) << "a lesson runs";
  open();
  guide->ClearNewbieGuideInfo();
  wait(6);
  EXPECT_FALSE(view<CheckRankInfoPanel>()) << "he is at another window";
  tap(view<UI::FriendPanel>()->BtnClose);
  ASSERT_TRUE(until([&] { return bool(view<CheckRankInfoPanel>()); }, 10));
  EXPECT_TRUE(sees("Accept the invitation of Poppy?"));
  tap(view<CheckRankInfoPanel>()->CancelBtn);

  launch();
  ASSERT_TRUE(playToHome());
  wait(12);
  EXPECT_FALSE(view<CheckRankInfoPanel>());
}

TEST_F(FriendsTest, AnInvitationThatTheServerRefusesDoesNotComeBack) {
  OutsideServices services;
  const std::string link = "https://meadow.example/invite?invitedCode=INV";
  auto isAskedAgain = [&] {
    services.messaging->openedBy.clear();
    launch();
    EXPECT_TRUE(playToHome());
    return until([&] { return bool(view<CheckRankInfoPanel>()); }, 12);
  };
  services.messaging->openedBy = link + pip();
  refuse(ProtocolIds::FRIEND_BIND_INVITE_CODE, demo::loginNeeded);
  playAsVeteran();
  tap(waitFor<CheckRankInfoPanel>()->ConfirmBtn);
  tapText("OK");  // he has to log in again
  EXPECT_TRUE(isAskedAgain()) << "that was no answer";
  refuse(ProtocolIds::FRIEND_BIND_INVITE_CODE);
  tap(view<CheckRankInfoPanel>()->ConfirmBtn);
  EXPECT_TRUE(sees("This code cannot be used."));
  mend();
  EXPECT_FALSE(isAskedAgain());

  quit();
  services.messaging->openedBy = link + "NOBODY";
  launch();
  ASSERT_TRUE(playToHome());
  EXPECT_TRUE(sees("There is no player with this code.", 12));
  int times = timesAsked(ProtocolIds::FRIEND_FIND_INVITE_CODE);
  for (int start = 0; start < 3; ++start) EXPECT_FALSE(isAskedAgain());
  EXPECT_EQ(timesAsked(ProtocolIds::FRIEND_FIND_INVITE_CODE), times + 1);
}

TEST_F(FriendsTest, ALateRefusalLeavesTheLinkThatHasComeMeanwhile) {
  OutsideServices services;
  const std::string link = "https://meadow.example/invite?invitedCode=";
  services.messaging->openedBy = link + "NOBODY";
  playAsVeteran();
  EXPECT_TRUE(sees("There is no player with this code.", 12));
  launch();
  ASSERT_TRUE(playToHome());
  int times = timesAsked(ProtocolIds::FRIEND_FIND_INVITE_CODE);
  ASSERT_TRUE(until([&] { return timesAsked(ProtocolIds::FRIEND_FIND_INVITE_CODE) > times; }, 12));
  services.messaging->listener.link(link + "INV" + pip());
  wait(1);
  EXPECT_EQ(preferences().text("invitedCode"), "INV" + pip());
}

TEST_F(FriendsTest, TheOthersKeepTheirPlacesWhenARequestIsAnswered) {
  playAsVeteran();
  demo::json::value own = onServer().data.at("accountId");
  auto ask = [&](int protocol, const demo::json::value& target) {
    return askAs(world, onServer(), protocol, {{"accountId", own}, {"targetId", target}, {"type", 2}});
  };
  ask(ProtocolIds::FRIEND_APPLYLIST, "");
  for (int id = 4; id < 7; ++id)
    onServer().hidden.at("friendRequests").as_object()[demo::accountIdOf(*demo::townsfolk(world)[id])] = id;
  auto before = ask(ProtocolIds::FRIEND_APPLYLIST, "").at("applyList").as_array();
  auto after = ask(ProtocolIds::FRIEND_APPLY_HANDLE, before[0].at("accountId")).at("applyList").as_array();
  before.erase(before.begin());
  EXPECT_EQ(after, before);
}

TEST_F(FriendsTest, AnEmptyListMayComeInAnyForm) {
  using demo::json::object, demo::json::value;
  playAsVeteran();
  open();
  auto send = [](int protocol, value data) {
    demo::registry().answers[protocol] = [data](demo::Call&) { return data; };
  };
  expectComplaint("Can't assign value 'high'");
  send(ProtocolIds::FRIEND_LIST, {{"friendList", {{{"level", "high"}}}}});
  model()->CallFriendList();
  EXPECT_TRUE(sees("Something went wrong"));
  EXPECT_EQ(model()->Friends.size(), 1) << "that was no empty list";
  expectComplaint("a friendBindList that is no list");
  send(ProtocolIds::FRIEND_ACCOUNT_BIND, {{"accountBind", {{"friendBindList", "none"}}}});
  tapText("Invite");
  EXPECT_EQ(waitFor<UI::InviteFriendPanel>()->items.size(), 0);

  for (const Opt<value>& form : {Opt<value>(object()), Opt<value>(""), Opt<value>(nullptr), Opt<value>()}) {
    auto with = [&](const char* name) { return form ? object{{name, *form}} : object(); };
    send(ProtocolIds::FRIEND_LIST, with("friendList"));
    send(ProtocolIds::FRIEND_APPLYLIST, with("applyList"));
    send(ProtocolIds::FRIEND_ACCOUNT_BIND, {{"accountBind", with("friendBindList")}});
    send(ProtocolIds::FRIEND_CHAT_RECEIVE, form.orElse(nullptr));
    tapText("Find");
    EXPECT_TRUE(sees("0/20"));
    tapText("Friends");
    EXPECT_TRUE(sees("0/50"));
    tapText("Invite");
    EXPECT_EQ(waitFor<UI::InviteFriendPanel>()->items.size(), 0);
    wait(5);  // until the next poll
  }
}

TEST_F(FriendsTest, WhoDeclinesWithTwoTapsDeclinesOne) {
  playAsVeteran();
  open();
  tapText("Find");
  auto find = waitFor<FindFriendPanel>();
  ASSERT_TRUE(until([&] { return find->ItemScroller->DataCount() == 2; }));
  Vec2 decline = reach(find->ItemScroller->GetItemByIndex(0).as<UI::FriendAcceptItem>()->BtnRefuse->node());
  tap(decline);
  wait(0.4);
  tap(decline);
  wait(2);
  EXPECT_EQ(find->ItemScroller->DataCount(), 1);
}

TEST_F(FriendsTest, TwoClientsBecomeFriendsAndTalk) {
  std::filesystem::path otherDevice = saved_.string() + "-other";
  auto changeDevice = [&] {
    quit();
    std::swap(saved_, otherDevice);
    comeBack();
  };
  playAsVeteran();
  onServer().data["name"] = "Ann";
  std::string annsCode = account()->idCode;
  changeDevice();
  ASSERT_NE(account()->idCode, annsCode);
  tapText("Find");
  tap(search(annsCode)->AddBtn);
  wait();

  changeDevice();
  tapText("Find");
  Ref<UIScroller> requests = waitFor<FindFriendPanel>()->ItemScroller;
  ASSERT_EQ(requests->DataCount(), 3);
  tap(requests->GetItemByIndex(0).as<UI::FriendAcceptItem>()->BtnAccept);
  tapText("Friends");
  wait();
  chatWith("Veteran");
  say(hardText);

  changeDevice();
  changeDevice();  // he has left without a look at the message
  changeDevice();
  EXPECT_EQ(rowOf("Ann")->RedNum->text(), "1");
  EXPECT_EQ(chatWith("Ann")->leftItems.last()->ChatContent->text(), hardText);
  comeBack();
  EXPECT_FALSE(rowOf("Ann")->RedBg->active());
  std::filesystem::remove_all(otherDevice);
}

TEST_F(FriendsTest, APollDisturbsNobodyAndReadsNothingForHim) {
  playAsVeteran();
  open();
  auto chat = chatWith("Poppy");
  type(*chat->InputChat, "Half a ");
  arrive(pip(), "Are you there?");
  EXPECT_FALSE(until([&] { return gate().closed(); }, 11));
  app->type("thought");
  EXPECT_EQ(chat->InputChat->text(), "Half a thought");
  EXPECT_EQ(chat->leftItems.size(), 2);

  tapText("Find");
  arrive(pip(), "Hello?");
  wait(6);
  EXPECT_EQ(model()->GetUnReadMsgCount(pip()), 1);
}

TEST_F(FriendsTest, ANewFriendAppearsWithHisFirstMessage) {
  playAsVeteran();
  open();
  chatWith("Poppy");
  demo::Account& moss = *demo::findPlayer(world, "name", "Moss");
  std::string own = account()->accountId, his = demo::accountIdOf(moss);
  askAs(world, moss, ProtocolIds::FRIEND_ADD, {{"accountId", his}, {"targetId", own}});
  askAs(world, onServer(), ProtocolIds::FRIEND_APPLY_HANDLE,
        {{"accountId", own}, {"targetId", his}, {"type", 1}});
  askAs(world, moss, ProtocolIds::FRIEND_CHAT_SENDER,
        {{"sender", his}, {"receiver", own}, {"type", 1}, {"message", "Here I am"}});
  ASSERT_TRUE(until([&] { return bool(rowOf("Moss")); }, 7));
  EXPECT_EQ(rowOf("Moss")->RedNum->text(), "1");
  EXPECT_EQ(view<UI::FriendListPanel>()->ItemScroller->GetActiveItem().as<FriendItem>(), rowOf("Poppy"));
}

TEST_F(FriendsTest, WhoHasEndedTheFriendshipLeavesTheScreen) {
  playAsVeteran();
  open();
  auto part = [&](const char* name) {
    onServer().hidden["friends"].as_object().erase(demo::accountIdOf(*demo::findPlayer(world, "name", name)));
  };
  chatWith("Poppy");
  part("Poppy");
  say("Are you there?");
  EXPECT_TRUE(until([&] { return !rowOf("Poppy"); }));
  EXPECT_FALSE(view<FriendChatPanel>()->node().active());

  tapText("Find");
  tapText("Accept");
  wait();
  tapText("Friends");
  ASSERT_TRUE(until([&] { return bool(rowOf("Tansy")); }));
  tap(rowOf("Tansy")->PlayerIcon);
  auto card = waitFor<CheckRankInfoPanel>();
  part("Tansy");
  tap(card->DeleteBtn);
  tapText("Yes");
  EXPECT_TRUE(closes<CheckRankInfoPanel>());
  EXPECT_FALSE(rowOf("Tansy"));
}

TEST_F(FriendsTest, EnterSendsAndLeavesTheFieldReady) {
  playAsVeteran();
  open();
  auto chat = chatWith("Poppy");
  type(*chat->InputChat, "One");
  input().feed({.kind = InputEvent::Kind::Key, .key = Key::Enter});
  wait();
  app->type("Two");
  tap(rowOf("Poppy")->Bg);
  wait();
  ASSERT_EQ(chat->rightItems.size(), 1) << "leaving the field sends nothing";
  EXPECT_EQ(chat->rightItems[0]->ChatContent->text(), "One");
  EXPECT_EQ(chat->InputChat->text(), "Two");
}

TEST_F(FriendsTest, HistoriesStayInTheirFolderAndDamagedOnesAreSetAside) {
  playAsVeteran();
  open();
  arrive("../../x", "Let me out");
  wait(6);
  std::string folder = "chat/" + account()->accountId, pipsFile = folder + "/" + pip() + ".txt";
  EXPECT_EQ(saved().list(folder).size(), 2u);
  EXPECT_FALSE(saved().hasFile("x.txt"));

  quit();
  saved().write(pipsFile, "chat 1\nnonsense");
  expectComplaint("is damaged");
  comeBack();
  EXPECT_TRUE(chatWith("Poppy")->leftItems.empty());
  EXPECT_TRUE(saved().hasFile(pipsFile + ".damaged"));
}

TEST_F(FriendsTest, ALongChatShowsItsEndAndTheRestOnTheWayUp) {
  playAsVeteran();
  open();
  for (int i = 1; i <= 99; ++i) arrive(pip(), std::to_string(i));
  wait(6);
  auto chat = chatWith("Poppy");
  EXPECT_EQ(chat->leftItems.size(), FriendChatPanel::PAGE);
  EXPECT_EQ(model()->GetUnReadMsgCount(pip()), 0);

  auto scroll = chat->Content->componentAbove<ScrollView>();
  EXPECT_NEAR(scroll->position().y, 0, 0.001f);
  for (const char* top : {"60", "20"}) {
    scroll->setPosition({0, 1});
    float place = chat->leftItems.first()->node().position().y;
    wait(0.2);
    auto same = chat->leftItems.find([&](const auto& bubble) { return bubble->ChatContent->text() == top; });
    EXPECT_NEAR(same->node().position().y, place, 0.01f) << "nothing jumps";
  }
  EXPECT_EQ(chat->leftItems.size(), 100);
}

TEST_F(FriendsTest, AnEndlessChatKeepsItsNewestMessages) {
  playAsVeteran();
  for (int i = 1; i <= 1100; ++i) {
    auto message = make<DAOChatMsg>();
    message->Msg = std::to_string(i);
    model()->InsertMsg(pip(), message);
    if (i % 300 == 0) model()->SaveBatch();
  }
  model()->SaveBatch();
  auto stored = model()->LoadChatData(pip());
  EXPECT_EQ(stored.size(), model()->GetChatMsgs(pip()).size());
  EXPECT_LE(stored.size(), 1000);
  EXPECT_EQ(stored.last()->Msg, "1100");
}

struct FriendsSparTest : WithFriends<ArenaPlay<ClientTest>> {};

TEST_F(FriendsSparTest, ASparIsWonForNothingAndLeadsHome) {
  playAsVeteran();
  weakenTownsfolk(world);
  int coins = account()->coin;
  open();
  tap(rowOf("Poppy")->PlayerIcon);
  tap(waitFor<CheckRankInfoPanel>()->SparBtn);
  ASSERT_TRUE(playersTurn());
  EXPECT_EQ(battle()->dataProvider->battleType(), BattleType::PVP_SPAR);
  EXPECT_EQ(battle()->rivalAvatars().size(), 1);
  EXPECT_TRUE(sees("Poppy"));
  playAutomatically();
  auto result = outcome();
  EXPECT_EQ(battle()->battleResult, BattleResultType::WIN);
  EXPECT_FALSE(result->GoReward->active());

  tap(result->BtnContinue);
  ASSERT_TRUE(reaches<HomeScene>());
  EXPECT_EQ(account()->coin, coins);
  open();
  EXPECT_TRUE(rowOf("Poppy"));
}

TEST_F(FriendsTest, TimesAndBars) {
  playAsVeteran();
  open();
  auto chat = chatWith("Poppy");
  ChatHistory history;
  for (int minute : {0, 4, 6, 11}) history.add(make<DAOChatMsg>())->SendTime = world.now() + minute * 60'000;
  chat->UpdateChat(history, true);
  EXPECT_EQ(chat->timeItems.size(), 2);
  EXPECT_EQ(chat->GetTimeStr({2024, 3, 4, 15, 6}), "03/04/2024 03:06 PM");

  const std::pair<int64_t, const char*> ages[] = {
      {-5, "1 min ago"},
      {3'599'999, "59 min ago"},
      {3'600'000, "1 h ago"},
      {345'599'999, "3 d ago"},
      {345'600'000, "Some days ago"}};
  for (auto [age, text] : ages) EXPECT_EQ(UI::FriendAcceptItem::AgeText(age), text);
  for (auto [level, share] : {std::pair(3, 0.15f), {7, 0.35f}, {15, 0.75f}, {20, 1.0f}, {100, 1.0f}})
    EXPECT_FLOAT_EQ(UI::InviteFriendItem::GetFillVal(level), share) << level;

  DateTime deadline;
  account()->registerTime = ServerTimeMills() - 20'999;
  EXPECT_TRUE(model()->CheckInvitedTime(deadline));
  account()->registerTime -= 1;
  EXPECT_FALSE(model()->CheckInvitedTime(deadline));
}

struct FriendsOutsideTest : FriendsTest {
  ~FriendsOutsideTest() override { quit(); }
  OutsideServices services;
};

TEST_F(FriendsOutsideTest, FriendsOfTheSocialNetworkJoinTheList) {
  demo::townsfolk(world)[0]->data["facebookId"] = "p";
  demo::townsfolk(world)[7]->data["facebookId"] = "m";
  services.social->friends =
      R"({"data": [{"id": "p", "name": "Philip"}, {"id": "m", "name": "Mo"}, {"id": "x"}]})";
  launch();
  ASSERT_TRUE(until([&] {
    if (auto news = view<UI::AnnouncementPanel>()) news->BtnClose->clicked({});
    return bool(loginButton());
  }));
  tap(view<UI::LoginPanel>()->BtnFBLogin);
  ASSERT_TRUE(reaches<HomeScene>());

  refuse(ProtocolIds::FRIEND_FACEBOOK_LIST);
  open();
  EXPECT_TRUE(sees("1/50")) << "those of the game show all the same";
  EXPECT_EQ(rowOf("Poppy")->PlayerName->text(), "Poppy");
  EXPECT_TRUE(rowOf("Poppy")->FacebookMark->active());
  chatWith("Poppy");

  mend();
  model()->CallFriendList();
  ASSERT_TRUE(sees("Moss (Mo)"));
  EXPECT_FALSE(chatWith("Moss")->node().active());
  tap(view<UI::FriendListPanel>()->BtnFacebook);
  model()->CallFriendList();
  EXPECT_TRUE(until([&] {
    return model()->Friends.count([](const auto& each) { return each->isGameFrind; }) == 2;
  }));
  EXPECT_EQ(model()->Friends.size(), 2);
}

struct EmojiTest : DrawnClientTest {};

TEST_F(EmojiTest, KnownCodesBecomePictures) {
  playAsVeteran();
  auto layout = ResourceManager::LoadAsset<Template>("UI/Friend/EmojiText");
  ASSERT_TRUE(until([&] { return bool(layout.result()); }));
  auto layer = mvc()->Find<IMVCViewManager>()->GetLayer(UILayerName::PopupLayer);
  auto label = layout.result()->instantiate(layer.get())->component<EmojiTextComponent>();
  picture("emoji");
  EXPECT_EQ(label->emojiDic.size(), 3);

  label->SetEmojiText("aé [1] cde [9][a_b][[2]");
  EXPECT_EQ(label->text(), "aé 正 cde [9][a_b][正");
  EXPECT_EQ(label->emojiDic.keys(), (List<int>{3, 18}));
  EXPECT_EQ(label->emojiDic[3].x, 0.5f);

  expectComplaint("bad line");
  EXPECT_EQ(
      EmojiTextComponent::ReadTable("head\na\t[a]\t1\t0\t0\t1\nshort\t[b]\nc\t[c]\t1\t0\t0\t1").size(), 1);
}

}  // namespace
}  // namespace Kiv
