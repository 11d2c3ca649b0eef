#include "features/missions/AchievementPopup.h"

#include "config/GameConfigMgr.h"
#include "core/ClassExtentions.h"
#include "engine/core/class_tables.h"
#include "framework/GameSetting.h"

ENGINE_CLASS(Kiv::UI::AchievementPopup, (engine::View), ())
ENGINE_CLASS(Kiv::UI::AchievementItem, (LumoSDK::UI::IUIScrollItem), (achievement, nextLevelIndex))
ENGINE_CLASS(Kiv::UI::AchievementInfoPopup, (engine::View), ())

namespace Kiv::UI {

namespace {

/// Bars grow to the right within their frame.
void fillBar(const Ref<Image>& bar, float frameWidth, float share) {
  Rect& rect = bar->rect();
  Vec4 edges = rect.edges();
  edges.z = -frameWidth * std::clamp(share, 0.0f, 1.0f);
  rect.setEdges(edges);
}

void showIcon(const Ref<Image>& image, const Ref<ConfigReward>& reward) {
  std::string icon(trimmed(GameConfigMgr::Instance()->FindRewardIcon(reward)));
  ShowPicture(image, "Icon/" + (icon.empty() ? "null" : icon));
}

std::string textOf(const ConfigAchievementLevel& level, const std::string& key) {
  return format(ToLang(key), 0, level.param1, level.param2, level.param3, level.param4);
}

}  // namespace

// The pop-up

void AchievementPopup::OnInitialize() {
  ButtonExtentions::AddClick(BtnClose, {this, [this] { onClose(); }});
  ButtonExtentions::AddClick(BtnInfo, {this, [this] { onInfo(); }});
  ButtonExtentions::AddClick(BtnReceive, {this, [this] { onClaimScoreReward(); }});
  model = mvc->Find<AchievementModel>();

  toggleMgr = make<ToggleMgr>(PanelToggle->componentsBelow<UIToggle>());
  toggleMgr->OnActive = {this, [this](const Ref<UIToggle>&, int index) { showType(index); }};
  if (!toggleMgr->toggles().empty()) toggleMgr->toggles().last()->node().setActive(false);

  Scroller->ItemPrototype<AchievementItem>();
  Scroller->OnItemInit.set({this, &AchievementPopup::OnScrollerItemInit});
  SetupScorePanel();
  toggleMgr->Active(0);
  showType(0);
  if (auto scroller = Scroller->Scroller()) scroller->vertical = false;
}

void AchievementPopup::OnPopupDone() {
  if (auto scroller = Scroller->Scroller()) scroller->vertical = true;
}

void AchievementPopup::showType(int index) {
  currentAchievements = model->GetAchievementByType(index + 1);
  currentAchievements.sort([this](const Ref<ConfigAchievement>& a, const Ref<ConfigAchievement>& b) {
    return SortAchievement(*a, *b) < 0;
  });
  Scroller->Fill(currentAchievements);
}

int AchievementPopup::SortAchievement(const ConfigAchievement& a, const ConfigAchievement& b) const {
  struct Place {
    bool claimable = false;
    int next = 0;  // -1 when all is claimed
  };
  auto placeOf = [this](const ConfigAchievement& row) {
    auto record = model->GetAchievement(row.id);
    if (!record) return Place();
    int next = record->claimedLevel < row.levels.size() - 1 ? record->claimedLevel + 1 : -1;
    return Place{record->complete && next >= 0, next};
  };
  Place first = placeOf(a), second = placeOf(b);
  if (first.claimable != second.claimable) return first.claimable ? -1 : 1;
  if (first.next != second.next) return first.next > second.next ? -1 : 1;
  return a.id < b.id ? -1 : int(a.id > b.id);
}

void AchievementPopup::UpdateAchievement(int id) {
  Scroller->RefreshItem(currentAchievements.indexWhere([&](const Ref<ConfigAchievement>& each) {
    return each->id == id;
  }));
}

void AchievementPopup::SetTableRedDot(int type, bool active) {
  if (!toggleMgr->toggles().hasIndex(type - 1)) return;
  if (auto dot = toggleMgr->toggles()[type - 1]->node().child("RedDot")) dot->setActive(active);
}

void AchievementPopup::OnScrollerItemInit(IUIScrollItem& item) {
  static_cast<AchievementItem&>(item).onAchievemtClaim = {
      this, [this](int id, int level) { onClaimAchievementReward(id, level); }};
}

/// The next step of the ladder, or the last one when all are claimed.
void AchievementPopup::SetupScorePanel() {
  const auto& rows = model->achievementScores();
  if (rows.empty()) return;
  int score = model->GetScore(), claimed = model->claimedScoreLevel();
  int next = std::min(claimed + 1, rows.size() - 1);
  const auto& row = rows[next];
  fillBar(ImgScoreProg, Rect::of(*PanelScoreProgrese).width(), ratio(score, row->score));
  TxtScoreProg->setText(format("{0}/{1}", score, row->score));
  auto reward = [&](int index) { return row->rewards.hasIndex(index) ? row->rewards[index] : nullptr; };
  SetReward(reward(0), ImgScoreRwd1, TxtScoreRwd1);
  SetReward(reward(1), ImgScoreRwd2, TxtScoreRwd2);
  SetReward(reward(2), ImgScoreRwd3, TxtScoreRwd3);
  BtnReceive->setInteractable(claimed < next && score >= row->score);
}

void AchievementPopup::SetReward(
    const Ref<ConfigReward>& reward, const Ref<Image>& image, const Ref<Text>& text) {
  image->node().parent()->setActive(bool(reward));
  if (!reward) return;
  showIcon(image, reward);
  text->setText(std::to_string(reward->rewardAmount));
}

// Its cells

void AchievementItem::OnInitialize() {
  ButtonExtentions::AddClick(
      BtnReceive, {this, [this] { onAchievemtClaim(achievement->id, nextLevelIndex); }});
  ImageExtentions::AddClick(ImgBg, {this, &AchievementItem::Click});
}

void AchievementItem::SetData(Value value) {
  nextLevelIndex = 0;
  achievement = value.to<Ref<ConfigAchievement>>();
  UIAchievementItem::SetData(std::move(value));
  auto record = achievement ? mvc->Find<AchievementModel>()->GetAchievement(achievement->id) : nullptr;
  if (!record || achievement->levels.empty()) return;
  nextLevelIndex = std::min(record->claimedLevel + 1, achievement->levels.size() - 1);
  auto level = achievement->levels[nextLevelIndex];
  showLevel(*level);
  showState(*record, *level);
}

void AchievementItem::showLevel(const ConfigAchievementLevel& level) {
  ImgLevelFrame->ChangeClipByIndex(int(level.level) - 1);
  for (int i = 1; i <= MAX_ICONS; ++i) {
    std::string name = std::to_string(i);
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

void AchievementItem::showState(const DAOAchievement& record, const ConfigAchievementLevel& level) {
  bool isOpen = record.claimedLevel < nextLevelIndex, isInProgress = isOpen && !record.complete;
  ProgressPanel->setActive(isInProgress);
  BtnReceive->node().setActive(isOpen && record.complete);
  ImgComplete->node().setActive(!isOpen);
  if (!isInProgress) return;
  int count = std::max(record.count, 0);
  TxtProg->setText(format("{0}/{1}", count, level.param4));
  fillBar(ImgProg, Rect::of(*ProgressPanel).width(), ratio(count, level.param4));
}

// The ladder

void AchievementInfoPopup::OnInitialize() {
  ButtonExtentions::AddClick(BtnClose, {this, [this] { onClose(); }});
  auto model = mvc->Find<AchievementModel>();
  const auto& rows = model->achievementScores();
  float width = Rect::of(*ImgProg->node().parent()).width();
  int most = 0;
  for (const auto& row : rows) most = std::max(most, row->score);
  ScoreReward->setActive(!rows.empty());

  constexpr float lastMarker = 8;        // stays within the bar
  for (int i = rows.size(); i-- > 0;) {  // the first one is what the others are copied from
    Ref<Node> marker = i == 0 ? Ref<Node>(ScoreReward) : copyNode(*ScoreReward, RewardPanel.get());
    marker->child("TxtScore")->component<Text>()->setText(std::to_string(rows[i]->score));
    showRewards(marker, *rows[i]);
    float x = std::min(width * ratio(rows[i]->score, most), width - lastMarker);
    Rect::of(*marker).setAnchoredPosition({x, Rect::of(*ScoreReward).anchoredPosition().y});
  }
  fillBar(ImgProg, width, ratio(model->GetScore(), most));
}

void AchievementInfoPopup::showRewards(const Ref<Node>& marker, const ConfigAchievementScore& row) {
  auto panel = marker->child("RwdBg/Panel");
  Ref<Node> first = panel ? panel->child(0) : nullptr;
  if (!first) return;
  first->setActive(!row.rewards.empty());
  for (int i = row.rewards.size(); i-- > 0;) {
    Ref<Node> cell = i == 0 ? first : copyNode(*first, panel.get());
    if (auto loader = cell->componentBelow<ImageLoader>())
      showIcon(loader->node().component<Image>(), row.rewards[i]);
    if (auto amount = cell->component<Text>()) amount->setText(ToMNumber(row.rewards[i]->rewardAmount));
  }
}

}  // namespace Kiv::UI
