// What the demo world's shops promise beside their prices.
#include "tests/support/ui/UiTest.h"

namespace Kiv {
namespace {

struct OffersTest : UiTest {
  OffersTest() { openTables(); }

  static const GameConfigNew& tables() { return *GameConfigMgr::Instance()->config(); }

  /// 1.4 for "+40%", and 1 without a badge.
  static float factor(const std::string& badge) { return badge.empty() ? 1 : 1 + std::stof(badge) / 100; }

  /// Of one thing, in gems: at the black market before its cut, or else in the shops for what is lacking.
  float usualPrice(RewardCategory kind, int id) const {
    // The first row whose first item matches decides. Its cost already includes the badge, so
    // dividing takes the badge out: 80 with "-20%" is 80 / 0.8 = 100 for the whole pack, then
    // shared among its pieces.
    for (const auto& [_, row] : tables().ShopBlackMarket) {
      auto goods = row->items.first();
      if (RewardCategory(goods->itemType) == kind && goods->itemId == id)
        return inGems(Currency(row->costId), row->cost / factor(row->bouns)) / float(goods->itemNum);
    }
    ShopType shop;
    int place;
    auto goods = GameConfigMgr::Instance()->FindShopItem(id, &shop, &place);
    // The id alone may belong to another kind of goods, so the kind is compared too. What is sold
    // nowhere counts as 0 and adds nothing to a pack's worth.
    return goods && goods->itemType == kind ? inGems(goods->saleType, float(goods->salePrice)) : 0;
  }
  // Other currencies are priced like goods, so this and usualPrice call each other until a price
  // in gems is reached. A currency must not be priced by way of itself, or they would not end.
  float inGems(Currency currency, float amount) const {
    return currency == Currency::GEM ? amount : amount * usualPrice(RewardCategory::CURRENCY, int(currency));
  }
  template <class Row>
  float worth(const Row& row) const {
    float sum = 0;
    for (auto& each : row.items)
      sum += usualPrice(RewardCategory(each->itemType), each->itemId) * float(each->itemNum);
    return sum;
  }
};

TEST_F(OffersTest, KeepTheirPromises) {
  constexpr float rounding = 0.01f;
  // Here the badge is worth against price: a cutOff of 0.5 needs "200%". For the wishing shop
  // below it is the saving: 0.8 needs "20%".
  for (const auto& [_, row] : tables().ShopActivity)
    EXPECT_NEAR(std::stof(row->bonus) / 100, 1 / row->cutOff, rounding) << row->name;
  for (const auto& [_, row] : tables().ShopWishing)
    EXPECT_NEAR(std::stof(row->bonus) / 100, 1 - row->cutOff, rounding) << row->name;
  for (const auto& [_, row] : tables().ShopBlackMarket)
    EXPECT_LE(inGems(Currency(row->costId), row->cost), worth(*row) * factor(row->bouns) + rounding)
        << row->name;
  for (const auto& [_, row] : tables().ShopGift)
    if (!row->bouns.empty()) EXPECT_GE(worth(*row), row->cost * factor(row->bouns)) << row->name;

  auto gemsForOne = [](const ConfigShopRecharge& row) {
    return float(row.items.first()->itemNum) / std::round(row.cost);
  };
  // Row 1 is the yardstick: a recharge with "+40%" must give at least 1.4 times its gems for each
  // unit of money.
  float fewest = gemsForOne(*GameConfigMgr::Instance()->FindConfigShopRecharge(1));
  for (const auto& [_, row] : tables().ShopRecharge)
    EXPECT_GE(gemsForOne(*row) + rounding, fewest * factor(row->bonus)) << row->name;
}

}  // namespace
}  // namespace Kiv
