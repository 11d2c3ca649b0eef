#include "features/heroes/shared/HeroLook.h"

#include "config/GameConfigMgr.h"
#include "framework/Languages.h"
#include "ui/cells/ItemFace.h"
#include "ui/widgets/ChosenName.h"

namespace Kiv::UI {

void ShowHeroName(const Ref<Text>& label, const DAOHero& hero) {
  auto npc = dynamic_cast<const DAONPC*>(&hero);
  auto row = npc ? npc->npcInfo() : nullptr;
  ShowChosenName(label, row ? ToLang(row->name) : hero.name);
}

void ShowNpcCard(const Ref<Image>& image, int npcId) {
  ShowPicture(image, format("Common/Sprite/npc_card{0}", npcId));
}

Ref<ConfigNewSkillData> NpcSkill(const ConfigNPCInfo& npc, int number) {
  if (!npc.skillId.hasIndex(number)) return {};
  return GameConfigMgr::Instance()->FindNewSkillData(npc.skillId[number]);
}

void ShowNpcSkills(const List<Ref<Image>>& icons, const ConfigNPCInfo& npc) {
  for (int i = 0; i < icons.size(); ++i) {
    auto skill = NpcSkill(npc, i + 1);
    icons[i]->node().setActive(bool(skill));
    if (skill && !skill->skill_icon.empty()) ShowPicture(icons[i], "Icon/" + skill->skill_icon);
  }
}

void ShowRating(const List<Ref<UIImageClip>>& lights, int value) {
  for (int i = 0; i < lights.size(); ++i) lights[i]->ChangeClipByIndex(i < value ? 1 : 0);
}

}  // namespace Kiv::UI
