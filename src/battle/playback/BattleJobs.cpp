/*
 * Defines the steps a battle goes through and lists, state by state, which of them run and in what
 * order. Field jobs have the director show messages and wait for the avatars, panel and guide jobs
 * call a hook, and the input jobs settle one move between them. They share no data directly: each
 * looks up its partners when it needs them, and the move passes through the fields of BattleModel.
 * There the director's job clears the old move, a later job fills in the new one, and
 * InputConfirmJob sends it and clears it again.
 */
#include "battle/playback/BattleJobs.h"

#include "battle/playback/BattleMsgID.h"
#include "battle/playback/DirectorController.h"
#include "battle/playback/Neighbours.h"
#include "core/GameContext.h"
#include "framework/Framework.h"
#include "framework/Languages.h"
#include "framework/messages/GameNotifyIds.h"

namespace Kiv::Battle3 {

Ref<MVCContext> BattleJobBase::mvc() const { return Framework::Instance()->mvc; }

namespace {

int64_t now() { return GameContext::Instance()->ServerTimeMills(); }

// The field

/// Shows the messages of the state, and waits until all is done or at least every blow has landed.
class DirectorJob : public BattleJobBase {
 public:
  enum WaitFor { Idle, Attacks };
  explicit DirectorJob(WaitFor waitFor) : waitFor_(waitFor) {}

  // IsComplete is not set here, so at least one Update has to look at the avatars before the job
  // can end.
  void Enter() override { director()->SyncBattleStage(); }
  void Update() override {
    IsComplete = waitFor_ == Idle ? director()->IsAllAvatarIdle() : director()->IsAllAvatarAttackFinish();
  }

 protected:
  Ref<DirectorController> director() const { return mvc()->Find<DirectorController>(); }

 private:
  WaitFor waitFor_;
};

class DirectorRoundInputJob : public DirectorJob {
 public:
  DirectorRoundInputJob() : DirectorJob(Attacks) {}
  void Enter() override {
    // Clearing must come first, since InputClear drops the caster as well. Done after the messages
    // are shown, it would wipe out a caster that they have just set.
    battleModel()->InputClear();
    DirectorJob::Enter();
  }
};

class DirectorRoundOverJob : public DirectorJob {
 public:
  DirectorRoundOverJob() : DirectorJob(Attacks) {}
  void Leave() override {
    DirectorJob::Leave();
    // The move and its caster are cleared only on leaving, so they stay readable while the job
    // still waits for the blows to land.
    battleModel()->InputClear();
  }
};

/// Cut-scenes that end a wave or the battle come before its last messages are shown.
class TimeLineCutsceneJob : public DirectorJob {
 public:
  explicit TimeLineCutsceneJob(BattleStateId state) : DirectorJob(Idle), state_(state) {}
  // Does not call DirectorJob::Enter, so the messages of the state stay unshown until the
  // DirectorJob that follows in the list. The check at once lets the job end without an Update
  // when no cut-scene is running.
  void Enter() override {
    director()->PlayCutScene(state_);
    Update();
  }
  void Update() override { IsComplete = director()->IsCutsceneFinished(); }

 private:
  BattleStateId state_;
};

// The panel

/// Tells the panel, and goes on.
class UIJob : public BattleJobBase {
 public:
  explicit UIJob(void (IBattleHud::*hook)()) : hook_(hook) {}
  void Enter() override {
    IsComplete = true;
    // Without a panel the hook is left out, and the job is complete all the same.
    if (auto hud = mvc()->Find<IBattleHud>()) ((*hud).*hook_)();
  }

