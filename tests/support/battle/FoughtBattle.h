#pragma once
#include "battle/playback/BattleModel.h"
#include "engine/data.h"

/// A battle that nobody plays, for what only reads one. Its logic says nothing.
class FoughtBattle : public Kiv::Battle3::BattleDataProvider {
 public:
  explicit FoughtBattle(engine::Ref<Kiv::Battle3::BattleDisplayInfo> shown)
      : BattleDataProvider(engine::make<Silence>()) {
    displayInfo = std::move(shown);
    hostCampId = 1;
    rivalCampId = 2;
  }
  void Prepare(engine::Action<>) override {}

  /// From the end of the frame on it is the battle that has just ended, with this log.
  void endIn(LumoSDK::Mvc::MVCContext& mvc, const std::string& log) {
    battleLog = engine::read<engine::Ref<Kiv::Battle3::SyncMsgBattleLog>>(log);
    auto model = engine::make<Model>();
    model->dataProvider = this;
    mvc.UnRegister<Model>().Register(model);
  }

 private:
  struct Silence : engine::Object, Kiv::Battle3::IBattleDataTransporter {
    void StartUp(engine::Action<>) override {}
    void Close() override {}
    void SendData(const std::string&, engine::Action<>) override {}
  };
  struct Model : Kiv::Battle3::BattleModel {
    void OnRegistered() override {}
  };
};
