/*
 * Turns many notifications about the account, quests, battles and buildings into a single one,
 * Refresh_Tasks, whose argument names the module of tasks to look at again. OnRegister ties each
 * source to its module, and every listener ends in DispatchTaskUpdate, which others may call
 * directly. Descriptions take a separate path, from the table of conditions through the language
 * texts.
 */
#include "core/GameCondition.h"

#include "config/GameConfigMgr.h"
#include "framework/Languages.h"
#include "framework/messages/GameNotifyIds.h"

namespace Kiv::Models {

void GameCondition::OnRegister() {
  using enum TaskModulesType;
  struct Change {
    NotifyId heard;
    TaskModulesType module;
  };
  static constexpr Change changes[] = {
      {GameNotifyIds::S2C_LEVEL_MODIFY, ACCOUNT},
      {GameNotifyIds::S2C_HERO_UPDATE, ACCOUNT},
      {GameNotifyIds::S2C_HERO_CREATE, ACCOUNT},
      {GameNotifyIds::GAME_ACCOUNT_DAYFLAGS_CHANGED, ACCOUNT},
      {GameNotifyIds::GAME_ACCOUNT_FLAGS_CHANGED, ACCOUNT},
      {GameNotifyIds::SHOW_NPCOBTAINPANEL, ACCOUNT},
      {GameNotifyIds::S2C_SYNC_STAGE_START_REWARD, ACCOUNT},
      {GameNotifyIds::S2C_SYNC_EQUIP, ACCOUNT},
      {GameNotifyIds::S2C_SYNC_ITEM, ACCOUNT},
      {GameNotifyIds::ACHIEVEMENT_CHANGED, ACCOUNT},
      {GameNotifyIds::S2C_HERO_CHANGEJOB, ACCOUNT},
      {GameNotifyIds::S2C_SYNC_STAGE, Quest},
      {GameNotifyIds::BATTLE_FINISH, Battle},
      {GameNotifyIds::S2C_SYNC_BUILD_UPDATE, Building},
      {GameNotifyIds::S2C_AREAN_INFO_UPDATE, Arean},
      {GameNotifyIds::NEWBIE_GUIDE_COMPLETE, Other},
      {GameNotifyIds::S2C_SYNC_MISSION, Other},
      {GameNotifyIds::S2C_FRIEND_CHANGED, Other}};
  // Each listener keeps its own copy of the module, so one handler serves all rows of the table.
  for (const Change& change : changes)
    notifier->AddNotify(change.heard, {this, [this, module = change.module] { DispatchTaskUpdate(module); }});
}

void GameCondition::DispatchTaskUpdate(TaskModulesType module) {
  notifier->SendNotify(GameNotifyIds::Refresh_Tasks, module);
}

Opt<std::string> GameCondition::GetConditionDesc(int configId) {
  auto row = GameConfigMgr::Instance()->FindGameCondition(configId);
  if (!row || trimmed(row->desc).empty()) return {};
  // The leading 0 takes placeholder {0}, so p1 to p4 fill {1} to {4}.
  return format(ToLang(row->desc), 0, row->p1, row->p2, row->p3, row->p4);
}

}  // namespace Kiv::Models
