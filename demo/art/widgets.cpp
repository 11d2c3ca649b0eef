// Frames, buttons and backgrounds that layouts are built from.
#include "picture.h"
#include "thing.h"
#include "world.h"

namespace art {
namespace {

// Colours are written 0xRRGGBB. They go through solid() where a vec4 with its own alpha is wanted
// and through hex() where a vec3 is to be lightened or darkened first.
constexpr uint32_t cream = 0xfdf3dc, sand = 0xf1dfbb, brown = 0x6b4a35, gold = 0xf4c95d, night = 0x2f3d52;

// Draws flat UI pictures from boxes, discs, lines and polygons and registers them with Content by
// address. Single pictures are handed over as functions that draw when called, while boxes are
// drawn at once and handed over as finished PNG bytes with a border width. Coordinates are pixels
// with y growing upwards, so a shadow has the smaller y. Later shapes cover earlier ones, which
// makes the order of calls in each drawing part of its look.
class Widgets {
 public:
  explicit Widgets(Content& content) : content_(content) {}

  void add() {
    addBoxes();
    addSigns();
    addBackgrounds();
    content_.add("Common/UISpriteGray", "material", ".json", R"({"shader": "gray UI"})");
  }

 private:
  using Draw = std::function<void(Picture&)>;

  // Wraps the drawing in a function that Content can call later, by which time this Widgets may be
  // gone. So the wrapper copies draw and the size, and a drawing passed in must hold copies of its
  // own, not references to locals or to this.
  void picture(const std::string& name, int width, int height, Draw draw) {
    content_.add("UI/Picture/" + name, "sprite", ".png", [=] {
      Picture picture(width, height);
      draw(picture);
      return picture.png();
    });
  }

  // Draws right away, unlike picture(), since addBox() takes the PNG bytes. Twice the border stays
  // below the size in each call, so that a middle is left between the borders: size 34 with border
  // 16 leaves 2.
  void box(const std::string& name, int size, int border, Draw draw) {
    Picture picture(size, size);
    draw(picture);
    content_.addBox("UI/Picture/" + name, picture.png(), border);
  }

