#include "features/heroes/shared/HeroLook.h"

#include "features/heroes/HeroModel.h"
#include "ui/cells/ItemFace.h"

namespace Kiv::UI {

void ShowNpcCard(const Ref<Image>& image, int npcId) {
  ShowPicture(image, format("Common/Sprite/npc_card{0}", npcId));
}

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
