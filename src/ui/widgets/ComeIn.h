#pragma once
#include "framework/Prelude.h"

namespace UI {

/// Lets a node grow to its size with a little swing, after a delay in seconds. Nobody else may write its
/// scale meanwhile.
void ComeIn(const Ref<Node>& node, float delay = 0);

/// One after another: the more there are, the faster.
void ComeInTurn(const List<Ref<Node>>& nodes, float delay = 0.25f);
template <class View>
void ComeInTurn(const List<Ref<View>>& views, float delay = 0.25f) {
  ComeInTurn(views.map([](const Ref<View>& view) { return Ref<Node>(&view->node()); }), delay);
}

}  // namespace UI
