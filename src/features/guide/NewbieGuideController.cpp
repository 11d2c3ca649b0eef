/*
 * Plays a lesson of the guide step by step on a canvas of its own. SetMainLine takes the lesson
 * and its first step from a notification, begin waits for the canvas, and CheckNext hands the
 * current step to a script point, whose completion returns through CompleteOneScript and leads to
 * CheckNext again. After the save point the loop pauses in WaitServerResp until isSaving_ falls.
 * Success, errors and interruptions end in CompleteAllScript, which clears the shared state. Late
 * callbacks are recognised by an outdated run_ or a null mainLine.
 */
#include "features/guide/NewbieGuideController.h"

#include "battle/actors/AvatarInfo.h"
#include "config/GameConfigMgr.h"
#include "features/guide/steps/DragSteps.h"
#include "features/guide/steps/DramaSteps.h"
#include "features/guide/steps/TargetSteps.h"
#include "features/tracking/shared/TrackEvents.h"
#include "framework/Languages.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyIds.h"
#include "framework/scenes/SceneAttribute.h"
#include "ui/dialogs/CommRewardShowcase.h"
#include "ui/widgets/ComeIn.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::Controllers {

using namespace GameNotifyIds;
using NSThirdSDK::ToturialState;
using Kind = NewbieGuideScriptType;

namespace {

constexpr const char* canvasAddress = "UI/Common/CanvasNewBieGuide";
constexpr const char *nodeEvent = "tutorial_node_new", *stepEvent = "tutorial_step_new";
// A backstop for WaitServerResp: a save that gets neither an answer nor a refusal in this time
// lets the lesson go on unsaved.
constexpr double longestSave = 120;  // seconds

// Ties a kind of step to the class that carries it out. One class may serve several kinds, as with
// NORMAL_DRAMA and SIMPLE_DRAMA; a kind without a row makes GetScriptPoint throw.
struct StepClass {
  Kind kind;
  ComponentRow step;
};

// clang-format off
const StepClass stepClasses[] = {
  {Kind::CLICK_BUTTON,           with<NewbieGuideButtonScriptPoint>()},
  {Kind::NORMAL_DRAMA,           with<NewbieGuideNormalDramaScriptPoint>()},
  {Kind::REWARD_DRAMA,           with<NewbieGuideRewardDramaScriptPoint>()},
  {Kind::CLICK_AVATAR,           with<NewbieGuideHeroModelScriptPoint>()},
  {Kind::CLICK_BUILDING_MODEL,   with<NewbieGuideBuildModelScriptPoint>()},
  {Kind::PANEL_LOADING_COMPLETE, with<NewbieGuideLoadPanelScriptPoint>()},
  {Kind::SIMPLE_DRAMA,           with<NewbieGuideNormalDramaScriptPoint>()},
  {Kind::WAITSECONDS,            with<NewbieGuideWaitSeconds>()},
  {Kind::AREA_ANY_KEY,           with<NewbieGuideAreaScriptPoint>()},
  {Kind::DEPLOY,                 with<NewbieGuideDeployScriptPoint>()},
  {Kind::LONG_PRESS,             with<NewbieGuideLongPressScriptPoint>()},
  {Kind::SKILL_DRAG,             with<NewbieGuideSkillDragScriptPoint>()},
  {Kind::INVENTORY_BUTTON,       with<NewbieGuideInventoryScriptPoint>()},
  {Kind::FUNC_DESC,              with<NewbieGuideFuncDescScript>()},
};
// clang-format on

}  // namespace

