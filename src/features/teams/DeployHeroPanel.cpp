/*
 * Fills a popup with one hero's attribute values and skills and places it beside a screen point.
 * The attribute rows are chosen once in OnInitialize, and each later refresh only writes into
 * them, so attrs and AttrItems must keep the same order and length. The skill cells are refilled
 * for each hero, from a list that depends on type. SetPosition moves the box sideways only, and
 * OnUpdate pulls it back within the panel when the width has changed.
 */
#include "features/teams/DeployHeroPanel.h"

#include "config/GameConfigMgr.h"
#include "config/Values.h"
#include "core/Actors.h"
#include "features/heroes/HeroModel.h"
#include "framework/Languages.h"

namespace Kiv::UI {

void ArmoryHeroAttrItem::icon(int number) {
  Icon->node().setActive(number > 0);
  Icon->ChangeClipByIndex(number - 1);
}

// Both pairs are switched on every refresh, so a cell whose IsPrimary changes does not leave the
// other style's texts visible.
void ArmoryHeroAttrItem::RefreshView() {
  PrimaryAttrName->node().setActive(IsPrimary);
  PrimaryAttrValue->node().setActive(IsPrimary);
  ForeignAttrName->node().setActive(!IsPrimary);
  ForeignAttrValue->node().setActive(!IsPrimary);
  (IsPrimary ? PrimaryAttrName : ForeignAttrName)->setText(AttrName);
  (IsPrimary ? PrimaryAttrValue : ForeignAttrValue)->setText(AttrValue);
}

// The box

void DeployHeroPanel::OnInitialize() {
  OnTap(BoxColider, {this, &DeployHeroPanel::Close});
  Tips->node().setActive(false);
  InitPawnAttribute();
  EnableUpdateHook();
}

void DeployHeroPanel::InitPawnAttribute() {
  for (auto& [id, row] : GameConfigMgr::Instance()->FindAttributes())
    if (row->type == AttributeType::FOREIGN && row->forceValue != NUMBER_TYPES::NONE &&
        !row->nickName.empty())
      attrs.add(row);
  // One cell per entry of attrs, in the same order; showAttributes pairs the two by index.
  AttrItems.Fill(*this, GetDependency("UI/Hero/ArmoryHeroAttrItem"), ForeignAttr, attrs);
}

void DeployHeroPanel::RefreshView() {
  // Without data the box keeps what it showed last.
  if (!Data().none()) ShowPawnInfo(Data());
}

void DeployHeroPanel::ShowPawnInfo(const Value& data) {
  auto hero = data.as<Ref<DAOHero>>();
  showAttributes(hero);
  showSkills(*hero);
}

void DeployHeroPanel::showAttributes(const Ref<DAOHero>& hero) {
  auto info = make<HeroInfo>(hero);
  for (int i = 0; i < attrs.size(); ++i) {
    AttrItems[i]->AttrName = ToLang(attrs[i]->nickName);
    AttrItems[i]->AttrValue = ConfigExtentions::ToNumString(attrs[i], info->GetAttrValue(attrs[i]->id));
    AttrItems[i]->icon(attrs[i]->icon);
    AttrItems[i]->Refresh();
  }
}

void DeployHeroPanel::showSkills(const DAOHero& hero) {
  // A hero with seven skills shows the first five.
  auto skills = GetHeroSkillData(hero).slice(0, MOST_SKILLS);
  skillItems.Fill(*this, GetDependency(CommSkillItem::LayoutPath), Skills, skills);
  for (int i = 0; i < skills.size(); ++i) {
    auto& item = *skillItems[i];
    // OnSkillHoldPressUpdate reads its value as Ref<DAOSkill>, so param has to hold exactly that.
    item.param = skills[i];
    item.IsOpenLongPress = true;
    item.OnTouchLongPressSuccess = {this, &DeployHeroPanel::OnSkillHoldPressUpdate};
    item.OnTouchPressEnd = {this, &DeployHeroPanel::OnSkillHoldPressEnd};
  }
}

const List<Ref<DAOSkill>>& DeployHeroPanel::GetHeroSkillData(const DAOHero& hero) const {
  if (type == DeployType::PVP_POS_TYPE_ATTACK) return hero.pvpAttackSkills;
  if (type == DeployType::PVP_POS_TYPE_GUARD) return hero.pvpGuardSkills;
  return hero.skills;
}

// What a skill does, while it is held

void DeployHeroPanel::OnSkillHoldPressUpdate(const Value& skill) {
  auto shown = skill.as<Ref<DAOSkill>>();
  LabelSkillDesc->setText(mvc->Find<HeroModel>()->GenerateSkillDescribsion(shown->level, shown->id));
  Tips->node().setActive(true);
  // Killed before alpha is set: a fade-out left running would pull alpha down again and then hide
  // the node under the newly held skill.
  tweensOf(Ref<Image>(Tips)).kill();  // the last one may still fade
  Tips->setAlpha(0);
  ImageExtentions::Alpha(Ref<Image>(Tips), 1, 0.2f);
}

void DeployHeroPanel::OnSkillHoldPressEnd(CommSkillItem&) {
  LabelSkillDesc->setText("");
  // The node is switched off only after the fade; doing it at once would cut the animation short.
  tween(Ref<Image>(Tips), &Graphic::alpha, &Graphic::setAlpha, 0.0f, 0.2f)
      .onDone({this, [this] { Tips->node().setActive(false); }});
}

// Where it stands

void DeployHeroPanel::SetPosition(Vec2 pos) {
  Rect& own = Rect::of(node());
  auto finger = Canvas::toLocal(pos, own);
  if (!finger) return;
  // Measured from the centre, since RecaculatePosition tells left from right by the sign of x and
  // uses one limit for both sides.
  Vec2 place = RecaculatePosition(*finger - own.center());
  Box->setAnchoredPosition({place.x, Box->anchoredPosition().y});
}

/// On a screen that was turned meanwhile it stays in sight.
void DeployHeroPanel::OnUpdate() {
  // A box wider than the panel would give a negative limit, and std::clamp needs its lower bound
  // not above its upper. With 0 the box is centred instead.
  float limit = std::max(Rect::of(node()).width() - Box->width(), 0.0f) / 2;
  Vec2 place = Box->anchoredPosition();
  if (std::abs(place.x) > limit) Box->setAnchoredPosition({std::clamp(place.x, -limit, limit), place.y});
}

// With a panel 1000 wide and a box of 300, limit is 350 and offset is 210. A finger at -200 puts
// the box's centre at 10, so its left edge is at -140, 60 from the finger. In a panel of 600 the
// limit is 150: for a finger at -20 both 190 and -230 are too far, and the box goes to the edge at
// 150.
Vec2 DeployHeroPanel::RecaculatePosition(Vec2 fingerPos) const {
  float width = Box->width(), limit = (Rect::of(node()).width() - width) / 2;
  float side = fingerPos.x <= 0 ? 1 : -1;
  float offset = side * (width / 2 + DISTANCE);
  for (float x : {fingerPos.x + offset, fingerPos.x - offset})
    if (std::abs(x) <= limit) return {x, 0};
  return {side * limit, 0};
}

}  // namespace Kiv::UI
