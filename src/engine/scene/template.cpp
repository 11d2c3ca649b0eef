/*
 * Turns JSON into node plans, plans into live trees of nodes, and live trees into copies. Builder
 * and Copier share one scheme: a first pass creates the nodes and components under a root that
 * World::startBuilding holds back, and a second fills in the members, since these may refer to
 * nodes created late in the first. World::finishBuilding ends both and runs the onCreate hooks,
 * which by then find the members set. Two static initialisers register the asset kinds and the
 * classes that copies share.
 */
#include "engine/scene/template.h"
#include "engine/assets/catalogue.h"
#include "engine/core/class_tables.h"
#include "engine/core/log.h"
#include "engine/data/json.h"
#include "engine/data/records.h"
#include "engine/scene/world_state.h"

ENGINE_CLASS(engine::Template, (engine::Asset), ())

namespace engine {
namespace {

bool refersTo(const TypeInfo& type, const ClassInfo& base) {
  return type.kind == TypeKind::Reference && type.cls().is(base);
}
bool refersToScene(const TypeInfo& type) {
  return refersTo(type, classOf<Node>()) || refersTo(type, classOf<Component>());
}
bool refersToAsset(const TypeInfo& type) { return refersTo(type, classOf<Asset>()); }

// ---- reading

Vec3 readVector(const JsonValue& json, std::string_view name, Vec3 fallback) {
  if (auto given = find(json, name)) readInto(fallback, *given, ReadMode::Strict);
  return fallback;
}

std::string readText(const JsonValue& json, std::string_view name) {
  auto given = find(json, name);
  return given ? textOf(*given) : std::string();
}

// Anything but a JSON boolean counts as missing: "active": 0 gives the fallback, true, and not
// false.
bool readFlag(const JsonValue& json, std::string_view name, bool fallback) {
  auto given = find(json, name);
  return given && given->is_bool() ? given->get_bool() : fallback;
}

// Member names are kept unchecked in the order of the JSON object; Builder::set looks them up once
// the component, and so its class, exists.
NodePlan::ComponentPlan readComponent(const JsonValue& json) {
  NodePlan::ComponentPlan plan;
  plan.cls = textOf(member(json, "is"));
  plan.enabled = readFlag(json, "enabled", true);
  for (const auto& [name, value] : json.as_object())
    if (name != "is" && name != "enabled") plan.members.emplace_back(name, toValue(value));
  return plan;
}

// ---- building

class Builder {
 public:
  Ref<Node> build(const NodePlan& plan, Node* parent) {
    Ref<Node> root = buildNode(plan, parent, true);
    root_ = root.raw();
    // Runs after the whole tree exists, so that a path may lead to a node that stands later in the
    // plan than the member naming it.
    for (auto& [component, part] : components_)
      for (auto& [name, value] : part->members) set(*component, name, value);
    World::finishBuilding(*root);
    return root;
  }

 private:
  Ref<Node> buildNode(const NodePlan& plan, Node* parent, bool isRoot) {
    Ref<Node> node = Node::create(plan.name, parent);
    // Must come before the first component is added: the root counts as unbuilt until
    // finishBuilding.
    if (isRoot) World::startBuilding(*node);
    node->setActive(plan.active);
    node->tag = plan.tag;
    node->isStatic = plan.isStatic;
    // No layer name means the parent's layer, or 0 without a parent. An unknown name gives 0 even
    // under a parent on another layer.
    node->layer = plan.layer.empty() ? (parent ? parent->layer : 0) : layerNumber(plan.layer);
    node->setLocal(plan.placement);
    for (const auto& part : plan.components) {
      auto component = node->add(part.cls);
      // A component that could not be added is left out together with its planned members; the
      // rest of the node is still built.
      if (!component) continue;
      component->setEnabled(part.enabled);
      components_.emplace_back(component, &part);
    }
    for (const NodePlan& child : plan.children) buildNode(child, node.raw(), false);
    return node;
  }

