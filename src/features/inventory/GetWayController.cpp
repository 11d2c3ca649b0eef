#include "features/inventory/GetWayController.h"

#include "config/GameConfigMgr.h"
#include "core/AccountModel.h"
#include "engine/data.h"
#include "features/dungeons/shared/SceneDungeon.h"
#include "features/stages/shared/SceneQuest.h"
#include "features/wishing/shared/WishingLotteryPanel.h"
#include "framework/scenes/SceneAttribute.h"
#include "ui/dialogs/Ask.h"
#include "ui/dialogs/CommRewardShowcase.h"

namespace Kiv::Controllers {

namespace {

constexpr int combineMenu = 5;  // of the building menus

/// Opens the view, or shows the open one with other data and in front of the others.
template <class T>
void showWith(IMVCViewManager& manager, const Value& data, Action<T&> wire) {
  if (auto loading = manager.FindLoading(typeid(T))) {
    loading->data = data;
    return;
  }
  auto open = manager.FindView<T>();
  auto request = open ? manager.ShowView(open) : manager.ShowView<T>();
  request->data = data;
  request->onStart = std::move(wire);
}

}  // namespace

void GetWayController::OnRegister() {
  accountModel = mvc->Find<AccountModel>();
  notifier->AddNotify(GameNotifyIds::SHOW_GETWAY, {this, [this](NotifyArg& arg) { ShowGetWay(arg); }});
  notifier->AddNotify(GameNotifyIds::SHOW_LACK_ITEM, {this, &GetWayController::ShowLackItemPanel});
  notifier->AddNotify(GameNotifyIds::REFRESH_PANEL, {this, &GetWayController::RefreshPanel});
}

// The views

void GetWayController::ShowGetWay(const Ref<CombineNeedItemData>& lack) {
  showWith<GetWayPanel>(*viewManager, lack, {this, &GetWayController::ShowGetWayDone});
}

void GetWayController::ShowGetWayDone(GetWayPanel& panel) {
  panel.OnBuy = {this, &GetWayController::Buy};
  panel.OnQuickCombine = {this, &GetWayController::QuickCombine};
  panel.OnGoCombine = {this, [this] { goToWorkshop(GameNotifyIds::SHOW_COMBINE, combineMenu); }};
  panel.OnGoResolve = {this, [this] { goToWorkshop(GameNotifyIds::SHOW_RESOLVE, {}); }};
  panel.OnQuest = {this, &GetWayController::GoQuest};
  panel.OnDungeon = {this, [this] { GoDungeon(); }};
  panel.OnGotoCoinShop =
      panel.OnGotoEnergyShop = {this, [this] { goToShop(ShopTypeNew::SHOP_BLACK_MARKET); }};
  panel.OnGotoGemShop = {this, [this] { goToShop(ShopTypeNew::SHOP_RECHARGE); }};
  panel.OnBack = {this, [this] { viewManager->CloseView<GetWayPanel>(); }};
}

void GetWayController::RefreshPanel() {
  if (auto panel = viewManager->FindView<GetWayPanel>()) panel->UpdateOptions();
}

void GetWayController::ShowLackItemPanel(NotifyArg& arg) {
  showWith<ShowLackPopup>(*viewManager, arg.Params, {this, &GetWayController::ShowLackItemPanelDone});
}

void GetWayController::ShowLackItemPanelDone(ShowLackPopup& popup) {
  popup.OnBack = {this, &GetWayController::closeLackPopup};
  popup.OnObtain = {
      this, [this](const Ref<CombineNeedItemData>& lack) {
        Ref<CombineNeedItemData> chosen = lack;  // the pop-up holds it
        closeLackPopup();
        ShowGetWay(chosen);
      }};
  popup.OnBuy = {this, &GetWayController::OnBuyMultiResource};
}

void GetWayController::closeLackPopup() { viewManager->CloseView<ShowLackPopup>(); }

// Buying

void GetWayController::Buy(const Ref<ObtainInfo>& offer) {
  bool isCoin = offer->saleType == Currency::COIN;
  if (!isCoin && offer->saleType != Currency::GEM) return;
  int price = offer->salePrice * offer->repeat;
  if (accountModel->FindCurrencyAmount(offer->saleType) < price)
    return Ask::Tell(isCoin ? "TEXT_COIN_NOT_ENOUGH" : "TEXT_EQUIP_ENHANCE_GEM_NOT_ENOUGH");
  Ask::Pay(ShowDialogMoudle::QuickBuyConfirm, "SHOP_TEXT_1", offer->saleType, price,
           {this, [this, offer] { requestPurchase({offer->id}, {offer->order}, {offer->repeat}); }});
}

void GetWayController::OnBuyMultiResource(
    const List<int>& ids, const List<int>& orders, const List<int>& counts) {
  int64_t gems = 0, coins = 0;
  for (int i = 0; i < ids.size(); ++i) {
    auto row = GameConfigMgr::Instance()->FindBuyObtain(ids[i]);
    int64_t price = int64_t(row->items[orders[i]]->salePrice) * counts[i];
    if (row->saleType == Currency::GEM) gems += price;
    if (row->saleType == Currency::COIN) coins += price;
  }
  if (accountModel->GameAccount->gem < gems) {
    Ask::Confirm("TEXT_OBTAIN_GEM_NOT_ENOUGH", {this, [this] { goToShop(ShopTypeNew::SHOP_RECHARGE); }}, {},
                 "TEXT_GET_WAY_GO");
    return closeLackPopup();
  }
  if (accountModel->GameAccount->coin < coins) return Ask::Tell("TEXT_COIN_NOT_ENOUGH");
  requestPurchase(ids, orders, counts);
  closeLackPopup();
}

void GetWayController::requestPurchase(
    const List<int>& ids, const List<int>& orders, const List<int>& counts) {
  notifier->SendNotify(
      GameNotifyIds::C2S_OBTAIN_BUY, NotifyCallback{this, &GetWayController::OnBuyItemSuccess}, write(ids),
      write(orders), write(counts));
}

void GetWayController::OnBuyItemSuccess(const JsonValue& reply) {
  auto numbers = [&](const char* name) { return read<List<int>>(textOf(member(reply, name))); };
  List<int> ids = numbers("ids"), orders = numbers("orders"), counts = numbers("counts");
  List<Ref<ConfigReward>> rewards;
  for (int i = 0; i < ids.size(); ++i) {
    auto row = GameConfigMgr::Instance()->FindBuyObtain(ids[i]);
    if (!row || !orders.hasIndex(i) || !counts.hasIndex(i) || !row->items.hasIndex(orders[i])) {
      logError("OnBuyItemSuccess error");
      continue;
    }
    auto reward = rewards.add(make<ConfigReward>());
    reward->rewardType = row->itemType;
    reward->rewardId = row->itemId;
    reward->rewardAmount = row->items[orders[i]]->itemNum * counts[i];
  }
  CommRewardShowcase::Show(rewards);
  if (auto altar = viewManager->FindView<WishingLotteryPanel>())
    altar->RefreshUserResource();  // a whole refresh would leave the tab that the player is on
  else
    notifier->SendNotify(GameNotifyIds::REFRESH_PANEL);
}

void GetWayController::QuickCombine(const Ref<ConfigSubCombine>& recipe, int combineId) {
  constexpr int once = 1;
  notifier->SendNotify(
      GameNotifyIds::C2S_ITEM_COMBINE_QUICK,
      NotifyCallback{
          this,
          [this, item = recipe->itemId] {
            CommRewardShowcase::Show(List{GameConfigMgr::Instance()->FindItem(item)});
            RefreshPanel();
          }},
      combineId, recipe->order, once);
}

// Where things drop

void GetWayController::GoQuest(const Ref<StageInfo>& stage) {
  using Scene::SceneQuest;
  auto row = stage->configStage;
  ChangeScene<SceneQuest>(SceneQuest::JumpPoint(Scene::MapJump::Stage, row->level, row->island, row->stage));
}

/// It stands at home: from anywhere else, that is as far as the player is taken.
void GetWayController::goToWorkshop(NotifyId screen, Value menu) {
  if (!NotifyCenter::Instance()->HasReceiver(screen)) return BackToPrevScene();
  notifier->SendNotify(screen, menu);
}

void GetWayController::GoDungeon() { ChangeScene<Scene::View::SceneDungeon>(false); }

}  // namespace Kiv::Controllers
