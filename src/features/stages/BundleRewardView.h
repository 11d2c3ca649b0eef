#pragma once
#include <array>
#include "features/stages/QuestBindings.h"
#include "ui/cells/Cells.h"

namespace Kiv::UI {

enum class BundleState : int {
  Doing = 0,   ///< stars are missing
  Done = 1,    ///< waits for the player
  Finish = 2,  ///< claimed
};

/// The three chests for the stars of a chapter. It hides when all of them are claimed.
class BundleRewardView : public UI::View::UIBundleRewardView {
 public:
  static constexpr int MAX_REWARD = 3;

  Action<int, BundleState> OnRewardClick;

  void OnInitialize() override;
  using GameView::SetData;
  /// Shown by the next `RefreshState`.
  void SetData(int index, int star, BundleState state);
  void RefreshState(int curCount);
  void RefreshState(int i, BundleState currentbundleStatus, int get, int need);
  void OnStarRewardClick(int index) { OnRewardClick(index, stateAry.at(size_t(index))); }

 private:
  void RefreshBundleState(
      BundleState currentbundleStatus, int i, const Ref<UIImageClip>& image, const Ref<Node>& parent,
      const Ref<Text>& label, int cur, int need);
  void PlayAnim(int index, const Ref<Node>& parent);
  void StopAnim(int index);

  std::array<BundleState, MAX_REWARD> stateAry{};
  std::array<int, MAX_REWARD> starAry{};
  std::array<Ref<Node>, MAX_REWARD> bundleActive;  // the effects that stand in for chests that wait
  int starShowPos = -1;                            // the first chest that is not claimed
};

/// One thing in a chest.
class BundleRewardItem : public Shows<Ref<ConfigBundleItem>, UI::View::UIBundleRewardItem> {
 public:
  void RefreshView() override;
};

/// What a chest holds that the player cannot open yet.
class ShowBundlePopUp : public Shows<Ref<ConfigRewardStarItem>, UI::View::UIShowBundlePopUp> {
 public:
  Action<> OnClose;

  void OnInitialize() override;
  void RefreshView() override;
  void ChangeBox(int index) { Box->ChangeClipByIndex(index); }

 private:
  Cells<BundleRewardItem> items;
};

}  // namespace Kiv::UI
