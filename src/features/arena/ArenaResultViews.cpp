#include "features/arena/ArenaResultViews.h"

#include "assets/CommonEffectMgr.h"
#include "core/GameConstants.h"
#include "engine/render.h"
#include "features/arena/ArenaMusic.h"
#include "features/arena/ArenaRules.h"
#include "features/heroes/HeroModel.h"
#include "framework/Languages.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/widgets/ComeIn.h"

namespace Kiv::Battle3 {

constexpr float bannerTime = 1.5f;  // seconds

void BattleArenaResultView::OnInitialize() {
  OnTap(BtnContinue, {this, &BattleArenaResultView::OnContinueClick});
  ButtonExtentions::Hide(BtnContinue);
  GoReward->setActive(false);
  HeroInfoPositions = {HeroInfoPos0, HeroInfoPos1, HeroInfoPos2, HeroInfoPos3};
}

void BattleArenaResultView::RefreshView() {
  PlayMusic(isWon() ? "Audio/BGM05" : "Audio/BGM06", true);
  StartTask(PlayStep());
}

bool BattleArenaResultView::isWon() const {
  auto outcome = shown();
  return outcome && outcome->result == int(BattleResultType::WIN);
}

/// Whatever fails in the show, the way on comes.
Task<> BattleArenaResultView::PlayStep() {
  constexpr int battleVictory = 4, battleFailed = 5, inArena = 3;
  GateHold closed = gate().close(this);
  co_await StartTask(showOutcome());
  co_await UpdateButtons();
  NotifyHelper::Send(
      GameNotifyIds::NEWBIE_GUIDE_CHECK_TRIGGER_TIME, isWon() ? battleVictory : battleFailed, inArena);
}

Task<> BattleArenaResultView::showOutcome() {
  darkenField();
  auto stand = buildStand();
  if (isWon())
    co_await ShowVictoryAnimation(0);
  else
    co_await ShowLoseAnimation();
  stand->ShowHeroes();
  if (isWon()) stand->Cheer();
  surroundings().fog = Surroundings::Fog::None;
  surroundings().sky = surroundings().equator = surroundings().ground = Color(1);
  if (result()->battleType == BattleType::PVP)  // of others it knows no gain, and a 0 would read as a loss
    co_await UpdateRewards(result()->victoryMedalInc, result()->panelScoreInc, result()->panelWinningScore);
}

void BattleArenaResultView::darkenField() {
  for (const Ref<Camera>& camera : all<Camera>()) {
    const std::string& name = camera->node().name;
    if (name != "CameraUI" && name != "CameraPointer") camera->setEnabled(false);
  }
  for (const Ref<Light>& light : all<Light>())
    light->setEnabled(light->node().name.starts_with("lighting_charater"));
}

Ref<BattleResultCameraView> BattleArenaResultView::buildStand() {
  List<Ref<DAOHero>> heroes;
  for (const std::string& id : List(result()->heroIds))
    if (auto hero = mvc->Find<HeroModel>()->FindHeroOrNpc(id)) heroes.add(hero);
  auto stand = InstantiateViewComponent<BattleResultCameraView>(
      GetDependency("UI/Battle/BattleResultCamera"), findNode("BattleResultPos"));
  stand->SetData(heroes);
  stand->Refresh();
  stand->node().setLocalPosition(Vec3(0));
  stand->node().setLayer(GameConstants::LAYER_AVATAR());
  return stand;
}

/// The arena gives no stars.
Task<> BattleArenaResultView::ShowVictoryAnimation(int /*count*/) {
  Ref<Node> banner = co_await showBanner("UI/Battle/BattleWinAnim_03");
  for (const char* name : {"Stars_1_L", "Stars_2_I", "Stars_3_R"})
    if (auto star = banner->child(name)) star->setActive(false);
  for (const char* part : {"Ribbon", "Title"})  // as in a stage's victory
    if (auto shown = banner->child(part)) ComeIn(shown);
  auto sword = banner->child("sword");
  CommonEffectMgr::Instance()->Play("Effect/ui_battle_win_1", sword ? sword : root(), Vec3(0));
  co_await seconds(bannerTime);
}

Task<> BattleArenaResultView::ShowLoseAnimation() {
  co_await showBanner("UI/Battle/BattleLoserAnim");
  co_await seconds(bannerTime);
}

Task<Ref<Node>> BattleArenaResultView::showBanner(std::string address) {
  Ref<Template> banner = co_await catalogue().load<Template>(address);
  Ref<Node> shown = banner->instantiate(&node());
  shown->setLocalPosition(WinEffect->localPosition());
  co_return shown;
}

Task<> BattleArenaResultView::UpdateRewards(int medalNum, int point, int pointExt) {
  co_await nextFrame();
  TxtMedalCount->setText(std::to_string(medalNum));
  TxtPoints->setText(ToLang(TxtPoints->text()) + ArenaRules::PointsText(point, pointExt));
  GoReward->setActive(true);
}

Task<> BattleArenaResultView::UpdateButtons() {
  co_await nextFrame();
  ButtonExtentions::Show(BtnContinue);
}

// The change of tier

void ArenaTierChangePopup::OnInitialize() {
  TextExtentions::Hide(TextTierUp);
  TextExtentions::Hide(TextTierDown);
  Refresh();
}

void ArenaTierChangePopup::Refresh() {
  UIArenaTierChangePopup::Refresh();
  auto tiers = shown();
  int before = tiers[0], now = tiers[1];
  Tier->setText(std::to_string(now));
  IconTier->ChangeClipByIndex(now);
  if (now == before) return;
  bool rises = now > before;
  TextExtentions::SetActive(TextTierUp, rises);
  TextExtentions::SetActive(TextTierDown, !rises);
  EffectParent->setActive(rises);
  node().component<Animator>()->play(rises ? "TierUp" : "TierDown");
}

}  // namespace Kiv::Battle3
