// Layout and drawing lists of a full screen: 2,000 widgets, of which 20 change a frame.
#include <benchmark/benchmark.h>

#include "engine/loop/frame.h"
#include "engine/scene/world.h"
#include "engine/ui.h"

namespace engine {
namespace {

/// Takes everything and draws nothing, but lets texts be shaped as on a screen.
class Sink : public gpu::Backend {
 public:
  std::string name() const override { return "sink"; }
  glm::ivec2 screenSize() const override { return {1280, 720}; }
  int maxTextureSize() const override { return 4096; }
  // Textures and geometries draw from one counter that is raised before use, so no id is 0 and
  // none is given twice.
  gpu::TextureId createTexture(const gpu::TextureSpec&, const uint8_t*) override { return ++last_; }
  void writeTexture(gpu::TextureId, gpu::Area, const uint8_t*) override {}
  void readTexture(gpu::TextureId, gpu::Area, uint8_t*) override {}
  void destroyTexture(gpu::TextureId) override {}
  gpu::GeometryId createGeometry(gpu::Layout) override { return ++last_; }
  void fillGeometry(gpu::GeometryId, std::span<const std::byte>, std::span<const uint32_t>, bool) override {}
  void destroyGeometry(gpu::GeometryId) override {}
  void begin(const gpu::Pass&) override {}
  void draw(const gpu::Draw& draw) override { count(draw); }
  void present() override { nextFrame(); }

 private:
  uint32_t last_ = 0;
};

/// 400 cells, each a ground with an icon, a name, a number and a bar, in columns that arrange themselves.
class Screen {
 public:
  Screen() {
    // Stands first, so that fonts and widgets already meet this backend.
    gpu::use(std::make_unique<Sink>());
    setStandardFonts(
        {"/usr/share/fonts/truetype/quicksand/Quicksand-Bold.ttf",
         "/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf"});
    canvas = Node::create("Canvas")->add<Canvas>();
    auto columns = filling(canvas->node(), "Columns")->add<HorizontalGroup>();
    columns->controlsWidth = columns->controlsHeight = columns->expandsWidth = columns->expandsHeight = true;
    // 20 columns of 20 rows with five widgets in each cell make the 2,000.
    for (int column = 0; column < 20; ++column) {
      Ref<Node> node = Node::create("Column", &columns->node());
      auto rows = node->add<VerticalGroup>();
      rows->controlsWidth = rows->controlsHeight = rows->expandsWidth = rows->expandsHeight = true;
      for (int row = 0; row < 20; ++row) addCell(*node);
    }
    // Lets the first layout and the first shaping of the texts happen before anything is timed.
    for (int i = 0; i < 3; ++i) runFrame(1.0 / 30);
  }
  // The nodes go first, while the Sink is still there to take back what they release; only then is
  // it replaced.
  ~Screen() {
    clearWorld();
    gpu::use(gpu::nullBackend());
  }

  Ref<Canvas> canvas;
  // Plain pointers to components that the nodes own, good until clearWorld(). `numbers` and `bars`
  // are filled together, so one index means the same cell in both.
  std::vector<Text*> numbers;
  std::vector<Image*> bars;

 private:
  void addCell(Node& column) {
    Ref<Node> cell = Node::create("Cell", &column);
    addBox(*cell, theme().part);
    addBox(*filling(*cell, "Icon", {2, 2, 40, 2}), theme().accent, 4);
    addText(*filling(*cell, "Name", {24, 12, 2, 2}), "Iron sword").setFontSize(10);
    Text& number = addText(*filling(*cell, "Number", {24, 2, 2, 12}), "100");
    number.setFontSize(10);
    numbers.push_back(&number);
    bars.push_back(&addBox(*filling(*cell, "Bar", {24, 2, 2, 30}), theme().accent, 1));
  }
};

void twentyOfTwoThousandWidgetsChange(benchmark::State& state) {
  Screen screen;
  size_t at = 0;
  int frame = 0;
  for (auto _ : state) {
    ++frame;
    for (int i = 0; i < 10; ++i) {
      // 37 and 400 have no common divisor, so all 400 cells get their turn before one comes again:
      // 37, 74 and so on to 370, then 407 becomes 7. The ten of a frame are thus always different
      // cells.
      at = (at + 37) % screen.numbers.size();
      // Stays between 100 and 999, always three digits. A cell comes back after 40 frames with the
      // same i, when its number has moved by 280, so the text is really a new one each time.
      screen.numbers[at]->setText(std::to_string(100 + (frame * 7 + i) % 900));
      screen.bars[at]->setColor({1, float(frame % 100) / 100, 0, 1});
    }
    // Only layout and drawing are run, in this order, as drawing needs the places that layout has
    // found. The other stages of a frame are left out.
    stage(Stage::Layout)();
    drawFrame();
  }
}
BENCHMARK(twentyOfTwoThousandWidgetsChange)->Unit(benchmark::kMicrosecond);

/// What stands against it: nothing but the corners of as many rectangles, all written anew.
void cornersOfTwoThousandRectangles(benchmark::State& state) {
  FlatMesh mesh;
  float at = 0;
  for (auto _ : state) {
    mesh.clear();
    // Moves every corner along, so no round writes the same values as the one before.
    ++at;
    for (int i = 0; i < 2000; ++i) mesh.quad({at, float(i)}, {at + 10, float(i + 10)});
    benchmark::DoNotOptimize(mesh.vertices.data());
  }
}
BENCHMARK(cornersOfTwoThousandRectangles)->Unit(benchmark::kMicrosecond);

void aRowOfTwoThousandWidgetsScrolls(benchmark::State& state) {
  Screen screen;
  // All 400 cells hang below this one node, so a single change moves the whole screen.
  Rect& moved = Rect::of(*screen.canvas->node().child("Columns"));
  float x = 0;
  for (auto _ : state) {
    // Goes 1, 0, 1, 0: each frame brings a real change, yet the content never drifts away.
    moved.setAnchoredPosition({x = -x + 1, 0});
    stage(Stage::Layout)();
    drawFrame();
  }
}
BENCHMARK(aRowOfTwoThousandWidgetsScrolls)->Unit(benchmark::kMicrosecond);

void nothingChanges(benchmark::State& state) {
  Screen screen;
  // The whole frame is run here, not just layout and drawing, so its figure also holds the other
  // stages.
  for (auto _ : state) runFrame(1.0 / 30);
}
BENCHMARK(nothingChanges)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace engine
