#pragma once
#include "assets/TimelineConfig.h"
#include "battle/logic/BattleDataProvider.h"
#include "framework/scenes/MVCSceneDependProvider.h"

namespace Kiv::Scene::Depends {

/// Finds everything that a battle can show: its field and music, its fighters, what their skills look like,
/// and whom those summon or turn them into, with their skills in turn. So nothing has to be loaded once the
/// battle runs. It also tells each fighter of the set-up by which behaviour tree he plays himself.
class SceneBattleDependProvider : public MVCSceneDependProvider {
 public:
  static constexpr const char* skillTimelineFormat = "Export/Skills/{0}/{1}";
  static constexpr const char* buffTimelineFormat = "Export/Buff/{0}";

  /// Throws when the data is no battle.
  SceneBattleDependProvider(const SceneAttribute& scene, Value data);

  std::string SceneLayout() const override { return "SceneLayout/" + dataProvider->displayInfo->sceneName; }
  /// A battle that names none keeps the music that plays.
  std::string BGM() const override;
  Task<> GetDependencies() override;

 private:
  using Actor = Battle3::SyncMsgActorEntry;

  void GetAllAssets();
  void addActor(Actor& actor);
  void addHero(Actor& actor);
  void addNpc(Actor& actor);
  void addMonster(Actor& actor);
  void addButtons(const Actor& actor);
  void addSummoned(int monsterId);
  void addFighter(const std::string& prefix, const std::string& tree, const List<int>& skills);
  void addSkill(const std::string& prefix, int skillId);
  void addBuffs(const List<int>& buffIds);
  void addSkillTimeline(const std::string& prefix, const std::string& name);
  void addNamed(const std::string& address);

  void GetTimelineAssets();
  void examine(const Ref<Battle3::TimelineEvent>& event);

  Ref<Battle3::BattleDataProvider> dataProvider;
  Set<std::string> timelines;  // still to be examined
  Set<std::string> seen_;      // skills, buffs and monsters: tables may lead back to where they began
};

}  // namespace Kiv::Scene::Depends
