/*
 * Keeps the tree of nodes, their activity and their places in the world. A change of parent takes
 * the node out of one list, puts it into another and then refreshes its matrix and active state.
 * World matrices are computed on demand: matrix fills the caches from the ancestors down, and
 * transformChanged clears them below a moved node. So a node with a known matrix has ancestors
 * with known matrices. The free functions at the end search from the roots in World.
 */
#include "engine/scene/node.h"
#include <glm/gtc/matrix_transform.hpp>
#include "engine/core/log.h"
#include "engine/scene/world_state.h"

namespace engine {

// Scaling the columns of the rotation equals rotation times scale: a point is scaled first, then
// turned, then moved.
Mat4 Placement::matrix() const {
  Mat4 matrix = glm::mat4_cast(rotation);
  matrix[0] *= scale.x;
  matrix[1] *= scale.y;
  matrix[2] *= scale.z;
  matrix[3] = Vec4(position, 1);
  return matrix;
}

Placement Placement::from(const Mat4& matrix) {
  Vec3 x(matrix[0]), y(matrix[1]), z(matrix[2]);
  Vec3 scale(glm::length(x), glm::length(y), glm::length(z));
  // A negative determinant means a mirrored matrix, and x takes the sign whichever axis had it.
  // Scale (1, -2, 1) comes back as (-1, 2, 1) with a half turn about z, which is the same matrix.
  if (glm::dot(glm::cross(x, y), z) < 0) scale.x = -scale.x;
  // An axis scaled to zero has no direction left; the fallback avoids a division by zero.
  auto axis = [](Vec3 v, float length, Vec3 fallback) { return length != 0 ? v / length : fallback; };
  glm::mat3 turned(axis(x, scale.x, {1, 0, 0}), axis(y, scale.y, {0, 1, 0}), axis(z, scale.z, {0, 0, 1}));
  return {Vec3(matrix[3]), normalized(glm::quat_cast(turned)), scale};
}

Ref<Node> Node::create(std::string name, Node* parent) {
  auto node = make<Node>(Key{});
  node->name = std::move(name);
  node->insertInto(parent);
  node->updateActive();
  return node;
}

Node::~Node() {
  // Children can outlive this node through other references, and their plain parent pointer would
  // then dangle.
  for (auto& child : children_.items()) child.raw()->parent_ = nullptr;
}

void Node::insertInto(Node* parent) {
  World& world = World::instance();
  // The node must not be in any list at this point; setParent removes it first.
  parent_ = parent;
  (parent ? parent->children_ : world.roots).add(this);
  scene_ = parent ? parent->scene_ : world.currentScene;
  if (parent) {
    // Below a template that is still being built, a new node waits with its hooks too.
    built_ = parent->built_;
    parent->tell(NodeChange::Children);
  }
}

void Node::removeFromParent() {
  // The list may hold the last reference, and erasing it would destroy the node in the middle of
  // this method.
  Ref<Node> self = this;
  auto& siblings = (parent_ ? parent_->children_ : World::instance().roots).items();
  std::erase_if(siblings, [&](const Ref<Node>& node) { return node.raw() == this; });
  if (parent_) parent_->tell(NodeChange::Children);
  parent_ = nullptr;
}

void Node::setParent(Node* parent, Place place) {
  // isBelow also counts the node itself, so this refuses both a node as its own parent and a cycle
  // through a descendant.
  if (parent && (parent->isBelow(*this) || parent->isGone())) {
    logWarning("cannot move " + path() + " below itself or to a destroyed node");
    return;
  }
  Ref<Node> self = this;
  // Has to be read before the node loses its parent. Under an unturned, unscaled parent at x = 10,
  // a node at world x = 3 gets local x = -7. With any other place, local_ stays and the node moves
  // along with its new parent.
  Mat4 before = place == Place::World ? matrix() : Mat4(1);
  removeFromParent();
  insertInto(parent);
  if (place == Place::World)
    local_ = Placement::from(parent ? glm::inverse(parent->matrix()) * before : before);
  // Needed even if local_ is unchanged, because the cached matrix was computed with the old
  // parent.
  transformChanged();
  updateActive();
}

int Node::index() const {
  const auto& siblings = (parent_ ? parent_->children_ : World::instance().roots).items();
  for (size_t i = 0; i < siblings.size(); ++i)
    if (siblings[i].raw() == this) return int(i);
  return 0;
}

void Node::setIndex(int wanted) {
  auto& siblings = (parent_ ? parent_->children_ : World::instance().roots).items();
  // The clamp turns the INT32_MAX of moveToFront into the last index.
  int from = index(), to = std::clamp(wanted, 0, int(siblings.size()) - 1);
  if (from == to) return;
  // Only the range between both places shifts: moving A from 0 to 2 in A B C D gives B C A D.
  auto at = siblings.begin();
  if (from < to)
    std::rotate(at + from, at + from + 1, at + to + 1);
  else
    std::rotate(at + to, at + from, at + from + 1);
  tell(NodeChange::Order);
}

bool Node::isBelow(const Node& other) const {
  for (const Node* node = this; node; node = node->parent_)
    if (node == &other) return true;
  return false;
}

std::string Node::path() const { return parent_ ? parent_->path() + "/" + name : name; }

Ref<Node> Node::child(std::string_view path) const {
  // Takes one name of the path per round. Doomed children are skipped, so a new node can be found
  // under the name of one that is about to go.
  const Node* node = this;
  while (true) {
    size_t slash = path.find('/');
    std::string_view wanted = path.substr(0, slash);
    const Node* next = nullptr;
    for (const Ref<Node>& child : node->children_.items())
      if (!child.raw()->doomed_ && child.raw()->name == wanted) {
        next = child.raw();
        break;
      }
    // Replaced before the next round, so the rest of the path is looked up below the node that is
    // stood for.
    if (next && next->standsFor) next = next->standsFor.lock().raw();
    if (!next || slash == path.npos) return const_cast<Node*>(next);
    node = next;
    path.remove_prefix(slash + 1);
  }
}

Ref<Node> Node::child(int index) const { return children_.hasIndex(index) ? children_[index] : Ref<Node>(); }

Ref<Node> Node::descendant(std::string_view wanted) const {
  // Only the first name is compared while searching. For "Panel/Label", a child called Panel
  // triggers the lookup of the whole path; if that finds nothing, the search goes on deeper.
  std::string_view name = wanted.substr(0, wanted.find('/'));
  for (const Ref<Node>& each : children_.items()) {
    if (each.raw()->name == name)
      if (auto found = child(wanted)) return found;
    if (auto found = each->descendant(wanted)) return found;
  }
  return {};
}

void Node::setActive(bool active) {
  if (active_ == active) return;
  active_ = active;
  updateActive();
}

void Node::updateActive() {
  bool active = active_ && built_ && (!parent_ || parent_->activeInTree_);
  // An unchanged state ends the walk here: a child that is switched off itself stays inactive, and
  // nothing below it is visited.
  if (active == activeInTree_) return;
  Ref<Node> self = this;
  // Must be set before the loops, since components and children read it to work out their own
  // state.
  activeInTree_ = active;
  tell(NodeChange::Active);
  // Hooks may add or remove entries, so both loops use an index, read the size anew each round and
  // hold a reference to the current entry.
  for (size_t i = 0; i < components_.size(); ++i) Ref<Component>(components_[i]).raw()->updateRunning();
  for (size_t i = 0; i < children_.items().size(); ++i) Ref<Node>(children_.items()[i]).raw()->updateActive();
}

void Node::setLayer(int wanted, bool onlyActive) {
  layer = wanted;
  for (const Ref<Node>& child : children_.items())
    if (child.raw()->active_ || !onlyActive) child.raw()->setLayer(wanted, onlyActive);
}

Ref<Component> Node::component(const ClassInfo& cls) const {
  for (const Ref<Component>& component : components_)
    if (component && cls.fromObject && cls.fromObject(component.raw())) return component;
  return {};
}

Ref<Component> Node::add(std::string_view className) {
  auto component = engine::create(className).to<Component>();
  if (!component) {
    logError("no component class " + std::string(className) + " for " + path());
    return {};
  }
  attach(component.raw());
  return component;
}

void Node::attach(Component* component) {
  Ref<Component> held = component;
  // The node is set and the component listed before onCreate, so that the hook can already call
  // node().
  component->node_ = this;
  components_.push_back(held);
  World::instance().enlist(*component);
  // created_ stays false here, which keeps updateRunning from enabling the component early.
  if (!built_) return;
  component->created_ = true;
  guard(component, "onCreate", [&] { component->onCreate(); });
  component->updateRunning();
}

void Node::keep() {
  setParent(nullptr);
  // Must follow setParent, which writes the number of the current scene into scene_.
  scene_ = 0;
}

// ---- transform

void Node::transformChanged() {
  // Stands before the early return, so the listener hears of every move of this node, even if
  // nobody read the matrix in between.
  if (changed) changed(*this, NodeChange::Moved);
  if (!matrixKnown_) return;  // then nobody below knows his either
  matrixKnown_ = false;
  for (const Ref<Node>& child : children_.items())
    if (child.raw()->matrixKnown_) child.raw()->transformChanged();
}

const Mat4& Node::matrix() const {
  if (matrixKnown_) return matrix_;
  matrix_ = parent_ ? parent_->matrix() * local_.matrix() : local_.matrix();
  matrixKnown_ = true;
  return matrix_;
}

void Node::setLocal(const Placement& placement) {
  local_ = placement;
  transformChanged();
}
void Node::setLocalPosition(Vec3 position) {
  local_.position = position;
  transformChanged();
}
void Node::setLocalRotation(Quat rotation) {
  local_.rotation = normalized(rotation);
  transformChanged();
}
void Node::setLocalScale(Vec3 scale) {
  local_.scale = scale;
  transformChanged();
}

// Multiplies the rotations themselves, so scaling among the ancestors has no influence.
Quat Node::rotation() const { return parent_ ? parent_->rotation() * local_.rotation : local_.rotation; }
Vec3 Node::scale() const { return Placement::from(matrix()).scale; }
void Node::setPosition(Vec3 position) { setLocalPosition(parent_ ? parent_->toLocal(position) : position); }
void Node::setRotation(Quat rotation) {
  // World rotation is parent times local, hence the inverse: under a parent turned 30 degrees
  // about y, a wanted 90 about y becomes 60 locally.
  setLocalRotation(parent_ ? glm::inverse(parent_->rotation()) * rotation : rotation);
}
void Node::lookAt(Vec3 target, Vec3 up) { setRotation(lookRotation(target - position(), up)); }
// The turn stands on the right, so the axis is the node's own. In turnAround it stands on the
// left, which makes it a world axis.
void Node::turn(Vec3 axis, float degrees) { setLocalRotation(local_.rotation * angleAxis(degrees, axis)); }
void Node::turnAround(Vec3 point, Vec3 axis, float degrees) {
  Quat turn = angleAxis(degrees, axis);
  // Turns the offset from the point: from (3, 0, 0), half a turn about y around (1, 0, 0) leads to
  // (-1, 0, 0).
  setPosition(point + turn * (position() - point));
  setRotation(turn * rotation());
}

// ---- over all scenes

namespace {

Ref<Node> findBelow(const List<Ref<Node>>& nodes, const std::function<bool(const Node&)>& test) {
  for (const Ref<Node>& node : nodes.items()) {
    // Skips the whole subtree as well. Unlike child, it passes over a node that stands for another
    // instead of following it.
    if (!node.raw()->activeInTree() || node.raw()->doomed() || node.raw()->standsFor) continue;
    if (test(*node)) return node;
    if (auto found = findBelow(node->children(), test)) return found;
  }
  return {};
}

}  // namespace

Ref<Node> findNode(std::string_view nameOrPath) {
  const auto& roots = World::instance().roots;
  size_t slash = nameOrPath.find('/');
  if (slash == nameOrPath.npos)
    return findBelow(roots, [&](const Node& node) { return node.name == nameOrPath; });
  for (const Ref<Node>& root : roots.items()) {
    // Several roots may share a name, so a root without the rest of the path does not end the
    // search.
    if (root->name != nameOrPath.substr(0, slash) || root->doomed()) continue;
    auto found = root->child(nameOrPath.substr(slash + 1));
    // child also finds hidden nodes, so activity is checked here.
    if (found && found->activeInTree()) return found;
  }
  return {};
}

Ref<Node> findTagged(std::string_view tag) {
  return findBelow(World::instance().roots, [&](const Node& node) { return node.tag == tag; });
}

List<Ref<Node>> allTagged(std::string_view tag) {
  List<Ref<Node>> found;
  findBelow(World::instance().roots, [&](const Node& node) {
    if (node.tag == tag) found.add(const_cast<Node*>(&node));
    // Never accepting a node makes findBelow visit all that qualify.
    return false;
  });
  return found;
}

List<Ref<Node>> rootNodes() { return World::instance().roots; }

}  // namespace engine
