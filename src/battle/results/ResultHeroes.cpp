/*
 * Shows what heroes gained in a battle: characters on a stage, a panel with filling bars, a popup
 * of unlocked skills and a one-line view per hero. The panel starts from the record after the
 * battle, subtracts the gain to find where each bar begins, turns both amounts into level spans
 * and lets a tween move a BarRun between them. Skills unlocked by practice are gathered in
 * unlockedSkills, which the popup lists. The stage needs two calls in order: RefreshView builds
 * the characters, then ShowHeroes centres and reveals them. The one-line view shares the panel's
 * static lookups.
 */
#include "battle/results/ResultHeroes.h"

#include "assets/HeroConstructer.h"
#include "assets/NpcConstructer.h"
#include "battle/logic/Neighbours.h"
#include "config/GameConfigMgr.h"
#include "config/Lookup.h"
#include "core/AccountModel.h"
#include "core/ClassExtentions.h"
#include "core/GameConstants.h"
#include "core/GameContext.h"
#include "engine/core/class_tables.h"
#include "ui/cells/HeroFace.h"
#include "ui/cells/ItemFace.h"
#include "ui/dialogs/Ask.h"
#include "ui/widgets/ChosenName.h"
#include "ui/widgets/OnTap.h"

ENGINE_CLASS(Kiv::Battle3::UnlockNewSkillData, (), (HeroData, ConfSkill))

