/*
 * Starts the whole client against a demo world and plays it from launch through login to the home
 * scene, mostly while something is broken. A test sets its fault first, in the answers of the web,
 * in the content or in the saved files, then launches and looks at what the player is shown: a
 * question with a button that leads on, or the version line of the login screen, which tells which
 * set of content is in use. The later tests start from a running game and cover logout, scene
 * switches and jumps between screens; the last ones call single functions without a launch.
 */
#include <sys/resource.h>

#include <csignal>
#include <fstream>

#include "core/AccountModel.h"
#include "core/AppConfig.h"
#include "features/arena/GlobalRankingPanel.h"
#include "features/dungeons/shared/SceneDungeon.h"
#include "features/tower/PagodaRankingPanel.h"
#include "framework/assets/ResourceManager.h"
#include "framework/LuaScriptManager.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "net/ProtocolIds.h"
#include "startup/launch/ServerListNode.h"
#include "startup/launch/WebConfig.h"
#include "startup/login/AnnouncementController.h"
#include "startup/login/LoginController.h"
#include "startup/login/SlashDialogController.h"
#include "startup/login/SlashPanel.h"
#include "startup/scenes/JumpController.h"
#include "tests/support/client/ClientTest.h"
#include "ui/dialogs/CommonConfirmDialog.h"

