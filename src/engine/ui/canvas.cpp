/*
 * Fits canvases to the screen or a camera, gathers their graphics into draw lists and converts
 * points between screen and widgets. Components enter themselves into the Rect of their node, and
 * later changes only mark a canvas or a graphic; the work waits for update(), which draw() and
 * drawn() call. It either puts new meshes into their old slots or rebuilds the list by walking the
 * rects, handing down tint, gray and clip in a Look. A nested canvas draws for itself, but takes
 * the Look of the rects above it and the scale and camera of its root.
 */
#include "engine/ui/canvas.h"
#include "engine/core/class_tables.h"
#include "engine/core/log.h"
#include "engine/loop/frame.h"
#include "engine/ui/clicks.h"

ENGINE_CLASS(engine::Canvas, (engine::Drawn), (sortingOrder, camera, planeDistance, takesInput))
ENGINE_CLASS(engine::Group, (engine::Component), (takesInput, ignoresParents))
ENGINE_PROPERTIES(engine::Group, ((alpha, setAlpha)))
ENGINE_CLASS(engine::Clip, (engine::Component), ())
ENGINE_CLASS(engine::Graphic, (engine::Component), (takesHits))
ENGINE_PROPERTIES(engine::Graphic, ((color, setColor), (material, setMaterial)))

