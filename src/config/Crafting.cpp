/*
 * Declares the crafting and purchase rows to the engine's class tables and answers lookups over
 * them. Recipe and forging lookups go from a table row to an entry inside it, and a miss at either
 * step gives null. Some lookups read indexes that the manager keeps beside the tables, so these
 * must be filled first. Buying runs through three steps: FindBuyObtainItem picks the row, priced
 * picks the tier, and Fill computes how often the tier is bought and builds the ObtainInfo.
 */
#include "config/Crafting.h"
#include "config/GameConfigMgr.h"
#include "config/Lookup.h"
#include "engine/core/class_tables.h"
#include "framework/Languages.h"

ENGINE_CLASS(Kiv::Config::ConfigSubCombine, (),
             (order, itemId, count, material1, num1, material2, num2, material3, num3, currency, currencyNum,
              wood, stone, iron, charLvl))
ENGINE_CLASS(Kiv::Config::ConfigCombine, (), (id, type, (nameKey, "name"), subCombines, TypeIcon))
ENGINE_CLASS(Kiv::Config::ConfigRecipe, (), (id, rawItemId, rawItemAmount, mixedItemId, coinCost))
ENGINE_CLASS(Kiv::Config::ConfigSmithEquip, (), (equipment))
ENGINE_CLASS(Kiv::Config::ConfigSmithEquipType, (), (type, equipType, equips))
ENGINE_CLASS(Kiv::Config::ConfigSmith, (),
             (id, level, goldCost, woodCost, stoneCost, ironCost, craftTime, star, equipTypes))
ENGINE_CLASS(Kiv::Config::ConfigSmithCostItem, (), (costItemId, itemAmount))
ENGINE_CLASS(Kiv::Config::ConfigSmithCostType, (), (type, coinCost, costItems))
ENGINE_CLASS(Kiv::Config::ConfigSmithCost, (), (id, star, costTypes))
ENGINE_CLASS(Kiv::Config::ConfigBuyObtainItem, (),
             (itemNum, salePrice, itemMaxCount, item, type, sale, order, mainId))
ENGINE_CLASS(Kiv::Config::ConfigBuyObtain, (), (id, itemType, itemId, intDir, saleType, items))
ENGINE_CLASS(ObtainInfo, (), (id, order, itemId, itemType, itemNum, saleType, salePrice, repeat))

// Scripts read these texts in the language of the player, as the game does, and write their keys.
ENGINE_PROPERTIES(Kiv::Config::ConfigCombine, ((name, nameKey)))

