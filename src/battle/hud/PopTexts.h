#pragma once
#include "battle/hud/BattleBindings.h"
#include "battle/playback/BattleModel.h"

namespace UI::Battle {

/// A number that jumps out of an actor.
class BattlePopText : public View::UIBattlePopText {
 public:
  static constexpr const char* MISS = "Miss";
  static constexpr float moveT = 0.8f, zoomInT = 0.15f, zoomOutT = 0.4f;
  static constexpr float offsetY = 60, offsetScaleRange = 0.5f;

  Action<BattlePopText&> OnShowEnd;

  /// What neither hurts nor misses heals.
  void Show(const std::string& text, bool isHurt, bool isCrit, Action<> complete = {});

 private:
  Ref<Text> write(const std::string& text, bool isHurt, bool isCrit);
  void end();

  Action<> complete_;
};

/// A line that an actor says. It follows his head and goes off by itself.
class BattleBubbleTalkPanel : public View::UIBattleBubbleTalk {
 public:
  static constexpr float DURATION = 3;

  int avatarId = 0;
  Action<BattleBubbleTalkPanel&> onShownDone;

  void OnInitialize() override;
  void OnUpdate() override;
  /// Once more for the same actor: the new line stays its own time.
  void On(int actorId, const std::string& msg);
  void Off();

 private:
  void follow();

  float time_ = 0;
  bool offing_ = false;
  Ref<Node> anchor_;  // his head
};

}  // namespace UI::Battle