namespace Kiv {
namespace {

struct LaunchTest : ClientTest {
  /// Plays until something goes wrong and the player is asked how to go on. A refused login leaves the panel
  /// with its buttons.
  bool isAsked() {
    // Remembers that the login button has been clicked. The first look that finds the button gets
    // false from exchange and clicks it; a later look that still finds one gets true, which means
    // that the login was refused.
    bool pressed = false;
    return until([&] {
      if (auto news = view<AnnouncementPanel>()) news->BtnClose->clicked({});
      auto login = loginButton();
      if (login && std::exchange(pressed, true)) return true;
      if (login) login->clicked({});
      return bool(wayOn());
    });
  }
  /// A question that the player can answer: the text of its button that goes on, or nothing.
  Ref<Button> wayOn() {
    // The launch dialog can hang at the root or below LaunchScreen, so both paths are tried, and
    // it goes before the dialogs of the login.
    auto launch = findNode("LaunchCanvas/Dialog/Box/Buttons/BtnSure");
    if (!launch) launch = findNode("LaunchScreen/LaunchCanvas/Dialog/Box/Buttons/BtnSure");
    if (launch) return launch->component<Button>();
    if (auto dialog = view<SlashDialog>()) return dialog->BtnYes;
    if (auto dialog = view<CommonConfirmDialog>()) {
      // The last button is taken for the one that goes on. A dialog without buttons gives null,
      // which isAsked counts as no question yet.
      auto buttons = dialog->node().componentsBelow<Button>(false);
      return buttons.empty() ? nullptr : buttons.last();
    }
    return {};
  }
  // Gives an empty text if the login screen does not come, so that a comparison with a version
  // fails with a readable message and nothing is read through null.
  std::string versionAfterLaunch() {
    launch();
    auto splash = waitFor<SlashPanel>();
    return splash ? splash->TextVersion->text() : "";
  }
};

TEST_F(LaunchTest, ANewPlayerComesHomeAndIsKnownTheNextTime) {
  launch();
  auto news = waitFor<AnnouncementPanel>();
  ASSERT_TRUE(news);
  EXPECT_EQ(news->TxtTittle->text(), "The first harvest is in");
  ASSERT_TRUE(playToHome());
  std::string player = mvc()->Find<AccountModel>()->GameAccount->accountId;
  EXPECT_TRUE(findNode("Island"));
  EXPECT_TRUE(mainCamera());

  launch();
  ASSERT_TRUE(reaches<HomeScene>());  // without a tap
  EXPECT_EQ(mvc()->Find<AccountModel>()->GameAccount->accountId, player);
  // Still one account on the server: the second launch has found the old player and made no new
  // one.
  EXPECT_EQ(world.accounts().size(), 1u);
}

TEST_F(LaunchTest, ScriptsChangeWhatThePlayerSees) {
  launch();
  auto splash = waitFor<SlashPanel>();
  ASSERT_TRUE(splash);
  EXPECT_EQ(splash->TextVersion->text(), "App:v1.0.0 Res:v1.0.0   -   First Harvest season");
  // The scripts keep this counter in a global of their own. It has to grow by exactly one with
  // each frame, so 10 frames add 10.
  auto frames = [] { return LuaScriptManager::Instance()->GetLuaEnv()->get("Frames").as<int>(); };
  int before = frames();
  app->frame(10);
  EXPECT_EQ(frames(), before + 10);
}

TEST_F(LaunchTest, TheLoginSceneLooksForNewerContentOnceWhenTheServerHasSome) {
  resources = "9.0.0";
  launch();
  ASSERT_TRUE(until([this] { return bool(view<SlashPanel>()); }));
  auto languages = LanguageMgr::Instance();
  languages->SetupLanguage(languages->currenLang(), {});
  EXPECT_TRUE(playToHome());
  EXPECT_EQ(ToLang("TEXT_YES"), "Yes") << "the texts are those of the newer content";
  // One request belongs to the first attempt and one to the attempt after the look for newer
  // content. A third would mean that the scene looks again although the server's 9.0.0 is still
  // out of reach.
  EXPECT_EQ(asked.where([](const std::string& name) { return name == "encrypt"; }).size(), 2);
}

TEST_F(LaunchTest, ScriptsThatSomebodyHasChangedDoNotRun) {
  launch();
  ASSERT_TRUE(waitFor<SlashPanel>());
  Folder scripts((saved_ / "Lua").string());
  scripts.write("Hotfix.lua", "error('I was not delivered')");
  // Read before the file is spoiled, so that the comparison at the end is with the script as it
  // was delivered.
  auto main = scripts.read("Main.lua");
  scripts.write("Main.lua", "cut of");
  launch();  // brings them anew
  EXPECT_TRUE(waitFor<SlashPanel>());
  EXPECT_EQ(scripts.read("Main.lua"), main);
}

TEST_F(LaunchTest, EveryFailureEndsInAQuestionWithAWayOn) {
  expectComplaint("nobody is there");
  expectComplaint("Load Config Failure");
  expectComplaint("no member \"uuid\"");
  expectComplaint("major.minor");
  // The faults range from no answer at all, with status 0, to answers that arrive well and are of
  // no use: a page in place of JSON, data without its members, a verRes of "new" that has no
  // major.minor, or a number where an object belongs.
  const std::pair<const char*, WebAnswer> faults[] = {
      {"config/", {.status = 0, .error = "nobody is there"}},
      {"config/", {.status = 500}},
      {"config/", {.status = 200, .body = "<html>"}},
      {"config/", {.status = 200, .body = R"({"data": {}})"}},
      {"config/",
       {.status = 200,
        .body = R"({"code": 0, "data": {"props": {"verApp": "1.0.0", "verRes": "new", "timeZone": "GMT+8",
                    "gameServer": {"host": "demo", "port": 80}}}})"}},
      {"encrypt", {.status = 0, .error = "nobody is there"}},
      {"p=10002", {.status = 0, .error = "nobody is there"}},
      {"p=10002", {.status = 200, .body = R"({"code": 1, "data": null})"}},
      {"p=10002", {.status = 200, .body = R"({"code": 0, "data": 7})"}},
  };
  for (const auto& [place, answer] : faults) {
    SCOPED_TRACE(std::string(place) + " " + std::to_string(answer.status) + " " + answer.body);
    forget();
    breakAt(place, answer);
    launch();
    EXPECT_TRUE(isAsked());
    wait();  // the question may still be on its way
    // The fault is taken away before the button is clicked, so that the new attempt can succeed.
    // Where a refused login has left only the panel there is no button to go on, and playToHome
    // logs in by itself.
    mend();
    if (auto button = wayOn()) button->clicked({});
    EXPECT_TRUE(playToHome());
  }
}

