#include "page.h"

#include "engine/data/json.h"

namespace engine {
namespace {

/// "x y width height" of a rectangle, counted from the lower left corner of its parent.
std::string placeOf(const Rect& rect) {
  const Rect& parent = *rect.parentRect();
  Vec2 low = Vec2(rect.node().localPosition()) + rect.min() - parent.min();
  std::string text;
  for (float number : {low.x, low.y, rect.width(), rect.height()})
    text += (text.empty() ? "" : " ") + std::to_string(std::lround(number));
  return text;
}
std::string placeOf(const Node& node) { return placeOf(*static_cast<Rect*>(node.rect)); }

struct RectTest : test::Page {};

TEST_F(RectTest, HangsOnItsParent) {
  auto parent = box("Parent", {100, 100, 400, 200});
  struct Case {
    const char* what;
    std::function<void(Rect&)> set;
    const char* at400x200;
    const char* at600x300;
  };
  const Case cases[] = {
      {"as made", [](Rect&) {}, "150 50 100 100", "250 100 100 100"},
      {"stretched", [](Rect& r) { r.stretch(); }, "0 0 400 200", "0 0 600 300"},
      {"edges",
       [](Rect& r) {
         r.stretch(), r.setEdges({10, 20, 30, 40});
       },
       "10 20 360 140", "10 20 560 240"},
      {"inset right", [](Rect& r) { r.inset(Edge::Right, 10, 50); }, "340 50 50 100", "540 100 50 100"},
      {"inset top, pivot",
       [](Rect& r) {
         r.setPivot({0, 1});
         r.inset(Edge::Top, 10, 50);
       },
       "200 140 100 50", "300 240 100 50"},
      {"size keeps anchors",
       [](Rect& r) {
         r.setAnchors({0, 0, 1, 0}), r.setSize({200, 30});
       },
       "100 -15 200 30", "100 -15 400 30"},
      {"anchored position",
       [](Rect& r) {
         r.setAnchors({1, 1, 1, 1});
         r.setAnchoredPosition({-50, -50});
       },
       "300 100 100 100", "500 200 100 100"},
  };
  for (const Case& c : cases) {
    Rect::of(*parent).setSize({400, 200});
    Rect& rect = Rect::of(*Node::create("Child", parent.get()));
    c.set(rect);
    EXPECT_EQ(placeOf(rect), c.at400x200) << c.what;
    Rect::of(*parent).setSize({600, 300});
    EXPECT_EQ(placeOf(rect), c.at600x300) << c.what;
    destroyNow(&rect.node());
  }
}

TEST_F(RectTest, AnotherParentCountsAtOnce) {
  auto small = box("Small", {0, 0, 100, 100}), large = box("Large", {0, 0, 500, 500});
  auto child = filling(*small, "Child", Vec4(10));
  EXPECT_EQ(placeOf(*child), "10 10 80 80");
  child->setParent(large.get(), Place::Local);
  EXPECT_EQ(placeOf(*child), "10 10 480 480");
}

TEST_F(RectTest, TheCanvasFollowsTheWindow) {
  struct Case {
    glm::ivec2 window;
    Vec2 canvas;
  };
  for (const Case& c :
       {Case{{1334, 750}, {1334, 750}}, Case{{2668, 1500}, {1334, 750}}, Case{{1334, 1500}, {1334, 1500}},
        Case{{1500, 750}, {1500, 750}}}) {
    gpu::use(gpu::nullBackend(c.window.x, c.window.y));
    time.frame();
    EXPECT_EQ(canvas->size(), c.canvas);
    auto at = Canvas::toLocal(Vec2(c.window), Rect::of(canvas->node()));
    EXPECT_LT(glm::distance(*at, c.canvas / 2.0f), 0.01f);
  }
}

struct LayoutTest : test::Page {
  /// Children of the given sizes; those that are 0 wide are hidden.
  void fill(Node& parent, std::vector<Vec2> sizes) {
    for (Vec2 size : sizes) {
      auto child = Node::create("Child", &parent);
      Rect::of(*child).setSize(size);
      if (size.x == 0) child->setActive(false);
    }
  }
  std::string places(const Node& parent) {
    std::string all;
    for (const Ref<Node>& child : parent.children())
      if (child->active()) all += (all.empty() ? "" : ", ") + placeOf(*child);
    return all;
  }
};

TEST_F(LayoutTest, RowsColumnsAndGrids) {
  struct Case {
    const char* what;
    std::function<void(Node&)> group;
    const char* wanted;
  };
  const Case cases[] = {
      {"row", [](Node& n) { n.add<HorizontalGroup>()->spacing = 10; },
       "0 180 50 20, 60 160 30 40, 100 190 20 10"},
      {"row in the middle",
       [](Node& n) {
         auto row = n.add<HorizontalGroup>();
         row->align = Align::Center;
         row->padding = {0, 0, 20, 0};
       },
       "90 90 50 20, 140 80 30 40, 170 95 20 10"},
      {"column, reversed, at the lower right",
       [](Node& n) {
         auto column = n.add<VerticalGroup>();
         column->align = Align::LowerRight;
         column->reversed = true;
       },
       "250 0 50 20, 270 20 30 40, 280 60 20 10"},
      {"row that fills",
       [](Node& n) {
         auto row = n.add<HorizontalGroup>();
         row->controlsWidth = row->controlsHeight = row->expandsWidth = row->expandsHeight = true;
       },
       "0 0 100 200, 100 0 100 200, 200 0 100 200"},
      {"grid",
       [](Node& n) {
         auto grid = n.add<GridGroup>();
         grid->cellSize = {140, 50};
         grid->spacing = {10, 10};
       },
       "0 150 140 50, 150 150 140 50, 0 90 140 50"},
      {"grid by columns",
       [](Node& n) {
         auto grid = n.add<GridGroup>();
         grid->cellSize = {100, 50};
         grid->fixed = GridGroup::Fixed::Rows;
         grid->count = 2;
         grid->byColumn = true;
       },
       "0 150 100 50, 0 100 100 50, 100 150 100 50"},
  };
  for (const Case& c : cases) {
    auto parent = box("Group", {0, 0, 300, 200});
    fill(*parent, {{50, 20}, {0, 0}, {30, 40}, {20, 10}});
    c.group(*parent);
    time.frame();
    EXPECT_EQ(places(*parent), c.wanted) << c.what;
    destroyNow(parent);
  }
}

TEST_F(LayoutTest, SharesRoomByWishes) {
  auto parent = box("Group", {0, 0, 300, 100});
  auto row = parent->add<HorizontalGroup>();
  row->controlsWidth = row->controlsHeight = true;
  auto add = [&](float minimum, float preferred, float flexible) {
    auto element = Node::create("Child", parent.get())->add<LayoutElement>();
    element->minimum = {minimum, 10};
    element->preferred = {preferred, 50};
    element->flexible = {flexible, -1};
    return element;
  };
  add(20, 60, 0);
  add(40, 80, 1);
  auto last = add(0, 40, 3);
  time.frame();
  EXPECT_EQ(places(*parent), "0 50 60 50, 60 50 110 50, 170 50 130 50");
  Rect::of(*parent).setWidth(120);  // half way between the least and the preferred widths
  time.frame();
  EXPECT_EQ(places(*parent), "0 50 40 50, 40 50 60 50, 100 50 20 50");
  last->ignore = true;
  last->changed();
  time.frame();
  EXPECT_EQ(placeOf(*parent->child(1)), "50 50 70 50");
}

TEST_F(LayoutTest, GrowsWithItsContent) {
  auto list = box("List", {0, 0, 200, 10});
  Rect::of(*list).setPivot({0, 1});
  auto rows = list->add<VerticalGroup>();
  rows->padding = Vec4(5);
  rows->controlsWidth = rows->controlsHeight = true;
  list->add<SizeFitter>()->vertical = SizeFitter::Fit::Preferred;
  auto text = Node::create("Text", list.get())->add<Text>();
  text->setFontSize(20);  // on the null renderer: 10 wide, 24 high
  text->setText(std::string(19, 'x'));
  time.frame();
  EXPECT_EQ(Rect::of(*list).height(), 34);
  text->setText(std::string(20, 'x'));
  EXPECT_EQ(Rect::of(*list).height(), 34) << "arranged before drawing, not inside the call";
  rebuildNow(Rect::of(*list));
  EXPECT_EQ(Rect::of(*list).height(), 58);
  text->node().setActive(false);
  time.frame();
  EXPECT_EQ(Rect::of(*list).height(), 10);
}

TEST_F(LayoutTest, AGroupArrangesWithinWhatItsFitterGives) {
  for (bool fitterFirst : {false, true}) {
    auto list = box("List", {0, 0, 200, 10});
    if (fitterFirst) list->add<SizeFitter>()->vertical = SizeFitter::Fit::Preferred;
    list->add<VerticalGroup>()->controlsHeight = true;
    if (!fitterFirst) list->add<SizeFitter>()->vertical = SizeFitter::Fit::Preferred;
    for (const char* name : {"A", "B"})
      Node::create(name, list.get())->add<LayoutElement>()->preferred = {50, 60};
    rebuildNow(Rect::of(*list));
    EXPECT_EQ(Rect::of(*list->child("B")).height(), 60) << fitterFirst;
  }
}

TEST_F(LayoutTest, FilesDescribeWidgets) {
  auto json = parseJson(R"({
    "name": "Panel", "components": [
      { "is": "Rect", "anchors": [0, 0, 1, 1], "edges": [10, 10, 10, 10] },
      { "is": "Image", "color": "#FF800080", "mode": "Filled", "fillAmount": 7 }],
    "children": [
      { "name": "Rows", "components": [{ "is": "VerticalGroup", "spacing": 8, "align": "Upper" }] },
      { "name": "Mute", "components": [{ "is": "Toggle", "mark": "Mute/Mark", "on": true }],
        "children": [{ "name": "Mark", "components": [{ "is": "Image" }] }] },
      { "name": "Volume", "components": [{ "is": "Slider", "value": 30, "max": 50 }] }]
  })");
  ASSERT_TRUE(json);
  auto panel = buildNode(readNodePlan(json.value), &canvas->node());
  EXPECT_EQ(placeOf(*panel), "10 10 1314 730");
  auto image = panel->component<Image>();
  EXPECT_EQ(packColor(image->color()), 0x800080ffu);
  EXPECT_EQ(image->fillAmount(), 1);
  EXPECT_EQ(panel->child("Rows")->component<VerticalGroup>()->align, Align::Upper);
  EXPECT_EQ(panel->child("Mute")->component<Toggle>()->mark(), panel->child("Mute/Mark")->component<Image>());
  EXPECT_EQ(panel->child("Volume")->component<Slider>()->value(), 30);

