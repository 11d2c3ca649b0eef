#include "features/equipment/EquipController.h"

#include "config/GameConfigMgr.h"
#include "features/equipment/EquipmentModel.h"
#include "features/equipment/EquipTreePanels.h"
#include "features/equipment/shared/EquipInfoCards.h"
#include "features/heroes/HeroExpPanel.h"
#include "features/heroes/HeroModel.h"
#include "features/heroes/HeroPanel.h"
#include "features/heroes/shared/HeroEquipPanel.h"
#include "framework/LumoTimer.h"
#include "framework/messages/GameNotifyIds.h"
#include "ui/dialogs/SettingRenamePopUp.h"

namespace Kiv::Controllers {

using namespace GameNotifyIds;
using Self = EquipController;

void EquipController::OnRegister() {
  equipModel = mvc->Find<EquipmentModel>();
  accountModel = mvc->Find<AccountModel>();
  notifier->AddNotify(SHOW_EQUIP, {this, &Self::ShowEquipPanel});
  notifier->AddNotify(REFRESH_PANEL, {this, &Self::RefreshPanel});
  notifier->AddNotify(S2C_SYNC_ITEM, {this, &Self::OnItemDataChange});
  notifier->AddNotify(S2C_SYNC_EQUIP, {this, &Self::OnPiecesChange});
}

// The smithy

void EquipController::ShowEquipPanel(NotifyArg& arg) {
  Visit visit = readVisit(arg);
  if (equipPanel) {
    equipPanel->TurnTo(visit.piece);
    return equipPanel->ShowTab(visit.tab);
  }
  onBack_ = arg.Callback;
  viewManager->ShowOnce<EquipPanel>()->onStart = {
      this, [this, visit](EquipPanel& panel) { OnEquipPanelStart(panel, visit); }};
}

EquipController::Visit EquipController::readVisit(NotifyArg& arg) const {
  Visit visit;
  if (auto wish = arg.to<EquipPanelNotifyArg>())
    visit = {Value(wish->paramDAOEquipment).to<Ref<DAOEquipment>>(), wish->groupIndex, wish->showEquipList};
  if (auto piece = arg.Params.to<Ref<DAOEquipment>>()) visit.piece = piece;
  if (auto target = arg.Params.to<Ref<ConfigJumpPoint>>()) visit.tab = EquipPanelTabType(target->level1);
  if (!visit.piece && visit.tab == EquipPanelTabType::Upgrade) visit.piece = firstToUpgrade();
  if (!visit.piece) visit.piece = firstWorn();
  return visit;
}

/// What heroes wear comes first.
Ref<DAOEquipment> EquipController::firstToUpgrade() const {
  List<Ref<DAOEquipment>> pieces;
  for (auto& hero : mvc->Find<HeroModel>()->FindAllHero()) pieces.addAll(hero->equipments);
  pieces.addAll(equipModel->FindInventoryEquipments(EquipSlotEnum::NONE, DressType::equip));
  return pieces.find([](const Ref<DAOEquipment>& piece) {
    return piece && GameConfigMgr::Instance()->FindEquipUpgrade(piece->configId);
  });
}

Ref<DAOEquipment> EquipController::firstWorn() const {
  for (auto& hero : mvc->Find<HeroModel>()->FindAllHero())
    for (auto& piece : hero->equipments)
      if (piece && piece->Config()) return piece;
  return {};
}

void EquipController::OnEquipPanelStart(EquipPanel& panel, const Visit& visit) {
  equipPanel = &panel;
  panel.OnCloseClickHandler = {this, &Self::OnEquipPanelClose};
  panel.showEquipList = visit.showsList;
  panel.currShowEquip = visit.piece;
  panel.initTabIndex = visit.tab;
  panel.OnUpgrade = {this, &Self::EquipUpgrade};
  panel.OnEnhance = {this, &Self::OnEnhance};
  panel.OnReplace = {this, &Self::OnReplace};
  panel.OnShowEquipTree = {this, &Self::ShowEquipTree};
  panel.OnShowTips = {this, &Self::ShowTips};
  panel.OnGetWay = {this, &Self::OpenGetWay};
  panel.OnShowLackItem = {this, &Self::ShowLackItem};
  panel.OnChangeHeroName = {this, &Self::ShowChangeHeroName};
  panel.OnShowAddExpPanel = {this, &Self::ShowAddExpPanel};
}

void EquipController::OnEquipPanelClose() {
  std::exchange(equipPanel, {})->OnCloseView();
  std::exchange(onBack_, {})({});
}

/// A message that names a panel is meant for another one.
void EquipController::RefreshPanel(NotifyArg& arg) {
  if (equipPanel && arg.Params.none()) equipPanel->Refresh();
}

void EquipController::OnItemDataChange() {
  if (auto panel = viewManager->FindView<EquipUpgradePanel>()) panel->UpdateMaterial();
  if (auto panel = viewManager->FindView<EquipEnhancePanel>()) panel->RereshMaterial();
}

/// The workshop may lie over the smithy and take apart what it shows.
void EquipController::OnPiecesChange() {
  if (!equipPanel) return;
  equipPanel->RenewList();
  auto piece = equipPanel->currShowEquip;
  if (piece && !equipModel->FindEquipment(piece->id)) equipPanel->TurnTo(firstWorn());
}

/// The hero behind the smithy shows his improved piece. The smithy sees to its own list.
void EquipController::refreshHero() {
  HeroModelPanel::currShowAnimation = "dressroom_leisure";
  auto list = viewManager->FindView<HeroEquipPanel>();
  if (list && !list->bShowEquipped) list->Refresh();
}

// What the player lacks

EquipController::Lack EquipController::GetMaterialLack(
    int itemId, Currency curr, LevelLimit levelLimit, int need, int have) const {
  auto lack = make<CombineNeedItemData>();
  lack->itemId = itemId;
  lack->resource = curr;
  lack->levelLimit = levelLimit;
  lack->num = need;
  lack->ownedNum = have;
  return lack;
}

EquipController::Lack EquipController::itemNeed(int itemId, int need) const {
  return GetMaterialLack(
      itemId, Currency::NONE, LevelLimit::None, need, accountModel->FindItemAmountByConfig(itemId));
}

EquipController::Lack EquipController::coinNeed(int need) const {
  return GetMaterialLack(0, Currency::COIN, LevelLimit::None, need, accountModel->GameAccount->coin);
}

bool EquipController::canPay(const List<Lack>& cost) {
  auto lacks = cost.where([](const Lack& line) { return !line->met(); });
  if (!lacks.empty()) ShowLackItem(lacks);
  return lacks.empty();
}

// Upgrading: sparks fly for a second before the request goes out.

void EquipController::EquipUpgrade(
    const Ref<ConfigEquipUpgradeSecondItem>& item, const std::string& oldEquipId) {
  if (upgrade_) return;
  logDebug(format("EquipUpgrade:{0}", item->second));
  if (CheckEquipMaxLevelLimit(oldEquipId, item->second)) return ShowPopupMsg("HERO_SETUP_EQUIP_LIMIT");
  if (!canPay({itemNeed(item->item1Id, item->item1Count), itemNeed(item->item2Id, item->item2Count),
               coinNeed(item->count)}))
    return;
  if (equipPanel) equipPanel->UpgradeSuccess();
  if (auto hero = viewManager->FindView<HeroPanel>()) hero->PlayUpgradeEffect();
  auto send = [this, item, oldEquipId, hold = upgrade_.Hold()] { EquipUpgradeDelaySend(item, oldEquipId); };
  LumoTimer::SetTimeout(1, {this, send});
}

void EquipController::EquipUpgradeDelaySend(
    const Ref<ConfigEquipUpgradeSecondItem>& item, const std::string& oldEquipId) {
  NotifyCallback onReply{this, [this, oldEquipId, hold = upgrade_.Hold()] { OnUpgraded(oldEquipId); }};
  notifier->SendNotify(C2S_EQUIP_UPGRADE, onReply, oldEquipId, item->second);
}

void EquipController::OnUpgraded(const std::string& equipId) {
  logDebug("装备升星成功");
  if (auto piece = equipModel->FindEquipment(equipId)) piece->ResetEnhance();
  if (equipPanel) equipPanel->UpdargeSuccessDelay();
  refreshHero();
}

// Enhancing

void EquipController::OnEnhance(const Ref<DAOEquipment>& equipment) {
  auto cost = GameConfigMgr::Instance()->FindEnahnceCost(equipment->enhanceLevel + 1);
  if (!cost || !canPay({itemNeed(cost->material, cost->num), coinNeed(cost->coin)})) return;
  constexpr int noCharm = 0;
  NotifyCallback onReply{
      this, [this, id = equipment->id, level = equipment->enhanceLevel] { OnEnhanced(id, level); }};
  notifier->SendNotify(C2S_EQUIP_ENHANCE, onReply, equipment->id, noCharm);
}

/// The server takes the price also when the level stays.
void EquipController::OnEnhanced(const std::string& equipId, int levelBefore) {
  auto piece = equipModel->FindEquipment(equipId);
  if (equipPanel) equipPanel->EnhanceResp(piece && piece->enhanceLevel > levelBefore);
  refreshHero();
}

// Recalibrating

void EquipController::OnReplace(const std::string& equipId, const std::string& attrs) {
  notifier->SendNotify(C2S_RECALIBRATE_CONFIRM, NotifyCallback{this, &Self::OnReplaced}, equipId, attrs);
}

void EquipController::OnReplaced() {
  if (equipPanel) equipPanel->UpdateReadjustConfirmResponse();
}

// Other views

void EquipController::ShowEquipTree(EquipTreeType treeType, EquipWeaponType weapontype) {
  auto fill = [treeType, weapontype](IEquipIllustrated& panel) {
    auto facade = make<EquipIllustratedFacade>();
    facade->SetEquipIllustrated(&panel);
    facade->InitTree(treeType, weapontype);
  };
  if (treeType == EquipTreeType::Defense)
    viewManager->ShowOnce<DefenseTreePanel>()->onStart = {this, fill};
  else if (weapontype > EquipWeaponType::ELEMENT)
    viewManager->ShowOnce<NPCWeaponTreePanel>()->onStart = {this, fill};
  else
    viewManager->ShowOnce<WeaponTreePanel>()->onStart = {this, fill};
}

void EquipController::ShowTips(ShowTipsData& data) {
  if (data.type == ShowTipType::Equipment || data.type == ShowTipType::Item) data.Post();
}

void EquipController::OpenGetWay(const Lack& data) { notifier->SendNotify(SHOW_GETWAY, data); }

void EquipController::ShowLackItem(const Value& data) { notifier->SendNotify(SHOW_LACK_ITEM, data); }

void EquipController::ShowChangeHeroName(const std::string& name) {
  viewManager->ShowOnce<SettingRenamePopUp>()->data = name;
}

void EquipController::ShowAddExpPanel() {
  viewManager->ShowOnce<HeroExpPanel>()->onStart = {this, &Self::OnAddExpPanelShown};
}

void EquipController::OnAddExpPanelShown(HeroExpPanel& panel) {
  panel.OnCloseClickHandler = {this, &Self::OnPopUpClose};
}

void EquipController::OnUseExpItemsSuccess(const JsonValue& /*data*/) {
  if (equipPanel) equipPanel->ChangeHeroNameRespHandle();
}

void EquipController::OnChangeHeroNameSuccess(const JsonValue& /*data*/) {
  if (equipPanel) equipPanel->ChangeHeroNameRespHandle();
}

// Cards

void EquipDetailController::OnRegister() {
  notifier->AddNotify(SCENE_SHOW_EQUIP_DETAIL_INFO, {this, &EquipDetailController::ShowEquipInfo});
}

void EquipDetailController::ShowEquipInfo(NotifyArg& arg) {
  auto request = viewManager->ShowView<CommonEquipInfo>(arg.As<Ref<ShowTipsData>>());
  request->onStart = {this, &EquipDetailController::OnEquipInfoStart};
}

void EquipDetailController::OnEquipInfoStart(CommonEquipInfo& card) {
  card.OnClose = {this, [this, card = Weak<CommonEquipInfo>(&card)] { viewManager->CloseView(card.lock()); }};
}

}  // namespace Kiv::Controllers
