#include "engine/ui/placeholder.h"
#include "engine/core/class_tables.h"
#include "engine/core/utf8.h"
#include "engine/ui/clicks.h"
#include "engine/ui/image.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text.h"

ENGINE_ENUM(engine::Sketch::Frame, (Dialog, Screen, Overlay, Part, Bare))
ENGINE_CLASS(engine::Sketch, (engine::Graphic), (frame))

namespace engine {
namespace {

bool contains(std::string_view name, std::initializer_list<std::string_view> words) {
  std::string lower = lowerCase(name);
  return std::ranges::any_of(words, [&](std::string_view word) { return lower.find(word) != lower.npos; });
}

bool isBackground(std::string_view name) { return contains(name, {"bg", "background", "mask"}); }
bool isRedDot(std::string_view name) { return lowerCase(name).starts_with("red"); }
bool isTitle(std::string_view name) { return contains(name, {"title", "tittle"}); }
bool isWayOut(std::string_view name) { return contains(name, {"close", "back", "return", "exit"}); }
bool isWayOn(std::string_view name) {
  std::string readable = lowerCase(readableName(name));
  for (std::string_view word : {"ok", "yes", "confirm", "sure", "start", "enter", "login", "go"})
    if (readable == word) return true;
  return false;
}

/// Where things stand in a sketch, from top to bottom.
enum class Role : uint8_t { Title, WayOut, Shown, Part, Button };

/// A title or a way out, perhaps with others in a row of their own.
bool isHeader(const Node& node) {
  if (node.component<Text>()) return isTitle(node.name);
  if (node.component<Button>()) return isWayOut(node.name);
  for (const Ref<Component>& component : node.components())
    if (!component.is<Rect>() && !component.is<Sketch>()) return false;
  return node.children().any([](const Ref<Node>& child) {
    return child->component<Text>()
               ? isTitle(child->name)
               : child->component<Button>() && isWayOut(child->name);
  });
}

Role roleOf(const Node& node) {
  if (node.component<Button>()) return isWayOut(node.name) ? Role::WayOut : Role::Button;
  if (isHeader(node)) return Role::Title;
  auto sketch = node.component<Sketch>();
  bool isPart = node.component<ScrollView>() || (sketch && sketch->frame == Sketch::Frame::Part);
  return isPart ? Role::Part : Role::Shown;
}

}  // namespace

std::string readableName(std::string_view name) {
  static constexpr std::string_view kinds[] = {
      "button", "btn", "image", "img", "txt", "text", "lbl", "label", "toggle", "tog", "ui"};
  auto isUpper = [](char c) { return c >= 'A' && c <= 'Z'; };
  auto isLower = [](char c) { return c >= 'a' && c <= 'z'; };
  for (std::string_view kind : kinds) {
    bool begins = name.size() > kind.size() && lowerCase(name.substr(0, kind.size())) == kind;
    if (!begins || isLower(name[kind.size()])) continue;
    name.remove_prefix(kind.size());
    break;
  }
  std::string words;
  for (size_t i = 0; i < name.size(); ++i) {
    char c = name[i];
    if (c == '_' || c == ' ') {
      if (!words.empty() && words.back() != ' ') words += ' ';
      continue;
    }
    bool begins = i > 0 && isUpper(c) && isLower(name[i - 1]);
    bool acronym = isUpper(c) && (i + 1 == name.size() || !isLower(name[i + 1])) && i > 0;
    if (begins && words.back() != ' ') words += ' ';
    words += isUpper(c) && !acronym && !words.empty() ? char(c | 32) : c;
  }
  if (!words.empty() && isLower(words[0])) words[0] = char(words[0] & ~32);
  return words.empty() ? std::string(name) : words;
}

// ---- arranging

struct Sketch::Item {
  Rect* rect;
  Role role;
  float width;
  bool grows;  // shares what is left of its line
};
struct Sketch::Line {
  std::vector<Item> items;
  float width = 0;

