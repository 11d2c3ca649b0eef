#pragma once
#include "battle/playback/BattleModel.h"
#include "battle/playback/Neighbours.h"
#include "config/Enums.h"
#include "features/stages/QuestModel.h"

namespace Kiv::Battle3 {

/// Tells the guide what happens in a battle, and plays the dialogues of a stage's waves until it was won with
/// a star. Meanwhile it holds the battle: until CLIENT_BATTLE_PAUSE comes with false, or the lesson is over.
class BattleNewbieGuideController : public MVCController, public IBattleGuide {
 public:
  bool isPause = false;

  void OnBattleStart() override { check(CheckEnterBattle()); }
  void PlayDramaWaveStart() override { check(WaveStartDrama()); }
  void OnBattlePlayerActionOver() override { check(CheckPlayerActionOver()); }
  void PlayDramaWaveEnd() override { check(WaveEndDrama()); }
  void OnBattleOver() override { check(CheckBattleOver()); }
  /// Does not hold: the lesson leads the player's choice.
  void OnRoundInput() override;
  void BattlePauseChange(NotifyArg& arg) { isPause = arg.As<bool>(); }

  Task<> CheckEnterBattle();
  Task<> WaveStartDrama();
  Task<> CheckPlayerActionOver();
  Task<> WaveEndDrama();
  Task<> CheckBattleOver();

 protected:
  void OnRegister() override;
  void OnRemove() override { stopTasks(*this); }

 private:
  void check(Task<> task);
  Task<> finishAfter(Task<> task);
  bool beginsLesson(NewbieGuideTriggerTimeType moment, const List<int>& param);
  Task<> uncoverLesson();
  Task<> holdForLesson();
  Task<> playDrama(int id);
  Task<> playEndDialog();

  Ref<ConfigShowWaveInfo> stage() const;
  List<int> place() const;
  Ref<ConfigShowWaveInfo::ConfigWave> toldWave() const;

  Ref<BattleModel> model;
  Ref<QuestModel> questModel;
  int lastWaveEnded_ = 0;  // whose closing dialogue was played
};

}  // namespace Kiv::Battle3
