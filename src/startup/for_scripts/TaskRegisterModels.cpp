#include "startup/for_scripts/TaskRegisterModels.h"

#include "core/AccountModel.h"
#include "framework/Framework.h"
#include "startup/scenes/Scenes.h"

namespace Kiv::Startup {

Task<> TaskRegisterModels::Process() {
  auto mvc = Framework::Instance()->mvc;
  for (const ComponentRow& row : findSceneAttribute(classOf<SlashScene>())->Components)
    if (row.stays) row.registerIn(*mvc);
  RegisterLoggedIn(*mvc);
  co_await nextFrame();  // at the end of this one they become live
  mvc->Find<AccountModel>()->LoginRest();
}

}  // namespace Kiv::Startup
