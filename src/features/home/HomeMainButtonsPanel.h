#pragma once
#include "config/Enums.h"
#include "features/home/HomeBindings.h"

namespace Kiv::UI {

/// The main buttons: a column and a row that together slide away, and some that always stay. The layout has a
/// child for each button, named by the number of its function.
class HomeMainButtonsPanel : public UI::View::UIHomeMainButtonsPanel {
 public:
  // Of the column and the row: where the first button stands, the step to the next, and the frame beyond them
  static constexpr float BUTTON_OFFSET_RIGHT = 50, BUTTON_GAP_RIGHT = 110, DEFAULT_RIGHT = 90;
  static constexpr float BUTTON_OFFSET_BOTTOM = 50, BUTTON_GAP_BOTTOM = 132, DEFAULT_BOTTOM = 100;
  // Seconds: the drawer slides, buttons make room, a new one's icon waits and flies
  static constexpr float ANIMATE_TIME = 0.5f, ANIMATE_TIME_ADD = 0.2f;
  static constexpr float ANIMATE_TIME_DELAY = 1, ANIMATE_TIME_FLY = 0.5f;

  Action<FunctionID> onNewButtonShown;

  /// An animated button flies in; until it is there, all buttons rest.
  void AddButton(FunctionID function, Action<> callback, bool animated);
  void SetRedDot(FunctionID function, bool on);
  void EnableButtons(bool on);
  void ShowDrawerButtons(bool show, bool animated);
  void LayoutDrawerButtons();
  float GetAddButtonAnimDuration(FunctionID) const { return 1.7f; }

  void OnInitialize() override;
  void RefreshView() override;

 private:
  struct Place {
    Ref<Node> button, container;
    static constexpr std::tuple results{&Place::button, &Place::container};
  };
  Place GetButton(FunctionID function) const;
  Ref<Node> registered(FunctionID function) const;
  bool isDrawer(const Place& place) const { return place.container && place.container != root(); }

  void SetVerticalOffset(Rect& rect, float y);
  void SetHorizonOffset(Rect& rect, float x);
  void ShrinkAnimateAct(float progress);
  void DisplayFlyAnimation(FunctionID function);
  void onIconLanded();
  void DisplayAddDrawerButtonAnimation(FunctionID function);
  void onRoomMade(FunctionID function);
  void DisplayAddResidedButtonAnimation(FunctionID function);
  void slideApart(const Place& place, float progress);
  void appear(const Ref<Node>& button, float delay, Action<> onDone);

  Map<FunctionID, Ref<Node>> drawerButtons, residedButtons;
  bool isShowing = false;
};

}  // namespace Kiv::UI
