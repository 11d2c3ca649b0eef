/*
 * Shows effects by putting an EffectLoader on a box of its own below the parent and giving out a
 * weak handle to it. The Play that takes a position removes the box on completion; the other
 * leaves it in place. The remaining calls go through the first of these and put "Effect/" before
 * the id.
 */
#include "assets/CommonEffectMgr.h"

#include "engine/core/class_tables.h"

ENGINE_ENUM(Kiv::Game::CommonEffectType, (Model, UI))

namespace Kiv::Game {
namespace {

/// Among widgets it is one, or the pictures of an effect would not be drawn.
Ref<EffectLoader> newLoader(const Ref<Node>& parent, Vec3 position) {
  auto box = Node::create("Effect Play Box", parent.get());
  if (parent && parent->rect) box->add<LayoutElement>()->ignore = true;
  box->setLocalPosition(position);
  return box->add<EffectLoader>();
}

/// Takes an effect away when the task that shows it is stopped.
struct EndsEffect {
  EffectPlayHandle handle;
  // Runs when the task's frame goes, at its end as well as when it is stopped. After a normal end
  // the handle no longer counts as playing, so nothing is destroyed here.
  ~EndsEffect() {
    guard("EndsEffect", "LoadAndPlay", [this] {
      if (handle.playing()) destroy(handle.node());
    });
  }
};

}  // namespace

EffectLoader::LoadingStatus EffectPlayHandle::status() const {
  // A loader that is gone looks like one that has loaded nothing.
  return loader_ ? loader_->status() : EffectLoader::LoadingStatus::None;
}

bool EffectPlayHandle::playing() const {
  using enum EffectLoader::LoadingStatus;
  auto now = status();
  return now == Loading || now == Loaded || now == Playing;
}

EffectPlayHandle CommonEffectMgr::Play(
    const std::string& address, const Ref<Node>& parent, Vec3 localPosition, float playingTime,
    Action<> playingAction) {
  auto loader = newLoader(parent, localPosition);
  // All settings come before Load, which starts the wait for PlayingTime and may already show an
  // effect before it returns.
  loader->onPlayComplete.add({loader, &EffectLoader::DestroyHolder});
  loader->PlayingTime = playingTime;
  loader->PlayingAction = std::move(playingAction);
  loader->Load(address);
  return EffectPlayHandle(loader);
}

EffectPlayHandle CommonEffectMgr::Play(
    const std::string& address, const Ref<Node>& parent, Action<> playingAction) {
  // Having no parent at all is allowed; only an inactive one is refused.
  if (parent && !parent->activeInTree()) {
    logError("effect parent inactive,name:" + parent->name);
    return {};
  }
  auto loader = newLoader(parent, Vec3(0));
  loader->PlayingAction = std::move(playingAction);
  loader->Load(address);
  return EffectPlayHandle(loader);
}

Task<> CommonEffectMgr::LoadAndPlay(std::string id, CommonEffectType type, Ref<Node> parent, Done onFinish) {
  return LoadAndPlay(id, type, parent, Vec3(0), onFinish);
}

Task<> CommonEffectMgr::LoadAndPlay(
    std::string id, CommonEffectType, Ref<Node> parent, Vec3 localPosition, Done onFinish) {
  EndsEffect shown{Play("Effect/" + id, parent, localPosition)};
  auto loader = shown.handle.loader();
  // A missing effect may have finished inside Play, before a listener could be added, and would
  // never report again. Then onFinish is called directly.
  if (loader && loader->status() != EffectLoader::LoadingStatus::Finished)
    loader->onPlayComplete.add({loader, [onFinish] { onFinish({}); }});
  else
    onFinish({});  // there is no such effect
  // A Ref kept in the task's frame would hold on to the loader during the whole wait; the weak
  // handle is enough.
  loader = nullptr;
  co_await shown.handle;
}

void CommonEffectMgr::CreateAndPlay(
    const std::string& id, CommonEffectType, const Ref<Node>& parent, bool, Done onComplete) {
  logError("请尽快替换");
  auto handle = Play("Effect/" + id, parent, Vec3(0));
  auto loader = handle.loader();
  // The listener captures a raw pointer, since a Ref stored in the loader's own signal would make
  // the loader hold itself.
  loader->onPlayComplete.add(
      {loader, [loader = loader.raw(), onComplete] { onComplete(loader->node().componentBelow<Effect>()); }});
}

void CommonEffectMgr::CreateAndPlay(
    const std::string& id, CommonEffectType type, const Ref<Node>& parent, Vec3, bool cache,
    Done onComplete) {
  CreateAndPlay(id, type, parent, cache, std::move(onComplete));
}

void CommonEffectMgr::CreateAndPlay(
    const std::string& id, CommonEffectType type, Vec3, Vec3, bool cache, Done onComplete) {
  CreateAndPlay(id, type, Ref<Node>(), cache, std::move(onComplete));
}

}  // namespace Kiv::Game
