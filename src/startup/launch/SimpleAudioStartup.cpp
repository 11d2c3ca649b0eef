#include "startup/launch/SimpleAudioStartup.h"

#include "assets/SoundManager.h"
#include "framework/assets/ResourceManager.h"

namespace Kiv::Startup {
namespace {

template <class Player>
void addPlayer(SoundManager& manager, const std::string& group) {
  auto player = manager.node().add<Player>();
  player->groupName = group;
  if (!player->mixerGroup()) logError("No Audio Mixer : " + group);
}

}  // namespace

SimpleAudioStartup::SimpleAudioStartup() { start(load(), Keep{this}); }

Task<> SimpleAudioStartup::load() {
  auto manager = SoundManager::Instance();
  if (!manager->node().component<BgmPlayer>()) {  // a launch that is tried again has them
    manager->mixer = co_await ResourceManager::LoadAsset<Mixer>("Audio/AudioMixer");
    addPlayer<BgmPlayer>(*manager, "Music");
    addPlayer<SfxPlayer>(*manager, "SoundEffect");
    addPlayer<BattleSfxPlayer>(*manager, "Battle");
  }
  isDone = true;
}

}  // namespace Kiv::Startup
