/*
 * Builds picture addresses for hero faces and weapons, and fills the three layers of a portrait
 * either from a hero's parts or with one whole picture.
 */
#include "battle/hud/Faces.h"

#include "ui/common/ItemFace.h"

namespace Kiv::UI {

std::string FaceAddress(const DAOHero& hero, std::string_view part, int shape, int color) {
  const char* gender = hero.gender == CharacterGender::MALE ? "m" : "f";
  return format("Face/{0}_{1}_{2}_{3}", gender, part, shape, color);
}

std::string WeaponIcon(HeroJobCategory category) {
  return format("Common/Sprite/heroWeaponImg_{0}", int(category));
}

void FaceImages::ShowHero(const DAOHero& hero) const {
  // ShowPortrait() switches eye and hair off, so all three layers are switched on again before
  // they get their pictures.
  for (const Ref<Image>& image : {eye, face, hair}) image->node().setActive(true);
  ShowPicture(eye, FaceAddress(hero, "eye", hero.eye, hero.eyeColor));
  ShowPicture(face, FaceAddress(hero, "face", hero.face, hero.skin));
  ShowPicture(hair, FaceAddress(hero, "hair", hero.hair, hero.hairColor));
}

void FaceImages::ShowPortrait(const std::string& address) const {
  eye->node().setActive(false);
  // Eye and hair would otherwise keep the parts of the last hero and lie over the portrait.
  hair->node().setActive(false);
  face->node().setActive(true);
  ShowPicture(face, address);
}

}  // namespace Kiv::UI
