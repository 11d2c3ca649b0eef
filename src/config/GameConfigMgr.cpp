#include "config/GameConfigMgr.h"
#include "config/Lookup.h"
#include "engine/data.h"
#include "engine/script/members.h"
#include "framework/assets/ResourceManager.h"

namespace Kiv::Config {
namespace {

Ref<ConfigShowDrop> showDrop(const List<Ref<ConfigDropItem>>& items, int id) {
  auto shown = make<ConfigShowDrop>();
  shown->showReward = id;
  shown->DropItem = items.find([&](const Ref<ConfigDropItem>& item) { return item->dropId == id; });
  return shown;
}

}  // namespace

GameConfigMgr::~GameConfigMgr() { LoadedTables::use(nullptr); }

Task<> GameConfigMgr::Deserialize() {
  const std::string address = "Export/Config/gameconfig";
  Ref<TextAsset> asset = co_await ResourceManager::LoadAsset<TextAsset>(address);
  ResourceManager::ReleaseAsset(address);  // the text is needed only here, whatever comes of it
  if (!asset) throw Failure("there are no game tables at " + address);
  Load(asset->text);
}

void GameConfigMgr::Load(const std::string& text) {
  auto document = read<Ref<GameConfigNew>>(text, ReadMode::Strict);
  if (!document) throw Failure("the game tables are empty");
  config_ = document;
  Prepare();
  protectFromScripts(document);
}

void GameConfigMgr::Prepare() {
  if (!config_) return;
  fillEquipmentSets();  // first: the pieces are indexed by their set
  LoadedTables::use(make<LoadedTables>(config_));
  rankInventory();
  relateAttributes();
  fillShownRewards();
}

void GameConfigMgr::fillEquipmentSets() {
  for (const Ref<ConfigEquipGroup>& set : present(config_->EquipGroups))
    for (int id : set->items)
      if (Ref<ConfigEquipment> piece = config_->ConfigEquipments.find(id)) piece->equipGroup = set->id;
}

void GameConfigMgr::relateAttributes() {
  attributeRelations.clear();
  for (const Ref<ConfigJobAttrRelation>& row : present(config_->AttrRelations)) {
    Map<AttributeName, Ref<ConfigAttrRelation>> relations;
    for (const Ref<ConfigAttrRelation>& relation : present(row->relations))
      relations.set(relation->primaryAttr, relation);
    attributeRelations.set(row->job, std::move(relations));
  }
}

void GameConfigMgr::fillShownRewards() {
  for (const auto& [id, drop] : config_->ConfigDrop) {
    if (!drop || drop->showReward.empty()) continue;
    List<Ref<ConfigDropItem>> items;
    FindDropItems(items, drop);
    drop->showRewards = drop->showReward.map([&](int shown) { return showDrop(items, shown); });
  }
}

}  // namespace Kiv::Config
