#pragma once
#include "engine/assets.h"
#include "framework/Prelude.h"

namespace LumoSDK::Mvc {

/// Where a renderer finds its light in the lightmaps of its scene.
struct RendererLightNode {
  int lightmapIndex = -1;
  Vec4 lightmapOffsetScale{1, 1, 0, 0};
};

/// Buildings (FEATURE and RES) are placed by the home base, everything else by the scene.
enum class NodeType { NONE, FEATURE, RES, ITEM, TERRAIN, CAMERA, EFFECT, RUINS };

/// One thing in a scene.
struct SceneNode {
  std::string Address;
  NodeType NodeType{};
  int Index = 0;
  int Level = 0;
  int Category = 0;
  Vec3 Position{0};
  Vec3 Rotation{0};  // degrees
  Vec3 Scale{1};
  std::string InstanceName;
  bool Open = false;
  List<RendererLightNode> LightNodes;

  bool isBuilding() const { return NodeType == NodeType::FEATURE || NodeType == NodeType::RES; }
};

enum class LightmapMode { NonDirectional, CombinedDirectional };

/// The layout of a scene: its light, its air, and what stands in it.
class SceneInfo : public Asset {
 public:
  LightmapMode LightsmapMode{};
  List<std::string> LightsColors;
  List<std::string> LightsDirs;  ///< where their light comes from; may be fewer
  List<SceneNode> Nodes;
  Color AmbientColor{1};
  Opt<Color> ambientGroundColor, ambientEquatorColor, ambientSkyColor;  ///< where it differs by direction
  bool Fog = false;
  int FogMode = 1;
  Color FogColor{1};
  float FogStart = 0, FogEnd = 300;
  float FogStrent = 0;  ///< of the halos around lamps
};

}  // namespace LumoSDK::Mvc
