/*
 * Checks how a view finds its children by path, what it reports when one is missing, and how long
 * it lives. The fixture builds a small tree that has no "Title" and collects the log, so that a
 * test can count the complaints.
 */
#include "page.h"

#include "engine/core/log.h"

namespace engine {
namespace {

struct Panel : View {
  Child<Button> close{this, "Box/Close"};
  Child<Text> title{this, "Title"};
  Child<Node> box{this, "Box"};
  Child<Node> self{this, ""};
  // Close and Hidden both carry an image, but Hidden is inactive, so one is left.
  Children<Image> stars{this, "Box", Which::Active};
};

struct ViewTest : test::Page {
  Ref<Node> layout() {
    auto root = box("Panel", {0, 0, 400, 400});
    auto inner = box("Box", {0, 0, 200, 200}, root.get());
    put<Button>("Close", {0, 0, 50, 50}, inner.get());
    put<Image>("Hidden", {0, 0, 50, 50}, inner.get())->node().setActive(false);
    return root;
  }
  List<std::string> lines;
  // Declared after the lines it writes to, so it is destroyed before them.
  std::shared_ptr<void> listening =
      listenToLog([this](LogLevel, const std::string& text, const std::string&) { lines.add(text); });
};

TEST_F(ViewTest, FindsKeepsAndReportsOnce) {
  auto panel = make<Panel>();
  EXPECT_FALSE(panel->close);
  EXPECT_EQ(lines.size(), 0) << "nothing is missing before there is a layout";
  auto root = layout();
  panel->bind(root);
  EXPECT_EQ(panel->box->name, "Box");
  EXPECT_EQ(panel->self.get(), root.get());
  EXPECT_EQ(panel->stars.size(), 1);
  EXPECT_FALSE(panel->title);
  EXPECT_THROW(panel->title->setText("?"), Failure);
  // The title was asked for twice by now, once in a test and once in a call that threw, yet there
  // is one line.
  ASSERT_EQ(lines.size(), 1);
  EXPECT_NE(lines[0].find("Panel"), std::string::npos);
  EXPECT_NE(lines[0].find("Text at \"Title\""), std::string::npos);

  auto title = box("Title", {0, 0, 10, 10}, root.get())->add<Text>();
  EXPECT_EQ(panel->title, title) << "looked up again while missing";
  // Neither the parent nor the name fits the path any more, so a new search would fail.
  title->node().setParent(nullptr);
  title->node().name = "Moved";
  EXPECT_EQ(panel->title, title) << "kept once found";
  destroyNow(&title->node());
  EXPECT_FALSE(panel->title);
}

TEST_F(ViewTest, AWidgetCanBeFoundHoweverItIsNested) {
  struct Dialog : View {
    // The star covers the Box in between here, and no level at all in the path below. Being
    // inactive does not hide a widget from the search.
    Child<Button> close{this, "*/Close"};
    Child<Image> hidden{this, "*/Box/Hidden"};
    Child<Text> title{this, "*/Title"};
  };
  auto dialog = make<Dialog>();
  dialog->bind(layout());
  EXPECT_TRUE(dialog->close);
  EXPECT_TRUE(dialog->hidden);
  EXPECT_FALSE(dialog->title);
}

TEST_F(ViewTest, AViewGoesWithItsRoot) {
  auto panel = make<Panel>();
  EXPECT_TRUE(panel);
  auto root = layout();
  panel->bind(root);
  int calls = 0;
  // Tied to the panel: it still runs while the root is merely inactive, and does nothing once the
  // root is destroyed.
  Action<> action{panel, [&] { ++calls; }};
  root->setActive(false);
  action();
  EXPECT_TRUE(panel);
  destroyNow(root);
  EXPECT_FALSE(panel);
  action();
  EXPECT_EQ(calls, 1);
}

}  // namespace
}  // namespace engine
