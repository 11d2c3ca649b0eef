// Clans in the whole client, against the demo server. Pictures go to build/pictures.
#include "features/arena/shared/CheckRankInfoPanel.h"
#include "features/clans/ClanInheritanceTemple.h"
#include "features/clans/ClanLogPanel.h"
#include "features/clans/ClanManPanel.h"
#include "features/clans/ClanManPopPanel.h"
#include "features/clans/ClanMemberOperatePanel.h"
#include "features/clans/ClanPeeragesRankPanel.h"
#include "features/clans/ClanSecretStorehouses.h"
#include "features/clans/ClanUpgradePanel.h"
#include "features/home/HomePopMenu.h"
#include "features/mail/MailModel.h"
#include "features/settings/shared/PlayerIconPanel.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "tests/client/ArenaPlay.h"
#include "tests/support/client/ClanPlay.h"

namespace Kiv {
namespace {

using demo::Clan;

template <class Fixture>
struct InTheHall : ClanPlay<Fixture> {
  Ref<ClanMemberInfoItem> member(const std::string& name) {
    auto hall = this->template view<ClanManPanel>();
    return this->template cell<ClanMemberInfoItem>(hall->ItemScroller, &ClanMemberInfoItem::TxtName, name);
  }
  Ref<ClanMemberOperatePanel> cardOf(const std::string& name) {
    this->tap(member(name)->bg);
    return this->template waitFor<ClanMemberOperatePanel>();
  }
  Ref<ClanManPopPanel> manage() {
    this->tap(this->template view<ClanManPanel>()->BtnManager);
    return this->template waitFor<ClanManPopPanel>();
  }
  void write(InputField& field, const std::string& text) {
    this->type(field, text);
    field.endEdit();
    this->wait(0.3);
  }

