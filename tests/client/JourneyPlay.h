#pragma once
#include "battle/results/DefeatViews.h"
#include "features/home/BuildingController.h"
#include "features/home/BuildingModel.h"
#include "features/home/HomeBuildState.h"
#include "features/home/HomePopMenu.h"
#include "features/stages/QuestPanel.h"
#include "features/stages/shared/VictoryView.h"
#include "features/stages/StageInfoPanel.h"
#include "features/teams/FormationPanel.h"
#include "features/unlocks/FunctionUnlockTips.h"
#include "tests/client/ArenaPlay.h"
#include "tests/support/client/ClanPlay.h"
#include "tests/support/client/NewcomerTest.h"
#include "tests/support/client/OwnerTest.h"
#include "tests/support/client/Reach.h"
#include "ui/dialogs/Popups.h"

/// Plays a method of the fixture. The journey ends with the first chapter that fails.
#define CHAPTER(name) \
  if (!play(#name, [this] { name(); })) return

namespace Kiv {

/// The habits of a player who goes on where the guide has let go. The server refuses him nothing.
struct JourneyPlay : ArenaPlay<ClanPlay<OwnerPlay<NewcomerTest>>> {
  /// Each chapter ends at a home base that is at rest.
  bool play(const char* name, const std::function<void()>& chapter) {
    SCOPED_TRACE(name);
    try {
      chapter();
      if (!HasFailure()) comeHome();
    } catch (const std::exception& failure) {
      ADD_FAILURE() << failure.what();
    }
    return !HasFailure();
  }

  WebAnswer answer(const WebRequest& request) override {
    WebAnswer reply = NewcomerTest::answer(request);
    if (auto protocol = header(request, "p"); !protocol.empty())
      EXPECT_EQ(parseJson(reply.body).value.at("code"), 0) << "protocol " << protocol;
    return reply;
  }

  // At home

  Ref<BuildingModel> buildings() { return mvc()->Find<BuildingModel>(); }

  void comeHome() {
    if (!reaches<HomeScene>()) throw Failure("he did not come home");
    listen();
    expectFreeScreen();
  }
  /// To Pip, and taps the news away, until nothing more comes.
  void listen() {
    do {
      wait(1);
      if (!followUntil([this] { return !mvc()->Find<NewbieGuideModel>()->IsNewbieGuiding(); }, 60))
        throw Failure(runner()->GetNewbieInfo());
      wait();
    } while (tapsNewsAway());
  }

  bool tapsNewsAway() {
    if (view<FunctionUnlockTips>())
      tap(view<FunctionUnlockTips>()->BgPanel);
    else if (view<HomePopMenu>())
      tap(view<HomePopMenu>()->MaskControl);
    else if (view<HomeBuildingTips>())
      tap(view<HomeBuildingTips>()->node().child("mask"));
    else
      return false;
    return true;
  }

  void collect(BUILD_CATEGORY kind) {
    int before = timesAsked(ProtocolIds::COLLECT_RESOURCE);
    tap(mvc()->Find<BuildingController>()->FindBuildScript(int(kind))->buildState->Progress);
    wait();
    EXPECT_EQ(timesAsked(ProtocolIds::COLLECT_RESOURCE), before + 1);
  }

  // Abroad

  /// Of the island that the map shows, from 1.
  Ref<StageInfoPanel> chooseStage(int stage) {
    tap(waitFor<QuestPanel>()->stageBars[stage - 1]);
    return waitFor<StageInfoPanel>();
  }

  /// Drags each hero who is not in the team to a free place.
  Ref<FormationPanel> fillTheTeam() {
    auto panel = waitFor<FormationPanel>();
    const List<Ref<Image>> places{
        panel->Slot1, panel->Slot2, panel->Slot3, panel->Slot4, panel->Slot5, panel->Slot6};
    for (const auto& cell : panel->HeroScrollView->GetItems()) {
      auto card = cell.as<FormationHeroItem>();
      if (!card->GetItemData() || card->IsGotoBattle()) continue;
      drag(reach(*card->ImageDrag), reach(places[panel->GetGoBattleItem().indexOf(nullptr)]->node()));
    }
    return panel;
  }

  /// With his heroes' first skills, until the game offers to play for him. Then he goes on.
  void win() {
    constexpr int fastest = 3;
    if (!followUntil([this] { return battle() && battle()->IsPlayersInput(); }, 60))
      throw Failure("the battle did not begin");
    auto hud = view<Battle3::BattlePanel>();
    for (int speed = hud->SpeedIndex(); speed < fastest && hud->BtnSpeed->running(); ++speed)
      tap(hud->BtnSpeed);
    if (hud->BtnAuto->running()) playAutomatically();
    followUntil([this] { return view<VictoryView>() || view<::UI::Battle::DefeatView>(); });
    auto victory = view<VictoryView>();
    if (!victory) throw Failure("he has not won");
    until([] { return !gate().closed(); });
    wait();
    tapsNewsAway();
    tap(victory->BtnContinue);
    if (!closes<VictoryView>()) throw Failure("the victory does not end");
  }
};

}  // namespace Kiv
