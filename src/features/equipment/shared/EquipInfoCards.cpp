#include "features/equipment/shared/EquipInfoCards.h"

#include "config/GameConfigMgr.h"
#include "core/GameContext.h"
#include "core/UtilTools.h"
#include "engine/core/class_tables.h"
#include "features/unlocks/LockedFunctionsModel.h"
#include "framework/Languages.h"
#include "framework/mvc/MVCContext.h"
#include "ui/dialogs/Ask.h"
#include "ui/dialogs/ShowTipsData.h"
#include "ui/widgets/Extentions.h"

ENGINE_CLASS(Kiv::UI::CommonEquipInfo, (engine::View), ())
ENGINE_CLASS(Kiv::UI::HeroEquipInfoPanel, (engine::View), ())
ENGINE_CLASS(Kiv::UI::HeroExchangeEquipView, (engine::View), (HeroName))
ENGINE_CLASS(Kiv::UI::ArmoryPopMsg, (engine::View), ())

namespace Kiv::UI {

namespace {

/// What a weapon does beside hitting; empty for others.
std::string weaponText(const ConfigEquipment& row) {
  return format(ToLang(row.skillName), row.num1, row.num2);
}

}  // namespace

// Beside the finger

void CommonEquipInfo::OnInitialize() {
  SceneObjectUIExtentions::AddClick(BoxColider, {this, [this] { OnCloseClick(); }});
  attributes_.Begin(*this, BaseAttrGrid);
  set_.Begin(*this, GetDependency(HeroEquipmentSetItem::LayoutPath), Equips, {Set2Desc, Set4Desc});
}

Ref<DAOEquipment> CommonEquipInfo::pieceOf(const Value& data, int enhanceLevel) {
  if (auto piece = data.to<Ref<DAOEquipment>>()) return piece;
  auto row = data.to<Ref<ConfigEquipment>>();
  if (!row) return {};
  auto piece = make<DAOEquipment>();
  piece->configId = row->id;
  piece->enhanceLevel = enhanceLevel;
  return piece;
}

void CommonEquipInfo::RefreshView() {
  auto asked = Data().to<Ref<ShowTipsData>>();
  auto piece = asked ? pieceOf(asked->data, asked->dataEx) : nullptr;
  auto row = piece ? piece->Config() : nullptr;
  Box->setActive(bool(row));
  if (!row) return;
  ShowPieceHead(*this, *piece);
  attributes_.Show(piece);
  bool isWeapon = row->type == GlobalCategory::WEAPON;
  WeaponDesc->node().setActive(isWeapon);
  if (isWeapon) WeaponDesc->setText(weaponText(*row));
  SetSrollerView->setActive(!isWeapon && SetBoard::Counts(*row) && set_.Show(row->equipGroup, {}));
  rebuildNow(Rect::of(*Box));  // its size decides where it goes
  SetPosition(asked->pos);
}

void CommonEquipInfo::SetPosition(Vec2 screenPoint) {
  Rect& box = Rect::of(*Box);
  if (!box.canvas()) return;
  Canvas& canvas = box.canvas()->root();
  if (auto point = Canvas::toLocal(screenPoint, Rect::of(canvas.node())))
    box.setAnchoredPosition(
        PlaceBeside(*point, box.size(), canvas.size(), GameContext::Instance()->PlayerHandFavorite));
}

// Beside the hero

void HeroEquipInfoPanel::OnInitialize() {
  ButtonExtentions::AddClick(EuipButton, {this, [this] { OnEquip(Equip); }});
  ButtonExtentions::AddClick(ReplaceButton, {this, [this] { OnReplace(Equip); }});
  ButtonExtentions::AddClick(RemoveButton, {this, [this] { OnUnload(Equip); }});
  ButtonExtentions::AddClick(
      UpgradeButton, {this, [this] { OnEquipUpgrade(Equip, EquipPanelTabType::Upgrade); }});
  ButtonExtentions::AddClick(
      StrengthenButton, {this, [this] { OnEquipUpgrade(Equip, EquipPanelTabType::Enhance); }});
  SceneObjectUIExtentions::AddClick(
      Ref<Node>(&ImgLock->node()), {this, [this] { OnEquipLock(Equip, !Equip->forLock); }});
  attributes_.Begin(*this, BaseAttrGrid);
  set_.Begin(*this, GetDependency(HeroEquipmentSetItem::LayoutPath), Equips, {Set2Desc, Set4Desc});
}

void HeroEquipInfoPanel::RefreshView() {
  auto row = Equip ? Equip->Config() : nullptr;
  if (!row) return;
  ShowPieceHead(*this, *Equip);
  if (Equip->isFashion())
    attributes_.ShowNote("TEXT_EQUIPMENT_TIPS_NOATTRIBUTE");
  else if (Compare && CompareEquip)
    attributes_.Compare(Equip, CompareEquip);
  else
    attributes_.Show(Equip);
  SetAttrGrid->setActive(SetBoard::Counts(*row) && Hero && set_.Show(row->equipGroup, Hero->equipments));
  WeaponDesc->setText(weaponText(*row));
  WeaponDesc->node().setActive(!row->skillName.empty());
  Equip->IsNew = false;
  showButtons();
}

void HeroEquipInfoPanel::showButtons() {
  bool isWorn = Equip->forEquip, isHis = isWorn && Hero && Equip->ownerHero == Hero->id;
  EuipButton->node().setActive(!isWorn && !Equip->IsReplaced);
  ReplaceButton->node().setActive(isWorn ? !isHis : Equip->IsReplaced);
  RemoveButton->node().setActive(isHis);

  auto functions = mvc->Find<LockedFunctionsModel>();
  auto offer = [&](const Ref<Button>& button, FunctionID function, bool pays) {
    bool isOpen = !functions || !functions->IsFunctionLocked(function);
    button->node().setActive(isOpen && !Equip->isFashion());
    ButtonExtentions::ShowRed(button, pays);
  };
  offer(UpgradeButton, FunctionID::FUNCTION_ID_CRAFTING_UPGRADE, UtilTools::CheckUpgrade(Equip));
  offer(StrengthenButton, FunctionID::FUNCTION_ID_CRAFTING_ENHANCE, UtilTools::CheckEnhance(Equip));
}

// For scripts

void HeroExchangeEquipView::OnInitialize() {
  for (auto* way : {&CloseButton, &CancelButton})
    ButtonExtentions::AddClick(*way, {this, [this] { viewManager()->CloseView(*this); }});
  ButtonExtentions::AddClick(
      Replace, {this, [this] {
                  if (!OnReplace) return;
                  OnReplace();
                  viewManager()->CloseView(*this);
                }});
}

void HeroExchangeEquipView::SetDAOEquipment(const Ref<DAOEquipment>& piece) {
  auto row = piece->Config();
  ClipQuality->ChangeClipByIndex(row->frameColor - 1);
  ClipBgQuality->ChangeClipByIndex(row->bgColor - 1);
  ShowPicture(ImgIcon, IconAddress(row->icon));
  std::string kind = PieceKind(*row);
  JobText->setText(
      row->type == GlobalCategory::WEAPON ? format(ToLang("UI_HERO_JOB_PREV"), ToLang(kind)) : kind);
  TextName->setText(row->name);
  ContentText->setText(format(ToLang("UI_EQUIPMENT_TEXT_1"), escapeTags(HeroName)));
}

void ArmoryPopMsg::Text(const std::string& text) {
  LabelMsg->setText(text);
  Rect& box = Rect::of(node());
  box.setSize({box.width() + 10, LabelMsg->preferredHeight() + 50});
}

}  // namespace Kiv::UI
