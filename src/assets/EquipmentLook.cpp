/*
 * Hangs a character's weapon and effect on the bones of whichever model it has now, so that the
 * nodes held in an entry can move to a new skeleton when the model is rebuilt.
 */
#include "assets/EquipmentLook.h"

#include "assets/ActorAssetProvider.h"

namespace Kiv::Game {
namespace {

void hang(const Ref<Node>& thing, const Ref<Node>& place) {
  thing->setParent(place.get(), Place::Local);
  thing->setLocalPosition(Vec3(0));
  thing->setLocalRotation(Quat(1, 0, 0, 0));
}

}  // namespace

void EquipmentAssetAddress::Clear() {
  *this = {.useBodyMaterialAsSecondMaterial = useBodyMaterialAsSecondMaterial};
}

void EquipmentAssetEntry::Remove() {
  // The field is emptied before its node is destroyed, so a second call finds nothing left to do.
  for (Ref<Node>* thing : {&equipment, &effect})
    if (auto old = std::exchange(*thing, nullptr)) destroyNow(old);
}

void EquipmentAssetEntry::MakeEffect(const EquipmentAssetAddress& look) {
  effectAnchor = look.effectMountPoint;
  effect = ActorAssetProvider::BorrowSceneObject(look.effect);
}

void EquipmentAssetEntry::PlaceEquipment(const Ref<Node>& skeleton, const std::string& bone) const {
  if (!equipment) return;
  auto hand = bone.empty() ? nullptr : skeleton->descendant(bone);
  // Without the bone it still goes below the skeleton, to have a parent there.
  hang(equipment, hand ? hand : skeleton);
  equipment->setActive(bool(hand));
}

void EquipmentAssetEntry::PlaceEffect(const Ref<Node>& skeleton) const {
  if (!effect) return;
  auto anchor = effectAnchor.empty() ? nullptr : skeleton->descendant(effectAnchor);
  hang(effect, anchor ? anchor : equipment ? equipment : skeleton);
}

}  // namespace Kiv::Game
