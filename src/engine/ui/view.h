#pragma once
#include "engine/scene/node.h"

namespace engine {

class View;

/// What a view needs at a place of its layout.
struct Binding {
  enum class Count : uint8_t { One, Active, All };

  const char* path;  // "Box/Close" from the view's root; empty: the root itself
  ClassFn cls;       // a component, or Node for the place itself
  Count count = Count::One;
};

/// What Child and Children share.
class ChildBase {
 public:
  ChildBase(const ChildBase&) = delete;
  const Binding& binding() const { return binding_; }
  /// Scripts see what was found.
  static Value asValue(const void* child) { return static_cast<const ChildBase*>(child)->found(); }

 protected:
  ChildBase(View* view, Binding binding);
  virtual ~ChildBase() = default;
  virtual bool find() const = 0;
  virtual Value found() const = 0;
  /// Logs the first time that nothing is found.
  bool findOrReport() const;
  /// The node at the path; none while the view has no root.
  Ref<Node> place() const;
  /// The node or one of its components as the wanted class, or null.
  void* wantedAt(Node& node) const;

 private:
  friend class View;
  View* view_;
  ChildBase* next_ = nullptr;
  Binding binding_;
  mutable bool reported_ = false;
};

/// A screen, or a part of one: an object with the widgets of one layout as its members.
///
///   struct Panel : View {
///     Child<Button> close{this, "Box/Close"};
///     Children<Image> stars{this, "Box/Stars"};
///   };
///
/// The view is gone together with its root node.
class View : public Object {
 public:
  View() { askWhetherGone(); }
  View(const View&) = delete;

  /// Finds all children below this node; missing ones are logged, once each.
  void bind(const Ref<Node>& root);
  Ref<Node> root() const { return root_; }
  Node& node() const { return *root(); }

  List<Binding> bindings() const;

 protected:
  bool gone() const override { return root_.wasSet() && !root_; }

 private:
  friend class ChildBase;
  Weak<Node> root_;
  ChildBase* first_ = nullptr;
  ChildBase* last_ = nullptr;
};

/// A widget of a view's layout. Found when the view is bound and, while missing, again at each use; once
/// found it is kept, even when it is moved, until it is destroyed. A missing one is none. T is a component
/// class, or Node for the place itself.
template <class T>
class Child : public ChildBase {
 public:
  Child(View* view, const char* path) : ChildBase(view, {path, &classOf<T>}) {}

  T* get() const { return found_ || findOrReport() ? found_.raw() : nullptr; }
  T* operator->() const { return Ref<T>(get()).operator->(); }
  T& operator*() const { return *operator->(); }
  explicit operator bool() const { return get(); }
  template <class U>
    requires std::is_convertible_v<T*, U*>
  operator Ref<U>() const {
    return static_cast<U*>(get());
  }
  friend bool operator==(const Child& child, std::nullptr_t) { return !child; }
  friend bool operator==(const Child& child, const Ref<T>& other) { return Ref<T>(child.get()) == other; }

 private:
  bool find() const override {
    Ref<Node> node = place();
    found_ = node ? static_cast<T*>(wantedAt(*node)) : nullptr;
    return bool(found_);
  }
  Value found() const override { return get() ? found_.object() : nullptr; }
  mutable Ref<T> found_;
};

enum class Which : uint8_t { Active, All };

/// All widgets of one kind at and below a place, in hierarchy order. The first result is kept.
template <class T>
class Children : public ChildBase {
 public:
  Children(View* view, const char* path, Which which = Which::All)
      : ChildBase(
            view, {path, &classOf<T>, which == Which::All ? Binding::Count::All : Binding::Count::Active}) {}

  const List<Ref<T>>& all() const {
    if (!known_) findOrReport();
    return found_;
  }
  int size() const { return all().size(); }
  bool empty() const { return all().empty(); }
  const Ref<T>& operator[](Index index) const { return all()[index]; }
  auto begin() const { return all().begin(); }
  std::default_sentinel_t end() const { return {}; }
  operator const List<Ref<T>>&() const { return all(); }

 private:
  bool find() const override {
    Ref<Node> node = place();
    if (!node) return false;
    bool hidden = binding().count == Binding::Count::All;
    if constexpr (std::is_same_v<T, Node>)
      found_ = hidden ? node->children() : node->children().where([](const Ref<Node>& n) {
        return n->active();
      });
    else
      found_ = node->componentsBelow<T>(hidden);
    return known_ = true;
  }
  Value found() const override { return all(); }
  mutable List<Ref<T>> found_;
  mutable bool known_ = false;
};

}  // namespace engine
