#pragma once
#include "features/missions/MissionBindings.h"
#include "net/records/Missions.h"

namespace Kiv::UI {

/// A hint on the home screen: what the story wants next, and how many missions wait to be claimed.
class MissionSidePanel : public UI::View::UIMissionSidePanel {
 public:
  Action<> onClick;

  void OnInitialize() override;
  /// Without a mission it is blank.
  void SetupWithMainMission(const Ref<DAOMissionInfo>& mission);
  void SetMissionState(bool complete) { ImgDone->node().setActive(complete); }
  void SetReddot(int count);

 private:
  Ref<DAOMissionInfo> currentMission;
};

}  // namespace Kiv::UI
