#pragma once
#include "engine/scene.h"
#include "framework/Prelude.h"

namespace Kiv::Controllers {

/// Where the buildings of the home base stand, for guides that point at them. It is found in the context.
class IHomeBuildings {
 public:
  virtual ~IHomeBuildings() = default;
  /// The first building of a kind, or none. It takes taps through a `ModelPointer`.
  virtual Ref<Node> FindBuild(int category) const = 0;
  /// The widget that floats over that building, or none.
  virtual Ref<Node> FindBuildState(int category) const = 0;
  /// Whether that building is well in sight. When not, the camera sets out for it.
  virtual bool BringIntoView(int category) = 0;
};

}  // namespace Kiv::Controllers
