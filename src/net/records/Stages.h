#pragma once
#include "config/Enums.h"
#include "framework/Prelude.h"

// Progress through the stages of the story.

namespace Kiv::Model::Dao {

/// A cleared stage.
struct DAOStage : Object {
  int configId = 0, star = 0;
};

/// How often a stage, dungeon stage or hidden stage was entered and won.
struct DAOStageFlag : Object {
  int configId = 0, enterCount = 0, winCount = 0;
};

struct DAOChapterStageSync : Object {
  StageLevel level = StageLevel::EASY;
  int cid = 0, sid = 0, star = 0;
  int64_t cd = 0;
};

struct DAOQuestWeather : Object {
  List<List<int>> easy, normal, hard;
  DateTime refreshAt;
};

}  // namespace Kiv::Model::Dao
