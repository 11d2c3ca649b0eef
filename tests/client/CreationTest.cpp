// Making heroes: the first, and one more from the castle.
#include "battle/BattleScene.h"
#include "config/GameConfigMgr.h"
#include "core/HeroJobExtention.h"
#include "features/creation/CreateHeroBody.h"
#include "features/creation/CreateHeroJob.h"
#include "features/creation/CreateInputNameConfirm.h"
#include "features/creation/CreationRules.h"
#include "features/creation/shared/CreateHeroShow.h"
#include "features/guide/drama/CommDrama.h"
#include "features/guide/weak/WeakScripts.h"
#include "features/heroes/HeroModel.h"
#include "features/unlocks/FunctionUnlockTips.h"
#include "net/ProtocolIds.h"
#include "startup/scenes/CommLoadingController.h"
#include "tests/support/client/NewcomerTest.h"
#include "tests/support/client/Reach.h"
#include "ui/dialogs/Popups.h"

namespace Kiv {
namespace {

// Walks a newcomer through making a hero by tapping and typing as a player would, then checks the
// outcome in the client's model, in the open views or in the server's data. All tests but the one
// that compares the config tables start with launch(), and the helpers then carry them forward:
// followToView plays on until a wanted view exists, while chooseWeapon and confirmName do the two
// entries most tests need. SecondHero builds on the same helpers, plays the opening to its end and
// makes one more hero from the castle.
struct CreationTest : NewcomerTest {
  template <class View>
  Ref<View> followToView() {
    // The condition is only whether the view exists, so a panel that is already open is handed
    // back without steering past it.
    followUntil([this] { return bool(view<View>()); });
    return waitFor<View>();
  }
  void chooseWeapon(int category) {
    auto panel = followToView<CreateHeroJob>();
    // Data holds the category as text, hence the to_string: category 3 taps the toggle marked "3".
    // If none matches, nothing is tapped and no failure is raised here.
    for (const Ref<UIToggle>& weapon : panel->Job)
      if (weapon->Data == std::to_string(category)) tap(weapon);
    wait();
  }
  void confirmName(const std::string& name) {
    auto panel = followToView<CreateInputNameConfirm>();
    type(*panel->InputName, name);
    tap(panel->BtnConfirm);
    wait();
  }
  int hints() { return all<WeakEffectComponent>().size(); }
};

TEST_F(CreationTest, TheHeroIsWhatThePlayerChose) {
  launch();
  chooseWeapon(3);
  // The indexes here count from 0 but the model's values from 1: FemaleFace[1] ends up as face 2
  // and HairColor[2] as hair colour 3. The sex must be picked before the looks, since the faces
  // tapped next are the female ones.
  tap(view<CreateHeroJob>()->Sex[1]);
  auto looks = followToView<CreateHeroBody>();
  tap(looks->FemaleFace[1]);
  wait();
  // The first confirm moves the same panel from the face to the hair, so a hair colour can only be
  // tapped after it.
  tap(looks->BtnConfirm);
  wait();
  tap(looks->HairColor[2]);
  // The exclamation mark is there to be dropped: the hero is expected to be called "Wren 2", with
  // space and digit kept.
  confirmName("Wren 2!");
  ASSERT_TRUE(reaches<BattleScene>());

  auto hero = mvc()->Find<AccountModel>()->GameAccount->heros.first();
  EXPECT_EQ(hero->name, "Wren 2");
  EXPECT_EQ(int(hero->jobCategory), 3);
  EXPECT_EQ(hero->gender, CharacterGender::FEMALE);
  EXPECT_EQ(hero->face, 2);
  EXPECT_EQ(hero->hairColor, 3);
  EXPECT_TRUE(followToTheEnd()) << runner()->GetNewbieInfo();
}

TEST_F(CreationTest, AChoiceCanBeChangedAtOnce) {
  launch();
  auto panel = followToView<CreateHeroJob>();
  wait(3);
  for (int weapon : {3, 4, 1}) {
    for (const Ref<UIToggle>& each : panel->Job)
      if (each->Data == std::to_string(weapon)) tap(each);
    wait(0.6);
    // Reads the hero being made, not the toggle, so a toggle that lights up without changing the
    // job would fail. The weapons go 3, 4, 1, each checked before the next tap.
    EXPECT_EQ(int(panel->heroMaker->hero->jobCategory), weapon);
  }
}

TEST_F(CreationTest, WhoTapsTwiceLeavesOutNoStep) {
  launch();
  chooseWeapon(3);
  // The position is taken once and reused, so the second tap lands on the same spot even if the
  // first has already changed the panel. The pauses grow with the loop: 0.1 after the first tap,
  // 0.2 after the second.
  auto next = reach(view<CreateHeroJob>()->BtnNext->node());
  for (int taps : {1, 2}) {
    tap(next);
    wait(0.1 * taps);
  }
  auto looks = followToView<CreateHeroBody>();
  // A second tap that counted as a confirm would already show the hair step here.
  EXPECT_EQ(looks->crtStep, CreateHeroBody::CREATE_STEP_FACE);
  next = reach(looks->BtnConfirm->node());
  for (int taps : {1, 2}) {
    tap(next);
    wait(0.2 * taps);
  }
  EXPECT_EQ(looks->crtStep, CreateHeroBody::CREATE_STEP_HAIR);
}

TEST_F(CreationTest, StepsThatAreNotOpenYetLookClosed) {
  launch();
  // Generic because the weapon panel and the looks panel are different types that both have an
  // OccToggle list. The expected counts rise along the way: 2 at the weapons, 3 at the face, 4
  // once the face is confirmed.
  auto openSteps = [](const auto& panel) {
    return panel->OccToggle.all()
        .where([](const Ref<UIToggle>& step) { return step->interactable(); })
        .size();
  };
  EXPECT_EQ(openSteps(followToView<CreateHeroJob>()), 2);
  auto looks = followToView<CreateHeroBody>();
  ASSERT_TRUE(until([&] { return openSteps(looks) == 3; }));
  tap(looks->BtnConfirm);
  EXPECT_TRUE(until([&] { return openSteps(looks) == 4; }));
}

TEST_F(CreationTest, ALockedWeaponLeadsNowhereAndAnOpenOneThroughTheOpening) {
  launch();
  chooseWeapon(2);
  // Either outcome is accepted, a button that can't be touched or one that does nothing when
  // tapped. The wait that follows gives a wrongly opened panel time to appear before its absence
  // is asserted.
  if (placeToTouch(view<CreateHeroJob>()->BtnNext->node())) tap(view<CreateHeroJob>()->BtnNext);
  wait(3);
  ASSERT_FALSE(view<CreateHeroBody>());
  chooseWeapon(4);
  EXPECT_TRUE(followToTheEnd()) << runner()->GetNewbieInfo();
}

TEST_F(CreationTest, ANewHeroBeginsWithTheFirstJobAndReadsHowTheOthersAreLearnt) {
  playAsVeteran();
  auto tables = GameConfigMgr::Instance();
  for (const Ref<ConfigJobUnlock>& weapon : tables->config()->JobUnlock)
    for (const Ref<ConfigOccupationTreeJob>& each : HeroJobExtention::GetJobs(weapon->category)) {
      // For each weapon, only its default job may be open to a new hero. The other jobs go on to
      // the comparison of their unlock tables.
      HeroJob job = each->occupation;
      bool isFirst = job == HeroModel::GetDefaultJob(weapon->category);
      EXPECT_EQ(Game::IsJobOpen(job), isFirst) << int(job);
      if (isFirst) continue;
      auto lesson = tables->FindOccuSwitch(int(weapon->category), int(job));
      bool needsPractice = lesson->unlockType == OccupationUnlockType::Occupation;
      // Follows the job's unlock id to its game condition and compares p4, turned into text, with
      // the lesson's value. That value is unlockVal2 when the lesson unlocks by occupation,
      // otherwise unlockVal1, so the two tables must agree.
      EXPECT_EQ(std::to_string(tables->FindGameCondition(tables->FindHeroJobInit(job)->unlock)->p4),
                needsPractice ? lesson->unlockVal2 : lesson->unlockVal1);
    }
}

TEST_F(CreationTest, TheStoryBeginsWithItsPicture) {
  launch();
  type(*followToView<CreateInputNameConfirm>()->InputName, "Wren");
  tap(view<CreateInputNameConfirm>()->BtnConfirm);
  ASSERT_TRUE(until([this] { return bool(view<CommLoading>()); }));
  auto story = catalogue().loaded<Sprite>(CommLoading::FIRST_BG);
  ASSERT_TRUE(story);
  // Compares textures rather than sprites, so a different sprite object drawn from the same
  // picture still passes.
  EXPECT_EQ(view<CommLoading>()->ImgFirstBg->sprite()->texture, story->texture);
}

TEST_F(CreationTest, ComingBackToTheWeaponsFindsTheChosenOne) {
  launch();
  chooseWeapon(3);
  tap(followToView<CreateHeroBody>()->BtnBack);
  auto panel = waitFor<CreateHeroJob>();
  // Checks the whole list: toggle "3" must be on and all the others off, so a leftover default
  // would be caught too.
  for (const Ref<UIToggle>& weapon : panel->Job) EXPECT_EQ(weapon->IsChecked(), weapon->Data == "3");
  chooseWeapon(1);
  EXPECT_EQ(int(panel->heroMaker->hero->jobCategory), 1);
}

TEST_F(CreationTest, NothingBehindADialogueCanBeTouched) {
  launch();
  ASSERT_TRUE(followToView<CommDrama>());
  // The looks panel still exists behind the dialogue, which is why its tabs can be asked for a
  // place to touch and must have none.
  for (const Ref<UIToggle>& tab : view<CreateHeroBody>()->OccToggle) EXPECT_FALSE(placeToTouch(tab->node()));
  tap(view<CommDrama>()->BtnSkip);
  EXPECT_TRUE(waitFor<CreateInputNameConfirm>());
}

TEST_F(CreationTest, RestartsOnTheWayLeaveOneHero) {
  launch();
  ASSERT_TRUE(followToView<CreateHeroBody>());
  launch();
  ASSERT_TRUE(followToView<CommDrama>());
  launch();
  ASSERT_TRUE(followToView<CreateInputNameConfirm>());
  launch();
  // Stops as soon as the creation request has been counted, so the restart on the next line comes
  // right after the request and not after a finished opening.
  ASSERT_TRUE(followUntil([this] { return timesAsked(ProtocolIds::HERO_CREATE) > 0; }));
  launch();
  EXPECT_TRUE(followUntil([this] { return place().lesson == 101; }));
  EXPECT_EQ(onServer().list("heros").size(), 1);
}

TEST_F(CreationTest, EmptyAndRefusedNamesCanBeTriedAgain) {
  launch();
  auto question = followToView<CreateInputNameConfirm>();
  EXPECT_TRUE(question->BtnConfirm->interactable());
  type(*question->InputName, "  ");
  EXPECT_FALSE(question->BtnConfirm->interactable());
  // Taps confirm although the name is empty; the count of 0 shows that no request goes out for it.
  confirmName("");
  EXPECT_EQ(timesAsked(ProtocolIds::HERO_CREATE), 0);
  refuse(ProtocolIds::HERO_CREATE);
  confirmName("Wren");
  // The refused attempt does count as a request, and the later success must still leave a single
  // hero on the server.
  EXPECT_EQ(timesAsked(ProtocolIds::HERO_CREATE), 1);
  mend();
  EXPECT_TRUE(followUntil([this] { return isIn<BattleScene>(); }));
  EXPECT_EQ(onServer().list("heros").size(), 1);
}

TEST_F(CreationTest, WhoGivesARequestUpIsLoggedOutAndMayLogInAgain) {
  launch();
  breakAt(format("p={0}", ProtocolIds::HERO_CREATE), {.status = 500});
  confirmName("Wren");
  // Mended before the popup is closed, so that the new login and the second try at creation meet a
  // working server.
  mend();
  tap(waitFor<NetErrorPopupView>()->BtnClose);
  ASSERT_TRUE(until([this] { return bool(loginButton()); }));
  EXPECT_FALSE(mvc()->Find<AccountModel>()->hasLogin);
  EXPECT_TRUE(followUntil([this] { return isIn<BattleScene>(); }));
}

TEST_F(CreationTest, TheNameIsTypedAndEnteredWithoutATap) {
  launch();
  ASSERT_TRUE(followToView<CreateInputNameConfirm>());
  // Typed into the app, not into a given field, so the name field must already have the focus when
  // the panel opens. Enter then stands in for the confirm button.
  app->type("Wren");
  input().feed({.kind = InputEvent::Kind::Key, .key = Key::Enter});
  ASSERT_TRUE(reaches<BattleScene>());
  EXPECT_EQ(onServer().list("heros").at(0).at("name"), "Wren");
}

struct SecondHero : CreationTest, testing::WithParamInterface<bool> {
  // Set in the constructor because googletest runs it before SetUp and the test body.
  SecondHero() {
    isDrawn = true;
    isTall = GetParam();
  }
};
ON_BOTH_SCREENS(SecondHero);

TEST_P(SecondHero, IsAnnouncedHintedAtAndMadeInTheCastle) {
  launch();
  ASSERT_TRUE(followToTheEnd());
  auto news = waitFor<FunctionUnlockTips>();
  ASSERT_TRUE(news);
  picture("second hero 1 unlocked");
  tap(news->Button);
  ASSERT_TRUE(waitFor<CreateHeroShow>());
  // Leaves the view the announcement opened, so that the hero is made by way of the castle
  // instead.
  tap(view<CreateHeroShow>()->BtnBack);

  ASSERT_TRUE(reaches<HomeScene>());
  EXPECT_TRUE(until([this] { return hints() == 1; }));
  picture("second hero 2 arrow");
  tapBuilding(BUILD_CATEGORY::CASTLE);
  picture("second hero 3 dot");
  EXPECT_GE(hints(), 1);
  choose(HomePopMenuId::MENUID_CREATE_HERO);
  auto row = waitFor<CreateHeroShow>();
  ASSERT_TRUE(row);
  picture("second hero 4 row", 2);
  tap(row->items[0]->SelectBtn);
  EXPECT_EQ(row->items[0]->heroMaker->animators[0]->state(), "start") << "he greets";
  tap(row->items[1]->ImageAdd);

  // Reuses the first hero's name to be turned down: the server still has one hero, and the name
  // view must stay usable for "Second".
  confirmName(mvc()->Find<AccountModel>()->GameAccount->heros.first()->name);
  EXPECT_EQ(onServer().list("heros").size(), 1) << "the name is taken";
  confirmName("Second");
  ASSERT_TRUE(waitFor<CreateHeroShow>());
  picture("second hero 5 made", 3);
  EXPECT_EQ(onServer().list("heros").size(), 2);
}

}  // namespace
}  // namespace Kiv
