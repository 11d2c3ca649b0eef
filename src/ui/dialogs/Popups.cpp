#include "ui/dialogs/Popups.h"

#include "core/ClassExtentions.h"
#include "core/GameContext.h"
#include "framework/mvc/IMVCViewManager.h"
#include "ui/dialogs/Ask.h"
#include "ui/dialogs/Question.h"

namespace Kiv::UI {

// Failed requests

void NetErrorPopupView::OnInitialize() { OnTap(BtnClose, {this, &NetErrorPopupView::OnCloseClick}); }

void NetErrorPopupView::RefreshView() {
  if (!Data().none()) Question::FromData(Data()).ShowIn(*this);
}

void NetErrorPopupView::UpdateText(const std::string& msg) { Ask::Write(LabelText, ToLang(msg)); }

// Leaving

void ExitGamePopup::OnInitialize() {
  OnTap(BtnClose, {this, &ExitGamePopup::OnCloseClick});
  OnTap(BtnNo, {this, &ExitGamePopup::OnCloseClick});
  OnTap(BtnYes, {this, &ExitGamePopup::OnYesClickHandler});
}

void ExitGamePopup::OnYesClickHandler() {
  OnCloseClick();
  OnYesClick();
}

// Questions

void CommonBasicOkCancelPopMsg::OnInitialize() {
  OnTap(BtnClose, {this, &CommonBasicOkCancelPopMsg::OnBtnCloseClick});
  OnTap(BtnBlue, {this, &CommonBasicOkCancelPopMsg::OnBtnCancelClick});
  OnTap(BtnGreen, {this, &CommonBasicOkCancelPopMsg::OnBtnSureClick});
  RefreshData();
}

void CommonBasicOkCancelPopMsg::SetData(
    const std::string& msg, const std::string& blueName, const std::string& greenName, Action<> actCancel,
    Action<> actSure) {
  Ask::Write(LabelMsg, msg);
  TextBlue->setText(blueName.empty() ? "TEXT_NO" : blueName);
  TextGreen->setText(greenName.empty() ? "TEXT_YES" : greenName);
  OnCancel = std::move(actCancel);
  OnSure = std::move(actSure);
}

void CommonBasicOkCancelPopMsg::OnBtnCloseClick() { viewManager()->CloseView(*this); }

void CommonBasicOkCancelPopMsg::OnBtnCancelClick() {
  OnBtnCloseClick();
  OnCancel();
}

void CommonBasicOkCancelPopMsg::OnBtnSureClick() {
  OnBtnCloseClick();
  OnSure();
}

// Messages

void CommonMsgDialog::OnInitialize() {
  OnTap(root(), {this, &CommonMsgDialog::OnClick});
  LabelMsg->setText(msg_);
  PopShow();
}

void CommonMsgDialog::Msg(std::string text) {
  msg_ = std::move(text);
  if (root()) LabelMsg->setText(msg_);
}

void CommonMsgDialog::OnClick() {
  if (!OnScreenClose) return;
  OnScreenClose();
  PopHide(false);
}

void CommonMsgDialog::PopShow() { ImgMsgBox->node().setLocalScale(Vec3(1)); }
void CommonMsgDialog::PopHide(bool) { ImgMsgBox->node().setLocalScale(Vec3(0)); }

void CommonPopMsg::OnInitialize() { usualPlace_ = Rect::of(node()).anchoredPosition(); }

void CommonPopMsg::RefreshView() {
  if (Data().none()) return;
  Ask::Write(LabelMsg, ToLang(shown()));
  Rect::of(node()).setHeight(LabelMsg->preferredHeight() + 100);
  timer_ = LumoTimer::SetTimeout(SECONDS, {this, [this] { viewManager()->CloseView(*this); }});
}

void CommonPopMsg::OnClose() {
  if (timer_) timer_->Stop();
  Rect::of(node()).setAnchoredPosition(usualPlace_);  // the next message uses this view again
}

void CommonPopMsg::SetPosition(Vec2 screenPoint) {
  Rect& rect = Rect::of(node());
  if (!rect.canvas()) return;
  const Rect& canvas = Rect::of(rect.canvas()->root().node());
  if (auto point = Canvas::toLocal(screenPoint, canvas))
    rect.setAnchoredPosition(RecaculatePosition(canvas, *point));
}

Vec2 CommonPopMsg::RecaculatePosition(const Rect& canvas, Vec2 finger) const {
  Vec2 size = Rect::of(node()).size() * TallScreen::Growth(node());
  return PlaceBeside(finger, size, canvas.size(), GameContext::Instance()->PlayerHandFavorite, DISTANCE);
}

void CommBasicPopMsg::OnInitialize() {
  OnTap(BtnClose, {this, &CommBasicPopMsg::OnCloseClick});
  OnTap(BtnYes, {this, &CommBasicPopMsg::OnCloseClick});
}

void CommBasicPopMsg::RefreshView() { Ask::Write(LabelMsg, Data().text()); }

}  // namespace Kiv::UI
