/*
 * Puts a hero's model together from loaded assets: skeleton, one combined mesh for body and
 * clothes, weapons, effects and face. `CollectDependences` brings `displayData` in step with the
 * hero, and `OnConstruct` later builds from that copy. A build takes a new skeleton, while weapons
 * and effects live on in `oldAsset` and are hung over, being made anew when the piece in their
 * slot has changed. The old skeleton is destroyed late, after the new animators have taken up
 * where its own were.
 */
#include "assets/HeroConstructer.h"

#include "engine/core/class_tables.h"
#include "engine/render.h"

ENGINE_CLASS(Kiv::Game::HeroConstructer, (Kiv::Game::GameCharacter), (hero))

namespace Kiv::Game {
namespace {

/// The first skinned mesh of a template. Templates are read, not instantiated: only the mesh is wanted.
struct SkinnedMesh {
  Ref<Mesh> mesh;
  std::vector<std::string> bones;
  size_t materials = 0;

  explicit operator bool() const { return bool(mesh); }
};

// Searches a node before its children and stops at the first renderer with a mesh; one without a
// mesh is passed over.
SkinnedMesh skinnedMeshOf(const NodePlan& plan) {
  for (const NodePlan::ComponentPlan& component : plan.components) {
    if (component.cls != classOf<SkinnedMeshRenderer>().name) continue;
    SkinnedMesh found;
    for (const auto& [name, value] : component.members) {
      if (name == "mesh") found.mesh = value.to<Ref<Mesh>>();
      if (name == "materials") found.materials = value.items().size();
      if (name != "bones") continue;
      for (const Value& bone : value.items()) {
        std::string path = bone.as<std::string>();
        // Bones are matched by their last name: root/hips/spine becomes spine. Without a slash the
        // position wraps to 0 and the whole name stays.
        found.bones.push_back(path.substr(path.find_last_of('/') + 1));
      }
    }
    if (found) return found;
  }
  for (const NodePlan& child : plan.children)
    if (auto found = skinnedMeshOf(child)) return found;
  return {};
}

void collectByName(const Ref<Node>& node, Map<std::string, Ref<Node>>& bones) {
  // Where two nodes share a name, the one met first is kept, parents before children.
  if (!bones.has(node->name)) bones.set(node->name, node);
  for (const Ref<Node>& child : node->children()) collectByName(child, bones);
}

}  // namespace

const List<HeroPart> HeroConstructer::HERO_BODY_PARTS{
    HeroPart::Head, HeroPart::Hand, HeroPart::Body, HeroPart::Feet};

/// The one mesh of a body and its clothes, growing piece by piece.
struct HeroConstructer::Body {
  explicit Body(const Ref<Node>& skeleton) : skeleton(skeleton) { collectByName(skeleton, joints); }

  void add(const std::string& mesh, const std::string& first, const std::string& second = {}) {
    if (mesh.empty() || first.empty()) return;
    auto asset = ActorAssetProvider::GetAsset<Template>(mesh);
    auto piece = asset ? skinnedMeshOf(asset->plan) : SkinnedMesh();
    if (!piece) return logWarning("hero: nothing to wear at " + mesh);
    materials.add(ActorAssetProvider::GetAsset<Material>(first));
    // The second material is added when the piece has a place for it: two materials in the
    // template and a body material give two entries, one material gives one.
    if (piece.materials > 1 && !second.empty()) materials.add(ActorAssetProvider::GetAsset<Material>(second));
    // Every part becomes a piece with its own full run of bones, so 2 parts on 40 bones add 2
    // pieces and 80 entries.
    for (int part = 0; part < int(piece.mesh->parts.size()); ++part) {
      pieces.add({piece.mesh, part});
      // The place of an unknown bone is kept, or all later ones would move the wrong parts.
      for (const std::string& bone : piece.bones) bones.add(joints.orElse(bone, skeleton));
    }
  }

  void finish() {
    if (auto old = skeleton->component<SkinnedMeshRenderer>()) destroyNow(old);
    auto renderer = skeleton->add<SkinnedMeshRenderer>();
    renderer->mesh = combine(pieces);
    renderer->bones = std::move(bones);
    renderer->materials = std::move(materials);
  }

