#include "battle/autoplay/CastBtController.h"
#include "framework/messages/GameNotifyIds.h"
#include "tests/battle/hud/HudTest.h"

namespace Kiv::Battle3 {
namespace {

constexpr int blow = 1001, hammer = 2011, passive = 2032;

struct TurnInputTest : HudTest {
  int target() { return model()->targetSlot ? model()->targetSlot->slot : 0; }
  int marked() { return hud->targetSlot ? hud->targetSlot->slot : 0; }
};

TEST_F(TurnInputTest, OffersTheFirstUsableSkillAndItsLowestTarget) {
  begin();
  teach(1, passive, {1});
  teach(1, hammer, {});
  auto usable = teach(1, blow, {5, 2, 6});
  ask(1);
  EXPECT_FALSE(hud->IsInputComplete);
  EXPECT_EQ(hud->castSkill, usable);
  EXPECT_EQ(marked(), 2);

  hud->InputComplete();
  model()->lastCastTarget.set(1, make<ActorPosition>(2, 6));
  ask(1);
  EXPECT_EQ(marked(), 6) << "whom he hit last";
}

TEST_F(TurnInputTest, WhoCanDoNothingIsPassedOver) {
  begin();
  teach(1, passive, {1});
  teach(1, hammer, {});
  ask(1);
  EXPECT_TRUE(hud->IsInputComplete);
  EXPECT_EQ(model()->inputOption, BattleInputType::Skip);
  EXPECT_FALSE(model()->castSkill);
}

TEST_F(TurnInputTest, ATapOnATargetIsEnough) {
  begin();
  auto skill = teach(1, blow, {1, 2});
  ask(1);
  count(GameNotifyIds::SHOW_POPUP_MSG);
  hud->PosClickCallback(ActorPosition(2, 5));
  hud->PosClickCallback(ActorPosition(1, 2));
  clock.frame();
  EXPECT_EQ((*heard)[GameNotifyIds::SHOW_POPUP_MSG], 2);
  EXPECT_FALSE(hud->IsInputComplete);

  hud->PosClickCallback(ActorPosition(2, 2));
  EXPECT_TRUE(hud->IsInputComplete);
  EXPECT_EQ(model()->castSkill, skill);
  EXPECT_EQ(target(), 2);
  hud->PosClickCallback(ActorPosition(2, 1));
  EXPECT_EQ(target(), 2) << "too late";
}

TEST_F(TurnInputTest, AnotherSkillKeepsTheTargetWhereItCan) {
  begin();
  auto first = teach(1, blow, {1, 3});
  auto second = teach(1, hammer, {3, 5, 6});
  auto resting = teach(1, 2012, {});
  ask(1);
  hud->OnSelectSkill(second);
  EXPECT_EQ(marked(), 3) << "slot 1 is out of reach";
  hud->OnSelectSkill(resting);
  EXPECT_EQ(hud->castSkill, second);
  hud->OnSelectSkill(first);
  EXPECT_EQ(marked(), 3);
  hud->OnSelectSkill(first);
  EXPECT_TRUE(hud->IsInputComplete) << "the second tap confirms";
  EXPECT_EQ(model()->castSkill, first);
  EXPECT_EQ(target(), 3);
}

TEST_F(TurnInputTest, SwipesWalkAroundTheTargets) {
  begin();
  teach(1, blow, {1, 2, 4});
  ask(1);
  List<int> seen;
  for (auto way : {Direction::Right, Direction::Right, Direction::Right, Direction::Left}) {
    hud->OnTargetSwap(way);
    seen.add(marked());
  }
  EXPECT_EQ(seen, (List<int>{2, 4, 1, 4}));
}

TEST_F(TurnInputTest, FingersSwipeFastAndFar) {
  begin();
  auto swipe = [&](Vec2 way, int frames) {
    Direction seen{-1};
    auto finger = hud->battlePanel->node().component<BattleFinger>();
    auto owner = make<Object>();
    finger->onSwap = {owner, [&seen](Direction direction) { seen = direction; }};
    finger->setEnabled(true);
    input().feed({.kind = InputEvent::Kind::Down, .position = {600, 300}});
    clock.frames(frames);
    input().feed({.kind = InputEvent::Kind::Move, .position = Vec2(600, 300) + way});
    clock.frames(2);
    input().feed({.kind = InputEvent::Kind::Up, .position = Vec2(600, 300) + way});
    clock.frames(2);
    return int(seen);
  };
  EXPECT_EQ(swipe({80, 20}, 1), int(Direction::Right));
  EXPECT_EQ(swipe({-80, 20}, 1), int(Direction::Left));
  EXPECT_EQ(swipe({40, 0}, 1), -1) << "too short";
  EXPECT_EQ(swipe({80, 100}, 1), -1) << "upwards";
  EXPECT_EQ(swipe({80, 0}, 30), -1) << "too slow";
  setTimeScale(3);
  EXPECT_EQ(swipe({80, 0}, 5), -1) << "a fast battle wants fast fingers";
}

// The battle as a whole

TEST_F(TurnInputTest, AutomaticPlayTakesOverWhatIsChosen) {
  begin();
  auto skill = teach(1, blow, {2});
  hud->battlePanel->IsAuto(true);
  hud->AutoHandler();
  EXPECT_TRUE(model()->isAutoInput);
  EXPECT_EQ(model()->inputOption, BattleInputType::None) << "nobody was asked: a rival may be choosing now";

  ask(1);
  hud->AutoHandler();
  EXPECT_TRUE(hud->IsInputComplete);
  EXPECT_EQ(model()->castSkill, skill);
  EXPECT_EQ(target(), 2);
}

/// Whatever the loop is doing in that moment.
TEST_F(TurnInputTest, AutomaticPlayMovesWheneverItIsSwitchedOn) {
  begin();
  mvc().Register<CastBtController>();
  clock.frames(2);
  teach(1, blow, {2});
  auto switchAuto = [&](bool on) {
    hud->battlePanel->IsAuto(on);
    hud->AutoHandler();
  };
  for (int steps = 0; steps < 15; ++steps) {
    switchAuto(false);
    int known = logic->heard.size();
    say(R"({"type": 11, "state": 13, "caster": 1})");
    clock.frames(steps, 0.02f);
    switchAuto(true);
    clock.advance(1);
    ASSERT_EQ(logic->heard.size(), known + 1) << steps;
    EXPECT_FALSE(logic->heard.last().starts_with(R"([{"type":102)"))
        << steps << ": nothing but that all was shown";
  }
}

TEST_F(TurnInputTest, GivingUpEndsTheChoice) {
  begin();
  teach(1, blow, {2});
  ask(1);
  int known = logic->heard.size();
  hud->QuitHandler();
  EXPECT_TRUE(hud->IsInputComplete);
  EXPECT_EQ(model()->inputOption, BattleInputType::GiveUp);
  EXPECT_EQ(model()->battleResult, BattleResultType::RUN);
  hud->QuitHandler();
  EXPECT_EQ(logic->heard.size(), known + 1) << "once";
}

TEST_F(TurnInputTest, ADecidedBattleCannotBeGivenUp) {
  begin();
  model()->battleResult = BattleResultType::WIN;
  int known = logic->heard.size();
  hud->QuitHandler();
  EXPECT_EQ(model()->battleResult, BattleResultType::WIN);
  EXPECT_EQ(logic->heard.size(), known);
}

TEST_F(TurnInputTest, OnlyVipsPlayAtFullSpeed) {
  begin();
  auto panel = hud->battlePanel;
  List<float> scales;
  for (int i = 0; i < 3; ++i) {
    panel->BtnSpeed->clicked({});
    scales.add(engine::clock().timeScale);
  }
  EXPECT_EQ(scales, (List<float>{2, 1, 1.3f})) << "from 1x on";

  auto account = mvc().Find<AccountModel>()->GameAccount;
  account->flags = make<GameAccountFlags>();
  account->flags->vipTime = INT64_MAX;
  panel->BtnSpeed->clicked({});
  panel->BtnSpeed->clicked({});
  EXPECT_EQ(engine::clock().timeScale, 3);
  EXPECT_EQ(BattleUIController::GetBattleSpeed(), 3) << "also for the next battle";
  hud->OnGameOver();
  EXPECT_EQ(engine::clock().timeScale, 1);
}

}  // namespace
}  // namespace Kiv::Battle3
