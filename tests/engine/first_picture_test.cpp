// The whole layer at work on one page: a layout with every widget, a lit, animated model that a finger turns,
// a tween, a sound at a click. The picture lies in build/pictures.
#include "engine/anim.h"
#include "engine/data/codec.h"
#include "engine/loop/test_clock.h"
#include "engine/media/sound.h"
#include "engine/render/model.h"
#include "engine/ui.h"
#include "tests/support/engine/screen.h"

namespace engine {
namespace {

// The node names below are one half of a contract: MillPage finds its widgets by paths made of
// them, so "Widgets/Times/Night" must stay a Night inside Times inside Widgets. Edges run left,
// bottom, right, top, measured inwards from the anchors, which is why the Title's bottom edge of
// -80 reaches below its anchor line.
constexpr const char* layout = R"({
  "name": "Page", "components": [{ "is": "Rect", "anchors": [0, 0, 1, 1], "edges": [0, 0, 0, 0] }, { "is": "Themed", "as": "Screen" }],
  "children": [
    { "name": "Title", "components": [
      { "is": "Rect", "anchors": [0, 1, 1, 1], "edges": [40, -80, 40, 20] },
      { "is": "Themed", "as": "Title", "text": "The old mill" }] },
    { "name": "Widgets", "components": [
      { "is": "Rect", "anchors": [0, 0, 0.5, 1], "edges": [40, 40, 10, 100] },
      { "is": "Themed", "as": "Part" },
      { "is": "VerticalGroup", "padding": [20, 20, 20, 20], "spacing": 12, "controlsWidth": true,
        "controlsHeight": true, "expandsWidth": true }],
      "children": [
        { "name": "Ring", "components": [
          { "is": "Button" }, { "is": "Themed", "text": "Ring the bell", "accent": true }] },
        { "name": "Times", "components": [
          { "is": "HorizontalGroup", "spacing": 12, "controlsWidth": true, "controlsHeight": true,
            "expandsWidth": true },
          { "is": "ToggleGroup" }],
          "children": [
            { "name": "Day", "components": [{ "is": "Toggle", "on": true }, { "is": "Themed", "text": "Day" }] },
            { "name": "Night", "components": [{ "is": "Toggle" }, { "is": "Themed", "text": "Night" }] }] },
        { "name": "Wind", "components": [{ "is": "Slider" }, { "is": "Themed", "text": "Wind" }] },
        { "name": "Owner", "components": [
          { "is": "InputField", "limit": 20 }, { "is": "Themed", "text": "Name of the miller" }] },
        { "name": "Grain", "components": [{ "is": "Dropdown" }, { "is": "Themed", "text": "Grain" }] },
        { "name": "Sacks", "components": [
          { "is": "ScrollView", "horizontal": false }, { "is": "LayoutElement", "preferred": [400, 200] },
          { "is": "Themed" }] }] },
    { "name": "Stage", "components": [
      { "is": "Rect", "anchors": [0.5, 0, 1, 1], "edges": [10, 40, 40, 100] },
      { "is": "Themed", "as": "Part" }],
      "children": [
        { "name": "Model", "components": [
          { "is": "Rect", "anchors": [0, 0, 1, 1], "edges": [12, 12, 12, 12] }, { "is": "RawImage" }] },
        { "name": "Bell", "components": [
          { "is": "Rect", "anchors": [1, 1, 1, 1], "sizeDelta": [60, 60], "anchoredPosition": [-60, -60] },
          { "is": "Image", "color": "#E8B45C", "takesHits": false }] }] }]
})";

