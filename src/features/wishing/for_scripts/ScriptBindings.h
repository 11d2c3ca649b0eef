#pragma once
#include "ui/common.h"

// Bindings that only scripts use.

namespace UI::View {

struct UICommonWishingItemBox : UIItemBox {
  Child<Text> LabelNeedCount{this, "LabelNeedCount"};
  Child<Node> select{this, "select"};
};

struct UIEquipExtractRewardPanel : GameView {
  Child<Node> LessThanTree{this, "LessThanTree"};
  Child<Node> LessRewards{this, "LessThanTree/LessRewards"};
  Child<Node> MoreThanTree{this, "MoreThanTree"};
  Child<Node> MoreRewards{this, "MoreThanTree/MoreRewards"};
  Child<Button> BtnClose{this, "BtnClose"};
};

}  // namespace UI::View
