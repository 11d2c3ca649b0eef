// How both guides find the controls that their rows name, and hear of taps on them.
#pragma once
#include "engine/scene.h"
#include "framework/kits/Pointers.h"
#include "framework/mvc/MVCContext.h"
#include "framework/Prelude.h"
#include "ui/widgets/UIToggle.h"

namespace Kiv::UI {

/// A control as a row names it: by a path below the canvas, and from there down by numbers of children.
struct GuideTarget {
  std::string path;
  List<int> children;  ///< from 1

  /// Goes down by the first `depth` of these numbers.
  GuideTarget(std::string path, int depth, const List<int>& numbers)
      : path(std::move(path)), children(numbers.slice(0, depth)) {}

  /// None while it is not there. Hidden ones are found.
  Ref<Node> Find(const MVCContext& mvc) const;
  /// The same, but a path with "PopupCanvas" in it begins at the pop-ups, which its first name stands for.
  Ref<Node> FindAlsoInPopups(const MVCContext& mvc) const;
};

/// What takes the taps on a control.
enum class ClickType : int { None = 0, Selectable = 1, Button = 2, TouchPointer = 3, Toggle = 4 };

/// Of several on one control, the first in this order.
ClickType FindClickType(const Node& control, std::initializer_list<ClickType> order);

/// Hears of taps beside the control's owner, whose handlers stay as they are. Both guides may hear the same
/// control, and end in any order.
class ClickHook {
 public:
  ClickHook() = default;
  ClickHook(const ClickHook&) = delete;
  ~ClickHook() { End(); }

  /// `before` runs ahead of the owner's handlers, `after` behind them.
  template <class Clicked>
  void Hear(Clicked& clicked, Action<> before, const typename Clicked::Handler& after) {
    End();
    links_ = {clicked.hook({before.owner(), [before] { before(); }}, HookPlace::First), clicked.hook(after)};
  }

  /// Behind the owner's handlers runs the one that the listener has for this kind of control.
  template <class Listener>
  void Hear(Node& control, ClickType type, Action<> before, Listener* listener) {
    if (type == ClickType::TouchPointer)
      return Hear(control.component<TouchPointer>()->clicked, before, {listener, &Listener::OnPointerClick});
    auto& clicked = clicks(control).clicked;
    if (type == ClickType::Button) return Hear(clicked, before, {listener, &Listener::OnButtonClick});
    if (type == ClickType::Selectable) return Hear(clicked, before, {listener, &Listener::OnSelectableClick});
    auto tell = [listener, toggle = control.component<UIToggle>().get()] {
      listener->OnToggleActive(*toggle, toggle->IsChecked());
    };
    Hear(clicked, before, {listener, tell});
  }

  void End() noexcept;

 private:
  std::array<Link, 2> links_;
};

}  // namespace Kiv::UI
