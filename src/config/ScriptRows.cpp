/*
 * Enters row types of the configuration in the engine's class tables, among them items, equipment,
 * forging, buffs, shop refreshes and world boss rewards. Each entry gives the full name of a type,
 * an empty group and the group of its members. The types are not defined here, so an entry has to
 * agree with its declaration: when a member is renamed or removed there, its name must change here
 * too. The entries do not refer to one another, and no code here calls them.
 */
#include "config/ScriptRows.h"
#include "engine/core/class_tables.h"

// The inner brackets keep a list of names together as one macro argument, since the preprocessor
// would otherwise split it at the commas: (id, cond, condValue) arrives as one argument, not
// three. Names are written in full because the entries stand outside any namespace;
// ConfigShopGiftRefresh has no prefix, as it belongs to the global one.
ENGINE_CLASS(Kiv::Config::ImportFromExcelAttribute, (), (excel, sheet))
ENGINE_CLASS(Kiv::Config::ConfigItemLevel, (),
             (attrValue, coinSellValue, buyLootGemValue, buyCurrencyType, buyValue))
ENGINE_CLASS(Kiv::Config::SkillAttackRange, (), (toEnemy, skillRange))
ENGINE_CLASS(Kiv::Config::ConfigEquipAffixAttrCount, (), (amount, amountWeight))
ENGINE_CLASS(Kiv::Config::ConfigEquipItem, (), (item))
ENGINE_CLASS(Kiv::Config::ConfigEquipmentMaterial, (), (subType, lvl, name, desc))
ENGINE_CLASS(Kiv::Config::ConfigEquipEnhanceCostMaterial, (), (costItemId, itemAmount))
ENGINE_CLASS(Kiv::Config::ConfigEquipEnhanceLevel, (), (level, coinCost, materials))
ENGINE_CLASS(Kiv::Config::ConfigEquipEnhanceCost, (), (id, type, star, levels))
ENGINE_CLASS(Kiv::Config::ConfigEquipGroupEx, (), (id, properties))
ENGINE_CLASS(Kiv::Config::ConfAttrRelationValue, (), (secondaryAttr, secondaryAttrValue, basicAttribute))
ENGINE_CLASS(Kiv::Config::ConfAttrRelation, (), (primaryAttr, secondAttrs))
ENGINE_CLASS(Kiv::Config::ConfJobAttrRelation, (), (id, job, relations))
ENGINE_CLASS(Kiv::Config::ConfigRadarMax, (), (id, shortAtk, longAtk, atkSpd, shortDef, longDef, maxHp))
ENGINE_CLASS(Kiv::Config::ConfigActivityPass, (), (id, cond, condValue))
ENGINE_CLASS(Kiv::Config::ConfigActivityShowCond, (), (id, cond, condValue))
ENGINE_CLASS(ConfigShopGiftRefresh, (), (id, startTime, endTime))
ENGINE_CLASS(Kiv::Config::ConfigEquipForgeMaterial, (), (material, materialAmount))
ENGINE_CLASS(Kiv::Config::ConfigEquipForge, (),
             (id, type, equipId, star, currency, price, forgeTime, needBlackSmith, materials))
ENGINE_CLASS(Kiv::Config::ConfigWeatherType, (), (id, name, nameCN, desc, icon, buffId, buffValue))
ENGINE_CLASS(Kiv::Config::ConfigSkillDestPos, (), (pos, isMainPos, dir))
ENGINE_CLASS(Kiv::Config::ConfigSkillDestType, (), (id, pos))
ENGINE_CLASS(Kiv::Config::ConfBuffView, (), (id, icon, name, des, desParam, timeline, quality))
ENGINE_CLASS(
    Kiv::Config::ConfigBuff, (),
    (id, name, desc, type, buffType, buffGroup, buffAdd, buffAddMax, buffTriggerType, attribute,
     attributeTarget, baseType, buffValueType, icon, effect, triggerEffect, effectAnchor, effectPlayMode))
ENGINE_CLASS(
    Kiv::Config::ConfigBuff2, (),
    (id, groupId, name, desc, type, buffType, undo, buffAdd, buffAddMax, buffTarget, buffTriggerProb,
     buffCount, buffValue, dispelValue, bornType, buffTriggerType, attributeType, attribute, attributeTarget,
     baseType, buffValueType, locked, notHurt, allowDestroy, icon, effect, triggerEffect, effectAnchor,
     effectDeep, effectPlayMode, allowHurt, effectAnim, minValue, maxValue))
ENGINE_CLASS(
    Kiv::Config::ConfigWorldBossShowReward, (),
    (showRewardRow, show1Id, show1Count, show2Id, show2Count, show3Id, show3Count, show4Id, show4Count))
ENGINE_CLASS(Kiv::Config::ConfigWorldBossReward, (),
             (id, worldBossId, level, damageVal, basicDrop, superDrop, showRewards))
