/*
 * Fills the list cells of the mission screens from mission records. Each SetData turns its value
 * into a record, looks up the table row and draws from both, with a reduced look when there is no
 * row. The faces, hearts and texts of the story come from shared static helpers that keep no
 * state. Taps on the buttons of a daily cell hand out the record that the cell holds at that
 * moment.
 */
#include "features/missions/MissionItems.h"

#include "assets/Addresses.h"
#include "config/GameConfigMgr.h"
#include "core/ClassExtentions.h"

namespace Kiv::UI {

void MissionFace::ShowIcon(const CfgMission& row, const Ref<Image>& icon) {
  // A known character wins over the icon in the row: npcFace 12 gives "Face/f_face_12_0". The
  // row's own icon, trimmed, is the fallback.
  auto npc = GameConfigMgr::Instance()->FindConfigNPCInfo(row.npcID);
  std::string address = npc ? format("Face/f_face_{0}_0", npc->npcFace) : std::string(trimmed(row.npcIcon));
  icon->node().setActive(!address.empty());
  if (!address.empty()) ShowPicture(icon, address);
}

void MissionFace::ShowHearts(const CfgMission& row, const Ref<Node>& hearts) {
  // With npcHeartMax 2 and npcHeart 1 the first heart is full, the second empty and the third
  // hidden. Hearts beyond the third have no place here.
  for (int i = 1; i <= MAX_NPC_HEART_ON_UI; ++i) {
    auto heart = hearts->child("ImgHeart" + std::to_string(i));
    if (!heart) continue;
    heart->setActive(i <= row.npcHeartMax);
    if (auto clip = heart->component<UIImageClip>()) clip->ChangeClipByIndex(i <= row.npcHeart ? 1 : 0);
  }
}

std::string MissionFace::Text(const CfgMission& row, const std::string& key) {
  // The first argument fills {0}, so that tp1 to tp4 answer to {1} to {4}; daily texts count their
  // places in the same way.
  return format(ToLang(key), "", row.tp1, row.tp2, row.tp3, row.tp4);
}

Ref<ConfigReward> MissionFace::Points(int currency, int amount) {
  auto reward = make<ConfigReward>();
  reward->rewardType = RewardCategory::CURRENCY;
  reward->rewardId = currency;
  reward->rewardAmount = amount;
  return reward;
}

// Missions of the story

void MainMissionItem::SetClickHandler(ClickHandler callback) {
  UIMainMissionItem::SetClickHandler(std::move(callback));
  // Which of the two backgrounds is visible depends on the mission's type, so both need the
  // handler.
  OnTap(ImgNormal, {this, &MainMissionItem::Click});
  OnTap(ImgMainNormal, {this, &MainMissionItem::Click});
}

void MainMissionItem::SetData(Value data) {
  UIMainMissionItem::SetData(data);
  mission = data.to<Ref<DAOMissionInfo>>();
  auto row = mission ? mission->MainConfig() : nullptr;
  ImgRedDot->node().setActive(mission && mission->complete && !mission->claimed);
  MainTag->setActive(mission && mission->type == MissionType::MAIN);
  NpcHearts->setActive(bool(row));
  // Without a row the bare id serves as the name, and the function must leave before the helpers
  // below dereference the row.
  if (!row) {
    TxtName->setText(mission ? std::to_string(mission->configId) : "");
    ImgIcon->node().setActive(false);
    return;
  }
  TxtName->setText(row->name);
  MissionFace::ShowIcon(*row, ImgIcon);
  MissionFace::ShowHearts(*row, NpcHearts);
}

// Exactly one of the three pictures is on. The type comes from the record, so SetData has to run
// first.
void MainMissionItem::SetActive(bool active) {
  bool isMain = mission && mission->type == MissionType::MAIN;
  ImgSelect->node().setActive(active);
  ImgNormal->node().setActive(!isMain && !active);
  ImgMainNormal->node().setActive(isMain && !active);
}

// Missions of the day

void DailyMissionItem::OnInitialize() {
  OnTap(ImgBg, {this, &DailyMissionItem::Click});
  // Info is read at the tap and not when the handler is made, so a cell that was filled again
  // passes its present mission.
  OnTap(BtnDailyGo, {this, [this] { onClickGo(Info); }});
  OnTap(BtnDailyReceive, {this, [this] { onClickReceive(Info); }});
}

void DailyMissionItem::SetData(Value data) {
  UIDailyMissionItem::SetData(data);
  Info = data.to<Ref<DAOMissionInfo>>();
  SetupView();
}

void DailyMissionItem::SetupView() {
  auto row = Info ? Info->DailyConfig() : nullptr;
  if (!row) return SetEmptyData();
  std::string amount = format("<color=#4df775>{0}</color>", row->param4);
  TxtDailyDesc->setText(format(ToLang(row->desc), 0, row->param1, row->param2, row->param3, amount));

  std::string progress = format("{0}/{1}", Info->targetCount, row->param4);
  TxtDailyTarget->setText(progress);
  TxtDailyTargetDone->setText(progress);
  TxtDailyTarget->node().setActive(!Info->complete);
  TxtDailyTargetDone->node().setActive(Info->complete);

  // One of the three shows at a time: "go" while the mission is open, "receive" once it is
  // complete, and the done mark after the claim.
  BtnDailyGo->node().setActive(!Info->complete && !Info->claimed);
  BtnDailyReceive->node().setActive(Info->complete && !Info->claimed);
  ImgDailyDone->node().setActive(Info->claimed);
  ShowRewards();
}

void DailyMissionItem::SetEmptyData() {
  // Must come before ShowRewards, which dereferences the daily row whenever Info is set.
  Info = nullptr;
  SelectedBg->setActive(false);
  TxtDailyDesc->setText("");
  TxtDailyTarget->setText("");
  TxtDailyTargetDone->setText("");
  BtnDailyGo->node().setActive(false);
  BtnDailyReceive->node().setActive(false);
  ImgDailyDone->node().setActive(false);
  ShowRewards();
}

/// The score stands first.
void DailyMissionItem::ShowRewards() {
  List<Ref<ConfigReward>> rewards;
  if (Info) {
    // ScoreBox answers the first box, so the score has to stay at the front.
    rewards.add(MissionFace::Points(SCORE_CURRENCY, Info->DailyConfig()->score));
    rewards.addAll(Info->DailyConfig()->rewards);
  }
  itemBoxes.Fill(*this, GetDependency(Addresses::CommonItemBox), Rewards, rewards);
}

Ref<Node> DailyMissionItem::ScoreBox() const {
  return itemBoxes.size() > 0 ? Ref<Node>(&itemBoxes[0]->node()) : nullptr;
}

}  // namespace Kiv::UI
