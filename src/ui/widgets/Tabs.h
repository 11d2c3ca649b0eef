#pragma once
#include "framework/mvc/IMVCViewManager.h"
#include "ui/widgets/UIToggle.h"

namespace Kiv::UI {

/// Tabs whose panels are loaded when they are first chosen, and kept.
///
///   tabs_ = make<Tabs>(*this, Content);
///   tabs_->Add<SkillPanel>(TogSkills);
///   tabs_->Add<EquipPanel>(TogEquip, {this, [this](EquipPanel& panel) { panel.Hero = hero_; }});
///   tabs_->Choose(0);
class Tabs : public Object {
 public:
  /// The panels stand below `place` and close with the view.
  Tabs(GameView& view, const Ref<Node>& place);

  /// `onReady` runs before the panel is refreshed for the first time.
  template <class Panel>
  void Add(const Ref<UIToggle>& toggle, Action<Panel&> onReady = {}) {
    auto ready = [onReady](MVCViewBase& panel) { onReady(static_cast<Panel&>(panel)); };
    add(toggle, ViewClass::of<Panel>(), {onReady.owner(), ready});
  }

  Action<int> OnChoose;  ///< after every change
  void Choose(int index);
  int Chosen() const { return chosen_; }
  /// None while it is on its way.
  Ref<MVCViewBase> Panel() const { return chosen_ >= 0 ? tabs_[size_t(chosen_)].panel : nullptr; }
  const Ref<ToggleMgr>& Toggles() const { return toggles_; }
  /// Shows all panels anew that are open; hidden ones when they are chosen.
  void Refresh();

 private:
  struct Tab {
    ViewClass viewClass;
    Action<MVCViewBase&> onReady;
    Ref<MVCViewBase> panel;
    bool loading = false;
  };
  void add(const Ref<UIToggle>& toggle, ViewClass viewClass, Action<MVCViewBase&> onReady);
  void show(int index);
  Task<> load(int index);
  void close();

  Weak<GameView> view_;
  Ref<Node> place_;
  Ref<ToggleMgr> toggles_ = make<ToggleMgr>();
  std::vector<Tab> tabs_;
  int chosen_ = -1;
};

}  // namespace Kiv::UI
