#pragma once
#include "assets/Effect.h"
#include "framework/assets/AssetPool.h"

namespace Kiv::Battle3 {

/// Makes the effects of a battle by their names, from what came with the scene, and puts them aside.
class BattleEffectFactory : public Object, public IAssetFactory<std::string, Ref<BattleEffect>> {
 public:
  static std::string ToAddress(const std::string& key);
  /// Idle effects wait below it.
  Ref<Node> parent();

  Ref<BattleEffect> OnCreate(const std::string& key) override;
  void OnDestroy(const std::string& key, const Ref<BattleEffect>& obj) override;
  void OnBorrow(const std::string& key, const Ref<BattleEffect>& obj) override;
  void OnReturn(const std::string& key, const Ref<BattleEffect>& obj) override;

 private:
  Ref<Node> _parent;
  int instanceIndex = 0;
};

}  // namespace Kiv::Battle3