 private:
  void (IBattleHud::*hook_)();
};

/// The player's own move.
class UIRoundInputJob : public BattleJobBase {
 public:
  void Enter() override {
    auto model = battleModel();
    auto hud = mvc()->Find<IBattleHud>();
    bool decided =
        model->inputOption == BattleInputType::Skip || model->inputOption == BattleInputType::Error;
    // The panel is asked only when the move is really the player's and still open. A missing panel
    // completes the job here, because Update uses the panel without a check.
    IsComplete = !hud || !model->IsPlayersInput() || model->isDebugInput() || decided;
    if (!IsComplete) hud->OnRoundInput();
  }
  void Update() override { IsComplete = mvc()->Find<IBattleHud>()->IsInputComplete; }
};

/// The end. The battle stays here until its scene is left.
class UIResultJob : public BattleJobBase {
 public:
  // Neither this nor the inherited Update sets IsComplete, which is what holds the battle in its
  // last state.
  void Enter() override { notifier->SendNotify(GameNotifyIds::REQUEST_BATTLE_FINISH); }
};

// The guide

/// Lasts until the guide's check is over. Battles can be played without a guide.
class DramaJobBase : public BattleJobBase {
 public:
  Ref<IBattleGuide> Controller() { return mvc()->Find<IBattleGuide>(); }
  // Reading the flag also resets it. Left standing, it would end the next guide job before its own
  // check is over.
  void Update() override { IsComplete = std::exchange(Controller()->IsStateNodeCompleted, false); }

 protected:
  void begin(void (IBattleGuide::*check)()) {
    auto guide = Controller();
    // Without a guide the job is complete at once, since Update could not ask one. The flag is set
    // before the check is called.
    IsComplete = !guide;
    if (guide) ((*guide).*check)();
  }
};

class DramaGameStartJob : public DramaJobBase {
 public:
  void Enter() override { begin(&IBattleGuide::OnBattleStart); }
};

class DramaBattleStartJob : public DramaJobBase {
 public:
  void Enter() override { begin(&IBattleGuide::PlayDramaWaveStart); }
};

class PlayerActionOverJob : public DramaJobBase {
 public:
  void Enter() override { begin(&IBattleGuide::OnBattlePlayerActionOver); }
};

class DramaBattleOverJob : public DramaJobBase {
 public:
  void Enter() override { begin(&IBattleGuide::PlayDramaWaveEnd); }
};

class DramaGameOverJob : public DramaJobBase {
 public:
  void Enter() override { begin(&IBattleGuide::OnBattleOver); }
};

class DramaRoundInoutJob : public DramaJobBase {
 public:
  void Enter() override {
    auto model = battleModel();
    // ShouldSkipInput has to stand first: it is true when there is no caster, and so keeps the
    // next test from reading through a null one.
    IsComplete =
        model->ShouldSkipInput() || model->caster->inputType == ActorInputType::BehaviourTree ||
        model->isDebugInput();
    if (!IsComplete) begin(&IBattleGuide::OnRoundInput);
  }
};

// The move

/// Automatic play, for the rivals and for players who like to watch.
class BtRoundInputJob : public BattleJobBase {
 public:
  // A turn that is to be skipped is marked Skip here, so that the later input jobs find it
  // decided. The player's own moves and debug input are left to their jobs, and only the rest
  // start the behaviour tree.
  void Enter() override {
    auto model = battleModel();
    startTime_ = now();
    if (model->ShouldSkipInput()) model->InputSkip();
    IsComplete = model->ShouldSkipInput() || model->IsPlayersInput() || model->isDebugInput();
    if (!IsComplete) notifier->SendNotify(BattleMsgID::RUN_CAST_BT);
  }
  void Update() override {
    auto model = battleModel();
    bool declined =
        model->inputOption == BattleInputType::Skip || model->inputOption == BattleInputType::Error;
    // A cast counts as chosen only with both a skill and a target; a skill alone keeps the job
    // waiting. Skip and Error need neither.
    IsComplete = declined || (model->castSkill && model->targetSlot);
    // Measured in server milliseconds: started at 5000 and decided at 5350, the move took 350.
    // Turns that Enter completes leave the old value.
    if (IsComplete) model->inputTimeDuration = now() - startTime_;
  }

 private:
  int64_t startTime_ = 0;
};

class UIDebugRoundInputJob : public BattleJobBase {
 public:
  void Enter() override {
    auto input = mvc()->Find<IBattleDebugInput>();
    IsComplete = !input || !battleModel()->isDebugInput();
    if (!IsComplete) input->OnRoundInput();
  }
  void Update() override { IsComplete = mvc()->Find<IBattleDebugInput>()->IsComplete; }
};

/// Sends the move, whoever chose it.
class InputConfirmJob : public BattleJobBase {
 public:
  void Enter() override {
    auto model = battleModel();
    // The move is copied before InputClear empties the model. The remembered target outlives that
    // too, because clearing only lets go of the model's own reference.
    PerformanceResult move = chosen(*model);
    if (move.type == BattleInputType::Cast) model->lastCastTarget.set(move.caster, model->targetSlot);
    guard(this, "the move", [&] { model->dataProvider->SendPerformanceComplete(move); });
    IsComplete = true;
    model->InputClear();
  }

