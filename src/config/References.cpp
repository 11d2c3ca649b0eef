// no patch points
#include "config/References.h"
#include "config/Lookup.h"
#include "config/Values.h"
#include "engine/script/known.h"

namespace Kiv::Config {
namespace {

// Walks the tables of a configuration and collects a line of text for each fault instead of
// stopping at the first. run follows the ids from row to row; findUnplayable looks at the amount,
// the numbering and the order of rows. As a rule each sets row and calls a visitor, the visitor
// calls small checks such as names, thing and skill, and these report through fault, which puts
// row before the message. The checks change nothing in the tables, so the order of the groups
// decides no more than the order of the lines.
class Checker {
 public:
  // Keeps a reference and no copy, so the tables must outlive the checker.
  explicit Checker(const GameConfigNew& tables) : t(tables) {}

  // The list is moved out at the end, so a checker serves for one pass. FindBrokenReferences and
  // FindUnplayable make a new one for each call.
  List<std::string> run() {
    items();
    equipment();
    heroes();
    skills();
    battles();
    stages();
    home();
    shops();
    missions();
    guide();
    return std::move(faults);
  }

  // Does not repeat the id checks of run, so a full check of a document needs both passes.
  List<std::string> findUnplayable() {
    islands();
    conditions();
    floors();
    enough("ArenaMap", t.ArenaMap.size(), 1);
    enough("ClanHunting", t.ClanHunting.size(), 1);
    enough("ClanPrivateHunting", t.ClanPrivateHunting.size(), 1);
    enough("Pagoda", t.Pagoda.size(), 4);  // the tower shows four floors at once
    return std::move(faults);
  }

 private:
  const GameConfigNew& t;
  List<std::string> faults;
  // Must be set before a check can report, or the fault would carry the name of the row visited
  // last. each does this; loops written out by hand have to do it themselves.
  std::string row;  // the one being checked, as "Items[11101]"

  // If bundle 5 holds an item 7 that does not exist, the line reads "ConfigBundle[5].items.itemId:
  // 7 names no row of Items".
  void fault(std::string_view member, const std::string& what) {
    faults.add(row + "." + std::string(member) + ": " + what);
  }

  /// Visits the rows of a table. Keyed rows must stand under their own id.
  template <class K, class Row, class Visit>
  void each(std::string_view table, const Map<K, Ref<Row>>& rows, Visit&& visit) {
    for (const auto& [key, entry] : rows) {
      row = format("{0}[{1}]", std::string(table), key);
      // Compiled in only where the row has an id that can be compared with the key type; other
      // rows go straight to the visitor. A row with id 21 stored under 12 gives "Items[12].id: 21
      // stands under another key" and is still visited, so its other faults show in the same pass.
      if constexpr (requires { entry->id == K(); })
        if (entry->id != key) fault("id", format("{0} stands under another key", entry->id));
      visit(*entry);
    }
  }
  // Rows of a list have no key, so a fault names their position, counted from 0: the first row of
  // HeroJobs is "HeroJobs[0]".
  template <class Row, class Visit>
  void each(std::string_view table, const List<Ref<Row>>& rows, Visit&& visit) {
    for (int i = 0; i < rows.size(); ++i) {
      row = format("{0}[{1}]", std::string(table), i);
      visit(*rows[i]);
    }
  }

  // Ids that must name something. 0 names nothing and is always right.
  template <class Row>
  void names(std::string_view member, int id, const Map<int, Ref<Row>>& table, std::string_view tableName) {
    if (id != 0 && !table.has(id))
      fault(member, format("{0} names no row of {1}", id, std::string(tableName)));
  }
  template <class Row>
  void names(std::string_view member, const List<int>& ids, const Map<int, Ref<Row>>& table,
             std::string_view tableName) {
    // Each wrong id gets a line of its own, and an empty list passes.
    for (int id : ids) names(member, id, table, tableName);
  }
  // For tables kept as lists, where key tells which member holds the id. It searches the list from
  // the start for each id, and one matching row is enough, so several rows may share an id. Both
  // sides are compared as int, which lets enum members such as a job stand on either side.
  template <class Row, class T, class V>
  void names(std::string_view member, V id, const List<Ref<Row>>& table, std::string_view tableName,
             T Row::*key) {
    if (int(id) != 0 && !table.any([&](auto& other) { return int((*other).*key) == int(id); }))
      fault(member, format("{0} names no row of {1}", int(id), std::string(tableName)));
  }

