#pragma once
#include "assets/GameCharacter.h"
#include "core/DeployType.h"
#include "features/arena/ArenaBindings.h"
#include "features/arena/ArenaModel.h"
#include "features/heroes/HeroModel.h"
#include "features/teams/TeamModel.h"

namespace Kiv::UI {

/// The main screen of the arena: the player's standing, and his attack or guard team on stands in the ring.
class ArenaPanel : public UI::View::UIArenaPanel {
 public:
  static constexpr Color InActiveColor{204 / 255.f, 192 / 255.f, 192 / 255.f, 1};

  Action<> OnShowShopPanel, OnShowRulePanel, OnShowRankPanel, OnShowTierRewardPanel, OnShowDefenseLogPanel;
  Action<> AddEnergy, OnMatch, OnBack, OnAttackDeploy, OnDefenseDeploy, OnRequestEnergyRefresh;
  Action<const std::string&, DeployType> OnChangeSkill;
  Action<const std::string&> ShowPopupMsg = tellPlayer;  ///< for scripts

  bool isAttack = true;
  List<Ref<GameCharacter>> gameHeroes;  ///< by stand; none where nobody stands yet

  void OnInitialize() override;
  void RefreshView() override;
  void OnShown() override;
  void OnUpdate() override;
  void OnDestroy() override;

  /// Writes the numbers again.
  void UpdateBase();

  // For scripts
  /// Lets a narrow camera see as much to the sides as a wide one.
  static void RefreshCameraResolution(const Ref<Camera>& camera);

 private:
  DeployType shownTeam() const {
    return isAttack ? DeployType::PVP_POS_TYPE_ATTACK : DeployType::PVP_POS_TYPE_GUARD;
  }

  void RefreshEnergy() { OnRequestEnergyRefresh(); }
  void UpdateTimeText();
  void OnFormationToggleClick();
  void OnToggleChange();
  void SendTriggerTimeMsg(int type);

  void InitTeamPos();
  Task<> ChangeTeam();
  void ResetTeam();
  Task<> putOnStand(Ref<DAOHero> member, int stand);
  void OnChangeSkillClick(int index);

  Ref<AccountModel> accountModel;
  Ref<HeroModel> heroModel;
  Ref<ArenaModel> arenaModel;
  Ref<DeployModel> deployModel;
  int cdTime = 0;  // seconds for which guards rest

  Ref<Node> showcaseSpace;
  List<Ref<Node>> positions;
  Map<std::string, Ref<GameCharacter>> cache;  // all who were ever put on a stand, by id
  TaskHandle building_;
  Ref<Camera> camera_;
  float designedView_ = 0;  // of the camera, in degrees
};

}  // namespace Kiv::UI
