#include "battle/autoplay/AiFileManager.h"

#include "assets/Addresses.h"
#include "engine/assets.h"
#include "framework/Framework.h"

namespace Kiv::Ai {

Opt<std::string> AiFileManager::open(const std::string& name) {
  auto mvc = Framework::Instance()->mvc;
  auto scene = mvc ? mvc->scene() : nullptr;
  auto file = scene ? scene->FindDependency(Addresses::GetAiAddres(name)).to<TextAsset>() : nullptr;
  return file ? Opt<std::string>(file->text) : Opt<std::string>();
}

}  // namespace Kiv::Ai
