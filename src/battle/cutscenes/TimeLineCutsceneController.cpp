/*
 * Plays a timeline cutscene during a battle. Loading fetches the signal receiver and the cutscene,
 * playing binds the tracks to scene nodes by name and starts the director, and its stop leads to
 * the caller's callback. LoadTimeLine has to finish before Play, which needs the director found
 * there. From loading until the end the time scale is held at 1, while oldTimeScale keeps the
 * battle's pace to be put back.
 */
#include "battle/cutscenes/TimeLineCutsceneController.h"

#include "battle/playback/BattleMsgID.h"
#include "engine/core/class_tables.h"
#include "framework/assets/ResourceManager.h"

ENGINE_CLASS(Kiv::Battle3::TimeLineCutsceneSignal, (engine::Component), ())

namespace Kiv::Battle3 {
namespace {

/// His own, or that of the first child that has one.
Ref<Animator> animatorOf(const Ref<Node>& node) {
  // Only the node and its direct children are searched, not anything deeper.
  if (auto own = node->component<Animator>()) return own;
  for (const Ref<Node>& child : node->children())
    if (auto found = child->component<Animator>()) return found;
  return {};
}

}  // namespace

void TimeLineCutsceneController::LoadTimeLine(const std::string& sPrefName, Action<> loadFinish) {
  onTimeLineLoadFinish = std::move(loadFinish);
  start(LoadTimeLineCo(sPrefName), EndWith{this});
}

// The name is taken by value because the task goes on after the caller's string may be gone.
Task<> TimeLineCutsceneController::LoadTimeLineCo(std::string sPrefName) {
  // Has to be read before the scale is set to 1, or the battle would go on at 1 afterwards.
  oldTimeScale = clock().timeScale;
  isRunning_ = true;
  setTimeScale(1);
  signalReciver = co_await instantiate("Timeline/SignalReceiverObj");
  if (!signalReciver) logError("TimeLineCutscene加载SignalReceiverObj失败");
  auto cutscene = co_await instantiate("Timeline/" + sPrefName);
  timeLineDirector = cutscene ? cutscene->componentBelow<TimelinePlayer>() : nullptr;
  if (!timeLineDirector) logError("关卡TimeLine资源不存在:" + sPrefName);
  // Called even when the cutscene could not be loaded. Play then finds no director and ends at
  // once, so the caller still gets his onPlayOver.
  onTimeLineLoadFinish();
}

Task<Ref<Node>> TimeLineCutsceneController::instantiate(std::string address) {
  // Noted before the wait, so that OnRemove can release the address even if it stops the task in
  // the middle of loading.
  timeLineResourceNameList.add(address);
  auto asset = co_await ResourceManager::LoadAsset<Template>(address);
  co_return asset ? asset->instantiate() : Ref<Node>();
}

void TimeLineCutsceneController::Play(Action<> onPlayOver) {
  onTimeLineOver = std::move(onPlayOver);
  if (!timeLineDirector) return OnLoadFail();
  // The tracks are bound and the stop handler is set before playing starts, so the first frame has
  // its objects and the end is not missed.
  LoadTrackRelation();
  timeLineDirector->stopped.set({this, &TimeLineCutsceneController::OnDirectorStopped});
  timeLineDirector->play();
}

void TimeLineCutsceneController::OnDirectorStopped(TimelinePlayer& /*director*/) { end(); }

void TimeLineCutsceneController::OnLoadFail() { end(); }

void TimeLineCutsceneController::SetPace(float timeScale) {
  // During a cutscene a new pace is only remembered: a change to 2 leaves the scale at 1 until end
  // applies the 2.
  if (isRunning_)
    oldTimeScale = timeScale;
  else
    setTimeScale(timeScale);
}

void TimeLineCutsceneController::end() {
  isRunning_ = false;
  setTimeScale(oldTimeScale);
  // The callback is taken out before it is called, so it can start another cutscene without its
  // new callback being wiped afterwards.
  std::exchange(onTimeLineOver, {})();
}

/// The battle's pace must not come back once the battle is gone.
void TimeLineCutsceneController::OnRemove() {
  // Loading is stopped first, so no further address joins the list while it is being released. The
  // stop handler is cleared because a director that stops later would otherwise call end.
  stopTasks(*this);
  if (auto director = std::exchange(timeLineDirector, nullptr)) director->stopped.clear();
  ResourceManager::ReleaseAssets(std::exchange(timeLineResourceNameList, {}));
}

// Tracks

void TimeLineCutsceneController::LoadTrackRelation() {
  const auto& tracks = timeLineDirector->tracks();
  for (int track = 0; track < tracks.size(); ++track)
    for (const std::string& name : split(tracks[track].name, ",")) bindTrack(*timeLineDirector, name, track);
}

void TimeLineCutsceneController::bindTrack(TimelinePlayer& director, const std::string& name, int track) {
  TrackKind kind = director.tracks()[track].kind;
  switch (kind) {
    case TrackKind::Activation:
      return SetSceneObjectTrack(director, name, track);
    case TrackKind::Animation:
      return SetAnimatorTrack(director, name, track);
    case TrackKind::Sound:
      return SetAudioTrack(director, name, track);
    case TrackKind::Shot:
      return SetCameraTrack(director, name, track);
    case TrackKind::Control:
      return SetControlTrack(director, name, track);
    case TrackKind::Signal:
      return SetSignalTrack(director, name, track);
    case TrackKind::Playable:
      return logInfo("不提供支持");
  }
  // Reached only by a kind that has no case above, since each case returns.
  logError(format("使用了代码未支持的轨道{0}", int(kind)));
}

void TimeLineCutsceneController::SetSceneObjectTrack(
    TimelinePlayer& director, const std::string& name, int track) {
  if (auto node = findNode(name)) director.bind(track, node);
}

void TimeLineCutsceneController::SetAnimatorTrack(
    TimelinePlayer& director, const std::string& name, int track) {
  if (auto node = findNode(name)) director.bind(track, animatorOf(node));
}

void TimeLineCutsceneController::SetAudioTrack(
    TimelinePlayer& director, const std::string& /*name*/, int track) {
  // The track's name does not matter here: sound tracks all go to the node AudioPlayCtrl.
  if (auto speaker = findNode("AudioPlayCtrl")) director.bind(track, speaker);
}

void TimeLineCutsceneController::SetCameraTrack(
    TimelinePlayer& director, const std::string& name, int track) {
  auto camera = findNode(name);
  if (!camera) return;
  director.bind(track, camera->component<CameraBrain>());
  const auto& clips = director.tracks()[track].clips;
  // The track's name finds the camera, while each clip's name finds the virtual camera it shows. A
  // clip without a matching one is left unpointed.
  for (int clip = 0; clip < clips.size(); ++clip) {
    auto place = findNode(clips[clip].name);
    if (auto shot = place ? place->component<VirtualCamera>() : nullptr) director.point(track, clip, shot);
  }
}

void TimeLineCutsceneController::SetControlTrack(
    TimelinePlayer& director, const std::string& name, int track) {
  auto node = findNode(name);
  if (!node) return;
  for (int clip = 0; clip < director.tracks()[track].clips.size(); ++clip) director.point(track, clip, node);
}

void TimeLineCutsceneController::SetSignalTrack(
    TimelinePlayer& director, const std::string& /*name*/, int track) {
  // Missing if its loading failed; the track then stays unbound and the cutscene plays on without
  // it.
  if (signalReciver) director.bind(track, signalReciver);
}

void TimeLineCutsceneSignal::OnSignalReceive() {
  NotifyCenter::Instance()->Send(BattleMsgID::PLAY_HERO_SHOWUP);
}

}  // namespace Kiv::Battle3