  void addBoxes() {
    auto plain = [&](const std::string& name, uint32_t top, uint32_t bottom, uint32_t edge, float round = 16,
                     float alpha = 1) {
      box(name, 64, 24, [=](Picture& picture) {
        // The darker box comes first and lies 3 to 4 pixels lower than the face, so only a thin
        // strip shows beneath it as a shadow. Its alpha is scaled by the box's own, which keeps
        // the shadow of a see-through tip in proportion.
        picture.box({1, 1}, {63, 59}, round, solid(brown, 0.25f * alpha), solid(brown, 0.25f * alpha));
        picture.box({1, 4}, {63, 63}, round, solid(top, alpha), solid(bottom, alpha), 3, solid(edge, alpha));
      });
    };
    plain("panel", cream, sand, 0xc79a63);
    plain("tip", night, night, 0x8fa6c4, 12, 0.9f);
    plain("input", 0xfffdf7, 0xfffaf0, 0xc7a778, 10);
    box("card", 96, 40, [](Picture& picture) {  // floats over panels: its shadow is 14 wide
      // Fourteen boxes shrink by a pixel on each side and add up, from alpha 0.012 at the rim to
      // 0.077 for the last. The radius shrinks along with them, 30 - 14 = 16, and so meets the
      // corners of the card itself. The tops start at 92 instead of 96, which makes the shadow
      // hang downwards.
      for (float in = 0; in < 14; ++in)
        picture.box({in, in}, {96 - in, 92 - in}, 30 - in, solid(0, 0.012f + 0.005f * in),
                    solid(0, 0.012f + 0.005f * in));
      picture.box({14, 14}, {82, 82}, 16, solid(0x222c42), solid(0x222c42), 2, solid(0xc9a35e));
    });
    box("bubble", 34, 16, [](Picture& picture) {
      picture.box({0.5f, 0.5f}, {33.5f, 33.5f}, 16, solid(0xfffdf7), solid(cream), 2, solid(brown));
    });
    box("bar", 32, 14, [](Picture& picture) {
      picture.box({1, 1}, {31, 31}, 14, solid(0x3a3340, 0.85f), solid(0x4c4454, 0.85f), 2.5f, solid(cream));
    });
    // The first entry spells out std::pair so that the bare braces after it can take the same
    // type. Its numbers are int, hence the cast. The init capture also makes a plain copy of
    // color, as lambdas can't capture structured bindings before C++20.
    for (auto [name, color] : {std::pair{"frame_1", 0x8a5a34}, {"frame_2", 0xb4c6d8}, {"frame_3", 0xffc93c}})
      content_.add(std::string("Icon/") + name, "sprite", ".png", [color = uint32_t(color)] {
        Picture picture(128, 128);
        picture.disc({64, 64}, 62, vec4(0), vec4(0), 8, solid(color));
        picture.disc({64, 64}, 55, vec4(0), vec4(0), 2, solid(cream));
        return picture.png();
      });
    box("bar_yellow", 32, 12, [](Picture& picture) {
      const vec3 color = hex(0xf9c94f);
      // The red of this yellow is nearly full already, so 1.12 times it would pass 1 without the
      // min. The box starts 4 pixels in, where "bar" starts 1 in, which leaves that one's rim
      // visible when this lies over it.
      picture.box({4, 4}, {28, 28}, 11, vec4(glm::min(color * 1.12f, vec3(1)), 1), vec4(color * 0.86f, 1));
      picture.box({9, 17}, {23, 24}, 3.5f, solid(0xffffff, 0.4f), solid(0xffffff, 0.15f));
    });
    for (auto [name, color] :
         {std::pair{"fill_green", 0x8fd46a},
          {"fill_red", 0xf0695c},
          {"fill_blue", 0x63b8ea},
          {"fill_yellow", 0xf9c94f}})
      picture(name, 8, 16, [color = hex(uint32_t(color))](Picture& picture) {
        // No rounding and no margin: each column of pixels is the same, so the fill can be
        // stretched sideways without a visible change.
        picture.box({0, 0}, {8, 16}, 0, vec4(glm::min(color * 1.15f, vec3(1)), 1), vec4(color * 0.8f, 1));
      });
    const uint32_t qualities[] = {0xb9b2a6, 0x86c26a, 0x5fa8dd, 0xa87bd0, 0xf0a04e, 0xe8635c};
    // The bound has to match the length of qualities. Each colour gives two boxes with the same
    // number, a filled "quality_" and a hollow "frame_".
    for (int i = 0; i < 6; ++i) {
      vec3 color = hex(qualities[i]);
      box("quality_" + std::to_string(i), 64, 20, [color](Picture& picture) {
        picture.box({1, 1}, {63, 63}, 13, vec4(glm::mix(color, vec3(1), 0.45f), 1), vec4(color * 0.82f, 1),
                    3.5f, vec4(color * 0.7f, 1));
      });
      // These live under "UI/Picture/", so "frame_1" to "frame_3" don't clash with the icons of
      // the same names under "Icon/".
      box("frame_" + std::to_string(i), 64, 20, [color](Picture& picture) {
        picture.box({1, 1}, {63, 63}, 13, vec4(0), vec4(0), 4.5f, vec4(glm::min(color * 1.1f, vec3(1)), 1));
      });
    }
    box("chosen", 64, 22, [](Picture& picture) {  // for light grounds
      // The fill has alpha 0, so only the edges count. The wide dark edge must come first: the
      // narrower bright one lies within it and would vanish beneath it in the other order.
      picture.box({0, 0}, {64, 64}, 17, solid(gold, 0), solid(gold, 0), 11, solid(0x0f3f7a));
      picture.box({2, 2}, {62, 62}, 15, solid(gold, 0), solid(gold, 0), 7, solid(0x3cb4ff));
    });
    box("select", 64, 22, [](Picture& picture) {
      picture.box({1, 1}, {63, 63}, 15, solid(gold, 0), solid(gold, 0), 5, solid(0xffe58a));
    });
  }