void NewbieGuideController::OnRegister() {
  for (const StepClass& row : stepClasses)  // the player of dramas stands in the table of the whole game
    if (*row.step.type != typeid(NewbieGuideNormalDramaScriptPoint)) row.step.add(*mvc.lock());
  notifier->AddNotify(NEWBIE_GUIDE_TRIGGER, {this, &NewbieGuideController::SetMainLine})
      .AddNotify(NEWBIE_GUIDE_SPECIAL_COMPLETE, {this, &NewbieGuideController::Break})
      .AddNotify(NEWBIE_GUIDE_SHOW_MASK, {this, [this](NotifyArg& arg) { ShowMask(arg); }})
      .AddNotify(NotifyIds::SCENE_CHANGE, {this, &NewbieGuideController::OnChangeScene})
      .AddNotify(NotifyIds::SCENE_CHANGED, {this, &NewbieGuideController::OnSceneChanged});
  accountModel = mvc->Find<AccountModel>();
  model = mvc->Find<NewbieGuideModel>();
  model->SavePointFailed.add({this, &NewbieGuideController::onSaveFailed});
  InitRoot();
}

void NewbieGuideController::OnRemove() {
  // curentScript is kept after a lesson ends, so mainLine tells whether its step still has
  // something to give back.
  if (mainLine && curentScript) curentScript->Break();
  stopTasks(*this);
  ShowMask(false);  // the canvas stays until the next login: views in it end with their scene
}

// The canvas

void NewbieGuideController::InitRoot() {
  auto layer = viewManager->GetLayer(UILayerName::TutorLayer);
  if (!layer) return logError("初始化新手引导控件，新手引导跟目录TutorLayer为空！！！");
  while (layer->childCount() > 0) destroyNow(layer->child(0));
  // begin polls this handle, so a lesson triggered while the canvas is loading waits for it.
  loading_ = start(loadCanvas(layer), EndWith{this});
}

Task<> NewbieGuideController::loadCanvas(Ref<Node> layer) {
  auto layout = co_await catalogue().load<Template>(canvasAddress);
  // parent stays null then, which makes begin give the lesson up.
  if (!layout) co_return;
  parent = layout->instantiate(layer.get());
  newbieCamera = parent->child("CameraUI")->component<Camera>();
  if (auto cover = parent->child("Mask")) mask = cover->component<Image>();
  if (mask && mask->node().child("Word")) OnTap(mask, {this, &NewbieGuideController::sayAgain});
  ShowMask(false);
}

void NewbieGuideController::ShowMask(bool flag) {
  if (!mask) return;
  mask->node().setActive(flag);
  logDebug(format("mask:{0}", flag));
}

/// Whoever can only wait reads what for. An empty text takes the last one away.
void NewbieGuideController::say(const std::string& text) {
  auto word = mask ? mask->node().child("Word") : nullptr;  // not all content has one
  if (!word) return;
  word->setActive(!text.empty());
  if (text.empty()) return;
  word->componentBelow<Text>()->setText(ToLang(text));
  sayAgain();
}

void NewbieGuideController::sayAgain() { ComeIn(mask->node().child("Word/Box")); }

// True means that the view has to wait. It may open when its name occurs in the button path of the
// current step: "ShopPanel" passes for a button at "Main/ShopPanel/Buy". An empty name waits as
// long as a lesson runs.
bool NewbieGuideController::KeepsBack(Turn, const std::string& view) const {
  if (!model->IsNewbieGuiding()) return false;
  auto step = curentScript ? curentScript->config : nullptr;
  return view.empty() || !step || step->button.find(view) == std::string::npos;
}

// From step to step

void NewbieGuideController::SetMainLine(NotifyArg& arg) {
  if (mainLine && curentScript) curentScript->Break();  // scripts may begin one lesson over another
  // Ends a begin or WaitServerResp of the former lesson, which would otherwise call CheckNext on
  // the new one.
  waiting_.stop();
  ++run_;
  lesson_ = *parseNumber(arg.As<Value>(0).text());
  // The model sends 0 when it finds no step for the moment; 0 becomes 1 here, while 3 stays 3.
  startScriptIndex = std::max(*parseNumber(arg.As<Value>(1).text()), 1);
  isServerResp = isSaving_ = false;
  mainLine = GameConfigMgr::Instance()->FindNewbieGuideMainLine(lesson_);
  script = GameConfigMgr::Instance()->FindNewbieGuideScript(lesson_);
  // A plain return would not do: the model already counts the lesson as running and begins no
  // other until giveUp has cleared it.
  if (!mainLine || !script) return giveUp("script == null || mainLine == null");
  // With 4 steps, a start at 4 passes and a start at 5 is given up.
  if (script->steps.size() < startScriptIndex) return giveUp("script.steps.Length < startIndex");
  if (!CheckBattleScript(*script)) return giveUp("战斗引导触发失败");
  waiting_ = start(begin(startScriptIndex), EndWith{this});
}

