/*
 * Moves, turns, scales and shakes nodes over time. Each public function makes a run for its kind
 * of motion, starts it and returns a handle. A run reads its starting state from the node in begin
 * and writes to the node in show, with progress already eased, so that it can go below 0 or above
 * 1. Runs that change the same property carry the same id, with a mask of the axes they claim.
 */
#include "engine/anim/node_tweens.h"

#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "engine/core/random.h"

namespace engine {

namespace {

// Positions in the world and in the parent are one property: two tweens on them are in each other's way.
constexpr char positionId = 0, rotationId = 0, scaleId = 0;

// The address of the id tells properties apart, as all three hold 0. Bits 1, 2 and 4 of parts
// stand for x, y and z.
TweenProperty property(const char& id, unsigned parts = ~0u) { return {{&id, nullptr}, parts}; }

/// A tween of a node. The node is alive whenever a tween shows anything.
class NodeTween : public TweenRun {
 public:
  NodeTween(Node& node, float seconds, TweenProperty property, Place place)
      : TweenRun(&node, seconds, property), node_(node), place_(place) {}

 protected:
  Vec3 position() const { return place_ == Place::World ? node_.position() : node_.localPosition(); }
  void setPosition(Vec3 position) {
    if (place_ == Place::World)
      node_.setPosition(position);
    else
      node_.setLocalPosition(position);
  }

  // A plain reference, which does not keep the node alive.
  Node& node_;
  Place place_;
};

class Move : public NodeTween {
 public:
  Move(Node& node, Vec3 to, unsigned axes, float seconds, Place place)
      : NodeTween(node, seconds, property(positionId, axes), place), to_(to) {}

 private:
  // Read here and not in the constructor, so that what moves the node between the two still
  // counts.
  void begin() override { from_ = position(); }
  void show(float progress) override {
    Vec3 now = detail::between(from_, to_, progress);
    // Axes of others are read anew at each step, so that another tween can move them meanwhile.
    // With mask 2 only y is written from this tween, and x and z go back as they were.
    if (ownParts() != 7) {
      Vec3 others = position();
      for (int axis = 0; axis < 3; ++axis)
        if (!(ownParts() & 1u << axis)) now[axis] = others[axis];
    }
    setPosition(now);
  }

  Vec3 from_, to_;
};

class Rotation : public NodeTween {
 public:
  Rotation(Node& node, Vec3 degrees, Turn turn, float seconds, Place place)
      : NodeTween(node, seconds, property(rotationId), place), turn_(turn), degrees_(degrees) {}

 private:
  void begin() override {
    from_ = place_ == Place::World ? node_.rotation() : node_.localRotation();
    fromDegrees_ = eulerAngles(from_);
    to_ = euler(degrees_);
  }
  // Full blends the angles and makes a rotation afterwards: from 0 to 720 the middle is 360. A
  // quaternion cannot tell 720 degrees from 0.
  void show(float progress) override {
    Quat now =
        turn_ == Turn::Full ? euler(detail::between(fromDegrees_, degrees_, progress)) : slerped(progress);
    if (place_ == Place::World)
      node_.setRotation(now);
    else
      node_.setLocalRotation(now);
  }
  // unclamped, for eases that overshoot
  Quat slerped(float progress) const {
    // Ends at the exact target, free of rounding.
    if (progress == 1) return to_;
    // A quaternion and its negative are the same rotation. A negative dot product means the long
    // way round, so the target is negated.
    return normalized(glm::slerp(from_, glm::dot(from_, to_) < 0 ? -to_ : to_, progress));
  }

  Turn turn_;
  Vec3 degrees_, fromDegrees_;
  Quat from_, to_;
};

class Scale : public NodeTween {
 public:
  Scale(Node& node, Vec3 to, float seconds)
      : NodeTween(node, seconds, property(scaleId), Place::Local), to_(to) {}

 private:
  void begin() override { from_ = node_.localScale(); }
  void show(float progress) override { node_.setLocalScale(detail::between(from_, to_, progress)); }

  Vec3 from_, to_;
};

class Path : public NodeTween {
 public:
  Path(Node& node, const List<Vec3>& waypoints, float seconds, PathOptions options)
      : NodeTween(node, seconds, property(positionId, 7), options.place),
        waypoints_(waypoints),
        curved_(options.curved),
        onDirection_(std::move(options.onDirection)) {}

 private:
  struct Point {
    Vec3 place;
    float way;  // from the start to here
  };

  // Lays the way out as straight pieces with their running length, starting from where the node is
  // now.
  void begin() override {
    points_ = {{position(), 0}};
    if (!curved_) {
      for (const Vec3& waypoint : waypoints_) add(waypoint);
      return;
    }
    constexpr int pieces = 32;
    // Each curve takes three waypoints: its end, then its two control points. Leftovers that make
    // no full three are passed over, so 7 waypoints give two curves.
    for (int i = 0; i + 2 < waypoints_.size(); i += 3) {
      Vec3 from = points_.back().place;
      // Piece 0 would only repeat the point the curve starts from.
      for (int piece = 1; piece <= pieces; ++piece)
        add(bezier(from, waypoints_[i + 1], waypoints_[i + 2], waypoints_[i], float(piece) / pieces));
    }
  }

