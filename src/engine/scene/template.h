#pragma once
#include "engine/assets/asset.h"
#include "engine/data/json.h"
#include "engine/scene/node.h"

namespace engine {

/// A tree of nodes and components as files describe it: layouts, effects, models, scenes.
struct NodePlan {
  struct ComponentPlan {
    std::string cls;
    std::vector<std::pair<std::string, Value>> members;
    bool enabled = true;
  };
  std::string name;
  std::string tag;
  std::string layer;
  bool active = true;
  bool isStatic = false;
  Placement placement;
  std::vector<ComponentPlan> components;
  std::vector<NodePlan> children;
};

/// Reads the JSON form; throws a Failure that names the place of a fault.
NodePlan readNodePlan(const JsonValue& json);

/// What can be instantiated. A member that refers to an asset holds its address, one that refers to a node or
/// component its path from the template's root ("" is the root itself).
class Template : public Asset {
 public:
  NodePlan plan;
  List<Ref<Object>> parts;  // assets made together with the template, such as a model's meshes

  /// A live copy named template + "(Clone)".
  Ref<Node> instantiate(Node* parent = nullptr) const;
  /// The same under its own name: how scenes are built.
  Ref<Node> build(Node* parent = nullptr) const;
};

/// Builds a single plan with all below it.
Ref<Node> buildNode(const NodePlan& plan, Node* parent = nullptr);

}  // namespace engine
