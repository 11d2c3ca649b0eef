#pragma once
#include "battle/requests/ArenaSides.h"
#include "core/AccountModel.h"

namespace Kiv::Models {

/// The player's standing in the arena, and the questions to the server about that of the others. Replies that
/// it passes on travel as a Box of their data.
class ArenaModel : public NetworkModel, public ISyncModel, public IArenaModel {
 public:
  bool IsDataReady = false;

  /// All zeros until the server has told it.
  Ref<DAOArenaDetailData> DetailData() override;
  void UpdateArenaDetailData(const Ref<DAOArenaDetailData>& data) override;
  /// 1 while the energy is full, or a team has a place for another hero.
  int RedDotCount() const;
  int GetTier(int points) const;

  // The callbacks find the new values in place.
  void RequestArenaDetailData(Action<const JsonValue&> cb = {});
  void RequestEnergyRefresh(Action<const JsonValue&> cb = {});

  void RequestGlobalRankInfos(NotifyArg& arg);
  void RequestCheckRankInfo(NotifyArg& arg);
  void RequstDefenseLog(NotifyArg& arg);

  bool Syncable(ChunkType type) override { return type == ChunkType::CHUNK_TYPE_ARENA_DATA; }
  void Sync(const ChunkNode& chunk) override;
  void Renew(const ChunkNode&) override { RequestArenaDetailData({}); }

 protected:
  void OnRegistered() override;

 private:
  void takeDetail(const JsonValue& reply);
  void takeEnergy(const JsonValue& reply);
  Action<const JsonValue&> passOnAs(NotifyId id);

  Ref<DAOArenaDetailData> detailData;
  Ref<AccountModel> accountModel;
};

}  // namespace Kiv::Models
