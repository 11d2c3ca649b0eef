/*
 * Turns keyed tracks into values on nodes and components. clipsOf builds clips from a model's
 * data; a ClipBinding then looks up, once, the node or component member behind each track of a
 * clip, and its show samples the tracks at a time and mixes the results by a weight into what is
 * there. Each target keeps the key it found last, so that the next sample starts from there.
 * Values travel as four numbers whatever their type, and are turned back when written.
 */
#include "engine/anim/clip.h"

#include <algorithm>
#include <glm/gtc/quaternion.hpp>
#include <set>

#include "engine/render/gltf.h"

namespace engine {

namespace {

Vec4 plain(const Quat& q) { return {q.x, q.y, q.z, q.w}; }
Quat turn(const Vec4& v) { return {v.w, v.x, v.y, v.z}; }

Vec4 mixed(const Vec4& a, const Vec4& b, float part) { return a + (b - a) * part; }

Vec4 mixedTurns(const Vec4& a, const Vec4& b, float part) {
  float likeness = glm::dot(a, b);
  // Four numbers and their negatives are the same turn; the sign is chosen for the shorter way. At
  // a likeness of 0.95 the two turns lie about 36 degrees apart.
  Vec4 near = likeness < 0 ? -b : b;
  if (std::abs(likeness) < 0.95f) return plain(normalized(glm::slerp(turn(a), turn(near), part)));
  return plain(normalized(turn(mixed(a, near, part))));  // on a short way as good, and much faster
}

Vec4 cubic(const Vec4& a, const Vec4& slopeA, const Vec4& b, const Vec4& slopeB, float span, float t) {
  float t2 = t * t, t3 = t2 * t;
  // Slopes are per second, so the span scales them to t, which runs from 0 to 1 between the keys.
  return a * (2 * t3 - 3 * t2 + 1) + slopeA * ((t3 - 2 * t2 + t) * span) + b * (3 * t2 - 2 * t3) +
         slopeB * ((t3 - t2) * span);
}

// A component's value as up to four numbers, and back.
Vec4 numbersOf(const Value& value) {
  if (auto number = value.to<float>()) return Vec4(*number, 0, 0, 0);
  if (auto flag = value.to<bool>()) return Vec4(*flag ? 1.0f : 0.0f, 0, 0, 0);
  if (auto vector = value.to<Vec4>()) return *vector;
  if (auto vector = value.to<Vec3>()) return Vec4(*vector, 0);
  if (auto vector = value.to<Vec2>()) return Vec4(*vector, 0, 0);
  return {};
}

Value valueOf(const Vec4& numbers, const TypeInfo& type) {
  switch (type.kind) {
    case TypeKind::Bool:
      // Mixing true towards false by 0.6 gives 0.4, so a flag flips about halfway through a fade.
      return numbers.x >= 0.5f;
    case TypeKind::Integer:
    case TypeKind::Enum:
      return roundAway<int64_t>(numbers.x);
    case TypeKind::Vector:
      break;
    default:
      return numbers.x;
  }
  if (type.size == sizeof(Vec2)) return Vec2(numbers);
  if (type.size == sizeof(Vec3)) return Vec3(numbers);
  return numbers;
}

}  // namespace

Vec4 ClipTrack::at(float time, uint32_t& near) const {
  if (times.empty()) return {};
  auto count = uint32_t(times.size());
  // A cubic key holds three vectors, slope in, value and slope out, so key 1 has its value at
  // index 4.
  auto value = [&](uint32_t key) { return values[way == Way::Cubic ? key * 3 + 1 : key]; };
  // Times must rise. Outside them the end values hold, which also leaves a key after `near` for
  // all that follows.
  if (time <= times.front()) return value(0);
  if (time >= times.back()) return value(count - 1);

  // time mostly moves on a little: try where the last look-up ended before searching
  bool close = near + 1 < count && times[near] <= time;
  if (close && near + 2 < count && times[near + 1] <= time) ++near;
  if (!close || times[near + 1] <= time)
    near = uint32_t(std::upper_bound(times.begin(), times.end(), time) - times.begin()) - 1;

  // With keys at 0, 1 and 3, a time of 2 finds the key at 1. From here on times[near] <= time <
  // times[near + 1], so the span is above 0 even where keys share a time.
  float span = times[near + 1] - times[near];
  float part = (time - times[near]) / span;
  bool turns = member == "rotation";
  switch (way) {
    case Way::Step:
      return value(near);
    case Way::Cubic: {
      // The last index is the slope into the next key, (near + 1) * 3.
      Vec4 at = cubic(value(near), values[near * 3 + 2], value(near + 1), values[near * 3 + 3], span, part);
      return turns ? plain(normalized(turn(at))) : at;
    }
    case Way::Smooth:
      // Level at both keys: 0.25 becomes about 0.16.
      part = part * part * (3 - 2 * part);
      [[fallthrough]];
    case Way::Linear:
      break;
  }
  return turns ? mixedTurns(value(near), value(near + 1), part) : mixed(value(near), value(near + 1), part);
}

namespace {

using ModelTrack = ModelData::Track;

Vec4 restOf(const ModelData::Node& node, ModelTrack::Kind kind) {
  if (kind == ModelTrack::Kind::Rotation) return plain(node.rotation);
  return Vec4(kind == ModelTrack::Kind::Position ? node.position : node.scale, 0);
}

/// Files leave out what a clip does not change. But the clip before it may have been cut off in the middle,
/// so a clip that has anything to do with a node says all that any clip changes of it.
std::vector<ModelTrack> wholeTracks(const ModelData& model, const ModelData::Clip& clip) {
  std::set<std::pair<int, ModelTrack::Kind>> told, changed;
  std::set<int> nodes;
  for (const ModelTrack& track : clip.tracks) {
    told.insert({track.node, track.kind});
    nodes.insert(track.node);
  }
  for (const ModelData::Clip& other : model.clips)
    for (const ModelTrack& track : other.tracks) changed.insert({track.node, track.kind});

  std::vector<ModelTrack> tracks = clip.tracks;
  // If this clip only turns a node that another clip moves, it gains a position track of one key
  // at the model's rest position.
  for (auto [node, kind] : changed)
    if (nodes.contains(node) && !told.contains({node, kind}))
      tracks.push_back(
          {.node = node, .kind = kind, .times = {0}, .values = {restOf(model.nodes[size_t(node)], kind)}});
  std::ranges::stable_sort(tracks, {}, &ModelTrack::node);  // those of one node are shown at once
  return tracks;
}

}  // namespace

std::vector<Ref<AnimationClip>> clipsOf(const ModelData& model) {
  // Both tables are indexed by the model's enums and must keep their order.
  constexpr const char* members[] = {"position", "rotation", "scale"};
  constexpr ClipTrack::Way ways[] = {ClipTrack::Way::Step, ClipTrack::Way::Linear, ClipTrack::Way::Cubic};
  std::vector<Ref<AnimationClip>> clips;
  for (const ModelData::Clip& from : model.clips) {
    auto clip = make<AnimationClip>();
    clip->name = from.name;
    clip->length = from.length;
    for (const ModelTrack& track : wholeTracks(model, from))
      clip->tracks.push_back(
          {model.pathOf(track.node), members[size_t(track.kind)], ways[size_t(track.way)], track.times,
           track.values});
    clips.push_back(clip);
  }
  return clips;
}

ClipBinding::ClipBinding(Ref<AnimationClip> clip, Node& root) : clip_(std::move(clip)) {
  for (uint32_t i = 0; i < clip_->tracks.size(); ++i) {
    const ClipTrack& track = clip_->tracks[i];
    Ref<Node> node = track.path.empty() ? Ref<Node>(&root) : root.child(track.path);
    // Tracks whose node, component or member is not found are left out, so a clip can play on
    // nodes that have only some of its targets.
    if (!node) continue;
    Target target{.kind = Kind::Member, .track = i};
    size_t dot = track.member.find('.');
    if (dot == std::string::npos) {
      // The names must stand in the order of Kind, whose number is taken from the place found.
      static constexpr std::string_view names[] = {"position", "rotation", "euler", "scale"};
      auto name = std::ranges::find(names, track.member);
      if (name == std::end(names)) continue;
      target.kind = Kind(name - names);
      target.object = node;
    } else {
      // "Camera.fieldOfView" splits into class and member. The first component of that class
      // decides, and a property goes before a plain member so that its setter runs.
      const ClassInfo* wanted = findClass(std::string_view(track.member).substr(0, dot));
      for (const Ref<Component>& component : node->components()) {
        const ClassInfo* cls = classOf(*component);
        if (!wanted || !cls || !cls->is(*wanted)) continue;
        target.property = cls->findProperty(track.member.substr(dot + 1));
        target.member = target.property ? nullptr : cls->findMember(track.member.substr(dot + 1));
        target.object = component;
        break;
      }
      if (!target.property && !target.member) continue;
    }
    targets_.push_back(std::move(target));
  }
}

void ClipBinding::show(float time, float weight) {
  if (weight <= 0) return;
  // Tracks of one node mostly stand together: its placement is written once for all of them.
  Node* node = nullptr;
  Placement placement;
  auto write = [&] {
    if (node) node->setLocal(placement);
  };
  for (Target& target : targets_) {
    Object* object = target.object.object();
    if (!object) continue;
    Vec4 value = clip_->tracks[target.track].at(time, target.near);
    if (target.kind == Kind::Member) {
      showMember(target, value, weight);
      continue;
    }
    // The node before is finished here, as `placement` now serves the next one.
    if (object != node) {
      write();
      node = static_cast<Node*>(object);
      placement = node->local();
    }
    switch (target.kind) {
      case Kind::Position:
        placement.position = lerp(placement.position, Vec3(value), weight);
        break;
      case Kind::Scale:
        placement.scale = lerp(placement.scale, Vec3(value), weight);
        break;
      case Kind::Euler:
        value = plain(euler(Vec3(value)));
        [[fallthrough]];
      default:
        // Full weight replaces the turn outright. Below it, mixing starts from the present
        // placement, so showing two clips in turn blends them.
        placement.rotation = weight >= 1 ? turn(value) : lerp(placement.rotation, turn(value), weight);
    }
  }
  write();
}

void ClipBinding::showMember(const Target& target, Vec4 value, float weight) const {
  Object& component = *target.object.object();
  const TypeInfo& type = target.property ? *target.property->type : *target.member->type;
  void* field = nullptr;
  if (target.member) {
    const ClassInfo* cls = classOf(component);
    // The offset counts from the class's own part, which need not begin where the Object does.
    field = static_cast<char*>(cls->fromObject(&component)) + target.member->offset;
  }
  // At full weight the old value has no share and is not read.
  if (weight < 1) {
    Value now = target.property ? target.property->get(component) : type.get(field);
    value = mixed(numbersOf(now), value, weight);
  }
  if (target.member)
    type.set(field, valueOf(value, type));
  else if (target.property->set)
    target.property->set(component, valueOf(value, type));
}

}  // namespace engine
