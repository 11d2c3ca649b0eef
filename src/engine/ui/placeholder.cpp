/*
 * Builds a working substitute tree from a view's bindings, and checks a template against the same
 * bindings. placeholder() first makes all the paths and components, then finish() goes through the
 * tree to furnish widgets and stack plain containers as columns. missing() resolves the paths in a
 * template's plan without making nodes.
 */
#include "engine/ui/placeholder.h"
#include "engine/ui/clicks.h"
#include "engine/ui/image.h"
#include "engine/ui/layout.h"
#include "engine/ui/text.h"
#include "engine/ui/theme.h"

namespace engine {
namespace {

bool has(const Node& node, const ClassInfo& cls) {
  return std::ranges::any_of(node.components(), [&](const Ref<Component>& component) {
    return cls.fromObject(component.raw()) != nullptr;
  });
}

Ref<Node> place(const Ref<Node>& root, std::string_view path) {
  if (path.starts_with("*/")) path.remove_prefix(2);
  Ref<Node> node = root;
  while (!path.empty()) {
    size_t slash = std::min(path.find('/'), path.size());
    std::string name(path.substr(0, slash));
    path.remove_prefix(std::min(slash + 1, path.size()));
    // Bindings with a common start share its nodes: "Box/Close" and "Box/Title" make one Box.
    Ref<Node> next = node->child(name);
    if (!next) next = Node::create(name, node.get());
    Rect::of(*next);
    node = next;
  }
  return node;
}

/// A list that is found below a place has one member there until the view adds more.
Ref<Node> memberOf(Node& node, const ClassInfo& cls) {
  for (const Ref<Node>& child : node.children())
    if (has(*child, cls)) return child;
  return Node::create(cls.shortName, &node);
}

/// One below the other; where there is too little room all shrink alike.
void makeColumn(Node& node) {
  auto column = node.add<VerticalGroup>();
  column->spacing = theme().spacing / 2;
  column->align = Align::Center;
  column->controlsWidth = column->controlsHeight = true;
}

/// Gives the widgets what they need to work. What a view declares below one lies over it.
void finish(Node& node, bool isOnWidget = false) {
  auto own = node.children();  // furnishing adds others
  bool isWidget = false;
  for (const Ref<Component>& component : node.components())
    if (auto* widget = dynamic_cast<Furnished*>(component.raw())) {
      widget->furnish(node.name);
      isWidget = true;
    }
  if (!isWidget && node.component<Image>()) {
    addBox(node, theme().part);
    node.componentOrAdd<LayoutElement>()->preferred = {84, 84};
  }
  auto text = node.component<Text>();
  // Under a widget the text stays empty, as furnish() has already been given the widget's name.
  if (text && text->text().empty() && !isOnWidget) addText(node, node.name);
  if (isOnWidget) Rect::of(node).stretch();
  for (const Ref<Node>& child : own) finish(*child, isWidget || isOnWidget);
  // Only plain containers become columns; children of a widget are stretched over it instead.
  if (!own.empty() && !isWidget && !isOnWidget) makeColumn(node);
}

const NodePlan* findBelow(const NodePlan& plan, std::string_view path);

const NodePlan* find(const NodePlan& plan, std::string_view path) {
  if (path.empty()) return &plan;
  if (path.starts_with("*/")) return findBelow(plan, path.substr(2));
  size_t slash = std::min(path.find('/'), path.size());
  // The first child with the name decides; later ones of the same name are not tried.
  for (const NodePlan& child : plan.children)
    if (child.name == path.substr(0, slash))
      return find(child, path.substr(std::min(slash + 1, path.size())));
  return nullptr;
}

const NodePlan* findBelow(const NodePlan& plan, std::string_view path) {
  // The path is tried from this plan before the search goes into its children, depth first, and
  // the first match wins.
  if (auto found = find(plan, path)) return found;
  for (const NodePlan& child : plan.children)
    if (auto found = findBelow(child, path)) return found;
  return nullptr;
}

bool has(const NodePlan& plan, const ClassInfo& cls, bool below) {
  // What is not a component cannot be listed among a plan's components, so the existence of the
  // place is enough.
  if (!cls.is(classOf<Component>())) return true;
  bool here = std::ranges::any_of(plan.components, [&](const NodePlan::ComponentPlan& component) {
    const ClassInfo* known = findClass(component.cls);
    return known && known->is(cls);
  });
  return here ||
         (below && std::ranges::any_of(plan.children, [&](const NodePlan& p) { return has(p, cls, true); }));
}

}  // namespace

Ref<Node> placeholder(const List<Binding>& bindings, const std::string& name, Node* parent) {
  Ref<Node> root = Node::create(name, parent);
  Rect::of(*root).stretch();
  for (const Binding& binding : bindings) {
    Ref<Node> node = place(root, binding.path);
    if (binding.count != Binding::Count::One) node = memberOf(*node, binding.cls());
    if (binding.cls().is(classOf<Component>()) && !has(*node, binding.cls())) node->add(binding.cls().name);
  }
  // Runs after all bindings are placed, so that finish() can tell declared children from those
  // that furnishing adds.
  finish(*root);
  return root;
}

List<std::string> missing(const Template& layout, const List<Binding>& bindings) {
  List<std::string> lacking;
  for (const Binding& binding : bindings) {
    const NodePlan* plan = find(layout.plan, binding.path);
    // For a list the component may sit anywhere below the place, since its members are there; a
    // single binding needs it on the place itself.
    if (!plan || !has(*plan, binding.cls(), binding.count != Binding::Count::One))
      lacking.add(std::string(binding.path) + " (" + binding.cls().shortName + ")");
  }
  return lacking;
}

}  // namespace engine