  void item(std::string_view member, int id) { names(member, id, t.Items, "Items"); }
  void equip(std::string_view member, int id) { names(member, id, t.ConfigEquipments, "ConfigEquipments"); }
  void bundle(std::string_view member, int id) { names(member, id, t.ConfigBundle, "ConfigBundle"); }
  void drop(std::string_view member, int id) { names(member, id, t.ConfigDrop, "ConfigDrop"); }
  void wave(std::string_view member, int id) { names(member, id, t.ShowWaveInfos, "ShowWaveInfos"); }
  void monster(std::string_view member, int id) {
    names(member, id, t.ConfigMonsterShape, "ConfigMonsterShape");
  }
  void stage(std::string_view member, int id) { names(member, id, t.QuestStage, "QuestStage"); }
  void condition(std::string_view member, int id) {  // even 0 needs a row here: without one it is never met
    if (!t.GameCondition.has(id)) fault(member, format("{0} names no row of GameCondition", id));
  }
  void jump(std::string_view member, int id) { names(member, id, t.JumpPoint, "JumpPoint"); }
  // An id has to be in both tables, with its data and with at least one level, so a single unknown
  // id gives two lines.
  void skill(std::string_view member, int id) {
    names(member, id, t.New_SkillData, "New_SkillData");
    names(member, id, t.ConfSkillLevels, "ConfSkillLevels", &ConfSkillLevel::id);
  }
  // The category decides which table the id belongs to. The last three categories have no table to
  // look in, so their ids pass unchecked; so does a number outside the enumerators, which callers
  // can bring in by casting an itemType or costType. There is no default case, so a compiler can
  // warn when an enumerator is added and not handled.
  void thing(std::string_view member, RewardCategory category, int id) {
    switch (category) {
      case RewardCategory::EQUIPMENT:
        return equip(member, id);
      case RewardCategory::ITEM:
        return item(member, id);
      case RewardCategory::BUNDLE:
        return bundle(member, id);
      case RewardCategory::NONE:
      case RewardCategory::CURRENCY:
      case RewardCategory::CONSTELLATION_PIECE:
        return;
    }
  }
  void rewards(std::string_view member, const List<Ref<ConfigReward>>& rewards) {
    for (const auto& reward : present(rewards)) thing(member, reward->rewardType, reward->rewardId);
  }
  // Text that cannot be parsed is reported here and then counts as an empty list, so callers go on
  // without a test of their own. A length check after it may add a second line, such as "0 entries
  // beside 2".
  List<int> numbers(std::string_view member, const std::string& text) {
    auto parsed = parseNumbers(text);
    if (!parsed) fault(member, "\"" + text + "\" is no list of numbers");
    return parsed ? std::move(*parsed) : List<int>();
  }
  // For lists that are paired by position. members names both in one text, as in "decomposeType,
  // decomposeNum: 2 entries beside 3".
  void sameLength(std::string_view members, int a, int b) {
    if (a != b) fault(members, format("{0} entries beside {1}", a, b));
  }

