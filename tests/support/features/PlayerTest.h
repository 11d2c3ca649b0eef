#pragma once
#include "core/AccountModel.h"
#include "core/UtilTools.h"
#include "demo/server/server.h"
#include "demo/server/world.h"
#include "features/equipment/ArmoryModel.h"
#include "features/equipment/CombineModel.h"
#include "features/equipment/EquipmentModel.h"
#include "features/heroes/HeroModel.h"
#include "features/heroes/npc/NPCModel.h"
#include "features/home/BuildingModel.h"
#include "features/inventory/InventoryModel.h"
#include "features/shop/MallModel.h"
#include "features/stages/QuestModel.h"
#include "features/unlocks/LockedFunctionsModel.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "net/KivGameHttp.h"
#include "tests/support/ui/DrawnUiTest.h"
#include "ui/dialogs/CommonConfirmDialog.h"
#include "ui/dialogs/CommonConfirmDialogController.h"
#include "ui/dialogs/PopupMsgController.h"

namespace Kiv {

/// A new player in front of the demo world, whose server answers. Pictures go to build/pictures.
struct PlayerTest : DrawnUiTest {
  std::filesystem::path saved =
      std::filesystem::temp_directory_path() / ("player-" + std::to_string(getpid()));
  std::unique_ptr<demo::Server> server =
      std::make_unique<demo::Server>(demo::Server::Options{.dataFile = saved});

  PlayerTest() {
    openTables();
    mvc().Register<AccountModel>().Register<PopupMsgController>().Register<CommonConfirmDialogController>();
    clock.frames(2);
    mvc().Register<HeroModel>().Register<NPCModel>().Register<QuestModel>().Register<BuildingModel>();
    mvc().Register<LockedFunctionsModel>();
    mvc().Register<EquipmentModel>().Register<InventoryModel>().Register<MallModel>();
    mvc().Register<ArmoryModel>().Register<CombineModel>();
    clock.frames(2);
    logIn();
  }
  ~PlayerTest() override {
    http()->Disconnect();
    server.reset();
    std::filesystem::remove(saved);
  }

  static Ref<KivGameHttp> http() { return KivGameHttp::Instance(); }
  void logIn() {
    struct Done : Object {
      bool value = false;
    };
    auto done = make<Done>(), connected = make<Done>();
    messages().Receive(
        GameNotifyIds::NETWORK_CONNECTED,
        {connected, [connected = connected.raw()] { connected->value = true; }});
    clock.frame();
    http()->Connect("127.0.0.1", server->port(), false);
    waitFor([&] { return connected->value; });
    mvc().Find<AccountModel>()->RequestLogin(
        {done, [done = done.raw()] { done->value = true; }}, AuthType::Facebook, "player");
    waitFor([&] { return done->value && http()->IsIdle(); });
    mvc().Find<AccountModel>()->LoginRest();
  }
  /// All requests answered, and what follows shown.
  void answered() {
    clock.frame();
    waitFor([&] { return http()->IsIdle(); });
    settle();
  }

  DAOGameAccount& account() { return *mvc().Find<AccountModel>()->GameAccount; }
  template <class... Params>
  void post(NotifyId id, Params... params) {
    NotifyHelper::Send(id, params...);
    settle();
  }
  static void press(const Button& button) { button.clicked({}); }
  /// Says yes in the dialog that is open.
  void agree();
};

inline void PlayerTest::agree() {
  auto view = manager->FindView([](const MVCViewBase& each) {
    return dynamic_cast<const UI::CommonDialogContentTextBasic*>(&each) != nullptr;
  });
  press(*view.to<UI::CommonDialogContentTextBasic>()->ButtonOk);
  answered();
}

}  // namespace Kiv
