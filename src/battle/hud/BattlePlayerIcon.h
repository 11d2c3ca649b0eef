#pragma once
#include "battle/actors/AvatarInfo.h"
#include "battle/hud/BattleBindings.h"

namespace Kiv::Battle3 {

/// An actor in the order of turns: his face in a ring of health.
class BattlePlayerIcon : public Shows<Ref<AvatarInfo>, UI::View::UIBattlePlayerIcon> {
 public:
  void OnInitialize() override;
  void RefreshView() override;
  void RefreshHp();
  /// How far the ring is filled.
  float GetRatio(float cur, float max) const { return ratio(cur, max) * maxValue_; }
  /// The name of the skill that he casts, for a moment.
  void ShowCastText(const std::string& text);

 private:
  Ref<AvatarInfo> actor() const { return shown(); }
  void showFace(const AvatarInfo& info);

  static constexpr float CAST_TEXT_TIME = 1.5f;
  Ref<Image> hpImg_;
  float maxValue_ = 1;  // fill of the ring at full health
  TimerHandle castText_;
};

}  // namespace Kiv::Battle3
