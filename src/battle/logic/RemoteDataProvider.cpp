#include "battle/logic/RemoteDataProvider.h"

namespace Kiv::Battle3::DataProvider {

void RemoteDataProvider::Prepare(Action<> onComplete) {
  room_->battleId = battleId;
  room_->roomId = roomId;
  room_->recoverRoom = isRecoveryBattle;
  room_->StartUp(std::move(onComplete));
}

bool RemoteDataProvider::NextState() {
  if (!isOpen_ && !luaCalcMsgs.empty())
    if (auto snapshot = luaCalcMsgs.first().to<SyncMsgSnapshot>()) openWith(*snapshot);
  if (!BattleDataProvider::NextState()) return false;
  isOpen_ = isOpen_ || currentStateId == BattleStateId::BattleStart;
  room_->Answered();
  return true;
}

/// When the room's first words were lost, the match still needs its opening: without it there is no panel on
/// which to choose a move.
void RemoteDataProvider::openWith(const SyncMsgSnapshot& snapshot) {
  auto gameStart = NewMessage<SyncMsgCommon>(SyncMsgType::L2C_Common, BattleStateId::GameStart);
  List<Ref<L2cBaseMsg>> opening{gameStart};
  for (const Ref<ActorMsgEntry>& entry : snapshot.actors) {
    auto created = NewMessage<SyncMsgCreate>(SyncMsgType::L2C_SyncCreate, BattleStateId::BattleStart);
    created->actor = entry->actorId;
    created->actorInfo = entry;
    opening.add(created);
  }
  opening.addAll(luaCalcMsgs);
  luaCalcMsgs = opening;
  isOpen_ = true;
}

}  // namespace Kiv::Battle3::DataProvider
