/*
 * Chooses the pictures for faces, weapon signs, NPC cards, ratings and skill frames, building
 * their names from values of records and tables.
 */
#include "features/heroes/HeroLook.h"

#include "features/heroes/HeroModel.h"
#include "ui/common/ItemFace.h"

namespace Kiv::UI {

// An NPC has one ready face picture, so the layers for eyes and hair are hidden. Both kinds set
// the visibility, since the same widgets may have shown the other kind before.
void ShowFace(const DAOHero& hero, const Ref<Image>& eye, const Ref<Image>& face, const Ref<Image>& hair) {
  auto npc = dynamic_cast<const DAONPC*>(&hero);
  eye->node().setActive(!npc);
  hair->node().setActive(!npc);
  if (npc) {
    auto row = npc->npcInfo();
    return ShowPicture(face, row ? format("Face/f_face_{0}_0", row->npcFace) : "");
  }
  auto names = HeroModel::GenerateHeroFace(hero);
  // The order must match that of the names from GenerateHeroFace.
  const Ref<Image> layers[] = {eye, face, hair};
  for (int i = 0; i < names.size(); ++i) ShowPicture(layers[i], "Face/" + names[i]);
}

void ShowWeaponSign(const Ref<Image>& image, HeroJobCategory category) {
  ShowPicture(image, format("Common/Sprite/heroWeaponImg_{0}", int(category)));
}

void ShowNpcCard(const Ref<Image>& image, int npcId) {
  ShowPicture(image, format("Common/Sprite/npc_card{0}", npcId));
}

// Lights as many as the value says: 3 with five lights gives clips 1, 1, 1, 0, 0. A value above
// the count lights all, and 0 or less lights none.
void ShowRating(const List<Ref<UIImageClip>>& lights, int value) {
  for (int i = 0; i < lights.size(); ++i) lights[i]->ChangeClipByIndex(i < value ? 1 : 0);
}

void SkillFrame::Show(const ConfigNewSkillData& skill) const {
  bool isSquare = HeroModel::SkillFacadeSquare(skill);
  normal->setActive(!isSquare);
  square->setActive(isSquare);
  ShowPicture(isSquare ? squareIcon : icon, "Icon/" + skill.skill_icon);
  (isSquare ? squareFrame : frame)->ChangeClipByIndex(skill.skill_ui_facade >= 5 ? 1 : 0);
}

}  // namespace Kiv::UI
