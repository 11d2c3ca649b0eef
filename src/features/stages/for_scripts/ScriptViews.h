#pragma once
#include "features/stages/for_scripts/ScriptBindings.h"
#include "features/stages/StageBar.h"
#include "ui/cells/Cells.h"

// Views of the chapter map that only scripts open.

namespace Kiv::UI {

/// A chapter with its stars, or with what opens it.
class IslandBar : public Shows<Ref<ChapterInfo>, UI::View::UIIslandBar> {
 public:
  void RefreshView() override;
};

/// A map with stages at fixed places.
class QuestAreaPanel : public UI::View::UIQuestAreaPanel {
 public:
  static constexpr Vec3 poss[] = {{-359, 118, 0}, {-225, -177, 0}, {293, -154, 0}, {409, 72, 0}, {9, 192, 0}};

  Action<> AddEnergy, GotoIsland, GotoHome;
  Action<const Ref<StageInfo>&> GotoBattle;
  Ref<Camera> camera;  ///< of the canvas

  void OnInitialize() override;
  void UpdateStageBar(const List<Ref<StageInfo>>& stages);
  /// Zero takes the fixed place.
  Vec3 GetStagePostion(const Ref<StageInfo>& /*stage*/) const { return Vec3(0); }

 private:
  Cells<StageBar> stageBars;
};

}  // namespace Kiv::UI