  /// Under what a battle came to.
  void ribbon(const std::string& name, uint32_t top, uint32_t bottom, uint32_t edge) {
    picture(name, 520, 92, [=](Picture& picture) {
      const vec4 rim = solid(edge), shade = vec4(hex(bottom) * 0.82f, 1);
      for (float side : {-1.f, 1.f}) {
        // Mirrors a point about the middle at x 260: at(258, 4) is x 518 on the right and x 2 on
        // the left. Mirroring also reverses the winding, so polygon() gets corners in both
        // directions.
        auto at = [&](float x, float y) { return vec2(260 + side * x, y); };
        picture.polygon({at(200, 4), at(258, 4), at(240, 34), at(258, 64), at(200, 64)}, rim);
        picture.polygon({at(200, 8), at(251, 8), at(235, 34), at(251, 60), at(200, 60)}, shade);
        // The fold that joins tail and band. Its upper part disappears behind the band, which
        // starts at y 10, and the rest shows below it.
        picture.polygon({at(196, 4), at(220, 14), at(220, 18), at(196, 18)}, rim);
      }
      // Has to follow the tails, whose inner ends at x 60 and 460 it covers. The face drawn next
      // starts 6 pixels higher, so a strip of the rim's colour stays visible along the bottom.
      picture.box({40, 10}, {480, 88}, 10, rim, rim);
      picture.box({40, 16}, {480, 88}, 10, solid(top), solid(bottom), 2, rim);
      picture.line({52, 83}, {468, 83}, 2.5f, solid(0xffffff, 0.55f));
    });
  }

