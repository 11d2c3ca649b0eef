#pragma once
#include "assets/GameCharacter.h"
#include "battle/actors/AvatarView.h"
#include "battle/BattleScene.h"

namespace Kiv::Battle3 {

class BattleModel;

/// The actors of the running battle, and their models where the scene has a field to put them on.
class AvatarManager : public Object {
 public:
  using Created = Action<const Ref<AvatarInfo>&>;  ///< runs when his model stands, before he can be found

  static constexpr const char* DEFALUT_BT = "default/battle";
  static constexpr const char* PUBLIC_BT = "default/resetskilltarget";  ///< for other trees to call

  Weak<BattleModel> battleModel;
  Weak<BattleScene> scene;
  List<Ref<AvatarInfo>> removedAvatars;  ///< those who have left it, for the rest of the battle

  /// By their ids.
  const List<Ref<AvatarInfo>>& allAvatars() const { return container; }
  List<Ref<AvatarInfo>> hostAvatars() const;
  List<Ref<AvatarInfo>> rivalAvatars() const;
  Ref<AvatarInfo> GetAvatar(int actorId) const;
  Ref<AvatarInfo> GetAvatar(const ActorPosition& slot) const;

  // None, and a line in the log, for somebody whom nobody knows or who is there already. Who cannot be shown
  // is there all the same.
  Ref<AvatarInfo> CreateAvatar(
      const ActorMsgEntry& createMsg, const BattleDisplayInfo& displayInfo, const Created& callback);
  Ref<AvatarInfo> AddAvatar(
      const ActorMsgEntry& createMsg, const Ref<DAOHero>& hero, const Created& callback);
  Ref<AvatarInfo> AddAvatar(const ActorMsgEntry& createMsg, const Ref<DAONPC>& npc, const Created& callback);
  Ref<AvatarInfo> AddAvatar(
      const ActorMsgEntry& createMsg, const Ref<ConfigMonsterShape>& monster, const Created& callback);
  void AddAvatar(const Ref<AvatarInfo>& info);
  void DeleteAvatar(int actorId);

  // Each builds a model and puts it in his place, where it stands in for the one that showed him before.
  void CreateHeroView(const Ref<AvatarInfo>& info, const Ref<DAOHero>& hero, const std::string& btName,
                      const Created& callback);
  void CreateNpcView(const Ref<AvatarInfo>& info, const Ref<DAONPC>& npc, const std::string& btName,
                     const Created& callback);
  void CreateMonsterView(const Ref<AvatarInfo>& info, const Ref<ConfigMonsterShape>& monster,
                         const std::string& btName, const Created& callback);
  /// Hides it at once; it goes a second later.
  static void DestroyAvatarView(const Ref<AvatarView>& view);

  void CreateBehaviourTree(const Ref<AvatarInfo>& info, AvatarView& view, std::string btName);
  void SetPosition(const AvatarInfo& info, AvatarView& view) const;
  Ref<Node> GetFormationCellTransform(const AvatarInfo& info) const;
  /// Where he looks from his place.
  Ref<Node> GetLookAtPosition(const AvatarInfo& info) const;

 private:
  // Both say so when it is
  bool isTaken(int actorId) const;
  bool isFull() const;
  Ref<AvatarInfo> bringIn(
      const Ref<AvatarInfo>& info, const ActorMsgEntry& createMsg, const std::function<void()>& createView);
  void completeView(AvatarView& view, const std::string& btName, const Created& callback);

  List<Ref<AvatarInfo>> container;
};

}  // namespace Kiv::Battle3
