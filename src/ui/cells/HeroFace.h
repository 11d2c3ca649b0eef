#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"
#include "net/records/Heroes.h"

namespace Kiv::UI {

/// A hero's face, in the three layers that it is drawn in.
void ShowFace(const DAOHero& hero, const Ref<Image>& eye, const Ref<Image>& face, const Ref<Image>& hair);
/// Somebody who has a single picture, such as a monster, in the same place.
void ShowFace(
    const std::string& address, const Ref<Image>& eye, const Ref<Image>& face, const Ref<Image>& hair);
/// The layers of a hero's face below "Face/": eyes, face, hair.
List<std::string> FaceLayers(const DAOHero& hero);
/// The sign of a weapon.
void ShowWeaponSign(const Ref<Image>& image, HeroJobCategory category);

}  // namespace Kiv::UI
