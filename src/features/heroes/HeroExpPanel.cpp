#include "features/heroes/HeroExpPanel.h"

#include "config/GameConfigMgr.h"
#include "core/AccountModel.h"
#include "engine/core/class_tables.h"
#include "features/heroes/shared/HeroLook.h"
#include "framework/Languages.h"
#include "framework/LumoTimer.h"
#include "ui/dialogs/Ask.h"
#include "ui/widgets/Extentions.h"

ENGINE_CLASS(Kiv::UI::HeroExpPanel, (engine::View), ())

namespace Kiv::UI {

namespace {

constexpr int heroLessons = 2;  // a sub type
constexpr int highestLevel = 40;
constexpr float fillSeconds = 1.2f;
const char* const green = "#7CE24A";

}  // namespace

void HeroExpPanel::OnInitialize() {
  ImageExtentions::AddClick(
      Ref<Image>(BtnClose), {this, [this] { viewManager()->CloseView(Ref<HeroExpPanel>(this)); }});
  ButtonExtentions::AddClick(BtnConfirm, {this, &HeroExpPanel::UseExpItem});
  ButtonExtentions::AddClick(BtnReset, {this, &HeroExpPanel::ResetExpItem});
  effectMask->setActive(false);
  for (auto& item : GameConfigMgr::Instance()->FindItems(GlobalCategory::GOODS_EXP, heroLessons, {}, 0)) {
    auto cell =
        InstantiateViewComponent<CommonSimpleBox>(GetDependency(CommonSimpleBox::LayoutPath), ItemGroup);
    cell->RefreshFirstCell(item);
    cell->OnSelect = {this, &HeroExpPanel::AddUseItem};
    cell->OnArrowSelect = {this, &HeroExpPanel::SubUseItem};
    cells_.add(cell);
  }
  for (int i = 0; i < int(std::size(heroAttributes)); ++i)
    rows_.add(InstantiateViewComponent<HeroExpPanelAttrItem>(
        GetDependency("UI/Hero/HeroExpPanelAttrItem"), attributeGroup));
  EnableUpdateHook();
}

void HeroExpPanel::RefreshView() {
  hero_ = Data().to<Ref<DAOHero>>();
  if (!hero_) return;
  ShowWeaponSign(Job, hero_->jobCategory);
  Name->setText(hero_->name);
  ShowFace(*hero_, IconEye, IconFace, IconHair);
  auto account = mvc->Find<AccountModel>();
  for (auto& cell : cells_) {
    cell->count = account->FindItemAmountByConfig(cell->configId);
    cell->SetGray(cell->count < 1);
  }
  ResetExpItem();
}

// Choosing

int HeroExpPanel::expOf(const CommonSimpleBox& cell) const {
  return GameConfigMgr::Instance()->FindItem(cell.configId)->attrValue;
}

const char* HeroExpPanel::refusal(const CommonSimpleBox& cell) const {
  if (used_.orElse(cell.configId, 0) >= cell.count) return "UI_HERO_ADD_EXP_ITEM_LIMIT";
  if (level_ >= mvc->Find<AccountModel>()->GetCurrHeroMaxLevel()) return "UI_HERO_ADD_EXP_LIMIT";
  if (level_ >= highestLevel || !levelRow(level_ + 1)) return "UI_HERO_ADD_EXP_MAX_LEVEL";
  return nullptr;
}

void HeroExpPanel::AddUseItem(CommonSimpleBox& cell) {
  if (isFilling_) return;
  if (auto why = refusal(cell)) return Ask::Tell(why);
  ++used_.ensure(cell.configId);
  exp_ += expOf(cell);
  showPreview();
  showCount(cell);
}

void HeroExpPanel::SubUseItem(CommonSimpleBox& cell) {
  if (isFilling_ || !used_.has(cell.configId)) return;
  if (--used_[cell.configId] == 0) used_.remove(cell.configId);
  exp_ -= expOf(cell);
  showPreview();
  showCount(cell);
}

void HeroExpPanel::ResetExpItem() {
  used_.clear();
  exp_ = hero_->exp;
  showPreview();
  for (auto& cell : cells_) showCount(*cell);
}

void HeroExpPanel::showCount(CommonSimpleBox& cell) {
  int chosen = used_.orElse(cell.configId, 0);
  chosen ? cell.SetAmount(cell.count, chosen) : cell.SetAmount(cell.count);
  cell.ShowBtnSub(chosen > 0);
}

// What it would bring

Ref<ConfigHeroLevel> HeroExpPanel::levelRow(int level) const {
  return GameConfigMgr::Instance()->FindHeroLevel(int(hero_->jobCategory), level);
}

void HeroExpPanel::showPreview() {
  level_ = hero_->level;
  int rest = exp_;
  for (auto next = levelRow(level_ + 1); next && rest >= next->exp; next = levelRow(level_ + 1)) {
    rest -= next->exp;
    ++level_;
  }
  auto grown = hero_->Copy();
  grown->level = level_;
  now_ = make<HeroInfo>(hero_);
  next_ = make<HeroInfo>(grown);
  showExp();
  showAttributes(0);
  BtnConfirm->node().setActive(!used_.empty());
  BtnReset->node().setActive(!used_.empty());
}

void HeroExpPanel::showExp() {
  auto next = levelRow(hero_->level + 1);
  bool rises = level_ > hero_->level;
  RealExp->setFillAmount(next ? ratio(hero_->exp, next->exp) : 1);
  FakeExp->setFillAmount(rises || !next ? 1 : ratio(exp_, next->exp));
  if (next)
    TxtExp->setText(
        exp_ > hero_->exp
            ? format("Exp: <color=\"{0}\">{1}</color>/{2}", green, exp_, next->exp)
            : format("Exp: {0}/{1}", exp_, next->exp));
  else
    TxtExp->setText(ToLang("TEXT_MAX"));
  LabelLevel->setText(format("LV.{0}", level_));
  LabelLevel->setColor(rises ? *parseColor(green) : Color(1));
}

/// The values on their way to the next level, with what is still to come beside them.
void HeroExpPanel::showAttributes(float share) {
  for (int i = 0; i < rows_.size(); ++i) {
    float now = float(now_->GetCoverAttrValue(heroAttributes[i]));
    float next = float(next_->GetCoverAttrValue(heroAttributes[i]));
    rows_[i]->Show(heroAttributes[i], glm::mix(now, next, share), next);
  }
}

// Learning: bar and values rise, then the server is asked.

void HeroExpPanel::UseExpItem() {
  if (isFilling_) return;
  isFilling_ = true;
  filled_ = 0;
  effectMask->setActive(true);
  LumoTimer::SetTimeout(
      fillSeconds,
      {this, [this] {
         isFilling_ = false;
         effectMask->setActive(false);
         OnUseExpItems(used_.keys(), used_.values());
       }});
}

void HeroExpPanel::OnUpdate() {
  if (!isFilling_) return;
  filled_ = std::min(filled_ + clock().realDelta / fillSeconds, 1.0f);
  RealExp->setFillAmount(std::max(RealExp->fillAmount(), FakeExp->fillAmount() * filled_));
  showAttributes(filled_);
}

}  // namespace Kiv::UI
