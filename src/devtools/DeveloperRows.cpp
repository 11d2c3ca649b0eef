// no patch points
#include "startup/scenes/DeveloperRows.h"

#include "devtools/BattleDebugController.h"
#include "devtools/GMController.h"
#include "devtools/GMModel.h"
#include "framework/GameSetting.h"

namespace Kiv::Scenes {

ComponentRow DeveloperRows::GmRequests() { return untilLogout<GMModel>(); }

ComponentRow DeveloperRows::GmConsole() {
  ComponentRow row = untilLogout<GMController>();
  // Replaces the row's own way of registering: the row itself is made everywhere, but the console
  // is registered only if DevEnvironment is set at the moment the row is added.
  row.add = [](MVCContext& mvc) {
    if (GameSettingInstance::DevEnvironment) mvc.Register<GMController>();
  };
  return row;
}

ComponentRow DeveloperRows::BattleDebugger() { return with<Battle3::BattleDebugController>(); }

}  // namespace Kiv::Scenes
