#pragma once
// What the game's screens are written with.
//
//   Ask::Tell("TEXT_BAG_FULL");                                   // a short message
//   Ask::Confirm("TEXT_SELL_ALL", {this, &BagPanel::SellAll});    // a question; Ask::Pay asks for a price
//   CommRewardShowcase::Show(rewards, {this, &BagPanel::Next});   // what the player got, then the next step
//
//   Goods->ItemPrototype<GoodsItem>();                            // a list of any length
//   Goods->Fill(model->goods);
//   costs_.Fill(*this, cellLayout, Costs, recipe->costs);         // a short row of cells
//   tabs_->Add<SkillPanel>(TogSkills);                            // tabs that load their panels when chosen
//
//   ItemFace::Of(reward).name                                     // how anything looks that can be owned
//   TextExtentions::SetNumber(LabelCoins, coins);                 // 1.2M
//
// Layouts take their colours from the theme by "Kiv.UI.Look".
#include "ui/common/Anchors.h"
#include "ui/common/Ask.h"
#include "ui/common/ButtonEx.h"
#include "ui/common/Cells.h"
#include "ui/common/CommonItemBox.h"
#include "ui/common/CommonSimpleBox.h"
#include "ui/common/CommRewardShowcase.h"
#include "ui/common/Extentions.h"
#include "ui/common/ProgressBar.h"
#include "ui/common/Tabs.h"
#include "ui/common/UIImageClip.h"
#include "ui/common/UIScroller.h"
#include "ui/common/UIText.h"
#include "ui/common/UIToggle.h"
