/*
 * Runs the making of a hero: it builds a stage with a model, opens the panels for job, looks and
 * name, and sends the finished record to the server. The panels call back with each choice, which
 * goes into the record before the model is built again from it. There is a record for each gender,
 * and heroMaker->hero is the one on show, so whatever calls hero() needs openStage to have run.
 * isFirstHero decides whether steps unlock in order, whether the story is told and where the
 * player goes once the server has answered.
 */
#include "features/creation/CreateController.h"

#include "assets/DisplaySequence.h"
#include "config/GameConfigMgr.h"
#include "core/GameConstants.h"
#include "core/HeroJobExtention.h"
#include "features/creation/CreateHeroBody.h"
#include "features/creation/CreateHeroJob.h"
#include "features/creation/CreateInputNameConfirm.h"
#include "features/creation/CreationRules.h"
#include "features/creation/shared/CreateHeroPanel.h"
#include "features/creation/shared/CreateHeroShow.h"
#include "features/guide/shared/FirstBattles.h"
#include "features/heroes/HeroModel.h"
#include "features/tracking/shared/TrackEvents.h"
#include "framework/assets/ResourceManager.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/scenes/MVCScene.h"

namespace Kiv::Controllers {

using namespace GameNotifyIds;
using Battle3::TimelineEventGroupType;

constexpr const char* stageAddress = "Hero/Character/CreateShowCase";
constexpr int openingDrama = 1101001;

void CreateController::OnRegister() {
  notifier->AddNotify(S2C_HERO_CREATE, {this, &CreateController::HeroCreateResponse});
  accountModel = mvc->Find<AccountModel>();
  // Set once and not again when the account gains a hero, so HeroCreateResponse can still tell
  // that this was the first.
  isFirstHero = accountModel->GameAccount->heros.empty();
  auto jump = mvc->scene().as<MVCScene>()->SceneParams().to<Ref<ConfigJumpPoint>>();
  // A player with heroes sees them first, unless the jump's level1 is 2. Without a jump the
  // pointer is null and the list is shown.
  if (isFirstHero || (jump && jump->level1 == JUMP_TO_CREATE_HERO))
    AddStartup(*mvc.lock(), this);
  else
    showOwnHeroes();
}

// The player's heroes

void CreateController::showOwnHeroes() {
  viewManager->ShowOnce<CreateHeroShow>()->onStart = {this, &CreateController::CreateHeroShowDone};
}

void CreateController::CreateHeroShowDone(CreateHeroShow& panel) {
  panel.OnBack = {this, &CreateController::BackToPrevScene};
  panel.OnAdd = {this, &CreateController::addHero};
}

void CreateController::addHero() {
  viewManager->CloseView<CreateHeroShow>();
  start(Startup(), EndWith{this});
}

void CreateController::GoBack() {
  // The first hero has no list of others to go back to.
  if (isFirstHero) return;
  viewManager->CloseView<CreateHeroJob>();
  viewManager->CloseView<CreateHeroBody>();
  showOwnHeroes();
}

// The stage

Task<> CreateController::Startup() {
  // Stage and records are made once. Coming here again through addHero finds the model, with the
  // looks and gender it last had.
  if (!heroMaker) co_await openStage();
  heroMaker->SetLayer(GameConstants::LAYER_MODEL());
  co_await act(TimelineEventGroupType::CreateShowup);
  ShowMainPanel();
}

Task<> CreateController::openStage() {
  // The records have to exist before the builder, which takes the male one below; so the man is on
  // show first.
  RandomHeroData();
  co_await ResourceManager::LoadAssets({stageAddress}, ActorAssetProvider::cache());
  showHeroSpace = ActorAssetProvider::GetAsset<Template>(stageAddress)->build();
  heroCase = showHeroSpace->child("Camera/Background/ActorCase");
  camera = showHeroSpace->child("Camera")->component<Camera>();
  heroMaker = HeroConstructer::NewHeroConstructer(maleHeroData, heroCase.get());
  // act() looks for this component and plays nothing without it.
  heroMaker->node().add<DisplaySequence>();
  heroMaker->node().setLocalPosition({});
  co_await heroMaker->ConstructAsync();
}

/// The first hero begins with the first look; for later ones one number picks a look of each gender.
void CreateController::RandomHeroData() {
  auto looksOf = [](CharacterGender gender) {
    return GameConfigMgr::Instance()->FindConfigCreateHeroRandomShapeOfSex(int(gender)).size();
  };
  // The upper bound is excluded, as RandomHeroShape needs for its index. With 3 male and 4 female
  // looks the number is 1 to 11; a 7 gives the male look 7 % 3 = 1 and the female look 7 % 4 = 3.
  int look =
      isFirstHero ? 0 : randomInt(1, looksOf(CharacterGender::MALE) * looksOf(CharacterGender::FEMALE));
  maleHeroData = makeRecord(CharacterGender::MALE, look);
  femaleHeroData = makeRecord(CharacterGender::FEMALE, look);
}

Ref<DAOHero> CreateController::makeRecord(CharacterGender gender, int look) const {
  auto record = make<DAOHero>();
  record->gender = gender;
  record->level = 1;
  // Options count from 1, so these are the first of each. They stay if the gender has no
  // configured looks; the check below also keeps the remainder from dividing by zero.
  record->face = record->skin = record->hair = record->hairColor = record->eye = record->eyeColor = 1;
  auto looks = GameConfigMgr::Instance()->FindConfigCreateHeroRandomShapeOfSex(int(gender));
  if (!looks.empty()) WearShape(*record, *looks[look % looks.size()]);
  // Both records begin in the same category; ChangeGender keeps them in step later.
  mvc->Find<HeroModel>()->UpdateHeroJob(*record, HeroJobCategory::JOB_SAMURAI);
  return record;
}

void CreateController::RandomHeroShape(const Ref<DAOHero>& record, int sex) {
  auto looks = GameConfigMgr::Instance()->FindConfigCreateHeroRandomShapeOfSex(sex);
  // Index 0 is left out, so with one look or none the record stays as it is.
  if (looks.size() > 1) WearShape(*record, *looks[randomInt(1, looks.size())]);
}

// The steps

void CreateController::ShowMainPanel() {
  // A panel that is already open is set up at once, a new one only when its request completes.
  if (auto open = viewManager->FindView<CreateHeroPanel>()) return OnMainPanelShown(*open);
  viewManager->ShowOnce<CreateHeroPanel>()->onComplete = {this, &CreateController::OnMainPanelShown};
}

void CreateController::OnMainPanelShown(CreateHeroPanel& panel) {
  panel.isFirst(isFirstHero);
  panel.OnShowAnimation = {this, &CreateController::ShowAnimation};
  ShowJobPanel();
}

void CreateController::GotoCreateStep(int step) {
  if (step < CreateStep::Leave || step > CreateStep::Name) return;
  // Leaving and the job step come before the isOpen check and set no bit, as neither depends on an
  // earlier step.
  if (step == CreateStep::Leave) return GoBack();
  if (step == CreateStep::Job) return ShowJobPanel();
  if (!isOpen(step)) return;
  // Noted before the panel opens, so that showOpenSteps finds the following step unlocked.
  stepRecord |= 1u << step;
  if (step != CreateStep::Name)
    start(ShowHeroStyleAndColorPanel(step), EndWith{this});
  else if (isFirstHero)
    tellStory();
  else
    ShowSetNamePanel();
}

/// Of the first hero no step is left out.
bool CreateController::isOpen(int step) const {
  // A step is open once the one before it was reached. The record starts as 1, so step 1 is open;
  // reaching it makes the record 3, which opens step 2 but not step 3, whose test needs bit 2.
  return !isFirstHero || step == CreateStep::Job || (stepRecord & (1u << (step - 1)));
}

void CreateController::showOpenSteps(const List<Ref<UIToggle>>& steps) const {
  for (int step = 0; step < steps.size(); ++step) {
    steps[step]->showsState = true;
    steps[step]->setInteractable(isOpen(step));
  }
}

void CreateController::ShowJobPanel() {
  viewManager->CloseView<CreateHeroBody>();
  auto request = viewManager->ShowOnce<CreateHeroJob>(heroMaker);
  request->onStart = {this, &CreateController::OnJobPanelShown};
}

void CreateController::OnJobPanelShown(CreateHeroJob& panel) {
  panel.OnGotoCreateSetp = {this, &CreateController::GotoCreateStep};
  panel.ChangeJobCategory = {this, &CreateController::ChangeJobCategory};
  panel.ChangeJob = {this, &CreateController::ChangeJob};
  panel.ChangeSex = {this, &CreateController::ChangeGender};
  panel.JobLockAb = {this, [this] { ShowPopupMsg("TEXT_HERO_JOBLOCK"); }};
  panel.heroMaker = heroMaker;
  showOpenSteps(panel.OccToggle);
}

Task<> CreateController::ShowHeroStyleAndColorPanel(int step) {
  viewManager->CloseView<CreateHeroJob>();
  auto request = viewManager->ShowOnce<CreateHeroBody>(heroMaker);
  request->onStart = {this, &CreateController::OnStyleAndColorPanelShown};
  // The step can be shown only on a view that is there; if the request ends without one, nothing
  // more is done.
  co_await request->Done();
  if (!request->view) co_return;
  request->view->RefreshPanel(step);
  showOpenSteps(request->view->OccToggle);
}

void CreateController::OnStyleAndColorPanelShown(CreateHeroBody& panel) {
  panel.OnChangeFaceStyle = {this, &CreateController::ChangeFaceStyle};
  panel.OnChangeSkinColor = {this, &CreateController::ChangeSkinColor};
  panel.OnChangeHairStyle = {this, &CreateController::ChangeHairStyle};
  panel.OnChangeHairColor = {this, &CreateController::ChangeHairColor};
  panel.OnChangeEyeStyle = {this, &CreateController::ChangeEyeStyle};
  panel.OnChangeEyeColor = {this, &CreateController::ChangeEyeColor};
  panel.OnChangeGender = {this, &CreateController::ChangeGender};
  panel.OnGotoCreateSetp = {this, &CreateController::GotoCreateStep};
  panel.heroMaker = heroMaker;
}

void CreateController::tellStory() {
  // Added before the drama is asked for, so its end can't be missed. DramaComplete removes it, or
  // a later pause would open the name panel again.
  notifier->AddNotify(CLIENT_BATTLE_PAUSE, {this, &CreateController::DramaComplete});
  trackStory(NSThirdSDK::ToturialState::Start);
  notifier->SendNotify(PLAY_DRAMA, openingDrama);
}

void CreateController::DramaComplete() {
  trackStory(NSThirdSDK::ToturialState::Complate);
  notifier->Remove(CLIENT_BATTLE_PAUSE);
  ShowSetNamePanel();
}

void CreateController::trackStory(NSThirdSDK::ToturialState state) {
  constexpr int version = 4, node = 1100;
  notifier->SendNotify(TRACK_EVENT, NSThirdSDK::TrackEventToturialNode::New(version, node, int(state)));
}

// The name

void CreateController::ShowSetNamePanel() {
  auto request = viewManager->ShowOnce<CreateInputNameConfirm>(int(hero()->gender));
  request->onStart = {this, &CreateController::OnSetNameShown};
}

void CreateController::OnSetNameShown(CreateInputNameConfirm& panel) {
  panel.OnClosePop = {this, [this] { viewManager->CloseView<CreateInputNameConfirm>(); }};
  panel.OnConfirm = {this, &CreateController::OnCreateConfirm};
}

void CreateController::OnCreateConfirm(const std::string& name) {
  if (name.empty()) return;
  // Compares with the account's own heroes only. On a match the panel stays open, so that another
  // name can be tried.
  if (accountModel->GameAccount->heros.any([&](const Ref<DAOHero>& own) { return own->name == name; }))
    return notifier->SendNotify(SCENE_SHOWPOPMSG, "TEXT_HERONAME_EXIST");
  hero()->name = name;
  notifier->SendNotify(C2S_HERO_CREATE, hero());
  viewManager->CloseView<CreateInputNameConfirm>();
}

void CreateController::HeroCreateResponse() {
  if (!isFirstHero) return GoBack();
  viewManager->CloseView<CreateHeroBody>();  // or he could be made twice
  GoToFirstBattleOrHome(*this);
}

// The choices

void CreateController::ChangeGender(CharacterGender gender) {
  if (gender == hero()->gender) return;
  auto other = hero()->gender == CharacterGender::MALE ? femaleHeroData : maleHeroData;
  // The hidden record still has the category it had when it was last on show, so a change made
  // since then is carried over before the switch.
  if (other->jobCategory != hero()->jobCategory)
    mvc->Find<HeroModel>()->UpdateHeroJob(*other, hero()->jobCategory);
  heroMaker->hero = other;
  start(ChangeGenderAction(gender), EndWith{this});
}

Task<> CreateController::ChangeGenderAction(CharacterGender gender) {
  // Held in a variable so that it lasts until the task ends, through both the rebuild and the
  // sequence.
  auto closed = gate().close(this);
  // ChangeGender has already swapped the records, so this repeats what the record says. Called
  // alone, it would change the gender of the record on show.
  hero()->gender = gender;
  co_await rebuild();
  heroCase->setLocalEuler({0, 180, 0});
  co_await act(TimelineEventGroupType::CreateShowup);
}

void CreateController::ChangeJobCategory(HeroJobCategory category) {
  if (category == hero()->jobCategory) return;
  // Takes the first open job in the order of GetJobs; if none is open, no job is assigned here.
  auto first = HeroJobExtention::GetJobs(category).find([this](const auto& job) {
    return IsJobAvaliavle(job->occupation);
  });
  if (first) hero()->job = first->occupation;
  start(ChangeJobCategoryProcess(category), EndWith{this});
}

Task<> CreateController::ChangeJobCategoryProcess(HeroJobCategory category) {
  auto closed = gate().close(this);
  // Has to come before the rebuild, which builds from the record.
  mvc->Find<HeroModel>()->UpdateHeroJob(*hero(), category);
  co_await rebuild();
  co_await act(TimelineEventGroupType::CreateShowup);
}

// A job of another category, or one that isn't open, is ignored. The model is not rebuilt, as it
// is for a new category.
void CreateController::ChangeJob(HeroJob job) {
  bool isOfCategory = HeroJobExtention::GetJobs(hero()->jobCategory).any([job](const auto& each) {
    return each->occupation == job;
  });
  if (isOfCategory && IsJobAvaliavle(job)) hero()->job = job;
}

bool CreateController::IsJobAvaliavle(HeroJob job) const { return IsJobOpen(job); }

void CreateController::changeLook(int& part, int id) {
  // The exchange stores the new id and returns the old one: going from 2 to 5 rebuilds the model,
  // tapping 2 again does not.
  if (std::exchange(part, id) != id) start(rebuild(), EndWith{this});
}

Task<> CreateController::rebuild() {
  co_await heroMaker->ConstructAsync();
  // Set after every build, as Startup does after the first.
  heroMaker->SetLayer(GameConstants::LAYER_MODEL());
}

void CreateController::ShowAnimation() { start(PlayHeroLeisure(), EndWith{this}); }

Task<> CreateController::PlayHeroLeisure() {
  auto closed = gate().close(this);
  co_await act(TimelineEventGroupType::Interactive);
}

Task<> CreateController::act(TimelineEventGroupType scene) {
  if (auto sequence = heroMaker->node().component<DisplaySequence>()) co_await sequence->PlaySequence(scene);
}

}  // namespace Kiv::Controllers
