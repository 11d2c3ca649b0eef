/*
 * Builds companions and monsters as models under their own node. A companion's record is first
 * reduced to display data, from which the addresses of the model, the weapons and their effects
 * are derived. Collecting those addresses refreshes the data, and construction then works from it
 * without reading the record again. A rebuild keeps the companion's model while the prefab name is
 * the same, but takes the weapons anew. A monster has a single model from a row that is set once,
 * and is built from scratch each time.
 */
#include "assets/NpcConstructer.h"

#include "assets/Addresses.h"
#include "assets/HeroAssetAddress.h"
#include "config/GameConfigMgr.h"
#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::Game::NpcConstructer, (Kiv::Game::GameCharacter), (npc))
ENGINE_CLASS(Kiv::Game::MonsterConstructer, (Kiv::Game::GameCharacter), ())

namespace Kiv::Game {
namespace {

// These types have a separate model for each hand; a weapon of another type is one model that
// counts as the left one.
bool fillsBothHands(EquipWeaponType type) {
  return type == EquipWeaponType::NPC_LANCESWEAPON || type == EquipWeaponType::NPC_TIKKIWEAPON ||
         type == EquipWeaponType::NPC_NOELLEWEAPON;
}

// A model that was kept over a rebuild has its actor already, so that one is used again instead of
// adding a second.
Ref<GameActor> actorOn(const Ref<Node>& model, CharacterType type) {
  auto actor = model->componentOrAdd<GameActor>();
  actor->ActorType = type;
  actor->Refresh();
  return actor;
}

}  // namespace

// Starts from empty data, so nothing of an earlier prefab or weapon survives when the row or the
// first piece is missing. Only the piece at index 0 counts as the weapon.
void NpcDisplayData::SyncFrom(const Ref<DAONPC>& npc) {
  *this = {};
  if (auto row = npc->npcInfo()) {
    prefab = row->prefabName;
    hangPointName = row->prefabHangPointName;
  } else {
    logError(format("no companion has the number {0}", npc->npcId));
  }
  auto piece = npc->equipments.hasIndex(0) ? npc->equipments[0] : nullptr;
  if (!piece) return;
  weapon = piece->configId;
  FindEquipmentConfig();
}

void NpcDisplayData::FindEquipmentConfig() {
  weaponConfig = GameConfigMgr::Instance()->FindEquipment(weapon);
}

void NpcAssetAddress::GetPreloadAddress(
    const Ref<DAONPC>& npc, Set<std::string>& newAddress, bool ignoreCache) {
  NpcDisplayData display;
  display.SyncFrom(npc);
  GetPreloadAddress(display, newAddress, ignoreCache);
}

void NpcAssetAddress::GetPreloadAddress(
    const NpcDisplayData& display, Set<std::string>& newAddress, bool ignoreCache) {
  HeroAssetAddress::AddAddress(GetPrefabAddress(display), newAddress, ignoreCache);
  for (bool left : {false, true}) {
    EquipmentAssetAddress look;
    GetWeaponAddress(display, left, look);
    HeroAssetAddress::AddAddress(look.effect, newAddress, ignoreCache);
    HeroAssetAddress::AddAddress(look.equipPrefab, newAddress, ignoreCache);
  }
}

std::string NpcAssetAddress::GetPrefabAddress(const NpcDisplayData& display) {
  return display.prefab.empty() ? "" : "NPC/Prefab/" + display.prefab;
}

// With the prefabName "saber", a type for both hands gives "NPC/Prefab/saber_l" and
// "NPC/Prefab/saber_r"; another type gives "NPC/Prefab/saber" for the left hand and nothing for
// the right.
void NpcAssetAddress::GetWeaponAddress(
    const NpcDisplayData& display, bool isLeftWeapon, EquipmentAssetAddress& info) {
  info.Clear();
  const auto& row = display.weaponConfig;
  if (!row) return;
  if (fillsBothHands(row->equipType))
    info.equipPrefab = "NPC/Prefab/" + row->prefabName + (isLeftWeapon ? "_l" : "_r");
  else if (isLeftWeapon)
    info.equipPrefab = "NPC/Prefab/" + row->prefabName;
  // An effect needs a weapon in the same hand, and a name of blanks counts as none.
  if (info.equipPrefab.empty() || trimmed(row->equipEffect).empty()) return;
  info.effect = row->equipEffect;
  info.effectMountPoint = row->effectMountPoint;
}

Ref<NpcConstructer> NpcConstructer::NewNpcConstructer(
    const Ref<DAONPC>& npc, const Ref<Node>& parent, const std::string& name, float showScale) {
  auto made = NewNode(name.empty() ? "npc" : name, parent.get(), showScale)->add<NpcConstructer>();
  made->characterType = CharacterType::NPC;
  made->displayData.SyncFrom(npc);
  made->npc = npc;
  return made;
}

void NpcConstructer::CollectDependences(Set<std::string>& address, bool, bool) {
  // OnConstruct reads only displayData, so a changed record reaches the model through this step.
  displayData.SyncFrom(npc);
  NpcAssetAddress::GetPreloadAddress(displayData, address, true);
}

void NpcConstructer::OnConstruct() {
  auto old = Skeleton ? Ref<Node>(&Skeleton->node()) : nullptr;
  int layer = old ? old->layer : 0;
  auto model = old;
  if (!old || displayData.prefab != oldPrefabName_) {
    std::string address = NpcAssetAddress::GetPrefabAddress(displayData);
    model = ActorAssetProvider::BorrowSceneObject(address, &node());
    oldPrefabName_ = model ? displayData.prefab : std::string();  // a missing one may come with an update
    if (!model) model = ActorAssetProvider::StandInFor(address, &node());
  }
  // Hand 0 is the left one, in oldAsset as in hangPointName. A list with too few bones gives an
  // empty name.
  for (int hand : {0, 1}) {
    EquipmentAssetAddress look;
    NpcAssetAddress::GetWeaponAddress(displayData, hand == 0, look);
    EquipmentAssetEntry& entry = oldAsset[hand];
    entry.Remove();
    entry.equipment = ActorAssetProvider::BorrowSceneObject(look.equipPrefab);
    entry.MakeEffect(look);
    const auto& places = displayData.hangPointName;
    entry.PlaceEquipment(model, places.hasIndex(hand) ? places[hand] : "");
    entry.PlaceEffect(model);
  }
  // The old model goes only after both weapon entries were emptied and filled again for the new
  // one. A kept model is the same node and has to stay.
  if (old && old != model) destroyNow(old);
  Skeleton = actorOn(model, characterType);
  // The weapons, and perhaps the model, are new since the layer was read, so it is set again; a
  // first build gets 0.
  SetLayer(layer);
}

Ref<MonsterConstructer> MonsterConstructer::NewMonsterConstructer(
    const Ref<ConfigMonsterShape>& config, const Ref<Node>& parent, const std::string& name) {
  auto made = NewNode(name.empty() ? "monster" : name, parent.get())->add<MonsterConstructer>();
  made->characterType = CharacterType::MONSTER;
  made->Setup(config);
  return made;
}

void MonsterConstructer::Setup(const Ref<ConfigMonsterShape>& monster) {
  // A missing row is refused like a second one, so monster_ never changes once it is set.
  if (!monster || monster_) throw Failure("暂时不支持换DAOHERO");
  monster_ = monster;
}

void MonsterConstructer::CollectDependences(Set<std::string>& address, bool, bool) {
  HeroAssetAddress::AddAddress(Addresses::GetMonsterAddress(monster_->model), address, true);
}

void MonsterConstructer::OnConstruct() {
  if (Skeleton) destroyNow(Ref<Node>(&Skeleton->node()));
  // Cleared before the address is looked at, because an empty address ends the build without a
  // model.
  Skeleton = nullptr;
  auto address = Addresses::GetMonsterAddress(monster_->model);
  if (address.empty()) return;  // it is not meant to be seen
  auto model = ActorAssetProvider::BorrowSceneObject(address, &node());
  if (!model) model = ActorAssetProvider::StandInFor(address, &node());
  Skeleton = actorOn(model, characterType);
}

}  // namespace Kiv::Game
