/*
 * Lists the scene layout types, their fields and their enum values for the engine's class tables;
 * it holds no logic.
 */
#include "framework/scenes/SceneInfo.h"

#include "engine/core/class_tables.h"

// Fields are listed by name, so a member added to a struct in the header is unknown to these
// tables until it is added here too.
ENGINE_CLASS(LumoSDK::Mvc::RendererLightNode, (), (lightmapIndex, lightmapOffsetScale))
ENGINE_ENUM(LumoSDK::Mvc::NodeType, (NONE, FEATURE, RES, ITEM, TERRAIN, CAMERA, EFFECT, RUINS))
ENGINE_CLASS(
    LumoSDK::Mvc::SceneNode, (),
    (Address, NodeType, Index, Level, Category, Position, Rotation, Scale, InstanceName, Open, LightNodes))
ENGINE_ENUM(LumoSDK::Mvc::LightmapMode, (NonDirectional, CombinedDirectional))
ENGINE_CLASS(LumoSDK::Mvc::SceneInfo, (engine::Asset),
             (LightsmapMode, LightsColors, LightsDirs, Nodes, AmbientColor, ambientGroundColor,
              ambientEquatorColor, ambientSkyColor, Fog, FogMode, FogColor, FogStart, FogEnd, FogStrent))
