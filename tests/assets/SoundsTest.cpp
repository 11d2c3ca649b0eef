/*
 * Checks the way of a sound from a message to a playing source. A test sends SCENE_PLAYSFX with a
 * name or a SoundNotifyArg, the controller has the clip loaded, and the manager's player for the
 * group puts it on a SoundSource, which the test then looks up. The fixture stores short silent
 * files as content and sets up mixer, players and stored volume before it registers the
 * controller. Loading takes workers and frames, so nothing can be checked right after sending.
 */
#include "assets/SoundController.h"
#include "assets/SoundManager.h"
#include "core/AccountPrefs.h"
#include "engine/loop/workers.h"
#include "framework/assets/ResourceManager.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/SoundNotifyArg.h"
#include "tests/support/framework/FrameworkTest.h"
#include "tests/support/framework/TestContent.h"

namespace Kiv {
namespace {

/// A second of silence as a WAV file.
std::string silence(float seconds) {
  // Writes the lowest byte first, as WAV files want it: 8000 in four bytes becomes 40 1F 00 00.
  auto number = [](uint32_t value, int bytes) {
    std::string text;
    for (int i = 0; i < bytes; ++i) text += char(value >> (8 * i));
    return text;
  };
  // Two bytes for each sample of one channel. The samples are cut to a whole number before
  // doubling, so the size is always even: half a second gives 4000 samples and 8000 bytes.
  uint32_t rate = 8000, size = uint32_t(seconds * float(rate)) * 2;
  // The first length counts what follows it: 36 bytes of header and the samples, 8036 for half a
  // second.
  return "RIFF" + number(36 + size, 4) + "WAVEfmt " + number(16, 4) + number(1, 2) + number(1, 2) +
         number(rate, 4) + number(rate * 2, 4) + number(2, 2) + number(16, 2) + "data" + number(size, 4) +
         std::string(size, '\0');
}

struct SoundsTest : FrameworkTest {
  TestContent content{clock};
  Ref<SoundManager> manager = SoundManager::Instance();

