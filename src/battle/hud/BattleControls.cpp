// Speed, automatic play and giving up.
#include "assets/SoundManager.h"
#include "battle/hud/BattlePopups.h"
#include "battle/hud/BattleUIController.h"
#include "battle/playback/BattleMsgID.h"
#include "core/AccountModel.h"
#include "engine/data.h"
#include "framework/messages/GameNotifyIds.h"

namespace Kiv::Battle3 {

// Speed

int BattleUIController::GetBattleSpeed() { return preferences().integer(SPEED_KEY, 1); }

void BattleUIController::SetTimeSceleByLevel(int level) {
  constexpr int levels = std::size(speedLevels), fastest = levels - 1;
  level = std::clamp(level, 0, fastest);
  if (level == fastest && !mvc->Find<AccountModel>()->IsVip()) {
    notifier->SendNotify(GameNotifyIds::SHOW_POPUP_MSG, "SHOP_VIP_STAGE_TIPS");
    level = 0;
  }
  setTimeScale(speedLevels[level]);
  battlePanel->SpeedIndex(level);
  preferences().set(SPEED_KEY, level);
  SoundManager::Instance()->SetFloat("BattlePitch", speedLevels[level]);
}

// Automatic play

bool BattleUIController::GetAutoMode() { return preferences().integer(AUTO_KEY) == 1; }

void BattleUIController::AutoHandler() {
  bool isOn = battlePanel->IsAuto();
  preferences().set(AUTO_KEY, int(isOn));
  battleModel_->isAutoInput = isOn;
  if (isOn && !IsInputComplete) InputComplete();  // with what is chosen
}

// Giving up

void BattleUIController::ShowQuitBattleConfirm() {
  viewManager->ShowView<::UI::Battle::BattleOptionPopup>()->onStart = {
      this, [this](::UI::Battle::BattleOptionPopup& popup) {
        popup.OnCloseClickHandler = {this, &BattleUIController::OnPopUpClose};
        popup.OnQuit = {this, &BattleUIController::QuitHandler};
      }};
}

void BattleUIController::QuitHandler() {
  if (battlePanel) endChoice();
  battleModel_->InputGiveUp();
  battleModel_->dataProvider->GiveUp();
  notifier->SendNotify(BattleMsgID::GIVE_UP_BATTLE);
}

}  // namespace Kiv::Battle3
