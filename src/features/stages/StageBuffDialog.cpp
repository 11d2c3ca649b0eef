/*
 * Shows a boss with the buffs against him, marks each as won or not, and reports the player's
 * choice through callbacks before it closes.
 */
#include "features/stages/StageBuffDialog.h"

#include "core/BattleRecords.h"
#include "core/ClassExtentions.h"
#include "framework/mvc/IMVCViewManager.h"
#include "ui/common.h"

namespace Kiv::UI {

void StageBuffDialog::OnInitialize() {
  OnTap(BtnClose, {this, &StageBuffDialog::CloseHandler});
  OnTap(BtnObtain, {this, &StageBuffDialog::OnObtainClick});
  OnTap(BtnBattle, {this, &StageBuffDialog::OnBattleClick});
}

void StageBuffDialog::RefreshView() {
  // At least one buff is needed here, as the boss's picture and name are read from the first.
  auto buffs = BuffSlots{BuffIcons, BuffTexts}.ShowBossBuffs(*shown()->configStage);
  ShowPicture(ImgBoss, "Background/" + buffs.first()->image);
  TxtBossName->setText(ToLang(buffs.first()->bossName));
  // Slots beyond the last buff are switched off.
  for (int i = 0; i < ImgClips.size(); ++i) {
    ImgClips[i]->node().setActive(buffs.hasIndex(i));
    if (buffs.hasIndex(i)) ImgClips[i]->ChangeClipByIndex(IsBuffWon(*buffs[i]) ? 1 : 0);
  }
  BtnObtain->node().setActive(buffs.any([](const Ref<ConfigMonsterHidden>& buff) {
    return !IsBuffWon(*buff);
  }));
}

void StageBuffDialog::CloseHandler() {
  OnCloseClickHandler(*this);
  viewManager()->CloseView(*this);
}

void StageBuffDialog::OnObtainClick() {
  // The choice is reported before the view closes. CloseHandler then also fires
  // OnCloseClickHandler, so its listener hears of this way out too.
  OnObtain();
  CloseHandler();
}

void StageBuffDialog::OnBattleClick() {
  OnBattle();
  CloseHandler();
}

}  // namespace Kiv::UI
