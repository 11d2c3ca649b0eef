#include "features/equipment/EquipEnhancePanel.h"

#include "config/GameConfigMgr.h"
#include "core/AccountModel.h"
#include "core/FuncPanelType.h"
#include "core/UtilTools.h"
#include "features/equipment/shared/PieceViews.h"
#include "features/heroes/HeroModel.h"
#include "framework/Languages.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

namespace {

constexpr int attributeRows = 4;

bool isAtTop(DAOEquipment& piece) { return piece.enhanceLevel >= piece.Enhance()->maxEnhanceLevel; }

/// What the panel tells of a piece at a level; the rest would only repeat the card.
List<AttributeLine> mainAttributes(DAOEquipment& piece, int level) {
  bool isWeapon = piece.Category() == GlobalCategory::WEAPON;
  return AttributeLines(piece, level).where([&](const AttributeLine& line) {
    AttributeName id = line.attribute->id;
    return isWeapon ? id == AttributeName::Atk : id == AttributeName::Hp || id == AttributeName::Armor;
  });
}

}  // namespace

void EquipEnhancePanel::OnInitialize() {
  auto rowLayout = GetDependency(EquipUpBaseAttrItem::PrefabPath);
  while (attrItems_.size() < attributeRows)
    attrItems_.add(InstantiateViewComponent<EquipUpBaseAttrItem>(rowLayout, BaseAttrGrid))->SetActive(false);
  material_ = InstantiateViewComponent<CommonJudgeNumItem>(
      GetDependency(CommonJudgeNumItem::LayoutPath), ItemContainer);
  material_->OnClick = {this, &EquipEnhancePanel::ShowTips};
  material_->OnGetWay = {this, &EquipEnhancePanel::OpenGetWay};
  OnTap(BtnEnhance, {this, &EquipEnhancePanel::OnEnhanceClick});
  OnTap(BtnInfo, {this, [this] { Tips->setActive(true); }});
  OnTap(Tips, {this, [this] { Tips->setActive(false); }});
  NotifyHelper::Send(GameNotifyIds::PANEL_LOADING_COMPLETE, FuncPanelType::EQUIP_ENHANCE_PANEL);
}

void EquipEnhancePanel::RefreshView() {
  selectedEquipment_ = shown();
  NoShowPanel->setActive(!selectedEquipment_);
  UpdateEquip(selectedEquipment_);
}

void EquipEnhancePanel::UpdateEquip(const Ref<DAOEquipment>& equip) {
  if (!equip) return logDebug("equip == null");
  enhanceCost_ = GameConfigMgr::Instance()->FindEnahnceCost(equip->enhanceLevel + 1);
  showHead(*equip);
  showAttributes(*equip);
  NextDesc->setText(mvc->Find<HeroModel>()->GetEquipSkillDesc(*equip->Config()));
  CostPanel->setActive(!isAtTop(*equip));
  showGray(BtnEnhance->node(), isAtTop(*equip));
  RereshMaterial();
}

void EquipEnhancePanel::showHead(DAOEquipment& piece) {
  auto row = piece.Config();
  ShowPieceOwner(piece, equipHeroTips, equipHeroText);
  ShowPieceIcon(*row, ImageIcon, ClipBgQuality, ClipQuality);
  ShowPieceStars(Stars, piece.Star());
  EquipName->setText(ToLang(row->name));
  TextLvl->setText(format(
      "{0}{1}/{2}", ToLang("TEXT_ENHANCE_LEVEL"), piece.enhanceLevel, piece.Enhance()->maxEnhanceLevel));
}

void EquipEnhancePanel::showAttributes(DAOEquipment& piece) {
  using enum EquipUpBaseAttrItem::CompareState;
  auto now = mainAttributes(piece, piece.enhanceLevel), next = mainAttributes(piece, piece.enhanceLevel + 1);
  for (int i = 0; i < attrItems_.size(); ++i) {
    attrItems_[i]->SetActive(i < now.size());
    if (i >= now.size()) continue;
    attrItems_[i]->SetData(
        now[i].icon, ToLang(now[i].name), now[i].value, next[i].value, isAtTop(piece) ? Unit : Add);
  }
}

void EquipEnhancePanel::RereshMaterial() {
  if (!enhanceCost_) return;
  auto account = mvc->Find<AccountModel>();
  material_->SetData(GameConfigMgr::Instance()->FindItem(enhanceCost_->material));
  material_->Refresh();
  material_->SetAmount(account->FindItemAmountByConfig(enhanceCost_->material), enhanceCost_->num, true);
  TextCoin->setText(UtilTools::GetNeedString(enhanceCost_->coin, account->GameAccount->coin));
}

void EquipEnhancePanel::OnEnhanceClick() {
  if (!selectedEquipment_) return;
  if (isAtTop(*selectedEquipment_)) return OnShowPopupMsg("TEXT_ENHANCE_TIP_UPGRADE");
  OnEnhance(selectedEquipment_);
}

// How it went

void EquipEnhancePanel::ShowSuccess() {
  TextSuccessLevel->setText(std::to_string(selectedEquipment_->enhanceLevel));
  showResult(SuccessPanel);
}

void EquipEnhancePanel::ShowFailed() { showResult(FailPanel); }

/// The newest result takes the place of the last one, and has its whole time.
void EquipEnhancePanel::showResult(const Ref<Node>& message) {
  SuccessPanel->setActive(SuccessPanel == message);
  FailPanel->setActive(FailPanel == message);
  hiding_.stop();
  hiding_ = StartTask(HideTimer(message));
}

Task<> EquipEnhancePanel::HideTimer(Ref<Node> obj) {
  co_await seconds(2);
  if (obj) obj->setActive(false);
}

}  // namespace Kiv::UI
