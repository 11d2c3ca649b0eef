#pragma once
#include "framework/mvc/IMVCViewManager.h"

namespace Kiv::UI {

/// A view inside of another that must know its `MainPanel` before it is initialised. It ends with that.
template <class Part, class Owner>
Ref<Part> Embed(Owner& owner, const std::string& layout, const Ref<Node>& place) {
  auto part = owner.viewManager()->template Instantiate<Part>(owner.GetDependency(layout), place);
  part->MainPanel = &owner;
  part->Initializer();
  owner.OnDestroyCallback.add({part, &Part::OnDestroy});
  return part;
}

}  // namespace Kiv::UI
