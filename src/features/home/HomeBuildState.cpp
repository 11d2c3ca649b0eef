/*
 * Runs the widgets around a building: the bubble with its lock, timer or yield, the name, the
 * congratulation and a separate countdown. The bubble needs `CompleteAt` before `UpdateStatus`,
 * because the refresh can start production at once and that reads the time. `RefreshStatus`
 * switches the parts off and turns on what the status needs; where something has to be counted it
 * also enables the update hook, and `OnUpdate` then redraws frame by frame. `shownNumber_` links
 * drawing and tapping: it saves needless texts, and `Click` takes it as the yield that lies ready.
 */
#include "features/home/HomeBuildState.h"

#include "assets/CommonEffectMgr.h"
#include "config/GameConfigMgr.h"
#include "core/ConfigConstants.h"
#include "core/UtilTools.h"
#include "features/home/BuildingModel.h"
#include "features/missions/MissionModel.h"
#include "framework/Languages.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyCenter.h"
#include "framework/messages/SoundNotifyArg.h"
#include "framework/ServerClock.h"
#include "ui/widgets/Anchors.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

using enum BUILD_STATUS;
using enum BUILD_CATEGORY;

namespace {

constexpr float shownFrom = 0.2f;     // of the capacity: less is not worth a bubble
constexpr float finestFill = 0.005f;  // a bar is drawn anew for this much
constexpr const char* bouncing = "BuildingState";
constexpr double askAgainAfter = 10;  // seconds, while the server does not call a build finished

struct Place {
  BUILD_CATEGORY category;
  float x, y;
};

// Where the upgrade arrow and the name stand, for the shape of each kind. Others keep the layout's place.
constexpr Place arrows[] = {
    {CASTLE, -13, -123.2f},
    {GUILD, 28.7f, -104.4f},
    {COMBINE, 46.5f, -137.6f},
    {IRON, 13.5f, -102},
    {STONE, 32, -154},
    {WOOD, 54, -157},
    {GOLDMINE, 88, -93.2f},
    {ROTISSERIE, 41.4f, -108.1f},
    {JEWEL, 50, -145},
    {ALTAR, 23.4f, -134.5f},
    {BLACKMARKET, 65.7f, -141.8f},
    {QUEST, -5, -146},
    {ARENA, 43, -150},
    {ACHIEVEMENT, 66.5f, -104},
    {FRIEND, 41, -130},
    {BAG, 15, -134},
    {MAIL, 32.8f, -118.1f},
    {BLACKSMITH, 52, -137.3f},
    {ASTROLOGY, 58, -134}};
constexpr Place names[] = {
    {CASTLE, -23.6f, -18.7f}, {GUILD, 12, 0},           {COMBINE, 7, -7},    {IRON, 11, 0},
    {WOOD, -5, -5},           {GOLDMINE, 40, 10},       {ROTISSERIE, 0, -7}, {JEWEL, -6, -13},
    {ALTAR, -18.9f, -32.9f},  {BLACKMARKET, 0, -11.3f}, {QUEST, -19, -14},   {ARENA, 19.4f, -19},
    {ACHIEVEMENT, 2.2f, 10},  {BAG, 5, -2.3f},          {MAIL, 9, 8},        {BLACKSMITH, 0, -7.3f}};

/// A layout that arranges the widget by a group has the last word.
void put(Node& widget, Vec2 position) {
  widget.setLocalPosition({position, 0});
  markLayout(Rect::of(*widget.parent()));
}

void put(Node& widget, std::span<const Place> places, int category) {
  auto place = std::ranges::find(places, BUILD_CATEGORY(category), &Place::category);
  if (place != places.end()) put(widget, {place->x, place->y});
}

}  // namespace

// The name

void BuildingUIName::SetName(const std::string& name) { NameText->setText(name); }

void BuildingUIName::SetNamePos(int category) { put(NameText->node(), names, category); }

// Shifts the level to the left under a short name, 5 for each character missing from `maxLength`.
// A name of 8 characters lacks 3 and gives -15, one of 11 or more gives 0; a single missing
// character gets -15 instead of -5. It measures the text in `NameText`, so the name must be set
// first.
void BuildingUIName::SetLevelText(int level) {
  int lacking = std::max(maxLength - countCharacters(ToLang(NameText->text())), 0);
  float x = lacking == 1 ? -15 : -5.0f * float(lacking);
  TextLevel->node().setActive(true);
  TextLevel->setText(format(ToLang("Lv.{0}"), level));
  put(TextLevel->node(), {x, -21});
}

void BuildingUIName::SetRedHotState(int count) {
  RedDot->node().setActive(count >= 1);
  OneNumImage->setActive(count == 1);
  TextRedDotNum->node().setActive(count > 1);
  if (count > 1) TextRedDotNum->setText(numberText(int64_t(count)));
}