// Each field registers itself with the view under a path from the page's root. The fields can be
// used only after bind has been given the built node, which the fixture does before it fills the
// page.
struct MillPage : View {
  Child<Button> ring{this, "Widgets/Ring"};
  Child<ToggleGroup> times{this, "Widgets/Times"};
  Child<Toggle> night{this, "Widgets/Times/Night"};
  Child<Slider> wind{this, "Widgets/Wind"};
  Child<InputField> owner{this, "Widgets/Owner"};
  Child<Dropdown> grain{this, "Widgets/Grain"};
  Child<ScrollView> sacks{this, "Widgets/Sacks"};
  Child<RawImage> model{this, "Stage/Model"};
  Child<Image> bell{this, "Stage/Bell"};
};

/// Writes a model file: a round tower with a roof, and sails that turn.
class Mill {
 public:
  // The order of steps decides the numbers in the file. Rings and blades gather corners until
  // mesh() empties them into the buffer, so the tower must be closed before the first blade is
  // added. The tower is mesh 0 and the sails are mesh 1, as the nodes expect. Each view has to be
  // made before the return statement, which writes out the finished buffer and its lists.
  std::string file() {
    // The wall narrows from 0.62 to 0.44, a flat ledge at height 1.5 widens to 0.56, and the roof
    // closes to a point at 2.1. With an upper radius of 0, one of the two triangles on each side
    // of the roof has no area, which does no harm.
    ring(0.62f, 0, 0.44f, 1.5f), ring(0.44f, 1.5f, 0.56f, 1.5f), ring(0.56f, 1.5f, 0, 2.1f);
    std::string tower = mesh("Tower", 0);
    for (int blade = 0; blade < 4; ++blade) addBlade(float(blade) * 90);
    std::string sails = mesh("Sails", 1);
    // One key a second, a quarter turn apart, so that a full round takes four seconds. There must
    // be as many times as rotations: five here, and five groups of four numbers below.
    int times = view(std::vector<float>{0, 1, 2, 3, 4}, "SCALAR");
    // Sine and cosine of 45 degrees, the half angle that a quaternion holds for a quarter turn.
    const float h = std::sqrt(0.5f);
    int turns =
        view(std::vector<float>{0, 0, 0, 1, 0, 0, h, h, 0, 0, 1, 0, 0, 0, h, -h, 0, 0, 0, -1}, "VEC4");
    // The byte length is that of the raw buffer, not of its longer base64 text.
    return R"({"asset": {"version": "2.0"}, "buffers": [{"byteLength": )" + std::to_string(bytes_.size()) +
           R"(, "uri": "data:application/octet-stream;base64,)" + toBase64(bytes_) +
           R"("}], "bufferViews": [)" + views_ + R"(], "accessors": [)" + accessors_ + R"(], "meshes": [)" +
           tower + "," + sails + R"(],
      "materials": [{"pbrMetallicRoughness": {"baseColorFactor": [0.86, 0.78, 0.66, 1]}},
                    {"pbrMetallicRoughness": {"baseColorFactor": [0.75, 0.3, 0.2, 1]}, "doubleSided": true}],
      "nodes": [{"name": "Tower", "mesh": 0}, {"name": "Sails", "mesh": 1, "translation": [0, 1.45, 0.62]}],
      "animations": [{"name": "Turn", "extras": {"loop": true}, "samplers": [{"input": )" +
           std::to_string(times) + R"(, "output": )" + std::to_string(turns) +
           R"(}], "channels": [{"sampler": 0, "target": {"node": 1, "path": "rotation"}}]}]})";
  }

 private:
  // Adds a band between two circles. It makes 25 pairs of corners for 24 sides, the lower one of
  // each pair first, so one call adds 50 corners and 144 indices.
  void ring(float lowRadius, float low, float highRadius, float high) {
    constexpr int sides = 24;
    // Indices count corners, not floats: after the first ring 150 floats are stored, so the second
    // ring starts at corner 50.
    auto first = uint32_t(positions_.size() / 3);
    for (int i = 0; i <= sides; ++i) {
      float angle = float(i) * 2 * float(M_PI) / sides, x = std::cos(angle), z = std::sin(angle);
      positions_.insert(
          positions_.end(), {x * lowRadius, low, z * lowRadius, x * highRadius, high, z * highRadius});
      // The last pair lies where the first one does and only closes the band. Triangles from it
      // would point past the end of the ring.
      if (i == sides) break;
      uint32_t at = first + uint32_t(i) * 2;
      // Lower corners are even and upper ones odd, counted from the ring's start. Side 1 of the
      // first ring has at = 2 and gives the triangles 2, 3, 5 and 2, 5, 4.
      for (uint32_t corner : {0, 1, 3, 0, 3, 2}) corners_.push_back(at + corner);
    }
  }
  // Adds one flat sail of four corners, turned about the origin. The origin becomes the hub,
  // because the Sails node carries the translation to the front of the tower and the clip rotates
  // that node. A flat sheet has a back, hence the double-sided material.
  void addBlade(float degrees) {
    auto first = uint32_t(positions_.size() / 3);
    Quat turn = angleAxis(degrees, {0, 0, 1});
    for (Vec3 corner :
         {Vec3(-0.03f, 0, 0), Vec3(0.2f, 0.25f, 0), Vec3(0.2f, 1.1f, 0), Vec3(-0.03f, 1.1f, 0)}) {
      corner = turn * corner;
      positions_.insert(positions_.end(), {corner.x, corner.y, corner.z});
    }
    for (uint32_t corner : {0, 1, 2, 0, 2, 3}) corners_.push_back(first + corner);
  }
  // Takes the gathered corners out and leaves both lists empty, so that the indices of the next
  // mesh start at 0 again. Returns the JSON of the mesh, which refers to its data by the numbers
  // view() gave out.
  std::string mesh(const std::string& name, int material) {
    int positions = view(std::exchange(positions_, {}), "VEC3");
    int corners = view(std::exchange(corners_, {}), "SCALAR");
    return R"({"name": ")" + name + R"(", "primitives": [{"attributes": {"POSITION": )" +
           std::to_string(positions) + R"(}, "indices": )" + std::to_string(corners) + R"(, "material": )" +
           std::to_string(material) + "}]}";
  }
  // Appends numbers to the buffer and returns the number of their accessor. Each accessor gets a
  // buffer view of its own with the same number, so one counter serves both lists.
  template <class Number>
  int view(const std::vector<Number>& numbers, const std::string& kind) {
    // The digit in "VEC3" or "VEC4" tells how many numbers make one element. The tower has 150
    // corners, so 450 floats become 1800 bytes and a count of 150.
    size_t size = numbers.size() * sizeof(Number), parts = kind == "SCALAR" ? 1 : size_t(kind[3] - '0');
    std::string comma = count_ ? "," : "";
    // The offset is the buffer's size before this data, so it has to be read before the append
    // below. Both number types in use take four bytes, which keeps every offset a multiple of
    // four.
    views_ += comma + R"({"buffer": 0, "byteOffset": )" + std::to_string(bytes_.size()) +
              R"(, "byteLength": )" + std::to_string(size) + "}";
    // Whatever is not float is declared as the second component type, so uint32_t is the only
    // other type that may be passed.
    accessors_ +=
        comma + R"({"bufferView": )" + std::to_string(count_) + R"(, "componentType": )" +
        (std::is_same_v<Number, float> ? "5126" : "5125") + R"(, "count": )" +
        std::to_string(numbers.size() / parts) + R"(, "type": ")" + kind + R"("})";
    bytes_.append(reinterpret_cast<const char*>(numbers.data()), size);
    return count_++;
  }

  std::vector<float> positions_;
  std::vector<uint32_t> corners_;
  std::string bytes_, views_, accessors_;
  int count_ = 0;
};

/// Turns a model as a finger moves over its picture.
class Turner : public Component, public Handles<Pointer::Drag> {
 public:
  // Must be set before the first drag, since onPointer uses it without asking.
  Ref<Node> model;
  // Three pixels make one degree, so a drag of 120 pixels to the right turns the model by -40
  // degrees about its upright axis.
  void onPointer(const PointerEvent& event) override { model->turn({0, 1, 0}, -event.delta.x / 3); }
};

// The count doubles as the number of the voice, which therefore starts at 1.
struct CountedSounds : SoundOutput {
  int played = 0;
  int play(const Sound&, float, bool, float, float) override { return ++played; }
};

// Builds the page anew for each test. The constructor goes from the settings to the canvas, then
// to the bound page, its contents and the model, and each step uses what the one before has made.
class FirstPicture : public testing::Test {
 protected:
  FirstPicture() {
    setStandardFonts(
        {"/usr/share/fonts/truetype/quicksand/Quicksand-Bold.ttf",
         "/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf"});
    input().reset();
    auto output = std::make_unique<CountedSounds>();
    // The plain pointer is taken before the output is moved away. It can be read until the
    // destructor replaces the output.
    sounds = output.get();
    setSoundOutput(std::move(output));
    // An empty mask lets this camera draw no layer. The model reaches the screen only as the
    // picture in the RawImage.
    Node::create("Screen")->add<Camera>()->cullingMask = 0;
    auto canvas = Node::create("Canvas")->add<Canvas>();
    page->bind(buildNode(readNodePlan(parseJson(layout).value), &canvas->node()));
    fill();
    showModel();
    time.frames(3);
  }
  // Fonts, input, tweens and sound output are shared by the whole program, so they are put back
  // for the tests that follow.
  ~FirstPicture() override {
    clearWorld();
    endTweens();
    input().reset();
    setSoundOutput(nullptr);
    setStandardFonts({"/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf"});
  }

  void fill() {
    // The start value must lie below the 0.6 that the test expects the drag to pass.
    page->wind->setSilent(0.4f);
    page->grain->setOptions({{"Wheat", 1}, {"Rye", 2}, {"Oats", 3}});
    Node& sacks = page->sacks->content->node();
    auto rows = sacks.add<VerticalGroup>();
    rows->controlsWidth = rows->expandsWidth = true;
    rows->spacing = 4;
    // The content grows to the height of its rows: 20 of 40 units and 19 gaps of 4 make 876, far
    // more than the 200 the layout prefers for the view, so there is something to scroll.
    sacks.add<SizeFitter>()->vertical = SizeFitter::Fit::Preferred;
    for (int i = 1; i <= 20; ++i) {
      auto row = Node::create("Sack", &sacks);
      addBox(*row, theme().field).takesHits = false;
      addText(*filling(*row, "Name", {12, 0, 12, 0}), format("Sack {0}, {1:N0} kg", i, 1000 + i * 25));
      Rect::of(*row).setHeight(40);
    }
    auto bell = page->ring->node().add<SoundSource>();
    // Silence is enough, as the test counts how often a sound is played and not what it holds.
    bell->clip = make<SoundClip>(Samples{std::vector<int16_t>(soundRate)});
    // The callback captures a plain pointer, so it does not itself keep the source alive. The
    // source is also named as the listener's owner.
    page->ring->clicked.add({bell, [bell = bell.raw()] { bell->play(); }});
    page->ring->clicked.add(
        {page, [this] {
           rotateTo(&page->bell->node(), {0, 0, 45}, 0.5f).ease(Ease::OutElastic);
         }});
  }

  // Keeps the model on a layer of its own, which its camera alone draws, into a texture that the
  // page shows. The layer can be set only once the model is instantiated, and the Turner gets its
  // model last.
  void showModel() {
    constexpr int layer = 5;
    auto camera = Node::create("Model camera")->add<Camera>();
    camera->target = make<RenderTexture>(600, 600);
    camera->cullingMask = layerMask(layer);
    camera->background = theme().part;
    camera->fieldOfView = 40;
    camera->node().setPosition({0, 1.6f, -4.5f});
    camera->node().lookAt({0, 1.2f, 0});
    auto light = Node::create("Light")->add<Light>();
    light->node().setEuler({40, 30, 0});
    ModelFile file = readModelFile(Mill().file(), {});
    model = Model(file, "Mill").makeTemplate()->instantiate();
    model->setEuler({0, 235, 0});
    model->setLayer(layer);
    page->model->setPicture(camera->target);
    page->model->node().add<Turner>()->model = model;
  }

  // Goes from the rectangle's own space through the world to pixels, the space in which input
  // events are given. The cast is needed because Rect::of takes a node that may change.
  static Vec2 middleOf(const Node& node) {
    const Rect& rect = Rect::of(const_cast<Node&>(node));
    return Canvas::toScreen(node.toWorld(Vec3(rect.center(), 0)), rect);
  }
  // Gives each event a frame of its own, so that its effects are there when the call returns.
  void send(InputEvent::Kind kind, Vec2 at) {
    input().feed({.kind = kind, .position = at});
    time.frame();
  }
  void tap(const Node& node) {
    send(InputEvent::Kind::Down, middleOf(node));
    send(InputEvent::Kind::Up, middleOf(node));
  }
  // Moves in five equal steps from a start that is read once, so the path stays the same even if
  // the press shifts the node. A way of 120 pixels arrives as five moves of 24, and the release
  // adds no further movement.
  void drag(const Node& node, Vec2 way) {
    Vec2 from = middleOf(node);
    send(InputEvent::Kind::Down, from);
    for (int i = 1; i <= 5; ++i) send(InputEvent::Kind::Move, from + way * (float(i) / 5));
    send(InputEvent::Kind::Up, from + way);
  }

  test::Screen screen{1280, 720};
  TestClock time;
  CountedSounds* sounds;
  // Made empty before the constructor's body runs, and bound there.
  Ref<MillPage> page = make<MillPage>();
  Ref<Node> model;
};

// One run through all the widgets, in which later checks lean on earlier steps: the bell's swing
// begins with the first tap and is measured only after many frames.
TEST_F(FirstPicture, EverythingAnswersToTheFinger) {
  tap(page->ring->node());
  EXPECT_EQ(sounds->played, 1);
  tap(page->night->node());
  EXPECT_EQ(page->times->activeIndex(), 1);
  drag(page->wind->node(), {150, 0});
  EXPECT_GT(page->wind->value(), 0.6f);
  tap(page->owner->node());
  // The text goes to the field that the tap before has chosen. Its 15 letters fit the limit of 20,
  // and the umlaut shows that letters of two bytes come through whole.
  input().feed({.kind = InputEvent::Kind::Text, .text = "Marigold Müller"});
  time.frame();
  EXPECT_EQ(page->owner->text(), "Marigold Müller");
  drag(page->sacks->node(), {0, 120});
  EXPECT_LT(page->sacks->position().y, 0.95f);

  // Both rotations are noted before the drag, because the frames that carry the drag also move the
  // sails' clip on.
  Quat before = model->rotation(), sails = model->child("Sails")->localRotation();
  drag(page->model->node(), {120, 0});
  EXPECT_NEAR(angle(before, model->rotation()), 40, 5);
  EXPECT_GT(angle(sails, model->child("Sails")->localRotation()), 1) << "the model's own clip turns them";
  EXPECT_GT(angle(page->bell->node().localRotation(), Quat(1, 0, 0, 0)), 20) << "the bell swings";

  // Comes last so that the opened list is in the picture.
  tap(page->grain->node());
  EXPECT_TRUE(page->grain->isOpen());
  Bitmap seen = screen.picture("first picture");
  // The first point lies in the corner, outside the parts, and the second on the tower within the
  // Stage. Comparing the two makes the check independent of the exact colours of the theme.
  test::Rgb ground = test::colorAt(seen, 5, 5), tower = test::colorAt(seen, 955, 300);
  EXPECT_GT(tower.r, ground.r + 60) << "the tower stands in the light";
}

}  // namespace
}  // namespace engine
