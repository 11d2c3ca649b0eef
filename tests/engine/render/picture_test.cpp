/*
 * Sets up small scenes before a camera, draws them and compares single pixels with colours worked
 * out by hand. Scenery gives each test a new main camera and plain surroundings and clears the
 * world afterwards; put() and box() place things, and seenAt() draws a frame and reads the pixel
 * on which a place falls. A test that reads pixels makes a Screen first. The others look at
 * positions, particle counts or the number of draw calls.
 */
#include "tests/support/engine/screen.h"

#include "engine/loop/frame.h"

namespace engine {
namespace {

using test::colorAt;
using test::near;
using test::Rgb;

// Each of the six sides has four corners of its own, 24 in all, so no corner is shared by sides
// that face different ways.
Ref<Mesh> cube(float half) {
  std::vector<Vec3> corners;
  std::vector<uint32_t> triangles;
  for (int axis = 0; axis < 3; ++axis)
    for (float side : {-1.f, 1.f}) {
      Vec3 out(0), u(0), v(0);
      // v changes its sign together with the side, so u x v equals out on both ends of an axis and
      // the triangles all face outwards. For axis 0 and side -1, u = (0, 1, 0) and v = (0, 0, -1)
      // give (-1, 0, 0).
      out[axis] = side, u[(axis + 1) % 3] = 1, v[(axis + 2) % 3] = side;
      uint32_t at = uint32_t(corners.size());
      for (Vec3 corner : {out - u - v, out + u - v, out + u + v, out - u + v})
        corners.push_back(corner * half);
      for (uint32_t corner : {0, 1, 2, 0, 2, 3}) triangles.push_back(at + corner);
    }
  return make<Mesh>(corners, triangles);
}

Ref<Material> colored(Color color, std::string shader = "unlit") {
  auto material = make<Material>();
  material->shader = std::move(shader);
  material->color = color;
  return material;
}

// Draws the picture anew at its own size through the material, whose shader decides what happens
// to it.
struct Softens : ImageEffect {
  Ref<Material> material = make<Material>();
  Ref<RenderTexture> apply(Ref<RenderTexture> picture) override {
    return filtered(*picture, picture->width(), picture->height(), *material, Softening::Sideways);
  }
};

/// A main camera at the origin that looks along z, and a place for things before it.
class Scenery : public ::testing::Test {
 protected:
  Scenery() {
    // The surroundings are shared by all tests, so fog, lightmaps or halos of an earlier one would
    // show here.
    surroundings() = {};
    Ref<Node> node = Node::create("Camera");
    node->tag = "Main";
    camera = node->add<Camera>();
    camera->background = {0, 0, 0, 1};
  }
  ~Scenery() override { clearWorld(); }

  template <class T>
  Ref<T> put(Vec3 at) {
    Ref<Node> node = Node::create("Thing");
    node->setPosition(at);
    return node->add<T>();
  }
  Ref<MeshRenderer> box(Vec3 at, Ref<Material> material, float half = 1) {
    auto renderer = put<MeshRenderer>(at);
    renderer->mesh = cube(half);
    renderer->setMaterial(std::move(material));
    return renderer;
  }
  /// The colour at a place in the world, in the picture of the next frame.
  Rgb seenAt(Vec3 world) {
    // Only the line of sight counts: the pixel shows whatever is nearest along it, even if that
    // lies before or behind the given place.
    Vec3 pixel = camera->toScreen(world);
    return colorAt(screenshot(), int(pixel.x), int(pixel.y));
  }