// The bubble

void HomeBuildState::OnInitialize() {
  buildingModel = mvc->Find<BuildingModel>();
  // The states show either the bar or the background, so both have to take the tap.
  for (const Ref<Node>& place : {Ref<Node>(Progress), Ref<Node>(Bg)})
    OnTap(place, {this, &HomeBuildState::Click});
  OnTap(StateUp, {this, &HomeBuildState::selectBuilding});
  // Turned into seconds, the unit `produceInMine` compares it with: a constant of 30 becomes 1800.
  NextIncomeTime = float(GameConfigMgr::Instance()->GlobalParam(ConfigConstants::MINE_PRODUCE_TIME) * 60);
}

void HomeBuildState::CompleteAt(int64_t mills) {
  // Only a different time lifts the pause between two questions to the server. The same record
  // shown again keeps it.
  if (mills != completeAt_) askAgainAt_ = 0;
  completeAt_ = mills;
}

void HomeBuildState::UpdateStatus(int buildConfigId, int buildLevel, BUILD_STATUS status) {
  config = GameConfigMgr::Instance()->FindBuild(buildConfigId);
  configLvl = BuildingRules::LevelRow(config, buildLevel);
  buildLvl = buildLevel;
  status_ = status;
  RefreshStatus();
}

void HomeBuildState::RefreshStatus() {
  for (const Ref<Node>& part :
       {Ref<Node>(Bg), Ref<Node>(Progress), Ref<Node>(StateUp), Ref<Node>(StateReady), Ref<Node>(StateWork),
        Ref<Node>(StateLock), Ref<Node>(EffectParent)})
    part->setActive(false);
  StateCreate->node().setActive(false);
  // A lock or an offer to build stands still and needs no frames. Only BUILDING and production
  // enable the hook again.
  DisableUpdateHook();
  // No yield equals -1, so the next one is written even if it is the same as before, and until
  // then `Click` has nothing to collect.
  shownNumber_ = -1;
  if (!config || !configLvl) return;
  nameText->setText(config->name);
  if (buildingUIName) buildingUIName->SetActive(buildLvl > 0 || status_ != NORMAL);
  if (buildingUIName && config->levels.size() > 1) buildingUIName->SetLevelText(buildLvl);
  // The name above is kept up to date even while the bubble is hidden. The parts switched off at
  // the start stay off, which is why `Show` needs another refresh to be seen.
  if (isHide) return;

  StateUp->setActive(CanUpgrade());
  StateUpPos(int(config->id));
  if (auto arrow = StateUp->child("Wanted")) arrow->setActive(isUpgradeWanted());
  switch (status_) {
    case BUILDING:
      if (auto next = BuildingRules::NextRow(config, buildLvl)) TotalSeconds = next->time;
      ProgressType->ChangeClipByIndex(0);
      showProgress(true);
      point->setActive(true);
      EnableUpdateHook();
      break;
    case LOCK:
      Bg->setActive(true);
      StateLock->setActive(true);
      break;
    case LOCK_ACTIVE:
      Bg->setActive(true);
      EffectParent->setActive(true);
      PlayLockActive();
      break;
    case CAN_BUILD:
      Bg->setActive(true);
      StateCreate->node().setActive(true);
      break;
    case NORMAL:
      if (buildLvl > 0 && config->type == BUILD_TYPE::RESOURCE) startProduction();
  }
}

// Needs a finished building, a further level and its needs met. At level 0, during work or at the
// highest level there is no next step to offer.
bool HomeBuildState::CanUpgrade() const {
  if (!config || buildLvl == 0 || status_ != NORMAL) return false;
  auto next = BuildingRules::NextRow(config, buildLvl);
  return next && buildingModel->FindNeeds(config, next).met();
}

/// Sooner or later nearly every building can grow: only where it leads on does it catch the eye.
bool HomeBuildState::isUpgradeWanted() const {
  auto missions = mvc->Find<MissionModel>();
  return config->id == CASTLE || (missions && missions->WantsHigher(int(config->id)));
}

void HomeBuildState::StateUpPos(int category) { put(*StateUp, arrows, category); }

// The hook is on only for work and for production, so what is not BUILDING here produces
// something.
void HomeBuildState::OnUpdate() {
  if (!config || !configLvl) return;
  if (status_ == BUILDING)
    countDown();
  else if (config->id == IRON)
    produceInMine();
  else
    ResourceProduce();
}

