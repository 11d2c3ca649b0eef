// What the client offers the equipment screens that scripts drive: requests, layouts and cells.
#include "engine/script/known.h"
#include "features/equipment/for_scripts/ScriptCells.h"
#include "framework/for_scripts/ScriptViews.h"
#include "tests/support/client/OwnerTest.h"

namespace Kiv::UI {
namespace {

using namespace GameNotifyIds;

struct EquipmentScriptsTest : DrawnClientTest {
  WebAnswer answer(const WebRequest& request) override {
    lastForm = request.body;
    return DrawnClientTest::answer(request);
  }
  Ref<IMVCViewManager> views() { return mvc()->Find<IMVCViewManager>(); }

  std::string lastForm;
};

TEST_F(EquipmentScriptsTest, IntentsBecomeRequests) {
  struct Case {
    NotifyId intent;
    Value params;
    int protocol;
    std::string pairs;
  };
  using Values = List<Value>;
  const Case cases[] = {
      {C2S_EQUIP_CHANGE, Values{"h", List<std::string>{"", "a", "b", "c", "d"}, 1}, 10004,
       "id=h&headId=a&bodyId=b&handId=c&feetId=d&weaponId=&dressType=1"},
      {C2S_EQUIP_UPGRADE, Values{"p", 7}, 10029, "id=p&parentId=7"},
      {C2S_RECALIBRATE, Values{"p", "01"}, 10026, "id=p&locks=01"},
      {C2S_RECALIBRATE_CONFIRM, Values{"p", "all"}, 10047, "id=p&affixAttr=all"},
      {C2S_ADDSLOT, "p", 10027, "id=p"},
      {C2S_ADDRUNE, Values{"p", 5, 2}, 10024, "id=p&runeId=5&position=2"},
      {C2S_RESETSLOT, Values{"p", 2}, 10025, "id=p&position=2"},
      {C2S_EQUIP_ENHANCE, Values{"p", 0}, 10028, "id=p&lucky=0"},
      {C2S_RUNE_EXCHANGE, 12, 10031, "ids=12"},
      {C2S_ITEM_COMBINE_QUICK, Values{1, 2, 5}, 10115, "id=1&order=2&num=5"},
      {C2S_ITEM_COMBINE, Values{7, 2, 5}, 10111, "id=7&order=2&num=5"},
      {C2S_SPEED_COMBINE, Values{7, 2, 1, 9}, 10113, "id=7&order=2&type=1&itemId=9"},
      {C2S_CLAIM_COMBINE, {}, 10112, ""},
      {C2S_FORGE_START, 3, 10021, "id=3"},
      {C2S_FORGE_CLAIM, "job", 10023, "id=job"},
      {C2S_FORGE_CANCEL, "job", 10062, "id=job"},
  };
  playAsVeteran();
  for (const Case& each : cases) {
    refuse(each.protocol);
    NotifyHelper::Send(each.intent, each.params);
    ASSERT_TRUE(until([&] { return timesAsked(each.protocol) == 1; })) << each.protocol;
    EXPECT_TRUE(lastForm.ends_with(each.pairs)) << lastForm;
    wait(0.2);
  }

  expectComplaint("CombineModel");
  NotifyHelper::Send(C2S_FORGE_CLAIM);
  wait();
  EXPECT_EQ(timesAsked(10023), 1) << "a claim names its job";
}

TEST_F(EquipmentScriptsTest, EveryBindingHasItsLayout) {
  const std::pair<std::string, std::string> layouts[] = {
      {"UI/Equipment", "EquipUpgradeDetailPanel"},
      {"UI/Equipment", "EquipSetDetailItem"},
      {"UI/Equipment", "EnhanceLuckyItem"},
      {"UI/Equipment", "EquipmentRecalibrate"},
      {"UI/Equipment", "EquipRecalibrateConfirmPanel"},
      {"UI/Equipment", "JewelSocketPanel"},
      {"UI/Equipment", "JewelSocketEquipItem"},
      {"UI/Combine", "CombineCrystalPanel"},
      {"UI/Armory", "ArmoryAttributePanel"},
      {"UI/Armory", "ArmoryEquipPanel"},
      {"UI/Armory", "ArmoryEquipInfo"},
      {"UI/Armory", "ArmoryDetailTitleWhite"}};
  playAsVeteran();
  for (auto& [area, name] : layouts) {
    const ClassInfo& binding = classNamed("UI.View.UI" + name);
    ScriptViews::Declare(binding, area, name, {.ResetRect = false});
    auto request = views()->ShowView(binding);
    ASSERT_TRUE(until([&] { return request->isDone; })) << name;
    auto layout = catalogue().load<Template>(area + "/" + name);
    EXPECT_EQ(join(missing(*layout.result(), request->view->bindings()), ", "), "") << name;
    if (!name.ends_with("Item")) picture("for scripts, " + name, 0.1);
    views()->CloseView(request->view);
  }
}

TEST_F(EquipmentScriptsTest, TheQuestionBeforeAnExchangeWaitsForItsAction) {
  playAsVeteran();
  views()->ShowView<HeroExchangeEquipView>();
  auto question = waitFor<HeroExchangeEquipView>();
  ASSERT_TRUE(question);
  question->HeroName = "Aldo";
  question->SetDAOEquipment(mvc()->Find<EquipmentModel>()->bagEquipments().first());
  EXPECT_TRUE(sees("Aldo wears this piece."));
  tap(question->Replace);
  ASSERT_TRUE(question);

  bool replaced = false;
  question->OnReplace = {question, [&] { replaced = true; }};
  tap(question->Replace);
  EXPECT_TRUE(closes<HeroExchangeEquipView>() && replaced);
}

}  // namespace
}  // namespace Kiv::UI
