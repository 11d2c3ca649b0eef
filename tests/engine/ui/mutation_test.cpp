/*
 * Builds widgets from a layout text that was damaged at random and uses them for a few frames.
 * Each round spoils a fresh copy of the text, parses it and, if it is still JSON, builds, taps,
 * drags and copies the result inside guard(). The canvas is emptied after such a round, so that
 * the next one starts without its nodes. The seed is fixed, so that a failure can be met again.
 */
#include "page.h"

#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/data/json.h"

namespace engine {
namespace {

// Damage reaches only what is listed here, so a new kind of component needs an entry to be
// covered.
constexpr std::string_view layout = R"({
  "name": "Panel", "layer": "UI", "components": [
    { "is": "Rect", "anchors": [0, 0, 1, 1], "edges": [10, 10, 10, 10], "pivot": [0.5, 1] },
    { "is": "Image", "color": "#FF800080", "mode": "Tiled", "fillAmount": 0.5 }, { "is": "Clip" },
    { "is": "VerticalGroup", "spacing": 8, "padding": [1, 2, 3, 4], "controlsHeight": true }],
  "children": [
    { "name": "Grid", "components": [{ "is": "GridGroup", "cellSize": [40, 30], "fixed": "Columns", "count": 3 },
      { "is": "SizeFitter", "vertical": "Preferred" }],
      "children": [{ "name": "a", "components": [{ "is": "Image", "mode": "Filled", "fillWay": "Clockwise" }] }] },
    { "name": "Text", "components": [{ "is": "Text", "fontSize": 24, "text": "a <color=red>b</color>", "shrinks": true }] },
    { "name": "List", "components": [{ "is": "ScrollView" }, { "is": "Themed", "text": "List" }] },
    { "name": "Mute", "components": [{ "is": "Toggle", "on": true }, { "is": "Themed", "text": "Mute" }] },
    { "name": "Menu", "components": [{ "is": "Dropdown", "index": 3 }, { "is": "Themed" }] },
    { "name": "Field", "components": [{ "is": "InputField", "value": "x" }, { "is": "Themed", "text": "Name" }] },
    { "name": "Volume", "components": [{ "is": "Slider", "value": 30, "max": 50 }, { "is": "Themed" }] }]
})";

struct Damaged : test::Page {
  Damaged() { setLogEcho(false); }
  ~Damaged() override { setLogEcho(true); }
};

/// Whatever a file says, the screen goes on.
TEST_F(Damaged, LayoutsDoNoHarm) {
  Random random(7);
  const std::string_view numbers[] = {
      "-1", "0", "1e30", "-1e30", "99999999999", "0.0000001", "null", "\"x\"", "[]"};
  int built = 0;
  for (int round = 0; round < 400; ++round) {
    std::string text(layout);
    for (int change = random.between(1, 4); change > 0; --change) {
      size_t at = size_t(random.between(0, int(text.size())));
      size_t number = text.find_first_of("0123456789", at);
      // Otherwise the digits from there on are swapped: in "fontSize": 24 a hit on the 2 can give
      // 1e30, one on the 4 gives 2 followed by 1e30.
      if (number == text.npos || round % 4 == 0) {
        text[at] = char(random.between(32, 127));
        continue;
      }
      size_t end = std::min(text.find_first_not_of("0123456789.", number), text.size());
      text.replace(number, end - number, numbers[size_t(random.between(0, int(std::size(numbers))))]);
    }
    auto json = parseJson(text);
    if (!json) continue;
    guard("", "layout", [&] {
      auto node = buildNode(readNodePlan(json.value), &canvas->node());
      ++built;
      time.frames(2);
      tap({600, 300});
      drag({600, 300}, {500, 500}, 2);
      copyNode(*node, &canvas->node());
      time.frame();
    });
    // The copy hangs on the canvas too, so this removes both.
    destroyChildren(canvas->node());
    time.frame();
  }
  // Without this the test would also pass if the parser turned every text down.
  EXPECT_GT(built, 100);
}

}  // namespace
}  // namespace engine