void HomeBuildState::countDown() {
  int64_t left = BuildingRules::SecondsUntil(completeAt_);
  // This runs in each frame, but `left` is in whole seconds, so the text is made about once a
  // second.
  if (isNewNumber(left)) ProgressText->setText(UITools::formatUITimeHHMMSS(left));
  showFill(BuildingRules::Progress(left, TotalSeconds));
  bounce(false);
  if (completeAt_ >= ServerTimeMills()) return;
  Progress->setActive(false);
  // `askAgainAt_` starts at 0, so the first question goes out at once. Asked at second 100, it is
  // repeated from second 110 on while the status stays BUILDING.
  if (clock().realTime < askAgainAt_) return;
  askAgainAt_ = clock().realTime + askAgainAfter;
  OnTimeComplete(buildInstanceId);
}

void HomeBuildState::startProduction() {
  auto constants = GameConfigMgr::Instance();
  ProgressType->ChangeClipByIndex(int(config->resource));
  // `produceResource` is the yield of an hour: 7200 makes 2 units a second, and `OneResTime` is
  // 0.5 seconds.
  ProducePerSec = configLvl->produceResource / 3600;
  OneResTime = ratio(3600, configLvl->produceResource);
  ProduceCapacity = configLvl->resourceCapacity;
  if (config->resource == Currency::COIN)
    ProduceCycle = constants->GlobalParam(ConfigConstants::GOLD_MINE_CYCLE);
  else if (config->resource == Currency::ENERGY)
    ProduceCycle = constants->GlobalParam(ConfigConstants::ROTISSERIE_CYCLE + buildLvl - 1);
  ProduceCycle = std::max(ProduceCycle, 1);
  // The mine gets no text, since `produceInMine` writes none.
  showProgress(config->id != IRON);
  EnableUpdateHook();
  // Draws at once instead of a frame later. Outside the mine this also renews `ProduceValue`,
  // which `HomeBuild::CanGet` reads.
  OnUpdate();
}

void HomeBuildState::ResourceProduce() {
  // In a finished building `completeAt_` is the moment from which the yield is counted, no longer
  // the end of work.
  int64_t seconds = BuildingRules::SecondsSince(completeAt_);
  ProduceValue = float(BuildingRules::Produced(*configLvl, seconds));
  // A capacity of 50.5 is full at 50, and the yield shows from about 10 on. The ROTISSERIE waits
  // until it is full.
  bool full = ProduceValue >= std::floor(ProduceCapacity);  // only whole units are made
  bool worthIt = config->id == ROTISSERIE ? full : ProduceValue >= shownFrom * ProduceCapacity;
  point->setActive(worthIt);
  bounce(full);
  if (!worthIt) return;

  auto ready = int64_t(ProduceValue);
  if (isNewNumber(ready)) ProgressText->setText(numberText(ready));
  float cycle = OneResTime * float(ProduceCycle);
  // The bar fills once per cycle: 0.5 seconds a unit and a cycle of 20 units make 10 seconds, so
  // after 13 seconds it stands at 0.3. Taking the remainder first keeps the seconds small enough
  // for a float to hold them exactly.
  showFill(full || cycle <= 0 ? 1 : std::fmod(float(seconds % 1'000'000), cycle) / cycle);
}

/// The mine counts hours, and lights up after the first income.
void HomeBuildState::produceInMine() {
  int64_t seconds = BuildingRules::SecondsSince(completeAt_);
  // The capacity is in hours here: 8 hours are full after 28800 seconds.
  float full = 3600 * configLvl->resourceCapacity;
  bool idle = buildingModel->WorkNumIsZero();
  point->setActive(float(seconds) >= NextIncomeTime && !idle);
  showFill(ratio(double(seconds), full));
  bounce(float(seconds) >= full);
}

void HomeBuildState::showProgress(bool withText) {
  Progress->setActive(true);
  Progress->setLocalPosition({0, withText ? 33.3f : 0, 0});
  ProgressText->node().setActive(withText);
}

// Leaves out steps too small to see, so the bar is not redrawn in each frame. The last step is let
// through: from 0.998 to 1 is only 0.002, and without the second condition the bar would never
// close.
void HomeBuildState::showFill(float share) {
  float now = ProgressVal->fillAmount();
  if (std::abs(clamp01(share) - now) >= finestFill || (share >= 1 && now < 1))
    ProgressVal->setFillAmount(share);
}

/// One that is cut off ends as it began.
void HomeBuildState::bounce(bool on) {
  auto animator = point->component<Animator>();
  // Acts only when the state turns. Called in each frame, it would otherwise start the animation
  // over and over.
  if (!animator || animator->enabled() == on) return;
  animator->setEnabled(on);
  animator->play(bouncing);
  animator->step(0);
}

