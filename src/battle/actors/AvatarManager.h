#pragma once
#include "assets/GameCharacter.h"
#include "battle/actors/AvatarView.h"
#include "battle/actors/BattleField.h"

namespace Kiv::Battle3 {

class BattleModel;

/// The actors of the running battle, and their models where the scene has a field to put them on.
class AvatarManager : public Object {
 public:
  static constexpr const char* DEFALUT_BT = "default/battle";

  Weak<BattleModel> battleModel;
  Weak<BattleField> scene;
  List<Ref<AvatarInfo>> removedAvatars;  ///< those who have left it, for the rest of the battle

  /// By their ids.
  const List<Ref<AvatarInfo>>& allAvatars() const { return avatars_; }
  List<Ref<AvatarInfo>> ofCamp(int camp) const;
  Ref<AvatarInfo> GetAvatar(int actorId) const;
  Ref<AvatarInfo> GetAvatar(const ActorPosition& place) const;

  /// None, and a line in the log, for somebody whom neither the tables nor the battle know.
  Ref<AvatarInfo> CreateAvatar(const ActorMsgEntry& msg, const BattleDisplayInfo& battle);
  void DeleteAvatar(int actorId);

  /// Builds his model and puts it in his place, or into that of the model that shows him now. A monster's row
  /// gives him its form. None when there is nothing to build.
  Ref<AvatarView> CreateView(
      const Ref<AvatarInfo>& info, const Ref<ConfigMonsterShape>& form, const std::string& btName);
  /// Hides it at once; it goes a second later.
  static void DestroyAvatarView(const Ref<AvatarView>& view);

  Ref<Node> GetFormationCellTransform(const AvatarInfo& info) const;
  /// Where he looks from his place.
  Ref<Node> GetLookAtPosition(const AvatarInfo& info) const;

 private:
  void CreateBehaviourTree(AvatarView& view, std::string btName);
  void SetPosition(AvatarView& view) const;

  List<Ref<AvatarInfo>> avatars_;
};

}  // namespace Kiv::Battle3
