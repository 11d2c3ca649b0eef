// Bindings from which no view derives: scripts open and fill them.
#include "engine/core/class_tables.h"
#include "features/heroes/GodBindings.h"
#include "features/heroes/SkillBindings.h"

ENGINE_CLASS(UI::View::UISummonGodPopUp, (engine::View), ())
ENGINE_CLASS(UI::View::UIGodBriefPanel, (engine::View), ())
ENGINE_CLASS(UI::View::UIGodBriefItem, (engine::View), ())
ENGINE_CLASS(UI::View::UIGodInfoPanel, (engine::View), ())
ENGINE_CLASS(UI::View::UIGodUpgradePanel, (engine::View), ())
ENGINE_CLASS(UI::View::UIGodExpItem, (engine::View), ())
ENGINE_CLASS(UI::View::UIGodSkillPanel, (engine::View), ())
ENGINE_CLASS(UI::View::UIGodSkillItem, (engine::View), ())
ENGINE_CLASS(UI::View::UIArmorySkillInfo, (engine::View), ())
ENGINE_CLASS(UI::View::UIArmorySkillPanel, (engine::View), ())
ENGINE_CLASS(UI::View::UIHeroDetailInfo, (engine::View), ())