  void items() {
    each("Items", t.Items, [&](const ConfigItem& it) {
      // attrValue is an id only in items of this type; in others it is not looked up.
      if (it.type == GlobalCategory::BUNDLE) bundle("attrValue", it.attrValue);
      names("attr", int(it.attr), t.ConfigAttrNames, "ConfigAttrNames");
    });
    each("ConfigItemIndex", t.ConfigItemIndex, [&](const ConfigItemIndex& it) { item("itemId", it.itemId); });
    each("ConfigDrop", t.ConfigDrop, [&](const ConfigDrop& it) {
      // A record of type BUNDLE names another row of ConfigDrop, not one of ConfigBundle, so it
      // must not go through thing, which would search the wrong table.
      for (const auto& record : present(it.dropItems))
        for (const auto& entry : present(record->dropItems))
          if (record->type == RewardCategory::BUNDLE)
            drop("dropItems.dropId", entry->dropId);
          else
            thing("dropItems.dropId", record->type, entry->dropId);
      // DropItem is the link from a shown reward to its entry in the drop. Here it is only tested
      // for being set.
      for (const auto& shown : present(it.showRewards))
        if (!shown->DropItem) fault("showReward", format("{0} is not in the drop", shown->showReward));
    });
    each("ConfigBundle", t.ConfigBundle, [&](const ConfigBundle& it) {
      for (const auto& entry : present(it.items)) thing("items.itemId", entry->itemType, entry->itemId);
    });
    each("Rewards", t.Rewards, [&](const ConfigReward& it) {
      thing("rewardId", it.rewardType, it.rewardId);
    });
    each("BindInfoReward", t.BindInfoReward, [&](const ConfigBindInfoReward& it) {
      thing("itemId", it.itemType, it.itemId);
    });
    each("Combines", t.Combines, [&](const ConfigCombine& it) {
      for (const auto& recipe : present(it.subCombines))
        for (int id : {recipe->itemId, recipe->material1, recipe->material2, recipe->material3})
          item("subCombines", id);
    });
    each("BuyObtains", t.BuyObtains, [&](const ConfigBuyObtain& it) {
      thing("itemId", it.itemType, it.itemId);
      // Starts at 0, so the first tier must be above 0 and each later one above the tier before
      // it. Tiers of 1, 5, 5 give "5 does not follow 5".
      int last = 0;
      for (const auto& tier : present(it.items)) {
        if (tier->itemNum <= last)
          fault("items.itemNum", format("{0} does not follow {1}", tier->itemNum, last));
        // Moves on even after a fault, so a tier is compared with its direct neighbour: in 1, 9,
        // 5, 7 the 5 is reported and the 7 is not.
        last = tier->itemNum;
      }
    });
  }

  void equipment() {
    each("ConfigEquipments", t.ConfigEquipments, [&](const ConfigEquipment& it) {
      skill("skill", it.skill);
      names("decomposeType", it.decomposeType, t.Items, "Items");
      sameLength("decomposeType, decomposeNum", it.decomposeType.size(), it.decomposeNum.size());
    });
    each("Enhances", t.Enhances, [&](const ConfigEquipEnhanceNew& it) { equip("equip", it.equip); });
    each("EnhanceCosts", t.EnhanceCosts, [&](const ConfigEquipEnhanceCostNew& it) {
      item("material", it.material);
    });
    each("ConfigEquipUpgrade", t.ConfigEquipUpgrade, [&](const ConfigEquipUpgrade& it) {
      equip("id", it.id);
      for (const auto& way : present(it.parents)) {
        equip("parents.second", way->second);
        item("parents.item1Id", way->item1Id);
        item("parents.item2Id", way->item2Id);
      }
    });
    each("EquipGroups", t.EquipGroups, [&](const ConfigEquipGroup& it) {
      names("items", it.items, t.ConfigEquipments, "ConfigEquipments");
      names("itemsShow", it.itemsShow, t.ConfigEquipments, "ConfigEquipments");
      // effectId is a skill or an attribute depending on the type of the effect; whatever is not
      // Skill is looked up as an attribute.
      for (const auto& step : present(it.properties))
        for (const auto& effect : present(step->effects))
          if (effect->type == EquipGroupEffectType::Skill)
            skill("properties.effects.effectId", effect->effectId);
          else
            names("properties.effects.effectId", effect->effectId, t.ConfigAttrNames, "ConfigAttrNames");
    });
    each("EquipTree", t.EquipTree, [&](const ConfigEquipTree& it) {
      for (const auto& cell : present(it.items))
        for (const auto& piece : present(cell->equipIds)) equip("items.equipIds", piece->equipId);
    });
    each("EquipSpecial", t.EquipSpecial, [&](const ConfigEquipSpecial& it) { equip("id", it.id); });
  }

