#include "config/Lookup.h"
#include <bit>

namespace Kiv::Config {
namespace {

const LoadedTables* inUse = nullptr;

std::vector<detail::IndexMaker>& indexMakers() {
  static std::vector<detail::IndexMaker> makers;
  return makers;
}

void flatten(const GameConfigNew& tables, const ConfigDrop& drop, std::vector<const ConfigDrop*>& path,
             List<Ref<ConfigDropItem>>& items);

void flattenNested(const GameConfigNew& tables, int dropId, std::vector<const ConfigDrop*>& path,
                   List<Ref<ConfigDropItem>>& items) {
  Ref<ConfigDrop> nested = tables.ConfigDrop.find(dropId);
  if (!nested) return logError(format("Drop 表错误:BUNDLE {0} 查询失败", dropId));
  if (std::ranges::find(path, nested.raw()) != path.end())
    return logError(format("ConfigDrop[{0}] contains itself", dropId));
  flatten(tables, *nested, path, items);
}

void flatten(const GameConfigNew& tables, const ConfigDrop& drop, std::vector<const ConfigDrop*>& path,
             List<Ref<ConfigDropItem>>& items) {
  path.push_back(&drop);
  for (const Ref<ConfigDropRecord>& record : present(drop.dropItems)) {
    for (const Ref<ConfigDropItem>& item : present(record->dropItems)) {
      if (record->type == RewardCategory::BUNDLE) {
        flattenNested(tables, item->dropId, path, items);
      } else {
        item->dropType = record->type;
        items.add(item);
      }
    }
  }
  path.pop_back();
}

}  // namespace

void RowIndex::finish() {
  if (rows_.empty()) return;
  heads_.assign(std::bit_ceil(rows_.size() + rows_.size() / 2), None);
  for (size_t i = rows_.size(); i-- > 0;) {  // backwards, so that chains run in the order of the table
    uint32_t& head = heads_[rows_[i].hash & (heads_.size() - 1)];
    rows_[i].next = head;
    head = uint32_t(i);
  }
}

int detail::enlistIndex(IndexMaker make) {
  indexMakers().push_back(make);
  return int(indexMakers().size()) - 1;
}

LoadedTables::LoadedTables(Ref<GameConfigNew> document) : document(std::move(document)) {
  rankInventory();
  relateAttributes();
  fillShownRewards();
  fillEquipmentSets();

  indexes.resize(indexMakers().size());
  for (size_t i = 0; i < indexes.size(); ++i) {
    indexMakers()[i](*this->document, indexes[i]);
    indexes[i].finish();
  }
}

const LoadedTables& LoadedTables::current() {
  static const auto* none = new LoadedTables(make<GameConfigNew>());
  return inUse ? *inUse : *none;
}

void LoadedTables::use(Ref<LoadedTables> tables) {
  static auto* kept = new Ref<LoadedTables>;
  *kept = std::move(tables);
  inUse = kept->raw();
}

void LoadedTables::rankInventory() {
  int rank = 0;
  auto add = [&](int category, int kind) {
    ++rank;
    if (sortRanks.has({category, kind}))
      logError(format("InventorySorts: {0}_{1} stands twice, the first place counts", category, kind));
    else
      sortRanks.set({category, kind}, rank);
  };
  for (const Ref<ConfigInventorySort>& row : present(document->InventorySorts)) {
    if (!row->itemAttr.empty() && row->itemAttr[0] >= 1) {
      for (int attribute : row->itemAttr) add(row->type, attribute);
    } else {
      for (int kind : row->subType)
        if (kind != 0) add(row->type, kind);
    }
  }
}

void LoadedTables::relateAttributes() {
  for (const Ref<ConfigJobAttrRelation>& row : present(document->AttrRelations)) {
    Map<AttributeName, Ref<ConfigAttrRelation>> relations;
    for (const Ref<ConfigAttrRelation>& relation : present(row->relations))
      relations.set(relation->primaryAttr, relation);
    attributeRelations.set(row->job, std::move(relations));
  }
}

void LoadedTables::fillShownRewards() {
  for (const auto& [id, drop] : document->ConfigDrop) {
    if (!drop || drop->showReward.empty()) continue;
    List<Ref<ConfigDropItem>> items;
    flattenDrop(*document, drop, items);
    drop->showRewards = drop->showReward.map([&](int shown) {
      auto reward = make<ConfigShowDrop>();
      reward->showReward = shown;
      reward->DropItem = items.find([&](const Ref<ConfigDropItem>& item) { return item->dropId == shown; });
      return reward;
    });
  }
}

void LoadedTables::fillEquipmentSets() {
  for (const Ref<ConfigEquipGroup>& set : present(document->EquipGroups))
    for (int id : set->items)
      if (Ref<ConfigEquipment> piece = document->ConfigEquipments.find(id)) piece->equipGroup = set->id;
}

void flattenDrop(const GameConfigNew& tables, const Ref<ConfigDrop>& drop, List<Ref<ConfigDropItem>>& items) {
  std::vector<const ConfigDrop*> path;
  flatten(tables, *drop, path, items);
}

}  // namespace Kiv::Config
