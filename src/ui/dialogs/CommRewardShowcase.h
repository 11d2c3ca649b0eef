#pragma once
#include "ui/cells/Cells.h"
#include "ui/cells/CommonItemBox.h"
#include "ui/widgets/TallScreens.h"

namespace Kiv::UI {

/// Shows what the player just got: any list of rewards, a bundle, or a piece of equipment.
///
///   CommRewardShowcase::Show(rewards, {this, &MailPopUp::OpenNext});
class CommRewardShowcase : public UI::View::UICommRewardShowcase {
 public:
  static constexpr float closeBtnYPosUp = -28, closeBtnYPosDown = -131;

  /// `then` runs when the player has seen them, however the view was closed.
  static void Show(Value rewards, Action<> then = {});

  Action<> OnCloseViewCb;  ///< after the close button only
  Action<> OnSeen;

  void OnInitialize() override;
  void RefreshView() override;
  Ref<PopUpAnimPlugin> ShowPopUpAnimation() override {
    return make<PopUpAnimPlugin>(*this, TallScreen::Growth(node()));
  }
  void OnHiden() override { OnSeen(); }
  void OnCloseView();
  /// Closes by itself after two seconds; until then nothing else does.
  void DelayClose();

 private:
  Ref<Node> SetUI(int count);
  Opt<List<Value>> rewards() const;

  Cells<CommonRewardItemBox> cells_;
};

}  // namespace Kiv::UI
