#include "features/heroes/shared/HeroListItem.h"

#include "config/GameConfigMgr.h"
#include "features/heroes/npc/NPCModel.h"
#include "features/heroes/shared/HeroLook.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

void HeroListItem::OnInitialize() { OnTap(itemPress, {this, &HeroListItem::OnHeroItenClick}); }

void HeroListItem::RefreshView() {
  auto hero = Data().to<Ref<DAOHero>>();
  emptyBg->setActive(!hero);
  itemGroup->setActive(bool(hero));
  if (!hero) return;
  auto npc = Data().to<Ref<DAONPC>>();
  npcBg->node().setActive(bool(npc));
  iconParent->setActive(!npc);
  ShowHeroName(nameText, *hero);
  if (npc) {
    ShowNpcCard(npcBg, npc->npcId);
  } else {
    ShowFace(*hero, IconEye, IconFace, IconHair);
    BgClip->ChangeClipByIndex(int(hero->jobCategory));
  }
  heroLvText->setText(std::to_string(hero->level));
  ProgressVal->setFillAmount(ratio(hero->exp, hero->totalExp));
}

// In the hero panel NPC heroes follow the heroes.
void HeroListItem::OnHeroItenClick() {
  auto hero = Data().to<Ref<DAOHero>>();
  if (!hero) return;
  auto heroes = mvc->Find<HeroModel>();
  auto target = make<ConfigJumpPoint>();
  target->level2 =
      hero->bIsHero ? heroes->FindHeroIndex(hero->id)
                    : heroes->FindAllHero().size() + mvc->Find<NPCModel>()->FindNPCIndex(hero->id);
  target->level3 = -1;
  NotifyHelper::Send(GameNotifyIds::SHOW_ARMORY, target);
}

}  // namespace Kiv::UI
