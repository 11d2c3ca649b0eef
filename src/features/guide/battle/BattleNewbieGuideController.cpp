#include "features/guide/battle/BattleNewbieGuideController.h"

#include "features/guide/NewbieGuideController.h"
#include "features/guide/steps/DramaSteps.h"
#include "framework/messages/GameNotifyIds.h"

namespace Kiv::Battle3 {

using Moment = NewbieGuideTriggerTimeType;

namespace {

/// A bit for each slot whose skill can be used, the lowest for the first.
int usableSkills(const AvatarInfo& caster) {
  uint32_t mask = 0;
  for (const Ref<AvatarSkill>& skill : caster.skills)
    if (skill && skill->Avaiable() && skill->slot >= 1 && skill->slot <= 32) mask |= 1u << (skill->slot - 1);
  return int(mask);
}

}  // namespace

void BattleNewbieGuideController::OnRegister() {
  model = mvc->Find<BattleModel>();
  questModel = mvc->Find<QuestModel>();
  notifier->AddNotify(
      GameNotifyIds::CLIENT_BATTLE_PAUSE, {this, &BattleNewbieGuideController::BattlePauseChange});
}

void BattleNewbieGuideController::check(Task<> task) {
  IsStateNodeCompleted = false;
  start(finishAfter(std::move(task)), EndWith{this});
}

/// The battle goes on, whatever becomes of the check.
Task<> BattleNewbieGuideController::finishAfter(Task<> task) {
  try {
    co_await task;
  } catch (const std::exception& failure) {
    logFailure(className(*this), "a check", failure);
  }
  IsStateNodeCompleted = true;
}

// Lessons

Task<> BattleNewbieGuideController::CheckEnterBattle() {
  if (!stage() || !beginsLesson(Moment::ENTER_BATTLE, place())) co_return;
  start(uncoverLesson(), EndWith{this});
  co_await holdForLesson();
}

/// The loading picture would cover the lesson until the first wave. A story takes its place when it is there,
/// so that the empty field does not show between them.
Task<> BattleNewbieGuideController::uncoverLesson() {
  constexpr double longest = 1;
  auto dramas = mvc->Find<NewbieGuideNormalDramaScriptPoint>();
  co_await until([dramas, end = clock().realTime + longest] {
    return dramas->view || dramas->picView || clock().realTime > end;
  });
  notifier->SendNotify(GameNotifyIds::HIDE_SCREEN_LOADING);
}

void BattleNewbieGuideController::OnRoundInput() {
  IsStateNodeCompleted = true;
  const AvatarInfo& caster = *model->caster;
  if (!model->IsActorInHostTeam(caster)) return;
  if (!beginsLesson(Moment::HERO_CAN_ATTACK, {0, 0, 0, 0, caster.slot->slot, usableSkills(caster)})) return;
  logDebug("battle show mask true");
  mvc->Find<NewbieGuideController>()->ShowMask(true);
}

Task<> BattleNewbieGuideController::CheckPlayerActionOver() {
  if (beginsLesson(Moment::PLAYER_ACTION_OVER, {})) co_await holdForLesson();
}

Task<> BattleNewbieGuideController::CheckBattleOver() {
  bool isStoryWon =
      model->dataProvider->battleType() == BattleType::PVE && model->battleResult == BattleResultType::WIN;
  if (!isStoryWon || !stage()) co_return;
  if (beginsLesson(Moment::BEFORE_BATTLE_RESULT_VIC, place()))
    co_await holdForLesson();
  else
    co_await playEndDialog();
}

bool BattleNewbieGuideController::beginsLesson(Moment moment, const List<int>& param) {
  return mvc->Find<NewbieGuideModel>()->CheckTriggerTime(int(moment), param);
}

Task<> BattleNewbieGuideController::holdForLesson() {
  auto guide = mvc->Find<NewbieGuideModel>();
  isPause = true;
  co_await until([this, guide] { return !isPause || !guide->IsNewbieGuiding(); });
  isPause = false;
}

// Dialogues

Task<> BattleNewbieGuideController::WaveStartDrama() {
  if (auto wave = toldWave()) co_await playDrama(wave->beginDialog);
}

Task<> BattleNewbieGuideController::WaveEndDrama() {
  auto isAlive = [](const Ref<AvatarInfo>& each) { return each->isAlive(); };
  bool isWon =
      model->enemyWaveIndex == model->enemyWaveCount
          ? model->battleResult == BattleResultType::WIN
          : model->hostAvatars().any(isAlive) && model->battleResult != BattleResultType::RUN;
  if (isWon) co_await playEndDialog();
}

/// The end of the last wave is the end of the battle too: it is told once.
Task<> BattleNewbieGuideController::playEndDialog() {
  auto wave = toldWave();
  if (!wave || std::exchange(lastWaveEnded_, model->enemyWaveIndex) == model->enemyWaveIndex) co_return;
  co_await playDrama(wave->endDialog);
}

/// At a pace that can be read, however fast the battle is played.
Task<> BattleNewbieGuideController::playDrama(int id) {
  if (id < 1) co_return;
  float speed = clock().timeScale;
  setTimeScale(1);
  notifier->SendNotify(GameNotifyIds::PLAY_DRAMA, id);
  isPause = true;
  co_await until([this] { return !isPause; });
  setTimeScale(speed);
}

// Where the battle is

/// None in matches between players.
Ref<ConfigShowWaveInfo> BattleNewbieGuideController::stage() const {
  auto display = model->dataProvider->displayInfo.to<BattlePveDisplayInfo>();
  return display ? display->cfgWaveInfo : nullptr;
}

List<int> BattleNewbieGuideController::place() const {
  return {int(NewbieGuideStageType::PVE), stage()->level, stage()->islandId, stage()->stageId};
}

/// The wave on the field, while its story is still told.
Ref<ConfigShowWaveInfo::ConfigWave> BattleNewbieGuideController::toldWave() const {
  auto row = stage();
  BattleType type = model->dataProvider->battleType();
  if (!row || !row->monWave.hasIndex(model->enemyWaveIndex - 1)) return {};
  bool isNew =
      type == BattleType::PVE &&
      questModel->GetStageStar(row->islandId, StageLevel(row->level), row->stageId) < 1;
  return isNew || type == BattleType::HIDELEVEL ? row->monWave[model->enemyWaveIndex - 1] : nullptr;
}

}  // namespace Kiv::Battle3
