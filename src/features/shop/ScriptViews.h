#pragma once
#include "config/Shops.h"
#include "core/AccountModel.h"
#include "features/shop/ShopBindings.h"

// Views of the shop that only scripts open.

namespace Kiv::UI {

/// Tells on the home screen how long the black market stays.
class HomeBlackMarket : public UI::View::UIHomeBlackMarket {
 public:
  Action<> OnClick, CloseBlackMarket;
  bool isShowing = true;

  void OnInitialize() override;
  void RefreshView() override;
  void OnUpdate() override;

 private:
  /// False when it is over.
  bool showTime();
  void showChildren();

  Ref<DAOSchedule> schedule;
};

/// The frame of an older shop: three tabs without pages. Its data is the tab to begin with.
class MallPanel : public UI::View::UIMallPanel {
 public:
  static constexpr float IconScaleZize = 0.7f, UpYPos = 245, IconDownYPos = 225, DownYPos = 215;

  Action<> OnClosePanel;
  Action<int> OnSelectTabPanel;
  int crtIndex = 0;

  void OnInitialize() override;
  void Refresh() override { SetTabToggleActive(crtIndex); }
  void InitUI();
  void RefreshGemAndIcon(int gem, int coin);
  void SetTabToggleActive(int index);
  void OnToggleActive(const Ref<UIToggle>& toggle, int index);
  void SetIconUI(int index);
  void ClosePanel();

 private:
  Ref<ToggleMgr> tabToggle;
  List<Ref<Image>> TitleIcons;
};

enum class CardState { Front = 0, Back = 1 };

/// Turns a card from one of its faces to the other.
class CardTurnOver : public Component {
 public:
  Ref<Node> mFront, mBack;
  CardState mCardState = CardState::Front;  ///< at the start
  float mTime = 0.3f;                       ///< of half a turn
  bool isActive = false;                    ///< during the first half
  Action<> OnFrontComplete;

  void Init();
  void StartBack();
  void StartFront();
  Task<> ToBack() { return turn(mFront, mBack, {}); }
  Task<> ToFront() { return turn(mBack, mFront, OnFrontComplete); }

 protected:
  void onStart() override { Init(); }

 private:
  Task<> turn(Ref<Node> from, Ref<Node> to, Action<> halfWay);
};

/// A card of the mystery shop, with a description on its back.
class MysterShopItem : public UI::View::UIMysterShopItem {
 public:
  Action<int, int> OnBuy;  ///< the row's id, and how many
  Ref<ConfigShopMystery> shopMystery;

  void OnInitialize() override;
  /// Shows nothing yet.
  void SetData(Value value) override { shopMystery = value.to<Ref<ConfigShopMystery>>(); }
  void Refresh() override;
  void InitUI(const Ref<ConfigShopMystery>& configShopMystery);
  /// 1 is on sale, all else sold out.
  void SetIsSellOut(int isSell);
  void StartBack() { cardTurnOver->StartBack(); }
  void StartFront() { cardTurnOver->StartFront(); }
  void BuyOnclick();

 private:
  Ref<CardTurnOver> cardTurnOver;
};

/// One thing that a special offer holds.
class SpecialOfferNumItem : public UI::View::UISpecialOfferNumItem {
 public:
  Action<> OnDescClick;

  void SetInitUI(int bgIndex, int iconId, int num);
  void Onclick() { OnDescClick(); }
};

}  // namespace Kiv::UI
