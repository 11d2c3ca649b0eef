#include "engine/ui/canvas.h"
#include "engine/core/class_tables.h"
#include "engine/core/log.h"
#include "engine/loop/frame.h"

ENGINE_CLASS(engine::Canvas, (engine::Drawn), (sortingOrder, camera, planeDistance, takesInput))
ENGINE_CLASS(engine::Group, (engine::Component), (takesInput, ignoresParents))
ENGINE_PROPERTIES(engine::Group, ((alpha, setAlpha)))
ENGINE_CLASS(engine::Clip, (engine::Component), ())
ENGINE_CLASS(engine::Graphic, (engine::Component), (takesHits))
ENGINE_PROPERTIES(engine::Graphic, ((color, setColor), (material, setMaterial)))

namespace engine {

// ---- size and place

const Canvas& Canvas::rootConst() const {
  const Canvas* root = this;
  for (const Rect* rect = static_cast<Rect*>(node().rect); rect; rect = rect->parentRect())
    if (rect->ownCanvas) root = rect->ownCanvas;
  return *root;
}
Canvas& Canvas::root() { return const_cast<Canvas&>(rootConst()); }

float Canvas::scale() const {
  const Canvas& root = rootConst();
  Vec2 pixels = root.camera ? root.camera->pixelSize() : Vec2(gpu::backend().screenSize());
  return std::max(std::min(pixels.x / designSize.x, pixels.y / designSize.y), 0.001f);
}

Vec2 Canvas::size() const { return Rect::of(node()).size(); }

/// Follows the window; with a camera, also the plane in front of it.
void Canvas::fit() {
  if (&root() != this) return;
  float perUnit = scale();
  Vec2 pixels = camera ? camera->pixelSize() : Vec2(gpu::backend().screenSize());
  Rect& rect = Rect::of(node());
  if (rect.size() != pixels / perUnit) rect.setSize(pixels / perUnit);
  Placement place{{}, Quat(1, 0, 0, 0), Vec3(0.01f)};
  if (camera) {
    const Node& eye = camera->node();
    place.rotation = eye.rotation();
    place.position = eye.position() + eye.forward() * planeDistance;
    float height = camera->orthographic ? camera->orthographicSize * 2
                                        : 2 * planeDistance * std::tan(glm::radians(camera->fieldOfView) / 2);
    place.scale = Vec3(height / rect.height());
  }
  bool same = place.position == node().localPosition() && place.rotation == node().localRotation() &&
              place.scale == node().localScale();
  if (!same) node().setLocal(place);
  if (shownScale_ != perUnit) {
    shownScale_ = perUnit;
    for (const auto& graphic : node().componentsBelow<Graphic>()) graphic->markShape();
  }
}

void Canvas::onCreate() {
  Rect& rect = Rect::of(node());
  rect.ownCanvas = this;
  if (&root() == this) rect.setPivot({0.5f, 0.5f});
  fit();
}

void Canvas::onDestroy() {
  if (auto* rect = static_cast<Rect*>(node().rect)) rect->ownCanvas = nullptr;
}

/// From the canvas's own space to pixels from the lower left corner.
Mat4 Canvas::toPixels() const {
  Vec2 half = Vec2(gpu::backend().screenSize()) / 2.0f;
  float perUnit = scale();
  Mat4 matrix(1);
  matrix[0][0] = matrix[1][1] = matrix[2][2] = perUnit;
  matrix[3] = Vec4(half, 0, 1);
  return matrix * glm::inverse(rootConst().node().matrix());
}

// ---- from the screen and back

Opt<Vec3> Canvas::toWorld(Vec2 screen, const Rect& rect) {
  const Canvas* canvas = rect.canvas();
  if (!canvas) return {};
  const Canvas& root = canvas->rootConst();
  if (!root.camera) return Vec3(glm::inverse(canvas->toPixels()) * Vec4(screen, 0, 1));
  Ray ray = root.camera->ray(screen);
  Vec3 normal = rect.node().forward();
  float towards = glm::dot(ray.direction, normal);
  if (std::abs(towards) < 1e-6f) return {};
  float distance = glm::dot(rect.node().position() - ray.origin, normal) / towards;
  if (distance < 0) return {};
  return ray.origin + ray.direction * distance;
}

Opt<Vec2> Canvas::toLocal(Vec2 screen, const Rect& rect) {
  auto world = toWorld(screen, rect);
  if (!world) return {};
  return Vec2(rect.node().toLocal(*world));
}

Vec2 Canvas::toScreen(Vec3 world, const Rect& rect) {
  const Canvas* canvas = rect.canvas();
  if (!canvas) return {};
  if (const auto& camera = canvas->rootConst().camera) return Vec2(camera->toScreen(world));
  return Vec2(canvas->toPixels() * Vec4(world, 1));
}

bool Canvas::contains(Vec2 screen, const Rect& rect) {
  auto local = toLocal(screen, rect);
  return local && rect.contains(*local);
}

// ---- drawing

/// What a branch hands down to its children.
struct Canvas::Look {
  Mat4 toCanvas;
  float alpha = 1;
  bool reachable = true;
  Opt<ClipArea> clip;
};

namespace {

ClipArea areaOf(const Rect& rect, const Mat4& toCanvas) {
  Vec2 low = rect.min(), high = rect.max();
  ClipArea area{Vec2(INFINITY), Vec2(-INFINITY)};
  for (Vec2 corner : {low, high, Vec2(low.x, high.y), Vec2(high.x, low.y)}) {
    Vec2 at(toCanvas * rect.node().matrix() * Vec4(corner, 0, 1));
    area.min = glm::min(area.min, at);
    area.max = glm::max(area.max, at);
  }
  return area;
}

}  // namespace

void Canvas::rebuild() {
  changed_ = false;
  list_.clear();
  drawn_.clear();
  collect(Rect::of(node()), {.toCanvas = glm::inverse(node().matrix())});
}

void Canvas::collect(Rect& rect, const Look& above) {
  Look look = above;
  if (rect.group && rect.group->running()) {
    if (rect.group->ignoresParents) look.alpha = 1, look.reachable = true;
    look.alpha *= rect.group->alpha();
    look.reachable &= rect.group->takesInput;
  }
  for (Graphic* graphic : rect.graphics) {
    if (!graphic->running()) continue;
    graphic->reachable_ = look.reachable;
    graphic->clip_ = look.clip;
    drawn_.push_back(graphic);
    if (graphic->shapeChanged_ || graphic->shownAlpha_ != look.alpha || graphic->stale()) {
      graphic->shapeChanged_ = false;
      graphic->shownAlpha_ = look.alpha;
      graphic->mesh_.clear();
      Color color = graphic->color_;
      color.a *= look.alpha;
      if (color.a > 0) guard(graphic, "fill", [&] { graphic->fill(graphic->mesh_, color); });
    }
    if (graphic->mesh_.indices.empty()) continue;
    const ClipArea* clip = look.clip ? &*look.clip : nullptr;
    list_.add(graphic->mesh_, look.toCanvas * rect.node().matrix(), graphic->texture(), graphic->material_,
              clip);
  }
  if (rect.clip && rect.clip->running()) {
    ClipArea area = areaOf(rect, look.toCanvas);
    if (look.clip) area = {glm::max(area.min, look.clip->min), glm::min(area.max, look.clip->max)};
    look.clip = area;
  }
  for (const Ref<Node>& child : rect.node().children().items()) {
    auto* below = static_cast<Rect*>(child.raw()->rect);
    if (!below || below->ownCanvas || !child.raw()->activeInTree() || child.raw()->doomed()) continue;
    collect(*below, look);
  }
}

void Canvas::draw(Drawing& drawing) {
  const Canvas& root = rootConst();
  if (root.camera && drawing.view.camera != root.camera.raw()) return;
  if (changed_) rebuild();
  if (list_.empty()) return;
  Mat4 place = root.camera ? node().matrix() : toPixels() * node().matrix();
  drawing.add(list_, place, sortingOrder, node().position());
}

const std::vector<Graphic*>& Canvas::drawn() {
  if (changed_) rebuild();
  return drawn_;
}

List<Ref<Canvas>> canvasesFromFront() {
  List<Ref<Canvas>> canvases;
  for (Drawn* drawn : Drawn::all())
    if (auto* canvas = dynamic_cast<Canvas*>(drawn); canvas && canvas->running()) canvases.add(canvas);
  canvases.reverse();
  auto depth = [](const Ref<Canvas>& canvas) {
    const Ref<Camera>& camera = canvas->root().camera;
    return std::tuple(camera ? 0 : 1, camera ? camera->order : 0, canvas->sortingOrder);
  };
  canvases.sort([&](const Ref<Canvas>& a, const Ref<Canvas>& b) { return depth(a) > depth(b); });
  return canvases;
}

// ---- graphics and groups

namespace {

void markCanvas(const Component& component) {
  auto* rect = static_cast<Rect*>(component.node().rect);
  if (!rect) return;
  if (Canvas* canvas = rect->canvas()) canvas->markChanged();
}

}  // namespace

void Graphic::onCreate() { Rect::of(node()).graphics.push_back(this); }
void Graphic::onEnable() { markCanvas(*this); }
void Graphic::onDestroy() {
  if (auto* rect = static_cast<Rect*>(node().rect)) std::erase(rect->graphics, this);
  markCanvas(*this);
}
void Graphic::markShape() {
  shapeChanged_ = true;
  if (nodeOrNull()) markCanvas(*this);
}
void Graphic::setColor(Color color) {
  if (color == color_) return;
  color_ = color;
  markShape();
}
void Graphic::setAlpha(float alpha) { setColor({color_.r, color_.g, color_.b, alpha}); }
void Graphic::setMaterial(Ref<Material> material) {
  if (material_ == material) return;
  material_ = std::move(material);
  markShape();
}

void Group::setAlpha(float alpha) {
  if (alpha == alpha_) return;
  alpha_ = alpha;
  if (nodeOrNull()) markCanvas(*this);
}
void Group::onCreate() { Rect::of(node()).group = this; }
void Group::onEnable() { markCanvas(*this); }
void Group::onDestroy() {
  if (auto* rect = static_cast<Rect*>(node().rect); rect && rect->group == this) rect->group = nullptr;
}

void Clip::onCreate() { Rect::of(node()).clip = this; }
void Clip::onEnable() { markCanvas(*this); }
void Clip::onDestroy() {
  if (auto* rect = static_cast<Rect*>(node().rect); rect && rect->clip == this) rect->clip = nullptr;
}

}  // namespace engine
