/*
 * Keeps the look that widgets without a layout share, and builds the boxes, labels and filling
 * nodes they consist of. The helpers read the theme when they are called, so setting another one
 * leaves nodes built earlier as they are. Boxes share white sprites, drawn here pixel by pixel and
 * coloured by the image that shows them.
 */
#include "engine/ui/theme.h"
#include "engine/core/class_tables.h"
#include "engine/core/text.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

ENGINE_CLASS(engine::Theme, (engine::Asset),
             (screen, panel, part, field, button, accent, onAccent, text, softText, alert, spacing, radius,
              textSize, titleSize, font))

namespace engine {

Theme::Theme() {
  // The parsed colour is taken without a test, so each text below must be one that `parseColor`
  // can read.
  auto rgb = [](const char* text) { return *parseColor(text); };
  screen = rgb("#1C2433");
  panel = rgb("#28334A");
  part = rgb("#FFFFFF0D");
  field = rgb("#18202E");
  button = rgb("#445474");
  accent = rgb("#E8B45C");
  onAccent = rgb("#2B2212");
  text = rgb("#F3F0E8");
  softText = rgb("#A7B3C9");
  alert = rgb("#E25C52");
}

namespace {
Ref<Theme>& chosen() {
  // Allocated once and never freed, so the theme can still be asked for while other statics are
  // destroyed at exit.
  static auto& theme = *new Ref<Theme>;
  return theme;
}
}  // namespace

const Theme& theme() {
  // Made at the first question if none was set. Setting a null theme therefore brings the defaults
  // back.
  if (!chosen()) chosen() = make<Theme>();
  return *chosen();
}
void setTheme(Ref<Theme> theme) { chosen() = std::move(theme); }

Ref<Sprite> roundedBox(float radius) {
  static auto& made = *new std::map<std::pair<int, int>, Weak<Sprite>>;  // by renderer and radius
  constexpr int sharpness = 2;  // pixels per unit, enough for large screens
  // Radius 12 gives 24 pixels. Zero or less ends at 1 and anything above 128 at 256, so the bitmap
  // is at most 514 pixels wide.
  int pixels = std::clamp(int(std::lround(radius * sharpness)), 1, 256);
  Weak<Sprite>& known = made[{gpu::makerNumber(), pixels}];
  // The map holds sprites weakly: once the last user has let go of one, it is drawn again.
  if (known) return known.lock();
  // Two corners and two pixels between them to be stretched: 24 gives a side of 50.
  int side = 2 * pixels + 2;
  Bitmap box(side, side);
  for (int y = 0; y < side; ++y)
    for (int x = 0; x < side; ++x) {
      Vec2 middle = Vec2(x, y) + 0.5f, inner = glm::clamp(middle, Vec2(pixels), Vec2(side - pixels));
      // Distance to the inner square makes the arc, and the half pixel softens its edge. With 24
      // pixels, the corner pixel is about 33.2 away and stays clear; one in the middle of an edge
      // is 23.5 away and is fully covered.
      float covered = clamp01(float(pixels) - glm::distance(middle, inner) + 0.5f);
      uint8_t* pixel = box.at(x, y);
      pixel[0] = pixel[1] = pixel[2] = 255;
      pixel[3] = uint8_t(std::lround(covered * 255));
    }
  auto sprite = make<Sprite>(make<Texture>(box));
  known = sprite;
  sprite->border = Vec4(pixels);
  sprite->pixelsPerUnit = 100 * sharpness;
  return sprite;
}

Image& addBox(Node& node, Color color, float radius) {
  auto image = node.componentOrAdd<Image>();
  image->setSprite(roundedBox(radius < 0 ? theme().radius : radius));
  image->setColor(color);
  return *image;
}

Text& addText(Node& node, std::string text) {
  auto label = node.componentOrAdd<Text>();
  label->setFont(theme().font);
  label->setFontSize(theme().textSize);
  label->setColor(theme().text);
  label->takesHits = false;
  // An empty text leaves alone what a label found on the node already shows.
  if (!text.empty()) label->setText(std::move(text));
  return *label;
}

Ref<Node> filling(Node& parent, const std::string& name, Vec4 edges) {
  // The edges are set on a node that was found as well as on a new one.
  Ref<Node> node = parent.child(name);
  if (!node) node = Node::create(name, &parent);
  Rect& rect = Rect::of(*node);
  rect.stretch();
  rect.setEdges(edges);
  return node;
}

}  // namespace engine
