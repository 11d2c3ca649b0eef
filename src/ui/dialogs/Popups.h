#pragma once
#include "framework/LumoTimer.h"
#include "ui/dialogs/DialogBindings.h"
#include "ui/widgets/TallScreens.h"

namespace Kiv::UI {

/// A request failed and cannot simply be sent again.
class NetErrorPopupView : public UI::View::UINetErrorPopup {
 public:
  Action<const Value&> OnYes, OnCancel;
  void OnInitialize() override;
  void RefreshView() override;
  void UpdateText(const std::string& msg);
};

/// Asks whether to leave the game.
class ExitGamePopup : public UI::View::UIExitPopup {
 public:
  Action<> OnYesClick;
  void OnInitialize() override;
  void OnYesClickHandler();
};

/// A question with a blue no and a green yes.
class CommonBasicOkCancelPopMsg : public UI::View::UICommonBasicOkCancelPopMsg {
 public:
  Action<> OnCancel, OnSure;
  void OnInitialize() override;
  void RefreshView() override { RefreshData(); }
  void RefreshData() {}  ///< a place for scripts
  /// Empty names stand for "no" and "yes".
  void SetData(const std::string& msg, const std::string& blueName, const std::string& greenName,
               Action<> actCancel, Action<> actSure);
  using UICommonBasicOkCancelPopMsg::SetData;
  void OnBtnCloseClick();
  void OnBtnCancelClick();
  void OnBtnSureClick();
};

/// A text that closes at a tap. Scripts open it.
class CommonMsgDialog : public UI::View::UICommonMsgDialog {
 public:
  Action<> OnScreenClose;
  void OnInitialize() override;
  std::string Msg() const { return msg_; }
  void Msg(std::string text);
  void OnClick();
  void PopShow();
  void PopHide(bool tween);

 private:
  std::string msg_;
};

class CommonDialog : public UI::View::UICommonDialog {};

/// A short message that closes after two seconds, or at a tap anywhere.
class CommonPopMsg : public Shows<std::string, UI::View::UICommonPopMsg> {
 public:
  static constexpr float SECONDS = 2;
  static constexpr float DISTANCE = 60;  ///< from a finger

  void OnInitialize() override;
  void RefreshView() override;
  void OnClose() override;
  Ref<PopUpAnimPlugin> ShowPopUpAnimation() override {
    return make<PopUpAnimPlugin>(*this, TallScreen::Growth(node()));
  }
  /// Beside a finger, at this point of the screen.
  void SetPosition(Vec2 screenPoint);
  Vec2 RecaculatePosition(const Rect& canvas, Vec2 finger) const;

 private:
  Vec2 usualPlace_;
  Ref<LumoTimer> timer_;
};

/// A message with a button.
class CommBasicPopMsg : public UI::View::UICommBasicPopMsg {
 public:
  void OnInitialize() override;
  void RefreshView() override;
};

}  // namespace Kiv::UI
