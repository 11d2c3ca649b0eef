#pragma once
#include "assets/ActorAssetProvider.h"
#include "assets/GameActor.h"

namespace Kiv::Game {

/// A hero, companion or monster that is put together at run time. Make one with its kind's factory, build it
/// with `ConstructAsync`, and once more whenever its record has changed.
class GameCharacter : public Component {
 public:
  CharacterType characterType = CharacterType::OTHER;
  /// Those of the last build.
  List<Ref<Animator>> animators;
  /// The built model; none before the first build, and where its content is missing.
  Ref<GameActor> Skeleton;

  /// Adds what the model is made of. Without `skipExist` a kind may leave out what is loaded already.
  virtual void CollectDependences(Set<std::string>& address, bool skipExist = true, bool isFashion = true);
  /// Loads what is missing, then builds. Of several builds under way only the newest counts; all of them end
  /// when it stands.
  Task<> ConstructAsync(bool isFashion = true);
  /// Builds from what is loaded.
  void Construct();

  /// Seconds; 0 starts the state at once.
  void PlayAnimation(const std::string& animName, float crossFadeTime = 0);
  void SetLayer(std::string_view name);
  void SetLayer(int layer);
  /// Below the character, not itself.
  Ref<Node> FindBone(std::string_view boneName) const { return node().descendant(boneName); }
  virtual void Destroy() { destroy(Ref<Node>(&node())); }

  // For scripts
  /// No kind supports it.
  virtual void TryPlayAnimation(
      const std::string& animName, const std::string& fallback = {}, float crossFadeTime = 0);
  /// The character itself when its model has no such place.
  Ref<Node> FindEffectMontPoint(EffectLocation montPoint) const;

 protected:
  virtual void OnConstruct() {}

  /// A node for a new character.
  static Ref<Node> NewNode(const std::string& name, Node* parent, float scale = 1);

 private:
  Ref<OperationState> newest_;
};

/// By this name screens hold characters of any kind.
using IGameCharacter = GameCharacter;

}  // namespace Kiv::Game
