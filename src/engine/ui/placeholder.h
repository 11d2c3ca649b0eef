#pragma once
#include "engine/scene/template.h"
#include "engine/ui/canvas.h"
#include "engine/ui/layout.h"
#include "engine/ui/view.h"

namespace engine {

/// Arranges and frames the widgets of a place that nobody has drawn: titles on top with the way out beside
/// them, then what is shown, buttons at the bottom. Lines break like those of a text.
class Sketch : public Graphic, public LayoutPart {
 public:
  enum class Frame : uint8_t {
    Dialog,   // in the middle, as large as it must be
    Screen,   // fills everything
    Overlay,  // at the lower edge, so that what lies behind stays in view and in reach
    Part,     // of another sketch
    Bare,     // the same without a ground of its own
  };
  Frame frame = Frame::Part;

  Component& part() override { return *this; }
  Opt<Extent> extent(int axis) override;
  bool arranges() const override { return true; }
  void arrange(int axis) override;
  bool hits(Vec2 local) const override;

 protected:
  void onCreate() override;
  void onEnable() override;
  void onDestroy() override;
  void fill(FlatMesh& mesh, Color color) override;
  Ref<Texture> texture() const override;

 private:
  struct Item;
  struct Line;

  bool isWhole() const { return frame <= Frame::Overlay; }
  float margin() const;
  float zoom() const;
  std::vector<Line> lines(float width) const;
  float widthFor(float room) const;
  float height(const std::vector<Line>& lines) const;
  void placeAcross(float width);
  void placeDown();
  void placeGround(float height);
  void placeLine(const Line& line, float middle, float height);

  Ref<Sprite> box() const;

  float scale_ = 1;
  Vec2 low_{0}, high_{0};  // of the ground, in the rectangle's own space
};

/// Builds a tree that has everything a view declares, each widget at work and showing its name, so that a
/// view opens before anyone has drawn it. `name` is the root's.
Ref<Node> placeholder(const List<Binding>& bindings, const std::string& name, Node* parent = nullptr,
                      Sketch::Frame frame = Sketch::Frame::Dialog);

/// The places that a layout lacks, or where it has another kind of widget: "Box/Close (Button)".
List<std::string> missing(const Template& layout, const List<Binding>& bindings);

/// "BtnBuyAll" as a player would read it: "Buy all".
std::string readableName(std::string_view name);

}  // namespace engine
