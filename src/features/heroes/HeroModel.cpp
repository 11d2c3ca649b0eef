/*
 * Keeps the account's hero list in step with chunks from the server and answers lookups on it.
 * Sync reads a record, UpdateGameAccount adds it, copies it over the known one or removes that,
 * and listeners are told through the notifier. Heroes name their worn pieces by id, so
 * FillEquipment resolves these against the account's equipment when a hero is added, changed or
 * reset at login. The helmet functions keep a separate choice for each account and hero in the
 * preferences.
 */
#include "features/heroes/HeroModel.h"

#include "core/GameConstants.h"
#include "engine/data.h"
#include "framework/messages/GameNotifyIds.h"

namespace Kiv::Models {

namespace {

constexpr int HERO_COUNT_TRIGGER = 10;  // of the guides
constexpr const char* HELMET_HIDDEN = "1";
constexpr const char* HELMET_SHOWN = "2";

}  // namespace

// Keeping up with the server

void HeroModel::Sync(const ChunkNode& chunk) {
  // Without an account there is no list to change, so the chunk is dropped.
  if (!Syncable(chunk.chunk) || !accountModel->GameAccount) return;
  UpdateGameAccount(read<Ref<DAOHero>>(chunk.data), chunk.op);
  notifier->SendNotify(GameNotifyIds::S2C_SYNC_HERO);
}

void HeroModel::UpdateGameAccount(const Ref<DAOHero>& hero, ChunkOp op) {
  int index = -1;
  switch (op) {
    case ChunkOp::CHUNK_OPERATION_ADD:
      return add(hero);
    case ChunkOp::CHUNK_OPERATION_MODIFY:
      return modify(*hero);
    case ChunkOp::CHUNK_OPERATION_DELETE:
      if (FindHero(hero->id, index)) accountModel->GameAccount->heros.removeAt(index);
      return;
    default:
      return;
  }
}

void HeroModel::add(const Ref<DAOHero>& hero) {
  if (FindHero(hero->id)) {
    logError("add a aleady exists hero,id:" + hero->id + ",opreation cancel");
    return;
  }
  // The hero is in the list and has his pieces before HeroJoined and the guides hear of him, so
  // listeners find him complete and already counted.
  accountModel->GameAccount->heros.add(hero);
  FillEquipment(*hero);
  InitHideHelment(*hero);
  HeroJoined(hero);
  notifier->SendNotify(
      GameNotifyIds::NEWBIE_GUIDE_CHECK_TRIGGER_TIME, HERO_COUNT_TRIGGER, FindAllHero().size());
}

// In place, so that whoever holds the record sees what is new.
void HeroModel::modify(const DAOHero& hero) {
  auto known = FindHero(hero.id);
  if (!known) return;
  // CopyFrom overwrites the level, so the old one is kept to recognise a rise. Both messages go
  // out after the pieces are resolved, the general update first.
  int oldLevel = known->level;
  known->CopyFrom(hero);
  FillEquipment(*known);
  notifier->SendNotify(GameNotifyIds::S2C_HERO_UPDATE, known);
  if (oldLevel < known->level) notifier->SendNotify(GameNotifyIds::S2C_HERO_LEVEL_UP, known);
}

// Goes by accountModel and not by the argument, so the account must be in place there by the time
// this runs.
void HeroModel::LoginReset(const Ref<DAOGameAccount>&) {
  heroRecycle.clear();
  for (auto& hero : FindAllHero()) FillEquipment(*hero);
}

void HeroModel::FillEquipment(DAOHero& hero) const {
  FillSlots(hero.equipments, hero.equipmentIds);
  FillFashions(hero);
}

void HeroModel::FillFashions(DAOHero& hero) const {
  if (hero.clothesIds.empty()) hero.clothesIds.resize(GameConstants::EQUIP_SLOT_MAX_COUNT);
  FillSlots(hero.fashions, hero.clothesIds);
}

// The worn list grows to the number of ids but does not shrink. An id that matches no owned piece
// sets its slot to null.
void HeroModel::FillSlots(List<Ref<DAOEquipment>>& worn, const List<std::string>& ids) const {
  auto& owned = accountModel->GameAccount->equipments;
  if (worn.size() < ids.size()) worn.resize(ids.size());
  for (int i = 0; i < ids.size(); ++i)
    if (!ids[i].empty())
      worn[i] = owned.find([&](const Ref<DAOEquipment>& piece) { return piece->id == ids[i]; });
}

// Questions

const List<Ref<DAOHero>>& HeroModel::FindAllHero() const {
  // Stands in while there is no account, so callers can loop without a check. Otherwise the
  // account's own list is returned by reference and changes with it.
  static const List<Ref<DAOHero>> none;
  auto account = accountModel->GameAccount;
  return account ? account->heros : none;
}

Ref<DAOHero> HeroModel::FindHero(const std::string& id) const {
  int index;
  return FindHero(id, index);
}

Ref<DAOHero> HeroModel::FindHero(const std::string& id, int& index) const {
  // A failed search gives -1, which hasIndex refuses in FindHeroByIndex, so the result is null.
  index = FindAllHero().indexWhere([&](const Ref<DAOHero>& hero) { return hero->id == id; });
  return FindHeroByIndex(index);
}

Ref<DAOHero> HeroModel::FindHeroByIndex(int index) const {
  auto& heroes = FindAllHero();
  return heroes.hasIndex(index) ? heroes[index] : nullptr;
}

int HeroModel::FindHeroIndex(const std::string& id) const {
  int index;
  FindHero(id, index);
  return std::max(index, 0);
}

Ref<DAOHero> HeroModel::FindHeroOrNpc(const std::string& id) const {
  if (auto hero = FindHero(id)) return hero;
  auto account = accountModel->GameAccount;
  if (!account) return {};
  return account->npcs.find([&](const Ref<DAONPC>& npc) { return npc->id == id; });
}

int HeroModel::FindHeroMaxLevel() const {
  int highest = 0;
  for (auto& hero : FindAllHero()) highest = std::max(highest, hero->level);
  return highest;
}

// Compares resolved pieces, not equipmentIds, so FillEquipment must have run before. Empty slots
// are null and are skipped.
Ref<DAOHero> HeroModel::FindHeroByEquipment(const std::string& equipmentId) const {
  return FindAllHero().find([&](const Ref<DAOHero>& hero) {
    return hero->equipments.any([&](const Ref<DAOEquipment>& piece) {
      return piece && piece->id == equipmentId;
    });
  });
}

bool HeroModel::IsEquiptEquipment(int configId) const {
  return FindAllHero().any([&](const Ref<DAOHero>& hero) {
    return hero && hero->equipments.any([&](const Ref<DAOEquipment>& piece) {
      return piece && piece->configId == configId;
    });
  });
}

Ref<DAOHero> HeroModel::FindHeroFromRecycle(const std::string& id, bool remove) {
  // The reference taken here keeps the record alive after its removal from the map.
  auto hero = heroRecycle.find(id);
  if (hero && remove) heroRecycle.remove(id);
  return hero;
}

Ref<DAOSkill> HeroModel::FindHeroUnlockSkill(const Ref<DAOHero>& hero, int skillId) const {
  if (!hero) return {};
  return hero->unlockSkills.find([&](const Ref<DAOSkill>& skill) { return skill->id == skillId; });
}

// Helmets

std::string HeroModel::helmetKey(const std::string& heroId) const {
  // The account id is part of the key, so that two accounts on one device keep separate choices.
  return accountModel->GameAccount->accountId + heroId;
}

// Leaves a stored choice alone. Otherwise it carries over the one from the older scope, and with
// neither the helmet counts as shown.
void HeroModel::InitHideHelment(const DAOHero& hero) {
  std::string key = helmetKey(hero.id);
  if (!preferences().text(key).empty()) return;
  SetShowHelment(hero.id, preferences().scope("helmets").text(key) == HELMET_HIDDEN);  // its older place
}

// May write to the preferences, as InitHideHelment first stores a choice where there is none.
bool HeroModel::IsShowHelment(const DAOHero& hero) {
  InitHideHelment(hero);
  return preferences().text(helmetKey(hero.id)) == HELMET_SHOWN;
}

// Mind the second argument: true hides the helmet, contrary to what the method's name suggests.
void HeroModel::SetShowHelment(const std::string& heroId, bool hide) {
  preferences().set(helmetKey(heroId), hide ? HELMET_HIDDEN : HELMET_SHOWN);
}

}  // namespace Kiv::Models
