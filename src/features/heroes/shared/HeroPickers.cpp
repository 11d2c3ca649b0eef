#include "features/heroes/shared/HeroPickers.h"

#include "config/GameConfigMgr.h"
#include "features/heroes/npc/NPCModel.h"
#include "features/heroes/shared/HeroLook.h"
#include "framework/kits/Pointers.h"
#include "framework/Languages.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyArgs.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

namespace {

Ref<ConfigHeroLevel> levelRow(const DAOHero& hero, int level) {
  return GameConfigMgr::Instance()->FindHeroLevel(int(hero.jobCategory), level);
}

}  // namespace

// Experience items

void SelectHeroExpItem::OnInitialize() {
  maxLevel = mvc->Find<AccountModel>()->GetCurrHeroMaxLevel();
  Icon->componentOrAdd<TouchPointer>()->OnClick = {this, &SelectHeroExpItem::OnIconClick};
}

void SelectHeroExpItem::RefreshView() {
  SetExp(shown());
  ShowHeroName(Name, *hero);
  ShowFace(*hero, IconEye, IconFace, IconHair);
}

void SelectHeroExpItem::SetExp(const Ref<DAOHero>& value) {
  hero = value;
  level = hero->level;
  exp = hero->exp;
  Lv->setText(format("Lv. {0}/{1}", level, maxLevel));
  showBar();
}

void SelectHeroExpItem::AddExp(int addExp) {
  if (addExp <= 0) return;
  exp += addExp;
  for (auto next = levelRow(*hero, level + 1); next && exp >= next->exp; next = levelRow(*hero, level + 1)) {
    exp -= next->exp;
    ++level;
  }
  showBar();
}

void SelectHeroExpItem::showBar() {
  auto next = levelRow(*hero, level + 1);
  Slider->setFillAmount(next ? ratio(exp, next->exp) : 0);
  Exp->setText(next ? format("{0}/{1}", exp, next->exp) : "");
}

void SelectHeroExpPanel::OnInitialize() {
  OnTap(BtnClose, {this, [this] { OnCloseCall(); }});
  expItem = shown();
  List<Ref<DAOHero>> heroes = mvc->Find<HeroModel>()->FindAllHero();
  for (auto& npc : mvc->Find<NPCModel>()->FindAllNPC()) heroes.add(npc);
  for (auto& hero : heroes) {
    auto row =
        InstantiateViewComponent<SelectHeroExpItem>(GetDependency("UI/Common/SelectHeroExpItem"), Content);
    row->SetData(hero);
    row->OnClick = {this, &SelectHeroExpPanel::OnUpgradeLevelOnce};
    row->Refresh();
    heroItems.add(row);
  }
  if (!heroItems.empty()) heroItems.last()->HideFenge();
  if (expItem) RefreshAmountLabel(expItem->amount);
}

void SelectHeroExpPanel::RefreshAmountLabel(int amount) {
  ItemName->setText(format(ToLang("{0}<color=white> ({1})</color>"), expItem->Config()->name(), amount));
}

/// How many items take the hero to the highest level that the castle allows.
int SelectHeroExpPanel::usable(const DAOHero& hero, int expOfOne) const {
  int needed = -hero.exp, limit = mvc->Find<AccountModel>()->GetCurrHeroMaxLevel();
  for (int level = hero.level + 1; level <= limit; ++level)
    if (auto row = levelRow(hero, level)) needed += row->exp;
  return std::max(1, (needed + expOfOne - 1) / std::max(expOfOne, 1));
}

void SelectHeroExpPanel::OnUpgradeLevelOnce(SelectHeroExpItem& row) {
  currentHeroItem = &row;
  if (!expItem || expItem->amount < std::max(TotalCount, 1)) return OnShowPopup("UI_TEXT_AMOUNT_ZERO");
  if (row.CheckMaxLevel())
    return OnShowPopup(
        mvc->Find<AccountModel>()->WouldHeroesGrowInLargerCastle()
            ? "UI_TEXZT_HERO_MAX_LEVLE_TIP"
            : "UI_HERO_ADD_EXP_MAX_LEVEL");
  std::string hero = row.Hero()->id, item = expItem->id;
  int enough = usable(*row.Hero(), expItem->Config()->attrValue);
  if (enough >= TotalCount) return OnUpgrade(hero, item, TotalCount);
  auto question = make<PopupOkCancelNotifyArg>();
  question->sTips = format(ToLang("UI_TEXT_EXPITEMUSER_NUMBER_EXCEEDS"), enough);
  question->okCall = {this, [this, hero, item, enough] { OnUpgrade(hero, item, enough); }};
  NotifyHelper::Send(GameNotifyIds::SHOW_POPUP_OKCANCEL_MSG, question);
}

void SelectHeroExpPanel::OnUseExpCallback() {
  if (auto left = mvc->Find<AccountModel>()->FindItem(expItem->id)) {
    expItem = left;
    TotalCount = std::min(TotalCount, left->amount);
  } else {
    expItem->amount = 0;
  }
  if (auto hero = mvc->Find<HeroModel>()->FindHeroOrNpc(currentHeroItem->Hero()->id))
    currentHeroItem->SetExp(hero);
  RefreshAmountLabel(expItem->amount);
}

// Any hero

void SelectHeroItem::OnInitialize() { OnTap(IconEye, {this, &SelectHeroItem::Select}); }

void SelectHeroItem::RefreshView() {
  auto hero = shown();
  if (!hero) return;
  Lv->setText(format(ToLang("Lv.{0}"), hero->level));
  ShowHeroName(Name, *hero);
  ShowFace(*hero, IconEye, IconFace, IconHair);
}

void SelectHeroItem::SetNull() {
  for (auto& part : node().children()) part->setActive(false);
}

void SelectHeroPanel::OnInitialize() {
  OnTap(BtnCancel, {this, [this] { viewManager()->CloseView(*this); }});
  auto given = Data().to<List<Ref<DAOHero>>>();
  List<Ref<DAOHero>> heroes = given ? *given : mvc->Find<HeroModel>()->FindAllHero();
  Rect::of(*Content).setPivot({0.5f, 0.5f});  // few stand in the middle
  for (auto& hero : heroes) {
    auto row =
        InstantiateViewComponent<SelectHeroItem>(GetDependency("UI/Inventory/SelectHeroItem"), Content);
    row->SetData(hero);
    row->index = items_.size();
    row->OnSelect = {this, &SelectHeroPanel::HeroSelect};
    row->SetSpliterVisible(row->index + 1 < heroes.size());
    row->Refresh();
    items_.add(row);
  }
}

void SelectHeroPanel::HeroSelect(const Ref<DAOHero>& hero, int index) {
  index_ = index;
  OnHeroSelect(hero);
}

void SelectHeroPanel::UpdateHero(const Ref<DAOHero>& hero) {
  if (!items_.hasIndex(index_)) return;
  items_[index_]->SetData(hero);
  items_[index_]->Refresh();
}

Vec3 SelectHeroPanel::GetEffectPos() const {
  return (items_.hasIndex(index_) ? items_[index_]->node() : node()).position();
}

}  // namespace Kiv::UI
