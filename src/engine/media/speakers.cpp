#include <dlfcn.h>
#include <SDL.h>
#include "engine/core/log.h"
#include "engine/media/voices.h"

namespace engine {
namespace {

/// Has the mix fetched on the thread of the sound card.
class SdlSpeakers : public Voices {
 public:
  ~SdlSpeakers() override {
    SDL_CloseAudioDevice(device_);
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
  }

  bool open() {
    SDL_AudioSpec wanted{};
    wanted.freq = soundRate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = 1024;
    wanted.userdata = this;
    wanted.callback = [](void* self, uint8_t* stream, int length) {
      static_cast<SdlSpeakers*>(self)->mix(
          reinterpret_cast<float*>(stream), size_t(length) / sizeof(float[2]));
    };
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0)
      device_ = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (device_) SDL_PauseAudioDevice(device_, 0);
    return device_ != 0;
  }

 private:
  SDL_AudioDeviceID device_ = 0;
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
  auto speakers = std::make_unique<SdlSpeakers>();
  if (speakers->open()) return speakers;
  logWarning(std::string("there is nothing to play sounds on: ") + SDL_GetError());
  return std::make_unique<SoundOutput>();
}

}  // namespace engine
