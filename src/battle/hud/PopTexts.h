#pragma once
#include "battle/hud/BattleBindings.h"
#include "battle/playback/BattleModel.h"

namespace UI::Battle {

/// A number that jumps out of an actor.
class BattlePopText : public View::UIBattlePopText {
 public:
  static constexpr const char* MISS = "Miss";

  // The flight
  float moveT = 0.8f, zoomInT = 0.15f, zoomOutT = 0.4f;
  float offsetY = 60, offsetScaleRange = 0.5f;
  Ease easeMove = Ease::OutSine, easeZoomIn = Ease::InBack, easeZoomOut = Ease::Linear;

  Action<BattlePopText&> OnShowEnd;
  Opt<Vec3> start;  ///< in the scene: the flight stays there while the camera moves
  /// What neither hurts nor misses heals. The flight takes its own time, whatever `duration` and `delay` say.
  void Show(const std::string& text, bool isHurt, Action<> complete = {}, float duration = 1, float delay = 0,
            bool isCrit = false);
  void OnUpdate() override;

 private:
  Ref<Text> write(const std::string& text, bool isHurt, bool isCrit);
  void end();

  Action<> complete_;
  Vec2 place_{0};  // without the rise
  float risen_ = 0;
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
  static constexpr Vec2 OFFSET_NO_BUFF{0, 0}, OFFSET_HAS_BUFF{0, 25};

  void follow();
  void pointAt(Vec2 head, bool isBeside);
  bool isSpeakerSeen() const;

  float time_ = 0;
  bool offing_ = false;
  Ref<Node> anchor_;  // his head
};

}  // namespace UI::Battle
