#include "demo/server/features/arena.h"

#include "demo/server/features/townsfolk.h"
#include "demo/server/tables.h"

namespace demo {

int64_t medals(Account& account) { return whole(arenaRecord(account), "arenaMedal"); }

void earnMedals(Call& call, int64_t amount) {
  int64_t left = medals(call.account()) + amount;
  if (left < 0) throw Refusal{notEnough};
  arenaRecord(call.account())["arenaMedal"] = left;
  call.sync(ChunkType::CHUNK_TYPE_ARENA_DATA, ChunkOp::CHUNK_OPERATION_MODIFY, arenaRecord(call.account()));
}

}  // namespace demo
