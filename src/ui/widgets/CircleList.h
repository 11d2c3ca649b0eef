#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"

namespace CircleListUI {

using namespace engine;

enum class AUTODIRECTION { CircleListDirection_Right, CircleListDirection_Left };

/// Lays widgets on an ellipse that turns with the finger, the chosen one in front.
///
///   ring->BatchAddItem(jobs);
///   ring->OnSelectObjChange = {this, &JobPanel::ShowJob};
class CircleList
    : public Component,
      public Handles<Pointer::Down, Pointer::Up, Pointer::BeginDrag, Pointer::Drag, Pointer::EndDrag> {
 public:
  static constexpr float SpeedArg = 0.005f;

  float CenterX = 0, CenterY = 0;
  float RadiusX = 500, RadiusY = 500;
  float MinScale = 0.2f, MaxScale = 1;  ///< at the back and in front
  float AdjustArg = 0.2f;               ///< how close together those at the back are
  float OriginalRotation = 0;           ///< of the whole ellipse, in radians
  float Speed = 0.5f;                   ///< of drags, and the fastest turn in radians a second
  bool IsAutoMove = false;              ///< it turns by itself, until the chosen one is in front
  Action<int> OnSelectObjChange;        ///< as soon as the choice is made

  void AddItem(const Ref<Rect>& item) { BatchAddItem({item}); }
  void BatchAddItem(const List<Ref<Rect>>& items);

  void ScrollToItem(const Ref<Rect>& item);
  void MoveAGrid(AUTODIRECTION direction);  ///< to the neighbour
  int GetCurrSelectIndex() const { return moveToIndex; }
  int GetCloseIndex() const;  ///< of the one in front
  AUTODIRECTION GetCloseDirection(int index) const;
  int getPreIndex(int i) const { return i > 0 ? i - 1 : mItemTransformList.size() - 1; }
  int getNextIndex(int i) const { return i + 1 < mItemTransformList.size() ? i + 1 : 0; }
  /// 0 at the back, pi in front.
  float CalcRealAngle(int index) const;

  void onPointer(const PointerEvent& event) override;

  // For scripts
  void InsertItem(int index, const Ref<Rect>& item);
  const List<Ref<Rect>>& ItemTransformList() const { return mItemTransformList; }
  void ItemTransformList(List<Ref<Rect>> items) { mItemTransformList = std::move(items); }
  void RemoveItem(const Ref<Rect>& item);

 protected:
  void onLateFrame() override;

 private:
  void SetPosiztionByDistance();
  float AddToRotateAngle(float angle);
  void choose(int index, AUTODIRECTION direction);

  List<Ref<Rect>> mItemTransformList;
  float mRotateAngle = 0;
  bool mIsDragging = false;
  AUTODIRECTION autoDirec{};
  int moveToIndex = 0;
};

}  // namespace CircleListUI
