#include <dlfcn.h>
#include <SDL_mixer.h>
#include "engine/core/log.h"
#include "engine/media/sound.h"

namespace engine {
namespace {

constexpr int voices = 48;

/// Plays through SDL's mixer. Each voice keeps its samples until its channel is used again.
class SdlSpeakers : public SoundOutput {
 public:
  ~SdlSpeakers() override {
    Mix_HaltChannel(-1);
    for (Channel& channel : channels_) Mix_FreeChunk(channel.chunk);
    Mix_CloseAudio();
  }

  int play(std::shared_ptr<const Samples> samples, bool loop, float loudness, float from) override {
    int number = freeChannel();
    if (number < 0 || samples->values.empty()) return 0;
    Channel& channel = channels_[number];
    Mix_FreeChunk(channel.chunk);
    channel.samples = std::move(samples);
    const std::vector<int16_t>& values = channel.samples->values;
    // What repeats is played whole: a loop that began later would never come back to its start.
    size_t begin = loop ? 0 : std::min(size_t(std::max(from, 0.0f) * soundRate) * 2, values.size());
    auto* bytes = reinterpret_cast<const uint8_t*>(values.data() + begin);
    channel.chunk = Mix_QuickLoad_RAW(const_cast<uint8_t*>(bytes), uint32_t((values.size() - begin) * 2));
    channel.voice = ++lastVoice_;
    Mix_Volume(number, volume(loudness));
    Mix_PlayChannel(number, channel.chunk, loop ? -1 : 0);
    return channel.voice;
  }

  void setLoudness(int voice, float loudness) override {
    if (int number = channelOf(voice); number >= 0) Mix_Volume(number, volume(loudness));
  }
  void setPaused(int voice, bool paused) override {
    if (int number = channelOf(voice); number >= 0) paused ? Mix_Pause(number) : Mix_Resume(number);
  }
  void stop(int voice) override {
    if (int number = channelOf(voice); number >= 0) Mix_HaltChannel(number);
  }

 private:
  struct Channel {
    std::shared_ptr<const Samples> samples;
    Mix_Chunk* chunk = nullptr;
    int voice = 0;
  };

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