  float height() const {
    float highest = 0;
    for (const Item& item : items) highest = std::max(highest, extentOf(*item.rect, 1).preferred);
    return highest;
  }
  bool hasList() const {
    return std::ranges::any_of(items, [](const Item& item) {
      return bool(item.rect->node().component<ScrollView>());
    });
  }
};

void Sketch::onCreate() {
  Graphic::onCreate();
  rect().layouts.push_back(this);
}
void Sketch::onEnable() {
  Graphic::onEnable();
  markLayout(rect());
}
void Sketch::onDestroy() {
  if (auto* rect = static_cast<Rect*>(node().rect)) std::erase(rect->layouts, static_cast<LayoutPart*>(this));
  Graphic::onDestroy();
}

float Sketch::margin() const {
  float spacing = theme().spacing;
  return isWhole() ? spacing * 2 : frame == Frame::Part ? spacing : 0;
}

std::vector<Sketch::Line> Sketch::lines(float width) const {
  std::vector<Item> items;
  for (const Ref<Node>& child : node().children().items()) {
    auto* rect = static_cast<Rect*>(child.raw()->rect);
    if (!rect || !child.raw()->active() || child.raw()->doomed()) continue;
    if (std::ranges::any_of(rect->layouts, [](LayoutPart* part) { return part->ignoresLayout(); })) continue;
    Extent wish = extentOf(*rect, 0);
    Role role = roleOf(*child.raw());
    items.push_back({rect, role, std::min(wish.preferred, width), role == Role::Part || role == Role::Title});
  }
  std::ranges::stable_sort(items, {}, &Item::role);
  std::vector<Line> lines;
  for (const Item& item : items) {
    bool joins = !lines.empty() && lines.back().width + theme().spacing + item.width <= width;
    Role before = lines.empty() ? item.role : lines.back().items.back().role;
    bool newPart = before != item.role && !(before == Role::Title && item.role == Role::WayOut);
    if (!joins || newPart) lines.emplace_back().width = -theme().spacing;
    lines.back().items.push_back(item);
    lines.back().width += theme().spacing + item.width;
  }
  return lines;
}

/// About twice as wide as high, so that few things make a small box and many a large one.
float Sketch::widthFor(float room) const {
  if (frame == Frame::Screen) return std::min(room, 1240.0f);
  float area = 0, widest = 0, sum = 0, header = 0;
  for (const Line& line : lines(room))
    for (const Item& item : line.items) {
      widest = std::max(widest, item.width);
      sum += item.width + theme().spacing;
      if (item.role <= Role::WayOut) header += item.width + theme().spacing;
      area += (item.width + theme().spacing) * (extentOf(*item.rect, 1).preferred + theme().spacing);
    }
  float wanted = frame == Frame::Overlay ? sum : std::sqrt(area * 2.2f);
  return std::min(room, std::max({wanted, widest, header, frame == Frame::Dialog ? 420.0f : 0.0f}));
}

/// On an upright phone everything would be tiny: there a sketch grows and its lines get shorter.
float Sketch::zoom() const {
  Vec2 size = rect().size();
  return isWhole() && size.y > size.x ? std::min(size.y / size.x, 1.8f) : 1;
}

float Sketch::height(const std::vector<Line>& lines) const {
  float height = -theme().spacing;
  for (const Line& line : lines) height += line.height() + theme().spacing;
  return std::max(height, 0.0f);
}

Opt<Extent> Sketch::extent(int axis) {
  if (isWhole()) return {};
  float around = 2 * margin();
  float size = axis == 0 ? widthFor(1100) : height(lines(rect().width() - around));
  return Extent{0, size + around, 0};
}

void Sketch::arrange(int axis) { axis == 0 ? placeAcross(rect().width()) : placeDown(); }

void Sketch::placeAcross(float width) {
  float room = width - 2 * margin();
  float inner = isWhole() ? widthFor(width / zoom() - 2 * margin() - 2 * theme().spacing) : room;
  low_.x = rect().center().x - inner / 2 - margin();
  high_.x = low_.x + inner + 2 * margin();
  for (Line& line : lines(inner)) {
    float spare = inner - line.width;
    auto growing = std::ranges::count_if(line.items, &Item::grows);
    float x = low_.x + margin() + (growing ? 0 : spare / 2);
    for (const Item& item : line.items) {
      float size = item.width + (item.grows ? spare / float(growing) : 0);
      item.rect->setAnchors({0, 0, 0, 0});
      item.rect->setWidth(size);
      float left = x - rect().min().x;
      item.rect->setAnchoredPosition({left + size * item.rect->pivot().x, item.rect->anchoredPosition().y});
      x += size + theme().spacing;
    }
  }
}

void Sketch::placeDown() {
  auto lines = this->lines(high_.x - low_.x - 2 * margin());
  float needed = height(lines) + 2 * margin(), full = rect().height();
  scale_ = isWhole() ? std::min(zoom(), (full - 2 * theme().spacing) / needed) : 1;  // all of it must fit
  auto lists = std::ranges::count_if(lines, &Line::hasList);
  float spare = frame == Frame::Screen && lists ? std::max(full / scale_ - needed, 0.0f) / float(lists) : 0;
  placeGround(needed * scale_);
  float y = high_.y - margin() * scale_;
  for (const Line& line : lines) {
    float height = line.height() + (line.hasList() ? spare : 0);  // lists take what is left of a screen
    placeLine(line, y - height * scale_ / 2, height);
    y -= (height + theme().spacing) * scale_;
  }
  markShape();
}

void Sketch::placeGround(float height) {
  Vec2 middle = rect().center(), min = rect().min(), max = rect().max();
  low_.x = middle.x + (low_.x - middle.x) * scale_;
  high_.x = middle.x + (high_.x - middle.x) * scale_;
  if (frame == Frame::Overlay) {
    low_.y = min.y + theme().spacing;
    high_.y = low_.y + height;
  } else {
    bool centered = frame == Frame::Dialog;
    low_.y = centered ? middle.y - height / 2 : min.y;
    high_.y = centered ? middle.y + height / 2 : max.y;
  }
}

void Sketch::placeLine(const Line& line, float middle, float height) {
  Vec2 center = rect().center(), corner = rect().min();
  for (const Item& item : line.items) {
    Rect& rect = *item.rect;
    float size = item.role == Role::Part ? height : extentOf(rect, 1).preferred;
    rect.setHeight(size);
    float x = rect.anchoredPosition().x + corner.x;
    x = center.x + (x - center.x) * scale_;
    rect.setAnchoredPosition(Vec2(x, middle + size * scale_ * (rect.pivot().y - 0.5f)) - corner);
    if (isWhole()) rect.node().setLocalScale(Vec3(scale_));
  }
}

// ---- the ground

bool Sketch::hits(Vec2 at) const {
  if (frame == Frame::Screen || frame == Frame::Part) return true;
  return frame != Frame::Bare && at.x >= low_.x && at.y >= low_.y && at.x <= high_.x && at.y <= high_.y;
}

Ref<Sprite> Sketch::box() const { return roundedBox(theme().radius * scale_); }

Ref<Texture> Sketch::texture() const { return frame == Frame::Screen ? nullptr : box()->texture; }

void Sketch::fill(FlatMesh& mesh, Color) {
  const Theme& theme = engine::theme();
  if (frame == Frame::Bare) return;
  if (frame == Frame::Screen)
    return mesh.quad(rect().min(), rect().max(), {0, 0, 1, 1}, packColor(theme.screen * tint()));
  Color color = frame == Frame::Part ? theme.part : theme.panel;
  if (frame == Frame::Overlay) color.a = 0.85f;
  Vec2 low = frame == Frame::Part ? rect().min() : low_, high = frame == Frame::Part ? rect().max() : high_;
  fillSliced(mesh, *box(), low, high, packColor(color * tint()));
}

// ---- building

namespace {

void prefer(Node& node, Vec2 size) {
  auto element = node.componentOrAdd<LayoutElement>();
  element->preferred = size;
  Rect::of(node).setSize(size);
}

/// Tells what an image or a list will show until it shows something.
class NameTag : public Text {
 protected:
  void onLateFrame() override {
    const Node& parent = *node().parent();
    auto image = parent.component<Image>();
    if (parent.childCount() > 1 || (image && image->sprite() != roundedBox(theme().radius))) destroy(&node());
  }
};

Text& addNameTag(Node& parent, const std::string& label) {
  Ref<Node> tag = filling(parent, "Placeholder name", Vec4(6));
  tag->add<NameTag>();
  Text& text = addText(*tag, label);
  text.setFontSize(theme().textSize * 0.7f);
  text.setColor(theme().softText);
  text.setAlign(Align::Center);
  text.setShrinks(true);
  return text;
}

class Builder {
 public:
  Ref<Node> build(const List<Binding>& bindings, const std::string& name, Node* parent, Sketch::Frame frame) {
    root_ = Node::create(name, parent);
    Rect::of(*root_).stretch();
    for (const Binding& binding : bindings) {
      Ref<Node> node = place(binding.path);
      if (binding.count != Binding::Count::One) node = several(*node, binding);
      if (!binding.cls().is(classOf<Component>())) continue;
      if (!has(*node, binding.cls())) node->add(binding.cls().name);
    }
    finish(*root_, frame);
    return root_;
  }