TEST_F(LaunchTest, DamagedContentEndsInAQuestionToo) {
  expectComplaint("ends too early");
  expectComplaint("LoginPanel is missing or damaged");
  expectComplaint("the game settings are missing");
  // The damage is done to a copy, since other tests read the same world. The process id in its
  // name keeps test runs apart that go on at the same time.
  auto whole = world_, copy = std::filesystem::temp_directory_path() / ("world-" + std::to_string(getpid()));
  std::filesystem::copy(whole, copy, std::filesystem::copy_options::recursive);
  world_ = copy;
  const std::pair<const char*, const char*> faults[] = {
      {"UI/Slash/LoginPanel.json", "The download was interrupted"},
      {"gameconfig.json", "The download was interrupted"},
      {"Export/AppInfo/AppConfig.json", "AppConfig Init Fail!"},
      {"Export/AppInfo/GameSetting.json", "The game cannot start"}};
  for (auto [file, question] : faults) {
    SCOPED_TRACE(file);
    forget();
    // A single open brace is what a file looks like whose end is missing: it is there and can be
    // read, but does not parse.
    std::ofstream(copy / "content" / file) << "{";
    launch();
    EXPECT_TRUE(isAsked());
    EXPECT_TRUE(sees(question));
    // The whole file comes back before the next round, so that each question has one damaged file
    // as its cause.
    std::filesystem::copy(
        whole / "content" / file, copy / "content" / file, std::filesystem::copy_options::overwrite_existing);
  }
  quit();
  std::filesystem::remove_all(copy);
}

TEST_F(LaunchTest, AnOldApplicationIsToldToGetANewerOne) {
  version = "1.2.0";
  launch();
  ASSERT_TRUE(until([this] { return bool(wayOn()); }));
  wayOn()->clicked({});
  app->frame(30);
  // The whole list is compared, so one click must open the shop's page once and nothing else.
  EXPECT_EQ(phone->opened, (List<std::string>{"market://details?id=" + phone->packageId()}));
  EXPECT_TRUE(wayOn()) << "the question must stay, for there is no way on without";
}

constexpr std::string_view delivered = "App:v1.0.0 Res:v1.0.0   -   First Harvest season",
                           newest = "App:v1.0.0 Res:v1.1.0   -   Long Evenings season";

TEST_F(LaunchTest, NewerContentIsFetchedOnceAndACutDownloadGoesOn) {
  expectComplaint("the line is cut");
  offersContent = true;
  breakAt("content/Scripts", {.status = 0, .error = "the line is cut"});
  // Only the scripts fail, so other files of the new set have arrived by now. The set is used
  // whole or not at all, and the version stays at the delivered one.
  EXPECT_EQ(versionAfterLaunch(), delivered) << "nothing of a half set";
  mend();
  // Cleared so that the list holds the requests of the next launch alone; the file that came
  // through before the cut must not be among them.
  asked.clear();
  EXPECT_EQ(versionAfterLaunch(), newest);
  EXPECT_FALSE(asked.contains("content/Export/AppInfo/AppConfig.json")) << "it is here already";

  asked.clear();
  EXPECT_EQ(versionAfterLaunch(), newest);
  // With everything in place a launch asks for the index and its signature, in this order, and for
  // no file of the set.
  EXPECT_EQ(asked.where([](const std::string& name) { return name.starts_with("content/"); }),
            (List<std::string>{"content/index.json", "content/index.json.sig"}));
}

TEST_F(LaunchTest, AContentServerMayStayBroken) {
  expectComplaint("catalog");
  expectComplaint("index.json");
  expectComplaint("fetch");
  expectComplaint("arrived damaged");
  expectComplaint("not genuine");
  expectComplaint("set aside");
  const std::pair<const char*, WebAnswer> faults[] = {
      {"content/index.json", {.status = 404}},
      {"content/index.json", {.status = 0, .error = "nobody is there"}},
      {"index.json.sig", {.status = 200, .body = "not ours"}},
      {"content/news.json", {.status = 200, .body = "{}"}},
      {"content/Scripts", {.status = 404}}};
  offersContent = true;
  // A round goes through four launches: broken with nothing saved gives the delivered set, mended
  // gives the newest, broken again keeps the newest, and broken with the saved files deleted falls
  // back to the delivered one.
  for (const auto& [place, answer] : faults) {
    SCOPED_TRACE(std::string(place) + " " + std::to_string(answer.status));
    forget();
    breakAt(place, answer);
    EXPECT_EQ(versionAfterLaunch(), delivered);
    mend();
    EXPECT_EQ(versionAfterLaunch(), newest);
    breakAt(place, answer);
    EXPECT_EQ(versionAfterLaunch(), newest) << "what is here and whole stays";
    quit();
    for (const char* part : {"files", "catalogues"}) std::filesystem::remove_all(saved_ / "content" / part);
    EXPECT_EQ(versionAfterLaunch(), delivered) << "the newest is not whole any more";
    EXPECT_TRUE(playToHome());
    mend();
  }

  forget();
  // Up to here the delivered 1.0.0 was good enough to play with. Now the game server asks for
  // 1.1.0, so falling back is no way out and the player has to be asked.
  resources = "1.1.0";
  breakAt("content/index.json", {.status = 404});
  launch();
  EXPECT_TRUE(sees("The download was interrupted")) << "the game server wants newer content";
  mend();
  tap(wayOn());
  EXPECT_TRUE(playToHome());
}

