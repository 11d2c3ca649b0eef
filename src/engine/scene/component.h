#pragma once
#include "engine/core/classes.h"

namespace engine {

class Node;

/// Behaviour on a node. Override the hooks that you need; each runs guarded. Within one pass of a frame
/// components run in the order of their creation; disabled ones and those on hidden nodes get none.
class Component : public Object {
 public:
  Node& node() const;
  Node* nodeOrNull() const { return node_; }

  bool enabled() const { return enabled_; }
  void setEnabled(bool enabled);
  /// Enabled, on an active node and not marked for destruction.
  bool running() const { return running_ && !doomed_; }
  bool doomed() const;

 protected:
  virtual void onCreate();  // inside add, instantiate and copy; on hidden nodes too
  virtual void onEnable();
  virtual void onStart();  // once, when first running: its creator has set its fields by then
  virtual void onFixedStep();
  virtual void onFrame();
  virtual void onLateFrame();
  virtual void onDisable();
  virtual void onDestroy();
  virtual void onPause();
  virtual void onResume();
  virtual void onQuit();
  virtual void onAnimationEvent(const std::string& name, const Value& value);

 private:
  friend class Node;
  friend class World;
  // Passes that this class does not override: the first, empty call finds that out.
  enum Pass : uint8_t { FixedStep = 1, Frame = 2, LateFrame = 4 };

  struct HookRows;

  /// Whether a script stands in for the empty hook of this pass in some class.
  static bool isReplaced(uint8_t pass);
  void updateRunning();

  Node* node_ = nullptr;
  bool enabled_ = true;
  bool running_ = false;
  bool created_ = false;
  bool started_ = false;
  bool doomed_ = false;
  uint8_t idle_ = 0;
};

/// Calls `onAnimationEvent` on the node's components; whether anybody hears it does not matter.
void sendAnimationEvent(Node& node, const std::string& name, const Value& value);

}  // namespace engine
