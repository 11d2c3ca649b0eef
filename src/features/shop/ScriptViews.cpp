/*
 * Holds the behaviour of several shop views: a countdown for the black market, a tabbed frame, a
 * card that turns over and two kinds of item. The views draw what they are given and report taps
 * through callbacks such as OnClick, OnBuy and OnSelectTabPanel, which their owner sets.
 * MysterShopItem leaves the turning to the CardTurnOver on its own node. The tables at the top
 * name the types and some of their fields for the engine, so a renamed field has to be renamed
 * there too.
 */
#include "features/shop/ScriptViews.h"

#include "core/ClassExtentions.h"
#include "core/GameContext.h"
#include "core/UtilTools.h"
#include "engine/core/class_tables.h"
#include "features/shop/shared/ShopSounds.h"

ENGINE_ENUM(Kiv::UI::CardState, (Front, Back))
ENGINE_CLASS(Kiv::UI::HomeBlackMarket, (engine::View), (isShowing))
ENGINE_CLASS(Kiv::UI::MallPanel, (engine::View), (crtIndex))
ENGINE_CLASS(Kiv::UI::CardTurnOver, (engine::Component), (mFront, mBack, mCardState, mTime, isActive))
ENGINE_CLASS(Kiv::UI::MysterShopItem, (LumoSDK::UI::IUIScrollItem), (shopMystery))
ENGINE_CLASS(Kiv::UI::SpecialOfferNumItem, (LumoSDK::UI::IUIScrollItem), ())

