/*
 * Checks a scrolling list: which rows have cells, where they stand, which are chosen, and what
 * becomes of this when the rows change. The fixture builds the list and writes each choice it
 * reports into a string, such as "2+ " for row 2 chosen, which is emptied when read. Rows are
 * filled in, frames of the test clock let cells and positions follow, and then taps are sent or
 * results compared. Forms for tall screens, growing dialogs and buttons are tried on the same
 * ground.
 */
#include "engine/ui/canvas.h"
#include "net/records/Friends.h"
#include "tests/support/ui/UiTest.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/EmptyPlaces.h"
#include "ui/widgets/FittingColumns.h"
#include "ui/widgets/GrowsWithList.h"
#include "ui/widgets/ListPlace.h"
#include "ui/widgets/TallForm.h"
#include "ui/widgets/TallScreens.h"
#include "ui/widgets/UIScroller.h"

namespace Kiv::UI {
namespace {

class RowCell : public IUIScrollItem {
 public:
  bool chosen = false;
  int refreshed = 0;

  void OnInitialize() override {
    addBox(node(), {1, 1, 1, 1});
    AddClick({this, &RowCell::Click});
  }
  void RefreshView() override { ++refreshed; }
  void SetActive(bool active) override { chosen = active; }
  // Gives -1 when the cell has no data or data that is not a number.
  int row() const { return Data().to<int>().orElse(-1); }
};

/// Some cells have a field of their own for their row.
class OwnFieldCell : public RowCell {
 public:
  void SetData(Value) override {}
};

/// A list of 400 x 620 units, so that rows of 150 and a gap of 5 fill it with four.
struct ScrollerTest : UiTest {
  ScrollerTest() {
    auto place = Node::create("List", manager->panelLayer.get());
    auto& window = Rect::of(*place);
    window.setSize({400, 620});
    place->add<ScrollView>()->horizontal = false;
    place->add<Image>();
    auto content = Node::create("Content", place.get());
    auto& inner = Rect::of(*content);
    // Hangs the content from the upper edge of the window, so a larger y of its position moves it
    // up and brings later rows into view.
    inner.setAnchors({0, 1, 1, 1});
    inner.setPivot({0, 1});
    inner.setEdges({0, 0, 0, 0});
    place->component<ScrollView>()->content = &inner;
    list = place->add<UIScroller>();
    list->Direction = Arrangement::Vertical;
    list->ItemPrototype<RowCell>();
    list->OnItemActive.add(
        {owner, [this](IUIScrollItem& cell, bool on) {
           heard += std::to_string(cell.GetIndex()) + (on ? "+ " : "- ");
         }});
  }
  static List<int> rows(int count, int first = 0) {
    List<int> rows;
    for (int i = 0; i < count; ++i) rows.add(first + i);
    return rows;
  }
  void scrollTo(float y) {
    list->ItemContent->setAnchoredPosition({0, y});
    clock.frames(2);
  }
  Ref<RowCell> cell(int row) { return list->GetItemByIndex(row).to<RowCell>(); }
  std::vector<int> shown() {
    std::vector<int> rows;
    for (const auto& item : list->GetItems()) {
      EXPECT_EQ(item.as<RowCell>()->row(), item->GetIndex()) << "a cell shows another row than it stands for";
      rows.push_back(item->GetIndex());
    }
    std::ranges::sort(rows);
    return rows;
  }
  std::string choices() { return std::exchange(heard, {}); }

