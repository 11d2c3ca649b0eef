/*
 * Reads the small model that ModelFile writes and compares the result with numbers worked out by
 * hand, then feeds the reader damaged versions of it. The damage is a replaced piece of JSON, a
 * file cut short or a few random bytes. The reader answers damage by throwing Failure, and the
 * last test also accepts a model, as some changes do no harm.
 */
#include <gtest/gtest.h>

#include "engine/render/gltf.h"
#include "model_file.h"

namespace engine {
namespace {

using test::ModelFile;

TEST(Model, IsReadMirroredWithSkinAndClip) {
  ModelData model = readModel(ModelFile().binary());

  // The file lists Arm, Model, Root; the result has the parent before its children, so Arm moves
  // from 0 to 1 and Root from 2 to 0.
  ASSERT_EQ(model.nodes.size(), 3u);
  EXPECT_EQ(model.nodes[0].name, "Root");
  EXPECT_EQ(model.nodes[1].name, "Arm");
  EXPECT_EQ(model.nodes[1].parent, 0);
  EXPECT_EQ(model.nodes[1].position, Vec3(-1, 2, 3));
  EXPECT_EQ(model.nodes[2].mesh, 0);

  const ModelData::Mesh& mesh = model.meshes.at(0);
  // Mirroring turns the sign of x, here from 1 to -1.
  EXPECT_EQ(mesh.vertices[1].position, Vec3(-1, 0, 0));
  EXPECT_EQ(mesh.vertices[1].uv, Vec2(0.25f, 0));
  // The file says 3 and 1, which are shares of 4: 0.75 * 255 = 191.25 and 0.25 * 255 = 63.75.
  // Stored as 192 and 63 they add up to exactly 255.
  EXPECT_EQ(mesh.vertices[0].weights, (std::array<uint8_t, 4>{192, 63, 0, 0}));
  // Mirroring alone would turn the triangle inside out, so 0, 1, 2 changes its direction as well.
  EXPECT_EQ(mesh.indices, (std::vector<uint32_t>{0, 2, 1}));
  EXPECT_GT(mesh.vertices[0].normal.z, 0) << "the front still looks to the front";
  EXPECT_EQ(model.materials.at(0).color, Vec4(1, 0.5f, 0, 1));

  // Joints [2, 0] of the file, in the new numbering of the nodes.
  EXPECT_EQ(model.skins.at(0).bones, (std::vector<int>{0, 1}));
  const ModelData::Clip& clip = model.clips.at(0);
  EXPECT_EQ(clip.length, 0.5f);
  EXPECT_TRUE(clip.loop);
  EXPECT_EQ(clip.next, "Rest");
  EXPECT_EQ(clip.tracks.at(0).node, 1);
  // A rotation mirrored in x keeps x and w and changes the sign of y and z, so 0.6 becomes -0.6.
  EXPECT_EQ(clip.tracks[0].values[1], Vec4(0, -0.6f, 0, 0.8f));
}

TEST(Model, DamagedFilesAreRefused) {
  struct Damage {
    const char *from, *to;
  };
  // Each text has to occur in the JSON, and its first occurrence is replaced. The positions take 3
  // * 12 = 36 bytes, so a count of 4 would need 48 and run past their view; the huge counts and
  // offsets do not fit 32-bit sums. Joints [2] leaves one bone while a vertex names bone 1, and
  // children [0, 2] makes Root its own child.
  const Damage all[] = {
      {R"("count": 3, "type": "VEC3")", R"("count": 4, "type": "VEC3")"},
      {R"("count": 3, "type": "VEC3")", R"("count": 4000000000, "type": "VEC3")"},
      {R"("count": 3, "type": "VEC3")", R"("count": -1, "type": "VEC3")"},
      {R"("count": 3, "type": "VEC3")", R"("byteOffset": 4294967295, "count": 3, "type": "VEC3")"},
      {R"("bufferView": 0)", R"("bufferView": 70)"},
      {R"("byteOffset": 0)", R"("byteOffset": 100000)"},
      {R"("componentType": 5123)", R"("componentType": 5126)"},
      {R"("POSITION": 0)", R"("POSITION": 2)"},
      {R"("POSITION": 0)", R"("NORMAL": 0)"},
      {R"("TEXCOORD_0": 2)", R"("TEXCOORD_0": 5)"},
      {R"(5121, "count": 3, "type": "VEC4")", R"(5121, "count": 3, "type": "VEC3")"},
      {R"("material": 0)", R"("material": 1)"},
      {R"("joints": [2, 0])", R"("joints": [2])"},
      {R"("joints": [2, 0])", R"("joints": [2, 9])"},
      {R"("children": [0, 1])", R"("children": [0, 2])"},
      {R"("children": [0, 1])", R"("children": [0, 0])"},
      {R"("children": [0, 1])", R"("children": [0, 3])"},
      {R"("mesh": 0)", R"("mesh": 1)"},
      {R"("sampler": 0)", R"("sampler": 1)"},
      {R"("input": 5)", R"("input": 0)"},
      {R"("translation": [1, 2, 3])", R"("translation": [1, 2, 1e99])"},
      {R"("asset")", R"("extensionsRequired": ["KHR_draco_mesh_compression"], "asset")"},
      {R"("asset")", R"(asset)"},
  };
  for (const Damage& damage : all) {
    std::string file = ModelFile().change(damage.from, damage.to).binary();
    EXPECT_THROW(readModel(file), Failure) << damage.from << " -> " << damage.to;
  }
  std::string good = ModelFile().binary();
  // The cuts fall before and after the first word, into the length and the tag of the JSON chunk,
  // into the JSON itself and into the binary data.
  for (size_t length : {0, 4, 13, 19, 60, int(good.size()) - 30})
    EXPECT_THROW(readModel(good.substr(0, length)), Failure) << length;
}

// Whatever a damaged file holds, reading it ends in a model or a Failure.
TEST(Model, SurvivesChangedBytes) {
  const std::string good = ModelFile().binary();
  uint32_t seed = 7;
  // The fixed seed makes each run change the same bytes. The sum wraps at 32 bits, and the lowest
  // 8 bits are dropped because they repeat soonest in such a generator.
  auto random = [&](size_t below) { return ((seed = seed * 1664525 + 1013904223) >> 8) % below; };
  for (int round = 0; round < 3000; ++round) {
    std::string bad = good;
    for (int i = 0; i < 1 + round % 4; ++i) bad[random(bad.size())] = char(random(256));
    try {
      // Anything but a Failure that is thrown here leaves the test and fails it.
      readModel(bad);
    } catch (const Failure&) {
    }
  }
}

}  // namespace
}  // namespace engine
