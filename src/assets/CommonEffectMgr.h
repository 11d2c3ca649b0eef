#pragma once
#include "assets/Effect.h"
#include "assets/EffectLoader.h"
#include "framework/Singlton.h"

namespace Kiv::Game {

enum class CommonEffectType : int { Model = 0, UI = 1 };

/// An effect that was asked for. It can be awaited, and ends when the effect does or its place is gone; a
/// looping one never ends. Copies stand for the same play.
class EffectPlayHandle {
 public:
  EffectPlayHandle() = default;
  explicit EffectPlayHandle(const Ref<EffectLoader>& loader) : loader_(loader) {}

  explicit operator bool() const { return bool(loader_); }
  /// None once it is gone.
  Ref<EffectLoader> loader() const { return loader_; }
  Ref<Node> node() const { return loader_ ? Ref<Node>(&loader_->node()) : nullptr; }
  EffectLoader::LoadingStatus status() const;
  bool playing() const;

  // Of its loader, which must be there
  Signal<>& onLoad() const { return loader_->onLoad; }
  Signal<>& onPlayComplete() const { return loader_->onPlayComplete; }
  List<Vec3> path() const { return loader_->path; }
  void path(List<Vec3> points) { loader_->path = std::move(points); }
  bool isBezier() const { return loader_->isBezier; }
  void isBezier(bool curved) { loader_->isBezier = curved; }
  bool isLocalPath() const { return loader_->isLocalPath; }
  void isLocalPath(bool local) { loader_->isLocalPath = local; }

  struct Wait : TaskWait {
    Weak<EffectLoader> loader;
    explicit Wait(const Weak<EffectLoader>& loader) : loader(loader) {}
    bool await_ready() { return over(); }
    bool over() override { return !EffectPlayHandle(loader).playing(); }
    void await_resume() const {}
  };
  Wait operator co_await() const { return Wait(loader_); }

 private:
  Weak<EffectLoader> loader_;
};
using IEffectPlayHandle = EffectPlayHandle;

/// Shows an effect anywhere in the scene or in a view:
///
///   CommonEffectMgr::Instance()->Play("Effect/ui_combine_02", slot, {});
///
/// Paths and callbacks are set on the handle; for an effect that is loaded already they come too
/// late.
class CommonEffectMgr : public Singlton<CommonEffectMgr> {
 public:
  using Done = Action<const Ref<Effect>&>;

  /// Removes itself when it has ended. The action is called `playingTime` seconds from now, also after that.
  EffectPlayHandle Play(const std::string& address, const Ref<Node>& parent, Vec3 localPosition,
                        float playingTime = 0, Action<> playingAction = {});
  /// Stays as long as its parent does. Below a hidden parent nothing is played, and the handle is empty.
  EffectPlayHandle Play(const std::string& address, const Ref<Node>& parent, Action<> playingAction = {});

  /// Plays "Effect/" + id and ends with it. The effect goes when the task is stopped.
  Task<> LoadAndPlay(std::string id, CommonEffectType type, Ref<Node> parent, Done onFinish = {});
  Task<> LoadAndPlay(
      std::string id, CommonEffectType type, Ref<Node> parent, Vec3 localPosition, Done onFinish = {});

  // For scripts that know the older calls.
  void CreateAndPlay(const std::string& id, CommonEffectType type, const Ref<Node>& parent,
                     bool cache = false, Done onComplete = {});
  void CreateAndPlay(const std::string& id, CommonEffectType type, const Ref<Node>& parent, Vec3 position,
                     bool cache, Done onComplete = {});
  void CreateAndPlay(const std::string& id, CommonEffectType type, Vec3 from, Vec3 to, bool cache = false,
                     Done onComplete = {});
};

}  // namespace Kiv::Game