  // Most of these drawings run after this method has returned, so they capture ink, light and the
  // shape helpers by value.
  void addSigns() {
    const vec4 ink = solid(brown), light = solid(cream);
    ribbon("ribbon", 0xffda78, 0xf4ae42, 0xb06f2a);
    ribbon("ribbon_blue", 0x93aade, 0x7390cc, 0x3d5590);
    picture("close", 64, 64, [=](Picture& picture) {
      picture.disc({32, 32}, 29, solid(0xf79a86), solid(0xe0604f), 3.5f, light);
      picture.line({22, 22}, {42, 42}, 7, light);
      picture.line({22, 42}, {42, 22}, 7, light);
    });
    picture("back", 64, 64, [=](Picture& picture) {
      picture.disc({32, 32}, 29, solid(0xffd872), solid(0xf2a93c), 3.5f, light);
      picture.line({38, 18}, {24, 32}, 7, light);
      picture.line({24, 32}, {38, 46}, 7, light);
    });
    picture("check", 48, 48, [=](Picture& picture) {
      picture.line({10, 25}, {20, 14}, 8, solid(0x5fae57));
      picture.line({20, 14}, {39, 36}, 8, solid(0x5fae57));
    });
    picture("worn", 48, 48, [=](Picture& picture) {
      picture.disc({24, 24}, 22, solid(0x1e2943, 0.9f), solid(0x1e2943, 0.9f));
      picture.line({14, 25}, {21, 17}, 6, solid(0x8fe36b));
      picture.line({21, 17}, {34, 32}, 6, solid(0x8fe36b));
    });
    picture("toggle", 48, 48, [=](Picture& picture) {
      picture.box({3, 3}, {45, 45}, 12, solid(0xfffdf7), light, 3, solid(0xc79a63));
    });
    picture("arrow", 48, 48, [=](Picture& picture) {
      picture.line({17, 10}, {32, 24}, 8, ink);
      picture.line({32, 24}, {17, 38}, 8, ink);
    });
    picture("arrow_light", 48, 48, [=](Picture& picture) {
      picture.line({17, 10}, {32, 24}, 8, light);
      picture.line({32, 24}, {17, 38}, 8, light);
    });
    picture("plus", 48, 48, [=](Picture& picture) {
      picture.disc({24, 24}, 22, solid(0xa5db7c), solid(0x63b35a), 2.5f, light);
      picture.line({14, 24}, {34, 24}, 6, light);
      picture.line({24, 14}, {24, 34}, 6, light);
    });
    picture("rise", 48, 48, [=](Picture& picture) {  // many of them stand on the home island
      // The dark arrow is a few pixels larger all round and goes under the light one, giving it an
      // outline that stands out on light and dark grounds alike.
      picture.polygon({{24, 45}, {44, 24}, {33, 24}, {33, 5}, {15, 5}, {15, 24}, {4, 24}}, solid(night));
      picture.polygon({{24, 40}, {37, 27}, {30, 27}, {30, 8}, {18, 8}, {18, 27}, {11, 27}}, light);
    });
    picture("bubble_tip", 24, 16, [](Picture& picture) {
      picture.polygon({{1, 16}, {23, 16}, {12, 1}}, solid(brown));
      // Both triangles have their base on the top edge of the picture. The cream one reaches it
      // too, so no brown line crosses the place where the tip meets a bubble above.
      picture.polygon({{3.5f, 16}, {20.5f, 16}, {12, 4.5f}}, solid(cream));
    });
    picture("minus", 48, 48, [=](Picture& picture) {
      picture.disc({24, 24}, 22, solid(0xffd872), solid(0xf2a93c), 2.5f, light);
      picture.line({14, 24}, {34, 24}, 6, light);
    });
    picture("red_dot", 32, 32, [=](Picture& picture) {
      picture.disc({16, 16}, 12, solid(0xff7a66), solid(0xe0483c), 2.5f, light);
    });
    picture("knob", 48, 48, [=](Picture& picture) {
      picture.disc({24, 24}, 21, solid(0xfffdf7), solid(sand), 3, solid(0xc79a63));
    });
    // Goes to content_ directly because picture() would put it under "UI/Picture/".
    content_.add("Icon/unknown", "sprite", ".png", [] {  // for what the tables don't know
      Picture picture(128, 128);
      picture.box({22, 22}, {106, 106}, 22, solid(0x8c93a3, 0.55f), solid(0x6d7485, 0.55f));
      const vec2 hook[] = {{50, 78}, {54, 88}, {64, 92}, {74, 88}, {78, 78}, {73, 68}, {64, 61}, {64, 51}};
      // Starts at 1 since each stroke joins a point to the one before it: eight points make seven
      // strokes.
      for (size_t i = 1; i < std::size(hook); ++i) picture.line(hook[i - 1], hook[i], 9, solid(cream));
      picture.disc({64, 36}, 6, solid(cream), solid(cream));
      return picture.png();
    });
    picture("lock", 48, 48, [=](Picture& picture) {
      // The shackle is a whole ring, and the body drawn over it hides the lower part. The open
      // lock uses the same ring 4 pixels higher.
      picture.disc({24, 29}, 12, vec4(0), vec4(0), 4.5f, solid(0x8c8f96));
      picture.box({9, 5}, {39, 29}, 6, solid(gold), solid(0xd99a35), 2, ink);
      picture.disc({24, 18}, 4, ink, ink);
    });
    picture("lock_open", 48, 48, [=](Picture& picture) {
      picture.disc({24, 33}, 12, vec4(0), vec4(0), 4.5f, solid(0x8c8f96));
      picture.box({9, 5}, {39, 29}, 6, solid(0xa9b2c0), solid(0x7d8799), 2, ink);
      picture.disc({24, 18}, 4, ink, ink);
    });
    picture("none", 8, 8, [](Picture&) {});
    picture("better", 48, 48, [=](Picture& picture) {
      picture.polygon({{24, 41}, {41, 14}, {7, 14}}, solid(0x7ce24a));
    });
    picture("worse", 48, 48, [=](Picture& picture) {
      picture.polygon({{24, 7}, {7, 34}, {41, 34}}, solid(0xe25c52));
    });
    auto star = [](Picture& picture, vec4 color) {
      std::vector<vec2> corners;
      for (int i = 0; i < 10; ++i) {
        // A step is a tenth of a full turn in radians, and even corners lie at 21, odd ones at
        // 10.5. Corner 0 comes out at (24, 44), the top point, and corner 1 at about (30.2, 31.5),
        // the notch to its right.
        float around = 0.62832f * float(i), out = i % 2 ? 10.5f : 21;
        corners.push_back(vec2(24, 23) + vec2(std::sin(around), std::cos(around)) * out);
      }
      picture.polygon(corners, color);
    };
    picture("star", 48, 48, [=](Picture& picture) { star(picture, solid(0xffc93c)); });
    picture("star_empty", 48, 48, [=](Picture& picture) { star(picture, solid(0x9aa3b5, 0.9f)); });
    auto heart = [](Picture& picture, vec4 color) {
      picture.disc({16, 30}, 10.5f, color, color);
      picture.disc({32, 30}, 10.5f, color, color);
      // The outer corners lie on the rims of the discs: (6.8, 25) is about 10.5 from (16, 30), so
      // the sides run on from the curves without a step. The shapes overlap, and a see-through
      // colour would show it.
      picture.polygon({{6.8f, 25}, {24, 6}, {41.2f, 25}, {38, 33}, {24, 33}, {10, 33}}, color);
    };
    picture("heart", 48, 48, [=](Picture& picture) { heart(picture, solid(0xf0708f)); });
    picture("heart_empty", 48, 48, [=](Picture& picture) { heart(picture, solid(0x232b3d)); });
    picture("shadow", 64, 64, [](Picture& picture) {
      // Faint discs pile up towards the middle. All fourteen cover the centre, which with ordinary
      // blending reaches about 1 - 0.94^14 = 0.58, while the rim gets just one layer.
      for (int i = 0; i < 14; ++i)
        picture.disc({32, 32}, 31 - 2.f * float(i), solid(0x2a2030, 0.06f), solid(0x2a2030, 0.06f));
    });
    picture("dusk", 8, 128, [](Picture& picture) {  // rises from below, behind words and those who speak
      for (float row = 0; row < 128; ++row) {
        // Row 0 is the bottom and fully opaque, row 64 is at one half, and the last row is almost
        // clear. The boxes overrun the picture by 2 on both sides, keeping their side edges out of
        // sight.
        vec4 color = solid(0xffffff, 1 - glm::smoothstep(0.f, 128.f, row));
        picture.box({-2, row}, {10, row + 1}, 0, color, color);
      }
    });
    picture("glow", 64, 64, [](Picture& picture) {
      for (int i = 0; i < 20; ++i)
        picture.disc({32, 32}, 31 - 1.5f * float(i), solid(0xffffff, 0.02f + 0.009f * float(i)),
                     solid(0xffffff, 0.02f + 0.009f * float(i)));
    });
    // The light around a cell, which itself stays free.
    picture("halo", 128, 128, [](Picture& picture) {
      for (int i = 0; i < 20; ++i) {
        // near runs from 0 at the outer edge to 1 at inset 19, and its square keeps the light
        // faint until close to the cell: inset 10 gets about 0.25, inset 19 gets 0.9. Outlines 1.6
        // wide at steps of 1 overlap, so no gaps show between them, and nothing is filled inside
        // the last one.
        float inset = float(i), near = inset / 19;
        picture.box(vec2(inset), vec2(128 - inset), 34 - inset, vec4(0), vec4(0), 1.6f,
                    solid(0xffffff, 0.9f * near * near));
      }
    });
    picture("ring", 64, 64, [](Picture& picture) {
      picture.disc({32, 32}, 29, vec4(0), vec4(0), 4, solid(0xffffff));
    });
    for (auto [name, color] :
         {std::pair{"ring_green", 0x8fd46a}, {"ring_red", 0xf0695c}, {"ring_gold", 0xffd872}})
      picture(name, 96, 96, [color = uint32_t(color)](Picture& picture) {
        picture.disc({48, 48}, 45, vec4(0), vec4(0), 8, solid(color));
      });
    picture("disc", 96, 96, [](Picture& picture) {
      picture.disc({48, 48}, 46, solid(0xffffff), solid(0xffffff));
    });
  }

