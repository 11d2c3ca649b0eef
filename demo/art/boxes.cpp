// The boxes of the game's look. Their colours stand in the theme; a change of the buttons is one there.
#include <boost/json.hpp>
#include <fstream>
#include <iterator>
#include <stdexcept>

#include "engine/core/text.h"
#include "engine/data/json.h"
#include "picture.h"
#include "world.h"

namespace art {
namespace {

constexpr float sharpness = 2;  // pixels for each unit of a layout
constexpr float corner = 14, lip = 5, middle = 12;

/// The colours of one box by their names in the theme.
class Colors {
 public:
  Colors(const engine::JsonValue& theme, const std::string& box)
      : colors_(engine::member(engine::member(theme, "boxes"), box)) {}

  vec4 operator[](std::string_view name) const {
    auto color = engine::parseColor(engine::textOf(engine::member(colors_, name)));
    if (!color) throw std::runtime_error("the theme has no colour " + std::string(name));
    return *color;
  }

 private:
  const engine::JsonValue& colors_;
};

/// Draws a box in layout units, from its own lower left corner.
class Face {
 public:
  Face(Picture& picture, vec2 at) : picture_(picture), at_(at) {}

  void box(vec2 low, vec2 high, float round, vec4 top, vec4 bottom) {
    picture_.box(at_ + low * sharpness, at_ + high * sharpness, round * sharpness, top, bottom);
  }
  /// A triangle that points to the right.
  void point(vec2 at, float reach, vec4 color) {
    vec2 from = at_ + at * sharpness;
    picture_.polygon(
        {from + vec2(0, reach) * sharpness, from + vec2(reach, 0) * sharpness,
         from - vec2(0, reach) * sharpness},
        color);
  }
  void box(vec2 low, vec2 high, float round, vec4 color) { box(low, high, round, color, color); }
  /// What shines through has no edge below it.
  void glass(vec2 low, vec2 high, float round, vec4 top, vec4 bottom, vec4 edge, float width = 1.2f) {
    picture_.box(at_ + low * sharpness, at_ + high * sharpness, round * sharpness, top, bottom,
                 width * sharpness, edge);
  }

 private:
  Picture& picture_;
  vec2 at_;
};

struct Box {
  const char* name;
  float below;  // what stays unstretched there besides the corner
  void (*draw)(Face& face, const Colors& colors, vec2 size);

