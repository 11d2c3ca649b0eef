// The table of views, the classes and the demo world's layouts agree. A widget that a layout lacks is logged
// when the view is bound, and so fails the test.
#include "engine/anim.h"
#include "engine/media.h"
#include "engine/script/known.h"
#include "framework/mvc/ViewDeclarations.h"
#include "tests/support/client/ClientTest.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/UIToggle.h"

namespace Kiv {
namespace {

using Names = std::set<std::string_view>;

struct Place {
  std::string layout, path;
};

// clang-format off
/// Cells that are drawn inside the layout of their list.
const std::map<std::string_view, Place> cells = {
    {"Kiv.Battle3.BattleBuffRenderer",          {"UI/Battle/BattleActorDetailPopup",    "BuffList/Viewport/Content/Cell"}},
    {"Kiv.Battle3.BattleSkillUnlockItemRender", {"UI/Battle/BattleUnlockNewSkillPopup", "SkillList/Viewport/Content/Cell"}},
    {"Kiv.UI.AchievementItem",                  {"UI/Achievement/AchievementPopup",     "ImgBg/ImgScrollerBg/Scroller/AchievementItem"}},
    {"Kiv.UI.DefenseLogItem",                   {"UI/Arena/DefenseLogPanel",            "ItemScroller/DefenseLogItem"}},
    {"Kiv.UI.FriendAcceptItem",                 {"UI/Friend/FindFriendPanel",           "Image/ItemScroller/FriendAcceptItem"}},
    {"Kiv.UI.FriendItem",                       {"UI/Friend/FriendListPanel",           "ItemScroller/FriendItem"}},
    {"Kiv.UI.GlobalRankingItem",                {"UI/Arena/GlobalRankingPanel",         "ItemScroller/GlobalRankingItem"}},
    {"Kiv.UI.MailItem",                         {"UI/Mail/MailPopUp",                   "Background/LeftPanel/ItemScroller/MailItem"}},
    {"Kiv.UI.PagodaRankingItem",                {"UI/ClimbingTower/PagodaRankingPanel", "ItemScroller/PagodaRankingItem"}},
    {"Kiv.UI.ShopGiftSubItem",                  {"UI/Shop/ShopGiftItem",                "shopGiftSubItemTemplate"}},
    {"Kiv.UI.SpeedBuildingItem",                {"UI/Home/SpeedBuildingPopUp",          "ItemScroller/Scroller/Item"}},
};

/// No player of the demo world can reach these, so nobody has drawn them: scripts get a placeholder.
const Names onlyForScripts = {
    "BattleItem",
    "Kiv.UI.CommonDialog",
    "Kiv.UI.CommProfileText",
    "Kiv.UI.ShopBgItem",
    "UI.Battle.BattleTargetArrow",
};

/// Declared, but no view class of this build.
const Names absent = {
    "Kiv.Controllers.NewbieGuideFuncDescScript",
    "Kiv.UI.CombineEqtpartPanelBak",
    "Kiv.UI.CombineStonePanelBak",
    "Kiv.UI.ShopRechargeItem",
#ifndef DEVELOPER_BUILD
    "Kiv.Battle3.BattleDebugView",
    "Kiv.UI.NewGMPanel",
#endif
#ifndef SELECT_SERVER
    "Kiv.UI.ServerListPanel",
#endif
};

/// Views without a declaration: bases of others, and parts that their owner binds to a node of its own.
const Names neverOpened = {
    "engine.View",
    "Kiv.Battle3.StageStarDetailPanel",
    "Kiv.UI.AttrRowView",
    "Kiv.UI.HeroSkillInfoPanel",
    "Kiv.UI.HuntVictoryView",
    "Kiv.UI.NewbieGuideBasePanel",
    "Kiv.UI.NewbieGuideModelPanel",
    "Kiv.UI.SkillDragView",
    "Kiv.UI.SkillFrameView",
    "LumoSDK.Mvc.MVCViewBase",
    "LumoSDK.UI.IUIScrollItem",
    "UI.Battle.DefeatView",
};
// clang-format on

struct LayoutsTest : ClientTest {
  void SetUp() override { playAsVeteran(); }