namespace Kiv::Config {

// Translates on each call and stores nothing, so the row itself keeps the bare key.
std::string ConfigCombine::name() const { return ToLang(nameKey); }

// The order is compared with the recipe's own field, not with its place in the list, so gaps and
// null entries do no harm.
Ref<ConfigSubCombine> GameConfigMgr::FindSubCombine(int group, int order) const {
  Ref<ConfigCombine> row = tables().Combines.find(group);
  if (!row) return nullptr;
  return row->subCombines.find([&](auto& recipe) { return recipe && recipe->order == order; });
}

// Searches all groups for a recipe that makes the item; where several do, the first one met wins.
// The group pointer must not be null, since it is set to 0 before the search and stays 0 on a
// miss.
Ref<ConfigSubCombine> GameConfigMgr::FindSubCombine(int itemId, int* group) const {
  *group = 0;
  for (const auto& [id, row] : tables().Combines)
    for (const Ref<ConfigSubCombine>& recipe : present(row->subCombines)) {
      if (recipe->itemId != itemId) continue;
      *group = row->id;
      return recipe;
    }
  return nullptr;
}

List<Ref<ConfigCombine>> GameConfigMgr::FindCombineItems(CombineType type) const {
  return all<&GameConfigNew::Combines, &ConfigCombine::type>(type);
}

List<Ref<ConfigCombine>> GameConfigMgr::FindUpgradeCombineItems() const {
  return FindCombineItems(CombineType::UPGRADE_ITEM);
}

List<Ref<ConfigCombine>> GameConfigMgr::FindEnhanceCombineItems() const {
  return FindCombineItems(CombineType::ENHANCE_SCROLLER);
}

List<Ref<ConfigCombine>> GameConfigMgr::FindGemCombineItems() const {
  return FindCombineItems(CombineType::RUNE);
}

List<Ref<ConfigCombine>> GameConfigMgr::FindCrystalCombineItems() const {
  return FindCombineItems(CombineType::CRYSTAL);
}

// Searches by the raw item, not by the id of the row.
Ref<ConfigRecipe> GameConfigMgr::FindRecipe(int rawItemId) const {
  return first<&GameConfigNew::Recipes, &ConfigRecipe::rawItemId>(rawItemId);
}

// The table key is the star; the equipment type then selects the cost inside that row.
Ref<ConfigSmithCostType> GameConfigMgr::FindForgeCost(ForgeEquipType type, int star) const {
  Ref<ConfigSmithCost> row = tables().EquipSmithCost.find(star);
  if (!row) return nullptr;
  return row->costTypes.find([&](auto& cost) { return cost && cost->type == type; });
}

Opt<List<int>> GameConfigMgr::FindRecipeGroup(int itemId) const { return copyAt(combineItemGroups, itemId); }

Ref<ConfigEquipForge> GameConfigMgr::FindEquipForgeByEquipId(int id) const { return equipForges.find(id); }

// NONE means no filter here and gives the whole list.
Opt<List<Ref<ConfigEquipForge>>> GameConfigMgr::FindForgeWeapons(EquipWeaponType type) const {
  if (type == EquipWeaponType::NONE) return forgeWeapons;
  return copyAt(forgeWeaponDic, type);
}

Opt<List<Ref<ConfigEquipForge>>> GameConfigMgr::FindForgeArmors(GlobalCategory type) const {
  if (type == GlobalCategory::NONE) return forgeArmors;
  return copyAt(forgeArmorDic, type);
}

Ref<ConfigBuyObtain> GameConfigMgr::FindBuyObtain(int id) const { return tables().BuyObtains.find(id); }

// With NONE the item id alone decides, so if an item and a piece of equipment share an id, the
// first row wins. Pass the category to tell them apart.
Ref<ObtainInfo> GameConfigMgr::FindBuyObtainItem(int itemId, int count, RewardCategory category) const {
  Ref<ConfigBuyObtain> row =
      category == RewardCategory::NONE
          ? first<&GameConfigNew::BuyObtains, &ConfigBuyObtain::itemId>(itemId)
          : first<&GameConfigNew::BuyObtains, &ConfigBuyObtain::itemId, &ConfigBuyObtain::itemType>(
                itemId, category);
  return row ? priced(row, count) : nullptr;
}

// Example with tiers of 1, 10 and 50: a count of 10 buys the second tier once, and 60 buys the
// third twice. A count of 4 buys the second tier once, or with Down the first tier four times.
Ref<ObtainInfo> GameConfigMgr::priced(const Ref<ConfigBuyObtain>& row, int count) const {
  List<int> tiers;  // places of those that can be bought at all
  // Fill divides by itemNum, so a tier with an amount of zero must not get through.
  for (int order = 0; order < row->items.size(); ++order)
    if (row->items[order] && row->items[order]->itemNum > 0) tiers.add(order);
  if (tiers.empty()) return nullptr;

  // Here i counts the usable tiers, while tiers[i] is the place in the row: amounts 0, 5, 20 give
  // tiers 1 and 2.
  auto tier = [&](int i) { return row->items[tiers[i]]; };
  auto once = [&](int i) { return Fill(tier(i), row, tiers[i], IntDirType::Right); };
  // A single tier skips this and reaches the last line, which computes its repeat from the count.
  if (tiers.size() > 1 && count <= tier(0)->itemNum) return once(0);
  for (int i = 0; i + 1 < tiers.size(); ++i) {
    // An exact match is tested before the direction, so it takes its own tier even with Down.
    if (count == tier(i + 1)->itemNum) return once(i + 1);
    if (count < tier(i)->itemNum || count > tier(i + 1)->itemNum) continue;
    if (row->intDir != IntDirType::Down) return once(i + 1);
    return Fill(tier(i), row, tiers[i], IntDirType::Down, count, tier(i + 1));
  }
  // Reached by a count above the largest tier, or when there is just one tier.
  return Fill(tier(tiers.size() - 1), row, tiers.last(), IntDirType::Down, count);
}

Ref<ObtainInfo> GameConfigMgr::Fill(
    const Ref<ConfigBuyObtainItem>& tier, const Ref<ConfigBuyObtain>& row, int order, IntDirType type,
    int count, const Ref<ConfigBuyObtainItem>& next) const {
  int64_t repeat = 1;
  if (type != IntDirType::Up && type != IntDirType::Right) {
    // Rounds up: 9 wanted in packs of 4 gives (9 + 3) / 4 = 3. The sum is 64 bits wide, so a large
    // count cannot overflow it.
    repeat = divide(std::max<int64_t>(count, 0) + tier->itemNum - 1, int64_t(tier->itemNum));
    // Three packs of 4 exceed a next tier of 10, so that tier is bought once instead. Right skips
    // this branch, which ends the recursion after one step. Searching for next finds its true
    // place when unusable tiers lie between.
    if (next && repeat * tier->itemNum > next->itemNum)
      return Fill(next, row, std::max(order + 1, row->items.indexOf(next)), IntDirType::Right);
  }
  auto info = make<ObtainInfo>();
  info->id = row->id;
  // This is the place in the row's list, not the order field of the tier.
  info->order = order;
  info->itemId = row->itemId;
  info->itemType = row->itemType;
  info->itemNum = tier->itemNum;
  info->saleType = row->saleType;
  info->salePrice = tier->salePrice;
  // Fits an int, because itemNum is at least 1 and the repeat thus never exceeds the count.
  info->repeat = int(repeat);
  return info;
}

}  // namespace Kiv::Config
