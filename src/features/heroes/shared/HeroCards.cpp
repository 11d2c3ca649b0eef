#include "features/heroes/shared/HeroCards.h"

#include "config/GameConfigMgr.h"
#include "core/ClassExtentions.h"
#include "features/heroes/HeroModel.h"
#include "features/heroes/shared/HeroLook.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

// The summary

namespace {

void bindInfoClick(const UI::View::UIHeroSimpleInfoView& view, const Action<>& click) {
  OnTap(view.ButtonInfo, click);
  OnTap(view.Bg, click);
}

}  // namespace

void HeroSimpleInfoView::OnInitialize() {
  bindInfoClick(*this, {this, [this] { OnInfoClick(); }});
}

void HeroSimpleInfoView::Hero(const Ref<DAOHero>& hero) {
  info = make<HeroInfo>(hero);
  Refresh();
}

void HeroSimpleInfoView::RefreshView() {
  if (!info) return;
  Attack->setText(":  " + ToTNumber(info->Attack()));
  Hp->setText(":  " + ToTNumber(info->Hp()));
  Defence->setText(":  " + ToTNumber(info->Armor()));
}

void HeroSimpleInfo::OnInitialize() {
  bindInfoClick(*this, {this, [this] { OnInfoClick(info); }});
}

void HeroSimpleInfo::Hero(const Ref<DAOHero>& hero) {
  info = make<HeroInfo>(hero);
  Refresh();
}

void HeroSimpleInfo::RefreshView() {
  if (!info) return;
  auto show = [](const Ref<Text>& label, const Ref<UIImageClip>& icon, AttributeName attribute, int value) {
    label->setText(format(":  {0}", value));
    if (auto row = GameConfigMgr::Instance()->FindAttrName(int(attribute)))
      icon->ChangeClipByIndex(row->icon - 1);
  };
  show(Attack, AttackIcon, AttributeName::Atk, info->Attack());
  show(Hp, HpIcon, AttributeName::Hp, info->Hp());
  show(Defence, DefenceIcon, AttributeName::Armor, info->Armor());
}

// What a job or a skill asks for

void HeroOccRequireLevel::InitWithAbilityUnlockData(
    const DAOHero& hero, HeroJob, const ConfigAbilityItem& item) {
  auto weapons = item.iWeaponId();
  requirement->setText(weapons.empty() ? "UI_TEXT_COMINGSOON" : "UI_SWITCH_LOCK_CONDITION");
  fill(hero, weapons, item.iOccLevel());
}

// Weapons stand in the same column as the levels that other rows ask for. A level that has been reached needs
// no word.
void HeroOccRequireLevel::InitWithOccupationSwitchData(
    const DAOHero& hero, const ConfigOccupationSwitch& row) {
  using enum OccupationUnlockType;
  auto weapons = row.unlockType == Occupation ? row.iUnlockVal1() : List<int>();
  fill(hero, weapons, row.iUnlockVal2());
  bool isReached =
      row.unlockType != Occupation && mvc->Find<HeroModel>()->CheckJobUnlock(row.occupationID, hero);
  requirement->node().setActive(!isReached && !row.unlockVal1.empty());
  if (row.unlockType == HeroLevel) requirement->setText(ToLang("TEXT_HERO_LEVEL") + " " + row.unlockVal1);
  if (row.unlockType == AccountLevel)
    requirement->setText(format(ToLang("TEXT_BUIDING_UNLOCK_NEEDACCOUNT"), row.unlockVal1));
}

void HeroOccRequireLevel::fill(const DAOHero& hero, const List<int>& weapons, const List<int>& levels) {
  const std::pair<const Child<Text>*, const Child<UIImageClip>*> places[] = {
      {&jobName1, &ImgOccLevel1}, {&jobName2, &ImgOccLevel2}};
  douhao->setActive(weapons.size() > 1);
  for (int i = 0; i < maxRequireNum; ++i) {
    auto [label, rank] = places[i];
    bool isUsed = weapons.hasIndex(i);
    (*label)->node().setActive(isUsed);
    (*rank)->node().setActive(isUsed);
    if (!isUsed) continue;
    int needed = levels.hasIndex(i) ? levels[i] : 0;
    std::string name = ToLang(format("HERO_JOB_NAME_{0}", weapons[i]));
    bool isLacking = hero.weaponProficiencies && hero.GetWeaponProficiency(weapons[i])->occLevel < needed;
    (*label)->setText(format(isLacking ? " <color=#FF6464>{0}</color> " : " {0} ", name));
    (*rank)->ChangeClipByIndex(needed);
  }
}

// Faces

void HeroIconItem::OnInitialize() {
  OnTap(BgCircle, {this, [this] { OnIconClick(Index); }});
}

void HeroIconItem::RefreshView() {
  auto hero = shown();
  if (!hero) return logError("HeroIconItem数据异常");
  ShowFace(*hero, IconEye, IconFace, IconHair);
  HeadIcon->ChangeClipByIndex(int(hero->jobCategory) - 1);
  BgClip->ChangeClipByIndex(int(hero->jobCategory) - 1);
}

void BattleHeroHead::OnInitialize() { OnTap(root(), {this, &BattleHeroHead::_OnClick}); }

void BattleHeroHead::RefreshView() {
  hero = shown();
  if (!hero) return;
  Job->ChangeClipByIndex(int(hero->jobCategory) - 1);
  ShowHeroName(Name, *hero);
  SetLevel(*Lv, hero->level);
}

}  // namespace Kiv::UI
