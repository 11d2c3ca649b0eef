/*
 * Fills the achievement pop-up, its list cells and the pop-up with the whole score ladder from
 * AchievementModel. Choosing a tab fetches the rows of one type, sorts them and fills the
 * scroller; a cell then looks up the player's record for its row and shows the level that comes
 * next. Claims go the other way: a tap in a cell reaches the pop-up, which passes the achievement
 * and the level on through its own action. No record is changed here, so the screen follows a
 * claim only once UpdateAchievement or UpdateAchievementScore is called.
 */
#include "features/missions/AchievementPopup.h"

#include "config/GameConfigMgr.h"
#include "core/ClassExtentions.h"
#include "engine/core/class_tables.h"
#include "framework/GameSetting.h"

ENGINE_CLASS(Kiv::UI::AchievementItem, (), ())
ENGINE_PROPERTIES(Kiv::UI::AchievementItem, ((nextLevel)))

namespace Kiv::UI {

namespace {

void showIcon(const Ref<Image>& image, const Ref<ConfigReward>& reward) {
  // A reward without an icon name gets the picture "Icon/null", so the path never ends at the
  // slash.
  std::string icon(trimmed(GameConfigMgr::Instance()->FindRewardIcon(reward)));
  ShowPicture(image, "Icon/" + (icon.empty() ? AchievementPopup::NULL_IMAGE : icon));
}

std::string textOf(const ConfigAchievementLevel& level, const std::string& key) {
  // The 0 takes up {0}, so that param1 to param4 answer to {1} to {4} in the translated text.
  return format(ToLang(key), 0, level.param1, level.param2, level.param3, level.param4);
}

}  // namespace

// The pop-up

void AchievementPopup::OnInitialize() {
  OnTap(BtnClose, {this, [this] { onClose(); }});
  OnTap(BtnInfo, {this, [this] { onInfo(); }});
  OnTap(BtnReceive, {this, [this] { onClaimScoreReward(); }});
  model = mvc->Find<AchievementModel>();

  toggles = PanelToggle->componentsBelow<UIToggle>();
  toggleMgr = make<ToggleMgr>(toggles);
  toggleMgr->OnActive = {this, &AchievementPopup::OnToggleTriggered};
  toggles.last()->node().setActive(false);

  Scroller->ItemPrototype<AchievementItem>();
  Scroller->OnItemInit.set({this, &AchievementPopup::OnScrollerItemInit});
  Scroller->OnItemActive.set({this, &AchievementPopup::OnScrollerItemActived});
  SetupScorePanel();
  // The tab handler reads the model and fills the scroller, so both have to be set up before the
  // first tab is made active.
  toggleMgr->Active(toggles.first());
  if (auto scroller = Scroller->Scroller()) scroller->vertical = false;
}

void AchievementPopup::OnPopupDone() {
  if (auto scroller = Scroller->Scroller()) scroller->vertical = true;
}

void AchievementPopup::OnToggleTriggered(const Ref<UIToggle>&, int index) {
  // Tabs count from 0 and types from 1: tab 0 lists type 1.
  currentAchievements = model->GetAchievementByType(index + 1);
  currentAchievements.sort([this](const Ref<ConfigAchievement>& a, const Ref<ConfigAchievement>& b) {
    return SortAchievement(*a, *b) < 0;
  });
  Scroller->Fill(currentAchievements);
}

int AchievementPopup::SortAchievement(const ConfigAchievement& a, const ConfigAchievement& b) const {
  struct Place {
    bool claimable = false;
    // An achievement without a record keeps these defaults and ranks like one whose first level is
    // still open.
    int next = 0;  // -1 when all is claimed
  };
  auto placeOf = [this](const ConfigAchievement& row) {
    auto record = model->GetAchievement(row.id);
    if (!record) return Place();
    // With 3 levels, claimedLevel 0 gives 1, and claimedLevel 2 gives -1 because 2 < 2 fails.
    int next = record->claimedLevel < row.levels.size() - 1 ? record->claimedLevel + 1 : -1;
    // A record may still be marked complete after its last level, so next is tested as well.
    return Place{record->complete && next >= 0, next};
  };
  Place first = placeOf(a), second = placeOf(b);
  if (first.claimable != second.claimable) return first.claimable ? -1 : 1;
  if (first.next != second.next) return first.next > second.next ? -1 : 1;
  // The id settles ties, which keeps the order the same each time the tab is filled.
  return a.id < b.id ? -1 : int(a.id > b.id);
}

void AchievementPopup::UpdateAchievement(int id) {
  // Only the cell is drawn again. The list is not sorted anew, so the row keeps its place until
  // its tab is next triggered.
  Scroller->RefreshItem(currentAchievements.indexWhere([&](const Ref<ConfigAchievement>& each) {
    return each->id == id;
  }));
}

void AchievementPopup::SetTableRedDot(int type, bool active) {
  // Type 1 is toggle 0. A type without a tab is ignored.
  if (!toggles.hasIndex(type - 1)) return;
  if (auto dot = toggles[type - 1]->node().child("RedDot")) dot->setActive(active);
}

void AchievementPopup::OnScrollerItemInit(IUIScrollItem& item) {
  // The cast holds because OnInitialize gives this scroller AchievementItem as its only prototype.
  static_cast<AchievementItem&>(item).onAchievemtClaim = {this, &AchievementPopup::OnItemReciveReward};
}

/// The next step of the ladder, or the last one when all are claimed.
void AchievementPopup::SetupScorePanel() {
  const auto& rows = model->achievementScores();
  // The parent is the whole score panel with its rewards and button, not just the bar.
  PanelScoreProgrese->parent()->setActive(!rows.empty());
  if (rows.empty()) return;
  int score = model->GetScore(), claimed = model->claimedScoreLevel();
  // With 5 steps, claimed -1 gives step 0, and claimed 4 gives min(5, 4) = 4. Then next equals
  // claimed, which is how the button and the caption below know that the ladder is finished.
  int next = std::min(claimed + 1, rows.size() - 1);
  const auto& row = rows[next];
  SetProgress(PanelScoreProgrese, ImgScoreProg, ratio(score, row->score));
  TxtScoreProg->setText(format("{0}/{1}", score, row->score));
  SetReward(SafeReward(row->rewards, 0), ImgScoreRwd1, TxtScoreRwd1);
  SetReward(SafeReward(row->rewards, 1), ImgScoreRwd2, TxtScoreRwd2);
  SetReward(SafeReward(row->rewards, 2), ImgScoreRwd3, TxtScoreRwd3);
  BtnReceive->setInteractable(claimed < next && score >= row->score);
  if (auto caption = node().child("ImgBg/ScoreRewardPanel/Next"))
    caption->component<Text>()->setText(
        ToLang(claimed < next ? "The next step brings" : "The last step brought"));
}

void AchievementPopup::SetProgress(const Ref<Node>& parent, const Ref<Image>& content, float progress) {
  Vec4 edges = content->rect().edges();
  // Only this edge moves. In a parent 200 wide, a progress of 0.25 sets it to -50, and 1.4 is cut
  // to 1 and sets it to -200.
  edges.z = -Rect::of(*parent).width() * std::clamp(progress, 0.0f, 1.0f);
  content->rect().setEdges(edges);
}

Ref<ConfigReward> AchievementPopup::SafeReward(const List<Ref<ConfigReward>>& rewards, int index) {
  return rewards.hasIndex(index) ? rewards[index] : nullptr;
}

void AchievementPopup::SetReward(
    const Ref<ConfigReward>& reward, const Ref<Image>& image, const Ref<Text>& text) {
  // Image and amount share this parent, so a missing reward hides its whole slot.
  image->node().parent()->setActive(bool(reward));
  if (!reward) return;
  showIcon(image, reward);
  text->setText(std::to_string(reward->rewardAmount));
}

// Its cells

void AchievementItem::OnInitialize() {
  OnTap(BtnReceive, {this, &AchievementItem::onBtnReciveClick});
  OnTap(ImgBg, {this, &AchievementItem::Click});
}

void AchievementItem::SetData(Value value) {
  // A cell is filled again for other rows, so the index must not outlive the old one.
  nextLevelIndex = 0;
  // Read before the next line moves the value away.
  achievement = value.to<Ref<ConfigAchievement>>();
  UIAchievementItem::SetData(std::move(value));
  dao = achievement ? mvc->Find<AchievementModel>()->GetAchievement(achievement->id) : nullptr;
  if (!dao || achievement->levels.empty()) return;
  // After the last level the index stays on it: with 3 levels and claimedLevel 2 it is min(3, 2) =
  // 2. showState takes an index that is not above claimedLevel as all claimed.
  nextLevelIndex = std::min(dao->claimedLevel + 1, achievement->levels.size() - 1);
  showLevel(*nextLevel());
  showState();
}

void AchievementItem::showLevel(const ConfigAchievementLevel& level) {
  // Levels count from 1 here and clips from 0.
  ImgLevelFrame->ChangeClipByIndex(int(level.level) - 1);
  for (int i = 1; i <= MAX_ICONS; ++i) {
    std::string name = std::to_string(i);
    // The icons are children named "1" to "10"; the one whose name equals level.icon is shown and
    // the others are hidden.
    if (auto icon = ImgLevelFrame->node().child(name)) icon->setActive(name == level.icon);
  }
  TxtTittle->setText(textOf(level, level.name));
  std::string desc = textOf(level, level.desc);
  TxtDesc->setText(GameSettingInstance::DevEnvironment ? format("({0})", achievement->id) + desc : desc);

  TxtRwd1->setText(format("x{0}", level.score));
  ImgRwd2->node().setActive(!level.rewards.empty());
  if (level.rewards.empty()) return;
  showIcon(ImgRwd2, level.rewards.first());
  TxtRwd2->setText(format("x{0}", level.rewards.first()->rewardAmount));
}

void AchievementItem::showState() {
  // Exactly one of the three displays below is on: progress, claim button or completed mark.
  bool isOpen = dao->claimedLevel < nextLevelIndex, isInProgress = isOpen && !dao->complete;
  ProgressPanel->setActive(isInProgress);
  BtnReceive->node().setActive(isOpen && dao->complete);
  ImgComplete->node().setActive(!isOpen);
  if (isInProgress) SetProgressBar(dao->count, nextLevel()->param4);
}

void AchievementItem::SetProgressBar(int current, int target) {
  // A negative count is shown as 0. One above the target is printed as it is, while SetProgress
  // stops the bar at its full width.
  current = std::max(current, 0);
  TxtProg->setText(format("{0}/{1}", current, target));
  AchievementPopup::SetProgress(ProgressPanel, ImgProg, ratio(current, target));
}

// The ladder

void AchievementInfoPopup::OnInitialize() {
  OnTap(BtnClose, {this, [this] { onClose(); }});
  auto model = mvc->Find<AchievementModel>();
  const auto& rows = model->achievementScores();
  Ref<Node> bar = ImgProg->node().parent();
  float width = Rect::of(*bar).width();
  int most = 0;
  // The highest score is the full width, for the markers as well as for the filled part.
  for (const auto& row : rows) most = std::max(most, row->score);
  ScoreReward->setActive(!rows.empty());

  constexpr float lastMarker = 8;        // stays within the bar
  // Going down to 0 leaves the original untouched until all copies are made. Filled first, it
  // would pass its own reward cells on to each copy.
  for (int i = rows.size(); i-- > 0;) {  // the first one is what the others are copied from
    Ref<Node> marker = i == 0 ? Ref<Node>(ScoreReward) : copyNode(*ScoreReward, RewardPanel.get());
    marker->child(SCORE_TEXT_PATH)->component<Text>()->setText(std::to_string(rows[i]->score));
    showRewards(marker, *rows[i]);
    // On a bar 400 wide with a highest score of 100, a step at 50 sits at 200 and the one at 100
    // at min(400, 392) = 392.
    float x = std::min(width * ratio(rows[i]->score, most), width - lastMarker);
    Rect::of(*marker).setAnchoredPosition({x, Rect::of(*ScoreReward).anchoredPosition().y});
  }
  AchievementPopup::SetProgress(bar, ImgProg, ratio(model->GetScore(), most));
}

void AchievementInfoPopup::showRewards(const Ref<Node>& marker, const ConfigAchievementScore& row) {
  auto panel = marker->child(REWARD_PAENL_PATH);
  Ref<Node> first = panel ? panel->child(0) : nullptr;
  if (!first) return;
  first->setActive(!row.rewards.empty());
  // Backwards for the same reason as the markers: cell 0 is the pattern and is filled last.
  for (int i = row.rewards.size(); i-- > 0;) {
    Ref<Node> cell = i == 0 ? first : copyNode(*first, panel.get());
    if (auto loader = cell->componentBelow<ImageLoader>())
      showIcon(loader->node().component<Image>(), row.rewards[i]);
    if (auto amount = cell->component<Text>()) amount->setText(ToMNumber(row.rewards[i]->rewardAmount));
  }
}

}  // namespace Kiv::UI
