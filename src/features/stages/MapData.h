#pragma once
#include "engine/assets.h"
#include "framework/Prelude.h"
#include "ui/widgets/DrawCurve.h"

// Where things stand on the maps. Places count from a map's middle and are made for a screen of 1334 x 750.

namespace Kiv::Game {

struct StagePostionInfo : Object {
  int stage = 0;
  Vec3 postion{0};
};

/// The map of an island at one difficulty.
struct MapPostionInfo : Asset {
  int level = 0, chapterId = 0, areaId = 0;
  List<Ref<StagePostionInfo>> stages;
  Vec3 dungeonPos{0};
  int imgCount = 0;  ///< pieces of its picture, from left to right
  bool hasHideStge = false;
  Vec3 hidePos{0};
  List<DrawCurve::CurvePosInfo> curveInfo;  ///< a path through the stages, which scripts may draw
};

struct AreaPostionInfo : Object {
  int area = 0;
  Vec3 normalPos{0}, lockBgPos{0}, lockPos{0};
};

/// For maps of areas, which scripts may draw.
struct MapAreaPostionInfo : Asset {
  int level = 0, chapterId = 0;
  List<Ref<AreaPostionInfo>> areas;
};

}  // namespace Kiv::Game
