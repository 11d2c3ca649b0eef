/*
 * Lists the NPC heroes of the config as cards in a scroller. RefreshView puts those who can be
 * worked towards first, then the next locked ones, then those who have joined. A card asks
 * NPCModel for the state of its row and shows either the full details with a claim or route
 * button, or just what unlocks him. Taps are passed on as notifications or to the model, and the
 * cards change no records themselves.
 */
#include "features/heroes/npc/NPCPanel.h"

#include "config/GameConfigMgr.h"
#include "core/GameCondition.h"
#include "features/heroes/shared/HeroLook.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

// The cards

void NPCUnlockItem::OnInitialize() {
  OnTap(npcClickImg, {this, &NPCUnlockItem::OnShowNPCClick});
  OnTap(BtnReceive, {this, &NPCUnlockItem::OnReceiveClick});
  OnTap(conditionBg, {this, &NPCUnlockItem::OnConditionClick});
}

void NPCUnlockItem::RefreshView() {
  auto row = Info();
  if (!row) return;
  // The three lists run side by side: entry 1 of each belongs to the same way. A mismatch is
  // logged and the card is filled all the same.
  if (row->gameConditionId.size() != row->accessType.size() || row->jumpId.size() != row->accessType.size())
    logError(format(
        "NPC表配置错误, NPCId = {0} 的accessType个数和gameConditionId或者jumpId个数无法一一对应",
        row->NPCId));
  bool isUnlocked = mvc->Find<NPCModel>()->IsNPCUnlock(*row);
  npcName->node().setActive(isUnlocked);
  bg2->setActive(isUnlocked);
  lockImg->node().setActive(!isUnlocked);
  if (isUnlocked)
    showUnlocked(*row);
  else
    showLocked(*row);
}

void NPCUnlockItem::showUnlocked(const ConfigNPCInfo& row) {
  ShowNpcCard(mainImg, row.NPCId);
  npcName->setText(row.name);
  descText->setText(row.desc);
  ShowNpcSkills({SkillImg1, SkillImg2, SkillImg3}, row);
  // Kept for OnConditionClick, which has to jump along the route that the button shows.
  accessTypeIndex =
      mvc->Find<NPCModel>()->InitNPCGetWayUI(row, BtnReceive, conditionBg, conditionText, conditionImg);
}

void NPCUnlockItem::showLocked(const ConfigNPCInfo& row) {
  ShowNpcCard(mainImg, 0);
  descText->setText(mvc->Find<GameCondition>()->GetConditionDesc(row.unlockConditionId).orElse(""));
  // InitNPCGetWayUI isn't called for a locked hero, so both buttons are hidden here.
  BtnReceive->node().setActive(false);
  conditionBg->node().setActive(false);
}

void NPCUnlockItem::OnShowNPCClick() {
  // A locked card ignores the tap, and the condition is asked again now rather than remembered
  // from the last refresh.
  if (Info() && mvc->Find<NPCModel>()->IsNPCUnlock(*Info()))
    NotifyHelper::Send(GameNotifyIds::SHOW_NPCMODELDETAILPANEL, Info());
}

void NPCUnlockItem::OnReceiveClick() { NotifyHelper::Send(GameNotifyIds::C2S_OBTAIN_NPC, Info()->NPCId); }

void NPCUnlockItem::OnConditionClick() { mvc->Find<NPCModel>()->NPCGetWayJump(*Info(), accessTypeIndex); }

// The panel

void NPCPanel::OnInitialize() {
  OnTap(closeBtn, {this, &NPCPanel::OnCloseView});
  ItemScroller->ItemPrototype<NPCUnlockItem>();
  ItemScroller->ChangeItemTemplate(GetDependency("UI/NPC/NPCUnlockItem"));
  ItemScroller->OnItemInit.set({this, &NPCPanel::OnItemInit});
}

void NPCPanel::OnShown() {
  NotifyHelper::Send(GameNotifyIds::PANEL_LOADING_COMPLETE, FuncPanelType::NPC_PANEL);
}

void NPCPanel::RefreshView() {
  auto model = mvc->Find<NPCModel>();
  List<Ref<ConfigNPCInfo>> open, locked, joined;
  int nextTier = INT32_MAX;  // of the locked ones only the next are offered
  for (auto& row : GameConfigMgr::Instance()->config()->NPCInfo) {
    // Somebody who has joined counts as unlocked, so he never affects nextTier.
    bool isLocked = !model->IsNPCUnlock(*row);
    if (isLocked) nextTier = std::min(nextTier, row->priority);
    (model->FindNPC(row->NPCId) ? joined : isLocked ? locked : open).add(row);
  }
  // Locked rows of priorities 2, 2 and 5 make nextTier 2, and the last is dropped. With nobody
  // locked the list is empty anyway.
  locked.removeWhere([&](const Ref<ConfigNPCInfo>& row) { return row->priority > nextTier; });
  sortNPCInfo = open;
  sortNPCInfo.sortBy([](const Ref<ConfigNPCInfo>& row) { return row->NPCId; });
  for (auto* group : {&locked, &joined}) {
    // The minus sign turns the order round: ids 3, 7 and 5 come out as 7, 5, 3, while the open
    // ones above run upwards.
    group->sortBy([](const Ref<ConfigNPCInfo>& row) { return -row->NPCId; });
    sortNPCInfo.addAll(*group);
  }
  ItemScroller->Fill(sortNPCInfo);
}

void NPCPanel::ExchangeData(const List<Ref<ConfigNPCInfo>>&, int i, int j) {
  std::swap(sortNPCInfo[i], sortNPCInfo[j]);
}

}  // namespace Kiv::UI
