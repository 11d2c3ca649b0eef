/*
 * Plays small effects from templates held in the test and checks when they appear, end and report
 * it. Requests stay open until content.load() is called and the clock is moved by hand, so a test
 * decides what happens first. Handlers add letters to `heard`, which then tells what was called
 * and in which order. The tests begin with a single EffectLoader, go on to CommonEffectMgr, whose
 * handles and tasks follow an effect to its end, and finish with particles and timed scenes.
 */
#include "assets/CommonEffectMgr.h"
#include "assets/DisplaySequence.h"
#include "assets/for_scripts/ParticleEffects.h"
#include "engine/core/class_tables.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/SoundNotifyArg.h"
#include "tests/support/framework/FrameworkTest.h"
#include "tests/support/framework/TestContent.h"

namespace Kiv {
namespace {

using Status = EffectLoader::LoadingStatus;

struct EffectsTest : FrameworkTest {
  TestContent content{clock};
  Ref<Node> place = Node::create("Place");
  Ref<Object> owner = make<Object>();
  std::string heard;

  EffectsTest() {
    content.add("Effect/spark", "template",
                R"({"name": "spark", "components": [{"is": "Kiv.Game.Effect", "Time": 0.5}]})");
    content.add("Effect/glow", "template",
                R"({"name": "glow", "components": [{"is": "Kiv.Game.Effect", "IsLoop": true}]})");
    content.add("Effect/plain", "template", R"({"name": "plain"})");
  }
  Action<> hear(const char* what) {
    return {owner, [this, what] { heard += what; }};
  }
  Ref<EffectLoader> loader() {
    auto made = place->add<EffectLoader>();
    made->onLoad.add(hear("l"));
    made->onPlayComplete.add(hear("c"));
    return made;
  }
};

TEST_F(EffectsTest, ALoaderPlaysForTheTimeOfItsEffect) {
  // Spark states a Time of 0.5; plain has no effect component and must still be over after 1
  // second.
  for (auto [address, seconds] : {std::pair("Effect/spark", 0.5), std::pair("Effect/plain", 1.0)}) {
    auto one = loader();
    one->PlayingTime = 0.2f;
    one->PlayingAction = hear("a");
    one->Load(address);
    EXPECT_EQ(one->status(), Status::Loading);
    content.load();
    // Reads the record and empties it in one step, so the next check sees just what came later.
    EXPECT_EQ(std::exchange(heard, {}), "la") << address;
    EXPECT_EQ(one->status(), Status::Playing);
    clock.advance(seconds);
    EXPECT_EQ(std::exchange(heard, {}), "c") << address;
    EXPECT_EQ(one->status(), Status::Finished);
    destroyNow(one);
    // Destroying the loader must give back the address it held.
    EXPECT_EQ(ResourceManager::HeldAddresses(), 0);
  }
}

TEST_F(EffectsTest, TheNewestAddressWins) {
  auto one = loader();
  one->PlayingAction = hear("a");
  one->Load("Effect/spark");
  one->Load("Effect/glow");
  content.load();
  std::ranges::sort(heard);  // the action does not wait for the effect
  EXPECT_EQ(std::exchange(heard, {}), "al") << "each once, for the second";
  EXPECT_EQ(one->effectObject()->name, "glow(Clone)");
  EXPECT_EQ(place->childCount(), 1);
  clock.advance(3);
  EXPECT_EQ(heard, "") << "a looping effect never ends";

  one->Load("Effect/plain");
  content.load();
  one->Unload();  // its end is due in a second
  heard.clear();
  clock.advance(2);
  EXPECT_EQ(heard, "");
  EXPECT_EQ(one->status(), Status::None);
  // After Unload there is nothing left to play, so Play throws.
  EXPECT_THROW(one->Play(), Failure);
}

TEST_F(EffectsTest, AnEffectWaitsToBePlayed) {
  auto one = loader();
  one->playOnLoad = false;
  // The node must have arrived at this point once spark's 0.5 is over; it is looked at after 0.6.
  one->path = {{0, 2, 0}};
  one->Load("Effect/spark");
  content.load();
  EXPECT_FALSE(one->effectObject()->active());
  EXPECT_EQ(one->status(), Status::Loaded);
  one->Play();
  EXPECT_TRUE(one->effectObject()->active());
  clock.advance(0.6);
  EXPECT_EQ(place->localPosition(), Vec3(0, 2, 0));
}

TEST_F(EffectsTest, EffectsComeAndGoByThemselves) {
  auto& effects = *CommonEffectMgr::Instance();
  auto handle = effects.Play("Effect/spark", place, {1, 0, 0});
  content.load();
  EXPECT_TRUE(handle.playing());
  EXPECT_EQ(handle.node()->localPosition(), Vec3(1, 0, 0));
  clock.advance(0.6);
  EXPECT_EQ(place->childCount(), 0);
  EXPECT_FALSE(handle.playing());

  // Played without a position, the effect is not cleared away: the handle says Finished, but the
  // node stays under its parent.
  auto stays = effects.Play("Effect/spark", place);
  content.load();
  clock.advance(1);
  EXPECT_EQ(stays.status(), Status::Finished);
  EXPECT_EQ(place->childCount(), 1);

  place->setActive(false);
  // An inactive parent is refused: the handle tests false and one complaint names the parent.
  EXPECT_FALSE(effects.Play("Effect/spark", place));
  EXPECT_EQ(complaints("effect parent inactive,name:Place"), 1);
}

TEST_F(EffectsTest, AnActionOutlastsItsEffect) {
  for (const char* address : {"Effect/spark", "Effect/nothing"}) {
    // The action is due at 2, long after spark's 0.5. At 1 nothing has been heard, and at 2.2 the
    // action has run and the node is gone. An address without content keeps the same times.
    CommonEffectMgr::Instance()->Play(address, place, Vec3(0), 2, hear("a"));
    content.load();
    clock.advance(1);
    EXPECT_EQ(heard, "");
    EXPECT_FALSE(place->child(0)->active()) << "nothing is to be seen meanwhile";
    clock.advance(1.2);
    EXPECT_EQ(std::exchange(heard, {}), "a") << address;
    EXPECT_EQ(place->childCount(), 0);
  }
}

TEST_F(EffectsTest, ATaskEndsWithItsEffect) {
  auto& effects = *CommonEffectMgr::Instance();
  auto done = [this] { return CommonEffectMgr::Done{owner, [this] { heard += "f"; }}; };
  // An effect that does not exist must end its task and call back too, or whoever waits for it
  // would hang.
  for (std::string id : {"spark", "nothing"}) {
    auto task = start(effects.LoadAndPlay(id, CommonEffectType::UI, place, done()), Keep{owner});
    content.load();
    clock.advance(1);
    EXPECT_TRUE(task.done()) << id;
    EXPECT_EQ(std::exchange(heard, {}), "f") << id;
    EXPECT_EQ(place->childCount(), 0) << id;
  }
  auto endless = start(effects.LoadAndPlay("glow", CommonEffectType::UI, place, done()), Keep{owner});
  content.load();
  clock.advance(5);
  EXPECT_FALSE(endless.done());
  endless.stop();
  clock.frame();
  EXPECT_EQ(place->childCount(), 0) << "it goes with whoever showed it";
}

TEST_F(EffectsTest, ParticlesTellWhenTheirTimeIsOver) {
  auto particles = place->add<Particles>();
  particles->duration = 0.5f;
  auto effect = place->add<ParticleEffect>();
  effect->OnPlayDone = {owner, [this] { heard += "d"; }};
  clock.advance(0.4);
  EXPECT_EQ(heard, "");
  clock.advance(0.2);
  EXPECT_EQ(std::exchange(heard, {}), "d");
  // The 1 given here counts instead of the particles' 0.5: silent at 0.9, over at 1.1. The
  // action's letter comes before that of OnPlayDone.
  effect->Params(false, true, 1, hear("c"));
  effect->Play();
  clock.advance(0.9);
  EXPECT_EQ(heard, "");
  clock.advance(0.2);
  EXPECT_EQ(heard, "cd");

  auto looping = Node::create("Looping");
  looping->add<Particles>()->duration = 0.5f;
  auto basic = looping->add<EffectBasic>();
  // Six runs of 0.5 make 3.0, so it is silent at 2.9 and done by 3.2.
  basic->Loop = 3;
  // Assigns instead of adding, so the letters left from above give way to it.
  basic->OnPlayDone = {owner, [this] { heard = "three"; }};
  clock.advance(2.9);  // 3 + 2 + 1 times
  EXPECT_EQ(heard, "cd");
  clock.advance(0.3);
  EXPECT_EQ(heard, "three");

  auto short_ = Node::create("Short");
  short_->add<Particles>()->duration = 0.3f;
  short_->add<EffectAutoDestroy>();
  clock.advance(0.2);
  EXPECT_TRUE(short_);
  clock.advance(0.2);
  EXPECT_FALSE(short_);
}

TEST_F(EffectsTest, ASceneIsPlayedInTheOrderOfItsEvents) {
  using namespace Battle3;
  auto group = make<TimelineEventGroup>();
  for (auto [time, sound] :
       {std::pair(0.f, "a"), std::pair(0.f, "b"), std::pair(0.5f, "c"),
        std::pair(0.2f, "d")}) {  // held back by the one before
    auto event = make<TimelineEventPlaySFX>();
    event->evtTime = time;
    event->sfxName = sound;
    group->Add(event);
  }
  // Playing a sound sends a message, so listening for it records the sounds in their order.
  messages().Receive(
      GameNotifyIds::SCENE_PLAYSFX,
      {owner, [this](NotifyArg& arg) { heard += arg.to<SoundNotifyArg>()->Id; }});
  auto actor = place->add<DisplaySequence>();
  actor->Play(group);
  clock.frames(3);
  EXPECT_EQ(heard, "ab");
  clock.advance(0.3);
  // The 0.2 of `d` has passed by now, yet it stands behind `c`, which is not due before 0.5.
  EXPECT_EQ(heard, "ab");
  EXPECT_TRUE(actor->isPlaying());
  clock.advance(0.3);
  EXPECT_EQ(heard, "abcd");
  EXPECT_FALSE(actor->isPlaying());
}

}  // namespace
}  // namespace Kiv
