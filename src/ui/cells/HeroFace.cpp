#include "ui/cells/HeroFace.h"

#include "ui/cells/ItemFace.h"

namespace Kiv::UI {

void ShowFace(const DAOHero& hero, const Ref<Image>& eye, const Ref<Image>& face, const Ref<Image>& hair) {
  auto names = FaceLayers(hero);
  const Ref<Image> layers[] = {eye, face, hair};
  for (int i = 0; i < names.size(); ++i) {
    layers[i]->node().setActive(true);
    ShowPicture(layers[i], "Face/" + names[i]);
  }
}

void ShowFace(
    const std::string& address, const Ref<Image>& eye, const Ref<Image>& face, const Ref<Image>& hair) {
  eye->node().setActive(false);
  hair->node().setActive(false);
  face->node().setActive(true);
  ShowPicture(face, address);
}

List<std::string> FaceLayers(const DAOHero& hero) {
  const char* gender = hero.gender == CharacterGender::MALE ? "m" : "f";
  return {format("{0}_eye_{1}_{2}", gender, hero.eye, hero.eyeColor),
          format("{0}_face_{1}_{2}", gender, hero.face, hero.skin),
          format("{0}_hair_{1}_{2}", gender, hero.hair, hero.hairColor)};
}

void ShowWeaponSign(const Ref<Image>& image, HeroJobCategory category) {
  ShowPicture(image, format("Common/Sprite/heroWeaponImg_{0}", int(category)));
}

}  // namespace Kiv::UI
