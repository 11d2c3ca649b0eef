#pragma once
#include "engine/render/drawing.h"
#include "engine/render/enlisted.h"

namespace engine {

/// Colours on the way from 0 to 1, with their transparency apart. Before the first key and after the last one
/// their values hold.
struct Gradient {
  struct ColorKey {
    float time = 0;
    Color color{1};
  };
  struct AlphaKey {
    float time = 0;
    float alpha = 1;
  };
  List<ColorKey> colors;  // by time; none is white
  List<AlphaKey> alphas;  // by time; none is 1

  Color at(float time) const;
};

/// A soft glow around the meshes of its node and of all below, seen through whatever stands before them.
class Highlighter : public Component, public Enlisted<Highlighter> {
 public:
  enum class Mode {
    Constant,  // in the last colour
    Tweened    // through all colours and back
  };

  Gradient gradient;
  Mode mode = Mode::Constant;
  float duration = 1;  // seconds from the first colour to the last

  Color color() const;
};

/// Lays the glow of all running highlighters over a picture that was taken from a viewpoint.
void drawHighlights(const Viewpoint& view, const RenderTexture* picture, Vec2 size);

}  // namespace engine
