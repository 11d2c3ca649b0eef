#pragma once
#include "core/DeployType.h"
#include "features/heroes/shared/HeroListItem.h"
#include "features/teams/FormationBindings.h"

namespace Kiv::UI {

class FormationHeroItem;

/// Hands on what a finger does to a card. Where nothing can be dragged, the list below gets the finger.
class FormationItemDrag
    : public Component,
      public Handles<Pointer::BeginDrag, Pointer::Drag, Pointer::EndDrag> {
 public:
  bool AllowDrag = false;
  Action<const PointerEvent&> OnBeginDragHandle, OnDragHandle, OnEndDragHandle;

  bool wantsPointer(const PointerEvent& event) const override;
  void onPointer(const PointerEvent& event) override;

 private:
  int finger_ = -1;
};

/// What the cards of a formation panel have in common.
struct FormationTeam : Object {
  /// Who stands on the battle slots, none on a free one.
  List<Ref<FormationHeroItem>> cards = List<Ref<FormationHeroItem>>::filled(6);
  Ref<FormationHeroItem> moveItem;  ///< stands for a card of a list while that is dragged
  Weak<FormationHeroItem> dragged;  ///< one card at a time

  bool Has(const std::string& id) const;
};

/// A hero or an NPC hero, the data, in a list or in the team. Its panel hears of drags.
class FormationHeroItem : public Shows<Ref<DAOHero>, UI::View::UIFormationHeroItem> {
 public:
  using Drag = Action<Vec2, FormationHeroItem&>;  // with the place on the screen

  bool isLeftGoBattle = false;   ///< stands in the team, and moves itself when it is dragged
  bool isRightGoBattle = false;  ///< stands in a list, while its hero is in the team
  Weak<FormationTeam> goBattleItem;
  Ref<Node> MoveItem;  ///< what follows the finger
  Action<FormationHeroItem&> OnBeginDragHandle;
  Drag OnDragHandle, OnEndDragHandle;

  void SetDeployType(DeployType type) { deployType = type; }
  /// Anything else than a hero or nothing is ignored.
  void SetData(Value unit) override;
  Ref<DAOHero> GetItemData() const { return shown(); }
  bool IsGotoBattle() const;

  void OnInitialize() override;
  void RefreshView() override;

 private:
  /// The hero cell without the way to the hero's own panel.
  struct Portrait : HeroListItem {
    void OnInitialize() override {}
  };
  static constexpr Vec3 offset{-1, 1, 0};  // of the move item from the finger

  void InitHeroItem();
  void SetSelectActive();
  void SetHp();
  void SetGray();
  float healthLeft(const DAOHero& unit) const;  // 1: unhurt

  void BeginDrag(const PointerEvent& event);
  void OnDrag(const PointerEvent& event);
  void EndDrag(const PointerEvent& event);
  void SetDragItemData();
  bool isDragged() const;
  float narrowness() const;  // of the screen, by its height; 1 where it is wide

  DeployType deployType{};
  Ref<Portrait> portrait_;
  Ref<BarRuler> hpRuler;
  Ref<FormationItemDrag> drag_;
};

}  // namespace Kiv::UI
