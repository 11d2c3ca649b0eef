// The bag: selling, using, opening chests, and buying what is missing.
#include <algorithm>
#include <random>

#include "demo/server/features/equipment.h"
#include "demo/server/features/heroes.h"
#include "demo/server/features/progress.h"
#include "demo/server/features/rewards.h"
#include "demo/server/features/training.h"
#include "demo/server/tables.h"

namespace demo {
namespace {

/// Something to open and to learn from, for new players.
const NewAccount presents{[](Account& account, World& world) {
  // Pairs of config id and amount. Each pair becomes one stack with an id of its own, so the six
  // of 11901 lie in a single record.
  for (auto [item, amount] : {std::pair{11601, 2}, {11602, 1}, {11511, 1}, {11901, 6}})
    account.list("items").push_back(
        {{"id", world.newId()}, {"configId", item}, {"amount", amount}, {"getTime", world.now()}});
}};

json::object& stackOf(Call& call, int64_t amount) {
  auto* item = call.account().find("items", call.text("id"));
  // Amounts below 1 are refused here because callers multiply prices and rewards by the amount and
  // then pay with it; a negative one would turn both around.
  if (!item || amount < 1) throw Refusal{badRequest};
  if (whole(*item, "amount") < amount) throw Refusal{notEnough};
  return *item;
}

// Leads from a stack in the bag to its row in the tables. The row doesn't belong to the bag, so it
// outlives the stack when that is used up.
const json::object& rowOf(const json::object& item) {
  auto* row = findRow("Items", item.at("configId").as_int64());
  if (!row) throw Refusal{badRequest};
  return *row;
}

// Chests

/// The entries of a chest that the player gets: those that he chose, or as many as the chest gives.
json::array contentOf(Call& call, const json::object& bundle) {
  const json::array& items = bundle.at("items").as_array();
  size_t amount = size_t(whole(bundle, "amount"));
  json::array content;
  switch (BundleType(whole(bundle, "rewardType"))) {
    case BundleType::CUSTOM_N: {
      // The choice arrives as JSON text with places counted from 0: for a chest that gives two,
      // "[0,2]" picks the first and the third entry. Another count is refused, and at() throws for
      // a place beyond the end.
      json::value places = json::parse(call.text("index"));
      if (places.as_array().size() != amount) throw Refusal{badRequest};
      for (const json::value& place : places.as_array())
        content.push_back(items.at(size_t(place.as_int64())));
      return content;
    }
    case BundleType::RANDOM_N:
      // Draws without putting back, so no entry comes twice. If the chest asks for more than it
      // holds, all entries are given.
      std::ranges::sample(
          items, std::back_inserter(content), int64_t(amount), std::mt19937_64(uint64_t(call.world.now())));
      return content;
    default:
      // Other kinds give their whole content, and the amount of the bundle plays no part.
      return items;
  }
}

/// As clients read it: "[type,0,id,amount,type,...]".
json::value openChest(Call& call, int64_t id, int64_t count) {
  auto* bundle = findRow("ConfigBundle", id);
  if (!bundle) throw Refusal{badRequest};
  json::array rewards;
  // The content is picked once for all chests opened together and then multiplied: three chests
  // with an entry of 50 give 150 of that same entry.
  for (const json::value& each : contentOf(call, *bundle)) {
    const json::object& entry = each.as_object();
    int64_t type = whole(entry, "itemType"), item = whole(entry, "itemId");
    int64_t amount = whole(entry, "itemNum") * count;
    give(call, RewardCategory(type), item, amount);
    // Four numbers for each entry, in one flat list without nesting; it leaves as text and not as
    // an array.
    for (int64_t number : {type, int64_t(0), item, amount}) rewards.push_back(number);
  }
  return {{"rewards", json::serialize(rewards)}};
}

const Answer use{
    ProtocolIds::USE_ITEM, [](Call& call) -> json::value {
      using enum GlobalCategory;
      int64_t amount = call.number("amount");
      const json::object& row = rowOf(stackOf(call, amount));
      auto type = GlobalCategory(whole(row, "type"));
      // What this number means depends on the type: the id of a bundle for vouchers and chests,
      // the experience of one piece for GOODS_EXP.
      int64_t value = whole(row, "attrValue");
      if (type != VOUCHER && type != BUNDLE && type != GOODS_EXP) throw Refusal{badRequest};
      json::value reply;
      if (type != GOODS_EXP) {
        reply = openChest(call, value, amount);
      } else if (call.has("heroId")) {
        earnHeroExp(call, heroOf(call, call.text("heroId")), value * amount);
      } else {
        earnExp(call, value * amount);
        reply = {{"exp", value * amount}};
      }
      // Paid last and by config id, so a chest choice or hero that is refused above costs nothing.
      call.payItem(int(whole(row, "id")), amount);
      return reply;
    }};

// Money

const Answer sell{
    ProtocolIds::SELL_ITEM, [](Call& call) -> json::value {
      constexpr int sellable = 1;
      int64_t amount = call.number("amount");
      // The id may name a piece of equipment or a stack, and equipment is tried first. A piece is
      // sold singly and needs a price of at least 1.
      if (auto* piece = call.account().find("equipments", call.text("id"))) {
        auto* row = findRow("ConfigEquipments", piece->at("configId").as_int64());
        if (amount != 1 || !row || whole(*row, "coinSellValue") < 1) throw Refusal{badRequest};
        // The price is still readable after the piece has gone, because row points into the
        // tables.
        json::array content = giveAway(call, *piece);
        call.earn("coin", whole(*row, "coinSellValue"));
        return {{"awardItemList", std::move(content)}};
      }
      const json::object& row = rowOf(stackOf(call, amount));
      if (whole(row, "isSell") != sellable) throw Refusal{badRequest};
      call.payItem(int(whole(row, "id")), amount);
      call.earn("coin", whole(row, "coinSellValue") * amount);
      return {};
    }};

const Answer buyMissing{
    ProtocolIds::OBTAIN_BUY, [](Call& call) -> json::value {
      // Three JSON arrays that belong together by index: what to buy, which of its tiers, and how
      // often.
      json::value ids = json::parse(call.text("ids")), orders = json::parse(call.text("orders")),
                  counts = json::parse(call.text("counts"));
      for (size_t i = 0; i < ids.as_array().size(); ++i) {
        auto* row = findRow("BuyObtains", ids.at(i).as_int64());
        int64_t count = counts.at(i).as_int64();
        if (!row || count < 1 || count > mostAtOnce) throw Refusal{badRequest};
        // The order is the place of the tier, counted from 0. A tier of 10 pieces for 50, bought
        // three times, costs 150 and gives 30.
        const json::object& tier = row->at("items").at(size_t(orders.at(i).as_int64())).as_object();
        bool forGems = Currency(whole(*row, "saleType")) == Currency::GEM;
        // Payment comes before the goods, so a player who can't pay for this entry doesn't receive
        // it.
        call.pay(forGems ? "gem" : "coin", whole(tier, "salePrice") * count);
        give(call, RewardCategory(whole(*row, "itemType")), whole(*row, "itemId"),
             whole(tier, "itemNum") * count);
      }
      return {{"ids", call.text("ids")}, {"orders", call.text("orders")}, {"counts", call.text("counts")}};
    }};

}  // namespace
}  // namespace demo
