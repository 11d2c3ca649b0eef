#pragma once
#include "config/Enums.h"
#include "core/GameEnums.h"
#include "framework/Prelude.h"

// What the player gets and what something costs.

namespace Kiv::Model::Domain {

/// A reward as battles, check-ins and draws list it.
struct AwardItem : Object {
  GlobalCategory type{};
  int rewardId = 0;  // of equipment or an item; a Currency for RES_CURRENCY
  int rewardAmount = 0;
};

/// A reward as shops, gift packs and the tower list it.
struct RewardItem : Object {
  RewardCategory type{};
  int rewardId = 0, rewardAmount = 0;
};

/// A reward as views show it. What is neither equipment nor a currency is an item.
struct AwardInfo : Object {
  RewardCategory Type{};
  int SubType = 0, Id = 0, Amount = 0;

  AwardInfo() = default;
  AwardInfo(RewardCategory type, int id, int amount) : Type(type), Id(id), Amount(amount) {}
  explicit AwardInfo(const AwardItem& award);
  /// From "[type, subtype, id, amount, type, ...]". An incomplete last one is left out.
  static List<Ref<AwardInfo>> Read(const std::string& numbers);
};

/// One line of a cost, and what the player has of it. It names an item, else a level cap, else a currency.
struct CombineNeedItemData : Object {
  Currency resource{};
  int itemId = 0;
  LevelLimit levelLimit{};
  int num = 0;  // for one
  int ownedNum = 0;
  int createdNum = 1;  // how many are to be made

  int needed() const { return num * createdNum; }
  bool met() const { return ownedNum >= needed(); }
  int missing() const { return needed() - ownedNum; }
  /// How many the player can afford. What costs nothing sets no limit.
  int maxNum() const { return num > 0 ? ownedNum / num : INT32_MAX; }
};

}  // namespace Kiv::Model::Domain
