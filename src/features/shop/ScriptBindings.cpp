/*
 * Enters views of the shop in the engine's class tables, each under its full name with a single
 * base, which is either engine::View or the scroll item interface.
 */
#include "features/shop/ScriptBindings.h"

#include "engine/core/class_tables.h"

// The last list is empty for each view here; in ScriptViews.cpp the same place names fields, such
// as crtIndex.
ENGINE_CLASS(UI::View::UIQuickShopItem, (engine::View), ())
ENGINE_CLASS(UI::View::UIQuickShopPopUp, (engine::View), ())
ENGINE_CLASS(UI::View::UIBlackShopItem, (LumoSDK::UI::IUIScrollItem), ())
ENGINE_CLASS(UI::View::UIBlackShopPanel, (engine::View), ())
ENGINE_CLASS(UI::View::UIBlackShopPopup, (engine::View), ())
ENGINE_CLASS(UI::View::UIMall, (engine::View), ())
ENGINE_CLASS(UI::View::UIMysterShopPanel, (engine::View), ())
ENGINE_CLASS(UI::View::UITreasureShopItem, (LumoSDK::UI::IUIScrollItem), ())
ENGINE_CLASS(UI::View::UITreasureShopPanel, (engine::View), ())
ENGINE_CLASS(UI::View::UISpecialOfferShopItem, (LumoSDK::UI::IUIScrollItem), ())
ENGINE_CLASS(UI::View::UISpecialOfferShopPanel, (engine::View), ())
ENGINE_CLASS(UI::View::UIAmazingShop, (engine::View), ())
ENGINE_CLASS(UI::View::UIShopItem, (LumoSDK::UI::IUIScrollItem), ())
ENGINE_CLASS(UI::View::UIShopObtainPopUp, (engine::View), ())
ENGINE_CLASS(UI::View::UIShopPopUp, (engine::View), ())
