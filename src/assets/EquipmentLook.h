#pragma once
#include "engine/scene.h"
#include "framework/Prelude.h"

namespace Kiv::Game {

/// Where the parts of one piece of equipment lie; empty where there is none.
struct EquipmentAssetAddress {
  std::string equipPrefab;  // a companion's weapon, with its look
  std::string equipMesh, equipMaterial;
  std::string bodyPartMesh, bodyPartMaterial;  // what shows below or instead of it
  bool showBodyPart = false;
  bool useBodyMaterialAsSecondMaterial = false;  // for scripts; `Clear` leaves it
  std::string effect, effectMountPoint;          // the name of a bone

  void Clear();
};

/// What a character has on in one place. It outlives the model that it hangs on.
struct EquipmentAssetEntry {
  int equipmentId = 0;  // for which it was made
  Ref<Node> equipment;  // a weapon; armour is part of the body
  Ref<Node> effect;
  std::string effectAnchor;

  void Remove();
  /// Makes the effect of a look, if it has one.
  void MakeEffect(const EquipmentAssetAddress& look);
  /// Hangs the weapon on a bone of the model. Without that bone it is hidden.
  void PlaceEquipment(const Ref<Node>& skeleton, const std::string& bone) const;
  /// On its bone, else on the weapon, else on the model.
  void PlaceEffect(const Ref<Node>& skeleton) const;
};

}  // namespace Kiv::Game
