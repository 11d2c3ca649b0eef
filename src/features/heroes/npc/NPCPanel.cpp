#include "features/heroes/npc/NPCPanel.h"

#include "assets/CommonEffectMgr.h"
#include "assets/ModelShowcase.h"
#include "config/GameConfigMgr.h"
#include "core/GameCondition.h"
#include "engine/core/class_tables.h"
#include "features/heroes/shared/HeroLook.h"
#include "framework/Languages.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/cells/CommonItemBox.h"
#include "ui/widgets/Extentions.h"

ENGINE_CLASS(Kiv::UI::NPCUnlockItem, (LumoSDK::UI::IUIScrollItem), ())
ENGINE_CLASS(Kiv::UI::NPCPanel, (engine::View), ())
ENGINE_CLASS(Kiv::UI::NPCModelDetailPanel, (engine::View), ())
ENGINE_CLASS(Kiv::UI::NPCObtainSuccessPanel, (engine::View), ())

namespace Kiv::UI {

namespace {

Ref<ConfigNPCInfo> rowOf(const GameView& view) { return view.Data().to<Ref<ConfigNPCInfo>>(); }

/// The first skill is the attack, which nobody asks about.
Ref<ConfigNewSkillData> skillOf(const ConfigNPCInfo& row, int number) {
  return row.skillId.hasIndex(number)
             ? GameConfigMgr::Instance()->FindNewSkillData(row.skillId[number])
             : nullptr;
}

void showSkillIcons(const ConfigNPCInfo& row, std::initializer_list<Ref<Image>> icons) {
  int number = 0;
  for (auto& icon : icons) {
    auto skill = skillOf(row, ++number);
    icon->node().setActive(bool(skill));
    if (skill) ShowPicture(icon, "Icon/" + skill->skill_icon);
  }
}

}  // namespace

// The way to obtain one

void NpcWayButtons::Bind(GameView& view, std::function<Ref<ConfigNPCInfo>()> shown) const {
  ButtonExtentions::AddClick(
      claim, {&view, [shown] { NotifyHelper::Send(GameNotifyIds::C2S_OBTAIN_NPC, shown()->NPCId); }});
  ButtonExtentions::AddClick(
      condition,
      {&view, [shown, mvc = view.mvc] {
         auto model = mvc->Find<NPCModel>();
         model->NPCGetWayJump(*shown(), model->FindWay(*shown()).index);
       }});
}

void NpcWayButtons::Show(NPCModel& model, const ConfigNPCInfo& row) const {
  if (model.FindNPC(row.NPCId)) return Hide();
  NpcWay way = model.FindWay(row);
  claim->node().setActive(way.isOpen);
  condition->node().setActive(!way.isOpen);
  text->setText(way.condition);
  icon->node().setActive(way.index >= 0);
  icon->ChangeClipByIndex(int(way.type) - 1);
}

void NpcWayButtons::Hide() const {
  claim->node().setActive(false);
  condition->node().setActive(false);
}

// The cards

void NPCUnlockItem::OnInitialize() {
  ImageExtentions::AddClick(Ref<Image>(npcClickImg), {this, &NPCUnlockItem::OnShowNPCClick});
  NpcWayButtons::Of(*this).Bind(*this, [this] { return rowOf(*this); });
}

void NPCUnlockItem::RefreshView() {
  auto row = rowOf(*this);
  if (!row) return;
  if (row->gameConditionId.size() != row->accessType.size() || row->jumpId.size() != row->accessType.size())
    logError(format(
        "NPC表配置错误, NPCId = {0} 的accessType个数和gameConditionId或者jumpId个数无法一一对应",
        row->NPCId));
  bool isOpen = mvc->Find<NPCModel>()->IsNPCUnlock(*row);
  npcName->node().setActive(isOpen);
  bg2->setActive(isOpen);
  lockImg->node().setActive(!isOpen);
  isOpen ? showOpen(*row) : showLocked(*row);
}

void NPCUnlockItem::showOpen(const ConfigNPCInfo& row) {
  ShowNpcCard(mainImg, row.NPCId);
  npcName->setText(row.name);
  descText->setText(row.desc);
  showSkillIcons(row, {SkillImg1, SkillImg2, SkillImg3});
  NpcWayButtons::Of(*this).Show(*mvc->Find<NPCModel>(), row);
}

void NPCUnlockItem::showLocked(const ConfigNPCInfo& row) {
  ShowNpcCard(mainImg, 0);
  descText->setText(mvc->Find<GameCondition>()->GetConditionDesc(row.unlockConditionId).orElse(""));
  NpcWayButtons::Of(*this).Hide();
}

void NPCUnlockItem::OnShowNPCClick() {
  auto row = rowOf(*this);
  if (row && mvc->Find<NPCModel>()->IsNPCUnlock(*row))
    NotifyHelper::Send(GameNotifyIds::SHOW_NPCMODELDETAILPANEL, row);
}

// The panel

void NPCPanel::OnInitialize() {
  ButtonExtentions::AddClick(closeBtn, {this, [this] { viewManager()->CloseView(Ref<NPCPanel>(this)); }});
  ItemScroller->ItemPrototype<NPCUnlockItem>();
  ItemScroller->ChangeItemTemplate(GetDependency("UI/NPC/NPCUnlockItem"));
}

void NPCPanel::OnShown() {
  NotifyHelper::Send(GameNotifyIds::PANEL_LOADING_COMPLETE, FuncPanelType::NPC_PANEL);
}

void NPCPanel::RefreshView() { ItemScroller->Fill(Listed()); }

List<Ref<ConfigNPCInfo>> NPCPanel::Listed() const {
  auto model = mvc->Find<NPCModel>();
  List<Ref<ConfigNPCInfo>> open, locked, joined;
  int nextTier = INT32_MAX;  // of the locked ones only the next are offered
  for (auto& row : GameConfigMgr::Instance()->config()->NPCInfo) {
    bool isLocked = !model->IsNPCUnlock(*row);
    if (isLocked) nextTier = std::min(nextTier, row->priority);
    (model->FindNPC(row->NPCId) ? joined : isLocked ? locked : open).add(row);
  }
  locked.removeWhere([&](const Ref<ConfigNPCInfo>& row) { return row->priority > nextTier; });
  open.sortBy([](const Ref<ConfigNPCInfo>& row) { return row->NPCId; });
  for (auto* group : {&locked, &joined}) {
    group->sortBy([](const Ref<ConfigNPCInfo>& row) { return -row->NPCId; });
    open.addAll(*group);
  }
  return open;
}

// All about one

void NPCModelDetailPanel::OnInitialize() {
  ButtonExtentions::AddClick(
      closeBtn, {this, [this] { viewManager()->CloseView(Ref<NPCModelDetailPanel>(this)); }});
  NpcWayButtons::Of(*this).Bind(*this, [this] { return row_; });
  const Ref<Image> icons[] = {SkillImg1, SkillImg2, SkillImg3};
  for (int i = 0; i < 3; ++i)
    ImageExtentions::SetClick(icons[i], {this, [this, i] { OnSkillImgClick(i + 1); }});
}

void NPCModelDetailPanel::RefreshView() {
  row_ = rowOf(*this);
  if (!row_) return logError("NPC数据为空!");
  TxtNPCName->setText(row_->name);
  TxtNPCDesc->setText(row_->desc);
  showJob();
  showSkills();
  NpcWayButtons::Of(*this).Show(*mvc->Find<NPCModel>(), *row_);
  constexpr int oncePerKey = 2;
  bool isClaimable = BtnReceive->node().active();
  NotifyHelper::Send(
      GameNotifyIds::TRACK_EVENT_UI_CLICK,
      format(isClaimable ? "npc.icon.none-claim.{0}" : "npc.icon.claim. {0}", row_->NPCId), oncePerKey);
  StartTask(ModelShowcase::On(Avatar)->ShowNpc(NPCModel::FakeDAONPCByConfig(*row_)));
}

void NPCModelDetailPanel::showJob() {
  auto job = GameConfigMgr::Instance()->FindHeroJobInit(HeroJob(row_->jobId));
  ShowRating(AttackGroup, job ? job->jobAtk : 0);
  ShowRating(HpGroup, job ? job->jobHp : 0);
  ShowRating(DefenceGroup, job ? job->jobArm : 0);
  ShowRating(SpeedGroup, job ? job->jobSpd : 0);
  destroyChildren(*weaponParent);
  auto weapon = GameConfigMgr::Instance()->FindEquipment(job ? job->defaultWeaponId : row_->defaultWeapon);
  TxtWeapon->setText(weapon ? format(ToLang(weapon->skillName), weapon->num1, weapon->num2) : "");
  if (!weapon) return;
  auto cell = InstantiateViewComponent<CommonItemBox>(GetDependency("UI/Common/CommonItemBox"), weaponParent);
  cell->SetData(weapon);
  cell->Refresh();
}

void NPCModelDetailPanel::showSkills() {
  showSkillIcons(*row_, {SkillImg1, SkillImg2, SkillImg3});
  OnSkillImgClick(1);
}

void NPCModelDetailPanel::OnSkillImgClick(int number) {
  auto skill = skillOf(*row_, number);
  JobDesc->setActive(bool(skill));
  ImgSkillBg->node().setActive(bool(skill));
  if (!skill) return;
  ImgSkillBg->node().setLocalPosition(ImageSkill->child(format("SkillImg{0}", number))->localPosition());
  TxtSkillName->setText(ToLang(skill->key_skill_name));
  TxtSkillDesc->setText(mvc->Find<HeroModel>()->GenerateSkillDescribsion(1, skill->id));
}

// Welcome

void NPCObtainSuccessPanel::OnInitialize() {
  ButtonExtentions::AddClick(BtnConfirm, {this, &NPCObtainSuccessPanel::closePanel});
  ButtonExtentions::AddClick(
      BtnCheck,
      {this, [this] {
         auto npc = Data().to<Ref<DAONPC>>();
         closePanel();
         if (npc) NotifyHelper::Send(GameNotifyIds::SHOW_NPCMODELDETAILPANEL, npc->npcInfo());
       }});
}

void NPCObtainSuccessPanel::closePanel() { viewManager()->CloseView(Ref<NPCObtainSuccessPanel>(this)); }

void NPCObtainSuccessPanel::RefreshView() {
  if (auto npc = Data().to<Ref<DAONPC>>()) {
    ShowNpcCard(mainImg, npc->npcId);
    auto row = npc->npcInfo();
    nameText->setText(row ? row->name : npc->name);
  }
  CommonEffectMgr::Instance()->Play("Effect/ui_congratulation_001", effectNode, Vec3(0));
}

}  // namespace Kiv::UI
