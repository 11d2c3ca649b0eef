#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"

/// Makes a horizontal scroll view stop at pages.
class ScrollRectPage : public engine::Component {
 public:
  engine::Action<> OnDragEndCB;  ///< after a drag has chosen a page
  float smooting = 5;            ///< how fast it glides
  int pageCount = 3;             ///< entries of a page
  engine::Ref<engine::ScrollView> srect;

  static int Range(int value, int min, int max) { return value < min ? min : std::min(value, max); }

  // For scripts
  void BtnLeftGo() { go(nowindex - 1); }
  void ListPageValueInit(int count);  ///< of all entries
  void BtnRightGo() { go(nowindex + 1); }
  int CurrentPage() const { return nowindex; }
  int TotalPage() const { return pageIndex; }  ///< the number of the last one

 protected:
  void onStart() override;
  void onFrame() override;

 private:
  void go(int page);
  float place(int page) const { return pageIndex > 0 ? float(page) / float(pageIndex) : 0; }

  int nowindex = 0, pageIndex = 0;
  bool isDrag = false;
};

/// Brings a place of a map to the middle, enlarged, and goes back to where the player was. It stands on the
/// content of the map's scroll view.
class ScrollMapCenter : public engine::Component {
 public:
  float TWEEN_TIME = 0.5f;
  float dScale = 1.43f;
  engine::Ref<engine::ScrollView> scroll;
  engine::Ref<engine::Node> stageParent;  ///< of the places

  // A way of its own to a point, without tweens: scripts set the target and switch it on.
  float XMoveToCenterSpeed = 10, YMoveToCenterSpeed = 1, ScaleSpeed = 1;  ///< shares of the way a second
  bool _isCentering = false;                                              ///< until the map is there
  engine::Vec2 _targetPos{0};                                             ///< of the map, beside its siblings
  int _curCenterChildIndex = -1;

  void Init();  ///< after the places were made
  void PlayCenter(int index);
  void PlayCenter(const engine::Ref<engine::Node>& place);
  void PlayBack();
  bool IsBig() const { return isBig; }

  // For scripts
  void CheckAreaOut() const;  ///< logs where the map stands
  /// The map's child with that number, or none.
  engine::Ref<engine::Node> CurCenterChildItem() const;

 protected:
  void onFrame() override;

 private:
  void moveContent(engine::Vec2 position);

  engine::List<engine::Ref<engine::Node>> childrenStage;
  engine::List<engine::Vec2> _childrenPos;  // where the content stands for each
  engine::Vec2 oldPos{0};
  bool isBig = false;
};
