/*
 * Shows the chosen option in a label and opens a list of the others at a click. The list is built
 * anew by each `open` and destroyed by `close`; it hangs below the root canvas, where `Beside`
 * moves it along with the dropdown in every late frame. A tapped row goes through `choose`, which
 * closes the list, sets the index and then tells `chosen`.
 */
#include "engine/ui/dropdown.h"
#include "engine/core/class_tables.h"
#include "engine/ui/image.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text.h"

ENGINE_CLASS(engine::Dropdown::Option, (), (label, value))
ENGINE_CLASS(engine::Dropdown, (engine::Clicks), ())
ENGINE_PROPERTIES(engine::Dropdown, ((label, setLabel), (index, setIndex)))

namespace engine {
namespace {

/// Keeps an open list below its dropdown where there is room, else above: the screen may be turned.
class Beside : public Component {
 public:
  void place(const Rect& dropdown) {
    dropdown_ = &dropdown.node();
    onLateFrame();
  }

 protected:
  void onLateFrame() override {
    if (!dropdown_) return;
    const Rect &rect = Rect::of(*dropdown_.lock()), &screen = Rect::of(*node().parent());
    Vec2 low(screen.node().toLocal(dropdown_->toWorld(Vec3(rect.min(), 0))));
    Vec2 high(screen.node().toLocal(dropdown_->toWorld(Vec3(rect.max(), 0))));
    // The list takes on the size at which the dropdown is shown: 200 units wide but covering 100
    // on the screen gives 0.5.
    float scale = std::max(ratio(high.x - low.x, rect.width()), 0.01f);
    Rect& list = Rect::of(node());
    float height = list.height() * scale;
    bool fitsBelow = low.y - height - 4 >= screen.min().y;
    // This is the upper left corner. With the dropdown from -300 to -250, a height of 300 and the
    // screen's lower edge at -375, the list would end at -604, so its top goes to -250 + 4 + 300 =
    // 54.
    Vec2 place(low.x, fitsBelow ? low.y - 4 : std::min(high.y + 4 + height, screen.max().y));
    if (list.anchoredPosition() != place) list.setAnchoredPosition(place);
    if (node().localScale().x != scale) node().setLocalScale(Vec3(scale));
  }

 private:
  Weak<Node> dropdown_;
};

}  // namespace

void Dropdown::setOptions(List<Option> options) {
  close();
  options_ = std::move(options);
  // With new options an index of -1 becomes 0, and 5 among three options becomes 2. `chosen` is
  // not told.
  index_ = options_.empty() ? -1 : std::clamp(index_, 0, options_.size() - 1);
  showLabel();
}

void Dropdown::setIndex(int index) {
  // Without options the index stays as given, so 2 set early is still 2 when `setOptions` brings
  // five.
  index_ = options_.empty() ? index : std::clamp(index, 0, options_.size() - 1);
  showLabel();
}

void Dropdown::setLabel(Ref<Text> label) {
  label_ = std::move(label);
  showLabel();
}

void Dropdown::showLabel() {
  if (label_ && options_.hasIndex(index_)) label_->setText(options_[index_].label);
}

void Dropdown::onPointer(const PointerEvent& event) {
  // Keeps the dropdown alive while handlers run; they may also close or stop it, hence the checks
  // after the call.
  Ref<Dropdown> self = this;
  Clicks::onPointer(event);
  if (event.kind != Pointer::Click || !interactable() || !running()) return;
  if (isOpen())
    close();
  else
    open();
}

void Dropdown::onDisable() {
  Clicks::onDisable();
  // The list is not below this node, so it has to be closed by hand.
  close();
}

/// A screen-wide shield that closes the list at a tap beside it, and on it the list.
void Dropdown::open() {
  const Rect& rect = Rect::of(node());
  if (isOpen() || options_.empty() || !rect.canvas()) return;
  const Theme& theme = engine::theme();
  constexpr float row = 50, mostRows = 6.5f;  // half a row more shows that the list goes on
  list_ = filling(rect.canvas()->root().node(), node().name + " list");
  list_->layer = node().layer;
  list_->add<Canvas>()->sortingOrder = rect.canvas()->sortingOrder + 1;
  addBox(*list_, Color(0));
  clicks(list_).clicked.set({this, &Dropdown::close});

  Ref<Node> panel = Node::create("Panel", list_.get());
  auto scroll = panel->add<ScrollView>();
  scroll->horizontal = false;
  scroll->furnish("");
  panel->component<Image>()->setColor(theme.button);

  Rect& frame = Rect::of(*panel);
  frame.setPivot({0, 1});
  // Three options take 150 units and twenty take 325, each plus the spacing. The size must be set
  // before `place`, which reads the height.
  frame.setSize({rect.width(), std::min(float(options_.size()), mostRows) * row + theme.spacing});
  panel->add<Beside>()->place(rect);

  scroll->content->setHeight(float(options_.size()) * row);
  for (int i = 0; i < options_.size(); ++i) {
    Ref<Node> line = Node::create(options_[i].label, &scroll->content->node());
    Rect& place = Rect::of(*line);
    place.stretch();
    place.inset(Edge::Top, float(i) * row, row);
    addBox(*line, i == index_ ? theme.accent : Color(0), theme.radius - 4);
    Text& text = addText(*filling(*line, "Label", {theme.spacing, 2, theme.spacing, 2}), options_[i].label);
    text.setShrinks(true);
    if (i == index_) text.setColor(theme.onAccent);
    line->add<Button>()->clicked.set({this, [this, i] { choose(i); }});
    if (i == index_) scroll->show(place);
  }
}

// Empties `list_` before the node is destroyed, so `isOpen` is already false by then.
void Dropdown::close() { destroy(std::exchange(list_, nullptr)); }

void Dropdown::choose(int index) {
  close();
  if (index == index_) return;
  setIndex(index);
  chosen(index);
}

}  // namespace engine