  // Hills behind each other: calm, and quiet enough for text.
  void landscape(
      const std::string& address, uint32_t high, uint32_t low, std::vector<uint32_t> hills, uint32_t sun) {
    content_.add(address, "sprite", ".png", [=] {
      Picture picture(667, 375);
      picture.box({0, 0}, {667, 375}, 0, solid(high), solid(low));
      if (sun) {
        for (int i = 0; i < 30; ++i) {
          vec4 halo = solid(sun, 0.0013f * float(i));
          picture.disc({500, 280}, 90 - 2.f * float(i), halo, halo);
        }
        picture.disc({500, 280}, 30, solid(sun), solid(sun));
      }
      for (size_t i = 0; i < hills.size(); ++i) {
        vec3 color = hex(hills[i]);
        // Each layer sits 55 lower than the last. The radius cancels out of the top of a hill,
        // which is always base + 28: 218, 163, 108 and 53 for the first four layers. A fifth would
        // end at -2, below the picture.
        float base = 190 - 55 * float(i);
        for (int hill = 0; hill < 4; ++hill) {
          // Fixed steps and remainders scatter the hills unevenly, yet the same way on each run.
          // For layer 0 the centres are at x -30, 181, 392 and 603, with radii 190, 243, 206 and
          // 259.
          float x = float((hill * 211 + int(i) * 137) % 760) - 30,
                radius = 190 + float((hill * 53 + int(i) * 31) % 90);
          picture.disc({x, base - radius + 28}, radius, vec4(glm::min(color * 1.07f, vec3(1)), 1),
                       vec4(color * 0.9f, 1));
        }
      }
      return picture.png();
    });
  }