/// What lies ready must be worth a tap.
void HomeBuildState::Click() {
  bool collects = config && config->type == BUILD_TYPE::RESOURCE && status_ == NORMAL && config->id != IRON;
  // `shownNumber_` is the yield last written. The mine writes none and would stay at -1, so it is
  // left out of the test above.
  if (!collects || shownNumber_ >= 1) OnClick();
}

/// The upgrade arrow looks like a button.
void HomeBuildState::selectBuilding() {
  // The building holds the bubble, so the way back is a weak reference; a strong one would keep
  // both alive. It may be gone by now.
  if (auto build = homebuild.lock()) build->OnPointerClick();
}

void HomeBuildState::Hide() {
  isHide = true;
  for (const Ref<Node>& part : {Ref<Node>(Bg), Ref<Node>(StateUp), Ref<Node>(Progress)})
    part->setActive(false);
}

void HomeBuildState::SetNewFunctionActive(bool isActive) {
  // Switching off leaves the background alone, because a lock or an offer to build may be using
  // it.
  if (isActive) Bg->setActive(true);
  NewFunction->node().setActive(isActive);
}

void HomeBuildState::PlayLockActive() {
  // Each refresh in LOCK_ACTIVE comes through here, and the effect must not be loaded again every
  // time.
  if (std::exchange(playLock, true)) return;
  EffectParent->componentOrAdd<EffectLoader>()->Load("Effect/ui-unlock-001");
}

void HomeBuildState::StopLockActive() {
  if (auto loader = EffectParent->component<EffectLoader>()) loader->Unload();
}

void HomeBuildState::PlayLockBreakEffect() {
  // Hung on the parent, because the refresh that follows the unlocking switches `Bg` off and would
  // take the effect with it.
  CommonEffectMgr::Instance()->Play("Effect/ui_unlock_011", Bg->parent(), Vec3(0));
  OnUnlockTips(homebuild.lock());
}

// Congratulations

void HomeBuildingTips::OnInitialize() {
  OnTap(mask, {this, [this] { viewManager()->CloseView(*this); }});
  CurrentLevel->setText(ToLang("TEXT_CURRENT_LEVEL"));
  CommonEffectMgr::Instance()->Play("Effect/ui_congratulation_001", EffectParent, Vec3(0));
}

void HomeBuildingTips::SetInfo(BuildTipsType type, int lv, const std::string& name, int configId) {
  level->setText(numberText(int64_t(lv)));
  tipsName->setText(name);
  // Level 1 counts as new even if the caller says LEVEL_UP. `NewUnlockBuild` then fills in the
  // icon and the name.
  bool isNew = type == BuildTipsType::CONGRATULATIONS || lv == 1;
  NewBuild->setActive(isNew);
  LevelUp->setActive(!isNew);
  UpObj->setActive(!isNew);
  if (isNew) return NewUnlockBuild(configId);
  auto icon = LevelUp->child("BuildIcon");  // not all content has one
  auto row = BuildingRules::LevelRow(GameConfigMgr::Instance()->FindBuild(configId), lv);
  if (icon && row) ShowIcon(icon->component<Image>(), row->icon);
}

void HomeBuildingTips::NewUnlockBuild(int configId) {
  auto kind = GameConfigMgr::Instance()->FindBuild(configId);
  if (auto row = BuildingRules::LevelRow(kind, 1)) ShowIcon(BuildIcon, row->icon);
  if (kind) TextName->setText(kind->name);
  NotifyCenter::Instance()->Send(GameNotifyIds::SCENE_PLAYSFX, make<SoundNotifyArg>("Audio/Kiv_SE004"), true);
}

// The countdown

void HomeBuildProgress::OnInitialize() {
  isNotify = false;
  EnableUpdateHook();
}

void HomeBuildProgress::OnUpdate() {
  int64_t left = BuildingRules::SecondsUntil(CompleteAt);
  LabelTime->setText(UITools::formatUITimeHHMMSS(left));
  ImgProgress->setFillAmount(BuildingRules::Progress(left, TotalSeconds));
  if (CompleteAt < ServerTimeMills()) {
    // Reported once, unlike in the bubble, which keeps asking. From here on the view no longer
    // follows the building either.
    if (!std::exchange(isNotify, true)) OnTimeComplete(BuildId);
    return;
  }
  // A position of exactly zero is taken as not placed yet, and the view stays where it is. It also
  // keeps its last place when the canvas yields none.
  if (!HomeBuild || !SceneCanvas || HomeBuild->position() == Vec3(0)) return;
  if (auto place = PlaceOnCanvas(HomeBuild->toWorld(Anchor), SceneCanvas))
    Rect::of(node()).setAnchoredPosition(*place);
}

}  // namespace Kiv::UI
