#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"

namespace LumoSDK::UI {
class UIImageClip;
}

namespace Kiv::UI {

// What a tap on a widget does; the last one counts. Whoever else hears of the tap, such as a guide, still
// does. It clicks, but for widgets that sound by themselves and grounds that fill the screen.
//
//   OnTap(BtnBuy, {this, &ShopPanel::Buy});
//   OnTap(root(), {this, [this] { OnChoose(*this); }});  // a whole view

void OnTap(const Ref<Button>& button, Action<> tap);
void OnTap(const Ref<Image>& picture, Action<> tap);
void OnTap(const Ref<UIImageClip>& picture, Action<> tap);
void OnTap(const Ref<Text>& text, Action<> tap);
void OnTap(const Ref<Node>& node, Action<> tap);

/// The click, for what is no widget.
void PlayTap();

/// A widget that the layout lacks was logged when the view was bound, and costs only itself.
template <class T>
void OnTap(const Child<T>& widget, Action<> tap) {
  if (widget) OnTap(Ref<T>(widget), std::move(tap));
}

}  // namespace Kiv::UI