  /// A veteran who has left his clan, in front of the list.
  Ref<ClanInfoPanel> lookForAClan() {
    this->playAsVeteran();
    this->clanOnServer().dismiss(this->onServer());
    this->tapBuilding(BUILD_CATEGORY::GUILD);
    this->choose(HomePopMenuId::MENUID_FAMILYINFO);
    return this->template waitFor<ClanInfoPanel>();
  }
  Ref<ClanInfoItem> listed(const std::string& name) {
    auto list = this->template view<ClanInfoPanel>();
    return this->template cell<ClanInfoItem>(list->ItemScroller, &ClanInfoItem::TxtFamilyName, name);
  }
};

struct ClanScreensTest : InTheHall<BothScreensTest> {};
ON_BOTH_SCREENS(ClanScreensTest);
struct ClansTest : InTheHall<ClientTest> {};

TEST_P(ClanScreensTest, APlayerAppliesWithdrawsAndJoins) {
  auto list = lookForAClan();
  picture("clan list");
  EXPECT_FALSE(clans()->GetMyClanData()) << "the door has asked the server";
  write(*list->SearchInputField, "e & e");
  EXPECT_EQ(list->ItemScroller->DataCount(), 1);
  write(*list->SearchInputField, "nobody");
  EXPECT_TRUE(sees("No such clan."));
  write(*list->SearchInputField, "o");

  tap(listed("Crown Guard")->Btn);
  EXPECT_TRUE(sees("You do not meet this clan's condition."));
  tap(listed("Night Owls")->Btn);
  ASSERT_TRUE(until([&] { return !listed("Night Owls"); }));
  tapText("My applications");
  ASSERT_TRUE(sees("Withdraw"));
  EXPECT_FALSE(list->BtnOpenCreateClanPanel->running());
  EXPECT_TRUE(listed("Night Owls"));
  picture("clan applications");
  tapText("Withdraw");
  EXPECT_TRUE(until([&] { return list->ItemScroller->DataCount() == 0; }));

  tapText("All clans");
  ASSERT_TRUE(until([&] { return bool(listed("Mossy Hollow")); }));
  leaveUnanswered(ProtocolIds::CLAN_APPLYJOINCLAN);
  tap(listed("Mossy Hollow")->Btn);
  ASSERT_TRUE(sees("Try again", 60));
  mend();
  tapText("Try again");
  auto hall = waitFor<ClanManPanel>();
  ASSERT_TRUE(hall);
  EXPECT_FALSE(view<ClanInfoPanel>());
  EXPECT_FALSE(hall->BtnUpgrade->running());

  tap(hall->BtnManager);
  auto own = waitFor<ClanMemberOperatePanel>();
  EXPECT_EQ(Rect::of(*own->ImgBg).height(), 140);
  tap(own->BtnQuitClan);
  EXPECT_TRUE(until([&] { return !clans()->GetMyClanData(); }));
  EXPECT_FALSE(view<ClanManPanel>());
}

TEST_P(ClanScreensTest, AClanIsFoundedUnderTheNameAsTypedAndDismissed) {
  auto list = lookForAClan();
  tap(list->BtnOpenCreateClanPanel);
  tap(list->AvatarIcon);
  auto picker = waitFor<PlayerIconPanel>();
  picture("clan emblems");
  tap(*picker->AvatarContent->child(5));
  tap(picker->BtnOK);
  EXPECT_EQ(list->selectClanIcon, 1) << "that one is for VIPs";
  tap(*picker->AvatarContent->child(3));
  tap(picker->BtnOK);
  ASSERT_TRUE(closes<PlayerIconPanel>());

  write(*list->InputClanName, "night owls");
  hold(list->BtnInfo->node(), [&] { EXPECT_TRUE(list->NameTipsPanel->active()); });
  picture("clan founding");
  tap(list->BtnCreateClan);
  EXPECT_TRUE(sees("There is a clan of this name already."));

  const std::string name = "<color=red>{0}&Ö";
  int64_t gems = onServer().number("gem");
  write(*list->InputClanName, name);
  tap(list->BtnCreateClan);
  auto hall = waitFor<ClanManPanel>();
  ASSERT_TRUE(hall);
  EXPECT_EQ(hall->TxtClanName->text(), name);
  EXPECT_TRUE(hall->TxtClanName->plain());
  EXPECT_EQ(clans()->GetMyClanData()->icon, 4);
  EXPECT_EQ(onServer().number("gem"), gems - 200);

  auto desk = manage();
  tap(desk->BtnDismiss);
  picture("clan question");
  refuse(ProtocolIds::CLAN_DISMISSCLAN);
  tap(desk->BtnSure);
  EXPECT_TRUE(sees("That is not possible."));
  mend();
  tap(desk->BtnSure);
  EXPECT_TRUE(closes<ClanManPanel>());
  EXPECT_FALSE(view<ClanManPopPanel>());
  EXPECT_FALSE(Clan::of(world, onServer()));
}

TEST_P(ClanScreensTest, ThePresidentRunsHisHall) {
  playAsVeteran();
  auto hall = enter<ClanManPanel>("Hall");
  picture("clan hall");
  hold(hall->btnLvProgress->node(), [&] { picture("clan hall, next level"); });
  EXPECT_FALSE(hall->UpgradeInfoPanel->active());

  tap(member("Veteran")->bg);
  wait();
  EXPECT_FALSE(view<ClanMemberOperatePanel>()) << "he has nothing to say about himself";
  auto card = cardOf("Garrick");
  EXPECT_EQ(Rect::of(*card->ImgBg).height(), 280);
  picture("clan member");
  tap(card->BtnPointDepudy);
  EXPECT_TRUE(until([&] { return member("Garrick")->TxtPosition->text() == "Deputy"; }));
  tap(cardOf("Flint")->BtnKickClan);
  EXPECT_TRUE(until([&] { return !member("Flint"); }));

  auto desk = manage();
  const std::string notice = "<color=red>a & b</color> {0} 100% größer=да";
  write(*desk->TxtNotice, notice);
  EXPECT_EQ(hall->TxtClanNotice->text(), notice);
  picture("clan notices");
  tapText("Admission");
  picture("clan admission");
  tapText("Applications");
  picture("clan applicants");
  auto applicant = [&](const char* name) {
    return cell<ClanApplyRecordItem>(desk->Record, &ClanApplyRecordItem::TxtName, name);
  };
  Vec2 approve = reach(applicant("Tansy")->BtnApproval->node());
  tap(approve);
  ASSERT_TRUE(until([&] { return !applicant("Tansy"); }));
  tap(approve);
  wait();
  EXPECT_EQ(desk->Record->DataCount(), 2) << "a second quick tap admits nobody";
  tap(applicant("Poppy")->BtnCancel);
  ASSERT_TRUE(until([&] { return desk->Record->DataCount() == 1; }));
  EXPECT_TRUE(clanOnServer().member(player("Tansy")));
  EXPECT_FALSE(clanOnServer().member(player("Poppy")));
  tap(desk->BtnClose);

  tap(hall->BtnPeerages);
  auto titles = waitFor<ClanPeeragesRankPanel>();
  EXPECT_EQ(titles->RankScroller->DataCount(), hall->ItemScroller->DataCount());
  picture("clan titles");
  tap(titles->BtnClose);
  hall->OnOpenClanLog();  // nothing fills it here, so its button does not show
  picture("clan log");
  tap(waitFor<ClanLogPanel>()->BtnClose);
  tap(hall->BtnRule);
  EXPECT_TRUE(sees("Donations and hunts earn activity."));
}

TEST_P(ClanScreensTest, DonationsPayForBuildings) {
  playAsVeteran();
  auto temple = enter<ClanInheritanceTemplePanel>("Temple");
  picture("clan temple");
  tap(temple->ButtonClose);
  picture("clan hub");

  auto store = enter<ClanSecretStorehouses>("Storehouse");
  EXPECT_FALSE(store->donateButton->interactable());
  tap(store->ironDonateBtnSub);
  tap(store->stoneDonateBtnAdd);
  Vec2 middle = reach(store->woodDonateSlider->node());
  drag(middle, middle + Vec2(600, 0));
  tap(store->woodDonateBtnAdd);
  EXPECT_EQ(store->iWoodValue, 2400) << "all that there is room for";
  EXPECT_EQ(store->woodDonateSliderMaxText->text(), "24");
  tap(store->BtnExpand);
  picture("clan storehouse");
  tap(store->donateButton);
  EXPECT_TRUE(sees("<color=#00FF00>4000/4000</color>"));
  EXPECT_EQ(store->familyStoneText->text(), "1601/4000");
  EXPECT_EQ(store->familyIronText->text(), "1600/4000");
  EXPECT_EQ(store->LabelActivityWeek->text(), "49");
  EXPECT_EQ(store->woodDonateSlider->max(), 0);

  tap(store->BtnUpgrade);
  auto upgrade = waitFor<ClanUpgradePanel>();
  picture("clan upgrade, storehouse");
  tap(upgrade->ButtonUpgrade);
  EXPECT_TRUE(sees("Hall level needed: 3"));
  EXPECT_EQ(upgrade->Content->childCount(), 4) << "the gains of the level before have gone";
  EXPECT_EQ(store->familyWoodText->text(), "2500/8000");
  tap(upgrade->ButtonClose);
  tap(store->BtnClose);

  tap(enter<ClanManPanel>("Hall")->BtnUpgrade);
  upgrade = waitFor<ClanUpgradePanel>();
  picture("clan upgrade, hall");
  EXPECT_TRUE(sees("2<color=\"#37e675\"> + 1</color>")) << "the other buildings may follow";
  EXPECT_FALSE(upgrade->ButtonUpgrade->interactable());
}

TEST_F(ClansTest, TheClanPaysOnlyForTheLevelThatItsLeaderHasRead) {
  playAsVeteran();
  Clan clan = clanOnServer();
  clan.setLevel(Clan::Hall, 8);
  clan.setLevel(Clan::Storehouse, 0);
  for (const char* stock : {"wealth", "wood", "stone", "iron"}) clan.record[stock] = 20'000;
  auto store = enter<ClanSecretStorehouses>("Storehouse");
  clan.setLevel(Clan::Storehouse, 1);  // by another leader
  tap(store->BtnUpgrade);
  auto upgrade = waitFor<ClanUpgradePanel>();
  EXPECT_EQ(upgrade->LevelCurrent->text(), "Lv. 1") << "it has asked";

  clan.setLevel(Clan::Storehouse, 2);
  Vec2 pay = reach(upgrade->ButtonUpgrade->node());
  tap(pay);
  EXPECT_TRUE(sees("Another leader has upgraded it already."));
  EXPECT_EQ(upgrade->LevelCurrent->text(), "Lv. 2");
  tap(pay);
  wait(1);
  EXPECT_EQ(clan.number("wealth"), 20'000) << "nor does a second quick tap pay a price that has just come";
  tap(upgrade->ButtonUpgrade);
  EXPECT_TRUE(until([&] { return clan.number("wealth") == 18'000; }));
}

/// Another leader pays between the two requests of this one.
struct TwoLeadersTest : ClansTest {
  WebAnswer answer(const WebRequest& request) override {
    if (header(request, "p") == std::to_string(ProtocolIds::CLAN_UPGRADE) &&
        std::exchange(otherIsFaster, false))
      askAs(world, player("Wren"), ProtocolIds::CLAN_UPGRADE, {{"id", int(Clan::Storehouse)}});
    return ClansTest::answer(request);
  }
  bool otherIsFaster = true;
};

TEST_F(TwoLeadersTest, BuyOneLevelInTheSameInstant) {
  playAsVeteran();
  Clan clan = clanOnServer();
  clan.setLevel(Clan::Hall, 8);
  clan.appoint(player("Wren"), Clan::Deputy);
  for (const char* stock : {"wealth", "wood", "stone", "iron"}) clan.record[stock] = 20'000;
  tap(enter<ClanSecretStorehouses>("Storehouse")->BtnUpgrade);
  auto upgrade = waitFor<ClanUpgradePanel>();
  int64_t level = clan.level(Clan::Storehouse);
  tap(upgrade->ButtonUpgrade);
  EXPECT_TRUE(sees("Another leader has upgraded it already."));
  EXPECT_EQ(clan.level(Clan::Storehouse), level + 1);
  EXPECT_TRUE(until([&] { return upgrade->LevelCurrent->text() == format("Lv. {0}", level + 1); }));
  wait(1);
  tap(upgrade->ButtonUpgrade);
  EXPECT_TRUE(until([&] { return clan.level(Clan::Storehouse) == level + 2; }))
      << "now he knows what he buys";
}

TEST_F(ClansTest, AfterARefusalTheListShowsTheClansAsTheyAre) {
  lookForAClan();
  Clan::of(world, player("Morwen"))->record["recruitCondition"] = {{"type", 1}, {"condition", 99}};
  tap(listed("Night Owls")->Btn);
  EXPECT_TRUE(sees("You do not meet this clan's condition."));
  EXPECT_TRUE(until([&] { return listed("Night Owls")->TxtApplyRequire->text().ends_with("99"); }));
}

TEST_F(ClansTest, AClanThatHasHisApplicationStaysAwayWhenAnotherRefusesHim) {
  auto list = lookForAClan();
  int clans = list->ItemScroller->DataCount();
  tap(listed("Night Owls")->Btn);
  ASSERT_TRUE(until([&] { return !listed("Night Owls"); }));
  wait(1);
  int looked = timesAsked(ProtocolIds::CLAN_HALL_LIST);
  tap(listed("Crown Guard")->Btn);
  ASSERT_TRUE(until([&] { return timesAsked(ProtocolIds::CLAN_HALL_LIST) > looked; }));
  wait();
  EXPECT_EQ(list->ItemScroller->DataCount(), clans - 1);
  EXPECT_FALSE(listed("Night Owls"));
  int refreshed = timesAsked(ProtocolIds::CLAN_HALL_LIST);
  tap(list->BtnRefresh);
  ASSERT_TRUE(until([&] { return timesAsked(ProtocolIds::CLAN_HALL_LIST) > refreshed; }));
  wait();
  EXPECT_FALSE(listed("Night Owls"));
}

TEST_F(ClansTest, ALeaderWhoseClanCannotBeFetchedIsNotTakenForClanless) {
  refuse(ProtocolIds::CLAN_GETMYCLANDATA);
  playAsVeteran();
  tapBuilding(BUILD_CATEGORY::GUILD);
  choose(HomePopMenuId::MENUID_FAMILYINFO);
  EXPECT_TRUE(sees("That is not possible."));
  wait(2);
  EXPECT_FALSE(view<ClanInfoPanel>());
  mend();
  choose(HomePopMenuId::MENUID_FAMILYINFO);
  EXPECT_TRUE(waitFor<ClanInfoPanel>());
  EXPECT_TRUE(clans()->AmIPresident());
}

TEST_F(ClansTest, AdmissionIsSentWheneverItDiffersFromTheServers) {
  playAsVeteran();
  enter<ClanManPanel>("Hall");
  auto desk = manage();
  auto required = [&] { return demo::json::serialize(clanOnServer().record.at("recruitCondition")); };
  auto sent = [&] { return timesAsked(ProtocolIds::CLAN_MODIFYRESCRUITSETUP); };
  tapText("Admission");
  tapText("Minimum player level");
  EXPECT_EQ(sent(), 0);
  EXPECT_TRUE(desk->TxtCastleLv->readOnly);
  for (const char* level : {"10", "10", "ten"}) write(*desk->TxtPlayerLv, level);
  EXPECT_EQ(sent(), 1);

  tap(desk->BtnClose);
  desk = manage();
  tapText("Admission");
  EXPECT_EQ(desk->TxtPlayerLv->text(), "10");
  tapText("Anyone");
  tapText("Minimum player level");
  EXPECT_EQ(required(), R"({"type":0,"condition":10})");
  write(*desk->TxtPlayerLv, "10");
  EXPECT_EQ(required(), R"({"type":1,"condition":10})");
  tapText("Minimum castle level");
  tapText("Anyone can join");
  EXPECT_TRUE(until([&] { return clanOnServer().number("recruitSetUp") == Clan::Automatic; }));
  EXPECT_EQ(required(), R"({"type":1,"condition":10})") << "the castle's level was not entered yet";
  tapText("Minimum player level");
  EXPECT_EQ(desk->TxtPlayerLv->text(), "10");
}

TEST_F(ClansTest, TheHallShowsWhatHasChangedWhileThePlayerWasInTheYard) {
  playAsVeteran();
  enter<ClanManPanel>("Hall");
  tap(view<ClanManPanel>()->BtnClose);
  clanOnServer().record["notice"] = "Hunt at eight!";
  EXPECT_TRUE(enter<ClanManPanel>("Hall"));
  EXPECT_TRUE(sees("Hunt at eight!"));
}

TEST_F(ClansTest, AListStaysWhereItIsWhileTheClanChanges) {
  playAsVeteran();
  auto members = enter<ClanManPanel>("Hall")->ItemScroller.get();
  members->SetNormalizedPosition(0, 1);
  wait();
  float place = members->ItemContent->anchoredPosition().y;
  ASSERT_GT(place, 0);
  clans()->CallMyClanData();
  wait();
  EXPECT_EQ(members->ItemContent->anchoredPosition().y, place);
}

TEST_F(ClansTest, WhatOthersDecideMeanwhileLeavesTheList) {
  playAsVeteran();
  enter<ClanManPanel>("Hall");
  auto desk = manage();
  tapText("Applications");
  wait();
  int members = clans()->GetMyClanData()->clanMembers.size();
  clanOnServer().admit(player("Tansy"));
  tap(cell<ClanApplyRecordItem>(desk->Record, &ClanApplyRecordItem::TxtName, "Tansy")->BtnCancel);
  EXPECT_TRUE(until([&] { return desk->Record->DataCount() == 2; }));
  EXPECT_EQ(view<ClanManPanel>()->ItemScroller->DataCount(), members + 1);

  tapText("Admission");
  clanOnServer().takeApplication(player("Nettle"));
  tapText("Applications");
  EXPECT_TRUE(until([&] { return desk->Record->DataCount() == 3; }));

  clanOnServer().appoint(player("Wren"), Clan::President);
  clanOnServer().appoint(onServer(), Clan::Member);
  tapText("Admission");
  tapText("Anyone can join");
  EXPECT_TRUE(closes<ClanManPopPanel>()) << "he does not manage the clan any more";
  EXPECT_TRUE(view<ClanManPanel>());
}

TEST_F(ClansTest, WhoIsTakenInWhileHeLooksForAClanEntersIt) {
  auto list = lookForAClan();
  for (const char* name : {"Lantern Watch", "Night Owls"}) {
    tap(listed(name)->Btn);
    ASSERT_TRUE(until([&] { return !listed(name); }));
    EXPECT_TRUE(sees("Your application is on its way."));
    wait(1);
  }
  tapText("My applications");
  ASSERT_TRUE(until([&] { return list->ItemScroller->DataCount() == 2; }));
  Vec2 withdraw = reach(listed("Lantern Watch")->Btn->node());
  tap(withdraw);
  ASSERT_TRUE(until([&] { return list->ItemScroller->DataCount() == 1; }));
  tap(withdraw);
  wait();
  EXPECT_EQ(list->ItemScroller->DataCount(), 1) << "a second quick tap withdraws nothing";

  Clan::of(world, player("Morwen"))->admit(onServer());
  tapText("Withdraw");
  EXPECT_TRUE(waitFor<ClanManPanel>());
  EXPECT_FALSE(sees("You have not applied", 0.1));
  EXPECT_TRUE(view<HomePopMenu>()->Buttons().any([](const auto& button) {
    return button->node().active() && button->ID() == HomePopMenuId::MENUID_CLANMAIN;
  }));
}

TEST_F(ClansTest, WhoAppliesThoughAnotherClanHasTakenHimInEntersThatOne) {
  lookForAClan();
  Clan::of(world, player("Morwen"))->admit(onServer());
  tap(listed("Mossy Hollow")->Btn);
  ASSERT_TRUE(waitFor<ClanManPanel>());
  EXPECT_EQ(view<ClanManPanel>()->TxtClanName->text(), "Night Owls");
}

TEST_F(ClansTest, TheTopLevelOffersNothingAndWealthIsWide) {
  playAsVeteran();
  Clan clan = clanOnServer();
  clan.setLevel(Clan::Hall, 7);
  clan.record["wealth"] = 5'000'014'000;
  for (const char* stock : {"wood", "stone", "iron", "honor"}) clan.record[stock] = 20'000;
  auto hall = enter<ClanManPanel>("Hall");
  tap(hall->BtnUpgrade);
  auto upgrade = waitFor<ClanUpgradePanel>();
  tap(upgrade->ButtonUpgrade);
  EXPECT_TRUE(sees("It cannot get any better."));
  EXPECT_FALSE(upgrade->ButtonUpgrade->interactable());
  EXPECT_EQ(hall->TxtLvNext->text(), "Lv. 8");
  EXPECT_EQ(hall->TxtWealth->text(), "Wealth: 5000000000");
}

TEST_F(ClansTest, ARemovedMemberLosesTheClansScreens) {
  playAsVeteran();
  auto store = enter<ClanSecretStorehouses>("Storehouse");
  clanOnServer().dismiss(onServer());
  tap(store->woodDonateBtnAdd);
  tap(store->donateButton);
  EXPECT_TRUE(sees("You are not in this clan any more."));
  EXPECT_TRUE(closes<ClanSecretStorehouses>());
  EXPECT_FALSE(view<ClanMainPanel>());

  for (int jump : {2001, 2005, 2007}) {
    wait(4);
    NotifyHelper::Send(GameNotifyIds::JUMP_2_UI, jump);
    EXPECT_TRUE(sees("Join a clan first.")) << jump;
  }
  EXPECT_FALSE(view<HomePopMenu>()->Buttons().any([](const auto& button) {
    return button->node().active() && button->ID() == HomePopMenuId::MENUID_CLANMAIN;
  }));
}

TEST_F(ClansTest, TwoPlayersSeeEachOtherAndMakeFriends) {
  playAsVeteran();
  demo::Account& first = onServer();
  first.data["name"] = "First";
  forget();
  playAsVeteran();
  enter<ClanManPanel>("Hall");
  EXPECT_EQ(member("First")->TxtPosition->text(), "Leader");
  auto seenByFirst = askAs(world, first, ProtocolIds::CLAN_TITLERANK).at("clanMembers").as_array();
  EXPECT_EQ(std::ranges::count_if(seenByFirst, [](auto& each) { return each.at("name") == "Veteran"; }), 1);

  auto card = cardOf("First");
  EXPECT_EQ(Rect::of(*card->ImgBg).height(), 140) << "a plain member may only look and befriend";
  tap(card->BtnLookInfo);
  auto profile = waitFor<CheckRankInfoPanel>();
  ASSERT_TRUE(profile);
  EXPECT_EQ(profile->checkRankingData->name, "First");
  tap(profile->AddBtn);
  EXPECT_TRUE(sees(ToLang("UI_FRIEND_FIND_INFO2")));
  EXPECT_TRUE(closes<CheckRankInfoPanel>());
  tap(card->BtnClose);
  tap(cardOf("Wren")->BtnAddFriend);
  wait(1);
  EXPECT_TRUE(cardOf("Wren")->BtnDelFriend->running()) << "she accepts whoever asks";
}

struct ClanSparTest : InTheHall<ArenaPlay<ClientTest>> {};

TEST_F(ClanSparTest, ASparWithAMemberIsGivenUpAndLeadsHome) {
  playAsVeteran();
  enter<ClanManPanel>("Hall");
  tap(cardOf("Wren")->BtnLookInfo);
  tap(waitFor<CheckRankInfoPanel>()->SparBtn);
  ASSERT_TRUE(playersTurn());
  EXPECT_EQ(battle()->dataProvider->battleType(), BattleType::PVP_SPAR);
  EXPECT_EQ(battle()->rivalAvatars().size(), player("Wren").list("pvpGuardPos").size());
  EXPECT_TRUE(sees("Wren"));
  giveUp();

  tap(outcome()->BtnContinue);
  ASSERT_TRUE(reaches<HomeScene>());
  wait();
  ASSERT_TRUE(enter<ClanManPanel>("Hall"));
  EXPECT_TRUE(member("Wren"));
}

TEST_F(ClansTest, AFriendshipWithAMemberIsEnded) {
  playAsVeteran();
  askAs(world, onServer(), ProtocolIds::FRIEND_ADD,
        {{"accountId", onServer().data.at("accountId")}, {"targetId", player("Wren").data.at("accountId")}});
  enter<ClanManPanel>("Hall");
  tap(cardOf("Wren")->BtnDelFriend);
  tapText("Yes");
  wait();
  EXPECT_TRUE(cardOf("Wren")->BtnAddFriend->running());
}

TEST_F(ClansTest, AnApplicantLearnsOfTheDecisionAtTheClanHouse) {
  lookForAClan();
  onServer().data["level"] = 8;  // enough for Flint, not for Morwen
  tap(listed("Night Owls")->Btn);
  sleepFor(61);
  auto lookAgain = [&] {
    tap(view<ClanInfoPanel>()->closeBtn);
    choose(HomePopMenuId::MENUID_FAMILYINFO);
    waitFor<ClanInfoPanel>();
  };
  lookAgain();
  tapText("My applications");
  EXPECT_TRUE(sees("Declined"));
  EXPECT_FALSE(sees("Withdraw", 0.1));

  tapText("All clans");
  wait();
  tap(listed("Lantern Watch")->Btn);
  sleepFor(61);
  auto mails = mvc()->Find<MailModel>();
  EXPECT_TRUE(until([&] { return mails->mails.last()->subject == "Welcome to the clan"; }, 40));
  tap(view<ClanInfoPanel>()->closeBtn);
  tap(waitFor<HomePopMenu>()->MaskControl);
  wait(1);  // the camera goes back
  tapBuilding(BUILD_CATEGORY::GUILD);
  choose(HomePopMenuId::MENUID_CLANMAIN);
  EXPECT_TRUE(waitFor<ClanMainPanel>());
}

TEST(ClanServerTest, NoReplyTellsTheIdWithWhichAnotherPlayerLogsIn) {
  demo::World world;
  demo::foundTownClans(world);
  demo::Account &president = *demo::findPlayer(world, "name", "Flint"),
                &other = *demo::findPlayer(world, "name", "Wren");
  auto ask = [&](int protocol, demo::json::object fields = {}) {
    demo::json::value reply = askAs(world, president, protocol, fields);
    std::string text = demo::json::serialize(reply);
    for (demo::Account* each : demo::townsfolk(world))
      EXPECT_TRUE(each == &president || text.find('"' + each->id() + '"') == text.npos) << protocol;
    return reply;
  };
  const demo::json::object hunt{{"huntingId", 1}, {"level", 1}};
  ask(ProtocolIds::CLAN_FAMILY_HUNTING_REQUEST, hunt);
  Clan clan = *Clan::of(world, president);
  demo::strikeBoss(clan, other, 1'000'000);
  askAs(world, other, ProtocolIds::CLAN_FAMILY_BOSS_FEED, hunt);

  ask(ProtocolIds::CLAN_FAMILY_HUNTING_RESULT, {{"damageData", 0}});
  ask(ProtocolIds::CLAN_FAMILY_BOSS_FEED, hunt);
  for (int protocol :
       {ProtocolIds::CLAN_APPLY_LIST, ProtocolIds::CLAN_TITLERANK, ProtocolIds::CLAN_FAMILY_RANK_LIST})
    ask(protocol);
  clan.appoint(other, Clan::President);
  demo::json::value hall = ask(ProtocolIds::CLAN_GETMYCLANDATA).at("clanHall");
  EXPECT_EQ(hall.at("bossUuid"), other.data.at("idCode"));
  EXPECT_EQ(hall.at("latestClanBossData").at("lastShotUuid"), other.data.at("idCode"));
}

TEST(ClanServerTest, EachPositionHasItsRights) {
  struct Case {
    int protocol;
    demo::json::object fields;
    Clan::Position least;
    const char* whom = nullptr;  // the field that names a plain member
  };
  const Case cases[] = {
      {ProtocolIds::CLAN_DONATE, {{"wood", 1}, {"stone", 0}, {"iron", 0}}, Clan::Member},
      {ProtocolIds::CLAN_QUITCLAN, {}, Clan::Member},
      {ProtocolIds::CLAN_APPLY_LIST, {}, Clan::Deputy},
      {ProtocolIds::CLAN_MODIFYNOTICE, {{"notice", "n"}}, Clan::Deputy},
      {ProtocolIds::CLAN_MODIFYRESCRUITSETUP,
       {{"recruitSetUp", 0}, {"type", 0}, {"condition", 0}},
       Clan::Deputy},
      {ProtocolIds::CLAN_MANAGERAPPLY, {}, Clan::Deputy, "id"},
      {ProtocolIds::CLAN_UPGRADE, {{"id", 1}}, Clan::President},
      {ProtocolIds::CLAN_APPOINTPOSITION, {{"position", 1}}, Clan::President, "accountId"},
      {ProtocolIds::CLAN_OPEN_FAMILY_HUNTING, {{"huntingId", 1}, {"level", 1}}, Clan::President},
      {ProtocolIds::CLAN_DISMISSCLAN, {}, Clan::President}};
  demo::World fresh;
  demo::foundTownClans(fresh);
  auto refusal = [&](const char* who, int protocol, demo::json::object fields) {
    demo::World world = fresh;
    try {
      askAs(world, *demo::findPlayer(world, "name", who), protocol, fields);
    } catch (const demo::Refusal& refused) {
      return refused.code;
    }
    return 0;
  };
  auto idOf = [&](const char* name) { return demo::findPlayer(fresh, "name", name)->data.at("accountId"); };

  const char* byPosition[] = {"Isolde", "Thistle", "Dunstan"};  // of Stone & Ember
  for (Case one : cases) {
    if (one.whom) one.fields[one.whom] = idOf("Rook");
    EXPECT_EQ(refusal("Poppy", one.protocol, one.fields), demo::noClan) << one.protocol;
    for (auto position : {Clan::Member, Clan::Deputy, Clan::President})
      EXPECT_EQ(
          refusal(byPosition[position], one.protocol, one.fields) == demo::notPermitted, position < one.least)
          << one.protocol << " by position " << position;
  }
  EXPECT_EQ(refusal("Thistle", ProtocolIds::CLAN_KICKCLAN, {{"id", idOf("Dunstan")}}), demo::notPermitted);
  EXPECT_EQ(refusal("Dunstan", ProtocolIds::CLAN_KICKCLAN, {{"id", idOf("Flint")}}), demo::badRequest)
      << "of another clan";
}

}  // namespace
}  // namespace Kiv