namespace engine {
namespace {

std::vector<Canvas*>& canvases() {
  static auto& all = *new std::vector<Canvas*>;  // outlives all objects
  return all;
}

const Ref<Material>& grayMaterial() {
  static const auto& gray = *new Ref<Material>([] {
    auto material = make<Material>();
    material->name = material->shader = "gray UI";
    return material;
  }());
  return gray;
}

}  // namespace

// ---- size and place

const Canvas& Canvas::rootConst() const {
  // The last canvas met on the way up wins, which is the outermost. One with no canvas above is
  // its own root.
  const Canvas* root = this;
  for (const Rect* rect = Rect::find(node()); rect; rect = rect->parentRect())
    if (rect->ownCanvas) root = rect->ownCanvas;
  return *root;
}
Canvas& Canvas::root() { return const_cast<Canvas&>(rootConst()); }

float Canvas::scale() const {
  const Canvas& root = rootConst();
  Vec2 pixels = root.camera ? root.camera->pixelSize() : Vec2(gpu::backend().screenSize());
  // The tighter direction decides, so the design fits in both. For a design of 1000 by 500 on 2000
  // by 1500 pixels the scale is 2, not 3. The lower bound keeps fit() from dividing by 0 when
  // there are no pixels.
  return std::max(std::min(pixels.x / designSize.x, pixels.y / designSize.y), 0.001f);
}

Vec2 Canvas::size() const { return Rect::of(node()).size(); }

/// Follows the window; with a camera, also the plane in front of it.
void Canvas::fit() {
  if (&root() != this) return;
  float perUnit = scale();
  Vec2 pixels = camera ? camera->pixelSize() : Vec2(gpu::backend().screenSize());
  Rect& rect = Rect::of(node());
  // The design fills one direction and gets extra room in the other: 2000 by 1500 pixels at scale
  // 2 make 1000 by 750 units.
  if (rect.size() != pixels / perUnit) rect.setSize(pixels / perUnit);
  Placement place{{}, Quat(1, 0, 0, 0), Vec3(0.01f)};
  if (camera) {
    const Node& eye = camera->node();
    place.rotation = eye.rotation();
    place.position = eye.position() + eye.forward() * planeDistance;
    // The height that the camera sees at the distance of the plane. At a distance of 10 and a
    // field of view of 90 degrees it is 20; a rect 750 high then gets the scale 20 / 750, about
    // 0.027.
    float height =
        camera->orthographic
            ? camera->orthographicSize * 2
            : 2 * planeDistance * std::tan(glm::radians(camera->fieldOfView) / 2);
    place.scale = Vec3(height / rect.height());
  }
  bool same =
      place.position == node().localPosition() && place.rotation == node().localRotation() &&
      place.scale == node().localScale();
  if (!same) node().setLocal(place);
  // Only a root gets this far, so shownScale_ is not set here for nested canvases; onPixels falls
  // back to scale() for them.
  if (shownScale_ != perUnit) {
    shownScale_ = perUnit;
    for (const auto& graphic : node().componentsBelow<Graphic>()) graphic->markShape();
  }
}

void Canvas::onCreate() {
  Rect& rect = Rect::of(node());
  // The canvas that has drawn this branch must collect anew, because collect() stops at rects with
  // a canvas of their own. It is asked for before ownCanvas is set; onDestroy clears ownCanvas
  // first for the same reason.
  if (Canvas* above = rect.canvas()) above->markChanged();
  rect.ownCanvas = this;
  canvases().push_back(this);
  if (&root() == this) rect.setPivot({0.5f, 0.5f});
  fit();
  setWidgetHits(&canvasHits());
}

void Canvas::onDestroy() {
  if (auto* rect = Rect::find(node())) {
    rect->ownCanvas = nullptr;
    if (Canvas* above = rect->canvas()) above->markChanged();
  }
  std::erase(canvases(), this);
}

/// From the canvas's own space to pixels from the lower left corner.
Mat4 Canvas::toPixels() const {
  Vec2 half = Vec2(gpu::backend().screenSize()) / 2.0f;
  float perUnit = scale();
  Mat4 matrix(1);
  matrix[0][0] = matrix[1][1] = matrix[2][2] = perUnit;
  matrix[3] = Vec4(half, 0, 1);
  // Points come in as world positions. The inverse takes them into the root, whose origin is the
  // middle of the screen; they are then scaled and shifted. With 2000 by 1500 pixels and scale 2,
  // the point (100, 50) in the root lands on (1200, 850).
  return matrix * glm::inverse(rootConst().node().matrix());
}

// ---- from the screen and back

Opt<Vec3> Canvas::toWorld(Vec2 screen, const Rect& rect) {
  const Canvas* canvas = rect.canvas();
  if (!canvas) return {};
  const Canvas& root = canvas->rootConst();
  if (!root.camera) return Vec3(glm::inverse(canvas->toPixels()) * Vec4(screen, 0, 1));
  // With a camera the screen point is a ray, which is cut with the plane of the rect. There is no
  // answer if the ray runs along the plane or the plane lies behind its origin.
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
  Color tint{1};
  bool gray = false;
  // Without limits until a running Clip narrows it.
  ClipArea clip{Vec2(-INFINITY), Vec2(INFINITY)};

  void applyGroup(const Rect& rect) {
    tint *= rect.tint();
    gray |= rect.gray();
    if (!rect.group || !rect.group->running()) return;
    // Drops the alpha from above but keeps the inherited colour and gray. Under a parent of alpha
    // 0.5, a group of 0.8 shows 0.8 instead of 0.4, if the rect's own tint is opaque.
    if (rect.group->ignoresParents) tint.a = rect.tint().a;
    tint.a *= rect.group->alpha();
  }
  void applyClip(const Rect& rect, const Mat4& place) {
    if (rect.clip && rect.clip->running()) clip = common(clip, areaOf(rect, place));
  }

  // Areas that do not meet give a min above the max. No point passes the test in Graphic::isHit
  // then.
  static ClipArea common(const ClipArea& a, const ClipArea& b) {
    return {glm::max(a.min, b.min), glm::min(a.max, b.max)};
  }
  // The upright box around the rect, even if it is turned. A rect of 100 by 40 turned by 90
  // degrees has a reach of 20 and 50, so its area is 40 by 100. A turned Clip therefore cuts along
  // this box.
  static ClipArea areaOf(const Rect& rect, const Mat4& place) {
    Vec2 half = rect.size() / 2.0f, x(place[0]), y(place[1]);
    Vec2 middle = x * rect.center().x + y * rect.center().y + Vec2(place[3]);
    Vec2 reach = glm::abs(x) * half.x + glm::abs(y) * half.y;
    return {middle - reach, middle + reach};
  }
};

/// What the rectangles above another canvas hand down to it.
Canvas::Look Canvas::lookOf(const Rect* rect, const Mat4& toCanvas) const {
  if (!rect) return {.toCanvas = toCanvas};
  // Goes up to the topmost rect first and applies groups and clips on the way back, in the order
  // collect() would. Areas are measured in the space of this canvas, even for rects of outer ones.
  Look look = lookOf(rect->parentRect(), toCanvas);
  look.applyGroup(*rect);
  look.applyClip(*rect, toCanvas * rect->node().matrix());
  return look;
}

/// Most changes only give a few graphics another shape.
void Canvas::update() {
  // reshaped_ holds bare pointers. Graphic::onDestroy marks the canvas, which skips this loop, and
  // the list is then emptied unread. The first graphic that does not fit its slot ends the loop
  // and leads to a rebuild.
  if (!changed_ && !reshaped_.empty()) {
    Mat4 toCanvas = glm::inverse(node().matrix());
    for (size_t i = 0; i < reshaped_.size() && !changed_; ++i) changed_ = !reshape(*reshaped_[i], toCanvas);
  }
  if (changed_) rebuild();
  reshaped_.clear();
}

/// While the scale changes, the shape stays as it is; it is made anew once the scale rests.
bool Canvas::adoptScale(Graphic& graphic, const Mat4& place) {
  if (!graphic.needsScale()) return false;
  float scale = glm::length(Vec3(place[0]));
  // Without this, something that grows from 0 would have its shape made for a tiny scale.
  if (scale < 0.3f) scale = 1;  // on its way in or out
  if (std::abs(scale - graphic.scale_) < 0.001f) return false;
  // A new scale is adopted when it is seen twice in a row, or if none was noted before. Going from
  // 1.5 to 2, the first pass notes 2 and sets settling_; draw() then forces another pass, which
  // finds 2 again, adopts it and has the mesh made anew.
  bool rests = graphic.lastScale_ == 0 || std::abs(scale - graphic.lastScale_) < 0.001f;
  graphic.lastScale_ = scale;
  if (rests)
    graphic.scale_ = scale;
  else
    settling_ = true;
  return rests;
}

bool Canvas::reshape(Graphic& graphic, const Mat4& toCanvas) {
  // A graphic that is not running needs no slot; onEnable marks the canvas when it returns.
  if (!graphic.running()) return true;
  graphic.makeMesh();
  Mat4 place = onPixels(graphic, toCanvas * graphic.node().matrix());
  bool fits = list_.replace(graphic.slot_, graphic.mesh_, place, graphic.texture(), graphic.shownMaterial());
  // Remembered for good, so that add() asks for spare room in this and later rebuilds and the next
  // growth may fit.
  graphic.grows_ |= !fits;  // from now on it gets more room
  return fits;
}

void Canvas::rebuild() {
  // Reset first, so that a mark set while collecting is kept for the next update.
  changed_ = false;
  list_.clear();
  drawn_.clear();
  Rect& rect = Rect::of(node());
  collect(rect, lookOf(rect.parentRect(), glm::inverse(node().matrix())));
}

void Canvas::collect(Rect& rect, const Look& above) {
  Look look = above;
  look.applyGroup(rect);
  Mat4 place = look.toCanvas * rect.node().matrix();
  // The group already counts for the rect's own graphics, while its clip is applied after them and
  // cuts only the children. Children are added later than their parent's graphics.
  for (Graphic* graphic : rect.graphics)
    if (graphic->running()) add(*graphic, look, place);
  look.applyClip(rect, place);
  for (const Ref<Node>& child : rect.node().children().items()) {
    auto* below = Rect::find(*child.raw());
    if (!below || below->ownCanvas || !child.raw()->activeInTree() || child.raw()->doomed()) continue;
    collect(*below, look);
  }
}

/// Texts begin on a whole pixel unless they are turned or change their scale.
Mat4 Canvas::onPixels(const Graphic& graphic, const Mat4& place) const {
  if (!graphic.needsScale() || place[0].y != 0 || std::abs(place[0].x - graphic.scale_) > 0.001f)
    return place;
  const Canvas& root = rootConst();
  float perUnit = shownScale_ > 0 ? shownScale_ : scale();
  // A nested canvas has its origin somewhere within the root, and whole pixels are counted from
  // the root.
  Vec2 start = &root == this ? Vec2(0) : Vec2(root.node().toLocal(node().position()));
  Vec2 half = root.size() * perUnit / 2.0f;
  Vec2 pixel = (start + Vec2(place[3])) * perUnit + half;
  Mat4 moved = place;
  // Goes to pixels, rounds and comes back. At scale 2 with half a screen of 1000 pixels, x = 10.3
  // is pixel 1020.6; rounded to 1021 it comes back as 10.5.
  Vec2 at = (glm::round(pixel) - half) / perUnit - start;
  moved[3].x = at.x;
  moved[3].y = at.y;
  return moved;
}

void Canvas::add(Graphic& graphic, const Look& look, const Mat4& place) {
  ClipArea area = Look::areaOf(graphic.rect(), place);
  // Kept for isHit, so that parts which are clipped away take no taps.
  graphic.area_ = Look::common(area, look.clip);
  drawn_.push_back(&graphic);
  // The tint is mixed into the colours of the mesh, so another tint needs another mesh.
  bool tinted = graphic.tint_ != look.tint;
  graphic.tint_ = look.tint;
  graphic.gray_ = look.gray;
  // Called on its own, not within the condition below, where an earlier true would skip its notes
  // about the scale.
  bool scaled = adoptScale(graphic, place);
  if (graphic.shapeChanged_ || tinted || scaled || graphic.stale()) graphic.makeMesh();
  DrawList::Room room{area, 2 + graphic.mesh_.vertices.size() / 16};
  graphic.slot_ = list_.add(
      graphic.mesh_, onPixels(graphic, place), graphic.texture(), graphic.shownMaterial(), &look.clip,
      graphic.grows_ ? &room : nullptr);
}

void Canvas::markBranch(const Rect& rect) {
  if (Canvas* canvas = rect.canvas()) canvas->markChanged();
  // Canvases further down hold lists of their own, but inherit tint, gray and clip from the rects
  // above, so they must be rebuilt too.
  for (Canvas* canvas : canvases())
    if (!canvas->changed_ && canvas->node().isBelow(rect.node())) canvas->markChanged();
}

void Canvas::draw(Drawing& drawing) {
  const Canvas& root = rootConst();
  if (root.camera && drawing.view.camera != root.camera.raw()) return;
  // Turns an unsettled scale from the last pass into one more rebuild; a scale that still changes
  // sets settling_ again.
  changed_ |= std::exchange(settling_, false);
  update();
  if (list_.empty()) return;
  Mat4 place = root.camera ? node().matrix() : toPixels() * node().matrix();
  drawing.add(list_, place, sortingOrder, node().position());
}

const std::vector<Graphic*>& Canvas::drawn() {
  // Brings the list and the areas of its graphics up to date before anyone looks at them.
  update();
  return drawn_;
}

List<Ref<Canvas>> canvasesFromFront() {
  List<Ref<Canvas>> front;
  for (Canvas* canvas : canvases())
    if (canvas->running()) front.add(canvas);
  front.reverse();  // of equal ones the later lies in front
  auto depth = [](const Ref<Canvas>& canvas) {
    const Ref<Camera>& camera = canvas->root().camera;
    // Compared from left to right: a canvas without a camera lies before all that have one, then
    // the order of the camera counts, then sortingOrder. So one without a camera and sortingOrder
    // 0 is in front of one with a camera and sortingOrder 100.
    return std::tuple(camera ? 0 : 1, camera ? camera->order : 0, canvas->sortingOrder);
  };
  front.sort([&](const Ref<Canvas>& a, const Ref<Canvas>& b) { return depth(a) > depth(b); });
  return front;
}

// ---- graphics and groups

namespace {

void markCanvas(const Component& component) {
  auto* rect = Rect::find(component.node());
  if (!rect) return;
  if (Canvas* canvas = rect->canvas()) canvas->markChanged();
}

void markBranch(const Component& component) {
  if (auto* rect = Rect::find(component.node())) Canvas::markBranch(*rect);
}

}  // namespace

void Graphic::onCreate() { Rect::of(node()).graphics.push_back(this); }
void Graphic::onEnable() { markCanvas(*this); }
void Graphic::onDestroy() {
  if (auto* rect = Rect::find(node())) std::erase(rect->graphics, this);
  markCanvas(*this);
}
void Graphic::markShape() {
  // Only the first change since the last mesh is reported, as makeMesh resets the flag. Without a
  // node there is no canvas to tell, and the flag stays set until add() sees it.
  if (std::exchange(shapeChanged_, true) || !nodeOrNull()) return;
  auto* rect = Rect::find(node());
  if (Canvas* canvas = rect ? rect->canvas() : nullptr) canvas->markReshaped(*this);
}

void Graphic::makeMesh() {
  shapeChanged_ = false;
  mesh_.clear();
  Color color = color_ * tint_;
  // A fully transparent graphic gets an empty mesh but keeps its slot, and isHit does not ask for
  // the alpha, so it can still take taps.
  if (color.a > 0) guard(this, "fill", [&] { fill(mesh_, color); });
}

const Ref<Material>& Graphic::shownMaterial() const {
  // A material of the graphic's own is kept, so gray then has no effect on it here.
  return gray_ && !material_ ? grayMaterial() : material_;
}

bool Graphic::isHit(Vec2 screen, Vec2 onCanvas) const {
  if (!takesHits || !running()) return false;
  if (onCanvas.x < area_.min.x || onCanvas.y < area_.min.y || onCanvas.x > area_.max.x ||
      onCanvas.y > area_.max.y)
    return false;
  // The area was only an upright box, so a turned rect needs this exact test in its own space. The
  // groups above and the shape of the graphic itself have the last word.
  auto local = Canvas::toLocal(screen, rect());
  return local && rect().contains(*local) && Group::lets(rect()) && hits(*local);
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

bool Group::lets(const Rect& rect) {
  for (const Rect* above = &rect; above; above = above->parentRect()) {
    const Group* group = above->group;
    if (!group || !group->running()) continue;
    if (!group->takesInput) return false;
    // Ends the walk, so a group that ignores its parents takes input even below one that does not.
    // Groups that are not running are passed over.
    if (group->ignoresParents) return true;
  }
  return true;
}

void Group::setAlpha(float alpha) {
  if (alpha == alpha_) return;
  alpha_ = alpha;
  if (nodeOrNull()) markBranch(*this);
}
void Group::onCreate() { Rect::of(node()).group = this; }
void Group::onEnable() { markBranch(*this); }
void Group::onDestroy() {
  // Another Group on the same node may have taken the place since, and must not be cleared away.
  if (auto* rect = Rect::find(node()); rect && rect->group == this) rect->group = nullptr;
}

void Clip::onCreate() { Rect::of(node()).clip = this; }
void Clip::onEnable() { markBranch(*this); }
void Clip::onDestroy() {
  if (auto* rect = Rect::find(node()); rect && rect->clip == this) rect->clip = nullptr;
}

}  // namespace engine
