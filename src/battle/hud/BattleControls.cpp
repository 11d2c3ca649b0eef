// Speed, automatic play and giving up.
#include "assets/SoundManager.h"
#include "battle/cutscenes/TimeLineCutsceneController.h"
#include "battle/hud/BattlePopups.h"
#include "battle/hud/BattleUIController.h"
#include "battle/playback/BattleMsgID.h"
#include "engine/data.h"
#include "framework/Languages.h"
#include "framework/messages/GameNotifyIds.h"

namespace Kiv::Battle3 {

// Speed

int BattleUIController::GetBattleSpeed() { return preferences().integer(SPEED_KEY, 1); }

void BattleUIController::SetBattleSpeed(int level) { preferences().set(SPEED_KEY, level); }

void BattleUIController::SetTimeSceleByLevel(int level) {
  constexpr int levels = std::size(speedLevels), fastest = levels - 1;
  // A negative level becomes 0 and one past the end wraps round: with four levels, 4 % 4 is 0.
  level = std::max(level, 0) % levels;
  // The fastest level is kept for VIP accounts. Others get the message and drop to level 0, which
  // is then also what the panel shows and the preference stores.
  if (level == fastest && !accountModel->IsVip()) {
    notifier->SendNotify(GameNotifyIds::SHOW_POPUP_MSG, ToLang("SHOP_VIP_STAGE_TIPS"));
    level = 0;
  }
  runAt(speedLevels[level]);
  battlePanel->SpeedIndex(level);
  SetBattleSpeed(level);
}

// The pace of cutscenes and the pitch of sounds change together, so that picture and sound keep in
// step.
void BattleUIController::runAt(float speed) {
  mvc->Find<TimeLineCutsceneController>()->SetPace(speed);
  SoundManager::Instance()->SetFloat("BattlePitch", speed);
}

// Automatic play

bool BattleUIController::GetAutoMode() { return preferences().integer(AUTO_KEY) == 1; }

void BattleUIController::SetAutoMode(bool mode) { preferences().set(AUTO_KEY, int(mode)); }

void BattleUIController::AutoHandler() {
  bool isOn = battlePanel->IsAuto();
  SetAutoMode(isOn);
  // The saved preference alone would not reach the battle that is running, so its model is told as
  // well.
  battleModel->isAutoInput = isOn;
  // Switching on in the middle of an open choice closes that choice at once; one that is already
  // complete is not completed twice.
  if (isOn && !IsInputComplete) InputComplete();  // with what is chosen
}

// Giving up

using ::UI::Battle::BattleOptionPopup;

void BattleUIController::ShowQuitBattleConfirm() {
  viewManager->ShowOnce<BattleOptionPopup>()->onStart = {this, &BattleUIController::onOptionsShown};
}

void BattleUIController::onOptionsShown(BattleOptionPopup& popup) {
  popup.OnCloseClickHandler = {this, &BattleUIController::OnPopUpClose};
  popup.OnQuit = {this, &BattleUIController::QuitHandler};
}

/// The last blows are still shown when the battle is decided: then there is nothing left to give up.
void BattleUIController::QuitHandler() {
  if (battleModel->battleResult != BattleResultType::NONE) return;
  // The open choice ends before the surrender is entered. The notice goes out last, so its
  // listeners find the model and the data provider already informed.
  endChoice();
  battleModel->InputGiveUp();
  battleModel->dataProvider->GiveUp();
  notifier->SendNotify(BattleMsgID::GIVE_UP_BATTLE);
}

}  // namespace Kiv::Battle3
