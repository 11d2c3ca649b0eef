#include "tests/support/client/NewcomerTest.h"

#include "battle/hud/BattleUIController.h"
#include "features/creation/CreateHeroBody.h"
#include "features/creation/CreateHeroJob.h"
#include "features/creation/CreateInputNameConfirm.h"
#include "features/guide/panels/GuideHand.h"
#include "features/guide/steps/DramaSteps.h"
#include "features/guide/steps/TargetSteps.h"
#include "features/home/HomeBuildState.h"
#include "tests/support/client/Reach.h"
#include "ui/dialogs/CommonConfirmDialog.h"
#include "ui/dialogs/Popups.h"
#include "ui/widgets/CameraBlurEffect.h"

using namespace Kiv;

namespace {

Vec2 onScreen(Node& widget) { return Canvas::toScreen(widget.position(), Rect::of(widget)); }

}  // namespace

NewcomerTest::NewcomerTest() { world.makesNewcomers = true; }

void NewcomerTest::prepareScreen() {
  if (isDrawn) DrawnClientTest::prepareScreen();
}

// Where he is

Ref<NewbieGuideController> NewcomerTest::runner() {
  return mvc() ? mvc()->Find<NewbieGuideController>() : nullptr;
}

NewcomerTest::Place NewcomerTest::place() {
  auto guide = runner();
  return guide && guide->mainLine ? Place{guide->mainLine->id, guide->currentScriptIndex} : Place{};
}

bool NewcomerTest::hasHad(int lesson) {
  return runner() && mvc()->Find<NewbieGuideModel>()->CheckNewbieGuideComplete(lesson);
}

void NewcomerTest::expectFreeScreen() {
  EXPECT_FALSE(mvc()->Find<NewbieGuideModel>()->IsNewbieGuiding());
  for (const Ref<Node>& part : runner()->parent->children())
    EXPECT_EQ(part->active(), part->name == "CameraUI") << part->path();
  for (const Ref<Rect>& widget : all<Rect>(true))
    EXPECT_FALSE(widget->node().standsFor) << widget->node().path();
  EXPECT_FALSE(findNode("GuideCamera"));
  EXPECT_TRUE(all<CameraBlurEffect>().empty());
}

// What he does

bool NewcomerTest::followUntil(const std::function<bool()>& condition, double seconds) {
  constexpr double glance = 0.2;
  for (double left = seconds; left > 0; left -= glance) {
    if (until(condition, glance)) return true;
    if (!gate().closed()) act();
  }
  return condition();
}

bool NewcomerTest::followToTheEnd() {
  return followUntil([this] { return hasEnded(); });
}

bool NewcomerTest::act() {
  return logIn() || agree() || hearNews() || listen() || followPanel() || followHand() || makeHero() ||
         strike();
}

bool NewcomerTest::touch(const Ref<Node>& node, const std::string& what) {
  if (!node || !placeToTouch(*node)) return false;
  beforeActing(what);
  if (auto at = node ? placeToTouch(*node) : Opt<Vec2>()) app->tap(*at);
  return true;
}

bool NewcomerTest::logIn() {
  if (auto news = view<AnnouncementPanel>()) return touch(&news->BtnClose->node(), "");
  auto button = loginButton();
  return button && touch(&button->node(), "");
}

/// Questions stand above the guide.
bool NewcomerTest::agree() {
  auto question = view<CommonConfirmDialog>();
  if (question) touch(question->node().descendant("ButtonOk"), "");
  return question || view<CommonPopMsg>();
}

/// Of a building. During a lesson it is Pip who points at it.
bool NewcomerTest::hearNews() {
  auto news = place() == Place{} ? view<HomeBuildingTips>() : nullptr;
  return news && touch(news->node().child("mask"), "");
}

bool NewcomerTest::makeHero() {
  if (auto name = view<CreateInputNameConfirm>()) return touch(&name->BtnConfirm->node(), "name");
  if (auto looks = view<CreateHeroBody>())
    return touch(&looks->BtnConfirm->node(), format("looks {0}", looks->crtStep));
  auto job = view<CreateHeroJob>();
  return job && touch(&job->BtnNext->node(), "job");
}

/// He reads each line to its end.
bool NewcomerTest::listen() {
  auto line = [](const Ref<ConfigDrama>& row) { return format("line {0}", row->id); };
  if (auto talk = view<CommDrama>()) {
    if (talk->state == DramaState::Selecting)
      touch(talk->optionItems.first()->root(), line(talk->currentRecord));
    else if (talk->state == DramaState::PlayComplete)
      touch(&talk->Bg->node(), line(talk->currentRecord));
    return true;
  }
  if (auto story = view<PictureDrama>()) {
    if (story->currentRecord && !story->isPlaying) touch(&story->Bg->node(), line(story->currentRecord));
    return true;
  }
  auto gifts = view<CommDramaReward>();
  if (gifts && !gifts->rewards.empty()) touch(&gifts->rewards.last()->box->ImgIcon->node(), "gifts");
  return bool(gifts);
}

/// Exactly where the finger points, or where it would: that it points at its target is part of each test.
bool NewcomerTest::followPanel() {
  auto step = runner() ? runner()->curentScript.to<NewbieGuidePanelScriptPoint>() : nullptr;
  if (!step || !step->IsActive()) return false;
  beforeActing(format("lesson {0} step {1:D2}", place().lesson, place().step));
  Vec2 at = onScreen(*step->panel->NoviceGuide_02);  // held here, the panel would outlive its scene
  app->press(at);
  if (step->panel.is<NewbieGuideLongPressPanel>()) wait(1.2);
  app->release(at);
  return true;
}

bool NewcomerTest::followHand() {
  auto hands = all<GuideDragHand>();
  if (hands.empty()) return false;
  beforeActing(format("lesson {0} step {1:D2}", place().lesson, place().step));
  drag(onScreen(*hands.first()->begin), onScreen(*hands.first()->end));
  return true;
}

bool NewcomerTest::strike() {
  auto hud = mvc() ? mvc()->Find<Battle3::BattleUIController>() : nullptr;
  if (!hud || hud->IsInputComplete) return false;
  auto slot = findNode("SkillSlot0");
  return slot && touch(slot->descendant("Icon"), "");
}
