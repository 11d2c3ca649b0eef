/*
 * Loads the panel of a tab when it is first chosen and afterwards only shows or hides it. A tap on
 * a toggle and Choose both end in show, which starts load unless one is already running for that
 * tab. When a panel arrives, load shows it only if its tab is still the chosen one.
 */
#include "ui/widgets/Tabs.h"

namespace Kiv::UI {

Tabs::Tabs(GameView& view, const Ref<Node>& place) : view_(&view), place_(place) {
  toggles_->OnActive = {this, [this](const Ref<UIToggle>&, int index) { show(index); }};
  view.OnDestroyCallback.add({this, &Tabs::close});
}

void Tabs::add(const Ref<UIToggle>& toggle, ViewClass viewClass, Action<MVCViewBase&> onReady) {
  tabs_.push_back({std::move(viewClass), std::move(onReady)});
  auto toggles = toggles_->toggles();
  toggles.add(toggle);
  toggles_->UpdateToggles(std::move(toggles));
}

void Tabs::Choose(int index) {
  // The cast turns -1 into a huge number, so one test refuses both ends.
  if (size_t(index) >= tabs_.size()) return;
  toggles_->Active(index);
  show(index);
}

void Tabs::show(int index) {
  if (auto before = Panel(); before && index != chosen_) before->SetActive(false);
  chosen_ = index;
  Tab& tab = tabs_[size_t(index)];
  if (tab.panel) {
    tab.panel->SetActive(true);
    tab.panel->Refresh();
  } else if (!std::exchange(tab.loading, true)) {
    start(load(index), EndWith{this});
  }
  OnChoose(index);
}

Task<> Tabs::load(int index) {
  auto request = make<MVCViewCreateRequest<>>();
  request->parent = place_;
  view_->viewManager()->Open(request, tabs_[size_t(index)].viewClass, false);
  co_await request->Done();
  // Looked up only now: an add during the wait may have moved the elements of the vector.
  Tab& tab = tabs_[size_t(index)];
  tab.loading = false;
  tab.panel = request->view;
  // loading is false again by here, so choosing the tab once more tries anew.
  if (!tab.panel) co_return;
  tab.onReady(*tab.panel);
  tab.panel->SetActive(index == chosen_);  // the player may have gone on
  if (index == chosen_) tab.panel->Refresh();
}

void Tabs::Refresh() {
  if (auto panel = Panel()) panel->Refresh();
}

void Tabs::close() {
  for (Tab& tab : tabs_)
    if (tab.panel) tab.panel->viewManager()->CloseView(tab.panel);
}

}  // namespace Kiv::UI
