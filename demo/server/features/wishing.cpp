// Wishes at the altar. They fall as the table of probabilities says, which is the one that players see.
#include <random>

#include "demo/server/features/equipment.h"
#include "demo/server/features/missions.h"
#include "demo/server/features/rewards.h"
#include "demo/server/tables.h"

namespace demo {
namespace {

// Types of draws
constexpr int coins = int(WishingLotteryType::COIN), gemTickets = int(WishingLotteryType::GEM_TICKET),
              blueCards = int(WishingLotteryType::BLUE_CAR_TICKET),
              purpleCards = int(WishingLotteryType::PURPLE_CAR_TICKER);
enum Item { ExchangeToken = 11111, GemTicket = 11112, BlueCard = 11113, PurpleCard = 11114 };

// The row must exist: the pointer from findRow is followed without a check.
int64_t constant(int id) { return whole(*findRow("ConfigInitArgs", id), "value"); }

/// A single wish for coins is free every four hours, one for a ticket every two days.
bool takeFreeWish(Call& call, int64_t kind) {
  constexpr int64_t hourMs = 3'600'000;
  // Wishes for cards always cost something, so they leave before any flag is read.
  if (kind != coins && kind != gemTickets) return false;
  json::object& flags = call.account().flags();
  const char* freeTime = kind == coins ? "lotteryCoinFreeTime" : "lotteryGemFreeTime";
  if (call.world.now() < whole(flags, freeTime)) return false;
  // The next wait counts from now and not from the end of the last one, so free wishes don't pile
  // up: ten hours away still bring one free wish for coins, not two.
  flags[freeTime] = call.world.now() + (kind == coins ? 4 : 48) * hourMs;
  call.sync(ChunkType::CHUNK_TYPE_ACCOUNT_FLAGS, ChunkOp::CHUNK_OPERATION_MODIFY, flags);
  return true;
}

void pay(Call& call, int64_t kind, int64_t times) {
  enum { CoinsForOne = 319, CoinsForTen = 320, TicketsEach = 321, CardsEach = 322 };
  // Times is tested first because takeFreeWish uses the free wish up as it grants it; a draw of
  // ten must leave it alone.
  if (times == 1 && takeFreeWish(call, kind)) return;
  // Ten wishes for coins have a price of their own, row 320, whereas tickets and cards cost the
  // price of one times the number: five wishes for cards take five times row 322.
  if (kind == coins) return call.pay("coin", constant(times == 1 ? CoinsForOne : CoinsForTen));
  if (kind == gemTickets) return call.payItem(GemTicket, constant(TicketsEach) * times);
  call.payItem(kind == blueCards ? BlueCard : PurpleCard, constant(CardsEach) * times);
}

constexpr int64_t epic = 4;

/// A line of the table is a quality; for cards, whose quality is fixed, it is the place where a piece is
/// worn.
int64_t drawPiece(int64_t kind, std::mt19937_64& dice, int64_t leastLine) {
  constexpr int64_t weapon = int(GlobalCategory::WEAPON), firstOfCompanions = 9000;
  std::vector<double> chances;
  for (const json::value& line : findRow("WishingLotteryDetails", kind)->at("items").as_array())
    chances.push_back(std::stod(std::string(line.at("probability").as_string())));
  std::fill_n(chances.begin(), leastLine, 0);
  int64_t line = std::discrete_distribution<int>(chances.begin(), chances.end())(dice);

  std::vector<int64_t> pieces;
  for (const auto& each : table("ConfigEquipments").as_object()) {
    const json::object& row = each.value().as_object();
    int64_t quality = whole(row, "bgColor");
    bool fits =
        kind >= blueCards ? quality == kind && whole(row, "type") == weapon + line : quality == line + 1;
    int64_t id = whole(row, "id");
    if (fits && id < firstOfCompanions && !isOutfit(id)) pieces.push_back(id);
  }
  return pieces.at(dice() % pieces.size());
}

/// One at least of a player's first ten tickets brings an epic piece.
int64_t drawWithLuck(Account& account, int64_t kind, std::mt19937_64& dice) {
  if (kind != gemTickets) return drawPiece(kind, dice, 0);
  constexpr int64_t lastChance = 10, hadLuck = 11;
  int64_t number = whole(account.hidden, "firstTickets") + 1;
  int64_t piece = drawPiece(kind, dice, number == lastChance ? epic - 1 : 0);
  bool isEpic = whole(*findRow("ConfigEquipments", piece), "bgColor") >= epic;
  account.hidden["firstTickets"] = isEpic ? hadLuck : std::min(number, hadLuck);
  return piece;
}

const Answer wish{
    ProtocolIds::EQUIP_EXTRACT, [](Call& call) -> json::value {
      constexpr int64_t scoreEach = 10;
      int64_t kind = call.number("lotteryType"), times = call.number("times");
      // Cards are drawn one or five at a time, coins and tickets one or ten. The check comes
      // before pay(), so a refused request costs nothing and doesn't use up the free wish.
      if (kind < coins || kind > purpleCards || (times != 1 && times != (kind >= blueCards ? 5 : 10)))
        throw Refusal{badRequest};
      pay(call, kind, times);

      // The new id goes into the seed beside the time, so that wishes made in the same millisecond
      // don't share a seed for that reason alone. One generator then serves all draws of the call.
      std::mt19937_64 dice(uint64_t(call.world.now()) + std::hash<std::string>()(call.world.newId()));
      json::array awards;
      for (int64_t i = 0; i < times; ++i)
        awards.push_back(
            give(call, RewardCategory::EQUIPMENT, drawWithLuck(call.account(), kind, dice), 1).at(0));
      // Tokens and score follow the number of wishes, free ones included: ten wishes bring 10
      // tokens and a score of 100.
      call.earnItem(ExchangeToken, times);
      call.earn("score", scoreEach * times);
      countGoal(call, MissionTarget::MISSION_TARGET_LOTTERY_COUNT, times);
      return {{"awardItemList", awards}};
    }};

const Veteran tickets{[](Call& call) {
  for (auto [item, amount] :
       {std::pair<int, int>{GemTicket, 20}, {BlueCard, 6}, {PurpleCard, 2}, {11701, 1}, {11702, 1}})
    call.earnItem(item, amount);
}};

}  // namespace
}  // namespace demo
