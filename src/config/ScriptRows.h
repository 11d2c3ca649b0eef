/*
 * Plain data rows that hold no logic: each field starts from a default and is filled and read from
 * elsewhere. Larger rows own their details through lists of references, so a reader walks down
 * from the outer row, for example from an enhancement cost to its levels and from a level to its
 * materials. Lists start empty and references in them may be shared, so a change to a nested row
 * shows wherever that row is referenced. Enum fields are value-initialised and start at the
 * enumerator with value 0, if there is one.
 */
#pragma once
#include "config/Enums.h"
#include "config/Equipment.h"
#include "framework/Prelude.h"

// Row types that no table holds. Scripts know them by name.

namespace Kiv::Config {

/// Names the workbook and the sheet that a table is exported from.
struct ImportFromExcelAttribute : Object {
  std::string excel, sheet;
};

struct ConfigItemLevel : Object {
  int attrValue = 0, coinSellValue = 0, buyLootGemValue = 0;
  // The braces matter for enum fields: without them a new row would hold an indeterminate value,
  // while the ints beside it start at 0.
  Currency buyCurrencyType{};
  int buyValue = 0;
};

struct SkillAttackRange : Object {
  bool toEnemy = false;
  List<int> skillRange;
};

struct ConfigEquipAffixAttrCount : Object {
  int amount = 0, amountWeight = 0;
};

struct ConfigEquipItem : Object {
  int item = 0;
};

struct ConfigEquipmentMaterial : Object {
  EquipMaterialEnum subType{};
  int lvl = 0;
  std::string name, desc;
};

struct ConfigEquipEnhanceCostMaterial : Object {
  int costItemId = 0, itemAmount = 0;
};

// One step of a ConfigEquipEnhanceCost. The coin cost stands in the row itself, and item costs are
// listed apart, so a step may need several items or none.
struct ConfigEquipEnhanceLevel : Object {
  int level = 0, coinCost = 0;
  List<Ref<ConfigEquipEnhanceCostMaterial>> materials;
};

struct ConfigEquipEnhanceCost : Object {
  int id = 0;
  GlobalCategory type{};
  int star = 0;
  List<Ref<ConfigEquipEnhanceLevel>> levels;
};

// The property type is not declared here and has to come from the included headers.
struct ConfigEquipGroupEx : Object {
  int id = 0;
  List<Ref<ConfigEquipGroupProtpertie>> properties;
};

struct ConfAttrRelationValue : Object {
  int secondaryAttr = 0;
  float secondaryAttrValue = 0, basicAttribute = 0;
};

struct ConfAttrRelation : Object {
  int primaryAttr = 0;
  List<Ref<ConfAttrRelationValue>> secondAttrs;
};

// Outer row of three levels: a job holds primary attributes, and each of those holds its secondary
// attributes with their float values.
struct ConfJobAttrRelation : Object {
  int id = 0;
  HeroJobCategory job{};
  List<Ref<ConfAttrRelation>> relations;
};

struct ConfigRadarMax : Object {
  int id = 0, shortAtk = 0, longAtk = 0, atkSpd = 0, shortDef = 0, longDef = 0, maxHp = 0;
};

struct ConfigActivityPass : Object {
  std::string id;
  int cond = 0, condValue = 0;
};

// Same fields as ConfigActivityPass but a type of its own, so a reference to one cannot stand in
// for the other. Both have text ids, unlike the int ids of most rows here.
struct ConfigActivityShowCond : Object {
  std::string id;
  int cond = 0, condValue = 0;
};

}  // namespace Kiv::Config

// Declared outside Kiv::Config, hence the spelled-out engine::Object. Moving it into the namespace
// would change its qualified name.
struct ConfigShopGiftRefresh : engine::Object {
  int id = 0;
  int64_t startTime = 0, endTime = 0;
};

namespace Kiv::Config {

struct ConfigEquipForgeMaterial : Object {
  int material = 0, materialAmount = 0;
};

struct ConfigEquipForge : Object {
  int id = 0;
  EquipForgeType type{};
  int equipId = 0, star = 0;
  Currency currency{};
  int price = 0, forgeTime = 0, needBlackSmith = 0;
  List<Ref<ConfigEquipForgeMaterial>> materials;
};

struct ConfigWeatherType : Object {
  int id = 0;
  std::string name, nameCN, desc;
  int icon = 0, buffId = 0;
  float buffValue = 0;
};

struct ConfigSkillDestPos : Object {
  int pos = 0, isMainPos = 0;
  SkillDestPosDirEnum dir{};
};

// The positions carry no id of their own, so they are reached only through this row.
struct ConfigSkillDestType : Object {
  int id = 0;
  List<Ref<ConfigSkillDestPos>> pos;
};

struct ConfBuffView : Object {
  int id = 0;
  std::string icon, name, des, desParam, timeline;
  int quality = 0;
};

struct ConfigBuff : Object {
  int id = 0;
  std::string name, desc;
  int type = 0;
  BuffEffectType buffType{};
  int buffGroup = 0, buffAdd = 0, buffAddMax = 0;
  BuffTriggerType buffTriggerType{};
  AttributeName attribute{}, attributeTarget{};
  BuffDataType baseType{};
  BuffValueType buffValueType{};
  int icon = 0;
  std::string effect, triggerEffect;
  EffectAnchor effectAnchor{};
  EffectPlayMode effectPlayMode{};
};

struct ConfigBuff2 : Object {
  int id = 0;
  std::string groupId, name, desc;
  int type = 0;
  BuffEffectType buffType{};
  bool undo = false;
  int buffAdd = 0, buffAddMax = 0;
  AnchorTarget buffTarget{};
  int buffTriggerProb = 0, buffCount = 0, buffValue = 0;
  std::string dispelValue;
  BuffBornType bornType{};
  BuffTriggerType buffTriggerType{};
  BuffAttributeType attributeType{};
  // Plain ints here, whereas ConfigBuff types the same two fields as AttributeName.
  int attribute = 0, attributeTarget = 0;
  BuffDataType baseType{};
  BuffValueType buffValueType{};
  bool locked = false, notHurt = false;
  int allowDestroy = 0, icon = 0;
  std::string effect, triggerEffect;
  EffectAnchor effectAnchor{};
  EffectDeepMode effectDeep{};
  EffectPlayMode effectPlayMode{};
  bool allowHurt = false;
  std::string effectAnim;
  int minValue = 0, maxValue = 0;
};

// Up to four rewards laid flat: each id belongs with the count of the same number, as show3Id with
// show3Count.
struct ConfigWorldBossShowReward : Object {
  int showRewardRow = 0, show1Id = 0, show1Count = 0, show2Id = 0, show2Count = 0, show3Id = 0;
  int show3Count = 0, show4Id = 0, show4Count = 0;
};

struct ConfigWorldBossReward : Object {
  int id = 0, worldBossId = 0, level = 0, damageVal = 0, basicDrop = 0, superDrop = 0;
  List<Ref<ConfigWorldBossShowReward>> showRewards;
};

}  // namespace Kiv::Config
