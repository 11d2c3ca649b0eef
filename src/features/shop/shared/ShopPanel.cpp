/*
 * Runs the frame around the shop's pages: it makes the tabs, shows those on offer, keeps one
 * chosen and reports choices through OnTab. OnInitialize makes the tabs, and each Refresh then
 * decides anew which are shown and which is chosen. Taps on tabs, the add buttons and Refresh all
 * choose through OnButtonTab, which marks the tab and clears its news. These steps share
 * currentFirstButton, so their order in Refresh matters.
 */
#include "features/shop/shared/ShopPanel.h"

#include "config/GameConfigMgr.h"
#include "core/ClassExtentions.h"
#include "core/FuncPanelType.h"
#include "core/GameCondition.h"
#include "core/GameConstants.h"
#include "features/home/BuildingModel.h"
#include "features/home/shared/HomePopMenuId.h"
#include "features/shop/shared/ShopSounds.h"
#include "features/shop/ShopRules.h"
#include "framework/messages/NotifyHelper.h"

namespace Kiv::UI {

using enum ShopTypeNew;

namespace {

/// The ids of a shop's tabs.
List<int> tabsOf(ShopTypeNew shop) {
  auto tables = GameConfigMgr::Instance()->config();
  auto id = [](const auto& row) { return row->id; };
  if (shop == SHOP_ACTIVITY) return tables->ShopActivity.values().map(id);
  if (shop == SHOP_WISHING) return tables->ShopWishing.values().map(id);
  // A shop without packs has a single tab with id 0, which is why the add buttons pass 0 to goTo.
  return List<int>{0};
}

bool isPack(ShopTypeNew shop) { return shop == SHOP_ACTIVITY || shop == SHOP_WISHING; }

void moveToX(Node& node, float x) { node.setLocalPosition({x, node.localPosition().y, 0}); }

}  // namespace

// A tab

void ShopButtonView::OnInitialize() {
  accountModel = mvc->Find<AccountModel>();
  mallModel = mvc->Find<MallModel>();
  OnTap(tabButton, {this, [this] { OnTab(shopType, activityId); }});
}

void ShopButtonView::SetData(ShopTypeNew shopTypeNew, int id, int sort) {
  shopType = shopTypeNew;
  activityId = id;
  this->sort = sort;
  // Only activity packs have their row in the name: row 3 gives SHOP_NAME_7_3, while all wishing
  // packs share SHOP_NAME_10.
  TextName->setText(
      format(shopType == SHOP_ACTIVITY ? "SHOP_NAME_{0}_{1}" : "SHOP_NAME_{0}", int(shopType), id));
  SetRedDot();
}

void ShopButtonView::SetRedDot() { redDot->node().setActive(hasNews()); }

bool ShopButtonView::hasNews() const {
  switch (shopType) {
    case SHOP_BLACK_MARKET:
      return mallModel->BlackMarketRedDotCount > 0;
    case SHOP_ARENA:
      return mallModel->ArenaRedDotCount > 0;
    case SHOP_GIFT:
      return mallModel->IshaveFreeGiftItem();
    case SHOP_VIP:
      return mallModel->VipRewardWaits();
    default:
      return false;
  }
}

/// The button's second picture is that of the chosen tab, which may be wider. The layout can make tabs higher
/// than their pictures, for fingers on upright screens.
void ShopButtonView::SetChosen(bool isChosen) {
  constexpr float chosenX = 27, restingX = 10;
  ButtonExtentions::SetGray(tabButton, isChosen);
  Rect& rect = Rect::of(tabButton->node());
  // The height must be read before useNativeSize overwrites it, and the picture must be changed
  // before that call. A tab stretched to 90 with a picture 70 high takes the picture's width but
  // stays 90 high.
  float height = rect.height();
  tabButton->node().component<Image>()->useNativeSize();
  rect.setSize({rect.width(), std::max(rect.height(), height)});
  moveToX(tabButton->node(), isChosen ? chosenX : restingX);
  moveToX(TextName->node(), restingX);
}

// The frame

void ShopPanel::OnInitialize() {
  OnTap(CloseButton, {this, [this] { OnCloseView(); }});
  accountModel = mvc->Find<AccountModel>();
  mallModel = mvc->Find<MallModel>();
  CreateButton();
  InitUI();
  ShopSounds::PlayOwnMusic();
}

void ShopPanel::CreateButton() {
  int sort = 0;
  for (ShopTypeNew shop : buttonSorts) {
    // Counted per shop, not per tab: three activity packs all get 1, wishing packs get 2 and the
    // VIP shop gets 3. A shop without rows still uses up its number.
    ++sort;
    for (int id : tabsOf(shop)) {
      auto tab = shopButtons.add(
          InstantiateViewComponent<ShopButtonView>(GetDependency("UI/Shop/ShopButton"), TabGroup));
      // SetData also sets the red dot from mallModel, so the tab must have been initialized by
      // then.
      tab->SetData(shop, id, sort);
      tab->OnTab = {this, &ShopPanel::OnButtonTab};
    }
  }
}

void ShopPanel::InitUI() {
  ShowPicture(Bg, "Background/bg_attendance");
  OnTap(GemAddBtn, {this, [this] { goTo(SHOP_RECHARGE, 0); }});
  OnTap(CoinAddBtn, {this, [this] { goTo(SHOP_BLACK_MARKET, 0); }});
}

/// A pack stays chosen; else the tab on which the shop was opened, or the first one.
void ShopPanel::Refresh() {
  RefreshcurrentFirstButton();
  // Noted before BuildingIsUnlock, which fills an empty currentFirstButton with the first shown
  // tab. Asked afterwards, any such tab would pass for a pack that was still chosen.
  bool isAtPack = bool(currentFirstButton);
  BuildingIsUnlock();
  auto wanted = isInitParms ? Data().as<List<int>>() : List<int>();
  // The list is read only if the shop was opened on a tab. A wanted pack that is no longer offered
  // falls through to the first shown tab.
  if (isInitParms && !isAtPack && !isSoldOut(ShopTypeNew(wanted[0]), wanted[1])) {
    goTo(ShopTypeNew(wanted[0]), wanted[1]);
  } else if (currentFirstButton) {
    OnButtonTab(currentFirstButton->shopType, currentFirstButton->activityId);
  }
  RefreshShopRes();
}

void ShopPanel::OnShown() {
  NotifyHelper::Send(GameNotifyIds::PANEL_LOADING_COMPLETE, FuncPanelType::SHOP_PANEL);
}

// Which tabs there are

void ShopPanel::BuildingIsUnlock() {
  constexpr int withoutItsPanel = 0;
  for (const Ref<ShopButtonView>& tab : shopButtons) {
    // The chosen tab stays visible even if it is no longer offered, so a pack just bought up
    // doesn't vanish under the player's finger.
    bool isShown = tab == currentFirstButton || isOffered(*tab);
    tab->SetActive(isShown);
    // Tabs stand in the order of buttonSorts, so packs on offer come before the other shops as the
    // first choice.
    if (isShown && !currentFirstButton) currentFirstButton = tab;
    if (isShown && tab->shopType == SHOP_PAGODA)
      NotifyHelper::Send(GameNotifyIds::REQUEST_CLIMBING_TOWER_DATA, withoutItsPanel);
  }
}

/// Only a pack stays chosen, also one that the player has just bought up: else the next tap would buy
/// another.
void ShopPanel::RefreshcurrentFirstButton() {
  if (currentFirstButton && !isPack(currentFirstButton->shopType)) currentFirstButton = nullptr;
}

// Only packs can count as sold out. An id without any tab counts as well, since HasTab finds
// nothing for it.
bool ShopPanel::isSoldOut(ShopTypeNew shopType, int id) const {
  return isPack(shopType) && !HasTab(shopType, id);
}

bool ShopPanel::HasTab(ShopTypeNew shopType, int id) const {
  return shopButtons.any([&](const Ref<ShopButtonView>& tab) {
    return tab->shopType == shopType && tab->activityId == id && isOffered(*tab);
  });
}

bool ShopPanel::isOffered(const ShopButtonView& tab) const {
  auto tables = GameConfigMgr::Instance();
  // Generic because activity and wishing rows have different types; both become ShopGoods, whose
  // limit is checked against the player's account.
  auto isLeft = [&](const auto& row) {
    return !ShopGoods::Of(tab.shopType, row).limit(*accountModel).isSoldOut();
  };
  switch (tab.shopType) {
    case SHOP_ACTIVITY:
      return isLeft(tables->FindConfigShopActivity(tab.activityId));
    case SHOP_WISHING:
      return isLeft(tables->FindConfigShopWishing(tab.activityId));
    case SHOP_VIP:
      return bool(tables->GetConfigShopVip());
    case SHOP_ARENA:
      return stands(BUILD_CATEGORY::ARENA);
    case SHOP_EXCHANGE:
      return stands(BUILD_CATEGORY::ALTAR);
    case SHOP_PAGODA: {
      auto door = tables->FindConfigHomePopMenuDefine(int(HomePopMenuId::MENUID_CLIMBINGTOWER));
      // Without a menu row for the tower nothing holds the tab back; otherwise the condition under
      // that row's id must be met.
      return !door || mvc->Find<GameCondition>()->IsConditonMeet(door->id, 0);
    }
    default:
      return true;
  }
}

bool ShopPanel::stands(BUILD_CATEGORY building) const {
  auto record = mvc->Find<BuildingModel>()->FindBuild(int(building));
  // A building that has a record but any status other than NORMAL does not open its shop.
  return record && record->status == BUILD_STATUS::NORMAL;
}

// Choosing one

void ShopPanel::goTo(ShopTypeNew shopType, int id) {
  // Choosing comes first because it sets currentFirstButton, whose place the scrolling needs. The
  // layout is rebuilt in between, so that Scroll2Pos works with the present entries.
  OnButtonTab(shopType, id);
  rebuildNow(Rect::of(*TabGroup));  // its entries may be new
  if (currentFirstButton) Scroll2Pos(*TabScrollRect, currentFirstButton->sort, shopButtons.size());
}

void ShopPanel::OnButtonTab(ShopTypeNew shopType, int id) {
  // The loop runs through all tabs even after a match, so that the one chosen before is reset.
  // Without a match currentFirstButton stays as it was, but OnTab is still called with the
  // requested shop.
  for (const Ref<ShopButtonView>& tab : shopButtons) {
    bool isChosen = tab->shopType == shopType && tab->activityId == id;
    tab->SetChosen(isChosen);
    if (!isChosen) continue;
    currentFirstButton = tab;
    ClearRedDot(shopType);
  }
  OnTab(shopType, id);
  Pagoda->setActive(shopType == SHOP_PAGODA);
  PVP->setActive(shopType != SHOP_PAGODA);
}

void ShopPanel::ClearRedDot(ShopTypeNew shopType) {
  // If SetNews answers false, neither the tabs' dots nor those outside are refreshed.
  if (!mallModel->SetNews(shopType, 0)) return;
  RefreshShopRedDot();
  RefreshShopButtonRedDot();
}

void ShopPanel::RefreshShopRedDot() {
  for (const Ref<ShopButtonView>& tab : shopButtons) tab->SetRedDot();
}

void ShopPanel::RefreshShopRes() {
  auto balance = [this](auto costId) { return int(*ShopRules::Balance(*mvc.lock(), int(costId))); };
  TextGem->setText(ToMNumber(balance(Currency::GEM)));
  TextCoin->setText(ToMNumber(balance(Currency::COIN)));
  TextTicket->setText(ToMNumber(balance(GameConstants::ITEM_EXCHANGE_TOKEN)));
  TextPVP->setText(ToMNumber(balance(Currency::MEDAL)));
  // The tower's balance is written out in full; the others go through ToMNumber.
  TextPagoda->setText(std::to_string(balance(Currency::PAGODA)));
}

}  // namespace Kiv::UI
