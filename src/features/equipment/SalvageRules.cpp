/*
 * Decides from a piece's configuration row whether it can be taken apart, and folds the awards in
 * a server reply into one entry per rewardId.
 */
#include "features/equipment/SalvageRules.h"

namespace Kiv::Models {

bool CanBeSalvaged(DAOEquipment& piece) {
  auto row = piece.Config();
  return row && !row->decomposeType.empty();
}

List<Ref<AwardItem>> SalvageAwards(const JsonValue& reply) {
  auto listed = find(reply, "awardItemList");
  if (!listed || listed->is_null()) return {};
  List<Ref<AwardItem>> sums;
  for (auto& award : read<List<Ref<AwardItem>>>(*listed)) {
    // Awards of 3 and 2 with the same rewardId become one entry of 5.
    if (auto known = sums.find([&](auto& each) { return each->rewardId == award->rewardId; }))
      known->rewardAmount += award->rewardAmount;
    else
      sums.add(award);
  }
  return sums;
}

}  // namespace Kiv::Models
