/*
 * Maps scene names to scene classes for GetSceneType, and fetches jump points by id from the game
 * config.
 */
#include "startup/scenes/JumpPointConfig.h"

#include "config/GameConfigMgr.h"
#include "features/arena/shared/SceneArena.h"
#include "features/dungeons/shared/SceneDungeon.h"
#include "features/stages/shared/SceneQuest.h"
#include "features/tower/shared/ScenePagoda.h"
#include "startup/scenes/Scenes.h"

namespace Kiv::Controllers {

void JumpPointConfig::Initlize() {
  using namespace Scene::View;
  // Each class listed here must already be declared with its attribute, because the key is that
  // attribute's SceneName, such as "SceneQuest".
  for (ClassFn scene :
       {&classOf<HomeScene>, &classOf<Scene::SceneQuest>, &classOf<SceneCreate>, &classOf<SceneArena>,
        &classOf<SceneDungeon>, &classOf<ScenePagoda>})
    sceneNameMap.set(std::string(findSceneAttribute(scene())->SceneName), &scene());
}

Ref<ConfigJumpPoint> JumpPointConfig::GetJumpPoint(int id) const {
  return GameConfigMgr::Instance()->FindJumpPoint(id);
}

}  // namespace Kiv::Controllers
