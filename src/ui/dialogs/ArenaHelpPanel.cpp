#include "ui/dialogs/ArenaHelpPanel.h"

#include "framework/Framework.h"

namespace Kiv::UI {

void ArenaHelpPanel::Show(const std::string& text) {
  auto views = Framework::Instance()->mvc->Find<IMVCViewManager>();
  views->ShowOnce<ArenaHelpPanel>()->onStart = {
      views, [text](ArenaHelpPanel& panel) {
        panel.SetContent(text);
        panel.OnCloseWindow = {&panel, [&panel] { panel.viewManager()->CloseView(panel); }};
      }};
}

void ArenaHelpPanel::OnShown() {
  OnTap(BtnBack, {this, [this] { OnCloseWindow(); }});
  TextContent->rect().setAnchoredPosition({});  // from its beginning
}

}  // namespace Kiv::UI
