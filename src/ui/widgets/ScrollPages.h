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

  void ListPageValueInit(int count);  ///< of all entries
  void BtnLeftGo() { go(page_ - 1); }
  void BtnRightGo() { go(page_ + 1); }
  int CurrentPage() const { return page_; }
  int TotalPage() const { return lastPage_; }  ///< the number of the last one

 protected:
  void onStart() override;
  void onFrame() override;

 private:
  void go(int page);
  float place(int page) const { return lastPage_ > 0 ? float(page) / float(lastPage_) : 0; }

  int page_ = 0, lastPage_ = 0;
  bool dragged_ = false;
};

/// Brings a place of a map to the middle, enlarged, and goes back to where the player was. It stands on the
/// content of the map's scroll view.
class ScrollMapCenter : public engine::Component {
 public:
  float TWEEN_TIME = 0.5f;
  float dScale = 1.43f;
  engine::Ref<engine::ScrollView> scroll;
  engine::Ref<engine::Node> stageParent;  ///< of the places

  void Init();  ///< after the places were made
  void PlayCenter(int index);
  void PlayCenter(const engine::Ref<engine::Node>& place);
  void PlayBack();
  bool IsBig() const { return isBig_; }

 private:
  void moveContent(engine::Vec2 position);

  engine::List<engine::Ref<engine::Node>> places_;
  engine::List<engine::Vec2> centers_;  // where the content stands for each
  engine::Vec2 oldPosition_{0};
  bool isBig_ = false;
};
