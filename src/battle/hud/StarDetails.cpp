/*
 * Tells what the stars of a stage are given for, in two panels that slide open and shut. The
 * conditions come from the stage's config row and are turned into text by one shared function. One
 * panel looks its conditions up by itself and marks reached stars; the other gets them from its
 * opener before it is registered and adds the player's progress to each line. In both, a tap
 * starts a move, and the fold state changes only when the move ends.
 */
#include "battle/hud/StarDetails.h"

#include "battle/playback/BattleModel.h"
#include "config/GameConfigMgr.h"
#include "engine/core/class_tables.h"
#include "framework/Languages.h"
#include "ui/widgets/OnTap.h"

ENGINE_CLASS(Kiv::Battle3::PVEStarInfo, (), (status))

namespace Kiv::Battle3 {

/// The stage's row, by which the logic counts them. Not every row of a wave repeats it.
Ref<ConfigQuestStar> StarsOf(const BattleModel& battle) {
  auto display = battle.dataProvider->displayInfo.to<BattleStageDisplayInfo>();
  // Battles that are not shown as a stage have no display info of this type, and the result is
  // then null.
  auto stage = display ? display->cfgStageInfo : nullptr;
  return stage ? GameConfigMgr::Instance()->FindQuestStarCond(stage->starId) : nullptr;
}

std::string StarText(const ConfigQuestStarCond& cond) {
  std::string text = ToLang(cond.desc);
  auto filled =
      cond.cond1 != 0 && cond.cond2 != 0
          ? tryFormat(text, cond.cond1, cond.cond2)
          : tryFormat(text, cond.cond1 + cond.cond2);
  // If the text cannot be filled with these numbers, it is shown unfilled.
  return filled ? *filled : text;
}

// In the battle panel

void StageStarDetailPanel::OnInitialize() {
  Content->setActive(false);
  auto row = StarsOf(*mvc->Find<BattleModel>());
  // Without star conditions there is nothing to unfold, so the button is hidden and gets no
  // handler.
  BtnClose->node().setActive(bool(row));
  if (!row) return;
  OnTap(BtnClose, {this, &StageStarDetailPanel::OnClick});
  for (int i = 0; i < Txts.size(); ++i)
    Txts[i]->setText(row->conds.hasIndex(i) ? StarText(*row->conds[i]) : "");
}

void StageStarDetailPanel::OnClick() {
  // The content is switched on before it slides in, but switched off only in arrived(), so it is
  // visible during both moves. As isFold_ stays unchanged until then, a tap during a move aims at
  // the same end again.
  if (isFold_) Content->setActive(true);
  moveTo(root(), Axis::Y, isFold_ ? POS_UNFOLD.y : POS_FOLD.y, TWEEN_TIME, Place::Local)
      .onDone({this, [this, isFold = !isFold_] { arrived(isFold); }});
}

void StageStarDetailPanel::arrived(bool isFold) {
  isFold_ = isFold;
  Content->setActive(!isFold);
  if (auto arrow = BtnClose->node().child("Arrow")) arrow->setLocalScale({isFold ? 1 : -1, 1, 1});
}

void StageStarDetailPanel::UpdateStar(const List<int>& stars) {
  for (int i = 0; i < Icons.size(); ++i) Icons[i]->node().setActive(stars.hasIndex(i) && stars[i] != 0);
}

// With progress

void BattleStarDetailPanel::OnRegister() {
  OnTap(Toggle, {this, &BattleStarDetailPanel::OnClick});
  for (int i = 0; i < Txts.size(); ++i) Txts[i]->setText(conds.hasIndex(i) ? StarText(*conds[i]) : "");
  for (const Ref<UIImageClip>& star : Stars) star->ChangeClipByIndex(0);
  SetDesTextVisible(false);
}

void BattleStarDetailPanel::SetDesTextVisible(bool isVisible) {
  for (const Ref<Text>& text : Txts) text->node().setActive(isVisible);
}

void BattleStarDetailPanel::OnClick() {
  // In this panel isFold_ is true while the texts are shown. It starts false; the first tap moves
  // the content to POS_FOLD, and arrived(true) shows the texts. The next tap hides them before the
  // content moves to POS_UNFOLD.
  if (isFold_) SetDesTextVisible(false);
  moveTo(Ref<Node>(Content), Axis::Y, isFold_ ? POS_UNFOLD.y : POS_FOLD.y, TWEEN_TIME, Place::Local)
      .onDone({this, [this, isFold = !isFold_] { arrived(isFold); }});
}

void BattleStarDetailPanel::arrived(bool isFold) {
  isFold_ = isFold;
  SetDesTextVisible(isFold);
  Toggle->node().setLocalScale({1, isFold ? -1 : 1, 1});
}

// `pos` must be a valid index of Stars and, once there is progress data, of conds; only Txts is
// checked.
void BattleStarDetailPanel::RefreshStar(int pos, const PVEStarInfo& info) {
  Stars[pos]->ChangeClipByIndex(int(info.status));
  // Without data only the star's picture changes, and the text stays as it was.
  if (info.data.none()) return;
  const ConfigQuestStarCond& cond = *conds[pos];
  // Both patterns give the same characters, such as (45%) for health; they differ in whether the
  // number is green too or just its brackets.
  constexpr const char* green = "<color=\"#0BED56\">({0}{1})</color>";
  constexpr const char* greenBrackets = "<color=\"#0BED56\">(</color>{0}{1}<color=\"#0BED56\">)</color>";
  bool isTurns = cond.type == QuestStarCondType::RoundCount || cond.type == QuestStarCondType::RoundCountBoss;
  bool isHealth = cond.type == QuestStarCondType::HeroHpLimit || cond.type == QuestStarCondType::TeamHpLimit;
  if (!isTurns && !isHealth)
    throw Failure(format("a star's condition of kind {0} has no progress to show", int(cond.type)));
  bool isGreen = isTurns ? info.status == PVEStarStatus::Reached : info.data.as<double>() <= cond.cond1;
  if (Txts.all().hasIndex(pos))
    Txts[pos]->setText(
        StarText(cond) + " " + format(isGreen ? green : greenBrackets, info.data, isHealth ? "%" : ""));
}

}  // namespace Kiv::Battle3
