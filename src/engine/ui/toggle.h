#pragma once
#include "engine/ui/clicks.h"

namespace engine {

class ToggleGroup;

/// Is on or off; a tap changes it.
class Toggle : public Clicks, public Furnished {
 public:
  Toggle() { showsState = true; }

  /// After a tap, and after `set` with Notify::Tell, even when that changed nothing.
  Signal<bool> changed;

  bool on() const { return on_; }
  void set(bool on, Notify notify);
  void setOn(bool on) { set(on, Notify::Silent); }
  /// Shown while the toggle is on.
  Ref<Graphic> mark() const { return mark_; }
  void setMark(Ref<Graphic> mark);
  Ref<ToggleGroup> group() const { return group_; }

  void furnish(const std::string& label) override;
  void onPointer(const PointerEvent& event) override;

 protected:
  void onCreate() override { showMark(); }
  /// Brings the look in line with `on`.
  virtual void showMark();

 private:
  friend class ToggleGroup;
  bool on_ = false;
  Ref<Graphic> mark_;
  Weak<ToggleGroup> group_;
};

/// Toggles of which at most one is on, such as tabs. Without listed members it takes the toggles below its
/// node when it starts.
class ToggleGroup : public Component {
 public:
  /// After a tap on another member than the active one, and after `activate` with Notify::Tell.
  Signal<const Ref<Toggle>&, int> activated;

  const List<Ref<Toggle>>& members() const { return members_; }
  void setMembers(List<Ref<Toggle>> members);
  /// None when all are off.
  Ref<Toggle> active() const { return active_; }
  int activeIndex() const { return active_ ? members_.indexOf(active_) : -1; }
  /// A toggle that is no member changes nothing.
  void activate(const Ref<Toggle>& member, Notify notify);
  void activate(int index, Notify notify);

 protected:
  void onStart() override;

 private:
  friend class Toggle;
  void follow(Toggle& changed);

  List<Ref<Toggle>> members_;
  Ref<Toggle> active_;
};

}  // namespace engine
