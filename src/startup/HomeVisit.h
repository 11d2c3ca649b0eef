#pragma once
#include "features/home/HomeBuild.h"
#include "features/home/shared/HomeWays.h"

namespace Kiv::Startup {

/// Plays a few minutes at the home base as somebody would, finger by finger: collects, builds and waits,
/// upgrades and speeds up, looks around, logs out and comes back. It keeps pictures of what it saw.
class HomeVisit : public Object {
 public:
  /// Pictures are named after this one: "visit.png" gives "visit_menu.png". None are taken without a name.
  explicit HomeVisit(std::string pictures) : pictures_(std::move(pictures)) {}

  /// `comeHome` brings the player to the home scene. False when something did not happen in time.
  Task<bool> Play(std::function<Task<bool>()> comeHome);

 private:
  Task<bool> collect();
  Task<bool> buildAndWait();
  Task<bool> upgrade();
  Task<bool> speedUp();
  Task<bool> lookAround();
  Task<bool> leave();

  Task<> tap(Vec2 at);
  Task<bool> tapWidget(std::string viewClass, std::string path);
  Task<bool> tapBubble(BUILD_CATEGORY kind);
  Task<bool> tapBuilding(BUILD_CATEGORY kind);
  Task<bool> choose(HomePopMenuId entry);
  Task<bool> wait(std::function<bool()> condition, std::string what);
  Task<> picture(std::string name);

  std::string pictures_;
};

}  // namespace Kiv::Startup
