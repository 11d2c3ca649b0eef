#include "ui/dialogs/CommonConfirmDialog.h"

#include "core/ClassExtentions.h"
#include "ui/dialogs/Ask.h"
#include "ui/dialogs/Question.h"
#include "ui/widgets/Extentions.h"
#include "ui/widgets/UIImageClip.h"

namespace Kiv::UI {

void CommonConfirmDialog::RefreshView() {
  closing_ = false;
  OnTap(BtnClose, {this, [this] { answer(Cancel, {}); }});
  StartTask([this] { return showContent(); });
}

Task<> CommonConfirmDialog::showContent() {
  SetActive(false);  // no empty frame meanwhile
  auto request = make<MVCViewCreateRequest<>>();
  request->parent = Content;
  request->data = Data();
  viewManager()->Open(
      request, ContentView ? ViewClass::of(*ContentView) : ViewClass::of<CommonDialogContentTextBasic>(),
      false);
  co_await request->Done();
  content_ = request->view;
  SetActive(true);
  auto inside = content_.to<ICommonDialogContent>();
  if (!inside) {
    logError("a confirm dialog asks without its content, which did not open");
    BtnClose->node().setActive(true);
    co_return;
  }
  guard(content_.get(), "Refresh", [&] { content_->Refresh(); });  // whatever it lacks, it can be answered
  inside->AddHandler(
      {this, [this](const Value& more) { answer(Ok, more); }},
      {this, [this](const Value& more) { answer(Cancel, more); }});
}

void CommonConfirmDialog::answer(const Action<const Value&>& choice, const Value& more) {
  if (!closing_) choice(more);
}

void CommonConfirmDialog::OnDestroy() {
  if (content_) viewManager()->CloseView(content_);
  UICommonConfirmDialog::OnDestroy();
}

// A message

void CommonDialogContentTextBasic::AddHandler(Action<const Value&> ok, Action<const Value&> cancel) {
  OnYes = std::move(ok);
  OnCancel = std::move(cancel);
}

void CommonDialogContentTextBasic::RefreshView() {
  if (!Data().none()) Question::FromData(Data()).ShowIn(*this);
}

void CommonDialogContentTextBasic::UpdateText(const std::string& msg) { Ask::Write(LabelText, ToLang(msg)); }

// A price

void CommonDialogContentSellBasic::AddHandler(Action<const Value&> onOk, Action<const Value&> onCancel) {
  ok = std::move(onOk);
  cancel = std::move(onCancel);
}

void CommonDialogContentSellBasic::RefreshView() {
  OnTap(ButtonOk, {this, [this] { ok(check_); }});
  OnTap(CheckBox, {this, [this] { Checked(!check_); }});
  Checked(false);
  const Values& data = Data().items();
  if (data.size() < 3) fail("a price dialog needs message, currency and price", className(*this));
  UpdateText(data[0].text());
  ClipMoney->ChangeClipByIndex(data[1].as<int>() - 1);
  price = data[2].as<int>();
  TextExtentions::SetCurrencyLocalization(LabelPrice, price);
}

void CommonDialogContentSellBasic::UpdateText(const std::string& msg) { Ask::Write(Msg, msg); }

void CommonDialogContentSellBasic::Checked(bool value) {
  check_ = value;
  CheckBoxActive->setActive(value);
}

}  // namespace Kiv::UI
