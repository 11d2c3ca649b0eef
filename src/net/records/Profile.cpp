/*
 * Builds another player's card from the JSON of a reply and resolves the ids in it. FromProfile
 * reads the fields one by one, and GuardTeam then matches the guard formation against the heroes
 * and NPC heroes of the same card through FindFighter. Dress fills a hero's worn pieces from a
 * given list by way of PiecesOf.
 */
#include "net/records/Profile.h"

#include "engine/data/records.h"

ENGINE_CLASS(Kiv::Controllers::CheckRankingData, (),
             (heros, npcList, name, level, point, uuid, idCode, accountId, icon, iconBorder, equipmentList,
              pvpGuardPos, pvePos))

namespace Kiv::Controllers {
namespace {

template <class T>
void take(T& field, const JsonValue& profile, std::string_view key) {
  if (auto sent = find(profile, key)) readInto(field, *sent);
}

template <class T>
void takeList(List<Ref<T>>& field, const JsonValue& profile, std::string_view key) {
  take(field, profile, key);
  field.removeWhere([](const Ref<T>& record) { return !record; });
}

}  // namespace

Ref<CheckRankingData> CheckRankingData::FromProfile(const JsonValue& profile) {
  auto card = make<CheckRankingData>();
  take(card->name, profile, "name");
  take(card->level, profile, "level");
  take(card->point, profile, "point");
  take(card->uuid, profile, "uuid");
  take(card->idCode, profile, "idCode");
  take(card->accountId, profile, "accountId");
  take(card->icon, profile, "icon");
  // The reply's key differs from the field's name here, as it does for heroList below.
  take(card->iconBorder, profile, "border");
  takeList(card->heros, profile, "heroList");
  takeList(card->npcList, profile, "npcList");
  takeList(card->equipmentList, profile, "equipmentList");
  takeList(card->pvpGuardPos, profile, "pvpGuardPos");
  // Cut after the empty entries are gone, so five entries with one null among them still give four
  // heroes.
  if (card->heros.size() > MAX_HEROES) card->heros = card->heros.slice(0, MAX_HEROES);
  return card;
}

List<Ref<DAOHero>> CheckRankingData::GuardTeam() const {
  List<Ref<DAOHero>> team;
  for (const Ref<DAOBattlePos>& place : pvpGuardPos) {
    if (!place) continue;
    if (auto member = FindFighter(place->roleType, place->heroId, heros, npcList)) team.add(member);
  }
  return team;
}

}  // namespace Kiv::Controllers

namespace Kiv::Model::Dao {

// The result keeps the length and order of the ids, so a position still means the same slot. An
// empty id gives none, even if a piece has an empty id as well.
List<Ref<DAOEquipment>> PiecesOf(const List<std::string>& ids, const List<Ref<DAOEquipment>>& pieces) {
  return ids.map([&](const std::string& id) -> Ref<DAOEquipment> {
    return pieces.find([&](const Ref<DAOEquipment>& piece) {
      return piece && !id.empty() && piece->id == id;
    });
  });
}

void Dress(DAOHero& hero, const List<Ref<DAOEquipment>>& pieces) {
  hero.equipments = PiecesOf(hero.equipmentIds, pieces);
  hero.fashions = PiecesOf(hero.clothesIds, pieces);
}

}  // namespace Kiv::Model::Dao