 private:
  Ref<Node> place(std::string_view path) {
    if (path.starts_with("*/")) path.remove_prefix(2);
    Ref<Node> node = root_;
    while (!path.empty()) {
      size_t slash = std::min(path.find('/'), path.size());
      std::string name(path.substr(0, slash));
      path.remove_prefix(std::min(slash + 1, path.size()));
      Ref<Node> next = node->child(name);
      if (!next) next = Node::create(name, node.get());
      Rect::of(*next);
      node = next;
    }
    return node;
  }

  /// A list that is found below a place has one member there until the view adds more.
  Ref<Node> several(Node& node, const Binding& binding) {
    for (const Ref<Node>& child : node.children())
      if (has(*child, binding.cls())) return child;
    return Node::create(binding.cls().shortName, &node);
  }

  static bool has(const Node& node, const ClassInfo& cls) {
    return std::ranges::any_of(node.components(), [&](const Ref<Component>& component) {
      return cls.fromObject(component.raw()) != nullptr;
    });
  }

  void finish(Node& node, Sketch::Frame frame) {
    auto own = node.children();  // furnishing adds others
    auto components = node.components();
    std::string label = readableName(node.name);
    for (const Ref<Component>& component : components)
      if (auto* widget = dynamic_cast<Furnished*>(component.raw())) widget->furnish(label);
    if (&node == root_.get()) return finishRoot(own, frame);

    if (node.component<Button>() && isWayOn(node.name)) accentuate(node);
    bool isImage = bool(node.component<Image>()), isText = bool(node.component<Text>());
    bool isWidget = std::ranges::any_of(components, [](const Ref<Component>& c) {
      return dynamic_cast<Furnished*>(c.raw()) != nullptr;
    });
    if (isRedDot(node.name) && !isWidget) return makeRedDot(node);
    if (isText) finishText(node, label);
    if (isImage && !isWidget) finishImage(node, label, own.empty());
    if (!isImage && !isText && !isWidget && own.empty()) nameOnly(node, label);
    finishChildren(own);
    bool groups = !own.empty() && !isWidget, bare = isImage || isText || isHeader(node);
    if (groups) node.add<Sketch>()->frame = bare ? Sketch::Frame::Bare : Sketch::Frame::Part;
    if (isWidget) arrangeInside(own);
    if (auto list = node.component<ScrollView>(); list && list->content->node().childCount() == 0) {
      Text& text = addNameTag(list->content->node(), label);
      text.rect().inset(Edge::Top, 0, 40);
    }
  }

