#include "features/equipment/EquipUpgradePanel.h"

#include "assets/CommonEffectMgr.h"
#include "config/GameConfigMgr.h"
#include "config/Values.h"
#include "core/AccountModel.h"
#include "core/UtilTools.h"
#include "engine/core/class_tables.h"
#include "features/heroes/HeroModel.h"
#include "framework/Languages.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "framework/mvc/MVCContext.h"
#include "ui/dialogs/Ask.h"
#include "ui/dialogs/ShowTipsData.h"
#include "ui/widgets/Extentions.h"

ENGINE_CLASS(Kiv::UI::EquipUpgradeView, (engine::View), ())
ENGINE_CLASS(Kiv::UI::EquipUpgradePanel, (engine::View), ())

namespace Kiv::UI {

namespace {

constexpr int guideNumber = 6;  // of this panel
constexpr int mostWays = 3;

/// Besides those that the piece has already.
constexpr AttributeName newAttributes[] = {
    AttributeName::Atk,   AttributeName::Speed,   AttributeName::Crit,     AttributeName::Hp,
    AttributeName::Armor, AttributeName::Evasion, AttributeName::CritMult, AttributeName::Accuracy};

}  // namespace

// What becomes of it

void EquipUpgradeView::RefreshView() {
  if (!selectedEquipment) return;
  auto shown = nextEquip ? nextEquip : selectedEquipment->Config();
  NextLvl->setText(ToLang(shown->name));
  showAttributes();
  std::string special = mvc->Find<HeroModel>()->GetEquipSkillDesc(*shown);
  NextDesc->setText(special);
  LblSpecial->setActive(!special.empty());
}

void EquipUpgradeView::showAttributes() {
  using enum EquipUpBaseAttrItem::CompareState;
  Map<AttributeName, std::pair<int, int>> values;  // now and then
  auto then = [&](AttributeName id) { return nextEquip ? nextEquip->GetEquipAttrVal(id) : 0; };
  for (auto& attribute : selectedEquipment->FixedAttrs())
    values.set(attribute->id, {attribute->value, then(attribute->id)});
  for (AttributeName id : newAttributes)
    if (!values.has(id) && then(id) > 0) values.set(id, {0, then(id)});

  int count = 0;
  for (auto& [id, value] : values) {
    auto name = GameConfigMgr::Instance()->FindAttrName(int(id));
    if (!name) continue;
    if (count == baseAttrs_.size())
      baseAttrs_.add(InstantiateViewComponent<EquipUpBaseAttrItem>(RowLayout, AttrGroup));
    auto& row = baseAttrs_[count++];
    row->node().setActive(true);
    row->SetData(
        name->icon, ToLang(name->nickName), ConfigExtentions::ToNumString(name, value.first),
        ConfigExtentions::ToNumString(name, value.second),
        !nextEquip ? Unit
        : value.first > value.second
            ? Sub
            : Add);
  }
  for (; count < baseAttrs_.size(); ++count) baseAttrs_[count]->node().setActive(false);
}

// The tree of one piece

void EquipUpgradePanel::OnInitialize() {
  auto cell = [this] {
    return InstantiateViewComponent<EquipUpCell>(GetDependency(EquipUpCell::LayoutPath), EquipTree);
  };
  firstCell_ = cell();
  firstCell_->OnSelect = {
      this, [this] {
        CancelSelectUpgradeItem();
        Refresh();
      }};
  while (secondCells_.size() < mostWays) {
    secondCells_.add(cell());
    secondCells_.last()->OnSelect = {this, [this](EquipUpCell& tapped) { choose(tapped.index); }};
  }
  auto material = [this](const Ref<Node>& place) {
    auto need =
        InstantiateViewComponent<CommonJudgeNumItem>(GetDependency(CommonJudgeNumItem::LayoutPath), place);
    need->OnClick = {this, [](ShowTipsData& tip) { tip.Post(); }};
    return need;
  };
  material1_ = material(item1);
  material2_ = material(item2);
  upgradeInfoView_ =
      InstantiateViewComponent<EquipUpgradeView>(GetDependency(EquipUpgradeView::LayoutPath), ViewAnchor);
  upgradeInfoView_->RowLayout = GetDependency(EquipUpBaseAttrItem::LayoutPath);
  ButtonExtentions::AddClick(BtnUpgrade, {this, &EquipUpgradePanel::upgrade});
  ImageExtentions::AddClick(Ref<Image>(BtnIllu), {this, &EquipUpgradePanel::OnShowTree});
  NotifyHelper::Send(GameNotifyIds::PANEL_LOADING_COMPLETE, guideNumber);
}

void EquipUpgradePanel::RefreshView() {
  auto piece = Data().to<Ref<DAOEquipment>>();
  NoShowPanel->setActive(!piece);
  for (auto* part : {&ViewAnchor, &EquipTree, &EquipTreeMax, &StateSecond}) (*part)->setActive(bool(piece));
  for (Node* part : {&BtnUpgrade->node(), &BtnIllu->node()}) part->setActive(bool(piece));
  equipHeroTips->node().setActive(piece && !piece->ownerHero.empty());
  if (!piece) return;
  if (piece != selectedEquipment_) chosen_ = -1;
  selectedEquipment_ = piece;
  auto owner = mvc->Find<HeroModel>()->FindHeroOrNpc(piece->ownerHero);
  equipHeroText->setText(owner ? escapeTags(owner->name) : "");
  configUpgrade_ = GameConfigMgr::Instance()->FindEquipUpgrade(piece->configId);
  if (configUpgrade_ && configUpgrade_->parents.empty()) configUpgrade_ = nullptr;
  showTree();
  UpdateMaterial();
  showPreview();
}

void EquipUpgradePanel::showTree() {
  EquipTree->setActive(bool(configUpgrade_));
  EquipTreeMax->setActive(!configUpgrade_);
  firstCell_->Show(selectedEquipment_->Config(), selectedEquipment_->enhanceLevel, selectedEquipment_);
  firstCell_->PutInto(configUpgrade_ ? CurrentAnchor : CurrentMaxAnchor);
  for (auto& cell : secondCells_) cell->node().setActive(false);
  if (configUpgrade_) showWays();
}

/// The layout has a set of places for each number of ways.
void EquipUpgradePanel::showWays() {
  const Child<Node>* sets[] = {&UpOneAnchor, &UpTwoAnchor, &UpThreeAnchor};
  int ways = std::min(configUpgrade_->parents.size(), mostWays);
  for (int i = 0; i < mostWays; ++i) (*sets[i])->setActive(i == ways - 1);
  equipLine1->setActive(ways != 2);
  equipLine2->setActive(ways != 1);
  for (int i = 0; i < ways; ++i) {
    auto row = GameConfigMgr::Instance()->FindEquipment(configUpgrade_->parents[i]->second);
    auto& cell = secondCells_[i];
    cell->index = i;
    cell->Show(row, selectedEquipment_->enhanceLevel, row);
    cell->PutInto((*sets[ways - 1])->child(format("SecondAnchor{0}", i + 1)));
  }
}

// The choice

Ref<ConfigEquipment> EquipUpgradePanel::nextRow() const {
  return chosen_ < 0 ? nullptr
                     : GameConfigMgr::Instance()->FindEquipment(configUpgrade_->parents[chosen_]->second);
}

void EquipUpgradePanel::choose(int way) {
  chosen_ = way;
  UpdateMaterial();
  showPreview();
}

void EquipUpgradePanel::CancelSelectUpgradeItem() { chosen_ = -1; }

void EquipUpgradePanel::showPreview() {
  firstCell_->SetSelect(chosen_ < 0);
  for (int i = 0; i < secondCells_.size(); ++i) secondCells_[i]->SetSelect(i == chosen_);
  ButtonExtentions::SetGray(BtnUpgrade, chosen_ < 0);
  showGray(BtnUpgrade->node(), chosen_ < 0);
  upgradeInfoView_->selectedEquipment = selectedEquipment_;
  upgradeInfoView_->nextEquip = nextRow();
  upgradeInfoView_->Refresh();
  OnUpgradeView(selectedEquipment_, nextRow());
}

/// What the chosen way costs; without a choice, what the first one does.
void EquipUpgradePanel::UpdateMaterial() {
  StateSecond->setActive(bool(configUpgrade_));
  if (!configUpgrade_) return;
  auto& way = *configUpgrade_->parents[std::max(chosen_, 0)];
  auto account = mvc->Find<AccountModel>();
  auto show = [&](const Ref<CommonJudgeNumItem>& cell, int item, int count) {
    cell->node().setActive(count > 0);
    if (count <= 0) return;
    cell->SetData(GameConfigMgr::Instance()->FindItem(item));
    cell->Refresh();
    cell->SetAmount(account->FindItemAmountByConfig(item), count);
  };
  show(material1_, way.item1Id, way.item1Count);
  show(material2_, way.item2Id, way.item2Count);
  Gold->setText(UtilTools::GetNeedString(way.count, account->GameAccount->coin));
}

void EquipUpgradePanel::upgrade() {
  if (chosen_ < 0) return Ask::Tell(configUpgrade_ ? "UI_SELECT_A_EQUIP" : "UI_EQUIP_MAX");
  OnUpgrade(configUpgrade_->parents[chosen_], selectedEquipment_->id);
}

void EquipUpgradePanel::PlayUpgradeEffect() {
  if (chosen_ >= 0)
    CommonEffectMgr::Instance()->Play("Effect/ui_upgrade_09", secondCells_[chosen_]->root(), Vec3(0));
}

void EquipUpgradePanel::OnShowTree() {
  auto row = selectedEquipment_->Config();
  bool isWeapon = row->type == GlobalCategory::WEAPON;
  OnShowEquipTree(
      isWeapon ? EquipTreeType::Weapon : EquipTreeType::Defense,
      isWeapon ? row->equipType : EquipWeaponType::NONE);
}

}  // namespace Kiv::UI
