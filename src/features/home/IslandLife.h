#pragma once
#include "engine/render.h"
#include "framework/Prelude.h"

namespace Kiv::UI {

/// Lets the smoke below its node rise and the shadows of clouds drift for a while after each touch. Then all
/// comes to rest, and a phone that lies on the table has nothing to draw.
class IslandLife : public Component {
 public:
  float seconds = 20;
  Vec3 wind{0};     ///< moves the children called "Cloud", in units a second
  float reach = 0;  ///< so far from the middle they drift before they come in again on the other side
  float shade = 0;  ///< alpha of the clouds

 protected:
  void onStart() override;
  void onFrame() override;

 private:
  void letSmoke(bool rises);
  void drift(Node& cloud, float time) const;

  List<Ref<Node>> clouds_;
  List<Ref<SpriteRenderer>> puffs_;
  float left_ = 0;
  float breath_ = 0;  ///< from 0 at rest to 1
  bool isSmoking_ = true;
};

}  // namespace Kiv::UI
