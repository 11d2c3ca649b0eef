#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"

namespace Kiv::UI {

/// Hands what a finger does to a dragged model on. `mItem` is the record that the model stands for.
class CommDrag : public Component, public Handles<Pointer::Drag, Pointer::Down, Pointer::Up> {
 public:
  Action<const PointerEvent&> OnDragHandle, OnPointerDownHandle, OnPointerUpHandle;
  Ref<Object> mItem;

  void onPointer(const PointerEvent& event) override;
};

/// What the drag cursor must know of the panel that it serves.
class IDeployModels {
 public:
  virtual ~IDeployModels() = default;
  virtual Ref<Camera> DeployCamera() const = 0;
  virtual Ref<Object> DraggedHero() const = 0;
  virtual std::string DragHeroId() const = 0;
  virtual bool CheckHeroJoin(const std::string& heroId) const = 0;
  /// Shows the hero's model standing idle; none when the hero has no model.
  virtual Ref<Node> ShowHeroModel(const std::string& heroId) = 0;
};

/// What is being dragged: nothing, a hero without a model, or a model.
enum class UIDragState { Idle, UI, Model };

/// Moves a hero's model below the finger, between the bench and the places of a team.
class CommCursor : public Object {
 public:
  /// The panel owns the cursor and outlives it.
  explicit CommCursor(IDeployModels& panel) : panel_(panel) {}

  /// Whom the player is dragging, or none.
  Ref<Object> hero() const { return panel_.DraggedHero(); }

  void OnDrag(Vec2 pointer);
  void OnPointerUp(Vec2 pointer);
  void OnPointerDown(Vec2 pointer) { logDebug("CommUIDrag--OnPointerDown"); }
  /// At the first move of a drag.
  void InitDrag(Vec2 pointer = input().position());

 private:
  Vec3 below(Vec2 pointer) const;

  IDeployModels& panel_;
  UIDragState state_ = UIDragState::Idle;
  Ref<Node> model_;
  float depth_ = 0;  // of the model before the camera
  Vec3 offset_;      // from the finger to the model
};

/// Lets a picture be dragged onto one of several targets. A floating copy follows the finger.
class ImageDragAndDrop
    : public Component,
      public Handles<Pointer::BeginDrag, Pointer::Drag, Pointer::EndDrag> {
 public:
  Ref<Image> floatingImage;
  List<Ref<Rect>> dropTarget;
  bool useMyImage = true;    ///< the floating image looks like this one
  bool cancelGoBack = true;  ///< else it shrinks away

  Action<> onDragStart, onDragCancel;
  Action<const Ref<Rect>&, int> onHoverEnter, onHoverLeave, onDrop;
  std::function<bool(const Ref<Rect>&, int)> onRequestDrop;  ///< may refuse a target

  void onPointer(const PointerEvent& event) override;
  /// The target below the floating image, or -1. It keeps the one that it reached first.
  int GetHoverIndex() const;
  bool IsHoveringOn(const Rect& target) const;

  /// Onto the target below the floating image.
  void DropAnimation();
  void DragCancelAnimation();
  /// At its end `then` runs, and the floating image is hidden.
  void AnimateMoveTo(const Rect& target, Action<> then = {});

 protected:
  void onStart() override { floatingImage->node().setActive(false); }

 private:
  void begin(const PointerEvent& event);
  void drag(const PointerEvent& event);
  void drop();
  void settle(const Action<>& then);

  int hoverIndex_ = -1;
  Vec3 offset_;
};

}  // namespace Kiv::UI
