#include "features/heroes/HeroStrip.h"

#include "core/ClassExtentions.h"
#include "core/UtilTools.h"
#include "features/heroes/HeroModel.h"
#include "features/heroes/shared/HeroLook.h"

namespace Kiv::UI {

void HeroStrip::Fill(MVCViewBase& view, const Ref<Node>& place, const Action<int>& onIconClick) {
  auto& heroes = view.mvc->Find<HeroModel>()->FindAllHero();
  heroIconList.Fill(view, view.GetDependency(HeroIconItem::LayoutPath), place, heroes);
  for (int i = 0; i < heroIconList.size(); ++i) {
    heroIconList[i]->Index = i;
    heroIconList[i]->OnIconClick = onIconClick;
  }
}

Ref<DAOHero> HeroStrip::Select(int index, const UI::View::UIHeroHead& head, const Ref<Node>& marker) {
  auto hero = head.mvc->Find<HeroModel>()->FindHeroByIndex(index);
  if (!hero || index >= heroIconList.size()) return {};
  marker->setParent(heroIconList[index]->SelectObj.get(), Place::Local);
  marker->setLocalPosition(Vec3(0));
  if (auto ring = marker->componentBelow<UIImageClip>()) ring->ChangeClipByIndex(int(hero->jobCategory) - 1);
  bringIntoSight(heroIconList[index]->node());

  ShowWeaponSign(head.ImgJob, hero->jobCategory);
  ShowHeroName(head.HeroName, *hero);
  SetLevel(*head.LabelHeroLevel, hero->level);
  head.JobDesc->setText(hero->GetTag());
  head.ImgExp->setFillAmount(UtilTools::CaculateHeroExpFillAmount(*hero));
  return hero;
}

void HeroStrip::bringIntoSight(Node& face) const {
  auto list = face.componentAbove<ScrollView>();
  if (!list) return;
  rebuildNow(*list->content);  // faces that are new have no place yet
  list->show(Rect::of(face));
}

}  // namespace Kiv::UI
