/*
 * Plays the cut-scene of a stage over the running scene. PlayStageCutscene saves the time scale,
 * then LoadAndPlay loads the signal receiver and the cut-scene, binds its tracks to scene nodes
 * found by name and plays it. OnOver is the common end, whether the player stops, loading fails,
 * another cut-scene starts or the controller is removed. oldTimeScale is set only while one is
 * under way, which keeps OnOver from ending the same one twice.
 */
#include "battle/actors/TimeLineCutsceneController.h"

#include "battle/playback/BattleMsgID.h"
#include "engine/core/class_tables.h"
#include "framework/assets/ResourceManager.h"

ENGINE_CLASS(Kiv::Battle3::TimeLineCutsceneSignal, (engine::Component), ())

namespace Kiv::Battle3 {
namespace {

/// His own, or that of the first child that has one.
Ref<Animator> animatorOf(const Ref<Node>& node) {
  if (auto own = node->component<Animator>()) return own;
  for (const Ref<Node>& child : node->children())
    if (auto found = child->component<Animator>()) return found;
  return {};
}

}  // namespace

void TimeLineCutsceneController::PlayStageCutscene(
    const std::string& name, Action<> onLoaded, Action<> onOver) {
  // Must come before the time scale is read: the 1 set for the earlier cut-scene would otherwise
  // be saved as the pace to return to, and its onOver would be overwritten uncalled.
  OnOver();  // of one that still runs
  onTimeLineOver = std::move(onOver);
  oldTimeScale = clock().timeScale;
  setTimeScale(1);
  start(LoadAndPlay(name, std::move(onLoaded)), EndWith{this});
}

Task<> TimeLineCutsceneController::LoadAndPlay(std::string name, Action<> onLoaded) {
  signalReciver = co_await Instantiate("Timeline/SignalReceiverObj");
  if (!signalReciver) logError("TimeLineCutscene加载SignalReceiverObj失败");
  auto scene = co_await Instantiate("Timeline/" + name);
  timeLineDirector = scene ? scene->componentBelow<TimelinePlayer>() : nullptr;
  // Called even when the cut-scene could not be loaded, so onLoaded precedes onOver in that case
  // too.
  onLoaded();
  if (!timeLineDirector) {
    logError("关卡TimeLine资源不存在:" + name);
    OnOver();
    co_return;
  }
  LoadTrackRelation();
  timeLineDirector->stopped.set({this, &TimeLineCutsceneController::OnOver});
  timeLineDirector->play();
}

Task<Ref<Node>> TimeLineCutsceneController::Instantiate(std::string address) {
  timeLineResourceNameList.add(address);
  auto asset = co_await ResourceManager::LoadAsset<Template>(address);
  co_return asset ? asset->instantiate() : Ref<Node>();
}

/// However it ended, the battle goes on at its own pace.
void TimeLineCutsceneController::OnOver() {
  if (!oldTimeScale) return;
  setTimeScale(*oldTimeScale);
  // Both fields are emptied before the callback runs, so that it can start the next cut-scene
  // without its new values being wiped afterwards.
  oldTimeScale.reset();
  std::exchange(onTimeLineOver, {})();
}

void TimeLineCutsceneController::OnRemove() {
  OnOver();
  ResourceManager::ReleaseAssets(std::exchange(timeLineResourceNameList, {}));
}

// Tracks

void TimeLineCutsceneController::LoadTrackRelation() {
  const auto& tracks = timeLineDirector->tracks();
  // A track named "A,B" is bound once for A and once for B.
  for (int i = 0; i < tracks.size(); ++i)
    for (const std::string& name : split(tracks[i].name, ",")) Bind(i, name);
}

/// Whatever is not in the scene stays as the cut-scene has it.
void TimeLineCutsceneController::Bind(int track, const std::string& name) {
  const TimelineTrack& content = timeLineDirector->tracks()[track];
  if (content.kind == TrackKind::Signal) {
    if (signalReciver) timeLineDirector->bind(track, signalReciver);
    return;
  }
  auto node = findNode(content.kind == TrackKind::Sound ? "AudioPlayCtrl" : name);
  if (!node) return;
  switch (content.kind) {
    case TrackKind::Animation:
      return timeLineDirector->bind(track, animatorOf(node));
    case TrackKind::Shot:
      timeLineDirector->bind(track, node->component<CameraBrain>());
      // Each clip of a shot track bears the name of the node that holds its virtual camera.
      for (int i = 0; i < content.clips.size(); ++i) {
        auto place = findNode(content.clips[i].name);
        auto shot = place ? place->component<VirtualCamera>() : nullptr;
        if (shot) timeLineDirector->point(track, i, shot);
      }
      return;
    case TrackKind::Control:
      for (int i = 0; i < content.clips.size(); ++i) timeLineDirector->point(track, i, node);
      return;
    default:
      return timeLineDirector->bind(track, node);
  }
}

void TimeLineCutsceneSignal::OnSignalReceive() {
  NotifyCenter::Instance()->Send(BattleMsgID::PLAY_HERO_SHOWUP);
}

}  // namespace Kiv::Battle3
