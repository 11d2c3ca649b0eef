#pragma once
#include "assets/GameCharacter.h"
#include "framework/kits/DragKits.h"
#include "framework/mvc/MVCViewBase.h"
#include "net/records/Heroes.h"

namespace Kiv::UI {

class DeployHeroSlot;
class DeployStorageSlot;

/// All that the places of a deploy screen share: the team that is arranged, the heroes on the bench, and a
/// model for each of them.
class DeployUtil : public Object, public IDeployModels {
 public:
  List<Ref<DAOHero>> heros;  ///< on the bench, members of the team included
  List<std::string> Team;    ///< their ids by place, empty where nobody stands
  Ref<Camera> WorldCamera, UICamera;
  Ref<Node> heroParent;  ///< its children are the hero points
  List<Ref<DeployHeroSlot>> Slots;
  List<Ref<DeployStorageSlot>> Storages;  ///< one for each of `heros`
  Ref<DAOHero> DragHero;
  Ref<CommCursor> Cursor = make<CommCursor>(*this);

  DeployUtil();
  ~DeployUtil() override;

  // The stage
  /// Makes the stage of a screen, which destroys it. Each hero point gets a touch area of `places` and a
  /// name.
  Ref<Node> BuildStage(MVCViewBase& screen, Node& places, const Ref<Node>& heads, const Ref<Image>& overUI);
  /// Forgets the stage.
  void Clear();
  /// Moves the touch areas apart on a screen of another shape than the one that they were placed for.
  static void SpreadPlaces(Node& places, Vec2 screen);
  /// A narrow screen sees as wide as the one that the stage was made for.
  static void Widen(Camera& camera);

  // The team
  Ref<DAOHero> GetDaoHero(int index) const;
  int GetTeamCount() const;
  bool CheckTeamFull() const;
  bool CheckHeroJoin(const std::string& id) const override { return !id.empty() && Team.contains(id); }
  void ModifyTeam(int index, const std::string& id);

  // The bench
  /// Heroes first, then companions.
  static List<Ref<DAOHero>> WithCompanions(List<Ref<DAOHero>> heroes, const List<Ref<DAONPC>>& npcs);
  int StorageCount() const { return heros.size(); }
  void AddStorage(const Ref<DeployStorageSlot>& slot);
  Ref<DeployStorageSlot> GetStorageSlot(const Ref<DAOHero>& hero) const;
  /// Shows the team as it is now, on the stage and on the bench.
  void ShowTeam();

  // Models
  /// Builds a hero's model, once; it waits hidden. Ends when the model is there.
  Task<> BuildModel(Ref<DAOHero> hero);
  /// The first model of a hero stays.
  void AddGameHero(const std::string& heroId, const Ref<GameCharacter>& model);
  /// Shows the model standing idle; none while there is none.
  Ref<GameCharacter> GetGameHero(const std::string& id);
  void RecyleGameHero(const std::string& id);  ///< hides it

  Ref<Camera> DeployCamera() const override { return WorldCamera; }
  Ref<Object> DraggedHero() const override { return DragHero; }
  std::string DragHeroId() const override { return DragHero ? DragHero->id : ""; }
  Ref<Node> ShowHeroModel(const std::string& heroId) override;

 private:
  // By hero
  Map<std::string, Ref<GameCharacter>> models, building_;
};

}  // namespace Kiv::UI
