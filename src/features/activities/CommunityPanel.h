#pragma once
#include "features/activities/ActivityBindings.h"
#include "features/activities/shared/ActivityRecords.h"

namespace Kiv::UI {

/// The game's pages in four communities; the first visit of each brings a reward. It shows the player's
/// record, or none.
class CommunityPanel : public Shows<Ref<DAOActivity>, UI::View::UICommunityPanel> {
 public:
  Action<const std::string&, COMMUNITY_TYPE> OnClaim;  ///< with the activity's id
  Ref<DAOActivity> dAOActivity;

  void OnInitialize() override;
  void Refresh() override { RefreshBtnStatus(); }
  void RefreshBtnStatus();

 private:
  void visit(COMMUNITY_TYPE kind);
};

}  // namespace Kiv::UI
