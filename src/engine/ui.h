#pragma once
// Widgets and their layout. A screen is a View with its widgets as members:
//
//   struct ShopPanel : View {
//     Child<Text> title{this, "Top/Title"};
//     Child<Button> buy{this, "Bottom/Buy"};
//   };
//
//   auto panel = make<ShopPanel>();
//   panel->bind(layout->instantiate(&canvas->node()));  // or placeholder(panel->bindings(), "Shop")
//   panel->title->setText("Shop");
//   panel->buy->clicked.set({panel, &ShopPanel::askPrice});
//
// Anything can be tapped: clicks(icon).clicked.set(...). Lists follow their content by themselves:
// list->add<VerticalGroup>()->spacing = 8.
#include "engine/ui/canvas.h"
#include "engine/ui/clicks.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/image.h"
#include "engine/ui/input_field.h"
#include "engine/ui/layout.h"
#include "engine/ui/lift.h"
#include "engine/ui/placeholder.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "engine/ui/theme.h"
#include "engine/ui/toggle.h"
#include "engine/ui/view.h"
