/*
 * Keeps the account's NPC heroes in step with the server and works out how the others can be had.
 * Sync adds or overwrites records in the account's own list, fills in their equipment and
 * fashions, and then notifies the screens. The lookups read that same list and find nobody while
 * there is no account. For a hero who hasn't joined, FindWay picks one route from his config row;
 * InitNPCGetWayUI shows it on the buttons and returns the index that NPCGetWayJump takes later.
 */
#include "features/heroes/npc/NPCModel.h"

#include "config/GameConfigMgr.h"
#include "core/GameCondition.h"
#include "core/GameConstants.h"
#include "engine/data.h"
#include "framework/messages/GameNotifyIds.h"
#include "net/ProtocolIds.h"

namespace Kiv::Models {

void NPCModel::OnRegistered() {
  NetworkModel::OnRegistered();
  accountModel = mvc->Find<AccountModel>();
  heroModel = mvc->Find<HeroModel>();
}

// Keeping up with the server

void NPCModel::Sync(const ChunkNode& chunk) {
  // The list belongs to the account, so a chunk that comes without one has nowhere to go and is
  // dropped.
  if (!Syncable(chunk.chunk) || !accountModel->GameAccount) return;
  auto npc = read<Ref<DAONPC>>(chunk.data);
  if (chunk.op == ChunkOp::CHUNK_OPERATION_ADD) add(npc);
  if (chunk.op == ChunkOp::CHUNK_OPERATION_MODIFY) modify(*npc);
}

void NPCModel::add(const Ref<DAONPC>& npc) {
  if (FindNPC(npc->npcId))
    logError("NPC数据重复添加?");
  else
    accountModel->GameAccount->npcs.add(npc);
  // Comes before the notification, so that the screens find the equipment in place.
  FillEquipment(*npc);
  notifier->SendNotify(GameNotifyIds::SHOW_NPCOBTAINPANEL, npc);
}

void NPCModel::modify(const DAONPC& npc) {
  auto known = FindNPC(npc.npcId);
  if (!known) return;
  // Kept before CopyFrom overwrites it. Going from level 4 to 5 sends both notifications, a change
  // at the same level only the first.
  int oldLevel = known->level;
  known->CopyFrom(npc);
  FillEquipment(*known);
  notifier->SendNotify(GameNotifyIds::S2C_HERO_UPDATE, known);
  if (oldLevel < npc.level) notifier->SendNotify(GameNotifyIds::S2C_HERO_LEVEL_UP, known);
}

void NPCModel::LoginReset(const Ref<DAOGameAccount>&) {
  for (auto& npc : FindAllNPC()) FillEquipment(*npc);
}

void NPCModel::FillEquipment(DAONPC& npc) const {
  heroModel->FillSlots(npc.equipments, npc.equipmentIds);
  FillFashions(npc);
}

// Questions

const List<Ref<DAONPC>>& NPCModel::FindAllNPC() const {
  // The result is a reference, so the empty list has to outlive the call.
  static const List<Ref<DAONPC>> none;
  auto account = accountModel->GameAccount;
  return account ? account->npcs : none;
}

Ref<DAONPC> NPCModel::FindNPC(int npcId) const {
  int index;
  return FindNPC(npcId, index);
}

Ref<DAONPC> NPCModel::FindNPC(int npcId, int& index) const {
  index = FindAllNPC().indexWhere([&](const Ref<DAONPC>& npc) { return npc->npcId == npcId; });
  return FindNPCByIndex(index);
}

Ref<DAONPC> NPCModel::FindNPC(const std::string& heroId) const {
  return FindAllNPC().find([&](const Ref<DAONPC>& npc) { return npc->id == heroId; });
}

Ref<DAONPC> NPCModel::FindNPCByIndex(int index) const {
  auto& npcs = FindAllNPC();
  return npcs.hasIndex(index) ? npcs[index] : nullptr;
}

int NPCModel::FindNPCIndex(const std::string& heroId) const {
  // Raises the -1 of a failed search to 0, so 0 can mean the first hero or nobody; FindNPC by the
  // same id tells them apart.
  return std::max(0, FindAllNPC().indexWhere([&](const Ref<DAONPC>& npc) { return npc->id == heroId; }));
}

Ref<DAONPC> NPCModel::FakeDAONPCByConfig(const ConfigNPCInfo& row) {
  auto npc = make<DAONPC>();
  npc->npcId = row.NPCId;
  // The slots must exist before the weapon can be put into one.
  npc->equipments.resize(GameConstants::EQUIP_SLOT_MAX_COUNT);
  auto weapon = make<DAOEquipment>();
  weapon->configId = row.defaultWeapon;
  npc->equipments[int(EquipSlotEnum::WEAPON)] = weapon;
  return npc;
}

// Ways to those who have not joined

bool NPCModel::IsNPCUnlock(const ConfigNPCInfo& row) const {
  return FindNPC(row.NPCId) || mvc->Find<GameCondition>()->IsConditonMeet(row.unlockConditionId);
}

// Of several ways the dearest is shown: access types are numbered by what they ask of the player.
NpcWay NPCModel::FindWay(const ConfigNPCInfo& row) const {
  NpcWay way;
  for (int i = 0; i < row.accessType.size(); ++i) {
    auto type = NPCAccessType(row.accessType[i]);
    // Type 0, where way starts, and types above PAYACTIVITY are passed over. Of equal types the
    // first stays: 2, 3, 3, all within the limit, end with index 1.
    if (type <= way.type || type > NPCAccessType::PAYACTIVITY) continue;
    way.index = i;
    way.type = type;
  }
  if (way.index < 0) return way;
  auto conditions = mvc->Find<GameCondition>();
  // Open takes the conditions of all ways, not just of the one shown. Three ways with only two
  // conditions stay closed, whatever the player has done.
  way.isOpen =
      row.gameConditionId.size() >= row.accessType.size() &&
      row.gameConditionId.slice(0, row.accessType.size()).all([&](int condition) {
        return conditions->IsConditonMeet(condition);
      });
  if (way.type == NPCAccessType::TASK)
    way.condition = taskProgress(row);
  else if (row.gameConditionId.hasIndex(way.index))
    way.condition = conditions->GetConditionDesc(row.gameConditionId[way.index]).orElse("");
  return way;
}

int NPCModel::InitNPCGetWayUI(
    const ConfigNPCInfo& row, const Ref<Button>& claim, const Ref<Button>& condition,
    const Ref<Text>& conditionText, const Ref<UIImageClip>& routeIcon) const {
  // A hero who has joined gets an empty way, whose index of -1 and closed state hide both buttons.
  NpcWay way = FindNPC(row.NPCId) ? NpcWay() : FindWay(row);
  claim->node().setActive(way.isOpen);
  condition->node().setActive(way.index >= 0 && !way.isOpen);
  if (way.index < 0) return 0;
  conditionText->setText(way.condition);
  // The clips count from 0 and the types from 1: type 3 shows clip 2.
  routeIcon->ChangeClipByIndex(int(way.type) - 1);
  return way.index;
}

std::string NPCModel::taskProgress(const ConfigNPCInfo& row) const {
  int done = 0, all = 0;
  // Goes only as far as both lists reach. Two TASK ways with one condition met give 1/2; ways of
  // other types don't count.
  for (int i = 0; i < std::min(row.accessType.size(), row.gameConditionId.size()); ++i) {
    if (NPCAccessType(row.accessType[i]) != NPCAccessType::TASK) continue;
    ++all;
    done += mvc->Find<GameCondition>()->IsConditonMeet(row.gameConditionId[i]);
  }
  return format("{0}/{1}", done, all);
}

void NPCModel::NPCGetWayJump(const ConfigNPCInfo& row, int way) {
  // The way is an index into accessType, and jumpId is read at the same place.
  if (row.jumpId.hasIndex(way))
    notifier->SendNotify(GameNotifyIds::JUMP_2_UI, row.jumpId[way]);
  else
    logError(format("NPCID:{0} 填表错误, jumpId长度和accessType长度不同!", row.NPCId));
}

void NPCModel::OnObtainNPC(int npcId, Action<const JsonValue&> callback) {
  Post(ProtocolIds::REQUEST_OBTAIN_NPC, {"npcId", npcId}, std::move(callback));
}

}  // namespace Kiv::Models
