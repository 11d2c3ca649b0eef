// Finding, founding and running a clan, with the rights of each position.
#include "demo/server/features/clans.h"

#include <algorithm>
#include <cctype>

#include "demo/server/features/gm.h"
#include "demo/server/features/mail.h"
#include "demo/server/features/missions.h"
#include "demo/server/features/townsfolk.h"
#include "demo/server/tables.h"
#include "engine/core/text.h"

namespace demo {
namespace {

// Answers the clients' requests about clans. The table at the end leads each protocol id to a
// handler, which mostly takes its clan from Clan::ofCaller with the least position it needs,
// checks the request, changes the record and returns hallFor, so that the client gets the new
// state. What may not be is refused by throwing a Refusal. An application is stored as Waiting and
// either becomes Refused or vanishes when its player is admitted; Agreed comes in requests but is
// not stored. Presidents from the townsfolk are asked to decide when the applicant looks for his
// own clan.
enum Status { Waiting, Agreed, Refused };
constexpr int foundingPrice = 361;  // rows of the game's constants
constexpr std::pair<const char*, int> donationRates[] = {{"wood", 371}, {"stone", 372}, {"iron", 373}};
constexpr int64_t wealthOfAPoint = 20;
constexpr int mostDeputies = 3, longestNotice = 120;

int64_t letters(std::string_view text) {
  // Leaves out the bytes of the form 10xxxxxx, which continue a letter in UTF-8: "é" is C3 A9, and
  // A9 & C0 gives 80, so it counts once.
  return std::ranges::count_if(text, [](char byte) { return (byte & 0xC0) != 0x80; });
}

std::string lowered(std::string_view text) {
  std::string lower(text);
  // The cast keeps bytes above 127 from reaching tolower as negative numbers, for which it is not
  // defined.
  for (char& letter : lower) letter = char(std::tolower(uint8_t(letter)));
  return lower;
}

int64_t choice(Call& call, std::string_view name, int64_t last) {
  int64_t chosen = call.number(name);
  // Both ends are allowed, so callers can pass the last value of an enum and cast the result.
  if (chosen < 0 || chosen > last) throw Refusal{badRequest};
  return chosen;
}

// Applications

Account& applicantOf(World& world, const json::value& application) {
  return world.accounts().at(std::string(application.at("uuid").as_string()));
}

/// What clients know of a clan before they are in it.
json::object cardOf(const Clan& clan) {
  json::object card{
      {"bossName", clan.president().data.at("name")},
      {"nowCount", clan.members().size()},
      {"maxCount", clan.seats()}};
  for (const char* member : {"id", "name", "icon", "border", "level", "recruitNotice", "recruitCondition"})
    card[member] = clan.record.at(member);
  return card;
}

json::object shown(const Clan& clan, const json::value& application, const Account& reader) {
  const Account& applicant = applicantOf(clan.world, application);
  json::object entry = cardOf(clan);
  // The application's "id" soon takes the place of the clan's, and the applicant's icon and border
  // replace the clan's, so these are kept under names of their own first.
  entry["clanId"] = clan.id();
  entry["clanIcon"] = clan.record.at("icon");
  entry["clanBorder"] = clan.record.at("border");
  for (const auto& member : application.as_object()) entry[member.key()] = member.value();
  for (const char* member : {"accountId", "name", "icon", "border"})
    entry[member] = applicant.data.at(member);
  // Must follow the copying above, which has brought the applicant's real id along.
  entry["uuid"] = idFor(reader, applicant);
  return entry;
}

/// He hears of it with his next heartbeat.
void takeIn(Clan& clan, Account& applicant) {
  // Throws when the clan is full, so no welcome goes out then. It also removes the application,
  // which callers must not use afterwards.
  clan.admit(applicant);
  if (!isTownsfolk(applicant)) sendMail(clan.world, applicant, {"Welcome to the clan", "MAIL_TEXT_ADMITTED"});
}

}  // namespace

void letTownsfolkDecide(World& world, Account& applicant) {
  constexpr int64_t minute = 60'000;
  for (Clan& clan : Clan::all(world)) {
    auto his = std::ranges::find_if(clan.applications(), [&](const json::value& each) {
      return each.at("uuid").as_string() == applicant.id() && each.at("status") == int(Waiting);
    });
    if (his == clan.applications().end() || !isTownsfolk(clan.president())) continue;
    if (world.now() < his->at("createTime").as_int64() + minute) continue;
    // Against a president of level 15, level 8 gives 16 and is welcome, while level 7 gives 14 and
    // is refused.
    bool isWelcome = 2 * applicant.number("level") >= clan.president().number("level");
    // Has to return, because the admission has removed his applications in all clans, and `his`
    // with them. If the clan is full, he is refused below.
    if (isWelcome && std::ssize(clan.members()) < clan.seats()) return takeIn(clan, applicant);
    his->at("status") = int(Refused);
  }
}

namespace {

json::value ownApplications(Call& call) {
  json::array own;
  for (const Clan& clan : Clan::all(call.world))
    for (const json::value& each : clan.applications())
      if (each.at("uuid").as_string() == call.account().id())
        own.push_back(shown(clan, each, call.account()));
  return {{"clanApprovals", own}};
}

bool meetsCondition(Account& account, const json::object& required) {
  constexpr int castle = int(BUILD_CATEGORY::CASTLE);
  auto& builds = account.list("builds");
  auto own = std::ranges::find_if(builds, [](const json::value& each) {
    return each.at("configId") == castle;
  });
  int64_t castleLevel = own == builds.end() ? 0 : own->at("level").as_int64();
  int64_t type = whole(required, "type");
  // Anybody ignores the number in "condition"; whatever is not PlayerLevel is measured by the
  // castle, where having none counts as 0.
  return type == Clan::Anybody ||
         (type == Clan::PlayerLevel ? account.number("level") : castleLevel) >= whole(required, "condition");
}

// Finding a clan

json::value ownClan(Call& call) {
  // Comes before the search, so a player who is admitted now sees his clan in this same reply.
  letTownsfolkDecide(call.world, call.account());
  auto clan = Clan::of(call.world, call.account());
  if (!clan) return json::object();
  prepareHunts(*clan);
  json::object reply = clan->hallFor(call.account());
  // These ids have gone through idFor, so the caller is found only while that leaves a reader's
  // own id as it is.
  for (const json::value& member : clan->rankingFor(call.account()))
    if (member.at("uuid").as_string() == call.account().id()) reply["userData"] = member;
  return reply;
}

/// A clan that has the player's application is found by its name only.
json::value listClans(Call& call) {
  auto isHis = [id = call.account().id()](const json::value& each) {
    return each.at("uuid").as_string() == id && each.at("status") == int(Waiting);
  };
  foundTownClans(call.world);
  // Pages count from 1: page 3 with 10 to a page skips 20. Page 0 gives -10, which shows the same
  // as page 1.
  int64_t count = choice(call, "count", 100), skipped = (choice(call, "page", 1'000'000) - 1) * count;
  std::string wanted = lowered(call.text("name"));
  json::array cards;
  for (const Clan& clan : Clan::all(call.world)) {
    if (wanted.empty() && std::ranges::any_of(clan.applications(), isHis)) continue;
    if (lowered(clan.record.at("name").as_string()).find(wanted) == std::string::npos) continue;
    // Counts down for clans that match, not for all: from 2, two matches are passed over and the
    // third gets the first card.
    if (skipped-- <= 0 && std::ssize(cards) < count) cards.push_back(cardOf(clan));
  }
  return {{"clanHallVoList", cards}};
}

json::value apply(Call& call) {
  auto clan = Clan::withId(call.world, call.text("id"));
  if (!clan) throw Refusal{noSuchClan};
  if (Clan::of(call.world, call.account())) throw Refusal{inClanAlready};
  if (!meetsCondition(call.account(), clan->record.at("recruitCondition").as_object()))
    throw Refusal{requirementNotMet};
  // An open clan admits at once and refuses when full; otherwise the application is taken without
  // counting seats, which admit does later.
  bool isOpen = clan->number("recruitSetUp") == Clan::Automatic;
  if (isOpen)
    clan->admit(call.account());
  else
    clan->takeApplication(call.account());
  measureGoals(call);
  return {{"isSuccess", int(isOpen)}};
}

json::value withdraw(Call& call) {
  for (const Clan& clan : Clan::all(call.world)) {
    // Both ids must match, so nobody can withdraw another player's application.
    auto his = std::ranges::find_if(clan.applications(), [&](const json::value& each) {
      return each.at("id").as_string() == call.text("id") &&
             each.at("uuid").as_string() == call.account().id();
    });
    if (his != clan.applications().end()) clan.applications().erase(his);
  }
  return ownApplications(call);
}

void checkName(World& world, const std::string& name) {
  bool hasControls = std::ranges::any_of(name, [](char byte) { return uint8_t(byte) < ' '; });
  if (letters(name) < 3 || letters(name) > 16 || hasControls || engine::trimmed(name) != name)
    throw Refusal{badClanName};
  // Capitals make no difference: with "Wolves" there, "wolves" is taken.
  for (const Clan& clan : Clan::all(world))
    if (lowered(clan.record.at("name").as_string()) == lowered(name)) throw Refusal{clanNameTaken};
}

/// Two of the townsfolk who have no clan hear of it at once.
json::value found(Call& call) {
  if (Clan::of(call.world, call.account())) throw Refusal{inClanAlready};
  // Comes before the check of the name, so that the names of the townsfolk's clans count as well.
  foundTownClans(call.world);
  checkName(call.world, call.text("name"));
  int64_t icon = call.number("icon"), border = call.number("border");
  if (!findRow("ClanAvatar", icon) || !findRow("ClanAvatarFrame", border)) throw Refusal{badRequest};
  // Paid after the checks above, so a refused name or icon costs nothing.
  call.pay("gem", Clan::constant(foundingPrice));
  Clan clan = Clan::found(call.world, call.account(), call.text("name"), icon, border);
  measureGoals(call);
  for (Account* curious : townsfolk(call.world))
    if (clan.applications().size() < 2 && !Clan::of(call.world, *curious)) clan.takeApplication(*curious);
  return clan.hallFor(call.account());
}

// Running it

json::value applicants(Call& call) {
  Clan clan = Clan::ofCaller(call, Clan::Deputy);
  json::array waiting;
  for (const json::value& each : clan.applications())
    if (each.at("status") == int(Waiting)) waiting.push_back(shown(clan, each, call.account()));
  return {{"clanApprovals", waiting}};
}

/// Somebody whose position is below the caller's.
Account& subordinate(Call& call, const Clan& clan, std::string_view field) {
  Account* account = findPlayer(call.world, "accountId", call.text(field));
  if (!account || !clan.member(*account)) throw Refusal{badRequest};
  // Equals are refused too, so a deputy cannot touch another deputy and nobody can name himself.
  if (clan.position(*account) >= clan.position(call.account())) throw Refusal{notPermitted};
  return *account;
}

json::value removeMember(Call& call) {
  Clan clan = Clan::ofCaller(call, Clan::Deputy);
  // The one removed stands below the caller, so the president stays, the clan does not end here
  // and the handle still serves for the reply.
  clan.dismiss(subordinate(call, clan, "id"));
  return clan.hallFor(call.account());
}

/// Clients remove a member by this request too, without a status.
json::value decide(Call& call) {
  if (!call.has("status")) return removeMember(call);
  Clan clan = Clan::ofCaller(call, Clan::Deputy);
  auto application = std::ranges::find_if(clan.applications(), [&](const json::value& each) {
    return each.at("id").as_string() == call.text("id") && each.at("status") == int(Waiting);
  });
  if (application == clan.applications().end()) throw Refusal{noSuchApplicant};
  // The account is looked up before takeIn removes the application. Any status but Agreed refuses.
  if (call.number("status") == Agreed)
    takeIn(clan, applicantOf(call.world, *application));
  else
    application->at("status") = int(Refused);
  return clan.hallFor(call.account());
}

json::value appoint(Call& call) {
  Clan clan = Clan::ofCaller(call, Clan::President);
  // Deputy is the highest that is accepted, so the presidency cannot be given away here.
  auto position = Clan::Position(choice(call, "position", Clan::Deputy));
  auto isDeputy = [](const json::value& each) { return each.at("position") == int(Clan::Deputy); };
  if (position == Clan::Deputy && std::ranges::count_if(clan.members(), isDeputy) >= mostDeputies)
    throw Refusal{tooManyDeputies};
  clan.appoint(subordinate(call, clan, "accountId"), position);
  return clan.hallFor(call.account());
}

json::value setCommander(Call& call) {
  Clan clan = Clan::ofCaller(call, Clan::President);
  // Sets this member's mark to 0 or 1; the others keep theirs, so a clan may have several.
  clan.member(subordinate(call, clan, "accountId"))->at("commander") = choice(call, "commander", 1);
  return clan.hallFor(call.account());
}

json::value setRecruitment(Call& call) {
  Clan clan = Clan::ofCaller(call, Clan::Deputy);
  // All three numbers are checked before the record changes, so a bad one leaves the old rules in
  // force. Applications already made stay as they are.
  int64_t admission = choice(call, "recruitSetUp", Clan::Manual),
          type = choice(call, "type", Clan::CastleLevel);
  clan.record["recruitCondition"] = {{"type", type}, {"condition", choice(call, "condition", 999)}};
  clan.record["recruitSetUp"] = admission;
  return clan.hallFor(call.account());
}

json::value announce(Call& call, std::string_view text) {
  Clan clan = Clan::ofCaller(call, Clan::Deputy);
  if (letters(call.text(text)) > longestNotice) throw Refusal{badRequest};
  clan.record[text] = call.text(text);
  return clan.hallFor(call.account());
}

json::value donate(Call& call) {
  Clan clan = Clan::ofCaller(call);
  // All three stocks are checked before the second loop pays any, so a refusal over iron leaves
  // wood and stone untouched. A negative amount would take from the clan.
  for (auto [stock, rate] : donationRates) {
    int64_t amount = call.number(stock);
    if (amount < 0 || amount > call.account().number(stock)) throw Refusal{notEnough};
    if (amount > clan.roomFor(stock)) throw Refusal{storeIsFull};
  }
  for (auto [stock, rate] : donationRates) {
    // Rounds down for each stock alone. At a rate of 100, 250 wood give 2 points and 40 wealth,
    // while the odd 50 are stored without reward.
    int64_t amount = call.number(stock), activity = amount / Clan::constant(rate);
    call.pay(stock, amount);
    clan.store(stock, amount);
    // Room for wealth was not checked; store cuts off what does not fit, and the activity still
    // counts in full.
    clan.store("wealth", activity * wealthOfAPoint);
    clan.credit(call.account(), activity);
  }
  return clan.hallFor(call.account());
}

/// The hall is the president's affair; the other buildings also his deputies'. The request names no level,
/// so it counts for the one of which the caller was told.
json::value upgrade(Call& call) {
  constexpr const char* stocks[] = {"wealth", "wood", "stone", "iron"};
  int64_t building = call.number("id");
  Clan clan = Clan::ofCaller(call, building == Clan::Hall ? Clan::President : Clan::Deputy);
  if (!clan.isAsTold(call.account(), building)) throw Refusal{upgradedByOther};
  // Null above the last level in the table, and for a building that the table does not have.
  const json::object* next = Clan::levelRow(building, clan.level(building) + 1);
  if (!next) throw Refusal{badRequest};
  // Honour and the hall's level are conditions and are not spent; the stocks below are.
  if (clan.number("honor") < whole(*next, "honor") || clan.level(Clan::Hall) < whole(*next, "castleLvlReq"))
    throw Refusal{clanNotReady};
  for (const char* stock : stocks)
    if (clan.number(stock) < whole(*next, stock)) throw Refusal{clanLacksMeans};
  for (const char* stock : stocks) clan.add(stock, -whole(*next, stock));
  clan.setLevel(building, whole(*next, "level"));
  return clan.hallFor(call.account());
}

json::value leave(Call& call) {
  // A president may go too: dismiss names an heir or, after the last member, ends the clan.
  Clan::ofCaller(call).dismiss(call.account());
  return json::object();
}

json::value dissolve(Call& call) {
  Clan::ofCaller(call, Clan::President).dissolve();
  return json::object();
}

const GmCommand addWealth{
    GmCommand::AddClanWealth, [](Call& call) {
      Clan clan = Clan::ofCaller(call);
      // Uses add, so the storehouse sets no limit; instead the sum stops at INT32_MAX. With
      // 2147483600 there, at most 47 are added. Negative numbers count as 0.
      clan.add("wealth", std::clamp<int64_t>(call.number("p1"), 0, INT32_MAX - clan.number("wealth")));
      return json::value();
    }};

const Answer answers[] = {
    {ProtocolIds::CLAN_GETMYCLANDATA, ownClan},
    {ProtocolIds::CLAN_HALL_LIST, listClans},
    {ProtocolIds::CLAN_APPLYJOINCLAN, apply},
    {ProtocolIds::CLAN_MYAPPLYLIST, ownApplications},
    {ProtocolIds::CLAN_CancelApply, withdraw},
    {ProtocolIds::CLAN_CREATE, found},
    {ProtocolIds::CLAN_APPLY_LIST, applicants},
    {ProtocolIds::CLAN_MANAGERAPPLY, decide},
    {ProtocolIds::CLAN_KICKCLAN, removeMember},
    {ProtocolIds::CLAN_APPOINTPOSITION, appoint},
    {ProtocolIds::CLAN_SETCOMMANDER, setCommander},
    {ProtocolIds::CLAN_MODIFYRESCRUITSETUP, setRecruitment},
    {ProtocolIds::CLAN_MODIFYNOTICE, [](Call& call) { return announce(call, "notice"); }},
    {ProtocolIds::CLAN_MODIFYDECLARE, [](Call& call) { return announce(call, "recruitNotice"); }},
    {ProtocolIds::CLAN_DONATE, donate},
    {ProtocolIds::CLAN_UPGRADE, upgrade},
    {ProtocolIds::CLAN_TITLERANK,
     [](Call& call) {
       return json::value{{"clanMembers", Clan::ofCaller(call).rankingFor(call.account())}};
     }},
    {ProtocolIds::CLAN_QUITCLAN, leave},
    {ProtocolIds::CLAN_DISMISSCLAN, dissolve}};

}  // namespace
}  // namespace demo
