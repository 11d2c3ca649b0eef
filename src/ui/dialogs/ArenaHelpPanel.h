#pragma once
#include "ui/dialogs/DialogBindings.h"

namespace Kiv::UI {

/// The rules of any screen: one text that scrolls. Without a text of the opener's it tells those of the
/// arena.
class ArenaHelpPanel : public UI::View::UIArenaHelpPanel {
 public:
  Action<> OnCloseWindow;

  /// Opens it with a text or a language key; its button closes it.
  static void Show(const std::string& text);

  void SetContent(const std::string& text) { TextContent->setText(text); }

  void OnInitialize() override { ownText_ = TextContent->text(); }
  void OnShown() override;
  /// It is kept for the next opener, who must not find the text of this one.
  void OnHiden() override { SetContent(ownText_); }

 private:
  std::string ownText_;
};

}  // namespace Kiv::UI
