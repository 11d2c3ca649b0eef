#include "features/equipment/EquipEnhancePanel.h"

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
#include "ui/cells/ItemFace.h"
#include "ui/dialogs/Ask.h"
#include "ui/dialogs/ShowTipsData.h"
#include "ui/widgets/Extentions.h"

ENGINE_CLASS(Kiv::UI::EquipEnhancePanel, (engine::View), ())

namespace Kiv::UI {

namespace {

constexpr int guideNumber = 7;  // of this panel
constexpr int attributeRows = 4;

/// What the panel tells of a piece; the rest would only repeat the card.
bool isShown(AttributeName attribute, const ConfigEquipment& row) {
  if (row.type == GlobalCategory::WEAPON) return attribute == AttributeName::Atk;
  return attribute == AttributeName::Hp || attribute == AttributeName::Armor;
}

}  // namespace

void EquipEnhancePanel::OnInitialize() {
  while (attrItems_.size() < attributeRows)
    attrItems_.add(InstantiateViewComponent<EquipUpBaseAttrItem>(
        GetDependency(EquipUpBaseAttrItem::LayoutPath), BaseAttrGrid));
  material_ = InstantiateViewComponent<CommonJudgeNumItem>(
      GetDependency(CommonJudgeNumItem::LayoutPath), ItemContainer);
  material_->OnClick = {this, [](ShowTipsData& tip) { tip.Post(); }};
  ButtonExtentions::AddClick(BtnEnhance, {this, &EquipEnhancePanel::enhance});
  ButtonExtentions::AddClick(BtnInfo, {this, [this] { Tips->setActive(true); }});
  SceneObjectUIExtentions::AddClick(Tips, {this, [this] { Tips->setActive(false); }});
  NotifyHelper::Send(GameNotifyIds::PANEL_LOADING_COMPLETE, guideNumber);
}

void EquipEnhancePanel::RefreshView() {
  auto piece = Data().to<Ref<DAOEquipment>>();
  NoShowPanel->setActive(!piece);
  for (auto* part : {&Head, &BaseAttrGrid, &CostPanel}) (*part)->setActive(bool(piece));
  for (Node* part : {&BtnEnhance->node(), &BtnInfo->node(), &NextDesc->node()}) part->setActive(bool(piece));
  if (!piece) return;
  selectedEquipment_ = piece;
  auto row = piece->Config();
  showHead(row);
  showAttributes(*row);
  NextDesc->setText(mvc->Find<HeroModel>()->GetEquipSkillDesc(*row));
  CostPanel->setActive(!isAtTop());
  RereshMaterial();
}

bool EquipEnhancePanel::isAtTop() const {
  return selectedEquipment_->enhanceLevel >= selectedEquipment_->Enhance()->maxEnhanceLevel;
}

void EquipEnhancePanel::showHead(const Ref<ConfigEquipment>& row) {
  DAOEquipment& piece = *selectedEquipment_;
  auto owner = mvc->Find<HeroModel>()->FindHeroOrNpc(piece.ownerHero);
  equipHeroTips->node().setActive(bool(owner));
  if (owner) equipHeroText->setText(escapeTags(owner->name));
  ShowPicture(ImageIcon, IconAddress(row->icon));
  ClipBgQuality->ChangeClipByIndex(row->bgColor - 1);
  ClipQuality->ChangeClipByIndex(row->frameColor - 1);
  EquipName->setText(ToLang(row->name));
  for (int i = 0; i < Stars.size(); ++i) Stars[i]->node().setActive(i < piece.Star());
  TextLvl->setText(format(
      "{0}{1}/{2}", ToLang("TEXT_ENHANCE_LEVEL"), piece.enhanceLevel, piece.Enhance()->maxEnhanceLevel));
}

void EquipEnhancePanel::showAttributes(const ConfigEquipment& row) {
  using enum EquipUpBaseAttrItem::CompareState;
  DAOEquipment& piece = *selectedEquipment_;
  auto& attributes = piece.FixedAttrs();
  for (int i = 0; i < attrItems_.size(); ++i) {
    auto attribute = attributes.hasIndex(i) ? attributes[i] : nullptr;
    auto name = attribute ? GameConfigMgr::Instance()->FindAttrName(int(attribute->id)) : nullptr;
    bool isUsed = name && isShown(attribute->id, row);
    attrItems_[i]->node().setActive(isUsed);
    if (!isUsed) continue;
    auto at = [&](int level) {
      return ConfigExtentions::ToNumString(
          name, attribute->value + piece.GetAttrEnhanceAdd(level, attribute->id));
    };
    attrItems_[i]->SetData(
        name->icon, ToLang(name->nickName), at(piece.enhanceLevel), at(piece.enhanceLevel + 1),
        isAtTop() ? Unit : Add);
  }
}

void EquipEnhancePanel::RereshMaterial() {
  if (!selectedEquipment_) return;
  auto cost = GameConfigMgr::Instance()->FindEnahnceCost(selectedEquipment_->enhanceLevel + 1);
  if (!cost) return;
  auto account = mvc->Find<AccountModel>();
  material_->SetData(GameConfigMgr::Instance()->FindItem(cost->material));
  material_->Refresh();
  material_->SetAmount(account->FindItemAmountByConfig(cost->material), cost->num, true);
  TextCoin->setText(UtilTools::GetNeedString(cost->coin, account->GameAccount->coin));
}

void EquipEnhancePanel::enhance() {
  if (isAtTop()) return Ask::Tell("TEXT_ENHANCE_TIP_UPGRADE");
  OnEnhance(selectedEquipment_);
}

// How it went

void EquipEnhancePanel::ShowSuccess() {
  TextSuccessLevel->setText(std::to_string(selectedEquipment_->enhanceLevel));
  SuccessPanel->setActive(true);
  StartTask(HideTimer(SuccessPanel));
}

void EquipEnhancePanel::ShowFailed() {
  FailPanel->setActive(true);
  StartTask(HideTimer(FailPanel));
}

Task<> EquipEnhancePanel::HideTimer(Ref<Node> message) {
  co_await seconds(2);
  if (message) message->setActive(false);
}

}  // namespace Kiv::UI
