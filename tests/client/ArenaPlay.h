#pragma once
#include "battle/BattleScene.h"
#include "battle/hud/BattlePanel.h"
#include "battle/hud/BattlePopups.h"
#include "battle/playback/BattleModel.h"
#include "battle/requests/BattleRequestModel.h"
#include "demo/server/features/arena.h"
#include "demo/server/features/townsfolk.h"
#include "features/arena/ArenaPanel.h"
#include "features/arena/ArenaResultViews.h"
#include "features/arena/shared/SceneArena.h"
#include "tests/support/client/DrawnClientTest.h"

namespace Kiv {

/// The steps of a player in the arena, for any fixture of the whole client.
template <class Fixture>
struct ArenaPlay : Fixture {
  using SceneArena = Scene::View::SceneArena;

  Ref<ArenaPanel> enterArena() {
    this->playAsVeteran();
    this->tapBuilding(BUILD_CATEGORY::ARENA);
    this->choose(HomePopMenuId::MENUID_ARENA);
    return backInArena();
  }

  Ref<ArenaPanel> backInArena() {
    if (!this->template reaches<SceneArena>()) throw Failure("the arena did not come");
    return this->template waitFor<ArenaPanel>();
  }

  Ref<DAOArenaDetailData> record() { return this->mvc()->template Find<ArenaModel>()->DetailData(); }
  Ref<Battle3::BattleModel> battle() { return this->mvc()->template Find<Battle3::BattleModel>(); }

  ArenaPlayerType rivalKind() {
    return this->mvc()->template Find<Battle3::BattleRequestModel>()->arenaInfo->enemy->type;
  }

  /// So that battles are short, and won: all townsfolk guard with one hero of the first level.
  static void weakenTownsfolk(demo::World& world) {
    for (demo::Account* each : demo::townsfolk(world)) {
      each->list("pvpGuardPos").resize(1);
      each->list("heros").at(0).at("level") = 1;
    }
  }

  bool playersTurn(double seconds = 30) {
    return this->until([this] { return battle() && battle()->IsPlayersInput(); }, seconds);
  }

  void playAutomatically() {
    if (!playersTurn()) throw Failure("the player's turn did not come");
    auto hud = this->template view<Battle3::BattlePanel>();
    if (!battle()->isAutoInput) this->tap(hud->BtnAuto);
  }

  void giveUp() {
    if (!playersTurn()) throw Failure("the player's turn did not come");
    this->tap(this->template view<Battle3::BattlePanel>()->BtnPause);
    this->tap(this->template waitFor<::UI::Battle::BattleOptionPopup>()->ButtonQuit);
  }

  /// The result screen when it offers its way on.
  Ref<Battle3::BattleArenaResultView> outcome() {
    auto shown = [this] { return this->template view<Battle3::BattleArenaResultView>(); };
    if (!this->until([&] { return shown() && shown()->BtnContinue->running(); }, 200))
      throw Failure("the battle did not come to its result");
    return shown();
  }
};

}  // namespace Kiv
