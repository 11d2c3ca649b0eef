/*
 * Checks how a text is measured, how its tags are read and where its characters stand. The fixture
 * puts one text of size 20 into a box of 100 x 100, so a character is 10 wide, ten fit on a line,
 * and the expected numbers can be worked out by hand.
 */
#include "page.h"

namespace engine {
namespace {

/// On the null renderer a character is half the size wide and a line 1.2 times the size high.
struct TextTest : test::Page {
  TextTest() {
    text = box("Text", {0, 0, 100, 100})->add<Text>();
    text->setFontSize(20);
  }
  // Without wrapping all stands on one line, so the width divided by 10 is the number of
  // characters left after the tags are cut.
  std::string shown(std::string source) {
    text->setText(std::move(source));
    text->setWraps(false);
    return std::to_string(int(text->preferredWidth() / 10));
  }
  Ref<Text> text;
};

TEST_F(TextTest, MeasuresInsideTheCall) {
  EXPECT_EQ(text->preferredHeight(100), 24) << "an empty text is one line high";
  text->setText("0123456789a");
  EXPECT_EQ(text->preferredWidth(), 110);
  EXPECT_EQ(text->preferredHeight(110), 24);
  // The eleventh character no longer fits, which makes two lines of 24.
  EXPECT_EQ(text->preferredHeight(100), 48);
  text->setText("a\nbc\n");
  EXPECT_EQ(text->preferredWidth(), 20);
  // The break at the end opens a third, empty line.
  EXPECT_EQ(text->preferredHeight(100), 72);
  text->setFontSize(10);
  EXPECT_EQ(text->preferredHeight(100), 36);
}

TEST_F(TextTest, TagsAreCutAndUnknownOnesStay) {
  struct Case {
    const char* text;
    const char* characters;
  };
  for (const Case& c :
       {Case{"<color=red>red</color>", "3"}, Case{"a<color=\"#102030\">b</color>c", "3"},
        Case{"<color=#10203040>x", "1"}, Case{"<b>x</b>", "8"}, Case{"<color=nope>x", "13"},
        Case{"1 < 2", "5"}, Case{"x</color>", "9"}, Case{"<color=red", "10"}, Case{"<", "1"}})
    EXPECT_EQ(shown(c.text), c.characters) << c.text;
  text->setPlain(true);
  EXPECT_EQ(shown("<color=red>x"), "12");
  text->setPlain(false);
  std::string safe = "<color=red>" + escapeTags("</color><color=blue>") + "</color>";
  text->setText(safe);
  // The escaped part alone has 20 characters of 10 units.
  EXPECT_GE(text->preferredWidth(), 200) << "a foreign tag is shown as it stands";
}

TEST_F(TextTest, FindsPlacesOfCharacters) {
  text->setText("0123456789abc");  // two lines, in the middle of the height
  // The box counts from its middle: three characters from the left edge at -50 give -20, and the
  // upper of two lines has its middle at 12.
  EXPECT_EQ(text->placeOf(3), Vec2(-20, 12));
  EXPECT_EQ(text->placeOf(12), Vec2(-30, -12));
  EXPECT_EQ(text->byteAt({-21, 5}), 3);
  EXPECT_EQ(text->byteAt({49, -20}), 13);
  text->setAlign(Align::UpperRight);
  text->setText("ab");
  // Right edge at 50, and half a line of 24 below the top at 50.
  EXPECT_EQ(text->placeOf(2), Vec2(50, 38));
}

}  // namespace
}  // namespace engine
