// What stands on the home island: buildings in levels, their sites, ruins, trees and ground.
#pragma once
#include "model.h"

namespace art {

/// Names as the tables write them, with the highest level of each.
struct BuildingKind {
  const char* name;
  int levels;
};
const std::vector<BuildingKind>& buildingKinds();

Model building(const std::string& kind, int level);
Model buildingSite();
Model ruins();

Model tree(int style);
Model rock();
Model island();
constexpr int groveStyles = 4;
Model grove(int style);
Model flock();
Surface boat();

}  // namespace art
