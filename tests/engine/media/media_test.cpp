/*
 * Checks sound and video from the reading of files up to the components that play them. The files
 * are built in memory or written to a temporary folder, and downloads are answered by a function
 * in the test, so no real media and no network are needed. Time is moved by hand in most tests,
 * and the position of a sound is compared with it. Log echo, sound output, folders, request
 * answers and the blank switch of the video player belong to the whole program, so each test that
 * changes one puts it back.
 */
#include "engine/media.h"
#include <gtest/gtest.h>
#include <algorithm>
#include <filesystem>
#include <fstream>
#include "engine/app/test_app.h"
#include "engine/core/class_tables.h"
#include "engine/core/log.h"
#include "engine/data.h"
#include "engine/media/decoder.h"
#include "engine/net/http.h"
#include "engine/scene.h"
#include "tests/support/engine/run_until.h"

using namespace engine;

namespace {

// Copies the lowest bytes first, as RIFF files want them. This relies on a little-endian machine,
// and bytes may be at most 4.
std::string number(uint32_t value, size_t bytes = 4) {
  return std::string(reinterpret_cast<const char*>(&value), bytes);
}

/// A tone as a WAV file.
std::string tone(double seconds, int rate = 22050) {
  std::string data;
  for (int i = 0; i < int(seconds * rate); ++i) {
    auto value = int16_t(8000 * std::sin(i * 0.1));
    data.append(reinterpret_cast<const char*>(&value), 2);
  }
  // The first size counts everything after itself: 4 for "WAVE", 24 for the format chunk, 8 for
  // the head of the data chunk, which makes 36, and the data. One channel of two bytes gives twice
  // the rate in bytes a second. Half a second at 22050 has 11025 values and so 22050 bytes.
  return "RIFF" + number(uint32_t(data.size()) + 36, 4) + "WAVEfmt " + number(16, 4) + number(1, 2) +
         number(1, 2) + number(uint32_t(rate), 4) + number(uint32_t(rate) * 2, 4) + number(2, 2) +
         number(16, 2) + "data" + number(uint32_t(data.size()), 4) + data;
}

/// A film whose pictures have these widths, as an AVI file. The first one is white.
std::string film(std::initializer_list<int> widths, uint8_t light = 255) {
  // Chunks begin at even offsets, so data of odd length gets a zero byte after it. The stored size
  // leaves that byte out.
  auto chunk = [](const std::string& name, std::string data) {
    return name + number(uint32_t(data.size())) + data + std::string(data.size() % 2, '\0');
  };
  auto numbers = [](std::initializer_list<size_t> values) {
    std::string all;
    for (size_t value : values) all += number(uint32_t(value));
    return all;
  };
  std::string pictures;
  for (int width : widths) {
    Bitmap picture(width, 16);
    // The text is still empty only at the first picture, which is therefore white whatever light
    // says.
    std::ranges::fill(picture.pixels, pictures.empty() ? uint8_t(255) : light);
    pictures += chunk("00dc", writePng(picture));
  }
  size_t count = widths.size();
  // 40000 microseconds a picture match the 25 a second in the stream's header. The size is given
  // as 64 by 16 whatever the widths are, so a picture of another width contradicts the header,
  // which is what one test needs.
  std::string main = numbers({40000, 0, 0, 0, count, 0, 1, 0, 64, 16, 0, 0, 0, 0});
  std::string head = "vidsMPNG" + numbers({0, 0, 0, 1, 25, 0, count, 0, 0, 0, 0, 0});
  // The third number packs two fields of 16 bits: one plane in the lower half and 24 bits a pixel
  // in the upper half.
  std::string format = numbers({40, 64, 16, 1 | 24 << 16}) + "MPNG" + numbers({0, 0, 0, 0, 0});
  std::string stream = chunk("LIST", "strl" + chunk("strh", head) + chunk("strf", format));
  std::string header = chunk("LIST", "hdrl" + chunk("avih", main) + stream);
  return chunk("RIFF", "AVI " + header + chunk("LIST", "movi" + pictures));
}

// Stands in for the speakers and keeps the state of each voice. A stopped voice is erased from
// loudness, so an empty map means that nothing sounds.
struct Heard : SoundOutput {
  std::map<int, float> loudness;
  std::map<int, bool> paused;
  int last = 0;
  // Stores the loudness under the next number and returns that number, so the first voice is 1.
  int play(const Sound&, float, bool, float loud, float) override { return loudness[++last] = loud, last; }
  void setLoudness(int voice, float loud) override { loudness[voice] = loud; }
  void setPaused(int voice, bool on) override { paused[voice] = on; }
  void stop(int voice) override { loudness.erase(voice); }
};

/// From where the reader stands to its end, in pieces.
double secondsLeft(SoundReader& reader) {
  // Room for 1000 steps of two values each, one for each channel.
  int16_t piece[2 * 1000];
  size_t steps = 0;
  // Starts at 1 only to enter the loop. A read that returns 0 marks the end and adds nothing.
  for (size_t got = 1; got > 0; steps += got) got = reader.read(piece, 1000);
  return double(steps) / soundRate;
}

}  // namespace

