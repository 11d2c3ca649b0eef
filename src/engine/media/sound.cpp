#include "engine/media/sound.h"
#include "engine/assets/catalogue.h"
#include "engine/core/class_tables.h"
#include "engine/data/records.h"
#include "engine/loop/clock.h"

ENGINE_CLASS(engine::SoundClip, (engine::Asset), ())
ENGINE_CLASS(engine::SoundGroup, (), (name, volume, pitch))
ENGINE_CLASS(engine::Mixer, (engine::Asset), (groups, numbers))
ENGINE_CLASS(engine::SoundSource, (engine::Component), (clip, mixer, group, loop, playOnStart, volume))

namespace engine {
namespace {

constexpr float silence = -80;
constexpr float oneMoment = 0.3f;

const bool soundsAreAssets = [] {
  addAssetKind<SoundClip>(
      "sound", [](const AssetFile& file) { return readSound(file.bytes); },
      [](Sound sound, const CatalogueEntry&) { return make<SoundClip>(std::move(sound)); });
  addAssetKind<Mixer>(
      "mixer", [](const AssetFile& file) { return file.bytes; },
      [](std::string text, const CatalogueEntry&) { return read<Ref<Mixer>>(text, ReadMode::Strict); });
  return true;
}();

std::unique_ptr<SoundOutput>& output() {
  static std::unique_ptr<SoundOutput> output = std::make_unique<SoundOutput>();
  return output;
}

/// All that play now.
std::vector<const SoundSource*>& sounding() {
  static std::vector<const SoundSource*> sources;
  return sources;
}

}  // namespace

SoundOutput& soundOutput() { return *output(); }
void setSoundOutput(std::unique_ptr<SoundOutput> other) {
  output() = other ? std::move(other) : std::make_unique<SoundOutput>();
}

// ---- mixer

bool Mixer::setNumber(std::string_view name, float value) {
  auto number = numbers.find(name);
  if (number) *number = value;
  return bool(number);
}

bool Mixer::hasGroup(std::string_view name) const {
  return groups.any([&](const SoundGroup& group) { return group.name == name; });
}

float Mixer::loudness(std::string_view name) const {
  auto group = groups.find([&](const SoundGroup& group) { return group.name == name; });
  if (!group || group->volume.empty()) return 1;
  float decibels = number(group->volume);
  return decibels <= silence ? 0 : std::pow(10.0f, decibels / 20);
}

float Mixer::pitch(std::string_view name) const {
  auto group = groups.find([&](const SoundGroup& group) { return group.name == name; });
  float pitch = group && !group->pitch.empty() ? number(group->pitch) : 1;
  return pitch > 0 ? pitch : 1;
}

// ---- source

float SoundSource::loudness() const { return std::max(volume, 0.0f) * (mixer ? mixer->loudness(group) : 1); }

void SoundSource::play(float from) {
  stop();
  position_ = from;
  seen_ = steadyNow();
  if (!clip || !running()) return;
  pitch_ = mixer ? mixer->pitch(group) : 1;
  state_ = State::Playing;
  sounding().push_back(this);
  voice_ = soundOutput().play(clip->sound(), pitch_, loop, loudness(), from);
}

void SoundSource::playTimelineSound(const Ref<Asset>& sound, float from) {
  clip = sound.to<SoundClip>();
  play(from);
}

void SoundSource::stop() {
  if (voice_) soundOutput().stop(std::exchange(voice_, 0));
  std::erase(sounding(), this);
  state_ = State::Silent;
}

void SoundSource::pause() {
  if (state_ != State::Playing) return;
  state_ = State::Paused;
  soundOutput().setPaused(voice_, true);
}

void SoundSource::resume() {
  if (state_ != State::Paused) return;
  state_ = State::Playing;
  seen_ = steadyNow();
  soundOutput().setPaused(voice_, false);
}

void SoundSource::onStart() {
  if (!playOnStart || state_ != State::Silent) return;
  bool hasJustBegun = std::ranges::any_of(sounding(), [this](const SoundSource* other) {
    return other->clip == clip && other->position_ < oneMoment;
  });
  if (loop || !hasJustBegun) play();
}

void SoundSource::onLateFrame() {
  if (state_ != State::Playing || !clip) return;
  soundOutput().setLoudness(voice_, loudness());
  // The frame's own length says nothing of a sound that began in its middle.
  double now = steadyNow();
  position_ += float(now - std::exchange(seen_, now)) * pitch_;
  if (position_ < clip->length()) return;
  if (loop) {
    position_ = clip->length() > 0 ? std::fmod(position_, clip->length()) : 0;
  } else {
    position_ = clip->length();
    stop();
  }
}

void SoundSource::onPause() {
  heldByPause_ = playing();
  pause();
}
void SoundSource::onResume() {
  if (std::exchange(heldByPause_, false)) resume();
}

}  // namespace engine
