// Scripts in the whole client: what a patch that is given out after the release would do.
#include "assets/CommonEffectMgr.h"
#include "core/AccountModel.h"
#include "features/equipment/EquipmentModel.h"
#include "features/equipment/for_scripts/ScriptBindings.h"
#include "features/guide/GuideTargets.h"
#include "features/home/HomePopMenu.h"
#include "features/mail/MailModel.h"
#include "features/mail/MailPopUp.h"
#include "framework/LuaScriptManager.h"
#include "net/ProtocolIds.h"
#include "tests/support/client/ClientTest.h"

using namespace Kiv;

namespace {

// The patch declares a screen and opens it when SHOW_RECALIBRATION is sent; wire() then fills it
// and connects its buttons. posted, asked and opening are globals, so that the test can read them
// afterwards. Each replacement calls the original through a local that is declared on a line of
// its own: in "local post = patch(...)" the function would not see post yet and would look for a
// global. The replacement of ShowView changes nothing; it shows that arguments and results pass
// through unharmed.
constexpr std::string_view hotfix = R"lua(
local screen = "UI.View.UIEquipmentRecalibrate"
class("LumoSDK.Mvc.ScriptViews").Declare(screen, "UI/Equipment", "EquipmentRecalibrate", { Layer = "PopupLayer" })

posted = {}
local post
post = patch("Kiv.Models.ArmoryModel", "Post", function(self, protocol, ...)
  posted[#posted + 1] = protocol
  return post(self, protocol, ...)
end)

local send
send = patch("LumoSDK.Mvc.MVCNotifier", "SendNotify", function(self, id, arg, ...)
  if id == "C2S_Recalibrate_Confirm" then asked = arg.Params[2] end
  return send(self, id, arg, ...)
end)

local show
show = patch("Kiv.Utils.MVCViewManager", "ShowView", function(...) return show(...) end)

local function wire(view, mvc)
  local armory = mvc:Find("Kiv.Models.ArmoryModel")
  local piece = mvc:Find("Kiv.Models.EquipmentModel"):bagEquipments()[1]
  view.Equip_name.text = "Piece " .. piece.id
  view.BtnRecalibrate.clicked:add(function()
    armory:Post(class("Kiv.Game.ProtocolIds").EQUIP_RECALIBRATE, { id = piece.id, locks = "" }, function(reply)
      view.LabelPrice:setText(#reply.affixAttrs .. " attributes of kind " .. reply.affixAttrs[1].type)
    end)
  end)
  view.BtnConfirm.clicked:add(function() armory.notifier:SendNotify("C2S_Recalibrate_Confirm", piece.id, "all") end)
  armory.notifier:AddNotify("S2C_Recalibrate_Confirm", function() view:viewManager():CloseView(view) end)
end

class("Kiv.Notify.NotifyHelper").ReceiveByName("SHOW_RECALIBRATION", function()
  local mvc = class("LumoSDK.Core.Framework").Instance().mvc
  opening = mvc:Find("Kiv.Utils.MVCViewManager"):ShowView(screen)
  opening.onStart = function(view) wire(view, mvc) end
end)
)lua";

// Tests offer() a script before or while the client runs, answer() serves it as signed content,
// and run() puts questions to the same Lua environment that the client uses.
class ScriptsTest : public ClientTest {
 protected:
  /// The content server has this script, under the key that the build has made for the demo world.
  void offer(const std::string& script, const std::string& address = "Scripts/Hotfix.lua") {
    offersContent = true;
    // The files are made from the inside out: the listing holds the digest of the script, the
    // index that of the listing, and the signature covers the index. A change to one of them
    // therefore needs all later ones made anew, which is why each offer builds the whole set.
    std::string listing = writeJson(JsonValue{
        {"entries",
         boost::json::array{JsonValue{
             {"address", address},
             {"kind", "text"},
             {"file", "patch.lua"},
             {"labels", boost::json::array{"Lua"}},
             {"size", script.size()},
             {"digest", sha256(script)}}}}});
    // Each offer counts the serial up, so that a second one in the same test is newer than the
    // first.
    std::string index =
        writeJson(JsonValue{{"serial", ++serial_}, {"catalogues", {{"patch", sha256(listing)}}}});
    // The key lies beside the folder of the world and must exist there, as the result is used
    // without a check.
    RsaKey key(*Folder(world_.parent_path().string()).read("content_key"));
    // Replaces the former offer as a whole; no file of an older patch stays behind.
    offered_ = {
        {"patch.lua", script},
        {"patch.json", listing},
        {"index.json", index},
        {"index.json.sig", key.sign(index).bytes}};
  }
  WebAnswer answer(const WebRequest& request) override {
    // Only the last part of the address counts, so "some/folder/patch.lua" finds "patch.lua".
    // Without a slash rfind gives npos, and npos + 1 is 0, which takes the whole address. Whatever
    // is not offered goes to the usual server.
    auto file = offered_.find(request.url.substr(request.url.rfind('/') + 1));
    return file ? WebAnswer{.status = 200, .body = *file} : ClientTest::answer(request);
  }

  std::string run(const std::string& text) {
    try {
      // Several results come back joined by ", ", truth values as True or False, and a chunk
      // without results as an empty text. Globals that a chunk sets stay for the next call.
      return LuaScriptManager::Instance()->GetLuaEnv()->run(text, "test").text();
    } catch (const Failure& failure) {
      // The message takes the place of the result, so a comparison that fails shows the error of
      // the script, and tests can also expect an error by its text.
      return failure.what();
    }
  }

 private:
  Map<std::string, std::string> offered_;
  // Counted up before use, so the first offer has serial 5.
  int serial_ = 4;
};

TEST_F(ScriptsTest, ASignedPatchBringsAScreenThatTheClientLacks) {
  // Offered before the client starts, since the patch has to be fetched and run on the way to the
  // home scene.
  offer(std::string(hotfix));
  playAsVeteran();
  run("class('Kiv.Notify.NotifyHelper').Send('SHOW_RECALIBRATION')");
  // The script opened the screen by its name, while the test waits for it by its C++ type: both
  // must mean the same view.
  auto screen = waitFor<::UI::View::UIEquipmentRecalibrate>();
  ASSERT_TRUE(screen);
  // Lists begin at 0 here and at 1 in Lua, so this is the piece that the script takes as
  // bagEquipments()[1].
  auto piece = mvc()->Find<EquipmentModel>()->bagEquipments()[0];
  EXPECT_EQ(screen->Equip_name->text(), "Piece " + piece->id);
  EXPECT_TRUE(until([&] { return run("return opening.isDone") == "True"; }));
  EXPECT_EQ(run("return opening.view:name()"), "UIEquipmentRecalibrate");

  // First the server refuses, then it does not answer at all. In neither case may the reply
  // function of the script run, which is checked by the price label below.
  refuse(Game::ProtocolIds::EQUIP_RECALIBRATE);
  tap(screen->BtnRecalibrate);
  EXPECT_TRUE(sees("That is not possible."));
  leaveUnanswered(Game::ProtocolIds::EQUIP_RECALIBRATE);
  tap(screen->BtnRecalibrate);
  // A silent server is noticed only after a timeout, hence the longer wait.
  ASSERT_TRUE(sees("Try again", 60));
  EXPECT_EQ(screen->LabelPrice->text().find("attributes"), std::string::npos);
  // The line must work again before the retry, which sends the request of the second tap once more
  // and brings the script its reply at last.
  mend();
  tapText("Try again");
  EXPECT_TRUE(until([&] { return screen->LabelPrice->text() == "2 attributes of kind 2"; }));
  // The way back is longer than it looks: the script sends a notice, the client asks the server,
  // and the notice that answers makes the script close the view.
  tap(screen->BtnConfirm);
  EXPECT_TRUE(closes<::UI::View::UIEquipmentRecalibrate>());
  EXPECT_EQ(piece->affixAttrs.size(), 2);
  // The first two are the two taps on BtnRecalibrate. The retry adds none, as it repeats a request
  // without going through Post, and the last one belongs to the confirmation. Calls on other
  // models must not show up, although they may share the inherited method.
  EXPECT_EQ(run("return posted"), "10026, 10026, 10047") << "and nothing of other models";
  // Params[2] in the script is the second argument after the name of the notice, here the one
  // behind the id of the piece.
  EXPECT_EQ(run("return asked"), "all");
}

TEST_F(ScriptsTest, AFailingReplacementIsOnlyLoggedAlsoWhereADestructorCallsIt) {
  expectComplaint("out of order");
  playAsVeteran();
  // Each replacement runs the original first, then notes that it was called, and only then fails.
  // A flag thus proves that the error was raised, and the work of the original is still done. The
  // local stands inside the loop, so that each function keeps an original of its own.
  run(R"(
    failed = {}
    for method, class in pairs{
      End = "Kiv.UI.ClickHook", playing = "Kiv.Game.EffectPlayHandle", RemoveAll = "LumoSDK.Mvc.MVCNotifier",
      ReleaseAssets = "Kiv.Game.ResourceManager" } do
      local original
      original = patch(class, method, function(...)
        original(...)
        failed[method] = true
        error("out of order")
      end)
    end
  )");
  // The block below makes a ClickHook only to destroy it. An exception that left its destructor
  // would end the whole program, so the error of the script has to be stopped before that.
  auto manager = mvc()->Find<IMVCViewManager>();
  { Kiv::UI::ClickHook ended; }
  auto effects = Game::CommonEffectMgr::Instance();
  // Stopped at once, so the effect is given up while it is being started and its handle is
  // released on that path.
  start(effects->LoadAndPlay("ui_reward_daily_01", Game::CommonEffectType::UI, nullptr), EndWith{effects})
      .stop();
  // One frame lets the loading begin, and the view is closed before it is done.
  manager->ShowOnce<Kiv::UI::MailPopUp>();
  app->frame();
  manager->CloseView<Kiv::UI::MailPopUp>();  // while it loads
  wait();
  // Taking the model out makes it give up what it listens to. All four replacements must have been
  // reached by now.
  mvc()->UnRegister<Models::MailModel>();
  EXPECT_EQ(run("return failed.End, failed.playing, failed.RemoveAll, failed.ReleaseAssets"),
            "True, True, True, True");
  // A tap on a building needs input, views and notices, so it shows that none of them was left
  // half done.
  tapBuilding(BUILD_CATEGORY::CASTLE);
  EXPECT_TRUE(waitFor<Kiv::UI::HomePopMenu>()) << "the client plays on";
}

TEST_F(ScriptsTest, AScriptRunsWhateverFolderItComesFrom) {
  // The folders below "Scripts" turn into the dotted name for require: battle/logic/Below.lua
  // becomes battle.logic.Below.
  offer("return 'from below'", "Scripts/battle/logic/Below.lua");
  launch();
  ASSERT_TRUE(playToHome());
  // The inner parentheses keep only the first result, since require may also return where the
  // module was found.
  EXPECT_EQ(run("return (require 'battle.logic.Below')"), "from below");
}

TEST_F(ScriptsTest, APatchThatFailsInTheLoginSceneIsAskedForAgain) {
  expectComplaint("out of order");
  resources = "9.0.0";
  offer("");
  launch();
  // The client must have reached its first scene before the failing patch is offered, so that the
  // patch meets it there and not earlier.
  ASSERT_TRUE(until([] { return Scenes::Instance() && Scenes::Instance()->CurrentScene; }));
  offer("error('out of order')");
  ASSERT_TRUE(sees("Try again"));
  EXPECT_FALSE(loginButton()) << "without scripts no battle could be fought";
  // The mended patch has to be on the server before the retry, which would otherwise fetch the
  // failing one again.
  offer("mended = true");
  tapText("Try again");
  ASSERT_TRUE(playToHome());
  // Reads as mended and (PublicMsgInterface ~= nil): the patch ran, and the scripts of the battle
  // were loaded after it as well.
  EXPECT_EQ(run("return mended and PublicMsgInterface ~= nil"), "True");
}

TEST_F(ScriptsTest, ScriptsCallAndReplaceTheHelpersOfTheGame) {
  playAsVeteran();
  // Set as globals, because each line below is a chunk of its own and would not see locals of this
  // one.
  run(R"(short, tools = class("Kiv.Game.ClassExtentions"), class("Kiv.Game.UtilTools")
         reward = class("Kiv.Model.Domain.AwardItem"){ rewardId = 7 }
         tasks = class("Kiv.Game.TaskService").Instance())");
  // The order matters, as the lines share one environment: ToMNumber is checked before the next
  // line replaces it for good. Values are converted on the way: the text '5' fits a number, and
  // 'RES_CURRENCY' or 'Currency.COIN' stands for the value of an enumeration. What C++ returns
  // through a parameter follows the result in Lua, and a replacement sets it by count.value: from
  // {3, 0, 0, 9} it takes 3, hence "True, 3".
  const std::pair<const char*, const char*> lines[] = {
      {"return short.ToLang('TEXT_YES') .. short.ToMNumber(12345)", "Yes12.34K"},
      {"patch('Kiv.Game.ClassExtentions', 'ToMNumber', function() return 'many' end) "
       "return tools.GetNeedString(1, 2)",
       "<color=#FFFFFFFF>many</color>/many"},
      {"local fixed = class('Kiv.Game.GameConstants') return fixed.SKILL_COUNT, fixed.JOB_WEAPONS[4], "
       "#fixed.AttrInfos() > 0",
       "5, 4, True"},
      {"return tools.Deserialize(tools.Serialize({reward, 'x'}))[1].rewardId", "7"},
      {"tools.Copy(reward, { rewardAmount = '5', type = 'RES_CURRENCY', other = 1 }) return "
       "reward.rewardAmount, reward.type",
       "5, 21"},
      {"return tools.GetAttribute('SceneAttribute', 'Kiv.Scenes.HomeScene').BgmAddress", "Audio/BGM02"},
      {"return tools.GetAttribute('ViewAttribute', 'Kiv.UI.LoginPanel').LayoutName", "LoginPanel"},
      {"return tools.RandomEnum('Kiv.Game.Enum.CharacterType') < 4", "True"},
      {"local info = class('Kiv.Model.Domain.HeroInfo'){} "
       "info:Refresh(class('Kiv.Game.GameContext').Instance():Account().GameAccount.heros[1]) return "
       "info:Hp() > 0",
       "True"},
      {"patch('Kiv.Game.TaskAction20047', 'Meet', function(self, count, args) count.value = args[1] return "
       "true end) "
       "return tasks:UpdateCondition(20047, 0, {3, 0, 0, 9})",
       "True, 3"},
      {"class('Kiv.Utils.LuaScriptManager').Instance():SafeDoString('inner = 2') return inner", "2"},
      {"local face = class('Kiv.UI.ItemFace').Of('Currency.COIN', 3) return face.id, face.amount", "2, 3"},
      {"local mvc = class('LumoSDK.Core.Framework').Instance().mvc "
       "local formation, team = mvc:Find('Kiv.Models.DeployModel'):GetTeam('DeployType.PVE_POS') "
       "return formation, #team",
       "1, 6"},
      {"return class('Kiv.Battle3.BattleResultHeroInfoPanel').GetOccLevelInfo(1, 0)", "1, 0, 100"},
      {"local hero = class('Kiv.Game.GameContext').Instance():Account().GameAccount.heros[1] "
       "local maker = class('Kiv.Game.HeroConstructer').NewHeroConstructer(hero, nil, 'x', false) "
       "maker:PlayAnimation(nil) return maker:node().name",
       "x"},
      {"local locker = class('LumoSDK.Core.Framework').Instance().mvc:Find("
       "'Kiv.Controllers.ScreenLockerController') "
       "locker:LockScreen() local held = locker:lockerCount() locker:UnlockScreen() "
       "return held, locker:lockerCount()",
       "1, 0"},
      {"local list = class('engine.Node').create('list'):add('LumoSDK.UI.UIScroller') "
       "list:SetData({3, 5, 8}, false, true) return list:DataCount(), list:GetActiveItemDatas()[1]",
       "3, 3"},
      {"local node = class('engine.Node').create('tile') "
       "class('LumoSDK.UI.Extentions.SceneObjectUIExtentions').AddClick(node, function() end, 'click') "
       "return node:component('engine.Clicks') ~= nil",
       "True"},
  };
  for (auto [line, result] : lines) EXPECT_EQ(run(line), result) << line;
}

TEST_F(ScriptsTest, ScriptsReachTablesAssetsAndScenes) {
  playAsVeteran();
  run("tables = class('Kiv.Config.GameConfigMgr').Instance()");
  // Each answer needs only to contain its text, since errors carry more than the part that matters
  // here. Tables of the game refuse to be written, but a script may make rows of its own, such as
  // ConfigReward.
  const std::pair<const char*, const char*> lines[] = {
      {"return tables:config().Items[11101].id", "11101"},
      {"tables:FindItem(11101).maxStack = 1", "ConfigItem.maxStack: it can only be read"},
      {"tables:config().Items[11101] = nil", "it can only be read"},
      {"return class('Kiv.Config.ConfigReward'){rewardId = 7}.rewardId", "7"},
      {"return class('Kiv.Config.ConfigItem'){name = 'TEXT_YES'}.name", "Yes"},
      {"return select('#', tables:FindShopItem(11101))", "3"},
      {"return class('Kiv.Notify.GameNotifyIds').SCENE_SHOWPOPMSG", "SCENE_POPMSG"},
      {"return class('Kiv.Utils.LuaScriptManager').Instance().HasGameStart", "False"},
      {"return class('LumoSDK.Mvc.Mgr.MVCSceneMgr').Instance().IsLoadingComplete", "True"},
      {"return #class('Kiv.Utils.LuaUpdaterExporter').HostCallLua", "6"},
      {"class('Kiv.Game.ResourceManager').LoadAsset('UI/Common/TextEffect', 'engine.Template', "
       "function(asset) "
       "loaded = asset.address class('Kiv.Game.ResourceManager').ReleaseAsset(loaded) end) return 'asked'",
       "asked"},
  };
  // The message is built only on failure and then runs the line a second time, so its result may
  // differ from the first.
  for (auto [line, part] : lines)
    EXPECT_NE(run(line).find(part), std::string::npos) << line << ": " << run(line);
  // loaded is set before the asset is given back, so it still holds the address afterwards.
  EXPECT_TRUE(until([&] { return run("return loaded") == "UI/Common/TextEffect"; }));

  // An empty text means that no error came back; the change itself takes more frames.
  EXPECT_EQ(run("class('Kiv.Notify.NotifyHelper').ChangeScene('Kiv.Scene.SceneQuest', false)"), "");
  EXPECT_TRUE(until([&] {
    // There may be no scene for a while during the change, and the new one counts only when its
    // loading is complete.
    auto scene = Scenes::Instance()->CurrentScene;
    return scene && className(*scene) == "Kiv.Scene.SceneQuest" && Scenes::Instance()->IsLoadingComplete;
  }));
}

TEST_F(ScriptsTest, LookupsInTheTablesAnswerScripts) {
  playAsVeteran();
  run("tables = class('Kiv.Config.GameConfigMgr').Instance()");
  // These must match exactly. type() turns a missing row into the text "nil". FindHeroJobInit
  // takes a number as the id of a row, whose job is 4, but the name BERSERKER as a job, which is
  // 2. The list of forge weapons is asked for while empty and then replaced by one from the
  // script, so these two lines can't change places.
  const std::pair<const char*, const char*> lines[] = {
      {"tables:Prepare() return tables:FindItem(11101).id", "11101"},
      {"return type(tables:FindItem(11101).CanUse)", "boolean"},
      {"return type(tables:FindRange('nowhere'))", "nil"},
      {"return type(tables:FindParams(-1))", "nil"},
      {"return tables:FindAttrRelation(1)[1].primaryAttr", "1"},
      {"return tables:FindBuyObtainItem(2, 1000).itemId", "2"},
      {"return tables:FindHeroJobInit(2).job", "4"},
      {"return tables:FindHeroJobInit('HeroJob.BERSERKER').job", "2"},
      {"return #tables:FindForgeWeapons()", "0"},
      {"tables.forgeWeapons = { class('Kiv.Config.ConfigEquipForge'){id = 7} } "
       "return tables:FindForgeWeapons()[1].id",
       "7"},
  };
  for (auto [line, answer] : lines) EXPECT_EQ(run(line), answer) << line;
}

TEST_F(ScriptsTest, ScriptsMakeStateMachinesAndTimelines) {
  playAsVeteran();
  // The beginning of three class names: the lines add 'State' and 'Transition' to it.
  run("fsm = 'Kiv.Battle3.Fsm.FSM'");
  // Every state except rest is complete as soon as it is entered. SetState enters walk, and one
  // Update goes on through run to rest, because nothing sets 'tired' and the default applies. In
  // the second line the events are added out of order: after Sort the one at 1 comes first, and
  // the one at 2 gives the duration.
  const std::pair<const char*, const char*> lines[] = {
      {"walked = '' "
       "patch(fsm .. 'State', 'Enter', function(self) "
       "walked = walked .. self.State self.IsComplete = self.State ~= 'rest' end) "
       "local machine = class(fsm){} "
       "for _, name in ipairs{'walk', 'run', 'rest'} do machine:AddState(class(fsm .. 'State'){State = "
       "name}) end "
       "machine:AddTransition(class(fsm .. 'Transition'){State = 'walk'}:DefaultTransform('run')) "
       "machine:AddTransition(class(fsm .. 'Transition'){State = 'run'}:Transform('tired', 'walk')"
       ":DefaultTransform('rest')) "
       "machine:SetState('walk') machine:Update() return walked",
       "walkrunrest"},
      {"local group = class('Kiv.Battle3.TimelineEventGroup'){} "
       "group:Add('PlayVFX', 2) group:Add('AttackOn', 1) group:Sort() "
       "local each = group:GetEnumerator() each:MoveNext() "
       "return #group.vfx, each:Current().evtType, group:duration()",
       "1, 31, 2"},
  };
  for (auto [line, answer] : lines) EXPECT_EQ(run(line), answer) << line;
}

TEST_F(ScriptsTest, TheServerAnswersWhatOnlyScriptsAsk) {
  playAsVeteran();
  // ended is cleared before each request, so that the answer to an earlier one can't be taken for
  // this one. reply keeps the data of the latest success and is overwritten by the next.
  run(R"(
    local mvc = class("LumoSDK.Core.Framework").Instance().mvc
    piece = mvc:Find("Kiv.Models.EquipmentModel"):bagEquipments()[1]
    function ask(name, form)
      ended = nil
      mvc:Find("Kiv.Models.ArmoryModel"):Post(class("Kiv.Game.ProtocolIds")[name], form,
        function(data) reply = data end, function(how) ended = how end)
    end
  )");
  // First the call itself must raise no error, then frames pass until the request has ended. While
  // ended is nil the text is empty. Anything but Success gives false, whether refused or never
  // answered.
  auto ask = [&](const std::string& request) {
    EXPECT_EQ(run("ask(" + request + ")"), "");
    until([&] { return !run("return ended").empty(); });
    return run("return ended == class('Kiv.Networking.RequestEnd').Success") == "True";
  };
  // Put straight into the stock of the server, without a message to the client. "rune" is the id
  // by which a request below names its row.
  for (auto [id, row] : {std::pair("rune", 11301), {"ore", 11101}})
    onServer().list("items").insert(
        onServer().list("items").begin(), JsonValue{{"id", id}, {"configId", row}, {"amount", 50}});

  // The slot must be there before a rune can go in, and the rune before it can be taken out.
  EXPECT_TRUE(ask("'EQUIP_ADDSLOT', {id = piece.id}"));
  EXPECT_TRUE(ask("'EQUIP_ADDRUNE', {id = piece.id, runeId = 11301, position = 0}"));
  // Position 0 of the request is sockets[1] in Lua. Read from the model of the client, so the
  // reply must also have been applied there.
  EXPECT_EQ(run("return piece.sockets[1].item"), "11301");
  EXPECT_TRUE(ask("'EQUIP_RESETSLOT', {id = piece.id, position = 0}"));
  EXPECT_TRUE(ask("'RUNE_CHANGE', {ids = 'rune'}"));

  // A form may also be a list of names and values in turn, which keeps their order, while a Lua
  // table with keys has none.
  EXPECT_TRUE(ask("'COMBINE_START', {'id', 2, 'order', 1, 'num', 2}"));
  EXPECT_FALSE(ask("'COMBINE_CLAIM', {}")) << "too early";
  // Speeding up ends the wait, so the same claim that was just refused now succeeds.
  EXPECT_TRUE(ask("'COMBINE_SPEED', {itemId = 0}"));
  EXPECT_TRUE(ask("'COMBINE_CLAIM', {}"));

  EXPECT_TRUE(ask("'FORGE_START', {id = 1021}"));
  // reply still holds the answer to the start, whose id names the job.
  EXPECT_TRUE(ask("'FORGE_CANCEL', {id = reply.id}"));
  EXPECT_TRUE(ask("'FORGE_START', {id = 1021}"));
  // Kept apart, since later answers overwrite reply.
  run("job = reply.id");
  EXPECT_FALSE(ask("'FORGE_CLAIM', {id = job}")) << "too early";
  // Moves the time of the world on instead of waiting, until the job is done.
  world.pass(600);
  EXPECT_TRUE(ask("'FORGE_CLAIM', {id = job}"));
  // By now reply is the answer to the claim, and its id is that of the new piece, which the model
  // must already know.
  EXPECT_TRUE(mvc()->Find<EquipmentModel>()->FindEquipment(run("return reply.id")));
}

TEST_F(ScriptsTest, TheFirstUseOfASkillHitsAndLaterOnesMayMiss) {
  playAsVeteran();
  // Type 201 begins a battle and 102 asks for the next batch, naming the serial of the last. In
  // Lua & binds tighter than ==, unlike in C++, so the test reads (act & 4) == 0. There are two
  // fighters with the same skill: the first two entries are the first use by each, the others are
  // repeats.
  EXPECT_EQ(run(R"(
    local Json, hits = require "Json", {}
    local function fighter(camp)  -- who hits nobody
      return { camp = camp, slot = 1, wave = 1, attrs = { ["11"] = 100000, ["12"] = 10, ["14"] = 0, ["15"] = 9 },
               skills = { { id = 2011, cd = 0, slot = 1, level = 1 } } }
    end
    local said = Json.read(PublicMsgInterface(Json.write { { type = 201, actors = { fighter(1), fighter(2) } } }))
    while #hits < 4 do
      said = Json.read(PublicMsgInterface(Json.write { { type = 102, serial = said.serial } }))
      for _, message in ipairs(said.msgs) do
        if message.type == 5 then hits[#hits + 1] = message.act & 4 == 0 and "hit" or "miss" end
      end
    end
    return table.concat(hits, ", "))"),
            "hit, hit, miss, miss");
}

}  // namespace
