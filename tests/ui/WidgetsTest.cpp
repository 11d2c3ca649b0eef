/*
 * Checks the smaller widgets one by one, from short numbers and names on one line to tabs,
 * drawers, popups and locks. A test usually puts a widget of known size in the middle of the
 * screen, taps it or calls it, and moves the clock by hand until the effect is due. What the
 * widgets call back is gathered in one string, which is emptied when read, so a check sees only
 * what has come since the last one. Layout and messages may need a frame, which is why frames pass
 * between building, tapping and comparing.
 */
#include "assets/SoundManager.h"
#include "core/GameContext.h"
#include "engine/render.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/SoundNotifyArg.h"
#include "tests/support/ui/UiTest.h"
#include "ui/cells/Cells.h"
#include "ui/dialogs/SmallPopups.h"
#include "ui/for_scripts/CommProfileText.h"
#include "ui/for_scripts/DataWidgets.h"
#include "ui/for_scripts/ShowCaseAligner.h"
#include "ui/for_scripts/UIDrawer.h"
#include "ui/for_scripts/UIFingerAnchor.h"
#include "ui/for_scripts/UINumSizeFitter.h"
#include "ui/for_scripts/UIRadarChart6.h"
#include "ui/Prefs.h"
#include "ui/widgets/Anchors.h"
#include "ui/widgets/BarRuler.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/CameraBlurEffect.h"
#include "ui/widgets/ChosenName.h"
#include "ui/widgets/CircleList.h"
#include "ui/widgets/DrawCurve.h"
#include "ui/widgets/Extentions.h"
#include "ui/widgets/LockedToggle.h"
#include "ui/widgets/Look.h"
#include "ui/widgets/OnTap.h"
#include "ui/widgets/ProgressBar.h"
#include "ui/widgets/ScrollPages.h"
#include "ui/widgets/TabPanels.h"
#include "ui/widgets/TallScreens.h"
#include "ui/widgets/TextAddEffect.h"
#include "ui/widgets/TransEvent.h"
#include "ui/widgets/UICircleImage.h"
#include "ui/widgets/UIImageClip.h"
#include "ui/widgets/UIText.h"

