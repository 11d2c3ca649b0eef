// A player who has come as far as the game goes, with everything at its last level.
#include "demo/server/features/equipment.h"
#include "demo/server/features/heroes.h"
#include "demo/server/tables.h"
#include "features/clans/ClanInfoPanel.h"
#include "features/equipment/EquipPanel.h"
#include "features/equipment/EquipUpgradeView.h"
#include "features/heroes/HeroExpPanel.h"
#include "features/heroes/HeroPanel.h"
#include "features/home/BuildingController.h"
#include "features/home/BuildMinePanel.h"
#include "features/stages/shared/SceneQuest.h"
#include "features/teams/DeployPanel.h"
#include "tests/support/client/AdventureTest.h"
#include "tests/support/client/OwnerTest.h"

namespace Kiv::UI {
namespace {

namespace json = boost::json;
namespace Ids = GameNotifyIds;

constexpr int fineSword = 1021, moonlitSword = 1041, starforgedSword = 1051, clearCrystal = 11105;

struct LastLevelsTest : OwnerPlay<AdventureTest> {
  // The two swords join the list before the loop that raises enhanceLevel, so that they reach
  // their highest value too. Added after it, they would keep whatever level newPiece gave them.
  void playAtTheTop() {
    playAsVeteranWho([this](demo::Account& player) {
      // The level becomes the length of the row's list of levels: with 5 entries the building
      // stands at level 5, and no entry is left to go on to. The heroes below get theirs in the
      // same way.
      for (json::value& build : player.list("builds"))
        build.at("level") =
            demo::findRow("Builds", build.at("configId").as_int64())->at("levels").as_array().size();
      for (int64_t row : {moonlitSword, starforgedSword})
        player.list("equipments").push_back(demo::newPiece(world, row));
      // A piece without a row in Enhances keeps its level; if several rows name the piece, the
      // last one counts.
      for (json::value& piece : player.list("equipments"))
        for (const json::value& row : demo::table("Enhances").as_array())
          if (row.at("equip") == piece.at("configId")) piece.at("enhanceLevel") = row.at("maxEnhanceLevel");
      for (json::value& hero : player.list("heros")) {
        hero.at("name") = "WWWWWWWWWWWWWWWW";  // no longer one can be chosen
        hero.at("level") =
            demo::findRow("HeroLevels", hero.at("jobCategory").as_int64())->at("levels").as_array().size();
      }
    });
  }
  // The piece and the tab travel in the argument of the message, so the panel opens on both at
  // once. Callers look for parts of the tab right afterwards, hence the further wait once the
  // panel is found.
  Ref<EquipPanel> smithyWith(int piece, EquipPanelTabType tab) {
    auto wish = make<EquipPanelNotifyArg>();
    wish->paramDAOEquipment = spare(piece);
    wish->groupIndex = tab;
    NotifyHelper::Send(Ids::SHOW_EQUIP, wish);
    auto smithy = waitFor<EquipPanel>();
    wait(1);
    return smithy;
  }
  // Takes a corner in the rect's own coordinates and gives its horizontal place on the screen, so
  // that rects below different parents can be compared.
  static float onScreen(const Rect& rect, Vec2 corner) {
    return Canvas::toScreen(rect.node().toWorld(Vec3(corner, 0)), rect).x;
  }
};
ON_BOTH_SCREENS(LastLevelsTest);

TEST_P(LastLevelsTest, AHeroCanLearnNothingMoreAndReadsHisHealthInOneLine) {
  playAtTheTop();
  NotifyHelper::Send(Ids::SHOW_ARMORY);
  auto hero = waitFor<HeroPanel>();
  Ref<Text> health = part<HeroSimpleInfoView>()->Hp;
  // The text is set by hand, so the check does not hang on the health of this hero. A wrapped text
  // would need two line heights or more.
  health->setText(":  2,088");
  EXPECT_LT(health->preferredHeight(), 2 * health->lineHeight());
  picture("last levels, hero");
  hero->OnShowAddExpPanel();
  ASSERT_TRUE(waitFor<HeroExpPanel>());
  tap(part<CommonSimpleBox>());
  EXPECT_TRUE(sees("Nobody can teach this hero anything more."));
}

TEST_P(LastLevelsTest, CrystalsMakeAMoonlitWeaponStarforged) {
  playAtTheTop();
  smithyWith(fineSword, EquipPanelTabType::Enhance);
  auto enhance = part<EquipEnhancePanel>();
  EXPECT_TRUE(Rect::of(enhance->BtnEnhance->node()).gray());
  // The gray button must still take the tap, because its answer is the only thing that tells the
  // player why.
  tap(enhance->BtnEnhance);
  EXPECT_TRUE(sees("cannot be enhanced any further"));

  auto sword = spare(moonlitSword);
  smithyWith(moonlitSword, EquipPanelTabType::Upgrade);
  auto upgrade = part<EquipUpgradePanel>();
  EXPECT_FALSE(part<EquipUpgradeView>()->LblSpecial->active()) << "there is nothing special about it";
  picture("last levels, upgrade");
  give(clearCrystal, 5);
  tap(upgrade->BtnUpgrade);
  // The piece was fetched before the upgrade and the same object is watched here: its configId has
  // to turn from 1041 to 1051 in place.
  EXPECT_TRUE(until([&] { return sword->configId == starforgedSword; }));
  picture("last levels, upgraded", 2.5);
}

TEST_P(LastLevelsTest, LongNamesStandSideBySide) {
  using Scene::SceneQuest;
  playAtTheTop();
  NotifyHelper::ChangeScene<SceneQuest>(SceneQuest::JumpPoint(Scene::MapJump::Deploy, 0, 1, 1));
  auto panel = waitFor<DeployPanel>();
  ASSERT_TRUE(panel);
  wait(2);
  picture("last levels, team");
  // Holds the right edge of the label before. If the first ends at 200, the second may begin at
  // 200 but not at 199; the starting 0 keeps the first from leaving the screen on the left.
  float end = 0;
  for (int place : {0, 1, 2}) {
    const Rect& label = Rect::of(panel->util->Slots[place]->headItem->node());
    EXPECT_GE(onScreen(label, label.min()), end) << place;
    end = onScreen(label, label.max());
  }
  const Rect& screen = Rect::of(panel->node());
  EXPECT_LE(end, onScreen(screen, screen.max()));
}

TEST_P(LastLevelsTest, AMemberIsOfferedNoOtherClan) {
  playAtTheTop();
  NotifyHelper::Send(Ids::SHOW_CLANINFO);
  auto list = waitFor<ClanInfoPanel>();
  // Without rows the loop below would check nothing and pass.
  ASSERT_TRUE(until([&] { return list->ItemScroller->DataCount() > 0; }));
  picture("last levels, clans");
  for (const auto& row : shown<ClanInfoItem>()) EXPECT_FALSE(row->Btn->running());
  EXPECT_FALSE(list->BtnOpenCreateClanPanel->running());
}

}  // namespace
}  // namespace Kiv::UI
