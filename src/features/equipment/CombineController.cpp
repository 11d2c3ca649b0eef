#include "features/equipment/CombineController.h"

#include "config/GameConfigMgr.h"
#include "core/Rewards.h"
#include "engine/data.h"
#include "features/equipment/CombineModel.h"
#include "features/equipment/EquipmentModel.h"
#include "framework/messages/GameNotifyIds.h"
#include "ui/dialogs/Ask.h"
#include "ui/dialogs/CommRewardShowcase.h"
#include "ui/dialogs/SmallPopups.h"

namespace Kiv::Controllers {

void CombineController::OnRegister() {
  notifier->AddNotify(GameNotifyIds::SHOW_COMBINE, {this, &CombineController::ShowCombinePanel});
  notifier->AddNotify(GameNotifyIds::REFRESH_PANEL, {this, &CombineController::RefreshPanel});
  notifier->AddNotify(GameNotifyIds::SHOW_RESOLVE, {this, &CombineController::ShowResolvePanel});
}

// Combining

void CombineController::ShowCombinePanel() {
  viewManager->ShowOnce<CombinePanel>()->onStart = {
      this, [this](CombinePanel& panel) {
        panel.OnBack = {this, &CombineController::closeCombine};
        panel.OnAddCurrency = {
            this, [this](Currency currency) {
              notifier->SendNotify(GameNotifyIds::SHOW_MAllPANEL_CURRENRY, currency);
            }};
        panel.OnToggleChange = {this, &CombineController::ShowTogglePanel};
        panel.SelectDefaultToggle(0);
      }};
}

void CombineController::ShowTogglePanel(ToggleType type) {
  if (type == crtType_) return;
  crtType_ = type;
  if (auto part = viewManager->FindView<CombineEqtpartPanel>()) part->SetActive(type == ToggleType::UPGRADE);
  if (auto part = viewManager->FindView<CombineStonePanel>()) part->SetActive(type == ToggleType::ENHANCE);
  if (type == ToggleType::UPGRADE)
    openPart<CombineEqtpartPanel>([](CombineEqtpartPanel& panel) { panel.SelectDefaultToggle(0); });
  if (type == ToggleType::ENHANCE) openPart<CombineStonePanel>();
}

/// The part of a tab, made at the first visit.
template <class Panel>
void CombineController::openPart(Action<Panel&> onReady) {
  if (viewManager->FindView<Panel>()) return RefreshPanel();
  auto request = viewManager->ShowOnce<Panel>();
  request->parent = viewManager->FindView<CombinePanel>()->InfoAnchor;
  request->onStart = {
      this, [this, onReady](Panel& panel) {
        panel.OnCombine = {this, &CombineController::OnCombine};
        panel.OnShowTip = {this, &Ask::Tell};
        onReady(panel);
      }};
}

void CombineController::RefreshPanel() {
  if (auto frame = viewManager->FindView<CombinePanel>()) frame->Refresh();
  auto part = viewManager->FindView([](const MVCViewBase& view) {
    return dynamic_cast<const RecipePanel*>(&view) && view.node().active();
  });
  if (part) part->Refresh();
}

void CombineController::OnCombine(int id, int order, int num) {
  notifier->SendNotify(
      GameNotifyIds::C2S_ITEM_COMBINE_QUICK,
      NotifyCallback{
          this,
          [this, id, order, num] {
            RefreshPanel();
            auto recipe = GameConfigMgr::Instance()->FindSubCombine(id, order);
            auto made = make<ConfigReward>();
            made->rewardType = RewardCategory::ITEM;
            made->rewardId = recipe->itemId;
            made->rewardAmount = num * recipe->count;
            CommRewardShowcase::Show(List{made});
          }},
      id, order, num);
}

void CombineController::closeCombine() {
  crtType_ = ToggleType::NONE;
  viewManager->CloseView<CombineEqtpartPanel>();
  viewManager->CloseView<CombineStonePanel>();
  viewManager->CloseView<CombinePanel>();
}

// Taking apart

void CombineController::ShowResolvePanel() {
  viewManager->ShowOnce<ResolvePanel>()->onStart = {
      this, [this](ResolvePanel& panel) {
        panel.OnBack = {
            this, [this] {
              viewManager->CloseView<ResolveEquipPanel>();
              viewManager->CloseView<ResolvePanel>();
            }};
        panel.OnToggleChange = {this, &CombineController::ShowResolveSubPanel};
        panel.SelectDefaultToggle(0);
      }};
}

void CombineController::ShowResolveSubPanel(int index) {
  if (index != 0) return Ask::Tell("UI_TEXT_COMINGSOON");
  if (auto open = viewManager->FindView<ResolveEquipPanel>()) {
    viewManager->ShowView(open);
    return;
  }
  viewManager->ShowView<ResolveEquipPanel>()->onStart = {
      this, [this](ResolveEquipPanel& panel) {
        panel.OnResolve = {this, &CombineController::OnEquipResolve};
        panel.OnShowOptPanel = {this, &CombineController::ShowOptPanel};
      }};
}

void CombineController::OnEquipResolve(const List<std::string>& ids, bool ask) {
  if (ids.empty() || isResolving_) return;
  if (!ask) return void(StartTask(DoResolveEquip(ids)));
  Ask::Confirm("TEXT_RESOLVE_TIPS_2", {this, [this, ids] { StartTask(DoResolveEquip(ids)); }});
}

Task<> CombineController::DoResolveEquip(List<std::string> ids) {
  if (std::exchange(isResolving_, true)) co_return;
  if (auto panel = viewManager->FindView<ResolveEquipPanel>()) panel->PlayResolveEffect();
  co_await seconds(1);
  isResolving_ = false;
  List<Ref<ConfigEquipment>> rows;
  for (const std::string& id : ids)
    if (auto piece = mvc->Find<EquipmentModel>()->FindEquipment(id); piece && piece->Config())
      rows.add(piece->Config());
  mvc->Find<CombineModel>()->EquipResolve(
      ids, {this, [this, rows](const JsonValue& reply) {
              showAwards(reply);
              if (auto panel = viewManager->FindView<ResolveEquipPanel>()) panel->AfterResolveEquip();
              notifier->SendNotify(GameNotifyIds::TRACK_EVENT_EQUIPMENT_RESOLVE, Value(rows));
            }});
}

/// One entry for each thing, however many pieces gave it.
void CombineController::showAwards(const JsonValue& reply) {
  auto list = find(reply, "awardItemList");
  if (!list) return;
  List<Ref<AwardItem>> merged;
  for (auto& award : read<List<Ref<AwardItem>>>(*list)) {
    auto known = merged.find([&](const Ref<AwardItem>& each) { return each->rewardId == award->rewardId; });
    if (known)
      known->rewardAmount += award->rewardAmount;
    else
      merged.add(award);
  }
  if (!merged.empty()) CommRewardShowcase::Show(merged);
}

void CombineController::ShowOptPanel() {
  viewManager->ShowView<SelectOptionPanel>()->onStart = {
      this, [this](SelectOptionPanel& panel) {
        panel.OnClose = {this, [this] { viewManager->CloseView<SelectOptionPanel>(); }};
        panel.OnConfirm = {
            this, [this](const List<int>& qualities) {
              if (auto list = viewManager->FindView<ResolveEquipPanel>()) list->DoAuotSelect(qualities);
              viewManager->CloseView<SelectOptionPanel>();
            }};
      }};
}

}  // namespace Kiv::Controllers
