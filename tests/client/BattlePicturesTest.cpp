// A page for people to look at, in build/pictures: a battle from its first moment to its last.
#include "battle/BattleScene.h"
#include "battle/hud/BattleUIController.h"
#include "battle/playback/BattleMsgID.h"
#include "features/stages/BattleModel.h"
#include "framework/messages/GameNotifyIds.h"
#include "startup/login/AnnouncementController.h"
#include "startup/login/LoginController.h"
#include "tests/support/client/AdventureTest.h"

namespace Kiv {
namespace {

// Shots gather in `shots` until save() turns them into one page and empties the list. At least one
// must have been taken before, as the size of the page comes from the first; the others must be as
// large.
struct BattlePicturesTest : DrawnClientTest {
  std::vector<Bitmap> shots;
  void take(int count, int frames) {
    for (int i = 0; i < count; ++i) {
      app->frame(frames);
      shots.push_back(screenshot());
    }
  }
  /// All that were taken since the last page, at half their size.
  void save(const std::string& name) {
    constexpr int columns = 3;
    int width = shots[0].width / 2, height = shots[0].height / 2;
    // Rounds up, so that a last row that is not full still gets its place: 24 shots make 8 rows,
    // and 25 would make 9.
    int rows = (int(shots.size()) + columns - 1) / columns;
    Bitmap page(width * columns, height * rows);
    for (size_t i = 0; i < shots.size(); ++i)
      for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x)
          for (int part = 0; part < 4; ++part) {
            int sum = 0;
            // Each pixel of the page is the mean of a square of four, channel by channel. Corners
            // 0 to 3 are (0,0), (1,0), (0,1) and (1,1).
            for (int corner = 0; corner < 4; ++corner)
              sum += shots[i].at(x * 2 + corner % 2, y * 2 + corner / 2)[part];
            // The first shots get the highest y: of nine, numbers 0 to 2 begin at 2 * height and
            // numbers 6 to 8 at 0.
            page.at(int(i) % columns * width + x, (rows - 1 - int(i) / columns) * height + y)[part] =
                uint8_t(sum / 4);
          }
    savePicture(name, page);
    shots.clear();
  }
};

TEST_F(BattlePicturesTest, AStage) {
  launch();
  ASSERT_TRUE(playToHome());
  app->frame(30);                                 // all of it is there
  for (auto& [name, account] : world.accounts())  // all stages are open
    account.list("stageList") = {{{"configId", 10101}, {"star", 3}}, {{"configId", 10102}, {"star", 3}}};
  NotifyCenter::Instance()->Send(
      GameNotifyIds::REQUEST_BATTLE_START, make<NotifyArg>(Value::of(BattleType::PVE, 10103)));
  ASSERT_TRUE(reaches<BattleScene>());
  take(9, 15);
  save("a battle begins");
  auto hud = mvc()->Find<Battle3::BattleUIController>();
  // Automatic play is switched on only once the battle waits for input.
  ASSERT_TRUE(until([&] { return !hud->IsInputComplete; }));
  hud->battlePanel->IsAuto(true);
  hud->AutoHandler();
  for (const char* page : {"1", "2"}) {
    take(12, 7);
    save(std::string("a battle ") + page);
  }
  auto model = mvc()->Find<Battle3::BattleModel>();
  ASSERT_TRUE(until([&] { return model->enemyWaveIndex == 2; }, 90));
  take(24, 7);
  save("a battle with a boss");
  // The outcome of this wait is not asserted, so the last page is saved even if the battle has not
  // ended in time.
  until([&] { return model->battleResult != BattleResultType::NONE; }, 120);
  take(3, 10);
  save("a battle ends");
}

struct BattlefieldsTest : AdventureTest {};
ON_BOTH_SCREENS(BattlefieldsTest);

TEST_P(BattlefieldsTest, EachIslandIsFoughtForOnItsOwnGround) {
  playAsVeteranWho([](demo::Account& account) {
    // Adds stages such as 10201 to 10604, each with three stars, so that the first stage of every
    // island up to the seventh, 10701, can be asked for.
    for (int island = 2; island < 7; ++island)
      for (int stage = 1; stage <= 4; ++stage)
        account.list("stageList").push_back({{"configId", 10000 + island * 100 + stage}, {"star", 3}});
  });
  auto won = make<BattlePveRequestData>();
  won->type = int(BattleType::PVE);
  won->result = int(BattleResultType::WIN);
  for (int island = 1; island <= 7; ++island) {
    NotifyHelper::Send(GameNotifyIds::REQUEST_BATTLE_START, Value::of(BattleType::PVE, 10001 + 100 * island));
    // From the second pass on, the victory of the island before has to close first. The win is
    // reported without playing the battle, which keeps seven islands short.
    ASSERT_TRUE(closes<VictoryView>() && reaches<BattleScene>());
    picture(format("battle on island {0}", island), 5);
    NotifyHelper::Send(GameNotifyIds::C2S_PVE_BATTLE_RESULT, won);
    ASSERT_TRUE(waitFor<VictoryView>());
  }
}

}  // namespace
}  // namespace Kiv
