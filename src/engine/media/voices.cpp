#include "engine/media/voices.h"
#include <algorithm>
#include "engine/core/log.h"
#include "engine/core/numbers.h"

namespace engine {
namespace {

constexpr size_t mostVoices = 48;
constexpr double atOnce = 0.05, recovery = 0.3;  // seconds

}  // namespace

bool Voices::Voice::rests() const { return std::ranges::all_of(demands, &Demand::paused); }

float Voices::Voice::wanted() const {
  float loudest = 0;
  for (const Demand& demand : demands)
    if (!demand.paused) loudest = std::max(loudest, demand.loudness);
  return loudest;
}

// ---- on the game's thread

/// A blow that hits several is heard once: on top of itself a sound is only louder.
int Voices::play(const Sound& sound, float pitch, bool loop, float loudness, float from) {
  auto reader = sound.reader(pitch);  // may take its time, so the speakers do not wait for it
  reader->seek(from);
  double start = from / pitch;
  std::lock_guard lock(mutex_);
  std::erase_if(voices_, [](const Voice& voice) { return voice.demands.empty() && voice.silent(); });
  auto voice = std::ranges::find_if(voices_, [&](const Voice& other) {
    return other.sound.samples == sound.samples && other.sound.file == sound.file && other.loop == loop &&
           !other.rests() && std::abs(other.place - start) < atOnce;
  });
  if (voice == voices_.end()) {
    if (voices_.size() == mostVoices) return 0;
    voice = voices_.insert(voice, Voice{sound, std::move(reader), loop, start, from > 0 ? 0 : loudness});
  }
  voice->demands.push_back({++lastNumber_, loudness});
  return lastNumber_;
}

void Voices::setLoudness(int number, float loudness) {
  std::lock_guard lock(mutex_);
  if (Demand* demand = find(number)) demand->loudness = loudness;
}

void Voices::setPaused(int number, bool paused) {
  std::lock_guard lock(mutex_);
  if (Demand* demand = find(number)) demand->paused = paused;
}

void Voices::stop(int number) {
  std::lock_guard lock(mutex_);
  for (Voice& voice : voices_)
    std::erase_if(voice.demands, [&](const Demand& demand) { return demand.number == number; });
}

Voices::Demand* Voices::find(int number) {
  for (Voice& voice : voices_)
    for (Demand& demand : voice.demands)
      if (demand.number == number) return &demand;
  return nullptr;
}

// ---- on that of the speakers

void Voices::mix(float* into, size_t steps) {
  std::lock_guard lock(mutex_);
  std::fill_n(into, steps * 2, 0.0f);
  for (Voice& voice : voices_)
    if (!voice.silent()) guard("", "play a sound", [&] { add(voice, into, steps); });
  turnDown(into, steps);
}

/// A jump would click. So loudness glides, and what ends in mid-wave dies away.
void Voices::add(Voice& voice, float* into, size_t steps) {
  piece_.assign(steps * 2, 0);
  size_t got = voice.reader->read(piece_.data(), steps);
  for (size_t more = 1; voice.loop && more > 0 && got < steps; got += more) {
    voice.reader->seek(0);
    more = voice.reader->read(piece_.data() + got * 2, steps - got);
  }
  for (size_t i = got * 2; i < steps * 2; ++i)
    piece_[i] = int16_t(float(i < 2 ? voice.last[i] : piece_[i - 2]) * 0.98f);
  std::copy_n(piece_.end() - 2, 2, voice.last);
  float from = std::exchange(voice.loudness, voice.wanted());
  for (size_t i = 0; i < steps * 2; ++i)
    into[i] += float(piece_[i]) / 32768 * lerp(from, voice.loudness, float(i) / float(steps * 2));
  voice.place += double(steps) / soundRate;
  voice.begun = true;
}

/// Cut off where it is too loud, the mix would crackle. So all of it is turned down, and soon comes back.
void Voices::turnDown(float* values, size_t steps) {
  for (float* step = values; step != values + steps * 2; step += 2) {
    float loudest = std::max({std::abs(step[0]), std::abs(step[1]), 1.0f});
    level_ = std::min(level_ + float(1 / recovery / soundRate), 1 / loudest);
    step[0] *= level_;
    step[1] *= level_;
  }
}

}  // namespace engine
