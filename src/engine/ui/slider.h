#pragma once
#include "engine/ui/clicks.h"

namespace engine {

/// Chooses a number by a handle on a track.
class Slider : public Clicks, public Furnished {
 public:
  Slider() { showsState = true; }

  /// Whenever the value changes, by whomever.
  Signal<float> changed;

  float value() const { return value_; }
  void setValue(float value) { change(value, Notify::Tell); }
  void setSilent(float value) { change(value, Notify::Silent); }
  float min() const { return min_; }
  float max() const { return max_; }
  void setMin(float min);
  void setMax(float max);
  /// Only whole numbers.
  bool whole() const { return whole_; }
  void setWhole(bool whole);
  bool vertical() const { return vertical_; }
  void setVertical(bool vertical);
  /// Between 0 at the minimum and 1 at the maximum.
  float share() const { return ratio(value_ - min_, max_ - min_); }

  /// What moves with the value, each within its parent: the coloured part of the track, and the handle.
  Ref<Rect> bar() const { return bar_; }
  void setBar(Ref<Rect> bar);
  Ref<Rect> handle() const { return handle_; }
  void setHandle(Ref<Rect> handle);

  void furnish(const std::string& label) override;
  bool wantsPointer(const PointerEvent& event) const override;
  void onPointer(const PointerEvent& event) override;

 protected:
  void onCreate() override;

 private:
  void change(float value, Notify notify);
  void showValue();
  float shareAt(Vec2 screen) const;

  float value_ = 0, min_ = 0, max_ = 1;
  bool whole_ = false, vertical_ = false;
  bool created_ = false;  // until then members come in any order, so nothing is limited
  float grip_ = 0;        // from the finger to the handle
  Ref<Rect> bar_, handle_;
};

}  // namespace engine
