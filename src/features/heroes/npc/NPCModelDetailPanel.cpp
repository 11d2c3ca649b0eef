/*
 * Presents one NPC hero from his config row: texts, weapon, ratings, skills, the way to get him
 * and his model on a stage. RefreshView fills in everything else first and starts the model last,
 * as a task of its own. ShowGetWay can also be called alone, as the controller does after somebody
 * has joined, and it stores the route that the condition button jumps to. The weapon and the model
 * are shown through records made up from config ids, so the hero needn't have joined.
 */
#include "features/heroes/npc/NPCModelDetailPanel.h"

#include "assets/ModelShowcase.h"
#include "config/GameConfigMgr.h"
#include "features/heroes/shared/HeroLook.h"
#include "features/tracking/shared/TrackEvents.h"
#include "framework/Languages.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/cells/InventoryItem.h"
#include "ui/dialogs/ShowTipsData.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

void NPCModelDetailPanel::OnInitialize() {
  OnTap(closeBtn, {this, &NPCModelDetailPanel::OnCloseView});
  OnTap(BtnReceive, {this, &NPCModelDetailPanel::OnReceiveClick});
  OnTap(conditionBg, {this, &NPCModelDetailPanel::OnConditionClick});
  const Ref<Image> icons[] = {SkillImg1, SkillImg2, SkillImg3};
  // Skills are numbered from 1, like the SkillImg nodes that OnSkillImgClick looks up.
  for (int i = 0; i < 3; ++i) OnTap(icons[i], {this, [this, i] { OnSkillImgClick(i + 1); }});
}

void NPCModelDetailPanel::RefreshView() {
  configNPC = shown();
  if (!configNPC) return logError("NPC数据为空!");
  TxtNPCName->setText(configNPC->name);
  TxtNPCDesc->setText(configNPC->desc);
  auto job = GameConfigMgr::Instance()->FindHeroJobInit(HeroJob(configNPC->jobId));
  // The weapon of his job goes before the one in his own row, which serves only when the job has
  // no entry.
  showWeapon(job ? job->defaultWeaponId : configNPC->defaultWeapon);
  NPCBasicAttributeUI(job);
  ShowNpcSkills({SkillImg1, SkillImg2, SkillImg3}, *configNPC);
  OnSkillImgClick(1);
  ShowGetWay();
  // Has to follow ShowGetWay, because it picks the event by whether the claim button is active.
  trackVisit();
  StartTask(InitNPCShowCase());
}

void NPCModelDetailPanel::ShowGetWay() {
  accessTypeIndex = mvc->Find<NPCModel>()->InitNPCGetWayUI(
      *configNPC, BtnReceive, conditionBg, conditionText, conditionImg);
}

Ref<DAOEquipment> NPCModelDetailPanel::FakeEquipmentData(int weaponId) {
  auto weapon = make<DAOEquipment>();
  weapon->configId = weaponId;
  return weapon;
}

void NPCModelDetailPanel::showWeapon(int weaponId) {
  // Cleared before the lookup, so that an unknown weapon leaves the place empty instead of showing
  // the previous one.
  destroyChildren(*weaponParent);
  auto row = GameConfigMgr::Instance()->FindEquipment(weaponId);
  TxtWeapon->setText(row ? format(ToLang(row->skillName), row->num1, row->num2) : "");
  if (!row) return;
  auto cell = InstantiateViewComponent<InventoryItem>(GetDependency("UI/Common/InventoryItem"), weaponParent);
  cell->OnClick = {this, &NPCModelDetailPanel::OnWeaponClick};
  cell->SetData(FakeEquipmentData(weaponId));
  cell->SetActive(false);  // not selected
  cell->Up->setActive(false);
}

void NPCModelDetailPanel::OnWeaponClick(InventoryItem& cell) {
  ShowTipsData::For(ShowTipType::Equipment, cell.Item(), Ref<Image>(cell.ImgIcon))->Post();
}

void NPCModelDetailPanel::NPCBasicAttributeUI(const Ref<ConfigJobInit>& job) {
  // A job without an entry is rated 0 throughout.
  ShowRating(AttackGroup, job ? job->jobAtk : 0);
  ShowRating(HpGroup, job ? job->jobHp : 0);
  ShowRating(DefenceGroup, job ? job->jobArm : 0);
  ShowRating(SpeedGroup, job ? job->jobSpd : 0);
}

void NPCModelDetailPanel::OnSkillImgClick(int number) {
  auto skill = NpcSkill(*configNPC, number);
  // A number without a skill hides the description and the highlight, and the old texts stay
  // unseen.
  JobDesc->setActive(bool(skill));
  ImgSkillBg->node().setActive(bool(skill));
  if (!skill) return;
  // Moves the one highlight to the chosen icon: number 2 takes the place of SkillImg2.
  ImgSkillBg->node().setLocalPosition(ImageSkill->child(format("SkillImg{0}", number))->localPosition());
  TxtSkillName->setText(ToLang(skill->key_skill_name));
  TxtSkillDesc->setText(mvc->Find<HeroModel>()->GenerateSkillDescribsion(1, skill->id));
}

void NPCModelDetailPanel::trackVisit() {
  const char* key = BtnReceive->node().active() ? "npc.icon.none-claim.{0}" : "npc.icon.claim. {0}";
  NotifyHelper::Send(
      GameNotifyIds::TRACK_EVENT_UI_CLICK, format(key, configNPC->NPCId),
      NSThirdSDK::TrackEventUiClick::ONCE_PER_DEVICE);
}

Task<> NPCModelDetailPanel::InitNPCShowCase() {
  auto showcase = ModelShowcase::On(Avatar);
  showcase->decoration = "d102_01";
  // The hero is shown only after the stage has opened.
  co_await showcase->OpenStage();
  co_await CreateNPC();
}

Task<> NPCModelDetailPanel::CreateNPC() {
  return ModelShowcase::On(Avatar)->ShowNpc(NPCModel::FakeDAONPCByConfig(*configNPC));
}

void NPCModelDetailPanel::OnReceiveClick() {
  // Changes nothing on the panel itself; the buttons follow when his joining leads the controller
  // to ShowGetWay.
  NotifyHelper::Send(GameNotifyIds::C2S_OBTAIN_NPC, configNPC->NPCId);
}

void NPCModelDetailPanel::OnConditionClick() {
  // The stored index is also 0 when there is no way, but then the button is hidden.
  mvc->Find<NPCModel>()->NPCGetWayJump(*configNPC, accessTypeIndex);
}

}  // namespace Kiv::UI
