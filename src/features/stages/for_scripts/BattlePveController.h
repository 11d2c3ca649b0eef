#pragma once
#include "framework/mvc/MVCComponents.h"
#include "net/KivGameHttp.h"

namespace Kiv::Battle3 {

/// A place for scripts that begin stages their own way. No scene registers it.
class BattlePveController : public MVCController {
 public:
  Ref<KivGameHttp> Http() const { return KivGameHttp::Instance(); }

 protected:
  void OnRegister() override;
  void OnRemove() override {}

 private:
  void OnRequestPveBattleStart(NotifyArg&) {}
};

}  // namespace Kiv::Battle3
