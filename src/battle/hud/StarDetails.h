#pragma once
#include "battle/hud/BattleBindings.h"
#include "config/Stages.h"

namespace Kiv::Battle3 {

class BattleModel;

enum class PVEStarStatus : int { Unreached = 0, Reached = 1, Unreachable = 2 };

/// How far the player is with a star.
struct PVEStarInfo : Object {
  PVEStarStatus status{};
  Value data;  ///< turns or a percentage of health; none: nothing to tell

  PVEStarInfo() = default;
  PVEStarInfo(PVEStarStatus status, Value data) : status(status), data(std::move(data)) {}
};

/// What the stars of a battle are given for; none where none are won.
Ref<ConfigQuestStar> StarsOf(const BattleModel& battle);
/// What a star is given for.
std::string StarText(const ConfigQuestStarCond& cond);

/// The strip below the stars that tells what they are given for. It belongs to the battle panel.
class StageStarDetailPanel : public UI::View::UIStageStarDetailPanel {
 public:
  void OnInitialize() override;
  void OnClick();
  /// Not 0 for each star that is reached now.
  void UpdateStar(const List<int>& stars);

 private:
  static constexpr Vec2 POS_UNFOLD{0, 0}, POS_FOLD{0, 190};
  static constexpr float TWEEN_TIME = 0.3f;
  void arrived(bool isFold);
  bool isFold_ = true;
};

/// The same with the player's progress, as a view of its own. Its opener sets `conds`.
class BattleStarDetailPanel : public UI::View::UIBattleStarPanel {
 public:
  List<Ref<ConfigQuestStarCond>> conds;

  void OnRegister() override;
  void OnClick();
  void RefreshStar(int pos, const PVEStarInfo& info);
  void RefreshStar(const List<Ref<PVEStarInfo>>& /*infos*/) {}  ///< for scripts to fill
  void SetDesTextVisible(bool isVisible);

 private:
  static constexpr Vec2 POS_UNFOLD{0, -190}, POS_FOLD{0, 0};
  static constexpr float TWEEN_TIME = 0.3f;
  void arrived(bool isFold);
  bool isFold_ = false;
};

}  // namespace Kiv::Battle3
