#include "features/inventory/InventoryModel.h"

#include "core/Ordering.h"
#include "engine/data.h"
#include "features/tracking/shared/TrackEvents.h"
#include "framework/messages/GameNotifyIds.h"
#include "net/ProtocolIds.h"

namespace Kiv::Models {

namespace {

constexpr const char* NEW_IDS = "wex.inventory.new.ids";
constexpr const char* NEW_ID_SPEREATOR = ";";

constexpr GlobalCategory categorySortIndex[] = {
    GlobalCategory::BUNDLE,       GlobalCategory::EQUIP_FRAGMENT,
    GlobalCategory::WEAPON,       GlobalCategory::HELMET,
    GlobalCategory::BODY,         GlobalCategory::GLOVE,
    GlobalCategory::FEET,         GlobalCategory::CLOTHS_FASHION,
    GlobalCategory::GOODS_EXP,    GlobalCategory::RUNE_ATTR,
    GlobalCategory::MATERIAL,     GlobalCategory::GOODS,
    GlobalCategory::DUNBEON_KEY,  GlobalCategory::GOD,
    GlobalCategory::GOODS_SPEEDUP};

/// Those without a place in the table stand behind it, high numbers first.
int placeOf(GlobalCategory category) {
  auto place = std::ranges::find(categorySortIndex, category);
  return place != std::end(categorySortIndex) ? int(place - categorySortIndex) : 1000 - int(category);
}

/// Expired ones first, then those with the least time left.
int compareExpiry(const DAOItem& a, const DAOItem& b) {
  int64_t leftA = 0, leftB = 0;
  bool isOverA = a.OutOfDate(leftA), isOverB = b.OutOfDate(leftB);
  if (isOverA || isOverB) return isOverB - isOverA;
  return leftA < leftB ? -1 : leftA > leftB ? 1 : 0;
}

}  // namespace

// Keeping up with the server

const List<Ref<DAOItem>>& InventoryModel::inventory() const {
  static const List<Ref<DAOItem>> none;
  return GameAccount ? GameAccount->items : none;
}

void InventoryModel::LoginReset(const Ref<DAOGameAccount>& loginPack) {
  GameAccount = loginPack;
  SetItemNewTag();
}

void InventoryModel::Sync(const ChunkNode& chunk) {
  if (!Syncable(chunk.chunk) || !GameAccount) return;
  change(read<Ref<DAOItem>>(chunk.data), chunk.op);
  notifier->SendNotify(GameNotifyIds::S2C_SYNC_ITEM);
}

void InventoryModel::change(const Ref<DAOItem>& item, ChunkOp op) {
  auto& items = GameAccount->items;
  int index = items.indexWhere([&](const Ref<DAOItem>& each) { return each->id == item->id; });
  switch (op) {
    case ChunkOp::CHUNK_OPERATION_ADD:
      item->IsNew = true;
      items.add(item);
      notifier->SendNotify(GameNotifyIds::S2C_BUY_ITEM, item);
      break;
    case ChunkOp::CHUNK_OPERATION_MODIFY:
      if (index >= 0)
        items[index]->Copy(*item);
      else
        items.add(item);
      break;
    case ChunkOp::CHUNK_OPERATION_DELETE:
      if (index < 0) return;
      items.removeAt(index);
      notifier->SendNotify(GameNotifyIds::S2C_DELETE_ITEM, item->id);
      break;
    default:
      break;
  }
}

// Questions

int InventoryModel::FindItemAmountByConfig(int configId) const {
  int sum = 0;
  for (auto& item : inventory())
    if (item->configId == configId) sum += item->amount;
  return sum;
}

int InventoryModel::GetItemGroupAmount(int type, int subType, int attr, int level) const {
  auto passes = [](int wanted, int value) { return wanted < 1 || wanted == value; };
  int sum = 0;
  for (auto& item : inventory())
    if (auto row = item->Config();
        row && passes(type, int(row->type)) && passes(subType, row->subType) &&
        passes(attr, int(row->attr)) && passes(level, row->level))
      sum += item->amount;
  return sum;
}

Ref<DAOItem> InventoryModel::FindBestRuneInBag(const ConfigItem& rune) const {
  Ref<DAOItem> best;
  for (auto& item : inventory()) {
    auto row = item->Config();
    if (!row || row->type != rune.type || row->subType != rune.subType || row->attr != rune.attr) continue;
    if (!best || row->level > best->Config()->level) best = item;
  }
  return best;
}

// Order

int InventoryModel::SortItemBase(const Ref<DAOItemBase>& a, const Ref<DAOItemBase>& b) {
  if (a->IsNew != b->IsNew) return b->IsNew - a->IsNew;
  if (a->IsEquipment() && b->IsEquipment()) return SortEquipment(a.to<DAOEquipment>(), b.to<DAOEquipment>());
  auto categoryA = a->Category(), categoryB = b->Category();
  if (categoryA == categoryB && a->IsEquipment() == b->IsEquipment())
    return SortItem(a.to<DAOItem>(), b.to<DAOItem>());
  return placeOf(categoryA) - placeOf(categoryB);
}

int InventoryModel::SortEquipment(const Ref<DAOEquipment>& a, const Ref<DAOEquipment>& b) {
  auto rowA = a->Config(), rowB = b->Config();
  int byRow =
      rowA && rowB
          ? FirstDifference({rowB->bgColor - rowA->bgColor, rowB->star - rowA->star,
                             int(rowA->type) - int(rowB->type), rowB->level - rowA->level})
          : bool(rowB) - bool(rowA);
  return byRow != 0 ? byRow : b->configId - a->configId;
}

int InventoryModel::SortItem(const Ref<DAOItem>& a, const Ref<DAOItem>& b) {
  auto rowA = a->Config(), rowB = b->Config();
  if (!rowA || !rowB) return FirstDifference({bool(rowB) - bool(rowA), a->configId - b->configId});
  int bySubType = rowA->subType - rowB->subType;
  if (rowA->type == GlobalCategory::DUNBEON_KEY) bySubType = -bySubType;
  return FirstDifference(
      {rowA->type == GlobalCategory::BUNDLE ? compareExpiry(*a, *b) : 0, bySubType,
       a->configId - b->configId});
}

// What the player has not seen

void InventoryModel::SetItemNewTag() {
  std::string stored = preferences().text(NEW_IDS);
  if (trimmed(stored).empty()) return;
  auto ids = split(stored, NEW_ID_SPEREATOR);
  for (auto& item : inventory()) item->IsNew = ids.contains(item->id);
}

void InventoryModel::SaveItemNewTag() {
  if (!GameAccount) return;
  auto fresh = inventory().where([](const Ref<DAOItem>& item) { return item->IsNew; });
  std::string ids = join(fresh.map([](const Ref<DAOItem>& item) { return item->id; }), NEW_ID_SPEREATOR);
  if (ids == preferences().text(NEW_IDS)) return;
  preferences().set(NEW_IDS, ids);
  preferences().save();
}

// Requests

void InventoryModel::SellItem(const std::string& id, int amount, Action<const JsonValue&> callback) {
  Action<const JsonValue&> onSold{
      this, [this, callback](const JsonValue& data) {
        notifier->SendNotify(GameNotifyIds::S2C_ITEM_SELL);
        callback(data);
      }};
  Post(ProtocolIds::SELL_ITEM, {"id", id, "amount", amount}, std::move(onSold));
}

void InventoryModel::UseItem(const std::string& id, int amount, Action<const JsonValue&> callback) {
  Post(ProtocolIds::USE_ITEM, {"id", id, "amount", amount}, std::move(callback));
}

void InventoryModel::UseHeroItem(
    const std::string& id, int amount, const std::string& heroId, Action<const JsonValue&> callback) {
  Post(ProtocolIds::USE_ITEM, {"id", id, "amount", amount, "heroId", heroId}, std::move(callback));
}

void InventoryModel::UserBundleItem(
    const std::string& id, int amount, const List<std::string>& chosen, Action<const JsonValue&> callback) {
  Post(ProtocolIds::USE_ITEM, {"id", id, "amount", amount, "index", "[" + join(chosen, ",") + "]"},
       std::move(callback));
}

void InventoryModel::UseExpItems(
    const std::string& heroId, const List<int>& configIds, const List<int>& counts,
    Action<const JsonValue&> callback, Action<RequestEnd> onFinish) {
  Post(ProtocolIds::ITEM_USE_EXP, {"ids", write(configIds), "counts", write(counts), "heroId", heroId},
       std::move(callback), std::move(onFinish));
}

void InventoryModel::EquipResolve(const Ref<DAOEquipment>& equip, Action<const JsonValue&> callback) {
  using namespace NSThirdSDK;
  constexpr int count = 2;
  int source = TrackEventEquipment::CurrentUiSource();
  notifier->SendNotify(
      GameNotifyIds::TRACK_EVENT,
      TrackEventEquipment::New(TrackEventConstants::ACTION_BREAKDOWN, equip->configId, count, source));
  Post(ProtocolIds::EQUIP_RESOLVE, {"equipId", equip->id}, std::move(callback));
}

}  // namespace Kiv::Models