  Ref<Camera> camera;
};

TEST_F(Scenery, CameraTurnsPlacesIntoPixelsAndBack) {
  camera->node().setPosition({3, 2, -5});
  camera->node().setEuler({10, 30, 0});
  for (bool orthographic : {false, true}) {
    camera->orthographic = orthographic;
    // Seen from the camera this is to the right, below and 7 ahead. So x lies beyond the middle at
    // 640, y, which grows upwards, below 360, and z is the distance 7, with and without
    // perspective.
    Vec3 world = camera->node().toWorld({0.4f, -0.3f, 7});
    Vec3 screen = camera->toScreen(world);
    EXPECT_GT(screen.x, 640);
    EXPECT_LT(screen.y, 360);
    EXPECT_NEAR(screen.z, 7, 1e-3);
    EXPECT_LT(glm::length(camera->toWorld(screen) - world), 1e-2);
    Ray ray = camera->ray(Vec2(screen));
    // The cross product vanishes when the place lies on the ray.
    EXPECT_LT(glm::length(glm::cross(world - ray.origin, ray.direction)), 1e-2);
  }
  EXPECT_EQ(mainCamera(), camera);
  camera->setEnabled(false);
  EXPECT_FALSE(mainCamera());
}

TEST_F(Scenery, NearThingsHideFarOnesAndLayersAreLeftOut) {
  test::Screen screen;
  Ref<MeshRenderer> red = box({0, 0, 8}, colored({1, 0, 0, 1}));
  Ref<MeshRenderer> blue = box({0.5f, 0, 5}, colored({0, 0, 1, 1}));
  EXPECT_TRUE(near(seenAt({0.2f, 0, 4}), {0, 0, 255}));
  // On the way to this place the line of sight crosses z = 4 at x = -0.51, just past the blue box,
  // whose edge is at -0.5.
  EXPECT_TRUE(near(seenAt({-0.9f, 0, 7}), {255, 0, 0}));
  blue->node().layer = 5;
  camera->cullingMask = ~layerMask(5);
  EXPECT_TRUE(near(seenAt({0.2f, 0, 4}), {255, 0, 0}));
  red->node().setActive(false);
  EXPECT_TRUE(near(seenAt({0.2f, 0, 4}), {0, 0, 0}));
}

TEST_F(Scenery, LightFallsWhereItShines) {
  test::Screen screen;
  surroundings().setAmbient({0.2f, 0.2f, 0.2f, 1});
  box({0, 0, 5}, colored({1, 1, 1, 1}, "lit"));
  // Ambient light alone: 0.2 * 255 = 51.
  EXPECT_TRUE(near(seenAt({0, 0, 4}), {51, 51, 51}));
  Ref<Light> light = put<Light>({0, 0, 0});
  light->color = {1, 0, 0, 1};
  light->intensity = 0.5f;
  // The light meets the front squarely and adds 0.5 * 255 to red only: 51 + 127.5 = 178.5.
  EXPECT_TRUE(near(seenAt({0, 0, 4}), {178, 51, 51}));
  light->node().setEuler({0, 180, 0});  // from behind
  EXPECT_TRUE(near(seenAt({0, 0, 4}), {51, 51, 51}));
}

TEST_F(Scenery, FogHidesWhatIsFar) {
  test::Screen screen;
  surroundings().fog = Surroundings::Fog::Linear;
  surroundings().fogColor = {0, 1, 0, 1};
  surroundings().fogStart = 0;
  surroundings().fogEnd = 8;
  box({0, 0, 5}, colored({1, 0, 0, 1}));
  // The front of the box is 4 away, half of the way from 0 to 8, so red and the green of the fog
  // mix evenly.
  EXPECT_TRUE(near(seenAt({0, 0, 4}), {128, 128, 0}));
}

TEST_F(Scenery, LightmapsShadeByTheirIndex) {
  test::Screen screen;
  Bitmap dark(1, 1);
  dark.pixels = {64, 64, 64, 255};
  // Place 0 is empty, which has to leave a thing its plain colour.
  surroundings().lightmaps = {Ref<Texture>(), make<Texture>(dark)};
  Ref<MeshRenderer> shaded = box({0, 0, 5}, colored({1, 1, 1, 1}));
  shaded->lightmapIndex = 0;
  EXPECT_TRUE(near(seenAt({0, 0, 4}), {255, 255, 255}));
  shaded->lightmapIndex = 1;
  // A lightmap counts double, so 64 gives 128 on white.
  EXPECT_TRUE(near(seenAt({0, 0, 4}), {128, 128, 128}));
}

TEST_F(Scenery, DirectedLightmapsShineOnTheSideThatFacesTheLight) {
  test::Screen screen;
  auto plain = [](std::array<uint8_t, 4> pixel) {
    Bitmap bitmap(1, 1);
    bitmap.pixels.assign(pixel.begin(), pixel.end());
    return make<Texture>(bitmap);
  };
  surroundings().lightmaps = {plain({128, 128, 128, 255}), plain({128, 128, 128, 255})};
  Ref<MeshRenderer> shaded = box({0, 0, 5}, colored({0.5f, 0.5f, 0.5f, 1}));
  struct Case {
    std::array<uint8_t, 4> direction;
    int brightness;
  };
  // A pixel holds the direction to the light, with 128 for zero and 0 and 255 for the two ends.
  // The doubled lightmap on half gray gives 128 in full light. The expected numbers fit 128 * (0.5
  // + 0.5 * cosine) / alpha: from the side the cosine is 0, which gives 64, and an alpha of one
  // half brings that back to 128.
  for (auto [direction, brightness] :
       std::initializer_list<Case>{
           {{128, 128, 0, 255}, 128},    // from the camera
           {{128, 128, 255, 255}, 0},    // from behind
           {{255, 128, 128, 255}, 64},   // from the side
           {{255, 128, 128, 128}, 128}}  // which gave a surface half of it
  ) {
    surroundings().lightDirections = {plain(direction)};
    shaded->lightmapIndex = 0;
    EXPECT_TRUE(near(seenAt({0, 0, 4}), {brightness, brightness, brightness}));
    shaded->lightmapIndex = 1;  // has no directions
    EXPECT_TRUE(near(seenAt({0, 0, 4}), {128, 128, 128}));
  }
}

TEST_F(Scenery, HalosLieAroundPointLights) {
  test::Screen screen;
  Ref<Light> lamp = put<Light>({0, 0, 6});
  lamp->kind = Light::Kind::Point;
  lamp->color = {1, 0.5f, 0, 1};
  lamp->intensity = 1;
  lamp->range = 4;
  EXPECT_TRUE(near(seenAt({0, 0, 6}), {0, 0, 0}, 0)) << "no strength, no halo";
  surroundings().haloStrength = 0.5f;
  EXPECT_TRUE(near(seenAt({0, 0, 6}), {255, 128, 0}));
  screen.picture("halo");
  // Neither full nor black, so the halo fades outwards instead of ending at an edge.
  Rgb outside = seenAt({0.8f, 0, 6});
  EXPECT_GT(outside.r, 10);
  EXPECT_LT(outside.r, 120);
  EXPECT_TRUE(near(seenAt({2.6f, 0, 6}), {0, 0, 0}, 0));
  lamp->kind = Light::Kind::Directional;
  EXPECT_TRUE(near(seenAt({0, 0, 6}), {0, 0, 0}, 0));
}

TEST_F(Scenery, GlowsLieOnTheFloorInsteadOfBeingCutByIt) {
  test::Screen screen;
  camera->node().setPosition({0, 3, 0});
  camera->node().lookAt({0, 0, 6});
  // The top of this box is at y = 0, just below the lamp at 0.1, and serves as the floor. It is
  // blue, so any red on it comes from the glow.
  box({0, -10, 6}, colored({0, 0, 1, 1}), 10);
  Ref<Light> lamp = put<Light>({0, 0.1f, 6});
  lamp->kind = Light::Kind::Point;
  lamp->color = {1, 0, 0, 1};
  lamp->intensity = 1;
  surroundings().haloStrength = 0.3f;
  Vec3 before{0, 0, 3.4f};
  EXPECT_EQ(seenAt(before).r, 0);
  // Tells the halo at which height the floor lies; only then does its light reach a place 2.6
  // before the lamp.
  surroundings().floor = 0;
  EXPECT_GT(seenAt(before).r, 20);
  screen.picture("halo on a floor");
}

TEST_F(Scenery, HighlighterGlowsAroundAllMeshesBelow) {
  test::Screen screen;
  Ref<Node> thing = Node::create("Thing");
  auto part = [&](Vec3 at, float half) {
    Ref<MeshRenderer> shown = box(at, colored({0.2f, 0.5f, 0.2f, 1}), half);
    shown->node().setParent(thing.get());
  };
  part({0, 0, 6}, 1);
  part({1, 0.6f, 6}, 0.7f);
  box({-1.2f, -0.5f, 4}, colored({0.3f, 0.3f, 0.6f, 1}), 0.4f);  // stands before it
  auto glow = thing->add<Highlighter>();
  glow->gradient.colors = {{0, {1, 0, 0, 1}}, {1, {1, 1, 1, 1}}};
  glow->setEnabled(false);
  // The first place is 0.1 above the top edge of the first box. The second is on its front where
  // the other box overlaps it in the picture, so an outline drawn for each mesh alone would show
  // there.
  Vec3 above{-0.5f, 1.1f, 5}, inner{0.8f, 0.9f, 5}, inside{0, 0, 5};
  EXPECT_TRUE(near(seenAt(above), {0, 0, 0}));
  glow->setEnabled(true);
  EXPECT_GT(seenAt(above).g, 60);
  screen.picture("highlighter");
  EXPECT_TRUE(near(seenAt(inside), {51, 128, 51})) << "the thing itself looks as before";
  EXPECT_TRUE(near(seenAt(inner), {51, 128, 51})) << "and so does the seam between its meshes";

  glow->mode = Highlighter::Mode::Tweened;
  glow->duration = 1000;  // still at its first colour
  // The gradient starts with pure red, so the green that was seen above has to be gone.
  EXPECT_GT(seenAt(above).r, 60);
  EXPECT_LT(seenAt(above).g, 30);
  // With alpha 0 at both ends the glow vanishes although it is still enabled.
  glow->gradient.alphas = {{0, 0}, {1, 0}};
  EXPECT_TRUE(near(seenAt(above), {0, 0, 0}));
}

// Colours and alphas have separate keys. At 0.5 the colour is halfway between 0.25 and 0.75, and
// the alpha halfway between 0 and 1. Beyond the outer keys the nearest one holds, and a gradient
// without keys is opaque white.
TEST(GradientTest, MixesBetweenKeysAndHoldsBeyondThem) {
  Gradient gradient{.colors = {{0.25f, {1, 0, 0, 1}}, {0.75f, {0, 0, 1, 1}}}, .alphas = {{0, 1}, {1, 0}}};
  EXPECT_EQ(gradient.at(0), Color(1, 0, 0, 1));
  EXPECT_EQ(gradient.at(0.5f), Color(0.5f, 0, 0.5f, 0.5f));
  EXPECT_EQ(gradient.at(1), Color(0, 0, 1, 0));
  EXPECT_EQ(Gradient().at(0.3f), Color(1));
}

TEST_F(Scenery, StaticThingsShareCallsAndStayThemselves) {
  test::Screen screen;
  Bitmap dark(2, 1);
  dark.pixels = {128, 128, 128, 255, 64, 64, 64, 255};
  // Without smoothing the two pixels do not mix. The left one doubles to full light, the right one
  // to half.
  surroundings().lightmaps = {make<Texture>(dark, TextureOptions{.smooth = false})};
  Ref<Node> scene = Node::create("Scene");
  List<Ref<MeshRenderer>> boxes;
  for (int i = 0; i < 5; ++i) {
    auto made = box({float(i - 2) * 1.5f, 0, 8}, colored({1, 0, 0, 1}), 0.5f);
    // A turned cube looks the same from the front, but its corners come out right in a shared mesh
    // only if its own rotation was applied.
    made->node().setEuler({0, 90 * float(i), 0});
    made->node().setParent(scene.get());
    made->node().isStatic = true;
    made->lightmapIndex = 0;
    // The first two numbers scale and the last two shift. With a scale of 0 the whole box reads
    // one spot: 0.75 picks the right pixel for box 1, 0.25 the left one for the others.
    made->lightmapOffset = {0, 0, i == 1 ? 0.75f : 0.25f, 0.5f};
    boxes.add(made);
  }
  // The commas run two whole frames before the number of calls is read.
  auto drawsOf = [] { return drawFrame(), drawFrame(), gpu::backend().lastFrame().draws; };
  auto at = [](int i) { return Vec3(float(i - 2) * 1.5f, 0, 7.5f); };
  EXPECT_EQ(drawsOf(), 5);
  combineStatic(*scene);
  EXPECT_EQ(drawsOf(), 1);
  EXPECT_TRUE(near(seenAt(at(0)), {255, 0, 0}));
  EXPECT_TRUE(near(seenAt(at(1)), {128, 0, 0})) << "with its own place in the lightmap";

  // From here on each change touches one box after combining. It has to show at once, and the
  // neighbours in the shared call must stay as they are.
  boxes[2]->node().setActive(false);
  EXPECT_TRUE(near(seenAt(at(2)), {0, 0, 0}));
  EXPECT_TRUE(near(seenAt(at(3)), {255, 0, 0}));
  boxes[3]->setMaterial(colored({0, 0, 1, 1}));
  EXPECT_TRUE(near(seenAt(at(3)), {0, 0, 255}));
  boxes[4]->node().setPosition({0, 1.5f, 8});
  EXPECT_TRUE(near(seenAt({0, 1.5f, 7.5f}), {255, 0, 0}));
  EXPECT_TRUE(near(seenAt(at(4)), {0, 0, 0}));
  boxes[1]->lightmapOffset.z = 0.25f;
  EXPECT_TRUE(near(seenAt(at(1)), {255, 0, 0}));
  destroyNow(&boxes[0]->node());
  EXPECT_TRUE(near(seenAt(at(0)), {0, 0, 0}));
}

TEST_F(Scenery, SortingOrderDecidesBetweenFlatThings) {
  test::Screen screen;
  Bitmap white(4, 4);
  white.pixels.assign(64, 255);
  auto sprite = make<Sprite>(make<Texture>(white));
  // The sprite is 4 units wide this way, so both of them cover the middle.
  sprite->pixelsPerUnit = 1;
  auto show = [&](Vec3 at, Color color) {
    auto shown = put<SpriteRenderer>(at);
    shown->sprite = sprite;
    shown->color = color;
    return shown;
  };
  Ref<SpriteRenderer> back = show({0, 0, 6}, {1, 0, 0, 1});
  show({0, 0, 5}, {0, 1, 0, 1});
  EXPECT_TRUE(near(seenAt({0, 0, 5}), {0, 255, 0}));
  // The order wins over the distance: the red one is farther away and still ends up on top.
  back->sortingOrder = 1;
  EXPECT_TRUE(near(seenAt({0, 0, 5}), {255, 0, 0}));
}

TEST_F(Scenery, CombinedMeshFollowsTheBonesOfEachPiece) {
  test::Screen screen;
  Ref<Mesh> piece = cube(0.5f);
  piece->bindPoses = {Mat4(1), Mat4(1)};
  piece->parts[0].boneCount = 2;
  // Hangs the whole piece on its second bone, number 1.
  for (gpu::SurfaceVertex& vertex : piece->vertices)
    vertex.bones = {1, 0, 0, 0}, vertex.weights = {255, 0, 0, 0};

  Ref<Node> left = Node::create("Left"), right = Node::create("Right"), unused = Node::create("Unused");
  left->setPosition({-2, 0, 6});
  right->setPosition({2, 0, 6});
  auto renderer = put<SkinnedMeshRenderer>({0, 0, 6});
  renderer->mesh = combine({{piece, 0}, {piece, 0}});
  // The bones of the pieces follow one another, two for each. Bone 1 of the second piece thus
  // becomes 1 + 2 = 3, which is right; without that shift both pieces would sit at left.
  renderer->bones = {unused, left, unused, right};
  renderer->materials = {colored({1, 0, 0, 1}), colored({0, 0, 1, 1})};
  EXPECT_TRUE(near(seenAt({-2, 0, 5.5f}), {255, 0, 0}));
  EXPECT_TRUE(near(seenAt({2, 0, 5.5f}), {0, 0, 255}));
  EXPECT_TRUE(near(seenAt({0, 0, 5.5f}), {0, 0, 0}));
  // The piece has only part 0.
  EXPECT_THROW(combine({{piece, 1}}), Failure);
}

TEST_F(Scenery, AMeshThatWasMadeForBonesNeedsNone) {
  test::Screen screen;
  Ref<MeshRenderer> shown = box({0, 0, 5}, colored({1, 0, 0, 1}));
  // The mesh now says it has bones, but a plain MeshRenderer has none to give, so it must be drawn
  // by its node alone.
  shown->mesh->bindPoses = {Mat4(1)};
  shown->mesh->parts[0].boneCount = 1;
  EXPECT_TRUE(near(seenAt({0, 0, 4}), {255, 0, 0}));
}

TEST_F(Scenery, SecondCameraDrawsOverTheFirstAndIntoTextures) {
  test::Screen screen;
  box({0, 0, 5}, colored({1, 0, 0, 1}));
  Ref<MeshRenderer> small = box({0, 0, 9}, colored({0, 1, 0, 1}), 0.5f);
  small->node().layer = 5;
  camera->cullingMask = ~layerMask(5);
  Ref<Camera> second = Node::create("Second")->add<Camera>();
  second->order = 1;
  // Keeps the colours of the first camera but forgets its depth. That is why the small green box
  // at 9 appears over the red one at 5.
  second->clear = Camera::Clear::DepthOnly;
  second->cullingMask = layerMask(5);
  EXPECT_TRUE(near(seenAt({0, 0, 4}), {0, 255, 0}));
  EXPECT_TRUE(near(seenAt({0.8f, 0, 4}), {255, 0, 0}));

  // Takes the second camera off the screen, so the red box is whole again there and the green one
  // is found in the texture.
  second->target = make<RenderTexture>(60, 40);
  second->clear = Camera::Clear::Color;
  second->background = {0, 0, 0, 0};
  EXPECT_TRUE(near(seenAt({0, 0, 4}), {255, 0, 0}));
  Bitmap seen = second->target->read();
  EXPECT_TRUE(near(colorAt(seen, 30, 20), {0, 255, 0}));
  EXPECT_EQ(seen.at(2, 2)[3], 0);
}

TEST_F(Scenery, EffectsChangeThePictureOfTheirCamera) {
  test::Screen screen;
  box({0, 0, 5}, colored({1, 1, 1, 1}));
  // The edge of the box is at 1, so this place is just outside it and gets light only when the
  // picture is softened.
  Vec3 beside = {1.04f, 0, 4};
  EXPECT_TRUE(near(seenAt(beside), {0, 0, 0}));
  Ref<Softens> effect = camera->node().add<Softens>();
  // As long as nobody has registered this name, the effect has to leave the picture as it was.
  effect->material->shader = "Content's own";
  EXPECT_FALSE(hasShader("Content's own"));
  EXPECT_TRUE(near(seenAt(beside), {0, 0, 0}));
  addShaderName("Content's own", "blur", "reach");
  effect->material->numbers.set("reach", 4);
  Rgb soft = seenAt(beside);
  EXPECT_GT(soft.r, 40);
  EXPECT_LT(soft.r, 160);
  EXPECT_TRUE(near(seenAt({0, 0, 4}), {255, 255, 255}));
  effect->setEnabled(false);
  EXPECT_TRUE(near(seenAt(beside), {0, 0, 0}));
}

TEST_F(Scenery, LinesFaceTheCamera) {
  test::Screen screen;
  auto line = put<LineRenderer>({0, 0, 0});
  line->points = {{-2, 0, 5}, {0, 0, 5}, {0, 2, 5}};
  // A width of 0.4 reaches 0.2 to each side, so places 0.1 beside the line are covered.
  line->startWidth = line->endWidth = 0.4f;
  line->startColor = line->endColor = {1, 1, 0, 1};
  EXPECT_TRUE(near(seenAt({-1, 0.1f, 5}), {255, 255, 0}));
  EXPECT_TRUE(near(seenAt({0.1f, 1, 5}), {255, 255, 0}));
  EXPECT_TRUE(near(seenAt({1, 0, 5}), {0, 0, 0}));
}

TEST_F(Scenery, ParticlesPlayStopAndEnd) {
  auto stream = put<Particles>({0, 0, 5});
  Ref<Node> below = Node::create("Below", &stream->node());
  auto puff = below->add<Particles>();
  stream->rate = 20;
  stream->life = {0.5f, 0.5f};
  puff->rate = 0;
  puff->burst = 30;
  puff->looping = false;
  puff->duration = 0.2f;
  puff->playOnStart = false;
  runFrame(0.1);
  EXPECT_TRUE(stream->playing());
  EXPECT_EQ(puff->count(), 0);
  // Playing the stream also starts the particles on nodes below it, and the burst is there at
  // once, before any frame.
  stream->play();
  EXPECT_EQ(puff->count(), 30);
  for (int i = 0; i < 12; ++i) runFrame(0.1);
  EXPECT_EQ(stream->count(), 10) << "20 a second for half a second";
  EXPECT_FALSE(puff->alive());
  // Stops new particles only. Those in the air live on for up to 0.5 seconds, and the six frames
  // below last 0.6.
  stream->stop();
  EXPECT_TRUE(stream->alive());
  for (int i = 0; i < 6; ++i) runFrame(0.1);
  EXPECT_FALSE(stream->alive());
}

TEST_F(Scenery, AShortBurstIsSeenHoweverLongAFrameTakes) {
  auto puff = put<Particles>({0, 0, 5});
  puff->rate = 0;
  puff->burst = 30;
  puff->looping = false;
  puff->duration = 0.1f;
  puff->life = {0.2f, 0.2f};
  // This frame alone is longer than the duration of 0.1 and the life of 0.2, yet the burst must
  // survive it to be drawn once.
  runFrame(0.3);
  EXPECT_EQ(puff->count(), 30);
  runFrame(0.3);
  EXPECT_EQ(puff->count(), 0);
}

TEST_F(Scenery, AFlashIsNotCutOffByTheBodyOnWhichItAppears) {
  test::Screen screen;
  box({0, 0, 5}, colored({1, 0, 0, 1}));
  auto flash = put<Particles>({0, 0, 0});
  auto glow = colored({1, 1, 1, 1}, "particle");
  glow->additive = true;
  flash->setMaterial(glow);
  // Leaves exactly one particle, in the middle and at full strength from its first frame.
  flash->rate = flash->radius = flash->fadeIn = 0;
  flash->burst = 1;
  flash->life = {100, 100};
  flash->speed = {0, 0};
  flash->size = {1.6f, 1.6f};
  for (bool orthographic : {false, true}) {
    camera->orthographic = orthographic;
    // The body reaches from 4 to 6. A flash at 4.5 is inside it and must show, one at 7 is behind
    // it and must not.
    for (auto [place, isSeen] : {std::pair{4.5f, true}, {7.f, false}, {0.5f, true}}) {  // the last at the eye
      flash->node().setPosition({0, 0, place});
      flash->clear();
      flash->stop();
      flash->play();
      // The body is pure red, so green can only come from the white flash added to it.
      EXPECT_EQ(seenAt({0, 0, 4}).g > 128, isSeen) << place << (orthographic ? " orthographic" : "");
    }
  }
}

TEST_F(Scenery, AQuietSceneNeedsFewCalls) {
  Bitmap white(1, 1);
  white.pixels.assign(4, 255);
  auto sprite = make<Sprite>(make<Texture>(white));
  // All differ in depth but share one sprite, so they fit into a single call.
  for (int i = 0; i < 500; ++i) put<SpriteRenderer>({0, 0, 5 + float(i) * 0.01f})->sprite = sprite;
  drawFrame();
  EXPECT_EQ(gpu::backend().lastFrame().draws, 1);
}

}  // namespace
}  // namespace engine
