/*
 * Turns the text of the game tables into the rows that lookups read, and fills in members that
 * follow from other rows. Deserialize fetches the text and hands it to Load, which parses it,
 * drops null rows and publishes the document through LoadedTables. Prepare then works on the
 * published tables, so publishing has to come first. Null rows go before that, because the filling
 * steps use rows without checking them.
 */
#include "config/GameConfigMgr.h"
#include "config/Lookup.h"
#include "engine/data.h"
#include "engine/script/members.h"

namespace Kiv::Config {
namespace {

Ref<ConfigShowDrop> showDrop(const List<Ref<ConfigDropItem>>& items, int id) {
  auto shown = make<ConfigShowDrop>();
  shown->showReward = id;
  shown->DropItem = items.find([&](const Ref<ConfigDropItem>& item) { return item->dropId == id; });
  return shown;
}

/// Takes out the rows that are null. All references look alike, so this serves every table.
int dropEmptyRows(const TypeInfo& type, void* table) {
  using Row = Ref<Object>;
  // The casts are unchecked, so the table's kind and key type must pick the right one: list, map
  // by text, or else map by int.
  if (type.kind == TypeKind::List)
    return static_cast<List<Row>*>(table)->removeWhere([](const Row& row) { return !row; });
  auto isEmpty = [](const auto&, const Row& row) { return !row; };
  if (type.key->kind == TypeKind::Text)
    return static_cast<Map<std::string, Row>*>(table)->removeWhere(isEmpty);
  return static_cast<Map<int, Row>*>(table)->removeWhere(isEmpty);
}

void dropEmptyRows(GameConfigNew& document) {
  std::string found;
  // Offset plus the document's address gives the table itself, so each member has to be a list or
  // map of references.
  for (const Member& table : classOf<GameConfigNew>().members)
    if (int count = dropEmptyRows(*table.type, reinterpret_cast<char*>(&document) + table.offset))
      found += format(" {0} ({1})", table.name, count);
  if (!found.empty()) logWarning("the game tables have rows that are null, which are left out:" + found);
}

}  // namespace

// The tables are held by LoadedTables, not by this object, and would otherwise outlast it.
GameConfigMgr::~GameConfigMgr() { LoadedTables::use(nullptr); }

Ref<GameConfigNew> GameConfigMgr::config() const { return LoadedTables::loaded(); }

Task<> GameConfigMgr::Deserialize() {
  const std::string address = "Export/Config/gameconfig";
  Ref<TextAsset> asset = co_await catalogue().load<TextAsset>(address);
  if (!asset) throw Failure("there are no game tables at " + address);
  Load(asset->text);
}

void GameConfigMgr::Load(const std::string& text) {
  auto document = read<Ref<GameConfigNew>>(text, ReadMode::Strict);
  if (!document) throw Failure("the game tables are empty");
  dropEmptyRows(*document);
  LoadedTables::use(make<LoadedTables>(document));
  Prepare();
  LoadedTables::use(make<LoadedTables>(document));  // anew, as a script may have mended rows after looking
  protectFromScripts(document);
}

void GameConfigMgr::Prepare() {
  if (!config()) return;
  fillEquipmentSets();
  // By hunting first, then level: (1, 9) comes before (2, 1).
  config()->ClanHunting.sortBy([](const Ref<ConfigClanHunting>& row) {
    return std::pair(row->huntingId, row->level);
  });
  LoadedTables::use(make<LoadedTables>(config()));
  rankInventory();
  relateAttributes();
  fillShownRewards();
}

// Numbers without a piece are skipped; a piece listed in two sets keeps the later one.
void GameConfigMgr::fillEquipmentSets() {
  for (const Ref<ConfigEquipGroup>& set : tables().EquipGroups)
    for (int id : set->items)
      if (Ref<ConfigEquipment> piece = tables().ConfigEquipments.find(id)) piece->equipGroup = set->id;
}

void GameConfigMgr::relateAttributes() {
  // Otherwise jobs absent from newly loaded tables would keep their old relations.
  attributeRelations.clear();
  for (const Ref<ConfigJobAttrRelation>& row : tables().AttrRelations) {
    Map<AttributeName, Ref<ConfigAttrRelation>> relations;
    // dropEmptyRows cleans only the tables themselves, not lists inside a row.
    for (const Ref<ConfigAttrRelation>& relation : present(row->relations))
      relations.set(relation->primaryAttr, relation);
    attributeRelations.set(row->job, std::move(relations));
  }
}

void GameConfigMgr::fillShownRewards() {
  for (const auto& [id, drop] : tables().ConfigDrop) {
    if (drop->showReward.empty()) continue;
    List<Ref<ConfigDropItem>> items;
    FindDropItems(items, drop);
    drop->showRewards = drop->showReward.map([&](int shown) { return showDrop(items, shown); });
  }
}

}  // namespace Kiv::Config
