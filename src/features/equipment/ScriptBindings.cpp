/*
 * Enters the view structs of for_scripts/ScriptBindings.h in the engine's class tables, one entry
 * for each struct with the base it is listed under.
 */
#include "features/equipment/ScriptBindings.h"

#include "engine/core/class_tables.h"

// The two structs that derive from IUIScrollItem are listed under it; those that derive from
// GameView are listed under engine::View.
ENGINE_CLASS(UI::View::UIEquipUpgradeDetailPanel, (LumoSDK::UI::IUIScrollItem), ())
ENGINE_CLASS(UI::View::UIEquipmentRecalibrate, (engine::View), ())
ENGINE_CLASS(UI::View::UIEquipRecalibrateConfirmPanel, (engine::View), ())
ENGINE_CLASS(UI::View::UIJewelSocketPanel, (engine::View), ())
ENGINE_CLASS(UI::View::UIJewelSocketEquipItem, (LumoSDK::UI::IUIScrollItem), ())
ENGINE_CLASS(UI::View::UICombineCrystalPanel, (engine::View), ())
ENGINE_CLASS(UI::View::UIArmoryAttributePanel, (engine::View), ())
ENGINE_CLASS(UI::View::UIArmoryEquipPanel, (engine::View), ())
ENGINE_CLASS(UI::View::UIArmoryEquipInfo, (engine::View), ())
ENGINE_CLASS(UI::View::UIArmoryDetailTitleWhite, (engine::View), ())
ENGINE_CLASS(UI::View::UIEquipSetDetailItem, (engine::View), ())
ENGINE_CLASS(UI::View::UIEnhanceLuckyItem, (engine::View), ())
ENGINE_CLASS(UI::View::UIHeroAttrItem, (engine::View), ())