  void heroes() {
    each("OccupationTree", t.OccupationTree, [&](const ConfigOccupationTree& it) {
      // Asks the table directly, without the exception that names makes for 0, so a category
      // numbered 0 needs its levels too.
      if (!t.HeroLevels.has(int(it.id))) fault("id", format("category {0} has no HeroLevels", int(it.id)));
      for (const auto& job : present(it.jobs))
        names("jobs.occupation", job->occupation, t.HeroJobs, "HeroJobs", &ConfigJobInit::job);
    });
    each("HeroJobs", t.HeroJobs, [&](const ConfigJobInit& it) {
      condition("unlock", it.unlock);
      // NONE stands after the real slots and serves as their count. An id of 0 for a slot passes
      // as no equipment.
      for (int slot = 0; slot < int(EquipSlotEnum::NONE); ++slot)
        equip("default equipment", it.GetConfigEquipmentId(EquipSlotEnum(slot)));
    });
    each("OccupationSwitch", t.OccupationSwitch, [&](const ConfigOccupationSwitch& it) {
      // Both texts are parsed whatever the unlockType, so unreadable ones are always reported.
      // Their lengths have to agree only for Occupation, where the entries belong together in
      // pairs.
      int categories = numbers("unlockVal1", it.unlockVal1).size();
      int levels = numbers("unlockVal2", it.unlockVal2).size();
      if (it.unlockType == OccupationUnlockType::Occupation)
        sameLength("unlockVal1, unlockVal2", categories, levels);
    });
    each("WeaponRelation", t.WeaponRelation, [&](const ConfigWeaponRelation& it) {
      // The numbers themselves are not used; the call is made for the fault it reports when the
      // text cannot be parsed.
      numbers("switchLimitId", it.switchLimitId);
    });
    each("AbilityUnlock", t.AbilityUnlock, [&](const ConfigAbilityUnlock& it) {
      names("id", it.id, t.HeroJobs, "HeroJobs", &ConfigJobInit::job);
      for (const auto& group : present(it.types))
        for (const auto& ability : present(group->items)) {
          skill("types.items.abilityVal1", ability->abilityVal1);
          // A weapon and its level share a position in the two texts, so they need the same number
          // of entries.
          sameLength(
              "types.items.weaponId, occLevel", numbers("types.items.weaponId", ability->weaponId).size(),
              numbers("types.items.occLevel", ability->occLevel).size());
        }
    });
    each("JobUnlock", t.JobUnlock, [&](const ConfigJobUnlock& it) { condition("unlock", it.unlock); });
    each("ConfigGodMains", t.ConfigGodMains, [&](const ConfigGodMain& it) {
      names("id", it.id, t.SummonGods, "SummonGods");
      for (const auto& entry : present(it.skills)) skill("skills.skill", entry->skill);
    });
    each("NPCInfo", t.NPCInfo, [&](const ConfigNPCInfo& it) {
      names("jobId", it.jobId, t.HeroJobs, "HeroJobs", &ConfigJobInit::job);
      equip("defaultWeapon", it.defaultWeapon);
      for (int id : it.skillId) skill("skillId", id);
      // Goes through condition, so a 0 in this list is a fault unless GameCondition has a row 0.
      // In jumpId below, 0 is allowed.
      for (int id : it.gameConditionId) condition("gameConditionId", id);
      names("jumpId", it.jumpId, t.JumpPoint, "JumpPoint");
      // accessType, gameConditionId and jumpId describe one way of access at each position, so
      // both others are measured against accessType.
      sameLength("accessType, gameConditionId", it.accessType.size(), it.gameConditionId.size());
      sameLength("accessType, jumpId", it.accessType.size(), it.jumpId.size());
      condition("unlockConditionId", it.unlockConditionId);
    });
  }

