/*
 * Writes down, as paths and names, which scene objects a cut-scene refers to, and later finds them
 * again. MapAssets records the bindings of the tracks in three parallel lists and the fields of
 * components in `nodes`; BindAssets reads both back and sets fields and bindings anew. A path that
 * no longer leads anywhere leaves its field or track as it is.
 */
#include "battle/actors/TimelineAssetsMap.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(Wex::Timeline::MapNode, (), (goPath, compolentName, variableName, refCompolentName, refGoPath))
ENGINE_CLASS(Wex::Timeline::TimelineAssetsMap, (engine::Component), (trackNames, goPaths, types, nodes))

namespace Wex::Timeline {
namespace {

using Type = TimelineAssetsMap::CompolentType;

// Kinds that end up as Unkown, such as signal and control tracks, are neither recorded nor bound
// again here.
Type typeOf(TrackKind kind) {
  switch (kind) {
    case TrackKind::Animation:
      return Type::Animator;
    case TrackKind::Activation:
      return Type::SceneObject;
    case TrackKind::Sound:
      return Type::AudioSource;
    case TrackKind::Shot:
      return Type::CameraBrain;
    default:
      return Type::Unkown;
  }
}

Ref<Node> nodeOf(const Ref<Object>& object) {
  if (auto component = object.to<Component>()) return component->nodeOrNull();
  return object.to<Node>();
}

Ref<Component> componentOf(const Node& node, const std::string& name) {
  for (const Ref<Component>& component : node.components())
    if (className(*component) == name) return component;
  return {};
}

/// What a track of this type needs of the object.
Ref<Object> targetOn(const Ref<Node>& node, Type type) {
  // An Animator is added when the node has none, while a missing CameraBrain gives null and leaves
  // the track unbound. Other types are bound to the node itself.
  if (type == Type::Animator) return node->componentOrAdd<Animator>();
  if (type == Type::CameraBrain) return node->component<CameraBrain>();
  return node;
}

}  // namespace

void TimelineAssetsMap::MapAssets() {
  auto player = node().component<TimelinePlayer>();
  trackNames.clear();
  goPaths.clear();
  types.clear();
  // Entry i of the three lists belongs to track i. A track with nothing to record still gets an
  // empty path and Unkown, or the later entries would slip to the wrong tracks.
  for (int i = 0; i < player->tracks().size(); ++i) {
    const TimelineTrack& track = player->tracks()[i];
    auto bound = typeOf(track.kind) == Type::Unkown ? nullptr : nodeOf(player->binding(i));
    trackNames.add(track.name);
    goPaths.add(bound ? GetSceneObjectPath(*bound) : "");
    types.add(bound ? typeOf(track.kind) : Type::Unkown);
  }
  nodes.clear();
  MapFieldRefrence(node());
}

/// What lies inside of the cut-scene itself keeps its references anyway.
void TimelineAssetsMap::MapFieldRefrence(const Node& from) {
  for (const Ref<Component>& component : from.components()) {
    const ClassInfo* type = classOf(*component);
    if (!type || component == this) continue;
    for (const Member& member : type->allMembers()) {
      auto value = getMember(*component, member.name);
      Ref<Object> object = value && value->isObject() ? value->as<Ref<Object>>() : nullptr;
      auto target = nodeOf(object);
      if (!target || target->isBelow(node())) continue;
      auto link = make<MapNode>();
      link->goPath = GetSceneObjectPath(from);
      link->compolentName = className(*component);
      link->variableName = member.name;
      // An empty name marks a field that refers to the node itself and not to one of its
      // components; BindAssets tells the two apart by it.
      link->refCompolentName = object.is<Node>() ? "" : className(*object);
      link->refGoPath = GetSceneObjectPath(*target);
      nodes.add(link);
    }
  }
  for (const Ref<Node>& child : from.children()) MapFieldRefrence(*child);
}

void TimelineAssetsMap::BindAssets() {
  for (const Ref<MapNode>& link : nodes) {
    auto from = FindSceneObject(link->goPath), to = FindSceneObject(link->refGoPath);
    auto component = from ? componentOf(*from, link->compolentName) : nullptr;
    if (!component || !to) continue;
    Value target =
        link->refCompolentName.empty() ? Value(to) : Value(componentOf(*to, link->refCompolentName));
    setMember(*component, link->variableName, target);
  }
  auto player = node().component<TimelinePlayer>();
  // The tracks may have changed since they were mapped, so the shorter length counts, and a track
  // whose name or kind differs from its entry is skipped.
  for (int i = 0; i < std::min(player->tracks().size(), goPaths.size()); ++i) {
    const TimelineTrack& track = player->tracks()[i];
    bool same = track.name == trackNames[i] && types[i] != Type::Unkown && types[i] == typeOf(track.kind);
    auto object = same ? FindSceneObject(goPaths[i]) : nullptr;
    if (auto target = object ? targetOn(object, types[i]) : nullptr) player->bind(i, target);
  }
}

Ref<Node> TimelineAssetsMap::FindSceneObject(const std::string& path) {
  for (const Ref<Node>& root : rootNodes()) {
    std::string start = "/" + root->name;
    if (path == start) return root;
    // For "/Stage/Hero/Hand" the root Stage is asked for its child "Hero/Hand". The added slash
    // keeps a root named Stage from claiming "/Stage2/Hero".
    if (path.starts_with(start + "/")) return root->child(path.substr(start.size() + 1));
  }
  return {};
}

}  // namespace Wex::Timeline