Task<> NewbieGuideController::begin(int index) {
  co_await until([this] { return loading_.done(); });
  if (!parent) co_return giveUp("the guide has no canvas");
  logInfo(format("新手引导{0} 开启", lesson_));
  FireBaseSyncNode(nodeEvent, lesson_, ToturialState::Start);
  SetCurrentScriptIndex(index);
  CheckNext();
}

/// The first fighter whom the lesson points at must be there.
bool NewbieGuideController::CheckBattleScript(const ConfigNewbieGuideScript& checked) const {
  // A lesson without a CLICK_AVATAR step passes at once.
  auto step = checked.steps.find([](const Step& each) { return each->type == Kind::CLICK_AVATAR; });
  return !step || Battle3::FindGuidedAvatar(*mvc.lock(), *step);
}

void NewbieGuideController::SetCurrentScriptIndex(int index) { currentScriptIndex = index; }

void NewbieGuideController::CheckNext() {
  if (!script) return logError("CheckNext 被协程多次调用");
  // One past the last step means that the lesson is through: with 3 steps, index 3 still runs and
  // index 4 ends it.
  if (script->steps.size() < currentScriptIndex) return CompleteAllScript(true);
  FireBaseSyncStep(stepEvent, lesson_, currentScriptIndex, ToturialState::Start);
  // Raised before the step begins, so that the step can lower it again through OnShowMask.
  ShowMask(true);
  logDebug(format("handle start:{0}", clock().time));

  Step step = script->steps[currentScriptIndex - 1];
  // Other kinds pass an empty text, which hides what an earlier waiting step had shown.
  say(step->type == Kind::WAITSECONDS ? step->showTip : "");
  bool began = guard(this, "a step", [&] {
    GetScriptPoint(step);
    // Beginning a step may already have completed it and moved on to the next. The comparison
    // keeps ShowPanel from being called on a step that is no longer the current one.
    if (curentScript->config == step) curentScript->ShowPanel(parent);
  });
  if (!began) CompleteAllScriptByException();
}

/// It has begun the step, and is the current one.
Ref<NewbieGuideBaseScriptPoint> NewbieGuideController::GetScriptPoint(const Step& step) {
  auto row = std::ranges::find(stepClasses, step->type, &StepClass::kind);
  if (row == std::end(stepClasses)) throw Failure(format("there are no steps of kind {0}", step->type));
  // The registered instance is reused by later steps of the same class, so what is set below has
  // to be set anew for each step.
  auto point = curentScript = mvc->Find(*row->step.type).as<NewbieGuideBaseScriptPoint>();
  point->uiParent = parent;
  point->newbieCamera = newbieCamera;
  point->OnShowMask = {this, [this](bool flag) { ShowMask(flag); }};
  point->OnComplete = {this, &NewbieGuideController::CompleteOneScript};
  point->OnException = {this, &NewbieGuideController::CompleteAllScriptByException};
  point->OnCheckDelayPause = [self = Weak<NewbieGuideController>(this)] {
    return self && self->CheckDelayPause();
  };
  // Comes after the callbacks, because the step may complete or fail while it is being set.
  point->SetStep(step);
  return point;
}

void NewbieGuideController::CompleteOneScript(int param) {
  if (!mainLine) return;
  // Has to run before the index moves on, since SavePoint compares the finished step with the save
  // point. `param` travels along as the player's choice.
  SavePoint(param);
  logDebug(format("新手引导第{0}步结束:{1}", currentScriptIndex, lesson_));
  FireBaseSyncStep(stepEvent, lesson_, currentScriptIndex, ToturialState::Complate);
  SetCurrentScriptIndex(currentScriptIndex + 1);
  CheckNextEx();
}

