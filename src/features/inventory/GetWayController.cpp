/*
 * Listens for messages that tell what a player lacks, opens the matching view and binds its
 * actions to the handlers here. These check the balance, send purchases and recipes to the server,
 * and on the reply show the rewards and refresh the open page, or they lead to another screen. Two
 * fields hold the callbacks of whoever asked for the views; each is emptied with std::exchange
 * before its callback is run or passed on. When the player goes from the list of lacks to the page
 * of ways, the callback moves along with him.
 */
#include "features/inventory/GetWayController.h"

#include "config/GameConfigMgr.h"
#include "engine/data.h"
#include "features/dungeons/shared/SceneDungeon.h"
#include "features/home/shared/HomePopMenuId.h"
#include "features/stages/shared/SceneQuest.h"
#include "features/wishing/shared/WishingLotteryPanel.h"
#include "framework/messages/GameNotifyIds.h"
#include "ui/dialogs/Ask.h"
#include "ui/dialogs/CommRewardShowcase.h"

namespace Kiv::Controllers {

using namespace GameNotifyIds;
using Self = GetWayController;

namespace {

/// Opens the view, or shows the open one with other data and in front of the others.
template <class T>
void showWith(IMVCViewManager& manager, const Value& data, Action<T&> wire) {
  // A view that is still loading only gets the newer data. The wire given now is dropped, and that
  // of the first request applies.
  if (auto loading = manager.FindLoading(typeid(T))) {
    loading->data = data;
    return;
  }
  auto open = manager.FindView<T>();
  auto request = open ? manager.ShowView(open) : manager.ShowView<T>();
  request->data = data;
  request->onStart = std::move(wire);
}

/// One line of a purchase.
struct Line {
  Ref<ConfigBuyObtain> row;
  Ref<ConfigBuyObtainItem> tier;
  int count = 0;
};

/// Lines that the tables don't know are left out.
List<Line> linesOf(const List<int>& ids, const List<int>& orders, const List<int>& counts) {
  List<Line> lines;
  // The three lists run side by side, so the shortest sets the number of lines.
  for (int i = 0; i < std::min({ids.size(), orders.size(), counts.size()}); ++i) {
    auto row = GameConfigMgr::Instance()->FindBuyObtain(ids[i]);
    // An order is the place of a tier within its row. A line with a bad order or an empty tier is
    // dropped, which callers notice by comparing the number of lines with the number of ids.
    if (row && row->items.hasIndex(orders[i]) && row->items[orders[i]])
      lines.add({row, row->items[orders[i]], counts[i]});
  }
  return lines;
}

int64_t total(const List<Line>& lines, Currency currency) {
  // Summed in 64 bits, as prices times counts can pass the range of int: 3,000,000 taken 1,000
  // times makes 3,000,000,000.
  int64_t sum = 0;
  for (const Line& line : lines)
    if (line.row->saleType == currency) sum += int64_t(line.tier->salePrice) * line.count;
  return sum;
}

Ref<ConfigReward> rewardOf(const Line& line) {
  auto reward = make<ConfigReward>();
  reward->rewardType = line.row->itemType;
  reward->rewardId = line.row->itemId;
  // Multiplied as double, so that the product itself cannot overflow int. A tier of 5 things
  // bought 3 times gives 15.
  reward->rewardAmount = saturated<int>(double(line.tier->itemNum) * line.count);
  return reward;
}

}  // namespace

void GetWayController::OnRegister() {
  accountModel = mvc->Find<AccountModel>();
  notifier->AddNotify(SHOW_GETWAY, {this, &Self::ShowGetWay});
  notifier->AddNotify(SHOW_LACK_ITEM, {this, &Self::ShowLackItemPanel});
  notifier->AddNotify(REFRESH_PANEL, {this, &Self::RefreshPanel});
  // The page stays open below the shop and the workshop.
  notifier->AddNotify(S2C_SYNC_ITEM, {this, &Self::RefreshPanel});
  notifier->AddNotify(S2C_SYNC_BASIC, {this, &Self::RefreshPanel});
}

// The views

void GetWayController::showWays(const Ref<CombineNeedItemData>& lack, NotifyCallback onBack) {
  // A callback still waiting here from an earlier request is replaced without being run.
  onBack_ = std::move(onBack);
  showWith<GetWayPanel>(*viewManager, lack, {this, &Self::ShowGetWayDone});
}

// GetWayPanel::wire hands most of these actions on to the rows while it fills them, so they have
// to be set before the ways are shown.
void GetWayController::ShowGetWayDone(GetWayPanel& panel) {
  panel.OnBuy = {this, &Self::Buy};
  panel.OnQuickCombine = {this, &Self::QuickCombine};
  panel.OnGoCombine = {this, &Self::GoCombine};
  panel.OnGoResolve = {this, &Self::GoResolve};
  panel.OnQuest = {this, &Self::GoQuest};
  panel.OnDungeon = {this, &Self::GoDungeon};
  panel.OnGotoCoinShop = {this, &Self::GotoCoinShop};
  panel.OnGotoGemShop = {this, &Self::GotoGemShop};
  panel.OnGotoEnergyShop = {this, &Self::GotoEnergyShop};
  panel.OnBack = {this, &Self::OnBack};
}

void GetWayController::OnBack() {
  viewManager->CloseView<GetWayPanel>();
  // The field is empty before the callback runs. A callback that opens the page again can thus
  // store a new one, which nothing here wipes afterwards.
  std::exchange(onBack_, {})({});
}

void GetWayController::RefreshPanel() {
  // Without an open page nothing happens, so the messages bound in OnRegister may come at any
  // time.
  if (auto panel = viewManager->FindView<GetWayPanel>()) panel->UpdateOptions();
}

void GetWayController::ShowLackItemPanel(NotifyArg& arg) {
  // An empty list opens nothing, and its callback is not kept.
  if (arg.As<List<Ref<CombineNeedItemData>>>().empty()) return;
  onLackLeft_ = arg.Callback;
  showWith<ShowLackPopup>(*viewManager, arg.Params, {this, &Self::ShowLackItemPanelDone});
}

void GetWayController::ShowLackItemPanelDone(ShowLackPopup& popup) {
  popup.OnBack = {this, &Self::CloseLackItemPanel};
  popup.OnLeft = {this, [this] { std::exchange(onLackLeft_, {})({}); }};
  popup.OnObtain = {this, &Self::OnObtain};
  popup.OnBuy = {this, &Self::OnBuyMultiResource};
}

void GetWayController::OnObtain(const Ref<CombineNeedItemData>& lack) {
  // Taken out before the popup closes, so that anything run by the closing finds the field empty.
  // The caller then hears back when the page of ways is left by its back action.
  auto back = std::exchange(onLackLeft_, {});
  CloseLackItemPanel();
  showWays(lack, back);
}

// Buying and making

void GetWayController::Buy(const Ref<ObtainInfo>& offer) {
  // An offer priced in anything but coins or gems is ignored without a message.
  if (offer->saleType != Currency::COIN && offer->saleType != Currency::GEM) return;
  // A price of 200 repeated 3 times makes 600, and the player must own all of it before the
  // question appears.
  int64_t price = int64_t(offer->salePrice) * offer->repeat;
  if (accountModel->FindCurrencyAmount(offer->saleType) < price)
    return Ask::Tell(ShortageText(offer->saleType));
  Ask::Pay(ShowDialogMoudle::QuickBuyConfirm, "SHOP_TEXT_1", offer->saleType, int(price),
           {this, [this, offer] { requestPurchase({offer->id}, {offer->order}, {offer->repeat}); }});
}

void GetWayController::OnBuyMultiResource(
    const List<int>& ids, const List<int>& orders, const List<int>& counts) {
  auto lines = linesOf(ids, orders, counts);
  // All or nothing: a line that linesOf left out would also be missing from the totals below, so a
  // shorter list stops the whole purchase.
  if (lines.size() != ids.size())
    return logError("nothing is bought: the tables lack one of the offers " + write(ids));
  if (accountModel->GameAccount->gem < total(lines, Currency::GEM)) {
    // The callback goes into both answers of the question: one passes it on with the message about
    // gems, the other runs it at once. With the field emptied, the popup that closes below cannot
    // use it as well.
    auto left = std::exchange(onLackLeft_, {});
    Action<> go{this, [this, left] { notifier->SendNotify(SHOW_MAllPANEL_CURRENRY, left, Currency::GEM); }};
    Action<> stay{this, [left] { left({}); }};
    Ask::Confirm("TEXT_OBTAIN_GEM_NOT_ENOUGH", go, stay, "TEXT_GET_WAY_GO");
    return CloseLackItemPanel();
  }
  // Unlike a lack of gems, a lack of coins leaves the popup open and its callback in place.
  if (accountModel->GameAccount->coin < total(lines, Currency::COIN))
    return Ask::Tell("TEXT_COIN_NOT_ENOUGH");
  requestPurchase(ids, orders, counts);
  // Closes without waiting for the reply, which OnBuyItemSuccess handles on its own.
  CloseLackItemPanel();
}

void GetWayController::requestPurchase(
    const List<int>& ids, const List<int>& orders, const List<int>& counts) {
  notifier->SendNotify(
      C2S_OBTAIN_BUY, NotifyCallback{this, &Self::OnBuyItemSuccess}, write(ids), write(orders),
      write(counts));
}

void GetWayController::OnBuyItemSuccess(const JsonValue& reply) {
  auto numbers = [&](const char* name) { return read<List<int>>(textOf(member(reply, name))); };
  auto ids = numbers("ids");
  // What was bought is taken from the reply and looked up again in the tables. Lines that are not
  // found there are logged and left out, while the others are still shown.
  auto lines = linesOf(ids, numbers("orders"), numbers("counts"));
  if (lines.size() != ids.size()) logError("OnBuyItemSuccess error");
  CommRewardShowcase::Show(lines.map(rewardOf));
  if (auto altar = viewManager->FindView<WishingLotteryPanel>())
    altar->RefreshUserResource();  // a whole refresh would leave the tab that the player is on
  else
    notifier->SendNotify(REFRESH_PANEL);
}

void GetWayController::QuickCombine(const Ref<ConfigSubCombine>& recipe, int combineId) {
  constexpr int once = 1;
  const char* shortage = ShortageText(recipe->currency);
  // Where ShortageText gives null, the balance is not checked here and the request goes out as it
  // is.
  if (shortage && accountModel->FindCurrencyAmount(recipe->currency) < recipe->currencyNum)
    return Ask::Tell(shortage);
  // The reply itself is not read: the callback holds the recipe and shows the item that it makes.
  NotifyCallback onReply{this, [this, recipe] { OnQuickCombined(recipe->itemId); }};
  notifier->SendNotify(C2S_ITEM_COMBINE_QUICK, onReply, combineId, recipe->order, once);
}

void GetWayController::OnQuickCombined(int itemId) {
  CommRewardShowcase::Show(List{GameConfigMgr::Instance()->FindItem(itemId)});
  RefreshPanel();
}

// Other screens

void GetWayController::GoQuest(const Ref<StageInfo>& stage) {
  using Scene::SceneQuest;
  auto row = stage->configStage;
  ChangeScene<SceneQuest>(SceneQuest::JumpPoint(Scene::MapJump::Stage, row->level, row->island, row->stage));
}

// Both numbers are ignored, so every dungeon row leads to the same scene without a chosen dungeon.
void GetWayController::GoDungeon(int /*difficulty*/, int /*dungeonId*/) {
  ChangeScene<Scene::View::SceneDungeon>();
}

void GetWayController::GoCombine() { goToWorkshop(SHOW_COMBINE, HomePopMenuId::MENUID_UPGRADE_COMBINE); }

void GetWayController::GoResolve() { goToWorkshop(SHOW_RESOLVE, {}); }

/// It stands at home: from anywhere else, that is as far as the player is taken.
void GetWayController::goToWorkshop(NotifyId screen, Value menu) {
  if (!NotifyCenter::Instance()->HasReceiver(screen)) return BackToPrevScene();
  notifier->SendNotify(screen, menu);
}

}  // namespace Kiv::Controllers
