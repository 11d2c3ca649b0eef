#pragma once
#include "engine/core/classes.h"
#include "engine/scene/transform.h"

namespace engine {

class Component;
class Node;

/// What happened to a node, for modules that must notice: the layout of widgets, the lists of a renderer.
enum class NodeChange { Children, Active, Moved, Order };

/// A placed thing: a name, a transform, children and components. All lookups answer none when nothing fits.
class Node : public Object {
  struct Key {};  // nodes are made by `create`, which gives them their place

 public:
  explicit Node(Key) {}
  std::string name;
  std::string tag;
  int layer = 0;
  bool isStatic = false;  // it and what is below it stand still, so their meshes may be put together

  /// Stands in the open scene, or under a parent.
  static Ref<Node> create(std::string name, Node* parent = nullptr);
  ~Node() override;

  // The tree.
  Ref<Node> parent() const { return parent_; }
  Node* parentOrNull() const { return parent_; }
  const List<Ref<Node>>& children() const { return children_; }
  int childCount() const { return children_.size(); }
  /// Makes this the last child of the parent; without one, a root.
  void setParent(Node* parent, Place place = Place::World);
  int index() const;
  void setIndex(int index);
  void moveToFront() { setIndex(INT32_MAX); }  // last in order, so drawn over its siblings
  void moveToBack() { setIndex(0); }
  bool isBelow(const Node& other) const;  // a node is below itself
  /// "Root/Panel/Button".
  std::string path() const;

  // Lookups by name match byte for byte and include hidden nodes.
  Ref<Node> child(std::string_view path) const;
  Ref<Node> child(int index) const;
  Ref<Node> descendant(std::string_view nameOrPath) const;  // anywhere below, depth first

  // Active: its own flag, and whether all parents are active too.
  bool active() const { return active_; }
  bool activeInTree() const { return activeInTree_; }
  void setActive(bool active);
  void setLayer(int layer, bool onlyActive = false);  // of the whole subtree

  // Components; several of one class are allowed. T may be an interface.
  template <std::derived_from<Component> T, class... Args>
  Ref<T> add(Args&&... args) {
    Ref<T> component = make<T>(std::forward<Args>(args)...);
    attach(component.raw());
    return component;
  }
  Ref<Component> add(std::string_view className);
  const std::vector<Ref<Component>>& components() const { return components_; }
  template <class T>
  Ref<T> component() const {
    for (const Ref<Component>& component : components_)
      if (T* found = dynamic_cast<T*>(component.raw())) return found;
    return {};
  }
  Ref<Component> component(const ClassInfo& cls) const;
  template <class T>
  Ref<T> componentOrAdd() {
    auto found = component<T>();
    return found ? found : add<T>();
  }
  template <class T>
  Ref<T> componentBelow(bool hidden = true) const;  // of this node or the first below, depth first
  template <class T>
  List<Ref<T>> componentsBelow(bool hidden = true) const;
  template <class T>
  Ref<T> componentAbove() const;  // of this node or the nearest above

  // The transform.
  const Placement& local() const { return local_; }
  const Vec3& localPosition() const { return local_.position; }
  const Quat& localRotation() const { return local_.rotation; }
  const Vec3& localScale() const { return local_.scale; }
  Vec3 localEuler() const { return eulerAngles(local_.rotation); }
  void setLocal(const Placement& placement);
  void setLocalPosition(Vec3 position);
  void setLocalRotation(Quat rotation);
  void setLocalEuler(Vec3 degrees) { setLocalRotation(engine::euler(degrees)); }
  void setLocalScale(Vec3 scale);

  Vec3 position() const { return Vec3(matrix()[3]); }
  Quat rotation() const;
  Vec3 euler() const { return eulerAngles(rotation()); }
  Vec3 scale() const;  // as far as one vector can tell it
  void setPosition(Vec3 position);
  void setRotation(Quat rotation);
  void setEuler(Vec3 degrees) { setRotation(engine::euler(degrees)); }

