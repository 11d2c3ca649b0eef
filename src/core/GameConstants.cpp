#include "core/GameConstants.h"

#include "config/GameConfigMgr.h"
#include "engine/data.h"
#include "engine/scene.h"

namespace Kiv::Game::GameConstants {

int LAYER_GRAVE() { return layerNumber("Grave"); }
int LAYER_MODEL() { return layerNumber("Model"); }
int LAYER_BUILD() { return layerNumber("Build"); }
int LAYER_DEFAULT() { return layerNumber("Default"); }
int LAYER_EFFECT() { return layerNumber("Effect"); }
int LAYER_AVATAR() { return layerNumber("Avatar"); }
int LAYER_DRAMA() { return layerNumber("Drama"); }

List<AttributeName> AttrInfos() {
  List<AttributeName> listed;
  for (auto& [id, row] : GameConfigMgr::Instance()->FindAttributes())
    if (row->rank > 0) listed.add(row->id);
  return listed;
}

std::string SkillVideoUrl(std::string_view host, std::string_view name) {
  return host.empty() ? std::string() : format("{0}/kiv-files/movie/{1}.mp4", host, percentEncode(name));
}

}  // namespace Kiv::Game::GameConstants
