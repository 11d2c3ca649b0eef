/*
 * Lets the player pick experience items for a hero and previews level, bar and attributes before
 * anything is sent. Picks live in useDic and their experience in addTotalExp; a change to them
 * recalculates the level and redraws. Confirming starts a timed effect in which OnUpdate raises
 * the bar, and only then OnUseExpItems hands the picks over. Afterwards a refresh with new data
 * clears them, or ShowPicked restores the preview and keeps them.
 */
#include "features/heroes/HeroExpPanel.h"

#include "config/GameConfigMgr.h"
#include "core/AccountModel.h"
#include "engine/media.h"
#include "features/heroes/shared/HeroLook.h"
#include "framework/Languages.h"
#include "framework/LumoTimer.h"
#include "ui/widgets/Look.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

namespace {

constexpr int heroExperience = 2;  // a sub type of items
constexpr int highestLevel = 40;
constexpr float effectSeconds = 1.2f, effectStep = 0.03f;  // a step is a frame's

int expOf(const CommonSimpleBox& cell) {
  return GameConfigMgr::Instance()->FindItem(cell.configId)->attrValue;
}

}  // namespace

void HeroExpPanel::OnInitialize() {
  OnTap(BtnClose, {this, [this] { viewManager()->CloseView(*this); }});
  OnTap(BtnConfirm, {this, &HeroExpPanel::UseExpItem});
  OnTap(BtnReset, {this, &HeroExpPanel::ResetExpItem});
  effectMask->setActive(false);
  for (auto& item : GameConfigMgr::Instance()->FindItems(GlobalCategory::GOODS_EXP, heroExperience, {}, 0)) {
    auto cell =
        InstantiateViewComponent<CommonSimpleBox>(GetDependency(CommonSimpleBox::LayoutPath), ItemGroup);
    cell->RefreshFirstCell(item);
    cell->OnSelect = {this, &HeroExpPanel::AddUseItem};
    cell->OnArrowSelect = {this, &HeroExpPanel::SubUseItem};
    expItems.add(cell);
  }
  attrItems = MakeAttrRows<HeroExpPanelAttrItem>(*this, "UI/Hero/HeroExpPanelAttrItem", attributeGroup);
  EnableUpdateHook();
}

void HeroExpPanel::RefreshView() {
  auto shown = Data().to<Ref<DAOHero>>();
  if (!shown) return;
  hero = shown;
  ShowWeaponSign(Job, hero->jobCategory);
  ShowHeroName(Name, *hero);
  ShowFace(*hero, IconEye, IconFace, IconHair);
  for (auto& cell : expItems) {
    // Needed before ResetExpItem, which draws each cell from its count.
    cell->count = mvc->Find<AccountModel>()->FindItemAmountByConfig(cell->configId);
    cell->SetGray(cell->count < 1);
  }
  ResetExpItem();
}

// Picking

bool HeroExpPanel::CheckUseFakeExpItem(int have, int alreadyUse) {
  // The first limit met is the one told: items owned, then the level the account allows, then the
  // end of the table. It goes by fakeLevel, so earlier picks use up the room.
  auto account = mvc->Find<AccountModel>();
  if (alreadyUse >= have)
    OnShowPopupMsg("UI_HERO_ADD_EXP_ITEM_LIMIT");
  else if (fakeLevel >= account->GetCurrHeroMaxLevel())
    OnShowPopupMsg(
        account->WouldHeroesGrowInLargerCastle() ? "UI_HERO_ADD_EXP_LIMIT" : "UI_HERO_ADD_EXP_MAX_LEVEL");
  else if (fakeLevel >= highestLevel || !fakeNextHeroLevel)
    OnShowPopupMsg("UI_HERO_ADD_EXP_MAX_LEVEL");
  else
    return true;
  return false;
}

void HeroExpPanel::AddUseItem(CommonSimpleBox& cell) {
  if (bShowEffect || !CheckUseFakeExpItem(cell.count, useDic.orElse(cell.configId, 0))) return;
  ++useDic.ensure(cell.configId);
  AddFakeExp(expOf(cell));
  RefreshUseCount(cell);
  SwitchBtnShow();
}

void HeroExpPanel::SubUseItem(CommonSimpleBox& cell) {
  if (bShowEffect || !useDic.has(cell.configId)) return;
  // An entry of 0 must not stay: SwitchBtnShow goes by whether useDic is empty, and its keys are
  // what is sent.
  if (--useDic[cell.configId] == 0) useDic.remove(cell.configId);
  SubFakeExp(expOf(cell));
  RefreshUseCount(cell);
  SwitchBtnShow();
}

void HeroExpPanel::ShowPicked() {
  ReCalculateFakeLevel();
  RefreshExpBar();
}

void HeroExpPanel::ResetExpItem() {
  ResetFakeData();
  ShowPicked();
  for (auto& cell : expItems) RefreshUseCount(*cell);
  SwitchBtnShow();
}

void HeroExpPanel::RefreshUseCount(CommonSimpleBox& cell, int owned) {
  int picked = useDic.orElse(cell.configId, 0);
  if (picked > 0)
    cell.SetAmount(owned, picked);
  else
    cell.SetAmount(owned);
  cell.ShowBtnSub(picked > 0);
}