  Ref<Node> skeleton;
  Map<std::string, Ref<Node>> joints;
  List<MeshPiece> pieces;
  List<Ref<Node>> bones;
  List<Ref<Material>> materials;
};

Ref<HeroConstructer> HeroConstructer::NewHeroConstructer(
    const Ref<DAOHero>& hero, const Ref<Node>& parent, const std::string& name, bool isFashion) {
  auto made = NewNode(name.empty() ? "hero" : name, parent.get())->add<HeroConstructer>();
  made->displayData.SyncFrom(hero, isFashion);
  made->characterType = CharacterType::HERO;
  made->hero = hero;
  return made;
}

void HeroConstructer::CollectDependences(Set<std::string>& address, bool skipExist, bool isFashion) {
  displayData.SyncFrom(hero, isFashion);
  // `skipExist` arrives there as `ignoreCache`: true adds what is loaded already too.
  HeroAssetAddress::GetPreloadAddress(displayData, address, skipExist);
}

void HeroConstructer::OnConstruct() {
  std::string address = HeroAssetAddress::GetSkeletonAddress(displayData);
  auto skeleton = ActorAssetProvider::BorrowSceneObject(address, &node());
  int layer = node().layer;
  if (!skeleton) {
    skeleton = ActorAssetProvider::StandInFor(address, &node());
    placeBelongings(skeleton);  // or they would go with the old one
    replaceSkeleton(skeleton);
    return SetLayer(layer);
  }

  Body body(skeleton);
  addClothes(body);
  body.finish();
  takeUpWeapons();
  placeBelongings(skeleton);

  // Still needed for the state of its animators; `replaceSkeleton` destroys it further down.
  auto old = Skeleton ? Ref<Node>(&Skeleton->node()) : nullptr;
  CreateAndRestoreAnimator(skeleton, HeroAssetAddress::GetAnimCtrlAddress(displayData), old);
  addFace(skeleton, old);
  replaceSkeleton(skeleton);
  SetLayer(layer);
}

void HeroConstructer::addClothes(Body& body) {
  for (HeroPart part : HERO_BODY_PARTS) {
    EquipmentAssetAddress look;
    HeroAssetAddress::GetEquipmentAddress(displayData, part, look);
    body.add(look.bodyPartMesh, look.bodyPartMaterial);
    body.add(look.equipMesh, look.equipMaterial, look.bodyPartMaterial);

    EquipmentAssetEntry& entry = entryOf(part);
    int piece = displayData.EquipmentOf(part);
    // Stores the new id and compares the one before: from 12 to 12 the effect stays, from 12 to 15
    // it is made anew. The mesh is joined afresh in either case, since the skeleton is new.
    if (std::exchange(entry.equipmentId, piece) == piece) continue;
    entry.Remove();
    entry.MakeEffect(look);
  }
}

void HeroConstructer::takeUpWeapons() {
  int weapon = displayData.equipWeapon;
  // The id in the left hand's entry stands for both hands, also for a weapon held in the right one
  // alone.
  if (std::exchange(entryOf(HeroPart::LeftWeapon).equipmentId, weapon) == weapon) return;
  for (HeroPart hand : {HeroPart::LeftWeapon, HeroPart::RightWeapon}) {
    EquipmentAssetEntry& entry = entryOf(hand);
    entry.Remove();
    EquipmentAssetAddress look;
    HeroAssetAddress::GetWeaponAddress(displayData, hand, look);
    auto material = ActorAssetProvider::GetAsset<Material>(look.equipMaterial);
    // The former weapon is gone by now, so a hand without material or mesh stays empty.
    if (!material) continue;
    entry.equipment = ActorAssetProvider::BorrowSceneObject(look.equipMesh);
    if (!entry.equipment) continue;
    if (auto renderer = entry.equipment->componentBelow<MeshRenderer>()) renderer->setMaterial(material);
    entry.MakeEffect(look);
  }
}

void HeroConstructer::placeBelongings(const Ref<Node>& skeleton) {
  entryOf(HeroPart::LeftWeapon).PlaceEquipment(skeleton, "tag_hand_left");
  entryOf(HeroPart::RightWeapon).PlaceEquipment(skeleton, "tag_hand_right");
  for (const EquipmentAssetEntry& entry : oldAsset) entry.PlaceEffect(skeleton);
}

void HeroConstructer::addFace(const Ref<Node>& skeleton, const Ref<Node>& old) {
  HeroAssetAddress::Head head = HeroAssetAddress::GetHeadAddress(displayData);
  auto bone = skeleton->descendant("Bone_Head");
  auto face = bone ? ActorAssetProvider::BorrowSceneObject(head.face, bone.get()) : nullptr;
  if (!face) return logWarning("hero: no face at " + head.face);
  auto paint = [&](const char* part, const std::string& material) {
    auto shown = face->child(part);
    auto renderer = shown ? shown->component<Renderer>() : nullptr;
    if (renderer) renderer->setMaterial(ActorAssetProvider::GetAsset<Material>(material));
  };
  paint("head/eye", head.eyeMaterial);
  paint("head/face", head.faceMaterial);
  // Starting from the head bone leads to the animator of the old face; the one of the body lies
  // above it.
  auto oldBone = old ? old->descendant("Bone_Head") : nullptr;
  CreateAndRestoreAnimator(face, HeroAssetAddress::GetFaceAnimCtrlAddress(displayData), oldBone);
}

void HeroConstructer::replaceSkeleton(const Ref<Node>& skeleton) {
  if (Skeleton) {
    auto old = Ref<Node>(&Skeleton->node());
    skeleton->setLocalPosition(old->localPosition());
    skeleton->setLocalRotation(old->localRotation());
    destroyNow(old);
  }
  Skeleton = skeleton->componentOrAdd<GameActor>();
  Skeleton->ActorType = characterType;
  // Comes after the face is in place, so that its animator is gathered too.
  Skeleton->Refresh();
}

void HeroConstructer::CreateAndRestoreAnimator(
    const Ref<Node>& go, const std::string& ctrlAddr, const Ref<Node>& oldGo) {
  auto animator = go->componentOrAdd<Animator>();
  animator->setController(ActorAssetProvider::GetAsset<AnimatorController>(ctrlAddr));
  auto before = oldGo ? oldGo->componentBelow<Animator>() : nullptr;
  // Goes on at the same share of the state: one that was 0.4 through starts at 0.4 in the new
  // model.
  if (before && !before->state().empty()) animator->play(before->state(), 0, before->normalizedTime());
}

}  // namespace Kiv::Game
