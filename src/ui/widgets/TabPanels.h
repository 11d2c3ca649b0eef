#pragma once
#include "framework/mvc/IMVCViewManager.h"

namespace Kiv::UI {

/// The panels behind a row of tabs. Each is opened when its tab is first chosen, and kept. Only the chosen
/// one shows: one that arrives after the player has gone on stays hidden.
///
///   tabs_ = make<TabPanels>(viewManager);
///   tabs_->Choose<SkillPanel>(SKILLS, {this, &HeroBook::wireSkills}, {this, &HeroBook::refreshSkills});
class TabPanels : public Object {
 public:
  explicit TabPanels(const Ref<IMVCViewManager>& views) : views_(views) {}

  /// `wire` runs before the panel is refreshed for the first time, `enter` whenever it has come to show.
  /// While the panel is on its way, this answers the request, to say where it opens and with what; then none.
  template <class Panel>
  Ref<ViewRequestBase> Choose(int tab, Action<Panel&> wire, Action<> enter = {}) {
    if (At(tab)) {
      Choose(tab);
      enter();
      return nullptr;
    }
    chosen_ = tab;  // the panel before stays until this one has arrived, so that nothing flickers
    auto& request = requests_.ensure(tab);
    if (!request || request->isDone) {  // none yet, or its layout could not be loaded
      request = make<Opening<Panel>>(*this, std::move(wire), std::move(enter));
      engine::start(open(request, ViewClass::of<Panel>()), EndWith{this});
    }
    return request;
  }
  /// For a tab without a panel: hides the others.
  void Choose(int tab);

  /// The panel of a tab, shown or hidden; none before it has arrived.
  Ref<MVCViewBase> At(int tab) const;
  Ref<MVCViewBase> Chosen() const { return At(chosen_); }
  /// Closes all, also those that are still on their way.
  void Close();

 private:
  template <class Panel>
  struct Opening : MVCViewDisplayRequest<Panel> {
    Opening(TabPanels& tabs, Action<Panel&> wire, Action<> enter) : tabs(&tabs), enter(std::move(enter)) {
      this->onStart = std::move(wire);
    }
    void completed() override {
      if (tabs && tabs->admit(this)) enter();
    }
    Weak<TabPanels> tabs;
    Action<> enter;
  };

  Task<> open(Ref<ViewRequestBase> request, ViewClass panel);
  bool admit(const Ref<ViewRequestBase>& request);

  Ref<IMVCViewManager> views_;
  Map<int, Ref<ViewRequestBase>> requests_;
  int chosen_ = -1;
};

}  // namespace Kiv::UI