  SoundsTest() {
    for (const char* name : {"Audio/click", "Audio/BGM07", "Audio/BGM08", "Audiology"})
      content.add(name, "sound", silence(0.5f));
    manager->mixer = make<Mixer>();
    manager->mixer->numbers = {{"MusicVolume", -20}, {"SoundEffectVolume", 0}, {"BattleVolume", 0}};
    addPlayer<BgmPlayer>("Music");
    addPlayer<SfxPlayer>("SoundEffect");
    addPlayer<BattleSfxPlayer>("Battle");
    // Stored before the controller is registered, so that it is there to be applied. The mixer
    // starts at -20, so a later reading of -10 can only come from here.
    AccountPrefs::musicVolume(-10);
    mvc().Register<SoundController>();
    clock.frames(2);
  }
  template <class T>
  void addPlayer(const char* group) {
    manager->node().add<T>()->groupName = group;
  }
  void ask(Ref<NotifyArg> arg) {
    messages().Send(GameNotifyIds::SCENE_PLAYSFX, arg);
    // A load goes back and forth between workers and the main loop, so one round of waiting and
    // one frame would not be enough.
    for (int i = 0; i < 3; ++i) {
      waitForWorkers();
      clock.frame();
    }
  }
  // Sources without a clip are passed over, so a sound that has ended counts as none even if its
  // source is kept.
  Ref<SoundSource> source(const std::string& group) {
    Ref<SoundSource> last;
    for (const auto& one : manager->node().componentsBelow<SoundSource>())
      if (one->group == group && one->clip) last = one;
    return last;
  }
  // Unlike source(), this counts idle sources too.
  int sources(const std::string& group) {
    return manager->node().componentsBelow<SoundSource>().count([&](const auto& one) {
      return one->group == group;
    });
  }
};

TEST_F(SoundsTest, MessagesFindTheirGroupAndClip) {
  ask(make<SoundNotifyArg>("Sfx_ButtonClick"));
  ASSERT_TRUE(source("SoundEffect"));
  EXPECT_FALSE(source("SoundEffect")->loop);
  ask(make<SoundNotifyArg>("BGM08", SoundType::Battle, true));
  ASSERT_TRUE(source("Battle"));
  EXPECT_TRUE(source("Battle")->loop);
  // Longer than the half second of a clip, so what does not loop is over.
  clock.advance(1);
  EXPECT_FALSE(source("SoundEffect")) << "it has ended";
  EXPECT_TRUE(source("Battle"));
  ask(make<NotifyArg>(Value("Audiology")));
  EXPECT_TRUE(source("SoundEffect"));
  EXPECT_EQ(complaints(""), 0);
}

TEST_F(SoundsTest, MusicFadesInAndLeavesTheVolumeAlone) {
  EXPECT_EQ(manager->GetFloat("MusicVolume"), -10) << "as stored";
  ask(make<SoundNotifyArg>("Audio/BGM07", SoundType::BGM, true));
  auto music = source("Music");
  ASSERT_TRUE(music);
  EXPECT_LT(music->volume, 1);
  ask(make<SoundNotifyArg>("Audio/BGM08", SoundType::BGM, true));  // in the middle of the fade
  clock.advance(0.5);
  // The fade works on the source and is over within half a second; the mixer's value belongs to
  // the player's settings and must stay at -10.
  EXPECT_EQ(music->volume, 1);
  EXPECT_EQ(manager->GetFloat("MusicVolume"), -10);
  EXPECT_EQ(ResourceManager::HoldsOf("Audio/BGM07"), 0);

  // The piece that is already playing is not begun again: a new start would show as a volume below
  // 1, as it did above.
  ask(make<SoundNotifyArg>("Audio/BGM08", SoundType::BGM, true));
  EXPECT_EQ(music->volume, 1);
  manager->StopAll();
  ask(make<SoundNotifyArg>("Audio/BGM08", SoundType::BGM, true));
  EXPECT_TRUE(music->playing()) << "after a stop the same piece begins anew";
}

TEST_F(SoundsTest, MusicThatComesLateIsNotPlayed) {
  // BGM08 is loaded beforehand, so it is ready before BGM07, which was asked for first. When BGM07
  // arrives it must not push out the later wish.
  auto atHand = ResourceManager::LoadAsset<SoundClip>("Audio/BGM08");
  content.load();
  for (const char* name : {"Audio/BGM07", "Audio/BGM08"})
    messages().Send(GameNotifyIds::SCENE_PLAYSFX, make<SoundNotifyArg>(name, SoundType::BGM, true), true);
  content.load();
  EXPECT_EQ(source("Music")->clip, atHand.result());
}

TEST_F(SoundsTest, SourcesAreUsedAgain) {
  // No frame passes between the messages, so the eight sounds overlap and each needs a source of
  // its own. Once they have ended five sources are kept, and the next sound takes one of these.
  for (int i = 0; i < 8; ++i) messages().Send(GameNotifyIds::SCENE_PLAYSFX, make<NotifyArg>(Value("click")));
  content.load();
  EXPECT_EQ(sources("SoundEffect"), 8);
  clock.advance(1);
  EXPECT_EQ(sources("SoundEffect"), 5);
  ask(make<NotifyArg>(Value("click")));
  EXPECT_EQ(sources("SoundEffect"), 5);
  EXPECT_EQ(ResourceManager::HoldsOf("Audio/click"), 0) << "the controller keeps it at hand";

  manager->Play("Choir", nullptr);
  EXPECT_EQ(complaints("[Sound Manager] 找不到Sound Group : Choir"), 1);
  EXPECT_THROW(manager->AddPlayer(manager->FindSoundPlayer("Music")), Failure);
}

TEST_F(SoundsTest, DecibelsAndSliders) {
  EXPECT_EQ(SoundUtils::DB(0), -80);
  EXPECT_EQ(SoundUtils::DB(1.5f), 0);
  // The range from -80 to 0 is mapped to 0 to 1: (-20 + 80) / 80 = 0.75. Values beyond either end
  // are held there.
  EXPECT_EQ(SoundUtils::Normalize(-20), 0.75f);
  EXPECT_EQ(SoundUtils::Normalize(10), 1);
}

}  // namespace
}  // namespace Kiv