TEST_F(LaunchTest, DamagedDownloadsHealInOneStart) {
  offersContent = true;
  launch();
  ASSERT_TRUE(waitFor<SlashPanel>());
  quit();
  expectComplaint("stays in use");
  expectComplaint("set aside");
  Folder files((saved_ / "content/files").string());
  // The files keep their names and lose what is in them. A look at whether they exist would find
  // nothing wrong.
  for (const FileEntry& file : files.list("")) files.write(file.name, "");
  std::filesystem::remove_all(saved_ / "Lua");
  launch();
  auto splash = waitFor<SlashPanel>();
  ASSERT_TRUE(splash);
  EXPECT_EQ(splash->TextVersion->text(), "App:v1.0.0 Res:v1.1.0   -   Long Evenings season");
}

TEST_F(LaunchTest, WhateverStandsInThePlaceOfASavedFileEndsNoStart) {
  expectComplaint("stays in use");
  namespace fs = std::filesystem;
  // Each kind defeats a simple way of saving: a folder with something in it is not removed like a
  // file, a link would carry the writing out of the save folder, and 3 GB is more than a signed
  // 32-bit size can hold. The big file has one written byte and is then stretched, so it takes
  // hardly any room on most file systems.
  const std::pair<const char*, std::function<void(const fs::path&)>> kinds[] = {
      {"folders", [](auto& place) { fs::create_directories(place / "with/more"); }},
      {"links that lead out", [](auto& place) { fs::create_symlink("/proc/version", place); }},
      {"3 GB", [](auto& place) { std::ofstream(place) << "x", fs::resize_file(place, 3ull << 30); }},
  };
  offersContent = true;
  auto starts = [this] {
    launch();
    auto splash = waitFor<SlashPanel>();
    return splash && splash->TextVersion->text().starts_with("App:v1.0.0 Res:v1.1.0");
  };
  ASSERT_TRUE(starts());
  for (const auto& [kind, put] : kinds) {
    SCOPED_TRACE(kind);
    quit();
    // The paths are gathered before anything is replaced, because a folder that changes under its
    // iterator may be listed in part. The same paths are checked again after the start.
    List<fs::path> files;
    for (const auto& entry : fs::recursive_directory_iterator(saved_))
      if (entry.is_regular_file()) files.add(entry.path());
    // Guards the loops below, which would pass without a single file.
    EXPECT_GT(files.size(), 10);
    for (const fs::path& file : files) {
      fs::remove(file);
      put(file);
    }
    setFolders({}, {});
    preferences().has("");  // a new process reads them anew
    EXPECT_TRUE(starts());
    quit();
    // symlink_status looks at the link itself, where is_regular_file on the path would follow it
    // and accept its target. The limit of 1 << 30 bytes, 1 GiB, finds a stretched file that was
    // left as it was.
    for (const fs::path& file : files)
      EXPECT_TRUE(fs::is_regular_file(fs::symlink_status(file)) && fs::file_size(file) < 1 << 30) << file;
  }
  // The reverse case: a plain file stands where a whole folder belongs.
  for (const char* folder : {"content", "Lua"}) {
    SCOPED_TRACE(folder);
    quit();
    fs::remove_all(saved_ / folder);
    std::ofstream(saved_ / folder) << "a file";
    EXPECT_TRUE(starts());
  }
}