  /// Where the light of crystals ends.
  static std::string cave() {
    Picture picture(667, 375);
    picture.box({0, 0}, {667, 375}, 0, solid(0x5b5778), solid(0x464264));
    picture.box({120, -80}, {547, 320}, 170, solid(0x242038), solid(0x3b3558), 14, solid(0x6f6990));
    for (int i = 0; i < 20; ++i) {
      float radius = 150 - 7 * float(i);
      picture.disc({333, 120}, radius, solid(0x8fd8f2, 0.02f), solid(0xb58cf0, 0.02f));
    }
    for (float x : {60.f, 190.f, 290.f, 400.f, 500.f, 620.f})
      picture.polygon({{x - 26, 375}, {x + 26, 375}, {x + 3, 265 + float(int(x) % 50)}}, solid(0x4d4969));
    // The floor is the top of a huge disc, reaching y 80 in the middle and about 0 at the sides.
    // The crystals come after it, and their feet follow its curve, from 62 in the middle down to
    // 24 and 26 at the outer ones.
    picture.disc({333, -640}, 720, solid(0x67628a), solid(0x464264));
    // foot is the middle of the lower edge of a square: {200, 52} with size 96 fills x 152 to 248
    // and y 52 to 148.
    auto crystal = [&](vec2 foot, float size, uint32_t color) {
      picture.clay(thing("crystal", hex(color)), turned(-14, 24, 0), foot - vec2(size / 2, 0),
                   foot + vec2(size / 2, size));
    };
    crystal({200, 52}, 96, 0x7fe0f0);
    crystal({470, 50}, 110, 0xd79cf5);
    crystal({332, 62}, 60, 0x7fe0f0);
    crystal({70, 24}, 80, 0xd79cf5);
    crystal({606, 26}, 74, 0x7fe0f0);
    return picture.png();
  }

