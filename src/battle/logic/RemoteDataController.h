#pragma once
#include "battle/logic/BattleDataProvider.h"
#include "framework/IAppEvent.h"
#include "framework/mvc/MVCComponents.h"

namespace Kiv::Controllers {

/// Talks to the battle room of an arena match. After every interruption it asks the room for a snapshot, from
/// which the match goes on. A room that does not bring the match on is given up like one that cannot be
/// reached.
class RemoteDataController : public MVCController, public Battle3::IBattleDataTransporter, public IAppEvent {
 public:
  int64_t battleId = 0, roomId = 0;
  bool recoverRoom = false;  ///< the room has begun already

  /// `onComplete` runs on the first connection.
  void StartUp(Action<> onComplete) override;
  void Close() override;
  /// The answer comes later. What is sent without a connection is lost; the next snapshot makes up for it.
  void SendData(const std::string& jsonString, Action<> onComplete = {}) override;

  /// For every step in which the battle has nothing to show. When that lasts, the room is called anew.
  void Await();
  /// The battle has something to show.
  void Answered();
  /// The match has gone on, so the room has all its time again.
  void GoneOn() { stuckSince_ = {}; }

  void OnAppGoBackGround() override;
  void OnAppGoForeground() override;
  void OnAppQuit() override;

 protected:
  void OnRemove() override;

 private:
  enum class Line {
    Connecting,  // which ends by itself: the room is there, or cannot be reached
    Open,        // and the battle has something to show
    Awaited      // the battle has shown all, and the room owes it an answer
  };

  void connect();
  void reconnect();
  void tellIfLate();
  void onConnected();
  void onPush(NotifyArg& arg);
  void onUnreachable();

  Action<> onConnectSuccessCallback;
  bool inBattle = false;
  Line line_{};  // in a battle
  double awaitedSince_ = 0;
  double calledAt_ = 0;
  Opt<double> stuckSince_;  // the first call in vain since the match last went on
  Opt<double> nextWord_;    // to a player who waits
};

}  // namespace Kiv::Controllers