namespace Kiv::Battle3 {

// The stage

void BattleResultCameraView::OnInitialize() {
  positions = {pos0, pos1, pos2, pos3};
  // The x values are kept from before anything moves, because ShowHeroes shifts the nodes and must
  // always start from the full row.
  places_ = positions.map([](const Ref<Node>& place) { return place->localPosition().x; });
  clear();
}

void BattleResultCameraView::RefreshView() {
  // The old characters go first, and the places stay hidden until ShowHeroes. Records beyond the
  // number of places get no character: of six records, four places show the first four.
  clear();
  auto heroes = shown();
  for (int i = 0; i < std::min(heroes.size(), positions.size()); ++i) {
    Ref<GameCharacter> actor;
    if (heroes[i]->bIsHero)
      actor = HeroConstructer::NewHeroConstructer(heroes[i], positions[i].get());
    else
      actor = NpcConstructer::NewNpcConstructer(heroes[i].as<DAONPC>(), positions[i].get());
    start(actor->ConstructAsync(), EndWith{actor});
    actors_.add(actor);
  }
}

/// Of an odd number one would stand aside, so the row moves into the middle.
void BattleResultCameraView::ShowHeroes() {
  // An empty range has no minimum or maximum, so the next line must not run without actors.
  if (actors_.empty()) return;
  // Only the occupied places count. With places at -3, -1, 1 and 3 and three actors, left is -3
  // and right is 1; their middle, -1, is subtracted, and the row stands at -2, 0 and 2. Repeated
  // calls give the same result.
  auto [left, right] = std::ranges::minmax(places_.slice(0, actors_.size()));
  for (int i = 0; i < actors_.size(); ++i) {
    positions[i]->setActive(true);
    positions[i]->setLocalPosition(Vec3(places_[i] - (left + right) / 2, 0, 0));
    if (!actors_[i]) continue;
    // Scale is the one part carried over; the rest of the local transform takes its defaults, so
    // the actor stands right on its place.
    actors_[i]->node().setLocal({.scale = actors_[i]->node().localScale()});
    actors_[i]->PlayAnimation("idle");
    actors_[i]->SetLayer(GameConstants::LAYER_AVATAR());
  }
}

/// Once; then they stand idle again.
void BattleResultCameraView::Cheer() {
  for (const Ref<GameCharacter>& actor : actors_)
    if (actor) actor->PlayAnimation("cheer");
}

void BattleResultCameraView::clear() {
  // The list is emptied before the first Destroy, so actors_ no longer refers to characters that
  // are being destroyed.
  for (const Ref<GameCharacter>& actor : std::exchange(actors_, {}))
    if (actor) actor->Destroy();
  for (const Ref<Node>& place : positions)
    if (place) place->setActive(false);
}

void BattleResultCameraView::OnDestroy() {
  clear();
  UIBattleResultCamera::OnDestroy();
}

// Levels

List<Ref<ConfigHeroLevel>> BattleResultHeroInfoPanel::GetHeroLevelConfig(HeroJobCategory job) {
  // A job without a row gives an empty list, and GetHeroLevelInfo then returns an untouched
  // LevelSpan.
  auto row = tables().HeroLevels.orElse(int(job), nullptr);
  return row ? row->levels : List<Ref<ConfigHeroLevel>>();
}

Ref<ConfigOccLevel> BattleResultHeroInfoPanel::GetOccConfig(HeroJob job, int level) {
  auto row = GameConfigMgr::Instance()->FindOccJob(int(job));
  if (!row) return {};
  return row->levels.find([&](const Ref<ConfigOccLevel>& each) { return each->occLvl == level; });
}

// Each row holds the experience for one step, so the steps are summed. With 0, 100 and 200 for
// levels 1 to 3 and exp 150, the sums are 0, 100 and 300: level 2, from 100 to 300. Rows must be
// in ascending order of level.
LevelSpan BattleResultHeroInfoPanel::GetHeroLevelInfo(HeroJobCategory job, int exp, int maxLevel) {
  LevelSpan span;
  int sum = 0;
  for (const Ref<ConfigHeroLevel>& row : GetHeroLevelConfig(job)) {
    sum += row->exp;
    // The upper bound is set only by the row right after the reached level. A hero held at level 2
    // with enough for level 3 skips that row, and row 4 does not match either, so maxExp keeps its
    // initial value.
    if (exp < sum && row->heroLvl == span.level + 1) {
      span.maxExp = sum;
      break;
    }
    if (exp >= sum && row->heroLvl <= maxLevel) {
      span.level = row->heroLvl;
      span.minExp = sum;
    }
  }
  return span;
}

// Unlike hero levels, the rows hold totals, so nothing is summed. With 0, 50 and 120 for levels 1
// to 3, exp 60 gives level 2, from 50 to 120; exactly 50 already counts as level 2. An unknown job
// stays at level 1.
LevelSpan BattleResultHeroInfoPanel::GetOccLevelInfo(HeroJob job, int exp) {
  LevelSpan span{.level = 1};
  auto row = GameConfigMgr::Instance()->FindOccJob(int(job));
  if (!row) return span;
  for (const Ref<ConfigOccLevel>& level : row->levels) {
    if (exp >= level->exp) {
      span.level = level->occLvl;
      span.minExp = level->exp;
    } else if (level->occLvl == span.level + 1) {
      span.maxExp = level->exp;
      break;
    }
  }
  return span;
}

// The last row that the castle has reached decides, so the rows must ascend by level. If the
// castle, its config row or a reached level is absent, the cap stays NO_LIMIT.
int BattleResultHeroInfoPanel::GetHeroLevelLimit() {
  auto account = GameContext::Instance()->Account();
  auto castle = account->GameAccount->builds.find([](const Ref<DAOBuild>& build) {
    return build->configId == int(BUILD_CATEGORY::CASTLE);
  });
  auto row = GameConfigMgr::Instance()->FindBuild(int(BUILD_CATEGORY::CASTLE));
  int cap = LevelSpan::NO_LIMIT;
  if (castle && row)
    for (const Ref<ConfigBuildLevel>& level : row->levels)
      if (level->level <= castle->level) cap = level->heroLvLimit;
  return cap;
}

// What a hero has learned

void BattleResultHeroInfoPanel::RefreshView() {
  ShowLevelInfo();
  if (showOcc())
    ShowOccInfo();
  else
    HideOccInfo();
}

void BattleResultHeroInfoPanel::HideOccInfo() { OccPanel->setActive(false); }

void BattleResultHeroInfoPanel::run(Action<float> step, Action<> done) {
  // The tween waits for its delay, so the old state is drawn at once; otherwise the widgets would
  // show stale values for half a second. The done step then writes exact final values.
  step(0);
  tween(this, 0.0f, 1.0f, ANIM_DURATION, [step](float progress) { step(progress); })
      .delay(ANIM_DELAY_TIME)
      .onDone(done);
}

namespace {

// The bar grows by its horizontal scale; height and depth stay as they were.
void fill(const Ref<Image>& bar, float share) {
  Vec3 scale = bar->node().localScale();
  bar->node().setLocalScale({share, scale.y, scale.z});
}

}  // namespace

void BattleResultHeroInfoPanel::ShowLevelInfo() {
  // The gain can exceed what the record shows, and the start must not fall below zero: with 30 on
  // record and a gain of 50, now becomes 50 and before 0.
  int now = std::max(LevelSpan::ExpOf(*HeroData), ExpAdd), before = now - ExpAdd, cap = GetHeroLevelLimit();
  auto after = GetHeroLevelInfo(HeroData->jobCategory, now, cap);
  BarRun bar(GetHeroLevelInfo(HeroData->jobCategory, before, cap), before, after, now);
  bool isMax = after.maxExp == LevelSpan::NO_LIMIT || now >= after.maxExp;
  // The bar is captured by value because both callbacks run after this method has returned.
  run({this, [this, bar](float progress) { showLevel(bar, progress); }},
      {this, [this, bar, isMax] { endLevel(bar, isMax); }});
}

void BattleResultHeroInfoPanel::showLevel(const BarRun& bar, float progress) {
  // The fraction is cut off, so a gain of 7 reads +3 halfway; endLevel writes the full number.
  TxtAddExp->setText(format("+{0}", int(float(ExpAdd) * progress)));
  SetLevel(*TxtLevel, bar.levelAt(progress));
  HeroLevelUpMark->node().setActive(bar.from.level < bar.levelAt(progress));
  fill(HeroExpProgress, bar.fillAt(progress));
}

// The final level comes from the record, not from the bar. The pattern around the maximum text
// passes through ToLang too, so a language can arrange it differently.
void BattleResultHeroInfoPanel::endLevel(const BarRun& bar, bool isMaxHeroLevel) {
  TxtAddExp->setText(format("+{0}", ExpAdd));
  HeroLevelUpMark->node().setActive(bar.isLevelUp());
  if (isMaxHeroLevel)
    TxtLevel->setText(format(ToLang("{0}({1})"), ToLang("TEXT_MAX"), HeroData->level));
  else
    SetLevel(*TxtLevel, HeroData->level);
  fill(HeroExpProgress, bar.end());
}

void BattleResultHeroInfoPanel::ShowOccInfo() {
  OccPanel->setActive(true);
  HeroOccIcon->ChangeClipByIndex(int(HeroData->jobCategory) - 1);
  auto practice = HeroData->GetWeaponProficiency(int(HeroData->jobCategory));
  auto row = GetOccConfig(HeroData->job, practice->occLevel);
  // The record counts practice within the current level, so the level's threshold is added to get
  // a total. With threshold 50, 10 gathered and a gain of 25, now is 60 and before 35, which lies
  // in the level below: a level-up.
  int now = (row ? row->exp : 0) + practice->occExps, before = std::max(now - OccAdd, 0);
  BarRun bar(GetOccLevelInfo(HeroData->job, before), before, GetOccLevelInfo(HeroData->job, now), now);
  // Skills are offered right after this starts, without waiting for the bar. Taking the lower of
  // the two old levels matters when PrevOccLevel is already the new one: for a rise from 2 to 3
  // with PrevOccLevel 3, the search still begins at 2.
  run({this, [this, bar](float progress) { showPractice(bar, progress); }},
      {this, [this, bar] { endPractice(bar); }});
  // The record may have been brought up to date before the opener has read it.
  offerSkills(
      bar.isLevelUp() ? SkillsUnlockedSince(*HeroData, std::min(PrevOccLevel, bar.from.level)) : List<int>());
}

void BattleResultHeroInfoPanel::showPractice(const BarRun& bar, float progress) {
  TxtAddOcc->setText(format("+{0}", int(float(OccAdd) * progress)));
  HeroOccLevelUpMark->node().setActive(bar.from.level < bar.levelAt(progress));
  HeroOccLevel->setText(ToLang(format("TEXT_OCC_LEVEL_{0}", bar.levelAt(progress))));
  fill(HeroOccProgress, bar.fillAt(progress));
}

void BattleResultHeroInfoPanel::endPractice(const BarRun& bar) {
  TxtAddOcc->setText(format("+{0}", OccAdd));
  HeroOccLevelUpMark->node().setActive(bar.isLevelUp());
  HeroOccLevel->setText(ToLang(format("TEXT_OCC_LEVEL_{0}", bar.to.level)));
  fill(HeroOccProgress, bar.end());
}

void BattleResultHeroInfoPanel::offerSkills(const List<int>& skills) {
  unlockedSkills.clear();
  for (int id : skills) {
    auto row = GameConfigMgr::Instance()->FindSkillLevel(id);
    // Ids without a config row are dropped; if none remains, the panel is hidden.
    if (!row) continue;
    auto skill = unlockedSkills.add(make<UnlockNewSkillData>());
    skill->HeroData = HeroData;
    skill->ConfSkill = row;
  }
  UnlockSkillPanel->setActive(!unlockedSkills.empty());
  if (!unlockedSkills.empty()) showUnlocked();
}

void BattleResultHeroInfoPanel::showUnlocked() {
  for (int i = 0; i < unlockedSkills.size(); ++i) {
    Ref<Node> icon = &UnlockSkillItem->node();
    // The first skill uses the existing item, and each further one gets a copy of it under the
    // same panel.
    if (i > 0) icon = copyNode(*icon, UnlockSkillPanel.get());
    UI::ShowPicture(icon->component<Image>(), "Icon/" + unlockedSkills[i]->ConfSkill->icon);
    icon->moveToBack();
    // Icons start at double size and shrink to normal within 0.3 seconds.
    icon->setLocalScale(Vec3(2));
    scaleTo(icon, Vec3(1), 0.3f);
  }
  OnTap(UnlockSkillPanel->component<Button>(), {this, &BattleResultHeroInfoPanel::showSkillsPopup});
}

void BattleResultHeroInfoPanel::showSkillsPopup() {
  auto request = viewManager()->ShowOnce<BattleUnlockNewSkillPopup>(unlockedSkills);
  // The close handler can be attached only once the popup exists, hence the callback on the
  // request.
  request->onStart = {this, &BattleResultHeroInfoPanel::onSkillsPopupShown};
}

void BattleResultHeroInfoPanel::onSkillsPopupShown(BattleUnlockNewSkillPopup& popup) {
  popup.OnCloseClickHandler = {this, [this](MVCViewBase& view) { viewManager()->CloseView(view); }};
}

// Unlocked skills

void BattleUnlockNewSkillPopup::OnInitialize() {
  OnTap(CloseBtn, {this, [this] { OnCloseClick(); }});
  SkillList->ItemPrototype<BattleSkillUnlockItemRender>();
}

/// As wide as its cells, but at most three and a half of them, so that one sees that there are more.
void BattleUnlockNewSkillPopup::RefreshView() {
  auto skills = shown();
  float cell = float(SkillList->cellWidth), gap = float(SkillList->cellPadiding),
        count = float(skills.size());
  // With cells of 100 and gaps of 10, three skills take 320; four would take 430 but are held to
  // 370, which cuts the last cell.
  Rect::of(SkillList->node()).setWidth(std::min(2 * gap + 3.5f * cell, count * cell + (count - 1) * gap));
  SkillList->Fill(skills);
}

void BattleSkillUnlockItemRender::RefreshView() {
  auto unlocked = shown();
  if (!unlocked) return;
  auto hero = unlocked->HeroData;
  auto skill = unlocked->ConfSkill;
  UI::ShowFace(*hero, IconEye, IconFace, IconHair);
  UI::ShowWeaponSign(ImageJob, hero->jobCategory);
  UI::ShowChosenName(TextName, hero->name);
  UI::ShowPicture(ImageSKillIcon, "Icon/" + skill->icon);
  TextSkillName->setText(ToLang(skill->name));
  TextDesc->setText(mvc->Find<IHeroModel>()->GenerateSkillDescribsion(skill->level, skill->id));
}

}  // namespace Kiv::Battle3

