#pragma once
#include "core/BattleRecords.h"
#include "features/stages/QuestBindings.h"

// The small views of the chapter map.

namespace Kiv::UI {

/// The stars that were won, in green, of all that there are.
std::string StarsText(const ChapterInfo& chapter);

/// A stage on its island.
class StageBar : public Shows<Ref<StageInfo>, UI::View::UIStageBar> {
 public:
  static constexpr const char* LAYOUT = "UI/Quest/StageBar";

  Action<StageBar&> OnSelecteStage;

  Ref<StageInfo> stage() const { return shown(); }
  void OnInitialize() override;
  void RefreshView() override;
  /// What was won since the map was last seen comes in before the player's eyes, once.
  void ShowNews();
  /// Whether the stage itself still does.
  bool IsComingIn() const;
  /// Takes the mark when this stage is open and was never played.
  bool CheckCurrentStage(const Ref<Node>& mark);
  bool CheckStageSelect(int stage) const { return this->stage()->configStage->stage == stage; }
  /// A place for scripts.
  void CheckLastStage(bool /*isLast*/) {}
};

/// An island in the strip below the map.
class IslandItem : public UI::View::UIIslandItem {
 public:
  static constexpr Color COLOR_UNSELECT{188 / 255.f, 188 / 255.f, 188 / 255.f, 1};
  static constexpr Color COLOR_LOCK{128 / 255.f, 128 / 255.f, 128 / 255.f, 1};

  Action<int> OnSelect;
  Ref<ChapterInfo> Info;

  void OnInitialize() override;
  void OnClick() { OnSelect(Info->Island); }
  void SetState(const Ref<ChapterInfo>& info);
  void ActiveScale(bool big);

 private:
  void tint(Color color) { Icon->node().component<Image>()->setColor(color); }
};

}  // namespace Kiv::UI
