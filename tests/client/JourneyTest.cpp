// A new player's first two days. He has nothing but his finger and what the game gives him, and he uses every
// feature once. What each of them can do besides is in the test that bears its name.
#include <source_location>

#include "engine/media.h"
#include "features/activities/CheckInPopup.h"
#include "features/activities/MonthCheckInPanel.h"
#include "features/activities/MonthCheckInPopups.h"
#include "features/activities/shared/ActivityPanel.h"
#include "features/activities/WeekCheckInPanel.h"
#include "features/clans/ClanInfoPanel.h"
#include "features/clans/ClanManPanel.h"
#include "features/clans/ClanSecretStorehouses.h"
#include "features/clans/hunting/ClanHuntingPanel.h"
#include "features/creation/shared/CreateHeroShow.h"
#include "features/dungeons/DungeonPanel.h"
#include "features/equipment/CombinePanels.h"
#include "features/equipment/EquipPanel.h"
#include "features/equipment/for_scripts/ScriptBindings.h"
#include "features/equipment/ResolvePanels.h"
#include "features/friends/FriendController.h"
#include "features/heroes/HeroExpPanel.h"
#include "features/heroes/HeroListPanel.h"
#include "features/heroes/HeroPanel.h"
#include "features/heroes/jobs/HeroJobChoicePanel.h"
#include "features/heroes/jobs/HeroJobChoiceSubTypePanel.h"
#include "features/heroes/npc/NPCObtainSuccessPanel.h"
#include "features/heroes/npc/NPCPanel.h"
#include "features/heroes/shared/HeroListItem.h"
#include "features/heroes/shared/HeroSkillShowPanel.h"
#include "features/heroes/shared/NpcObtainTips.h"
#include "features/home/BuildingPopUp.h"
#include "features/home/BuildMinePanel.h"
#include "features/home/HomePanel.h"
#include "features/home/SpeedBuildingPopUp.h"
#include "features/inventory/BundleDialogs.h"
#include "features/mail/MailPopUp.h"
#include "features/missions/AchievementPopup.h"
#include "features/missions/MissionPopUp.h"
#include "features/missions/MissionSidePanel.h"
#include "features/settings/SettingPanel.h"
#include "features/shop/GoodsPanels.h"
#include "features/shop/shared/ShopPanel.h"
#include "features/shop/ShopBuyItemConfirmMsg.h"
#include "features/shop/ShopVipPanel.h"
#include "features/stages/StageBuffDialog.h"
#include "features/tower/ClimbingTowerPanel.h"
#include "features/wishing/DrawTabs.h"
#include "features/wishing/ResultPanels.h"
#include "features/wishing/shared/WishingLotteryPanel.h"
#include "tests/client/JourneyPlay.h"
#include "ui/dialogs/SettingRenamePopUp.h"
#include "ui/dialogs/SmallPopups.h"

namespace Kiv {
namespace {

using enum BUILD_CATEGORY;
using enum HomePopMenuId;

// Plays one account through two days as a chain of chapters in a single test. Each chapter taps
// its way through a feature and then checks the account, the requests sent or the words on the
// screen; play() brings him home after it and ends the chain at the first failure. The chapters
// lean on each other: heroes, levels, a friend and a name won early are used or checked later. A
// sound output that only counts listens to the taps made here.
constexpr int chest = 11601, smallRuby = 11301, plainHelmet = 1012, fineHelmet = 1022;

// Plays nothing and counts what it is asked to play. The count is also the answer, so the sounds
// get 1, 2, 3 and so on, never 0 and never the same twice.
struct Ear : SoundOutput {
  int sounds = 0;
  int play(const Sound&, float, bool, float, float) override { return ++sounds; }
};

struct JourneyTest : JourneyPlay {
  // The sound output owns the Ear, and the fixture keeps a plain pointer to read its count. The
  // pointer is good only as long as that output is installed, which the destructor ends.
  JourneyTest() { setSoundOutput(std::unique_ptr<SoundOutput>(ear = new Ear)); }
  ~JourneyTest() override { setSoundOutput(nullptr); }
  Ear* ear;

