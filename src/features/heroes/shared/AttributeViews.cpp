#include "features/heroes/shared/AttributeViews.h"

#include "config/GameConfigMgr.h"
#include "config/Values.h"
#include "core/GameConstants.h"
#include "engine/core/class_tables.h"
#include "features/heroes/shared/HeroLook.h"
#include "framework/Languages.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/widgets/Extentions.h"

ENGINE_CLASS(Kiv::UI::HeroAttrRow, (engine::View), ())
ENGINE_CLASS(Kiv::UI::HeroDetailInfoItem, (Kiv::UI::HeroAttrRow), ())
ENGINE_CLASS(Kiv::UI::HeroExpPanelAttrItem, (Kiv::UI::HeroAttrRow), ())
ENGINE_CLASS(Kiv::UI::HeroDetailInfoView, (engine::View), ())
ENGINE_CLASS(Kiv::UI::HeroAttributePanel, (engine::View), ())
ENGINE_CLASS(Kiv::UI::ArmorySuccessEffect, (engine::View), ())
ENGINE_CLASS(Kiv::UI::HeroAttrChangeEffect, (Kiv::UI::ArmorySuccessEffect), ())
ENGINE_CLASS(Kiv::UI::CreateAttrItem, (engine::View), ())

namespace Kiv::UI {

// Rows

void HeroAttrRow::Show(AttributeName attribute, float value, float other) {
  auto row = GameConfigMgr::Instance()->FindAttrName(int(attribute));
  Icon->ChangeClipByIndex(row->rank - 1);
  AttrName->setText(row->name);
  Val->setText(ConfigExtentions::ToNumString(row, value));
  float more = other - value;
  if (more == 0) return AddVal->setText("");
  AddVal->setText((more > 0 ? "+" : "") + ConfigExtentions::ToNumString(row, more));
  AddVal->setColor(more > 0 ? Color(0, 1, 0, 1) : Color(1, 0, 0, 1));
}

void HeroDetailInfoView::RefreshView() {
  auto hero = Data().to<Ref<DAOHero>>();
  if (!hero) return;
  while (rows_.size() < int(std::size(heroAttributes)))
    rows_.add(
        InstantiateViewComponent<HeroDetailInfoItem>(GetDependency("UI/Hero/HeroDetailInfoItem"), Content));
  auto info = make<HeroInfo>(hero);
  for (int i = 0; i < rows_.size(); ++i)
    rows_[i]->Show(
        heroAttributes[i], float(info->GetCoverAttrValue(heroAttributes[i])),
        float(info->GetFinalAttrValue(heroAttributes[i])));
}

// The tab

void HeroAttributePanel::OnInitialize() {
  for (int i = 0; i < 4; ++i) {
    auto cell = InstantiateViewComponent<CommSkillItem>(GetDependency(CommSkillItem::LayoutPath), SkillGroup);
    cell->OnTouchClick = {
        this, [this](CommSkillItem& tapped) {
          auto skill = tapped.Data().to<Ref<DAOSkill>>();
          OnSkillSelect(skill ? skill->id : 0);
        }};
    skills_.add(cell);
  }
  ImageExtentions::AddClick(
      Ref<Image>(LeftArrow),
      {this, [this] {
         if (auto view = sets()) view->ShowPrevSet();
       }});
  ImageExtentions::AddClick(
      Ref<Image>(RightArrow),
      {this, [this] {
         if (auto view = sets()) view->ShowNextSet();
       }});
  ButtonExtentions::AddClick(BtnOpenSkill, {this, [this] { OpenSkillPanel(); }});
  NotifyHelper::Send(GameNotifyIds::PANEL_LOADING_COMPLETE, FuncPanelType::HERO_PANEL_ATTRIBUTE);
}

/// The pages of sets, made at their first use.
Ref<HeroEquipmentSetView> HeroAttributePanel::sets() {
  if (setView_) return setView_;
  auto layout = GetDependency("UI/Hero/HeroEquipmentSetView");
  setView_ = make<HeroEquipmentSetView>();
  setView_->SetRoot(copyLayout(layout, Content, typeid(HeroEquipmentSetView)), *mvc.lock());
  setView_->MainPanel = this;
  setView_->Initializer();
  return setView_;
}

void HeroAttributePanel::RefreshView() {
  auto hero = Data().to<Ref<DAOHero>>();
  for (int i = 0; i < skills_.size(); ++i) {
    auto skill =
        hero ? hero->skills.find([&](const Ref<DAOSkill>& each) { return each->equipPos == i + 1; })
             : nullptr;
    skills_[i]->SetData(skill);
    skills_[i]->Refresh();
  }
  if (!hero) return;
  BtnOpenSkill->node().setActive(hero->bIsHero);
  auto pages = CheckHasSet(hero->equipments) ? sets() : nullptr;
  HasSet->setActive(bool(pages));
  NoSet->setActive(!pages);
  if (!pages) return;
  pages->HeroEquips = hero->equipments;
  setView_->Refresh();
}

bool HeroAttributePanel::CheckHasSet(const List<Ref<DAOEquipment>>& worn) {
  return worn.any([](const Ref<DAOEquipment>& piece) {
    auto row = piece ? piece->Config() : nullptr;
    return row && row->equipType == EquipWeaponType::NONE && row->equipGroup >= 1 &&
           row->level >= GameConstants::SET_EFFECT_ACTIVE;
  });
}

// What has changed

bool ArmorySuccessEffect::shows(const ConfigAttrName& attribute) const {
  return attribute.type == AttributeType::PRIMARY || attribute.type == AttributeType::FOREIGN ||
         attribute.type == AttributeType::FOREIGN_PERCENT;
}

bool HeroAttrChangeEffect::shows(const ConfigAttrName& attribute) const {
  return attribute.type != AttributeType::FOREIGN_PERCENT && ArmorySuccessEffect::shows(attribute);
}

void ArmorySuccessEffect::RefreshView() {
  if (!NewHero || !OldHero) return;
  auto layout = LineLayout ? LineLayout : GetDependency("UI/Common/TextEffect");
  int count = 0;
  for (auto& [id, row] : GameConfigMgr::Instance()->FindAttributes()) {
    int more = NewHero->GetAttrValue(row->id) - OldHero->GetAttrValue(row->id);
    if (more == 0 || !shows(*row)) continue;
    if (lines_.size() == count) lines_.add(InstantiateViewComponent<TextAddEffect>(layout, Group));
    lines_[count]->SetActive(true);
    lines_[count]->SetText(format(
        "<color=#ffffffff>{0}</color><color={1}>{2}{3}</color>", ToLang(row->nickName),
        more > 0 ? "#00ff00ff" : "#ff0000ff", more > 0 ? "+" : "", more));
    StartTask(PlayEffect(count++));
  }
  for (auto& unused : lines_.slice(count)) unused->SetActive(false);
}

Task<> ArmorySuccessEffect::PlayEffect(int line) {
  co_await seconds(float(line) * 0.1f);
  lines_[line]->PlayAddEffect();
}

void CreateAttrItem::Val(int value) {
  val_ = value;
  Refresh();
}

void CreateAttrItem::RefreshView() {
  for (int i = 0; i < BlockParent.size(); ++i) BlockParent[i]->ChangeClipByIndex(i < val_ ? 0 : 1);
}

}  // namespace Kiv::UI