  void skills() {
    each("ConfSkillLevels", t.ConfSkillLevels, [&](const ConfSkillLevel& it) {
      names("id", it.id, t.New_SkillData, "New_SkillData");
    });
    each("New_SkillData", t.New_SkillData, [&](const ConfigNewSkillData& it) {
      // The row is itself in New_SkillData, so what this adds is the search for its levels.
      // Together with the check of ConfSkillLevels above, the two tables have to cover each
      // other's ids.
      skill("id", it.id);
      skill("nextturn_skill", it.nextturn_skill);
      names("moreover_buff", it.moreover_buff, t.New_BuffData, "New_BuffData");
      // For SLOT, compute_para holds the id of a monster. The cast cuts off the fraction, so the
      // small addition saves a value just short of a whole number: 2999.9998 becomes 3000, where
      // the bare cast would give 2999.
      if (it.cast_target == ConfSkillSelectSymbols::SLOT)
        monster("compute_para", int(it.compute_para + 0.0005));
    });
    each("New_BuffData", t.New_BuffData, [&](const ConfigNewBuffData& it) {
      names("moreover_buff", it.moreover_buff, t.New_BuffData, "New_BuffData");
    });
    each("SkillUpgrade", t.SkillUpgrade, [&](const ConfigSkillUpgrade& it) {
      skill("abilityId", it.abilityId);
    });
    each("ConfigSkillUpgradeCost", t.ConfigSkillUpgradeCost, [&](const ConfigSkillUpgradeCost& it) {
      // This table is keyed by text, so names, which takes numbers, does not fit. An empty id gets
      // no exception and is looked up like any other.
      if (!t.SkillUpgrade.has(it.skillUpgradeId))
        fault("skillUpgradeId", "\"" + it.skillUpgradeId + "\" names no row of SkillUpgrade");
      thing("costId", RewardCategory(it.costType), it.costId);
    });
  }

  void battles() {
    each("ConfigMonsterShape", t.ConfigMonsterShape, [&](const ConfigMonsterShape& it) {
      for (int id : it.skillIds) skill("skillIds", id);
      for (const auto& entry : present(it.skills)) skill("skills.skill", entry->skill);
    });
    each("ShowWaveInfos", t.ShowWaveInfos, [&](const ConfigShowWaveInfo& it) {
      names("gameOverCond", it.gameOverCond, t.GameOverConds, "GameOverConds", &ConfigGameOverCond::id);
      for (const auto& wave : present(it.monWave))
        names("monWave.monsters", wave->monsters, t.ConfigMonsterShape, "ConfigMonsterShape");
    });
    each("WaveSettlements", t.WaveSettlements, [&](const ConfigWaveSettlement& it) {
      // The seven members share one name in the message; the id in it tells which of them is
      // meant.
      for (int id : {it.dropId1, it.dropId2, it.dropId3, it.dropId4, it.dropId5, it.dropId6, it.dropId7})
        drop("dropId", id);
    });
    each("ArenaLevel", t.ArenaLevel, [&](const ConfigArenaLevel& it) {
      bundle("seasonMedal", it.seasonMedal);
    });
    each("RobotTeam", t.RobotTeam, [&](const ConfigRobotTeam& it) {
      for (const auto& hero : present(it.poses)) {
        names("poses.job", hero->job, t.HeroJobs, "HeroJobs", &ConfigJobInit::job);
        for (int id : hero->skills) skill("poses.skills", id);
      }
    });
  }