  void finishChildren(const List<Ref<Node>>& own) {
    for (const Ref<Node>& child : own) finish(*child, Sketch::Frame::Part);
  }

  void finishRoot(const List<Ref<Node>>& own, Sketch::Frame frame) {
    auto texts = root_->componentsBelow<Text>();
    bool titled = texts.any([](const Ref<Text>& text) { return isTitle(text->node().name); });
    finishChildren(own);
    root_->add<Sketch>()->frame = frame;
    if (titled || frame == Sketch::Frame::Overlay) return;
    Ref<Node> title = Node::create("Placeholder title", root_.get());
    Text& text = addText(*title, readableName(root_->name));
    text.setFontSize(theme().titleSize);
  }

  static void finishText(Node& node, const std::string& label) {
    auto text = node.component<Text>();
    if (text->text().empty()) addText(node, label);
    if (isTitle(node.name)) text->setFontSize(theme().titleSize);
    Rect::of(node).setSize({180, 34});
  }

  static void finishImage(Node& node, const std::string& label, bool alone) {
    auto image = node.component<Image>();
    if (isBackground(node.name) && alone) {
      Rect::of(node).stretch();
      node.componentOrAdd<LayoutElement>()->ignore = true;
      image->setColor(Color(0));
      return node.moveToBack();
    }
    addBox(node, theme().part);
    if (!alone) return;
    prefer(node, {84, 84});
    addNameTag(node, label);
  }

