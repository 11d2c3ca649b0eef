// What only scripts ask of the smithy: sockets, runes, recalibration, timed combining and forging.
#include <algorithm>

#include "demo/server/features/equipment.h"
#include "demo/server/tables.h"

namespace demo {
namespace {

// Changes equipment and runs timed work on request. Pieces are altered in place inside the account
// and then told to the client. What has to wait, an offer of attributes or a job, lies in the
// account's hidden data under a fixed key, so there is one of each kind at most. A job is merely a
// stored end time that is compared with the clock when it is claimed or hurried.
constexpr int64_t second = 1000;

// Sockets and runes

constexpr size_t mostSockets = 3;
constexpr int64_t socketPrice = 500, runesForExchange = 3;

// Refuses ids that are unknown or belong to some other kind of item, so callers can use the row
// without checks of their own.
const json::object& runeRow(int64_t id) {
  auto* row = findRow("Items", id);
  if (!row || GlobalCategory(whole(*row, "type")) != GlobalCategory::RUNE_ATTR) throw Refusal{badRequest};
  return *row;
}

/// The row of the stack in the bag that has this id.
int itemInBag(Call& call, std::string_view id) {
  // A stack has an id of its own, while payments and tables go by its configId.
  auto* stack = call.account().find("items", id);
  if (!stack) throw Refusal{badRequest};
  return int(stack->at("configId").as_int64());
}

json::object& socketOf(Call& call, json::object& piece) {
  json::array& sockets = piece.at("sockets").as_array();
  // A negative number turns into a huge one here, so the single comparison below catches both
  // ends.
  auto position = size_t(call.number("position"));
  if (position >= sockets.size()) throw Refusal{badRequest};
  return sockets[position].as_object();
}

/// Each kind of equipment takes only some kinds of runes.
bool suits(const json::object& rune, const json::object& piece) {
  // Goes from the piece to its type, and from the type to the list of rune kinds it takes. If
  // either row is missing, no rune suits.
  auto* row = findRow("ConfigEquipments", whole(piece, "configId"));
  auto* kinds = row ? findRow("EquipSocketRelatives", whole(*row, "type")) : nullptr;
  return kinds && std::ranges::count(kinds->at("attrs").as_array(), rune.at("subType")) > 0;
}

const Answer addSocket{
    ProtocolIds::EQUIP_ADDSLOT, [](Call& call) -> json::value {
      json::object& piece = pieceOf(call, call.text("id"));
      json::array& sockets = piece.at("sockets").as_array();
      if (sockets.size() >= mostSockets) throw Refusal{badRequest};
      // Counts from 1 for the price, while positions count from 0. The second socket costs 500 * 2
      // = 1000 and is answered as position 1.
      auto number = int64_t(sockets.size()) + 1;
      call.pay("coin", socketPrice * number);
      sockets.push_back({{"shape", number}, {"item", 0}, {"itemLevel", 0}});
      tellPiece(call, piece);
      return {{"position", number - 1}};
    }};

const Answer addRune{
    ProtocolIds::EQUIP_ADDRUNE, [](Call& call) {
      json::object& piece = pieceOf(call, call.text("id"));
      json::object& socket = socketOf(call, piece);
      int rune = int(call.number("runeId"));
      int64_t level = whole(runeRow(rune), "level");
      // A filled socket has to be emptied first, or the rune in it would be lost. These checks
      // stand before the payment, so a refusal costs no rune.
      if (whole(socket, "item") > 0 || !suits(runeRow(rune), piece)) throw Refusal{badRequest};
      call.payItem(rune, 1);
      socket["item"] = rune;
      socket["itemLevel"] = level;
      tellPiece(call, piece);
      return json::value();
    }};

const Answer emptySocket{
    ProtocolIds::EQUIP_RESETSLOT, [](Call& call) {
      json::object& piece = pieceOf(call, call.text("id"));
      json::object& socket = socketOf(call, piece);
      if (whole(socket, "item") <= 0) throw Refusal{badRequest};
      // Has to happen before the socket is cleared, as it reads from there which rune to give
      // back.
      call.earnItem(int(whole(socket, "item")), 1);
      socket["item"] = socket["itemLevel"] = 0;
      tellPiece(call, piece);
      return json::value();
    }};

/// "ids" names a stack: three of its runes become one of the next row, which is the next grade.
const Answer exchangeRunes{
    ProtocolIds::RUNE_CHANGE, [](Call& call) -> json::value {
      int rune = itemInBag(call, call.text("ids"));
      // Keeps the highest grade from turning into whatever follows it in the table: the next row
      // must be a rune, and exactly one level higher.
      if (whole(runeRow(rune + 1), "level") != whole(runeRow(rune), "level") + 1) throw Refusal{badRequest};
      call.payItem(rune, runesForExchange);
      call.earnItem(rune + 1, 1);
      return {{"itemId", rune + 1}};
    }};

// Recalibration: an offer of extra attributes, which counts only when it is confirmed

constexpr int64_t recalibrationPrice = 300, affixKind = 2;
constexpr size_t affixCount = 2;
// An attribute's id and its greatest value; the values drawn run from 1 up to and including that.
struct Affix {
  int attribute, most;
};
constexpr Affix affixes[] = {{11, 60}, {12, 12}, {13, 10}, {14, 8}, {15, 4}, {16, 8}};

/// "locks" has the digits of the places that stay as they are. Each doubles the price.
const Answer recalibrate{
    ProtocolIds::EQUIP_RECALIBRATE, [](Call& call) -> json::value {
      json::object& piece = pieceOf(call, call.text("id"));
      const json::array& now = piece.at("affixAttrs").as_array();
      std::string locks = call.text("locks");
      json::array offer;
      int64_t price = recalibrationPrice;
      for (size_t place = 0; place < affixCount; ++place) {
        // A place where the piece has no attribute yet can't be locked; it gets a new one and does
        // not raise the price. Locks of "0" cost 600, "01" on a full piece 1200.
        if (place < now.size() && locks.find(char('0' + place)) != locks.npos) {
          offer.push_back(now[place]);
          price *= 2;
          continue;
        }
        // One number decides both. If it were 100, then 100 % 6 = 4 picks attribute 15 with at
        // most 4, and 100 / 7 % 4 = 2 makes its value 3.
        size_t chance = std::hash<std::string>()(call.world.newId());
        const Affix& affix = affixes[chance % std::size(affixes)];
        offer.push_back(
            {{"id", affix.attribute},
             {"type", affixKind},
             {"value", 1 + int64_t(chance / 7 % size_t(affix.most))}});
      }
      call.pay("coin", price);
      // There is room for one offer: a new one replaces the last, even if that was for another
      // piece.
      call.account().hidden["recalibration"] = {{"id", piece.at("id")}, {"affixAttrs", offer}};
      return {{"affixAttrs", offer}};
    }};

/// An empty "affixAttr" turns the offer down.
const Answer confirmRecalibration{
    ProtocolIds::EQUIP_RECELIBRATE_CONFIRM, [](Call& call) {
      json::object& piece = pieceOf(call, call.text("id"));
      auto* offer = call.account().hidden.if_contains("recalibration");
      if (!offer || offer->at("id") != piece.at("id")) throw Refusal{badRequest};
      // The text only says yes or no. The attributes come from the stored offer, so a client can't
      // choose its own.
      if (!call.text("affixAttr").empty()) piece["affixAttrs"] = offer->at("affixAttrs");
      // Gone after either answer, so an offer is decided once. The pointer to it is dead from here
      // on.
      call.account().hidden.erase("recalibration");
      tellPiece(call, piece);
      return json::value();
    }};

// Work that takes time: one job of each kind

json::object& jobOf(Call& call, std::string_view kind) {
  // Hands out the job itself and not a copy; hurryCombining relies on that when it moves the end.
  auto* job = call.account().hidden.if_contains(kind);
  if (!job) throw Refusal{badRequest};
  return job->as_object();
}

// Takes the job out, so it can be claimed only once. It is copied first because erasing destroys
// the original. A job whose end is this very moment counts as finished.
json::object finishedJob(Call& call, std::string_view kind) {
  json::object job = jobOf(call, kind);
  if (job.at("endTime").as_int64() > call.world.now()) throw Refusal{badRequest};
  call.account().hidden.erase(kind);
  return job;
}

constexpr int64_t combineTime = 60 * second, timeForAGem = 60 * second;
constexpr int speedUp = int(GlobalCategory::GOODS_SPEEDUP);

const Answer startCombining{
    ProtocolIds::COMBINE_START, [](Call& call) -> json::value {
      // Asked before the recipe is paid for, so that nothing is spent while another job runs.
      if (call.account().hidden.contains("combining")) throw Refusal{badRequest};
      const json::object& recipe = payForRecipe(call);
      // Yield and time both grow with this: a recipe that makes 2, done 3 times, gives 6 after 180
      // seconds.
      int64_t times = call.number("num");
      return call.account().hidden["combining"] = {
                 {"itemId", whole(recipe, "itemId")},
                 {"amount", whole(recipe, "count") * times},
                 {"endTime", call.world.now() + combineTime * times}};
    }};

/// With an item that saves time, or else at once for gems.
const Answer hurryCombining{
    ProtocolIds::COMBINE_SPEED, [](Call& call) -> json::value {
      json::object& job = jobOf(call, "combining");
      int64_t end = job.at("endTime").as_int64(), left = end - call.world.now(), item = call.number("itemId");
      auto* row = findRow("Items", item);
      // Work that is already done can't be hurried, which would waste the item. Item 0 stands for
      // paying with gems.
      if (left <= 0 || (item != 0 && !(row && whole(*row, "type") == speedUp))) throw Refusal{badRequest};
      // Gems are counted by the minute begun: 60 seconds left cost 1, and 61 cost 2.
      if (item != 0)
        call.payItem(int(item), 1);
      else
        call.pay("gem", (left + timeForAGem - 1) / timeForAGem);
      // The saving is cut to what is left, so the end never falls before now. With 90 seconds
      // left, an item worth 60 leaves 30; gems leave none.
      job["endTime"] = end - (item != 0 ? std::min(left, whole(*row, "attrValue") * second) : left);
      return job;
    }};

const Answer claimCombined{
    ProtocolIds::COMBINE_CLAIM, [](Call& call) -> json::value {
      json::object job = finishedJob(call, "combining");
      call.earnItem(int(whole(job, "itemId")), whole(job, "amount"));
      return job;
    }};

constexpr int64_t forgePrice = 2000, forgeTime = 600 * second;

/// "id" is the row of the piece.
const Answer startForging{
    ProtocolIds::FORGE_START, [](Call& call) -> json::value {
      int64_t row = call.number("id");
      if (!findRow("ConfigEquipments", row) || call.account().hidden.contains("forging"))
        throw Refusal{badRequest};
      call.pay("coin", forgePrice);
      // The new id names this job, and whoever claims or cancels it has to send it.
      return call.account().hidden["forging"] = {
                 {"id", call.world.newId()}, {"configId", row}, {"endTime", call.world.now() + forgeTime}};
    }};

// Keeps a late request that was meant for an earlier job from touching the present one. Without
// any job jobOf refuses.
void checkForgeJob(Call& call) {
  if (jobOf(call, "forging").at("id").as_string() != call.text("id")) throw Refusal{badRequest};
}

const Answer claimForged{
    ProtocolIds::FORGE_CLAIM, [](Call& call) -> json::value {
      checkForgeJob(call);
      // Throws while the time is not up, before anything is made. Afterwards the job is gone and
      // the place free for another.
      json::object piece = newPiece(call.world, whole(finishedJob(call, "forging"), "configId"));
      call.account().list("equipments").push_back(piece);
      call.sync(ChunkType::CHUNK_TYPE_EQUIP, ChunkOp::CHUNK_OPERATION_ADD, piece);
      return piece;
    }};

const Answer cancelForging{
    ProtocolIds::FORGE_CANCEL, [](Call& call) {
      // The end time is not asked for, so a job can be given up at any moment; half the price,
      // 1000 coins, comes back.
      checkForgeJob(call);
      call.account().hidden.erase("forging");
      call.earn("coin", forgePrice / 2);
      return json::value();
    }};

}  // namespace
}  // namespace demo
