#pragma once
#include "config/Enums.h"
#include "features/home/HomeBindings.h"

namespace Kiv::UI {

/// The main buttons: a column and a row that together slide away, and some that always stay. The layout has a
/// child for each button, named by the number of its function.
class HomeMainButtonsPanel : public UI::View::UIHomeMainButtonsPanel {
 public:
  Action<FunctionID> onNewButtonShown;

  /// An animated button flies in; until it is there, all buttons rest.
  void AddButton(FunctionID function, Action<> callback, bool animated);
  void SetRedDot(FunctionID function, bool on);
  void EnableButtons(bool on);
  void ShowDrawerButtons(bool show, bool animated);
  void LayoutDrawerButtons();
  float GetAddButtonAnimDuration(FunctionID) const { return 1.7f; }
  bool IsShowing() const { return isShowing; }

  void OnInitialize() override;

 private:
  struct Place {
    Ref<Node> button, container;
  };
  Place GetButton(FunctionID function) const;
  Ref<Node> registered(FunctionID function) const;
  bool isDrawer(const Place& place) const { return place.container && place.container != root(); }

  void SetVerticalOffset(Rect& rect, float y);
  void SetHorizonOffset(Rect& rect, float x);
  void ShrinkAnimateAct(float progress);
  void DisplayFlyAnimation(FunctionID function);
  void DisplayAddDrawerButtonAnimation(FunctionID function);
  void DisplayAddResidedButtonAnimation(FunctionID function);
  void slideApart(const Place& place, float progress);
  void appear(const Ref<Node>& button, float delay, Action<> onDone);

  Map<FunctionID, Ref<Node>> drawerButtons, residedButtons;
  bool isShowing = false;
};

}  // namespace Kiv::UI
