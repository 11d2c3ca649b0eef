// The steps of a lesson that point at a widget.
#pragma once
#include "features/guide/panels/NewbieGuideBasePanel.h"
#include "ui/cells/InventoryItem.h"

namespace Kiv::UI {

/// Waits for a tap on one control, which then does what it always does.
class NewbieGuideNormalPanel : public NewbieGuideBasePanel {
 public:
  bool Action() override;
  void ShowInfo(const Step& step) override;
  void SetFingerPos() override { pointAtControl(); }
  void Clear() override;

  /// False, after a failure was reported, for a control that takes no taps.
  bool SetClickEvent(const Ref<Node>& target);
  void ResetClickEvent(const Ref<Node>& target);
  void SetClickRegion(const Ref<Node>& target);
  void ResetClickRegion(const Ref<Node>& target) { putBack(); }

  // After the control's own handlers, by what kind of control it is.
  void OnButtonClick() { complete(); }
  void OnPointerClick() { complete(); }
  void OnToggleActive(UIToggle& toggle, bool flag) { complete(); }
  void OnSelectableClick(const PointerEvent& event) { complete(); }

 private:
  ClickHook hook_;
};

/// Waits for a tap on a cell of the bag or of another list of things.
class NewbieGuideInventoryPanel : public NewbieGuideBasePanel {
 public:
  bool Action() override;
  void ShowInfo(const Step& step) override;
  void SetFingerPos() override { pointAtControl(); }
  void Clear() override;

  void SetClickEvent(const Ref<Node>& target);
  void ResetClickEvent(const Ref<Node>& target) { hook_.End(); }
  void SetClickRegion(const Ref<Node>& target) { lift(target); }
  void ResetClickRegion(const Ref<Node>& target) { putBack(); }
  void MyOnItemClick(const Ref<InventoryItem>& cell) { complete(); }

 private:
  Ref<InventoryItem> findCell();
  int newestPiece() const;

  Ref<InventoryItem> item;  // stays for later steps that name none
  ClickHook hook_;
};

/// Waits until the player has held a control long enough, and lets it go.
class NewbieGuideLongPressPanel : public NewbieGuideBasePanel {
 public:
  void OnInitialize() override;
  bool Action() override;
  void SetFingerPos() override { pointAtControl(); }
  void Clear() override;

  /// False, after a failure was reported, for a control that knows no long press.
  bool SetClickEvent(const Ref<Node>& target);
  void ResetClickEvent(const Ref<Node>& target);
  void SetClickRegion(const Ref<Node>& target);
  void ResetClickRegion(const Ref<Node>& target) { putBack(); }
  void LongPressSuccess(const Ref<Node>& pressed);
  void LongPressEnd();

 private:
  engine::Action<const Ref<Node>&> OnLongPressSuccess;  // the control's own
  engine::Action<> OnLongPressEnd;
  bool isTrigger = false;
};

/// Lifts a control out of the dark, with a tip and no finger.
class GuideShowPanel : public NewbieGuideBasePanel {
 public:
  bool Action() override;
  void ShowInfo(const Step& step) override;
  void SetFingerPos() override { pointAtControl(); }

  void SetClickRegion(const Ref<Node>& control) { lift(control); }
  void ResetClickRegion(const Ref<Node>& control) { putBack(); }
  virtual void SetClickArea(const Ref<Node>& control) = 0;
};

/// Explains a control. A tap anywhere goes on; the control hears nothing of it.
class NewbieGuideFuncDescPanel : public GuideShowPanel {
 public:
  void OnInitialize() override;
  void SetClickArea(const Ref<Node>& control) override { coverWithClickArea(node()); }
  void OnPanelClick(const PointerEvent& event);
};

/// Shows a part of the screen. A tap anywhere goes on; one on that part reaches it too.
class NewbieGuideAreaPanel : public GuideShowPanel {
 public:
  void OnInitialize() override;
  void SetClickArea(const Ref<Node>& control) override { coverWithClickArea(*control); }
  void OnPanelClick(const PointerEvent& event);
  void AreaOnClick(const PointerEvent& event) { PassEvent(event); }
  void PassEvent(const PointerEvent& event);
};

}  // namespace Kiv::UI
