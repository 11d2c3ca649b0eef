#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"

namespace LumoSDK::UI::Radar {

/// Six values as a hexagon. `UpdateValues` takes each with its maximum.
class UIRadarChart6 : public Graphic {
 public:
  void UpdateValues(List<Vec2> values);
  /// The corner of each value: lower right, bottom, lower left, upper left, upper right, top.
  std::array<Vec2, 6> corners() const;

 protected:
  void fill(FlatMesh& mesh, Color color) override;

 private:
  void OnPopulateMesh(FlatMesh& mesh, Color color) const;

  List<Vec2> values_;
};

}  // namespace LumoSDK::UI::Radar