  vec2 size() const { return {2 * corner + middle, 2 * corner + middle + below}; }
};

/// Lies on a lip, and light falls on its upper edge.
void button(Face& face, const Colors& colors, vec2 size) {
  face.box({0, 0}, size, corner, colors["edge"]);
  face.box({1, lip}, size - 1.f, corner - 1, colors["light"]);
  face.box({1, lip}, size - vec2(1, 2.5f), corner - 1, colors["top"], colors["bottom"]);
}

/// Has a rim, and a soft shadow below.
void panel(Face& face, const Colors& colors, vec2 size) {
  for (float in : {0.f, 1.f}) face.box({in, in}, size - vec2(in, 3), corner, vec4(0, 0, 0, 0.16f));
  face.box({0, 2}, size, corner, colors["edge"]);
  face.box({2, 7}, size - 2.f, corner - 2, colors["light"], colors["top"]);
  face.box({3.5f, 7}, size - 4.f, corner - 3.5f, colors["top"], colors["bottom"]);
}

/// Is let into what it stands on.
void field(Face& face, const Colors& colors, vec2 size) {
  face.box({0, 0}, size, corner, colors["edge"]);
  face.box({0, 0}, size - vec2(0, 2), corner, colors["top"], colors["bottom"]);
}

void tab(Face& face, const Colors& colors, vec2 size) {
  face.box({0, 0}, size, corner - 2, colors["edge"]);
  face.box({1.5f, 1.5f}, size - 1.5f, corner - 3.5f, colors["top"], colors["bottom"]);
}

void chosenTab(Face& face, const Colors& colors, vec2 size) {
  face.box({0, 0}, size, corner - 2, colors["edge"]);
  face.box({3, 3}, size - 3.f, corner - 5, colors["top"], colors["bottom"]);
}

/// Lies over a fight.
void control(Face& face, const Colors& colors, vec2 size) {
  face.glass({0, 0}, size, corner, colors["top"], colors["bottom"], colors["edge"]);
}

constexpr Box boxes[] = {
    {"Accent", lip, button},     {"Button", lip, button}, {"Alert", lip, button},   {"Ready", lip, button},
    {"Closed", lip, button},     {"Panel", 6, panel},     {"Field", 0, field},      {"Tab", 0, tab},
    {"ChosenTab", 0, chosenTab}, {"Control", 0, control}, {"ControlOn", 0, control}};

/// All share one picture, so that a screen is drawn with few calls.
void addBoxes(Content& content, const engine::JsonValue& theme) {
  constexpr float gap = 4;
  float width = gap, height = 0;
  for (const Box& box : boxes) {
    vec2 size = box.size() * sharpness;
    boost::json::object sprite{
        {"texture", "UI/Box/all"},
        {"rect", {width, gap, size.x, size.y}},
        {"border",
         {corner * sharpness, (corner + box.below) * sharpness, corner * sharpness, corner * sharpness}},
        {"pixelsPerUnit", 100 * sharpness}};
    content.add(
        std::string("UI/Box/") + box.name, "sprite", ".json", boost::json::serialize(sprite), {"UI/Box/all"});
    width += size.x + gap;
    height = std::max(height, size.y + 2 * gap);
  }
  Picture all{int(width), int(height)};
  float x = gap;
  for (const Box& box : boxes) {
    Face face(all, {x, gap});
    box.draw(face, Colors(theme, box.name), box.size());
    x += box.size().x * sharpness + gap;
  }
  content.add("UI/Box/all", "texture", ".png", all.png());
  content.alias("UI/Picture/button", "UI/Box/Accent");
  content.alias("UI/Picture/button_green", "UI/Box/Ready");
  content.alias("UI/Picture/button_red", "UI/Box/Alert");
  content.alias("UI/Picture/button_gray", "UI/Box/Closed");
  content.alias("UI/Picture/panel_dark", "UI/Box/Panel");
  content.alias("UI/Picture/plate", "UI/Box/Tab");
  content.alias("UI/Picture/plate_chosen", "UI/Box/ChosenTab");
}

/// Health over a fighter: what it lies in, and what fills it. All in one picture again.
void addHealth(Content& content) {
  struct Bar {
    const char* name;
    vec2 size;
    vec4 top, bottom;
    float rim;
  };
  const Bar bars[] = {
      {"track", {126, 20}, solid(0x18202e, 0.9f), solid(0x18202e, 0.9f), 1.2f},
      {"green", {120, 14}, solid(0xa9e884), solid(0x6fb94c), 0},
      {"red", {120, 14}, solid(0xff8f80), solid(0xd9503f), 0},
      {"blue", {120, 14}, solid(0x7fcdf7), solid(0x4a98cc), 0}};
  constexpr float row = 24;
  Picture all(int(130 * sharpness), int(row * std::size(bars) * sharpness));
  float y = 2;
  for (const Bar& bar : bars) {
    Face face(all, vec2(2, y) * sharpness);
    face.glass({0, 0}, bar.size, bar.size.y / 2, bar.top, bar.bottom, solid(0xfff8e8, 0.7f), bar.rim);
    float end = bar.size.y / 2 * sharpness;
    boost::json::object sprite{
        {"texture", "UI/Health/all"},
        {"rect", {2 * sharpness, y * sharpness, bar.size.x * sharpness, bar.size.y * sharpness}},
        {"border", {end, 0, end, 0}},
        {"pixelsPerUnit", 100 * sharpness}};
    content.add(std::string("UI/Health/") + bar.name, "sprite", ".json", boost::json::serialize(sprite),
                {"UI/Health/all"});
    y += row;
  }
  content.add("UI/Health/all", "texture", ".png", all.png());
}

/// Tabs of the shop and the altar, which take the width of their picture. The shop moves its chosen one to
/// the right by half of what this is wider: it stays, and points.
void addWideTabs(Content& content, const engine::JsonValue& theme) {
  constexpr vec2 size{200, 56};
  auto add = [&](const std::string& name, float width, auto draw) {
    Picture picture(int(width * sharpness), int(size.y * sharpness));
    Face face(picture, vec2(0));
    draw(face);
    content.add("UI/Picture/" + name + "_picture", "bytes", ".png", picture.png());
    float end = corner * sharpness, right = end + (width - size.x) * sharpness;
    boost::json::object sprite{
        {"picture", name + "_picture.png"},
        {"border", {end, end, right, end}},
        {"pixelsPerUnit", 100 * sharpness}};
    content.add("UI/Picture/" + name, "sprite", ".json", boost::json::serialize(sprite));
  };
  Colors resting(theme, "Tab"), chosen(theme, "ChosenTab");
  add("tab", size.x, [&](Face& face) { tab(face, resting, size); });
  add("tab_chosen", size.x, [&](Face& face) { chosenTab(face, chosen, size); });
  add("tab_pointing", 234, [&](Face& face) {
    face.point({size.x - 1, size.y / 2}, 14, chosen["edge"]);
    chosenTab(face, chosen, size);
  });
}

/// Behind whole screens: hills by day, far out of focus, and dark enough for what is written on them. Tall
/// screens stretch them, so they rise little.
void addScreen(Content& content, const engine::JsonValue& theme) {
  Colors colors(theme, "Screen");
  Picture picture(334, 188);
  picture.box({0, 0}, {334, 188}, 0, colors["high"], colors["low"]);
  auto hill = [&](vec2 top, float radius, const char* color) {
    vec4 paint = colors[color];
    paint.a = 0.14f;
    for (float out = 6; out > -6; out -= 0.5f)
      picture.disc(top - vec2(0, radius), radius + out, paint, paint);
  };
  hill({250, 52}, 420, "far");
  hill({60, 40}, 380, "middle");
  hill({290, 22}, 520, "near");
  content.add("UI/Box/Screen", "sprite", ".png", picture.png());
}

}  // namespace

void addBoxes(Content& content, const std::string& themeFile) {
  std::ifstream file(themeFile);
  engine::ParsedJson theme = engine::parseJson(std::string(std::istreambuf_iterator<char>(file), {}));
  if (!theme) throw std::runtime_error(themeFile + ": " + theme.error);
  addBoxes(content, theme.value);
  addHealth(content);
  addWideTabs(content, theme.value);
  addScreen(content, theme.value);
}

}  // namespace art