  /// A hall high up in the tower, with the sky in its windows.
  static std::string hall(int height, uint32_t high, uint32_t low) {
    float top = float(height), sill = top * 0.28f, arch = top * 0.84f, sky = (sill + arch) / 2;
    Picture picture(667, height);
    picture.box({0, 0}, {667, top}, 0, solid(0x6b6f98), solid(0x565a82));
    for (int row = 0; row * 38 < height; ++row)
      for (int column = row * 3 % 4; column < 8; column += 4) {
        vec2 at(float(column) * 92 - (row % 2 ? 46.f : 0.f), float(row) * 38);
        picture.box(at + 2.f, at + vec2(90, 36), 5, solid(0x7a7eaa, 0.55f), solid(0x7a7eaa, 0.3f));
      }
    for (float x : {333.f, 530.f}) {
      picture.box({x - 62, sill - 12}, {x + 62, arch + 12}, 60, solid(0x9ea3c6), solid(0x8589b0));
      picture.box({x - 50, sill}, {x + 50, arch}, 48, solid(high), solid(low));
      picture.line({x - 28, sky - 10}, {x + 12, sky - 10}, 20, solid(0xffffff, 0.7f));
      picture.line({x - 6, sky + 4}, {x + 24, sky + 4}, 16, solid(0xffffff, 0.7f));
      picture.box({x - 72, sill - 18}, {x + 72, sill}, 5, solid(0xb4b8d6), solid(0x8589b0));
    }
    for (float x : {432.f, 636.f}) {
      picture.box({x - 17, 0}, {x + 17, top}, 0, solid(0xc9cbe0), solid(0xa4a7c8));
      picture.box({x - 25, top * 0.88f}, {x + 25, top * 0.93f}, 4, solid(gold), solid(0xd99a35));
    }
    // Painted last so that the floor covers the feet of the pillars and the lowest bricks.
    picture.box({0, 0}, {667, top * 0.12f}, 0, solid(0x7d8fc4), solid(0x5f70a6));
    return picture.png();
  }

  // An alias names the new address first and its target second. Those for the stages follow the
  // meadow they point to.
  void addBackgrounds() {
    const std::vector<uint32_t> green{0xa9d6b5, 0x8cc98a, 0x6fb368};
    landscape("Background/meadow", 0x9ed3ee, 0xe9f6ee, green, 0xfff2b8);
    landscape("Background/Community_03", 0x9ed3ee, 0xe9f6ee, green, 0);  // shown flat: its layout has the sun
    landscape("Background/evening", 0x6a7fc0, 0xf7c9a4, {0xb58fb4, 0x8f6f9e, 0x6b5687}, 0xffe0a0);
    content_.add("Background/cave", "sprite", ".png", cave);
    // The two kinds of floors, in flat rows.
    content_.add("Background/tower_1", "sprite", ".png", [] { return hall(222, 0x8fc4ee, 0xf0f6f5); });
    content_.add("Background/tower_2", "sprite", ".png", [] { return hall(222, 0x5a5fa8, 0xf7b99a); });
    for (const char* name : {"stage_meadow", "stage_hill"})
      content_.alias(std::string("Background/") + name, "Background/meadow");
    content_.alias("Background/bg-heroList", "UI/Box/Screen");
    content_.alias("background/bg-hero-circle", "Background/evening");
    // The two addresses differ only in the case of one letter, so spelling matters here down to
    // the capitals.
    content_.alias("UI/Checkin/ActivityButton", "UI/CheckIn/ActivityButton");
  }

  Content& content_;
};

}  // namespace

// The Widgets object lives only for this statement, while the drawing functions it registers stay
// with content.
void addWidgets(Content& content) { Widgets(content).add(); }

}  // namespace art
