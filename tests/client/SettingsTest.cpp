#include "assets/SoundManager.h"
#include "features/home/HomePanel.h"
#include "features/settings/Lang.h"
#include "features/settings/SettingPanel.h"
#include "features/settings/shared/PlayerIconPanel.h"
#include "startup/scenes/CommLoadingController.h"
#include "tests/support/client/DrawnClientTest.h"
#include "tests/support/client/OutsideServices.h"
#include "ui/dialogs/Popups.h"
#include "ui/dialogs/SettingRenamePopUp.h"
#include "ui/dialogs/SmallPopups.h"

namespace Kiv {
namespace {

struct SettingsTest : BothScreensTest {
  Ref<SettingPanel> openSettings(int tab = 0) {
    tap(waitFor<HomePanel>()->PlayerIcon);
    auto panel = waitFor<SettingPanel>();
    tap(panel->TabGroup[tab]);
    return panel;
  }
  Ref<DAOGameAccount> account() { return mvc()->Find<AccountModel>()->GameAccount; }

  void enterName(const std::string& name) {
    auto popUp = waitFor<SettingRenamePopUp>();
    type(*popUp->InputName, name);
    tap(popUp->BtnOk);
  }
  void enterCode(const std::string& code) {
    auto popUp = waitFor<RedemptionCodePopup>();
    type(*popUp->InputField, code);
    tap(popUp->ConfirmBtn);
  }
  void logOut() {
    tap(openSettings(1)->BtnLogout);
    tapText("Yes");
    EXPECT_TRUE(until([this] { return bool(view<CommLoading>()); }, 2));
    ASSERT_TRUE(waitFor<LoginPanel>());
  }
};
ON_BOTH_SCREENS(SettingsTest);

TEST_P(SettingsTest, ThePlayerTakesAName) {
  playAsVeteran();
  auto panel = openSettings();
  picture("settings");
  EXPECT_TRUE(sees("Server time: 2024-05-15 10:00:"));
  EXPECT_FALSE(panel->FaceBookBtn->running()) << "no social service is installed";
  int gems = account()->gem;

  tap(panel->BtnRename);
  enterName("  ");
  EXPECT_TRUE(sees("Type a name first."));
  enterName("Veteran");
  EXPECT_TRUE(sees("That is your name already."));
  EXPECT_EQ(timesAsked(ProtocolIds::RENAME), 0);

  world.accountBy("uuid", "somebody").data["name"] = "Taken";
  enterName("Taken");
  EXPECT_TRUE(sees("Somebody else has that name."));
  leaveUnanswered(ProtocolIds::RENAME);
  enterName("A&B=<b>");
  EXPECT_TRUE(sees("Try again", 60));
  mend();
  tapText("Try again");
  EXPECT_TRUE(closes<SettingRenamePopUp>());
  EXPECT_EQ(panel->PlayerName->text(), "A&B=<b>");
  EXPECT_EQ(account()->gem, gems) << "the first one is free";

  tap(panel->BtnRename);
  enterName("Second");
  EXPECT_TRUE(sees("You can change your name once a day."));

  panel = {};
  sleepFor(24 * 3600);
  playAsVeteran();
  gems = account()->gem;
  tap(openSettings()->BtnRename);
  EXPECT_EQ(waitFor<SettingRenamePopUp>()->Pay->text(), "100");
  picture("settings, name");
  account()->gem = 99;
  view<SettingRenamePopUp>()->RefreshView();
  EXPECT_EQ(view<SettingRenamePopUp>()->Pay->text(), "<color=red>100</color>");
  enterName("Second");
  EXPECT_TRUE(sees("You need more gems for a new name."));
  account()->gem = gems;
  enterName("Second");
  EXPECT_TRUE(sees("You have a new name."));
  EXPECT_EQ(account()->gem, gems - 100);

  EXPECT_TRUE(closes<SettingRenamePopUp>());
  tap(view<SettingPanel>()->BtnRename);
  type(*waitFor<SettingRenamePopUp>()->InputName, "Third");
  for (bool isTyping : {true, false}) {
    input().feed({.kind = InputEvent::Kind::Key, .key = Key::Back});
    wait();
    EXPECT_NE(bool(view<ExitGamePopup>()), isTyping) << "the back key ends the typing first";
  }
}

TEST_P(SettingsTest, ThePlayerPicksAPictureAndFollowsLinks) {
  playAsVeteran();
  onServer().data["flags"].as_object()["vipTime"] = account()->flags->vipTime = 0;
  auto panel = openSettings();
  tap(panel->BtnPhoto);
  auto picker = waitFor<PlayerIconPanel>();
  tap(picker->AvatarContent->child(3));
  picture("settings, pictures");
  tap(picker->BtnOK);
  EXPECT_TRUE(sees("This picture is for VIP members."));

  tap(picker->AvatarContent->child(1));
  EXPECT_EQ(picker->TextDesc->text(), "A bold face.");
  tap(picker->TabGroud[1]);
  tap(picker->FrameContent->child(2));
  tap(picker->BtnOK);
  EXPECT_TRUE(sees("This frame is for VIP members."));
  tap(picker->FrameContent->child(1));
  picture("settings, frames", 3);
  tap(picker->BtnOK);
  EXPECT_TRUE(closes<PlayerIconPanel>());
  EXPECT_TRUE(until([&] { return account()->icon == 2 && account()->border == 2; }));

  tap(panel->ImageCopy);
  EXPECT_EQ(phone->copied, lowerCase(account()->idCode));
  tap(panel->BtnHelp);
  tap(panel->ComminutyBtn);
  auto community = waitFor<SettingComminutyPopup>();
  picture("settings, community", 3);
  tap(community->ButtonYouTube);
  EXPECT_EQ(join(phone->opened, " "), "https://meadow.example/help https://meadow.example/films");
  tap(community->ButtonClose);
  tap(panel->BtnClose);
  EXPECT_TRUE(closes<SettingPanel>());
}

TEST_P(SettingsTest, AGiftCodeIsGoodOnce) {
  playAsVeteran();
  tap(openSettings()->ExchangeBtn);
  enterCode("WRONG");
  wait();
  EXPECT_FALSE(view<CommRewardShowcase>());
  int gems = account()->gem;
  enterCode("MEADOW");
  auto gift = waitFor<CommRewardShowcase>();
  EXPECT_FALSE(view<RedemptionCodePopup>());
  EXPECT_EQ(account()->gem, gems + 100);
  picture("settings, gift");
  tap(gift->BtnClose);
  tap(view<SettingPanel>()->ExchangeBtn);
  enterCode("MEADOW");
  EXPECT_TRUE(sees("You have this reward already."));
}

TEST_P(SettingsTest, SoundAndLanguageOutlastTheRun) {
  playAsVeteran();
  auto panel = openSettings(1);
  tap(panel->ToggleSfx);
  picture("settings, options");

  tap(panel->DpdLanguage);
  tapText("简体中文");
  tapText("Cancel");
  wait();
  EXPECT_EQ(panel->DpdLanguage->index(), 0);
  tap(panel->DpdLanguage);
  picture("settings, languages");
  tapText("简体中文");
  tapText("OK");
  panel = {};  // with its pictures, which belong to this run
  EXPECT_TRUE(sees("城堡")) << "home is entered anew";
  EXPECT_FALSE(view<SettingPanel>());
  GameLaunch::LaunchOptions::Current().asksWhoPlays = true;
  launch();
  EXPECT_TRUE(sees("继续游戏", 20));
  picture("chinese, login");
  ASSERT_TRUE(playToHome());
  EXPECT_TRUE(sees("城堡"));
  picture("chinese, home", 2);
  panel = openSettings(1);
  picture("chinese, settings");
  EXPECT_FALSE(panel->ToggleSfx->IsChecked());
  EXPECT_TRUE(panel->ToggleBgm->IsChecked());
  EXPECT_EQ(SoundManager::Instance()->GetFloat("BattleVolume"), -80);
  EXPECT_EQ(SoundManager::Instance()->GetFloat("MusicVolume"), 0);
}

TEST_P(SettingsTest, AGuestWhoLogsOutKeepsHisAccount) {
  playAsVeteran();
  std::string id = account()->accountId;
  onServer().hidden.erase("deviceId");  // a server need not know guests by their device
  tap(openSettings(1)->ToggleBgm);
  tap(view<SettingPanel>()->BtnClose);
  ASSERT_TRUE(closes<SettingPanel>());
  preferences().set("PLAYER_PREF_LANGUAGE", int(SystemLanguage::ChineseSimplified));
  logOut();
  EXPECT_FALSE(preferences().has("PLAYER_PREF_LANGUAGE"));
  EXPECT_EQ(SoundManager::Instance()->GetFloat("MusicVolume"), 0) << "as the settings say from now on";
  ASSERT_TRUE(playToHome());
  EXPECT_EQ(account()->accountId, id);
}

TEST_P(SettingsTest, ALinkedAccountIsFoundOnAnotherDevice) {
  OutsideServices services;
  playAsVeteran();
  std::string id = account()->accountId;
  int gems = account()->gem;
  EXPECT_TRUE(view<HomePanel>()->BtnFaceBook->running());
  auto panel = openSettings();
  picture("settings, link");

  refuse(ProtocolIds::ACCOUNT_FB_BIND);
  tap(panel->FaceBookBtn);
  EXPECT_TRUE(sees("That is not possible."));
  mend();
  tap(panel->FaceBookBtn);
  EXPECT_TRUE(sees("Your account is linked"));
  picture("settings, linked", 3);
  EXPECT_EQ(account()->gem, gems + 100);
  EXPECT_FALSE(view<HomePanel>()->BtnFaceBook->running());
  tap(panel->FaceBookBtn);
  EXPECT_EQ(timesAsked(ProtocolIds::ACCOUNT_FB_BIND), 2);

  onServer().hidden.erase("deviceId");
  forget();
  launch();
  ASSERT_TRUE(until([&] {
    if (auto news = view<AnnouncementPanel>()) tap(news->BtnClose);
    return bool(loginButton());
  }));
  tap(view<LoginPanel>()->BtnFBLogin);
  ASSERT_TRUE(reaches<HomeScene>());
  EXPECT_EQ(account()->accountId, id);

  logOut();
  EXPECT_FALSE(services.social->signedIn);
  EXPECT_FALSE(preferences().has("wex.guest.account.id")) << "or the next one at this device would be she";
}

TEST(LangTest, FindsLanguagesByNameAndNumber) {
  using enum SystemLanguage;
  auto english = Lang::GetLang(English);
  for (const char* name : {"EN", "english", "en"}) EXPECT_EQ(Lang::GetLang(name), english);
  EXPECT_EQ(english->ToString(), "ietf-English-English-en");
  EXPECT_EQ(Lang::GetSysLang("english"), Unknown);
  EXPECT_EQ(Lang::GetSysLang("sr-BA"), SystemLanguage(31));
  EXPECT_EQ(Lang::GetLang(SystemLanguage(40))->codeName, "zh-HANS");
  EXPECT_FALSE(Lang::GetLang(Unknown));
  ForgetSingletons();
}

}  // namespace
}  // namespace Kiv