void NewbieGuideController::CheckNextEx() {
  if (!isSaving_) return CheckNext();
  ShowMask(true);  // a step that taught dragging has taken it down
  waiting_ = start(WaitServerResp(), EndWith{this});
}

bool NewbieGuideController::CheckDelayPause() const {
  if (!script || !script->steps.hasIndex(currentScriptIndex)) return false;
  // The index counts from 1 and the list from 0, so this is the step after the current one: during
  // step 2 it reads steps[2], the third. On the last step hasIndex has already answered false.
  Kind next = script->steps[currentScriptIndex]->type;
  return next == Kind::NORMAL_DRAMA || next == Kind::REWARD_DRAMA;
}

// Saving

void NewbieGuideController::SavePoint(int param) {
  if (currentScriptIndex != mainLine->savePoint) return;
  logDebug(format("newbieGuideConroller savePoint,id:{0}", lesson_));
  // Set before sending, because a lesson kept on the device is answered within the model's
  // handler. Set afterwards, the flag would stay up and CheckNextEx would wait for nothing.
  isSaving_ = true;
  NotifyCallback onSaved{
      this, [this, run = run_](const JsonValue& data) {
        if (run == run_) OnSavePointSuccess(data);
      }};
  notifier->SendNotify(C2S_NEWBIE_GUIDE_SAVE_POINT, onSaved, lesson_, param);
}

Task<> NewbieGuideController::WaitServerResp() {
  double end = clock().time + longestSave;
  co_await until([this, end] { return !isSaving_ || clock().time > end; });
  // Still true here means that the time ran out. The lesson goes on, but unless the answer arrives
  // before its end, CompleteAllScript treats it as given up.
  if (std::exchange(isSaving_, false)) logInfo(format("新手引导等待服务器超时,mainLineId:{0}", lesson_));
  CheckNext();
}

void NewbieGuideController::onSaveFailed(int id) {
  // Lets the wait end without setting isServerResp, so a refused lesson plays to its end but is
  // not reported as complete.
  if (id == lesson_) isSaving_ = false;
}

void NewbieGuideController::OnSavePointSuccess(const JsonValue& data) {
  if (!mainLine) return;
  // The model also answers with empty data, for lessons kept on the device or when the server is
  // silent. Those count as saved too, and bring no rewards.
  isServerResp = true;
  isSaving_ = false;
  auto listed = data.is_object() ? find(data, "rewards") : Opt<const JsonValue&>();
  if (!listed || listed->is_null()) return;
  // The rewards may come as a string that holds JSON or as JSON itself; both are brought to text
  // before reading.
  auto rewards = AwardInfo::Read(listed->is_string() ? textOf(*listed) : writeJson(*listed));
  if (rewards.empty()) return;

  constexpr int shownByItsStep = 2;  // of `rewardType`
  // Rewards of a lesson that begins before the victory screen are put into AddAward instead of
  // being shown here. Otherwise the step at the save point decides: savePoint 3 looks at steps[2],
  // and a rewardType of 2 opens no showcase.
  if (mainLine->triggerTimes.first()->triggerTimeType == NewbieGuideTriggerTimeType::BEFORE_BATTLE_RESULT_VIC)
    AddAward = rewards;
  else if (script->steps[mainLine->savePoint - 1]->rewardType != shownByItsStep)
    showRewards(rewards);
}

void NewbieGuideController::showRewards(const List<Ref<AwardInfo>>& rewards) {
  auto request = viewManager->ShowView<CommRewardShowcase>();
  request->data = rewards;
  request->onStart = {this, &NewbieGuideController::onRewardsShown};
}

void NewbieGuideController::onRewardsShown(CommRewardShowcase& showcase) {
  showcase.DelayClose();
  notifier->SendNotify(REFRESH_PANEL);
}

// Ending