TEST_F(LaunchTest, AFolderThatTakesNoFilesIsNamedAsTheReason) {
  expectComplaint("no room");
  expectComplaint("cannot write");
  expectComplaint("cannot delete");
  offersContent = true;
  std::ofstream(saved_) << "in the folder's place, since rights do not bind every user";
  launch();
  EXPECT_TRUE(sees("cannot save its files"));
  // Once the file is out of the way, the button of the same question has to lead on without a new
  // launch.
  std::filesystem::remove(saved_);
  tap(wayOn());
  EXPECT_TRUE(waitFor<SlashPanel>());
}

TEST_F(LaunchTest, AStorageThatIsNearlyFullIsNamedToo) {
  expectComplaint("cannot write");
  rlimit before;
  getrlimit(RLIMIT_FSIZE, &before);
  auto limitFiles = [&](rlim_t bytes) {
    // Only the soft limit is lowered. An ordinary process cannot raise its hard limit again, so
    // lowering that would bind all tests after this one.
    rlimit limit{bytes, before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &limit);
  };
  // A write beyond the limit sends SIGXFSZ, which ends the process by default. Ignored, it lets
  // the write fail with an error that the game can report. It must be ignored before the limit is
  // set and until the limit is lifted.
  auto handler = signal(SIGXFSZ, SIG_IGN);
  limitFiles(1000);
  launch();
  // Kept in a variable until the limit is lifted, since the limit binds every file that this
  // process writes, a test report included.
  bool isNamed = sees("cannot save its files", 20);
  limitFiles(before.rlim_cur);
  signal(SIGXFSZ, handler);
  EXPECT_TRUE(isNamed);
  tap(wayOn());
  EXPECT_TRUE(waitFor<SlashPanel>());
}

TEST_F(LaunchTest, ContentOfStrangersIsRefused) {
  expectComplaint("not genuine");
  offersContent = true;
  breakAt("index.json.sig", {.status = 200, .body = "not ours"});
  EXPECT_EQ(versionAfterLaunch(), delivered);
  // An index with a wrong signature must not even be saved, or a later start could come upon it.
  EXPECT_FALSE(std::filesystem::exists(saved_ / "content/catalogues"));
}

TEST_F(LaunchTest, ALogoutLeavesNothingOfThePlayer) {
  launch();
  ASSERT_TRUE(playToHome());
  // Held weakly, so that the test does not keep the old model alive itself: lock() gives null only
  // if nobody else holds on to it after the logout.
  Weak<AccountModel> first = mvc()->Find<AccountModel>();
  std::string player = first->GameAccount->accountId;
  first->ClearPlayerStorage();
  first->RequestLogout();
  Notify::NotifyHelper::ChangeScene<SlashScene>(SlashScene::EnterStatus::Logout);

  ASSERT_TRUE(waitFor<LoginPanel>());
  EXPECT_FALSE(first.lock());
  EXPECT_FALSE(mvc()->Find<AccountModel>()->GameAccount);
  world.accounts().begin()->second.hidden["deviceId"] = "another device";  // so that a new player begins here
  ASSERT_TRUE(playToHome());
  EXPECT_NE(mvc()->Find<AccountModel>()->GameAccount->accountId, player);
}

TEST_F(LaunchTest, AForcedLogoutWorksInTheMiddleOfASwitch) {
  expectComplaint("HTTP 请求过期");
  launch();
  ASSERT_TRUE(playToHome());
  // Each number lets the switch to the home scene get a little further before the logout strikes.
  // Playing home at the end gives the next round the same start.
  for (int frames : {1, 2, 3, 4, 6, 9}) {
    SCOPED_TRACE(frames);
    Notify::NotifyHelper::ChangeScene<HomeScene>();
    app->frame(frames);
    mvc()->Find<AccountModel>()->RequestLogout();
    Notify::NotifyHelper::ChangeScene<SlashScene>(SlashScene::EnterStatus::NetworkError);
    ASSERT_TRUE(waitFor<LoginPanel>());
    ASSERT_TRUE(playToHome());
  }
}

