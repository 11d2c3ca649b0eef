// Pictures of the people of the demo world, in build/pictures for people to look at.
#include "assets/DisplaySequence.h"
#include "assets/HeroConstructer.h"
#include "assets/ModelShowcase.h"
#include "assets/NpcConstructer.h"
#include "engine/render.h"
#include "tests/assets/DemoTest.h"
#include "tests/support/engine/screen.h"

namespace Kiv {
namespace {

using enum HeroJobCategory;
constexpr auto MALE = CharacterGender::MALE, FEMALE = CharacterGender::FEMALE;

struct OnScreen {
  engine::test::Screen screen;  // before any content: textures belong to the renderer that made them
};

// OnScreen must stay the first base: bases are built in the order listed and destroyed in reverse,
// so the screen is there before DemoTest's constructor runs and outlives whatever DemoTest holds.
// As a member of this struct it would come too late.
struct PicturesTest : OnScreen, DemoTest {
  Ref<Camera> camera = Node::create("Camera")->add<Camera>();

  // The numbers here fix where the figures land in the image. The camera stands about 9.52 from
  // the point it looks at; with a vertical angle of 24 degrees that shows some 4.05 units over 720
  // lines, or about 178 pixels a unit. The tests below rely on it when they look for figures at
  // fixed columns.
  PicturesTest() {
    camera->target = make<RenderTexture>(1280, 720);
    camera->background = {0.72f, 0.84f, 0.9f, 1};
    camera->fieldOfView = 24;
    look(Vec3(0, 1.4f, 9.5f), Vec3(0, 0.75f, 0));
    auto sun = Node::create("Sun")->add<Light>();
    sun->node().setEuler({40, 200, 0});
    sun->color = {1, 0.95f, 0.86f, 1};
  }
  // The position is set first because the direction to look in depends on where the camera stands.
  void look(Vec3 from, Vec3 at) {
    camera->node().setPosition(from);
    camera->node().lookAt(at);
  }
  // Runs one more frame, so that what the test changed last is drawn, then reads the target back
  // and stores it as a PNG. A picture of the same name is overwritten. The bitmap is returned for
  // tests that also check pixels.
  Bitmap picture(const std::string& name) {
    clock.frame();
    Bitmap seen = camera->target->read();
    std::filesystem::create_directories("build/pictures");
    std::ofstream("build/pictures/" + name + ".png", std::ios::binary) << writePng(seen);
    return seen;
  }
  // Construction is finished before the animation is asked for, since it is the built model that
  // plays it. The maker is returned so that a test can go on changing the same figure.
  template <class Maker>
  Maker place(Maker maker, float x, const char* animation, float turn = 0) {
    maker->node().setPosition({x, 0, 0});
    maker->node().setEuler({0, turn, 0});
    finish(maker->ConstructAsync());
    maker->PlayAnimation(animation);
    return maker;
  }
  /// How many pixels of a column show something before the background.
  static int standing(const Bitmap& bitmap, int x) {
    // The sky's colour is read near a corner, at (2, 717) in a picture of 720 lines, so no figure
    // may reach that spot. The result counts differing pixels, with gaps left out; it is not the
    // distance from head to foot.
    int count = 0;
    auto sky = engine::test::colorAt(bitmap, 2, bitmap.height - 3);
    for (int y = 0; y < bitmap.height; ++y) count += !engine::test::colorAt(bitmap, x, y).near(sky, 6);
    return count;
  }
};

TEST_F(PicturesTest, HeroesOfAllCategories) {
  const std::pair<HeroJobCategory, CharacterGender> team[] = {
      {JOB_SAMURAI, MALE}, {JOB_ASSASIN, FEMALE}, {JOB_WITCH, FEMALE},
      {JOB_KNIGHT, MALE},  {JOB_RANGER, FEMALE},  {JOB_PRIEST, MALE}};
  // Six places 1.1 apart run from -2.75 to 2.75, which centres the row in the picture.
  float x = -2.75f;
  List<Ref<HeroConstructer>> makers;
  for (auto [job, gender] : team) {
    makers.add(place(HeroConstructer::NewHeroConstructer(hero(job, gender)), x, "idle"));
    x += 1.1f;
  }
  clock.frames(5);
  Bitmap seen = picture("heroes");
  // 1.1 units are about 195 pixels, so the columns go from 640 - 487 = 153 to 640 + 487 = 1127,
  // one through the middle of each place.
  for (int i = 0; i < 6; ++i) EXPECT_GT(standing(seen, 640 + int((float(i) - 2.5f) * 195)), 150) << i;

  for (const auto& maker : makers) maker->PlayAnimation("attack");
  clock.frames(11);
  picture("heroes_attack");
  for (const auto& maker : makers) maker->PlayAnimation("cheer");
  clock.frames(13);
  picture("heroes_cheer");
  for (const auto& maker : makers) {
    auto actor = maker->node().add<DisplaySequence>();
    start(actor->PlaySequence(Battle3::TimelineEventGroupType::CreateShowup), EndWith{actor});
  }
  // Waits for the sequence started last, so that the 0.6 seconds are counted from a moment when it
  // is playing.
  until([&] { return makers.last()->node().component<DisplaySequence>()->isPlaying(); });
  clock.advance(0.6);
  picture("heroes_show");
  for (const auto& maker : makers) {
    // The sequences go before the models are built again, so that none is left on a node that is
    // being changed. Emptying the equipment changes just the data; the second ConstructAsync
    // brings it to the model.
    destroyNow(maker->node().component<DisplaySequence>());
    maker->hero->equipments = {};
    maker->node().setEuler({0, 35, 0});
    finish(maker->ConstructAsync());
    maker->PlayAnimation("walk");
  }
  clock.frames(8);
  picture("heroes_bare");
}

TEST_F(PicturesTest, CompanionsAndMonsters) {
  float x = -2.75f;
  for (const auto& row : GameConfigMgr::Instance()->config()->NPCInfo) {
    auto npc = make<DAONPC>();
    npc->npcId = row->NPCId;
    npc->equipments.add(piece(row->defaultWeapon));
    place(NpcConstructer::NewNpcConstructer(npc), x, "idle");
    x += 1.1f;
  }
  // x runs on from the loop above. With four rows in NPCInfo the monsters stand at 1.65 and 2.75,
  // which fills the six places checked below; another number of rows would shift them.
  for (int monster : {5003, 5010}) {
    auto row = GameConfigMgr::Instance()->FindMonsterShapeById(monster);
    place(MonsterConstructer::NewMonsterConstructer(row), x, "attack", -25);
    x += 1.1f;
  }
  clock.frames(9);
  Bitmap seen = picture("companions_and_monsters");
  for (int i = 0; i < 6; ++i) EXPECT_GT(standing(seen, 640 + int((float(i) - 2.5f) * 195)), 120) << i;
}

TEST_F(PicturesTest, AHeroInAPanel) {
  auto canvas = Node::create("Canvas")->add<Canvas>();
  auto picture = Node::create("Avatar", &canvas->node())->add<RawImage>();
  // Without a size there is nothing to draw into, so the hero can be shown and still no picture
  // exists. It comes in the frames after the panel gets its size.
  Rect::of(picture->node()).setSize({0, 0});
  auto showcase = UI::ModelShowcase::On(picture);
  finish(showcase->ShowHero(hero(JOB_WITCH, FEMALE)));
  EXPECT_FALSE(picture->picture());
  Rect::of(picture->node()).setSize({520.7f, 640.2f});  // once the panel is arranged
  clock.frames(4);
  // The fractions are cut off, 520.7 to 520. The pixels read below, near a corner and near the
  // middle, count on this size.
  ASSERT_EQ(picture->picture()->width(), 520);
  Bitmap seen = picture->picture()->read();
  std::ofstream("build/pictures/showcase.png", std::ios::binary) << writePng(seen);
  EXPECT_EQ(seen.at(5, 635)[3], 0) << "the panel shows through around the model";
  EXPECT_GT(seen.at(260, 330)[3], 250);

  // Edges are smooth: between the model and nothing lie half covered pixels.
  int between = 0;
  // Index 3 is the alpha value: 41 to 214 count as half covered, while nearly empty and nearly
  // full pixels are left out.
  for (int y = 0; y < seen.height; ++y)
    for (int x = 0; x < seen.width; ++x) between += seen.at(x, y)[3] > 40 && seen.at(x, y)[3] < 215;
  EXPECT_GT(between, 500);

  PointerEvent drag{.kind = Pointer::Drag, .delta = {30, 0}};
  deliver(drag, &picture->node());
  // 330 is -30 brought into the range from 0 to 360: a drag by 30 turns the model by 30 degrees.
  EXPECT_NEAR(showcase->character()->node().euler().y, 330, 0.01f);
}

}  // namespace
}  // namespace Kiv
