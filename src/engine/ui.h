#pragma once
// Widgets and their layout. A screen is a View with its widgets as members:
//
//   struct ShopPanel : View {
//     Child<Text> title{this, "Top/Title"};
//     Child<Button> buy{this, "Bottom/Buy"};
//   };
//
//   panel->bind(layout->instantiate(&canvas->node()));
//   panel->title->setText("Shop");
//   panel->buy->clicked.set({panel, &ShopPanel::askPrice});
#include "engine/ui/canvas.h"
#include "engine/ui/clicks.h"
#include "engine/ui/image.h"
#include "engine/ui/layout.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"
#include "engine/ui/view.h"
