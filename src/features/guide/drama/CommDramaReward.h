#pragma once
#include "features/guide/drama/DramaBindings.h"
#include "features/guide/drama/DramaStage.h"
#include "ui/cells/CommonItemBox.h"

namespace Kiv::UI {

/// A gift that the player may choose. Its data is the one thing of a bundle.
class CommDramaRewardItem : public UI::View::UICommDramaRewardItem {
 public:
  static constexpr const char* address = "UI/Common/CommDramaRewardItem";

  Action<int> OnSelect;  ///< with `Index`
  int Index = 0;         ///< from 1
  int DramaId = 0;
  Ref<Kiv::UI::CommonItemBox> box;

  void OnInitialize() override;
  void RefreshView() override;

  // For scripts
  void SetSelected(bool selected) { Selected->node().setActive(selected); }

 private:
  void read(float held);

  bool isRead_ = false;
};

/// One line of a dialogue with up to three gifts to choose from. It closes itself.
class CommDramaReward : public UI::View::UICommDramaReward {
 public:
  using Step = Ref<ConfigNewbieGuideScriptStep>;

  Action<int> OnComplete;  ///< with the place of the chosen gift, from 1; 0 where none was offered
  int selectIndex = 0;     ///< for scripts: a choice that a tap beside the gifts confirms
  Ref<ConfigDrama> currentRecord;
  List<Ref<CommDramaRewardItem>> rewards;

  void OnInitialize() override;
  void OnDestroy() override;

  /// The step names the line, and then the bundles.
  void PlayStep(const Step& step);
  std::string GetDramaContent(const Ref<ConfigDrama>& line);
  void ShowContentAndReward(const Step& step);
  void OnSelectReward(int position);
  void OnFinishDrama();
  /// Closes without a choice.
  void Break();
  void Clear();

 private:
  Task<> show(Step step);
  void takeSide(bool left);
  CommDramaRewardItem& cellAt(int index);

  Ref<DramaStage> space;
  bool offersNothing_ = false;
};

}  // namespace Kiv::UI