void NewbieGuideController::CompleteAllScript(bool commit) {
  // Guarded, so that a step that throws while letting go cannot keep the state below from being
  // cleared.
  if (curentScript) guard(curentScript.object(), "Break", [this] { curentScript->Break(); });
  // Reaching the end is not enough: without a saved point the lesson takes the other branch, which
  // frees the model but announces no completion.
  if (commit && isServerResp) {
    logInfo(format("新手引导{0} 结束", lesson_));
    FireBaseSyncNode(nodeEvent, lesson_, ToturialState::Complate);
    notifier->SendNotify(NEWBIE_GUIDE_COMPLETE_INNER, lesson_);
  } else {
    model->ClearNewbieGuideInfo();
    logInfo(format(
        "新手引导{0} 因其他原因结束,会再次触发. isServerResp:{1} commit:{2}", lesson_, isServerResp, commit));
  }
  ++run_;
  startScriptIndex = currentScriptIndex = 0;
  script = nullptr;
  // The null is what CompleteOneScript, OnSavePointSuccess, Break and CompleteAllScriptByException
  // test to ignore calls that come after the end.
  mainLine = nullptr;
  say({});
  ShowMask(false);
  // This may run inside the very task that it stops, as WaitServerResp gets here through
  // CheckNext, so the clearing stands before it.
  waiting_.stop();
}

void NewbieGuideController::giveUp(const std::string& reason) {
  // Uses lesson_, because mainLine is null when the tables lack the lesson.
  logError(format("{0},mainLineId:{1}", reason, lesson_));
  CompleteAllScript(false);
}

void NewbieGuideController::CompleteAllScriptByException() {
  if (!mainLine) return;
  logWarning(format("新手引导第{0}步CompleteAllScriptByException:{1}", currentScriptIndex, lesson_));
  // AfterError comes in addition to Break, which CompleteAllScript calls next on the same step.
  if (curentScript) guard(curentScript.object(), "AfterError", [this] { curentScript->AfterError(); });
  CompleteAllScript(false);
}

void NewbieGuideController::Break(NotifyArg& arg) {
  if (!mainLine || arg.As<NewbieGuideCompCondType>(0) != mainLine->compCondType) return;
  int first = mainLine->compCondParam1, second = mainLine->compCondParam2;
  // A 0 in the table accepts anything: 5 and 0 match an event with 5 and any second value, 5 and 2
  // just that pair. The values of the event are read only when the table asks for them.
  bool matches = first == 0 || (first == arg.As<int>(1) && (second == 0 || second == arg.As<int>(2)));
  // Just a step that is holding can be cut short; in any other state the event passes without
  // effect.
  if (!matches || !curentScript || curentScript->State() != StepState::Holding) return;
  logInfo("script break success");
  CompleteAllScript(true);
}

// Tracking

void NewbieGuideController::FireBaseSyncNode(const std::string&, int node, ToturialState type) {
  notifier->SendNotify(
      TRACK_EVENT, NSThirdSDK::TrackEventToturialNode::New(mainLine->version, node, int(type)));
}

void NewbieGuideController::FireBaseSyncStep(const std::string&, int node, int step, ToturialState type) {
  notifier->SendNotify(
      TRACK_EVENT, NSThirdSDK::TrackEventToturialStep::New(mainLine->version, node, step, int(type)));
}

// For developers

std::string NewbieGuideController::GetNewbieInfo() const {
  // Before an account is there the list is empty. With lessons 1 and 2 had and step 3 of lesson 12
  // running, the text is "cur:12,3,comp:1,2".
  List<int> had = accountModel->GameAccount ? accountModel->GameAccount->newbieGuideMainLine : List<int>();
  return format(
      "cur:{0},{1},comp:{2}", mainLine ? Value(mainLine->id) : Value(), currentScriptIndex,
      join(had.map([](int id) { return std::to_string(id); }), ","));
}

void NewbieGuideController::GMComplete(int id) {
  // An id that is not playing goes straight to the model, which logs an error unless it is the
  // lesson it holds as current.
  if (!mainLine || mainLine->id != id) return notifier->SendNotify(NEWBIE_GUIDE_COMPLETE_INNER, id);
  CompleteAllScript(true);
}

}  // namespace Kiv::Controllers