TEST(SoundTest, LongSoundsAreHeardLikeShortOnes) {
  for (double seconds : {0.5, 20.0}) {
    Sound sound = readSound(tone(seconds));
    // A sound of more than ten seconds keeps its file and is decoded while it is read; a short one
    // does not. Both must behave alike below.
    EXPECT_EQ(bool(sound.file), seconds > 10);
    EXPECT_NEAR(sound.seconds, seconds, 0.01);
    auto reader = sound.reader();
    // Goes to the start, to the middle and back to the start, so seeking backwards is covered too.
    for (double from : {0.0, seconds / 2, 0.0}) {
      reader->seek(from);
      EXPECT_NEAR(secondsLeft(*reader), seconds - from, 0.1);
    }
    // At double speed the same sound is read in half the time.
    EXPECT_NEAR(secondsLeft(*sound.reader(2)), seconds / 2, 0.01);
  }
}

TEST(SoundTest, ReadsFilesAndRefusesOthers) {
  // Nothing at all, a bare tag, bytes of no known kind, and a WAV header cut off at 40 of its 44
  // bytes.
  for (const std::string& bad :
       {std::string(), std::string("RIFF"), std::string(5000, 'x'), tone(0.5).substr(0, 40)})
    EXPECT_THROW(readSound(bad), Failure);
}

TEST(SoundTest, ChannelsMayChangeOnTheWay) {
  auto silence = [](const char* header) {  // forty frames of an MP3 file, a second of sound
    std::string frames;
    for (int i = 0; i < 40; ++i) frames += std::string(header, 4) + std::string(100, '\0');
    return frames;
  };
  // The headers of the two halves differ only in their last byte. The length has to count both: a
  // reader that stopped at the change would find about half of it.
  Sound sound = readSound(silence("\xff\xfb\x10\x04") + silence("\xff\xfb\x10\xc4"));
  EXPECT_NEAR(sound.seconds, 2.1, 0.1);
}

// The numbers are decibels: -20 gives 10 to the power of -1, which is 0.1. At -80 the result is
// exactly 0, where the formula would leave 0.0001. A group that is not known sounds at full
// loudness.
TEST(SoundTest, AMixerSetsHowItsGroupsSound) {
  Mixer mixer;
  mixer.groups = {{"Music", "MusicVolume", ""}, {"Voice", "", "Speed"}};
  mixer.numbers = {{"MusicVolume", -20}, {"Speed", 2}};
  EXPECT_FLOAT_EQ(mixer.loudness("Music"), 0.1f);
  EXPECT_TRUE(mixer.setNumber("MusicVolume", -80));
  EXPECT_EQ(mixer.loudness("Music"), 0);
  EXPECT_FALSE(mixer.setNumber("Unknown", 1));
  EXPECT_EQ(mixer.number("Unknown"), 0);
  EXPECT_EQ(mixer.pitch("Voice"), 2);
  EXPECT_EQ(mixer.loudness("None"), 1);
}

// No output is set, so the source has only the clock to go by. It ends at the full length of its
// clip, while a loop goes on past the 0.5 seconds.
TEST(SoundTest, SourcesKeepTimeWithoutSpeakers) {
  TestApp app;
  auto source = Node::create("Bell")->add<SoundSource>();
  source->clip = make<SoundClip>(readSound(tone(0.5)));
  source->play();
  app.time.advance(0.2);
  EXPECT_NEAR(source->position(), 0.2, 0.01);
  source->pause();
  app.time.advance(1);
  EXPECT_NEAR(source->position(), 0.2, 0.01);
  source->resume();
  app.time.advance(1);
  EXPECT_FALSE(source->playing());
  EXPECT_EQ(source->position(), source->clip->length());
  source->loop = true;
  source->play();
  app.time.advance(1.2);
  EXPECT_TRUE(source->playing());
}