  /// Whatever he taps on is heard.
  template <class Widget>
  void tap(const Widget& widget, std::source_location here = std::source_location::current()) {
    // This tap hides the inherited one only for calls written in this class. Taps inside win(),
    // fillTheTeam() and the other inherited helpers go to the base version and are not listened
    // to. The default argument is evaluated at the call, so a failure names the line in the
    // chapter and not this one.
    int before = ear->sounds;
    JourneyPlay::tap(widget);
    EXPECT_GT(ear->sounds, before) << "a silent tap in line " << here.line();
  }

  // The first day

  void followsPip() {
    launch();
    ASSERT_TRUE(followToTheEnd()) << runner()->GetNewbieInfo();
    // Later chapters count on from this level: 3 after the first island, 5 after the Copper Hills.
    EXPECT_EQ(account().level, 2);
  }

  void findsThreeMoreHeroes() {
    visit(CASTLE, MENUID_CREATE_HERO);
    // He has one hero already, so the free places start at index 1. With made at 1 the loop waits
    // for a second hero, and with made at 3 for the fourth. The next morning expects the same
    // four.
    for (int made = 1; made < 4; ++made) {
      tap(waitFor<CreateHeroShow>()->items[made]->ImageAdd);
      ASSERT_TRUE(followUntil([&] { return account().heros.size() > made; }, 30));
    }
    tap(waitFor<CreateHeroShow>()->BtnBack);
  }

  void readsHisMail() {
    int gems = account().gem;
    visit(MAIL, MENUID_MAIL);
    auto box = waitFor<MailPopUp>();
    tap(box->BtnClaim);
    takeRewards();
    EXPECT_GT(account().gem, gems);
    tap(box->BtnClose);
  }

  void opensAChest() {
    int chests = amount(chest);
    auto bag = openBag(InventoryTab::ALL);
    tap(bag->FindInventoryItem(chest));
    tapText("Use");
    tap(waitFor<BundlePopUp>()->ButtonSure);
    EXPECT_EQ(amount(chest), chests - 1);
    tap(bag->BtnClose);
  }

  void teachesAHero() {
    visit(CASTLE, MENUID_Hero);
    ASSERT_TRUE(waitFor<HeroListPanel>());
    tap(shown<HeroListItem>()[1]->itemPress);
    auto page = waitFor<HeroPanel>();
    tap(part<HeroModelPanel>()->BtnAddExp);
    auto lessons = waitFor<HeroExpPanel>();
    for (int i = 0; i < 2; ++i) tap(part<CommonSimpleBox>());
    tap(lessons->BtnConfirm);
    // This proves something only for a hero who is still at level 1, so the lessons must come
    // before anything else that trains the second one in the list.
    EXPECT_TRUE(until([&] { return page->ShowHero()->level > 1; }));
    tap(lessons->BtnClose);
    tap(page->ButtonBack);
    tap(waitFor<HeroListPanel>()->closeBtn);
  }

  void clearsTheFirstIsland() {
    visit(QUEST, MENUID_QUEST);
    chooseStage(3);
    // The guide still leads here. He fills the team by himself only once 126 has been had and
    // place() equals a default Place.
    ASSERT_TRUE(followUntil([this] { return hasHad(126) && place() == Place{}; }, 60));
    tap(fillTheTeam()->BtnGo);
    win();
    EXPECT_EQ(account().level, 3);

    auto map = waitFor<QuestPanel>();
    tap(map->islandItems[0]->ButtonIcon);
    wait();
    tap(map->bundleView->bundle1);
    takeRewards();
    tap(map->Home);
  }

  void winsACompanion() {
    tap(waitFor<MissionSidePanel>()->ImgBg);
    auto missions = waitFor<MissionPopUp>();
    // Two rewards are taken from the same button before the tips that lead to the tavern are
    // awaited.
    for (int done = 0; done < 2; ++done) {
      tap(missions->BtnReceive);
      takeRewards();
    }
    tap(waitFor<NpcObtainTips>()->BtnCheckOut);
    auto tavern = waitFor<NPCPanel>();
    tap(part<NPCUnlockItem>()->BtnReceive);
    tap(waitFor<NPCObtainSuccessPanel>()->BtnConfirm);
    EXPECT_EQ(timesAsked(ProtocolIds::REQUEST_OBTAIN_NPC), 1);
    tap(tavern->closeBtn);
  }

