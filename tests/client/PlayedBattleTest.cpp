// A battle as a player fights it, with pages of pictures for people in build/pictures.
#include "assets/SoundManager.h"
#include "battle/BattleScene.h"
#include "battle/hud/BattlePopups.h"
#include "battle/hud/BattleUIController.h"
#include "battle/results/DefeatViews.h"
#include "config/GameConfigMgr.h"
#include "features/guide/battle/BattleBubbleTalkController.h"
#include "features/stages/PveVictoryView.h"
#include "features/stages/QuestModel.h"
#include "features/stages/shared/SceneQuest.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "tests/support/client/DrawnClientTest.h"

namespace Kiv {
namespace {

using Battle3::AvatarInfo;
using Battle3::BattleUIController;

// Plays battles through the real client and checks what taps, results and early exits do to the
// HUD, the sound and the clock. A test launches, plays to the home scene, calls fight() and then
// waits with isAsked() until the HUD wants a decision; only then does a tap on the field mean
// anything. IsInputComplete is the state they all turn on: false while a turn is open, true once a
// target is accepted. The helpers look up HUD and model anew at each call, since each battle scene
// may bring others.
struct PlayedBattleTest : BothScreensTest {
  // A failed assertion in here ends only this helper, not the test that called it, so callers go
  // on to a check of their own.
  void fight(int stage) {
    NotifyCenter::Instance()->Send(
        GameNotifyIds::REQUEST_BATTLE_START, make<NotifyArg>(Value::of(BattleType::PVE, stage)));
    ASSERT_TRUE(reaches<BattleScene>());
  }
  void take(const std::string& name) {
    savePicture("battle " + name + (isTall ? " tall" : ""), screenshot());
  }

