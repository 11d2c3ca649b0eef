#pragma once
#include "core/BattleRecords.h"
#include "features/stages/QuestBindings.h"
#include "ui/cells/Cells.h"

// The small views of the chapter map.

namespace Kiv::UI {

/// A stage on its island. The data is its StageInfo.
class StageBar : public UI::View::UIStageBar {
 public:
  static constexpr const char* LAYOUT = "UI/Quest/StageBar";

  Action<StageBar&> OnSelecteStage;

  Ref<StageInfo> stage() const { return Data().to<Ref<StageInfo>>(); }
  void OnInitialize() override;
  void RefreshView() override;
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

/// A chapter with its stars, or with what opens it. For scripts; the data is the ChapterInfo.
class IslandBar : public UI::View::UIIslandBar {
 public:
  void RefreshView() override;
};

/// A map with stages at fixed places. For scripts.
class QuestAreaPanel : public UI::View::UIQuestAreaPanel {
 public:
  static constexpr Vec3 poss[] = {{-359, 118, 0}, {-225, -177, 0}, {293, -154, 0}, {409, 72, 0}, {9, 192, 0}};

  Action<> AddEnergy, GotoIsland, GotoHome;
  Action<const Ref<StageInfo>&> GotoBattle;

  void OnInitialize() override;
  void UpdateStageBar(const List<Ref<StageInfo>>& stages);
  /// Zero takes the fixed place.
  Vec3 GetStagePostion(const Ref<StageInfo>& /*stage*/) const { return Vec3(0); }

 private:
  Cells<StageBar> stageBars;
};

}  // namespace Kiv::UI