 private:
  static PerformanceResult chosen(const BattleModel& model) {
    // Keeps a null caster from being read below. Otherwise a missing skill or target is sent as 0:
    // actor 7 skipping gives caster 7 with skill, camp and position 0.
    if (model.ShouldSkipInput()) return {};
    return {
        .type = model.inputOption,
        .caster = model.caster->id,
        .skill = model.castSkill ? model.castSkill->id : 0,
        .targetCamp = model.targetSlot ? model.targetSlot->camp : 0,
        .targetPos = model.targetSlot ? model.targetSlot->slot : 0};
  }
};

// The rest

class ModelGameStart : public BattleJobBase {
 public:
  void Enter() override {
    IsComplete = true;
    battleModel()->battleStartTime = now();
  }
};

class ErrorHandleJob : public BattleJobBase {
 public:
  void Enter() override {
    IsComplete = true;
    for (const Ref<L2cBaseMsg>& msg : battleModel()->dataProvider->currentStateCalcSyncMsgs)
      if (auto error = msg.to<SyncMsgException>()) show(*error);
  }

 private:
  void show(const SyncMsgException& error) {
    std::string source = nameOf(error.source);
    // The text key is in lower case: a source named "Logic" with code 7 looks up "error_logic_7".
    // The log line gets the same lowered name.
    for (char& letter : source) letter = char(tolower(letter));
    logError(format("[Battle Error] Source:{0} | Code:{1}\nMessage:{2}", source, error.code, error.msg));
    notifier->SendNotify(GameNotifyIds::SHOW_POPUP_MSG, ToLang(format("error_{0}_{1}", source, error.code)));
  }
};

// Returns the base type, so that different jobs fit into one list. Each call makes a new job, so
// no two places in the table share IsComplete or other state.
template <class Job, class... Args>
Ref<BattleJobBase> job(Args... args) {
  return make<Job>(args...);
}

}  // namespace

// The order within a state matters. In RoundInput, InputConfirmJob must stay last, because it
// reads what the jobs before it chose and then clears it. In RoundCast the panel is told before
// the blows are shown, while in RoundStart and RoundOver it waits for them.
List<BattleState> BattleStates() {
  using enum BattleStateId;
  using Hud = IBattleHud;
  auto shown = [] { return job<DirectorJob>(DirectorJob::Idle); };
  auto struck = [] { return job<DirectorJob>(DirectorJob::Attacks); };
  auto ui = [](void (Hud::*hook)()) { return job<UIJob>(hook); };
  // clang-format off
  return {
    {Error,       {job<ErrorHandleJob>()}},
    {GameStart,   {job<ModelGameStart>(), shown(), ui(&Hud::OnGameStart), job<DramaGameStartJob>()}},
    {GameOver,    {job<TimeLineCutsceneJob>(GameOver), shown(), ui(&Hud::OnGameOver), job<DramaGameOverJob>(),
                   job<UIResultJob>()}},
    {BattleNext,  {}},
    {BattleStart, {shown(), ui(&Hud::OnBattleStart), ui(&Hud::OnBattleStartAnimation),
                   job<DramaBattleStartJob>()}},
    {BattleOver,  {job<TimeLineCutsceneJob>(BattleOver), shown(), job<DramaBattleOverJob>(),
                   ui(&Hud::OnBattleOver)}},
    {RoundNext,   {struck()}},
    {RoundStart,  {struck(), ui(&Hud::OnRoundStart)}},
    {RoundInput,  {job<DirectorRoundInputJob>(), job<BtRoundInputJob>(), job<DramaRoundInoutJob>(),
                   job<UIRoundInputJob>(), job<UIDebugRoundInputJob>(), job<InputConfirmJob>()}},
    {RoundCast,   {ui(&Hud::OnRoundCast), struck(), job<PlayerActionOverJob>()}},
    {RoundOver,   {job<DirectorRoundOverJob>(), ui(&Hud::OnRoundOver)}},
  };
  // clang-format on
}

}  // namespace Kiv::Battle3