  static void makeRedDot(Node& node) {
    Rect& rect = Rect::of(node);
    rect.setAnchors({1, 1, 1, 1});
    rect.setSize({18, 18});
    rect.setAnchoredPosition({-4, -4});
    addBox(node, theme().alert, 9).takesHits = false;
    node.componentOrAdd<LayoutElement>()->ignore = true;
    node.setActive(false);
  }

  static void nameOnly(Node& node, const std::string& label) {
    addBox(node, theme().part).takesHits = false;
    Text& text = addText(*filling(node, "Placeholder name", Vec4(8, 4, 8, 4)), label);
    text.setFontSize(theme().textSize * 0.7f);
    text.setColor(theme().softText);
    text.setAlign(Align::Center);
    text.setShrinks(true);
    prefer(node, {std::max(text.preferredWidth() + 24, 84.0f), 44});
  }

  /// Declared children of a button or another widget lie over it; their own sketch would fight with it.
  static void arrangeInside(const List<Ref<Node>>& own) {
    for (const Ref<Node>& child : own)
      if (!isRedDot(child->name)) Rect::of(*child).stretch();
  }

  Ref<Node> root_;
};

const NodePlan* findBelow(const NodePlan& plan, std::string_view path);

const NodePlan* find(const NodePlan& plan, std::string_view path) {
  if (path.empty()) return &plan;
  if (path.starts_with("*/")) return findBelow(plan, path.substr(2));
  size_t slash = std::min(path.find('/'), path.size());
  for (const NodePlan& child : plan.children)
    if (child.name == path.substr(0, slash))
      return find(child, path.substr(std::min(slash + 1, path.size())));
  return nullptr;
}

const NodePlan* findBelow(const NodePlan& plan, std::string_view path) {
  if (auto found = find(plan, path)) return found;
  for (const NodePlan& child : plan.children)
    if (auto found = findBelow(child, path)) return found;
  return nullptr;
}

bool has(const NodePlan& plan, const ClassInfo& cls, bool below) {
  if (!cls.is(classOf<Component>())) return true;
  bool here = std::ranges::any_of(plan.components, [&](const NodePlan::ComponentPlan& component) {
    const ClassInfo* known = findClass(component.cls);
    return known && known->is(cls);
  });
  return here ||
         (below && std::ranges::any_of(plan.children, [&](const NodePlan& p) { return has(p, cls, true); }));
}

}  // namespace

Ref<Node> placeholder(
    const List<Binding>& bindings, const std::string& name, Node* parent, Sketch::Frame frame) {
  return Builder().build(bindings, name, parent, frame);
}

List<std::string> missing(const Template& layout, const List<Binding>& bindings) {
  List<std::string> lacking;
  for (const Binding& binding : bindings) {
    const NodePlan* plan = find(layout.plan, binding.path);
    if (!plan || !has(*plan, binding.cls(), binding.count != Binding::Count::One))
      lacking.add(std::string(binding.path) + " (" + binding.cls().shortName + ")");
  }
  return lacking;
}

}  // namespace engine
