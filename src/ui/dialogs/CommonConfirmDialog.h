#pragma once
#include "framework/mvc/MVCComponents.h"
#include "ui/dialogs/DialogBindings.h"

namespace Kiv::UI {

/// The inside of a confirm dialog: messages, buttons, whatever a question needs.
class ICommonDialogContent {
 public:
  virtual ~ICommonDialogContent() = default;
  /// What the content calls with the player's answer, and with whatever belongs to it.
  virtual void AddHandler(Action<const Value&> ok, Action<const Value&> cancel) = 0;
};

/// The frame of all confirmations. Its opener chooses the content and hears the answer; once the dialog
/// closes, no further answer counts.
class CommonConfirmDialog : public UI::View::UICommonConfirmDialog {
 public:
  const ClassInfo* ContentView = nullptr;  ///< the view inside the dialog; null: plain text
  Action<const Value&> Ok, Cancel;

  void RefreshView() override;
  void OnClose() override { closing_ = true; }
  void OnDestroy() override;

 private:
  Task<> showContent();
  void answer(const Action<const Value&>& choice, const Value& more);

  Ref<MVCViewBase> content_;
  bool closing_ = false;
};

/// A message with one or two buttons.
class CommonDialogContentTextBasic
    : public UI::View::UICommonDialogContentTextBasic,
      public ICommonDialogContent {
 public:
  Action<const Value&> OnYes, OnCancel;
  void AddHandler(Action<const Value&> ok, Action<const Value&> cancel) override;
  void RefreshView() override;
  void UpdateText(const std::string& msg);
};

/// A price, and a box to tick for never being asked again.
class CommonDialogContentSellBasic
    : public UI::View::UICommonDialogContentSellBasic,
      public ICommonDialogContent {
 public:
  Action<const Value&> ok, cancel;
  int price = 0;

  void AddHandler(Action<const Value&> ok, Action<const Value&> cancel) override;
  void RefreshView() override;
  void UpdateText(const std::string& msg);
  bool Checked() const { return check_; }
  void Checked(bool value);

 private:
  bool check_ = false;
};

}  // namespace Kiv::UI
