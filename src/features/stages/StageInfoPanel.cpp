/*
 * Fills the panel that describes one stage and passes the player's taps on to its opener.
 * RefreshView first hides what only one kind of stage uses, then branches: ordinary stages show
 * goals, monsters, rewards and the attempts left, while hidden ones show the key and either map
 * fragments or guards. Both branches share the monster heads, the Go button and its label, so each
 * has to set these itself. OnInitialize must run first, as it finds the account model and measures
 * the picture.
 */
#include "features/stages/StageInfoPanel.h"

#include "config/GameConfigMgr.h"
#include "core/ClassExtentions.h"
#include "core/FuncPanelType.h"
#include "core/IFunctionLocks.h"
#include "core/UtilTools.h"
#include "features/stages/shared/StageBuffPopup.h"
#include "features/stages/StageRules.h"
#include "features/teams/TeamModel.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/common.h"

namespace Kiv::UI {

namespace {

constexpr float panelWidth = 583;
constexpr float buffRow = 50;  // buffs stand below the picture, which makes room
constexpr int mostStars = 3, rewardsInSight = 4;

Tween slide(const Ref<Node>& view, float from, float to, float seconds) {
  auto move = [rect = &Rect::of(*view)](float x) {
    rect->setAnchoredPosition({x, rect->anchoredPosition().y});
  };
  // The view is put at its start at once, so it isn't seen at its resting place before the tween's
  // first step. Only x changes; y is read anew at each step.
  move(from);
  return tween(view, from, to, seconds, move);
}

}  // namespace

void StarCondItem::RefreshView() {
  config = shown();
  // The two condition values fill the placeholders of the translated text.
  if (config) Desc->setText(format(ToLang(config->desc), config->cond1, config->cond2));
}

void StageInfoPanel::OnInitialize() {
  OnTap(BtnClose, {this, [this] { OnPanelHide(); }});
  OnTap(BtnTeam, {this, [this] { OnTeam(stage()); }});
  OnTap(BtnGo, {this, &StageInfoPanel::_OnBattle});
  OnTap(BtnBuffInfo, {this, &StageInfoPanel::ShowBuffInfoPopup});
  ButtonExtentions::ShowRed(BtnTeam, mvc->Find<DeployModel>()->CheckTeamNotFull(DeployType::PVE_POS));
  accountModel = mvc->Find<AccountModel>();
  // Renews the refresh text while the panel stays open; RefreshTimeLabel does nothing as long as
  // an attempt is left.
  timer(this, 60, {this, &StageInfoPanel::RefreshTimeLabel}, {.count = -1});
  NotifyHelper::Send(GameNotifyIds::PANEL_LOADING_COMPLETE, FuncPanelType::QUEST_PANEL_STAGE_INFO);
  // Measured before RefreshViewNormal first changes the height. Measured later, an already
  // shortened picture would be taken for the full one and shrink further with each stage.
  pictureHeight_ = IslandImgNormal->rect().height();
}

void StageInfoPanel::RefreshView() {
  if (!stage()) return;
  bool isHidden = stage()->IsHide;
  Normal->setActive(!isHidden);
  Hide->setActive(isHidden);
  // These three depend on the kind of stage. CheckGoAmount turns on the entry price or the refresh
  // time, showHidden the key price; without this reset a reused panel would keep those of the
  // previous stage.
  ImageEntry->setActive(false);
  RefreshTime->node().setActive(false);
  KeyPay->node().setActive(false);
  if (isHidden)
    RefreshViewHide();
  else
    RefreshViewNormal();
  CheckOpenTeam();
}

void StageInfoPanel::CheckOpenTeam() {
  bool isLocked =
      mvc->Find<IFunctionLocks>()->IsFunctionLocked(FunctionID::FUNCTION_ID_IMPROVEMENT_FORMATION);
  BtnTeam->node().setActive(!isLocked);
}

void StageInfoPanel::ShowBuffInfoPopup() { viewManager()->ShowOnce<StageBuffPopup>()->data = Data(); }

Ref<PopUpAnimPlugin> StageInfoPanel::ShowPopUpAnimation() { return make<StageInfoOpenAnimation>(*this); }
Ref<PopDownAnimPlugin> StageInfoPanel::ShowPopDownAnimation() { return make<StageInfoCloseAnimation>(*this); }

StageInfoOpenAnimation::StageInfoOpenAnimation(MVCViewBase& view) : PopUpAnimPlugin(view) {
  // This panel slides in at full size, so its scale is set to 1 before it moves.
  view.node().setLocalScale(Vec3(1));
}

void StageInfoOpenAnimation::PlayAnim() { playing = slide(view->root(), panelWidth, 0, TWEEN_TIME); }
void StageInfoCloseAnimation::PlayAnim() { playing = slide(view->root(), 0, panelWidth, TWEEN_TIME); }

// An ordinary stage

void StageInfoPanel::RefreshViewNormal() {
  auto row = stage()->configStage;
  StageNameNormal->setText(row->stageName);
  ChapterDescNormal->setText(row->stageDesc);
  ShowPicture(IslandImgNormal, "Background/" + row->bg);

  List<Ref<ConfigQuestStarCond>> conditions;
  if (auto stars = GameConfigMgr::Instance()->FindQuestStarCond(row->starId)) conditions = stars->conds;
  // Without a row for starId the list is empty and no goals are shown; more than three are cut
  // off.
  condItems.Fill(
      *this, GetDependency("UI/Quest/StarCondItem"), StarConds,
      conditions.slice(0, std::min(conditions.size(), mostStars)));
  // Has to follow the Fill above, because it walks the goal cells made there.
  showWonStars();
  showHeads(GetMonsterIds(), Monsters);
  boxes.Show(*this, GetDependency(ItemBoxLayout), RewardsNormal, row->dropId);
  CheckGoAmount();
  int buffs = BuffSlots{BuffIcons, BuffTexts}.ShowBossBuffs(*row).size();
  BtnBuffInfo->node().setActive(buffs > 0);
  // Each buff takes 50 from the picture, down to a third of its height. From 300, two buffs leave
  // 200; five would leave 50, so it stops at 100.
  IslandImgNormal->rect().setHeight(std::max(pictureHeight_ - buffs * buffRow, pictureHeight_ / 3));
}

/// The server only knows how many: which goal earned the second star is open until all three are won.
void StageInfoPanel::showWonStars() {
  enum { Won, Open };
  int stars = stage()->Star;
  // One star or two light only the first goal, three light them all, none lights nothing.
  for (int i = 0; i < condItems.size(); ++i)
    condItems[i]->Star->ChangeClipByIndex(stars == mostStars || (i == 0 && stars > 0) ? Won : Open);
}

void StageInfoPanel::showHeads(const List<std::string>& ids, const Ref<Node>& parent) {
  // The same head cells serve the ordinary and the hidden container, so those already made move to
  // the new parent before Fill reuses them.
  for (const Ref<MonsterHeadItem>& head : heads.all()) head->node().setParent(parent.get(), Place::Local);
  heads.Fill(*this, GetDependency(MonsterHeadItem::LAYOUT), parent, ids);
}

void StageInfoPanel::CheckGoAmount() {
  auto row = stage()->configStage;
  // A limit below 1 means no limit at all. With a limit of 3 and one attempt made, 2 are left; at
  // 0 the stage counts as used up for today.
  int limit = row->challengeTimes, left = limit - AttemptsToday(*accountModel->GameAccount, *row);
  have = limit < 1 || left > 0;
  // The count is held at 0 in the label, even if more attempts are recorded than the limit allows.
  LabelGo->setText(
      limit < 1 ? "TEXT_GO" : format(ToLang("TEXT_QUEST_BTN_GO_TIMES"), std::max(left, 0), limit));
  // The refresh time and the entry price take turns: one shows only while the other is hidden.
  RefreshTime->node().setActive(!have);
  ImageEntry->setActive(have);
  EntryPay->setText(PriceText(Currency::ENERGY, row->entryCostAmount));
  ButtonExtentions::SetGray(BtnGo, !have);
  // Called at once, so the text doesn't wait for the next turn of the timer.
  RefreshTimeLabel();
}

void StageInfoPanel::RefreshTimeLabel() {
  if (!have) RefreshTime->setText(RefreshTimeText());
}

// A hidden stage

void StageInfoPanel::RefreshViewHide() {
  auto place = stage()->configStage;
  auto row = GameConfigMgr::Instance()->FindConfigQuestHiddenOfIslandIdAndLevel(place->island, place->level);
  // The two islands share showHidden and differ in what stands beside it. Both refreshes
  // dereference the row, so the table must have one for this island and level.
  if (place->island == IslandOfGuards) RefreshIsland7(*row);
  if (place->island == IslandOfFragments) RefreshIsland3(*row);
}

void StageInfoPanel::showHidden(const ConfigQuestHidden& row) {
  StageName->setText(row.title);
  ChapterDesc->setText(row.desc);
  ShowPicture(IslandImg, "Background/" + row.bg);
  ShowPicture(ImageKey, IconAddress(GameConfigMgr::Instance()->FindItem(row.keyPay)->icon));
  KeyPay->setText(format("x{0}", row.keyAmount));
  KeyPay->node().setActive(true);
  LabelGo->setText("GO");

  hideBoxes.Show(*this, GetDependency(ItemBoxLayout), Rewards, row.dropId);
  auto window = Rewards->componentAbove<ScrollView>();
  // The list is reused, so a new stage must not inherit how far the last one was scrolled.
  window->setPosition({0, 1});
  // Sideways scrolling is allowed from the fifth reward on; four fit in sight.
  window->horizontal = hideBoxes.size() > rewardsInSight;
}

void StageInfoPanel::RefreshIsland3(const ConfigQuestHidden& row) {
  constexpr Color missing{0.5f, 0.5f, 0.5f, 1};
  showHidden(row);
  HiddenMonstersCont->setActive(false);
  fragmentsObj->setActive(true);
  ShowPicture(HideLevelBg, format("Background/bg_hide_{0}", row.id));
  // Starts with the key; every fragment must then be owned as well. The loop doesn't stop at the
  // first one missing, since each still needs its picture and tint.
  bool hasAll = owns(row.keyPay);
  for (int i = 0; i < row.fragmentPay.size(); ++i) {
    int fragment = row.fragmentPay[i];
    ShowPicture(fragments[i], format("Background/hide_{0}", fragment));
    fragments[i]->setColor(owns(fragment) ? Color(1) : missing);
    hasAll = hasAll && owns(fragment);
  }
  ButtonExtentions::SetGray(BtnGo, !hasAll);
}

void StageInfoPanel::RefreshIsland7(const ConfigQuestHidden& row) {
  showHidden(row);
  HiddenMonstersCont->setActive(true);
  fragmentsObj->setActive(false);
  List<std::string> ids;
  auto firstWave = GameConfigMgr::Instance()->FindConfigShowWaveInfo(row.waveId)->monWave.first();
  // A zero stands for no monster and gets no head.
  for (int monster : firstWave->monsters)
    if (monster != 0) ids.add(std::to_string(monster));
  showHeads(ids, HiddenMonsters);
  // Here the key alone decides the colour of the button; fragments play no part.
  ButtonExtentions::SetGray(BtnGo, !owns(row.keyPay));
}

}  // namespace Kiv::UI
