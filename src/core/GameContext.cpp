/*
 * Works out the server's calendar from the synchronised clock and the chosen time zone. The three
 * refresh dates start from ServerTime, so they are right only once both SyncTime and
 * SetServerTimeZone have been called. The dialog answers belong to one player and go when
 * SetPlayer names another.
 */
#include "core/GameContext.h"

#include "core/AccountModel.h"
#include "engine/core/class_tables.h"
#include "framework/Framework.h"
#include "net/GameServer.h"

ENGINE_CLASS(Kiv::Game::GameContext, (), (gameServer, PlayerHandFavorite))

namespace Kiv::Game {

namespace {

constexpr int farthestZone = 14;

/// Hours ahead of UTC.
Opt<int> readOffset(std::string_view key) {
  // "GMT-7" is cut after its sign to 7 and returned as -7. A key without a sign is parsed whole,
  // so "9" means 9 hours ahead.
  bool behind = key.find('-') != key.npos;
  size_t sign = key.find(behind ? '-' : '+');
  auto hours = parseNumber(sign == key.npos ? key : key.substr(sign + 1));
  if (!hours || std::abs(*hours) > farthestZone) return {};
  return behind ? -*hours : *hours;
}

}  // namespace

Ref<AccountModel> GameContext::Account() const {
  auto mvc = Framework::Instance()->mvc;
  return mvc ? mvc->Find<AccountModel>() : nullptr;
}

DateTime GameContext::ServerTime() const {
  // ServerTime1970 already carries the zone's offset, so adding the elapsed ticks gives local
  // server time.
  return DateTime::fromTicks(ServerTime1970().ticks() + ServerTimeTicks());
}

void GameContext::SetServerTimeZone(const std::string& key) {
  auto hours = readOffset(key);
  if (!hours) logError("no such time zone: \"" + key + "\"");
  ServerTimeZone = Zone::hours(hours.orElse(8));
}

DateTime GameContext::NextRefreshTime() const { return ServerTime().date().plusDays(1); }

DateTime GameContext::NextMondayTime() const {
  DateTime today = ServerTime().date();
  // Wednesday, 3, gives 5 days. Monday gives 0, which becomes 7 below.
  int days = (8 - int(today.weekday())) % 7;
  return today.plusDays(days == 0 ? 7 : days);
}

DateTime GameContext::NextMonthOneDayTime() const {
  DateTime today = ServerTime();
  return DateTime(today.year(), today.month(), 1).plusMonths(1);
}

void GameContext::SetPlayer(const std::string& accountId) {
  if (player_ != accountId) unwanted_.clear();
  player_ = accountId;
}

void GameContext::PrintTime() const {
  ServerSync sync = LastServerSync();
  logError("udpateAt:" + Zone::device().at(sync.deviceMills).text());
  logError("syncTime:" + ServerTimeZone.at(sync.serverMills).text());
  logError("ServerTime:" + ServerTime().text());
}

}  // namespace Kiv::Game