namespace Kiv::UI {

namespace {

// Angles in degrees. A flat face turned by 90 about the y axis is seen from its edge and so can't
// be seen at all.
constexpr Vec3 facing{0, 0, 0}, edgeOn{0, 90, 0};

void moveToY(Node& node, float y) { node.setLocalPosition({node.localPosition().x, y, 0}); }

}  // namespace

// The black market at home

void HomeBlackMarket::OnInitialize() {
  ImageExtentions::AddClick(bg, {this, [this] { OnClick(); }});
}

// Looks the schedule up again and lets the update hook run only while time is left; otherwise the
// owner is told at once through CloseBlackMarket.
void HomeBlackMarket::RefreshView() {
  schedule = GameContext::Instance()->Account()->FindSchedule(ScheduleTypes::SCHEDULE_TYPE_BLACK_SHOP);
  showChildren();
  if (showTime()) return EnableUpdateHook();
  DisableUpdateHook();
  CloseBlackMarket();
}

void HomeBlackMarket::OnUpdate() {
  if (showTime())
    showChildren();
  else
    CloseBlackMarket();
}

// A missing schedule counts as no time left. Times are in milliseconds: 90500 left are shown as 90
// seconds. Once the time is over the text keeps its last value.
bool HomeBlackMarket::showTime() {
  int64_t left = schedule ? schedule->timeAt - ServerTimeMills() : 0;
  if (left > 0) TextTime->setText(UITools::formatUITimeHHMMSS(left / 1000));
  return left > 0;
}

void HomeBlackMarket::showChildren() {
  for (const Ref<Node>& child : node().children()) child->setActive(isShowing);
}

// The older shop

void MallPanel::OnInitialize() {
  ButtonExtentions::AddClick(CloseBtn, {this, &MallPanel::ClosePanel});
  tabToggle = make<ToggleMgr>(Pages.all());
  tabToggle->OnActive = {this, &MallPanel::OnToggleActive};
  // The order has to match that of the tabs, since SetIconUI compares both with the same index.
  TitleIcons = {SpecialIcon, DailyIcon, GemIcon};
  // Only stores the first tab; Refresh is what activates it.
  crtIndex = Data().as<int>();
  InitUI();
  ShopSounds::PlayOwnMusic();
}

void MallPanel::InitUI() {
  auto account = mvc->Find<AccountModel>()->GameAccount;
  RefreshGemAndIcon(account->gem, account->coin);
}

void MallPanel::RefreshGemAndIcon(int gem, int coin) {
  GemNum->setText(ToMNumber(gem));
  IconNum->setText(ToMNumber(coin));
}

void MallPanel::SetTabToggleActive(int index) {
  tabToggle->Active(Pages[index]);
  crtIndex = index;
}

void MallPanel::OnToggleActive(const Ref<UIToggle>&, int index) {
  crtIndex = index;
  TitleText->ChangeClipByIndex(index);
  SetIconUI(index);
  OnSelectTabPanel(index);
}

// With index 1, page 1 and icon 1 go up to 245 and the icon gets full size; the other pages drop
// to 215, the other icons to 225 at a scale of 0.7.
void MallPanel::SetIconUI(int index) {
  for (int i = 0; i < Pages.size(); ++i) moveToY(Pages[i]->node(), i == index ? UpYPos : DownYPos);
  for (int i = 0; i < TitleIcons.size(); ++i) {
    TitleIcons[i]->node().setLocalScale(Vec3(i == index ? 1 : IconScaleZize));
    moveToY(TitleIcons[i]->node(), i == index ? UpYPos : IconDownYPos);
  }
}

void MallPanel::ClosePanel() {
  OnClosePanel();
  ShopSounds::PlayHomeMusic();
}

// Cards with two faces

void CardTurnOver::Init() {
  mFront->setLocalEuler(mCardState == CardState::Front ? facing : edgeOn);
  mBack->setLocalEuler(mCardState == CardState::Front ? edgeOn : facing);
}

// A tap during the first half of a turn is dropped, so two turns can't start from the same face.
void CardTurnOver::StartBack() {
  if (!isActive) start(ToBack(), EndWith{this});
}

void CardTurnOver::StartFront() {
  if (!isActive) start(ToFront(), EndWith{this});
}

// The arguments are taken by value because the coroutine outlives the call: a reference to the
// empty action that ToBack passes would dangle after the first wait.
Task<> CardTurnOver::turn(Ref<Node> from, Ref<Node> to, Action<> halfWay) {
  isActive = true;
  co_await rotateTo(from, edgeOn, mTime).onDone(halfWay);
  // Not awaited, so isActive is cleared as the second half begins. With mTime at 0.3 the card
  // takes 0.6 seconds and accepts a new turn after 0.3.
  rotateTo(to, facing, mTime);
  isActive = false;
}

// The mystery shop

void MysterShopItem::OnInitialize() {
  cardTurnOver = node().component<CardTurnOver>();
  ButtonExtentions::AddClick(descBtn, {this, &MysterShopItem::StartBack});
  ButtonExtentions::AddClick(nBg, {this, &MysterShopItem::StartFront});
  ButtonExtentions::AddClick(BuyBtn, {this, &MysterShopItem::BuyOnclick});
  // Draws a row that was set before the view was initialized; without one Refresh does nothing.
  Refresh();
}

void MysterShopItem::Refresh() {
  if (shopMystery) InitUI(shopMystery);
}

void MysterShopItem::InitUI(const Ref<ConfigShopMystery>& configShopMystery) {
  const ConfigShopMystery& row = *configShopMystery;
  bg->ChangeClipByIndex(row.background);
  Name->setText(row.name);
  priceIcon->node().setActive(true);
  priceIcon->ChangeClipByIndex(row.currencyType);
  priceText->setText(numberText(row.price));
  // The row's limit is read as a share: "0.5" gives 50%, and a text that is no number leaves the
  // flag empty.
  auto share = parseNumber<float>(row.limit);
  FlagText->setText(share ? numberText(*share * 100) + "%" : "");
  if (!row.items.empty()) GetGemNum->setText(std::to_string(row.items.first()->num));
  DescText->setText(row.details);
}

void MysterShopItem::SetIsSellOut(int isSell) {
  priceText->node().setActive(isSell == 1);
  descBtn->node().setActive(isSell == 1);
  sellOut->setActive(isSell != 1);
}

// The sellOut node is itself the record of the state, so SetIsSellOut also decides whether a tap
// buys.
void MysterShopItem::BuyOnclick() {
  if (!sellOut->active()) OnBuy(shopMystery->id, 1);
}

void SpecialOfferNumItem::SetInitUI(int bgIndex, int iconId, int num) {
  IconBg->ChangeClipByIndex(bgIndex);
  ShowPicture(Icon, IconAddress(iconId));
  // The parameter hides the text widget of the same name, hence this->.
  this->num->setText(ToMNumber(num));
  ImageExtentions::SetClick(Icon, {this, &SpecialOfferNumItem::Onclick});
}

}  // namespace Kiv::UI
