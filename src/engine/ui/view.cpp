/*
 * Connects the members of a view with the nodes of its layout. Each member enters itself in the
 * view's linked list while it is constructed, so `bind` and `bindings` walk them in the order of
 * declaration. A lookup goes from the path to a node and from there to the wanted class.
 */
#include "engine/ui/view.h"
#include "engine/core/class_tables.h"
#include "engine/core/log.h"

ENGINE_CLASS(engine::View, (engine::Object), ())

namespace engine {

ChildBase::ChildBase(View* view, Binding binding) : view_(view), binding_(binding) {
  (view->last_ ? view->last_->next_ : view->first_) = this;
  view->last_ = this;
}

Ref<Node> ChildBase::place() const {
  Ref<Node> root = view_->root();
  std::string_view path = binding_.path;
  if (!root || path.empty()) return root;
  return path.starts_with("*/") ? root->descendant(path.substr(2)) : root->child(path);
}

void* ChildBase::wantedAt(Node& node) const {
  const ClassInfo& cls = binding_.cls();
  // The node comes first, so a binding to Node gets the place itself; otherwise the first
  // component that fits is taken.
  if (void* itself = cls.fromObject(&node)) return itself;
  for (const Ref<Component>& component : node.components())
    if (void* found = component ? cls.fromObject(component.raw()) : nullptr) return found;
  return nullptr;
}

bool ChildBase::findOrReport() const {
  if (find()) return true;
  // Use before `bind` is not reported and does not use up the one warning.
  if (!reported_ && view_->root()) {
    reported_ = true;
    logWarning(className(*view_) + ": the layout " + view_->root()->name + " has no " +
               binding_.cls().shortName + " at \"" + binding_.path + "\"");
  }
  return false;
}

void View::bind(const Ref<Node>& root) {
  root_ = root;
  for (ChildBase* child = first_; child; child = child->next_) child->findOrReport();
}

List<Binding> View::bindings() const {
  List<Binding> all;
  for (ChildBase* child = first_; child; child = child->next_) all.add(child->binding_);
  return all;
}

}  // namespace engine
