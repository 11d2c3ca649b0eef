/*
 * Writes small content files into a temporary folder, loads them through the common catalogue and
 * checks the sprites, textures, materials and models that come out. Each put() writes one file and
 * remembers an entry for it; each load() writes the catalogue from the entries so far, initialises
 * it anew and runs frames until the load ends. So whatever an address needs has to be put before
 * it is loaded.
 */
#include <unistd.h>

#include "engine/assets.h"
#include "engine/core/log.h"
#include "engine/loop/test_clock.h"
#include "engine/loop/workers.h"
#include "model_file.h"
#include "tests/support/engine/screen.h"

namespace engine {
namespace {

/// A content folder that a test fills, read by the common catalogue.
class RenderContent : public ::testing::Test {
 protected:
  RenderContent() { std::filesystem::create_directories(root_); }
  // The catalogue outlives the test, so it is set to no folders at all before the files it was
  // reading are removed.
  ~RenderContent() override {
    clearWorld();
    catalogue().initialise({});
    std::filesystem::remove_all(root_);
  }

  // The texts are pasted into JSON unescaped, and needs is the inside of a list, so its addresses
  // bring their own quotes. Files get running names such as file1, which lets an address contain a
  // slash.
  void put(const std::string& address, const std::string& kind, const std::string& bytes,
           const std::string& needs = "") {
    std::string file = "file" + std::to_string(++files_);
    Folder(root_).write(file, bytes);
    entries_ +=
        std::string(entries_.empty() ? "" : ",") + R"({"address": ")" + address + R"(", "kind": ")" + kind +
        R"(", "file": ")" + file + R"(", "needs": [)" + needs + "]}";
  }
  template <class T>
  Ref<T> load(const std::string& address) {
    Folder(root_).write("catalogue.json", R"({"entries": [)" + entries_ + "]}");
    // Runs again at each load, and the tests count on an object that is still held being found
    // again as the same one.
    catalogue().initialise({.packaged = {Folder(root_)}, .cache = Folder(root_ + "/cache")});
    Operation<Ref<T>> loading = catalogue().load<T>(address);
    // Workers finish their part first, then a frame lets the loop carry on with it; after 100
    // rounds the loop gives up.
    for (int i = 0; i < 100 && !loading.done(); ++i) {
      waitForWorkers();
      time_.frame();
    }
    return loading.result();
  }

  // An opaque white PNG, 8 wide and 4 high; the uv numbers below follow from this size.
  static std::string picture() {
    Bitmap bitmap(8, 4);
    std::fill(bitmap.pixels.begin(), bitmap.pixels.end(), uint8_t(255));
    return writePng(bitmap);
  }

 private:
  // The process id keeps test processes that run side by side out of each other's folders.
  std::string root_ =
      (std::filesystem::temp_directory_path() / ("render_content_" + std::to_string(getpid()))).string();
  std::string entries_;
  int files_ = 0;
  TestClock time_;
};

TEST_F(RenderContent, SpritesAreWholePicturesOrPartsOfATexture) {
  put("Sheet", "texture", picture());
  put("Whole", "sprite", picture());
  put("Part", "sprite",
      R"({"texture": "Sheet", "rect": [2, 0, 4, 4], "border": [1, 1, 1, 1], "pivot": [0, 0]})", R"("Sheet")");

  Ref<Sprite> whole = load<Sprite>("Whole");
  ASSERT_TRUE(whole);
  EXPECT_EQ(whole->size(), Vec2(8, 4));
  Ref<Sprite> part = load<Sprite>("Part");
  ASSERT_TRUE(part);
  // Across, 2 / 8 = 0.25 and (2 + 4) / 8 = 0.75; the part has the full height of 4, so it runs
  // from 0 to 1.
  EXPECT_EQ(part->uv(), Vec4(0.25f, 0, 0.75f, 1));
  EXPECT_EQ(part->border, Vec4(1, 1, 1, 1));
  EXPECT_EQ(part->texture, load<Texture>("Sheet"));
  Ref<Sprite> made = load<Sprite>("Sheet");
  ASSERT_TRUE(made) << "a texture can be shown as a sprite";
  EXPECT_EQ(made->pivot, Vec2(0.5f, 0.5f));
}

TEST_F(RenderContent, TheTextureOfASpriteStaysItself) {
  put("Sheet", "texture", picture());
  put("Whole", "sprite", picture());
  put("Part", "sprite", R"({"texture": "Sheet", "rect": [2, 0, 4, 4]})", R"("Sheet")");
  Ref<Texture> sheet = load<Texture>("Part");
  ASSERT_TRUE(sheet);
  EXPECT_EQ(sheet->address, "Sheet");
  // The Ref that load() returns dies at the end of this statement, so the Weak stays set only if
  // something else, such as the catalogue, kept the texture.
  Weak<Texture> own = load<Texture>("Whole");
  EXPECT_FALSE(own) << "nobody holds it any more";
}

TEST_F(RenderContent, MaterialsNameTheirTexture) {
  put("Sheet", "texture", picture());
  put("Fur", "material",
      R"({"shader": "unlit", "color": [1, 0.5, 0, 1], "texture": "Sheet", "offset": [0, 0.25]})",
      R"("Sheet")");
  Ref<Material> fur = load<Material>("Fur");
  ASSERT_TRUE(fur);
  EXPECT_EQ(fur->shader, "unlit");
  EXPECT_EQ(fur->color, Color(1, 0.5f, 0, 1));
  EXPECT_EQ(fur->offset, Vec2(0, 0.25f));
  EXPECT_EQ(fur->texture, load<Texture>("Sheet"));
}

TEST_F(RenderContent, ModelsBecomeTreesOfTheirOwnBones) {
  put("Hero/Arm", "model", test::ModelFile().binary());
  Ref<Template> arm = load<Template>("Hero/Arm");
  ASSERT_TRUE(arm);
  Ref<Node> first = arm->instantiate(), second = arm->instantiate();
  EXPECT_EQ(first->name, "Arm(Clone)");
  auto renderer = second->componentBelow<SkinnedMeshRenderer>();
  ASSERT_TRUE(renderer);
  ASSERT_EQ(renderer->bones.size(), 2);
  // The joints of the file are Root and then Arm, so bone 1 is the Arm, and it has to be the node
  // of this copy, not of the first.
  EXPECT_EQ(renderer->bones[1], second->child("Root/Arm"));
  EXPECT_EQ(renderer->mesh, first->componentBelow<SkinnedMeshRenderer>()->mesh)
      << "the mesh itself is shared";
  EXPECT_EQ(renderer->material()->name, "Skin");
}

TEST_F(RenderContent, DamagedFilesGiveNothing) {
  // The checks below are EXPECTs, which go on after a failure, so the echo is switched on again at
  // the end.
  setLogEcho(false);
  put("Picture", "texture", picture().substr(0, 50));
  put("Model", "model", "glTF");
  put("Material", "material", "[]");
  put("Sprite", "sprite", R"({"picture": "../../secret.png"})");
  EXPECT_FALSE(load<Texture>("Picture"));
  EXPECT_FALSE(load<Template>("Model"));
  EXPECT_FALSE(load<Material>("Material"));
  EXPECT_FALSE(load<Sprite>("Sprite"));
  setLogEcho(true);
}

}  // namespace
}  // namespace engine