  void stages() {
    each("QuestStage", t.QuestStage, [&](const ConfigStage& it) {
      stage("preconditionId", it.preconditionId);
      names("starId", it.starId, t.ConfigQuestStar, "ConfigQuestStar", &ConfigQuestStar::id);
      drop("dropId", it.dropId);
      wave("waveId", it.waveId);
      names(
          "showMonster", numbers("showMonster", it.showMonster), t.ConfigMonsterShape, "ConfigMonsterShape");
      for (int id : it.assistNpc) names("assistNpc", id, t.NPCInfo, "NPCInfo", &ConfigNPCInfo::NPCId);
      names("assistMonster", it.assistMonster, t.ConfigMonsterShape, "ConfigMonsterShape");
    });
    each("ConfigQuestStarReward", t.ConfigQuestStarReward, [&](const ConfigQuestStarReward& it) {
      for (const auto& track : present(it.questModeRewards))
        for (const auto& step : present(track->RewardStarItems))
          bundle("RewardStarItems.itemId", step->itemId);
    });
    // Only the keys are checked here, each being the id of a wave, so the loop sets row itself
    // instead of using each.
    for (const auto& [id, scene] : t.QuestTimeLineCutscene) {
      row = format("QuestTimeLineCutscene[{0}]", id);
      wave("key", id);
    }
    each("QuestHiddens", t.QuestHiddens, [&](const ConfigQuestHidden& it) {
      names("fragmentPay", it.fragmentPay, t.Items, "Items");
      item("keyPay", it.keyPay);
      drop("dropId", it.dropId);
      wave("waveId", it.waveId);
      stage("unlockStageId", it.unlockStageId);
      names("unlockMissionId", it.unlockMissionId, t.Mission, "Mission");
    });
    each("MonsterHidden", t.MonsterHidden, [&](const ConfigMonsterHidden& it) {
      // Despite its name, stageId is looked up among the waves and not in QuestStage.
      wave("stageId", it.stageId);
      names("missionId", it.missionId, t.Mission, "Mission");
    });
    each("Dungeons", t.Dungeons, [&](const ConfigDungeon& it) {
      stage("stageReq", it.stageReq);
      names("preconditionId", it.preconditionId, t.Dungeons, "Dungeons");
      wave("waveId", it.waveId);
      drop("dropId", it.dropId);
      names("resultId", it.resultId, t.WaveSettlements, "WaveSettlements", &ConfigWaveSettlement::id);
      names(
          "showMonster", numbers("showMonster", it.showMonster), t.ConfigMonsterShape, "ConfigMonsterShape");
      // The list has one entry for each day of the week, so a shorter or longer one is a fault,
      // and so is an empty one.
      if (it.openTime.size() != 7) fault("openTime", "a week has 7 days");
    });
    each("Pagoda", t.Pagoda, [&](const ConfigPagoda& it) {
      names("showMonster", it.showMonster, t.ConfigMonsterShape, "ConfigMonsterShape");
      drop("dropId", it.dropId);
      wave("waveId", it.waveId);
    });
    each("PagodaMap", t.PagodaMap, [&](const ConfigPagodaMap& it) {
      for (const auto& entry : present(it.items))
        for (int id : entry->buffId)
          names("items.buffId", id, t.MonsterHidden, "MonsterHidden", &ConfigMonsterHidden::id);
    });
  }

  /// A difficulty shows its islands in the order of their first rows, and finds them by their numbers.
  void islands() {
    constexpr int places = 7;  // on the map
    // The highest island met so far for each level. The check depends on the order in which each
    // visits QuestStage, so rows of several levels may be mixed, but those of one level must bring
    // up their islands in turn.
    Map<int, int> last;
    each("QuestStage", t.QuestStage, [&](const ConfigStage& it) {
      int before = last.orElse(it.level, 0);
      // Going back to an earlier island is allowed, skipping one is not. Islands 1, 1, 3 give "3
      // follows island 1"; after that 3 is the highest, so further rows of island 3 are not
      // reported again.
      if (it.island > before + 1) fault("island", format("{0} follows island {1}", it.island, before));
      if (it.island > places) fault("island", format("the map ends with island {0}", places));
      last.set(it.level, std::max(before, it.island));
      // Looks at the first stage of an island only, as that is the row whose unlockType opens it.
      // Other stages may hold any number.
      if (it.stage == 1 && (it.unlockType < 1 || it.unlockType > 4))
        fault("unlockType", format("{0} opens no island", it.unlockType));
    });
  }

