#include "features/equipment/EquipController.h"

#include "config/GameConfigMgr.h"
#include "core/UtilTools.h"
#include "features/equipment/EquipmentModel.h"
#include "features/equipment/EquipTreePanels.h"
#include "features/equipment/shared/EquipInfoCards.h"
#include "features/heroes/HeroEquipPanel.h"
#include "features/heroes/HeroModel.h"
#include "features/heroes/HeroPanel.h"
#include "framework/LumoTimer.h"
#include "framework/messages/GameNotifyIds.h"
#include "ui/dialogs/Ask.h"

namespace Kiv::Controllers {

void EquipController::OnRegister() {
  equipModel = mvc->Find<EquipmentModel>();
  accountModel = mvc->Find<AccountModel>();
  notifier->AddNotify(GameNotifyIds::SHOW_EQUIP, {this, &EquipController::ShowEquipPanel});
  notifier->AddNotify(GameNotifyIds::REFRESH_PANEL, {this, &EquipController::RefreshPanel});
  notifier->AddNotify(
      GameNotifyIds::S2C_SYNC_ITEM,
      {this, [this] {
         if (auto open = panel()) open->RefreshMaterials();
       }});
}

// The smithy

void EquipController::ShowEquipPanel(NotifyArg& arg) {
  Ref<DAOEquipment> piece = arg.Params.to<Ref<DAOEquipment>>();
  bool showList = true;
  auto tab = EquipPanelTabType::Enhance;
  if (auto wish = arg.to<EquipPanelNotifyArg>()) {
    piece = Value(wish->paramDAOEquipment).to<Ref<DAOEquipment>>();
    showList = wish->showEquipList;
    tab = wish->groupIndex;
  }
  if (auto target = arg.Params.to<Ref<ConfigJumpPoint>>()) tab = EquipPanelTabType(target->level1);
  if (!piece) piece = firstWorn();
  if (auto open = panel()) return open->Show(piece);

  viewManager->ShowOnce<EquipPanel>()->onStart = {
      this, [this, piece, showList, tab](EquipPanel& smithy) {
        smithy.currShowEquip = piece;
        smithy.showEquipList = showList;
        smithy.initTabIndex = tab;
        smithy.OnUpgrade = {this, &EquipController::EquipUpgrade};
        smithy.OnEnhance = {this, &EquipController::OnEnhance};
        smithy.OnShowEquipTree = {this, &EquipController::ShowEquipTree};
      }};
}

Ref<DAOEquipment> EquipController::firstWorn() const {
  for (auto& hero : mvc->Find<HeroModel>()->FindAllHero())
    for (auto& piece : hero->equipments)
      if (piece) return piece;
  return {};
}

/// The panels that it opened itself name who is to refresh.
void EquipController::RefreshPanel(NotifyArg& arg) {
  if (auto open = panel(); open && arg.Params.none()) open->Refresh();
}

void EquipController::refreshHero() {
  HeroModelPanel::currShowAnimation = "dressroom_leisure";
  if (auto open = panel(); open && open->showEquipList) return;  // its list stays as it is
  if (auto list = viewManager->FindView<HeroEquipPanel>()) list->Refresh();
}

// What the player lacks

void EquipController::addItemLack(Lacks& lacks, int item, int need) const {
  int have = accountModel->FindItemAmountByConfig(item);
  if (have >= need) return;
  auto lack = lacks.add(make<CombineNeedItemData>());
  lack->itemId = item;
  lack->num = need;
  lack->ownedNum = have;
}

void EquipController::addCoinLack(Lacks& lacks, int need) const {
  int have = accountModel->GameAccount->coin;
  if (have >= need) return;
  auto lack = lacks.add(make<CombineNeedItemData>());
  lack->resource = Currency::COIN;
  lack->num = need;
  lack->ownedNum = have;
}

bool EquipController::tellLacks(const Lacks& lacks) {
  if (!lacks.empty()) notifier->SendNotify(GameNotifyIds::SHOW_LACK_ITEM, Value(lacks));
  return !lacks.empty();
}

// Upgrading

void EquipController::EquipUpgrade(const Ref<ConfigEquipUpgradeSecondItem>& way, const std::string& id) {
  if (isUpgrading_) return;
  Lacks lacks;
  addItemLack(lacks, way->item1Id, way->item1Count);
  addItemLack(lacks, way->item2Id, way->item2Count);
  addCoinLack(lacks, way->count);
  if (UtilTools::CheckEquipMaxLevelLimit(equipModel->FindEquipment(id), way->second))
    return Ask::Tell("HERO_SETUP_EQUIP_LIMIT");
  if (tellLacks(lacks)) return;
  if (auto open = panel()) open->UpgradeSuccess();
  if (auto hero = viewManager->FindView<HeroPanel>()) hero->PlayUpgradeEffect();
  isUpgrading_ = true;
  LumoTimer::SetTimeout(1, {this, [this, target = way->second, id] { EquipUpgradeDelaySend(target, id); }});
}

void EquipController::EquipUpgradeDelaySend(int target, const std::string& id) {
  isUpgrading_ = false;
  notifier->SendNotify(
      GameNotifyIds::C2S_EQUIP_UPGRADE,
      NotifyCallback{
          this,
          [this] {
            logInfo("装备升星成功");
            if (auto open = panel()) open->UpdargeSuccessDelay();
            refreshHero();
          }},
      id, target);
}

// Enhancing

void EquipController::OnEnhance(const Ref<DAOEquipment>& piece) {
  auto cost = GameConfigMgr::Instance()->FindEnahnceCost(piece->enhanceLevel + 1);
  if (!cost) return;
  Lacks lacks;
  addItemLack(lacks, cost->material, cost->num);
  addCoinLack(lacks, cost->coin);
  if (tellLacks(lacks)) return;
  constexpr int noCharm = 0;
  notifier->SendNotify(
      GameNotifyIds::C2S_EQUIP_ENHANCE,
      NotifyCallback{
          this,
          [this, id = piece->id, level = piece->enhanceLevel] {
            auto now = equipModel->FindEquipment(id);
            if (auto open = panel()) open->EnhanceResp(now && now->enhanceLevel > level);
            refreshHero();
          }},
      piece->id, noCharm);
}

// Trees

void EquipController::ShowEquipTree(EquipTreeType type, EquipWeaponType weapon) {
  auto open = [&]<class Panel>(Ref<ViewRequest<Panel>> request) {
    request->onStart = {this, [weapon](Panel& tree) { tree.InitTree(weapon); }};
  };
  if (type == EquipTreeType::Defense)
    open(viewManager->ShowView<DefenseTreePanel>());
  else if (weapon > EquipWeaponType::ELEMENT)
    open(viewManager->ShowView<NPCWeaponTreePanel>());
  else
    open(viewManager->ShowView<WeaponTreePanel>());
}

// Details

void EquipDetailController::OnRegister() {
  notifier->AddNotify(
      GameNotifyIds::SCENE_SHOW_EQUIP_DETAIL_INFO, {this, &EquipDetailController::ShowEquipInfo});
}

void EquipDetailController::ShowEquipInfo(NotifyArg& arg) {
  auto request = viewManager->ShowView<CommonEquipInfo>();
  request->data = arg.Params;
  request->onStart = {
      this, [this](CommonEquipInfo& card) {
        card.OnCloseClickHandler = {this, &MVCController::OnPopUpClose};
      }};
}

}  // namespace Kiv::Controllers
