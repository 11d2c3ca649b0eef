/*
 * Sorts the changes of a reply by the turn of the request that brought them. Each record gets a
 * text key, and the last turn accepted under that key decides. What is current stays in the
 * caller's list.
 */
#include "net/RecordOrder.h"

#include <boost/json.hpp>

namespace Kiv::Networking::Impl {
namespace {

using enum ChunkType;
using Model::Domain::ChunkNode;

struct Kind {
  ChunkType type;
  const char* id;
};

/// Of all other types there is one record, which a change replaces whole.
constexpr Kind kinds[] = {
    {CHUNK_TYPE_HERO, "id"},         {CHUNK_TYPE_NPC, "npcId"},      {CHUNK_TYPE_EQUIP, "id"},
    {CHUNK_TYPE_ITEM, "id"},         {CHUNK_TYPE_BUILD, "id"},       {CHUNK_TYPE_MAIL, "mailId"},
    {CHUNK_TYPE_MISSION, "id"},      {CHUNK_TYPE_ACHIEVEMENT, "id"}, {CHUNK_TYPE_SEVEN_DAY_MISSION, "id"},
    {CHUNK_TYPE_CHAPTER, "configId"}};

/// Each of these brings the purchases in all shops.
constexpr ChunkType purchases[] = {
    CHUNK_TYPE_SHOP_BLACK_MARKET, CHUNK_TYPE_SHOP_ARENA,  CHUNK_TYPE_SHOP_GUILD,    CHUNK_TYPE_SHOP_EXCHANGE,
    CHUNK_TYPE_SHOP_RECHARGE,     CHUNK_TYPE_SHOP_GIFT,   CHUNK_TYPE_SHOP_ACTIVITY, CHUNK_TYPE_SHOP_VIP,
    CHUNK_TYPE_SHOP_PAGODA,       CHUNK_TYPE_SHOP_WISHING};

std::string recordOf(ChunkType type, const JsonValue& data) {
  // All shops share one key, so purchases in one shop at turn 5 make those of another at turn 4
  // outdated.
  if (std::ranges::count(purchases, type)) type = purchases[0];
  auto kind = std::ranges::find(kinds, type, &Kind::type);
  auto id = kind == std::end(kinds) ? Opt<const JsonValue&>() : find(data, kind->id);
  return std::to_string(int(type)) + (id ? " " + textOf(*id) : "");
}

}  // namespace

RecordOrder::Changes RecordOrder::TakeOutdated(Changes& changes, int64_t turn) {
  Changes current, outdated;
  List<std::string> taken;
  auto isCurrent = [&](ChunkType type, const JsonValue& data) {
    std::string record = recordOf(type, data);
    // An equal turn is outdated too, which catches a repeated reply. An unknown record counts as
    // 0, so turns must be above 0.
    if (turns_.orElse(record, 0) >= turn) return false;
    taken.add(record);
    return true;
  };
  for (ChunkNode& change : changes) {
    if (change.chunk != CHUNK_TYPE_CHAPTER || !change.data.is_array()) {
      (isCurrent(change.chunk, change.data) ? current : outdated).add(std::move(change));
      continue;
    }
    boost::json::array stages;  // several come in one change
    // Stages are judged one by one, since a late answer may be news for one and old for another.
    for (JsonValue& stage : change.data.get_array())
      if (isCurrent(change.chunk, stage)) stages.push_back(std::move(stage));
    current.add({change.chunk, change.op, std::move(stages)});
  }
  // Noted only after the loop, or a second change of the same record in this reply would be
  // outdated by the first.
  for (const std::string& record : taken) turns_.set(record, turn);
  changes = std::move(current);
  return outdated;
}

}  // namespace Kiv::Networking::Impl
