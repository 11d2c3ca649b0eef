#pragma once
#include "battle/logic/BattleDataProvider.h"
#include "framework/IAppEvent.h"
#include "framework/mvc/MVCComponents.h"

namespace Kiv::Controllers {

/// Talks to the battle room of an arena match. After every interruption it asks the room for a snapshot, from
/// which the match goes on.
class RemoteDataController : public MVCController, public Battle3::IBattleDataTransporter, public IAppEvent {
 public:
  int64_t battleId = 0, roomId = 0;
  bool recoverRoom = false;  ///< the room has begun already

  /// `onComplete` runs on the first connection.
  void StartUp(Action<> onComplete) override;
  void Close() override;
  /// The answer comes later. What is sent without a connection is lost; the next snapshot makes up for it.
  void SendData(const std::string& json, Action<> onComplete = {}) override;

  void OnAppGoBackGround() override {}
  void OnAppGoForeground() override;
  void OnAppQuit() override;

 private:
  void connect();
  void onConnected();
  void onPush(NotifyArg& arg);
  void onUnreachable();
  void leaveMatch();
  void request(int protocol, const std::string& data);

  Action<> onFirstConnection_;
  bool inBattle_ = false;
};

}  // namespace Kiv::Controllers

namespace Kiv::Battle3::DataProvider {

/// An arena match. Its set-up comes from the server.
class RemoteDataProvider : public BattleDataProvider {
 public:
  explicit RemoteDataProvider(Ref<Controllers::RemoteDataController> room)
      : BattleDataProvider(room), room_(room) {}

  void Prepare(Action<> onComplete) override;

 private:
  Ref<Controllers::RemoteDataController> room_;
};

}  // namespace Kiv::Battle3::DataProvider
