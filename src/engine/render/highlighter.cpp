/*
 * Draws a glow around the nodes of running Highlighters. For each one `drawHighlights` renders the
 * shapes below its node into a texture of half the size, shrinks and blurs a copy, and blends both
 * over the picture in the colour that `Highlighter::color` takes from its gradient at the current
 * time.
 */
#include "engine/render/highlighter.h"

#include "engine/core/class_tables.h"
#include "engine/loop/clock.h"
#include "engine/render/filters.h"
#include "engine/render/renderers.h"

namespace engine {
namespace {

/// The value at a time, mixed from the keys beside it.
template <class Key, class Value>
Value valueAt(const List<Key>& keys, Value Key::*value, float time, Value none) {
  // Needs keys in ascending order of time. Before the first key its value holds, after the last
  // one that one's, and without keys `none`. `before` always lies earlier than `time`, so the span
  // given to `ratio` is never 0.
  const Key* before = nullptr;
  for (const Key& key : keys) {
    if (key.time >= time) {
      float way = before ? ratio(time - before->time, key.time - before->time) : 1;
      return before ? lerp(before->*value, key.*value, way) : key.*value;
    }
    before = &key;
  }
  return before ? before->*value : none;
}

/// The shapes below a node; none where the viewpoint sees nothing of them.
Ref<RenderTexture> silhouette(const Node& node, const Viewpoint& view, int width, int height) {
  // Shared by all calls, so it must be cleared first and can't serve two threads at once.
  static auto& drawing = *new Drawing;  // keeps its memory from picture to picture
  drawing.clear();
  drawing.view = view;
  drawing.onlyShapes = true;
  for (const Ref<Renderer>& renderer : node.componentsBelow<Renderer>(false))
    if (renderer->running() && renderer->hasShape() && view.layers & layerMask(renderer->node().layer))
      renderer->draw(drawing);
  if (drawing.empty()) return {};

  Ref<RenderTexture> made = temporaryTexture(width, height);
  drawing.run({.target = made->id(), .clearColor = true, .clearDepth = true});
  return made;
}

}  // namespace

// Colour and alpha have separate keys; the alpha of a colour key is overwritten. An empty gradient
// is opaque white.
Color Gradient::at(float time) const {
  Color color = valueAt(colors, &ColorKey::color, time, Color(1));
  color.a = valueAt(alphas, &AlphaKey::alpha, time, 1.f);
  return color;
}

Color Highlighter::color() const {
  // A duration of 0 or less shows the gradient's end and never reaches the division.
  if (mode == Mode::Constant || duration <= 0) return gradient.at(1);
  // Runs forth and back, a full round taking twice the duration: with 2 seconds, time 3 gives 1.5
  // and so the gradient at 0.5.
  float way = float(std::fmod(clock().time / duration, 2));
  return gradient.at(way < 1 ? way : 2 - way);
}

void drawHighlights(const Viewpoint& view, const RenderTexture* picture, Vec2 size) {
  constexpr float softSide = 200;  // pixels of the shorter side: the glow is as wide on every screen
  constexpr float strength = 2.2f;
  for (size_t i = 0; i < Highlighter::all().size(); ++i) {
    Ref<Highlighter> highlighter = Highlighter::all()[i];
    if (!highlighter->running()) continue;
    Ref<RenderTexture> sharp =
        silhouette(highlighter->node(), view, std::max(1, int(size.x / 2)), std::max(1, int(size.y / 2)));
    if (!sharp) continue;
    // A picture of 1920 by 1080 gives about 355 by 200. The lower limit of 1 keeps a very narrow
    // one from losing a side.
    Vec2 small = glm::max(size * (softSide / std::min(size.x, size.y)), 1.f);
    int width = int(small.x), height = int(small.y);
    Ref<RenderTexture> soft = softened(*sharp, width, height, Softening::Shrink, 0.25f);
    // Two rounds of blurring, each upwards and then sideways, the second with twice the spread.
    for (float spread : {1.f, 2.f})
      for (Softening step : {Softening::Upwards, Softening::Sideways})
        soft = softened(*soft, width, height, step, spread);

    gpu::Draw draw;
    draw.state.program = gpu::Program::Glow;
    draw.texture = soft->id();
    // The glow program gets the sharp shapes through the lightmap's slot, beside the soft ones.
    draw.lightmap = sharp->id();
    draw.color = highlighter->color();
    draw.extra.x = strength;
    fillPicture(picture, draw, gpu::Blend::Alpha);
  }
}

}  // namespace engine

ENGINE_CLASS(engine::Gradient::ColorKey, (), (time, color))
ENGINE_CLASS(engine::Gradient::AlphaKey, (), (time, alpha))
ENGINE_CLASS(engine::Gradient, (), (colors, alphas))
ENGINE_ENUM(engine::Highlighter::Mode, (Constant, Tweened))
ENGINE_CLASS(engine::Highlighter, (engine::Component), (gradient, mode, duration))