TEST_F(LaunchTest, SwitchingScenesLeavesNothingBehind) {
  launch();
  ASSERT_TRUE(playToHome());
  // A failed ASSERT leaves only this lambda, not the test: the failure is noted and the loops go
  // on.
  auto visit = [this] {
    Notify::NotifyHelper::ChangeScene<HomeScene>();
    app->frame(3);
    ASSERT_TRUE(reaches<HomeScene>());
    app->frame(5);
  };
  // The first visits fill what is kept on purpose, so that it is not counted as a leak.
  for (int i = 0; i < 20; ++i) visit();
  wait(2);  // what a scene still loads is no leak
  int objects = Object::alive(), held = ResourceManager::HeldAddresses();
  for (int i = 0; i < 60; ++i) visit();
  wait(2);
  // One object left behind by each of the 60 visits would add 60, well beyond the 20 allowed for
  // chance. Held addresses have to match exactly.
  EXPECT_NEAR(Object::alive(), objects, 20);
  EXPECT_EQ(ResourceManager::HeldAddresses(), held);
}

struct JumpTest : ClientTest {
  JumpTest() {
    playAsVeteran();
    // Counts how often the message of a jump goes out, which stands for the screen being opened.
    // The members below are initialized before this body runs, so hearing exists by now.
    NotifyCenter::Instance()->Receive(NotifyId::of("SHOW_SOMETHING"), {hearing, [this] { ++opened; }});
  }
  void jump(const char* scene, const char* message = "SHOW_SOMETHING") {
    auto target = make<ConfigJumpPoint>();
    target->scene = scene;
    target->uiMsg = message;
    mvc()->Find<JumpController>()->Jump(target);
  }

  Ref<Object> hearing = make<Object>();
  int opened = 0;
};

TEST_F(JumpTest, AScreenOpensWhenItsSceneIsThere) {
  jump("SceneHome");  // is here already
  app->frame(3);
  EXPECT_EQ(opened, 1);
  jump("SceneDungeon");
  app->frame(2);
  // The switch is still under way, so the message has to be held back; sent now, it would come
  // before the scene that should show the screen.
  EXPECT_EQ(opened, 1);
  ASSERT_TRUE(reaches<Scene::View::SceneDungeon>());
  app->frame(3);
  EXPECT_EQ(opened, 2);
}

TEST_F(JumpTest, TheRankingsHaveNoOtherDoor) {
  jump("ScenePagoda", "REQUEST_CLIMBING_TOWER_RANKING");
  EXPECT_TRUE(waitFor<PagodaRankingPanel>());
  jump("SceneArena", "C2S_ARENE_RANK_INFOS");
  EXPECT_TRUE(waitFor<GlobalRankingPanel>());
}

TEST_F(JumpTest, AClosedDoorSaysSo) {
  constexpr int clans = 9;
  // A condition that cannot be found counts as not met: the door stays closed and says so.
  Config::GameConfigMgr::Instance()->FindJumpPoint(clans)->conditionId = 9999;  // which nobody has described
  Notify::NotifyHelper::Send(GameNotifyIds::JUMP_2_UI, clans);
  EXPECT_TRUE(sees("Locked"));
}

TEST_F(JumpTest, OneThatIsOvertakenOpensNothingLater) {
  jump("SceneDungeon");
  Notify::NotifyHelper::ChangeScene<HomeScene>();
  wait(3);
  ASSERT_TRUE(reaches<HomeScene>());
  // Entered in another way, the dungeon must not set off the message of the jump that was given
  // up.
  Notify::NotifyHelper::ChangeScene<Scene::View::SceneDungeon>();
  ASSERT_TRUE(reaches<Scene::View::SceneDungeon>());
  wait();
  EXPECT_EQ(opened, 0);
}

TEST_F(JumpTest, OnlyScenesWithAPlaceOnTheMapAreDestinations) {
  expectComplaint("no jump point can lead");
  for (const char* scene : {"SceneWishing", "SceneSlash", "SceneBattle"}) jump(scene);
  // Gives a switch that should not happen the time to show itself.
  wait();
  EXPECT_TRUE(isIn<HomeScene>());
  EXPECT_EQ(opened, 0);
}