void HeroExpPanel::SwitchBtnShow() {
  BtnConfirm->node().setActive(!useDic.empty());
  BtnReset->node().setActive(!useDic.empty());
}

// The preview

Ref<ConfigHeroLevel> HeroExpPanel::levelRow(int level) const {
  return GameConfigMgr::Instance()->FindHeroLevel(int(hero->jobCategory), level);
}

void HeroExpPanel::ResetFakeData() {
  useDic.clear();
  addTotalExp = hero->exp;
  fakeLevel = hero->level;
  fakeNextHeroLevel = levelRow(fakeLevel + 1);
  // Stays with the real level, while fakeNextHeroLevel moves on with the picks.
  capExp = fakeNextHeroLevel ? fakeNextHeroLevel->exp : 0;
}

void HeroExpPanel::AddFakeExp(int exp) {
  addTotalExp += exp;
  ReCalculateFakeLevel();
  RefreshExpBar();
}

// Starts over from the real level, so taking a pick back needs no undoing. A row holds what that
// level alone takes: at level 5 with 270 in all and rows of 100 and 150 for levels 6 and 7, he
// reaches 7 with 20 left over, provided level 8 takes more.
void HeroExpPanel::ReCalculateFakeLevel() {
  fakeLevel = hero->level;
  fakeNextHeroLevel = levelRow(fakeLevel + 1);
  for (int rest = addTotalExp; fakeNextHeroLevel && rest >= fakeNextHeroLevel->exp;) {
    rest -= fakeNextHeroLevel->exp;
    ++fakeLevel;
    fakeNextHeroLevel = levelRow(fakeLevel + 1);
  }
  RefreshAttrInfo();
}

void HeroExpPanel::RefreshExpBar() {
  bool rises = fakeLevel > hero->level;
  // The bar is measured against the level after the previewed one, the text against capExp, the
  // real next one. With 270 in all and 100 needed the text reads 270/100 and FakeExp is full.
  int whole = fakeNextHeroLevel ? fakeNextHeroLevel->exp : capExp;
  RealExp->setFillAmount(whole > 0 ? ratio(hero->exp, whole) : 1);
  FakeExp->setFillAmount(rises || whole == 0 ? 1 : ratio(addTotalExp, whole));
  bool gains = rises || addTotalExp > hero->exp;
  const char* form = gains ? "Exp: <color=\"#7CE24A\">{0}</color>/{1}" : "Exp: {0}/{1}";
  TxtExp->setText(capExp > 0 ? format(ToLang(form), addTotalExp, capExp) : ToLang("TEXT_MAX"));
  LabelLevel->setText(format(ToLang("LV.{0}"), fakeLevel));
  LabelLevel->setColor(rises ? Look::Good() : Color(1));
}

void HeroExpPanel::RefreshAttrInfo() {
  // Only the copy gets the previewed level; the hero must keep his real one.
  auto grown = hero->Copy();
  grown->level = fakeLevel;
  heroInfoNow = make<HeroInfo>(hero);
  heroInfoNext = make<HeroInfo>(grown);
  showAttributes(0);
}

/// The values climb from 0 to 1; what stands beside them is used up half way.
void HeroExpPanel::showAttributes(float progress) {
  for (int i = 0; i < attrItems.size(); ++i) {
    auto now = float(heroInfoNow->GetCoverAttrValue(heroAttributes[i]));
    auto next = float(heroInfoNext->GetCoverAttrValue(heroAttributes[i]));
    // From 100 to 140: at progress 0.25 the value is 110 and the number beside it 130, at 0.5 both
    // are 120, and from there they climb together.
    float gained = progress * (next - now), value = std::min(now + gained, next);
    attrItems[i]->SetData(heroAttributes[i], value, std::max(next - gained, value));
  }
}

// Using them: bar and values rise, then the server is asked.

void HeroExpPanel::UseExpItem() {
  // A second tap would start another timer and send the picks twice.
  if (bShowEffect) return;
  StartShowEffect();
  LumoTimer::SetTimeout(effectSeconds, {this, &HeroExpPanel::UseExpItemEffectOver});
}

void HeroExpPanel::StartShowEffect() {
  effectMask->setActive(true);
  auto fanfare = effectMask->component<SoundSource>();  // not all content has one
  if (fanfare && fakeLevel > hero->level) fanfare->play();
  timeAccumulation = 0;
  bShowEffect = true;
}

void HeroExpPanel::OnUpdate() {
  if (!bShowEffect) return;
  // One step an update, not measured time. After 34 updates progress is 1.02, and the limit in
  // showAttributes holds a rising value at its goal.
  timeAccumulation += effectStep;
  RealExp->setFillAmount(std::min(RealExp->fillAmount() + effectStep, FakeExp->fillAmount()));
  showAttributes(timeAccumulation);
}

void HeroExpPanel::StopShowEffect() {
  bShowEffect = false;
  effectMask->setActive(false);
}

void HeroExpPanel::UseExpItemEffectOver() {
  // The effect ends first, or OnUpdate would go on raising the bar after ShowPicked had set it
  // back.
  StopShowEffect();
  OnUseExpItems(useDic.keys(), useDic.values());
}

}  // namespace Kiv::UI