  void setsHisWorkersToWork() {
    // This must come before the visit, because a building with something to collect opens no menu.
    collect(IRON);
    visit(IRON, MENUID_IRON);
    auto mine = waitFor<BuildMinePanel>();
    tap(mine->AutoAssignBtn);
    tap(mine->SaveBtn);
    EXPECT_TRUE(until([&] { return buildings()->IdleWorkers() == 0; }));
    tap(mine->ButtonClose);
  }

  void raisesTheCastle() {
    collect(GOLDMINE);
    visit(CASTLE, MENUID_UPGRADE);
    tap(waitFor<BuildingPopUp>()->ButtonUpgrade);
    // Coming home in the middle of the chapter clears away whatever news or guidance the start of
    // the work brings, so that the castle's menu can be opened again.
    comeHome();
    visit(CASTLE, MENUID_SPEEDUP);
    ASSERT_TRUE(waitFor<SpeedBuildingPopUp>());
    tapText("Use");
    // The tips are left standing. The comeHome() that follows the chapter taps them away through
    // tapsNewsAway().
    EXPECT_TRUE(waitFor<HomeBuildingTips>());
    EXPECT_EQ(buildings()->FindBuildByConfigId(int(CASTLE))->level, 2);
  }

  void makesAWish() {
    int pieces = account().equipments.size();
    visit(ALTAR, MENUID_WISH);
    tap(waitFor<GemTicketLotteryPanel>()->ButtonOneSummon);
    tap(waitFor<WishingLotterySkipPanel>()->ButtonSkip);
    tap(waitFor<WishingLotteryResultPanel>()->ButtonConfirm);
    EXPECT_EQ(account().equipments.size(), pieces + 1);
    tap(waitFor<WishingLotteryPanel>()->CloseButton);
  }

  void goesShopping() {
    tapText("Shop");
    auto shop = waitFor<ShopPanel>();
    tap(shop->CoinAddBtn);
    auto goods = waitFor<ShopBlackmarketPanel>()->shopCommonItems[0];
    tap(goods->ButtonBuy);
    tap(waitFor<ShopBuyItemConfirmMsg>()->BuyBtn);
    takeRewards();
    tap(shop->CloseButton);
  }

  void entersADungeon() {
    visit(QUEST, MENUID_DUNGEON);
    tap(waitFor<DungeonPanel>()->Content->child(0));
    tap(waitFor<DungeonShowInfoPanel>()->BtnGo);
    // The dungeon's button leads to the battle without a formation to fill on the way. Afterwards
    // he is back at the dungeons and not on the map.
    win();
    tap(waitFor<DungeonPanel>()->CloseBtn);
  }

  void makesFriends() {
    tap(waitFor<HomePanel>()->BtnFriend);
    ASSERT_TRUE(waitFor<FriendListPanel>());
    tapText("Find");
    tapText("Accept");
    tapText("Friends");
    ASSERT_TRUE(sees("2/50"));
    tap(part<FriendItem>()->Bg);
    auto chat = waitFor<FriendChatPanel>();
    type(*chat->InputChat, "Grumble sends his regards.");
    tap(chat->BtnSend);
    // The friend's answer gets a longer wait of its own, as it has to come back from the other
    // side.
    EXPECT_TRUE(sees("Good to hear from you!", 15));
    tap(view<FriendPanel>()->BtnClose);
  }

  /// Poppy has told him her code.
  void namesWhoInvitedHim() {
    tap(waitFor<HomePanel>()->BtnInputInviteCode);
    auto question = waitFor<InvitedFriendRewardPanel>();
    // The code is "INV" and the account id of the first friend in the model, so makesFriends has
    // to run before this chapter.
    type(*question->CodeInputField, "INV" + mvc()->Find<FriendModel>()->Friends.first()->accountId);
    tap(question->BtnConfirm);
    tap(waitFor<CheckRankInfoPanel>()->ConfirmBtn);
    EXPECT_TRUE(closes<InvitedFriendRewardPanel>());
    EXPECT_TRUE(until([&] { return !view<HomePanel>()->BtnInputInviteCode->running(); }));
  }

  void takesAName() {
    tap(waitFor<HomePanel>()->PlayerIcon);
    auto settings = waitFor<SettingPanel>();
    tap(settings->BtnRename);
    auto question = waitFor<SettingRenamePopUp>();
    // The name is checked again after the restart on the second day, which shows that it was kept
    // beyond this session.
    type(*question->InputName, "Wanderer");
    tap(question->BtnOk);
    EXPECT_TRUE(closes<SettingRenamePopUp>());
    tap(settings->BtnClose);
  }

