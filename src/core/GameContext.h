#pragma once
#include "core/GameEnums.h"
#include "framework/Prelude.h"
#include "framework/ServerClock.h"
#include "framework/Singlton.h"

namespace Kiv::App {
struct GameServer;
}
namespace Kiv::Models {
class AccountModel;
}

namespace Kiv::Game {

/// The server's clock and calendar, the chosen server, and the player's answers for this run of the program.
class GameContext : public Singlton<GameContext> {
 public:
  Ref<App::GameServer> gameServer;
  Zone ServerTimeZone;  ///< UTC until a server is chosen
  PlayerHandFav PlayerHandFavorite = PlayerHandFav::RIGHT;

  /// The live account model, or none outside of a login.
  Ref<AccountModel> Account() const;

  /// Milliseconds since 1970, as the server tells them.
  void SyncTime(int64_t serverMills) { SyncServerTime(serverMills); }
  int64_t ServerTimeMills() const { return Game::ServerTimeMills(); }
  /// What clocks at the server show now. All dates below are of its calendar too.
  DateTime ServerTime() const;

  /// "GMT+8", "GMT-7": whole hours. Any other key is logged and means +8.
  void SetServerTimeZone(const std::string& key);
  /// The beginning of all timestamps, for turning one into a date: add it to these.
  DateTime ServerTime1970() const { return ServerTimeZone.at(0); }

  /// When daily, weekly and monthly things start anew. Never now.
  DateTime NextRefreshTime() const;
  DateTime NextMondayTime() const;
  DateTime NextMonthOneDayTime() const;

  /// Whether the player wants a dialog to be left out from now on.
  bool GetDialogMoudleShow(ShowDialogMoudle module) const { return unwanted_.orElse(module, false); }
  void SetDialogMoudleShow(ShowDialogMoudle module, bool unwanted) { unwanted_.set(module, unwanted); }

  /// After a login. Somebody else starts with all dialogs.
  void SetPlayer(const std::string& accountId);

  /// For developers.
  void PrintTime() const;

  // For scripts
  DateTime LocalTime1970() const { return Zone::device().at(0); }

 private:
  Map<ShowDialogMoudle, bool> unwanted_;
  std::string player_;
};

}  // namespace Kiv::Game
