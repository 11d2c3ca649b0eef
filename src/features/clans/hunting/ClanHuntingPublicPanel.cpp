/*
 * Shows one public boss at a time with what the clan can do about it now. RefreshMonsterView
 * redraws everything after a change of row, while RefreshMonsterInfo redraws the parts that follow
 * the state of the hunt and is what the timer repeats. Which buttons appear is decided by the
 * model's OfferFor, so the rules of a hunt are not repeated here. Taps leave through the panel's
 * actions, with CurrentConfig as their argument.
 */
#include "features/clans/hunting/ClanHuntingPublicPanel.h"

#include "core/ClassExtentions.h"
#include "core/GameConstants.h"

namespace Kiv::UI {

void ClanHuntingPublicPanel::OnInitialize() {
  clanModel = mvc->Find<ClanModel>();
  FEEDING_COST = GameConfigMgr::Instance()->GlobalParam(GameConstants::CLAN_BOSS_FEED_COST_KEY);
  OnTap(PanelRecommend, {this, &ClanHuntingPublicPanel::OnRecommondMonsterClick});
  OnTap(ButtonChallenge, {this, &ClanHuntingPublicPanel::OnChallenageMonsterClick});
  OnTap(ButtonOpen, {this, &ClanHuntingPublicPanel::OnOpenMonsterClick});
  OnTap(ButtonFeeding, {this, &ClanHuntingPublicPanel::OnFeedingMonsterClick});

  auto target = shown();
  // For a jump point to the public tab, level2 is the id of the boss's row. If the lookup finds
  // none, CurrentConfig stays empty and the next line falls back to the first hunt.
  if (target && target->level1 == int(ClanHuntingType::Public)) CurrentConfigID(target->level2);
  if (!CurrentConfig) CurrentConfig = clanModel->PublicHuntingConfigs().first();
}

void ClanHuntingPublicPanel::CurrentConfigID(int id) {
  CurrentConfig = GameConfigMgr::Instance()->FindConfigClanHuntingById(id);
}

void ClanHuntingPublicPanel::OnOpen() {
  constexpr float pollSeconds = 5;
  // Stopping first keeps a single timer running even if the tab is opened twice without being
  // hidden.
  poll_.stop();
  // A count of -1 repeats until OnHide stops it.
  poll_ = timer(this, pollSeconds, {this, &ClanHuntingPublicPanel::tick}, {.count = -1});
  RefreshMonsterView();
}

/// The windows of a hunt end without any news from the server.
void ClanHuntingPublicPanel::tick() {
  // The redraw below doesn't wait for the answer to this request; it works from what the model
  // holds now, which is enough to notice that a window has ended.
  onRefreshMonsterData(CurrentConfig);
  RefreshMonsterInfo();
}

HuntBrowser<ConfigClanHunting> ClanHuntingPublicPanel::hunts() const {
  return {clanModel->PublicHuntingConfigs(), HuntPlace::Of(*CurrentConfig)};
}

Ref<ConfigMonsterShape> ClanHuntingPublicPanel::monster() const {
  return GameConfigMgr::Instance()->FindMonsterShapeById(CurrentConfig->mainMonster);
}

void ClanHuntingPublicPanel::show(const Ref<ConfigClanHunting>& row) {
  if (!row) return;
  CurrentConfig = row;
  RefreshMonsterView();
}

void ClanHuntingPublicPanel::RefreshMonsterView() {
  tellPanel(hunts(), monster(), CurrentConfig->publicReward);
  RefreshMonsterInfo();
}

void ClanHuntingPublicPanel::RefreshMonsterInfo() {
  SetupTittle();
  SetupRecommend();
  SetupFeedingPanel();
  SetupActionPanel();
}

void ClanHuntingPublicPanel::SetupTittle() {
  TextMonsterName->setText(monster()->name);
  // ActiveBOSS is read for the bar only when the offer says that this hunt has health to show.
  bool isHunted = clanModel->OfferFor(CurrentConfig).health;
  MonsterHp->setActive(isHunted);
  if (isHunted)
    SetProgress(ImageMonsterHp, ratio(double(clanModel->ActiveBOSS()->hp), monster()->maxHp), false);
}

void ClanHuntingPublicPanel::SetupRecommend() {
  bool isRecommended = CurrentConfigID() == clanModel->RecommondHuntingBoss;
  RecommendTag->setActive(isRecommended);
  ImageSellectRecommend->setActive(isRecommended);
  // Choosing the recommended boss is left to the clan's president; the tag above shows for
  // everyone.
  PanelRecommend->node().setActive(clanModel->AmIPresident());
}

void ClanHuntingPublicPanel::SetupFeedingPanel() {
  bool isReady = clanModel->OfferFor(CurrentConfig).groundIsReady;
  PanelTips->setActive(!isReady);
  PanelFeeding->setActive(isReady);
  if (!isReady)
    return TextTips->setText(
        format(ToLang("CLAN_HUNTING_GROUND_LEVEL_LOW"), CurrentConfig->requireHuntingGroundLevel));

  FeedingEnergeText->setText(
      format("{0}/{1}", FEEDING_COST, mvc->Find<AccountModel>()->GameAccount->curEnergy));
  auto boss = CurrentBOSS();
  // A boss that the clan keeps no data for counts as unfed. With 50 fed out of a maxFeed of 200,
  // fed is 0.25, and a maxRewardAddition of 40 gives 10 before ToPercent.
  float fed = boss ? ratio(boss->feedAmount, CurrentConfig->maxFeed) : 0;
  float extra = ToPercent(fed * float(CurrentConfig->maxRewardAddition));
  TextExtraFeedReward->setText(format(ToLang("TEXT_UI_CLAN_EXTRA_REWARD"), extra));
  SetProgress(ImageFeedProgressbar, fed, false);
}

void ClanHuntingPublicPanel::SetupActionPanel() {
  HuntOffer offer = clanModel->OfferFor(CurrentConfig);
  ButtonChallenge->node().setActive(offer.challenge);
  ButtonFeeding->node().setActive(offer.feed);
  OpenPanel->setActive(offer.open);
  if (offer.open) TextOpenCost->setText(std::to_string(CurrentConfig->requireResourece));
}

/// By its anchors, so that it is right whatever width its frame gets.
void ClanHuntingPublicPanel::SetProgress(const Ref<Image>& bar, float fraction, bool) {
  // The right anchor carries the fraction: 0.25 makes the bar span the left quarter of its frame.
  // Clamping keeps it inside the frame, and the zero edges below make it end exactly at the
  // anchors.
  bar->rect().setAnchors({0, 0, std::clamp(fraction, 0.0f, 1.0f), 1});
  bar->rect().setEdges(Vec4(0));
}

}  // namespace Kiv::UI
