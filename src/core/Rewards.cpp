/*
 * Turns rewards from battle lists and number strings into the AwardInfo that views show.
 */
#include "core/Rewards.h"

#include "engine/core/class_tables.h"
#include "engine/data.h"

ENGINE_CLASS(Kiv::Model::Domain::AwardItem, (), (type, rewardId, rewardAmount))
ENGINE_CLASS(Kiv::Model::Domain::RewardItem, (), (type, rewardId, rewardAmount))
ENGINE_CLASS(Kiv::Model::Domain::AwardInfo, (), (Type, SubType, Id, Amount))
ENGINE_CLASS(Kiv::Model::Domain::CombineNeedItemData, (),
             (resource, itemId, levelLimit, num, ownedNum, createdNum))

namespace Kiv::Model::Domain {
namespace {

RewardCategory kindOf(GlobalCategory category) {
  if (category == GlobalCategory::RES_CURRENCY) return RewardCategory::CURRENCY;
  // Relies on the order of the enum: everything from WEAPON to FEET, both included, is equipment.
  bool worn = category >= GlobalCategory::WEAPON && category <= GlobalCategory::FEET;
  return worn ? RewardCategory::EQUIPMENT : RewardCategory::ITEM;
}

}  // namespace

AwardInfo::AwardInfo(const AwardItem& award)
    : AwardInfo(kindOf(award.type), award.rewardId, award.rewardAmount) {}

List<Ref<AwardInfo>> AwardInfo::Read(const std::string& numbers) {
  List<Ref<AwardInfo>> awards;
  auto list = read<List<int>>(numbers);
  // Takes four numbers at a time and stops when fewer are left, so nine numbers give two awards.
  // The subtype at i + 1 is skipped, and SubType stays 0.
  for (int i = 0; i + 3 < list.size(); i += 4)
    awards.add(make<AwardInfo>(RewardCategory(list[i]), list[i + 2], list[i + 3]));
  return awards;
}

}  // namespace Kiv::Model::Domain
