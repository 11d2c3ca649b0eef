#pragma once
#include "config/Equipment.h"
#include "config/Items.h"
#include "features/wishing/WishingBindings.h"

// What the wishing scene shows during and after its show.

namespace Kiv::UI {

/// Of the five children `name`1 to `name`5, the first so many are shown.
void LightStars(Node& stars, const std::string& name, int count);

class WishingLotterySkipPanel : public UI::View::UIWishingLotterySkipPanel {
 public:
  Action<> OnSkip;
  void OnInitialize() override;
};

/// A piece of equipment as a card. Its data is an award or an entry of a bundle; for other rewards it stays
/// empty.
class WishingLotteryRewardItem : public UI::View::UIWishingLotteryRewardItem {
 public:
  static constexpr const char* layout = "UI/Wishing/WishingLotteryRewardItem";

  bool IsSelectType = false;  ///< a tap picks it
  bool isSelect = false;
  int SelectIndex = 0;  ///< for its owner
  Action<WishingLotteryRewardItem&> OnSelect;

  void OnInitialize() override;
  void RefreshUI();
  void InitAwardInfoItem(const Ref<AwardInfo>& award);
  void InitCondfigBundleItem(const Ref<ConfigBundleItem>& entry);
  void SetSelectActive(bool isActive) { BgBlack->node().setActive(isActive); }
  void ImageIconOnClick();

 private:
  void show(const Ref<ConfigEquipment>& equipment);
};

/// Turns the cards of a draw one by one.
class WishingLotteryResultPanel : public Shows<List<Ref<AwardInfo>>, UI::View::UIWishingLotteryResultPanel> {
 public:
  Action<> OnCloseViewClick;
  List<Ref<AwardInfo>> awardItems;

  void OnInitialize() override;
  /// Starts the reveal.
  void RefreshWidow();
  void CreateReward();
  Task<> CreateRewardItem(Ref<Node> content);
  void ComfirmButtonOnClick();

 private:
  Task<> reveal(Ref<Node> content);
  void revealAlone(const Ref<AwardInfo>& award, const Ref<Node>& slot);
  Task<> turnCard(Ref<AwardInfo> award, Ref<Node> slot);
  static void hold(const Node& card);
  Task<> celebrate(int quality);
  Ref<WishingLotteryRewardItem> createCell(const Ref<AwardInfo>& award, const Ref<Node>& parent);
  void playEffect(const char* address);
};

/// For scripts: shows the equipment among the awards in its data, one piece after the other.
class WishingLotteryGetItemPanel
    : public Shows<List<Ref<AwardInfo>>, UI::View::UIWishingLotteryGetItemPanel> {
 public:
  List<Ref<AwardInfo>> awardItems;

  void RefreshWindow();
  Task<> ChangeEquip();
};

}  // namespace Kiv::UI
