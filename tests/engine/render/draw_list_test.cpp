/*
 * Fills draw lists with flat boxes and checks them either by the number of batches or by pixels of
 * the finished picture. A pixel test makes a Screen first, adds its boxes, calls show() and only
 * then takes the picture. Places are given in units of the projection in show(), which the tests
 * also use as pixels, counted from the lower left corner.
 */
#include <glm/gtc/matrix_transform.hpp>

#include "tests/support/engine/screen.h"

namespace engine {
namespace {

using test::near;

Mat4 at(float x, float y) { return glm::translate(Mat4(1), {x, y, 0}); }

// The lower left corner lies at the origin, so at() names that corner and not the middle. The
// colour ~0u has all channels full and leaves the colours of a texture as they are.
FlatMesh box(float width, float height, uint32_t color) {
  FlatMesh mesh;
  mesh.quad({0, 0}, {width, height}, {0, 0, 1, 1}, color);
  return mesh;
}

// Clears to black, so a place that nothing covers reads as {0, 0, 0}.
void show(DrawList& list) {
  gpu::Pass pass;
  pass.clearColor = true;
  pass.color = {0, 0, 0, 1};
  pass.view.viewProjection = glm::ortho(0.f, 640.f, 0.f, 360.f, -1.f, 1.f);
  gpu::backend().begin(pass);
  list.draw(Mat4(1));
}

Ref<Texture> plain(uint8_t red, uint8_t green, uint8_t blue, uint8_t alpha = 255) {
  Bitmap bitmap(1, 1);
  bitmap.pixels = {red, green, blue, alpha};
  return make<Texture>(bitmap);
}

TEST(DrawList, AGridOfCellsNeedsOneCallPerLook) {
  DrawList list;
  Ref<Texture> icon = plain(255, 0, 0), text = plain(0, 0, 255);
  for (int i = 0; i < 700; ++i) {
    // The steps of 21 and 14 leave a gap of 1 between boxes of 20 by 13, so cells never overlap.
    // All 2100 meshes can therefore be sorted into three looks, as long as background, icon and
    // text keep their order within a cell.
    int column = i % 30, row = i / 30;
    Mat4 cell = at(float(column) * 21, float(row) * 14);
    list.add(box(20, 13, ~0u), cell, {});
    list.add(box(8, 8, ~0u), cell, icon);
    list.add(box(12, 4, ~0u), cell, text);
  }
  EXPECT_EQ(list.batches(), 3);
}

TEST(DrawList, OrderHoldsWhereMeshesOverlap) {
  test::Screen screen;
  DrawList list;
  Ref<Texture> red = plain(255, 0, 0), green = plain(0, 255, 0);
  list.add(box(100, 100, ~0u), at(0, 0), red);
  list.add(box(100, 100, ~0u), at(50, 50), green);
  // Has the look of the first box but covers a corner of the green one. Were it joined to the
  // first, green would lie on top at (125, 125).
  list.add(box(100, 100, ~0u), at(100, 100), red);
  list.add(box(100, 100, ~0u), at(300, 0), red);
  show(list);
  Bitmap seen = screen.picture("draw_list_order");
  EXPECT_TRUE(near(test::colorAt(seen, 25, 25), {255, 0, 0}));
  EXPECT_TRUE(near(test::colorAt(seen, 75, 75), {0, 255, 0}));
  EXPECT_TRUE(near(test::colorAt(seen, 125, 125), {255, 0, 0}));
  EXPECT_TRUE(near(test::colorAt(seen, 350, 50), {255, 0, 0}));
  EXPECT_TRUE(near(test::colorAt(seen, 250, 50), {0, 0, 0}));
}

TEST(DrawList, CutsAtTheClipAreaAlsoWhenTurned) {
  test::Screen screen;
  DrawList list;
  ClipArea clip{{100, 100}, {200, 200}};
  // Turned about its corner at (200, 100), the box covers the places where y - 100 is at least |x
  // - 200|. So (190, 150) is inside with 50 against 10, and (110, 110) is outside with 10 against
  // 90. The places (205, 150) and (190, 205) are in the box too, but beyond the clip's edges at
  // 200.
  Mat4 turned = glm::rotate(at(200, 100), glm::radians(45.f), {0, 0, 1});
  list.add(box(400, 400, packColor({1, 1, 1, 1})), turned, {}, {}, &clip);
  // Lies wholly outside the clip, so nothing of it may be left.
  list.add(box(10, 10, ~0u), at(300, 300), {}, {}, &clip);
  show(list);
  Bitmap seen = screen.picture("draw_list_clip");
  EXPECT_TRUE(near(test::colorAt(seen, 190, 150), {255, 255, 255}));
  EXPECT_TRUE(near(test::colorAt(seen, 110, 110), {0, 0, 0})) << "inside of the clip, outside of the box";
  EXPECT_TRUE(near(test::colorAt(seen, 205, 150), {0, 0, 0}));
  EXPECT_TRUE(near(test::colorAt(seen, 190, 205), {0, 0, 0}));
  EXPECT_TRUE(near(test::colorAt(seen, 305, 305), {0, 0, 0}));
}

TEST(DrawList, GrayMaterialAndHalfTransparentColours) {
  test::Screen screen;
  DrawList list;
  Ref<Material> gray = make<Material>();
  gray->shader = "gray UI";
  list.add(box(50, 50, ~0u), at(0, 0), plain(255, 0, 0), gray);
  list.add(box(50, 50, packColor({1, 1, 1, 0.5f})), at(100, 0), plain(255, 0, 0));
  list.add(box(50, 50, ~0u), at(200, 0), plain(0, 0, 255, 128));
  show(list);
  Bitmap seen = screen.picture("draw_list_looks");
  // Pure red turns into about 0.3 of 255 in each channel. The other two show that half alpha gives
  // the same half brightness over black, whether it comes from the mesh colour or from the
  // texture.
  EXPECT_TRUE(near(test::colorAt(seen, 25, 25), {76, 76, 76}));
  EXPECT_TRUE(near(test::colorAt(seen, 125, 25), {128, 0, 0}));
  EXPECT_TRUE(near(test::colorAt(seen, 225, 25), {0, 0, 128}));
}

}  // namespace
}  // namespace engine
