#include <dlfcn.h>
#include <SDL_mixer.h>
#include "engine/core/log.h"
#include "engine/media/sound.h"

namespace engine {
namespace {

constexpr int voices = 48;

/// Plays through SDL's mixer, whose channels repeat silence: what is heard comes from the readers.
class SdlSpeakers : public SoundOutput {
 public:
  ~SdlSpeakers() override { Mix_CloseAudio(); }

  int play(const Sound& sound, float pitch, bool loop, float loudness, float from) override {
    int number = freeChannel();
    if (number < 0) return 0;
    Channel& channel = channels_[number];
    channel = {sound.reader(pitch), loop, ++lastVoice_};
    channel.reader->seek(from);
    Mix_Volume(number, volume(loudness));
    Mix_RegisterEffect(number, &SdlSpeakers::fill, nullptr, &channel);
    Mix_PlayChannel(number, &silence_, -1);
    return channel.voice;
  }

  void setLoudness(int voice, float loudness) override {
    if (int number = channelOf(voice); number >= 0) Mix_Volume(number, volume(loudness));
  }
  void setPaused(int voice, bool paused) override {
    int number = channelOf(voice);
    if (number < 0) return;
    if (paused)
      Mix_Pause(number);
    else
      Mix_Resume(number);
  }
  void stop(int voice) override {
    int number = channelOf(voice);
    if (number < 0) return;
    Mix_HaltChannel(number);
    channels_[number] = {};
  }

 private:
  struct Channel {
    std::unique_ptr<SoundReader> reader;
    bool loop = false;
    int voice = 0;
  };

  /// On the thread of the sound card.
  static void fill(int, void* stream, int length, void* channel) {
    auto& [reader, loop, voice] = *static_cast<Channel*>(channel);
    auto* into = static_cast<int16_t*>(stream);
    guard("", "play a sound", [&] {
      size_t steps = size_t(length) / 4, got = reader->read(into, steps);
      for (size_t more = 1; loop && more > 0 && got < steps; got += more) {
        reader->seek(0);
        more = reader->read(into + got * 2, steps - got);
      }
    });
  }

  static int volume(float loudness) { return int(std::lround(std::min(loudness, 1.0f) * MIX_MAX_VOLUME)); }
  int freeChannel() const {
    for (int i = 0; i < voices; ++i)
      if (!Mix_Playing(i)) return i;
    return -1;
  }
  int channelOf(int voice) const {
    for (int i = 0; voice && i < voices; ++i)
      if (channels_[i].voice == voice) return i;
    return -1;
  }

  uint8_t quiet_[4096] = {};
  Mix_Chunk silence_{0, quiet_, sizeof quiet_, MIX_MAX_VOLUME};
  Channel channels_[voices];
  int lastVoice_ = 0;
};

void ignore(const char* /*file*/, int, const char* /*function*/, int, const char* /*text*/, ...) {}

/// ALSA writes to the terminal by itself when a machine has no sound card. What matters comes back as an
/// error.
void silenceAlsa() {
  auto setHandler =
      reinterpret_cast<int (*)(decltype(&ignore))>(dlsym(RTLD_DEFAULT, "snd_lib_error_set_handler"));
  if (setHandler) setHandler(&ignore);
}

}  // namespace

std::unique_ptr<SoundOutput> speakers() {
  silenceAlsa();
  if (Mix_OpenAudio(soundRate, AUDIO_S16SYS, 2, 1024) != 0) {
    logWarning(std::string("there is nothing to play sounds on: ") + Mix_GetError());
    return std::make_unique<SoundOutput>();
  }
  Mix_AllocateChannels(voices);
  return std::make_unique<SdlSpeakers>();
}

}  // namespace engine