namespace Kiv::UI {
namespace {

struct WidgetsTest : UiTest {
  /// A widget of 200 x 100 units in the middle of the screen.
  template <class T>
  Ref<T> put(const char* name = "Widget", Vec2 size = {200, 100}) {
    auto place = Node::create(name, manager->panelLayer.get());
    Rect::of(*place).setSize(size);
    return place->add<T>();
  }
  // Keeps the pointer and not a copy of the text, so what has to outlive the action, as a literal
  // does.
  Action<> note(const char* what) {
    return {owner, [this, what] { heard += what; }};
  }
  std::string said() { return std::exchange(heard, {}); }
  std::string heard;
};

TEST_F(WidgetsTest, NumbersGetShortAtAMillion) {
  struct Case {
    int value;
    bool x;
    const char* text;
  };
  // The texts fit a value rounded to hundredths of a million and then cut to tenths: 1,099,999
  // becomes 1.10 and reads 1.1M, while 1,050,000 stays at 1.0M and 1,960,000 at 1.9M. Below a
  // million the digits stay as they are.
  for (const Case& c :
       {Case{999'999, false, "999999"},
        {1'000'000, false, "1.0M"},
        {1'040'000, false, "1.0M"},
        {1'050'000, false, "1.0M"},
        {1'099'999, false, "1.1M"},
        {1'234'567, true, "x1.2M"},
        {1'960'000, false, "1.9M"},
        {5, true, "x5"},
        {-7, false, "-7"}})
    EXPECT_EQ(TextExtentions::NumberText(c.value, c.x), c.text);
}

TEST_F(WidgetsTest, ANameCannotHideOrTurnWhatStandsBesideIt) {
  // Marks that turn the writing direction are dropped, letters that run from right to left stay.
  // In the last case three kinds of line break and the tab become one blank each, four in all.
  for (auto [name, shown] :
       {std::pair{"Pip", "Pip"},
        {"שלום 名", "שלום 名"},
        {"\u202E)9833P( pip\u202C", ")9833P( pip"},
        {"\u2066a\u2069\u200F\u061C", "a"},
        {"Pip (P3389)\n\u2028\u0085\tx", "Pip (P3389)    x"}})
    EXPECT_EQ(OneLine(name), shown);
}

TEST_F(WidgetsTest, WhatReplacesAndWhatAppends) {
  auto image = put<Image>();
  clock.frame();
  Vec2 at = middle(image->node());
  ImageExtentions::AddClick(image, note("a"));
  ImageExtentions::AddClick(image, note("b"));
  ImageExtentions::AddClick(image, Action<>());
  tap(at);
  EXPECT_EQ(said(), "ab");
  // OnTap puts its action in place of those before, so a and b are gone.
  OnTap(image, note("c"));
  tap(at);
  EXPECT_EQ(said(), "c");
  ImageExtentions::AddTouchDown(image, {owner, [this] { heard += "down "; }});
  ImageExtentions::AddTouchMove(image, {owner, [this] { heard += "move "; }});
  send(InputEvent::Kind::Down, at);
  send(InputEvent::Kind::Move, at + Vec2(30, 0));
  send(InputEvent::Kind::Up, at + Vec2(30, 0));
  EXPECT_TRUE(said().starts_with("down move "));
  ImageExtentions::RemoveClick(image);
  tap(at);
  EXPECT_EQ(said(), "");
  // Lies at the same spot as the image and in front of it, so a tap there now meets the button.
  auto button = put<ButtonEx>();
  button->node().add<Image>();
  clock.frame();
  messages().Receive(
      GameNotifyIds::SCENE_PLAYSFX,
      {owner, [this](NotifyArg& arg) { heard += arg.to<SoundNotifyArg>()->Id + "!"; }});
  clock.frame();
  // The click of the node is kept apart from the button's own. Of those the second AddClick
  // replaces the first, so d is not heard.
  SceneObjectUIExtentions::AddClick(Ref<Node>(&button->node()), note("node "));
  ButtonExtentions::AddClick(button, note("d"));
  ButtonExtentions::AddClick(button, note("e"));
  clock.advance(0.5);  // or it counted as the second half of a double tap on the image
  tap(at);
  clock.frame();
  EXPECT_EQ(said(), "node eclick!");
  SceneObjectUIExtentions::RemoveClick(Ref<Node>(&button->node()));
  tap(at);
  clock.frame();
  EXPECT_EQ(said(), "eclick!") << "the button has clicks of its own";

  // Takes the button by reference, because a Ref in its own action would keep it alive in a
  // circle.
  button->clicked.set({owner, [&button = *button] { button.setInteractable(false); }});
  tap(at);
  clock.frame();
  EXPECT_EQ(said(), "click!") << "also when the tap switches the button off";
  button->setInteractable(true);
  send(InputEvent::Kind::Down, at);
  clock.advance(0.2);
  EXPECT_LT(button->node().localScale().x, 1);
  // Switched off while it is pressed, the button still has to grow back on release.
  button->setInteractable(false);
  send(InputEvent::Kind::Up, at);
  clock.advance(0.2);
  EXPECT_EQ(button->node().localScale().x, 1);

  button->setInteractable(true);
  send(InputEvent::Kind::Down, at);
  clock.advance(0.2);
  button->node().setActive(false);
  send(InputEvent::Kind::Up, at);
  clock.advance(0.2);
  EXPECT_EQ(button->node().localScale().x, 1) << "hidden below the finger, it comes back as large as before";
}

// Binds its parts by the names of child nodes. Four of them are built by the test; there is none
// for Missing, to see what OnTap does with an absent part.
struct TapPanel : engine::View {
  Child<Button> button{this, "Button"};
  Child<Image> picture{this, "Picture"};
  Child<Text> text{this, "Text"};
  Child<Node> place{this, "Place"};
  Child<Button> missing{this, "Missing"};
};

TEST_F(WidgetsTest, TheLastTapCountsAndOthersStillHearIt) {
  auto root = put<Rect>("Panel");
  float top = 300;
  for (const char* name : {"Button", "Picture", "Text", "Place"}) {
    Rect& place = Rect::of(*Node::create(name, &root->node()));
    place.setSize({200, 100});
    // The places come at 180, 60, -60 and -180, which leaves 20 units between neighbours that are
    // 100 high, so a tap meets just one.
    place.setAnchoredPosition({0, top -= 120});
  }
  for (const char* name : {"Button", "Picture"}) {
    root->node().child(name)->add<Image>();
    // These two bring a click sound already. The texts compared below hold one sound each, so
    // OnTap must not add a second.
    root->node().child(name)->add<SoundManagement::ImageClickSfx>();
  }
  root->node().child("Button")->add<Button>();
  root->node().child("Text")->add<Text>();
  messages().Receive(GameNotifyIds::SCENE_PLAYSFX, {owner, [this] { heard += " sound"; }});
  auto panel = make<TapPanel>();
  panel->bind(Ref<Node>(&root->node()));
  clock.frame();

  auto expect = [&]<class T>(const Child<T>& widget, const char* all) {
    OnTap(widget, note("first"));
    // A listener that is hooked in beside the tap. It has to survive the next OnTap, which
    // replaces only the action.
    clicks(Ref<T>(widget)).clicked.hook({owner, [this] { heard += " guide"; }});
    OnTap(widget, note("last"));
    clock.frame();
    tap(widget);
    clock.frame();
    EXPECT_EQ(said(), all) << widget.binding().path;
  };
  expect(panel->button, "last guide sound");
  expect(panel->picture, "last guide sound");
  expect(panel->text, "last guide sound");
  expect(panel->place, "last guide sound");

  OnTap(Ref<Node>(&panel->button->node()), note("as a node"));
  tap(panel->button);
  EXPECT_TRUE(said().starts_with("as a node guide"));

  // A bound part that was not found has been reported once, so OnTap passes over it; a null Ref
  // has no binding that could have told of it and throws.
  OnTap(panel->missing, note("never"));
  EXPECT_EQ(complaints("has no Button at \"Missing\""), 1);
  EXPECT_THROW(OnTap(Ref<Button>(), note("never")), Failure) << "nobody has told of this one";
}

TEST_F(WidgetsTest, AGroundIsSilent) {
  messages().Receive(GameNotifyIds::SCENE_PLAYSFX, {owner, [this] { heard += " sound"; }});
  auto ground = put<Image>();
  OnTap(ground, note("close"));
  for (bool isGround : {false, true}) {
    // Stretched over its parent the image counts as a ground, where a tap acts without a sound.
    if (isGround) ground->rect().stretch();
    clock.advance(0.5);
    tap(middle(ground->node()));
    clock.frame();
    EXPECT_EQ(said(), isGround ? "close" : "close sound");
  }
}

TEST_F(WidgetsTest, ATapThatAScriptHasKeptOutlivesItsWidget) {
  auto picture = put<Image>();
  OnTap(picture, note("later"));
  // A copy of the action, called after its widget has been destroyed: it must not lean on the
  // node.
  auto kept = picture->node().component<UISelectable>()->OnClick;
  destroyNow(Ref<Node>(&picture->node()));
  picture = nullptr;
  kept({});
  EXPECT_EQ(said(), "later");
}

TEST_F(WidgetsTest, TabsAreOneChoice) {
  List<Ref<UIToggle>> toggles;
  for (int i = 0; i < 3; ++i) {
    auto toggle = put<UIToggle>();
    toggle->furnish("Tab");
    Rect::of(toggle->node()).setAnchoredPosition({float(i - 1) * 300, 0});
    toggles.add(toggle);
  }
  // Ticked before the group exists, which has to take it over as the current choice.
  toggles[1]->setChecked(true);
  auto group = make<ToggleMgr>(toggles);
  group->OnActive = {owner, [this](const Ref<UIToggle>&, int index) { heard += std::to_string(index); }};
  clock.frame();
  EXPECT_EQ(group->Actived(), toggles[1]);
  tap(middle(toggles[2]->node()));
  tap(middle(toggles[2]->node()));
  EXPECT_EQ(said(), "2");
  EXPECT_FALSE(toggles[1]->IsChecked());
  EXPECT_TRUE(toggles[2]->ActiveLabel->node().active());
  // Chosen by code, the tab changes without a call of OnActive. An index beyond the three tabs, as
  // 7 below, leaves the choice alone.
  group->Active(0);
  EXPECT_EQ(said(), "");
  EXPECT_TRUE(toggles[0]->IsChecked());
  group->Active(7);
  EXPECT_EQ(group->Actived(), toggles[0]);
}

TEST_F(WidgetsTest, TabsAnswerAFingerAsButtonsDo) {
  auto tab = put<UIToggle>();
  tab->node().add<Image>();
  tab->node().add<Look>();
  messages().Receive(GameNotifyIds::SCENE_PLAYSFX, {owner, [this] { heard += "click"; }});
  clock.frame();
  Vec2 at = Canvas::toScreen(tab->node().position(), Rect::of(tab->node()));
  send(InputEvent::Kind::Down, at);
  clock.advance(0.2);
  EXPECT_LT(tab->node().localScale().x, 1);
  send(InputEvent::Kind::Up, at);
  clock.advance(0.2);
  EXPECT_EQ(tab->node().localScale().x, 1);
  EXPECT_TRUE(tab->IsChecked());
  EXPECT_EQ(said(), "click");
  tab->Checked(false, true);
  clock.frame();
  EXPECT_EQ(said(), "") << "nobody has touched it";
}

TEST_F(WidgetsTest, ClipsKeepWhatTheyCannotShow) {
  auto image = put<Image>();
  auto clip = image->node().add<UIImageClip>();
  for (int i = 0; i < 4; ++i) clip->images.add(Ref<Sprite>(make<Sprite>(make<Texture>(Bitmap(8, 8)))));
  // An index below zero ends at the first picture. One past the end leaves the picture alone, yet
  // ClipIndex still tells the 9 that was asked for.
  clip->ChangeClipByIndex(-3);
  EXPECT_EQ(image->sprite(), clip->images[0]);
  clip->ChangeClipByIndex(2);
  clip->ChangeClipByIndex(9);
  EXPECT_EQ(image->sprite(), clip->images[2]);
  EXPECT_EQ(clip->ClipIndex(), 9);
}

TEST_F(WidgetsTest, LabelsAndBarsFollowTheirValues) {
  auto label = put<UIText>();
  label->setText("TEXT_YES");
  EXPECT_EQ(label->text(), "Yes");
  label->setText("No key");
  EXPECT_EQ(label->text(), "No key");

  auto bar = put<Cmps::ProgressBar>();
  auto fill = Node::create("Bar", &bar->node());
  bar->bar = &Rect::of(*fill);
  bar->Txt(label);
  bar->Value(0);
  EXPECT_FALSE(fill->active());
  bar->Value(0.5f);
  EXPECT_EQ(bar->bar->width(), 100);
  EXPECT_EQ(label->text(), "50.00%");

  auto ruler = put<BarRuler>();
  // The one tick is the pattern for the rest. Only active ones are counted, since a smaller value
  // may hide ticks instead of removing them.
  Node::create("Tick", &ruler->node());
  auto ticks = [&](int value) {
    ruler->SetValue(value);
    return ruler->node().children().count([](const Ref<Node>& tick) { return tick->active(); });
  };
  EXPECT_EQ(ticks(3), 3);
  EXPECT_EQ(ticks(1), 1);
  EXPECT_EQ(ticks(0), 0);
}

TEST_F(WidgetsTest, PicturesFitTheirNumbers) {
  auto ground = put<Image>();
  auto fitter = ground->node().add<UINumSizeFitter>();
  fitter->paddingLeft = 10;
  fitter->paddingRight = 6;
  auto label = Node::create("Number", &ground->node())->add<Text>();
  label->setText("1234");
  // Measured here, so that the expected width holds for any font: the text plus 10 on the left and
  // 6 on the right.
  float width = label->preferredWidth();
  clock.frame();
  fitter->SetDirty();
  clock.frame();
  EXPECT_FLOAT_EQ(ground->rect().width(), width + 16);
  EXPECT_EQ(label->rect().anchoredPosition().x, -6);
}

TEST_F(WidgetsTest, PropertiesStandInThePreferences) {
  PlayerPrefsProperty flag("widget flag", PropertyCatalog::Bool);
  preferences().set("widget flag", 2);
  EXPECT_FALSE(flag.BoolValue()) << "only 1 is true";
  flag.Value(true);
  EXPECT_EQ(preferences().integer("widget flag"), 1);
  EXPECT_THROW(flag.Value("yes"), Failure);
  EXPECT_THROW(flag.IntValue(), Failure);
  EXPECT_TRUE(flag.BoolValue());
  preferences().remove("widget flag");
}

TEST_F(WidgetsTest, AnchorsKeepWidgetsAtThingsOfTheScene) {
  auto camera = Node::create("Camera")->add<Camera>();
  camera->node().tag = "Main";
  camera->node().setPosition({0, 0, -10});
  camera->orthographic = true;
  camera->orthographicSize = 37;
  auto thing = Node::create("House");
  auto anchor = put<SceneObjectUIAnchor>();
  anchor->FollowSceneObject = thing;
  anchor->Offset = {0, 70};
  clock.frame();
  EXPECT_EQ(Rect::of(anchor->node()).anchoredPosition(), Vec2(0)) << "nothing to place it on";
  anchor->SceneCanvas = canvas;
  clock.frame();
  EXPECT_NEAR(Rect::of(anchor->node()).anchoredPosition().y, 105, 0.1);
  // 37 is the orthographic size, half the height of the view. On the canvas that half is 375
  // units, so 37 to the right of the middle come to 375.
  thing->setPosition({37, 0, 0});
  clock.frame();
  EXPECT_NEAR(Rect::of(anchor->node()).anchoredPosition().x, 375, 0.1);
}

TEST_F(WidgetsTest, AFingerAnchorKeepsItsWidgetBesideTheHandAndOnTheScreen) {
  auto anchor = put<UIFingerAnchor>();
  anchor->SceneCanvas = canvas;
  GameContext::Instance()->PlayerHandFavorite = PlayerHandFav::LEFT;
  // The widget is 200 x 100, so half its size, 100 and 50, puts it beside and above the finger. At
  // 600 it is held back to 667 - 200. At a height of 320 it would reach 320 + 50 + 50 = 420,
  // beyond the upper edge at 375, so it goes below: 320 - 50 = 270. The other hand mirrors the x.
  EXPECT_EQ(anchor->RecaculatePosition({0, 0}), Vec2(100, 50));
  EXPECT_EQ(anchor->RecaculatePosition({600, 0}), Vec2(667 - 200, 50));
  EXPECT_EQ(anchor->RecaculatePosition({0, 320}), Vec2(100, 270));
  GameContext::Instance()->PlayerHandFavorite = PlayerHandFav::RIGHT;
  EXPECT_EQ(anchor->RecaculatePosition({0, 0}), Vec2(-100, 50));
  EXPECT_EQ(anchor->RecaculatePosition({-600, 0}), Vec2(200 - 667, 50));
}

TEST_F(WidgetsTest, AFrameGrowsOnTallScreensAsFarAsItsPartsHaveRoom) {
  auto frame = put<TallFrame>("Frame");
  Rect& rect = Rect::of(frame->node());
  rect.setAnchors({0, 0, 1, 1});
  frame->needs = 1750;
  struct Case {
    Vec2 screen;
    float growth;
  };
  // On a canvas 1334 units wide the screen of 960 x 1280 is 1334 * 1280 / 960 = 1779 high, and
  // 1779 / 1750 = 1.016. The first screen would come to 1.356 but is held at 1.35, and the lying
  // one stays at 1 instead of shrinking.
  for (auto [screen, growth] : {Case{{750, 1334}, 1.35f}, Case{{960, 1280}, 1.016f}, Case{{1280, 960}, 1}}) {
    gpu::use(gpu::nullBackend(int(screen.x), int(screen.y)));
    settle();
    EXPECT_NEAR(frame->node().localScale().x, growth, 0.001f) << screen.x;
    Vec2 shown = rect.size() * frame->node().localScale().x;
    EXPECT_LT(glm::distance(shown, rect.parentRect()->size()), 0.1f) << "it fills the screen";
  }
}

TEST_F(WidgetsTest, CirclesAreHitWhereTheyAreDrawn) {
  auto ring = put<UICircleImage>("Ring", {100, 100});
  auto hits = [&](float distance) { return ring->hits({distance, 1}); };
  EXPECT_TRUE(hits(60)) << "all of it without a sprite";
  ring->setSprite(make<Sprite>(make<Texture>(Bitmap(8, 8))));
  ring->setFilled(false);
  clock.frame();
  // The radius is 50: 47 lies on the ring, 40 in its hole and 52 outside.
  EXPECT_TRUE(hits(47));
  EXPECT_FALSE(hits(40));
  EXPECT_FALSE(hits(52));
  ring->setFilled(true);
  ring->setFillPercent(0.5f);  // by itself asks to be drawn anew
  clock.frame();
  EXPECT_EQ(ring->outterVertices().size(), 10u);
  EXPECT_TRUE(ring->hits({0, 40}));
  EXPECT_FALSE(ring->hits({0, -40}));

  auto chart = put<LumoSDK::UI::Radar::UIRadarChart6>("Chart", {200, 200});
  // Each pair is a value and its largest: 1 of 2 puts the third corner half way out. A largest of
  // 0 must not be divided by and leaves the corner in the middle.
  chart->UpdateValues({{1, 1}, {1, 1}, {1, 2}, {3, 3}, {0, 5}, {4, 0}});
  auto corners = chart->corners();
  EXPECT_EQ(corners[0], Vec2(100, -50));
  EXPECT_EQ(corners[2], Vec2(-50, -25));
  EXPECT_EQ(corners[5], Vec2(0)) << "nothing of nothing";
}

TEST_F(WidgetsTest, TheRingBringsTheChosenToTheFront) {
  auto ring = put<CircleListUI::CircleList>();
  List<Ref<Rect>> items;
  for (int i = 0; i < 4; ++i) items.add(&Rect::of(*Node::create("Job" + std::to_string(i))));
  ring->BatchAddItem(items);
  ring->OnSelectObjChange = {owner, [this](int index) { heard += std::to_string(index); }};
  EXPECT_NEAR(items[1]->anchoredPosition().x, 404.5, 0.1);
  EXPECT_NEAR(items[1]->anchoredPosition().y, 293.9, 0.1);
  EXPECT_NEAR(items[1]->node().localScale().x, 0.44, 0.001);
  // Four items stand a quarter turn apart, and the front is at the angle pi, so item 2 begins
  // there. The last child is drawn on top, hence index 3.
  EXPECT_EQ(items[2]->node().index(), 3) << "the front one lies on top";
  ring->ScrollToItem(items[1]);
  EXPECT_EQ(said(), "1");
  clock.advance(15);
  EXPECT_EQ(ring->GetCloseIndex(), 1);
  EXPECT_NEAR(ring->CalcRealAngle(1), 3.1416, 0.02);
  // Two steps from item 1 lead to 0 and on to 3, as the ring has no end.
  ring->MoveAGrid(CircleListUI::AUTODIRECTION::CircleListDirection_Right);
  ring->MoveAGrid(CircleListUI::AUTODIRECTION::CircleListDirection_Right);
  EXPECT_EQ(said(), "03");
  for (const auto& item : items) ring->RemoveItem(item);
  clock.frames(2);
}

TEST_F(WidgetsTest, PagesGlideToTheNearest) {
  auto scroll = put<ScrollView>("Pages", {300, 100});
  scroll->node().add<Image>();
  scroll->vertical = false;
  auto content = Node::create("Content", &scroll->node());
  Rect::of(*content).setAnchors({0, 0.5f, 0, 0.5f});
  Rect::of(*content).setPivot({0, 0.5f});
  Rect::of(*content).setSize({900, 100});
  Rect::of(*content).setAnchoredPosition({0, 0});
  scroll->content = &Rect::of(*content);
  auto pages = scroll->node().add<ScrollRectPage>();
  pages->ListPageValueInit(9);
  // Called again with the same number it must not count the pages twice. 900 units in a window of
  // 300 are three pages, numbered from 0, so the last is 2.
  pages->ListPageValueInit(9);
  EXPECT_EQ(pages->TotalPage(), 2);
  clock.frame();
  Vec2 at = middle(scroll->node());
  send(InputEvent::Kind::Down, at);
  // Ten small steps move the content by about 200 of the 600 units it can scroll, a third of the
  // way. That is nearer to page 1 at 0.5 than to page 0.
  for (int i = 1; i <= 10; ++i) send(InputEvent::Kind::Move, at - Vec2(20 * i, 0));
  send(InputEvent::Kind::Up, at - Vec2(200, 0));
  clock.advance(3);
  EXPECT_EQ(pages->CurrentPage(), 1);
  EXPECT_NEAR(scroll->position().x, 0.5, 0.01);
  pages->BtnRightGo();
  pages->BtnRightGo();
  EXPECT_EQ(pages->CurrentPage(), 2);
  pages->ListPageValueInit(2);  // less than a page
  pages->BtnRightGo();
  clock.advance(3);
  EXPECT_EQ(pages->CurrentPage(), 0);
  EXPECT_NEAR(scroll->position().x, 0, 0.01);
}

TEST_F(WidgetsTest, MapsBringAPlaceToTheMiddleAndGoBack) {
  auto scroll = put<ScrollView>("Map", {400, 300});
  auto content = Node::create("Content", &scroll->node());
  Rect::of(*content).setSize({800, 600});
  Rect::of(*content).setAnchoredPosition({30, -20});
  auto stage = Node::create("Stage", content.get());
  Rect::of(*stage);
  stage->setLocalPosition({100, 50, 0});
  auto corner = Node::create("Corner", content.get());
  Rect::of(*corner);
  corner->setLocalPosition({400, 300, 0});
  auto map = content->add<ScrollMapCenter>();
  map->scroll = scroll;
  map->stageParent = content;
  map->Init();
  clock.frame();
  auto fromMiddle = [&](const Ref<Node>& place) { return Vec2(scroll->node().toLocal(place->position())); };
  map->PlayCenter(stage);
  clock.advance(0.7);
  EXPECT_LT(glm::length(fromMiddle(stage)), 0.1f);
  map->PlayCenter(corner);  // which can only come to the edge of the window
  clock.advance(0.7);
  // The corner of the content ends in the corner of the window, half of 400 x 300 from the middle,
  // as moving on would bare what lies behind.
  EXPECT_LT(glm::distance(fromMiddle(corner), Vec2(200, 150)), 0.1f);
  // Goes back to where the map stood before the first PlayCenter, not before the second.
  map->PlayBack();
  clock.advance(0.7);
  EXPECT_LT(glm::distance(Vec2(content->localPosition()), Vec2(30, -20)), 0.1f);
  EXPECT_EQ(content->localScale().x, 1);

  EXPECT_FALSE(map->CurCenterChildItem());
  map->_curCenterChildIndex = 1;
  EXPECT_EQ(map->CurCenterChildItem(), corner);
  // Sets up a move by hand: the map has to arrive exactly at the target and take the flag back
  // itself.
  map->_targetPos = {-60, 40};
  map->_isCentering = true;
  clock.advance(10);
  EXPECT_FALSE(map->_isCentering);
  EXPECT_EQ(Vec2(content->localPosition()), Vec2(-60, 40));
}

TEST_F(WidgetsTest, NestedWidgetsHandTouchesOn) {
  auto button = put<Button>("Below");
  ButtonExtentions::AddClick(button, note("button"));
  auto front = put<Image>("Front");
  auto pass = front->node().add<TransEvent>();
  clock.frame();
  pass->TransObj2 = Ref<Node>(&button->node());
  tap(middle(front->node()));
  EXPECT_EQ(said(), "") << "nothing without the first receiver";
  pass->TransObj = Ref<Node>(&button->node());
  pass->TransObj2 = nullptr;
  tap(middle(front->node()));
  EXPECT_EQ(said(), "button");

  auto list = put<Dropdown>("List");
  auto data = list->node().add<UIDropdownData>();
  // What follows the equals sign becomes the value; an entry without one serves as its own value.
  // The empty option comes first, so Blue is found at index 2.
  data->datas = {"Red=1", "Blue=2", "Plain"};
  data->hasEmpty = true;
  clock.frame();
  ASSERT_EQ(list->options().size(), 4);
  EXPECT_EQ(list->options()[2].value, Value("2"));
  EXPECT_EQ(list->options()[3].value, Value("Plain"));
}

TEST_F(WidgetsTest, ShowcasesFillTheView) {
  auto camera = Node::create("Camera")->add<Camera>();
  auto aligner = camera->node().add<ShowCaseAligner>();
  aligner->camera = camera;
  auto background = Node::create("Background", &camera->node())->add<SpriteRenderer>();
  background->sprite = make<Sprite>(make<Texture>(Bitmap(1000, 1000)));  // ten units high
  aligner->background = background;
  aligner->actorCase = Node::create("Case");
  aligner->projectionPoint = Node::create("Point");
  aligner->projectionPoint->setPosition({0, -2, 8});
  aligner->actorCaseDistance = 0.5f;
  aligner->actorScale = 2;
  clock.frame();
  // Ten units fill the height of a view of 60 degrees at 5 / tan 30 = 8.66.
  EXPECT_NEAR(background->node().localPosition().z, 8.66, 0.01);
  // Half way from the camera to the point at (0, -2, 8), by the distance of 0.5.
  EXPECT_EQ(aligner->actorCase->position(), Vec3(0, -1, 4));
  EXPECT_LT(aligner->actorCase->forward().z, -0.99f) << "it looks at the camera";
}

TEST_F(WidgetsTest, BlursShareTheirSettings) {
  auto one = put<CameraBlurEffect>("One"), other = put<CameraBlurEffect>("Other");
  clock.frames(2);
  CameraBlurEffect::ChangeValue = 3;
  clock.frame();
  EXPECT_EQ(std::pair(one->DownSampleNum, other->DownSampleNum), std::pair(3, 3));
  auto picture = make<RenderTexture>(64, 32);
  auto soft = one->apply(picture);
  // A value of 3 halves the picture three times: 64 / 8 and 32 / 8.
  EXPECT_EQ(std::pair(soft->width(), soft->height()), std::pair(8, 4));
  EXPECT_EQ(one->CurMaterial->shader, "Custom/CameraBlurEffect");
  one->setEnabled(false);
  EXPECT_FALSE(one->CurMaterial);
  other->CurShader.clear();
  EXPECT_EQ(other->apply(picture), picture) << "without a shader it stays as it is";
  // The value is static and outlives this test, so it is set to 2 for those that follow.
  CameraBlurEffect::ChangeValue = 2;
}

class DrawerItem : public IUIDrawerItem {
 public:
  Action<> tapped;
  bool open = false, active = false;
  void OnSetData(const Value& data, bool expand, bool isActive) override {
    IUIScrollItem::SetData(data);
    open = expand;
    active = isActive;
  }
  void OnExpand(bool expand) override { open = expand; }
  using IUIDrawerItem::OnActive;
  void OnActive(bool isActive) override { active = isActive; }
  void OnSetupClickAction(Action<> action) override { tapped = action; }
};

TEST_F(WidgetsTest, CapsOpenAndTheirRowsCloseWithThem) {
  auto scroll = put<ScrollView>("Drawer", {300, 500});
  scroll->furnish("");
  Rect::of(scroll->node()).setSize({300, 500});
  auto drawer = scroll->node().add<UIDrawer>();
  drawer->Prototypes<DrawerItem, DrawerItem>();
  drawer->capCellSize = {300, 80};
  drawer->subCellSize = {300, 60};
  drawer->gapCapSub = 10;
  drawer->gap2Sub = 5;
  drawer->gapSubCap = 20;
  drawer->gap2Cap = 8;
  drawer->expand = UIDrawer::Expand::Single;
  drawer->canCapActive = false;
  drawer->onSubActive = {owner, [this](const Value& row, bool) { heard += row.text() + " "; }};
  drawer->SetData({"A", "B"}, {{"a1", "a2", "a3"}, {"b1"}}, UIDrawer::InitExpand::First, true);
  // Finds the cell by its text, but only among active children of the content, so a closed or
  // missing row gives null. top() needs a row that is there.
  auto item = [&](const std::string& row) {
    Ref<DrawerItem> found;
    for (const auto& child : scroll->content->node().children())
      for (const auto& known : mvc().FindAll([](IMVCComponent& c) { return dynamic_cast<DrawerItem*>(&c); }))
        if (auto it = known.to<DrawerItem>();
            it->root() == child && child->active() && it->Data().text() == row)
          found = it;
    return found;
  };
  auto top = [&](const std::string& row) { return -Rect::of(item(row)->node()).anchoredPosition().y; };
  clock.frames(2);
  EXPECT_EQ(said(), "a1 ");
  // Cap 80, gap 10, row 60, gap 5: 155. With three rows the last ends at 280, and 20 more put B at
  // 300. Once A is closed, B follows at 80 + 8 = 88.
  EXPECT_EQ(top("a2"), 155);
  EXPECT_EQ(top("B"), 300);
  EXPECT_FALSE(item("b1"));
  item("A")->tapped();
  clock.advance(0.5);
  EXPECT_FALSE(item("a1"));
  EXPECT_EQ(top("B"), 88);
  item("B")->tapped();
  clock.advance(0.5);
  item("b1")->tapped();
  EXPECT_EQ(said(), "b1 ");
  EXPECT_TRUE(item("b1")->active);
  // The second cap stays open though its rows are new, so c2 stands below it and c1: 88 + 80 + 10
  // + 65.
  drawer->RefreshData({"A", "C"}, {{}, {"c1", "c2"}});
  clock.advance(0.5);
  EXPECT_EQ(top("c2"), 88 + 80 + 10 + 65);

  // Replaces the rows from within the tap on one of them, so the drawer has to bear having its
  // cells exchanged while the action still runs.
  drawer->onSubActive = {owner, [&] { drawer->SetData({"D"}, {}, UIDrawer::InitExpand::None, false); }};
  item("c2")->tapped();
  EXPECT_TRUE(item("D")) << "a tap may bring other rows";
}

TEST_F(WidgetsTest, PathsRunThroughTheirAnchors) {
  auto area = Node::create("Area", manager->panelLayer.get());
  Rect::of(*area);
  clock.frame();
  auto curve = DrawCurve::DrawCurve::Instance();
  for (int i = 0; i < 3; ++i) {
    // The first anchor gives one point and no line; each further one adds three points and 60 to
    // the line. Taking back the last anchor removes its three points, 7 - 3 = 4.
    curve->AddSinglePoint(area, i + 1);
    clock.frame();
    EXPECT_EQ(curve->points().size(), 1 + 3 * i);
    EXPECT_EQ(curve->line().size(), 60 * i);
  }
  curve->DeletePoint(curve->points().last().trans);
  EXPECT_EQ(curve->points().size(), 4);
  EXPECT_EQ(curve->Output().last().stageId, 2);
  curve->Clear();
  EXPECT_EQ(curve->line().size(), 0);
}

// The test sets both answers directly. Marking clears them whatever functions are named, so isNew
// tells whether the mark has come.
struct Locks : MVCModel, IFunctionLocks {
  bool locked = true, isNew = false;
  bool IsFunctionLocked(FunctionID) const override { return locked; }
  bool IsFunctionNew(FunctionID) const override { return isNew; }
  void MarkFunctionUnLocked(const List<FunctionID>&) override { locked = isNew = false; }
};

TEST_F(WidgetsTest, LockedTabsOpenAtTheFirstTapAfterTheirCondition) {
  auto locks = add<Locks>();
  auto tab = put<UIToggle>();
  tab->furnish("Enhance");
  auto group = make<ToggleMgr>(List<Ref<UIToggle>>{tab});
  auto layout = catalogue().load<Template>("UI/Common/LockedToggle");
  settle([&] { return layout.done(); });
  auto host = make<MVCViewBase>();
  host->SetRoot(&tab->node());
  clock.frame();
  auto lock = host->InstantiateViewComponent<LockedToggle>(layout.result(), host->root());
  lock->SetupWithFunctionID(FunctionID::FUNCTION_ID_CRAFTING_ENHANCE, group);
  clock.frames(2);
  tap(middle(tab->node()));
  EXPECT_FALSE(tab->IsChecked());

  locks->locked = false;  // opened and seen elsewhere
  // No message was sent, so the lock has to ask the model again at the tap.
  tap(middle(tab->node()));
  EXPECT_TRUE(tab->IsChecked());
  tab->Checked(false, false);

  locks->locked = true;
  lock->SetupWithFunctionID(FunctionID::FUNCTION_ID_CRAFTING_ENHANCE, group);
  locks->locked = false, locks->isNew = true;
  messages().Send(GameNotifyIds::C2C_FUNCTIONS_UNLOCKED);
  clock.frames(2);
  EXPECT_TRUE(lock->AvailableEffect->active());
  tap(middle(tab->node()));
  EXPECT_TRUE(tab->IsChecked());
  EXPECT_FALSE(locks->isNew);
  clock.advance(1.2);
  EXPECT_FALSE(lock->node().active());
}

TEST_F(WidgetsTest, SmallPopupsTellWhatWasChosen) {
  auto options = manager->ShowView<SelectOptionPanel>();
  settle();
  auto panel = options->view;
  ASSERT_TRUE(panel);
  panel->OnConfirm = {
      owner, [this](const List<int>& ticked) {
        for (int option : ticked) heard += std::to_string(option);
      }};
  // CheckBox1 is tapped twice and so left out. The others are tapped as 4 and 2 but reported in
  // the order of the options.
  for (auto* box : {&panel->CheckBox4, &panel->CheckBox2, &panel->CheckBox1, &panel->CheckBox1}) tap(*box);
  tap(panel->BtnConfirm);
  EXPECT_EQ(said(), "24");
  manager->CloseView(panel);

  auto codes = manager->ShowView<RedemptionCodePopup>();
  settle();
  codes->view->OnConfirm = {owner, [this](const std::string& code) { heard += "[" + code + "]"; }};
  codes->view->InputField->setText("  GIFT-1 ");
  tap(codes->view->ConfirmBtn);
  EXPECT_EQ(said(), "[  GIFT-1 ]") << "as it was typed";
  tap(codes->view->CancelBtn);
  EXPECT_FALSE(open<RedemptionCodePopup>());
}

TEST_F(WidgetsTest, PanelsOfTabsLoadWhenTheyAreFirstChosen) {
  auto tabs = make<TabPanels>(manager);
  int wired = 0;  // any views with a layout will do
  Action<TextAddEffect&> wireShop{owner, [&](TextAddEffect&) { ++wired; }};
  Action<CommProfileText&> wireBag{owner, [&](CommProfileText&) { ++wired; }};
  // Choose gives back the loading when the panel has yet to come and nothing when it is there, as
  // at the third call.
  EXPECT_TRUE(tabs->Choose(1, wireShop, note("shop")));
  EXPECT_TRUE(tabs->Choose(0, wireBag, note("bag")));  // before the shop has come
  settle();
  EXPECT_EQ(wired, 2);
  EXPECT_EQ(said(), "bag");
  EXPECT_FALSE(open<TextAddEffect>()->node().active());
  EXPECT_TRUE(open<CommProfileText>()->node().active());
  EXPECT_FALSE(tabs->Choose(1, wireShop, note("shop")));
  EXPECT_EQ(said(), "shop");
  EXPECT_TRUE(open<TextAddEffect>()->node().active());
  EXPECT_FALSE(open<CommProfileText>()->node().active());

  tabs->Close();
  tabs->Choose(0, wireBag);
  settle();
  tabs->Choose(1, wireShop);
  EXPECT_TRUE(open<CommProfileText>()->node().active()) << "until the other has come";
  settle();
  EXPECT_FALSE(open<CommProfileText>()->node().active());

  tabs->Close();
  tabs->Choose(0, wireBag);
  settle();
  auto place = Node::create("Place");
  tabs->Choose(1, wireShop)->parent = place;
  // Without its parent the shop cannot be built; the bag still has to go, since it is no longer
  // the chosen one.
  destroyNow(place);
  settle();
  EXPECT_FALSE(open<CommProfileText>()->node().active()) << "the other could not come";

  tabs->Close();
  tabs->Choose(1, wireShop);
  tabs->Close();  // before it has come
  // The loading ends after the panels were closed and must not leave a view behind.
  settle();
  EXPECT_EQ(count<TextAddEffect>(), 0);
  EXPECT_EQ(count<CommProfileText>(), 0);
}

TEST_F(WidgetsTest, ARisingTextThatBeginsAnewHasItsWholeTime) {
  manager->ShowView<TextAddEffect>();
  settle();
  auto text = open<TextAddEffect>();
  text->PlayAddEffect();
  clock.advance(0.6);
  text->SetText("+3");
  text->PlayAddEffect();
  // That is 1.4 seconds after the first start and 0.8 after the second. The first end must be
  // forgotten; with 0.4 more, 1.2 in all, the second one is due.
  clock.advance(0.8);
  EXPECT_TRUE(text->Content->active()) << "the end of the first rise hides it";
  clock.advance(0.4);
  EXPECT_FALSE(text->Content->active());
}

}  // namespace
}  // namespace Kiv::UI