  void add(const Vec3& place) {
    const Point& last = points_.back();
    // The lengths never shrink from point to point, which the search in at needs.
    points_.push_back({place, last.way + glm::distance(last.place, place)});
  }

  static Vec3 bezier(const Vec3& a, const Vec3& b, const Vec3& c, const Vec3& d, float t) {
    float s = 1 - t;
    return a * (s * s * s) + b * (3 * s * s * t) + c * (3 * s * t * t) + d * (t * t * t);
  }

  void show(float progress) override {
    Vec3 before = position();
    // Progress counts length and not waypoints, for an even pace: with pieces of 3 and 1, half way
    // is 2, still in the first piece.
    Vec3 now = at(progress * points_.back().way);
    setPosition(now);
    // Without motion there is no direction, and normalizing would divide by zero.
    if (onDirection_ && now != before) onDirection_(normalized(now - before));
  }

  // An ease that overshoots goes straight on at the ends.
  Vec3 at(float way) const {
    // Without a usable waypoint the node stays at its start.
    if (points_.size() < 2) return points_[0].place;
    auto next = std::ranges::lower_bound(points_, way, {}, &Point::way);
    // Keeps a point before next in every case, also for a way of 0 or beyond the end.
    next = std::clamp(next, points_.begin() + 1, points_.end() - 1);
    float length = next->way - next[-1].way;
    // Two equal points in a row have no length to divide by.
    return length > 0 ? next[-1].place + (next->place - next[-1].place) * ((way - next[-1].way) / length)
                      : next->place;
  }

  List<Vec3> waypoints_;
  bool curved_;
  Action<const Vec3&> onDirection_;
  std::vector<Point> points_;
};

class Shake : public NodeTween {
 public:
  Shake(Node& node, float seconds, const ShakeOptions& options)
      : NodeTween(node, seconds, property(positionId, 7), Place::Local), options_(options) {
    // show eases every swing by itself, so the whole runs evenly.
    ease = Ease::Linear;
  }

 private:
  void begin() override {
    from_ = node_.localPosition();
    // 10 swings a second for half a second make 5, which gives 6 offsets: rest, four throws and
    // rest again.
    int swings = std::clamp(roundEven(float(options_.vibrato) * duration()), 2, 1000);
    offsets_.assign(1, Vec3(0));
    float angle = randomFloat(0, 360);
    for (int i = 1; i < swings; ++i) {
      angle += 180 + randomFloat(-options_.randomness, options_.randomness);
      // With 5 swings the throws shrink from 0.8 to 0.2 of the strength.
      float strength = options_.fadeOut ? 1 - float(i) / float(swings) : 1;
      float tilt = glm::radians(randomFloat(-options_.randomness, options_.randomness) / 2);
      float turn = glm::radians(angle);
      Vec3 direction(std::cos(turn) * std::cos(tilt), std::sin(turn) * std::cos(tilt), std::sin(tilt));
      offsets_.push_back(direction * options_.strength * strength);
    }
    offsets_.push_back(Vec3(0));
  }

  void show(float progress) override {
    if (progress <= 0 || progress >= 1) return node_.setLocalPosition(from_);
    float swing = progress * float(offsets_.size() - 1);
    // The last offset has no follower, so the index stops one before it.
    auto index = std::min(size_t(swing), offsets_.size() - 2);
    float part = eased(Ease::OutQuad, swing - float(index));
    Vec3 now = from_ + offsets_[index] + (offsets_[index + 1] - offsets_[index]) * part;
    node_.setLocalPosition(options_.snapping ? glm::round(now) : now);
  }

  ShakeOptions options_;
  Vec3 from_;
  std::vector<Vec3> offsets_;
};

// The node is dereferenced at once, so it must not be null.
template <class Run, class... Args>
Tween begin(const Ref<Node>& node, Args&&... args) {
  Ref<TweenRun> run = make<Run>(*node, std::forward<Args>(args)...);
  startTween(run);
  return Tween(run);
}

}  // namespace

Tween moveTo(const Ref<Node>& node, Vec3 position, float seconds, Place place) {
  return begin<Move>(node, position, 7u, seconds, place);
}

Tween moveTo(const Ref<Node>& node, Axis axis, float position, float seconds, Place place) {
  // The number goes to all three axes, and the mask picks the one that counts.
  return begin<Move>(node, Vec3(position), 1u << unsigned(axis), seconds, place);
}

Tween rotateTo(const Ref<Node>& node, Vec3 degrees, float seconds, Turn turn, Place place) {
  return begin<Rotation>(node, degrees, turn, seconds, place);
}

Tween scaleTo(const Ref<Node>& node, Vec3 scale, float seconds) { return begin<Scale>(node, scale, seconds); }

Tween moveAlong(const Ref<Node>& node, const List<Vec3>& waypoints, float seconds, PathOptions options) {
  return begin<Path>(node, waypoints, seconds, std::move(options));
}

Tween shake(const Ref<Node>& node, float seconds, ShakeOptions options) {
  return begin<Shake>(node, seconds, options);
}

}  // namespace engine
