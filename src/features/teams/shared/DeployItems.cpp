#include "features/teams/shared/DeployItems.h"

#include "features/heroes/shared/HeroLook.h"
#include "framework/Languages.h"
#include "ui/cells/HeroFace.h"

namespace Kiv::UI {

namespace {

void moveToX(const Ref<Text>& label, float x) {
  Vec3 place = label->node().localPosition();
  label->node().setLocalPosition({x, place.y, place.z});
}

}  // namespace

void ShowNameAndJob(const DAOHero& hero, const Ref<Text>& name, const Ref<UIImageClip>& job) {
  auto npc = dynamic_cast<const DAONPC*>(&hero);
  ShowHeroName(name, hero);
  job->node().setActive(!npc);
  if (!npc) job->ChangeClipByIndex(int(hero.jobCategory) - 1);
}

void ShowBenchLevel(const DAOHero& hero, const Ref<Text>& level) {
  moveToX(level, hero.bIsHero ? 13 : 0);
  level->setText(format(ToLang("Lv.{0}"), hero.level));
}

void DeployHeadItem::RefreshView() {
  constexpr float besideTheName = 37;
  auto hero = shown();
  if (!hero) return;
  ShowNameAndJob(*hero, Name, Job);
  Rect::of(node()).setWidth(std::min(Name->preferredWidth(), Name->rect().width()) + besideTheName);
  moveToX(Name, hero->bIsHero ? 57 : 50);
}

void DeployStorageItem::OnInitialize() {
  OnTap(DragObj, {this, [this] { OnClick(*this); }});
  IsSelect(false);
}

void DeployStorageItem::RefreshView() {
  auto shown = hero();
  if (!shown) return;
  ShowFace(*shown, IconEye, IconFace, IconHair);
  ShowNameAndJob(*shown, Name, Job);
  ShowBenchLevel(*shown, Lv);
}

}  // namespace Kiv::UI