TEST(SoundTest, WhatBeginsByItselfIsHeardOnceInAMoment) {
  TestApp app;
  auto clip = make<SoundClip>(readSound(tone(2)));
  // Each call makes a new source with the same clip and lets 0.1 seconds pass, so the second
  // source starts 0.1 seconds after the first and is kept silent. A loop is exempt from that.
  auto begin = [&](bool loop = false) {
    auto source = Node::create("Source")->add<SoundSource>();
    source->clip = clip;
    source->loop = loop;
    source->playOnStart = true;
    app.time.advance(0.1);
    return source->playing();
  };
  EXPECT_TRUE(begin());
  EXPECT_FALSE(begin());
  EXPECT_TRUE(begin(true)) << "music outlasts what is about to end";
  app.time.advance(0.5);
  EXPECT_TRUE(begin()) << "the next moment";
}

TEST(SoundTest, AClickIsHeardAfterASlowFrame) {
  TestApp app;
  auto source = Node::create("Bell")->add<SoundSource>();
  source->clip = make<SoundClip>(readSound(tone(0.12)));
  timer(source.get(), 0.1f, {source, [&] { source->play(); }});
  app.frame();
  // The click comes within a frame of 0.5 seconds, much longer than the sound of 0.12. That frame
  // must not count as time already played. After 0.1 more the sound still runs, and after 0.2 it
  // is over.
  app.time.frame(0.5f);
  EXPECT_TRUE(source->playing());
  app.time.advance(0.1);
  EXPECT_TRUE(source->playing());
  app.time.advance(0.1);
  EXPECT_FALSE(source->playing());
}

TEST(SoundTest, ThePauseOfTheApplicationPausesSound) {
  TestApp app;
  auto owned = std::make_unique<Heard>();
  // The reference is taken before the output is handed over and is good until the output is
  // replaced in the last line.
  Heard& heard = *owned;
  setSoundOutput(std::move(owned));
  auto source = Node::create("Bell")->add<SoundSource>();
  source->clip = make<SoundClip>(readSound(tone(0.5)));
  source->playOnStart = true;
  app.frame();
  pauseComponents();
  EXPECT_TRUE(heard.paused[1]);
  resumeComponents();
  EXPECT_FALSE(heard.paused[1]);
  // Destroying the node has to stop its voice.
  destroyNow(findNode("Bell"));
  EXPECT_TRUE(heard.loudness.empty());
  setSoundOutput(nullptr);
}

TEST(VideoTest, PicturesOfAnyWidthAreFilledToTheirEdge) {
  auto root = std::filesystem::temp_directory_path() / ("video_test_" + std::to_string(getpid()));
  // Several of these widths are no multiples of 16, where a conversion that works in blocks has a
  // rest to fill at the edge.
  for (size_t width : {360, 854, 1080, 1334}) {
    // Four rows of full brightness, then two colour planes of half the width and half the height,
    // together two bytes for each column.
    std::string white = std::string(width * 4, '\xeb') + std::string(width * 2, '\x80');
    Folder(root.string())
        .write("white.y4m", "YUV4MPEG2 W" + std::to_string(width) + " H4 F25:1 C420jpeg\nFRAME\n" + white);
    VideoPicture picture;
    EXPECT_TRUE(VideoReader((root / "white.y4m").string()).next(picture)) << width;
    // Counts every byte of the four rows with four channels each. For a width of 360 all 5760 must
    // be bright, so a single dark column fails.
    EXPECT_EQ(
        size_t(std::ranges::count_if(picture.pixels, [](uint8_t part) { return part > 230; })), width * 4 * 4)
        << width;
  }
  std::filesystem::remove_all(root);
}

// The third and fourth pictures are narrower and wider than the first, yet each arrives as 64 by
// 16 pixels of four bytes, which is 4096.
TEST(VideoTest, AllPicturesHaveOneSize) {
  auto file = std::filesystem::temp_directory_path() / ("film_" + std::to_string(getpid()));
  std::ofstream(file, std::ios::binary) << film({64, 64, 32, 96});
  VideoReader reader(file.string());
  VideoPicture picture;
  int count = 0;
  for (; reader.next(picture); ++count) EXPECT_EQ(picture.pixels.size(), 64 * 16 * 4);
  EXPECT_EQ(count, 4);
  EXPECT_EQ(reader.width(), 64);
  std::filesystem::remove(file);
}