namespace UI::Battle {

void BattleResultHero::OnInitialize() { OnTap(IconFace, {this, &BattleResultHero::OnClick}); }

void BattleResultHero::OnClick() {
  // A tap explains why a hero gained nothing, so with any gain it stays silent. The text depends
  // on whether a larger castle would let heroes grow.
  if (ExpAdd != 0) return;
  Kiv::UI::Ask::Tell(
      mvc->Find<AccountModel>()->WouldHeroesGrowInLargerCastle()
          ? "TEXT_HERO_LEVEL_MAX_TIPS_BATTLE_RESULT"
          : "UI_HERO_ADD_EXP_MAX_LEVEL");
}

void BattleResultHero::RefreshView() {
  auto hero = mvc->Find<AccountModel>()->FindHero(HeroId);
  // For an unknown id the widgets keep what they showed before.
  if (!hero) return;
  auto before = mvc->Find<IHeroModel>()->FindHeroFromRecycle(HeroId, true);
  Kiv::UI::ShowFace(*hero, IconEye, IconFace, IconHair);
  IconJob->ChangeClipByIndex(int(hero->jobCategory));
  // Without an earlier record there is nothing to compare, and the mark stays hidden.
  ImgLvUp->node().setActive(before && before->level < hero->level);
  Kiv::UI::ShowChosenName(LabelName, hero->name);
  SetLevel(*LabelLevel, hero->level);
  MaxMark->setActive(hero->level >= Kiv::Battle3::BattleResultHeroInfoPanel::GetHeroLevelLimit());
  showPractice(*hero);
}

void BattleResultHero::showPractice(const DAOHero& hero) {
  auto practice = hero.GetWeaponProficiency(int(hero.jobCategory));
  auto next = Kiv::Battle3::BattleResultHeroInfoPanel::GetOccConfig(hero.job, practice->occLevel + 1);
  // When no row exists for the next level, the bar is full.
  ImgOccProgress->setFillAmount(next ? ratio(practice->occExps, next->exp) : 1);
  LabelOccAddValue->setText(format("+{0}", OccAdd));
  LabelOccLevel->setText(format("{0}: {1}", ToLang("TEXT_OCC"), practice->occLevel));
}

}  // namespace UI::Battle