  // A property wins over a member of the same name, and its setter is then the sole way in. A
  // member that setMember refuses gets a second try through JSON, which can convert more kinds of
  // value.
  void set(Component& component, const std::string& name, const Value& planned) {
    const ClassInfo* cls = classOf(component);
    const Property* property = cls->findProperty(name);
    const Member* member = property ? nullptr : cls->findMember(name);
    if (!property && !member) return logWarning(where(component, name) + ": no such member");
    if (property ? !property->set : member->access == Access::ReadOnly)
      return logWarning(where(component, name) + " can only be read");
    const TypeInfo& type = property ? *property->type : *member->type;
    Value value = resolved(type, planned, component, name);
    guard(where(component, name), "", [&] {
      if (property ? property->set(component, value) : setMember(component, name, value)) return;
      if (!member) throw Failure("does not take " + std::string(value.kind()) + " " + value.text());
      // The offset counts from the start of the object as its own class sees it, which need not be
      // the address of its Component part.
      void* field = static_cast<char*>(cls->fromObject(&component)) + member->offset;
      detail::readJson(type, field, toJson(value), ReadMode::Strict, std::source_location::current());
    });
  }

  /// Texts that stand for assets, nodes and components become references to them.
  Value resolved(
      const TypeInfo& type, const Value& value, const Component& component, const std::string& name) {
    // Each item is resolved by the element type. One that is not found stays in the list as an
    // empty value, so the others keep their positions.
    if (type.kind == TypeKind::List && value.isList() && type.element->kind == TypeKind::Reference) {
      Values all;
      for (const Value& item : value.items()) all.push_back(resolved(*type.element, item, component, name));
      return all;
    }
    if (!value.isText()) return value;
    std::string text = value.as<std::string>();
    Value found;
    if (refersToAsset(type)) {
      // Empty text is a deliberate null for an asset and gives no warning, while for a node or
      // component it means the root.
      if (text.empty()) return {};
      found = catalogue().loadedObject(text, type.cls());
    } else if (refersToScene(type)) {
      Ref<Node> node = text.empty() ? Ref<Node>(root_) : root_->child(text);
      // The path leads to a node; for a member that wants a component, the node's first one of
      // that class is taken.
      found = node && refersTo(type, classOf<Component>()) ? componentOf(*node, type.cls()) : Value(node);
    } else {
      return value;
    }
    if (found.none()) logWarning(where(component, name) + ": nothing called \"" + text + "\"");
    return found;
  }

  static Value componentOf(const Node& node, const ClassInfo& cls) {
    // fromObject also accepts subclasses, so the order of the components decides when several fit.
    for (const Ref<Component>& component : node.components())
      if (cls.fromObject(component.raw())) return component;
    return {};
  }

  static std::string where(const Component& component, const std::string& name) {
    return component.node().path() + ": " + className(component) + "." + name;
  }

  Node* root_ = nullptr;
  // The second half points into the plan, which therefore has to outlive the build.
  std::vector<std::pair<Ref<Component>, const NodePlan::ComponentPlan*>> components_;
};

// ---- copying

class Copier {
 public:
  Ref<Node> copy(const Node& original, Node* parent) {
    Ref<Node> copy = copyNode(original, parent, true);
    // Waits until copies_ knows each copied node and component; otherwise a reference to a later
    // sibling would still lead to the original.
    for (auto& [from, to] : components_) copyMembers(*from, *to);
    World::finishBuilding(*copy);
    return copy;
  }

 private:
  Ref<Node> copyNode(const Node& original, Node* parent, bool isRoot) {
    Ref<Node> copy = Node::create(original.name, parent);
    if (isRoot) {
      World::startBuilding(*copy);
      // Set before the children are walked, because copyNode compares them with it.
      root_ = copy.raw();
    }
    copies_[&original] = copy.raw();
    copy->setActive(original.active());
    copy->tag = original.tag;
    copy->layer = original.layer;
    copy->isStatic = original.isStatic;
    copy->setLocal(original.local());
    auto components = original.components();
    for (const Ref<Component>& component : components) {
      auto fresh = copy->add(className(*component));
      if (!fresh) continue;
      fresh->setEnabled(component->enabled());
      copies_[component.raw()] = fresh.raw();
      components_.emplace_back(component, fresh);
    }
    // When a node is copied below itself, the new root already appears among the children here.
    // Without the comparison with root_ the copy would be copied into itself without end. Doomed
    // children are left out as well.
    auto children = original.children().items();
    for (const Ref<Node>& child : children)
      if (!child->doomed() && child.raw() != root_) copyNode(*child, copy.raw(), false);
    return copy;
  }