// The first attempt fails because its source does not exist, and the second runs through with the
// blank switch on. Each reports its end once and leaves the other counter alone.
TEST(VideoTest, EndsOnceHoweverItEnds) {
  TestApp app;
  auto player = Node::create("Screen")->add<VideoPlayer>();
  int ended = 0, failed = 0;
  player->ended.add({player, [&] { ++ended; }});
  player->failed.add({player, [&] { ++failed; }});
  player->prepared.add({player.raw(), &VideoPlayer::play});
  setLogEcho(false);
  player->source = "Nowhere";
  player->prepare();
  EXPECT_TRUE(app.until([&] { return failed == 1; }));
  VideoPlayer::blank = true;
  player->prepare();
  app.time.advance(3);
  VideoPlayer::blank = false;
  setLogEcho(true);
  EXPECT_EQ(ended, 1);
  EXPECT_EQ(failed, 1);
}

TEST(VideoTest, IsHeardAgainAfterItsScreenWasHidden) {
  TestApp app;
  auto player = Node::create("Screen")->add<VideoPlayer>();
  VideoPlayer::blank = true;
  player->prepare();
  VideoPlayer::blank = false;
  auto sound = player->node().component<SoundSource>();
  // The player's own source gets a clip, so the position of the sound shows where playing goes on:
  // at 0.4 of 0.8 seconds and not from the start.
  sound->clip = make<SoundClip>(readSound(tone(0.8)));
  player->play();
  app.time.advance(0.4);
  player->node().setActive(false);
  player->node().setActive(true);
  player->play();
  EXPECT_TRUE(sound->playing());
  EXPECT_NEAR(sound->position(), 0.4, 0.05);
}

TEST(VideoTest, OnceItHasEndedItWaitsAtItsFirstPicture) {
  TestApp app;
  auto root = std::filesystem::temp_directory_path() / ("video_test_" + std::to_string(getpid()));
  setFolders(root.string(), "");
  saved().createFolder("videos");
  answerRequests([](const WebRequest& request) {
    // The file must be complete before the answer is returned. Its first picture is white and the
    // others are dark, which tells the first from the last.
    std::ofstream(request.targetFile, std::ios::binary) << film({64, 64, 64, 64, 64}, 0);
    return WebAnswer{.status = 200};
  });
  auto player = Node::create("Screen")->add<VideoPlayer>();
  auto isWhite = [&] { return player->texture()->read().pixels[0] > 200; };
  // Starts as true, so the check below also fails if the end is never reported.
  bool endsWhite = true, ended = false;
  player->prepared.add({player.raw(), &VideoPlayer::play});
  player->ended.add(
      {player, [&] {
         ended = true;
         endsWhite = isWhite();
       }});
  player->source = "https://films.example/film.avi";
  player->prepare();
  // Waits past the end itself, because the white picture may return only after the event.
  EXPECT_TRUE(runUntil([&] { return ended && isWhite(); }));
  EXPECT_FALSE(endsWhite);
  EXPECT_FALSE(player->playing());
  answerRequests(nullptr);
  setFolders("", "");
  std::filesystem::remove_all(root);
}

TEST(VideoTest, ADamagedDownloadIsFetchedAgain) {
  TestApp app;
  auto root = std::filesystem::temp_directory_path() / ("video_test_" + std::to_string(getpid()));
  setFolders(root.string(), "");
  int fetched = 0, failed = 0;
  answerRequests([&](const WebRequest& request) {
    std::ofstream(request.targetFile) << "no film " << ++fetched;
    return WebAnswer{.status = 200};
  });
  auto player = Node::create("Screen")->add<VideoPlayer>();
  player->failed.add({player, [&] { ++failed; }});
  player->source = "https://films.example/film.mp4";
  setLogEcho(false);
  for (int attempt : {1, 2}) {
    player->prepare();
    EXPECT_TRUE(app.until([&] { return failed == attempt; }));
    // The second attempt must ask again. If the damaged file were kept and used, the count would
    // stay at 1.
    EXPECT_EQ(fetched, attempt);
  }
  setLogEcho(true);
  answerRequests(nullptr);
  setFolders("", "");
  std::filesystem::remove_all(root);
}