  void conditions() {
    // Looked up once and kept for later checkers. The name must stay the one under which the enum
    // is registered.
    static const KnownClass* targets = findKnown("Kiv.Config.MissionTarget");
    each("GameCondition", t.GameCondition, [&](const ConfigGameCondition& it) {
      // An enum member can hold a number that none of its enumerators has, so the number is
      // compared with the registered values one by one.
      bool isKnown = std::ranges::any_of(targets->enumerators, [&](const auto& target) {
        return target.second == int64_t(it.condition);
      });
      if (!isKnown) fault("condition", format("{0} is no condition", int(it.condition)));
    });
  }

  void floors() {
    constexpr int places = 6;  // on the page of a floor
    each("Pagoda", t.Pagoda, [&](const ConfigPagoda& it) {
      if (it.showMonster.size() > places)
        fault("showMonster", format("{0} monsters, but a floor shows {1}", it.showMonster.size(), places));
    });
  }

  // Speaks of a whole table, so it adds its line without fault, which would put the last visited
  // row in front. Three floors give "Pagoda: 3 rows, but the game needs 4".
  void enough(const std::string& table, int rows, int least) {
    if (rows < least) faults.add(format("{0}: {1} rows, but the game needs {2}", table, rows, least));
  }

  void home() {
    each("Builds", t.Builds, [&](const ConfigBuild& it) {
      for (int id : it.buildGroup) names("buildGroup", id, t.Builds, "Builds", &ConfigBuild::id);
      for (const auto& level : present(it.levels)) stage("levels.stageReq", level->stageReq);
    });
    for (const auto& [id, entry] : t.HomePopMenuDefine) {
      row = format("HomePopMenuDefine[{0}]", id);
      // A key may stand here without an entry, and such a key is passed over. The entry's id is
      // itself the id of a condition.
      if (entry) condition("id", entry->id);
    }
    each("ClanMain", t.ClanMain, [&](const ConfigClanMain& it) { jump("jumpId", it.jumpId); });
    each("ClanMemberTitle", t.ClanMemberTitle, [&](const ConfigClanMemberTitle& it) {
      names("titleId", it.titleId, t.ClanTitleActivity, "ClanTitleActivity", &ConfigClanTitleActivity::id);
    });
    each("ClanHunting", t.ClanHunting, [&](const ConfigClanHunting& it) {
      monster("mainMonster", it.mainMonster);
      wave("waveConfig", it.waveConfig);
      bundle("killReward", it.killReward);
      bundle("publicReward", it.publicReward);
    });
    each("ClanPrivateHunting", t.ClanPrivateHunting, [&](const ConfigClanPrivateHunting& it) {
      monster("showMonster", it.showMonster);
      wave("waveId", it.waveId);
      // This dropId names a bundle, unlike the members of the same name in stages and dungeons,
      // which name a row of ConfigDrop.
      bundle("dropId", it.dropId);
    });
  }

  // Fits any shop whose rows have items with an itemType and an itemId, so a new shop table needs
  // one more line in shops. An empty shop is a fault.
  template <class Row>
  void goods(std::string_view table, const Map<int, Ref<Row>>& rows) {
    each(table, rows, [&](const Row& it) {
      if (present(it.items).empty()) fault("items", "nothing is sold");
      for (const auto& entry : present(it.items))
        thing("items.itemId", RewardCategory(entry->itemType), entry->itemId);
    });
  }

  void shops() {
    goods("Shops", t.Shops);
    goods("ShopActivity", t.ShopActivity);
    goods("ShopWishing", t.ShopWishing);
    goods("ShopGift", t.ShopGift);
    goods("ShopRecharge", t.ShopRecharge);
    goods("ShopExchange", t.ShopExchange);
    goods("ShopBlackMarket", t.ShopBlackMarket);
    goods("ShopVIP", t.ShopVIP);
    goods("ShopArena", t.ShopArena);
    goods("ShopPagoda", t.ShopPagoda);
    goods("ShopGuild", t.ShopGuild);
    goods("ShopMysterys", t.ShopMysterys);
    goods("ShopSpecials", t.ShopSpecials);
    // Not passed to goods because it has a voucher to check as well. An empty list of items is no
    // fault here.
    each("WishingLottery", t.WishingLottery, [&](const ConfigWishingLottery& it) {
      item("voucherId", it.voucherId);
      for (const auto& entry : present(it.items))
        thing("items.itemId", RewardCategory(entry->itemType), entry->itemId);
    });
  }

