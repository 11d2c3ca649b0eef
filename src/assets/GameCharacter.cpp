/*
 * Builds a character from loaded assets and plays its animations. `ConstructAsync` asks the kind
 * for its addresses, loads them and calls `Construct`, where `OnConstruct` assembles the model
 * before the animators are gathered. Overlapping builds share `newest_`: the latest to start
 * builds, the earlier ones wait for it.
 */
#include "assets/GameCharacter.h"

#include "core/UtilTools.h"
#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::Game::GameCharacter, (engine::Component), (characterType, Skeleton))

namespace Kiv::Game {

void GameCharacter::CollectDependences(Set<std::string>&, bool, bool) {
  throw Failure("this kind of character does not say what it is made of");
}

void GameCharacter::TryPlayAnimation(const std::string&, const std::string&, float) {
  throw Failure("no character offers a second choice of animation");
}

Task<> GameCharacter::ConstructAsync(bool isFashion) {
  Ref<GameCharacter> self = this;  // whoever waits may be gone first
  Maker<> build;                   // ends with this task, also when it is stopped
  // Taken before the first wait, so a call that starts during the load puts its own state here and
  // this one can tell that it was overtaken.
  auto mine = newest_ = build.operation().state();

  Set<std::string> addresses;
  CollectDependences(addresses, true, isFashion);
  if (!addresses.empty())
    co_await ResourceManager::LoadAssets(addresses.items(), ActorAssetProvider::cache());
  if (!self) co_return;
  if (newest_ == mine) {
    Construct();
    build.finish();
    co_return;
  }
  // Held in a local, since `newest_` may move on, or the character go, during the wait.
  auto newer = newest_;
  co_await until([newer] { return newer->done; });
  // The newer build may have been overtaken in its turn; then `newest_` differs and this one
  // leaves the work to the latest.
  bool givenUp = self && newest_ == newer && !newer->error.empty();
  if (givenUp) co_await ConstructAsync(isFashion);
}

void GameCharacter::Construct() {
  OnConstruct();
  animators = node().componentsBelow<Animator>();  // also of one who is built out of sight
}

void GameCharacter::PlayAnimation(const std::string& animName, float crossFadeTime) {
  if (animName.empty()) return;
  for (const Ref<Animator>& animator : animators) {
    if (!animator) continue;
    if (crossFadeTime > 0)
      animator->crossFade(animName, crossFadeTime);
    else
      animator->play(animName, 0);
  }
}

void GameCharacter::SetLayer(std::string_view name) { SetLayer(layerNumber(name)); }
void GameCharacter::SetLayer(int layer) { UtilTools::SetLayer(&node(), layer); }

Ref<Node> GameCharacter::FindEffectMontPoint(EffectLocation montPoint) const {
  for (const std::string& name : MountBones(montPoint))
    if (auto bone = FindBone(name)) return bone;
  return &node();
}

Ref<Node> GameCharacter::NewNode(const std::string& name, Node* parent, float scale) {
  auto made = Node::create(name, parent);
  made->setLocalScale(Vec3(scale));
  return made;
}

}  // namespace Kiv::Game
