#pragma once
#include "features/heroes/HeroModel.h"
#include "ui/widgets/UIImageClip.h"

namespace Kiv::Models {

/// How a player comes to an NPC hero who has not joined yet.
struct NpcWay {
  int index = -1;  ///< of the way that screens show; -1: the row names none
  NPCAccessType type{};
  bool isOpen = false;    ///< everything is done: he can be claimed
  std::string condition;  ///< what is still to be done
};

/// The NPC heroes who have joined the player, and the ways to those who have not.
class NPCModel : public NetworkModel, public ISyncModel, public ILoginReset {
 public:
  const List<Ref<DAONPC>>& FindAllNPC() const;
  Ref<DAONPC> FindNPC(int npcId) const;
  Ref<DAONPC> FindNPC(int npcId, int& index) const;  ///< -1 when he has not joined
  Ref<DAONPC> FindNPC(const std::string& heroId) const;
  Ref<DAONPC> FindNPCByIndex(int index) const;
  int FindNPCIndex(const std::string& heroId) const;  ///< 0 for an unknown one

  /// Whether he has joined or may be claimed some day soon.
  bool IsNPCUnlock(const ConfigNPCInfo& row) const;
  NpcWay FindWay(const ConfigNPCInfo& row) const;
  /// Shows the button that claims him, or the one that leads to what is still to be done, or neither. Answers
  /// the route that the second stands for.
  int InitNPCGetWayUI(const ConfigNPCInfo& row, const Ref<Button>& claim, const Ref<Button>& condition,
                      const Ref<Text>& conditionText, const Ref<UIImageClip>& routeIcon) const;
  /// Opens the screen where a way begins.
  void NPCGetWayJump(const ConfigNPCInfo& row, int way);
  void OnObtainNPC(int npcId, Action<const JsonValue&> callback = {});

  void FillEquipment(DAONPC& npc) const;
  void FillFashions(DAONPC& npc) const { heroModel->FillFashions(npc); }
  /// A record to show somebody who has not joined.
  static Ref<DAONPC> FakeDAONPCByConfig(const ConfigNPCInfo& row);

  bool Syncable(ChunkType type) override { return type == ChunkType::CHUNK_TYPE_NPC; }
  void Sync(const ChunkNode& chunk) override;
  void LoginReset(const Ref<DAOGameAccount>& loginPack) override;

 protected:
  void OnRegistered() override;

 private:
  void add(const Ref<DAONPC>& npc);
  void modify(const DAONPC& npc);
  std::string taskProgress(const ConfigNPCInfo& row) const;

  Ref<AccountModel> accountModel;
  Ref<HeroModel> heroModel;
};

}  // namespace Kiv::Models
