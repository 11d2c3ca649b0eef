// The mailbox: letters, and the gifts in them.
#include "demo/server/features/mail.h"

#include <algorithm>

#include "demo/server/features/rewards.h"
#include "demo/server/tables.h"

namespace demo {
namespace {

// Keeps an account's letters in two hidden lists: those on their way, which the player hasn't been
// told of, and the mailbox. sendMail writes into the first, so it can reach an account that isn't
// making a request. deliverMail and MAIL_GETLIST move letters over during a request of the owner
// himself. A letter goes from Unread through Read to Claimed, but a joining letter takes an
// unclaimed one out, adds its gifts and sends it again as Unread.
enum Status { Unread = 1, Read = 2, Claimed = 3 };
constexpr int notice = 1;
constexpr int mailIsGone = 420, nothingToClaim = 421;

json::array& listOf(Account& account, std::string_view name) {
  // Makes the list on first use, so callers get an array to work with even in a new account.
  json::value& list = account.hidden[name];
  return list.is_array() ? list.as_array() : list.emplace_array();
}
json::array& mailbox(Account& account) { return listOf(account, "mails"); }
json::array& onTheirWay(Account& account) { return listOf(account, "mailsOnTheirWay"); }

bool hasExpired(const json::value& mail, const World& world) {
  int64_t end = whole(mail.as_object(), "expireTime");
  // An end of 0 means that the letter stays. At the very moment of its end a letter already counts
  // as expired.
  return end > 0 && end <= world.now();
}

/// A letter without an end goes when it has lain empty for a month.
bool isForgotten(const json::value& mail, const World& world) {
  const json::object& letter = mail.as_object();
  // The month runs from the sending and not from the claim. Gifts that still wait keep the letter.
  return whole(letter, "status") == Claimed && whole(letter, "sendTime") + 30 * day < world.now();
}

json::object& mailOf(Call& call) {
  // Just the mailbox is searched, since the player can't know of letters on their way. An expired
  // letter counts as gone even while it still lies in the list.
  for (json::value& mail : mailbox(call.account()))
    if (mail.at("mailId").as_string() == call.text("id") && !hasExpired(mail, call.world))
      return mail.as_object();
  throw Refusal{mailIsGone};
}

void mark(Call& call, json::object& mail, Status status) {
  mail["status"] = int(status);
  call.sync(ChunkType::CHUNK_TYPE_MAIL, ChunkOp::CHUNK_OPERATION_MODIFY, mail);
}

const NewAccount welcome{[](Account& account, World& world) {
  // The last value is the number of days, and 0 keeps this letter from expiring; the next one has
  // the usual 30.
  sendMail(world, account, {"News from the islands", "MAIL_TEXT_NEWS", {}, 0});
  sendMail(
      world, account,
      {"Welcome to the meadow",
       "MAIL_TEXT_WELCOME",
       {{RewardCategory::CURRENCY, int(Currency::COIN), 500},
        {RewardCategory::CURRENCY, int(Currency::GEM), 20},
        {RewardCategory::ITEM, 11501, 2}}});
}};

const Answer list{
    ProtocolIds::MAIL_GETLIST, [](Call& call) {
      json::array kept;
      // Joins both lists and empties the one on the way. The braces copy the mailbox, so it can be
      // overwritten below while nothing still reads from it.
      for (const json::array& mails :
           {mailbox(call.account()), std::exchange(onTheirWay(call.account()), {})})
        for (const json::value& mail : mails)
          if (!hasExpired(mail, call.world) && !isForgotten(mail, call.world)) kept.push_back(mail);
      // The filtered list replaces the mailbox, so expired and forgotten letters are dropped for
      // good here. New letters reach the client through this reply and need no chunk of their own.
      return json::value(mailbox(call.account()) = kept);
    }};

const Answer read{
    ProtocolIds::MAIL_CHANGESTATE, [](Call& call) {
      json::object& mail = mailOf(call);
      // Without this test, opening a Claimed letter would set it back to Read, and its gifts could
      // be claimed again.
      if (whole(mail, "status") == Unread) mark(call, mail, Read);
      return json::value();
    }};

const Answer claim{
    ProtocolIds::MAIL_PERFORM, [](Call& call) {
      json::object& mail = mailOf(call);
      // A copy, so that handing out the gifts doesn't depend on the letter staying where it is in
      // the mailbox.
      json::array gifts = mail.at("extra").as_array();
      if (gifts.empty() || whole(mail, "status") == Claimed) throw Refusal{nothingToClaim};
      // Marked before anything is given, so the letter already counts as claimed while the gifts
      // are handed out.
      mark(call, mail, Claimed);
      for (const json::value& each : gifts) {
        const json::object& gift = each.as_object();
        give(call, RewardCategory(whole(gift, "type")), whole(gift, "id"), whole(gift, "amount"));
      }
      return json::value();
    }};

const Answer check{
    ProtocolIds::MAIL_CHECK, [](Call& call) {
      deliverMail(call);
      return json::value();
    }};

// Sending

/// Mails count on their own, so that they leave the ids of all other records as they are.
json::value write(Account& account, const Letter& letter) {
  // The count starts at 1 in each account and never goes down, so the number of a deleted letter
  // isn't used again.
  int64_t number = whole(account.hidden, "mailsSent") + 1;
  account.hidden["mailsSent"] = number;
  // Status and times are missing here on purpose of order: sendMail sets them afterwards, for new
  // letters and for joined ones alike.
  return {
      {"mailId", std::to_string(number)},
      {"type", notice},
      {"subject", letter.subject},
      {"content", letter.text},
      {"contentArg", letter.words.empty() ? "" : json::serialize(letter.words)},
      {"extra", json::array()}};
}

/// The letter with this subject whose gifts nobody has taken yet; null when there is none.
json::value takeWaiting(World& world, Account& account, const std::string& subject) {
  // Letters on their way are searched before the mailbox.
  for (auto* box : {onTheirWay, mailbox}) {
    json::array& mails = box(account);
    auto waiting = std::ranges::find_if(mails, [&](const json::value& mail) {
      return mail.at("subject").as_string() == subject && mail.at("status") != int(Claimed) &&
             !hasExpired(mail, world);
    });
    if (waiting == mails.end()) continue;
    // Moved out before erase destroys the element. The letter leaves its list altogether, because
    // sendMail puts it on the way again; otherwise it would exist twice.
    json::value taken = std::move(*waiting);
    mails.erase(waiting);
    return taken;
  }
  return {};
}

/// Equipment is given piece by piece.
void put(const Gift& gift, json::array& extra) {
  // Gifts of the same type and id are added up: 2 of an item and 1 more become one entry of 3.
  auto same = std::ranges::find_if(extra, [&](const json::value& each) {
    return each.at("type") == int(gift.category) && each.at("id") == gift.id;
  });
  if (same != extra.end() && gift.category != RewardCategory::EQUIPMENT)
    same->at("amount") = same->at("amount").as_int64() + gift.amount;
  else
    extra.push_back({{"type", int(gift.category)}, {"id", gift.id}, {"amount", gift.amount}});
}

}  // namespace

std::vector<Gift> giftsOf(int64_t bundle) {
  const json::object* row = findRow("ConfigBundle", bundle);
  if (!row) throw Refusal{badRequest};
  std::vector<Gift> gifts;
  // Takes all entries of the bundle, whatever its rewardType and amount say; choosing or drawing
  // happens when a chest is opened.
  for (const json::value& each : row->at("items").as_array()) {
    const json::object& item = each.as_object();
    gifts.push_back({RewardCategory(whole(item, "itemType")), whole(item, "itemId"), whole(item, "itemNum")});
  }
  return gifts;
}

void sendMail(Call& call, const Letter& letter) {
  sendMail(call.world, call.account(), letter);
  // Delivers at once, and with it any other letters that were still on their way to the caller.
  deliverMail(call);
}

void sendMail(World& world, Account& account, const Letter& letter) {
  // When no waiting letter is found, or the letter doesn't join, a new one is written. A joined
  // letter keeps its mailId and text.
  json::value mail = letter.joins ? takeWaiting(world, account, letter.subject) : json::value();
  if (mail.is_null()) mail = write(account, letter);
  for (const Gift& gift : letter.gifts) put(gift, mail.at("extra").as_array());
  // Set for joined letters too, so one that was read shows as new again and its time to expire
  // starts afresh.
  mail.as_object()["status"] = int(Unread);
  mail.as_object()["sendTime"] = world.now();
  // The 0 is what hasExpired takes for a letter without an end.
  mail.as_object()["expireTime"] = letter.days > 0 ? world.now() + letter.days * day : 0;
  onTheirWay(account).push_back(std::move(mail));
}

void deliverMail(Call& call) {
  // The list is emptied as it is taken, so each letter is told once; with nothing on the way the
  // loop does nothing.
  for (json::value& mail : std::exchange(onTheirWay(call.account()), {})) {
    // Sent before the move below, which leaves this value empty.
    call.sync(ChunkType::CHUNK_TYPE_MAIL, ChunkOp::CHUNK_OPERATION_ADD, mail);
    mailbox(call.account()).push_back(std::move(mail));
  }
}

}  // namespace demo
