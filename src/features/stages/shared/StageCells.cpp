#include "features/stages/shared/StageCells.h"

#include "battle/logic/Neighbours.h"
#include "config/GameConfigMgr.h"
#include "core/ClassExtentions.h"
#include "core/GameContext.h"
#include "framework/Framework.h"
#include "ui/widgets/Extentions.h"

namespace Kiv::UI {

namespace {

std::string filled(const std::string& key, const List<std::string>& params) {
  Values values;
  for (const std::string& param : params) values.emplace_back(param);
  return formatList(ToLang(key), values);
}

}  // namespace

List<std::string> MonsterIds(const std::string& showMonster) {
  return showMonster.empty() ? List<std::string>() : split(showMonster, ",");
}

void RewardCells::Show(MVCViewBase& view, const Ref<Object>& layout, const Ref<Node>& parent, int dropId) {
  List<Ref<ConfigDropItem>> rewards;
  if (auto drop = GameConfigMgr::Instance()->FindConfigDrop(dropId))
    for (const Ref<ConfigShowDrop>& shown : drop->showRewards)
      if (shown->DropItem) rewards.add(shown->DropItem);
  Fill(view, layout, parent, rewards);
  for (int i = 0; i < size(); ++i) (*this)[i]->SetAmount(1);
}

std::string BuffText::Title(const ConfigMonsterHidden& buff) { return filled(buff.title, buff.titleParams); }
std::string BuffText::Effect(const ConfigMonsterHidden& buff) { return filled(buff.des, buff.desParams); }

BuffSlots::Buffs BuffSlots::Show(const Buffs& buffs, std::string (*text)(const ConfigMonsterHidden&)) const {
  int slots = std::min(icons.size(), texts.size());
  for (int i = 0; i < slots; ++i) {
    icons[i]->node().setActive(buffs.hasIndex(i));
    texts[i]->node().setActive(buffs.hasIndex(i));
    if (!buffs.hasIndex(i)) continue;
    ShowPicture(icons[i], "Icon/" + buffs[i]->icon);
    texts[i]->setText(text(*buffs[i]));
  }
  return buffs.slice(0, std::min(slots, buffs.size()));
}

BuffSlots::Buffs BuffSlots::ShowBossBuffs(const ConfigStage& stage) const {
  Buffs shown = Show(BossBuffs(stage), &BuffText::Both);
  for (int i = 0; i < shown.size(); ++i) UIComponentExtensions::DOGray(icons[i], !IsBuffWon(*shown[i]));
  return shown;
}

BuffSlots::Buffs BossBuffs(const ConfigStage& stage) {
  return GameConfigMgr::Instance()->MonsterHiddens().where([&](const Ref<ConfigMonsterHidden>& buff) {
    return buff->stageId == stage.waveId;
  });
}

bool IsBuffWon(const ConfigMonsterHidden& buff) {
  return Framework::Instance()->mvc->Find<IMissionModel>()->IsMainDone(buff.missionId);
}

BuffSlots::Buffs BuffRows(const List<int>& ids) {
  BuffSlots::Buffs rows;
  for (int id : ids)
    if (auto row = GameConfigMgr::Instance()->FindConfigMonsterHidden(id)) rows.add(row);
  return rows;
}

std::string RefreshTimeText() {
  auto game = GameContext::Instance();
  int64_t minutes = game->NextRefreshTime().msSince(game->ServerTime()) / 60'000;
  return format(ToLang("TEXT_QUEST_STAGE_REFRESH_TIME"), minutes / 60, minutes % 60);
}

}  // namespace Kiv::UI
