// Invitation codes. Who enters one gets a present; who gave it earns with the newcomer's levels and
// purchases.
#include <algorithm>

#include "demo/server/features/friends.h"
#include "demo/server/features/mail.h"
#include "demo/server/features/rewards.h"
#include "demo/server/features/townsfolk.h"
#include "demo/server/tables.h"

namespace demo {
namespace {

// Ties newcomers to the players whose codes they enter, and pays those players for it. bind writes
// the tie on both sides: "inviterCode" with the newcomer, and an entry in the owner's hidden
// "invited" object, keyed by account id. The owner's requests work from that object. Level rewards
// are remembered for each guest in his entry, while gems are counted over all guests together,
// less a running total of what was paid.
constexpr int cannotBind = 416, levelNotReached = 417, alreadyClaimed = 432;
constexpr int gemsOfADayRow = 345, gemsForEachUnitPaid = 10;

// The reverse of ownerOf, which cuts off the three letters again to get the account id.
std::string codeOf(const Account& account) { return "INV" + accountIdOf(account); }

/// Takes the code by which friends find each other too.
Account& ownerOf(World& world, std::string code) {
  // Works on its own copy, so codes may be typed in small letters: "inv42" becomes "INV42" and
  // leads to account id "42". The cast matters because toupper isn't defined for negative char
  // values.
  std::ranges::transform(code, code.begin(), [](char letter) { return char(std::toupper(uint8_t(letter))); });
  return code.starts_with("INV")
             ? playerWith(world, "accountId", code.substr(3))
             : playerWith(world, "idCode", code);
}

/// By their account ids, each with the rewards that were claimed for him.
json::object& invitedBy(Account& account) {
  // The object is made on first use, even when a caller just wants to read, so the result can be
  // searched or looped over without a check.
  json::value& invited = account.hidden["invited"];
  return invited.is_object() ? invited.as_object() : invited.emplace_object();
}

Account& invitedOne(Call& call) {
  // Guards the requests that name a guest: an account that isn't among the caller's own guests is
  // refused.
  if (!invitedBy(ownAccount(call)).contains(call.text("targetId"))) throw Refusal{badRequest};
  return playerWith(call.world, "accountId", call.text("targetId"));
}

int64_t gemsWaiting(Call& call) {
  // Starts below zero by what was paid before. Two guests who paid 3 each bring 30 + 30, so after
  // 20 gems were taken 40 are waiting.
  int64_t gems = -whole(call.account().hidden, "invitationGemsPaid");
  for (const auto& [id, claimed] : invitedBy(call.account())) {
    double paid = number(playerWith(call.world, "accountId", id).flags(), "recharge");
    // Rounded down for each guest by himself: 0.99 paid gives 9 gems, and the fractions of several
    // guests don't add up.
    gems += int64_t(paid * gemsForEachUnitPaid);
  }
  return gems;
}

/// He has invited two of the townsfolk, who are only made when somebody looks at them.
const Veteran host{[](Call& call) { call.account().hidden["hasGuests"] = true; }};

void meetGuests(Call& call) {
  // erase answers how many keys it removed, so the guests are made on the first call and later
  // calls end here.
  if (!call.account().hidden.erase("hasGuests")) return;
  std::vector<Account*> folk = townsfolk(call.world);
  // The list must hold at least 16 townsfolk. Each of the two counts as having paid 3, which gives
  // their host 30 gems apiece.
  for (Account* guest : {folk[6], folk[15]}) {
    guest->flags()["recharge"] = 3;
    invitedBy(call.account())[accountIdOf(*guest)] = json::array();
  }
}

// The one who is invited

const Answer inviter{
    ProtocolIds::FRIEND_RECOMMEND_INFO, [](Call& call) {
      Account& account = ownAccount(call);
      // An account that has entered no code yet gets an empty string in the reply.
      const json::value* code = account.hidden.if_contains("inviterCode");
      return json::value{
          {"friendBaseInfo",
           {{"accountId", accountIdOf(account)}, {"commendCode", code ? *code : json::value("")}}}};
    }};

const Answer lookUp{
    ProtocolIds::FRIEND_FIND_INVITE_CODE, [](Call& call) {
      ownAccount(call);
      return json::value(profileOf(ownerOf(call.world, call.text("recommendInfo"))));
    }};

const Answer bind{
    ProtocolIds::FRIEND_BIND_INVITE_CODE, [](Call& call) {
      Account &account = ownAccount(call), &owner = ownerOf(call.world, call.text("code"));
      // Nobody can invite himself, and someone whom this account invited can't become its inviter
      // in turn.
      bool isCircle = &owner == &account || invitedBy(account).contains(accountIdOf(owner));
      // A code that is already stored blocks a second one, so an account has one inviter and gets
      // the present once.
      if (isCircle || account.hidden.contains("inviterCode")) throw Refusal{cannotBind};
      // Stored in the "INV" form, even if the player typed the owner's idCode.
      account.hidden["inviterCode"] = codeOf(owner);
      account.flags()["isInvited"] = 1;
      call.sync(ChunkType::CHUNK_TYPE_ACCOUNT_FLAGS, ChunkOp::CHUNK_OPERATION_MODIFY, account.flags());
      // The empty array means that no level reward was claimed yet. The key itself is what makes
      // the newcomer a guest for all later requests.
      invitedBy(owner)[accountIdOf(account)] = json::array();
      sendMail(
          call,
          {"You were invited",
           "MAIL_TEXT_INVITED",
           {{RewardCategory::ITEM, 10000011, 1}, {RewardCategory::ITEM, 10000012, 1}}});
      return json::value();
    }};

// The one who invites

const Answer code{
    ProtocolIds::FRIEND_INVITE_CODE, [](Call& call) { return json::value(codeOf(ownAccount(call))); }};

const Answer guests{
    ProtocolIds::FRIEND_ACCOUNT_BIND, [](Call& call) {
      // Must run before the loop, or a veteran would see an empty list the first time.
      meetGuests(call);
      json::array list;
      for (const auto& [id, claimed] : invitedBy(ownAccount(call))) {
        json::object guest = faceOf(playerWith(call.world, "accountId", id));
        guest["levelRewardList"] = claimed;
        list.push_back(std::move(guest));
      }
      return json::value{
          {"accountBind", {{"friendBindList", std::move(list)}, {"remainReward", gemsWaiting(call)}}}};
    }};

const Answer levelReward{
    ProtocolIds::FRIEND_GET_ACCOUNT_BIND_REWARD, [](Call& call) {
      Account& guest = invitedOne(call);
      const json::object* row = findRow("BindInfoReward", call.number("rewardId"));
      if (!row) throw Refusal{badRequest};
      // The guest's level counts here, not that of the caller who receives the reward.
      if (guest.number("level") < whole(*row, "level")) throw Refusal{levelNotReached};
      // A reference to the stored list, so the push below is what keeps the claim. The same reward
      // can be had once for each guest.
      json::array& claimed = invitedBy(call.account()).at(accountIdOf(guest)).as_array();
      if (std::ranges::count(claimed, row->at("id")) > 0) throw Refusal{alreadyClaimed};
      claimed.push_back(row->at("id"));
      return json::value{
          {"reward",
           give(call, RewardCategory(whole(*row, "itemType")), whole(*row, "itemId"), whole(*row, "itemNum"))
               .front()}};
    }};

const Answer gems{
    ProtocolIds::FRIEND_GET_ACCOUNT_BIND_GEM_REWARD, [](Call& call) {
      Account& account = ownAccount(call);
      json::object& today = account.dayFlags();
      // Today's share is limited. With a daily limit of 100, 80 taken and 50 waiting, 20 are paid
      // now and 30 go on waiting.
      int64_t taken = whole(today, "bindRechargeReward");
      int64_t amount =
          std::min(gemsWaiting(call), whole(*findRow("ConfigInitArgs", gemsOfADayRow), "value") - taken);
      today["bindRechargeReward"] = taken + amount;
      call.sync(ChunkType::CHUNK_TYPE_DAY_FLAGS, ChunkOp::CHUNK_OPERATION_MODIFY, today);
      // The same amount is booked twice: in the day flags for the daily limit, and here for good,
      // so that gemsWaiting subtracts it.
      account.hidden["invitationGemsPaid"] = whole(account.hidden, "invitationGemsPaid") + amount;
      return json::value{
          {"reward", give(call, RewardCategory::CURRENCY, int(Currency::GEM), amount).front()}};
    }};

const Answer poke{
    ProtocolIds::FRIEND_POKE, [](Call& call) {
      Account& guest = invitedOne(call);
      // This overload is needed because the guest isn't the caller; the letter waits in his
      // account until he is told of it.
      sendMail(call.world, guest, {"A friend misses you", "MAIL_TEXT_POKE"});
      return json::value();
    }};

}  // namespace
}  // namespace demo