  // The plain copy leaves references aimed at the original tree, so fields that hold nodes,
  // components or lists of them are read back from the new component and translated. Properties
  // follow, when their setters can rely on the fields.
  void copyMembers(const Component& from, Component& to) {
    const ClassInfo& cls = *classOf(from);
    engine::copyMembers(cls, cls.fromObject(&to), cls.fromObject(const_cast<Component*>(&from)));
    for (const Member& member : cls.allMembers()) {
      const TypeInfo& type = *member.type;
      if (!refersToScene(type) && !(type.kind == TypeKind::List && refersToScene(*type.element))) continue;
      void* field = static_cast<char*>(cls.fromObject(&to)) + member.offset;
      type.set(field, translated(type.get(field)));
    }
    copyProperties(cls, from, to);
  }

  // Base classes go first, so a subclass's setter has the last word. Properties without a setter
  // are skipped.
  void copyProperties(const ClassInfo& cls, const Component& from, Component& to) {
    for (const ClassInfo* base : cls.bases) copyProperties(*base, from, to);
    for (const Property& property : cls.properties)
      if (property.set) property.set(to, translated(property.get(from)));
  }

  // References into the copied tree are swapped for their copies; whatever copies_ does not know
  // stays as it is. A door that refers to its own hinge gets the new hinge, but one that refers to
  // a player elsewhere shares that player.
  Value translated(const Value& value) const {
    if (value.isList()) {
      Values all;
      for (const Value& item : value.items()) all.push_back(translated(item));
      return all;
    }
    auto copy = copies_.find(value.object());
    return copy == copies_.end() ? value : Value(Ref<Object>(copy->second));
  }

  const Node* root_ = nullptr;  // of the copy, which may stand below the original itself
  // From each original node or component to its copy.
  std::unordered_map<const Object*, Object*> copies_;
  std::vector<std::pair<Ref<Component>, Ref<Component>>> components_;
};

/// The plan itself holds objects, so it is made on the main thread.
JsonValue readTemplate(const AssetFile& file) {
  auto json = parseJson(file.bytes);
  if (!json) throw Failure(json.error);
  return std::move(json.value);
}

// The constant exists so that its initialiser runs at start-up. Scenes and templates have the same
// format and differ in the name of their kind.
const bool templatesAreAssets = [] {
  auto makeTemplate = [](const JsonValue& json, const CatalogueEntry&) {
    auto asset = make<Template>();
    asset->plan = readNodePlan(json);
    return asset;
  };
  addAssetKind<Template>("template", readTemplate, makeTemplate);
  addAssetKind<Template>("scene", readTemplate, makeTemplate);
  return true;
}();

// Copier finds originals by their address, so references to these classes have to come through the
// plain copy of members unchanged.
const bool sharedInCopies = [] {
  shareInCopies(classOf<Node>());
  shareInCopies(classOf<Component>());
  shareInCopies(classOf<Asset>());
  return true;
}();

}  // namespace

// Missing keys leave defaults: active, not static, scale 1. Children are read by recursion, so a
// child that is not an object fails the whole plan.
NodePlan readNodePlan(const JsonValue& json) {
  if (!json.is_object()) throw Failure("a node is described by an object, not by " + textOf(json));
  NodePlan plan;
  plan.name = readText(json, "name");
  plan.tag = readText(json, "tag");
  plan.layer = readText(json, "layer");
  plan.active = readFlag(json, "active", true);
  plan.isStatic = readFlag(json, "static", false);
  plan.placement.position = readVector(json, "position", {});
  plan.placement.rotation = euler(readVector(json, "rotation", {}));
  plan.placement.scale = readVector(json, "scale", {1, 1, 1});
  if (auto components = find(json, "components"))
    for (const JsonValue& component : components->as_array())
      plan.components.push_back(readComponent(component));
  if (auto children = find(json, "children"))
    for (const JsonValue& child : children->as_array()) plan.children.push_back(readNodePlan(child));
  return plan;
}

Ref<Node> Template::build(Node* parent) const { return buildNode(plan, parent); }

// The suffix is added after build has returned, so onCreate hooks still see the plan's own name.
Ref<Node> Template::instantiate(Node* parent) const {
  auto node = build(parent);
  node->name += "(Clone)";
  return node;
}

// Each call takes a fresh Builder, since it gathers the root and components of one tree.
Ref<Node> buildNode(const NodePlan& plan, Node* parent) { return Builder().build(plan, parent); }

Ref<Node> copyNode(const Node& node, Node* parent) { return Copier().copy(node, parent); }

}  // namespace engine
