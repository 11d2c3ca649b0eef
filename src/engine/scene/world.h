#pragma once
#include "engine/loop/operation.h"
#include "engine/scene/node.h"

namespace engine {

enum class SceneMode { Replace, Add };

/// Opens a scene by its address. `Replace` destroys all nodes but the kept ones, once the new scene is there;
/// a scene that cannot be loaded leaves the open ones untouched.
Operation<> loadScene(std::string address, SceneMode mode = SceneMode::Replace);
Operation<> unloadScene(std::string address);
/// The address of the scene that was opened last.
std::string openScene();

/// What the application tells all components.
void pauseComponents();
void resumeComponents();
void quitComponents();

/// Destroys everything, kept nodes included. For tests and for quitting.
void clearWorld();

/// Layers are numbered names; 0 is "Default". The project file names them.
void setLayerNames(Map<std::string, int> names);
int layerNumber(std::string_view name);  // 0 for an unknown one
using LayerMask = uint32_t;
constexpr LayerMask allLayers = ~0u;
inline LayerMask layerMask(int layer) { return 1u << (layer & 31); }

}  // namespace engine
