/*
 * Keeps the ties between a cut-scene and the objects outside of it as text, so that they can be
 * made again in another scene. MapAssets records name, path and type for each track, and a MapNode
 * for each reference that leads out. BindAssets finds the objects by their paths, sets the
 * references and then binds the tracks. An object renamed or moved in between is not found, and
 * its tie is left as it was.
 */
#include "battle/for_scripts/TimelineAssetsMap.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(Wex::Timeline::MapNode, (), (goPath, compolentName, variableName, refCompolentName, refGoPath))
ENGINE_CLASS(Wex::Timeline::TimelineAssetsMap, (engine::Component), (trackNames, goPaths, types, nodes))

namespace Wex::Timeline {
namespace {

using Type = TimelineAssetsMap::CompolentType;

// Used for recording and for binding alike. A kind without a counterpart is recorded as Unkown
// with an empty path, and BindDirector passes it over.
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

// A binding or reference may be a component or the node itself; paths exist for nodes, so both are
// brought down to the node. Anything else gives null.
Ref<Node> nodeOf(const Ref<Object>& object) {
  if (auto component = object.to<Component>()) return component->nodeOrNull();
  return object.to<Node>();
}

Ref<Component> componentOf(const Node& node, const std::string& name) {
  // The first component with exactly this class name wins.
  for (const Ref<Component>& component : node.components())
    if (className(*component) == name) return component;
  return {};
}

// Keeps setMember away from names that are unknown or belong to a number or a text.
bool holdsObject(const Component& component, const std::string& name) {
  const ClassInfo* type = classOf(component);
  const Member* member = type ? type->findMember(name) : nullptr;
  return member && member->type->kind == TypeKind::Reference;
}

/// What a track of this type needs of the object.
Ref<Object> targetOn(const Ref<Node>& node, Type type) {
  // A lacking animator is added, but a lacking camera brain gives null and leaves the track
  // unbound. The other types take the node itself.
  if (type == Type::Animator) return node->componentOrAdd<Animator>();
  if (type == Type::CameraBrain) return node->component<CameraBrain>();
  return node;
}

}  // namespace

// Where it is made

void TimelineAssetsMap::MapAssets() {
  MapDirectorAssets();
  MapFiledRefrence();
}

void TimelineAssetsMap::MapDirectorAssets() {
  auto player = node().component<TimelinePlayer>();
  // Emptied first, so that mapping again replaces the old record instead of adding to it.
  trackNames.clear();
  goPaths.clear();
  types.clear();
  for (int i = 0; i < player->tracks().size(); ++i) {
    const TimelineTrack& track = player->tracks()[i];
    auto bound = typeOf(track.kind) == Type::Unkown ? nullptr : nodeOf(player->binding(i));
    // All three lists grow for every track, bound or not, because BindDirector uses the track's
    // index for each of them.
    trackNames.add(track.name);
    goPaths.add(bound ? GetSceneObjectPath(*bound) : "");
    types.add(bound ? typeOf(track.kind) : Type::Unkown);
  }
}

void TimelineAssetsMap::MapFiledRefrence() {
  nodes.clear();
  std::string path = GetSceneObjectPath(node());
  MapFieldRefrence(node(), path, path + "/");
}

void TimelineAssetsMap::MapFieldRefrence(
    const Node& object, const std::string& path, const std::string& root) {
  for (const Ref<Component>& component : object.components()) {
    const ClassInfo* type = classOf(*component);
    // Without class information there are no members to go through.
    if (!type) continue;
    for (const Member& member : type->allMembers()) {
      if (member.type->kind != TypeKind::Reference) continue;
      Value value = *getMember(*component, member.name);
      auto target = value.to<Ref<Object>>();
      AddNode(path, className(*component), member.name, target ? className(*target) : "",
              GetRefGoPath(value, root));
    }
  }
  // The path grows with each level while root stays the same, as it marks the border between
  // inside and outside.
  for (const Ref<Node>& child : object.children()) MapFieldRefrence(*child, path + "/" + child->name, root);
}

/// What lies inside of the cut-scene itself keeps its references anyway.
std::string TimelineAssetsMap::GetRefGoPath(const Value& value, const std::string& root) {
  auto target = nodeOf(value.to<Ref<Object>>());
  if (!target) return {};
  std::string path = GetSceneObjectPath(*target);
  // The added slash makes whole names count. With root "/Cut/", both "/Cut" and "/Cut/Actor" are
  // inside and give an empty path, while "/Cut2/Actor" is outside and is kept.
  return (path + "/").starts_with(root) ? "" : path;
}

void TimelineAssetsMap::AddNode(
    const std::string& goPath, const std::string& compolentName, const std::string& variableName,
    const std::string& typeName, const std::string& refGoPath) {
  // An empty path stands for a null reference or one that stays inside, and neither needs to be
  // found again.
  if (trimmed(refGoPath).empty()) return;
  auto link = nodes.add(make<MapNode>());
  link->goPath = goPath;
  link->compolentName = compolentName;
  link->variableName = variableName;
  link->refCompolentName = typeName;
  link->refGoPath = refGoPath;
}

// Where it is played

void TimelineAssetsMap::BindAssets() {
  BindSceneObjectRefence();
  BindDirector();
}

/// The names come from content, so they reach only references, and only those of the cut-scene's own parts.
void TimelineAssetsMap::BindSceneObjectRefence() {
  for (const Ref<MapNode>& link : nodes) {
    auto from = FindSceneObject(link->goPath), to = FindSceneObject(link->refGoPath);
    auto component = from && from->isBelow(node()) ? componentOf(*from, link->compolentName) : nullptr;
    // A link that cannot be resolved is skipped alone, and the rest are still set.
    if (!component || !to || !holdsObject(*component, link->variableName)) continue;
    bool isObject = link->refCompolentName.empty() || link->refCompolentName == classOf<Node>().name;
    Value target = isObject ? Value(to) : Value(componentOf(*to, link->refCompolentName));
    setMember(*component, link->variableName, target);
  }
}

void TimelineAssetsMap::BindDirector() {
  auto player = node().component<TimelinePlayer>();
  // Track and record may differ in length: with 5 tracks, 4 names, 4 paths and 3 types, only the
  // first 3 tracks are looked at.
  int recorded = std::min({player->tracks().size(), trackNames.size(), goPaths.size(), types.size()});
  for (int i = 0; i < recorded; ++i) {
    const TimelineTrack& track = player->tracks()[i];
    // Name and type must still match at the same index, so a track that was moved or replaced
    // after mapping does not get another one's object.
    bool same = track.name == trackNames[i] && types[i] != Type::Unkown && types[i] == typeOf(track.kind);
    auto object = same ? FindSceneObject(goPaths[i]) : nullptr;
    if (auto target = object ? targetOn(object, types[i]) : nullptr) player->bind(i, target);
  }
}

Ref<Node> TimelineAssetsMap::FindSceneObject(const std::string& path) {
  for (const Ref<Node>& root : rootNodes()) {
    std::string start = "/" + root->name;
    if (path == start) return root;
    // For "/Stage/Hero/Arm" and the root Stage, start is "/Stage" with 6 characters, so the child
    // sought is "Hero/Arm". The slash keeps a root "Stage" from answering for "/Stage2/Hero". The
    // search ends here even if the child is lacking.
    if (path.starts_with(start + "/")) return root->child(path.substr(start.size() + 1));
  }
  // Also reached by the empty path of an unbound track, which no root matches.
  return {};
}

}  // namespace Wex::Timeline
