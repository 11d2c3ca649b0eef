#include "features/heroes/HeroController.h"

#include "core/GameConstants.h"
#include "engine/core/class_tables.h"
#include "features/creation/shared/CreateHeroPanel.h"
#include "features/heroes/HeroExpPanel.h"
#include "features/heroes/HeroJobChoicePanel.h"
#include "features/heroes/HeroListPanel.h"
#include "features/heroes/shared/HeroSkillShowPanel.h"
#include "framework/messages/GameNotifyIds.h"
#include "net/ProtocolIds.h"
#include "ui/dialogs/Ask.h"
#include "ui/dialogs/SettingRenamePopUp.h"

ENGINE_CLASS(Kiv::Controllers::HeroController, (), ())

namespace Kiv::Controllers {

void HeroController::OnRegister() {
  using namespace GameNotifyIds;
  heroModel = mvc->Find<HeroModel>();
  notifier->AddNotify(SHOW_HEROLIST, {this, [this] { viewManager->ShowView<HeroListPanel>(); }})
      .AddNotify(SHOW_ARMORY, {this, &HeroController::ShowHeroPanel})
      .AddNotify(SHOW_HEROJOBCHOICE, {this, &HeroController::ShowHeroJobChoicePanel})
      .AddNotify(
          SHOW_HEROSUBJOBCHOICE,
          {this, [this](NotifyArg& arg) { ShowHeroJobChoiceSubTypePanel(arg.Params.to<Ref<DAOHero>>()); }})
      .AddNotify(SHOW_HEROSKILL, {this, &HeroController::ShowHeroSkillPanel})
      .AddNotify(S2C_HERO_UPDATE, {this, &HeroController::OnHeroDataChange})
      .AddNotify(S2C_EQUIP_UPDATE_UPGRADE, {this, &HeroController::OnEquipDataChange})
      .AddNotify(S2C_EQUIP_UPDATE_ENHANCE, {this, &HeroController::OnEquipDataChange})
      .AddNotify(S2C_SKILL_TALENT_ENHANCE, {this, &HeroController::OnSkillTalentEnhance});
}

// Screens

void HeroController::ShowHeroPanel(NotifyArg& arg) {
  auto request = viewManager->ShowView<HeroPanel>();
  request->data = arg.Params;
  request->onStart = {
      this, [this](HeroPanel& panel) {
        panel.OnCloseClickHandler = {
            this, [](MVCViewBase& view) { static_cast<HeroPanel&>(view).OnCloseView(); }};
        panel.OnEquipSetup = {this, [this](const Ref<DAOEquipment>& piece) { dress(piece, true); }};
        panel.OnEquipUnsetup = {this, [this](const Ref<DAOEquipment>& piece) { dress(piece, false); }};
        panel.OnEquipLock = {this, &HeroController::EquipLock};
        panel.OnChangeHeroSkill = {this, &HeroController::OnChangeHeroSkill};
        panel.OnChangeHeroName = {this, &HeroController::ShowChangeHeroName};
        panel.OnShowAddExpPanel = {this, &HeroController::ShowAddExpPanel};
      }};
}

void HeroController::ShowHeroJobChoicePanel(NotifyArg& arg) {
  auto request = viewManager->ShowView<HeroJobChoicePanel>();
  request->data = arg.Params;
  request->onStart = {
      this, [this](HeroJobChoicePanel& panel) {
        panel.onApplyShowJobSubType = {this, &HeroController::ShowHeroJobChoiceSubTypePanel};
      }};
}

void HeroController::ShowHeroJobChoiceSubTypePanel(const Ref<DAOHero>& hero) {
  if (!hero) return logError("显示转职子职业选择界面失败!");
  auto request = viewManager->ShowView<HeroJobChoiceSubTypePanel>();
  request->data = hero;
  request->onStart = {this, &HeroController::OnJobSubTypePanelShown};
}

void HeroController::OnJobSubTypePanelShown(HeroJobChoiceSubTypePanel& panel) {
  panel.onChangeJobSuccessCall = {
      this, [this] {
        if (auto choice = viewManager->FindView<HeroJobChoicePanel>()) choice->Refresh();
      }};
  panel.onJobSubTypeClose = {this, [this] { viewManager->CloseView<CreateHeroPanel>(); }};
}

void HeroController::OnCreateHeroPanelShown(CreateHeroPanel& panel) { panel.isFirst(true); }

void HeroController::ShowHeroSkillPanel(NotifyArg& arg) {
  HeroSkillShowPanel::deployType = DeployType::PVE_POS;
  auto request = viewManager->ShowView<HeroSkillShowPanel>();
  request->data = arg.Params;
  request->onStart = {
      this, [this](HeroSkillShowPanel& panel) {
        panel.OnChangeHeroSkill = {this, &HeroController::OnChangeHeroSkill};
      }};
}

void HeroController::ShowAddExpPanel() {
  auto request = viewManager->ShowView<HeroExpPanel>();
  request->data = mainPanel()->ShowHero();
  request->onStart = {
      this, [this](HeroExpPanel& panel) {
        panel.OnUseExpItems = {this, &HeroController::C2SUseExpItems};
      }};
}

void HeroController::ShowChangeHeroName(const std::string& name) {
  auto request = viewManager->ShowView<SettingRenamePopUp>();
  request->data = name;
  request->onStart = {
      this, [this](SettingRenamePopUp& popup) {
        popup.OnEnterName = {this, &HeroController::C2SChangeHeroName};
      }};
}

void HeroController::C2SChangeHeroName(const std::string& name) {
  auto renamed = [this] {
    if (auto panel = mainPanel()) panel->ReadHero();
  };
  notifier->SendNotify(
      GameNotifyIds::C2S_CHANGE_HERO_NAME, NotifyCallback{this, renamed}, mainPanel()->ShowHero()->id, name);
  viewManager->CloseView<SettingRenamePopUp>();
}

// Equipment

/// The server takes the whole outfit: what the hero wears now, but for the place of this piece.
void HeroController::dress(const Ref<DAOEquipment>& piece, bool putOn) {
  auto hero = mainPanel()->ShowHero();
  auto& worn = piece->isFashion() ? hero->fashions : hero->equipments;
  List<std::string> ids = List<std::string>::filled(GameConstants::EQUIP_SLOT_MAX_COUNT);
  for (int i = 0; i < ids.size(); ++i)
    if (worn.hasIndex(i) && worn[i]) ids[i] = worn[i]->id;
  ids[piece->Config()->GetEquipPosition()] = putOn ? piece->id : "";
  notifier->SendNotify(
      GameNotifyIds::C2S_EQUIP_CHANGE,
      NotifyCallback{
          this,
          [this] {
            if (auto panel = mainPanel()) panel->EquipSetupRespHandle(true);
          }},
      hero->id, ids, piece->isFashion() ? DressType::fashion : DressType::equip);
}

void HeroController::EquipLock(const Ref<DAOEquipment>& piece, bool lock) {
  heroModel->Post(
      ProtocolIds::EQUIP_LOCK, {"equipId", piece->id},
      {this, [this, lock] {
         if (auto panel = mainPanel()) panel->EquipLockRespHandle(lock);
       }});
}

// Skills

void HeroController::OnChangeHeroSkill(
    const std::string& heroId, int skillId, int position, int type, HeroJob job, DeployType team) {
  auto changed = [this] {
    if (auto panel = mainPanel()) panel->ReadHero();
    if (auto skills = viewManager->FindView<HeroSkillShowPanel>()) skills->ReSelectCurrHeroCall();
  };
  notifier->SendNotify(
      GameNotifyIds::C2S_SKILL_CHANGE, NotifyCallback{this, changed}, heroId, skillId, position, type, job,
      team);
}

void HeroController::OnSkillTalentEnhance(NotifyArg& arg) {
  auto wish = arg.to<SkillTalentEnhanceArg>();
  if (!wish) return;
  auto enhanced = [this] {
    if (auto skills = viewManager->FindView<HeroSkillShowPanel>()) skills->ResetSkillInfoPanel();
    Ask::Tell("UI_TALENTENHANCE_SUCCESS");
  };
  heroModel->RequestSkillTalentEnhance(
      *heroModel->FindHero(wish->heroId), wish->selectJob, wish->skillId, wish->enhanceId, {this, enhanced});
}

// Lessons

void HeroController::C2SUseExpItems(const List<int>& items, const List<int>& counts) {
  heroModel->Post(
      ProtocolIds::ITEM_USE_EXP,
      {"ids", write(items), "counts", write(counts), "heroId", mainPanel()->ShowHero()->id},
      {this, &HeroController::OnUseExpItemsSuccess});
}

void HeroController::OnUseExpItemsSuccess() {
  auto panel = mainPanel();
  if (!panel) return;
  panel->ReadHero();
  auto lessons = viewManager->FindView<HeroExpPanel>();
  if (!lessons) return;
  panel->PlayAttrChangeEffect(panel->ShowHero(), lessons->Hero());
  lessons->SetData(panel->ShowHero());
  lessons->Refresh();
}

// News

void HeroController::OnHeroDataChange() {
  if (auto list = viewManager->FindView<HeroListPanel>()) list->Refresh();
}

void HeroController::OnEquipDataChange() {
  if (auto panel = mainPanel()) panel->EquipSetupRespHandle(false);
}

}  // namespace Kiv::Controllers