  Vec3 forward() const { return rotation() * Vec3(0, 0, 1); }
  Vec3 up() const { return rotation() * Vec3(0, 1, 0); }
  Vec3 right() const { return rotation() * Vec3(1, 0, 0); }
  void lookAt(Vec3 target, Vec3 up = {0, 1, 0});
  void turn(Vec3 axis, float degrees);  // about an axis of its own
  void turnAround(Vec3 point, Vec3 axis, float degrees);
  Vec3 toWorld(Vec3 point) const { return Vec3(matrix() * Vec4(point, 1)); }
  Vec3 toLocal(Vec3 point) const { return Vec3(glm::inverse(matrix()) * Vec4(point, 1)); }
  /// From this node's space to the world.
  const Mat4& matrix() const;

  /// Marked for destruction: alive until the end of the frame, but lookups by name, layout, drawing and input
  /// pass over it.
  bool doomed() const { return doomed_; }
  /// Stays when another scene replaces the open one.
  void keep();

  /// While it refers to another node, lookups by name that reach this one answer that one: it keeps the place
  /// of something that is shown elsewhere for a while.
  Weak<Node> standsFor;

  /// The rectangle of a widget, found without a search. Only the ui module sets it.
  Component* rect = nullptr;

  /// One listener for the whole tree; none by default.
  static inline void (*changed)(Node& node, NodeChange change) = nullptr;

 private:
  friend class Component;
  friend class World;
  void attach(Component* component);
  void insertInto(Node* parent);
  void removeFromParent();
  void updateActive();
  void transformChanged();
  void tell(NodeChange change) {
    if (changed) changed(*this, change);
  }
  template <class Call>
  bool visit(bool hidden, Call&& call) const;

  Node* parent_ = nullptr;
  List<Ref<Node>> children_;
  std::vector<Ref<Component>> components_;
  Placement local_;
  mutable Mat4 matrix_{1};
  mutable bool matrixKnown_ = false;
  bool active_ = true;
  bool activeInTree_ = false;
  bool doomed_ = false;
  bool built_ = true;  // false while a template is being built: hooks wait
  int scene_ = 0;
};

/// Nodes of all open scenes. "a/b" is a path from a root. Only active nodes are found.
Ref<Node> findNode(std::string_view nameOrPath);
Ref<Node> findTagged(std::string_view tag);
List<Ref<Node>> allTagged(std::string_view tag);
List<Ref<Node>> rootNodes();

/// Marks a node or component for destruction at the end of this frame, or of the one after `delay` seconds.
void destroy(const Ref<Object>& nodeOrComponent, float delay = 0);
void destroyNow(const Ref<Object>& nodeOrComponent);
void destroyChildren(Node& node);

/// A copy with all components, their listed members and everything below. References inside of the copied
/// tree refer to the copies; handlers bound at run time stay behind.
Ref<Node> copyNode(const Node& node, Node* parent = nullptr);

}  // namespace engine

#include "engine/scene/component.h"

namespace engine {

/// Calls for every component below until one call answers true.
template <class Call>
bool Node::visit(bool hidden, Call&& call) const {
  if (!hidden && !activeInTree_) return false;
  for (const Ref<Component>& component : components_)
    if (call(component.raw())) return true;
  for (const Ref<Node>& child : children_.items())
    if (child.raw()->visit(hidden, call)) return true;
  return false;
}

template <class T>
Ref<T> Node::componentBelow(bool hidden) const {
  Ref<T> found;
  visit(hidden, [&](Component* component) {
    found = dynamic_cast<T*>(component);
    return bool(found);
  });
  return found;
}

template <class T>
List<Ref<T>> Node::componentsBelow(bool hidden) const {
  List<Ref<T>> all;
  visit(hidden, [&](Component* component) {
    if (T* found = dynamic_cast<T*>(component)) all.add(found);
    return false;
  });
  return all;
}

template <class T>
Ref<T> Node::componentAbove() const {
  for (const Node* node = this; node; node = node->parent_)
    if (Ref<T> found = node->component<T>()) return found;
  return {};
}

/// Components of all scenes in the order of their creation; null where one was just destroyed.
const std::vector<Component*>& allComponents();
template <class T>
List<Ref<T>> all(bool hidden = false) {
  List<Ref<T>> found;
  for (Component* component : allComponents()) {
    T* match = dynamic_cast<T*>(component);
    if (match && (hidden || component->running())) found.add(match);
  }
  return found;
}

}  // namespace engine
