#pragma once
#include "engine/scene/world.h"

namespace engine {

/// The open scenes and the passes over all components.
class World {
 public:
  static World& instance();

  // Roots, in order; each belongs to a scene, or to none when it is kept.
  List<Ref<Node>> roots;
  std::vector<Component*> components;  // in order of creation; null where one was destroyed during a pass

  int currentScene = 1;
  List<std::pair<std::string, int>> open;  // address and number

  void enlist(Component& component);
  void delist(Component& component);
  void awaitStart(Component& component) { toStart_.push_back(&component); }
  void startWaiting();
  void markDoomed(const Ref<Object>& object);
  void destroyMarked();

  void destroyNode(Node& node);
  void destroyComponent(Component& component);
  void destroyScene(int scene);
  void destroyAllBut(bool keepKept);
  static void finishBuilding(Node& root);
  static void startBuilding(Node& node) {
    node.built_ = false;
    node.updateActive();
  }

  template <class Call>
  void each(Call&& call) {
    ++passes_;
    for (size_t i = 0, count = components.size(); i < count; ++i)
      if (Component* component = components[i]) call(*component);
    endPass();
  }

  // For the hooks, which only this class may call.
  static void pause(Component& component) { component.onPause(); }
  static void resume(Component& component) { component.onResume(); }
  static void quit(Component& component) { component.onQuit(); }
  static void animationEvent(Component& component, const std::string& name, const Value& value) {
    component.onAnimationEvent(name, value);
  }

 private:
  World();
  void runPass(uint8_t pass, void (*hook)(Component&), std::string_view label);
  void endPass();
  static void markTree(Node& node);
  static void create(Node& node);

  std::vector<Weak<Component>> toStart_;
  std::vector<Ref<Object>> doomed_;
  int passes_ = 0;
  bool holes_ = false;
};

}  // namespace engine