  void becomesAVip() {
    tap(waitFor<HomePanel>()->PlayerIcon);
    tap(waitFor<SettingPanel>()->ImageVip);
    auto offer = waitFor<ShopVipPanel>();
    tap(offer->ButtonBuy);
    EXPECT_TRUE(sees("Welcome, VIP!"));
    wait(3);
    tap(offer->ButtonClaim);
    takeRewards();
    // The offer stands in the shop, and the shop was opened from the settings, so both are closed,
    // the shop first.
    tap(view<ShopPanel>()->CloseButton);
    tap(waitFor<SettingPanel>()->BtnClose);
  }

  // The second day

  void comesBackInTheMorning() {
    quit();
    // 22 hours, or 79,200 seconds, pass while the client is closed.
    sleepFor(22 * 3600);
    // The levels are written straight into the server's record of the first account. This has to
    // happen between quit() and launch(), so that the client gets them with its next login.
    for (demo::json::value& hero : world.accounts().begin()->second.list("heros"))
      hero.at("level") = 20;  // they have trained since
    launch();
    ASSERT_TRUE(playToHome());
    EXPECT_EQ(account().name, "Wanderer");
    EXPECT_EQ(account().heros.size(), 4);
  }

  void goesToTheFeast() {
    tap(waitFor<WeekCheckInPanel>()->checkInItemViews[1]->ImageClip);
    takeRewards();
    // The tabs change within one ActivityPanel, so a single close at the end is enough.
    tapText("This month");
    tap(waitFor<MonthCheckInPanel>()->checkInItemViews[0]->cell);
    tap(waitFor<CheckInRewardPopup>()->BtnOK);
    tapText("First days");
    tapText("Claim");
    takeRewards();
    tap(view<ActivityPanel>()->CloseBtn);
  }

  void trainsASkill() {
    visit(CASTLE, MENUID_SWITCH_TREE);
    auto skills = waitFor<HeroSkillShowPanel>();
    tap(part<HeroSkillItem>());
    tap(part<HeroSkillInfoPanel>()->ApplyButton);
    EXPECT_TRUE(sees("The training has paid off."));
    tap(skills->closeBtn);
  }

  void pressesOnIntoTheCopperHills() {
    visit(QUEST, MENUID_QUEST);
    for (int stage : {1, 2, 3}) {
      tap(chooseStage(stage)->BtnGo);
      win();
      // A victory can bring news or a word from the guide that would lie over the map. win() taps
      // away one piece at most, so listen() clears the rest before the next stage is chosen.
      listen();
    }
    EXPECT_EQ(account().level, 5);
    tap(waitFor<QuestPanel>()->Home);
  }

  void enhancesAWeapon() {
    visit(BLACKSMITH, MENUID_BLACKSMITH);
    auto smithy = waitFor<EquipPanel>();
    tap(part<EquipEnhancePanel>()->BtnEnhance);
    EXPECT_TRUE(until([&] { return smithy->currShowEquip->enhanceLevel == 1; }));
    tap(smithy->BtnClose);
  }

  void setsAJewel() {
    int rubies = amount(smallRuby);
    auto bag = openBag(InventoryTab::RUNE);
    tap(bag->FindInventoryItem(smallRuby));
    tapText("Socket");
    auto jewels = waitFor<::UI::View::UIJewelSocketPanel>();
    // The sockets and rows are found by the names of their nodes, so renaming one in the layout
    // breaks this chapter.
    tap(jewels->MainPanel->child("Sockets/Socket1"));
    tapText("Yes");
    tap(jewels->JewelTypePanel->child("Row1"));
    tap(jewels->JewelLevelsContent->child("Row1"));
    // The ruby leaves the bag when it is set, so one fewer is the proof.
    EXPECT_TRUE(until([&] { return amount(smallRuby) == rubies - 1; }));
    tap(jewels->node().child("BtnClose"));
    tap(waitFor<InventoryPanel>()->BtnClose);
  }