  Ref<UIScroller> list;
  std::string heard;
};

TEST_F(ScrollerTest, OnlyRowsInTheWindowHaveCells) {
  list->Fill(rows(20));
  // Twenty rows of 150 with 19 gaps of 5 make 3000 + 95. The window shows four of them, and two
  // more cells wait below it.
  EXPECT_EQ(list->ItemContent->height(), 3095);
  EXPECT_EQ(shown(), (std::vector{0, 1, 2, 3, 4, 5}));
  scrollTo(620);
  EXPECT_EQ(shown(), (std::vector{4, 5, 6, 7, 8, 9}));
  auto& fifth = Rect::of(cell(5)->node());
  // The upper edge of row 5, whatever its pivot: 5 * 155 = 775 below the start.
  EXPECT_EQ(fifth.node().localPosition().y + fifth.max().y, -775);
  EXPECT_EQ(list->GetAllItems().size(), 6) << "cells serve again";
  scrollTo(-80);  // pulled over the beginning, from far away
  EXPECT_EQ(shown(), (std::vector{0, 1, 2, 3, 4, 5}));
}

TEST_F(ScrollerTest, AnOpenListStaysWhereItIs) {
  list->ActiveMode = ActivatorMode::SINGLE_ACTIVE;
  list->Fill(rows(20), true);
  scrollTo(620);
  RenewRows(*list, rows(19, 100));
  EXPECT_EQ(list->ItemContent->anchoredPosition(), Vec2(0, 620));
  EXPECT_EQ(cell(4)->row(), 104);
  // The choice was row 0 with its old value, and none of the new values 100 to 118 is the same.
  EXPECT_TRUE(list->GetActiveItems().empty());
  RenewRows(*list, rows(5));
  // Five rows are 770 high, and 770 - 620 = 150 is as far as they can be scrolled.
  EXPECT_EQ(list->ItemContent->anchoredPosition(), Vec2(0, 150)) << "its new end";
  clock.frames(1);
  EXPECT_EQ(shown(), (std::vector{0, 1, 2, 3, 4}));
  RenewRows(*list, rows(2));
  EXPECT_EQ(shown(), (std::vector{0, 1}));
  RenewRows(*list, rows(0));
  RenewRows(*list, rows(1));
  EXPECT_EQ(shown(), (std::vector{0})) << "after it was empty";
}

TEST_F(ScrollerTest, ASecondTapDoesNotReachARowThatNobodyHasRead) {
  auto friends = [](std::initializer_list<const char*> ids) {
    List<Ref<DAOFriendApply>> rows;
    for (const char* id : ids) rows.add(make<DAOFriendApply>())->accountId = id;
    return rows;
  };
  list->ActiveMode = ActivatorMode::MUTI_ACTIVE;
  // The first tap gives 0+ in each case. The second one goes to the same spot and is heard only if
  // the row there is still the one with the id that was seen; it reads 0+ and not 0-, because the
  // change of rows has dropped the first choice.
  struct Case {
    const char* name;
    std::function<void()> change;
    const char* heard;
  } cases[] = {
      {"read anew",
       [&] {
         RenewRows(*list, friends({"a", "b", "c"}));
       },
       "0+ 0+ "},
      {"the row has gone",
       [&] {
         RenewRows(*list, friends({"b", "c"}));
       },
       "0+ "},
      {"one below it",
       [&] {
         RenewRows(*list, friends({"a", "c"}));
       },
       "0+ 0+ "},
      {"filled anew without it",
       [&] {
         list->Fill(friends({"b", "c"}));
       },
       "0+ "},
      {"exchanged", [&] { list->SetData(friends({"d"})[0], 0); }, "0+ "},
  };
  for (const Case& test : cases) {
    SCOPED_TRACE(test.name);
    list->Fill(friends({"a", "b", "c"}));
    // The wait makes the first tap count; the ten frames after the change are too short for a row
    // that is new under the finger.
    clock.frames(60);
    tap(middle(cell(0)->node()));
    test.change();
    clock.frames(10);
    tap(middle(cell(0)->node()));
    EXPECT_EQ(choices(), test.heard);
  }
}

TEST_F(ScrollerTest, ARefreshOfTheSameRowsLosesNoTap) {
  struct Score : Object {};  // says nothing that tells it from others
  auto taps = [&](auto row) {
    list->ActiveMode = ActivatorMode::MUTI_ACTIVE;
    list->Fill(row());
    clock.frames(60);
    tap(middle(cell(0)->node()));
    // Calls row() again, so the list gets new objects that nothing marks as other rows.
    RenewRows(*list, row());
    clock.frames(10);
    tap(middle(cell(0)->node()));
    return choices();
  };
  EXPECT_EQ(taps([] { return List<Ref<Score>>{make<Score>()}; }), "0+ 0+ ");
  // The cells made so far have to go, or they would serve on in place of the new prototype.
  list->ClearItems(true);
  list->ItemPrototype<OwnFieldCell>();
  EXPECT_EQ(taps([] { return List<Ref<DAOFriendApply>>{make<DAOFriendApply>()}; }), "0+ 0+ ");
}

TEST_F(ScrollerTest, ARowIsShownWhole) {
  list->Fill(rows(20));
  auto placeFor = [&](int row) {
    ShowRow(*list, row);
    return list->ItemContent->anchoredPosition().y;
  };
  EXPECT_EQ(placeFor(2), 0) << "it shows already";
  // Row 4 reaches from 620 to 770, so the list moves just far enough for its lower edge: 770 - 620
  // = 150. Each call starts from where the one before has left the list.
  EXPECT_EQ(placeFor(4), 150);
  EXPECT_EQ(placeFor(0), 0);
  EXPECT_EQ(placeFor(19), 3095 - 620);
}

TEST_F(ScrollerTest, GridsCountWholeRows) {
  list->IsGrid = true;
  list->ColCount = 3;
  list->viewCount = 9;
  list->cellWidth = 100;
  list->Fill(rows(7));
  // Seven entries in three columns need three lines: 3 * 150 + 2 * 5 = 460. Entry 4 is the second
  // in the second line.
  EXPECT_EQ(list->ItemContent->height(), 460);
  EXPECT_EQ(list->GetPosition(4), Vec3(105, -155, 0));
  list->ColCount = 0;  // as layouts forget to set it
  // Zero columns have to count as one, which puts entry 2 on the third line, at 2 * 155 = 310.
  list->Fill(rows(7));
  EXPECT_EQ(list->GetPosition(2), Vec3(0, -310, 0));
}

TEST_F(ScrollerTest, EmptyPlacesFillUpTheBegunLineOnly) {
  list->IsGrid = true;
  // Large enough for all twelve places, so that cell(row) finds each of them below.
  list->viewCount = 12;
  list->cellWidth = 120;
  auto hint = &Rect::of(*Node::create("More", &list->node()));
  hint->setSize({400, 100});
  // Three cells take 3 * 120 + 2 * 5 = 370 of the 400 units; a fourth would need 495.
  list->node().add<FittingColumns>();
  list->node().add<EmptyPlaces>()->hint = hint;
  auto showing = [&](int entries) {
    List<Value> all;
    for (int row = 0; row < 12; ++row) all.add(row < entries ? Value(row) : Value());
    list->Fill(all);
    clock.frames(2);
    std::string places;
    for (int row = 0; row < 12; ++row) {
      float alpha = cell(row)->node().component<Group>()->alpha();
      // A hash is an entry, a plus a faint empty place in the line that has been begun, a dot a
      // place that is not seen. Four entries begin the second line, so places 4 and 5 are faint.
      places += alpha == 1 ? '#' : alpha > 0 ? '+' : '.';
    }
    return places;
  };
  EXPECT_EQ(showing(4), "####++......") << "three fit into a line";
  EXPECT_TRUE(hint->node().active());
  EXPECT_EQ(showing(12), "############");
  EXPECT_FALSE(hint->node().active()) << "no room is left for it";
  EXPECT_EQ(showing(0), "............");
}

TEST_F(ScrollerTest, ADialogIsAsHighAsItsList) {
  auto box = Node::create("Dialog", manager->panelLayer.get());
  Rect::of(*box).setSize({500, 700});
  list->node().setParent(box.get());
  Rect::of(list->node()).setAnchors({0, 0, 1, 1});
  // The edges above and below the list add up to 60 + 40 = 100, which the dialog needs on top of
  // its rows.
  Rect::of(list->node()).setEdges({20, 60, 20, 40});
  box->add<GrowsWithList>()->list = list->Scroller();
  auto height = [&](int entries) {
    list->Fill(rows(entries));
    clock.frames(3);
    return Rect::of(*box).height();
  };
  EXPECT_EQ(height(2), 100 + 305);
  EXPECT_EQ(height(3), 100 + 460);
  EXPECT_EQ(height(50), Rect::of(*box).parentRect()->height() - 48) << "the rest is scrolled";
}

TEST_F(ScrollerTest, OneChoiceAtATime) {
  list->ActiveMode = ActivatorMode::SINGLE_ACTIVE;
  list->Fill(rows(20), true);
  EXPECT_EQ(choices(), "0+ ");
  tap(middle(cell(2)->node()));
  EXPECT_EQ(choices(), "0- 2+ ");
  EXPECT_TRUE(cell(2)->chosen);
  // Row 7 moves to the upper edge. Row 2 is out of sight by then, so its loss of the choice is not
  // reported: only 8+ is heard.
  scrollTo(155 * 7);
  tap(middle(cell(8)->node()));
  EXPECT_EQ(choices(), "8+ ") << "the cell of row 2 is gone";
  scrollTo(0);
  EXPECT_FALSE(cell(2)->chosen);
  scrollTo(155 * 7);
  tap(middle(cell(8)->node()));
  EXPECT_EQ(choices(), "8- ");
  list->AllowActiveCancel = false;
  // The first of these taps chooses row 8 again; the second would have cancelled it and must now
  // stay silent.
  tap(middle(cell(8)->node()));
  tap(middle(cell(8)->node()));
  EXPECT_EQ(choices(), "8+ ");
  EXPECT_EQ(list->GetActiveItemData(), Value(8));
  list->CancelActiveItem();
  EXPECT_TRUE(list->GetActiveItemData().none());
}

TEST_F(ScrollerTest, ShrunkListsForgetTheRowsThatAreGone) {
  for (auto mode : {ActivatorMode::SINGLE_ACTIVE, ActivatorMode::MUTI_ACTIVE}) {
    list->ActiveMode = mode;
    list->Fill(rows(20));
    auto last = cell(5);
    list->SetActiveItem(5, true);
    list->SetData(rows(2, 100), true);
    EXPECT_EQ(list->GetItems().size(), 2);
    EXPECT_EQ(cell(1)->row(), 101);
    last->Click();  // a tap that was under way
    choices();
    clock.frame(1);  // to read the new row
    tap(middle(cell(0)->node()));
    EXPECT_EQ(choices(), "0+ ");
    list->SetData(rows(20), true);
    EXPECT_EQ(list->GetItems().size(), 6) << "a grown list shows what is new";
    list->SetData(rows(0), false);
    EXPECT_EQ(list->GetItems().size(), 0);
  }
}

TEST_F(ScrollerTest, TenThousandRowsCostWhatTenDo) {
  list->viewCount = 0;
  int turns = 0;
  for (int count : {10'000, 10, 0, 3, 10'000, 500})
    for (auto mode : {ActivatorMode::NONE, ActivatorMode::SINGLE_ACTIVE, ActivatorMode::MUTI_ACTIVE}) {
      list->ChangeActiveMode(mode);
      turns % 2 ? list->Fill(rows(count)) : list->SetData(rows(count), true);
      for (int step = 0; step < 20; ++step, ++turns) {
        // The product jumps about the list in a way that repeats from run to run. The lower limit
        // of 1 keeps the remainder defined for short lists: 3 * 155 - 600 is below zero, and the
        // position is then 0.
        scrollTo(float(turns * 7919 % std::max(count * 155 - 600, 1)));
        EXPECT_LE(list->GetItems().size(), 6);
        tap(middle(list->node()) + Vec2(0, float(turns % 5) * 100 - 200));
        shown();
      }
    }
  EXPECT_LE(list->GetAllItems().size(), 6);

  list->Fill(rows(10'000));
  int before = 0, after = 0;
  for (const auto& item : list->GetAllItems()) before += item.as<RowCell>()->refreshed;
  scrollTo(155 * 5000);
  for (const auto& item : list->GetAllItems()) after += item.as<RowCell>()->refreshed;
  // A jump over 5000 rows may refresh each of the six cells twice, but not once for every row
  // passed.
  EXPECT_LE(after - before, 2 * 6);
}

TEST_F(ScrollerTest, WorksWhereNobodyHasDrawnIt) {
  struct Panel : GameView {
    Child<UIScroller> Rows{this, "Rows"};
  };
  struct NamedCell : IUIScrollItem {
    Child<Text> Name{this, "Name"};
    void RefreshView() override { Name->setText("Row " + Data().text()); }
  };
  auto panel = make<Panel>();
  panel->SetRoot(placeholder(panel->bindings(), "Panel", manager->panelLayer.get()));
  panel->Rows->ItemPrototype<NamedCell>();
  panel->Rows->Fill(rows(100));
  clock.frames(2);
  ASSERT_GT(panel->Rows->GetItems().size(), 2);
  EXPECT_EQ(panel->Rows->GetItemByIndex(1).as<NamedCell>()->Name->text(), "Row 1");
  panel->OnDestroy();
  engine::destroy(panel->root());
  clock.frames(2);
  EXPECT_FALSE(mvc().Find<NamedCell>()) << "cells leave with their list";
}

TEST_F(ScrollerTest, AGridTakesItsTallFormAndComesBackWhenTheScreenTurns) {
  list->IsGrid = true;
  list->ColCount = 3;
  list->Fill(rows(6));
  auto form = list->node().add<TallForm>();
  form->size = {647, 900};
  form->columns = 2;
  form->fills = true;
  auto turnTo = [&](int width, int height) {
    gpu::use(gpu::nullBackend(width, height));
    settle();
  };
  auto thirdIsInTheFirstLine = [&] {
    // With three columns the third entry shares the line of the first, with two it does not.
    return list->GetItemByIndex(2)->node().localPosition().y ==
           list->GetItemByIndex(0)->node().localPosition().y;
  };

  turnTo(750, 1334);
  EXPECT_EQ(Rect::of(list->node()).size(), Vec2(647, 900));
  EXPECT_NEAR(list->node().localScale().x, 2, 0.01);
  EXPECT_FALSE(thirdIsInTheFirstLine());

  turnTo(1334, 750);
  EXPECT_EQ(Rect::of(list->node()).size(), Vec2(400, 620));
  EXPECT_EQ(list->node().localScale().x, 1);
  EXPECT_TRUE(thirdIsInTheFirstLine());
}

TEST_F(ScrollerTest, WhatIsLiftedWhileTheScreenTurnsTakesItsFormAfterwards) {
  auto anchor = Node::create("Anchor", &Rect::of(list->node()).canvas()->node());
  anchor->add<engine::Rect>();
  list->node().add<TallForm>()->size = {300, 500};
  Vec2 wide = Rect::of(list->node()).size(), tall{300, 500};
  for (bool isTall : {true, false}) {
    engine::Lift lift(&list->node(), *anchor);
    gpu::use(isTall ? gpu::nullBackend(750, 1334) : gpu::nullBackend(1334, 750));
    settle();
    // The screen has turned while the list was lifted, so the form for it can only be checked
    // after end().
    lift.end();
    settle();
    EXPECT_EQ(Rect::of(list->node()).size(), isTall ? tall : wide);
  }
}

TEST_F(ScrollerTest, AButtonThatIsLargerOnTallScreensShrinksUnderAFingerAndGrowsBack) {
  gpu::use(gpu::nullBackend(750, 1334));
  auto larger = [&](const char* name) {
    auto node = Node::create(name, &list->node());
    Rect::of(*node).setSize({100, 60});
    node->add<LumoSDK::UI::ButtonEx>();
    return node;
  };
  auto formed = larger("with a form"), grown = larger("grown");
  auto form = formed->add<TallForm>();
  form->size = {100, 60};
  form->scale = 1.7f;
  grown->add<TallScreen>()->most = 1.7f;
  for (const Ref<Node>& node : {formed, grown}) {
    auto button = node->component<LumoSDK::UI::ButtonEx>();
    settle();
    button->OnPointerDown({});
    settle();
    // Pressed, a button shrinks to nine tenths of its own scale: 1.7 * 0.9 = 1.53.
    EXPECT_NEAR(node->localScale().x, 1.53f, 0.01f) << node->name;
    button->OnPointerUp({});
    settle();
    EXPECT_NEAR(node->localScale().x, 1.7f, 0.01f) << node->name;
  }
}

TEST_F(ScrollerTest, AButtonThatIsHeldWhileTheScreenTurnsKeepsItsSize) {
  Rect::of(list->node()).setSize({100, 60});
  auto button = list->node().add<LumoSDK::UI::ButtonEx>();
  auto form = list->node().add<TallForm>();
  form->size = {100, 60};
  form->scale = 1.7f;
  button->OnPointerDown({});
  settle();
  // The press falls before the first turn, so a scale remembered from then is wrong for the tall
  // screen. The second pass releases without a new press, and the button still has to end at 1.
  for (Vec2 screen : {Vec2(750, 1334), Vec2(1334, 750)}) {
    gpu::use(gpu::nullBackend(int(screen.x), int(screen.y)));
    settle();
    button->OnPointerUp({});
    settle();
    EXPECT_NEAR(list->node().localScale().x, screen.x < screen.y ? 1.7f : 1, 0.01f);
  }
}

}  // namespace
}  // namespace Kiv::UI
