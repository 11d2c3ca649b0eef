#pragma once
#include "assets/GameCharacter.h"
#include "features/teams/DeployBindings.h"
#include "framework/kits/DragKits.h"
#include "net/records/Heroes.h"

namespace Kiv::UI {

class DeployHeroSlot;

/// Companions have no job to show.
void ShowNameAndJob(const DAOHero& hero, const Ref<Text>& name, const Ref<UIImageClip>& job);

/// All that the places of a deploy screen share: the team that is arranged, the heroes on the bench, and a
/// model for each of them.
class DeployUtil : public Object, public IDeployModels {
 public:
  static constexpr int MOST_MEMBERS = 4;

  List<Ref<DAOHero>> heros;  ///< on the bench, members of the team included
  List<std::string> Team;    ///< their ids by place, empty where nobody stands
  Ref<Camera> WorldCamera;
  Ref<Node> heroParent;  ///< its children are the hero points
  List<Ref<DeployHeroSlot>> Slots;
  Signal<> Changed;  ///< the team has other members
  Ref<DAOHero> DragHero;
  Ref<CommCursor> Cursor = make<CommCursor>(*this);

  /// The bench: heroes first, then companions.
  static List<Ref<DAOHero>> WithCompanions(List<Ref<DAOHero>> heroes, const List<Ref<DAONPC>>& npcs);
  /// Makes the stage of a screen, which destroys it. Each hero point gets a touch area of `places` and a
  /// name.
  Ref<Node> BuildStage(GameView& screen, Node& places, const Ref<Node>& heads, const Ref<Image>& overUI);

  Ref<DAOHero> GetDaoHero(int index) const;
  int GetTeamCount() const;
  bool CheckTeamFull() const { return GetTeamCount() >= MOST_MEMBERS; }
  bool CheckHeroJoin(const std::string& id) const override { return !id.empty() && Team.contains(id); }
  void ModifyTeam(int index, const std::string& id);

  /// Builds a hero's model, once; it waits hidden. Ends when the model is there.
  Task<> BuildModel(Ref<DAOHero> hero);
  /// Shows the model standing idle; none while there is none.
  Ref<GameCharacter> GetGameHero(const std::string& id);
  void RecyleGameHero(const std::string& id);  ///< hides it
  void HideModels();

  /// The place below the dragged model, which alone is lit; none where there is none.
  Ref<DeployHeroSlot> FindOverSlot(const DAOHero& dragged);
  void Clear();

  Ref<Camera> DeployCamera() const override { return WorldCamera; }
  std::string DragHeroId() const override { return DragHero ? DragHero->id : ""; }
  Ref<Node> ShowHeroModel(const std::string& heroId) override;

 private:
  struct Stand : Object {
    Ref<GameCharacter> model;
    bool isReady = false;
  };
  Ref<Stand> ready(const std::string& id) const;
  Map<std::string, Ref<Stand>> models;
};

/// A place that a hero can be dragged from.
class DeployItemSlot : public Component, public PointerHandler {
 public:
  Weak<DeployUtil> util;

  virtual Ref<DAOHero> OwnerItem() const = 0;
  bool wantsPointer(const PointerEvent& event) const override;
  void onPointer(const PointerEvent& event) override;

  // For models, which hand on what a finger does to them.
  void OnDrag(const PointerEvent& event);
  void OnPointerUp(const PointerEvent& event);

 protected:
  virtual bool canDrag() const { return bool(OwnerItem()); }
  virtual void began() {}
  /// The dragged model follows the finger.
  virtual void UpdateCursor();
  virtual void dropped(const Ref<DeployHeroSlot>& over) = 0;

  Vec2 finger{0};  ///< on the screen, while it drags

 private:
  void CheckOverPoint();

  bool isDrag = false;
  Ref<DeployHeroSlot> overSlot;
};

/// The name of a hero, the data, above his head.
class DeployHeadItem : public UI::View::UIDeployHeadItem {
 public:
  void RefreshView() override;
};

/// A place of the team, with its hero point on the stage.
class DeployHeroSlot : public DeployItemSlot {
 public:
  int Index = 0;
  Ref<Node> point;
  Ref<DeployHeadItem> headItem;
  Ref<Image> OverUI;  ///< where heroes leave the team

  Ref<DAOHero> OwnerItem() const override { return hero; }
  /// Takes its hero from the team.
  void UpdateView() { show(util->GetDaoHero(Index)); }
  /// Puts another hero here, or nobody, and answers who stood here before.
  Ref<DAOHero> Replace(const Ref<DAOHero>& item);
  void ShowOverEffect(bool flag) { point->child(0)->setActive(flag); }

 protected:
  void onFrame() override;
  void began() override { headItem->SetActive(false); }
  void UpdateCursor() override;
  void dropped(const Ref<DeployHeroSlot>& over) override;

 private:
  void show(const Ref<DAOHero>& dao);
  Task<> showModel(Ref<DAOHero> dao);
  void AttachDragEvent(const Ref<GameCharacter>& model);
  /// Where the camera sees the hero point, or a place above it.
  void follow(Node& widget, float height) const;

  Ref<DAOHero> hero;
  bool isOverUI = false;
  Vec2 screenSize_;  // that the widgets were placed for
};

/// A card on the bench.
class IDeployStorageItem {
 public:
  virtual ~IDeployStorageItem() = default;
  virtual Ref<DAOHero> hero() const = 0;
};

/// A hero on the bench, the data.
class DeployStorageItem : public UI::View::UIDeployHeroItem, public IDeployStorageItem {
 public:
  Action<DeployStorageItem&> OnClick;

  Ref<DAOHero> hero() const override { return Data().to<Ref<DAOHero>>(); }
  void IsJoin(bool value) { JoinImg->setActive(value); }  ///< he is in the team
  void OnInitialize() override;
  void RefreshView() override;
};

/// Lets a hero be dragged from the bench onto the stage. Sideways the finger moves the bench.
class DeployStorageSlot : public DeployItemSlot {
 public:
  Ref<IDeployStorageItem> UIControl;

  Ref<DAOHero> OwnerItem() const override { return UIControl->hero(); }
  bool wantsPointer(const PointerEvent& event) const override;

 protected:
  bool canDrag() const override { return OwnerItem() && !util->CheckHeroJoin(OwnerItem()->id); }
  void dropped(const Ref<DeployHeroSlot>& over) override;
};

}  // namespace Kiv::UI