  void usesTheWorkshop() {
    visit(COMBINE, MENUID_COMBINE);
    auto materials = part<CombineEqtpartPanel>();
    tapText("Fittings");
    tap(materials->ItemScroller->GetItemByIndex(0));
    for (int made = 0; made < 2; ++made) {
      tap(materials->ButtonCombine);
      takeRewards();
    }
    tap(view<CombinePanel>()->ButtonBack);

    // Counted after the combining, so that only the salvage can change the number.
    int pieces = account().equipments.size();
    // No building is tapped first: the workshop's menu is still open behind the panel that was
    // just closed.
    choose(MENUID_RESOLVE);
    auto salvage = part<ResolveEquipPanel>();
    tap(salvage->ItemScroller->GetItemByIndex(0));
    tap(salvage->ButtonResolve);
    takeRewards();
    EXPECT_EQ(account().equipments.size(), pieces - 1);
    tap(view<ResolvePanel>()->ButtonBack);
  }

  void upgradesAHelmet() {
    visit(BLACKSMITH, MENUID_BLACKSMITH);
    auto smithy = waitFor<EquipPanel>();
    tap(*middleOf(smithy->ToggleGroup[1]->node()));  // new: a seal lies over it
    auto paths = part<EquipUpgradePanel>();
    // Empty cells have no item, so that is asked before the id is read.
    tap(shown<InventoryItem>().find([](auto& cell) {
      return cell->Item() && cell->Item()->configId == plainHelmet;
    }));
    tap(shown<EquipUpCell>().find([](auto& cell) { return cell->type == EquipUpCellType::Second; })->Icon);
    tap(paths->BtnUpgrade);
    // The panel must now show the new piece: the id goes from 1012 to 1022.
    EXPECT_TRUE(until([&] { return smithy->currShowEquip->configId == fineHelmet; }));
    tap(smithy->BtnClose);
  }

  void joinsAClan() {
    visit(GUILD, MENUID_FAMILYINFO);
    auto list = waitFor<ClanInfoPanel>();
    // The clan is picked by its name and not by its row, so the order of the list does not matter.
    tap(cell<ClanInfoItem>(list->ItemScroller, &ClanInfoItem::TxtFamilyName, "Mossy Hollow")->Btn);
    tap(waitFor<ClanManPanel>()->BtnClose);
    comeHome();

    auto store = enter<ClanSecretStorehouses>("Storehouse");
    tap(store->stoneDonateBtnAdd);
    // Read after the amount is chosen and before the donation is sent, so the drop can come only
    // from the donation.
    int stone = account().stone;
    tap(store->donateButton);
    EXPECT_TRUE(until([&] { return account().stone < stone; }));
    tap(store->BtnClose);

    auto hunts = enter<ClanHuntingPanel>("Hunting ground");
    tap(hunts->publicHuntingPanel->ButtonChallenge);
    tap(fillTheTeam()->BtnGo);
    win();
    // The battle has taken him away from the panel, so it is looked up again instead of using the
    // reference from before.
    hunts = waitFor<ClanHuntingPanel>();
    tapText("Solo hunts");
    tap(hunts->privateHuntingPanel->ButtonChallenge);
    tap(fillTheTeam()->BtnGo);
    win();
    tap(waitFor<ClanHuntingPanel>()->ButtonClose);
    // The clan's main panel may or may not be open behind the hunts, so it is closed only if it is
    // there.
    if (auto hub = view<ClanMainPanel>()) tap(hub->BtnClose);
  }

  /// Whether he wins is the rival's doing too.
  void fightsInTheArena() {
    tapBuilding(ARENA);  // takes its lock off
    comeHome();
    visit(ARENA, MENUID_ARENA);
    tap(backInArena()->BtnMatch);
    // win() would throw on a defeat, so this fight is only played to its end. The count of
    // challenges checked below is 1 whoever wins.
    playAutomatically();
    tap(outcome()->BtnContinue);
    auto arena = backInArena();
    EXPECT_EQ(record()->arenaChallengeCount, 1);
    tap(arena->BtnBack);
  }

  void climbsTheTower() {
    visit(QUEST, MENUID_CLIMBINGTOWER);
    tap(waitFor<ClimbingTowerPanel>()->BtnGo);
    // The tower has its own start button on the same formation panel.
    tap(fillTheTeam()->BtnTowerGo);
    win();
    tap(waitFor<ClimbingTowerPanel>()->MenuHome);
  }

