#pragma once

namespace engine {

/// Implemented by a component beside a button or another widget that can be closed, by its `interactable` or
/// by `showGray`: it then says how that looks, in place of the fading that widgets do by themselves.
class ClosedLook {
 public:
  virtual ~ClosedLook() = default;
  /// False leaves it to the widget.
  virtual bool showClosed(bool closed) = 0;
};

}  // namespace engine
