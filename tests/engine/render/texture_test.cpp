#include "tests/support/engine/screen.h"

namespace engine {
namespace {

Bitmap chequered(int width, int height) {
  Bitmap made(width, height);
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) {
      uint8_t pixel[] = {uint8_t(x * 40), uint8_t(y * 60), 200, uint8_t((x + y) % 2 ? 255 : 128)};
      std::copy_n(pixel, 4, made.at(x, y));
    }
  return made;
}

TEST(Picture, SurvivesAFile) {
  Bitmap made = chequered(5, 3);
  Bitmap read = readPicture(writePng(made));
  EXPECT_EQ(read.width, 5);
  EXPECT_EQ(read.height, 3);
  EXPECT_EQ(read.pixels, made.pixels);
}

TEST(Picture, DamagedFilesAreRefused) {
  std::string good = writePng(chequered(20, 20));
  std::string huge = good;
  huge[18] = '\x7f';  // states a width of 32,000 pixels
  EXPECT_THROW(readPicture(""), Failure);
  EXPECT_THROW(readPicture("GIF89a"), Failure);
  EXPECT_THROW(readPicture(good.substr(0, 40)), Failure);
  EXPECT_THROW(readPicture(huge), Failure);
  EXPECT_THROW(readPicture("\xff\xd8\xff\xe0 no jpeg"), Failure);
}

void writesAndReadsBack() {
  Texture texture(chequered(6, 4));
  Bitmap patch(2, 1);
  patch.pixels = {255, 0, 0, 255, 0, 255, 0, 255};
  texture.write(patch, 3, 2);
  Bitmap all = texture.read();
  EXPECT_EQ(std::vector(all.at(4, 2), all.at(4, 2) + 4), std::vector<uint8_t>({0, 255, 0, 255}));
  EXPECT_NEAR(all.at(1, 1)[0], 40, 1);
  EXPECT_NEAR(all.at(1, 1)[2], 200, 1) << "half transparent pixels keep their colour";
  EXPECT_EQ(texture.read({3, 2, 2, 1}).pixels, patch.pixels);
  EXPECT_THROW(texture.write(patch, 5, 0), Failure);
  EXPECT_THROW(texture.read({0, 0, 7, 1}), Failure);
  EXPECT_THROW(Texture(0, 4), Failure);
}

TEST(Texture, WritesAndReadsBackWithoutGraphics) { writesAndReadsBack(); }

TEST(Texture, WritesAndReadsBack) {
  test::Screen screen;
  writesAndReadsBack();
}

TEST(Texture, OfAnEarlierBackendDoesNoHarm) {
  Ref<Texture> old = make<Texture>(4, 4);
  test::Screen screen;
  Texture fresh(chequered(4, 4));
  EXPECT_EQ(old->id(), 0u);
  EXPECT_NO_THROW(old->write(Bitmap(1, 1)));
  old = nullptr;
  EXPECT_EQ(fresh.read().at(1, 0)[0], 40);
}

TEST(Texture, TemporaryOnesAreSharedOnceDropped) {
  Ref<RenderTexture> first = temporaryTexture(32, 16);
  Ref<RenderTexture> second = temporaryTexture(32, 16);
  EXPECT_NE(first->id(), second->id());
  gpu::TextureId dropped = first->id();
  first = nullptr;
  EXPECT_EQ(temporaryTexture(32, 16)->id(), dropped);
  EXPECT_EQ(second->width(), 32);
}

}  // namespace
}  // namespace engine
