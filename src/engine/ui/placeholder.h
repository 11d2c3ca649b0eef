#pragma once
#include "engine/scene/template.h"
#include "engine/ui/view.h"

namespace engine {

/// Builds a tree that has everything a view declares, one below the other, each widget at work and showing
/// its name, so that a view opens where there is no layout for it. `name` is the root's.
Ref<Node> placeholder(const List<Binding>& bindings, const std::string& name, Node* parent = nullptr);

/// The places that a layout lacks, or where it has another kind of widget: "Box/Close (Button)".
List<std::string> missing(const Template& layout, const List<Binding>& bindings);

}  // namespace engine
