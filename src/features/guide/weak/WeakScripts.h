// A hint while it shows: a dot or an arrow on its target, until the player taps there.
#pragma once
#include "config/Guide.h"
#include "features/guide/GuideTargets.h"
#include "framework/messages/NotifyCenter.h"

namespace Kiv::Controllers {

/// Stands on a hint's effect, and tells when that goes together with its target.
class WeakEffectComponent : public Component {
 public:
  int id = 0;                ///< of the point
  bool autoDestroy = false;  ///< the hint itself has taken it away

 protected:
  void onDestroy() override;

 private:
  Weak<NotifyCenter> messages_ = NotifyCenter::Instance();  // gone at the end of the program
};

class NewbieGuideWeakBaseScript : public Object {
 public:
  Ref<ConfigNewbieGuideWeakPoint> config;
  engine::Action<int> OnException;
  engine::Action<int, bool> OnComplete;
  Ref<Node> effect;
  Weak<MVCContext> mvc;

  void SetConfig(const Ref<ConfigNewbieGuideWeakPoint>& point) { config = point; }
  /// False when the target is not there.
  virtual bool Action() { return true; }
  virtual void Clear() { config = nullptr; }
  /// Ends the hint without a report.
  virtual void Break() { Clear(); }
  /// The point ends with its effect.
  virtual void OnExceptionHandle(int id);

 protected:
  void placeEffect(Node& parent);
  void removeEffect();
  void reportTap();

  ClickHook hook_;
};

/// On a control.
class NewbieGuideWeakUIScript : public NewbieGuideWeakBaseScript {
 public:
  using ClickType = Kiv::UI::ClickType;

  bool Action() override;
  void Break() override;

  /// False, after a failure was reported, for a control that takes no taps.
  bool SetClickEvent(const Ref<Node>& target);
  void ResetClickEvent(const Ref<Node>& target) { hook_.End(); }
  void SetEffect(const Ref<Node>& target) { placeEffect(*target); }
  void ResetEffect() { removeEffect(); }

  // After the control's own handlers, by what kind of control it is.
  void OnButtonClick() { reportTap(); }
  void OnSelectableClick(const PointerEvent& event) { reportTap(); }
  void OnPointerClick() { reportTap(); }
  void OnToggleActive(UIToggle& toggle, bool flag) { reportTap(); }

 private:
  Ref<Node> button;
};

/// On a building of the home base.
class NewbieGuideWeakBuildModelScript : public NewbieGuideWeakBaseScript {
 public:
  bool Action() override;
  void Break() override;

  void SetEffect();
  void ResetEffect() { removeEffect(); }
  void OnModelClick() { reportTap(); }
};

}  // namespace Kiv::Controllers
