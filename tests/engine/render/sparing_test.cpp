#include "engine/loop/frame.h"
#include "engine/render/renderers.h"
#include "tests/support/engine/screen.h"

namespace engine {
namespace {

struct SparingTest : testing::Test {
  SparingTest() {
    gpu::use(gpu::sparingBackend(gpu::nullBackend(), [this] { return std::exchange(isCovered, false); }));
    camera->add<Camera>();
    box->setPosition({0, 0, 5});
    auto renderer = box->add<MeshRenderer>();
    renderer->mesh =
        make<Mesh>(std::vector<Vec3>{{0, 0, 0}, {0, 1, 0}, {1, 0, 0}}, std::vector<uint32_t>{0, 1, 2});
    renderer->setMaterial(material);
    frame();
    frame();
  }
  ~SparingTest() override {
    clearWorld();
    gpu::use(gpu::nullBackend());
  }

  /// How much of a frame reached the graphics library.
  int frame() {
    drawFrame();
    return gpu::backend().lastFrame().draws;
  }

  bool isCovered = false;
  Ref<Node> camera = Node::create("Camera"), box = Node::create("Box");
  Ref<Material> material = make<Material>();
};

TEST_F(SparingTest, OnlyWhatHasChangedIsDrawn) {
  EXPECT_EQ(frame(), 0);
  auto texture = make<Texture>(4, 4);
  frame();
  struct Change {
    const char* what;
    std::function<void()> make;
  };
  for (const Change& change : {
           Change{"a thing has moved",
                  [&] {
                    box->setPosition({1, 0, 5});
                  }},
           Change{"a colour",
                  [&] {
                    material->color = {1, 0, 0, 1};
                  }},
           Change{"the background",
                  [&] {
                    camera->component<Camera>()->background = {0, 1, 0, 1};
                  }},
           Change{"the pixels of a picture", [&] { texture->write(Bitmap(4, 4)); }},
           Change{"the window was covered", [&] { isCovered = true; }},
           Change{"a screenshot", [&] { screenshot(); }},
       }) {
    change.make();
    EXPECT_GT(frame(), 0) << change.what;
    frame();
    EXPECT_EQ(frame(), 0) << "after: " << change.what;
  }
  box->setActive(false);
  frame();
  box->setActive(true);
  EXPECT_GT(frame(), 0);
}

}  // namespace
}  // namespace engine
