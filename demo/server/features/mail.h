#pragma once
#include "demo/server/feature.h"

namespace demo {

struct Gift {
  RewardCategory category{};
  int64_t id = 0, amount = 0;
};

struct Letter {
  std::string subject, text;
  std::vector<Gift> gifts = {};
  int days = 30;            ///< until it expires; 0: never
  json::object words = {};  ///< what stands in the text for which mark
  bool joins = false;       ///< its gifts go into the last one with that subject while that still waits
};

/// What a bundle of the tables holds.
std::vector<Gift> giftsOf(int64_t bundle);

/// To the caller, who hears of it with this reply.
void sendMail(Call& call, const Letter& letter);
/// To anybody. He hears of it with his next heartbeat, or when he logs in.
void sendMail(World& world, Account& account, const Letter& letter);
/// Tells the caller of the mails that have come meanwhile.
void deliverMail(Call& call);

}  // namespace demo