  /// The coast behind the hills holds the pieces of a map, and its keeper the key.
  void findsTheSmugglersCave() {
    constexpr int boss = 4, coast = 3, cave = 5;
    visit(QUEST, MENUID_QUEST);
    // Stages are counted on the island that the map shows, so the two fours are different keepers:
    // the first ends the hills, where 1 to 3 are already won, and the last ends the coast.
    for (int stage : {boss, 1, 2, 3, boss}) {
      tap(chooseStage(stage)->BtnGo);
      if (stage == boss) tap(waitFor<StageBuffDialog>()->BtnBattle);
      win();
    }
    // Islands lie in a list that starts at 0, so the third is at index 2. chooseStage() takes one
    // off by itself, so the cave stays 5 there.
    tap(waitFor<QuestPanel>()->islandItems[coast - 1]->ButtonIcon);
    wait();
    tap(chooseStage(cave)->BtnGo);
    win();
    // The cave's result goes to the server by a request of its own. One such request shows that it
    // was played as a hidden stage and that the five battles before it were not.
    EXPECT_EQ(timesAsked(ProtocolIds::BATTLE_HIDDEN_RESULT_SUBMIT), 1);
    tap(waitFor<QuestPanel>()->Home);
  }

  void givesAHeroAnotherWeapon() {
    HeroJob job = account().heros.first()->job;
    visit(CASTLE, MENUID_SWITCH_JOB);
    auto weapons = waitFor<HeroJobChoicePanel>();
    tap(weapons->rightBtn);
    tap(weapons->applyBtn);
    tap(waitFor<HeroJobChoiceSubTypePanel>()->ComfirmBtn);
    // The first hero is looked up anew at each try, so the change is seen even if the hero's
    // object is replaced.
    EXPECT_TRUE(until([&] { return account().heros.first()->job != job; }));
    tap(weapons->closeBtn);
  }

  void reapsWhatHeHasDone() {
    tap(waitFor<MissionSidePanel>()->ImgBg);
    auto missions = waitFor<MissionPopUp>();
    tap(missions->TogDaily);
    tap(part<DailyMissionItem>()->BtnDailyReceive);
    takeRewards();
    // The missions are closed before the next building is visited, as they would lie over it.
    tap(missions->BtnClose);

    visit(ACHIEVEMENT, MENUID_ACHIEVEMENT);
    auto deeds = waitFor<AchievementPopup>();
    tap(part<AchievementItem>()->BtnReceive);
    takeRewards();
    tap(deeds->BtnClose);
  }
};

// The order of play is the order of these lines and not that of the methods above: goesToTheFeast
// stands near the start of the second day there but is played after the clan. Before a chapter is
// moved, look at what it takes from earlier ones, such as the first friend, the new name or the
// level reached.
TEST_F(JourneyTest, TwoDaysFromTheFirstHeroToTheTower) {
  CHAPTER(followsPip);
  CHAPTER(findsThreeMoreHeroes);
  CHAPTER(readsHisMail);
  CHAPTER(opensAChest);
  CHAPTER(teachesAHero);
  CHAPTER(clearsTheFirstIsland);
  CHAPTER(winsACompanion);
  CHAPTER(setsHisWorkersToWork);
  CHAPTER(raisesTheCastle);
  CHAPTER(makesAWish);
  CHAPTER(goesShopping);
  CHAPTER(entersADungeon);
  CHAPTER(makesFriends);
  CHAPTER(namesWhoInvitedHim);
  CHAPTER(takesAName);
  CHAPTER(becomesAVip);

  // From here on the chapters run in a client that was closed and opened again, so what they use
  // from the first day has come back from the server.
  CHAPTER(comesBackInTheMorning);
  CHAPTER(trainsASkill);
  CHAPTER(pressesOnIntoTheCopperHills);
  CHAPTER(enhancesAWeapon);
  CHAPTER(setsAJewel);
  CHAPTER(usesTheWorkshop);
  CHAPTER(upgradesAHelmet);
  CHAPTER(joinsAClan);
  CHAPTER(goesToTheFeast);
  CHAPTER(fightsInTheArena);
  CHAPTER(climbsTheTower);
  CHAPTER(findsTheSmugglersCave);
  CHAPTER(givesAHeroAnotherWeapon);
  CHAPTER(reapsWhatHeHasDone);
}

}  // namespace
}  // namespace Kiv
