#pragma once
// What the game's screens are written with.
//
//   OnTap(BtnSell, {this, &BagPanel::Sell});                      // a button, a picture, a text or a node
//
//   Ask::Tell("TEXT_BAG_FULL");                                   // a short message
//   Ask::Confirm("TEXT_SELL_ALL", {this, &BagPanel::SellAll});    // a question; Ask::Pay asks for a price
//   CommRewardShowcase::Show(rewards, {this, &BagPanel::Next});   // what the player got, then the next step
//
//   Goods->ItemPrototype<GoodsItem>();                            // a list of any length
//   Goods->Fill(model->goods);
//   costs_.Fill(*this, cellLayout, Costs, recipe->costs);         // a short row of cells
//   tabs_->Choose<SkillPanel>(index, {this, &HeroBook::wire});    // tabs that load their panels when chosen
//
//   ItemFace::Of(reward).name                                     // how anything looks that can be owned
//   TextExtentions::SetNumber(LabelCoins, coins);                 // 1.2M
//
// Layouts take their colours from the theme by "Kiv.UI.Look".
#include "ui/cells/Cells.h"
#include "ui/cells/CommonItemBox.h"
#include "ui/cells/CommonSimpleBox.h"
#include "ui/dialogs/Ask.h"
#include "ui/dialogs/CommRewardShowcase.h"
#include "ui/widgets/Anchors.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/Extentions.h"
#include "ui/widgets/OnTap.h"
#include "ui/widgets/ProgressBar.h"
#include "ui/widgets/TabPanels.h"
#include "ui/widgets/UIImageClip.h"
#include "ui/widgets/UIScroller.h"
#include "ui/widgets/UIText.h"
#include "ui/widgets/UIToggle.h"
