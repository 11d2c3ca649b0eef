#include "battle/requests/BattleRequestRecord.h"

#include "engine/core/class_tables.h"

ENGINE_ENUM(Kiv::Game::Enum::BattleType,
            (NONE, PVE, PVE_RETRY, DUNGEON, DUNGEON_RETRY, PVP, PVP_REVENGE, PVP_SPAR, HIDELEVEL, PAGODA,
             CLAN_HUNTING, CLAN_HUNTING_PRIVATE))

namespace Kiv::Battle3 {
namespace {

/// A number, or the name that an enumeration has.
Opt<int> battleTypeOf(const std::string& text) {
  if (auto number = parseNumber(text)) return number;
  auto named = enumValue(typeid(BattleType), trimmed(text));
  return named ? Opt<int>(int(*named)) : Opt<int>();
}

}  // namespace

void BattleRequestRecord::Record(BattleType type, int config, int64_t battle, int64_t room) {
  battleType = type;
  configId = config;
  battleId = battle;
  roomId = room;
}

std::string BattleRequestRecord::text() const {
  return format("{0}|{1}|{2}|{3}|{4}", VERSION, battleId, roomId, int(battleType), configId);
}

bool BattleRequestRecord::Read(const std::string& text) {
  auto parts = split(text, "|");
  if (parts.size() < 2) return false;
  Clear();
  if (parts.size() < 5 || parseNumber(parts[0]).orElse(0) != VERSION) return false;
  auto battle = parseNumber<int64_t>(parts[1]), room = parseNumber<int64_t>(parts[2]);
  auto type = battleTypeOf(parts[3]), config = parseNumber(parts[4]);
  if (!battle || !room || !type || !config) return false;
  Record(BattleType(*type), *config, *battle, *room);
  isRecovery = true;
  return true;
}

}  // namespace Kiv::Battle3
