#include "features/equipment/EquipPanel.h"

#include "engine/core/class_tables.h"
#include "features/creation/shared/CreateHeroShow.h"
#include "features/heroes/HeroEquipPanel.h"
#include "features/heroes/HeroPanel.h"
#include "features/unlocks/LockedFunctionsModel.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "framework/messages/SoundNotifyArg.h"
#include "framework/mvc/MVCContext.h"
#include "ui/widgets/Extentions.h"
#include "ui/widgets/LockedToggle.h"

ENGINE_CLASS(Kiv::UI::EquipPanel, (engine::View), ())

namespace Kiv::UI {

namespace {

constexpr int castle = 1, smithy = 19;  // buildings whose marks depend on what the player could improve

constexpr FunctionID functions[] = {
    FunctionID::FUNCTION_ID_CRAFTING_ENHANCE, FunctionID::FUNCTION_ID_CRAFTING_UPGRADE};
constexpr FuncPanelType screens[] = {FuncPanelType::EQUIP_ENHANCE_PANEL, FuncPanelType::EQUIP_UPGRADE_PANEL};

}  // namespace

void EquipPanel::OnInitialize() {
  ButtonExtentions::AddClick(BtnClose, {this, &EquipPanel::OnCloseClick});
  OnCloseClickHandler = {this, &EquipPanel::OnCloseView};
  tabs_ = make<Tabs>(*this, RightAnchor);
  tabs_->Add<EquipEnhancePanel>(
      ToggleGroup[0],
      {this, [this](EquipEnhancePanel& panel) {
         enhancePanel_ = &panel;
         panel.OnEnhance = OnEnhance;
         panel.SetData(currShowEquip);
       }});
  tabs_->Add<EquipUpgradePanel>(
      ToggleGroup[1],
      {this, [this](EquipUpgradePanel& panel) {
         upgradePanel_ = &panel;
         panel.OnUpgrade = OnUpgrade;
         panel.OnShowEquipTree = OnShowEquipTree;
         panel.OnUpgradeView = {this, &EquipPanel::OnShowUpgradeView};
         panel.SetData(currShowEquip);
       }});
  tabs_->OnChoose = {this, &EquipPanel::TabChange};
  for (int i = 0; i < 2; ++i) {
    auto cover = viewManager()->ShowView<LockedToggle>();
    cover->parent = &ToggleGroup[i]->node();
    cover->onComplete = {
        this, [this, i](LockedToggle& lock) { lock.SetupWithFunctionID(functions[i], tabs_->Toggles()); }};
  }
}

void EquipPanel::OnShown() {
  background->node().setActive(showEquipList);
  if (showEquipList) openList();
  tabs_->Choose(std::max(int(initTabIndex), 0));
}

void EquipPanel::openList() {
  list_ = viewManager()->ShowView<HeroEquipPanel>();
  list_->parent = LeftAnchor;
  list_->onStart = {
      this, [this](HeroEquipPanel& list) {
        list.SelectDressType = DressType::equip;
        list.SelectTabIndex = 0;
        list.bShowEquipped = true;
        list.OnShowInfo = {
            this, [this](const Ref<DAOEquipment>& piece) {
              if (piece != currShowEquip) Show(piece);
            }};
        list.OnCheckSlotClick = [] { return std::string(); };
      }};
  list_->onComplete = {
      this, [this](HeroEquipPanel& list) {
        if (currShowEquip) list.SelectItemAndScroll(currShowEquip->id);
      }};
}

void EquipPanel::TabChange(int index) {
  if (auto hero = viewManager()->FindView<HeroPanel>()) {
    if (index == 0) hero->RestoreEquip();
    hero->RereshHeroModelEquipRise(screens[index]);
  }
  MarkFuncOpen(functions[index]);
}

void EquipPanel::MarkFuncOpen(FunctionID function) {
  auto model = mvc->Find<LockedFunctionsModel>();
  if (model && model->GetFunctionStatus(int(function)) == int(NewFunctionStatus::New))
    model->MarkFunctionUnLocked({function});
}

// The piece

void EquipPanel::Show(const Ref<DAOEquipment>& piece) {
  currShowEquip = piece;
  if (upgradePanel_) {
    upgradePanel_->CancelSelectUpgradeItem();
    upgradePanel_->SetData(piece);
  }
  if (enhancePanel_) enhancePanel_->SetData(piece);
  if (auto list = list_ ? list_->view() : nullptr) list->UpdateScrollerData();
  tabs_->Refresh();
}

void EquipPanel::OnEquipSlotSelected(HeroEquipSlot& slot) {
  if (slot.Equipment()) Show(slot.Equipment());
}

void EquipPanel::RefreshMaterials() {
  if (upgradePanel_) upgradePanel_->UpdateMaterial();
  if (enhancePanel_) enhancePanel_->RereshMaterial();
}

void EquipPanel::OnShowUpgradeView(const Ref<DAOEquipment>& piece, const Ref<ConfigEquipment>& next) {
  if (auto hero = viewManager()->FindView<HeroPanel>()) hero->ChangeHeroModelEquip(piece, next);
}

// How it went

void EquipPanel::UpgradeSuccess() {
  if (upgradePanel_) upgradePanel_->PlayUpgradeEffect();
}

void EquipPanel::UpdargeSuccessDelay() { Show(currShowEquip); }

void EquipPanel::EnhanceResp(bool success) {
  if (!enhancePanel_) return;
  if (!success) return enhancePanel_->ShowFailed();
  Show(currShowEquip);
  enhancePanel_->ShowSuccess();
  NotifyHelper::Send(GameNotifyIds::SCENE_PLAYSFX, make<SoundNotifyArg>("Kiv_SE006"));
}

// The way out

void EquipPanel::OnCloseView() {
  NotifyHelper::Send(GameNotifyIds::REFRESH_PANEL, FuncPanelType::HERO_PANEL);
  if (auto hero = viewManager()->FindView<HeroPanel>()) hero->RestoreEquip();
  if (list_) viewManager()->CloseView(list_->view());
  if (showPanel) showPanel->DestroyShowHeroSpace();
  viewManager()->CloseView(showPanel);
  for (int building : {castle, smithy}) NotifyHelper::Send(GameNotifyIds::REFRESH_REDDOT, building);
  viewManager()->CloseView(*this);
}

}  // namespace Kiv::UI
