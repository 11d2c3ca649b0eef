#pragma once
#include "battle/playback/BattleModel.h"
#include "battle/results/DefeatViews.h"
#include "core/AccountModel.h"
#include "core/IJumpController.h"

namespace Kiv::Controllers {

/// What the controllers share that show how a battle against monsters ended.
class BattleResultController : public MVCController {
 public:
  enum class FightCheckResult { Success, NotEnoughEnergy, NotEnoughChallengeTime, StageIsLocked };

 protected:
  void OnRegister() override;

  template <class View>
  void showResult(Value result, Action<View&> onCreated) {
    auto request = viewManager->ShowView<View>();
    request->data = std::move(result);
    request->onStart = std::move(onCreated);
  }
  template <class Info>
  Ref<Info> battle() const {
    return fightModel->dataProvider->displayInfo.as<Info>();
  }
  void trackClick(const std::string& button, BattleResultType result);
  void jump(const Ref<ConfigJumpPoint>& target) { mvc->Find<IJumpController>()->Jump(target); }

  Ref<Battle3::BattleModel> fightModel;
  Ref<AccountModel> accountModel;
};

}  // namespace Kiv::Controllers
