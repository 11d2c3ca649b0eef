/*
 * Draws one hero's head, whichever kind of data it is given, and reports taps by the head's index.
 * Attack data is first turned into a partial hero, so that a single drawing path serves both
 * kinds.
 */
#include "features/arena/shared/ArenaPlayer.h"

#include "net/records/Arena.h"
#include "ui/cells/HeroFace.h"

namespace Kiv::UI {
namespace {

/// As much of a hero as his head needs.
Ref<DAOHero> heroOf(const AttackHeroData& look) {
  auto hero = make<DAOHero>();
  hero->gender = CharacterGender(look.sex);
  // Jobs come in threes: 1 to 3 give category 1, 4 to 6 give category 2.
  hero->jobCategory = HeroJobCategory(ArenaPlayer::JobCategoryExchangeHeroJob(look.job));
  hero->eye = look.eye;
  hero->eyeColor = look.eyeColor;
  hero->face = look.face;
  hero->skin = look.faceColor;
  hero->hair = look.hair;
  hero->hairColor = look.hairColor;
  return hero;
}

}  // namespace

void ArenaPlayer::OnInitialize() {
  // Index is read at the tap, so it may be set after initialisation.
  OnTap(BgCircle, {this, [this] { OnIconClick(Index); }});
}

void ArenaPlayer::RefreshView() {
  auto look = Data().to<Ref<AttackHeroData>>();
  Ref<DAOHero> hero = look ? heroOf(*look) : Data().to<Ref<DAOHero>>();
  if (!hero) return;
  ShowFace(*hero, IconEye, IconFace, IconHair);
  for (const Ref<UIImageClip>& sign : {Ref<UIImageClip>(HeadIcon), Ref<UIImageClip>(BgClip)}) {
    sign->node().setActive(hero->bIsHero);
    // Categories count from 1, clips from 0.
    sign->ChangeClipByIndex(int(hero->jobCategory) - 1);
  }
  if (NpcBg) NpcBg->setActive(!hero->bIsHero);  // a log's own heads may lack it
}

}  // namespace Kiv::UI