  void missions() {
    each("ConditionFunctions", t.ConditionFunctions, [&](const ConfigConditionFunction& it) {
      condition("condition", it.condition);
      names("uperId", int(it.uperId), t.ConditionFunctions, "ConditionFunctions");
      jump("jumpPoint", it.jumpPoint);
    });
    each("JumpPoint", t.JumpPoint, [&](const ConfigJumpPoint& it) {
      condition("conditionId", it.conditionId);
    });
    each("Mission", t.Mission, [&](const CfgMission& it) {
      jump("jumpPoint", it.jumpPoint);
      names("npcID", it.npcID, t.NPCInfo, "NPCInfo", &ConfigNPCInfo::NPCId);
      // These missions hold ids of Rewards rows, so the ids are looked up. Daily missions and
      // achievements hold the rewards themselves, and there rewards checks what each one gives.
      names("rewards", it.rewards, t.Rewards, "Rewards");
    });
    each("DayMission", t.DayMission, [&](const ConfigDayMission& it) {
      // The missions are nested in their group, so a fault names the row of the group and not the
      // id of the mission.
      for (const auto& mission : present(it.infos)) {
        jump("infos.jumpPoint", mission->jumpPoint);
        rewards("infos.rewards", mission->rewards);
      }
    });
    each("SevenDayMission", t.SevenDayMission, [&](const ConfigSevenDayMission& it) {
      for (const auto& level : present(it.levels)) {
        jump("levels.jumpPoint", level->jumpPoint);
        rewards("levels.rewards", level->rewards);
      }
    });
    each("Achievements", t.Achievements, [&](const ConfigAchievement& it) {
      for (const auto& level : present(it.levels)) rewards("levels.rewards", level->rewards);
    });
    each("AchievementScores", t.AchievementScores, [&](const ConfigAchievementScore& it) {
      rewards("rewards", it.rewards);
    });
    // One visitor for both calendars, so weeks and months follow the same rule.
    auto checkIn = [&](const ConfigCheckIn& it) {
      if (it.rewardType == RewardCategory::BUNDLE)
        item("rewardId", it.rewardId);  // an item that holds the bundle
      else
        thing("rewardId", it.rewardType, it.rewardId);
    };
    each("CycleCheckIn", t.CycleCheckIn, checkIn);
    each("MonthCheckIn", t.MonthCheckIn, checkIn);
  }

  void guide() {
    each("NewbieGuideScript", t.NewbieGuideScript, [&](const ConfigNewbieGuideScript& it) {
      names("mainLineId", it.mainLineId, t.NewbieGuideMainLine, "NewbieGuideMainLine",
            &ConfigNewbieGuideMainLine::id);
    });
    each("NewbieGuideWeakPoint", t.NewbieGuideWeakPoint, [&](const ConfigNewbieGuideWeakPoint& it) {
      // Weak points have main lines in a table of their own, so the same id may be right here and
      // wrong in a guide script.
      names("mainLineId", it.mainLineId, t.NewbieGuideWeakMainLine, "NewbieGuideWeakMainLine");
    });
    each("Dramas", t.Dramas, [&](const ConfigDrama& it) {
      // A speaker is a monster only in a TEXT step and above 0; other values are not looked up. An
      // option whose next is 0 leads to no further step and passes.
      if (it.type == DramaType::TEXT && it.speaker > 0) monster("speaker", it.speaker);
      for (const auto& option : present(it.options)) names("options.next", option->next, t.Dramas, "Dramas");
    });
  }
};

}  // namespace

// The checker lives only for this call, so the reference it keeps cannot outlast the tables.
List<std::string> FindBrokenReferences(const GameConfigNew& tables) { return Checker(tables).run(); }
List<std::string> FindUnplayable(const GameConfigNew& tables) { return Checker(tables).findUnplayable(); }

}  // namespace Kiv::Config