  /// None when this build has no such view class.
  Ref<MVCViewBase> viewNamed(std::string_view name) {
    try {
      return create(classNamed(std::string(name))).to<MVCViewBase>();
    } catch (const Failure&) {
      return {};
    }
  }
  /// A copy of the node at this place, or none.
  Ref<Node> drawn(const Place& place) {
    if (!catalogue().has(place.layout)) return {};
    auto layout = catalogue().load<Template>(place.layout);
    if (!until([&] { return layout.done(); }) || !layout.result()) return {};
    auto root = layout.result()->instantiate(&shelf());
    return place.path.empty() ? root : root->child(place.path);
  }
  /// Hidden, so that nothing on it begins to play.
  Node& shelf() {
    if (!shelf_) {
      shelf_ = Node::create("Shelf");
      shelf_->setActive(false);
    }
    return *shelf_.lock();
  }

 private:
  Weak<Node> shelf_;
};

TEST_F(LayoutsTest, EveryDeclaredViewFindsItsWidgets) {
  for (std::string_view name : declaredViewClasses()) {
    auto view = viewNamed(name);
    EXPECT_EQ(!view, absent.contains(name)) << name << ": its class";
    if (!view) continue;

    const ViewAttribute& declared = *findViewDeclaration(name);
    auto root = drawn(cells.contains(name) ? cells.at(name) : Place{declared.address()});
    EXPECT_EQ(!root, onlyForScripts.contains(name)) << name << ": its layout " << declared.address();
    view->bind(root ? root : placeholder(view->bindings(), declared.address(), &shelf()));
    if (!root) continue;

    for (std::string_view address : declared.Depend)
      EXPECT_TRUE(catalogue().has(std::string(address))) << name << " needs " << address;
  }
}

TEST_F(LayoutsTest, EveryButtonAndToggleAnswersAFinger) {
  int toggles = 0;
  for (std::string_view name : declaredViewClasses()) {
    auto root = drawn({findViewDeclaration(name)->address()});
    if (!root) continue;
    for (const Ref<UIToggle>& toggle : root->componentsBelow<UIToggle>()) {
      EXPECT_TRUE(toggle->node().component<ToggleScaleEffect>()) << toggle->node().path();
      ++toggles;
    }
    for (const Ref<ButtonEx>& button : root->componentsBelow<ButtonEx>())
      EXPECT_FALSE(button->pressScaleEnable && button->node().component<Animator>())
          << button->node().path() << " can't shrink while it is animated: animate a child";
  }
  EXPECT_GT(toggles, 0);
}

TEST_F(LayoutsTest, EveryArrowAndCrossAnswersAFinger) {
  int ways = 0;
  for (std::string_view name : declaredViewClasses()) {
    auto root = drawn({findViewDeclaration(name)->address()});
    if (!root) continue;
    for (const char* way : {"UI/Picture/back", "UI/Picture/close"}) {
      auto drawing = catalogue().loaded<Sprite>(way);
      for (const Ref<Image>& picture : root->componentsBelow<Image>()) {
        if (!drawing || !picture->takesHits || picture->sprite() != drawing) continue;
        EXPECT_TRUE(picture->node().component<ButtonEx>()) << picture->node().path();
        ++ways;
      }
    }
  }
  EXPECT_GT(ways, 0);
}

TEST_F(LayoutsTest, EveryFeastIsHeard) {
  int feasts = 0;
  for (std::string_view name : declaredViewClasses()) {
    auto root = drawn({findViewDeclaration(name)->address()});
    auto ribbon = catalogue().loaded<Sprite>("UI/Picture/ribbon");
    auto isRibbon = [&](const Ref<Image>& picture) { return picture->sprite() == ribbon; };
    if (!root || !ribbon || !root->componentsBelow<Image>().any(isRibbon)) continue;
    EXPECT_FALSE(root->componentsBelow<SoundSource>().empty()) << name;
    ++feasts;
  }
  EXPECT_GT(feasts, 0);
}

TEST_F(LayoutsTest, EveryViewIsDeclared) {
  auto isView = [](const Ancestor& cls) { return cls.name == "engine.View"; };
  for (const auto& [name, known] : allKnown()) {
    bool isBinding =
        name.starts_with("UI.View.") || name.starts_with("UI.Template.") || name == "UI.GameView";
    if (isBinding || !known.kind || !known.kind->create) continue;
    const std::type_info& type = *known.kind->type;
    if (!std::ranges::any_of(ancestors(type), isView)) continue;
    EXPECT_EQ(!findViewDeclaration(type), neverOpened.contains(name))
        << name << ": its row in ViewDeclarations.cpp";
  }
}

}  // namespace
}  // namespace Kiv