  auto copy = copyNode(*panel, &canvas->node());
  EXPECT_EQ(placeOf(*copy), "10 10 1314 730");
  EXPECT_EQ(copy->child("Mute")->component<Toggle>()->mark(), copy->child("Mute/Mark")->component<Image>());
  EXPECT_EQ(copy->child("Volume")->component<Slider>()->value(), 30);
  int places = 0;
  for (const Ref<Component>& each : copy->child("Mute/Mark")->components()) places += bool(each.to<Rect>());
  EXPECT_EQ(places, 1) << "a picture that came without a Rect got one, and its copy no second";
}

struct PlaceholderTest : test::Page {};

struct Shop : View {
  Child<Text> title{this, "Top/TxtTitle"};
  Child<Button> back{this, "Top/BtnBack"};
  Child<Text> gold{this, "Top/Gold/TxtGold"};
  Child<Image> icon{this, "Top/Gold/ImgGold"};
  Child<Button> buy{this, "BtnBuy"};
  Child<Node> red{this, "BtnBuy/red"};
  Child<Text> price{this, "BtnBuy/Price"};
  Child<InputField> amount{this, "Amount"};
  Child<Text> hint{this, "Amount/Placeholder"};
  Child<ScrollView> goods{this, "Goods"};
  Child<Image> ground{this, "ImgBg"};
  Children<Toggle> tabs{this, "Tabs"};
};

TEST_F(PlaceholderTest, HasEverythingAndNothingOverlaps) {
  auto shop = make<Shop>();
  auto root = placeholder(shop->bindings(), "UIShopPanel", &canvas->node());
  shop->bind(root);
  time.frames(2);
  for (auto* part :
       {&shop->title->node(), &shop->gold->node(), &shop->icon->node(), &shop->amount->node(),
        &shop->goods->node(), &shop->ground->node(), &shop->tabs[0]->node()})
    EXPECT_TRUE(part);
  EXPECT_EQ(shop->buy->label(), shop->price);
  EXPECT_EQ(shop->amount->hint(), shop->hint);

  auto widgets = root->componentsBelow<Clicks>();
  widgets.sortBy([](const Ref<Clicks>& widget) { return widget->node().path(); });
  for (int i = 0; i < widgets.size(); ++i) {
    auto hits = hitsAt(middle(*widgets[i]));
    ASSERT_FALSE(hits.empty()) << widgets[i]->node().path();
    EXPECT_TRUE(hits[0].node->isBelow(widgets[i]->node()))
        << widgets[i]->node().path() << " lies below " << hits[0].node->path();
  }
  int bought = 0;
  shop->buy->clicked.set({shop, [&] { ++bought; }});
  tap(middle(*shop->buy));
  EXPECT_EQ(bought, 1);
}

TEST_F(PlaceholderTest, MissingNamesWhatALayoutLacks) {
  auto layout = make<Template>();
  layout->plan = readNodePlan(
      parseJson(R"({"name": "Shop", "children": [
      {"name": "Top", "children": [{"name": "TxtTitle", "components": [{"is": "Text"}]},
                                   {"name": "BtnBack", "components": [{"is": "Image"}]}]},
      {"name": "Tabs", "children": [{"name": "a", "components": [{"is": "Toggle"}]}]}]})")
          .value);
  auto shop = make<Shop>();
  auto lacking = missing(*layout, shop->bindings());
  EXPECT_FALSE(lacking.contains("Top/TxtTitle (Text)"));
  EXPECT_FALSE(lacking.contains("Tabs (Toggle)"));
  EXPECT_TRUE(lacking.contains("Top/BtnBack (Button)"));
  EXPECT_TRUE(lacking.contains("BtnBuy/red (Node)"));
}

}  // namespace
}  // namespace engine
