#pragma once
#include "assets/CommonEffectMgr.h"
#include "features/teams/shared/DeployItems.h"
#include "features/teams/shared/DeployUtil.h"

// The places of the deploy screens between which heroes are dragged.

namespace Kiv::UI {

/// A place that a hero can be dragged from.
class DeployItemSlot : public Component, public PointerHandler {
 public:
  /// Of the area where heroes leave the team, with a hero over it and without.
  static constexpr Color COLOR_SHOW{56 / 255.f, 154 / 255.f, 97 / 255.f, 1}, COLOR_HIDE{0};
  static constexpr float OVER_DISTANCE = 1;  ///< from a model to the hero point that it is over

  Weak<DeployUtil> util;

  virtual Ref<DAOHero> OwnerItem() const = 0;
  /// Puts another hero here, or nobody, and answers who has to leave for him.
  virtual Ref<DAOHero> Replace(const Ref<DAOHero>& item) = 0;

  bool wantsPointer(const PointerEvent& event) const override;
  void onPointer(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event);
  void OnPointerUp(const PointerEvent& event);

  // For scripts
  virtual void OnPointerDown(const PointerEvent& /*event*/) {}

 protected:
  virtual bool canDrag() const { return bool(OwnerItem()); }
  virtual void began() = 0;
  /// The dragged model follows the finger.
  virtual void UpdateCursor();
  virtual void dropped(const Ref<DeployHeroSlot>& over) = 0;

  Ref<GameCharacter> model;  ///< what a drag from here moves; none while it is built
  Vec2 finger{0};            ///< on the screen, while it drags

 private:
  /// Finds the place below the model, which alone is lit.
  void CheckOverPoint();
  bool isOver(Vec3 place) const;

  bool isDrag = false;
  Ref<DeployHeroSlot> overSlot;
};

/// A place of the team, with its hero point on the stage.
class DeployHeroSlot : public DeployItemSlot {
 public:
  int Index = 0;
  Ref<Node> point;
  Ref<DeployHeadItem> headItem;

  /// Once the members above are set. Heroes leave the team over `OverUI`.
  void Init(const Ref<MVCContext>& mvc, const Ref<Node>& headParent, const Ref<Image>& OverUI);
  Ref<DAOHero> OwnerItem() const override { return hero; }
  Ref<DAOHero> Replace(const Ref<DAOHero>& item) override;
  /// Takes its hero from the team.
  void UpdateView() { show(util->GetDaoHero(Index)); }
  void RecyleModel();

  void ShowOverEffect(bool flag) { point->child(0)->setActive(flag); }

  // For scripts
  void SetPosSelectState(bool flag);

 protected:
  void onFrame() override;
  void began() override { ShowHeadItem(false, nullptr); }
  void UpdateCursor() override;
  void dropped(const Ref<DeployHeroSlot>& over) override;

 private:
  void show(const Ref<DAOHero>& dao);
  Task<> CreateHeroAvatarAsync(Ref<DAOHero> dao);
  void AttachDragEvent(const Ref<GameCharacter>& hero);
  void ShowHeadItem(bool flag, const Ref<DAOHero>& dao);
  /// Where the camera sees the hero point, or a place above it.
  void follow(Node& widget, float height) const;

  Ref<DAOHero> hero;
  Ref<Image> OverUI_;
  bool isOverUI = false;
  EffectPlayHandle effectPos, effectSelect;
};

/// What stands behind a card on the bench.
class IDeployStorageSlot {
 public:
  virtual ~IDeployStorageSlot() = default;

  Ref<IDeployStorageItem> UIControl;

  virtual Ref<DAOHero> OwnerItem() const = 0;
  virtual Ref<DAOHero> Replace(const Ref<DAOHero>& item) = 0;
};

/// Lets a hero be dragged from the bench onto the stage. Sideways the finger moves the bench.
class DeployStorageSlot : public DeployItemSlot, public IDeployStorageSlot {
 public:
  Ref<DAOHero> OwnerItem() const override { return UIControl->hero(); }
  /// A card keeps its hero: with another one, or nobody, in his place, he is in the team.
  Ref<DAOHero> Replace(const Ref<DAOHero>& item) override;
  bool wantsPointer(const PointerEvent& event) const override;
  void ShowPopup(const std::string& text);

 protected:
  bool canDrag() const override { return OwnerItem() && !UIControl->IsJoin(); }
  void began() override { model = util->GetGameHero(OwnerItem()->id); }
  void dropped(const Ref<DeployHeroSlot>& over) override;
};

}  // namespace Kiv::UI