  // Aims at the chest bone as the camera sees it now, so a camera still on its way can spoil the
  // tap. The view must be alive, as lock() is not checked.
  void tapActor(const AvatarInfo& actor) {
    Vec3 chest = actor.avatarView.lock()->GetBoneTransform(EffectLocation::Chest)->position();
    tap(Vec2(mainCamera()->toScreen(chest)));
  }
  Ref<BattleUIController> hud() { return mvc()->Find<BattleUIController>(); }
  Ref<Battle3::BattleModel> battle() { return mvc()->Find<Battle3::BattleModel>(); }
  // Right after fight() there may be no HUD or panel yet, so both are tested before the input
  // state. Gives false if no turn opens within the limit.
  bool isAsked() {
    return until([this] { return hud() && hud()->battlePanel && !hud()->IsInputComplete; }, 60);
  }
  // Ends each open turn through InputComplete() instead of taps until the victory view exists.
  // Needs a running battle, because hud() is used unchecked, and returns an empty Ref if the limit
  // passes first, which callers must assert.
  Ref<UI::PveVictoryView> win() {
    auto step = [this] {
      if (hud()->battlePanel && !hud()->IsInputComplete) hud()->InputComplete();
      return bool(view<UI::PveVictoryView>());
    };
    until(step, 400);
    return view<UI::PveVictoryView>();
  }
  /// Of all four, also while he has fewer.
  float leftOfSkills() {
    // Reads the battle panel, so call it before the battle ends and keep the number for comparing
    // with the buttons of the result.
    Rect& last = Rect::of(*hud()->battlePanel->node().child("NotchArena/ZoneSkills/SkillSlot3"));
    return Canvas::toScreen(last.node().toWorld(Vec3(last.min(), 0)), last).x;
  }
  // The max corner goes from the rect's own space to the world and then through its canvas to the
  // screen, so the result compares directly with leftOfSkills().
  static float rightOf(const Button& button) {
    Rect& rect = Rect::of(button.node());
    return Canvas::toScreen(rect.node().toWorld(Vec3(rect.max(), 0)), rect).x;
  }
  /// As far as the client knows.
  void knowTheFirstStages() {
    // Tests that look at the button for another try call this first; in AStageIsWonByTaps, which
    // does not, BtnAagin is not running.
    List<Ref<DAOStage>> stages;
    for (int id : {10101, 10102, 10103}) {
      auto won = stages.add(make<DAOStage>());
      won->configId = id;
      won->star = 2;
    }
    mvc()->Find<QuestModel>()->UpdateGameAccount(stages);
  }
};
ON_BOTH_SCREENS(PlayedBattleTest);

TEST_P(PlayedBattleTest, AStageIsWonByTaps) {
  launch();
  ASSERT_TRUE(playToHome());
  fight(10101);
  // Either sign will do: the opening effect or an active panel, whichever comes first.
  ASSERT_TRUE(until([this] { return bool(findNode("Effect")) || hud()->battlePanel->node().active(); }));
  app->frame(8);
  take("begins");

  ASSERT_TRUE(isAsked());
  app->frame(15);
  take("asks");
  EXPECT_EQ(hud()->battlePanel->Star2->ClipIndex(), 1) << "no star is lost yet";
  auto caster = battle()->caster;
  tapActor(*battle()->rivalAvatars().first());
  EXPECT_TRUE(hud()->IsInputComplete) << "a tap on an enemy is enough";
  EXPECT_TRUE(sees(ToLang(hud()->castSkill->config()->key_skill_name)));
  app->frame(20);
  take("strikes");
  app->frame(8);
  take("hurts");

  ASSERT_TRUE(isAsked());
  auto skills = hud()->battlePanel->skillViews();
  // Only chooses the second skill and leaves the turn open; win() below then completes it.
  tap(skills[1]->Icon->node());
  app->frame(5);
  take("chooses");
  auto victory = win();
  ASSERT_TRUE(victory);
  // The three pictures show the view 20, 80 and 140 frames after it was found.
  app->frame(20);
  take("is won 1");
  app->frame(60);
  take("is won 2");
  app->frame(60);
  take("is won 3");
  EXPECT_EQ(victory->starNum, 3);
  // Exactly one playing source of the group means the battle's music and the victory's do not
  // sound together.
  auto isMusic = [](const Ref<SoundSource>& each) { return each->playing() && each->group == "Music"; };
  EXPECT_EQ(all<SoundSource>().count(isMusic), 1);
  EXPECT_TRUE(victory->RewardPos0->active());
  EXPECT_FALSE(victory->RewardPos5->active());
  EXPECT_FALSE(victory->BtnHome->running()) << "a new player goes on";
  EXPECT_FALSE(victory->BtnAagin->running());
  tap(victory->BtnContinue);
  EXPECT_TRUE(reaches<Scene::SceneQuest>());
}

TEST_P(PlayedBattleTest, TheRingAndTheHealthBarCountAsTheActor) {
  launch();
  ASSERT_TRUE(playToHome());
  fight(10101);
  ASSERT_TRUE(isAsked());
  app->frame(15);
  // Taken away before the taps, so that finding the target has to cope with a fighter who has no
  // model.
  battle()->hostAvatars().last()->avatarView->modelPointer = nullptr;  // his model was faulty
  auto enemy = battle()->rivalAvatars().first();
  Vec3 feet = enemy->avatarView->node().position();
  // 0.8 to the side of the feet is beside the body, where only the ring can take the tap.
  tap(Vec2(mainCamera()->toScreen(feet + Vec3(0.8f, 0, 0))));
  EXPECT_TRUE(hud()->IsInputComplete);
  // The first tap has completed the input, so without a new turn the second check would pass
  // whatever the tap did.
  ASSERT_TRUE(isAsked());
  app->frame(15);
  tap(hud()->battlePanel->FindHud(enemy->id)->sceneObject());
  EXPECT_TRUE(hud()->IsInputComplete);
}

TEST_P(PlayedBattleTest, AFingerThatRestsOnAHeroTakesNoTapFromAMonster) {
  launch();
  ASSERT_TRUE(playToHome());
  fight(10101);
  ASSERT_TRUE(isAsked());
  wait(2);  // the camera has arrived
  auto hero = battle()->hostAvatars().first()->avatarView.lock();
  Vec2 thumb(mainCamera()->toScreen(hero->GetBoneTransform(EffectLocation::Chest)->position()));
  // Finger 1 goes down and stays down across the tap on the enemy; its Up comes only after the
  // check.
  input().feed({.kind = InputEvent::Kind::Down, .finger = 1, .position = thumb});
  app->frame();
  tapActor(*battle()->rivalAvatars().first());
  EXPECT_TRUE(hud()->IsInputComplete);
  input().feed({.kind = InputEvent::Kind::Up, .finger = 1, .position = thumb});
  app->frame();
}

TEST_P(PlayedBattleTest, ATapOnTheMiddleOfAFighterHitsHim) {
  launch();
  ASSERT_TRUE(playToHome());
  constexpr int furball = 5001, king = 5010, imp = 5101, ember = 5201, ripple = 5202, bramble = 5203;
  auto tables = GameConfigMgr::Instance();
  auto& waves = tables->FindConfigShowWaveInfo(tables->FindConfigStage(10101)->waveId)->monWave;
  // A 0 leaves its place empty, so these waves have 6, 4 and 3 enemies and put fighters of
  // different sizes on different places.
  for (const List<int>& wave :
       {List<int>{furball, imp, ember, ripple, bramble, furball},
        {0, king, imp, 0, ember, ripple},
        {0, king, imp, imp}}) {
    // Written into the loaded config itself, so it must happen before fight() builds the battle
    // from it.
    waves[0]->monsters = wave;
    fight(10101);
    ASSERT_TRUE(isAsked());
    wait(2);  // the camera has arrived
    Battle3::ActorPosition hit;
    // Replaces the panel's handler with one that only records the place, so the turn stays open
    // for tapping every fighter. It refers to the local hit, and the scene is left before this
    // pass ends.
    hud()->battlePanel->OnPlace = {hud(), [&hit](const Battle3::ActorPosition& place) { hit = place; }};
    for (const Ref<AvatarInfo>& actor : battle()->allAvatars()) {
      auto view = actor->avatarView.lock();
      // Halfway from the feet to the anchor of his HUD: with an anchor 2 above the feet the tap
      // lands 1 above them.
      tap(Vec2(mainCamera()->toScreen(view->node().position() + view->hudPosition / 2.f)));
      EXPECT_TRUE(hit.Equals(*actor->slot))
          << actor->name() << " at place " << actor->slot->slot << ", and place " << hit.slot << " was hit";
      // Otherwise a tap that hits nothing would report the place of the fighter before.
      hit.Reset();
      wait();
    }
    take(format("of {0} enemies", wave.count([](int each) { return each > 0; })));
    NotifyHelper::ChangeScene<HomeScene>();
    ASSERT_TRUE(reaches<HomeScene>());
  }
}

TEST_P(PlayedBattleTest, EachPlaceOfTheFieldIsOnTheScreen) {
  launch();
  ASSERT_TRUE(playToHome());
  fight(10101);
  ASSERT_TRUE(isAsked());
  constexpr float halfAFighter = 0.7f;
  auto field = battle()->avatarMgr->scene.lock();
  for (bool isTurned : {false, true}) {
    // The second pass swaps width and height while the battle runs, so 1280 by 720 becomes 720 by
    // 1280 and the camera has to adapt.
    if (isTurned) gpu::use(gpu::nullBackend(isTall ? 1280 : 720, isTall ? 720 : 1280));
    wait(2);  // the camera has arrived
    for (auto* places : {&field->playerPositions, &field->enemyPositions})
      for (const Ref<Node>& place : *places)
        for (float side : {-halfAFighter, halfAFighter}) {
          Vec2 at(mainCamera()->toScreen(place->position() + Vec3(side, 1, 0)));
          // Clamping changes only a point outside the screen: an x of -3 becomes 0 and differs,
          // while a point inside or on the edge stays equal.
          EXPECT_EQ(glm::clamp(at, Vec2(0), Vec2(mainCamera()->pixelSize())), at)
              << place->name << (isTurned ? ", turned" : "");
        }
  }
}

// Borrows the helpers but runs its tests once, with the parameter false. The tests of
// PlayedBattleTest are not repeated for it.
struct VictoryTest : PlayedBattleTest {};
INSTANTIATE_TEST_SUITE_P(, VictoryTest, testing::Values(false));

TEST_P(VictoryTest, ASilentAnimationLocksNobodyOutAndAnotherTryNeedsEnergy) {
  launch();
  ASSERT_TRUE(playToHome());
  knowTheFirstStages();
  fight(10101);
  ASSERT_TRUE(isAsked());
  // Measured before win(), while the battle panel is still there.
  float skills = leftOfSkills();
  auto victory = win();
  ASSERT_TRUE(victory);
  EXPECT_LT(rightOf(*victory->BtnAagin), skills) << "who taps on there would pay for another battle";
  // Without the receiver no animation event reaches the view, so it has to finish showing itself
  // within the wait.
  destroy(victory->node().component<BattleVictoryReciever>());
  wait(11);
  EXPECT_TRUE(sees("Lv. 1"));
  // Kept in a Ref because the view is closed before the last check, which expects the distance to
  // go from 10 back to 100.
  Ref<Canvas> canvas = &Rect::of(victory->node()).canvas()->root();
  EXPECT_EQ(canvas->planeDistance, 10);

  // With no energy the tap must only bring the message; the view stays open for the second tap,
  // which has 5 to spend.
  mvc()->Find<AccountModel>()->GameAccount->curEnergy = 0;
  tap(victory->BtnAagin);
  EXPECT_TRUE(sees(ToLang("TEXT_ENERGY_NOT_ENOUGH")));
  mvc()->Find<AccountModel>()->GameAccount->curEnergy = 5;
  tap(victory->BtnAagin);
  EXPECT_TRUE(closes<UI::PveVictoryView>());
  EXPECT_TRUE(isAsked());
  EXPECT_EQ(canvas->planeDistance, 100);
}

TEST_P(VictoryTest, ABattleLeftEarlyTakesItsSpeedAlong) {
  launch();
  ASSERT_TRUE(playToHome());
  fight(10101);
  ASSERT_TRUE(isAsked());
  // Speed and pitch are set as in a hastened fight, then the scene is left without any result
  // view. Both must still return to 1.
  setTimeScale(2);
  SoundManager::Instance()->SetFloat("BattlePitch", 2);
  NotifyHelper::ChangeScene<Scene::SceneQuest>();
  ASSERT_TRUE(reaches<Scene::SceneQuest>());
  EXPECT_EQ(SoundManager::Instance()->GetFloat("BattlePitch"), 1);
  EXPECT_EQ(engine::clock().timeScale, 1);
}

TEST_P(VictoryTest, FightersSpeakInTheirTurnAndWhenTheyAreHit) {
  using Controllers::BattleBubbleTalkController;
  playAsVeteran();
  for (bool inTurn : {true, false}) {
    // The rules are changed in the loaded tables, so the second pass has to overwrite the 99 of
    // the first with -1 before its own battle starts.
    for (const char* talker : {"1", "4", "6", "8", "furball"})
      for (auto& rule : GameConfigMgr::Instance()->FindBtTalkList(talker).orElse({}))
        if (rule->matchType == BattleBubbleTalkController::MATCH_ROUND_BEGIN) {
          rule->matchP1 = 1;
          rule->matchP2 = inTurn ? 99 : -1;  // always or never
        }
    fight(10102);
    auto talk = mvc()->Find<BattleBubbleTalkController>();
    // Plays turn after turn until the first bubble is up, which is why the history then holds a
    // single line.
    auto speaks = [&] {
      if (hud()->battlePanel && !hud()->IsInputComplete) hud()->InputComplete();
      return !talk->bubbles.empty();
    };
    ASSERT_TRUE(until(speaks, 100));
    EXPECT_EQ(talk->history.size(), 1);
    std::string line = talk->history.first().talk;
    // Works as an exclusive or: in the first pass the line must be neither of the two spoken on a
    // hit, in the second it must be one of them.
    EXPECT_NE(inTurn, line == "Hey!" || line == "My fur!") << line;
    ASSERT_TRUE(isAsked());
    NotifyHelper::ChangeScene<HomeScene>();
    ASSERT_TRUE(reaches<HomeScene>());
  }
}

TEST_P(VictoryTest, TheSilenceOfABattleEndsWithIt) {
  playAsVeteran();
  GameConfigMgr::Instance()->config()->BtTalk.clear();  // nobody has anything to say
  auto chances = make<Box<int>>(0);
  // The counter is also the receiver the handler is registered with; the raw capture adds no
  // reference to it.
  NotifyCenter::Instance()->Receive("ROUND_BEGIN", {chances, [all = chances.raw()] { ++all->value; }});
  fight(10102);
  // Shows first that the message does arrive in a battle, otherwise the 0 expected at the end
  // would prove nothing.
  ASSERT_TRUE(until(
      [&] {
        if (hud()->battlePanel && !hud()->IsInputComplete) hud()->InputComplete();
        return chances->value > 0;
      },
      100));
  ASSERT_TRUE(isAsked());
  NotifyHelper::ChangeScene<HomeScene>();
  ASSERT_TRUE(reaches<HomeScene>());
  // Cleared between the battles, so that only the second one counts.
  chances->value = 0;
  fight(10102);
  ASSERT_TRUE(isAsked());
  EXPECT_EQ(chances->value, 0) << "the first turn is too early";
}

TEST_P(VictoryTest, HitsBecomeTexts) {
  using namespace Battle3;
  launch();
  ASSERT_TRUE(playToHome());
  fight(10101);
  ASSERT_TRUE(isAsked());
  auto panel = hud()->battlePanel;
  // Feeds the panel a made-up hit and returns the name and text of the labels under the child it
  // adds. That child sits at the old count, as new ones go to the end; if none is added the result
  // is empty.
  auto shown = [&](int act, float value) {
    SyncMsgHit hit;
    hit.actor = battle()->caster->id;
    hit.act = act;
    hit.val = value;
    int known = panel->node().childCount();
    panel->RefreshHudBattleText(hit);
    std::string texts;
    if (panel->node().childCount() > known)
      for (auto& label : panel->node().child(known)->componentsBelow<Text>())
        if (!label->text().empty()) texts += label->node().name + " " + label->text();
    return texts;
  };
  // Halves round away from zero: -12.5 gives -13, where rounding to even would give -12. Below,
  // -12.4 gives -12 and 7.5 gives 8.
  EXPECT_EQ(shown(HitAction::ShowHp, -12.5f), "NormalText -13");
  EXPECT_EQ(shown(HitAction::ShowHp | HitAction::Cirt, -12.4f), "CritText -12");
  // A positive value heals, even with the Miss flag set, and is written without a sign.
  EXPECT_EQ(shown(HitAction::ShowHp | HitAction::Miss, 7.5f), "HealText 8");
  EXPECT_NE(shown(HitAction::Miss, 0), "");
  // Without ShowHp a critical hit shows nothing, though its value is -5.
  EXPECT_EQ(shown(HitAction::Cirt, -5), "");
  // Nothing is checked afterwards; the call only has to return.
  panel->RefreshSelectTarget(ActorPosition(2, 7));  // no place of the field
}

TEST_P(PlayedBattleTest, AStageIsLeft) {
  launch();
  ASSERT_TRUE(playToHome());
  knowTheFirstStages();
  fight(10101);
  ASSERT_TRUE(isAsked());
  app->frame(45);
  auto panel = hud()->battlePanel;
  tap(panel->BtnSpeed->node());
  EXPECT_EQ(panel->SpeedIndex(), 2);
  // Called directly in place of a long press on the fighter, which opens his details.
  hud()->Release(battle()->hostAvatars().first());
  ASSERT_TRUE(waitFor<Battle3::BattleActorDetailPopup>());
  take("explains");
  tap(Vec2(30, 400));  // beside it
  app->frame(15);
  EXPECT_FALSE(view<Battle3::BattleActorDetailPopup>());
  EXPECT_FALSE(hud()->IsInputComplete) << "that tap was not for the field";

  tap(*panel->StarDetail->child("BtnClose"));
  panel->skillViews()[0]->OnSkillLongPress(panel->skillViews()[0]->skill());
  app->frame(20);
  take("tells its stars");
  tap(panel->BtnPause->node());
  auto question = waitFor<::UI::Battle::BattleOptionPopup>();
  take("is paused");
  float skills = leftOfSkills();
  tap(question->ButtonQuit->node());
  // The late release below is only meaningful once the panel has gone, so this wait must stay
  // before it.
  until([this] { return !hud()->battlePanel; });
  hud()->Release(battle()->hostAvatars().first());  // he still has his finger on a fighter
  auto defeat = waitFor<::UI::Battle::PveDefeatView>();
  ASSERT_TRUE(defeat);
  app->frame(20);
  take("is lost");
  EXPECT_LT(rightOf(*defeat->ButtonAgain), skills) << "who taps on there would pay for another battle";
  EXPECT_FALSE(view<Battle3::BattleActorDetailPopup>()) << "it would lie over the result";
  // The speed button was tapped earlier in this battle, so the pitch has to be put back on the way
  // out.
  EXPECT_EQ(SoundManager::Instance()->GetFloat("BattlePitch"), 1);
  tap(defeat->BtnHome->node());
  EXPECT_TRUE(reaches<HomeScene>());
}

}  // namespace
}  // namespace Kiv