TEST_F(LaunchTest, DevelopersChooseTheirServer) {
  launch();
  ASSERT_TRUE(until([] { return !all<GameLaunch::ServerListNode>(true).empty(); }));
  auto server = [](const char* platform, const char* name) {
    auto made = make<App::GameServer>();
    made->plat = platform;
    made->props = make<App::GameServerProps>();
    made->props->name = name;
    return made;
  };
  // A reference to the list that WebConfig holds, so that the assignment and the sorting change
  // what the node reads in RefreshData.
  auto& servers = App::WebConfig::Instance()->ServerListData;
  servers = {server("ios", "One"), server("Android", "Two"), server("android", "Three")};
  servers.sort(App::WebConfig::SortServerList);
  auto list = all<GameLaunch::ServerListNode>(true).first();
  std::string chosen;
  auto hearing = make<Object>();
  list->onEnvSelected = {hearing, [&](const Ref<App::GameServer>& one) { chosen += one->props->name + " "; }};
  list->Init();
  list->RefreshData();
  for (const auto& entry : list->node().componentsBelow<Button>()) entry->clicked({});
  // The buttons are clicked in the order in which they stand, so this is the sorted order:
  // android, Android, ios. Comparing plain bytes would put Android first, since 'A' is 65 and 'a'
  // is 97.
  EXPECT_EQ(chosen, "Three Two One ");
}

TEST(WebConfig, IsAskedForByTheFirstThreePartsOfTheVersion) {
  auto config = make<AppConfig>();
  config->serverListURL = "https://host/base";
  AppConfig::SetInstance(config);
  config->appVersion = "1.4.2.311";
  EXPECT_EQ(App::WebConfig::Instance()->GetServerListURL(),
            "https://host/base/project/pelun/android?version=1.4.2");
  // With two parts there is no third to ask for, and the call throws instead of sending a
  // shortened version.
  config->appVersion = "1.4";
  EXPECT_THROW(App::WebConfig::Instance()->GetServerListURL(), Failure);
}

TEST(Announcements, ShowThemselvesAsOftenAsTheySay) {
  using Record = DAOAnnouncement;
  // The preference holds the id of the announcement shown last and the time of it, with a bar
  // between. Each call writes it anew, so the checks do not depend on each other.
  auto shows = [](int type, int showType, const char* last, DateTime now) {
    Record one;
    one.id = "7";
    one.type = type;
    one.showType = showType;
    preferences().set("wex.announcement.shown.id", last);
    return AnnouncementController::ShowsByItself(one, now);
  };
  // Only 20 seconds lie between the two, but midnight does as well: "once a day" goes by the date
  // and not by 24 hours.
  DateTime evening(2024, 5, 1, 23, 59, 50), morning(2024, 5, 2, 0, 0, 10);
  const char* shown = "7|2024-05-01 08:00:00";
  EXPECT_FALSE(shows(Record::TYPE_NORMAL, Record::SHOW_TYPE_DAY, shown, evening));
  EXPECT_TRUE(shows(Record::TYPE_NORMAL, Record::SHOW_TYPE_DAY, shown, morning));
  // Another id, or a time that cannot be read, counts as not shown yet.
  EXPECT_TRUE(shows(Record::TYPE_NORMAL, Record::SHOW_TYPE_DAY, "8|2024-05-01 08:00:00", evening));
  EXPECT_TRUE(shows(Record::TYPE_NORMAL, Record::SHOW_TYPE_DAY, "7|yesterday", evening));
  EXPECT_TRUE(shows(Record::TYPE_NORMAL, Record::SHOW_TYPE_LOGIN, shown, evening));
  // Maintenance is shown even where the record says to hide it; the next line has the same setting
  // on a normal one, which stays hidden.
  EXPECT_TRUE(shows(Record::TYPE_MAINTAIN, Record::SHOW_TYPE_HIDE, shown, evening));
  EXPECT_FALSE(shows(Record::TYPE_NORMAL, Record::SHOW_TYPE_HIDE, "", evening));
  // The preferences outlive this test, so the key must not stay for the next one.
  preferences().remove("wex.announcement.shown.id");
}

}  // namespace
}  // namespace Kiv
