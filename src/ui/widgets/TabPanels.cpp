#include "ui/widgets/TabPanels.h"

namespace Kiv::UI {

void TabPanels::Choose(int tab) {
  chosen_ = tab;
  for (const auto& [each, request] : requests_)
    if (auto panel = request->shown()) panel->SetActive(each == tab);
}

/// Taps are lost while a view opens. So its layout is there before: a player may have chosen another tab.
Task<> TabPanels::open(Ref<ViewRequestBase> request, ViewClass panel) {
  const ViewAttribute& declared = *findViewDeclaration(*panel.type);
  List<std::string> addresses{declared.address()};
  for (std::string_view needed : declared.Depend) addresses.add(std::string(needed));
  auto assets = co_await catalogue().loadObjects(addresses);
  if (!requests_.values().contains(request)) co_return;  // closed meanwhile
  views_->Open(request, panel, true);
  co_await request->Done();
  if (!request->shown() && !Chosen()) Choose(chosen_);  // it could not be loaded
}

bool TabPanels::admit(const Ref<ViewRequestBase>& request) {
  auto panel = request->shown();
  if (!requests_.values().contains(request)) {  // the tabs have closed meanwhile
    views_->CloseView(panel);
    return false;
  }
  bool isChosen = panel == Chosen();
  if (isChosen)
    Choose(chosen_);
  else
    panel->SetActive(false);
  return isChosen;
}

Ref<MVCViewBase> TabPanels::At(int tab) const {
  auto request = requests_.find(tab);
  return request ? request->shown() : nullptr;
}

void TabPanels::Close() {
  chosen_ = -1;
  for (const auto& [_, request] : std::exchange(requests_, {})) views_->CloseView(request->shown());
}

}  // namespace Kiv::UI
