/*
 * Finds behaviour trees by name among the assets of the current scene, ignoring the extension;
 * without scene assets no tree is found.
 */
#include "battle/autoplay/AiFileManager.h"

#include "assets/ActorAssetProvider.h"
#include "assets/Addresses.h"
#include "engine/assets.h"

namespace Kiv::Ai {
namespace {

Ref<TextAsset> treeNamed(const std::string& name) {
  auto assets = ActorAssetProvider::sceneDependencies();
  return assets ? assets->Get<TextAsset>(Addresses::GetAiAddres(name)) : nullptr;
}

}  // namespace

Opt<std::string> AiFileManager::FileOpen(const std::string& filePath, const std::string& /*ext*/) {
  auto file = treeNamed(filePath);
  // A tree with empty text still counts as found; only a missing asset gives no value.
  return file ? Opt<std::string>(file->text) : Opt<std::string>();
}

bool AiFileManager::FileExist(const std::string& filePath, const std::string& /*ext*/) {
  return bool(treeNamed(filePath));
}

}  // namespace Kiv::Ai
