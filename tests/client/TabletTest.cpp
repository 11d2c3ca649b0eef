// An upright tablet lacks a quarter of a phone's height: what tall screens stack still has its place there.
#include "features/activities/MonthCheckInPanel.h"
#include "features/activities/shared/ActivityPanel.h"
#include "features/clans/ClanInheritanceTemple.h"
#include "tests/support/client/ClanPlay.h"

namespace Kiv {
namespace {

struct TabletTest : ClanPlay<ClientTest> {
  void prepareScreen() override { gpu::use(gpu::nullBackend(960, 1280)); }
};

TEST_F(TabletTest, AFingerReachesTheLastOfWhatIsStacked) {
  playAsVeteran();
  tapText("Activities");
  auto activities = waitFor<UI::ActivityPanel>();
  tapText("This month");
  reach(*waitFor<UI::MonthCheckInPanel>()->checkInItemViews[30]->cell);
  tap(activities->CloseBtn);
  EXPECT_TRUE(enter<ClanInheritanceTemplePanel>("Temple"));
}

}  // namespace
}  // namespace Kiv
